/**
 * How the simulated computer's microphone says a sentence: an opening tone, then two tones for each byte of the text,
 * one for each half. The stand-in for the recognition model reads them back, so any sentence can be heard.
 */

/** Of the 80 bands into which a recognition model sorts what it hears: one for each half byte from 0 to 15. */
export const TONS = [8, 12, 16, 20, 24, 27, 30, 33, 36, 39, 42, 45, 48, 51, 54, 57];
export const ABERTURA = 62;

/** The model looks at the sound in steps of 20 ms. */
const SEGUNDOS_POR_PASSO = 0.02;
export const PASSOS_POR_TOM = 4;
export const PASSOS_DA_ABERTURA = 10;

const AMOSTRAS_POR_SEGUNDO = 16_000;
const VOLUME = 12_000;

/** The sentence as a WAV file. The empty one is silence. */
export function soletrar(frase: string): Buffer {
  const tons = [...Buffer.from(frase)].flatMap((byte) =>
    [byte >> 4, byte & 15].map((meio) => TONS[meio] ?? 0),
  );
  const dito = [...tom(ABERTURA, PASSOS_DA_ABERTURA), ...tons.flatMap((banda) => tom(banda, PASSOS_POR_TOM))];
  return emWav([...silencio(0.8), ...(frase ? dito : []), ...silencio(0.7)]);
}

const silencio = (segundos: number): number[] => Array(Math.round(segundos * AMOSTRAS_POR_SEGUNDO)).fill(0);

function tom(banda: number, passos: number): number[] {
  const quantas = Math.round(passos * SEGUNDOS_POR_PASSO * AMOSTRAS_POR_SEGUNDO);
  const volta = (2 * Math.PI * hertz(banda)) / AMOSTRAS_POR_SEGUNDO;
  // It swells and fades, or each change would crackle in all bands.
  return Array.from({ length: quantas }, (_, i) =>
    Math.round(VOLUME * Math.sin(volta * i) * Math.min(1, i / 80, (quantas - i) / 80)),
  );
}

/** The middle of a band. The bands are equally wide below 1000 Hz and grow from there, as the ear hears. */
function hertz(banda: number): number {
  const porOitava = Math.log(6.4) / 27;
  const mel = ((15 + Math.log(8) / porOitava) * (banda + 1)) / 81;
  return mel < 15 ? (200 / 3) * mel : 1000 * Math.exp(porOitava * (mel - 15));
}

function emWav(amostras: number[]): Buffer {
  const som = Buffer.from(Int16Array.from(amostras).buffer);
  const cabeca = Buffer.alloc(44);
  cabeca.write('RIFF');
  cabeca.writeUInt32LE(36 + som.length, 4);
  cabeca.write('WAVEfmt ', 8);
  cabeca.writeUInt32LE(16, 16);
  cabeca.writeUInt16LE(1, 20); // plain samples
  cabeca.writeUInt16LE(1, 22); // one channel
  cabeca.writeUInt32LE(AMOSTRAS_POR_SEGUNDO, 24);
  cabeca.writeUInt32LE(AMOSTRAS_POR_SEGUNDO * 2, 28);
  cabeca.writeUInt16LE(2, 32);
  cabeca.writeUInt16LE(16, 34);
  cabeca.write('data', 36);
  cabeca.writeUInt32LE(som.length, 40);
  return Buffer.concat([cabeca, som]);
}
