/*
 * Holds the Portuguese sentences and ready-made failed outcomes for a server that cannot answer or
 * an account that changed mid-request.
 */
import { mensagemDe } from '../../base/resposta.ts';

export const SERVIDOR_FORA =
  'o servidor está fora do ar agora — não é a sua senha. Tente de novo daqui a pouco.';

export const CONTA_MUDOU = { ok: false, erro: 'a conta mudou enquanto isso — tente de novo' } as const;

export const semConexao = (erro: unknown) =>
  ({ ok: false, erro: `sem conexão com o servidor (${mensagemDe(erro)})` }) as const;
