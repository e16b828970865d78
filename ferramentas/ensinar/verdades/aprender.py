"""Learns from marked answers which ones a shop's data bear out: aprender.py LESSONS… KNOWN WHICH NETWORK

verdades.ts has the lessons written and reads the network. KNOWN is the program's present model: the network goes on from
the one that stands there at the same place, and begins anew where there is none. What `Rede` reckons here the program
reckons again, step by step, in app/ia/loja/verdade/rede/rede.ts."""
import base64
import collections
import functools
import json
import os
import random
import sys

import numpy as np
import torch
import torch.nn.functional as F
from torch import nn

LARGURA, SIGNIFICADOS, CABECAS, ANDARES, TEXTOS = 64, 40, 4, 2, 2
VOLTAS, PASSO, ENCOLHE, CALADOS = 3, 2e-3, 0.05, 0.1
# A new shop has words that nobody has marked: some are hidden, and have to be understood by their letters, by those
# around them, and by standing in the answer as well as in the shop's texts.
ESCONDIDAS = 0.15
# Whoever has answered a lesson with hardly an error does most of its like no more in the next round.
SABIDA, SALTA = 0.1, 0.6
# Shops in one step, and answers of each: what a shop has written is understood once for all of them.
LOJAS, RESPOSTAS = 4, 8
PERGUNTA, RESPOSTA = 0, 1
# The relations between two words, as relacoes.ts counts them; those before AO_LADO tell what is borne out.
RAIZ, GRUPO, PARECIDA, OUTRA, NUMERO, MENOR, MAIOR, CLASSE, PARCELA, AO_LADO, JUNTAS = *range(10), 13
APOIAM, RELACOES = AO_LADO, JUNTAS + 1


class Numeros(dict):
    """Numbers for names, from 1 on; 0 is none."""

    def __missing__(self, nome):
        self[nome] = len(self) + 1 if nome not in ('', -1) else 0
        return self[nome]


# What stands in fewer places teaches nothing about others.
VEZES = 10
# Nothing that is measured counts more than so many times its usual way from the mean.
MAIS_LONGE = 4


