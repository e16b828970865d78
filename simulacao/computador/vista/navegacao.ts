/*
 * Turns the raw protocol events of one browser tab into the ordered load events that a program
 * expects, and lets the program veto navigations and requests. Listeners are attached first and
 * the protocol domains switched on after them; the answered object then starts loads and reloads.
 * Loads under way share a map, from their start to their commit or cancellation. Two waiting
 * lists, one fed by the program's calls and one by the page's own requests, settle at the start
 * who began a load, and so whether the program is asked about it.
 */
import type { CDPSession } from 'playwright-core';
import type { AcontecimentoDaVista, Carga } from '../protocolo.ts';
import { codigoDoErro } from './errosDeRede.ts';

export interface OuvintesDaNavegacao {
  aconteceu(acontecimento: AcontecimentoDaVista): void;
  /** True when the program prevents a navigation that the page itself started, or a server's redirection. */
  vaiNavegar(url: string, principal: boolean, redirecionada: boolean): Promise<boolean>;
  /** Asked about each request of a page that the program watches. */
  podePedir(url: string): Promise<boolean>;
  janelaNova(url: string, nome: string): void;
  /** A page wants an address that belongs to another program of the computer, such as a mail address. */
  sairParaOSistema(url: string, principal: boolean): Promise<void>;
}

export interface Navegacao {
  carregar(carga: Carga): Promise<void>;
  recarregar(semCache: boolean): Promise<void>;
}

interface EmCurso {
  url: string;
  principal: boolean;
  daPagina: boolean;
  erro?: string;
  codigo?: number;
  situacao?: string;
}

/**
 * Schemes that the browser handles itself; `mailto:` is not among them, so a page's navigation
 * there may be handed to the system.
 */
const DO_NAVEGADOR = /^(https?|file|data|blob|about|javascript|chrome-error):/i;

