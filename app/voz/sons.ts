import { conjunto } from '../lingua/frases.ts';
import { PRATELEIRAS } from '../produtos/marcasDoCatalogo.ts';
import { abrirJuiz } from '../produtos/procura/julgar.ts';
import { lidoUmaVez, palavrasDe, palavrasDoCadastro } from './cadastro.ts';

/** The same word or one letter away from it. */
function aUmaLetra(a: string, b: string): boolean {
  if (Math.abs(a.length - b.length) > 1) return false;
  let igual = 0;
  while (igual < a.length && a[igual] === b[igual]) igual++;
  const restoDe = (palavra: string, outra: string) =>
    palavra.slice(palavra.length >= outra.length ? igual + 1 : igual);
  return a === b || restoDe(a, b) === restoDe(b, a);
}

/** Short words are too close to each other to be taken for one another. */
export const parecido = (a: string, b: string): boolean => a.length >= 5 && aUmaLetra(a, b);

/** How a word sounds: "escol" and "Skol" are one. */
const som = (palavra: string): string =>
  palavra
    .replace(/^e(?=s[bcdfgklmnpqtv])/, '')
    .replace(/qu|ck|c(?=[aou])/g, 'k')
    .replace(/ph/g, 'f')
    .replace(/w/g, 'v')
    .replace(/y/g, 'i')
    .replace(/h/g, '')
    .replace(/m$/, 'n')
    .replace(/(.)\1+/g, '$1');

/** "Scall" and "Skol": the same consonants, with a vowel at the same places. */
const esqueleto = (palavra: string): string => som(palavra).replace(/[aeiou]/g, '*');

/** Looser: "rainequem" and "Heineken" are one. Good enough to ask, never to sell. */
const chaveDeSom = (palavra: string): string =>
  palavra
    .replace(/^h(?=[aeiou])/, 'r')
    .replace(/ph/g, 'f')
    .replace(/qu|ck|c(?=[aou])/g, 'k')
    .replace(/c(?=[ei])/g, 's')
    .replace(/w/g, 'v')
    .replace(/h/g, '')
    .replace(/m$/, 'n')
    .replace(/[aeiouy]/g, '')
    .replace(/(.)\1+/g, '$1');

export const soaParecido = (falada: string, doCadastro: string): boolean =>
  soaComo(falada, chaveDeSom(falada), doCadastro, chaveDeSom(doCadastro));

function soaComo(falada: string, a: string, doCadastro: string, b: string): boolean {
  if (parecido(falada, doCadastro)) return true;
  // A little word stuck to it: "dialho".
  const sobra = falada.length - doCadastro.length;
  if (doCadastro.length >= 4 && sobra <= 2 && falada.endsWith(doCadastro)) return true;
  return b.length >= 2 && (a === b || (a.length >= 4 && b.length >= 4 && aUmaLetra(a, b)));
}

const LETRAS = 3;
const temAlgarismo = (palavra: string): boolean => /\d/.test(palavra);
const EMBALAGEM = conjunto('lata latas garrafa garrafas gelada gelado caixa pacote');

/** "Balas" is heard well where the shop writes "BALA". */
const ehDoCadastro = (palavra: string, doCadastro: ReadonlySet<string>): boolean =>
  palavra.length < LETRAS ||
  temAlgarismo(palavra) ||
  [palavra, `${palavra}s`, palavra.replace(/s$/, '')].some((uma) => doCadastro.has(uma));

/** The words of product names by how they sound; null where two sound the same. */
const porSom = lidoUmaVez((catalogo) => {
  const sons = new Map<string, string | null>();
  const esqueletos = new Map<string, string | null>();
  const guardar = (mapa: Map<string, string | null>, chave: string, palavra: string) =>
    mapa.set(chave, mapa.has(chave) ? null : palavra);
  for (const palavra of palavrasDoCadastro(catalogo)) {
    if (palavra.length < LETRAS || temAlgarismo(palavra)) continue;
    guardar(sons, som(palavra), palavra);
    const ossos = esqueleto(palavra);
    if (ossos.replaceAll('*', '').length >= 3) guardar(esqueletos, ossos, palavra);
  }
  return { sons, esqueletos };
});

/** A name in the shop's own spelling, where a heard word can be one word of the register alone. */
export function comOsNomesDoCaixa(termo: string, catalogo: readonly { nome: string }[]): string {
  const doCadastro = palavrasDoCadastro(catalogo);
  const { sons, esqueletos } = porSom(catalogo);
  return palavrasDe(termo)
    .map((palavra) =>
      ehDoCadastro(palavra, doCadastro)
        ? palavra
        : (sons.get(som(palavra)) ?? esqueletos.get(esqueleto(palavra)) ?? palavra),
    )
    .join(' ');
}

/** What a stranger's word is compared with: every brand of the shop, also those of two words. */
const marcasComChave = lidoUmaVez((catalogo) => {
  const marcas = new Set(
    [...palavrasDoCadastro(catalogo)].filter(
      (palavra) =>
        palavra.length >= LETRAS &&
        !temAlgarismo(palavra) &&
        !PRATELEIRAS.has(palavra) &&
        !EMBALAGEM.has(palavra),
    ),
  );
  return [...marcas].map((marca) => ({ marca, chave: chaveDeSom(marca) }));
});

/** Guesses the brands behind unknown words; null where there is none, or more than one. Whoever sells by it asks first. */
export function corrigirPeloSom(termo: string, catalogo: readonly { nome: string }[]): string | null {
  const doCadastro = palavrasDoCadastro(catalogo);
  let corrigiu = false;
  const ditas = palavrasDe(termo);
  // "Hamster" may be an Amstel, and "protetor solar", where neither word is sold, is no cream of Salon Line.
  const outraCoisa = ditas.length > 1 && !ditas.some((palavra) => ehDoCadastro(palavra, doCadastro));
  const palavras = ditas.map((palavra) => {
    if (ehDoCadastro(palavra, doCadastro)) return palavra;
    if (outraCoisa && abrirJuiz().dicionario.conhece(palavra)) return palavra;
    const dita = chaveDeSom(palavra);
    const [achada, outra] = marcasComChave(catalogo).filter(({ marca, chave }) =>
      soaComo(palavra, dita, marca, chave),
    );
    if (!achada || outra) return palavra;
    corrigiu = true;
    return achada.marca;
  });
  return corrigiu ? palavras.join(' ') : null;
}
