import { availableParallelism } from 'node:os';
import type { HearingReply, HearingRequest, Transcription } from '../paginas/ouvido/contrato.ts';
import { criarFila } from './fila.ts';
import { criarPaginaOculta, type HiddenPageHandle } from './paginaOculta.ts';
import type { criarPreparacao } from './preparacao.ts';
import { LIMITE_SEM_FALA, textoOuvido } from './textoOuvido.ts';

/** The first audio of each window waits for the model to load, too. */
const POR_AUDIO_MS = 120_000;
const FILA_NO_MAXIMO = 5;
/** An open window holds up to 2 GB of the computer that also runs the till. */
const ATE_FECHAR_MS = 10 * 60_000;

interface Opcoes {
  preparacao: ReturnType<typeof criarPreparacao>;
  abrirJanela(): HiddenPageHandle<HearingRequest>;
  nucleos?: number;
}

export type RecognitionHost = ReturnType<typeof criarOuvido>;

/** The ear for whoever does what it hears: null when nobody said anything that can be acted on. */
export const paraQuemObedece = ({ estado, falha, preparar, ouvir }: RecognitionHost) => ({
  pronto: () => estado() === 'pronto',
  preparar,
  falha,
  ouvir: async (gravacao: Uint8Array, dica: string) => textoOuvido(await ouvir(gravacao, { dica }), { dica }),
});

/** The ear for customers' voice messages: empty words for what nobody can make out. */
export const paraQuemAtende = ({ preparar, ouvir }: RecognitionHost) => ({
  pronto: () => true,
  preparar,
  async ouvir(bytes: Uint8Array, { dica }: { dica: string }) {
    const ouvido = await ouvir(bytes, { dica });
    if (!ouvido || 'longo' in ouvido) return ouvido;
    return { texto: textoOuvido(ouvido, { dica }) ?? '' };
  },
});

/** The other half of the processors stays with the till. */
export const nucleosParaOuvir = (total: number): number => Math.min(4, Math.max(1, Math.floor(total / 2)));

/** Hears one audio after the other in a page that opens for the first and closes when there is nothing to hear. */
export function criarOuvido({
  preparacao,
  abrirJanela,
  nucleos = nucleosParaOuvir(availableParallelism()),
}: Opcoes) {
  const pagina = criarPaginaOculta<HearingRequest, HearingReply>({ abrirJanela, ateFecharMs: ATE_FECHAR_MS });
  const naFila = criarFila(FILA_NO_MAXIMO);

  async function ouvirNaJanela(bytes: Uint8Array, dica: string): Promise<Transcription | null> {
    const resposta = await pagina.pedir(
      (id) => ({ id, bytes, dica, threads: nucleos, semFalaAcima: LIMITE_SEM_FALA }),
      POR_AUDIO_MS,
    );
    if ('estragado' in resposta) return null;
    if (!('erro' in resposta)) return resposta;
    // A page whose model did not load would refuse every audio from now on; the next one gets a new page.
    pagina.fechar();
    return null;
  }

  return {
    estado: preparacao.estado,
    falha: preparacao.falha,
    preparar: preparacao.preparar,

    /** Null when it could not be heard, for now: the files are still coming, too many wait, the page failed. Never fails. */
    async ouvir(bytes: Uint8Array, { dica = '' } = {}): Promise<Transcription | null> {
      if (bytes.length === 0) return null;
      if (preparacao.estado() !== 'pronto') {
        void preparacao.preparar();
        return null;
      }
      return naFila(() => ouvirNaJanela(bytes, dica));
    },

    receber: pagina.receber,
    fechar: pagina.fechar,
  };
}
