/*
 * Translates between the cookies of a browser context and the shapes that Electron uses to read,
 * set and remove them. Reading leaves the address to the context and checks the other conditions
 * here. Writing fills what the caller left out from the address, and removing first looks up the
 * cookies of an address to learn their exact domain and path.
 */
import type { Cookie as CookieDaPagina } from 'playwright-core';
import type { Cookie } from '../protocolo.ts';
import type { Particao } from './navegador.ts';

export async function lerCookies(
  { contexto }: Particao,
  filtro: Electron.CookiesGetFilter,
): Promise<Cookie[]> {
  const cookies = await contexto.cookies(filtro.url);
  // A condition left undefined lets all cookies pass. The added dots keep whole labels together:
  // loja.example matches caixa.loja.example but not minhaloja.example.
  const serve = (cookie: CookieDaPagina) =>
    (filtro.name === undefined || cookie.name === filtro.name) &&
    (filtro.path === undefined || cookie.path === filtro.path) &&
    (filtro.secure === undefined || cookie.secure === filtro.secure) &&
    (filtro.session === undefined || filtro.session === (cookie.expires === -1)) &&
    (filtro.domain === undefined || `.${cookie.domain}`.endsWith(`.${filtro.domain.replace(/^\./, '')}`));
  return cookies.filter(serve).map(({ name, value, domain, path, secure, httpOnly, expires, sameSite }) => ({
    name,
    value,
    domain,
    path,
    secure,
    httpOnly,
    sameSite: sameSite === 'None' ? 'no_restriction' : sameSite === 'Strict' ? 'strict' : 'lax',
    session: expires === -1,
    ...(expires !== -1 && { expirationDate: expires }),
  }));
}

const RESTRICOES = { strict: 'Strict', lax: 'Lax', no_restriction: 'None', unspecified: 'Lax' } as const;

export async function porCookie({ contexto }: Particao, dados: Electron.CookiesSetDetails): Promise<void> {
  const { url, name = '', value = '', domain, path, secure, httpOnly, expirationDate, sameSite } = dados;
  const { hostname, pathname, protocol } = new URL(url);
  // Without a path the cookie gets the folder of the address: /loja/caixa gives /loja/.
  await contexto.addCookies([
    {
      name,
      value,
      domain: domain ?? hostname,
      path: path ?? pathname.slice(0, pathname.lastIndexOf('/') + 1),
      secure: secure ?? protocol === 'https:',
      httpOnly: httpOnly ?? false,
      expires: expirationDate ?? -1,
      sameSite: RESTRICOES[sameSite ?? 'unspecified'],
    },
  ]);
}

export async function tirarCookie({ contexto }: Particao, url: string, nome: string): Promise<void> {
  // One name may stand under several domains or paths, and each is cleared by itself.
  for (const { name, domain, path } of await contexto.cookies(url)) {
    if (name === nome) await contexto.clearCookies({ name, domain, path });
  }
}
