import type { InboxMessage } from './tipos.ts';

/** Nobody reads, thinks and types faster. */
const MS_DE_UMA_PESSOA = 10_000;

/**
 * Whether a person wrote this message of the shop, which came from its phone or from another computer. Phones greet
 * customers by themselves and another computer's robot answers them, and both do so at once.
 */
export function escritaPorGente(conversa: readonly InboxMessage[], { quando }: InboxMessage): boolean {
  const dela = conversa.findLast(({ minha }) => !minha);
  return !dela || quando - dela.quando >= MS_DE_UMA_PESSOA;
}
