/** A sentence that a shop has written of itself, and the title above it. */
export interface Linha {
  titulo: string;
  texto: string;
}

const FIM_DA_FRASE = /(?<=[.!?;])\s+|\n+/g;

/** "Av. Brasil", "seg. a sex.": no sentence ends there. */
const ABREVIADA =
  /(?:^|[\s(])(?:av|r|dr|dra|sr|sra|st|sto|sta|tel|est|rod|pç|pça|n|nº|seg|ter|qua|qui|sex|s[aá]b|dom|m[ií]n|m[aá]x|aprox|obs|ref)\.$/i;

/** What a shop has written under a title, sentence by sentence, each to the letter. */
export function linhasDe(titulo: string, escrito: string): Linha[] {
  const linhas: Linha[] = [];
  let de = 0;
  const cortar = (ate: number, depois: number) => {
    const texto = escrito.slice(de, ate).trim();
    if (ABREVIADA.test(texto) && ate < escrito.length) return;
    if (/[\p{L}\d]/u.test(texto)) linhas.push({ titulo, texto });
    de = depois;
  };
  for (const { 0: vao, index } of escrito.matchAll(FIM_DA_FRASE)) cortar(index, index + vao.length);
  cortar(escrito.length, escrito.length);
  return linhas;
}
