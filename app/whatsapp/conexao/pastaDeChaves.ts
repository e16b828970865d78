import { readFile, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { gravarInteiroAosPoucos, insistir } from '../../base/arquivos.ts';
import { codigoDe } from '../../base/resposta.ts';

const MS_ATE_TENTAR_DE_NOVO = 10_000;

interface Chave {
  /** Null deletes it. */
  conteudo: string | null;
  firme: boolean;
}

/**
 * The files of a paired session, one for each key. Each is replaced whole, in the order of the writes, so that a power
 * cut leaves the shop paired. What a full disk does not take is kept here and tried again: without its keys the client
 * would drop what customers write, after they were told that it arrived.
 */
export class PastaDeChaves {
  readonly #caminho: string;
  readonly #porGravar = new Map<string, Chave>();
  readonly #emOrdem = new Map<string, Promise<void>>();
  #relogio: NodeJS.Timeout | undefined;
  #fechada = false;

  constructor(caminho: string) {
    this.#caminho = caminho;
  }

  /** Null only for what was never written. A file that cannot be read now throws: it is not a missing key. */
  async ler(nome: string): Promise<string | null> {
    const chave = this.#porGravar.get(nome);
    if (chave) return chave.conteudo;
    try {
      return await insistir(() => readFile(this.#arquivo(nome), 'utf8'));
    } catch (erro) {
      if (codigoDe(erro) === 'ENOENT') return null;
      throw erro;
    }
  }

  /** `firme` false is for keys that WhatsApp replaces by itself when one is lost. Never fails. */
  gravar(nome: string, conteudo: string | null, firme = true): Promise<void> {
    this.#porGravar.set(nome, { conteudo, firme });
    return this.#gravarEmOrdem(nome);
  }

  /** Nothing is written any more; done when the last write has ended, so that the folder can be deleted for good. */
  async fechar(): Promise<void> {
    this.#fechada = true;
    clearTimeout(this.#relogio);
    await Promise.all(this.#emOrdem.values());
  }

  #gravarEmOrdem(nome: string): Promise<void> {
    const anterior = this.#emOrdem.get(nome) ?? Promise.resolve();
    const vez = anterior
      .then(() => this.#gravarAgora(nome))
      .finally(() => {
        if (this.#emOrdem.get(nome) === vez) this.#emOrdem.delete(nome);
      });
    this.#emOrdem.set(nome, vez);
    return vez;
  }

  async #gravarAgora(nome: string): Promise<void> {
    const chave = this.#porGravar.get(nome);
    if (!chave || this.#fechada) return;
    const { conteudo, firme } = chave;
    try {
      if (conteudo !== null) await gravarInteiroAosPoucos(this.#arquivo(nome), conteudo, { firme });
      // What takes the place of a spent key may be among what the disk refused.
      else if (this.#relogio) return;
      else await insistir(() => rm(this.#arquivo(nome), { force: true }));
      if (this.#porGravar.get(nome) === chave) this.#porGravar.delete(nome);
    } catch {
      this.#relogio ??= setTimeout(() => this.#tentarDeNovo(), MS_ATE_TENTAR_DE_NOVO).unref();
    }
  }

  async #tentarDeNovo(): Promise<void> {
    this.#relogio = undefined;
    for (const nome of this.#porGravar.keys()) await this.#gravarEmOrdem(nome);
  }

  /** Some keys are named after an address, which holds signs that Windows takes for something else. */
  #arquivo(nome: string): string {
    return join(this.#caminho, `${nome.replace(/[/\\]/g, '__').replaceAll(':', '-')}.json`);
  }
}
