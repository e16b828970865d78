import type { VitrineSessionGrant } from '../paginas/vitrine/contrato.ts';
import type { AccountSession } from './conta.ts';

/** What the panel needs to open signed in, as it stands: its start waits for this answer. */
export function concessao(
  sessao: Readonly<AccountSession> | null,
  origens: readonly string[],
): VitrineSessionGrant | null {
  if (!sessao) return null;
  const { access_token, refresh_token, user_type, user_id } = sessao;
  return { access_token, refresh_token, user_type, user_id, origens };
}
