/**
 * The settings that all devices of an account share, kept by the servers as sealed patches. The shop's phone writes
 * its address book there; what the linked devices write stays with them.
 */
import { randomBytes } from 'node:crypto';
import { chatModificationToAppPatch, encodeSyncdPatch, newLTHashState, proto } from 'baileys';
import { filho, type No, no } from './nos.ts';
import type { Telefone } from './telefone.ts';

const ONDE_FICAM_OS_CONTATOS = 'critical_unblock_low';

export class Agenda {
  readonly chave = {
    keyId: { keyId: Buffer.from([0, 0, 0, 0, 0, 1]) },
    keyData: { keyData: randomBytes(32), timestamp: Math.floor(Date.now() / 1000) },
  };
  readonly #nomes = new Map<string, string>();
  readonly #colecoes = new Map<string, Uint8Array[]>();
  #estado = newLTHashState();

  nomeDe({ pn }: Telefone): string | undefined {
    return this.#nomes.get(pn);
  }

  /** Answers what the other devices have to hear. */
  async salvar({ pn, lid }: Telefone, nome: string): Promise<No> {
    this.#nomes.set(pn, nome);
    const mudanca = chatModificationToAppPatch(
      { contact: { fullName: nome, firstName: nome, lidJid: lid } },
      pn,
    );
    const chave = this.chave.keyId.keyId.toString('base64');
    const { patch, state } = await encodeSyncdPatch(
      mudanca,
      chave,
      this.#estado,
      async () => this.chave.keyData,
    );
    this.#estado = state;
    const version = this.#guardar(ONDE_FICAM_OS_CONTATOS, patch);
    return no('collection', { name: ONDE_FICAM_OS_CONTATOS, version });
  }

  /** A device brings a patch of its own, or asks for those that came after the last one it knows. */
  sincronizar(colecao: No): No {
    const { name = '', version = '0' } = colecao.attrs;
    const trazido = filho(colecao, 'patch')?.content;
    if (trazido) {
      const patch = proto.SyncdPatch.decode(trazido as Uint8Array);
      return no('collection', { name, version: this.#guardar(name, patch) });
    }
    const novos = (this.#colecoes.get(name) ?? []).slice(Number(version));
    const patches = novos.map((patch) => no('patch', {}, patch));
    return no('collection', { name, version }, [no('patches', {}, patches)]);
  }

  #guardar(nome: string, patch: proto.ISyncdPatch): number {
    const colecao = this.#colecoes.get(nome) ?? [];
    this.#colecoes.set(nome, colecao);
    const version = colecao.length + 1;
    colecao.push(proto.SyncdPatch.encode({ ...patch, version: { version } }).finish());
    return version;
  }
}
