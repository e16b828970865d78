import type { Conversation, InboxMessage } from '../conversas.ts';
import type { MensagemCrua } from './cliente.ts';

/** A message as the robot gets it: under the key of its conversation, with the instant at which it was filed. */
export type MensagemQueChegou = InboxMessage & { chegouEm: number };

/**
 * What is done by itself about whatever arrives. None of it is waited for, and a failure costs nothing but itself.
 */
export interface Atendimento {
  /** Every message before anything else sees it: the only one that sees those of groups. */
  lerPrecoDeGrupo(crua: MensagemCrua): unknown;
  /** Puts the customer who wrote into the store's contact book. */
  salvarContato(conversa: Conversation): unknown;
  /** True when the text carries a sign-in code of the store's site: such a message asks nothing of the robot. */
  confirmarLogin(mensagem: MensagemQueChegou): boolean;
  /** The shop's own messages, written on its phone, come here too. */
  atenderEmOrdem(mensagem: MensagemQueChegou): unknown;
  /** The connection is open, under this number. */
  aoLigar(meuNumero: string | null): unknown;
}

/** Nobody decides anything: people answer by hand. */
export const NINGUEM_ATENDE: Atendimento = {
  lerPrecoDeGrupo() {},
  salvarContato() {},
  confirmarLogin: () => false,
  atenderEmOrdem() {},
  aoLigar() {},
};

export function emSegundoPlano(trabalho: () => unknown): void {
  // Started within the promise, so that an immediate failure ends here too.
  new Promise((resolve) => resolve(trabalho())).catch(() => {});
}
