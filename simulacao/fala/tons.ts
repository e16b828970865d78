/**
 * How a sentence sounds here, from the simulated computer's microphone and in the program's own voice: an opening tone,
 * then two tones for each byte of the text, one for each half. The stand-in for the recognition model reads them back.
 */

/** Of the 80 bands into which a recognition model sorts what it hears: one for each half byte from 0 to 15. */
export const TONS = [8, 12, 16, 20, 24, 27, 30, 33, 36, 39, 42, 45, 48, 51, 54, 57];
export const ABERTURA = 62;

/** The model looks at the sound in steps of 20 ms. */
export const SEGUNDOS_POR_PASSO = 0.02;
export const PASSOS_POR_TOM = 4;
export const PASSOS_DA_ABERTURA = 10;

export const AMOSTRAS_POR_SEGUNDO = 16_000;
const VOLUME = 12_000;

/** The sentence as a WAV file. The empty one is silence. */
export function soletrar(frase: string): Buffer {
  const tons = [...Buffer.from(frase)].flatMap((byte) =>
    [byte >> 4, byte & 15].map((meio) => TONS[meio] ?? 0),
  );
  const dito = [...tom(ABERTURA, PASSOS_DA_ABERTURA), ...tons.flatMap((banda) => tom(banda, PASSOS_POR_TOM))];
  return emWav([...silencio(0.8), ...(frase ? dito : []), ...silencio(0.7)]);
}

/** What a tone of one half byte, or the opening one, looks like between -1 and 1. */
export const onda = (banda: number, passos: number, taxa: number): number[] =>
  tom(banda, passos, taxa).map((amostra) => amostra / VOLUME);

/** What the voice said in one piece. */
export function lerTons(amostras: Float32Array, taxa: number): string {
  const passo = SEGUNDOS_POR_PASSO * taxa;
  const meios: number[] = [];
  for (let i = PASSOS_DA_ABERTURA * passo; i < amostras.length; i += PASSOS_POR_TOM * passo) {
    const trecho = amostras.subarray(i, i + PASSOS_POR_TOM * passo);
    if (trecho.every((amostra) => Math.abs(amostra) < 0.05)) break;
    const forcas = TONS.map((banda) => forca(trecho, (2 * Math.PI * hertz(banda)) / taxa));
    meios.push(forcas.indexOf(Math.max(...forcas)));
  }
  const bytes = meios.flatMap((meio, i) => (i % 2 === 0 ? [meio * 16 + (meios[i + 1] ?? 0)] : []));
  return Buffer.from(bytes).toString();
}

/** How much of a tone is in it; `volta` is how far the tone turns from one sample to the next. */
function forca(trecho: Float32Array, volta: number): number {
  const junto = (onda: (angulo: number) => number) =>
    trecho.reduce((soma, amostra, i) => soma + amostra * onda(volta * i), 0);
  return Math.hypot(junto(Math.sin), junto(Math.cos));
}

const silencio = (segundos: number): number[] => Array(Math.round(segundos * AMOSTRAS_POR_SEGUNDO)).fill(0);

function tom(banda: number, passos: number, taxa = AMOSTRAS_POR_SEGUNDO): number[] {
  const quantas = Math.round(passos * SEGUNDOS_POR_PASSO * taxa);
  const volta = (2 * Math.PI * hertz(banda)) / taxa;
  // It swells and fades, or each change would crackle in all bands.
  return Array.from({ length: quantas }, (_, i) =>
    Math.round(VOLUME * Math.sin(volta * i) * Math.min(1, i / 80, (quantas - i) / 80)),
  );
}

/** The middle of a band. The bands are equally wide below 1000 Hz and grow from there, as the ear hears. */
export function hertz(banda: number): number {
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
