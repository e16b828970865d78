import type { ConnectionEvent } from '../conexao.ts';
import type { TOQUES_FIXOS } from './toques.ts';

/** A burst of messages rings once. */
const INTERVALO_MINIMO_MS = 1500;

/** "comum" is the ringtone that the shopkeeper chose; null is silence. */
export function oQueToca(evento: ConnectionEvent): 'comum' | keyof typeof TOQUES_FIXOS | null {
  switch (evento.tipo) {
    case 'mensagem':
      // A voice message has an event, and a sound, of its own.
      return evento.mensagem.minha || evento.mensagem.tipo === 'audio' ? null : 'comum';
    case 'tem-audio':
      return 'chegou_audio';
    case 'quer-gente':
    // Nobody but a person can save that order now.
    case 'pedido-do-whatsapp-falhou':
      return 'chamando_gente';
    default:
      return null;
  }
}

interface Opcoes {
  soar(toque: string): void;
  /** A clock that nobody sets back: the bell would be mute for as long as the jump. */
  agora?: () => number;
}

export interface Campainha {
  /** False when it came too soon after the last one and is not urgent. */
  tocar(toque: string, opcoes?: { urgente: boolean }): boolean;
}

export function criarCampainha({ soar, agora = () => performance.now() }: Opcoes): Campainha {
  let ultimo = Number.NEGATIVE_INFINITY;
  return {
    tocar(toque, { urgente } = { urgente: false }) {
      if (!urgente && agora() - ultimo < INTERVALO_MINIMO_MS) return false;
      ultimo = agora();
      soar(toque);
      return true;
    },
  };
}
