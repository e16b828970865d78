import { availableParallelism, totalmem } from 'node:os';
import { montarOgg } from '../base/oggOpus.ts';
import type { SynthesisPiece, SynthesisReply, SynthesisRequest } from '../paginas/boca/contrato.ts';
import { criarFila } from './fila.ts';
import { criarPaginaOculta, DEMOROU, type HiddenPageHandle } from './paginaOculta.ts';
import { criarPreparacao, type EstadoDaPreparacao } from './preparacao.ts';
import { VOZES_DO_ROBO, type VoiceEntry, vozDoRobo } from './vozes.ts';

const POR_FALA_MS = 90_000;
/** A page that is given up while it reads 400 MB from a slow disk would begin anew, and never speak. */
const ATE_AQUECER_MS = 2 * POR_FALA_MS;
const FILA_NO_MAXIMO = 3;
/** An open window holds 1 GB, and a new one takes 20 seconds to its first word. */
const ATE_FECHAR_MS = 40 * 60_000;

const GB = 1024 ** 3;
/** What a computer with 6 GB says that it has. */
const MEMORIA_NO_MINIMO = 5.5 * GB;

/** Low, so that numbers are spoken right. */
const TEMPERATURA = 0.1;

/** Why nobody can speak on this computer, whatever is tried. */
export type SemVoz = 'sem-memoria' | 'nao-publicada';

type PorQueNaoFalou =
  SemVoz | 'voz-desligada' | 'download-falhou' | 'ainda-baixando' | 'fila-cheia' | 'demorou' | 'erro';

interface SpeechHostStatus {
  /** Of the voice that was asked for last. */
  estado: EstadoDaPreparacao | SemVoz;
  /** The last answer that was to be spoken and was not, and the last that was. */
  ultimaFalha: { motivo: PorQueNaoFalou; quando: number } | null;
  ultimaFala: { quando: number } | null;
}

interface NotaDeVoz {
  /** OGG with Opus, as phones play it. */
  bytes: Uint8Array;
  segundos: number;
}

interface Opcoes {
  semVoz: SemVoz | null;
  /** Brings the model and this voice; fails with the reason. */
  buscar(voz: VoiceEntry): Promise<void>;
  aoFalhar(motivo: string): void;
  /** Names of the pieces of the model's largest file. */
  partes: string[];
  abrirJanela(): HiddenPageHandle<SynthesisRequest>;
  /** Tells the page to end the speech of this number. */
  mandarCalar(id: number): void;
  nucleos?: number;
  agora?: () => number;
}

export type SynthesisHost = ReturnType<typeof criarBoca>;

/** The voice for the robot on WhatsApp, with what the shopkeeper chooses from. */
export const paraOAtendente = ({ situacao, preparar, falar }: SynthesisHost, armazem: string) => ({
  vozes: VOZES_DO_ROBO.map(({ id, nome, genero }) => ({ id, nome, genero })),
  amostras: `${armazem}/voz/v1/amostras`,
  memoriaGB: Math.round((totalmem() / GB) * 10) / 10,
  situacao,
  preparar,
  falar,
});

export const temMemoriaParaFalar = (total = totalmem()): boolean => total >= MEMORIA_NO_MINIMO;

/** One processor stays with the till. */
export const nucleosParaFalar = (total: number): number => Math.min(6, Math.max(1, total - 1));

/**
 * The program's own voice, from a page that opens at the first need. Whoever asks it to speak has another way to
 * answer: none of it fails, and none of it waits for a download.
 */
