/** What the model finds in a text: things with prices, by number and name, and how many of them. */

import { emAlgarismos } from './numeros.ts';

export interface Coisa {
  /** Its number in a numbered list. */
  numero: number;
  nome: string;
  preco: string;
}

export const simples = (texto: string): string =>
  texto
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '');
export const nomeiam = (texto: string): string[] =>
  (simples(texto).match(/[a-z]{3,}/g) ?? []).map((palavra) => palavra.replace(/s$/, ''));

/** "12 | Coca-Cola lata | R$ 7,00": a number, a name, a price. */
export const acharCoisas = (texto: string): Coisa[] =>
  texto.split('\n').flatMap((linha) => {
    const [, numero, nome, preco] =
      /^(\d+)\s*[|.)-]\s*([^|]+?)\s*(?:[|:]| [—-] ).*?(R\$ ?[\d.,]*\d)/.exec(linha) ?? [];
    return nome && preco ? [{ numero: Number(numero), nome, preco }] : [];
  });

/** Of "coca lata" and "coca 2 litros" the one with more of its words in the text; both when nothing tells them apart. */
export function asMaisFaladas(coisas: readonly Coisa[], texto: string): Coisa[] {
  const ditas = new Set(nomeiam(texto));
  const comPontos = coisas.map((coisa) => {
    const palavras = nomeiam(coisa.nome);
    return {
      coisa,
      primeira: palavras[0] ?? '',
      pontos: palavras.filter((palavra) => ditas.has(palavra)).length,
    };
  });
  return comPontos
    .filter(({ pontos, primeira }) => {
      const irmas = comPontos.filter((outra) => outra.primeira === primeira);
      return pontos > 0 && ditas.has(primeira) && pontos === Math.max(...irmas.map((uma) => uma.pontos));
    })
    .map(({ coisa }) => coisa);
}

/** What stands before its name, or before "dessas". */
export function quantidadeDe({ nome }: Coisa, dito: string): number {
  const [primeira = ''] = nomeiam(nome);
  const onde = dito.search(new RegExp(dito.includes(primeira) ? primeira : 'd?ess[ae]s?|$'));
  const antes =
    dito
      .slice(0, onde)
      .trim()
      .split(/[^a-z0-9]+/)
      .at(-1) ?? '';
  const numero = Number(emAlgarismos(antes));
  return numero > 0 ? numero : 1;
}
