"""Learns from marked answers which ones a shop's data bear out: aprender.py LESSONS… KNOWN LEARNT

verdades.ts has the lessons written and reads what was learnt. KNOWN is the program's present model: its networks go on from
there, and begin anew where there is none. What `Rede` reckons here the program reckons again, step by step, in
app/ia/loja/verdade/rede/rede.ts. Two networks that have begun differently err in different answers, so that both are asked.
Of the cores that learn one of them each has a share of the lessons, and every few steps all of them go on from the mean of
what they have learnt. What takes longest is reckoned by olhar.c."""
import base64
import collections
import copy
import ctypes
import json
import math
import os
import random
import subprocess
import sys
import tempfile
import zlib

import numpy as np
import torch
import torch.distributed as todos
import torch.multiprocessing as varios
import torch.nn.functional as F
from torch import nn

REDES = 2
LARGURA, SIGNIFICADOS, CABECAS, ANDARES, TEXTOS = 192, 120, 12, 3, 2
# Each part of what a word means is kept at one length by itself, so that none drowns the others.
PARTE = 64
PASSO, ENCOLHE, CALADOS = 1e-3, 0.05, 0.15
# How often all lessons are gone through, from the beginning and on from what is known.
VOLTAS, MAIS_VOLTAS = 6, 1.25
# A new shop has words that nobody has marked: some are hidden, and have to be understood by their letters, by those
# around them, and by standing in the answer as well as in the shop's texts.
ESCONDIDAS = 0.15
# Whoever has answered a lesson with hardly an error does most of its like no more in the next round.
SABIDA, SALTA = 0.1, 0.6
# Shops in one step, and answers of each: what a shop has written is understood once for all of them.
LOJAS, RESPOSTAS = 2, 16
# After so many steps those who learn beside each other compare what they know. The last lessons weigh too much on
# everybody: what stays is the mean of what was known on the way, in which the newest counts so much.
JUNTOS, NOVO = 40, 0.04
PERGUNTA, RESPOSTA = 0, 1
# The relations between two words, as relacoes.ts counts them; the first of them tell what is borne out.
APOIAM, RELACOES = 9, 14
# What stands in fewer places teaches nothing about others.
VEZES = 10
# Nothing that is measured counts more than so many times its usual way from the mean.
MAIS_LONGE = 4
# Heads that olhar.c reckons side by side.
LADO_A_LADO = 16
with open('/proc/cpuinfo') as maquina:
    MEIA_PRECISAO = 'avx512_bf16' in maquina.read()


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
                    self.lojas.append({de: np.array(um, np.int32) for de, um in loja.items()})
                    self.lojas[-1]['palavras'] += das_palavras
                for linha in linhas:
                    escrita = json.loads(linha)
                    relacoes = base64.b64decode(escrita.pop('relacoes'))
                    licao = {de: np.array(um, np.float32 if de in ('forca', 'medidas') else np.int32)
                             for de, um in escrita.items()}
                    licao['loja'] += das_lojas
                    licao['palavras'] += das_palavras
                    self.todas.append({**licao, 'relacoes': relacoes})
        self.normalizar(cabeca['medidas'])
        vezes = collections.Counter()
        for palavra in palavras:
            for traco, _ in palavra['tracos']:
                vezes[traco] += palavra['vezes']
        self.nomes = sorted(um for um in vezes if vezes[um] >= VEZES)
        self.tamanhos = {**cabeca['tamanhos'], 'tracos': len(self.nomes), 'medidas': len(self.medidas)}
        linhas = {traco: i for i, traco in enumerate(self.nomes)}
        self.tracos = [[(linhas[traco], parte, traco[:2] in ('w=', 'r=')) for traco, parte in palavra['tracos']
                        if traco in linhas] for palavra in palavras]

    def normalizar(self, nomes):
        """All that is measured on one scale, and how it got there."""
        todas = np.concatenate([licao['medidas'] for licao in self.todas]).astype(np.float64)
        medias, desvios = todas.mean(0).round(5), (todas.std(0) + 1e-2).round(5)
        self.medidas = list(zip(nomes, medias.tolist(), desvios.tolist()))
        for licao in self.todas:
            licao['medidas'] = ((licao['medidas'] - medias) / desvios).clip(-MAIS_LONGE, MAIS_LONGE).astype(np.float32)

    def em_lotes(self, quem, quantos):
        """The share of one who learns among several."""
        por_loja = {}
        for licao in self.todas:
            if licao['loja'] % quantos != quem:
                continue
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


