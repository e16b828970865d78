/*
 * Finds the lines of a sale that a spoken thing means, trying the exact name, then a search among
 * the lines, then size or price words, then a place in the list. The first way that fits decides,
 * and an empty list means that none did.
 */
import type { Coisa } from '../../../lingua/leitura.ts';
import { escolher } from '../../../produtos/lerPedido/escolher.ts';
import { abrirProcura } from '../../../produtos/procura/procura.ts';
import type { LinhaDaVenda } from './venda.ts';

/** The lines that are called so, or stand at a place: "a última". */
export function linhasDitas(coisa: Coisa, linhas: readonly LinhaDaVenda[]): LinhaDaVenda[] {
  // "AGUA 20L" said in full must not bring in "AGUA 20L PREMIUM" too.
  const exata = linhas.filter(({ nome }) => nome === coisa.termo);
  if (exata.length > 0) return exata;
  const procurar = abrirProcura(linhas);
  const { como, achados } = procurar(coisa.termo);
  if (como !== 'nada') return [...achados];
  // "Tira o menor", "a mais fina".
  if (/\b(?:mais|menor|maior)\b/.test(coisa.termo)) return [...procurar.entre(coisa.termo, linhas).achados];
  const ofertas = linhas.map(({ id, nome }) => ({ produto: id, nome, preco: 0 }));
  const [escolhida] = /^(?:ultim|primeir|segund|terceir)/.test(coisa.termo)
    ? (escolher(coisa, ofertas) ?? [])
    : [];
  // With nothing chosen the id is compared with undefined, so no line matches.
  return linhas.filter(({ id }) => id === escolhida?.produto);
}
