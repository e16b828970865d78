import { paraAPagina } from '../base/naPagina.ts';
import { comLimite, PRAZO_ESTOURADO } from '../base/prazo.ts';

const CHAVE = 'avisar_pedido_novo_neste_pc';
const LIMITE_DA_LEITURA_MS = 1500;

interface Opcoes {
  /** Runs a script in the page of the Vitrine view; null without one. */
  rodar(script: string): Promise<unknown> | null;
  origens: readonly string[];
  explicar(tipo: 'info' | 'warning', titulo: string, mensagem: string): void;
  notificar(titulo: string, corpo: string): void;
}

interface QuemToca {
  lerSeEsteComputadorToca(): Promise<boolean>;
  definirSeEsteComputadorToca(toca: boolean): Promise<boolean>;
  /** The panel's own settings changed the switch. */
  lembrar(toca: boolean): void;
}

/**
 * Whether orders ring on this computer. The switch lives in the panel's own storage; what is remembered here
 * only serves while the panel is not there to be asked.
 */
export function criarQuemToca({ rodar, origens, explicar, notificar }: Opcoes): QuemToca {
  let tocando = true;

  return {
    async lerSeEsteComputadorToca() {
      try {
        const lido = rodar(paraAPagina(lerNoPainel, CHAVE, origens));
        const valor = lido && (await comLimite(lido, LIMITE_DA_LEITURA_MS));
        if (valor !== null && valor !== PRAZO_ESTOURADO) tocando = valor !== 'nao';
      } catch {
        // The page is loading.
      }
      return tocando;
    },

    async definirSeEsteComputadorToca(toca) {
      try {
        if (!(await rodar(paraAPagina(gravarNoPainel, CHAVE, toca, origens)))) {
          explicar(
            'info',
            'Abra o painel primeiro',
            'O painel ainda está carregando. Tente de novo em alguns segundos.',
          );
          return false;
        }
      } catch {
        explicar(
          'warning',
          'Não deu para mudar agora',
          'O painel está recarregando. Tente de novo em alguns segundos.',
        );
        return false;
      }
      tocando = toca;
      if (toca)
        notificar(
          '🔔 Este computador volta a tocar',
          'Quando chegar pedido novo, ele toca e mostra a motinha.',
        );
      else
        notificar(
          '🔕 Este computador não toca mais',
          'O pedido continua chegando na lista; só não toca nem mostra a motinha aqui.',
        );
      return true;
    },

    lembrar(toca) {
      tocando = toca;
    },
  };
}

/** Null on any page but the panel: the offline page has a storage too, and its silence says nothing. */
function lerNoPainel(chave: string, origens: readonly string[]): string | null {
  return origens.includes(location.origin) ? (localStorage.getItem(chave) ?? '') : null;
}

function gravarNoPainel(chave: string, toca: boolean, origens: readonly string[]): boolean {
  if (!origens.includes(location.origin)) return false;
  try {
    localStorage.setItem(chave, toca ? 'sim' : 'nao');
  } catch {
    // The event below still silences what is playing.
  }
  window.dispatchEvent(new CustomEvent('nuvrapainel:quem-toca', { detail: { toca } }));
  return true;
}
