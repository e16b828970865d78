/** The words of some products, ready for comparison with what a customer wrote. */
interface Vocabulario {
  tem(palavra: string): boolean;
  comecadasPor(letras: string): string[];
  /** Those that a few typing errors turn into the word; `erros` tells how many, by the length of the other word. */
  parecidasCom(palavra: string, erros: (letras: number) => number): string[];
  /** Those that are said alike: "scol" for "skol". */
  comOSomDe(palavra: string): string[];
}

export function criarVocabulario(palavras: Iterable<string>): Vocabulario {
  const todas = new Set(palavras);
  const emOrdem = [...todas].sort();
  // Both made at the first question with an error in it.
  let porTamanho: Map<number, Escrita[]> | undefined;
  let porSom: Map<string, string[]> | undefined;

  return {
    tem: (palavra) => todas.has(palavra),

    comecadasPor(letras) {
      const inicio = lugarDe(emOrdem, letras);
      let fim = inicio;
      while (emOrdem[fim]?.startsWith(letras)) fim++;
      return emOrdem.slice(inicio, fim);
    },

    parecidasCom(palavra, erros) {
      if (/\d/.test(palavra)) return [];
      porTamanho ??= Map.groupBy(escritasDe(emOrdem), (outra) => outra.palavra.length);
      const achadas: string[] = [];
      const letras = letrasDe(palavra);
      for (const [tamanho, doTamanho] of porTamanho) {
        const cabem = erros(tamanho);
        if (Math.abs(tamanho - palavra.length) > cabem) continue;
        // A loop, because thousands of words pass here while a customer waits: `filter` takes six times as long.
        for (const outra of doTamanho) {
          if (!noMaximo(cabem, letras & ~outra.letras) || !noMaximo(cabem, outra.letras & ~letras)) continue;
          if (bastam(cabem, palavra, outra.palavra)) achadas.push(outra.palavra);
        }
      }
      return achadas;
    },

    comOSomDe(palavra) {
      porSom ??= Map.groupBy(emOrdem, som);
      return porSom.get(som(palavra)) ?? [];
    },
  };
}

interface Escrita {
  palavra: string;
  letras: number;
}

/** Sizes are left out: "350ml" is never "250ml" with an error. */
const escritasDe = (palavras: readonly string[]): Escrita[] =>
  palavras
    .filter((palavra) => !/\d/.test(palavra))
    .map((palavra) => ({ palavra, letras: letrasDe(palavra) }));

/** Where a beginning stands, or would stand, in alphabetical order. */
function lugarDe(emOrdem: readonly string[], letras: string): number {
  let inicio = 0;
  let fim = emOrdem.length;
  while (inicio < fim) {
    const meio = (inicio + fim) >> 1;
    if ((emOrdem[meio] ?? '') < letras) inicio = meio + 1;
    else fim = meio;
  }
  return inicio;
}

/** The letters that a word has, a bit for each. Most pairs differ in more of them than a few errors can explain. */
function letrasDe(palavra: string): number {
  let letras = 0;
  for (let i = 0; i < palavra.length; i++) letras |= 1 << (palavra.charCodeAt(i) - 97);
  return letras;
}

function noMaximo(quantos: number, bits: number): boolean {
  let restam = bits;
  for (let i = 0; i < quantos && restam !== 0; i++) restam &= restam - 1;
  return restam === 0;
}

/**
 * So many letters added, dropped or replaced make one word of the other. Two words soon differ too much, so trying the
 * three ways on from each difference costs less than a whole table of distances.
 */
function bastam(erros: number, a: string, b: string, i = 0, j = 0): boolean {
  let emA = i;
  let emB = j;
  while (emA < a.length && a.charCodeAt(emA) === b.charCodeAt(emB)) {
    emA++;
    emB++;
  }
  const restaA = a.length - emA;
  const restaB = b.length - emB;
  if (Math.abs(restaA - restaB) > erros) return false;
  if (restaA === 0 || restaB === 0) return true;
  return (
    erros > 0 &&
    (bastam(erros - 1, a, b, emA + 1, emB + 1) ||
      bastam(erros - 1, a, b, emA + 1, emB) ||
      bastam(erros - 1, a, b, emA, emB + 1))
  );
}

/** How a word sounds in Portuguese, for comparing only. */
const som = (palavra: string): string =>
  palavra
    .replace(/ph/g, 'f')
    .replace(/[cs]h/g, 'x')
    .replace(/qu(?=[ei])|c(?![ei])|q/g, 'k')
    .replace(/ks/g, 'x')
    .replace(/[cz]/g, 's')
    .replace(/w/g, 'v')
    .replace(/h/g, '')
    .replace(/(.)\1+/g, '$1');
