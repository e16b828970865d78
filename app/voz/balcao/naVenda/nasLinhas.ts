import type { Frase } from '../../../lingua/desfechos/medidas.ts';
import { pecasEm } from '../../../produtos/lerPedido/quantas.ts';
import { abrirProcura } from '../../../produtos/procura/procura.ts';
import type { Acao, VoiceAction } from '../../maos/tipos.ts';
import type { TillProduct } from '../../tipos.ts';
import { semMigalhas, unidadeDe, vendeTanto } from '../../unidades.ts';
import { aMaisParecida, nomeiaONumero, outraChamada } from '../coisas/outraDaEspecie.ts';
import { quantasDeCada } from '../coisas/quantasDeCada.ts';
import { tantosDitos } from '../coisas/tantoDito.ts';
import type { NoBalcao } from '../decidir.ts';
import { REAIS } from '../dinheiro/doDinheiro.ts';
import { daOValor, valoresDitos } from '../dinheiro/valorDito.ts';
import { fazer, type Ordem, tirar } from '../ordem.ts';
import {
  comecamComo,
  daEspecieDela,
  linhaNoLugar,
  linhasJuntas,
  linhasNomeadas,
  noLugarDela,
  ultimaLinha,
} from './apontadas.ts';
import { acertar, contasDasLinhas } from './contasDasLinhas.ts';
import { entreAsLinhas } from './entreAsLinhas.ts';
import { TROCA } from './noLugar.ts';
import { trocaContada } from './outrasContas.ts';
import type { LinhaDaVenda } from './venda.ts';

/** What can be done to the lines of the sale that a sentence names or points at, with the numbers that it says. */
export function nasLinhas(frase: Frase, balcao: NoBalcao, deCada: ReadonlyMap<string, number>): Ordem[] {
  const trocadas = [...trocas(frase, balcao, deCada)];
  return [
    ...[...deUma(frase, balcao), ...trocadas]
      .map((acao) => fazer(acao))
      .flatMap((ordem) => [ordem, ...trocaContada(ordem, frase, balcao)]),
    ...tambem(frase, balcao, trocadas),
    ...outroTanto(frase, balcao, deCada),
    ...deVarias(frase, balcao),
    ...semEntrega(frase, balcao),
    ...nadaFica(frase, balcao),
    ...emParte(frase, balcao, deCada),
    ...entreAsLinhas(frase, balcao, deCada, trocadas),
    ...deCadaLinha(frase, balcao),
  ].filter(({ acoes }) => acoes.length > 0);
}

const LINHAS = 3;
const NUMEROS = 2;
const OUTROS = 2;

const ENTREGA = /\b(?:entrega|frete|motoboy)\b/i;
const BUSCA =
  /\b(?:vem|vai|vao|vir|vier) (?:(?:el[ea]|aqui|mesm[oa]) )*(?:buscar|retirar)\b|\bretirar aqui\b/;

/** Whoever fetches it wants no delivery. */
const semEntrega = ({ normais }: Frase, { linhas }: NoBalcao): Ordem[] =>
  BUSCA.test(normais.join(' '))
    ? linhas.filter(({ nome }) => ENTREGA.test(nome)).map((linha) => fazer(tirar(linha)))
    : [];

/** Those that the sentence names; where it names none, the one that it points at, or the last. */
function linhasFaladas(frase: Frase, balcao: NoBalcao): LinhaDaVenda[] {
  const nomeadas = linhasNomeadas(frase, balcao.linhas);
  if (nomeadas.length > 0) return nomeadas.slice(0, LINHAS);
  const ultima = ultimaLinha(balcao);
  // "Uma veio quebrada" is one of several.
  const [varias, outras] = balcao.linhas.filter(({ quantidade }) => quantidade > 1);
  const umaDelas = ultima?.quantidade === 1 && !outras && frase.normais.some((uma) => /^uma?$/.test(uma));
  return [
    ...new Set([
      linhaNoLugar(frase, balcao),
      queCabe(frase, balcao, ultima),
      ultima,
      umaDelas ? varias : undefined,
    ]),
  ].filter((linha) => linha !== undefined);
}

