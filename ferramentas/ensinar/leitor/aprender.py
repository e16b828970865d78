"""Learns the network that reads messages: `aprender.py lessons.json weights.json`. `leitor.ts` calls it."""

import base64
import json
import random
import sys
import time

import numpy as np
import torch
from torch import nn
from torch.nn import functional as F

LARGURA = 128
MEMORIA = 128
VOLTAS = 12
PASSO = 4e-3
LOTE = 64
# A new customer has words that nobody has marked, so now and then one has to be understood without itself.
ESQUECE = {"palavra": 0.2, "letras": 0.1, "classe": 0.1, "na_loja": 0.06}
CALADOS = 0.5
# Customers order, ask and complain whatever they were asked.
OUTRA_PERGUNTA = 0.5


class Licoes:
    """The messages of one subject. Only those of one length are learnt together: so none needs to be filled up."""

    def __init__(self, escritas):
        de_cada = lambda campo: [np.array(uma[campo]) for uma in escritas["licoes"]]
        self.campos = {campo: de_cada(campo) for campo in ("palavras", "na_loja", "passagens", "rotulos")}
        self.perguntas = np.array(de_cada("pergunta"))
        self.soltas = np.array(de_cada("solta"))
        self.todas_as_perguntas = np.unique(self.perguntas)

    def lotes(self, acaso):
        por_tamanho = {}
        for i in acaso.permutation(len(self.perguntas)):
            por_tamanho.setdefault(len(self.campos["palavras"][i]), []).append(i)
        return [quais[de : de + LOTE] for quais in por_tamanho.values() for de in range(0, len(quais), LOTE)]

    def abrir(self, quais, acaso):
        lote = {campo: np.stack([todos[i] for i in quais]) for campo, todos in self.campos.items()}
        troca = self.soltas[quais] & (acaso.random(len(quais)) < OUTRA_PERGUNTA)
        outras = acaso.choice(self.todas_as_perguntas, len(quais))
        lote["pergunta"] = np.where(troca, outras, self.perguntas[quais])
        return {campo: torch.from_numpy(todos) for campo, todos in lote.items()}


class Rede(nn.Module):
    def __init__(self, entrada):
        super().__init__()
        self.significados = nn.Embedding(entrada["tracos"], LARGURA)
        nn.init.normal_(self.significados.weight, std=0.3)
        # What each word is known by, and how much of it: itself, its kind, its letters. The first row of the table
        # stands for every word that was hardly ever met.
        palavras = entrada["palavras"]
        mais = max(len(uma["letras"]) for uma in palavras)
        self.linhas = torch.zeros(len(palavras), 2 + mais, dtype=torch.long)
        self.partes = torch.zeros(len(palavras), 2 + mais)
        for i, uma in enumerate(palavras):
            letras = uma["letras"]
            self.linhas[i, : 2 + len(letras)] = torch.tensor([uma["propria"], uma["classe"], *letras])
            self.partes[i, :2] = 1
            self.partes[i, 2 : 2 + len(letras)] = 1 / max(1, len(letras))
        self.andares = nn.ModuleList(
            nn.LSTM(entram, MEMORIA, batch_first=True, bidirectional=True) for entram in (LARGURA, 2 * MEMORIA)
        )
        quantos = {nome: len(assunto["rotulos"]) for nome, assunto in entrada["assuntos"].items()}
        self.dizem = nn.ModuleDict({nome: nn.Linear(2 * MEMORIA, n) for nome, n in quantos.items()})
        self.passagens = nn.ParameterDict({nome: nn.Parameter(torch.zeros(3, n, n)) for nome, n in quantos.items()})

    def forward(self, assunto, lote):
        palavras = lote["palavras"]
        fica = {nome: (torch.rand(palavras.shape) >= parte).float() for nome, parte in ESQUECE.items()}
        linhas, partes = self.linhas[palavras], self.partes[palavras]
        linhas[..., 0] *= fica["palavra"].long()
        partes[..., 1] *= fica["classe"]
        partes[..., 2:] *= fica["letras"][..., None]
        # In one go: each look into the table costs a pass over all of it when it is learnt.
        perguntas = lote["pergunta"][:, None].expand(palavras.shape)
        linhas = torch.cat([linhas, lote["na_loja"][..., None], perguntas[..., None]], -1)
        partes = torch.cat([partes, fica["na_loja"][..., None], torch.ones(*palavras.shape, 1)], -1)
        x = F.embedding_bag(
            linhas.flatten(0, 1), self.significados.weight, mode="sum", per_sample_weights=partes.flatten(0, 1)
        ).view(*palavras.shape, LARGURA)
        x = F.dropout(x, CALADOS * 0.6)
        for andar, ler in enumerate(self.andares):
            lidas = F.dropout(ler(x)[0], CALADOS)
            x = lidas if andar == 0 else lidas + x
        return self.dizem[assunto](x)


