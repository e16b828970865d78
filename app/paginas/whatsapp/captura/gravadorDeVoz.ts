import { MIME_DA_VOZ, montarOgg } from '../../../base/oggOpus.ts';
import {
  AMOSTRAS_POR_SEGUNDO,
  abrirCodificador,
  SEGUNDOS_POR_PACOTE,
  VOZ_EM_OPUS,
} from '../../pecas/codificadorOpus.ts';
import type { VoiceNote } from '../contrato.ts';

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
    const { supported } = await AudioEncoder.isConfigSupported(VOZ_EM_OPUS);
    if (!supported) throw new Error('este navegador não codifica Opus');
    return gravar(fluxo);
  },
};

function gravar(fluxo: MediaStream): GravacaoDeVoz {
  const codificador = abrirCodificador();
  // At this rate the context converts whatever the microphone gives.
  const contexto = new AudioContext({ sampleRate: AMOSTRAS_POR_SEGUNDO });
  const fonte = contexto.createMediaStreamSource(fluxo);
  const blocos = contexto.createScriptProcessor(4096, 1, 1);
  // The blocks come only while their way ends in the speakers, where nobody must hear them.
  const mudo = contexto.createGain();
  mudo.gain.value = 0;
  fonte.connect(blocos).connect(mudo).connect(contexto.destination);

  blocos.onaudioprocess = ({ inputBuffer }) => codificador.codificar(inputBuffer.getChannelData(0).slice());

  return {
    async parar() {
      for (const no of [fonte, blocos, mudo]) no.disconnect();
      try {
        const pacotes = await codificador.terminar();
        if (pacotes.length === 0) return null;
        const segundos = Math.max(1, Math.round(pacotes.length * SEGUNDOS_POR_PACOTE));
        return { mime: MIME_DA_VOZ, bytes: montarOgg(pacotes), segundos };
      } finally {
        contexto.close().catch(() => {});
        for (const trilha of fluxo.getTracks()) trilha.stop();
      }
    },
  };
}
