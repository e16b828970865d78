import { paraAPagina } from '../base/naPagina.ts';
import { comLimite, PRAZO_ESTOURADO } from '../base/prazo.ts';

const LIMITE_DA_RESPOSTA_MS = 5000;
export const MINUTOS_ENTRE_CONFERIDAS = 5;
const CONFERIDAS_POR_HORA = 60 / MINUTOS_ENTRE_CONFERIDAS;

interface Opcoes {
  /** Runs a script in the page of the Vitrine view; null without one. */
  rodar(script: string): Promise<unknown> | null;
  origens: readonly string[];
  /** The program itself is signed in: without an account no orders are expected. */
  temConta(): boolean;
  /** Ends the page's process, after which it loads again. */
  derrubar(): void;
  /** The panel asks for a sign-in: the program's own session may still help it. */
  devolverASessao(): void;
  avisarQueSaiu(): void;
}

/**
 * Behind other tabs or in the tray nobody sees that the panel asks for a sign-in, because its session has ended, that it
 * hangs, with a question that nobody answers, or that a network's own page stands in its place. In each case no order
 * rings. To be asked every few minutes.
 */
export function criarVigiaDoPainel(opcoes: Opcoes) {
  const { rodar, origens, temConta, derrubar, devolverASessao, avisarQueSaiu } = opcoes;
  let vezesDeFora = 0;
  let vezesSemVida = 0;

  async function perguntar(): Promise<unknown> {
    try {
      return await comLimite(Promise.resolve(rodar(paraAPagina(estaDentro, origens))), LIMITE_DA_RESPOSTA_MS);
    } catch {
      // The page is loading.
      return null;
    }
  }

  return async (): Promise<void> => {
    const dentro = temConta() ? await perguntar() : null;
    // Once may be a busy computer, or somebody who is signing in.
    vezesSemVida = dentro === PRAZO_ESTOURADO || dentro === 'parado' ? vezesSemVida + 1 : 0;
    if (vezesSemVida > 0 && vezesSemVida % 2 === 0) derrubar();
    if (dentro === true) vezesDeFora = 0;
    // A panel that loads, or shows that it is offline, does not tell.
    if (dentro !== false) return;
    vezesDeFora++;
    devolverASessao();
    if (vezesDeFora % CONFERIDAS_POR_HORA === 2) avisarQueSaiu();
  };
}

/** Null on any page but the panel; "parado" for one that stands at its address and, unlike it, asks no server for anything. */
function estaDentro(origens: readonly string[]): boolean | 'parado' | null {
  if (!origens.includes(location.origin)) return null;
  if (![localStorage, sessionStorage].some((guarda) => guarda.getItem('access_token'))) return false;
  const pergunta = performance
    .getEntriesByType('resource')
    .find((um) => 'initiatorType' in um && /^(fetch|xmlhttprequest)$/.test(String(um.initiatorType)));
  return pergunta ? true : 'parado';
}
