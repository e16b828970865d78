import { conjunto, simplificar } from '../../lingua/frases.ts';

/** In the names of half the shelves. */
const NAO_NOMEIAM = conjunto('com sem para por dos das lata latas garrafa garrafas pacote caixa unidade');

/** "Coxinhas" names the "coxinha". */
const palavrasQueNomeiam = (texto: string): string[] =>
  simplificar(texto)
    .split(' ')
    .filter((palavra) => palavra.length >= 3 && !/^\d/.test(palavra) && !NAO_NOMEIAM.has(palavra))
    .map((palavra) => palavra.replace(/s$/, ''));

const lidos = new WeakMap<readonly { nome: string }[], readonly string[][]>();

function nomesDe(produtos: readonly { nome: string }[]): readonly string[][] {
  const ja = lidos.get(produtos);
  if (ja) return ja;
  const nomes = produtos.map(({ nome }) => palavrasQueNomeiam(nome));
  lidos.set(produtos, nomes);
  return nomes;
}

/** The products that share a word of their name with a conversation. */
export function deQueSeFala<T extends { nome: string }>(produtos: readonly T[], conversa: string): T[] {
  const faladas = new Set(palavrasQueNomeiam(conversa));
  const nomes = nomesDe(produtos);
  return produtos.filter((_, lugar) => nomes[lugar]?.some((palavra) => faladas.has(palavra)));
}
