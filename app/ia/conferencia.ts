import { valoresNoTexto } from '../lingua/dinheiro.ts';
import { semAcentos } from '../lingua/frases.ts';
import { nomeiaATecnologia } from '../lingua/tecnologia.ts';

/** What a text of the AI may name. */
interface OQueVale {
  /** In cents. */
  valores: ReadonlySet<number>;
  links: readonly string[];
}

/**
 * Whether a text that the AI wrote may be sent in the name of the shop. It names money and links that the shop's own
 * data hold, and never what it is made of.
 */
export function podeSair(texto: string, { valores, links }: OQueVale): boolean {
  return (
    texto.trim() !== '' &&
    !DESCONTO.test(semAcentos(texto)) &&
    valoresNoTexto(texto).every((valor) => valor !== null && valores.has(valor)) &&
    linksNoTexto(texto).every((link) => links.some((nosso) => semEnfeite(nosso) === link)) &&
    !nomeiaATecnologia(texto)
  );
}

const DESCONTO = /\d\s*% (?:de )?(?:desconto|off)\b|\bdesconto de \d/;

/** What a phone turns into a link, with "https://" or without it. */
const LINK =
  /(?:https?:\/\/|www\.)\S+|(?<![\w@.-])(?:[\w-]+\.)+(?:com|br|net|org|info|app|shop|store|link|site|online|page|bio|io|ly|me|gl|co|tv)\b(?:[/?#]\S*)?/gi;

export const linksNoTexto = (texto: string): string[] =>
  [...texto.matchAll(LINK)].map(([link]) => semEnfeite(link));

/** Of two ways to write one address there is one form. */
const semEnfeite = (link: string): string =>
  link
    .trim()
    .replace(/^https?:\/\//i, '')
    .replace(/[)\]}>.,;:!?*_~"'”»/]+$/, '');
