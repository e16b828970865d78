import type { Matriz } from '../../../../lingua/pesos.ts';
import { nova } from './matrizes.ts';
import type { Palavra } from './palavras.ts';
import type { Dita } from './passagens.ts';

const outroNumero = (uma: Palavra, outra: Palavra): boolean =>
  uma.numero !== '' && outra.numero !== '' && uma.unidade === outra.unidade && uma.numero !== outra.numero;

/** What two words may have in common, in the order in which the network has learnt it. */
const EM_COMUM: readonly ((uma: Palavra, outra: Palavra) => boolean)[] = [
  ({ raiz, vazia, numero }, outra) =>
    raiz === outra.raiz && !vazia && !outra.vazia && numero === '' && outra.numero === '',
  ({ grupos }, outra) => grupos.some((um) => outra.grupos.includes(um)),
  ({ parecidas }, outra) => parecidas.some((um) => outra.parecidas.includes(um)),
  ({ raiz, outras }, outra) => raiz !== outra.raiz && outras.some((um) => outra.outras.includes(um)),
  ({ numero }, outra) => numero !== '' && numero === outra.numero,
  (uma, outra) => outroNumero(uma, outra) && uma.valor < outra.valor,
  (uma, outra) => outroNumero(uma, outra) && uma.valor > outra.valor,
  ({ classe }, outra) => classe !== '' && classe === outra.classe,
];
/** An amount and what it is the sum of. */
const PARCELA = EM_COMUM.length;
const APOIAM = PARCELA + 1;
/** How far from each other words of the same text stand. */
const AO_LADO = [-1, 1, -2, 2];
const JUNTAS = APOIAM + AO_LADO.length;
export const RELACOES = JUNTAS + 1;

export interface Relacoes {
  /** One bit for each relation of a word of the conversation with any word, those of the shop last. */
  bits: Uint16Array;
  /** For each word of the conversation what it has in common with the shop's, then with her message. */
  apoiadas: Matriz;
  /** For each word of the shop what the answer has in common with it, then her message. */
  cobertas: Matriz;
}

export function relacoesEntre(
  daConversa: readonly Dita[],
  daLoja: readonly Dita[],
  parcelas: readonly (readonly [number, number])[],
): Relacoes {
  const todas = [...daConversa, ...daLoja];
  const n = todas.length;
  const bits = new Uint16Array(daConversa.length * n);
  const apoiadas = nova(daConversa.length, 2 * APOIAM);
  const cobertas = nova(daLoja.length, 2 * APOIAM);
  const marcar = (i: number, j: number, qual: number) => {
    bits[i * n + j] = (bits[i * n + j] ?? 0) | (1 << qual);
    const k = j - daConversa.length;
    if (qual >= APOIAM) return;
    if (k >= 0) {
      apoiadas.valores[i * apoiadas.colunas + qual] = 1;
      if (daConversa[i]?.onde === 'resposta') cobertas.valores[k * cobertas.colunas + qual] = 1;
      if (daConversa[i]?.onde === 'pergunta') cobertas.valores[k * cobertas.colunas + APOIAM + qual] = 1;
    } else if (todas[j]?.onde === 'pergunta') apoiadas.valores[i * apoiadas.colunas + APOIAM + qual] = 1;
  };
  for (const [i, { palavra, onde }] of daConversa.entries())
    for (const [j, outra] of todas.entries()) {
      for (const [qual, tem] of EM_COMUM.entries()) if (tem(palavra, outra.palavra)) marcar(i, j, qual);
      if (onde !== outra.onde) continue;
      marcar(i, j, JUNTAS);
      const distancia = AO_LADO.indexOf(j - i);
      if (distancia >= 0) marcar(i, j, APOIAM + distancia);
    }
  for (const [i, j] of parcelas) marcar(i, j, PARCELA);
  return { bits, apoiadas, cobertas };
}
