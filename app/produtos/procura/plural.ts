const PLURAIS = [
  // "Açaís" and "sundaes" only have an "s" more, and of "barris" one is a "barril".
  [/(?<=^(?:acai|bonsai|caqui|sundae|esqui|pai|mae|boi|rei))s$/, ''],
  [/(?<=^(?:barr|fun|ref|pern|perf|cant|quadr))is$/, 'il'],
  [/(?:ae|oe|ao)s$/, 'ao'],
  [/(?<=[aeou])is$/, 'l'],
  [/ns$/, 'm'],
  [/(?<=[rz]|es)es$/, ''],
  // "PASS" and "CLASS" are words cut short, and no plurals.
  [/(?<!s)s$/, ''],
] as const;

/** "Gás" is none. */
const CURTOS = new Set(['las', 'pas', 'pes', 'cds', 'lps', 'tvs']);
/** "PRES" is short for a gift or for ham, "ADES" for no vitamins, "SALS" for sausages and "SENS" for a sensor. */
const ENCURTADAS =
  /^(?:(?:im|ex|a)?pres|..ls|ades|cons|mens|sens|tens|trans|(?:com|dis|sus)pens|condens|e(?:xp|sp)ans)$/;

/** "Pães" is "pão". Made for comparing: both sides go through it. */
export function noSingular(palavra: string): string {
  if (CURTOS.has(palavra)) return palavra.slice(0, -1);
  if (palavra.length < 4 || /\d/.test(palavra) || ENCURTADAS.test(palavra)) return palavra;
  const [plural, singular = ''] = PLURAIS.find(([forma]) => forma.test(palavra)) ?? [];
  return plural ? palavra.replace(plural, singular) : palavra;
}

/** With an "a" at the end they are other things: "moranga" is a pumpkin, and ink no red wine. */
const OUTRAS_COM_A = new Set(
  'tinto morango prato porto bolso banco casco ponto manto areio cacho barro pasto'.split(' '),
);

/** "Moído" and "moída" are one; "bolo" and "bola" are two. */
export function raizDe(palavra: string): string {
  const singular = noSingular(palavra);
  return singular.length >= 5 && !OUTRAS_COM_A.has(singular) ? singular.replace(/(?<!a)[ao]$/, '') : singular;
}
