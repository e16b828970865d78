import {
  conta,
  type Frase,
  type Medidas,
  palavrasDoNome,
  parecem,
  simples,
} from '../../../lingua/desfechos/medidas.ts';
import { lerSuperlativo, type Superlativo } from '../../../produtos/procura/superlativo.ts';
import type { BotCatalogItem, Procuravel } from '../../../produtos/tipos.ts';
import { lidoUmaVez } from '../../cadastro.ts';
import type { NoBalcao } from '../decidir.ts';
import type { Ordem } from '../ordem.ts';
import { mudancas } from './mudancas.ts';
import type { LinhaDaVenda } from './venda.ts';

/** Which line of the sale a word points at, whatever stands in it. */
const LUGARES: readonly (readonly [RegExp, (linhas: number) => number])[] = [
  [/\b(?:primeir\w+|de cima)\b/, () => 0],
  [/\bsegund[oa]\b/, () => 1],
  [/\bterceir[oa]\b/, () => 2],
  [/\bdo meio\b/, (linhas) => (linhas - 1) / 2],
  [/\bpenultim[oa]\b/, (linhas) => linhas - 2],
  [/\b(?:ultim\w+|de baixo)\b/, (linhas) => linhas - 1],
];

export const GRANDE =
  /^(?:grand\w*|larg[oa]|comprid[oa]|maior\w*|gigante|enorme|familia|\w{3,}(?:ao|oes|ona|onas))$/;
export const PEQUENO = /^(?:pequen\w*|curt[oa]|estreit[oa]|baixinh[oa]|menor\w*|mini|miud\w*)$/;

/** Which end of its kind was spoken of: "a mais cara", "o menorzinho", "põe o pequeno". */
function pontaDita({ normais }: Pick<Frase, 'normais'>): Superlativo | null {
  const dita = lerSuperlativo(normais.join(' '));
  if (dita) return dita;
  if (normais.some((uma) => PEQUENO.test(uma))) return lerSuperlativo('menor');
  return normais.some((uma) => GRANDE.test(uma)) ? lerSuperlativo('maior') : null;
}

/** "A primeira sai", "tira a de cima"; "a mais cara ela deixou". */
export function linhaNoLugar(frase: Frase, { linhas, prateleira }: NoBalcao): LinhaDaVenda | undefined {
  const dito = frase.normais.join(' ');
  const lugar = LUGARES.find(([forma]) => forma.test(dito))?.[1](linhas.length);
  if (lugar !== undefined) return linhas[lugar];
  const produtos = linhas.flatMap(({ id }) => prateleira.porId.get(id) ?? []);
  const [unica, outra] = linhas.length > 1 ? (pontaDita(frase)?.de(produtos) ?? []) : [];
  return unica && !outra ? linhas.find(({ id }) => id === unica.id) : undefined;
}

/** What "mais uma" and "tira" mean where nothing is named: what was changed last. */
export const ultimaLinha = ({
  linhas,
  mudaram,
}: Pick<NoBalcao, 'linhas' | 'mudaram'>): LinhaDaVenda | undefined =>
  linhas.findLast(({ id }) => mudaram.some((uma) => uma.id === id)) ?? linhas.at(-1);

/** The lines whose names the sentence says. */
export function linhasNomeadas<T extends { nome: string }>(
  { pesadas, normais }: Frase,
  linhas: readonly T[],
): T[] {
  const nomeadas = linhas.filter(({ nome }) => {
    const doNome = palavrasDoNome(nome);
    return (
      doNome.some((uma) => pesadas.some((dita) => parecem(uma, dita))) ||
      // "As meias" are things, and "meia" is a count.
      normais.includes(`${doNome[0]}s`)
    );
  });
  // "Só vai levar a caixa", of beer.
  return nomeadas.length > 0
    ? nomeadas
    : linhas.filter(({ nome }) => palavrasDoNome(nome).some((uma) => normais.includes(uma)));
}

