import type { VitrineSessionGrant } from './contrato.ts';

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
