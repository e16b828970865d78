"""Learns which line of a shop answers a question: `aprender.py lessons.json weights.bin shapes.json`. `escrito.ts` calls it and says what is in both."""

import json
import sys
import time

import numpy as np
import torch
from torch import nn
from torch.nn import functional as F

LARGURA = 64
COMECO = 0.2
VOLTAS = 9
PASSO = 3e-3
LOTE = 32
# A new shop has words that nobody has marked, so now and then one has to be understood by its other traits.
ESQUECE = 0.12
CALADOS = 0.2
# Most shops write less than those of the examples, and not always what is asked for.
FALTA_A_CERTA = 0.12
LINHAS = 7
ENCONTROS = 5
# So far apart two words still speak of one thing.
JUNTAS = 8


def significar(frases, quantas):
    """What words mean by the company they keep: those that stand beside the same others come to lie side by side."""
    vezes = np.zeros((quantas, quantas), np.float32)
    frases = [np.array(frase) for frase in frases if len(frase) > 1]
    for longe in range(1, JUNTAS + 1):
        pares = [(frase[:-longe], frase[longe:]) for frase in frases if len(frase) > longe]
        umas, outras = (np.concatenate(lado) for lado in zip(*pares))
        sabidas = (umas >= 0) & (outras >= 0)
        np.add.at(vezes, (umas[sabidas], outras[sabidas]), longe**-0.5)
    vezes += vezes.T
    cada = vezes.sum(1)
    # The rarest words would else look like each other for being rare.
    esperadas = cada[:, None] * (cada**0.75 / (cada**0.75).sum())[None] + 1e-9
    juntas = np.log(np.maximum(vezes / esperadas, 1))
    base = np.random.default_rng(1).normal(size=(quantas, LARGURA + 20)).astype(np.float32)
    for _ in range(5):
        base = np.linalg.qr(juntas @ (juntas.T @ base))[0]
    eixos, forcas, _ = np.linalg.svd(base.T @ juntas, full_matrices=False)
    sentidos = (base @ eixos)[:, :LARGURA] * forcas[:LARGURA] ** 0.5
    return sentidos / (np.linalg.norm(sentidos, axis=1, keepdims=True) + 1e-9)


