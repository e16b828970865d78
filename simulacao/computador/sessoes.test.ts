/*
 * Runs small Electron programs on a simulated computer and checks what their sessions keep, clear,
 * present to sites, refuse and serve. One HTTP server and one computer start before the tests and
 * are shared by them, and the server's address reaches the programs as SITE. A test gives a
 * program's body to `escreverPrograma`, opens the resulting folder and compares what the program
 * noted with `anotar`. Two tests unplug the computer and put a new one with the same disk into the
 * shared variable, so whatever runs later uses that one.
 */
import assert from 'node:assert/strict';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { after, before, test } from 'node:test';
import { ligarComputador } from './computador.ts';
import { anotado, diario, escreverPrograma } from './programaDeProva.ts';
import type { Computador } from './tipos.ts';

/**
 * Answers with the user agent that the worker itself sees, which a page cannot read from its own
 * `navigator`.
 */
const AJUDANTE = 'onmessage = ({ source }) => source.postMessage(navigator.userAgent);';

let servidor: Server;
let ambiente: Record<string, string>;
/**
 * Replaced by the tests that pull the plug, so read it at the moment of use, as each `rodar` does.
 */
let computador: Computador;
before(async () => {
  servidor = createServer(({ url }, resposta) => {
    // Every other path gets the same HTML page. The helper needs a JavaScript type, or the browser
    // refuses to register it as a service worker.
    const script = url === '/ajudante.js';
    resposta.setHeader('content-type', script ? 'text/javascript' : 'text/html');
    resposta.end(script ? AJUDANTE : '<title>loja</title>');
  });
  await new Promise<void>((pronto) => servidor.listen(0, '127.0.0.1', pronto));
  ambiente = { SITE: `http://127.0.0.1:${(servidor.address() as AddressInfo).port}/` };
  computador = await ligarComputador({ ambiente });
});
after(async () => {
  // A connection still open would hold the server, and with it the test process, alive.
  servidor.closeAllConnections();
  servidor.close();
  await computador.desligarDaTomada();
});

test('what pages keep outlives the program and the computer, except where it was never meant to', async () => {
  const pasta = escreverPrograma('dados', async ({ app, BrowserWindow, session }, { anotar }) => {
    await app.whenReady();
    // Without a listener Electron quits when the last window closes, and the first `destroy` below
    // would end the loop.
    app.on('window-all-closed', () => {});
    const site = process.env.SITE ?? '';
    // The default session, one kept on disk and one that lives in memory only.
    for (const particao of ['', 'persist:conversas', 'passageira']) {
      const janela = new BrowserWindow({ show: false, webPreferences: { partition: particao } });
      await janela.loadURL(site);
      // Reads before it writes, so each run reports what the one before left behind. `entrou`
      // lasts 8,000,000 seconds, about 92 days; `do_dia` has no lifetime and goes with its
      // session.
      const lido = await janela.webContents.executeJavaScript(`
        const lido = [localStorage.getItem('chave'), document.cookie];
        localStorage.setItem('chave', 'guardada');
        document.cookie = 'entrou=sim; max-age=8000000';
        document.cookie = 'do_dia=sim';
        lido`);
      anotar(particao, ...lido);
      janela.destroy();
    }
    const { cookies } = session.defaultSession;
    // `session` in the callback is the cookie's own flag, not the module: it is false because
    // `max-age` gave the cookie an expiry.
    anotar(
      'cookies',
      (await cookies.get({ url: site, name: 'entrou' })).map(({ value, session }) => [value, session]),
    );
    app.quit();
  });
  // Waits for the program's end, so that the diary is complete and two runs never share the
  // storage at once.
  const rodar = async () => {
    const programa = computador.abrirPrograma(pasta);
    await programa.fim;
    return diario(programa);
  };
  const guardados = ['cookies', [['sim', false]]];
  assert.deepEqual(await rodar(), [
    ['', null, ''],
    ['persist:conversas', null, ''],
    ['passageira', null, ''],
    guardados,
  ]);
  // `do_dia` is absent because it ended with the first run, while `passageira` starts empty again.
  const depois = [
    ['', 'guardada', 'entrou=sim'],
    ['persist:conversas', 'guardada', 'entrou=sim'],
    ['passageira', null, ''],
    guardados,
  ];
  assert.deepEqual(await rodar(), depois, 'after the program');
  // The folder is noted before the plug is pulled and handed to the new computer; without it that
  // one would start on an empty temporary disk.
  const { pasta: disco } = computador;
  await computador.desligarDaTomada();
  computador = await ligarComputador({ pasta: disco, ambiente });
  assert.deepEqual(await rodar(), depois, 'after the computer');
});

