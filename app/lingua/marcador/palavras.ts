import { ABREVIADAS } from './abreviadas.ts';

/** One word of a message, and where it stands in the text. */
interface Palavra {
  /** Lower case without accents, habits of typing written out. "É" is "eh", so that it is told from "e". */
  normal: string;
  de: number;
  ate: number;
}

/** Money, hours, sizes and counts are one word each; so is a line's end, a mark and a picture. */
const PECAS =
  /r\$|\d+(?:[.,:/]\d+)*(?:[ºª°]|\p{L}{1,2}(?!\p{L})|(?:kgs|lts|und|unid)(?!\p{L}))?|[csp]\/(?=\s|\p{L})|\p{L}+|\n|[^\s\p{L}\d\p{M}\p{Emoji_Modifier}\p{Cf}]/giu;

const semAcentos = (texto: string): string =>
  texto
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]+/g, '');

/** "Oiiii" and "nãooo" are drawn out, "carro", "coop" and the mortar "ACIII" are not. */
const semEsticar = (palavra: string): string =>
  /^(?:ac)?iii$/i.test(palavra) ? palavra : palavra.replace(/(\p{L})\1{2,}/gu, '$1');

function normalDe(escrita: string): string {
  if (/^é$/i.test(escrita)) return 'eh';
  const simples = semEsticar(semAcentos(escrita));
  return ABREVIADAS.get(simples) ?? simples;
}

/** For a text whose accents are composed, so that the places are those of the text. */
export function separarPalavras(texto: string): Palavra[] {
  const palavras: Palavra[] = [];
  for (const { 0: escrita, index } of texto.matchAll(PECAS)) {
    const ate = index + escrita.length;
    // "Coca-cola" is two words and no dash.
    if (escrita === '-' && palavras.at(-1)?.ate === index && /^\p{L}/u.test(texto.slice(ate))) continue;
    palavras.push({ normal: escrita === '\n' ? '⏎' : normalDe(escrita), de: index, ate });
  }
  return palavras;
}

/** Its pieces, by which a word never met is like others: "camisetinha", "salgadinhos", "entreguem". */
export function letrasDe(palavra: string): string[] {
  if (!/^[a-z]{2}/.test(palavra)) return [];
  const inteira = `<${palavra}>`;
  return [3, 4].flatMap((tamanho) =>
    Array.from(
      { length: Math.max(0, inteira.length - tamanho + 1) },
      (_, i) => `n=${inteira.slice(i, i + tamanho)}`,
    ),
  );
}