const TODAS = /^(?:tud\w+|todo|tod[oa]s|todinh[oa]s|amb[oa]s)$/;

/** "Tudo", "os dois", of two lines. */
export const falaDeTodas = ({ normais, numeros }: Frase, { linhas }: NoBalcao): boolean =>
  linhas.length > 1 && (normais.some((uma) => TODAS.test(uma)) || numeros.includes(linhas.length));
const SO_ESTAS =
  /^(?:escolheu|quis|prefer\w+|so|somente|apenas|resto|menos|exceto|fic[ao]|ficou|ficam|deixa)$/;

const cabecaDe = ({ nome }: { nome: string }): string => palavrasDoNome(nome)[0] ?? '';

/** Several lines that are spoken of together: "tira os dois", "as tomadas saem", "só fica a água". */
export function linhasJuntas(
  frase: Frase,
  balcao: NoBalcao,
  nomeadas: readonly LinhaDaVenda[],
): (readonly LinhaDaVenda[])[] {
  const { normais, numeros } = frase;
  const { linhas } = balcao;
  const [quantas = 0] = numeros;
  const todas = normais.some((uma) => TODAS.test(uma)) || quantas === linhas.length;
  const deUmaEspecie = Map.groupBy(
    linhas.filter((linha) => normais.some((uma) => parecem(cabecaDe(linha), uma))),
    cabecaDe,
  );
  const apontada = linhaNoLugar(frase, balcao);
  const ficam = nomeadas.length > 0 ? nomeadas : apontada ? [apontada] : linhas;
  return [
    todas ? linhas : [],
    quantas < linhas.length && Number.isInteger(quantas) && quantas > 1 ? linhas.slice(-quantas) : [],
    nomeadas,
    ...deUmaEspecie.values(),
    normais.some((uma) => SO_ESTAS.test(uma)) ? linhas.filter((linha) => !ficam.includes(linha)) : [],
  ].filter((juntas, i, todos) => juntas.length > (i === todos.length - 1 ? 0 : 1));
}

const OUTRO_JEITO = /^(?:outr[oa]|sabor|cor|tamanho|marca|tipo|modelo|errad[oa]|trocad[oa])$/;

/** "HIDR CORP 200ML" beside "HIDR CORP 400ML", and no "HIDR FACIAL". */
function asMaisParecidas<T extends Procuravel & { id: string }>(
  id: string,
  especie: readonly T[],
): readonly T[] {
  const palavrasDe = ({ nome }: T): string[] => simples(nome).match(/[a-z]{2,}/g) ?? [];
  const dela = especie.find((um) => um.id === id);
  const suas = dela ? palavrasDe(dela) : [];
  const emComum = (um: T) => conta(palavrasDe(um), (uma) => suas.includes(uma));
  const mais = Math.max(0, ...especie.flatMap((um) => (um.id === id ? [] : emComum(um))));
  return especie.filter((um) => um.id === id || emComum(um) === mais);
}

/** All that begins as a line does, where the search knows no kind by that name: "HIDR CORP". */
export function daEspecieDela(
  linha: LinhaDaVenda,
  especie: readonly BotCatalogItem[],
  todos: readonly BotCatalogItem[],
): readonly BotCatalogItem[] {
  // "SC", of juices, is no word, and yet what they are: the search knows them by their fruit.
  if (comecoDe(linha).length !== 2 && especie.some(({ id }) => id === linha.id)) return especie;
  return comecamComo(linha, todos);
}

export const comecoDe = ({ nome }: { nome: string }): string => /[a-z]+/.exec(simples(nome))?.[0] ?? '';

/** A register holds thousands. */
const peloComeco = lidoUmaVez((produtos: readonly BotCatalogItem[]) => Map.groupBy(produtos, comecoDe));

export const comecamComo = (
  linha: LinhaDaVenda,
  todos: readonly BotCatalogItem[],
): readonly BotCatalogItem[] => peloComeco(todos).get(comecoDe(linha)) ?? [];

