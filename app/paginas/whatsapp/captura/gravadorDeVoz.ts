import { MIME_DA_VOZ, montarOgg } from '../../../base/oggOpus.ts';
import { mensagemDe } from '../../../base/resposta.ts';
import type { VoiceNote } from '../contrato.ts';

const TAXA = 48000;
const SEGUNDOS_POR_PACOTE = 0.02;
const VOZ: AudioEncoderConfig = {
  codec: 'opus',
  sampleRate: TAXA,
  numberOfChannels: 1,
  bitrate: 32000,
  opus: { frameDuration: SEGUNDOS_POR_PACOTE * 1_000_000 },
};

export interface GravacaoDeVoz {
  /** Lets the microphone go in any case. Null when no sound came. */
  parar(): Promise<VoiceNote | null>;
}

/** Records the microphone as a voice message that phones play. */
export const GravadorDeVoz = {
  async iniciar(fluxo: MediaStream): Promise<GravacaoDeVoz> {
    if (!globalThis.AudioEncoder || !globalThis.AudioData) {
      throw new Error('este navegador não tem o codificador de voz');
    }
    const { supported } = await AudioEncoder.isConfigSupported(VOZ);
    if (!supported) throw new Error('este navegador não codifica Opus');
    return gravar(fluxo);
  },
};

function gravar(fluxo: MediaStream): GravacaoDeVoz {
  const pacotes: Uint8Array[] = [];
  let falha: unknown;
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
  codificador.configure(VOZ);

  // At this rate the context converts whatever the microphone gives.
  const contexto = new AudioContext({ sampleRate: TAXA });
  const fonte = contexto.createMediaStreamSource(fluxo);
  const blocos = contexto.createScriptProcessor(4096, 1, 1);
  // The blocks come only while their way ends in the speakers, where nobody must hear them.
  const mudo = contexto.createGain();
  mudo.gain.value = 0;
  fonte.connect(blocos).connect(mudo).connect(contexto.destination);

  let quadros = 0;
  blocos.onaudioprocess = ({ inputBuffer }) => {
    if (falha) return;
    const amostras = inputBuffer.getChannelData(0).slice();
    const bloco = new AudioData({
      format: 'f32',
      sampleRate: TAXA,
      numberOfFrames: amostras.length,
      numberOfChannels: 1,
      timestamp: Math.round((quadros * 1_000_000) / TAXA),
      data: amostras,
    });
    quadros += amostras.length;
    codificador.encode(bloco);
    bloco.close();
  };

  return {
    async parar() {
      for (const no of [fonte, blocos, mudo]) no.disconnect();
      try {
        await codificador.flush();
      } catch (erro) {
        falha ??= erro;
      } finally {
        if (codificador.state !== 'closed') codificador.close();
        contexto.close().catch(() => {});
        for (const trilha of fluxo.getTracks()) trilha.stop();
      }
      if (falha) throw new Error(`o codificador de voz falhou: ${mensagemDe(falha)}`);
      if (pacotes.length === 0) return null;
      const segundos = Math.max(1, Math.round(pacotes.length * SEGUNDOS_POR_PACOTE));
      return { mime: MIME_DA_VOZ, bytes: montarOgg(pacotes), segundos };
    },
  };
}
