import type { AiConversationInput } from '../../../whatsapp/robo/ia/tipos.ts';
import { numerosDe } from './numeros.ts';
import { ehVazia, NEGA } from './vazias.ts';

/** What the shop and a model call by different words. */
const IGUAIS: readonly string[] = [
  'entreg envi mand lev frete despach post',
  'troc',
  'compr pedi encomend',
  'gratis gratu graca cortes',
  'garant',
  'etiqu',
  'nota cupom',
  'demor lev praz temp media minut',
  'atend funcion abert abrim',
  'fic local estam ender',
  'fech final conclu',
  'calcul aparec mostr',
  'agend marc horar',
  'lig cham telef contat',
  'chave pix',
  'retir busc peg',
  'prepar pront produ',
  'antec',
  'vend compr',
];

const raizes = new Map(IGUAIS.flatMap((linha, i) => linha.split(' ').map((uma) => [uma, i] as const)));

const INTEIRAS: Record<string, string> = {
  av: 'avenida',
  r: 'rua',
  pca: 'praca',
  sta: 'santa',
  sto: 'santo',
  jd: 'jardim',
  vl: 'vila',
};

/** "Jd Europa" is the Jardim Europa. */
export const porInteiro = (palavras: readonly string[]): string[] =>
  palavras.map((uma) => INTEIRAS[uma] ?? uma);

function raizDe(curta: string): string {
  const palavra = INTEIRAS[curta] ?? curta;
  for (const [raiz, qual] of raizes)
    if (palavra.startsWith(raiz) && palavra.length <= raiz.length + 6) return `#${qual}`;
  return palavra.length >= 6 ? palavra.slice(0, 5) : palavra.replace(/(?:[aeo]s?|s)$/, '');
}

/** All that she can have read of the shop: its texts, its answers of this chat, and what its robot would say now. */
export const ditosDaLoja = ({ textosDaLoja, respostaDoRobo, anteriores }: AiConversationInput): string[] => [
  ...textosDaLoja,
  respostaDoRobo,
  ...anteriores.flatMap(({ minha, texto }) => (minha ? texto : [])),
];

/** A sentence of the shop's own. */
export interface Escrito {
  raizes: ReadonlySet<string>;
  nega: boolean;
  /** Which of its texts it stands in. */
  texto: number;
}

/**
 * "Vem do nosso sítio, sem veneno": a sentence, and each of its pieces, of which one may say no. "O café até as 19h; a
 * livraria, até as 21h" are two sentences.
 */
export function escritosEm(
  palavras: readonly string[],
  { titulo, texto }: { titulo: readonly string[]; texto: number },
): Escrito[] {
  return separar(palavras, /^;$/)
    .flatMap((frase) => {
      const partes = emPartes(frase);
      return partes.length > 1 ? [frase, ...partes] : [frase];
    })
    .map((uma) => ({
      raizes: new Set([...conteudo(uma), ...conteudo(titulo)]),
      nega: uma.some((palavra) => NEGA.test(palavra)),
      texto,
    }));
}

export function conteudo(palavras: readonly string[]): string[] {
  const numeros = numerosDe(palavras);
  return palavras.flatMap((uma, i) => numeros.get(i) ?? (ehVazia(uma) ? [] : raizDe(uma)));
}

const QUASE_TUDO = 0.6;

/** Whether one sentence of the shop's own says what these words say, or one for each of their pieces. */
export function dizOMesmo(palavras: readonly string[], daLoja: readonly Escrito[]): boolean {
  if (conteudo(palavras).length === 0 || quemDiz(palavras, daLoja)) return true;
  const partes = emPartes(palavras);
  return partes.length > 1 && partes.every((uma) => quemDiz(uma, daLoja));
}

/** Whether one sentence of the shop's own has every word of these. */
export const dizTudo = (palavras: readonly string[], daLoja: readonly Escrito[]): boolean => {
  const ditas = conteudo(palavras);
  const nega = palavras.some((uma) => NEGA.test(uma));
  return (
    ditas.length > 0 &&
    daLoja.some((frase) => frase.nega === nega && ditas.every((uma) => frase.raizes.has(uma)))
  );
};

const emPartes = (palavras: readonly string[]): string[][] => separar(palavras, /^[,;:]$/);

/** The pieces between some signs, as far as they say anything. */
function separar(palavras: readonly string[], sinal: RegExp): string[][] {
  const partes: string[][] = [[]];
  for (const palavra of palavras) {
    if (sinal.test(palavra)) partes.push([]);
    else partes.at(-1)?.push(palavra);
  }
  return partes.filter((uma) => conteudo(uma).length > 0);
}

/**
 * The sentence that says so: all their numbers, most of their words, and none that the shop writes only elsewhere. "A
 * barba é com hora marcada" is no rule about the haircut.
 */
export function quemDiz(palavras: readonly string[], daLoja: readonly Escrito[]): Escrito | undefined {
  const ditas = conteudo(palavras);
  const nega = palavras.some((uma) => NEGA.test(uma));
  const alheias = ditas.filter((uma) => daLoja.some(({ raizes }) => raizes.has(uma)));
  return daLoja.find(
    (frase) =>
      frase.nega === nega &&
      ditas.every((uma) => !/^\d/.test(uma) || frase.raizes.has(uma)) &&
      alheias.every((uma) => frase.raizes.has(uma)) &&
      alheias.length >= ditas.length * QUASE_TUDO,
  );
}
