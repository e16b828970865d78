import { closeSync, fsync, openSync, readFileSync, rmSync, writeSync } from 'node:fs';
import { promisify } from 'node:util';
import { gravarInteiro, insistirJa } from '../../base/arquivos.ts';
import { ehRegistro, type Registro } from '../../base/valores.ts';

const sincronizar = promisify(fsync);

/**
 * What came since the conversations were last written. WhatsApp delivers a message once: a power cut in the seconds
 * until the next write would take an order with it.
 */
export class Diario {
  readonly #arquivo: string;
  #linhas: string[];

  constructor(arquivo: string) {
    this.#arquivo = arquivo;
    this.#linhas = lerLinhas(arquivo);
  }

  get quantas(): number {
    return this.#linhas.length;
  }

  /** The notes of the last run; one that a power cut left half written is passed over. */
  ler(): Registro[] {
    return this.#linhas.flatMap<Registro>((linha) => {
      try {
        const valor: unknown = JSON.parse(linha);
        return ehRegistro(valor) ? valor : [];
      } catch {
        return [];
      }
    });
  }

  /** The program's own end costs nothing once this has begun; the power's, once it is done. */
  async anotar(valor: object): Promise<void> {
    // The break comes first: what is half written above must not spoil this note too.
    const linha = `\n${JSON.stringify(valor)}`;
    this.#linhas.push(linha);
    try {
      const aberto = openSync(this.#arquivo, 'a', 0o600);
      try {
        writeSync(aberto, linha);
        await sincronizar(aberto);
      } finally {
        closeSync(aberto);
      }
    } catch {
      // The conversations are written within seconds all the same.
    }
  }

  /** The first `quantas` notes now stand where they belong. */
  esquecer(quantas: number): void {
    this.#linhas.splice(0, quantas);
    if (this.#linhas.length > 0) gravarInteiro(this.#arquivo, this.#linhas.join(''));
    else rmSync(this.#arquivo, { force: true });
  }
}

function lerLinhas(arquivo: string): string[] {
  try {
    return insistirJa(() => readFileSync(arquivo, 'utf8')).split(/(?=\n)/);
  } catch {
    return [];
  }
}
