import { ehNumero } from '../../../lingua/desfechos/medidas.ts';
import { simplificar } from '../../../lingua/frases.ts';

/** What counts and measures, and names nothing. */
const CONTA =
  /^(?:mei[ao]|(?:duzia|quilo|kilo|grama|litro|metro|par|cento|hora|pacote|caixa|saco|lata|garrafa|fardo)s?)$/;
const LIGA = /^(?:d[eo]|com|pr[ao]|n[ao]|o)$/;
/** "Cano de vinte vinte", "número dois dois": a name in digits. */
const DIZ_QUAL = /^(?:de|numero|modelo|tamanho)$/;
const NO_MAXIMO = 4;

const ehContagem = (palavras: readonly string[]): boolean =>
  palavras.every((uma) => ehNumero(uma) || CONTA.test(uma)) && palavras[0] !== 'zero';

/** So many words from a place on are said once more right behind them. */
function repetidasEm(normais: readonly string[], lugar: number): number {
  for (let quantas = Math.min(NO_MAXIMO, Math.floor((normais.length - lugar) / 2)); quantas > 0; quantas--) {
    const uma = normais.slice(lugar, lugar + quantas);
    if (uma.every((palavra, i) => palavra !== '' && palavra === normais[lugar + quantas + i])) return quantas;
  }
  return 0;
}

function semAsQue(
  dita: string,
  sobra: (repetidas: readonly string[], antes: string, depois: string) => boolean,
): string {
  const palavras = dita.split(/\s+/).filter(Boolean);
  const normais = palavras.map(simplificar);
  for (let i = 0; i < normais.length; ) {
    const quantas = repetidasEm(normais, i);
    const vezes = [normais[i - 1] ?? '', normais[i + 2 * quantas] ?? ''] as const;
    if (quantas > 0 && sobra(normais.slice(i, i + quantas), ...vezes)) {
      palavras.splice(i, quantas);
      normais.splice(i, quantas);
    } else i++;
  }
  return palavras.join(' ');
}

/**
 * "Uma dúzia, uma dúzia de ovo", "e uma… uma máscara": who looks for a word says the count again, and wants no more of it.
 */
export const semContarDeNovo = (dita: string): string =>
  semAsQue(dita, (repetidas, antes, depois) =>
    repetidas.every((uma) => LIGA.test(uma))
      ? repetidas.length === 1
      : ehContagem(repetidas) &&
        depois !== '' &&
        !ehNumero(depois) &&
        !ehNumero(antes) &&
        !DIZ_QUAL.test(antes),
  );

/** "Um café, um café pilão" is perhaps one; null where nothing was said twice. */
export function semRepetir(dita: string): string | null {
  const uma = semAsQue(dita, (repetidas) => repetidas.some((palavra) => /^[a-z]{2}/.test(palavra)));
  return uma === dita.split(/\s+/).filter(Boolean).join(' ') ? null : uma;
}
