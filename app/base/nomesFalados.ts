/** As products are written in a register, and as they are said. */
const NOS_NOMES: readonly [RegExp, string][] = [
  [inteira('(\\d+)x\\s+', 'i', ''), '$1 '],
  [inteira('CX\\s*(\\d+)\\s*UN', 'i'), 'caixa com $1'],
  [inteira('FD\\s*(\\d+)', 'i'), 'fardo com $1'],
  [inteira('CX', 'i'), 'caixa'],
  [inteira('PCT', 'i'), 'pacote'],
  [inteira('LN', 'i'), 'long neck'],
  [inteira('UN|UND|UNID', 'i'), ''],
];

/** A voice spells them letter by letter, which is right only where no vowel stands: CNPJ, TV. */
const EM_MAIUSCULAS = inteira('(?=[A-Z-]*[AEIOUÀ-ÖØ-Ú])[A-ZÀ-ÖØ-Ú]{2,}(?:-[A-ZÀ-ÖØ-Ú]{2,})*');

/** Products' names as a person says them. */
export const nomesFalados = (texto: string): string =>
  NOS_NOMES.reduce((atual, [escrito, falado]) => atual.replace(escrito, falado), texto).replace(
    EM_MAIUSCULAS,
    (palavra) => palavra.toLowerCase(),
  );

/** A whole word: no letter or figure touches it. */
function inteira(expressao: string, modo = '', fim = '(?![\\p{L}\\d_])'): RegExp {
  return new RegExp(`(?<![\\p{L}\\d_])(?:${expressao})${fim}`, `gu${modo}`);
}
