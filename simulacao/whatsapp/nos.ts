/** WhatsApp speaks in small trees: a tag, attributes and what is inside. */
import { type BinaryNode, getBinaryNodeChild, getBinaryNodeChildBuffer } from 'baileys';

export {
  getAllBinaryNodeChildren as todosDe,
  getBinaryNodeChild as filho,
  getBinaryNodeChildren as filhos,
} from 'baileys';

export type No = BinaryNode;

/** The server's own address, and the end of every phone's. */
export const SERVIDOR = 's.whatsapp.net';

/** Attributes without a value are left out. */
export function no(
  tag: string,
  atributos: Record<string, string | number | undefined> = {},
  conteudo?: No[] | Uint8Array | string,
): No {
  const attrs: Record<string, string> = {};
  for (const [nome, valor] of Object.entries(atributos)) {
    if (valor !== undefined) attrs[nome] = String(valor);
  }
  return conteudo === undefined ? { tag, attrs } : { tag, attrs, content: conteudo };
}

export function exigirFilho(pai: No | undefined, tag: string): No {
  const achado = getBinaryNodeChild(pai, tag);
  if (!achado) throw new Error(`<${pai?.tag}> came without <${tag}>`);
  return achado;
}

export function bytesDe(pai: No | undefined, tag: string): Buffer {
  const bytes = getBinaryNodeChildBuffer(pai, tag);
  if (!bytes) throw new Error(`<${pai?.tag}> came without the bytes of <${tag}>`);
  return Buffer.from(bytes);
}

export const segundos = (ms: number) => Math.floor(ms / 1000);
