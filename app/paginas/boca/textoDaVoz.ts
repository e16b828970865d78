/** Tokens in one stretch of a voice note. */
const PEDACOS_POR_TRECHO = 50;

const PALAVRAS_DE_UM_TEXTO_CURTO = 4;

interface PreparedText {
  texto: string;
  /** How many frames the voice goes on after it believes that it has ended: short texts are cut off most easily. */
  depoisDoFim: number;
}

/** The form in which the voice reads best; null when nothing in it can be said. */
export function prepararTexto(escrito: string): PreparedText | null {
  const texto = escrito
    .replace(/["“”„«»()[\]]/g, '')
    .replace(/[‘’]/g, "'")
    .replace(/\s+/g, ' ')
    .trim()
    .replace(/([.!?…])\s*[,;:]/g, '$1');
  if (!/[\p{L}\p{N}]/u.test(texto)) return null;
  return {
    texto: comPonto(texto.charAt(0).toUpperCase() + texto.slice(1)),
    depoisDoFim: texto.split(' ').length <= PALAVRAS_DE_UM_TEXTO_CURTO ? 5 : 3,
  };
}

function comPonto(texto: string): string {
  const dito = texto.replace(/[' ]+$/, '');
  const fecho = texto.slice(dito.length).trim();
  if (/[.!?…]$/.test(dito)) return texto;
  const semVirgula = dito.replace(/[,;:\-–— ]+$/, '');
  return semVirgula === dito ? `${texto}.` : `${semVirgula}.${fecho}`;
}

/** The text in stretches of at most `teto` tokens, as far as its sentences and commas allow it. */
export function trechos(
  texto: string,
  contar: (texto: string) => number,
  teto = PEDACOS_POR_TRECHO,
): string[] {
  const pedacos = texto
    .split(/(?<=[.!?…])\s+/)
    .flatMap((frase) => (contar(frase) <= teto ? [frase] : frase.split(/(?<=[,;:])\s+/)));
  const juntos: string[] = [];
  for (const pedaco of pedacos) {
    const maior = [...juntos.slice(-1), pedaco].join(' ');
    if (juntos.length > 0 && contar(maior) <= teto) juntos.splice(-1, 1, maior);
    else juntos.push(pedaco);
  }
  return juntos;
}
