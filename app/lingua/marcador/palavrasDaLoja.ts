import { separarPalavras } from './palavras.ts';

/** What a message has in common with the names of things that a shop sells. */
export interface PalavrasDaLoja {
  /** For each word of a message: how it stands in those names. */
  olhar(palavras: readonly string[]): readonly NaLoja[];
}

export interface NaLoja {
  /** How many products have the word: none, one, a few, many. */
  quantos: 0 | 1 | 2 | 3;
  /** One of them begins with it. */
  comeca: boolean;
  /** How many words in a row, this one among them, stand together in one name. */
  seguidas: number;
}

const FORA: NaLoja = { quantos: 0, comeca: false, seguidas: 0 };

/** As it sounds and without its ending: "xis", "chis", "Skol", "scou", "esfihas", "esfirra". */
function raiz(palavra: string): string {
  if (/\d/.test(palavra)) return palavra.replace(/lts?$|litros?$/, 'l');
  const som = palavra
    .replace(/ch|sh/g, 'x')
    .replace(/qu(?=[ei])|[qk]|c(?![ei])/g, 'k')
    .replace(/c(?=[ei])|z|ss/g, 's')
    .replace(/ph/g, 'f')
    .replace(/w/g, 'v')
    .replace(/y/g, 'i')
    .replace(/h/g, '')
    .replace(/(.)\1/g, '$1')
    .replace(/l$/, 'u');
  if (som.length < 4) return som;
  return som
    .replace(/(?:o|a)es$|aos$/, 'ao')
    .replace(/(?<=[aeiou])is$/, 'u')
    .replace(/ns$/, 'm')
    .replace(/s$/, '')
    .replace(/[aeo]$/, '');
}

const LIGA = new Set(['de', 'do', 'da', 'com', 'e', 'ao', 'a', 'o', 'em', 'para', 'sem']);
const PALAVRAS_DE_UM_NOME = 7;

export function abrirPalavrasDaLoja(nomes: readonly string[]): PalavrasDaLoja {
  const lugares = new Map<string, Set<number>>();
  const primeiras = new Set<string>();
  for (const [lugar, nome] of nomes.entries()) {
    const raizes = separarPalavras(nome)
      .map(({ normal }) => normal)
      .filter((palavra) => /[a-z0-9]/.test(palavra) && !LIGA.has(palavra))
      .map(raiz);
    if (raizes[0]) primeiras.add(raizes[0]);
    for (const uma of raizes) {
      const ja = lugares.get(uma);
      if (ja) ja.add(lugar);
      else lugares.set(uma, new Set([lugar]));
    }
  }

  return {
    olhar(palavras) {
      const raizes = palavras.map((palavra) => (LIGA.has(palavra) ? null : raiz(palavra)));
      const seguidas = new Uint8Array(palavras.length);
      for (let i = 0; i < raizes.length; i++) {
        let comuns = lugares.get(raizes[i] ?? '');
        if (!comuns) continue;
        let conta = 1;
        let fim = i;
        for (let j = i + 1; j < Math.min(raizes.length, i + PALAVRAS_DE_UM_NOME); j++) {
          if (raizes[j] === null) continue;
          const tem = lugares.get(raizes[j] ?? '');
          const juntos: Set<number> | undefined = tem && new Set([...comuns].filter((um) => tem.has(um)));
          if (!juntos || juntos.size === 0) break;
          comuns = juntos;
          conta++;
          fim = j;
        }
        for (let j = i; j <= fim; j++) seguidas[j] = Math.max(seguidas[j] ?? 0, conta);
      }
      return raizes.map((uma, i): NaLoja => {
        const quantos = lugares.get(uma ?? '')?.size ?? 0;
        if (quantos === 0 && !seguidas[i]) return FORA;
        return {
          quantos: quantos > 4 ? 3 : quantos > 1 ? 2 : quantos === 1 ? 1 : 0,
          comeca: primeiras.has(uma ?? ''),
          seguidas: Math.min(seguidas[i] ?? 0, 4),
        };
      });
    },
  };
}
