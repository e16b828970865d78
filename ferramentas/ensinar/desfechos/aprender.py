"""Learns which outcome of a sentence was wanted: aprender.py FOLDER

licoes.ts writes the lessons into that folder, and rede.ts reads from there what was learnt. What `Rede` reckons here the
program reckons again in app/lingua/desfechos/rede.ts and app/lingua/comparacao.ts. Each core learns from the sentences of
its own shops, and every few steps all of them go on from the mean of what they know."""
import base64
import collections
import copy
import json
import os
import sys
import time

import numpy as np
import torch
import torch.distributed as todos
import torch.multiprocessing as varios
from torch import nn
from torch.nn import functional as F

sys.path.insert(0, os.path.join(os.path.dirname(__file__), '..'))
from escrito.aprender import LARGURA, Rede as DeTextos, significar

ENCONTROS = 9
VOLTAS, LOTE, PASSO, ENCOLHE = 9, 48, 2e-3, 0.1
# So far to each side a word knows what it stands beside.
VIZINHAS = 2
# A new shop has words that nobody has marked, so now and then one has to be understood by its other traits.
ESQUECE = 0.3
# In fewer sentences a word stands beside the others by chance.
EM_FRASES = 5
# After so many steps those who learn beside each other compare what they know.
JUNTOS = 30
# Nothing that is measured counts more than so many times its usual way from the mean.
MAIS_LONGE = 6
# By their places among all verdicts of juizo.ts.
CERTO, ERRADO = 1, 2


def comecos(quantos):
    return np.concatenate([[0], np.cumsum(quantos)])


def achatar(de, quais):
    """The places of all that belongs to some, one behind the other."""
    quantos = de[quais + 1] - de[quais]
    antes = comecos(quantos)[:-1]
    return np.arange(quantos.sum()) + np.repeat(de[quais] - antes, quantos)


class Licoes:
    def __init__(self, pasta):
        with open(os.path.join(pasta, 'licoes.json')) as arquivo:
            self.cabeca = json.load(arquivo)
        ler = lambda nome, colunas, tipo=np.int32: np.fromfile(os.path.join(pasta, nome), tipo).reshape(-1, colunas)
        falados, desfechos = ler('falados', 5), ler('desfechos', 3)
        self.ditas = np.concatenate([ler('ditas', 1), ler('naLoja', 1)], 1)
        self.feitas, self.encontros = ler('feitas', 2), ler('encontros', 3, np.uint8)
        self.pergunta, self.loja, self.veredito = falados[:, 1], falados[:, 2], desfechos[:, 2]
        self.de_dita, self.de_desfecho = comecos(falados[:, 0]), comecos(falados[:, 3])
        self.de_feita, self.de_encontro = comecos(desfechos[:, 0]), comecos(desfechos[:, 1])
        self.medidas = ler('medidas', len(self.cabeca['medidas']), np.float32)
        self.escala = self.normalizar()
        self.peso = falados[:, 4].astype(np.float32)

    def normalizar(self):
        """All that is measured on one scale, and how it got there. In place, since it fills a gigabyte."""
        escala = []
        for qual, nome in enumerate(self.cabeca['medidas']):
            coluna = self.medidas[:, qual].astype(np.float64)
            coluna = np.sign(coluna) * np.log1p(np.abs(coluna))
            media, desvio = round(coluna.mean(), 5), round(coluna.std() + 1e-3, 5)
            self.medidas[:, qual] = ((coluna - media) / desvio).clip(-MAIS_LONGE, MAIS_LONGE)
            escala.append((nome, media, desvio))
        return escala

    def em_lotes(self, quais, acaso):
        """Sentences of one length go together: nothing is reckoned for words that are not there."""
        tamanhos = np.diff(self.de_dita)[quais] + 0.3 * np.diff(self.de_desfecho)[quais] + acaso.random(len(quais)) * 4
        em_ordem = quais[np.argsort(tamanhos)]
        lotes = [em_ordem[de : de + LOTE] for de in range(0, len(em_ordem), LOTE)]
        return [lotes[i] for i in acaso.permutation(len(lotes))]

    def abrir(self, quais):
        desfechos = achatar(self.de_desfecho, quais)
        ditas, feitas = lado_a_lado(self.ditas, self.de_dita, quais), lado_a_lado(self.feitas, self.de_feita, desfechos)
        encontros = np.zeros((len(desfechos), ditas[0].shape[1], feitas[0].shape[1]), np.int64)
        onde = np.repeat(np.arange(len(desfechos)), np.diff(self.de_encontro)[desfechos])
        a, b, como = self.encontros[achatar(self.de_encontro, desfechos)].T
        encontros[onde, a, b] = como
        return {
            'ditas': ditas,
            'feitas': feitas,
            'encontros': torch.from_numpy(encontros),
            'pergunta': torch.from_numpy(self.pergunta[quais].astype(np.int64)),
            'de': torch.from_numpy(np.repeat(np.arange(len(quais)), np.diff(self.de_desfecho)[quais])),
            'medidas': torch.from_numpy(self.medidas[desfechos]),
            'veredito': torch.from_numpy(self.veredito[desfechos]),
            'peso': torch.from_numpy(self.peso[quais]),
        }


