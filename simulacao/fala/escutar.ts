/** For whoever gets a recording of the simulated microphone and has no recognition model: what was spelled in it. */
import { OpusDecoder } from 'opus-decoder';
import {
  ABERTURA,
  AMOSTRAS_POR_SEGUNDO,
  hertz,
  PASSOS_DA_ABERTURA,
  PASSOS_POR_TOM,
  SEGUNDOS_POR_PASSO,
  TONS,
} from './tons.ts';

interface Som {
  amostras: Float32Array;
  porSegundo: number;
}

/** Empty for silence, and for sounds of another kind. */
export async function escutar(gravacao: Uint8Array): Promise<string> {
  const som = gravacao[0] === 0x1a ? await lerWebm(gravacao) : lerWav(Buffer.from(gravacao));
  if (!som) return '';
  const segundos = som.amostras.length / som.porSegundo;
  const forcaEm = (banda: number, quando: number) => forca(som, hertz(banda), quando);

  const momentos = Array.from({ length: Math.floor(segundos * 100) }, (_, i) => i / 100);
  const aberturas = momentos.map((quando) => forcaEm(ABERTURA, quando));
  const pico = Math.max(...aberturas);
  if (!(pico > SILENCIO)) return '';
  const abertura = momentos[aberturas.findIndex((uma) => uma > pico / 2)] ?? 0;

  const bytes: number[] = [];
  let quando = abertura + (PASSOS_DA_ABERTURA + PASSOS_POR_TOM / 2) * SEGUNDOS_POR_PASSO;
  const proximo = () => {
    const forcas = TONS.map((banda) => forcaEm(banda, quando));
    quando += PASSOS_POR_TOM * SEGUNDOS_POR_PASSO;
    const maior = Math.max(...forcas);
    return maior > pico / 50 ? forcas.indexOf(maior) : -1;
  };
  for (
    let alto = proximo(), baixo = proximo();
    alto >= 0 && baixo >= 0;
    alto = proximo(), baixo = proximo()
  ) {
    bytes.push(alto * 16 + baixo);
  }
  return Buffer.from(bytes).toString();
}

const SILENCIO = 1e-5;
const JANELA_S = 0.03;

/** How loud one tone is around a moment. */
function forca({ amostras, porSegundo }: Som, frequencia: number, quando: number): number {
  const volta = (2 * Math.PI * frequencia) / porSegundo;
  const quantas = Math.round(JANELA_S * porSegundo);
  const inicio = Math.round(quando * porSegundo) - quantas / 2;
  let seno = 0;
  let cosseno = 0;
  for (let i = 0; i < quantas; i++) {
    const amostra = amostras[Math.round(inicio) + i] ?? 0;
    seno += amostra * Math.sin(volta * i);
    cosseno += amostra * Math.cos(volta * i);
  }
  return (seno * seno + cosseno * cosseno) / quantas ** 2;
}

/** As `soletrar` writes it. */
function lerWav(arquivo: Buffer): Som | null {
  const dados = arquivo.indexOf('data') + 8;
  if (arquivo.toString('latin1', 0, 4) !== 'RIFF' || dados < 8) return null;
  const amostras = Float32Array.from(
    { length: Math.floor((arquivo.length - dados) / 2) },
    (_, i) => arquivo.readInt16LE(dados + 2 * i) / 32_768,
  );
  return { amostras, porSegundo: AMOSTRAS_POR_SEGUNDO };
}

/** As browsers record: packets of Opus in a WebM file whose outer boxes have no length yet. */
async function lerWebm(arquivo: Uint8Array): Promise<Som> {
  const decodificador = new OpusDecoder({ channels: 1 });
  await decodificador.ready;
  const { channelData, sampleRate } = decodificador.decodeFrames(pacotesDe(arquivo));
  decodificador.free();
  return { amostras: channelData[0] ?? new Float32Array(), porSegundo: sampleRate };
}

const SEGMENTO = 0x18538067;
const GRUPO = 0x1f43b675;
const BLOCO = 0xa3;
/** Track, time and flags stand before the sound. */
const CABECA_DO_BLOCO = 4;

function pacotesDe(arquivo: Uint8Array): Uint8Array[] {
  const pacotes: Uint8Array[] = [];
  let lugar = 0;
  /** A number whose first byte tells by its zeros how many follow. */
  const ler = (semMarca: boolean): number => {
    const primeiro = arquivo[lugar] ?? 0;
    const tamanho = Math.clz32(primeiro) - 23;
    let valor = semMarca ? primeiro & (0xff >> tamanho) : primeiro;
    for (let i = 1; i < tamanho; i++) valor = valor * 256 + (arquivo[lugar + i] ?? 0);
    lugar += tamanho;
    return valor;
  };
  while (lugar < arquivo.length) {
    const id = ler(false);
    const tamanho = ler(true);
    if (id === SEGMENTO || id === GRUPO) continue;
    if (id === BLOCO) pacotes.push(arquivo.subarray(lugar + CABECA_DO_BLOCO, lugar + tamanho));
    lugar += tamanho;
  }
  return pacotes;
}
