import type { SessaoGuardada, VitrineSessionGrant } from './contrato.ts';

/** Where the panel keeps its own sign-in. */
const CHAVES = ['lembrar_login', 'access_token', 'refresh_token', 'user_type', 'user_id'];

/** Before the panel's first script: one that still runs would write back what is removed. */
export function esquecerSessao(guardas: readonly Pick<Storage, 'removeItem'>[]): void {
  for (const guarda of guardas) for (const chave of CHAVES) guarda.removeItem(chave);
}

/**
 * Signs the shop in to the panel as the program is. The view also shows other people's sites when a link leads
 * there: they never receive the session. Without one nothing is touched: a shop may be signed in by itself.
 */
export function entregarSessao(
  sessao: VitrineSessionGrant | null,
  origem: string,
  guarda: Pick<Storage, 'setItem'>,
): void {
  if (!sessao?.access_token || !sessao.origens.includes(origem)) return;
  guarda.setItem('lembrar_login', 'sim');
  guarda.setItem('access_token', sessao.access_token);
  guarda.setItem('refresh_token', sessao.refresh_token);
  guarda.setItem('user_type', sessao.user_type);
  guarda.setItem('user_id', String(sessao.user_id));
}

/** Null without one. A sign-in that the panel was told to forget with its page is nobody else's business. */
export function lerSessao(guarda: Pick<Storage, 'getItem'>): SessaoGuardada | null {
  const ler = (chave: string) => guarda.getItem(chave) ?? '';
  const refresh_token = ler('refresh_token');
  return refresh_token ? { refresh_token, user_type: ler('user_type'), user_id: ler('user_id') } : null;
}

const ENTRE_OLHADAS_MS = 1000;

/** Tells each session that comes or goes from now on. The page's own writes raise no event in it. */
export function acompanharSessao(
  guarda: Pick<Storage, 'getItem'>,
  contar: (sessao: SessaoGuardada | null) => void,
): void {
  let vista = lerSessao(guarda)?.refresh_token;
  setInterval(() => {
    const agora = lerSessao(guarda);
    if (agora?.refresh_token === vista) return;
    vista = agora?.refresh_token;
    contar(agora);
  }, ENTRE_OLHADAS_MS);
}
