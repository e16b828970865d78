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
