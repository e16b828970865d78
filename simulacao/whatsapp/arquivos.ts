/** WhatsApp's store of files. Each one lies there encrypted, and the key travels in the message that names it. */
import { createCipheriv, createDecipheriv, createHash, createHmac, randomBytes } from 'node:crypto';
import {
  assertMediaContent,
  extractMessageContent,
  getContentType,
  getMediaKeys,
  type MediaType,
  type proto,
} from 'baileys';

export type TipoDeArquivo = 'foto' | 'video' | 'voz' | 'audio' | 'documento';

/** Where a file lies and what opens it, as messages carry it. */
export interface ArquivoGuardado {
  /**
   * The full address, host included; `directPath` is the path alone, and it is by that path that
   * `abrir` finds the file.
   */
  url: string;
  directPath: string;
  mediaKey: Uint8Array;
  fileSha256: Uint8Array;
  fileEncSha256: Uint8Array;
  fileLength: number;
  mediaKeyTimestamp: number;
}

export const HOST_DOS_ARQUIVOS = 'mmg.whatsapp.net';
export const HOST_DAS_FOTOS = 'pps.whatsapp.net';

/**
 * The media type takes part in deriving the keys from `mediaKey`, so a file opens only with a type
 * that derives the same keys as the one it was closed with.
 */
const CHAVES: Record<TipoDeArquivo | 'historico', MediaType> = {
  foto: 'image',
  video: 'video',
  voz: 'ptt',
  audio: 'audio',
  documento: 'document',
  historico: 'md-msg-hist',
};
/**
 * Bytes of the HMAC that stay at the end of a stored file. `guardar` appends them and `abrir` cuts
 * them off, so both must use the same number.
 */
const SELO = 10;

export class Arquivos {
  /** By path. */
  readonly #guardados = new Map<string, Buffer>();
  /**
   * Files that `vencer` took out of reach. Only `trazerDeNovo` looks here; to `atender` and
   * `abrir` they are gone.
   */
  readonly #vencidos = new Map<string, Buffer>();
  foraDoAr = false;

  /**
   * Stores ciphertext and seal together: 100 bytes are padded to 112 by AES-CBC and lie there as
   * 122. `fileSha256` and `fileLength` tell of the plain bytes, `fileEncSha256` of the stored
   * ones, seal included.
   */
  async guardar(dados: Buffer, tipo: keyof typeof CHAVES): Promise<ArquivoGuardado> {
    const chave = randomBytes(32);
    const { cipherKey, iv, macKey } = await getMediaKeys(chave, CHAVES[tipo]);
    const aes = createCipheriv('aes-256-cbc', cipherKey, iv);
    const fechado = Buffer.concat([aes.update(dados), aes.final()]);
    // The seal covers the iv too, though the iv is not stored: whoever has `mediaKey` derives it
    // again.
    const selo = createHmac('sha256', Buffer.from(macKey as Uint8Array))
      .update(iv)
      .update(fechado)
      .digest();
    const arquivo = Buffer.concat([fechado, selo.subarray(0, SELO)]);
    const caminho = this.#por(arquivo);
    return {
      url: `https://${HOST_DOS_ARQUIVOS}${caminho}`,
      directPath: caminho,
      mediaKey: chave,
      fileSha256: resumo(dados),
      fileEncSha256: resumo(arquivo),
      fileLength: dados.length,
      mediaKeyTimestamp: Math.floor(Date.now() / 1000),
    };
  }

  async abrir(mensagem: proto.IMessage): Promise<Buffer> {
    const { directPath, mediaKey } = assertMediaContent(mensagem);
    const arquivo = this.#guardados.get(directPath ?? '');
    if (!arquivo) throw new Error('this file is no longer at WhatsApp');
    // `imageMessage` becomes `image`. A voice message gives `audio` although it was closed as
    // `ptt`; Baileys derives the same keys for both.
    const tipo = getContentType(extractMessageContent(mensagem))?.replace('Message', '') as MediaType;
    const { cipherKey, iv } = await getMediaKeys(mediaKey, tipo);
    const aes = createDecipheriv('aes-256-cbc', cipherKey, iv);
    return Buffer.concat([aes.update(arquivo.subarray(0, -SELO)), aes.final()]);
  }

  /** A photo that everybody may see, unencrypted. */
  publicar(dados: Buffer): string {
    // The path comes from the content, so the same photo published twice keeps one entry and one
    // address.
    const caminho = `/v/t61/${resumo(dados).toString('hex')}.jpg`;
    this.#guardados.set(caminho, dados);
    return `https://${HOST_DAS_FOTOS}${caminho}`;
  }

  async atender(pedido: Request): Promise<Response> {
    if (this.foraDoAr) return new Response(null, { status: 503 });
    const { origin, pathname } = new URL(pedido.url);
    if (pedido.method === 'POST') {
      // An upload is kept byte for byte under the path it was sent to, since the sender has
      // encrypted it already.
      this.#guardados.set(pathname, Buffer.from(await pedido.arrayBuffer()));
      return Response.json({ url: `${origin}${pathname}`, direct_path: pathname });
    }
    const arquivo = this.#guardados.get(pathname);
    return arquivo ? new Response(new Uint8Array(arquivo)) : new Response(null, { status: 404 });
  }

  /** WhatsApp keeps files for some weeks only; then the phone that has the message must bring them again. */
  vencer(): void {
    for (const [caminho, arquivo] of this.#guardados) this.#vencidos.set(caminho, arquivo);
    this.#guardados.clear();
  }

  /** Answers the new path. */
  trazerDeNovo(caminho: string): string {
    // The same bytes get a fresh path, so the old `mediaKey` still opens them and only the path in
    // the message has to change.
    const arquivo = this.#guardados.get(caminho) ?? this.#vencidos.get(caminho);
    if (!arquivo) throw new Error('no phone has this file');
    return this.#por(arquivo);
  }

  #por(arquivo: Buffer): string {
    const caminho = `/v/t62/${randomBytes(12).toString('hex')}.enc`;
    this.#guardados.set(caminho, arquivo);
    return caminho;
  }
}

const resumo = (dados: Buffer) => createHash('sha256').update(dados).digest();
