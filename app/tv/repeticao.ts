import type { DlnaDevice } from './dlna.ts';

export const MS_ENTRE_CONFERENCIAS = 3000;
const CONFERENCIAS_ATE_INSISTIR = 5;
const CONFERENCIAS_CARREGANDO_ATE_INSISTIR = 20;
const FALHAS_ATE_DESISTIR = 10;
/** After so long without a network a television may stand still on half a video and go on saying that it plays. */
const FALHAS_ATE_RECOMECAR = 3;

interface RepeatMemory {
  /** It was seen playing since the last order to play. */
  tocou: boolean;
  esperando: number;
}

const novaMemoriaDaRepeticao = (): RepeatMemory => ({ tocou: false, esperando: 0 });

/** What to do about a television that says this of itself. Some end on the last picture, some say nothing. */
function proximoPasso(agora: string, memoria: RepeatMemory): 'tocar' | 'nada' {
  const estado = agora.toUpperCase();
  if (estado === 'PLAYING') {
    Object.assign(memoria, { tocou: true, esperando: 0 });
    return 'nada';
  }
  const carregando = estado === 'TRANSITIONING';
  const limite = carregando ? CONFERENCIAS_CARREGANDO_ATE_INSISTIR : CONFERENCIAS_ATE_INSISTIR;
  memoria.esperando++;
  if ((carregando || !memoria.tocou) && memoria.esperando < limite) return 'nada';
  Object.assign(memoria, novaMemoriaDaRepeticao());
  return 'tocar';
}

interface Opcoes {
  tv: DlnaDevice;
  estado(tv: DlnaDevice): Promise<string>;
  tocar(): Promise<void>;
  parar(tv: DlnaDevice): Promise<void>;
  /** How often the television has come for the video. */
  buscas(): number;
  /** Asks the network for it: it may be back under another address. */
  reencontrar(): Promise<unknown>;
  aoCair(): void;
  aoVoltar(): void;
  sinal: AbortSignal;
  msEntreConferencias: number;
}

/** No DLNA television repeats a video by itself: it is asked all day long, and told to play again. */
export function vigiar(opcoes: Opcoes): void {
  const { tv, sinal, buscas } = opcoes;
  const memoria = novaMemoriaDaRepeticao();
  let falhas = 0;
  let falhouAntes = false;
  let caiu = false;
  let buscasAntes = 0;

  async function conferir(): Promise<void> {
    let agora: string;
    try {
      agora = await opcoes.estado(tv);
    } catch {
      falhas++;
      if (falhas % FALHAS_ATE_DESISTIR !== 0 || sinal.aborted) return;
      if (!caiu) opcoes.aoCair();
      caiu = true;
      await opcoes.reencontrar();
      return;
    }
    if (sinal.aborted) return;
    const recomecar = falhas >= FALHAS_ATE_RECOMECAR;
    falhas = 0;
    if (recomecar) {
      Object.assign(memoria, novaMemoriaDaRepeticao());
      await tocarDeNovo(true);
    } else if (proximoPasso(agora, memoria) === 'tocar') {
      await tocarDeNovo(falhouAntes);
    } else if (caiu && agora === 'PLAYING' && buscas() > buscasAntes) {
      caiu = false;
      opcoes.aoVoltar();
    }
  }

  async function tocarDeNovo(soltarAntes: boolean): Promise<void> {
    // Some refuse the address on which they are stuck until they are told to let go of it.
    if (soltarAntes) await opcoes.parar(tv).catch(() => {});
    if (sinal.aborted) return;
    buscasAntes = buscas();
    falhouAntes = await opcoes.tocar().then(
      () => false,
      () => true,
    );
  }

  let conferindo = false;
  const relogio = setInterval(async () => {
    if (conferindo) return;
    conferindo = true;
    await conferir();
    conferindo = false;
  }, opcoes.msEntreConferencias);
  sinal.addEventListener('abort', () => clearInterval(relogio));
}