def lado_a_lado(valores, de, quais):
    """Words of several, what else is known of each, and which places are none."""
    quantas = de[quais + 1] - de[quais]
    tem = np.arange(quantas.max())[None] < quantas[:, None]
    juntas = np.zeros((*tem.shape, 2), np.int64)
    juntas[tem] = valores[achatar(de, quais)]
    return *torch.from_numpy(juntas).unbind(-1), torch.from_numpy(tem.astype(np.float32))


class Rede(nn.Module):
    # What was said and what would be done find each other as a question and a shop's line do.
    calar, olhar, resumir = DeTextos.calar, DeTextos.olhar, DeTextos.resumir

    def __init__(self, cabeca):
        super().__init__()
        linhas = {traco: i for i, traco in enumerate(cabeca['tracos'])}
        self.significados = nn.Embedding(len(linhas), LARGURA)
        nn.init.normal_(self.significados.weight, std=0.05)
        # What words mean by the company they keep stays as it is, and only how it is looked at is learnt.
        vezes = collections.Counter(familia for frase in cabeca['frases'] for familia in set(frase))
        familias = {familia: i for i, familia in enumerate(um for um in vezes if vezes[um] >= EM_FRASES)}
        sentidos = significar([[familias.get(um, -1) for um in frase] for frase in cabeca['frases']], len(familias))
        self.sabidos = torch.zeros(len(linhas), LARGURA)
        for familia, qual in familias.items():
            if familia in linhas:
                self.sabidos[linhas[familia]] = torch.from_numpy(sentidos[qual]) * LARGURA**0.5
        self.ver = nn.Linear(LARGURA, LARGURA, bias=False)
        mais = max(len(proprios) + len(letras) for proprios, letras in cabeca['palavras'])
        encher = lambda uns, com: [*uns, *[com] * (mais - len(uns))]
        self.linhas = torch.tensor([encher([*a, *b], 0) for a, b in cabeca['palavras']])
        self.partes = torch.tensor([encher([*[1.0] * len(a), *[1 / max(1, len(b))] * len(b)], 0.0) for a, b in cabeca['palavras']])
        self.vizinhas = nn.ModuleList(nn.Linear(3 * LARGURA, LARGURA) for _ in range(VIZINHAS))
        self.encontros = nn.Parameter(torch.tensor([0.0, 3.0, 2.5, 1.5, 1.0, 1.0, 3.0, 2.0, 0.0]))
        self.nenhuma = nn.Parameter(torch.zeros(1))
        self.propria = nn.Linear(LARGURA, LARGURA)
        self.achada = nn.Linear(LARGURA, LARGURA, bias=False)
        self.igual = nn.Linear(LARGURA, LARGURA, bias=False)
        self.como = nn.Linear(ENCONTROS, LARGURA, bias=False)
        self.pesar, self.daDita = nn.Linear(LARGURA, 1), nn.Linear(LARGURA, 1)
        self.medir = nn.Linear(len(cabeca['medidas']), LARGURA)
        self.juntar, self.pensar = nn.Linear(4 * LARGURA, LARGURA), nn.Linear(LARGURA, LARGURA)
        self.julgar = nn.Linear(LARGURA, 2)

    def somar(self, linhas, partes):
        return F.embedding_bag(linhas, self.significados.weight, mode='sum', per_sample_weights=partes)

    def significar(self, palavras):
        linhas, partes = self.linhas[palavras], self.partes[palavras]
        sabido = F.embedding_bag(linhas, self.sabidos, mode='sum', per_sample_weights=partes)
        if self.training:
            partes = partes * (torch.rand(partes.shape) > ESQUECE)
        return self.somar(linhas, partes) + self.ver(sabido)

    def juntas(self, x):
        return x, self.propria(x), self.achada(x)

    def ler_ditas(self, palavras, na_loja, tem, pergunta):
        mais = self.significados(na_loja) + self.significados(pergunta)[:, None]
        x = self.calar(self.significar(palavras.flatten()).view(mais.shape) + mais) * tem[..., None]
        fora = torch.zeros_like(x[:, :1])
        for vizinhas in self.vizinhas:
            juntas = torch.cat([torch.cat([fora, x[:, :-1]], 1), x, torch.cat([x[:, 1:], fora], 1)], -1)
            x = (x + self.calar(torch.relu(vizinhas(juntas)))) * tem[..., None]
        return self.juntas(x)

    def ler_feitas(self, palavras, papeis, tem):
        """Most outcomes do the same with the same words: each is reckoned once."""
        unicas, onde = (palavras * len(self.sabidos) + papeis).unique(return_inverse=True)
        x = self.calar(self.significar(unicas // len(self.sabidos)) + self.significados(unicas % len(self.sabidos)))
        juntas = F.embedding(onde, torch.cat(self.juntas(x), -1))
        return (juntas * tem[..., None]).split(LARGURA, -1)

    def forward(self, lote):
        """What speaks for each outcome being the one that was wanted, and, if it is not, for its doing harm."""
        de, tem_dita, tem_feita = lote['de'], lote['ditas'][-1], lote['feitas'][-1]
        ditas, feitas = self.ler_ditas(*lote['ditas'], lote['pergunta']), self.ler_feitas(*lote['feitas'])
        resumo = self.resumir(ditas[0], self.daDita, tem_dita)
        ditas, tem_dita = [x[de] for x in ditas], tem_dita[de]
        forcas = ditas[0] @ feitas[0].transpose(1, 2) / LARGURA**0.5 + self.encontros[lote['encontros']]
        como = F.one_hot(lote['encontros'], ENCONTROS).float()
        ali = self.olhar(ditas, feitas, forcas, tem_feita, como)
        daqui = self.olhar(feitas, ditas, forcas.transpose(1, 2), tem_dita, como.transpose(1, 2))
        medido = self.calar(torch.relu(self.medir(lote['medidas'])))
        tudo = [self.resumir(ali, self.pesar, tem_dita), self.resumir(daqui, self.pesar, tem_feita), resumo[de], medido]
        pensado = self.calar(torch.relu(self.juntar(torch.cat(tudo, -1))))
        return self.julgar(pensado + self.calar(torch.relu(self.pensar(pensado))))


def perder(pontos, lote):
    """Of all that a sentence may come to one is right, or nothing is; what is not right may do harm."""
    nada = torch.zeros(len(lote['peso']))
    em_cada = lambda valores: nada.index_add(0, lote['de'], valores)
    certo, errado = (lote['veredito'] == CERTO).float(), (lote['veredito'] == ERRADO).float()
    fortes = pontos[:, 0].clamp(-30, 30).exp()
    certas = torch.where(em_cada(certo) > 0, em_cada(fortes * certo), nada + 1)
    escolher = -(certas / (1 + em_cada(fortes)) + 1e-9).log()
    temer = em_cada(F.binary_cross_entropy_with_logits(pontos[:, 1], errado, reduction='none') * (1 - certo))
    return ((escolher + temer / 2) * lote['peso']).mean()


def aprender(quem, quantos, licoes, rede, encontro, aprendida):
    """One of several who learn the same network beside each other."""
    torch.set_num_threads(1)
    torch.manual_seed(quem)
    acaso = np.random.default_rng(quem)
    todos.init_process_group('gloo', init_method=f'file://{encontro}', rank=quem, world_size=quantos)

    def comparar():
        with torch.no_grad():
            for um in rede.parameters():
                todos.all_reduce(um.data)
                um.data /= quantos

    vezes = np.bincount(licoes.loja % quantos, minlength=quantos).min() // LOTE
    minhas = np.flatnonzero(licoes.loja % quantos == quem)
    passos = torch.optim.AdamW(rede.parameters(), lr=PASSO, weight_decay=ENCOLHE, betas=(0.9, 0.98))
    feitos = 0
    for volta in range(VOLTAS):
        inicio, perda = time.time(), 0.0
        for quais in licoes.em_lotes(minhas, acaso)[:vezes]:
            andou = feitos / (VOLTAS * vezes)
            feitos += 1
            passos.param_groups[0]['lr'] = PASSO * min(1, andou / 0.06 + 1e-2) * max(0.02, 1 - andou)
            lote = licoes.abrir(quais)
            erro = perder(rede(lote), lote)
            passos.zero_grad()
            erro.backward()
            nn.utils.clip_grad_norm_(rede.parameters(), 1.0)
            passos.step()
            perda += erro.item()
            if feitos % JUNTOS == 0:
                comparar()
        if quem == 0:
            print(f'  {volta + 1}/{VOLTAS}: {perda / vezes:.3f}, {time.time() - inicio:.0f} s', flush=True)
    comparar()
    if quem == 0:
        for um, pronto in zip(rede.parameters(), aprendida.parameters()):
            pronto.data.copy_(um.data)


def pesos(rede):
    """Name and numbers of all that was learnt, each matrix with one row for each number that goes in."""
    yield 'significados', rede.significados.weight + rede.ver(rede.sabidos)
    yield 'encontros', rede.encontros[None]
    yield 'nenhuma', rede.nenhuma[None]
    for nome, camada in rede.named_modules():
        if isinstance(camada, nn.Linear) and nome != 'ver':
            yield nome, camada.weight.t()
            if camada.bias is not None:
                yield f'{nome}.base', camada.bias[None]


if __name__ == '__main__':
    (pasta,) = sys.argv[1:]
    licoes = Licoes(pasta)
    torch.manual_seed(1)
    rede = Rede(licoes.cabeca)
    # Everybody changes a copy of his own, and only what comes out in the end is seen by all.
    aprendida = copy.deepcopy(rede).share_memory()
    quantos = max(1, len(os.sched_getaffinity(0)) - 2)
    encontro = os.path.join(pasta, 'encontro')
    eles = [varios.get_context('fork').Process(target=aprender, args=(quem, quantos, licoes, rede, encontro, aprendida)) for quem in range(quantos)]
    for um in eles:
        um.start()
    for um in eles:
        um.join()
    if any(um.exitcode for um in eles):
        sys.exit(1)
    aprendida.eval()
    with torch.no_grad():
        escritas = {
            nome: {
                'linhas': len(matriz),
                'colunas': len(matriz[0]),
                'valores': base64.b64encode(matriz.contiguous().numpy().astype('<f4').tobytes()).decode(),
            }
            for nome, matriz in pesos(aprendida)
        }
        prova = aprendida(licoes.abrir(np.arange(20))).tolist()
    with open(os.path.join(pasta, 'aprendida.json'), 'w') as arquivo:
        json.dump({'medidas': licoes.escala, 'pesos': escritas, 'prova': prova}, arquivo)
