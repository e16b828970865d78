import { VELOCIDADE } from './vozDoSistema.ts';

const CABECALHO = 44;
/** In a WAV file: samples from -1 to 1, of 32 bits each. */
const PONTO_FLUTUANTE = 3;
const BYTES = 4;

/** Plays what the program's own voice sends, one piece after the other. */
export function criarTocador() {
  let fila: Promise<void> = Promise.resolve();
  let cortar = () => {};
  let parada = 0;

  return {
    tocar(amostras: Float32Array, taxa: number): void {
      const estaParada = parada;
      // Ready to start by the time its turn comes.
      const som = new Audio(URL.createObjectURL(emWav(amostras, taxa)));
      som.playbackRate = VELOCIDADE;
      fila = fila
        .then(async () => {
          if (estaParada !== parada) return;
          const { promise, resolve } = Promise.withResolvers<void>();
          som.onended = som.onerror = () => resolve();
          cortar = () => {
            som.pause();
            resolve();
          };
          som.play().catch(() => resolve());
          await promise;
        })
        .finally(() => URL.revokeObjectURL(som.src));
    },
    /** All that came until now has been heard, or was cut off. */
    acabou: (): Promise<void> => fila,
    parar(): void {
      parada++;
      cortar();
    },
  };
}

function emWav(amostras: Float32Array, taxa: number): Blob {
  const cabeca = new DataView(new ArrayBuffer(CABECALHO));
  const escrever = (lugar: number, letras: string) => {
    for (const [i, letra] of [...letras].entries()) cabeca.setUint8(lugar + i, letra.charCodeAt(0));
  };
  escrever(0, 'RIFF');
  cabeca.setUint32(4, CABECALHO - 8 + amostras.byteLength, true);
  escrever(8, 'WAVEfmt ');
  cabeca.setUint32(16, 16, true);
  cabeca.setUint16(20, PONTO_FLUTUANTE, true);
  cabeca.setUint16(22, 1, true);
  cabeca.setUint32(24, taxa, true);
  cabeca.setUint32(28, taxa * BYTES, true);
  cabeca.setUint16(32, BYTES, true);
  cabeca.setUint16(34, BYTES * 8, true);
  escrever(36, 'data');
  cabeca.setUint32(40, amostras.byteLength, true);
  return new Blob([cabeca, new Float32Array(amostras)], { type: 'audio/wav' });
}
