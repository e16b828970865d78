import { setTimeout as pausa } from 'node:timers/promises';
import { session } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { registroDe } from '../base/valores.ts';
import type { PanelAccount } from '../conta/conta.ts';
import type { Chegada } from '../paginas/vitrine/contrato.ts';
import { criarSessaoDoPainel } from './sessaoDoPainel.ts';

/** Told to write what pages keep, Electron does it soon, and does not say when. Left alone it takes half a minute. */
const ATE_ESTAR_NO_DISCO_MS = 3000;

interface Opcoes {
  conta: PanelAccount;
  /** Where the panel is at home. */
  origens: readonly string[];
  recarregar(): void;
  /** The panel that starts now keeps another session than the one before. */
  aoTrocarDeSessao(): void;
  aoTrocarDeConta(): void;
}

/** What the panel learns of the account before its own first script: its start waits for this answer. */
export function criarChegada(casa: Casa, { conta, origens, aoTrocarDeSessao, ...opcoes }: Opcoes) {
  const { conceder, ...doPainel } = criarSessaoDoPainel({ conta, log: console.log, ...opcoes });
  let esquecendo = false;

  /** After a power cut the panel would open as the shop that has signed out. */
  async function gravarPaginas(): Promise<void> {
    session.defaultSession.flushStorageData();
    if (!esquecendo) return;
    await pausa(ATE_ESTAR_NO_DISCO_MS);
    conta.painelEsqueceu();
    esquecendo = false;
  }
  casa.aoSair(gravarPaginas, ATE_ESTAR_NO_DISCO_MS + 1000);

  return {
    ...doPainel,
    chegar(origem: string, tinha: unknown): Chegada {
      const saiu = conta.painelDeveEsquecer(origem);
      if (saiu) {
        esquecendo = true;
        // The page has yet to do it.
        setTimeout(gravarPaginas, ATE_ESTAR_NO_DISCO_MS);
      }
      const minha = conceder(saiu ? null : tinha);
      if (saiu || (minha && minha.refresh_token !== registroDe(tinha).refresh_token)) aoTrocarDeSessao();
      if (!minha) return { saiu, sessao: null };
      const { access_token, refresh_token, user_type, user_id } = minha;
      return { saiu, sessao: { access_token, refresh_token, user_type, user_id, origens } };
    },
  };
}
