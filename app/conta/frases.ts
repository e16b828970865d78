import { mensagemDe } from '../base/resposta.ts';

export const SERVIDOR_FORA =
  'o servidor está fora do ar agora — não é a sua senha. Tente de novo daqui a pouco.';

/** The answer to whatever is asked in the name of a session that the server has ended. */
export const SESSAO_TERMINOU = 'a sua sessão terminou — entre de novo na sua conta';

export const CONTA_MUDOU = { ok: false, erro: 'a conta mudou enquanto isso — tente de novo' } as const;

export const semConexao = (erro: unknown) =>
  ({ ok: false, erro: `sem conexão com o servidor (${mensagemDe(erro)})` }) as const;

/** A status is all there is to say. With 200, only a page in the server's place is a failure. */
export const peloNumero = (palavra: string, status: number): string =>
  status === 200 ? SERVIDOR_FORA : `${palavra} ${status}`;