def improvavel(pontos, lote, passagens, podem, comecam):
    """How unlikely the marked labels are, among all ways to label the messages: a conditional random field."""
    tipos, rotulos = lote["passagens"], lote["rotulos"]
    maiores = pontos.max(-1, keepdim=True)[0]
    forcas = (pontos - maiores).exp()
    passam = passagens.exp() * podem
    # Each word's numbers add up to one, or those of a long message would leave what a number can hold.
    frente = forcas[:, 0] * comecam
    soma = frente.sum(-1, keepdim=True)
    todas = soma.log().sum() + maiores.sum()
    for i in range(1, pontos.shape[1]):
        vindas = torch.einsum("bx,kxy->bky", frente / soma, passam)
        frente = vindas[torch.arange(len(vindas)), tipos[:, i]] * forcas[:, i]
        soma = frente.sum(-1, keepdim=True) + 1e-30
        todas = todas + soma.log().sum()
    marcadas = pontos.gather(-1, rotulos[..., None]).sum()
    return todas - marcadas - passagens[tipos[:, 1:], rotulos[:, :-1], rotulos[:, 1:]].sum()


def aprender(entrada):
    random.seed(1)
    torch.manual_seed(1)
    acaso = np.random.default_rng(1)
    rede = Rede(entrada)
    assuntos = {nome: Licoes(escritas) for nome, escritas in entrada["assuntos"].items()}
    regras = {
        nome: [torch.tensor(escritas[regra], dtype=torch.float) for regra in ("podem", "comecam")]
        for nome, escritas in entrada["assuntos"].items()
    }
    passos = torch.optim.AdamW(rede.parameters(), lr=PASSO, weight_decay=0.01, betas=(0.9, 0.98))
    feitos = 0
    for volta in range(VOLTAS):
        inicio, perda = time.time(), 0.0
        lotes = [(nome, quais) for nome, licoes in assuntos.items() for quais in licoes.lotes(acaso)]
        random.shuffle(lotes)
        for nome, quais in lotes:
            andou = feitos / (VOLTAS * len(lotes))
            feitos += 1
            passos.param_groups[0]["lr"] = PASSO * min(1, andou / 0.06 + 1e-3) * max(0.02, 1 - andou)
            lote = assuntos[nome].abrir(quais, acaso)
            erro = improvavel(rede(nome, lote), lote, rede.passagens[nome], *regras[nome])
            passos.zero_grad()
            (erro / len(quais)).backward()
            nn.utils.clip_grad_norm_(rede.parameters(), 1.0)
            passos.step()
            perda += erro.item()
        mensagens = sum(len(licoes.perguntas) for licoes in assuntos.values())
        print(f"  {volta + 1}/{VOLTAS}: {perda / mensagens:.2f}, {time.time() - inicio:.0f} s", flush=True)
    return rede


def pesos(rede):
    """Name and numbers of all that was learnt, each matrix with one row for each number that goes in."""
    yield "significados", rede.significados.weight
    for andar, ler in enumerate(rede.andares):
        for sentido, fim in (("frente", ""), ("tras", "_reverse")):
            de = lambda nome: getattr(ler, f"{nome}_l0{fim}")
            yield f"{andar}.{sentido}.entra", de("weight_ih").t()
            yield f"{andar}.{sentido}.volta", de("weight_hh").t()
            yield f"{andar}.{sentido}.base", (de("bias_ih") + de("bias_hh"))[None]
    for nome, dizem in rede.dizem.items():
        yield f"{nome}.dizem", dizem.weight.t()
        yield f"{nome}.base", dizem.bias[None]
        yield f"{nome}.passagens", rede.passagens[nome].flatten(0, 1)


if __name__ == "__main__":
    with open(sys.argv[1], encoding="utf8") as arquivo:
        entrada = json.load(arquivo)
    rede = aprender(entrada)
    with torch.no_grad():
        escritas = {
            nome: {
                "linhas": len(matriz),
                "colunas": len(matriz[0]),
                "valores": base64.b64encode(matriz.contiguous().numpy().astype("<f4").tobytes()).decode(),
            }
            for nome, matriz in pesos(rede)
        }
    with open(sys.argv[2], "w", encoding="utf8") as arquivo:
        json.dump(escritas, arquivo)
