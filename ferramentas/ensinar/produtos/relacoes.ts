/*
 * Compares what people say in each shop with the words of the products they mean, and writes lines
 * such as "tapoé>pote". For each saying it finds the phrases that the product names don't explain
 * and the words that mark out the meant products. Both are counted together across shops, and only
 * pairs that recur are kept.
 */
import { comLiga } from '../../../app/produtos/procura/dicionario.ts';
import { lerEscrita } from '../../../app/produtos/procura/escrita.ts';
import type { Registro } from '../../../app/produtos/procura/registro.ts';
import type { Loja } from './exemplos.ts';

/**
 * Places in the sayings of the one are used as indexes into the products of the other, so both
 * must list the products in the same order.
 */
export interface LojaLida {
  loja: Loja;
  registro: Registro;
}

const MAIS_LONGO = 3;

/**
 * What people call things, learnt from the shops themselves: a word that no name has, said again and again for products
 * that share another one. "Tapoé" is a "pote".
 */
export function aprenderRelacoes(lojas: readonly LojaLida[]): string[] {
  const contas = new Map<string, { vezes: number; pelas: Map<string, number> }>();
  for (const { loja, registro } of lojas) {
    const palavrasDe = registro.produtos.map(
      ({ nome }) =>
        new Set(
          nome.flatMap((uma) => (uma.medida || uma.numero !== undefined ? [] : uma.inteira.split(' '))),
        ),
    );
    const emQuantos = new Map<string, number>();
    for (const destas of palavrasDe)
      for (const uma of destas) emQuantos.set(uma, (emQuantos.get(uma) ?? 0) + 1);
    // A phrase counts once for each shop, so one shop that repeats itself can't make a habit; the
    // first saying that gets this far decides.
    const vistos = new Set<string>();
    for (const { termo, quais, palpite, entre } of loja.ditos) {
      if (entre || palpite || quais.size === 0) continue;
      const ditas = lerEscrita(termo).filter(({ medida, numero }) => !medida && numero === undefined);
      // Only what the names don't say by themselves.
      const soltas = ditas.map((uma) => {
        // A word is loose only if it matches every meant product by less than 0.6.
        const mencoes = registro.mencoesDe(comLiga(uma));
        return [...quais].every((lugar) => (mencoes.get(lugar)?.quanto ?? 0) < 0.6);
      });
      const [primeira, ...outras] = [...quais].map((lugar) => palavrasDe[lugar] ?? new Set<string>());
      const comuns = [...(primeira ?? [])].filter((uma) => outras.every((destas) => destas.has(uma)));
      // The words that tell these from the others of the shop.
      const proprias = comuns.filter((uma) => (emQuantos.get(uma) ?? 0) <= quais.size * 1.5 + 0.5);
      // For two meant products the limit is 3.5, so a word found in up to three products of the
      // shop still passes; for one it is 2.
      if (proprias.length === 0) continue;
      for (let de = 0; de < ditas.length; de++)
        for (let ate = de + 1; ate <= Math.min(ditas.length, de + MAIS_LONGO); ate++) {
          // Any longer phrase from this start would hold the same explained word.
          if (!soltas.slice(de, ate).every(Boolean)) break;
          const dita = ditas.slice(de, ate).map(comLiga).join(' ');
          if (vistos.has(dita)) continue;
          vistos.add(dita);
          const conta = contas.get(dita) ?? { vezes: 0, pelas: new Map<string, number>() };
          conta.vezes++;
          for (const uma of proprias) conta.pelas.set(uma, (conta.pelas.get(uma) ?? 0) + 1);
          contas.set(dita, conta);
        }
    }
  }
  // Of a phrase from six shops a word must come in at least three, since 0.4 of six is 2.4; two is
  // the least in any case. Five or more such words point to nothing in particular, and the phrase
  // is dropped.
  return [...contas].flatMap(([dita, { vezes, pelas }]) => {
    const boas = [...pelas]
      .filter(([, quantas]) => quantas >= 2 && quantas >= vezes * 0.4)
      .map(([uma]) => uma);
    return boas.length > 0 && boas.length < 5 ? `${dita}>${boas.join(',')}` : [];
  });
}
