import type { RazidiDesktop } from '../paginas/vitrine/ponte.ts';

interface Painel {
  razidiDesktop?: Pick<RazidiDesktop, 'imprimirNativo' | 'avisarPedidoNovo' | 'trazerAFrente'>;
  /** The receipt in 48 columns; panels of older versions prepare none. */
  __cupomParaImpressora?: string;
  __testarImpressao?: () => void;
  __razidiImpressaoNativa?: boolean;
  __razidiBolha?: boolean;
}

/**
 * Runs inside the panel, which was written for a browser and is updated without the program: its print call goes
 * straight to the receipt printer, and its notification of a new order also tells the program.
 */
export function ligarGanchos(): boolean {
  const painel: Window & Painel = window;
  const programa = painel.razidiDesktop;
  if (!programa) return false;
  if (painel.__razidiImpressaoNativa) return true;
  painel.__razidiImpressaoNativa = true;

  const contarQueFalhou = (erro: unknown) => {
    const motivo = String(erro || 'a impressora recusou o trabalho');
    console.error('[painel] impressão falhou:', motivo);
    window.dispatchEvent(new CustomEvent('impressao-falhou', { detail: { motivo } }));
  };

  const imprimir = async () => {
    window.dispatchEvent(new Event('beforeprint'));
    try {
      const resposta = await programa.imprimirNativo(painel.__cupomParaImpressora || '');
      if (!('sucesso' in resposta)) contarQueFalhou('');
      else if (!resposta.sucesso) contarQueFalhou(resposta.motivo);
    } catch (erro) {
      contarQueFalhou(erro instanceof Error ? erro.message : erro);
    }
    // The panel prints the next receipt only after this event, so it follows a failure too.
    window.dispatchEvent(new Event('afterprint'));
  };
  const print = () => void imprimir();
  Object.defineProperty(window, 'print', { value: print, configurable: true });
  painel.__testarImpressao = print;

  const DoNavegador = window.Notification;
  if (DoNavegador && !painel.__razidiBolha) {
    painel.__razidiBolha = true;
    class Aviso extends DoNavegador {
      constructor(titulo: string, opcoes?: NotificationOptions) {
        super(titulo, opcoes);
        // The panel answers with `focus()`. A browser would show its window; here that does not reach the tray.
        this.addEventListener('click', () => programa?.trazerAFrente());
        // The panel asks for interaction only when an order arrives; chat messages go by.
        if (!opcoes?.requireInteraction) return;
        try {
          programa?.avisarPedidoNovo();
        } catch {
          // The notification is already on the screen, and nothing may take it back.
        }
      }
      static override get permission() {
        return DoNavegador.permission;
      }
      static override requestPermission = DoNavegador.requestPermission.bind(DoNavegador);
    }
    Object.defineProperty(window, 'Notification', { value: Aviso, configurable: true, writable: true });
  }
  return true;
}
