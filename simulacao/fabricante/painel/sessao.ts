/** The session's place in the page's storage; the desktop program writes the same keys before the page starts. */
const CHAVES = ['lembrar_login', 'access_token', 'refresh_token', 'user_type', 'user_id'] as const;
type Chave = (typeof CHAVES)[number];

const API = document.querySelector<HTMLMetaElement>('meta[name=api]')?.content ?? '';
const LIMITE_MS = 15_000;

/** `status` 0: the server could not be asked. */
export class Falha extends Error {
  readonly status: number;
  constructor(status: number, texto: string) {
    super(texto);
    this.status = status;
  }
}

export const textoDaFalha = (erro: unknown): string =>
  erro instanceof Falha ? erro.message : 'algo deu errado — tente de novo';

/**
 * The lasting storage wins over the tab's; a key found in neither reads as empty.
 */
const ler = (chave: Chave): string => localStorage.getItem(chave) ?? sessionStorage.getItem(chave) ?? '';

export const estaDentro = (): boolean => ler('access_token') !== '';

let aoSair = () => {};
/** Called when the session ends, by the person or by the server. */
export function quandoSair(ouvinte: () => void): void {
  aoSair = ouvinte;
}

export function esquecer(): void {
  // Both storages are cleared, since `ler` would otherwise fall back to a leftover in the other.
  // The listener runs after that and finds no session.
  for (const chave of CHAVES) {
    localStorage.removeItem(chave);
    sessionStorage.removeItem(chave);
  }
  aoSair();
}

type Entrada = Record<Exclude<Chave, 'lembrar_login'>, string | number>;

export async function entrar(email: string, senha: string, lembrar: boolean): Promise<void> {
  // A refused login throws here, before anything is stored.
  const entrada = await ouFalha<Entrada>(
    await enviar('POST', '/api/auth/login', { corpo: { email, password: senha } }),
  );
  const lugar = lembrar ? localStorage : sessionStorage;
  for (const chave of CHAVES) {
    lugar.setItem(chave, chave === 'lembrar_login' ? (lembrar ? 'sim' : 'nao') : String(entrada[chave]));
  }
}

interface Opcoes {
  corpo?: object;
  signal?: AbortSignal;
  limite?: number;
}

/** Asks the server in the name of the account; rejects with a `Falha`. */
export async function chamar<T>(metodo: string, caminho: string, opcoes: Opcoes = {}): Promise<T> {
  // A 401 leads to one renewal and one repeat, with the token read afresh from storage. A second
  // 401 is not renewed again but becomes a `Falha`, as does a failed renewal.
  let resposta = await enviar(metodo, caminho, opcoes, ler('access_token'));
  if (resposta.status === 401) {
    await renovar();
    resposta = await enviar(metodo, caminho, opcoes, ler('access_token'));
  }
  return ouFalha(resposta);
}

async function renovar(): Promise<void> {
  const resposta = await enviar('POST', '/api/auth/refresh', {}, ler('refresh_token'));
  // Only a refused refresh token ends the session; with no connection or a 500 it is kept.
  // `ouFalha` then throws in either case.
  if (resposta.status === 401) esquecer();
  const { access_token } = await ouFalha<{ access_token: string }>(resposta);
  // The new token replaces the old one where it lies, so a login that was not to be remembered
  // stays in the tab's storage.
  const lugar = localStorage.getItem('access_token') === null ? sessionStorage : localStorage;
  lugar.setItem('access_token', access_token);
}

/**
 * Returns whatever status the server answers; only a `fetch` that rejects, be it for the network,
 * the time limit or the caller's signal, becomes status 0.
 */
async function enviar(
  metodo: string,
  caminho: string,
  { corpo, signal, limite = LIMITE_MS }: Opcoes,
  token = '',
): Promise<Response> {
  const prazo = AbortSignal.timeout(limite);
  try {
    return await fetch(`${API}${caminho}`, {
      method: metodo,
      headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
      signal: signal ? AbortSignal.any([signal, prazo]) : prazo,
      ...(corpo && { body: JSON.stringify(corpo) }),
    });
  } catch {
    throw new Falha(0, 'sem conexão com o servidor');
  }
}

async function ouFalha<T>(resposta: Response): Promise<T> {
  // A body that is not JSON counts as null, so even a 200 without readable data is thrown as a
  // `Falha`.
  const dados = await resposta.json().catch(() => null);
  if (resposta.ok && dados !== null) return dados;
  throw new Falha(resposta.status, dados?.error ?? 'o servidor está fora do ar agora');
}
