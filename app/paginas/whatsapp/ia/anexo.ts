/*
 * Turns a file chosen by the shopkeeper into name, type and base64 text. Large pictures are first
 * redrawn smaller as JPEG, while other files go in whole or are refused by size. Failures in
 * opening or reading come out as errors whose text can be shown.
 */
import { base64De } from '../celular/base64.ts';

export interface Anexo {
  nome: string;
  mime: string;
  base64: string;
}

/**
 * A hint for the file picker; `lerAnexo` does not check the type against it.
 */
export const TIPOS_DO_ANEXO = 'image/*,application/pdf,.pdf,.txt,.csv';

const MAIOR_ANEXO = 15 * 1024 * 1024;
/** A phone's photo has ten times the dots that small print needs. */
const MAIOR_FOTO_INTEIRA = 1.5 * 1024 * 1024;
const MAIOR_LADO = 2400;

/** Throws with a sentence for the shopkeeper. */
export async function lerAnexo(arquivo: File): Promise<Anexo> {
  const nome = arquivo.name || 'arquivo';
  const mime = tipoDe(arquivo);
  // Comes before the size limit on purpose of order: a 20 MB photo is shrunk, while a 20 MB PDF is
  // refused.
  if (mime.startsWith('image/') && arquivo.size > MAIOR_FOTO_INTEIRA) {
    const foto = await encolherFoto(arquivo);
    // The type is now that of the redrawn picture, though the name keeps its old ending.
    return { nome, mime: foto.type, base64: await lerBytes(foto) };
  }
  // Before a byte is read: a film would take the page down.
  if (arquivo.size > MAIOR_ANEXO) throw new Error('O arquivo é grande demais (até 15 MB). Mande em partes.');
  return { nome, mime, base64: await lerBytes(arquivo) };
}

/**
 * The browser may leave the type empty, so the ending of the name decides; an unknown ending gives
 * an empty string.
 */
function tipoDe({ type, name }: File): string {
  if (type) return type.toLowerCase();
  if (/\.pdf$/i.test(name)) return 'application/pdf';
  return /\.(?:txt|csv)$/i.test(name) ? 'text/plain' : '';
}

async function lerBytes(arquivo: Blob): Promise<string> {
  try {
    return base64De(new Uint8Array(await arquivo.arrayBuffer()));
  } catch {
    throw new Error('não consegui ler o arquivo');
  }
}

async function encolherFoto(arquivo: File): Promise<Blob> {
  const foto = await createImageBitmap(arquivo).catch(() => {
    throw new Error('a foto não abriu');
  });
  // Capped at 1 so that a small picture is not enlarged. 4000 x 3000 gives 2400 / 4000 = 0.6 and
  // becomes 2400 x 1800.
  const escala = Math.min(1, MAIOR_LADO / Math.max(foto.width, foto.height));
  const [largura, altura] = [Math.round(foto.width * escala), Math.round(foto.height * escala)];
  const tela = new OffscreenCanvas(largura, altura);
  tela.getContext('2d')?.drawImage(foto, 0, 0, largura, altura);
  // Frees the decoded picture at once; it must come after the drawing.
  foto.close();
  return tela.convertToBlob({ type: 'image/jpeg', quality: 0.85 });
}
