import { readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { gravarInteiro, insistirJa } from '../base/arquivos.ts';
import { codigoDe, mensagemDe } from '../base/resposta.ts';
import { registroDe, textoDe } from '../base/valores.ts';
import { lembrarSaida } from './saida.ts';
import { type AccountSession, paraGuardar } from './sessao.ts';

/** Protection of the system that only this Windows user can undo. Both throw while it is missing. */
export interface Cofre {
  cifrar(texto: string): string;
  decifrar(cifrado: string): string;
}

interface OpcoesDaGuarda {
  dirDados: string;
  log: (linha: string) => void;
  /** Without it, and whenever it fails, the tokens are kept in clear: nobody is signed out for its sake. */
  cofre?: Cofre | undefined;
}

const arquivoDaConta = (dirDados: string): string => join(dirDados, 'conta.json');
const arquivoDoUltimoEmail = (dirDados: string): string => join(dirDados, 'ultimo-email.txt');

const MARCA_DO_COFRE = 'cofre:';
/** An antivirus holds a file for a moment while it reads it; Node tries again only with `recursive`. */
const COM_PACIENCIA = { force: true, recursive: true, maxRetries: 5 };

export type Guarda = ReturnType<typeof abrirGuarda>;

/** The one owner of the session and of its files. What is in memory counts, even when the disk fails. */
export function abrirGuarda({ dirDados, log, cofre }: OpcoesDaGuarda) {
  const arquivo = arquivoDaConta(dirDados);
  const saida = lembrarSaida(dirDados, log);
  let ultimoEmail = lerUltimoEmail(dirDados);
  let sessao = lerSessao();

  function lerSessao(): AccountSession | null {
    try {
      const lido = registroDe(JSON.parse(insistirJa(() => readFileSync(arquivo, 'utf8'))));
      const guardada = paraGuardar({
        ...lido,
        access_token: abrir(textoDe(lido.access_token)),
        refresh_token: abrir(textoDe(lido.refresh_token)),
      });
      if (saida.encerrou(guardada)) apagar();
      else if (guardada.refresh_token) return guardada;
      else log('conta: a sessão guardada está incompleta - vai pedir login de novo');
    } catch (erro) {
      log(
        codigoDe(erro) === 'ENOENT'
          ? 'conta: sem sessão guardada (primeira vez neste computador)'
          : `conta: a sessão guardada não pôde ser lida (${motivo(erro)}) - vai pedir login de novo`,
      );
    }
    return null;
  }

  function abrir(guardado: string): string {
    if (!guardado.startsWith(MARCA_DO_COFRE)) return guardado;
    if (!cofre) throw new Error('falta a proteção que a fechou');
    return cofre.decifrar(guardado.slice(MARCA_DO_COFRE.length));
  }

  function fechar(token: string): string {
    try {
      return cofre ? MARCA_DO_COFRE + cofre.cifrar(token) : token;
    } catch {
      return token;
    }
  }

  /** The write that a power cut interrupted left a copy. */
  function apagar(): void {
    for (const um of [arquivo, `${arquivo}.tmp`]) {
      try {
        rmSync(um, COM_PACIENCIA);
      } catch (erro) {
        log(`conta: não consegui apagar a sessão: ${mensagemDe(erro)}`);
      }
    }
  }

  function gravar(): void {
    if (!sessao) return;
    try {
      const { access_token, refresh_token } = sessao;
      gravarInteiro(
        arquivo,
        JSON.stringify({
          ...sessao,
          access_token: fechar(access_token),
          refresh_token: fechar(refresh_token),
        }),
      );
    } catch (erro) {
      log(`conta: não consegui gravar a sessão: ${mensagemDe(erro)}`);
    }
  }

  return {
    get sessao(): AccountSession | null {
      return sessao;
    },
    get ultimoEmail(): string {
      return ultimoEmail;
    },
    /** Puts another session in the place of the present one. */
    trocar(nova: AccountSession): void {
      sessao = nova;
      saida.entrou(nova);
      gravar();
    },
    /** For what was changed in the session. */
    gravar,
    /** Noted before anything is deleted: a file that somebody else holds is then no session any more. */
    encerrar(): void {
      saida.saiu(sessao);
      sessao = null;
      apagar();
    },
    painelDeveEsquecer: saida.painelDeveEsquecer,
    painelEsqueceu: saida.painelEsqueceu,
    lembrarOEmail(email: string): void {
      const lembrado = email.trim();
      if (!lembrado) return;
      ultimoEmail = lembrado;
      try {
        gravarInteiro(arquivoDoUltimoEmail(dirDados), lembrado);
      } catch (erro) {
        log(`conta: não consegui lembrar o e-mail (${mensagemDe(erro)})`);
      }
    },
  };
}

function lerUltimoEmail(dirDados: string): string {
  try {
    return readFileSync(arquivoDoUltimoEmail(dirDados), 'utf8').trim();
  } catch {
    return '';
  }
}

/** The parser's message quotes the text it stumbled on, and that text holds the tokens. */
const motivo = (erro: unknown): string =>
  erro instanceof SyntaxError ? 'arquivo cortado' : mensagemDe(erro);