test('a session clears what its pages keep, and what it was told to write survives a power cut', async () => {
  const pasta = escreverPrograma('limpeza', async ({ app, BrowserWindow, session }, { anotar }) => {
    await app.whenReady();
    const site = process.env.SITE ?? '';
    const { cookies } = session.defaultSession;
    // The expiry is in seconds since 1970, so 5e9 lies in the year 2128 and makes this a lasting
    // cookie.
    await cookies.set({ url: site, name: 'do_programa', value: 'sim', expirationDate: 5e9 });
    const janela = new BrowserWindow({ show: false });
    await janela.loadURL(site);
    // Looks for the one cookie instead of comparing the whole string, so other cookies of the host
    // do not matter.
    const ler = () =>
      janela.webContents.executeJavaScript(
        '[localStorage.getItem("etapa"), /do_programa=sim/.test(document.cookie)]',
      );
    anotar('antes', ...(await ler()));
    await janela.webContents.executeJavaScript('localStorage.setItem("etapa", "1")');
    // Limited to local storage of this origin: the cookie must survive, hence `null, true` under
    // "limpo".
    await session.defaultSession.clearStorageData({
      origin: new URL(site).origin,
      storages: ['localstorage'],
    });
    // The page hears of it from the browser on a way of its own, at times after the program.
    await janela.webContents.executeJavaScript(`new Promise((vazio) => {
      const olhar = () => (localStorage.getItem('etapa') === null ? vazio() : setTimeout(olhar, 10));
      olhar();
    })`);
    anotar('limpo', ...(await ler()));
    await cookies.remove(site, 'do_programa');
    await janela.webContents.executeJavaScript('localStorage.setItem("etapa", "2")');
    // Chromium holds local storage writes back for a while before they reach the disk; without
    // this the "2" could be lost with the power.
    session.defaultSession.flushStorageData();
    anotar('fim', (await cookies.get({ name: 'do_programa' })).length);
  });
  // This program does not quit by itself. Its note "fim", made after the flush was requested, is
  // the cue that the plug may be pulled while it still runs.
  const rodar = async () => {
    const programa = computador.abrirPrograma(pasta);
    await anotado(programa, 'fim');
    return diario(programa);
  };
  const [antes, ...resto] = await rodar();
  assert.deepEqual(antes, ['antes', null, true]);
  assert.deepEqual(resto, [
    ['limpo', null, true],
    ['fim', 0],
  ]);
  const { pasta: disco } = computador;
  await computador.desligarDaTomada();
  computador = await ligarComputador({ pasta: disco, ambiente });
  // The "2" came over from the disk; the cookie, removed in the first run, is true because each
  // run sets it again at its start.
  assert.deepEqual((await rodar())[0], ['antes', '2', true]);
});

test('a session presents itself as it was told to, its service workers too', async () => {
  const pasta = escreverPrograma('agente', async ({ app, BrowserWindow, session }, { anotar }) => {
    await app.whenReady();
    // Set before the window exists, so that the first request already carries it.
    session.fromPartition('persist:disfarce').setUserAgent('Navegador comum/1.0');
    const janela = new BrowserWindow({ show: false, webPreferences: { partition: 'persist:disfarce' } });
    await janela.loadURL(process.env.SITE ?? '');
    // The listener is in place before the question goes out, so the answer cannot be missed, and
    // `ready` waits until a worker is active. Lying at the root, the script covers the page at
    // "/".
    const ditos = await janela.webContents.executeJavaScript(`(async () => {
      const { serviceWorker } = navigator;
      await serviceWorker.register('/ajudante.js');
      const resposta = new Promise((ouvir) => { serviceWorker.onmessage = ({ data }) => ouvir(data); });
      (await serviceWorker.ready).active.postMessage('quem?');
      return [navigator.userAgent, await resposta];
    })()`);
    anotar('ditos', ...ditos);
  });
  const programa = computador.abrirPrograma(pasta);
  assert.deepEqual(await anotado(programa, 'ditos'), ['Navegador comum/1.0', 'Navegador comum/1.0']);
});

