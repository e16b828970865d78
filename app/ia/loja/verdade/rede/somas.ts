/*
 * Works back from each amount of an answer to a sum that may have led to it, and hands the outcome
 * on as numbers. Amounts in the passages and the answer's other amounts are the possible parts;
 * the counts and fractions found along the way go with them to `calcular`, which picks the sum.
 * Places run through the conversation first and then through the passages, the order in which
 * `relacoesEntre` lines up its words.
 */
import { numeroEm } from '../../../../lingua/numeros.ts';
import { CALCULOS, calcular, type Parcela } from '../calculos.ts';
import type { Palavra } from './palavras.ts';
import type { Dita, Passagem } from './passagens.ts';

/** How the amounts of an answer may have been reckoned. */
export interface Somas {
  /** For each word of the conversation; 0 for what is no amount of the answer. */
  calculos: readonly number[];
  /** How much speaks for each of those sums, from 0 to 1. */
  forcas: readonly number[];
  /** An amount of the answer and one of its parts; places count on from the conversation through the passages. */
  parcelas: readonly (readonly [number, number])[];
}

/**
 * Rounded, since 1.1 * 100 gives 110.00000000000001 and amounts are compared as whole cents.
 */
const centavosDe = ({ unidade, valor }: Palavra): number =>
  unidade === 'reais' ? Math.round(valor * 100) : 0;
const DE_MUITOS = [
  [/^cento$/, 100],
  [/^(?:milheiro|mil)$/, 1000],
  [/^duzia$/, 12],
] as const;

/** "500un", "cento": how many there are in one. */
const quantosCabem = (nome: Passagem): number[] =>
  nome
    .flatMap(({ palavra: { normal, unidade } }) => [
      ...(/^\d{1,4}/.test(normal) && unidade !== 'reais' ? [Number.parseInt(normal, 10)] : []),
      ...DE_MUITOS.flatMap(([forma, quantos]) => (forma.test(normal) ? quantos : [])),
    ])
    .filter((n) => n > 1);

export function somarTudo(
  ditas: readonly Dita[],
  passagens: readonly Passagem[],
  forcas: readonly number[],
): Somas {
  // With 10 words of conversation and a first passage of 5, the second begins at 15.
  let de = ditas.length;
  const daLoja = passagens.flatMap((passagem, i) => {
    const inicio = de;
    de += passagem.length;
    const cabem = passagem[0]?.onde === 'produto' ? quantosCabem(passagem) : [];
    return passagem.flatMap(({ palavra }, k): Parcela[] => {
      const centavos = centavosDe(palavra);
      return centavos > 0 ? [{ lugar: inicio + k, centavos, falada: forcas[i] ?? 0, cabem }] : [];
    });
  });
  const contados = new Set<number>();
  // Each text by itself, so that no number is read across the seam between two.
  for (const onde of ['pergunta', 'resposta', 'carrinho']) {
    const palavras = ditas.flatMap((uma) => (uma.onde === onde ? uma.palavra.normal : []));
    for (const [i, uma] of palavras.entries()) {
      if (palavras[i - 1] === 'r$') continue;
      // "2,5" gives 2.5 and "500un" 500; "19,90", "14h" and "10%" give nothing, as the lookahead
      // also stops a shorter match.
      const [, escrito] = /^(\d{1,4}(?:,\d)?)(?![\d,:h%])/.exec(uma) ?? [];
      const n = escrito
        ? Number(escrito.replace(',', '.'))
        : uma === 'mil'
          ? 1000
          : numeroEm(palavras, i)?.valor;
      if (n && n > 1) contados.add(n);
    }
  }
  const fracoes = new Set(
    [...ditas, ...passagens.flat()].flatMap(({ palavra: { unidade, valor, normal } }) =>
      unidade === '%' ? valor / 100 : normal === 'metade' ? 0.5 : [],
    ),
  );
  const ditos = ditas.flatMap(({ palavra, onde }, lugar): Parcela[] => {
    const centavos = onde === 'resposta' ? centavosDe(palavra) : 0;
    return centavos > 0 ? [{ lugar, centavos, falada: 0.95, cabem: [] }] : [];
  });
  const calculos = ditas.map(() => 0);
  const fortes = ditas.map(() => 0);
  const parcelas: (readonly [number, number])[] = [];
  for (const { lugar, centavos } of ditos) {
    // Leaves out the amount itself and its repetitions, which would otherwise explain it.
    const outros = ditos.filter((um) => um.centavos !== centavos);
    const feito = calcular(centavos, [...daLoja, ...outros], {
      contados: [...contados],
      fracoes: [...fracoes],
    });
    // A kind not in the list gives -1 and so 0, the same as a word that is no amount.
    calculos[lugar] = CALCULOS.indexOf(feito.como) + 1;
    // The mean of its parts: 0.4, 0.95 and 0.95 give 0.77. Without parts it would be 0 / 0, hence
    // the 0.
    fortes[lugar] =
      feito.de.length > 0
        ? Math.round(100 * (feito.de.reduce((soma, um) => soma + um.falada, 0) / feito.de.length)) / 100
        : 0;
    for (const parcela of feito.de) parcelas.push([lugar, parcela.lugar]);
  }
  return { calculos, forcas: fortes, parcelas };
}