/** "Usou só duas horas" and "cinco saíram repetidas", where the last line is no work by the hour, or holds fewer than that. */
function queCabe(
  { normais, numeros: [numero = 0] }: Frase,
  { linhas, prateleira }: NoBalcao,
  ultima: LinhaDaVenda | undefined,
): LinhaDaVenda | undefined {
  const medida = ({ id }: LinhaDaVenda) => {
    const produto = prateleira.porId.get(id);
    return produto !== undefined && unidadeDe(produto) !== null;
  };
  const cabe = ({ quantidade }: LinhaDaVenda) => quantidade >= numero;
  const medidas = tantosDitos(normais).length > 0 ? linhas.findLast(medida) : undefined;
  if (medidas || !ultima || cabe(ultima)) return medidas;
  // "Corta quatro metros, que três não dá".
  const [maior] = linhas.toSorted((a, b) => b.quantidade - a.quantidade);
  return linhas.findLast(cabe) ?? maior;
}

function* deUma(frase: Frase, balcao: NoBalcao): Generator<VoiceAction> {
  const { normais } = frase;
  const { prateleira } = balcao;
  const tantos = tantosDitos(normais);
  const metade = normais.includes('metade');
  const outraVez = normais.some((uma) => OUTRA_VEZ.test(uma));
  const emReais = normais.some((uma) => REAIS.test(uma))
    ? valoresDitos(normais).map(({ valor }) => valor)
    : [];
  for (const linha of linhasFaladas(frase, balcao)) {
    const produto = prateleira.porId.get(linha.id);
    if (!produto) continue;
    const pecas = pecasEm(produto);
    const numeros = [
      ...(unidadeDe(produto) ? tantos : []),
      // "Duas dúzias", of what is sold by the dozen.
      ...frase.numeros.flatMap((um) => (pecas > 1 && um % pecas === 0 ? [um / pecas, um] : um)),
    ].filter((um) => vendeTanto(produto, um));
    const por = (quantidade: number): VoiceAction => ({ tipo: 'colocar', produto, quantidade });
    yield tirar(linha);
    yield por(1);
    if (linha.quantidade > 1) yield tirar(linha, 1);
    if (outraVez && linha.quantidade !== 1) yield por(linha.quantidade);
    // "Mais sessenta reais", of petrol.
    for (const valor of emReais) {
      const paga = semMigalhas(valor / produto.preco);
      if (daOValor(valor, paga, produto) && vendeTanto(produto, paga)) yield por(paga);
    }
    const meia = semMigalhas(linha.quantidade / 2);
    if (metade && vendeTanto(produto, meia)) yield tirar(linha, meia);
    for (const numero of [1, ...numeros.slice(0, NUMEROS)]) {
      const falta = semMigalhas(numero - linha.quantidade);
      if (falta > 0) yield por(falta);
      if (falta < 0) yield tirar(linha, -falta);
      if (numero !== 1) yield por(numero);
      // "Sobraram dois, devolve".
      if (numero !== 1 && falta < 0) yield tirar(linha, numero);
    }
  }
}

