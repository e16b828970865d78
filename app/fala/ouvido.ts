import { availableParallelism } from 'node:os';
import { comLimite, PRAZO_ESTOURADO } from '../base/prazo.ts';
import type { HearingReply, HearingRequest, Transcription } from '../paginas/ouvido/contrato.ts';
import type { criarPreparacao } from './preparacao.ts';
import { LIMITE_SEM_FALA, textoOuvido } from './textoOuvido.ts';

const ATE_A_PAGINA_ABRIR_MS = 60_000;
/** The first audio of each window waits for the model to load, too. */
const POR_AUDIO_MS = 120_000;
const FILA_NO_MAXIMO = 5;
/** An open window holds up to 2 GB of the computer that also runs the till. */
const ATE_FECHAR_MS = 10 * 60_000;

/** The hidden page that turns sound into text. */
export interface HiddenPageHandle {
  pronta: Promise<void>;
  enviar(pedido: HearingRequest): void;
  fechar(): void;
}

interface Opcoes {
  preparacao: ReturnType<typeof criarPreparacao>;
  abrirJanela(): HiddenPageHandle;
  nucleos?: number;
}

export type RecognitionHost = ReturnType<typeof criarOuvido>;

/** The ear for whoever does what it hears: null when nobody said anything that can be acted on. */
export const paraQuemObedece = ({ estado, preparar, ouvir }: RecognitionHost) => ({
  pronto: () => estado() === 'pronto',
  preparar,
  ouvir: async (gravacao: Uint8Array, dica: string) => textoOuvido(await ouvir(gravacao, { dica }), { dica }),
});

/** The other half of the processors stays with the till. */
export const nucleosParaOuvir = (total: number): number => Math.min(4, Math.max(1, Math.floor(total / 2)));

/** Hears one audio after the other in a page that opens for the first and closes when there is nothing to hear. */
export function criarOuvido({
  preparacao,
  abrirJanela,
  nucleos = nucleosParaOuvir(availableParallelism()),
}: Opcoes) {
  let janela: { pagina: HiddenPageHandle; fechou: PromiseWithResolvers<null> } | undefined;
  let esperada: { id: number; chegou(resposta: HearingReply): void } | undefined;
  let ultimoId = 0;
  let fila: Promise<unknown> = Promise.resolve();
  let naFila = 0;
  let ociosa: NodeJS.Timeout | undefined;

  function fechar(): void {
    clearTimeout(ociosa);
    janela?.fechou.resolve(null);
    janela?.pagina.fechar();
    janela = undefined;
  }

  async function ouvirNaJanela(bytes: Uint8Array, dica: string): Promise<Transcription | null> {
    janela ??= { pagina: abrirJanela(), fechou: Promise.withResolvers() };
    const { pagina, fechou } = janela;
    const naHora = async <T>(trabalho: Promise<T>, ms: number) => {
      const feito = await comLimite(Promise.race([trabalho, fechou.promise]), ms);
      if (feito === PRAZO_ESTOURADO) throw new Error('the page hangs');
      return feito;
    };
    try {
      if ((await naHora(pagina.pronta, ATE_A_PAGINA_ABRIR_MS)) === null) return null;
      const { promise, resolve } = Promise.withResolvers<HearingReply>();
      const id = ++ultimoId;
      esperada = { id, chegou: resolve };
      pagina.enviar({ id, bytes, dica, threads: nucleos, semFalaAcima: LIMITE_SEM_FALA });
      const resposta = await naHora(promise, POR_AUDIO_MS);
      if (resposta && 'erro' in resposta) throw new Error(resposta.erro);
      return resposta;
    } catch {
      // A page whose model did not load would refuse every audio from now on; the next one gets a new page.
      fechar();
      return null;
    }
  }

  return {
    estado: preparacao.estado,
    preparar: preparacao.preparar,

    /** Null when it could not be heard, for now: the files are still coming, too many wait, the page failed. Never fails. */
    async ouvir(bytes: Uint8Array, { dica = '' } = {}): Promise<Transcription | null> {
      if (bytes.length === 0) return null;
      if (preparacao.estado() !== 'pronto') {
        void preparacao.preparar();
        return null;
      }
      if (naFila >= FILA_NO_MAXIMO) return null;
      naFila++;
      const ouvindo = fila.then(() => ouvirNaJanela(bytes, dica)).catch(() => null);
      fila = ouvindo;
      const ouvido = await ouvindo;
      naFila--;
      clearTimeout(ociosa);
      ociosa = setTimeout(() => naFila === 0 && fechar(), ATE_FECHAR_MS);
      ociosa.unref();
      return ouvido;
    },

    /** What the page answers. An audio that nobody waits for any longer is dropped. */
    receber(resposta: HearingReply): void {
      if (resposta.id === esperada?.id) esperada.chegou(resposta);
    },

    fechar,
  };
}
