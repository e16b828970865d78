import { registroDe, textoDe } from './valores.ts';

/** The outcome of something that can fail in front of the shopkeeper; `erro` is a sentence in Portuguese. */
export type Resposta<T extends object = object> = ({ ok: true } & T) | { ok: false; erro: string };

/** The words of whatever was thrown, for a log line or a reason. */
export function mensagemDe(erro: unknown): string {
  if (erro instanceof Error) return erro.message;
  return erro === undefined || erro === null ? '' : String(erro);
}

/** The short name that Node and Electron give a failure, such as "ENOENT"; empty without one. */
export const codigoDe = (erro: unknown): string => textoDe(registroDe(erro).code);

const FALHAS_DA_REDE: readonly [RegExp, string][] = [
  [/^(ENOTFOUND|EAI_AGAIN|ENETDOWN|ENETUNREACH|EHOSTUNREACH)$/, 'este computador está sem internet'],
  [/^ECONNREFUSED$/, 'a conexão foi recusada'],
  [/^(ECONNRESET|EPIPE|UND_ERR_SOCKET)$/, 'a conexão caiu'],
  [/TIMEOUT|TIMEDOUT/, 'ninguém respondeu a tempo'],
  // A clock that went wrong is the usual reason.
  [/^CERT_(HAS_EXPIRED|NOT_YET_VALID)$/, 'confira a data e a hora deste computador'],
];

/** Why a request got no answer, for the shopkeeper. The client's own message can quote a header, and so a token. */
export function falhaDaRede(erro: unknown, segundos: number): string {
  const { name, cause } = registroDe(erro);
  if (name === 'TimeoutError') return `sem resposta em ${segundos} segundos`;
  const codigo = codigoDe(cause);
  return FALHAS_DA_REDE.find(([qual]) => qual.test(codigo))?.[1] ?? 'falha de rede';
}
