/** Files as customers send them, made on the spot. */

export async function foto(semente: string, largura = 1200, altura = 900): Promise<string> {
  // Both sides can be given, so an upright picture needs no second function; the gradient, the
  // font size and the centre are all taken from the canvas itself.
  const tela = new OffscreenCanvas(largura, altura);
  const pincel = tela.getContext('2d');
  if (!pincel) return '';
  // The seed alone decides the colours, so one seed gives one look. For 'a' the sum is 97 * 37 =
  // 3589, and 3589 % 360 gives hue 349; the second stop then wraps round to (349 + 70) % 360 = 59.
  const matiz = [...semente].reduce((soma, letra) => soma + letra.charCodeAt(0) * 37, 0) % 360;
  const luz = pincel.createLinearGradient(0, 0, tela.width, tela.height);
  luz.addColorStop(0, `hsl(${matiz} 60% 62%)`);
  luz.addColorStop(1, `hsl(${(matiz + 70) % 360} 55% 30%)`);
  pincel.fillStyle = luz;
  pincel.fillRect(0, 0, tela.width, tela.height);
  pincel.font = `${tela.height / 2}px sans-serif`;
  pincel.textAlign = 'center';
  pincel.textBaseline = 'middle';
  pincel.fillText('🍛', tela.width / 2, tela.height / 2);
  return emBase64(await tela.convertToBlob({ type: 'image/png' }));
}

/** A soft tone, long enough to be interrupted. */
export function audio(segundos = 40, taxa = 8000): Promise<string> {
  // One byte for each sample, so the count is also the size of the data: 40 s at 8000 give 320000
  // bytes after a 44-byte WAV header.
  const amostras = segundos * taxa;
  const onda = new DataView(new ArrayBuffer(44 + amostras));
  const escrever = (lugar: number, texto: string) =>
    [...texto].forEach((letra, i) => {
      onda.setUint8(lugar + i, letra.charCodeAt(0));
    });
  escrever(0, 'RIFF');
  // The RIFF size leaves out its own first 8 bytes, hence 36 and not 44. The `true` in these calls
  // is little-endian, which WAV demands.
  onda.setUint32(4, 36 + amostras, true);
  escrever(8, 'WAVEfmt ');
  onda.setUint32(16, 16, true);
  onda.setUint16(20, 1, true);
  onda.setUint16(22, 1, true);
  onda.setUint32(24, taxa, true);
  // Bytes per second equal the sample rate just because there is one channel of 8 bits; with more
  // of either, this field and the block size at 32 must grow too.
  onda.setUint32(28, taxa, true);
  onda.setUint16(32, 1, true);
  onda.setUint16(34, 8, true);
  escrever(36, 'data');
  onda.setUint32(40, amostras, true);
  // 8-bit WAV samples are unsigned with silence at 128, so the wave swings between 108 and 148.
  for (let i = 0; i < amostras; i++) onda.setUint8(44 + i, 128 + 20 * Math.sin(i / 6));
  return emBase64(new Blob([onda.buffer]));
}

/**
 * Records about 600 ms of a canvas that changes colour. Without a time slice, `start` holds the
 * data back until `stop`, and that is what settles the promise.
 */
export function filme(): Promise<string> {
  const tela = Object.assign(document.createElement('canvas'), { width: 320, height: 240 });
  const pincel = tela.getContext('2d');
  const gravador = new MediaRecorder(tela.captureStream(10), { mimeType: 'video/webm' });
  const { promise, resolve } = Promise.withResolvers<string>();
  gravador.ondataavailable = ({ data }) => resolve(emBase64(data));
  gravador.start();
  let quadro = 0;
  // The canvas must keep changing while the recorder runs, since the captured stream takes its
  // frames from new drawing.
  const relogio = setInterval(() => {
    if (pincel) pincel.fillStyle = `hsl(${quadro++ * 20} 60% 50%)`;
    pincel?.fillRect(0, 0, 320, 240);
  }, 50);
  setTimeout(() => {
    clearInterval(relogio);
    gravador.stop();
  }, 600);
  return promise;
}

async function emBase64(arquivo: Blob): Promise<string> {
  const bytes = new Uint8Array(await arquivo.arrayBuffer());
  let letras = '';
  // `btoa` accepts characters up to 255, so each byte becomes one character. Going byte by byte
  // avoids the limit on arguments that a single call with a big array would hit.
  for (const byte of bytes) letras += String.fromCharCode(byte);
  return btoa(letras);
}

/**
 * The last digits choose colour and face, so a number keeps its portrait: 5511980007919 gives hue
 * 7919 % 360 = 359 and face 919 % 6 = 1. The SVG is URI-encoded because its own `%` and `#`-like
 * characters would otherwise be read as part of the address.
 */
export const retrato = (telefone: string): string => {
  const matiz = Number(telefone.slice(-4)) % 360;
  const rosto = ['👩', '👨', '👵', '🧔', '👩‍🦱', '🐶'][Number(telefone.slice(-3)) % 6];
  return `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect width="100" height="100" fill="hsl(${matiz} 45% 45%)"/><text x="50" y="70" font-size="56" text-anchor="middle">${rosto}</text></svg>`,
  )}`;
};
