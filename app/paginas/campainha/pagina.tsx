/*
 * Plays ringtones by name through Web Audio. Each call fades out what still sounds, schedules the
 * notes of the new ringtone ahead of time on the audio clock and resumes the context, which is
 * suspended again once the last note has ended. The context and its compressor are made at the
 * first call and kept for the later ones, and the list of sounding notes is what the next call has
 * to silence.
 */
import { escolherToque, type Toque } from '../../whatsapp/aba/toques.ts';

declare global {
  /** The program's way to ring. */
  var tocar: ((toque: string) => Promise<void>) | undefined;
}

/**
 * An exponential ramp can neither start from zero nor reach it, so this tiny gain stands for
 * silence.
 */
const SILENCIO = 0.0001;
const ALTO = 0.85;

interface Nota {
  onda: OscillatorNode;
  volume: GainNode;
}

let alto: { audio: AudioContext; saida: AudioNode } | undefined;
let tocando: Nota[] = [];

document.title = 'Campainha';
globalThis.tocar = async (nome) => {
  alto ??= ligarSom();
  const { audio, saida } = alto;
  calar(audio.currentTime);
  tocando = agendar(escolherToque(nome), audio, saida);
  const [ultima] = tocando.slice(-1);
  // A context that runs on keeps the computer at work all day.
  ultima?.onda.addEventListener('ended', () => {
    // A newer call has put other notes in the list by then, so the end of a note that was cut off
    // doesn't suspend the context under the new ringtone.
    if (tocando.includes(ultima)) audio.suspend();
  });
  await audio.resume();
};

/** Loud in a loud shop, and never torn. */
function ligarSom() {
  const audio = new AudioContext();
  const saida = new DynamicsCompressorNode(audio, {
    threshold: -18,
    knee: 12,
    ratio: 6,
    attack: 0.003,
    release: 0.12,
  });
  saida.connect(audio.destination);
  return { audio, saida };
}

function agendar(toque: Toque, audio: AudioContext, saida: AudioNode): Nota[] {
  const { notas, vezes, espaco, dura, tipo } = toque;
  const inicio = audio.currentTime + 0.02;
  const cada = dura / notas.length;
  return Array.from({ length: vezes }, (_, vez) =>
    notas.map((frequency, i) => {
      // With dura 0.6, three notes and espaco 1, cada is 0.2, and the second note of the second
      // round starts at inicio + 1.2.
      const comeca = inicio + vez * espaco + i * cada;
      const onda = new OscillatorNode(audio, { type: tipo, frequency });
      const volume = new GainNode(audio, { gain: SILENCIO });
      volume.gain
        .setValueAtTime(SILENCIO, comeca)
        .exponentialRampToValueAtTime(ALTO, comeca + 0.012)
        .exponentialRampToValueAtTime(SILENCIO, comeca + cada);
      onda.connect(volume).connect(saida);
      onda.start(comeca);
      onda.stop(comeca + cada + 0.05);
      return { onda, volume };
    }),
  ).flat();
}

/** The newest ringtone wins. A short fade, since a sound that is cut clicks. */
function calar(agora: number): void {
  for (const { onda, volume } of tocando) {
    const altura = Math.max(volume.gain.value, SILENCIO);
    volume.gain
      .cancelScheduledValues(agora)
      .setValueAtTime(altura, agora)
      .exponentialRampToValueAtTime(SILENCIO, agora + 0.02);
    // A later stop replaces the one set in agendar, also for notes that have not begun. It comes
    // 0.01 after the fade has ended.
    onda.stop(agora + 0.03);
  }
  tocando = [];
}
