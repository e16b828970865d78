const PLURAIS = [
  [/(?:ae|oe|ao)s$/, 'ao'],
  [/(?<=[aeou])is$/, 'l'],
  [/ns$/, 'm'],
  [/(?<=[rz]|es)es$/, ''],
  [/s$/, ''],
] as const;

/** "Gás" is none. */
const CURTOS = new Set(['las', 'pas', 'pes']);

/** "Pães" is "pão". Made for comparing: both sides go through it. */
export function noSingular(palavra: string): string {
  if (CURTOS.has(palavra)) return palavra.slice(0, -1);
  if (palavra.length < 4 || /\d/.test(palavra)) return palavra;
  const [plural, singular = ''] = PLURAIS.find(([forma]) => forma.test(palavra)) ?? [];
  return plural ? palavra.replace(plural, singular) : palavra;
}

/** "Moído" and "moída" are one; "bolo" and "bola" are two. */
export function raizDe(palavra: string): string {
  const singular = noSingular(palavra);
  return singular.length >= 5 ? singular.replace(/(?<!a)[ao]$/, '') : singular;
}