export function criarBoca(opcoes: Opcoes) {
  const {
    semVoz,
    buscar,
    aoFalhar,
    partes,
    mandarCalar,
    nucleos = nucleosParaFalar(availableParallelism()),
    agora = Date.now,
  } = opcoes;
  /** The voice that the open page has loaded. */
  let quente: string | undefined;
  let aquecendo: Promise<boolean> | undefined;
  const pagina = criarPaginaOculta<SynthesisRequest, SynthesisReply>({
    abrirJanela() {
      quente = undefined;
      return opcoes.abrirJanela();
    },
    ateFecharMs: ATE_FECHAR_MS,
  });
  const naFila = criarFila(FILA_NO_MAXIMO);

  /** By file: two of the voices share one. */
  const preparacoes = new Map<string, ReturnType<typeof criarPreparacao>>();
  let ultima: ReturnType<typeof criarPreparacao> | undefined;
  let ultimaFalha: SpeechHostStatus['ultimaFalha'] = null;
  let ultimaFala: SpeechHostStatus['ultimaFala'] = null;

  /** The live speech that may be heard; there is never more than one. */
  let aoVivo: { id?: number; aoPedaco(pedaco: SynthesisPiece): void } | undefined;

  function preparacaoDe(voz: VoiceEntry) {
    ultima = preparacoes.get(voz.arquivo) ?? criarPreparacao({ buscar: () => buscar(voz), aoFalhar });
    preparacoes.set(voz.arquivo, ultima);
    return ultima;
  }

  const comEla = ({ arquivo, posicoes }: VoiceEntry) => ({
    threads: nucleos,
    partes,
    voz: { arquivo, posicoes, temperatura: TEMPERATURA },
  });

  const estaQuente = (voz: VoiceEntry): boolean => pagina.aberta() && quente === voz.id;

  async function aquecer(voz: VoiceEntry): Promise<boolean> {
    if (!(await preparacaoDe(voz).preparar())) return false;
    const resposta = await pagina.pedir((id) => ({ id, ...comEla(voz), aquecer: true }), ATE_AQUECER_MS);
    if ('erro' in resposta) return false;
    quente = voz.id;
    return true;
  }

  function comecarAAquecer(voz: VoiceEntry): Promise<boolean> {
    aquecendo ??= aquecer(voz).finally(() => {
      aquecendo = undefined;
    });
    return aquecendo;
  }

  async function gravar(texto: string, voz: VoiceEntry | null): Promise<NotaDeVoz | PorQueNaoFalou> {
    if (!voz) return 'voz-desligada';
    if (semVoz) return semVoz;
    const preparacao = preparacaoDe(voz);
    if (preparacao.estado() !== 'pronto') {
      void preparacao.preparar();
      return preparacao.estado() === 'falhou' ? 'download-falhou' : 'ainda-baixando';
    }
    const resposta = await naFila(() => pagina.pedir((id) => ({ id, ...comEla(voz), texto }), POR_FALA_MS));
    if (!resposta) return 'fila-cheia';
    if ('erro' in resposta) return resposta.erro === DEMOROU ? 'demorou' : 'erro';
    if (!('pacotes' in resposta) || resposta.pacotes.length === 0) return 'erro';
    return { bytes: montarOgg(resposta.pacotes), segundos: Math.max(1, Math.round(resposta.segundos)) };
  }

  function calar(): void {
    if (aoVivo?.id) mandarCalar(aoVivo.id);
    aoVivo = undefined;
  }

  return {
    situacao: (): SpeechHostStatus => ({
      estado: semVoz ?? ultima?.estado() ?? 'parado',
      ultimaFalha,
      ultimaFala,
    }),

    /** Brings what this voice lacks; true when all of it is there. */
    async preparar(escolha?: string): Promise<boolean> {
      const voz = vozDoRobo(escolha);
      return voz !== null && !semVoz && preparacaoDe(voz).preparar();
    },

    /** A voice message; null when the answer has to be written, for which `situacao` knows the reason. */
    async falar(texto: string, escolha?: string): Promise<NotaDeVoz | null> {
      if (!texto.trim()) return null;
      const feita = await gravar(texto, vozDoRobo(escolha)).catch(() => 'erro' as const);
      const quando = agora();
      if (typeof feita === 'string') {
        ultimaFalha = { motivo: feita, quando };
        return null;
      }
      ultimaFala = { quando };
      return feita;
    },

    /** Loads a voice ahead of its first word; one at a time, whichever is asked for meanwhile. */
    async aquecer(escolha?: string): Promise<boolean> {
      const voz = vozDoRobo(escolha);
      if (!voz || semVoz) return false;
      return estaQuente(voz) || comecarAAquecer(voz);
    },

    /**
     * Speaks piece by piece, each handed on as soon as it is made, and silences whatever was being spoken. False when
     * somebody else has to say it: a cold voice only starts to warm up.
     */
    async falarAoVivo(
      texto: string,
      escolha: string,
      aoPedaco: (pedaco: SynthesisPiece) => void,
    ): Promise<boolean> {
      calar();
      const voz = vozDoRobo(escolha);
      if (!texto.trim() || !voz || semVoz) return false;
      if (!estaQuente(voz)) {
        void comecarAAquecer(voz);
        return false;
      }
      const esta: typeof aoVivo = { aoPedaco };
      aoVivo = esta;
      const falou = await naFila(async () => {
        // Silenced while it waited: nobody else is to say it either.
        if (aoVivo !== esta) return true;
        if (!estaQuente(voz)) return false;
        const resposta = await pagina.pedir((id) => {
          esta.id = id;
          return { id, ...comEla(voz), texto, aoVivo: true };
        }, POR_FALA_MS);
        return !('erro' in resposta);
      });
      if (aoVivo === esta) aoVivo = undefined;
      return falou ?? false;
    },

    /** Ends the live speech, for whoever interrupts it. */
    calar,

    receber: pagina.receber,
    receberPedaco(pedaco: SynthesisPiece): void {
      if (pedaco.id === aoVivo?.id) aoVivo.aoPedaco(pedaco);
    },
    fechar: pagina.fechar,
  };
}
