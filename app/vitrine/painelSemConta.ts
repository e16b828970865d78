import { paraAPagina } from '../base/naPagina.ts';
import { comLimite } from '../base/prazo.ts';

const LIMITE_DA_LEITURA_MS = 5000;
export const MINUTOS_ENTRE_CONFERIDAS = 5;
const CONFERIDAS_POR_HORA = 60 / MINUTOS_ENTRE_CONFERIDAS;

interface Opcoes {
  /** Runs a script in the page of the Vitrine view; null without one. */
  rodar(script: string): Promise<unknown> | null;
  origens: readonly string[];
  /** The program itself is signed in: without an account no orders are expected. */
  temConta(): boolean;
  avisar(): void;
}

/**
 * A session ends some day, or with a password that was changed elsewhere. The panel then asks for a sign-in, behind
 * other tabs or in the tray, and no order rings any more. To be asked every few minutes.
 */
export function criarVigiaDaConta({ rodar, origens, temConta, avisar }: Opcoes) {
  let vezesDeFora = 0;

  async function perguntar(): Promise<unknown> {
    try {
      return await comLimite(Promise.resolve(rodar(paraAPagina(estaDentro, origens))), LIMITE_DA_LEITURA_MS);
    } catch {
      // The page is loading.
      return null;
    }
  }

  return async (): Promise<void> => {
    const dentro = temConta() ? await perguntar() : null;
    if (dentro === true) vezesDeFora = 0;
    // A panel that loads, or shows that it is offline, does not tell.
    if (dentro !== false) return;
    vezesDeFora++;
    // The first time somebody may just be signing in.
    if (vezesDeFora % CONFERIDAS_POR_HORA === 2) avisar();
  };
}

/** Null on any page but the panel. */
function estaDentro(origens: readonly string[]): boolean | null {
  if (!origens.includes(location.origin)) return null;
  return [localStorage, sessionStorage].some((guarda) => guarda.getItem('access_token'));
}
