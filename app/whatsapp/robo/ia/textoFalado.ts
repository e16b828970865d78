import { nomesFalados } from '../../../base/nomesFalados.ts';

const LETRAS_NO_MAXIMO = 450;

const LINK = /\b(?:https?:\/\/|www\.)\S*/gi;
const TEM_EMAIL = /[^\s@]@[^\s@]+\.[^\s@]/;
const OPCAO = /^\s*\*?\d+\.\*?\s/;
const ITEM = /^\s*[•·]/;
const COMO_RESPONDER = /^\s*responda com o/i;
const ENFEITES = /[\p{Extended_Pictographic}\p{Regional_Indicator}*_~`]|\u200d|\ufe0f|\u20e3/gu;

const NA_LINHA: readonly [RegExp, string][] = [
  [/\s+/g, ' '],
  [/^ ?[•·–—>-]+ ?/, ''],
  [/^ ?total ?: ?/i, 'O total ficou '],
  [/ ?[–—] ?/g, ', '],
  [/ ?[:;,](?: ?[:;,])+/g, ','],
  [/[ :;,]+$/, ''],
];

/**
 * A written answer as it is spoken; null for one that only the eye can take in. Its figures stay: whoever speaks them
 * knows how.
 */
export function textoParaFalar(texto: string): string | null {
  const resumido = nomesFalados(semListas(texto));
  const semEnderecos = resumido
    .replace(LINK, ' ')
    .replace(/\S+/g, (palavra) => (TEM_EMAIL.test(palavra) ? ' ' : palavra));
  const linhas = semEnderecos
    .replace(ENFEITES, '')
    .split(/[\r\n]+/)
    .map((linha) => trocar(linha, NA_LINHA).trim())
    .filter((linha) => /[\p{L}\p{N}]/u.test(linha))
    .map((linha) => (/[.!?…]$/.test(linha) ? linha : `${linha}.`));
  if (linhas.length === 0) return null;
  if (semEnderecos !== resumido) linhas.push('Te mandei por escrito também.');
  const falado = linhas.join(' ');
  return falado.length <= LETRAS_NO_MAXIMO ? falado : null;
}

/** It holds something to be looked at again, such as a price: it also goes in writing. */
export function precisaDoTexto(texto: string): boolean {
  return (
    texto.search(LINK) >= 0 ||
    TEM_EMAIL.test(texto) ||
    /R\$\s*\d/.test(texto) ||
    /\d{5}|\d{3}[.\s-]?\d{3}[.\s-]?\d{3}/.test(texto) ||
    texto.split('\n').filter((linha) => linha.trim()).length >= 3
  );
}

/** Nobody remembers a list that is read out: it is named, and stands in the written answer. */
function semListas(texto: string): string {
  const linhas = texto.split('\n');
  const semOpcoes = resumir(
    linhas,
    OPCAO,
    2,
    () => 'As opções estão aqui por escrito, é só responder com o número.',
  );
  const semInstrucao =
    semOpcoes === linhas
      ? linhas
      : semOpcoes.filter((linha) => !COMO_RESPONDER.test(linha.replace(/[*_]/g, '')));
  return resumir(semInstrucao, ITEM, 3, (quantos) => `São ${quantos} itens, estão aqui por escrito.`).join(
    '\n',
  );
}

/** One sentence where the list began; a short list stays as it is. */
function resumir(linhas: string[], daLista: RegExp, aPartirDe: number, frase: (quantos: number) => string) {
  const lugares = linhas.flatMap((linha, lugar) => (daLista.test(linha) ? lugar : []));
  if (lugares.length < aPartirDe) return linhas;
  return linhas.flatMap((linha, lugar) => {
    if (lugar === lugares[0]) return frase(lugares.length);
    return lugares.includes(lugar) ? [] : linha;
  });
}

const trocar = (texto: string, trocas: readonly (readonly [RegExp, string])[]): string =>
  trocas.reduce((atual, [de, para]) => atual.replace(de, para), texto);