const TAMANHO = /^(?:pp|p|m|gg?|xg)$/;
const PACOTE = /^(?:pacote|fardo|caixa|box|kit|combo|cartela)$/;
/** "GUARANA COM 12", and no "PAO COM OVO". */
const EMPACOTADO = /\b(?:(?:pct|pacote|fd|fardo|cx|caixa|box|kit|combo)\s?\d*|com\s?\d+)\b/i;
export const COMUM = /^(?:comum|simples|normal|tradicional|pur[oa]|sem|so)$/;

const pedacosDoNome = ({ nome }: { nome: string }): string[] => simples(nome).split(/[^a-z0-9]+/);

/** "AGUA 20L" says nothing that "AGUA 20L PREMIUM" does not say as well: "sem ar", "só lavar". */
function dizemMenos<T extends Procuravel>(linha: LinhaDaVenda, especie: readonly T[]): readonly T[] {
  const daLinha = pedacosDoNome(linha);
  return especie.filter((um) => pedacosDoNome(um).every((pedaco) => daLinha.includes(pedaco)));
}

/**
 * "Ela quer da mais cara", "é o outro sabor", "era o M", "a comum": which of its kind may come in the place of a line, though
 * none is named.
 */
export function noLugarDela<T extends Procuravel & { id: string }>(
  frase: Pick<Frase, 'normais'>,
  linha: LinhaDaVenda,
  especie: readonly T[],
): readonly T[] {
  const diz = (forma: RegExp) => frase.normais.some((uma) => forma.test(uma));
  const ponta = pontaDita(frase);
  const parecidas = asMaisParecidas(linha.id, especie);
  const tamanhos = frase.normais.filter((uma) => TAMANHO.test(uma));
  const emPacote = diz(PACOTE) && !EMPACOTADO.test(linha.nome);
  return [
    ...new Set([
      ...(diz(COMUM) ? dizemMenos(linha, especie) : []),
      ...parecidas.filter((um) => pedacosDoNome(um).some((uma) => tamanhos.includes(uma))),
      ...(emPacote ? especie.filter(({ nome }) => EMPACOTADO.test(nome)) : []),
      ...(ponta ? [...ponta.de(parecidas), ...ponta.de(especie)] : []),
      ...(!ponta && diz(OUTRO_JEITO) ? parecidas : []),
    ]),
  ].filter(({ id }) => id !== linha.id);
}

/** Of two goods, one in the other's place: 1 where that is what "maior" or "mais barato" asked for, -1 where it is not. */
function naPontaDita<T extends Procuravel>(frase: Frase, sai: T, entra: T): number {
  const ponta = pontaDita(frase)?.de([sai, entra]) ?? [];
  if (ponta.length !== 1) return 0;
  return ponta[0] === entra ? 1 : -1;
}

/** Which lines of the sale change, beside those that the sentence points at. */
export function doQueAponta({ acoes }: Ordem, frase: Frase, balcao: NoBalcao): Medidas {
  const { linhas, prateleira } = balcao;
  const mudam = mudancas(acoes, balcao);
  const daVenda = mudam.filter(({ tinha }) => tinha > 0);
  const apontada = linhaNoLugar(frase, balcao);
  const [sai, entra] = [mudam.find(({ muda }) => muda < 0), mudam.find(({ muda }) => muda > 0)];
  const [antes, depois] = [sai, entra].map((um) => um && prateleira.porId.get(um.id));
  return {
    mudamLinhas: daVenda.length,
    linhasIntactas: linhas.length - daVenda.length,
    tantasDitas: Number(daVenda.length > 1 && frase.numeros.includes(daVenda.length)),
    noLugarDito: conta(daVenda, ({ id }) => id === apontada?.id),
    foraDoLugar: apontada ? conta(daVenda, ({ id }) => id !== apontada.id) : 0,
    mudaAUltima: conta(daVenda, ({ id }) => id === linhas.at(-1)?.id),
    naPontaDita: antes && depois ? naPontaDita(frase, antes, depois) : 0,
  };
}