/** What may come in a line's place: "leva a de trinta" tells by itself of which line it is another one. */
function* trocas(
  frase: Frase,
  balcao: NoBalcao,
  deCada: ReadonlyMap<string, number>,
): Generator<Acao<'trocar'>> {
  const { normais } = frase;
  const { linhas, prateleira } = balcao;
  const procurar = abrirProcura(prateleira.aVenda);
  const nomeadasFora = normais.some((uma) => uma === 'tudo' || TROCA.test(uma))
    ? osMaisDitos(deCada, balcao)
    : [];
  const nomeadas = linhasNomeadas(frase, linhas).slice(0, LINHAS);
  for (const linha of nomeadas.length > 0 ? nomeadas : linhas.slice(-LINHAS)) {
    const daqui = deCada.get(linha.id) ?? 0;
    const especie = daEspecieDela(linha, procurar.daEspecie(linha.nome), prateleira.aVenda);
    const ditas = especie
      .filter(({ id }) => linhas.every((uma) => uma.id !== id) && (deCada.get(id) ?? 0) >= Math.max(1, daqui))
      .sort((a, b) => (deCada.get(b.id) ?? 0) - (deCada.get(a.id) ?? 0));
    // "É o de vinte e cinco reais", of a mug that the search takes for something else than a cup.
    const peloPreco = [...new Set([...especie, ...comecamComo(linha, prateleira.aVenda)])].filter(
      ({ id, preco }) => id !== linha.id && frase.numeros.includes(preco),
    );
    const apontadas = [...(peloPreco.length === 1 ? peloPreco : []), ...noLugarDela(frase, linha, especie)];
    // "Baixeiro em vez da manta" are two kinds.
    const deOutra =
      ditas.length === 0 && (nomeadas.length > 0 || linha === linhas.at(-1)) ? nomeadasFora : [];
    // "Não é H7", of two kinds of bulbs.
    const negada = NAO_E.test(normais.join(' ')) ? aMaisParecida(linha, balcao) : undefined;
    const chamada = outraChamada(normais, linha, balcao) ?? negada;
    const chamadas = chamada && linhas.every(({ id }) => id !== chamada.id) ? [chamada] : [];
    for (const { id, nome } of unicas([
      ...chamadas,
      ...ditas.slice(0, OUTROS),
      ...apontadas.slice(0, OUTROS),
      ...deOutra.slice(0, OUTROS),
    ]))
      yield { tipo: 'trocar', sai: linha, entra: { id, nome } };
  }
}

/** "Mais dois fardos, só que da grande": what might have come in a line's place stands beside it. */
function tambem(
  { normais, numeros }: Frase,
  { prateleira }: NoBalcao,
  [troca]: readonly Acao<'trocar'>[],
): Ordem[] {
  const produto = troca && prateleira.porId.get(troca.entra.id);
  if (!produto || !normais.some((uma) => /^(?:mais|tambem)$/.test(uma))) return [];
  const quantidade = numeros.find((um) => vendeTanto(produto, um) && !nomeiaONumero(produto, um)) ?? 1;
  return [fazer({ tipo: 'colocar', produto, quantidade })];
}

const O_MESMO = /^(?:mesm[oa]s?|igual|tant[oa]s?|tambem)$/;

/** "E a mesma coisa de mussarela": as much of it as came in last of something else. */
function outroTanto({ normais }: Frase, balcao: NoBalcao, deCada: ReadonlyMap<string, number>): Ordem[] {
  const [{ muda = 0 } = {}, outra] = balcao.mudaram;
  if (muda <= 0 || outra || !normais.some((uma) => O_MESMO.test(uma))) return [];
  return osMaisDitos(deCada, balcao)
    .slice(0, OUTROS)
    .flatMap((produto) =>
      vendeTanto(produto, muda) ? fazer({ tipo: 'colocar', produto, quantidade: muda }) : [],
    );
}

const NAO_E = /\bnao (?:eh|era|sao|eram)\b/;

const unicas = <T extends { id: string }>(todas: readonly T[]): T[] => [
  ...new Map(todas.map((uma) => [uma.id, uma])).values(),
];

const TIRA = /^(?:tir|sobr|devol|descart|menos|quebr)/;
const PRA_TODOS = /^(?:cada|tod[oa]s?)$/;
const OUTRA_VEZ = /^(?:repet|dobr|mesm[oa]|igual|jogos?$|nov[oa]$|rodada|outr[oa]$)/;

/** "Tira os dois", "mais um kit desse rolo e pincel". */
function deVarias(frase: Frase, balcao: NoBalcao): Ordem[] {
  const { normais } = frase;
  const mais = normais.some((uma) => uma === 'mais' || OUTRA_VEZ.test(uma));
  const contas = contasDasLinhas(frase, balcao);
  // "Sobrou uma caixa e um laço, tira".
  const sobram =
    normais.some((uma) => TIRA.test(uma)) &&
    contas.every(({ linha, dita }) => dita > 0 && dita <= linha.quantidade);
  return [
    ...linhasJuntas(frase, balcao, linhasNomeadas(frase, balcao.linhas)).flatMap((juntas) => [
      fazer(...juntas.map((linha) => tirar(linha))),
      ...(mais && juntas.length > 1 ? [porDeNovo(juntas, balcao.prateleira, () => 1)] : []),
    ]),
    fazer(...acertar(contas, balcao.prateleira)),
    fazer(...acertar(contasDasLinhas(frase, balcao, true), balcao.prateleira)),
    ...(sobram ? [fazer(...contas.map(({ linha, dita }) => tirar(linha, dita)))] : []),
  ];
}