class Licoes:
    """The lessons of several files, each of which numbers its words and shops from 0 on."""

    def __init__(self, arquivos):
        self.todas, self.lojas, palavras = [], [], []
        for arquivo in arquivos:
            with open(arquivo) as linhas:
                cabeca = json.loads(next(linhas))
                das_palavras, das_lojas = len(palavras), len(self.lojas)
                palavras += cabeca['palavras']
                for loja in cabeca['lojas']:
                    self.lojas.append({de: np.array(um) for de, um in loja.items()})
                    self.lojas[-1]['palavras'] += das_palavras
                for linha in linhas:
                    licao = {de: np.array(um, np.float32 if de in ('forca', 'medidas') else np.int32)
                             for de, um in json.loads(linha).items()}
                    licao['loja'] += das_lojas
                    licao['palavras'] += das_palavras
                    self.todas.append(licao)
        self.normalizar(cabeca['medidas'])
        vezes = collections.Counter()
        for palavra in palavras:
            for traco, _ in palavra['tracos']:
                vezes[traco] += palavra['vezes']
        linhas = {traco: i for i, traco in enumerate(sorted(um for um in vezes if vezes[um] >= VEZES))}
        self.nomes = list(linhas)
        self.tamanhos = {**cabeca['tamanhos'], 'tracos': len(linhas), 'medidas': len(self.medidas)}
        self.tracos = [[(linhas[traco], parte, traco[:2] in ('w=', 'r=')) for traco, parte in palavra['tracos']
                        if traco in linhas] for palavra in palavras]
        self.sabidas = {}
        for de in ('raiz', 'numero', 'unidade', 'classe'):
            numeros = Numeros()
            self.sabidas[de] = torch.tensor([numeros[palavra[de]] for palavra in palavras], dtype=torch.int32)
        for de in ('grupos', 'parecidas', 'outras'):
            self.sabidas[de] = torch.tensor([([um + 1 for um in palavra[de]] + [0] * 3)[:3] for palavra in palavras],
                                            dtype=torch.int32)
        for de in ('cheia', 'valor'):
            self.sabidas[de] = torch.tensor([palavra[de] for palavra in palavras])

    def normalizar(self, nomes):
        """All that is measured on one scale, and how it got there."""
        todas = np.concatenate([licao['medidas'] for licao in self.todas]).astype(np.float64)
        medias, desvios = todas.mean(0).round(5), (todas.std(0) + 1e-2).round(5)
        self.medidas = list(zip(nomes, medias.tolist(), desvios.tolist()))
        for licao in self.todas:
            licao['medidas'] = ((licao['medidas'] - medias) / desvios).clip(-MAIS_LONGE, MAIS_LONGE).astype(np.float32)

    def em_lotes(self):
        por_loja = {}
        for licao in self.todas:
            if licao.get('sabida') and random.random() < SALTA:
                licao['sabida'] = False
                continue
            por_loja.setdefault(int(licao['loja']), []).append(licao)
        turmas = []
        for suas in por_loja.values():
            random.shuffle(suas)
            suas.sort(key=lambda licao: len(licao['palavras']) // 12)
            turmas += [suas[i:i + RESPOSTAS] for i in range(0, len(suas), RESPOSTAS)]
        # Answers of one length go together: nothing is reckoned for words that are not there.
        turmas.sort(key=lambda turma: max(len(licao['palavras']) for licao in turma) + random.random() * 8)
        lotes = [turmas[i:i + LOJAS] for i in range(0, len(turmas), LOJAS)]
        random.shuffle(lotes)
        return lotes


def encher(partes, nada=0):
    """Rows of one length."""
    cheia = np.full((len(partes), max(len(uma) for uma in partes)) + partes[0].shape[1:], nada, partes[0].dtype)
    for linha, uma in zip(cheia, partes):
        linha[:len(uma)] = uma
    return torch.from_numpy(cheia.astype(np.int64) if cheia.dtype == np.int32 else cheia)


def iguais(a, b):
    return torch.where(a > 0, a, -1)[:, :, None] == b[:, None, :]


def com_um_igual(a, b):
    return functools.reduce(torch.logical_or, (iguais(a[:, :, i], b[:, :, j])
                                               for i in range(a.shape[2]) for j in range(b.shape[2])))


class Grupos:
    """Rows that belong together, by a number that they have in common within one answer or shop."""

    def __init__(self, numeros):
        todos = numeros + torch.arange(len(numeros))[:, None] * (numeros.max() + 1)
        self.tipos, self.qual, quantas = torch.unique(todos.flatten(), return_inverse=True, return_counts=True)
        self.quantas = quantas[:, None].float()

    def media(self, x):
        """For each row the mean of those in its group."""
        linhas = x.reshape(-1, x.shape[-1])
        somas = linhas.new_zeros(len(self.tipos), x.shape[-1]).index_add(0, self.qual, linhas)
        return (somas / self.quantas)[self.qual].view_as(x)


def relacoes_entre(sabidas, onde, cheias, parcelas, q):
    """One row for each relation: which answer, which word of the conversation, which word of all, and what it is."""
    achadas = []

    def achar(qual, tem):
        lugares = tem.nonzero()
        achadas.append(torch.cat([lugares, torch.full((len(lugares), 1), qual)], 1))

    dela = {de: um[:, :q] for de, um in sabidas.items()}
    mesma = iguais(dela['raiz'], sabidas['raiz'])
    achar(RAIZ, mesma & dela['cheia'][:, :, None] & sabidas['cheia'][:, None, :])
    achar(GRUPO, com_um_igual(dela['grupos'], sabidas['grupos']))
    achar(PARECIDA, com_um_igual(dela['parecidas'], sabidas['parecidas']))
    achar(OUTRA, com_um_igual(dela['outras'], sabidas['outras']) & ~mesma)
    mesmo = iguais(dela['numero'], sabidas['numero'])
    achar(NUMERO, mesmo)
    outro = iguais(dela['unidade'], sabidas['unidade']) & ~mesmo
    achar(MENOR, outro & (dela['valor'][:, :, None] < sabidas['valor'][:, None, :]))
    achar(MAIOR, outro & (dela['valor'][:, :, None] > sabidas['valor'][:, None, :]))
    achar(CLASSE, iguais(dela['classe'], sabidas['classe']))
    if len(parcelas):
        achadas.append(torch.cat([parcelas, torch.full((len(parcelas), 1), PARCELA)], 1))
    juntas = iguais(onde + 1, onde + 1) & cheias[:, :q, None] & cheias[:, None, :q]
    distancia = torch.arange(q)[None, :] - torch.arange(q)[:, None]
    for i, longe in enumerate((-1, 1, -2, 2)):
        achar(AO_LADO + i, juntas & (distancia == longe))
    achar(JUNTAS, juntas)
    return torch.cat(achadas)


class Lote:
    def __init__(self, licoes, turmas, aprende):
        todas = [licao for turma in turmas for licao in turma]
        lojas = [licoes.lojas[int(turma[0]['loja'])] for turma in turmas]
        self.loja = torch.tensor([i for i, turma in enumerate(turmas) for _ in turma])
        self.olhadas = encher([licao['olhadas'] for licao in todas])
        ditas = encher([licao['palavras'] for licao in todas])
        das_lojas = encher([loja['palavras'] for loja in lojas])
        self.b, self.q = ditas.shape
        self.n = self.q + self.olhadas.shape[1]
        self.onde = encher([licao['onde'] for licao in todas])
        self.como, self.calculo = (encher([licao[de] for licao in todas]) for de in ('como', 'calculo'))
        self.onde_na_loja = encher([loja['onde'] for loja in lojas])
        vazias = encher([np.ones(len(licao['palavras']), bool) for licao in todas], False)
        na_loja = encher([np.ones(len(licao['olhadas']), bool) for licao in todas], False)
        self.cheias = torch.cat([vazias, na_loja], 1)
        self.da_resposta = (self.onde == RESPOSTA) & vazias
        self.palavras_falsas = torch.from_numpy(np.concatenate([licao['falsas'] for licao in todas])).float()
        quantos = np.cumsum([0] + [len(licao['medidas']) for licao in todas])
        self.pedacos = torch.from_numpy(np.concatenate(
            [licao['pedacos'][licao['pedacos'] >= 0] + antes for licao, antes in zip(todas, quantos)])).long()
        self.falsas = torch.zeros(quantos[-1]).scatter_reduce(0, self.pedacos, self.palavras_falsas, 'amax')
        self.resposta = torch.from_numpy(np.repeat(np.arange(len(todas)), np.diff(quantos)))
        self.medidas = torch.from_numpy(np.concatenate([licao['medidas'] for licao in todas]))

        palavras = torch.cat([ditas, torch.gather(das_lojas[self.loja], 1, self.olhadas) * na_loja], 1)
        parcelas = torch.tensor([(i, a, b if b < len(licao['palavras']) else b - len(licao['palavras']) + self.q)
                                 for i, licao in enumerate(todas) for a, b in licao['parcelas'].reshape(-1, 2).tolist()])
        sabidas = {de: um[palavras] for de, um in licoes.sabidas.items()}
        r = relacoes_entre(sabidas, self.onde, self.cheias, parcelas, self.q)
        r = r[self.cheias[r[:, 0], r[:, 1]] & self.cheias[r[:, 0], r[:, 2]]]
        self.olhar = (r[:, 0] * self.q + r[:, 1]) * self.n + r[:, 2]
        self.quem = (r[:, 0] * self.q + r[:, 1]) * RELACOES + r[:, 3]
        self.relacao = r[:, 3]

        # What is said in the shop's texts or by her, and what of the shop's texts is said.
        i, de, para, qual = r[r[:, 3] < APOIAM].T
        na_loja, dela = para >= self.q, self.onde[i, para.clamp(max=self.q - 1)] == PERGUNTA
        self.apoiadas = torch.zeros(self.b, self.q, 2 * APOIAM + 1)
        self.apoiadas[i[na_loja], de[na_loja], qual[na_loja]] = 1
        dela &= ~na_loja
        self.apoiadas[i[dela], de[dela], qual[dela] + APOIAM] = 1
        self.apoiadas[:, :, -1] = encher([licao['forca'] for licao in todas]).float()
        cobertas = torch.zeros(self.b, self.n - self.q, 2 * APOIAM)
        for depois, quem in enumerate((RESPOSTA, PERGUNTA)):
            diz = na_loja & (self.onde[i, de] == quem)
            cobertas[i[diz], para[diz] - self.q, qual[diz] + depois * APOIAM] = 1
        frases = encher([loja['frases'] for loja in lojas])
        passagens = encher([loja['passagens'] for loja in lojas])
        self.da_frase, self.da_passagem = Grupos(frases), Grupos(passagens)
        self.vizinhas = (passagens[:, 1:] == passagens[:, :-1]).float()[:, :, None]
        olhadas = torch.gather(frases[self.loja], 1, self.olhadas) * self.cheias[:, self.q:]
        self.cobertas = torch.cat([cobertas, Grupos(olhadas).media(cobertas)], -1)

        tipos, self.tipo = torch.unique(torch.cat([ditas.flatten(), das_lojas.flatten()]), return_inverse=True)
        linhas, partes, inicios = [], [], []
        for tipo in tipos.tolist():
            inicios.append(len(linhas))
            suas = licoes.tracos[tipo]
            escondida = aprende and random.random() < ESCONDIDAS
            for linha, parte, propria in suas:
                if not (escondida and propria):
                    linhas.append(linha)
                    partes.append(float(parte))
        self.significados = torch.tensor(linhas), torch.tensor(inicios), torch.tensor(partes)


class Igual(nn.Module):
    def __init__(self):
        super().__init__()
        self.g = nn.Parameter(torch.ones(LARGURA))

    def forward(self, x):
        return x * torch.rsqrt((x * x).mean(-1, keepdim=True) + 1e-5) * self.g


class Texto(nn.Module):
    """A word of the shop with those beside it, its sentence and its text."""

    def __init__(self):
        super().__init__()
        self.n1, self.a, self.b = Igual(), nn.Linear(5 * LARGURA, LARGURA), nn.Linear(LARGURA, LARGURA)

    def forward(self, x, lote, calar):
        h = self.n1(x)
        antes = F.pad(h[:, :-1] * lote.vizinhas, (0, 0, 1, 0))
        depois = F.pad(h[:, 1:] * lote.vizinhas, (0, 0, 0, 1))
        ao_redor = torch.cat([antes, h, depois, lote.da_frase.media(h), lote.da_passagem.media(h)], -1)
        return x + calar(self.b(F.relu(self.a(ao_redor))))


class Andar(nn.Module):
    """A word of the conversation looks at all others, and at the shop's."""

    def __init__(self):
        super().__init__()
        self.n1, self.n2 = Igual(), Igual()
        self.q, self.si = nn.Linear(LARGURA, LARGURA), nn.Linear(LARGURA, 2 * LARGURA)
        self.loja, self.cob = nn.Linear(LARGURA, 2 * LARGURA), nn.Linear(4 * APOIAM, 2 * LARGURA, bias=False)
        self.o = nn.Linear(2 * LARGURA + CABECAS * RELACOES, LARGURA)
        self.f1, self.f2 = nn.Linear(LARGURA, 2 * LARGURA), nn.Linear(2 * LARGURA, LARGURA)

    def forward(self, x, loja, atraem, lote, calar):
        b, q, n = lote.b, lote.q, lote.n
        h = self.n1(x)
        da_loja = self.loja(loja)
        olhadas = (lote.loja[:, None] * da_loja.shape[1] + lote.olhadas).flatten()
        da_loja = da_loja.view(-1, 2 * LARGURA)[olhadas].view(b, n - q, -1) + self.cob(lote.cobertas)
        chaves, dizem = (torch.cat([self.si(h), da_loja], 1)
                         .view(b, n, 2, CABECAS, LARGURA // CABECAS).permute(2, 0, 3, 1, 4))
        quem = self.q(h).view(b, q, CABECAS, -1).transpose(1, 2)
        partes = (quem @ chaves.transpose(-1, -2) * (LARGURA // CABECAS) ** -0.5 + atraem).softmax(-1)
        achado = (partes @ dizem).transpose(1, 2).reshape(b, q, LARGURA)
        comum = torch.zeros(b * q * RELACOES, CABECAS).index_add(
            0, lote.quem, partes.permute(0, 2, 3, 1).reshape(-1, CABECAS)[lote.olhar])
        x = x + calar(self.o(torch.cat([achado, achado * h, comum.view(b, q, -1)], -1)))
        return x + calar(self.f2(F.relu(self.f1(self.n2(x)))))


class Rede(nn.Module):
    def __init__(self, tamanhos):
        super().__init__()
        self.emb = nn.EmbeddingBag(tamanhos['tracos'], SIGNIFICADOS, mode='sum')
        self.proj = nn.Linear(SIGNIFICADOS, LARGURA, bias=False)
        self.onde, self.como, self.calc = (nn.Embedding(tamanhos[de], LARGURA) for de in ('onde', 'como', 'calculo'))
        for tabela in (self.emb, self.onde, self.como, self.calc):
            nn.init.normal_(tabela.weight, std=0.3)
        self.own = nn.Linear(2 * APOIAM + 1, LARGURA, bias=False)
        self.med = nn.Linear(tamanhos['medidas'], LARGURA)
        # Words that have something in common draw each other from the start.
        atraem = torch.tensor([2, 1.5, 1, 1, 2, 0.3, 0.3, 0.5, 1] + [0.0] * (RELACOES - APOIAM))[:, None]
        self.bias = nn.Parameter(atraem * torch.rand(RELACOES, ANDARES * CABECAS))
        self.textos, self.nl = nn.ModuleList(Texto() for _ in range(TEXTOS)), Igual()
        self.andares, self.fim = nn.ModuleList(Andar() for _ in range(ANDARES)), Igual()
        self.j1 = nn.Linear(2 * LARGURA + tamanhos['medidas'], LARGURA)
        self.j2 = nn.Linear(LARGURA, 1)
        self.calar = nn.Dropout(CALADOS)
        # Only the learning asks which words are untrue: it tells sooner what an answer fails by.
        self.palavra = nn.Linear(LARGURA, 1)

    def forward(self, lote):
        """How much speaks against each piece of the answers, and against each word."""
        b, q, n = lote.b, lote.q, lote.n
        linhas, inicios, partes = lote.significados
        palavras = self.proj(self.emb(linhas, inicios, per_sample_weights=partes))[lote.tipo]
        loja = self.calar(palavras[b * q:].view(*lote.onde_na_loja.shape, -1) + self.onde(lote.onde_na_loja))
        for texto in self.textos:
            loja = texto(loja, lote, self.calar)
        loja = self.nl(loja)
        medidas = torch.zeros(b, q, LARGURA)
        medidas[lote.da_resposta] = self.med(lote.medidas)[lote.pedacos]
        x = self.calar(palavras[:b * q].view(b, q, -1) + self.onde(lote.onde) + self.como(lote.como)
                       + self.calc(lote.calculo) + self.own(lote.apoiadas) + medidas)
        atraem = torch.zeros(b * q * n, ANDARES * CABECAS).index_add(0, lote.olhar, self.bias[lote.relacao])
        atraem = atraem.view(b, q, n, ANDARES, CABECAS).permute(3, 0, 4, 1, 2)
        vazias = torch.zeros(b, 1, 1, n).masked_fill(~lote.cheias[:, None, None, :], -1e4)
        for i, andar in enumerate(self.andares):
            x = andar(x, loja, atraem[i] + vazias, lote, self.calar)
        x = self.fim(x)[lote.da_resposta]
        n = len(lote.medidas)
        onde = lote.pedacos[:, None].expand_as(x)
        resumo = torch.cat([x.new_zeros(n, LARGURA).scatter_reduce(0, onde, x, 'mean', include_self=False),
                            x.new_zeros(n, LARGURA).scatter_reduce(0, onde, x, 'amax', include_self=False),
                            lote.medidas], -1)
        return self.j2(self.calar(F.relu(self.j1(resumo))))[:, 0], self.palavra(self.calar(x))[:, 0]


def em_cada_resposta(pontos, lote):
    return pontos.new_zeros(lote.b).scatter_reduce(0, lote.resposta, pontos, 'amax', include_self=False)


def de_bytes(pesos):
    inteiros = np.frombuffer(base64.b64decode(pesos['valores']), np.int8).reshape(pesos['linhas'], -1)
    return torch.from_numpy(inteiros * np.frombuffer(base64.b64decode(pesos['escalas']), np.float32)[:, None])


def lembrar(rede, licoes, tracos, medidas, pesos):
    """Puts what another learning has left into a network: words and measures are found by their names."""
    antes = {nome: de_bytes(um) for nome, um in pesos.items()}
    linhas = {traco: i for i, traco in enumerate(tracos)}
    colunas = {nome: (i, media, desvio) for i, (nome, media, desvio) in enumerate(medidas)}

    def medir(pesos, base, daqui):
        """What was measured on another scale counts as much as it did."""
        novos = torch.zeros(len(pesos), len(licoes.medidas))
        for i, (nome, media, desvio) in enumerate(licoes.medidas):
            if nome in colunas:
                qual, outra_media, outro_desvio = colunas[nome]
                novos[:, i] = pesos[:, daqui + qual] * desvio / outro_desvio
                base += pesos[:, daqui + qual] * (media - outra_media) / outro_desvio
        return novos

    with torch.no_grad():
        antes['med.weight'] = medir(antes['med.weight'], antes['med.bias'][0], 0)
        antes['j1.weight'] = torch.cat([antes['j1.weight'][:, :2 * LARGURA],
                                        medir(antes['j1.weight'], antes['j1.bias'][0], 2 * LARGURA)], 1)
        for nome, um in rede.named_parameters():
            if nome == 'emb.weight':
                achados = [(i, linhas[traco]) for i, traco in enumerate(licoes.nomes) if traco in linhas]
                aqui, ali = torch.tensor(achados).T
                um[aqui] = antes[nome][ali]
            elif nome in antes:
                um.copy_(antes[nome].view_as(um))


def aprender(licoes, semente, antes=None):
    """From the beginning, or on from what is known: then once over all lessons is enough."""
    global LARGURA, ANDARES
    if antes:
        LARGURA = antes['pesos']['fim.g']['colunas']
        ANDARES = sum(nome.endswith('.q.weight') for nome in antes['pesos'])
    voltas, passo = (1, PASSO / 2) if antes else (VOLTAS, PASSO)
    torch.set_num_threads(1)
    random.seed(semente)
    torch.manual_seed(semente)
    rede = Rede(licoes.tamanhos)
    if antes:
        lembrar(rede, licoes, **antes)
    aprendiz = torch.optim.AdamW(rede.parameters(), lr=PASSO, weight_decay=ENCOLHE, betas=(0.9, 0.98))
    for volta in range(voltas):
        lotes = licoes.em_lotes()
        for i, turmas in enumerate(lotes):
            feito = (volta + i / len(lotes)) / voltas
            comeco = (i + 1) / 300 if volta == 0 else 1
            aprendiz.param_groups[0]['lr'] = passo * min(1, comeco) * max(0.02, 1 - feito)
            lote = Lote(licoes, turmas, True)
            pontos, palavras = rede(lote)
            # An answer is as untrue as its worst piece.
            piores = F.binary_cross_entropy_with_logits(
                em_cada_resposta(pontos, lote), em_cada_resposta(lote.falsas, lote), reduction='none')
            for licao, erro in zip((licao for turma in turmas for licao in turma), piores.tolist()):
                licao['sabida'] = erro < SABIDA
            erro = (F.binary_cross_entropy_with_logits(pontos, lote.falsas) + piores.mean()
                    + F.binary_cross_entropy_with_logits(palavras, lote.palavras_falsas))
            aprendiz.zero_grad(set_to_none=True)
            erro.backward()
            nn.utils.clip_grad_norm_(rede.parameters(), 1)
            aprendiz.step()
    return rede.eval()


def em_bytes(pesos):
    """Whole numbers from -127 to 127, and for each row what one of them is worth; the network keeps what is written."""
    linhas = pesos.data.view(-1, pesos.shape[-1])
    escalas = linhas.abs().amax(1).clamp(min=1e-9) / 127
    inteiros = (linhas / escalas[:, None]).round()
    pesos.data.copy_((inteiros * escalas[:, None]).view_as(pesos))
    texto = lambda numeros: base64.b64encode(numeros.tobytes()).decode()
    return {'linhas': len(linhas), 'colunas': linhas.shape[1], 'escalas': texto(escalas.numpy()),
            'valores': texto(inteiros.numpy().astype(np.int8))}


if __name__ == '__main__':
    *arquivos, modelo, qual, saida = sys.argv[1:]
    licoes = Licoes(arquivos)
    antes = None
    if os.path.exists(modelo):
        with open(modelo) as escrito:
            sabido = json.load(escrito)
        if int(qual) < len(sabido['redes']):
            antes = {**{de: sabido[de] for de in ('tracos', 'medidas')}, 'pesos': sabido['redes'][int(qual)]}
    rede = aprender(licoes, int(qual), antes)
    pesos = {nome: em_bytes(um) for nome, um in rede.named_parameters() if not nome.startswith('palavra.')}
    with torch.no_grad():
        prova = [rede(Lote(licoes, [[licao]], False))[0].max().item() for licao in licoes.todas[:20]]
    with open(saida, 'w') as escrito:
        json.dump({'tracos': licoes.nomes, 'medidas': licoes.medidas, 'pesos': pesos, 'prova': prova}, escrito)