class Rede(nn.Module):
    """`app/lingua/escrito/rede.ts` reckons the same."""

    def __init__(self, entrada):
        super().__init__()
        self.significados = nn.Embedding(entrada["tracos"], LARGURA)
        nn.init.normal_(self.significados.weight, std=COMECO)
        sentidos = significar(entrada["frases"], len(entrada["familias"]))
        with torch.no_grad():
            self.significados.weight[entrada["familias"]] = torch.from_numpy(sentidos) * COMECO * LARGURA**0.5
        mais = max(len(proprios) + len(letras) for proprios, letras in entrada["palavras"])
        self.linhas = torch.tensor([[*a, *b, *[0] * (mais - len(a) - len(b))] for a, b in entrada["palavras"]])
        self.partes = torch.tensor(
            [[*[1.0] * len(a), *[1 / max(1, len(b))] * len(b), *[0.0] * (mais - len(a) - len(b))] for a, b in entrada["palavras"]]
        )
        self.vizinhas = nn.Linear(3 * LARGURA, LARGURA)
        self.encontros = nn.Parameter(torch.tensor([0.0, 3.0, 2.5, 1.5, -0.5]))
        self.nenhuma = nn.Parameter(torch.zeros(1))
        self.comparar = nn.Linear(3 * LARGURA + ENCONTROS, LARGURA)
        self.pesar = nn.Linear(LARGURA, 1)
        self.daPergunta = nn.Linear(LARGURA, 1)
        self.juntar = nn.Linear(3 * LARGURA, LARGURA)
        self.julgar = nn.Linear(LARGURA, 1)
        self.semLinha = nn.Linear(LARGURA, LARGURA)
        self.porque = nn.Linear(LARGURA, 3)

    def calar(self, x):
        return F.dropout(x, CALADOS, self.training)

    def ler(self, palavras, mais, tem):
        unicas, onde = palavras.unique(return_inverse=True)
        partes = self.partes[unicas]
        if self.training:
            partes = partes * (torch.rand(partes.shape) > ESQUECE)
        significam = F.embedding_bag(self.linhas[unicas], self.significados.weight, mode="sum", per_sample_weights=partes)
        x = self.calar(significam[onde] + self.significados(mais)) * tem[..., None]
        fora = torch.zeros_like(x[:, :1])
        juntas = torch.cat([torch.cat([fora, x[:, :-1]], 1), x, torch.cat([x[:, 1:], fora], 1)], -1)
        return (x + self.calar(torch.relu(self.vizinhas(juntas)))) * tem[..., None]

    def olhar(self, umas, outras, forcas, tem, encontros):
        """Each word with what it finds on the other side, or with nothing."""
        forcas = forcas.masked_fill(tem[:, None, :] == 0, -1e4)
        nenhuma = self.nenhuma.expand(*forcas.shape[:2], 1)
        olham = torch.softmax(torch.cat([forcas, nenhuma], -1), -1)[..., :-1]
        acham = olham @ outras
        como = torch.einsum("lab,labk->lak", olham, encontros)
        return self.calar(torch.relu(self.comparar(torch.cat([umas, acham, umas * acham, como], -1))))

    @staticmethod
    def resumir(palavras, pesos, tem):
        return (palavras * torch.softmax(pesos[..., 0].masked_fill(tem == 0, -1e4), -1)[..., None]).sum(1)

    def forward(self, lote):
        de, tem_p, tem_l = lote["de"], lote["tem_p"], lote["tem_l"]
        perguntas = self.ler(lote["perguntas"], lote["na_loja"], tem_p)
        linhas = self.ler(lote["linhas"], lote["titulo"], tem_l)
        delas = perguntas[de]
        forcas = torch.einsum("lad,lbd->lab", delas, linhas) / LARGURA**0.5 + self.encontros[lote["encontros"]]
        encontros = F.one_hot(lote["encontros"], ENCONTROS).float()
        suas = self.olhar(delas, linhas, forcas, tem_l, encontros)
        da_loja = self.olhar(linhas, delas, forcas.transpose(1, 2), tem_p[de], encontros.transpose(1, 2))
        resumo = self.resumir(perguntas, self.daPergunta(perguntas), tem_p)
        tudo = torch.cat(
            [self.resumir(suas, self.pesar(suas), tem_p[de]), self.resumir(da_loja, self.pesar(da_loja), tem_l), resumo[de]], -1
        )
        return self.julgar(self.calar(torch.relu(self.juntar(tudo))))[:, 0], self.porque(torch.relu(self.semLinha(resumo)))


def escolher(uma, acaso):
    """The lines that this shop has written today, and why none of them answers."""
    porque = [float(k == uma["semLinha"]) for k in range(3)]
    if acaso is None:
        return range(len(uma["linhas"])), porque
    falta = acaso.random() < FALTA_A_CERTA
    ficam = acaso.random(len(uma["linhas"])) < acaso.uniform(0.2, 1.8) * min(1, LINHAS / len(uma["linhas"]))
    if uma["certas"]:
        ficam[uma["certas"]] = not falta
        # The list of prices may answer as well.
        porque = [1.0, 1.0, 0.0] if falta else porque
    return np.flatnonzero(ficam) if ficam.any() or falta else range(len(ficam)), porque


