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

/** Why a request got no answer. Only the code goes on: the client's own message can quote a header, and so a token. */
export function falhaDaRede(erro: unknown, segundos: number): string {
  if (!(erro instanceof Error)) return 'falha de rede';
  if (erro.name === 'TimeoutError') return `sem resposta em ${segundos} segundos`;
  return `falha de rede ${codigoDe(erro.cause)}`.trim();
}
