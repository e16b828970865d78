import { mensagemDe } from './resposta.ts';
import type { Registro } from './valores.ts';

/** What other subjects need of the shop's one account. */
export interface ContaDaLoja {
  /** Null when nobody is signed in. */
  tokenValido(): Promise<string | null>;
  /** The id of the shop's store; empty when there is none. */
  atualizarLoja(): Promise<string>;
  /** Any status is an answer; rejects without one, with a reason fit to be shown. */
  chamar(
    caminho: string,
    opcoes: { method: string; token: string; corpo?: object; segundos: number },
  ): Promise<{ status: number; dados: Dados; doServidor: boolean }>;
}

type Dados = Registro | unknown[];

export type RespostaDaLoja =
  | { ok: true; dados: Dados }
  | { ok: false; status: number; dados: Dados }
  /** No answer. `enviado` says that the server may have heard the call all the same, and done what it asks. */
  | { ok: false; status: null; enviado: boolean; erro: string };

/** One call to the maker's server in the shop's name, never repeated. `rota` follows "/api/stores/{loja}/". */
export async function chamarPelaLoja(
  conta: ContaDaLoja,
  rota: string,
  { method = 'GET', corpo, segundos }: { method?: string; corpo?: object; segundos: number },
): Promise<RespostaDaLoja> {
  const semResposta = (erro: string) => ({ ok: false, status: null, enviado, erro }) as const;
  let enviado = false;
  try {
    const token = await conta.tokenValido();
    const loja = token && (await conta.atualizarLoja());
    if (!token || !loja) return semResposta('sem sessão');
    enviado = true;
    const caminho = `/api/stores/${encodeURIComponent(loja)}/${rota}`;
    const resposta = await conta.chamar(caminho, { method, token, segundos, ...(corpo && { corpo }) });
    const { status, dados, doServidor } = resposta;
    if (status < 200 || status > 299) return { ok: false, status, dados };
    // A friendly page with status 200 comes from a proxy; what became of the call is anybody's guess.
    return doServidor ? { ok: true, dados } : semResposta('resposta ilegível do servidor');
  } catch (erro) {
    return semResposta(mensagemDe(erro));
  }
}
