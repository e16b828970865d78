import { type Frase, lerFrase } from '../../lingua/desfechos/medidas.ts';
import { type LeitorDoBalcao, type LeituraDoBalcao, lerBalcao } from '../../lingua/lerBalcao.ts';
import { comEscolhas, comRivais, meioAMeio, peloMesmoDinheiro } from './coisas/escolhas.ts';
import { peloQueSeDisse } from './coisas/peloQueSeDisse.ts';
import { peloSom } from './coisas/peloSom.ts';
import { acharRivais } from './coisas/rivais.ts';
import { semOQueVemJunto } from './coisas/vemJunto.ts';
import type { NoBalcao } from './decidir.ts';
import { noFiado, porMenos } from './dinheiro/doDinheiro.ts';
import { imaginar } from './imaginar.ts';
import { type Entendida, leiturasDe, type Releitura } from './leituras.ts';
import { mudancas } from './naVenda/mudancas.ts';
import { noLugarDaLinha } from './naVenda/noLugar.ts';
import {
  comONumeroDito,
  contadosDoOutroJeito,
  naMedidaDita,
  soOQueFalta,
  tantasQuantasHa,
  tantosDeCada,
  trocaContada,
} from './naVenda/outrasContas.ts';
import { emVezDoUltimo } from './naVenda/voltando.ts';
import { NAO_ENTENDIDA, type Ordem, ordenar } from './ordem.ts';
import type { Pergunta } from './pergunta.ts';
import { quantoFicaria } from './perguntas/ficaria.ts';
import { orcar } from './perguntas/orcamento.ts';
import { comEstoque, comoPergunta } from './perguntas/perguntadas.ts';
import { responder } from './responder.ts';

/** What a sentence would come to, if it was meant in one of the ways in which it can be read. */
export interface Desfecho {
  ordem: Ordem;
  leitura: LeituraDoBalcao;
  releitura: Releitura;
  origem: Origem;
  /** "Qual pão?", where one of several that fit, or that stand in the sale, is taken for what was meant. */
  qual?: Ordem;
  /** How likely the readings are that come to it, as a part of all. */
  parte: number;
  /** How the sentence is read with the names that the ear misheard. */
  peloSom?: LeituraDoBalcao;
}

/**
 * `aceita`: what the till would ask about is taken for what was meant. `perguntada`: an order, taken for a question.
 * `suposta`: asked of a sale that is not so. `imaginada`: from the goods and numbers that are named alone.
 */
type Origem = 'lida' | 'aceita' | 'perguntada' | 'suposta' | 'imaginada';

/**
 * Every outcome once, that of the likeliest reading first; and that nothing was meant for the till. What the sentence comes
 * to if the ear misheard a name stands behind all others.
 */
export function desfechosDe(
  dita: string,
  balcao: NoBalcao,
  pergunta: Pergunta | null,
  ler = lerBalcao,
): Desfecho[] {
  const escritos = desfechosDoEscrito(dita, balcao, pergunta, ler);
  const soa = peloSom(dita, balcao.prateleira.aVenda);
  if (soa === null) return escritos;
  const ouvidos = desfechosDoEscrito(soa, balcao, pergunta, ler);
  const leitura = ouvidos[0]?.leitura;
  const deCada = new Map(escritos.map((um) => [aoTodo(um.ordem, balcao), um]));
  for (const um of ouvidos) {
    const oQueDa = aoTodo(um.ordem, balcao);
    const ja = deCada.get(oQueDa);
    if (!ja || ja.ordem.acoes.length > 0)
      deCada.set(oQueDa, { ...(ja ?? um), ...(leitura && { peloSom: leitura }) });
  }
  return [...deCada.values()];
}