def encher(partes):
    """Rows of one length."""
    cheia = np.zeros((len(partes), max(len(uma) for uma in partes)), partes[0].dtype)
    for linha, uma in zip(cheia, partes):
        linha[:len(uma)] = uma
    return torch.from_numpy(cheia.astype(np.int64) if cheia.dtype == np.int32 else cheia)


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


def separar(bits, quantos):
    """Each relation by itself: 1 where it is, 0 elsewhere."""
    return torch.from_numpy(np.stack([(bits >> qual & 1).astype(np.float32) for qual in range(quantos)]))


class Lote:
    def __init__(self, licoes, turmas, aprende):
        todas = [licao for turma in turmas for licao in turma]
        lojas = [licoes.lojas[int(turma[0]['loja'])] for turma in turmas]
        self.loja = torch.tensor([i for i, turma in enumerate(turmas) for _ in turma])
        ditas, self.olhadas, self.onde, self.como, self.calculo, forcas = (
            encher([licao[de] for licao in todas])
            for de in ('palavras', 'olhadas', 'onde', 'como', 'calculo', 'forca'))
        das_lojas, self.onde_na_loja, frases, passagens = (
            encher([loja[de] for loja in lojas]) for de in ('palavras', 'onde', 'frases', 'passagens'))
        self.b, self.q = ditas.shape
        self.n = self.q + self.olhadas.shape[1]
        cheias = [encher([np.ones(len(licao[de]), bool) for licao in todas]) for de in ('palavras', 'olhadas')]
        self.da_resposta, da_pergunta = ((self.onde == quem) & cheias[0] for quem in (RESPOSTA, PERGUNTA))
        self.palavras_falsas = torch.from_numpy(np.concatenate([licao['falsas'] for licao in todas])).float()
        quantos = np.cumsum([0] + [len(licao['medidas']) for licao in todas])
        self.pedacos = torch.from_numpy(np.concatenate(
            [licao['pedacos'][licao['pedacos'] >= 0] + antes for licao, antes in zip(todas, quantos)])).long()
        self.falsas = torch.zeros(quantos[-1]).scatter_reduce(0, self.pedacos, self.palavras_falsas, 'amax')
        self.resposta = torch.from_numpy(np.repeat(np.arange(len(todas)), np.diff(quantos)))
        self.medidas = torch.from_numpy(np.concatenate([licao['medidas'] for licao in todas]))

        self.suas, self.delas = (np.array([len(licao[de]) for licao in todas], np.int64)
                                 for de in ('palavras', 'olhadas'))
        self.bits = bits = np.zeros((self.b, self.q, self.n), np.uint16)
        for suas, licao in zip(bits, todas):
            q, n = len(licao['palavras']), len(licao['olhadas'])
            lidas = np.frombuffer(zlib.decompress(licao['relacoes']), np.uint16).reshape(q, q + n)
            suas[:q, :q], suas[:q, self.q:self.q + n] = lidas[:, :q], lidas[:, q:]
        # What is said in the shop's texts or by her, and what of the shop's texts is said.
        dela, na_loja = np.split(bits, [self.q], 2)
        juntar = np.bitwise_or.reduce
        apoiadas = [juntar(na_loja, 2), juntar(dela * da_pergunta.numpy()[:, None], 2)]
        cobertas = [juntar(na_loja * quem.numpy()[:, :, None], 1) for quem in (self.da_resposta, da_pergunta)]
        apoiadas, cobertas = (torch.cat([*map(lambda um: separar(um, APOIAM), uns)]).permute(1, 2, 0)
                              for uns in (apoiadas, cobertas))
        self.apoiadas = torch.cat([apoiadas, forcas[:, :, None]], -1)
        self.da_frase, self.da_passagem = Grupos(frases), Grupos(passagens)
        self.vizinhas = (passagens[:, 1:] == passagens[:, :-1]).float()[:, :, None]
        olhadas = torch.gather(frases[self.loja], 1, self.olhadas) * cheias[1]
        self.cobertas = torch.cat([cobertas, Grupos(olhadas).media(cobertas)], -1)

        tipos, self.tipo = torch.unique(torch.cat([ditas.flatten(), das_lojas.flatten()]), return_inverse=True)
        linhas, partes, inicios = [], [], []
        for tipo in tipos.tolist():
            inicios.append(len(linhas))
            escondida = aprende and random.random() < ESCONDIDAS
            for linha, parte, propria in licoes.tracos[tipo]:
                if not (escondida and propria):
                    linhas.append(linha)
                    partes.append(float(parte))
        self.significados = torch.tensor(linhas), torch.tensor(inicios), torch.tensor(partes)


