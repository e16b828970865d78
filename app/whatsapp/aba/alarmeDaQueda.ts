import type { ConnectionEvent } from '../conexao.ts';

/** The connection falls and comes back by itself all day long. */
const MINUTOS_ANTES_DE_ALARMAR = 5;

interface Opcoes {
  minutos?: number;
  /** Runs on through a change of the computer's clock. */
  agora?: () => number;
}

/**
 * Whether somebody must be told that the shop's WhatsApp is down: once for each time that it goes, at once when only
 * a person can bring it back, and never when the shopkeeper switched it off.
 */
export function criarAlarmeDaQueda({
  minutos = MINUTOS_ANTES_DE_ALARMAR,
  agora = () => performance.now(),
}: Opcoes = {}) {
  let caiuEm: number | null = null;
  let jaAvisei = false;

  function alarmar(): boolean {
    const primeira = !jaAvisei;
    jaAvisei = true;
    return primeira;
  }

  return {
    /** To be told of every event. True when the alarm is due now. */
    estado(evento: ConnectionEvent): boolean {
      if (evento.tipo !== 'estado') return false;
      const porConta = evento.estado === 'desligado' && !evento.motivo;
      if (evento.estado === 'ligado' || porConta) {
        caiuEm = null;
        jaAvisei = false;
        return false;
      }
      // Each attempt to come back is a new state of the same fall.
      caiuEm ??= agora();
      return evento.estado === 'desligado' && alarmar();
    },
    /** To be asked now and then: a computer without a network has no events. */
    relogio: (): boolean => caiuEm !== null && agora() - caiuEm >= minutos * 60_000 && alarmar(),
  };
}