function desfechosDoEscrito(
  dita: string,
  balcao: NoBalcao,
  pergunta: Pergunta | null,
  ler: LeitorDoBalcao,
): Desfecho[] {
  const leituras = leiturasDe(dita, balcao, pergunta, ler);
  const tudo = leituras.reduce((soma, { peso }) => soma + peso, 0);
  const desfechos = new Map<string, Desfecho>();
  const por = (
    ordem: Ordem,
    { releitura, peso, ...leitura }: Entendida,
    origem: Origem,
    qual: Ordem | null = null,
  ) => {
    const oQueDa = aoTodo(ordem, balcao);
    const ja = desfechos.get(oQueDa);
    if (ja) ja.parte += peso / tudo;
    else
      desfechos.set(oQueDa, {
        ...{ ordem, leitura, releitura, origem, parte: peso / tudo },
        ...(qual && { qual }),
      });
  };
  const [primeira] = leituras;
  const frase = lerFrase(primeira?.palavras ?? [], balcao.prateleira.palavras);
  const rivais = acharRivais(frase, balcao);
  /** The same goods in other numbers, or in the place of others. */
  const deOutroJeito = (ordem: Ordem): Ordem[] => [
    ...tantasQuantasHa(ordem, frase, balcao),
    ...contadosDoOutroJeito(ordem, frase),
    ...naMedidaDita(ordem, frase),
    ...comONumeroDito(ordem, frase),
    ...tantosDeCada(ordem, frase),
    ...peloMesmoDinheiro(ordem, frase, rivais),
    ...noLugarDaLinha(ordem, frase, balcao),
    ...noFiado(ordem, frase),
    ...porMenos(ordem, frase, balcao),
    ...soOQueFalta(ordem, balcao),
    ...emVezDoUltimo(ordem, frase, balcao),
  ];
  for (const leitura of leituras) {
    const { atos } = leitura;
    const ordem = (pergunta && responder(atos, pergunta, balcao)) ?? ordenar(atos, balcao, pergunta);
    por(ordem, leitura, 'lida');
    const varias = ordem.pergunta?.tipo === 'qual' && ordem.pergunta.duvidas.some(({ opcoes }) => opcoes[1]);
    const aoLado = { ...leitura, peso: 0 };
    for (const aceita of comEscolhas(ordem, frase, balcao)) {
      por(aceita, leitura, 'aceita', varias ? ordem : null);
      if (leitura === primeira) for (const outra of deOutroJeito(aceita)) por(outra, aoLado, 'imaginada');
    }
    for (const metades of meioAMeio(ordem, frase, balcao)) por(metades, leitura, 'aceita', ordem);
    for (const perguntada of [...comoPergunta(ordem), ...comEstoque(ordem, frase, balcao)])
      por(perguntada, aoLado, 'perguntada');
    if (leitura === primeira)
      for (const outra of [
        ...comRivais(ordem, rivais),
        ...deOutroJeito(ordem),
        ...trocaContada(ordem, frase, balcao),
      ])
        por(outra, aoLado, 'imaginada');
    else
      for (const outra of [
        ...tantasQuantasHa(ordem, frase, balcao),
        ...naMedidaDita(ordem, frase),
        ...porMenos(ordem, frase, balcao),
        ...trocaContada(ordem, frase, balcao),
      ])
        por(outra, aoLado, 'imaginada');
  }
  if (primeira) {
    const aoLado = { ...primeira, peso: 0 };
    const ficaria = quantoFicaria(leituras, frase, balcao);
    if (ficaria) por(ficaria.ordem, aoLado, ficaria.suposta ? 'suposta' : 'perguntada');
    for (const ordem of orcadas(primeira, frase, balcao)) por(ordem, aoLado, 'perguntada');
    const semEles = semOQueVemJunto(primeira.atos);
    const pedidas = semEles ? [ordenar(semEles, balcao, pergunta)] : [];
    for (const pedida of pedidas.flatMap((ordem) => [ordem, ...comEscolhas(ordem, frase, balcao)]))
      por(pedida, aoLado, 'imaginada');
    const lidos = [...desfechos.values()];
    const respondeu = lidos[0] && (lidos[0].ordem.acoes.length > 0 || lidos[0].ordem.perguntados?.length);
    const nadaLido = !respondeu && !lidos.some(({ ordem }) => falaDeCoisas(ordem));
    const qualDelas = nadaLido && !pergunta ? peloQueSeDisse(frase, balcao) : null;
    for (const ordem of qualDelas ? [qualDelas, ...comEscolhas(qualDelas, frase, balcao)] : [])
      por(ordem, aoLado, 'imaginada');
    for (const ordem of imaginar(frase, balcao, pergunta)) por(ordem, aoLado, 'imaginada');
    por(NAO_ENTENDIDA, aoLado, 'lida');
  }
  const todos = [...desfechos.values()];
  const qualLinha = todos.find(({ ordem }) => ordem.pergunta?.tipo === 'linha')?.ordem;
  return todos.map((um) => (qualLinha && tira(um.ordem) ? { qual: qualLinha, ...um } : um));
}

/** "Seis sacos dá quanto?", of ice in the sale: what as many come to of what may have been meant, where nothing is named. */
function orcadas({ atos }: LeituraDoBalcao, frase: Frase, balcao: NoBalcao): Ordem[] {
  const contadas = atos.filter(({ ato, coisas }) => ato === 'preco' && coisas.some(({ quantia }) => quantia));
  const nomeiam = contadas.map((ato) => ({ ...ato, coisas: ato.coisas.filter(({ termo }) => termo !== '') }));
  if (nomeiam.every((ato) => orcar(ato, balcao.prateleira).length > 0)) return [];
  const pedida = ordenar(
    atos.map((ato) => (ato.ato === 'preco' ? { ...ato, ato: 'quer' } : ato)),
    balcao,
  );
  return [pedida, ...comEscolhas(pedida, frase, balcao)].flatMap((uma) => comoPergunta(uma).slice(0, 1));
}

const falaDeCoisas = ({ acoes, pergunta }: Ordem): boolean =>
  pergunta?.tipo === 'qual' || acoes.some(({ tipo }) => /^(?:colocar|tirar|trocar)$/.test(tipo));

const tira = ({ acoes }: Ordem): boolean =>
  acoes.length > 0 && acoes.every(({ tipo }) => tipo === 'tirar' || tipo === 'trocar');

/** What it comes to at the till: one thing for another is the same as one taken out and the other put in. */
export function aoTodo({ acoes, falas, pergunta }: Ordem, balcao: NoBalcao): string {
  const muda = new Map<string, number>();
  for (const { id, muda: quanto } of mudancas(acoes, balcao)) muda.set(id, (muda.get(id) ?? 0) + quanto);
  return JSON.stringify([
    [...muda].map(([id, quanto]) => [id, Math.round(quanto * 1000)]).sort(),
    acoes.filter(({ tipo }) => !/^(?:colocar|tirar|trocar)$/.test(tipo)),
    falas,
    // "Deixo a venda por R$ 20,00?", and whether it is paid then.
    pergunta?.tipo === 'certo' && pergunta.acoes.map(({ tipo }) => tipo),
  ]);
}
