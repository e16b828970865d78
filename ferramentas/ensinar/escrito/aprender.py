"""Learns which line of a shop answers a question: `aprender.py lessons.json weights.bin shapes.json`. `escrito.ts` calls it and says what is in both."""

import json
import sys
import time

import numpy as np
import torch
from torch import nn
from torch.nn import functional as F

LARGURA = 96
# So far to each side a word knows what it stands beside.
VIZINHAS = 2
COMECO = 0.2
VOLTAS = 10
PASSO = 3e-3
LOTE = 64
# Questions to one shop are learnt together: its lines are read once.
JUNTAS_DA_LOJA = 8
# A new shop has words that nobody has marked, so now and then one has to be understood by its other traits.
ESQUECE = 0.12
CALADOS = 0.25
# Most shops write less than those of the examples, and not always what is asked for.
FALTA_A_CERTA = 0.12
LINHAS = 7
ENCONTROS = 5
# Short lines are compared with short ones, or most of the work would be done for empty places.
TAMANHOS = 3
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


class Licoes:
    """Questions and lines in numbers, and what their words have in common."""

    def __init__(self, entrada):
        self.perguntas = entrada["perguntas"]
        self.linhas = [(np.array(uma["palavras"]), np.array(uma["titulo"])) for uma in entrada["linhas"]]
        self.delas = [(np.array(uma["palavras"]), np.array(uma["naLoja"])) for uma in self.perguntas]
        self.encontros = [self.encontrar(uma) for uma in self.perguntas]
        self.lojas = {}
        for i, uma in enumerate(self.perguntas):
            self.lojas.setdefault(tuple(uma["linhas"]), []).append(i)

    def encontrar(self, uma):
        """For each line, how every word of the question meets every word of it."""
        todos = []
        for linha, pares in zip(uma["linhas"], uma["encontros"]):
            como = np.zeros((len(uma["palavras"]), len(self.linhas[linha][0])), np.int8)
            if pares:
                delas, daqui, qual = np.array(pares).T
                como[delas, daqui] = qual
            todos.append(como)
        return todos

    def lotes(self, quais, acaso):
        grupos = []
        for da_loja in self.lojas.values():
            suas = acaso.permutation([i for i in da_loja if quais[i]])
            grupos += [suas[de : de + JUNTAS_DA_LOJA] for de in range(0, len(suas), JUNTAS_DA_LOJA)]
        lote = []
        for vez in acaso.permutation(len(grupos)):
            lote = [*lote, *grupos[vez]]
            if len(lote) >= LOTE:
                yield lote
                lote = []
        if lote:
            yield lote

    def abrir(self, quais, acaso=None):
        """Some questions, each with lines of its shop."""
        escolhidas = [self.escolher(self.perguntas[i], acaso) for i in quais]
        pares = [(i, k, self.perguntas[qual]["linhas"][k]) for i, qual in enumerate(quais) for k in escolhidas[i][0]]
        pares.sort(key=lambda par: len(self.delas[quais[par[0]]][0]) + len(self.linhas[par[2]][0]))
        unicas = {linha: lugar for lugar, linha in enumerate(dict.fromkeys(linha for _, _, linha in pares))}
        partes = []
        for lugares in np.array_split(np.arange(len(pares)), TAMANHOS):
            seus = [pares[lugar] for lugar in lugares]
            if not seus:
                continue
            encontros = [self.encontros[quais[i]][k] for i, k, _ in seus]
            todos = np.zeros((len(seus), *np.max([um.shape for um in encontros], 0)), np.int64)
            for lugar, um in enumerate(encontros):
                todos[lugar, : um.shape[0], : um.shape[1]] = um
            de, linhas = np.array([(i, unicas[linha]) for i, _, linha in seus]).T
            partes.append([torch.from_numpy(valores) for valores in (de, linhas, todos)])
        return {
            "perguntas": lado_a_lado([self.delas[i] for i in quais]),
            "linhas": lado_a_lado([self.linhas[linha] for linha in unicas]),
            "partes": partes,
            "pares": pares,
            "de": torch.tensor([i for i, _, _ in pares]),
            "certas": torch.tensor([float(k in self.perguntas[quais[i]]["certas"]) for i, k, _ in pares]),
            "porque": torch.tensor([porque for _, porque in escolhidas]),
        }

    @staticmethod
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


