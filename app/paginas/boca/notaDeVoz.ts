/*
 * Resamples the sound to the encoder's rate, feeds it to the encoder one second at a time, and
 * answers with the packets that closing the encoder yields.
 */
import { AMOSTRAS_POR_SEGUNDO, abrirCodificador } from '../pecas/codificadorOpus.ts';

/** The sound as Opus packets of 20 ms, from which the program makes a voice message. */
export async function paraOpus(som: Float32Array<ArrayBuffer>, taxa: number): Promise<Uint8Array[]> {
  const amostras = await naTaxaDoOpus(som, taxa);
  const codificador = abrirCodificador();
  // The last slice is shorter unless the sound fills whole seconds.
  for (let i = 0; i < amostras.length; i += AMOSTRAS_POR_SEGUNDO)
    codificador.codificar(amostras.slice(i, i + AMOSTRAS_POR_SEGUNDO));
  return codificador.terminar();
}

async function naTaxaDoOpus(som: Float32Array<ArrayBuffer>, taxa: number): Promise<Float32Array> {
  // Rounded up, so a fraction of a sample at the end is not cut off.
  const quantas = Math.ceil((som.length * AMOSTRAS_POR_SEGUNDO) / taxa);
  const contexto = new OfflineAudioContext(1, quantas, AMOSTRAS_POR_SEGUNDO);
  const buffer = contexto.createBuffer(1, som.length, taxa);
  buffer.copyToChannel(som, 0);
  const fonte = new AudioBufferSourceNode(contexto, { buffer });
  fonte.connect(contexto.destination);
  // Without a start the source would render as silence.
  fonte.start();
  return (await contexto.startRendering()).getChannelData(0);
}
