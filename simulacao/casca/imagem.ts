import { readFileSync } from 'node:fs';

const PNG = Buffer.from([0x89, 0x50, 0x4e, 0x47]);

/** A picture as it came, PNG or JPEG; only a PNG can be given back as one. */
export class Imagem implements Pick<Electron.NativeImage, 'isEmpty' | 'getSize' | 'toPNG' | 'toDataURL'> {
  readonly #bytes: Buffer;

  constructor(bytes: Buffer) {
    this.#bytes = bytes;
  }

  isEmpty(): boolean {
    return this.#bytes.length === 0;
  }

  getSize(): Electron.Size {
    if (!this.#bytes.subarray(0, 4).equals(PNG)) return { width: 0, height: 0 };
    return { width: this.#bytes.readUInt32BE(16), height: this.#bytes.readUInt32BE(20) };
  }

  toPNG(): Buffer {
    return Buffer.from(this.#bytes);
  }

  toDataURL(): string {
    const tipo = this.isEmpty() || this.#bytes.subarray(0, 4).equals(PNG) ? 'png' : 'jpeg';
    return `data:image/${tipo};base64,${this.#bytes.toString('base64')}`;
  }
}

export const nativeImage = {
  createEmpty: () => new Imagem(Buffer.alloc(0)),
  createFromBuffer: (bytes: Buffer) => new Imagem(Buffer.from(bytes)),
  createFromDataURL: (endereco: string) =>
    new Imagem(Buffer.from(endereco.slice(endereco.indexOf(',') + 1), 'base64')),
  /** A file that is missing or cannot be read gives an empty image. */
  createFromPath(caminho: string): Imagem {
    try {
      return new Imagem(readFileSync(caminho));
    } catch {
      return nativeImage.createEmpty();
    }
  },
};

/** As the computer's screen takes pictures; null for an empty one. */
export function emEndereco(imagem: Imagem | string | null | undefined): string | null {
  const aberta = typeof imagem === 'string' ? nativeImage.createFromPath(imagem) : imagem;
  return !aberta || aberta.isEmpty() ? null : aberta.toDataURL();
}
