/*
 * Reads, writes and removes cookies of a browser context in Electron's terms, and clears what
 * pages have stored. The cookie functions work on the context directly, whereas clearing needs a
 * protocol session, which is borrowed from the first open page and given back afterwards.
 */
import type { Cookie as CookieDaPagina } from 'playwright-core';
import type { Cookie } from '../protocolo.ts';
import type { Particao } from './navegador.ts';

const MESMO_SITE = { no_restriction: 'None', lax: 'Lax', strict: 'Strict', unspecified: 'Lax' } as const;

export async function lerCookies(
  { contexto }: Particao,
  filtro: Electron.CookiesGetFilter,
): Promise<Cookie[]> {
  const cookies = await contexto.cookies(filtro.url);
  // Conditions add up, and one left undefined is no condition. A leading dot in the wanted domain
  // is dropped, so .loja.example and loja.example find the same cookies, subdomains included.
  const serve = (cookie: CookieDaPagina) =>
    (filtro.name === undefined || cookie.name === filtro.name) &&
    (filtro.path === undefined || cookie.path === filtro.path) &&
    (filtro.secure === undefined || cookie.secure === filtro.secure) &&
    (filtro.session === undefined || filtro.session === (cookie.expires === -1)) &&
    (filtro.domain === undefined || `.${cookie.domain}`.endsWith(`.${filtro.domain.replace(/^\./, '')}`));
  // An expiry of -1 marks a session cookie, which then carries no expirationDate at all.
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

export async function gravarCookie(
  { contexto }: Particao,
  {
    url,
    name = '',
    value = '',
    domain,
    path,
    secure,
    httpOnly,
    expirationDate,
    sameSite,
  }: Electron.CookiesSetDetails,
): Promise<void> {
  const endereco = new URL(url);
  // Without a path the cookie holds for the whole host. Unless told otherwise it is secure just
  // for no_restriction, since browsers refuse SameSite=None without Secure.
  await contexto.addCookies([
    {
      name,
      value,
      domain: domain ?? endereco.hostname,
      path: path ?? '/',
      secure: secure ?? sameSite === 'no_restriction',
      httpOnly: httpOnly ?? false,
      expires: expirationDate ?? -1,
      sameSite: MESMO_SITE[sameSite ?? 'lax'],
    },
  ]);
}

export async function tirarCookie({ contexto }: Particao, url: string, name: string): Promise<void> {
  const dela = (await contexto.cookies(url)).filter((cookie) => cookie.name === name);
  // Domain and path come from the cookies found, so those of the same name that the address does
  // not reach stay.
  await Promise.all(dela.map(({ domain, path }) => contexto.clearCookies({ name, domain, path })));
}

/** Cookies, local storage and all else that pages keep; of one origin or of all. */
export async function limparDados({ contexto }: Particao, origem: string | null): Promise<void> {
  const pagina = contexto.pages()[0];
  // The session hangs on a page; with none open, nothing is cleared.
  if (!pagina) return;
  const sessao = await contexto.newCDPSession(pagina);
  await sessao.send('Storage.clearDataForOrigin', { origin: origem ?? '*', storageTypes: 'all' });
  if (origem === null) await contexto.clearCookies();
  await sessao.detach();
}