/** Goods that the sale does not hold, those first whose names say most of the sentence. */
const osMaisDitos = (deCada: ReadonlyMap<string, number>, { linhas, prateleira }: NoBalcao): TillProduct[] =>
  [...deCada]
    .filter(([id]) => linhas.every((uma) => uma.id !== id))
    .sort(([, a], [, b]) => b - a)
    .flatMap(([id]) => prateleira.porId.get(id) ?? []);

/** "Metade é preta": a part of the line makes room for what else is named. */
function emParte({ normais }: Frase, balcao: NoBalcao, deCada: ReadonlyMap<string, number>): Ordem[] {
  const [linha] = balcao.linhas.toSorted((a, b) => b.quantidade - a.quantidade);
  const quantidade = normais.includes('metade') ? (linha?.quantidade ?? 0) / 2 : 0;
  if (!linha || quantidade <= 0 || !Number.isInteger(quantidade)) return [];
  return osMaisDitos(deCada, balcao)
    .slice(0, OUTROS)
    .map((produto) => fazer(tirar(linha, quantidade), { tipo: 'colocar', produto, quantidade }));
}

/** "Mais nada" ends a sale, and gives none up. */
const DESISTE =
  /\b(?:cancel|zer[aeo]|nenhuma?\b|limp[ae]|apag|desist|esquec|anul|desfa|(?<!\b(?:mais|de) )nada\b(?! mais\b))/;

/** "Zera que o ônibus dele chegou". */
const nadaFica = ({ normais }: Frase, { linhas }: NoBalcao): Ordem[] =>
  linhas.length > 1 && DESISTE.test(normais.join(' ')) ? [fazer(...linhas.map((linha) => tirar(linha)))] : [];

const porDeNovo = (
  linhas: readonly LinhaDaVenda[],
  { porId }: NoBalcao['prateleira'],
  quantas: (linha: LinhaDaVenda) => number,
): Ordem =>
  fazer(
    ...linhas.flatMap((linha): VoiceAction[] => {
      const produto = porId.get(linha.id);
      return produto ? [{ tipo: 'colocar', produto, quantidade: quantas(linha) }] : [];
    }),
  );

/** "Mais um de cada", "tira um de cada", "repete o pedido": all that stands in the sale. */
function deCadaLinha({ normais }: Frase, { linhas, prateleira }: NoBalcao): Ordem[] {
  const por = (quantas: (linha: LinhaDaVenda) => number) => porDeNovo(linhas, prateleira, quantas);
  const deCada = quantasDeCada(normais);
  const ditas = ({ id }: LinhaDaVenda) => deCada(prateleira.porId.get(id));
  const deixar = (quantas: (linha: LinhaDaVenda) => number) =>
    fazer(
      ...acertar(
        linhas.map((linha) => ({ linha, fica: quantas(linha) })),
        prateleira,
      ),
    );
  const saoPares = linhas.every((linha) => linha.quantidade % 2 === 0);
  return [
    ...(normais.includes('cada') && linhas.length > 1
      ? [
          por(ditas),
          // "Três de cada no total".
          deixar(ditas),
          fazer(...linhas.map((linha) => tirar(linha, Math.min(ditas(linha), linha.quantidade)))),
        ]
      : []),
    // "Mais uma pra cada um", of two beers, and "a saideira pra todo mundo".
    ...(normais.some((uma) => OUTRA_VEZ.test(uma)) ||
    (linhas.length === 1 && normais.some((uma) => PRA_TODOS.test(uma)))
      ? [por((linha) => linha.quantidade)]
      : []),
    ...(normais.includes('metade') && linhas.length > 1 && saoPares
      ? [deixar((linha) => linha.quantidade / 2)]
      : []),
  ];
}
