import { readFile, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { gravarInteiroAosPoucos, insistir } from '../../base/arquivos.ts';
import { codigoDe } from '../../base/resposta.ts';

/**
 * The files of a paired session, one for each key. Each is replaced whole, in the order of the writes, so that a power
 * cut leaves the shop paired.
 */
export class PastaDeChaves {
  readonly #caminho: string;
  readonly #emOrdem = new Map<string, Promise<void>>();
  #fechada = false;

  constructor(caminho: string) {
    this.#caminho = caminho;
  }

  /** Null only for what was never written. A file that cannot be read now throws: it is not a missing key. */
  async ler(nome: string): Promise<string | null> {
    await this.#emOrdem.get(nome)?.catch(() => {});
    try {
      return await insistir(() => readFile(this.#arquivo(nome), 'utf8'));
    } catch (erro) {
      if (codigoDe(erro) === 'ENOENT') return null;
      throw erro;
    }
  }

  /** `firme` false is for keys that WhatsApp replaces by itself when one is lost. */
  gravar(nome: string, conteudo: string | null, firme = true): Promise<void> {
    const anterior = this.#emOrdem.get(nome) ?? Promise.resolve();
    const vez = anterior
      .catch(() => {})
      .then(async () => {
        if (this.#fechada) return;
        if (conteudo === null) await insistir(() => rm(this.#arquivo(nome), { force: true }));
        else await gravarInteiroAosPoucos(this.#arquivo(nome), conteudo, { firme });
      })
      .finally(() => {
        if (this.#emOrdem.get(nome) === vez) this.#emOrdem.delete(nome);
      });
    this.#emOrdem.set(nome, vez);
    return vez;
  }

  /** Nothing is written any more; done when the last write has ended, so that the folder can be deleted for good. */
  async fechar(): Promise<void> {
    this.#fechada = true;
    await Promise.allSettled(this.#emOrdem.values());
  }

  /** Some keys are named after an address, which holds signs that Windows takes for something else. */
  #arquivo(nome: string): string {
    return join(this.#caminho, `${nome.replace(/[/\\]/g, '__').replaceAll(':', '-')}.json`);
  }
}
