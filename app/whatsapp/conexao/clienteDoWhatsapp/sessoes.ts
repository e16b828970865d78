import { AsyncLocalStorage } from 'node:async_hooks';
import type { SignalKeyStoreWithTransaction, SignalRepositoryWithLIDStore } from 'baileys';
import { registroDe } from '../../../base/valores.ts';

/**
 * Whatever is started inside one of the library's transactions counts as a part of it, however late: an answer sent
 * then would use up keys without ever saving that they are spent, and the customer's phone could not open the next one.
 */
export const foraDaTransacao = AsyncLocalStorage.snapshot();

/**
 * The library lets what it sends and what it receives change one session at the same time, and saves what a message has
 * spent only after it has left. A key that is used twice opens nothing on the customer's phone. Here one is done after
 * the other, each is saved before it goes on, and a line that is gone changes nothing any more.
 */
export function umaPorVez<C extends SignalRepositoryWithLIDStore>(
  cifra: C,
  { transaction }: SignalKeyStoreWithTransaction,
  linhaAberta: () => boolean,
): C {
  const sozinha =
    <Dados extends unknown[], R>(fazer: (...dados: Dados) => Promise<R>) =>
    (...dados: Dados): Promise<R> =>
      foraDaTransacao(() =>
        transaction(async () => {
          const feito = await fazer(...dados);
          if (!linhaAberta()) throw new Error('a conexão caiu');
          return feito;
        }, 'sessões'),
      );
  return {
    ...cifra,
    decryptMessage: sozinha(cifra.decryptMessage),
    encryptMessage: sozinha(cifra.encryptMessage),
    injectE2ESession: sozinha(cifra.injectE2ESession),
    migrateSession: sozinha(cifra.migrateSession),
  };
}

/** The keys as the encryption gets them: of somebody's sessions only the one that opened a message goes on. */
export function guardandoAsOutras(chaves: SignalKeyStoreWithTransaction): SignalKeyStoreWithTransaction {
  return {
    ...chaves,
    async set(mudancas) {
      const session: typeof mudancas.session = {};
      for (const [id, depois] of Object.entries(mudancas.session ?? {})) {
        session[id] = semAsEstragadas((await chaves.get('session', [id]))[id], depois);
      }
      await chaves.set({ ...mudancas, session });
    },
  };
}

/**
 * The sessions with somebody, after one of them has opened a message. The library tries the message on all of them, and
 * one that it does not fit goes on with keys that nobody else has: that one stays as it was.
 */
export function semAsEstragadas<Sessoes>(antes: unknown, depois: Sessoes): Sessoes {
  const novas = registroDe(registroDe(depois)._sessions);
  const estragadas = Object.entries(registroDe(registroDe(antes)._sessions)).filter(([nome, velha]) => {
    const [eram, sao] = [velha, novas[nome]].map((sessao) => {
      const { indexInfo, currentRatchet } = registroDe(sessao);
      return { usada: registroDe(indexInfo).used, dela: registroDe(currentRatchet).lastRemoteEphemeralKey };
    });
    return nome in novas && eram?.usada === sao?.usada && eram?.dela !== sao?.dela;
  });
  if (estragadas.length === 0) return depois;
  return { ...depois, _sessions: { ...novas, ...Object.fromEntries(estragadas) } };
}
