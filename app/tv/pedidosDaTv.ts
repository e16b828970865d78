/*
 * Answers the flyer page's requests by joining two kinds of screen: the televisions that the
 * casting controller finds on the network, and the customers' display on the cable. A search lists
 * both, and a cast goes to one or the other by its id. Failures of a search or a cast come back as
 * an answer with a sentence to read, not as a rejection. On Windows, a television that never
 * fetched the video also brings in a diagnosis and the offer to unblock it.
 */
import { falhaDoDisco } from '../base/arquivos.ts';
import { mensagemDe } from '../base/resposta.ts';
import { textoDe } from '../base/valores.ts';
import type {
  CastTarget,
  ContratoDaTv,
  Orientacao,
  RespostaDaTv,
  Transmitida,
} from '../paginas/encarte/contrato.ts';
import { diagnosticoDoWindows, liberarNoWindows } from './liberacao.ts';
import { type CastingController, FalhaDaTransmissao } from './transmissao.ts';

/** It stays in memory while it is served. */
export const MAXIMO_DO_VIDEO_DA_TV = 200 * 1024 * 1024;
const MONITOR_DO_CABO = { id: 'visor-do-cabo', tipo: 'cabo' } as const;
const MAIOR_TITULO = 80;
const MAIOR_MOTIVO = 300;
const MAIOR_MOTIVO_COM_O_WINDOWS = 500;

/**
 * The empty key is for a stored video without a known orientation; it is worded as lying down.
 */
const EM_PALAVRAS: Record<Orientacao | '', string> = { em_pe: 'em pé', deitado: 'deitado', '': 'deitado' };

/** What the display for the customers is to the televisions: one more screen, which keeps its video on this disk. */
export interface VisorDoCliente {
  estado(): {
    ligado: boolean;
    aberto: boolean;
    orientacao: Orientacao;
    /** The stored video was recorded for a screen that stands the other way. */
    encarteDesatualizado: boolean;
    encarteOrientacao: Orientacao | '';
  };
  /** Fails when the video cannot be written. */
  passarEncarte(bytes: Uint8Array, formato: Orientacao): Promise<void>;
  tirarEncarte(): Promise<void>;
}

interface Opcoes {
  transmissao: Omit<CastingController, 'eventos'>;
  /** Null where there is no display for the customers. */
  visor: VisorDoCliente | null;
  diagnosticar?: () => Promise<string>;
}

type Pedidos = ContratoDaTv['perguntas'];
/**
 * Same questions and arguments as in the contract, but each may be answered at once or through a
 * promise.
 */
type Respostas = {
  [K in keyof Pedidos]: (
    ...args: Parameters<Pedidos[K]>
  ) => ReturnType<Pedidos[K]> | Promise<ReturnType<Pedidos[K]>>;
};

/** What the flyer's page may ask: the televisions of the network, and the monitor on the cable beside them. */
export function criarPedidosDaTv({
  transmissao,
  visor,
  diagnosticar = diagnosticoDoWindows,
}: Opcoes): Respostas {
  async function procurar(): Promise<RespostaDaTv<{ tvs: CastTarget[] }>> {
    const monitor = monitorDoCabo(visor);
    try {
      // The monitor comes first in the list, ahead of whatever the network returns.
      return { ok: true, tvs: [...monitor, ...(await transmissao.procurar())] };
    } catch (erro) {
      // A failed search matters only when there is nothing else to offer: with the monitor plugged
      // in, the page still gets a list of one.
      return monitor.length > 0 ? { ok: true, tvs: monitor } : { ok: false, motivo: motivoDe(erro) };
    }
  }

  async function transmitir(
    id: string,
    bytes: Uint8Array,
    titulo: string,
    formato: Orientacao,
  ): Promise<Transmitida> {
    // The type is checked while running too, because the declared one proves nothing about what a
    // caller really hands over. Exactly 209,715,200 bytes still pass; one more is refused.
    if (!(bytes instanceof Uint8Array) || bytes.length === 0 || bytes.length > MAXIMO_DO_VIDEO_DA_TV) {
      return { ok: false, motivo: 'O vídeo não chegou, ou é grande demais.' };
    }
    // This comes before the network path, so the cable's id never reaches the casting controller
    // while there is a display.
    if (visor && id === MONITOR_DO_CABO.id) return passarNoCabo(visor, bytes, formato);
    try {
      const video = { id: textoDe(id), bytes, titulo: (textoDe(titulo) || 'Ofertas').slice(0, MAIOR_TITULO) };
      return { ok: true, situacao: await transmissao.transmitir(video) };
    } catch (erro) {
      const motivo = motivoDe(erro);
      // All three must hold. A television that did fetch the video got through to this computer,
      // so asking Windows would explain nothing.
      const noWindows = process.platform === 'win32' && erro instanceof FalhaDaTransmissao && erro.naoBuscou;
      if (!noWindows) return { ok: false, motivo };
      // A diagnosis that fails only leaves its sentence out; the offer to unblock is still made.
      const doWindows = await diagnosticar().catch(() => '');
      // The diagnosis goes first, so a cut falls on the end of the television's reason. That
      // reason has at most 300 characters, so with the space between them a diagnosis of up to 199
      // leaves both whole.
      const tudo = `${doWindows} ${motivo}`.trim().slice(0, MAIOR_MOTIVO_COM_O_WINDOWS);
      return { ok: false, motivo: tudo, podeLiberarNoWindows: true };
    }
  }

  async function passarNoCabo(
    noCabo: VisorDoCliente,
    bytes: Uint8Array,
    formato: Orientacao,
  ): Promise<Transmitida> {
    try {
      await noCabo.passarEncarte(bytes, formato);
    } catch (erro) {
      return {
        ok: false,
        motivo: `Não deu para guardar o vídeo neste computador: ${falhaDoDisco(erro).slice(0, MAIOR_MOTIVO)}`,
      };
    }
    const tv = { ...MONITOR_DO_CABO, nome: 'Monitor do cabo' };
    return { ok: true, situacao: { estado: 'transmitindo', tv } };
  }

  return {
    procurar,
    transmitir,
    async parar() {
      // Both are stopped side by side, whichever was in use. A display that fails to drop its
      // video is ignored, and so is a missing one; a failure of the controller does reach the
      // caller.
      await Promise.all([visor?.tirarEncarte().catch(() => {}), transmissao.parar()]);
      return { ok: true };
    },
    situacao: transmissao.situacao,
    liberarNoWindows,
  };
}

/** None, or the one, while it is switched on and plugged in. */
function monitorDoCabo(visor: VisorDoCliente | null): CastTarget[] {
  // procurar calls this outside its own try, so an exception from the display would cost the whole
  // search. Here it counts as no monitor.
  try {
    const estado = visor?.estado();
    if (!estado?.ligado || !estado.aberto) return [];
    const { orientacao, encarteDesatualizado, encarteOrientacao } = estado;
    const emPe = orientacao === 'em_pe' ? ' — em pé' : '';
    const velho = encarteDesatualizado
      ? ` — o encarte guardado está ${EM_PALAVRAS[encarteOrientacao]}: escolha este para regravar`
      : '';
    return [
      { ...MONITOR_DO_CABO, nome: `Monitor ou TV no cabo (o visor do cliente)${emPe}${velho}`, orientacao },
    ];
  } catch {
    return [];
  }
}

/**
 * Never empty, and at most 300 characters: an error without a message becomes a general phrase.
 */
const motivoDe = (erro: unknown): string => (mensagemDe(erro) || 'não deu certo').slice(0, MAIOR_MOTIVO);