/** Follows what loads in a page and tells it in the order and with the words of Electron. */
export async function seguirNavegacao(
  sessao: CDPSession,
  ouvintes: OuvintesDaNavegacao,
  vigiada: boolean,
): Promise<Navegacao> {
  // Taken off its object, so it is called without `this`; an implementation must not depend on it.
  const { aconteceu } = ouvintes;
  // Keyed by loader id, which a document's network request carries as its request id, so the Fetch
  // and Network handlers find the same entry.
  const emCurso = new Map<string, EmCurso>();
  /** What the program, and what the page, asked for and has not started to load yet. */
  const doPrograma: { url: string }[] = [];
  const daPagina: string[] = [];
  const { frameTree } = await sessao.send('Page.getFrameTree');
  const quadroPrincipal = frameTree.frame.id;
  let comErro = false;
  let carregando = false;

  const falhar = ({ url, principal, erro = 'net::ERR_FAILED' }: EmCurso) => {
    const descricao = erro.replace('net::', '');
    const codigo = codigoDoErro(descricao);
    aconteceu({ tipo: 'falhou', codigo, descricao, url, principal, cancelada: descricao === 'ERR_ABORTED' });
  };

  sessao.on('Page.frameStartedNavigating', ({ frameId, url, loaderId, navigationType }) => {
    const principal = frameId === quadroPrincipal;
    const dentro = /sameDocument/i.test(navigationType);
    // `tirar` stands first so that a subframe's entry is used up too; left behind, it would pass
    // off a later load of that address as the page's.
    const pelaPagina = tirar(daPagina, url) || !principal;
    // The browser may spell an address differently, say with a slash added at its end, so without
    // an exact match the oldest request counts.
    const pedida = doPrograma.find((uma) => uma.url === url) ?? doPrograma[0];
    const peloPrograma = !pelaPagina && pedida !== undefined && tirar(doPrograma, pedida);
    // Leaves only now, because a jump within the document must also use up its entry in the lists.
    if (dentro) return;
    const navegacao: EmCurso = { url, principal, daPagina: !peloPrograma };
    emCurso.set(loaderId, navegacao);
    if (principal && !carregando) {
      carregando = true;
      aconteceu({ tipo: 'comecou' });
    }
    aconteceu({ tipo: 'navegacao', url, principal, dentro });
    if (DO_NAVEGADOR.test(url) || !navegacao.daPagina) return;
    return ouvintes
      .vaiNavegar(url, principal, false)
      .then((impedida) => (impedida ? undefined : ouvintes.sairParaOSistema(url, principal)));
  });

  sessao.on('Fetch.requestPaused', async ({ requestId, networkId, request, redirectedRequestId }) => {
    if (vigiada && !(await ouvintes.podePedir(request.url))) {
      sessao.send('Fetch.failRequest', { requestId, errorReason: 'BlockedByClient' }).catch(() => {});
      return;
    }
    const navegacao = emCurso.get(networkId ?? '');
    const redirecionada = redirectedRequestId !== undefined;
    // The program is not asked about the first request of its own load, but it is about a
    // redirection of it. Requests that belong to no followed load go straight on.
    const impedida =
      navegacao &&
      (navegacao.daPagina || redirecionada) &&
      (await ouvintes.vaiNavegar(request.url, navegacao.principal, redirecionada));
    await (impedida
      ? sessao.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' })
      : sessao.send('Fetch.continueRequest', { requestId })
    ).catch(() => {});
  });

  sessao.on('Network.responseReceived', ({ requestId, type, response }) => {
    const navegacao = type === 'Document' && emCurso.get(requestId);
    if (navegacao) Object.assign(navegacao, { codigo: response.status, situacao: response.statusText });
  });
  sessao.on('Network.loadingFailed', ({ requestId, type, errorText }) => {
    const navegacao = type === 'Document' && emCurso.get(requestId);
    if (!navegacao) return;
    // Kept for `Page.frameNavigated`, which reports it once the error page commits.
    navegacao.erro = errorText;
    // A cancelled load leaves the page as it was; any other failure commits a page of its own, told below.
    if (errorText !== 'net::ERR_ABORTED') return;
    emCurso.delete(requestId);
    falhar(navegacao);
  });

  sessao.on('Page.frameNavigated', ({ frame }) => {
    const navegacao = emCurso.get(frame.loaderId);
    emCurso.delete(frame.loaderId);
    const principal = frame.id === quadroPrincipal;
    if (frame.unreachableUrl) {
      if (principal) comErro = true;
      // Without a followed load there is no `erro`, and `falhar` falls back to ERR_FAILED.
      falhar({ daPagina: false, ...navegacao, url: frame.unreachableUrl, principal });
    } else if (principal) {
      comErro = false;
      // The protocol gives the fragment apart, with its `#`: a page at `/a` with `#b` is told as
      // `/a#b`.
      const url = `${frame.url}${frame.urlFragment ?? ''}`;
      aconteceu({
        tipo: 'navegou',
        url,
        codigo: navegacao?.codigo ?? 200,
        situacao: navegacao?.situacao ?? '',
      });
    }
  });
  sessao.on('Page.navigatedWithinDocument', ({ frameId, url }) => {
    if (frameId === quadroPrincipal && !comErro) aconteceu({ tipo: 'navegouDentro', url });
  });
  sessao.on('Page.domContentEventFired', () => {
    if (carregando && !comErro) aconteceu({ tipo: 'domPronto' });
  });
  sessao.on('Page.loadEventFired', () => {
    if (carregando && !comErro) aconteceu({ tipo: 'carregou' });
  });
  sessao.on('Page.lifecycleEvent', ({ frameId, name }) => {
    if (frameId === quadroPrincipal && name === 'firstPaint') aconteceu({ tipo: 'pintou' });
  });
  sessao.on('Page.frameStoppedLoading', ({ frameId }) => {
    // Unlike the DOM and load events, the stop is told after an error too, so each `comecou` can
    // get its `parou`.
    if (frameId !== quadroPrincipal || !carregando) return;
    carregando = false;
    aconteceu({ tipo: 'parou' });
  });

  // What slips past the page scripts that answer new windows reaches the program all the same.
  sessao.on('Page.windowOpen', ({ url, windowName }) => ouvintes.janelaNova(url, windowName));
  sessao.on('Page.frameRequestedNavigation', ({ url, disposition }) => {
    if (disposition === 'currentTab') daPagina.push(url);
    else if (disposition !== 'download') ouvintes.janelaNova(url, '');
  });

  // Comes after the listeners, so no event is missed. An unwatched page has only its document
  // requests paused; a watched one has them all.
  await Promise.all([
    sessao.send('Page.enable'),
    sessao.send('Page.setLifecycleEventsEnabled', { enabled: true }),
    sessao.send('Network.enable'),
    sessao.send('Fetch.enable', {
      patterns: [{ urlPattern: '*', ...(!vigiada && { resourceType: 'Document' }) }],
    }),
  ]);

  return {
    async carregar({ url, cabecalhos }) {
      if (cabecalhos) await sessao.send('Network.setExtraHTTPHeaders', { headers: cabecalhos });
      // A fresh object, since `tirar` compares by identity and two loads may share an address.
      const pedida = { url };
      doPrograma.push(pedida);
      try {
        await sessao.send('Page.navigate', { url });
      } catch {
        // A rejected call is told as a `falhou` event and `carregar` still resolves.
        falhar({ url, principal: true, daPagina: false, erro: 'ERR_INVALID_URL' });
      }
      // Not the same address asked for again meanwhile, which is about to start.
      tirar(doPrograma, pedida);
      if (cabecalhos) await sessao.send('Network.setExtraHTTPHeaders', { headers: {} });
    },
    async recarregar(semCache) {
      const { frameTree } = await sessao.send('Page.getFrameTree');
      const { frame } = frameTree;
      // While an error page stands, `frame.url` is that page's own address; `unreachableUrl` holds
      // the one that was wanted.
      doPrograma.push({ url: frame.unreachableUrl ?? frame.url });
      await sessao.send('Page.reload', { ignoreCache: semCache });
    },
  };
}

/**
 * Removes only the first match: taking `a` from `[a, b, a]` leaves `[b, a]` and answers true.
 */
function tirar<T>(lista: T[], item: T): boolean {
  const lugar = lista.indexOf(item);
  if (lugar >= 0) lista.splice(lugar, 1);
  return lugar >= 0;
}
