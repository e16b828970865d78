import type { AreaDeTrabalho, Gesto } from '../computador/tipos.ts';
import type { Folha, Impressora } from '../impressora/impressoras.ts';
import type { EstadoDosTelefones, PedidoAoTelefone } from './telefones.ts';

/** What the page shows; sent whole after every change. */
export interface Estado {
  /** Null while the computer is off. */
  area: AreaDeTrabalho | null;
  internet: boolean;
  /** With which the program's sign-in is tried out. */
  conta: { email: string; senha: string };
  /** An order has come, and nothing on this computer hears of the shop's orders. */
  pedidoSemOuvinte: boolean;
  impressoras: Impressora[];
  /** Jobs that wait for their printer. */
  fila: Folha[];
  /** Oldest first. */
  folhas: Folha[];
  telefones: EstadoDosTelefones;
  /** `rodada` counts how often a video has begun on it; 0 while it shows none. */
  televisao: { nome: string; ligada: boolean; rodada: number };
}

/**
 * What the page asks for. The points of its `mouse` and `roda` are points of the screen, not of the view: by
 * the time they arrive, the program may have moved the window from under the pointer.
 */
export type Pedido =
  | PedidoAoTelefone
  | { tipo: 'gesto'; gesto: Gesto }
  /** The views whose pictures are wanted from now on. */
  | { tipo: 'olhar'; vistas: number[] }
  | { tipo: 'abrirPrograma' }
  | { tipo: 'impressoras'; impressoras: Impressora[] }
  /** What the microphone hears the next time that a page listens. */
  | { tipo: 'dizer'; frase: string }
  | { tipo: 'segundoMonitor'; ligado: boolean }
  | { tipo: 'televisao'; ligada: boolean }
  | { tipo: 'internet'; ligada: boolean }
  /** A customer sends an order to every store. */
  | { tipo: 'pedidoNovo' }
  /** The maker's server ends every session: whoever is signed in has to sign in again. */
  | { tipo: 'encerrarSessoes' }
  /** A customer's bank pays the code that the shop sent her. */
  | { tipo: 'pagarPix'; codigo: string }
  /** The shop does what a payment provider's page asks of it. */
  | { tipo: 'concluirNoNavegador'; endereco: string }
  | { tipo: 'ligar' }
  | { tipo: 'puxarDaTomada' };

/** A picture travels as its bytes behind the number of its view. */
export const BYTES_DA_VISTA = 4;
