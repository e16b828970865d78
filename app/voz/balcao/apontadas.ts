import { conta, type Frase, type Medidas } from '../../lingua/desfechos/medidas.ts';
import { lerSuperlativo } from '../../produtos/procura/superlativo.ts';
import type { Procuravel } from '../../produtos/tipos.ts';
import type { NoBalcao } from './decidir.ts';
import { mudancas } from './mudancas.ts';
import type { Ordem } from './ordem.ts';
import type { LinhaDaVenda } from './venda.ts';

/** Which line of the sale a word points at, whatever stands in it. */
const LUGARES: readonly (readonly [RegExp, (linhas: number) => number])[] = [
  [/\b(?:primeir[oa]|de cima)\b/, () => 0],
  [/\bsegund[oa]\b/, () => 1],
  [/\bterceir[oa]\b/, () => 2],
  [/\bdo meio\b/, (linhas) => (linhas - 1) / 2],
  [/\bpenultim[oa]\b/, (linhas) => linhas - 2],
  [/\b(?:ultim[oa]|de baixo)\b/, (linhas) => linhas - 1],
];

/** "A primeira sai", "tira a de cima". */
export function linhaNoLugar({ normais }: Frase, linhas: readonly LinhaDaVenda[]): LinhaDaVenda | undefined {
  const dito = normais.join(' ');
  const lugar = LUGARES.find(([forma]) => forma.test(dito))?.[1](linhas.length);
  return lugar === undefined ? undefined : linhas[lugar];
}

const TODAS = /^(?:tudo|tod[oa]s|amb[oa]s)$/;
const SO_ESTAS = /^(?:so|somente|apenas|resto|menos|exceto|fic[ao]|ficam|deixa)$/;

/** Several lines that are spoken of together: "tira os dois", "as tomadas saem", "só fica a água". */
export function linhasJuntas(
  { normais, numeros }: Frase,
  linhas: readonly LinhaDaVenda[],
  nomeadas: readonly LinhaDaVenda[],
): (readonly LinhaDaVenda[])[] {
  const [quantas = 0] = numeros;
  const todas = normais.some((uma) => TODAS.test(uma)) || quantas === linhas.length;
  const outras = linhas.filter((linha) => !nomeadas.includes(linha));
  return [
    todas ? linhas : [],
    quantas < linhas.length && Number.isInteger(quantas) && quantas > 1 ? linhas.slice(-quantas) : [],
    nomeadas.length < linhas.length ? nomeadas : [],
    nomeadas.length > 0 && normais.some((uma) => SO_ESTAS.test(uma)) ? outras : [],
  ].filter((juntas, i) => juntas.length > (i === 3 ? 0 : 1));
}

const OUTRO_JEITO = /^(?:outr[oa]|sabor|cor|tamanho|marca|tipo|modelo|errad[oa]|trocad[oa])$/;

/** "Ela quer da mais cara", "é o outro sabor": which of its kind may come in the place of a line, though none is named. */
export function noLugarDela<T extends Procuravel & { id: string }>(
  { normais }: Frase,
  linha: LinhaDaVenda,
  especie: readonly T[],
): readonly T[] {
  const ponta = lerSuperlativo(normais.join(' '));
  const ditas = normais.some((uma) => OUTRO_JEITO.test(uma)) ? especie : [];
  return (ponta?.de(especie) ?? ditas).filter(({ id }) => id !== linha.id);
}

/** Of two goods, one in the other's place: 1 where that is what "maior" or "mais barato" asked for, -1 where it is not. */
function naPontaDita<T extends Procuravel>({ normais }: Frase, sai: T, entra: T): number {
  const ponta = lerSuperlativo(normais.join(' '))?.de([sai, entra]) ?? [];
  if (ponta.length !== 1) return 0;
  return ponta[0] === entra ? 1 : -1;
}

/** Which lines of the sale change, beside those that the sentence points at. */
export function doQueAponta({ acoes }: Ordem, frase: Frase, balcao: NoBalcao): Medidas {
  const { linhas, prateleira } = balcao;
  const mudam = mudancas(acoes, balcao);
  const daVenda = mudam.filter(({ tinha }) => tinha > 0);
  const apontada = linhaNoLugar(frase, linhas);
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