def abrir(entrada, quais, acaso=None):
    """Some questions in numbers, each with lines of its shop."""
    perguntas = [entrada["perguntas"][i] for i in quais]
    escolhidas = [escolher(uma, acaso) for uma in perguntas]
    linhas = [
        (i, k, entrada["linhas"][uma["linhas"][k]]) for i, uma in enumerate(perguntas) for k in escolhidas[i][0]
    ]
    largas = max(len(uma["palavras"]) for uma in perguntas), max(len(linha["palavras"]) for _, _, linha in linhas)
    n, m = len(perguntas), len(linhas)
    lote = {
        "perguntas": np.zeros((n, largas[0]), np.int64),
        "na_loja": np.zeros((n, largas[0]), np.int64),
        "tem_p": np.zeros((n, largas[0]), np.float32),
        "linhas": np.zeros((m, largas[1]), np.int64),
        "titulo": np.zeros((m, largas[1]), np.int64),
        "tem_l": np.zeros((m, largas[1]), np.float32),
        "encontros": np.zeros((m, *largas), np.int64),
        "de": np.array([i for i, _, _ in linhas]),
        "certas": np.array([float(k in perguntas[i]["certas"]) for i, k, _ in linhas], np.float32),
        "porque": np.array([porque for _, porque in escolhidas], np.float32),
    }
    for i, uma in enumerate(perguntas):
        tamanho = len(uma["palavras"])
        lote["perguntas"][i, :tamanho] = uma["palavras"]
        lote["na_loja"][i, :tamanho] = uma["naLoja"]
        lote["tem_p"][i, :tamanho] = 1
    for lugar, (i, k, linha) in enumerate(linhas):
        tamanho = len(linha["palavras"])
        lote["linhas"][lugar, :tamanho] = linha["palavras"]
        lote["titulo"][lugar, :tamanho] = linha["titulo"]
        lote["tem_l"][lugar, :tamanho] = 1
        for a, b, como in perguntas[i]["encontros"][k]:
            lote["encontros"][lugar, a, b] = como
    return {nome: torch.from_numpy(valores) for nome, valores in lote.items()}


def chances(pontos, porque, lote):
    """All lines of a shop and the reasons for none of them share one certainty."""
    n = len(porque)
    de = torch.cat([lote["de"], torch.arange(n).repeat_interleave(3)])
    fortes = torch.cat([pontos, porque.flatten()]).clamp(-30, 30).exp()
    return fortes / torch.zeros(n).index_add(0, de, fortes)[de], de


def aprender(entrada, quais, depois=lambda rede, volta: None):
    torch.manual_seed(1)
    acaso = np.random.default_rng(1)
    rede = Rede(entrada)
    passos = torch.optim.AdamW(rede.parameters(), lr=PASSO, weight_decay=0.02, betas=(0.9, 0.98))
    quantos = -(-len(quais) // LOTE)
    for volta in range(VOLTAS):
        inicio, perda = time.time(), 0.0
        for vez, seus in enumerate(np.array_split(acaso.permutation(quais), quantos)):
            andou = (volta * quantos + vez) / (VOLTAS * quantos)
            passos.param_groups[0]["lr"] = PASSO * min(1, andou / 0.06 + 1e-2) * max(0.02, 1 - andou)
            lote = abrir(entrada, seus, acaso)
            juntas, de = chances(*rede(lote), lote)
            certas = torch.cat([lote["certas"], lote["porque"].flatten()])
            erro = -(torch.zeros(len(seus)).index_add(0, de, juntas * certas) + 1e-9).log().mean()
            passos.zero_grad()
            erro.backward()
            nn.utils.clip_grad_norm_(rede.parameters(), 1.0)
            passos.step()
            perda += erro.item() / quantos
        print(f"  {volta + 1}/{VOLTAS}: {perda:.2f}, {time.time() - inicio:.0f} s", flush=True)
        depois(rede, volta)
    return rede


def pesos(rede):
    """Name and numbers of all that was learnt, each matrix with one row for each number that goes in."""
    yield "significados", rede.significados.weight
    yield "encontros", rede.encontros[None]
    yield "nenhuma", rede.nenhuma[None]
    for nome in ("vizinhas", "comparar", "pesar", "daPergunta", "juntar", "julgar", "semLinha", "porque"):
        camada = getattr(rede, nome)
        yield nome, camada.weight.t()
        yield f"{nome}.base", camada.bias[None]


if __name__ == "__main__":
    licoes, numeros, formas = sys.argv[1:]
    with open(licoes) as arquivo:
        entrada = json.load(arquivo)
    aprendida = [(nome, valores.detach().numpy()) for nome, valores in pesos(aprender(entrada, np.arange(len(entrada["perguntas"]))))]
    np.concatenate([valores.flatten() for _, valores in aprendida]).astype(np.float32).tofile(numeros)
    with open(formas, "w") as arquivo:
        json.dump([[nome, *valores.shape] for nome, valores in aprendida], arquivo)
