/*
 * Encodes mono samples at 48 kHz into bare Opus packets, kept in memory until the end. The caller
 * hands over blocks in order through `codificar` and then calls `terminar` once, which waits for
 * the encoder and gives the packets or throws. The encoder reports failures by callback, so they
 * are kept in `falha` until then.
 */
import { mensagemDe } from '../../base/resposta.ts';

export const AMOSTRAS_POR_SEGUNDO = 48_000;
export const SEGUNDOS_POR_PACOTE = 0.02;

/** As phones play voice messages. */
export const VOZ_EM_OPUS: AudioEncoderConfig = {
  codec: 'opus',
  sampleRate: AMOSTRAS_POR_SEGUNDO,
  numberOfChannels: 1,
  bitrate: 32_000,
  opus: { frameDuration: SEGUNDOS_POR_PACOTE * 1_000_000 },
};

/** Turns sound that comes piece by piece into Opus packets, without a file around them. */
export function abrirCodificador() {
  const pacotes: Uint8Array[] = [];
  let falha: unknown;
  // Times come from the count of samples, so rounding does not add up: after 960 samples the next
  // block starts at 20,000 µs.
  let amostrasAntes = 0;
  const codificador = new AudioEncoder({
    output(pedaco) {
      const pacote = new Uint8Array(pedaco.byteLength);
      pedaco.copyTo(pacote);
      pacotes.push(pacote);
    },
    error(erro) {
      falha = erro;
    },
  });
  codificador.configure(VOZ_EM_OPUS);

  return {
    /** What comes after a failure is dropped; `terminar` tells of it. */
    codificar(amostras: Float32Array<ArrayBuffer>): void {
      if (falha) return;
      const bloco = new AudioData({
        format: 'f32',
        sampleRate: AMOSTRAS_POR_SEGUNDO,
        numberOfFrames: amostras.length,
        numberOfChannels: 1,
        timestamp: Math.round((amostrasAntes * 1_000_000) / AMOSTRAS_POR_SEGUNDO),
        data: amostras,
      });
      amostrasAntes += amostras.length;
      try {
        codificador.encode(bloco);
      } finally {
        bloco.close();
      }
    },

    async terminar(): Promise<Uint8Array[]> {
      try {
        await codificador.flush();
      } catch (erro) {
        // An earlier failure from the callback is nearer the cause and stays.
        falha ??= erro;
      }
      // An encoder that failed is closed already, and closing it twice throws.
      if (codificador.state !== 'closed') codificador.close();
      if (falha) throw new Error(`o codificador de voz falhou: ${mensagemDe(falha)}`);
      return pacotes;
    },
  };
}