def lado_a_lado(frases):
    """Their words, what else is known of each, and which places are none."""
    largas = max(len(palavras) for palavras, _ in frases)
    juntas = np.zeros((2, len(frases), largas), np.int64)
    tem = np.zeros((len(frases), largas), np.float32)
    for i, frase in enumerate(frases):
        tamanho = len(frase[0])
        juntas[:, i, :tamanho] = frase
        tem[i, :tamanho] = 1
    return *torch.from_numpy(juntas), torch.from_numpy(tem)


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
        self.vizinhas = nn.ModuleList(nn.Linear(3 * LARGURA, LARGURA) for _ in range(VIZINHAS))
        self.encontros = nn.Parameter(torch.tensor([0.0, 3.0, 2.5, 1.5, -0.5]))
        self.nenhuma = nn.Parameter(torch.zeros(1))
        self.propria = nn.Linear(LARGURA, LARGURA)
        self.achada = nn.Linear(LARGURA, LARGURA, bias=False)
        self.igual = nn.Linear(LARGURA, LARGURA, bias=False)
        self.como = nn.Linear(ENCONTROS, LARGURA, bias=False)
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
        for vizinhas in self.vizinhas:
            juntas = torch.cat([torch.cat([fora, x[:, :-1]], 1), x, torch.cat([x[:, 1:], fora], 1)], -1)
            x = (x + self.calar(torch.relu(vizinhas(juntas)))) * tem[..., None]
        return x, self.propria(x), self.achada(x)

    def olhar(self, umas, outras, forcas, tem, encontros):
        """Each word with what it finds on the other side, or with nothing."""
        (uma, propria, _), (outra, _, achada) = umas, outras
        forcas = forcas.masked_fill(tem[:, None, :] == 0, -1e4)
        nenhuma = self.nenhuma.expand(*forcas.shape[:2], 1)
        olham = torch.softmax(torch.cat([forcas, nenhuma], -1), -1)[..., :-1]
        acham, mudam = (olham @ torch.cat([outra, achada], -1)).split(LARGURA, -1)
        como = (olham[..., None, :] @ encontros)[..., 0, :]
        return self.calar(torch.relu(propria + mudam + self.igual(uma * acham) + self.como(como)))

    def resumir(self, palavras, pesar, tem):
        pesos = pesar(palavras)[..., 0].masked_fill(tem == 0, -1e4)
        return (palavras * torch.softmax(pesos, -1)[..., None]).sum(1)

    def forward(self, lote):
        tem_p, tem_l = lote["perguntas"][-1], lote["linhas"][-1]
        perguntas, linhas = self.ler(*lote["perguntas"]), self.ler(*lote["linhas"])
        resumo = self.resumir(perguntas[0], self.daPergunta, tem_p)
        pontos = []
        for de, quais, encontros in lote["partes"]:
            a, b = encontros.shape[1:]
            delas, daqui = [x[de, :a] for x in perguntas], [x[quais, :b] for x in linhas]
            forcas = delas[0] @ daqui[0].transpose(1, 2) / LARGURA**0.5 + self.encontros[encontros]
            como = F.one_hot(encontros, ENCONTROS).float()
            suas = self.olhar(delas, daqui, forcas, tem_l[quais, :b], como)
            dali = self.olhar(daqui, delas, forcas.transpose(1, 2), tem_p[de, :a], como.transpose(1, 2))
            tudo = [self.resumir(suas, self.pesar, tem_p[de, :a]), self.resumir(dali, self.pesar, tem_l[quais, :b]), resumo[de]]
            pontos.append(self.julgar(self.calar(torch.relu(self.juntar(torch.cat(tudo, -1)))))[:, 0])
        return torch.cat(pontos), self.porque(self.calar(torch.relu(self.semLinha(resumo))))


def chances(pontos, porque, lote):
    """All lines of a shop and the reasons for none of them share one certainty."""
    n = len(porque)
    de = torch.cat([lote["de"], torch.arange(n).repeat_interleave(3)])
    fortes = torch.cat([pontos, porque.flatten()]).clamp(-30, 30).exp()
    return fortes / torch.zeros(n).index_add(0, de, fortes)[de], de


def aprender(entrada, licoes, quais, depois=lambda rede, volta: None):
    torch.manual_seed(1)
    acaso = np.random.default_rng(1)
    rede = Rede(entrada)
    passos = torch.optim.AdamW(rede.parameters(), lr=PASSO, weight_decay=0.02, betas=(0.9, 0.98))
    for volta in range(VOLTAS):
        inicio, perda, vistas = time.time(), 0.0, 0
        for seus in licoes.lotes(quais, acaso):
            andou = (volta + vistas / quais.sum()) / VOLTAS
            passos.param_groups[0]["lr"] = PASSO * min(1, andou / 0.06 + 1e-2) * max(0.02, 1 - andou)
            lote = licoes.abrir(seus, acaso)
            juntas, de = chances(*rede(lote), lote)
            certas = torch.cat([lote["certas"], lote["porque"].flatten()])
            erro = -(torch.zeros(len(seus)).index_add(0, de, juntas * certas) + 1e-9).log().mean()
            passos.zero_grad()
            erro.backward()
            nn.utils.clip_grad_norm_(rede.parameters(), 1.0)
            passos.step()
            vistas += len(seus)
            perda += erro.item() * len(seus)
        print(f"  {volta + 1}/{VOLTAS}: {perda / vistas:.2f}, {time.time() - inicio:.0f} s", flush=True)
        depois(rede, volta)
    return rede


def pesos(rede):
    """Name and numbers of all that was learnt, each matrix with one row for each number that goes in."""
    yield "significados", rede.significados.weight
    yield "encontros", rede.encontros[None]
    yield "nenhuma", rede.nenhuma[None]
    for nome, camada in rede.named_modules():
        if isinstance(camada, nn.Linear):
            yield nome, camada.weight.t()
            if camada.bias is not None:
                yield f"{nome}.base", camada.bias[None]


if __name__ == "__main__":
    licoes, numeros, formas = sys.argv[1:]
    with open(licoes) as arquivo:
        entrada = json.load(arquivo)
    rede = aprender(entrada, Licoes(entrada), np.ones(len(entrada["perguntas"]), bool))
    aprendida = [(nome, valores.detach().numpy()) for nome, valores in pesos(rede)]
    np.concatenate([valores.flatten() for _, valores in aprendida]).astype(np.float32).tofile(numeros)
    with open(formas, "w") as arquivo:
        json.dump([[nome, *valores.shape] for nome, valores in aprendida], arquivo)
