/** What a word is inside its act. */
type Papel = 'quantia' | 'coisa' | 'jeito' | 'valor' | 'resto';

/**
 * The label of a word: the act that it belongs to, and its part in it. `+` begins another thing, so that "coca
 * guaraná" are two.
 */
export interface Rotulo {
  ato: string;
  papel: Papel;
  comeca: boolean;
}

const LETRA: Record<string, Papel> = { q: 'quantia', p: 'coisa', n: 'jeito', v: 'valor' };

/** "quer:p+" as it stands in a model. */
export function lerRotulo(escrito: string): Rotulo {
  const [ato = '', parte = ''] = escrito.split(':');
  return { ato, papel: LETRA[parte[0] ?? ''] ?? 'resto', comeca: parte.endsWith('+') };
}

/** Nothing goes on that has not begun. */
export function podeSeguir(antes: string | null, depois: string): boolean {
  if (!depois.endsWith(':p')) return true;
  return antes === depois || antes === `${depois}+`;
}
