import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gravarInteiro, insistirJa } from '../base/arquivos.ts';
import { codigoDe, mensagemDe } from '../base/resposta.ts';
import type { AccountSession } from './sessao.ts';

interface Saida {
  /** By which the ended session is known again, should its file still be there; empty when there was none. */
  digital: string;
  /** Origins of the panel whose copy of that session is gone. */
  esqueceram: Set<string>;
}

/** The last sign-out, for what may only be done days later. */
export function lembrarSaida(dirDados: string, log: (linha: string) => void) {
  const arquivo = join(dirDados, 'saida-para-o-painel.txt');
  let saida = ler();

  function ler(): Saida | null {
    try {
      const [digital = '', ...esqueceram] = insistirJa(() => readFileSync(arquivo, 'utf8')).split('\n');
      return { digital, esqueceram: new Set(esqueceram) };
    } catch (erro) {
      return codigoDe(erro) === 'ENOENT' ? null : { digital: '', esqueceram: new Set() };
    }
  }

  function gravar(): void {
    if (!saida) return;
    try {
      gravarInteiro(arquivo, [saida.digital, ...saida.esqueceram].join('\n'));
    } catch (erro) {
      log(`conta: não consegui anotar a saída (${mensagemDe(erro)})`);
    }
  }

  const encerrou = (sessao: AccountSession): boolean => saida?.digital === digitalDe(sessao);

  return {
    /** Signing out once more, with nobody signed in, ends no other session. */
    saiu(sessao: AccountSession | null): void {
      saida = { digital: sessao ? digitalDe(sessao) : (saida?.digital ?? ''), esqueceram: new Set() };
      gravar();
    },
    encerrou,
    /** A server may give out the same tokens again. */
    entrou(sessao: AccountSession): void {
      if (!saida || !encerrou(sessao)) return;
      saida.digital = '';
      gravar();
    },

    painelDeveEsquecer(origem: string): boolean {
      if (!saida || saida.esqueceram.has(origem)) return false;
      saida.esqueceram.add(origem);
      return true;
    },
    painelEsqueceu: gravar,
  };
}

const digitalDe = ({ refresh_token }: AccountSession): string =>
  createHash('sha256').update(refresh_token).digest('hex');
