import { registroDe, textoDe } from '../base/valores.ts';
import type { Chamar } from './servidor.ts';

/** The server read the token and does not take it. */
const RECUSAS = [401, 403, 422];

/** A new access token; null when the server has ended the session. Rejects when it could not be asked. */
export async function renovarAcesso(chamar: Chamar, refresh_token: string): Promise<string | null> {
  const { status, dados, doServidor } = await chamar('/api/auth/refresh', {
    method: 'POST',
    token: refresh_token,
  });
  const novo = textoDe(registroDe(dados).access_token);
  if (status === 200 && novo) return novo;
  if (doServidor && RECUSAS.includes(status)) return null;
  throw new Error(`HTTP ${status}`);
}