def compilar():
    with tempfile.TemporaryDirectory() as pasta:
        pronta = os.path.join(pasta, 'olhar.so')
        fonte = os.path.join(os.path.dirname(os.path.abspath(__file__)), 'olhar.c')
        subprocess.run(['cc', '-O3', '-march=native', '-mprefer-vector-width=512', '-ffast-math', '-shared', '-fPIC',
                        '-o', pronta, fonte, '-lm', '-lmvec'], check=True)
        return ctypes.CDLL(pronta)


EM_C = compilar()


class Tamanhos(ctypes.Structure):
    _fields_ = [(nome, ctypes.c_int64) for nome in ('respostas', 'ditas', 'olhadas', 'cabecas', 'relacoes')] + [
        (nome, ctypes.c_void_p) for nome in ('suas', 'delas')]


def enderecos(*todos):
    return [ctypes.c_void_p(um.ctypes.data if isinstance(um, np.ndarray) else um.data_ptr()) for um in todos]


class Olhar(torch.autograd.Function):
    """What each word finds where it looks, and which relations it has to what it looks at."""

    @staticmethod
    def forward(ctx, quem, chaves, atraem, lote):
        tamanhos = Tamanhos(lote.b, lote.q, lote.n - lote.q, CABECAS, RELACOES, *enderecos(lote.suas, lote.delas))
        quem, chaves = quem.contiguous(), chaves.contiguous()
        achado, comum = torch.zeros_like(quem), quem.new_zeros(lote.b, lote.q, RELACOES * CABECAS)
        partes = np.empty((lote.b * lote.q * lote.n + 1) * LADO_A_LADO, np.float32)
        partes = partes[-partes.ctypes.data % 64 // 4:]
        EM_C.olhar(ctypes.byref(tamanhos), *enderecos(quem, chaves, lote.bits, atraem, achado, comum, partes))
        ctx.sabido = lote, tamanhos, quem, chaves, partes
        return achado, comum

    @staticmethod
    def backward(ctx, de_achado, de_comum):
        lote, tamanhos, quem, chaves, partes = ctx.sabido
        de_quem, de_chaves, de_atraem = torch.zeros_like(quem), torch.zeros_like(chaves), quem.new_zeros(CABECAS, RELACOES)
        EM_C.voltar(ctypes.byref(tamanhos), *enderecos(
            quem, chaves, lote.bits, partes, de_achado.contiguous(), de_comum.contiguous(), de_quem, de_chaves, de_atraem))
        return de_quem, de_chaves, de_atraem, None


class Curta(torch.autograd.Function):
    """Matrices in half the precision take a quarter of the time. Rows in full dozens: for each new size something is compiled."""

    @staticmethod
    def encher(x):
        cheias = torch.zeros(-(-len(x) // 128) * 128, x.shape[1], dtype=torch.bfloat16)
        cheias[:len(x)] = x
        return cheias

    @staticmethod
    def forward(ctx, x, pesos):
        cheias, pesos = Curta.encher(x), pesos.bfloat16()
        ctx.save_for_backward(cheias, pesos)
        return (cheias @ pesos.t())[:len(x)].float()

    @staticmethod
    def backward(ctx, g):
        x, pesos = ctx.saved_tensors
        cheias = Curta.encher(g)
        return (cheias @ pesos)[:len(g)].float(), (cheias.t() @ x).float()


class Linear(nn.Linear):
    def forward(self, x):
        if not self.training or not MEIA_PRECISAO:
            return super().forward(x)
        y = Curta.apply(x.reshape(-1, x.shape[-1]), self.weight).view(*x.shape[:-1], -1)
        return y if self.bias is None else y + self.bias


class Igual(nn.Module):
    def __init__(self):
        super().__init__()
        self.g = nn.Parameter(torch.ones(LARGURA))

    def forward(self, x):
        partes = x.view(*x.shape[:-1], -1, PARTE)
        return (partes * torch.rsqrt((partes * partes).mean(-1, keepdim=True) + 1e-5)).view_as(x) * self.g


class Calar(nn.Module):
    """While it learns, some of what a word means is left out of a whole answer or shop: nothing may hang on one thing."""

    def forward(self, x):
        if not self.training:
            return x
        return x * (torch.rand(len(x), 1, x.shape[-1]) > CALADOS) / (1 - CALADOS)


class Texto(nn.Module):
    """A word of the shop with those beside it, its sentence and its text."""

    def __init__(self):
        super().__init__()
        self.n1, self.a, self.b = Igual(), Linear(5 * LARGURA, LARGURA), Linear(LARGURA, LARGURA)
        self.calar = Calar()

    def forward(self, x, lote):
        h = self.n1(x)
        antes = F.pad(h[:, :-1] * lote.vizinhas, (0, 0, 1, 0))
        depois = F.pad(h[:, 1:] * lote.vizinhas, (0, 0, 0, 1))
        ao_redor = torch.cat([antes, h, depois, lote.da_frase.media(h), lote.da_passagem.media(h)], -1)
        return x + self.calar(self.b(F.relu(self.a(ao_redor))))


class Andar(nn.Module):
    """A word of the conversation looks at all others, and at the shop's."""

    def __init__(self):
        super().__init__()
        self.n1, self.n2, self.calar = Igual(), Igual(), Calar()
        self.q, self.si = Linear(LARGURA, LARGURA), Linear(LARGURA, 2 * LARGURA)
        self.loja, self.cob = Linear(LARGURA, 2 * LARGURA), Linear(4 * APOIAM, 2 * LARGURA, bias=False)
        self.o = Linear(2 * LARGURA + CABECAS * RELACOES, LARGURA)
        self.f1, self.f2 = Linear(LARGURA, 2 * LARGURA), Linear(2 * LARGURA, LARGURA)
        # Words that have something in common draw each other from the start.
        atraem = torch.tensor([2, 1.5, 1, 1, 2, 0.3, 0.3, 0.5, 1] + [0.0] * (RELACOES - APOIAM))
        self.atraem = nn.Parameter(atraem * torch.rand(CABECAS, RELACOES))

    def forward(self, x, loja, lote):
        b, q, n = lote.b, lote.q, lote.n
        h = self.n1(x)
        da_loja = self.loja(loja)
        olhadas = (lote.loja[:, None] * da_loja.shape[1] + lote.olhadas).flatten()
        da_loja = da_loja.view(-1, 2 * LARGURA).index_select(0, olhadas).view(b, n - q, -1) + self.cob(lote.cobertas)
        quem = self.q(h) * (LARGURA // CABECAS) ** -0.5
        achado, comum = Olhar.apply(quem, torch.cat([self.si(h), da_loja], 1), self.atraem, lote)
        x = x + self.calar(self.o(torch.cat([achado, achado * h, comum], -1)))
        return x + self.calar(self.f2(F.relu(self.f1(self.n2(x)))))


class Rede(nn.Module):
    def __init__(self, tamanhos):
        super().__init__()
        self.emb = nn.EmbeddingBag(tamanhos['tracos'], SIGNIFICADOS, mode='sum')
        self.proj = Linear(SIGNIFICADOS, LARGURA, bias=False)
        self.onde, self.como, self.calc = (nn.Embedding(tamanhos[de], LARGURA) for de in ('onde', 'como', 'calculo'))
        for tabela in (self.emb, self.onde, self.como, self.calc):
            nn.init.normal_(tabela.weight, std=0.3)
        self.own = Linear(2 * APOIAM + 1, LARGURA, bias=False)
        self.med = Linear(tamanhos['medidas'], LARGURA)
        self.textos, self.nl = nn.ModuleList(Texto() for _ in range(TEXTOS)), Igual()
        self.andares, self.fim = nn.ModuleList(Andar() for _ in range(ANDARES)), Igual()
        self.j1 = Linear(2 * LARGURA + tamanhos['medidas'], LARGURA)
        self.j2 = Linear(LARGURA, 1)
        # Only the learning asks which words are untrue: it tells sooner what an answer fails by.
        self.palavra = Linear(LARGURA, 1)

    def forward(self, lote):
        """How much speaks against each piece of the answers, and against each word."""
        b, q = lote.b, lote.q
        linhas, inicios, partes = lote.significados
        palavras = self.proj(self.emb(linhas, inicios, per_sample_weights=partes))[lote.tipo]
        loja = palavras[b * q:].view(*lote.onde_na_loja.shape, -1) + self.onde(lote.onde_na_loja)
        for texto in self.textos:
            loja = texto(loja, lote)
        loja = self.nl(loja)
        medidas = torch.zeros(b, q, LARGURA)
        medidas[lote.da_resposta] = self.med(lote.medidas)[lote.pedacos]
        x = (palavras[:b * q].view(b, q, -1) + self.onde(lote.onde) + self.como(lote.como) + self.calc(lote.calculo)
             + self.own(lote.apoiadas) + medidas)
        for andar in self.andares:
            x = andar(x, loja, lote)
        x = self.fim(x)[lote.da_resposta]
        onde = lote.pedacos[:, None].expand_as(x)
        nada = x.new_zeros(len(lote.medidas), LARGURA)
        resumo = torch.cat([nada.scatter_reduce(0, onde, x, 'mean', include_self=False),
                            nada.scatter_reduce(0, onde, x, 'amax', include_self=False), lote.medidas], -1)
        return self.j2(F.relu(self.j1(resumo)))[:, 0], self.palavra(x)[:, 0]


def em_cada_resposta(pontos, lote):
    return pontos.new_zeros(lote.b).scatter_reduce(0, lote.resposta, pontos, 'amax', include_self=False)


def de_bytes(pesos):
    inteiros = np.frombuffer(base64.b64decode(pesos['valores']), np.int8).reshape(pesos['linhas'], -1)
    return torch.from_numpy(inteiros * np.frombuffer(base64.b64decode(pesos['escalas']), np.float32)[:, None])


def lembrar(rede, licoes, sabido, escrita):
    """Puts what another learning has left into a network: words and measures are found by their names."""
    antes = {nome: de_bytes(um) for nome, um in escrita.items()}
    linhas = {traco: i for i, traco in enumerate(sabido['tracos'])}
    colunas = {nome: (i, media, desvio) for i, (nome, media, desvio) in enumerate(sabido['medidas'])}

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


class Aprendiz:
    """AdamW, in one go through the memory."""

    def __init__(self, pesos):
        self.pesos, self.passo = pesos, 0
        self.medias, self.quadrados = ([torch.zeros_like(um) for um in pesos] for _ in range(2))

    def andar(self, ritmo):
        self.passo += 1
        tamanho = torch.stack(torch._foreach_norm([um.grad for um in self.pesos])).norm().item()
        # Now and then a slope is too steep for half the precision: one such step would undo all that is known.
        if not math.isfinite(tamanho):
            for um in self.pesos:
                um.grad = None
            return
        ajustes = [ctypes.c_float(um) for um in (
            ritmo, 1 - 0.9 ** self.passo, 1 - 0.98 ** self.passo, ENCOLHE, 1 / max(1, tamanho))]
        for um, media, quadrado in zip(self.pesos, self.medias, self.quadrados):
            EM_C.andar(ctypes.c_int64(um.numel()), *enderecos(um, um.grad.contiguous(), media, quadrado), *ajustes)
            um.grad = None


def aprender(quem, quantos, licoes, rede, voltas, encontro, aprendida):
    """One of several who learn the same network beside each other."""
    torch.set_num_threads(1)
    random.seed(f'{quem} {encontro[-1]}')
    torch.manual_seed(random.getrandbits(32))
    todos.init_process_group('gloo', init_method=f'file://{encontro}', rank=quem, world_size=quantos)
    pesos = list(rede.parameters())
    aprendiz = Aprendiz(pesos)
    passos = int(voltas * len(licoes.todas) / (LOJAS * RESPOSTAS * quantos))
    medias = [um.detach().clone() for um in pesos]
    lotes = []
    for passo in range(passos):
        lotes = lotes or licoes.em_lotes(quem, quantos)
        turmas = lotes.pop()
        lote = Lote(licoes, turmas, True)
        pontos, palavras = rede(lote)
        # An answer is as untrue as its worst piece.
        piores = F.binary_cross_entropy_with_logits(
            em_cada_resposta(pontos, lote), em_cada_resposta(lote.falsas, lote), reduction='none')
        for licao, erro in zip((licao for turma in turmas for licao in turma), piores.tolist()):
            licao['sabida'] = erro < SABIDA
        erro = (F.binary_cross_entropy_with_logits(pontos, lote.falsas) + piores.mean()
                + F.binary_cross_entropy_with_logits(palavras, lote.palavras_falsas) / 2)
        erro.backward()
        aprendiz.andar(PASSO * min(1, (passo + 1) / 300) * (1 - 0.9 * passo / passos))
        if passo % JUNTOS == 0:
            for um, media in zip(pesos, medias):
                todos.all_reduce(um.data)
                um.data /= quantos
                media.lerp_(um.data, NOVO)
    if quem == 0:
        for um, media in zip(aprendida.parameters(), medias):
            um.data.copy_(media)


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
    *arquivos, modelo, saida = sys.argv[1:]
    licoes = Licoes(arquivos)
    redes, voltas = [Rede(licoes.tamanhos) for _ in range(REDES)], VOLTAS
    if os.path.exists(modelo):
        with open(modelo) as escrito:
            sabido = json.load(escrito)
        for rede, escrita in zip(redes, sabido['redes']):
            lembrar(rede, licoes, sabido, escrita)
        voltas = MAIS_VOLTAS
    quantos = max(1, min(8, len(os.sched_getaffinity(0))) // REDES)
    # Everybody changes a copy of his own, and only what comes out in the end is seen by all.
    aprendidas = [copy.deepcopy(rede).share_memory() for rede in redes]
    with tempfile.TemporaryDirectory() as pasta:
        todos_eles = [varios.get_context('fork').Process(target=aprender, args=(
            quem, quantos, licoes, rede, voltas, os.path.join(pasta, f'encontro-{qual}'), aprendidas[qual]))
            for qual, rede in enumerate(redes) for quem in range(quantos)]
        for um in todos_eles:
            um.start()
        for um in todos_eles:
            um.join()
    if any(um.exitcode for um in todos_eles):
        sys.exit(1)
    pesos = [{nome: em_bytes(um) for nome, um in rede.named_parameters()} for rede in aprendidas]
    with torch.no_grad():
        provados = [Lote(licoes, [[licao]], False) for licao in licoes.todas[:20]]
        prova = [(sum(rede.eval()(lote)[0] for rede in aprendidas) / REDES).max().item() for lote in provados]
    with open(saida, 'w') as escrito:
        json.dump({'tracos': licoes.nomes, 'medidas': licoes.medidas, 'redes': pesos, 'prova': prova}, escrito)
