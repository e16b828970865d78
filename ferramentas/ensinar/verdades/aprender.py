"""Learns from marked answers which ones a shop's data bear out: aprender.py LESSONS SEED MODEL

verdades.ts writes the lessons and reads the model. What `Rede` reckons here the program reckons again, step by step, in
app/ia/loja/verdade/rede/rede.ts."""
import base64
import json
import random
import sys

import numpy as np
import torch
import torch.nn.functional as F
from torch import nn

LARGURA, SIGNIFICADOS, CABECAS, ANDARES, TEXTOS = 64, 40, 4, 2, 2
VOLTAS, PASSO, ENCOLHE, CALADOS = 2, 2e-3, 0.05, 0.1
# A new shop has words that nobody has marked: some are hidden, and have to be understood by their letters, by those
# around them, and by standing in the answer as well as in the shop's texts.
ESCONDIDAS = 0.15
# Shops in one step, and answers of each: what a shop has written is understood once for all of them.
LOJAS, RESPOSTAS = 4, 8
PERGUNTA, RESPOSTA = 0, 1
# The relations between two words, as relacoes.ts counts them; those before AO_LADO tell what is borne out.
RAIZ, GRUPO, PARECIDA, OUTRA, NUMERO, MENOR, MAIOR, CLASSE, PARCELA, AO_LADO, JUNTAS = *range(10), 13
APOIAM, RELACOES = AO_LADO, JUNTAS + 1


class Licoes:
    def __init__(self, arquivo):
        with open(arquivo) as linhas:
            cabeca = json.loads(next(linhas))
            self.todas = [{de: np.array(um) for de, um in json.loads(linha).items()} for linha in linhas]
        palavras = cabeca['palavras']
        self.tamanhos = cabeca['tamanhos']
        self.tracos = [palavra['tracos'] for palavra in palavras]
        self.lojas = [{de: np.array(um) for de, um in loja.items()} for loja in cabeca['lojas']]
        self.sabidas = {de: torch.tensor([palavra[de] for palavra in palavras])
                        for de in palavras[0] if de != 'tracos'}

    def em_lotes(self):
        por_loja = {}
        for licao in self.todas:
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
    return torch.from_numpy(cheia)


def iguais(a, b):
    return (a[:, :, None] == b[:, None, :]) & (a[:, :, None] > 0)


def com_um_igual(a, b):
    return sum(iguais(a[:, :, i], b[:, :, j]) for i in range(a.shape[2]) for j in range(b.shape[2])) > 0


def media_do_grupo(grupos):
    juntas = iguais(grupos, grupos).float()
    return juntas / juntas.sum(-1, keepdim=True).clamp(min=1)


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
        self.falsas = torch.from_numpy(np.concatenate([licao['falsas'] for licao in todas])).float()
        quantos = np.cumsum([0] + [len(licao['medidas']) for licao in todas])
        self.pedacos = torch.from_numpy(np.concatenate(
            [licao['pedacos'][licao['pedacos'] >= 0] + antes for licao, antes in zip(todas, quantos)]))
        self.resposta = torch.from_numpy(np.repeat(np.arange(len(todas)), np.diff(quantos)))
        self.medidas = torch.from_numpy(np.concatenate([licao['medidas'] for licao in todas])).float()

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
        self.da_frase, self.da_passagem = media_do_grupo(frases), media_do_grupo(passagens)
        self.vizinhas = (passagens[:, 1:] == passagens[:, :-1]).float()[:, :, None]
        olhadas = torch.gather(frases[self.loja], 1, self.olhadas) * self.cheias[:, self.q:]
        self.cobertas = torch.cat([cobertas, media_do_grupo(olhadas) @ cobertas], -1)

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
        ao_redor = torch.cat([antes, h, depois, lote.da_frase @ h, lote.da_passagem @ h], -1)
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

    def forward(self, lote):
        """How much speaks against each piece of the answers."""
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
        return self.j2(self.calar(F.relu(self.j1(resumo))))[:, 0]


def em_cada_resposta(pontos, lote):
    return pontos.new_zeros(lote.b).scatter_reduce(0, lote.resposta, pontos, 'amax', include_self=False)


def aprender(licoes, semente, com_medidas):
    torch.set_num_threads(1)
    random.seed(semente)
    torch.manual_seed(semente)
    rede = Rede(licoes.tamanhos)
    aprendiz = torch.optim.AdamW(rede.parameters(), lr=PASSO, weight_decay=ENCOLHE, betas=(0.9, 0.98))
    voltas = [licoes.em_lotes() for _ in range(VOLTAS)]
    todos = [turmas for volta in voltas for turmas in volta]
    for feitos, turmas in enumerate(todos):
        aprendiz.param_groups[0]['lr'] = PASSO * min(1, (feitos + 1) / 300) * max(0.02, 1 - feitos / len(todos))
        lote = Lote(licoes, turmas, True)
        lote.medidas *= com_medidas
        pontos = rede(lote)
        # An answer is as untrue as its worst piece.
        piores = em_cada_resposta(pontos, lote)
        erro = (F.binary_cross_entropy_with_logits(pontos, lote.falsas)
                + F.binary_cross_entropy_with_logits(piores, em_cada_resposta(lote.falsas, lote)))
        aprendiz.zero_grad(set_to_none=True)
        erro.backward()
        nn.utils.clip_grad_norm_(rede.parameters(), 1)
        aprendiz.step()
    rede.med.weight.data *= com_medidas
    rede.j1.weight.data[:, 2 * LARGURA:] *= com_medidas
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
    arquivo, semente, saida = sys.argv[1:]
    licoes = Licoes(arquivo)
    # Some go by the words alone: they err elsewhere than those that trust what was measured.
    rede = aprender(licoes, int(semente), com_medidas=int(semente) % 3 != 0)
    pesos = {nome: em_bytes(um) for nome, um in rede.named_parameters()}
    with torch.no_grad():
        prova = [rede(Lote(licoes, [[licao]], False)).max().item() for licao in licoes.todas[:20]]
    with open(saida, 'w') as escrito:
        json.dump({'pesos': pesos, 'prova': prova}, escrito)