test('a program decides what the pages of a session may ask for', async () => {
  const pasta = escreverPrograma('vigia', async ({ app, BrowserWindow, session }, { anotar }) => {
    await app.whenReady();
    const site = process.env.SITE ?? '';
    session.fromPartition('vigiada').webRequest.onBeforeRequest(({ url }, responder) => {
      responder({ cancel: url.endsWith('/ajudante.js') });
    });
    const { webContents } = new BrowserWindow({ show: false, webPreferences: { partition: 'vigiada' } });
    await webContents.loadURL(site);
    // Builds the source of a fetch that gives the status, or "barrado" when it rejects. A
    // cancelled request rejects, whereas an HTTP error would still give a number.
    const pedir = (caminho: string) => `fetch('${caminho}').then((r) => r.status, () => 'barrado')`;
    anotar(
      'vieram',
      ...(await webContents.executeJavaScript(`Promise.all([${pedir('/')}, ${pedir('/ajudante.js')}])`)),
    );
  });
  assert.deepEqual(await anotado(computador.abrirPrograma(pasta), 'vieram'), [200, 'barrado']);
});

test("a program's own scheme serves isolated pages, in its session only", async () => {
  const pasta = escreverPrograma('esquema', async ({ app, BrowserWindow, protocol, session }, { anotar }) => {
    protocol.registerSchemesAsPrivileged([
      { scheme: 'voz', privileges: { standard: true, secure: true, supportFetchAPI: true } },
    ]);
    await app.whenReady();
    session.fromPartition('ouvido').protocol.handle('voz', async (pedido) => {
      const { url, headers } = pedido;
      anotar('pedido', url, headers.get('origin'), await pedido.text());
      if (url.endsWith('/dados.json')) return Response.json([1, 2, 3]);
      // Any other path was noted above too, so an unexpected request would show in the final
      // comparison.
      if (!url.endsWith('/pagina.html')) return new Response(null, { status: 404 });
      // Both cross-origin headers are needed for `crossOriginIsolated` to be true. The script
      // leaves its promise in the global `dados`, where the later `executeJavaScript` picks it up.
      return new Response(
        '<title>Voz</title><script>dados = fetch("voz://ouvido/dados.json", { method: "POST", body: "oi" })</script>',
        {
          headers: {
            'content-type': 'text/html',
            'cross-origin-opener-policy': 'same-origin',
            'cross-origin-embedder-policy': 'require-corp',
          },
        },
      );
    });
    const abrir = (partition: string) => new BrowserWindow({ show: false, webPreferences: { partition } });
    const { webContents } = abrir('ouvido');
    await webContents.loadURL('voz://ouvido/pagina.html');
    anotar('aberta', webContents.getURL());
    const lido = await webContents.executeJavaScript(
      'dados.then((d) => d.json()).then((d) => [crossOriginIsolated, d])',
    );
    anotar('pagina', ...lido);
    // The handler belongs to the session "ouvido" alone, so here the load must fail.
    await abrir('boca')
      .loadURL('voz://ouvido/pagina.html')
      .catch(() => anotar('de fora'));
    app.exit();
  });
  const programa = computador.abrirPrograma(pasta);
  await programa.fim;
  // Sorted because notes of the handler and of the main flow may interleave. The navigation has no
  // origin header, while a POST carries one even within its own origin.
  assert.deepEqual(diario(programa).sort(), [
    ['aberta', 'voz://ouvido/pagina.html'],
    ['de fora'],
    ['pagina', true, [1, 2, 3]],
    ['pedido', 'voz://ouvido/dados.json', 'voz://ouvido', 'oi'],
    ['pedido', 'voz://ouvido/pagina.html', null, ''],
  ]);
});
