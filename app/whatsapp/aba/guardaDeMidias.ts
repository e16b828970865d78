import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gravarInteiro } from '../../base/arquivos.ts';
import { mensagemDe } from '../../base/resposta.ts';
import { type GuardaDeMidias, nomeDoArquivoDaMidia } from '../conexao.ts';

/** Photos, voice messages and files on this computer's disk: one file for each message, and no type or name of it. */
export function abrirGuardaDeMidias(pasta: string): GuardaDeMidias {
  const caminhoDaMidia = (id: string) => {
    const nome = nomeDoArquivoDaMidia(id);
    return nome && join(pasta, nome);
  };
  return {
    guardar(id, bytes) {
      const caminho = caminhoDaMidia(id);
      if (!caminho || bytes.length === 0) return;
      try {
        gravarInteiro(caminho, bytes);
      } catch (erro) {
        // It lives on in memory, and on the shop's phone.
        console.error('não consegui guardar a mídia do WhatsApp:', mensagemDe(erro));
      }
    },
    ler(id) {
      const caminho = caminhoDaMidia(id);
      try {
        return caminho ? readFileSync(caminho) : null;
      } catch {
        return null;
      }
    },
    tem(id) {
      const caminho = caminhoDaMidia(id);
      return caminho !== null && existsSync(caminho);
    },
  };
}
