import { type Frase, numerosDitos } from '../../../lingua/desfechos/medidas.ts';
import type { TillProduct } from '../../tipos.ts';
import { semMigalhas, vendeTanto } from '../../unidades.ts';
import {
  aMaisParecida,
  chamadaAssim,
  comoALinha,
  ehChamada,
  outraChamada,
} from '../coisas/outraDaEspecie.ts';
import { quantasDeCada } from '../coisas/quantasDeCada.ts';
import type { NoBalcao } from '../decidir.ts';
import { fazer, type Ordem, tirar } from '../ordem.ts';
import type { LinhaDaVenda } from './venda.ts';

/** What is divided has just come in, and a sale may hold hundreds. */
const LINHAS = 3;

/** What stands in one line, divided among several goods: as many are sold as before. */
export function repartidas(frase: Frase, balcao: NoBalcao): Ordem[] {
  const varias = balcao.linhas.filter(({ quantidade }) => quantidade > 1).slice(-LINHAS);
  return frase.normais.includes('cada')
    ? varias.flatMap((linha) => umaDeCada(frase, linha, balcao))
    : varias.flatMap((linha) => [
        ...oResto(frase, linha, balcao),
        ...contadas(frase, linha, balcao),
        ...meioAMeio(frase, linha, balcao),
      ]);
}

/** As much of a line goes as comes in its place, unless something would have to be cut that is sold whole. */
export function emLugarDela(
  linha: LinhaDaVenda,
  partes: readonly { produto: TillProduct; quantidade: number }[],
  { prateleira }: NoBalcao,
): Ordem[] {
  const entram = partes.map(({ produto, quantidade }) => ({
    ...{ tipo: 'colocar' as const, produto, quantidade: semMigalhas(quantidade) },
  }));
  const sai = semMigalhas(entram.reduce((soma, { quantidade }) => soma + quantidade, 0));
  const daLinha = prateleira.porId.get(linha.id);
  return sai > 0 &&
    daLinha &&
    vendeTanto(daLinha, sai) &&
    entram.every(({ produto, quantidade }) => vendeTanto(produto, quantidade))
    ? [fazer(tirar(linha, sai), ...entram)]
    : [];
}

const parteDela = (
  linha: LinhaDaVenda,
  produto: TillProduct | undefined,
  quantidade: number,
  balcao: NoBalcao,
): Ordem[] =>
  produto && produto.id !== linha.id ? emLugarDela(linha, [{ produto, quantidade }], balcao) : [];

const RESTO = /^(?:resto|restante|demais|outr[oa]s?)$/;

/** "Só um branco, os outros cinza", "a titan do José é 150, as outras tá certo". */
function oResto({ normais }: Frase, linha: LinhaDaVenda, balcao: NoBalcao): Ordem[] {
  const resto = normais.findIndex((uma) => RESTO.test(uma));
  if (resto < 1) return [];
  const [antes, depois] = [normais.slice(0, resto), normais.slice(resto + 1)];
  const [dita = 1] = [...numerosDitos(antes).values()].map(({ valor }) => valor);
  const daParte = dita < linha.quantidade ? dita : 1;
  const entra = chamadaAssim(depois, linha, balcao);
  if (entra && entra.id !== linha.id) return parteDela(linha, entra, linha.quantidade - daParte, balcao);
  const daqui = chamadaAssim(antes, linha, balcao);
  return daqui?.id === linha.id && !entra
    ? parteDela(linha, aMaisParecida(linha, balcao), linha.quantidade - daParte, balcao)
    : parteDela(linha, daqui, daParte, balcao);
}

export const MEIO_A_MEIO = /\b(?:meio a meio|metade metade|metade de cada)\b/;

/** "Meio a meio com doce de leite". */
const meioAMeio = ({ normais }: Frase, linha: LinhaDaVenda, balcao: NoBalcao): Ordem[] =>
  MEIO_A_MEIO.test(normais.join(' '))
    ? parteDela(
        linha,
        outraChamada(normais, linha, balcao) ??
          chamadaAssim(
            normais.filter((uma) => !ehChamada([uma], linha)),
            linha,
            balcao,
          ),
        linha.quantidade / 2,
        balcao,
      )
    : [];

/** "Quatro frango, dois carne", of six. */
function contadas({ normais }: Frase, linha: LinhaDaVenda, balcao: NoBalcao): Ordem[] {
  const partes: { valor: number; palavras: string[] }[] = [];
  const numeros = numerosDitos(normais);
  for (let i = 0; i < normais.length; ) {
    const lido = numeros.get(i);
    const ate = lido?.ate ?? i + 1;
    // "Dois de terra de cinco": the last number tells which one.
    if (lido && normais[i - 1] !== 'de') partes.push({ valor: lido.valor, palavras: [] });
    else partes.at(-1)?.palavras.push(...normais.slice(i, ate));
    i = ate;
  }
  const soma = semMigalhas(partes.reduce((ate, { valor }) => ate + valor, 0));
  if (partes.length < 2 || soma !== linha.quantidade) return [];
  const quais = partes.flatMap(({ valor, palavras }) => {
    const produto = chamadaAssim(palavras, linha, balcao);
    return produto ? { produto, quantidade: valor } : [];
  });
  const entram = quais.filter(({ produto }) => produto.id !== linha.id);
  // "Uma curta e uma comprida": nothing but the short one stays.
  const semNome = partes.length - quais.length;
  return entram.length < partes.length && semNome < 2 ? emLugarDela(linha, entram, balcao) : [];
}

/**
 * "Um de cada sabor", of four lemon lollies: where three others are like it, one of each is meant. Those that have most in
 * common with it are, so that large pizzas stay large.
 */
function umaDeCada({ normais }: Frase, linha: LinhaDaVenda, balcao: NoBalcao): Ordem[] {
  const deCada = quantasDeCada(normais)(balcao.prateleira.porId.get(linha.id));
  const outras = semMigalhas(linha.quantidade / deCada) - 1;
  if (outras < 1 || !Number.isInteger(outras)) return [];
  const especie = comoALinha(linha, balcao).filter(
    ({ produto }) => produto.id !== linha.id && vendeTanto(produto, deCada),
  );
  // "MARMITA P" and "MARMITA G" differ from "MARMITA M" as sizes do, and "MARMITA FIT" does not.
  const deMesmaForma = especie.filter(({ produto }) => formaDoNome(produto) === formaDoNome(linha));
  const cadaEmComum = (entre: typeof especie) =>
    [...new Map(entre.map(({ emComum }) => [emComum.join(' '), emComum])).values()].map(
      (emComum) => [emComum, entre] as const,
    );
  for (const [emComum, entre] of [
    [especie[0]?.emComum.slice(0, 1) ?? [], especie] as const,
    ...cadaEmComum(especie),
    ...cadaEmComum(deMesmaForma),
  ]) {
    const iguais = entre.filter((uma) => emComum.every((parte) => uma.emComum.includes(parte)));
    if (iguais.length === outras)
      return emLugarDela(
        linha,
        iguais.map(({ produto }) => ({ produto, quantidade: deCada })),
        balcao,
      );
  }
  return [];
}

const formaDoNome = ({ nome }: { nome: string }): string =>
  nome
    .replace(/[\d.,/]+/g, '0')
    .replace(/[A-Z]{3,}/gi, 'nome')
    .replace(/\b[PMGX]{1,2}\b/gi, 'p');
