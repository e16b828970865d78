const PLURAIS = [
  [/(?:ae|oe|ao)s$/, 'ao'],
  [/(?<=[aeou])is$/, 'l'],
  [/ns$/, 'm'],
  [/(?<=[rz]|es)es$/, ''],
  [/s$/, ''],
] as const;

/** "Pães" is "pão". Made for comparing: both sides go through it. */
export function noSingular(palavra: string): string {
  if (palavra.length < 4 || /\d/.test(palavra)) return palavra;
  const [plural, singular = ''] = PLURAIS.find(([forma]) => forma.test(palavra)) ?? [];
  return plural ? palavra.replace(plural, singular) : palavra;
}

/** "Moído" and "moída" are one; "bolo" and "bola" are two. */
export function raizDe(palavra: string): string {
  const singular = noSingular(palavra);
  return singular.length >= 5 ? singular.replace(/(?<!a)[ao]$/, '') : singular;
}
