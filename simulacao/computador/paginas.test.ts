/*
 * Tests whole programs against one simulated computer that all tests share. Each test writes a
 * small program, opens it, and compares what the program noted with what the page or the
 * computer's area shows. A local server plays the web, and programs find its address in the
 * environment variable SITE. Several tests compare the diary as a whole, so one more note in a
 * program changes their result. Programs are left running, and the test about a page that is gone
 * later looks for the /pode page that the navigation test left open, so the order of the tests
 * counts.
 */
import assert from 'node:assert/strict';
import { existsSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import { PNG } from 'pngjs';
import { ligarComputador } from './computador.ts';
import { esperar, esperarIgual, esperarPagina } from './esperar.ts';
import { anotado, diario, escreverPrograma } from './programaDeProva.ts';
import type { Computador } from './tipos.ts';

let computador: Computador;
let servidor: Server;
let site: string;
before(async () => {
  servidor = createServer((pedido, resposta) => {
    resposta.setHeader('content-type', 'text/html');
    if (pedido.url?.startsWith('/desvio')) {
      // Takes the prefix off and sends the browser on: /desvio/fora leads to /fora.
      resposta.writeHead(302, { location: pedido.url.slice('/desvio'.length) }).end();
      return;
    }
    // The strictest policy a site may send must not come between a page and its bridge.
    resposta.setHeader('content-security-policy', "default-src 'none'; script-src 'unsafe-inline'");
    // The path becomes the title, so any address gives a page that can be told from the others.
    resposta.end(`<title>${pedido.url}</title><a href="/outra">outra</a>`);
  });
  // Port 0 lets the system choose a free one. The computer can start only after this, because its
  // programs need the finished address.
  await new Promise<void>((pronto) => servidor.listen(0, '127.0.0.1', pronto));
  site = `http://127.0.0.1:${(servidor.address() as AddressInfo).port}`;
  computador = await ligarComputador({ ambiente: { SITE: site } });
});
after(async () => {
  // Connections that the browser keeps open would otherwise hold the server, and with it the test
  // process, after close.
  servidor.closeAllConnections();
  servidor.close();
  await computador.desligarDaTomada();
});

/**
 * The synchronous question is answered while the preload runs, so inicio is ready before the
 * page's first script. The variable soDoPreload is set on the preload's own window, and the test
 * checks that the page does not see it.
 */
const PONTE = `
  const { contextBridge, ipcRenderer } = require('electron');
  window.soDoPreload = true;
  contextBridge.exposeInMainWorld('ponte', {
    inicio: ipcRenderer.sendSync('inicio'),
    somar: (a, b) => ipcRenderer.invoke('somar', a, b),
    falhar: () => ipcRenderer.invoke('falhar'),
    ouvir: (aoOuvir) => { ipcRenderer.on('novidade', (_evento, dados) => aoOuvir(dados)); },
  });`;

test('a preload speaks before the page, for the page, and the page gets nothing but the bridge', async () => {
  const pasta = escreverPrograma(
    'ponte',
    async ({ app, BaseWindow, WebContentsView, ipcMain }, { anotar, arquivo }) => {
      ipcMain.on('inicio', (evento) => {
        // A Date and a Set would not survive as JSON; the page checks that both arrive as what
        // they are.
        evento.returnValue = { abertura: new Date(0), itens: new Set([1]) };
      });
      ipcMain.handle('somar', ({ sender, senderFrame }, a, b) => {
        // Compares the frame with the sender's main frame, and notes the address and origin that
        // the program sees for the caller.
        anotar('pedido', senderFrame === sender.mainFrame, senderFrame?.url, senderFrame?.origin);
        return a + b;
      });
      ipcMain.handle('falhar', () => {
        throw new TypeError('sem papel');
      });
      await app.whenReady();
      const janela = new BaseWindow();
      const vista = new WebContentsView({ webPreferences: { preload: arquivo('ponte.js') } });
      janela.contentView.addChildView(vista);
      await vista.webContents.loadFile(arquivo('pagina.html'), { query: { aba: 'pdv' } });
      vista.webContents.send('novidade', { texto: 'açaí', quando: undefined });
      anotar('titulo', vista.webContents.getTitle(), vista.webContents.getURL().split('/').at(-1));
      anotar('script', await vista.webContents.executeJavaScript('Promise.resolve({ dois: 1 + 1 })'));
      // The script names something that does not exist, so the promise must be rejected with the
      // page's own error message.
      await vista.webContents
        .executeJavaScript('inexistente()')
        .catch((erro) => anotar('erro', erro.message));
      // Moves the same view to another origin, under the server's strict policy, where the bridge
      // has to be built anew.
      await vista.webContents.loadURL(`${process.env.SITE}/loja`);
    },
    {
      'ponte.js': PONTE,
      'pagina.html': `<title>Caixa</title><script>
        window.noInicio = [ponte.inicio.abertura.getTime(), ponte.inicio.itens.size, Object.isFrozen(ponte)];
        window.globais = ['require', 'process', 'soDoPreload', 'ipcRenderer', '__fioDaCasca', '__ouvidoDaCasca']
          .filter((nome) => nome in window);
        window.ouvidas = [];
        ponte.ouvir((dados) => ouvidas.push(dados.texto));
      </script>`,
    },
  );
  const programa = computador.abrirPrograma(pasta);
  const pagina = await esperarPagina(computador, /pagina\.html/);
  // The page reads time 0, one item and a frozen bridge. The empty list means that none of the
  // names looked for has leaked into its window.
  assert.deepEqual(await pagina.evaluate('[noInicio, globais]'), [[0, 1, true], []]);
  assert.deepEqual(await anotado(programa, 'titulo'), ['Caixa', 'pagina.html?aba=pdv']);
  assert.deepEqual(await anotado(programa, 'script'), [{ dois: 2 }]);
  assert.match(String(await anotado(programa, 'erro')), /inexistente is not defined/);

  await pagina.waitForURL(/loja/);
  // The call goes from the remote page to the program and back. The note checked next therefore
  // carries the site's address and not that of the file.
  assert.equal(await pagina.evaluate('ponte.somar(2, 3)'), 5);
  assert.deepEqual(await anotado(programa, 'pedido'), [true, `${site}/loja`, site]);
  await assert.rejects(
    pagina.evaluate('ponte.falhar()'),
    /invoking remote method 'falhar': TypeError: sem papel/,
  );
});

test('navigations that a page starts can be cancelled; those of the program are not asked about', async () => {
  const pasta = escreverPrograma(
    'guarda',
    async ({ app, BaseWindow, WebContentsView }, { anotar, arquivo }) => {
      await app.whenReady();
      const janela = new BaseWindow();
      const vista = new WebContentsView();
      janela.contentView.addChildView(vista);
      // Windows that the page wants are noted and refused; they are told apart from navigations by
      // the name janela.
      vista.webContents.setWindowOpenHandler(({ url }) => {
        anotar('janela', url);
        return { action: 'deny' };
      });
      vista.webContents.on('will-navigate', (evento, url) => {
        anotar('vai', url.split('/').at(-1));
        if (!url.endsWith('/pode')) evento.preventDefault();
      });
      await vista.webContents.loadFile(arquivo('pagina.html'));
      // If the program's own loadFile had been asked about, a line vai would stand before this
      // one.
      anotar('pronto');
    },
    {
      'pagina.html': `<title>Fica</title>
        <a id="sentinela" href="acao-instalar">instalar</a>
        <a id="correio" href="mailto:loja@exemplo.example">escrever</a>
        <a id="site" href="SITE/fora">fora</a> <a id="pode" href="SITE/pode">pode</a>
        <a id="nova" target="_blank" href="SITE/nova">nova</a>`.replaceAll('SITE', site),
    },
  );
  const programa = computador.abrirPrograma(pasta);
  await anotado(programa, 'pronto');
  const pagina = await esperarPagina(computador, /pagina\.html/);
  // Each click must leave its note and leave the page where it was, which the unchanged title Fica
  // shows.
  for (const [elo, esperado] of [
    ['#sentinela', ['vai', 'acao-instalar']],
    ['#correio', ['vai', 'mailto:loja@exemplo.example']],
    ['#site', ['vai', 'fora']],
    ['#nova', ['janela', `${site}/nova`]],
  ] as const) {
    await pagina.click(elo);
    await esperar(() => diario(programa).at(-1)?.[0] !== 'pronto');
    await anotado(programa, esperado[0]);
    // Three of the links note vai, so an earlier line could be taken for the one expected.
    // Comparing the whole last line ties the wait to this click.
    await esperar(() => JSON.stringify(diario(programa).at(-1)) === JSON.stringify(esperado));
    assert.equal(await pagina.title(), 'Fica', elo);
  }
  // A refused window gives the page null, as a blocked popup does.
  assert.equal(await pagina.evaluate(`open('${site}/aberta')`), null);
  // Neither the mail link nor the refused windows may have reached the computer's own list of
  // opened addresses.
  assert.deepEqual(computador.area().navegador, []);
  // The one allowed link shows that the guard lets a navigation through when nothing prevents it.
  await pagina.click('#pode');
  await pagina.waitForURL(/pode/);
});

test('a load that takes the place of another one is still the program’s own', async () => {
  const pasta = escreverPrograma(
    'sobrepostas',
    async ({ app, BaseWindow, WebContentsView }, { anotar, arquivo }) => {
      await app.whenReady();
      const janela = new BaseWindow();
      const titulos: string[] = [];
      // The pauses of 0, 15 and 40 ms let the second load meet the first at different stages.
      for (const depois of [0, 15, 40]) {
        const vista = new WebContentsView();
        janela.contentView.addChildView(vista);
        // Refuses whatever it is asked about. If a load of the program were taken for one of the
        // page, it would be cancelled and the title would be missing.
        vista.webContents.on('will-navigate', (evento) => evento.preventDefault());
        // This load may be rejected when the next one takes its place; the empty catch keeps that
        // from becoming an unhandled rejection.
        vista.webContents.loadFile(arquivo('pagina.html')).catch(() => {});
        await new Promise((pronto) => setTimeout(pronto, depois));
        await vista.webContents.loadFile(arquivo('pagina.html')).catch(() => {});
        titulos.push(vista.webContents.getTitle());
      }
      anotar('titulos', ...titulos);
    },
    { 'pagina.html': '<title>Chegou</title>' },
  );
  const programa = computador.abrirPrograma(pasta);
  assert.deepEqual(await anotado(programa, 'titulos'), ['Chegou', 'Chegou', 'Chegou']);
});

test('a redirection is asked about, whoever started the navigation', async () => {
  const pasta = escreverPrograma('desvio', async ({ app, BrowserWindow }, { anotar }) => {
    await app.whenReady();
    const { webContents } = new BrowserWindow();
    // The redirected address is noted by its last part, so /desvio/fora appears as fora both here
    // and in the redirection.
    webContents.on('will-navigate', ({ url }) => anotar('vai', url.split('/').at(-1)));
    webContents.on('will-redirect', (evento) => {
      anotar('desvia', evento.url.split('/').at(-1), evento.isMainFrame);
      if (evento.url.endsWith('/fora')) evento.preventDefault();
    });
    const site = process.env.SITE;
    await webContents.loadURL(`${site}/desvio/dentro`);
    // Refusing the redirection makes the program's own load fail, and the page stays at dentro.
    await webContents.loadURL(`${site}/desvio/fora`).catch(({ code }) => anotar('recusa', code));
    // The same journey, this time started by the page. It isn't awaited, since the listener below
    // has to be in place before the failure is told.
    void webContents.executeJavaScript(`location.href = '/desvio/fora'`);
    // Listening begins after the refused loadURL, so the note belongs to the page's attempt.
    webContents.once('did-fail-provisional-load', () =>
      anotar('fica', webContents.getURL().split('/').at(-1)),
    );
  });
  const programa = computador.abrirPrograma(pasta);
  await anotado(programa, 'fica');
  // The program's two loads bring desvia without a vai before it; the page's own brings first vai
  // and then desvia. The last line shows that the refused address never replaced dentro.
  assert.deepEqual(diario(programa), [
    ['desvia', 'dentro', true],
    ['desvia', 'fora', true],
    ['recusa', 'ERR_ABORTED'],
    ['vai', 'fora'],
    ['desvia', 'fora', true],
    ['fica', 'dentro'],
  ]);
});

test('the page that tells of a failed load has a bridge too, at the address that failed but of no origin', async () => {
  const pasta = escreverPrograma(
    'semRede',
    async ({ app, BrowserWindow, ipcMain }, { anotar, arquivo }) => {
      await app.whenReady();
      // Stands before the load, because the preload of the error page sends its message as soon as
      // it runs.
      ipcMain.on('cheguei', ({ senderFrame }) => anotar('cheguei', senderFrame?.url, senderFrame?.origin));
      const janela = new BrowserWindow({ webPreferences: { preload: arquivo('ponte.js') } });
      // The test counts on nobody listening at this port, so that the load fails and the browser
      // shows its error page.
      await janela.loadURL('http://127.0.0.1:49/painel').catch(() => {});
      anotar('onde', janela.webContents.getURL(), janela.webContents.mainFrame.origin);
    },
    { 'ponte.js': `require('electron').ipcRenderer.send('cheguei');` },
  );
  const programa = computador.abrirPrograma(pasta);
  // The origin is the text null, as for any opaque origin, although the address stays the one that
  // failed.
  assert.deepEqual(await anotado(programa, 'onde'), ['http://127.0.0.1:49/painel', 'null']);
  assert.deepEqual(await anotado(programa, 'cheguei'), ['http://127.0.0.1:49/painel', 'null']);
});

test('a failed load is told with its reason, and only once it is sure', async () => {
  const pasta = escreverPrograma(
    'falhas',
    async ({ app, BaseWindow, WebContentsView }, { anotar, arquivo }) => {
      await app.whenReady();
      const janela = new BaseWindow();
      const vista = new WebContentsView();
      janela.contentView.addChildView(vista);
      vista.webContents.on('did-fail-load', (_evento, codigo, descricao, url, principal) =>
        anotar('falhou', codigo, descricao, url.split('/').at(-1), principal),
      );
      vista.webContents.on('did-finish-load', () => anotar('carregou'));
      // Turns both outcomes into notes, so that a rejected load does not end the program and its
      // place among the events can be compared.
      const tentar = (url: string) =>
        vista.webContents.loadURL(url).then(
          () => anotar('certo'),
          (erro) => anotar('recusa', erro.code, erro.errno),
        );
      await tentar('http://127.0.0.1:49/');
      await tentar(`file://${arquivo('inexistente.html')}`);
      // The second load displaces the first before it has failed or arrived. The first is rejected
      // with ERR_ABORTED but brings no did-fail-load.
      await Promise.all([tentar(`${process.env.SITE}/primeira`), tentar(`${process.env.SITE}/segunda`)]);
      // Just the fragment changes, so the promise must resolve without another did-finish-load.
      await vista.webContents.loadURL(`${process.env.SITE}/segunda#meio`);
      anotar('fim', vista.webContents.getURL().split('/').at(-1));
    },
  );
  const programa = computador.abrirPrograma(pasta);
  assert.deepEqual(await anotado(programa, 'fim'), ['segunda#meio']);
  // The first failed address ends in a slash, hence the empty last part. Each failure is told
  // before its promise is rejected, and carregou stands once although three loads reached the
  // server's pages or tried to.
  assert.deepEqual(diario(programa), [
    ['falhou', -102, 'ERR_CONNECTION_REFUSED', '', true],
    ['recusa', 'ERR_CONNECTION_REFUSED', -102],
    ['falhou', -6, 'ERR_FILE_NOT_FOUND', 'inexistente.html', true],
    ['recusa', 'ERR_FILE_NOT_FOUND', -6],
    ['recusa', 'ERR_ABORTED', -3],
    ['carregou'],
    ['certo'],
    ['fim', 'segunda#meio'],
  ]);
});

test('a script waits for the page to stop loading, unless it is given to the frame itself', async () => {
  const pasta = escreverPrograma('espera', async ({ app, BaseWindow, WebContentsView }, { anotar }) => {
    await app.whenReady();
    const janela = new BaseWindow();
    const { webContents } = new WebContentsView();
    // Asked before any load has begun and left waiting; it must answer from the page that comes
    // next.
    const cedo = webContents.executeJavaScript('location.pathname');
    // Given to the frame, the script runs at once and still finds about:blank.
    await webContents.mainFrame.executeJavaScript('location.href').then((onde) => anotar('quadro', onde));
    void webContents.loadURL(`${process.env.SITE}/primeira`);
    const primeira = await cedo;
    void webContents.loadURL(`${process.env.SITE}/segunda`);
    // The load of segunda has been asked for but has not arrived, so the address is still the
    // former one.
    anotar('ainda', webContents.getURL().split('/').at(-1));
    // This script was given during the load and must run in the new page: the pair is /primeira
    // and /segunda.
    anotar('onde', primeira, await webContents.executeJavaScript('location.pathname'));
    janela.show();
  });
  const programa = computador.abrirPrograma(pasta);
  assert.deepEqual(await anotado(programa, 'onde'), ['/primeira', '/segunda']);
  assert.deepEqual(diario(programa).slice(0, 2), [
    ['quadro', 'about:blank'],
    ['ainda', 'primeira'],
  ]);
});

test('a window closes when its page lets it, and a page may close itself', async () => {
  const pasta = escreverPrograma(
    'fica',
    async ({ app, BrowserWindow, WebContentsView }, { anotar, arquivo }) => {
      await app.whenReady();
      app.on('window-all-closed', () => anotar('todas'));
      const janela = new BrowserWindow();
      janela.webContents.on('will-prevent-unload', (evento) => {
        anotar('quer ficar');
        // In Electron, preventing this event overrules the page and lets the window close. Being
        // maximized serves as the switch: the first attempt fails, the second succeeds.
        if (janela.isMaximized()) evento.preventDefault();
      });
      janela.on('closed', () => anotar('fechada'));
      await janela.loadFile(arquivo('pagina.html'));
      // This view lies in no window, so closing itself must destroy its contents without touching
      // the window under test.
      const outra = new WebContentsView().webContents;
      await outra.loadURL(`${process.env.SITE}/some`);
      outra.on('destroyed', () => anotar('sumiu', outra.isDestroyed()));
      void outra.executeJavaScript('close()');
    },
    { 'pagina.html': '<title>Fica</title><script>onbeforeunload = (e) => e.preventDefault()</script>' },
  );
  const programa = computador.abrirPrograma(pasta);
  assert.deepEqual(await anotado(programa, 'sumiu'), [true]);
  const janela = computador.area().janelas.find((sua) => sua.programa === programa.id)?.id ?? 0;
  // Only a page that somebody has used may ask to stay.
  const pagina = await esperarPagina(computador, /fica\/pagina/);
  await pagina.click('html');
  // First attempt: the window isn't maximized, so the page's wish to stay holds.
  await computador.gesto({ tipo: 'janela', janela, acao: 'fechar' });
  await anotado(programa, 'quer ficar');
  // It stands still until it has its answer, and hears no second wish to close before.
  await pagina.evaluate('document.title');
  await computador.gesto({ tipo: 'janela', janela, acao: 'maximizar' });
  await computador.gesto({ tipo: 'janela', janela, acao: 'fechar' });
  await anotado(programa, 'todas');
  // The first line, sumiu, is left out. The page asks at both attempts, and the window is gone
  // before the program hears that all are closed.
  assert.deepEqual(diario(programa).slice(1), [['quer ficar'], ['quer ficar'], ['fechada'], ['todas']]);
});

test('a page that crashed is told, and comes back with a reload', async () => {
  const pasta = escreverPrograma(
    'queda',
    async ({ app, BaseWindow, WebContentsView }, { anotar, arquivo }) => {
      await app.whenReady();
      const janela = new BaseWindow();
      const { webContents } = new WebContentsView();
      await webContents.loadFile(arquivo('pagina.html'));
      // Attached after the first load, so the did-finish-load awaited inside can only be that of
      // the reload.
      webContents.on('render-process-gone', (_evento, { reason }) => {
        anotar('caiu', reason, webContents.isCrashed());
        // Has to listen before the reload starts, or the return of the page could be missed.
        webContents.once('did-finish-load', () =>
          anotar('voltou', webContents.isCrashed(), webContents.getTitle()),
        );
        webContents.reload();
      });
      webContents.forcefullyCrashRenderer();
      janela.show();
    },
    { 'pagina.html': '<title>Aqui</title>' },
  );
  const programa = computador.abrirPrograma(pasta);
  assert.deepEqual(await anotado(programa, 'caiu'), ['crashed', true]);
  // The crashed state must have been lifted by the time the reloaded page is there, with its title
  // back.
  assert.deepEqual(await anotado(programa, 'voltou'), [false, 'Aqui']);
});

test('a hidden page is photographed, and saved where the person wants it', async () => {
  const pasta = escreverPrograma(
    'foto',
    async ({ app, BrowserWindow, dialog }, { anotar, arquivo }) => {
      const { writeFileSync } = process.getBuiltinModule('node:fs');
      await app.whenReady();
      // The window is never shown, and without a frame its content fills the whole 300 by 200,
      // which is the size the photo must have.
      const janela = new BrowserWindow({ show: false, width: 300, height: 200, frame: false });
      await janela.loadFile(arquivo('cartao.html'));
      const foto = await janela.webContents.capturePage();
      anotar('tamanho', foto.getSize());
      // The words merely make two rounds; whether a round counts as cancelada or salva is decided
      // by the person's answer.
      for (const _ of ['cancelada', 'salva']) {
        const { canceled, filePath } = await dialog.showSaveDialog(janela, { defaultPath: 'cartao.png' });
        if (!canceled) writeFileSync(filePath, foto.toPNG());
        anotar(canceled ? 'cancelada' : 'salva', filePath);
      }
    },
    { 'cartao.html': '<body style="background: #c00">' },
  );
  const programa = computador.abrirPrograma(pasta);
  assert.deepEqual(await anotado(programa, 'tamanho'), [{ width: 300, height: 200 }]);
  for (const botao of ['Cancelar', 'Salvar']) {
    const caixa = await esperar(() => computador.area().caixas[0]);
    // A box is answered with the position of its button, so the label is looked up in the buttons
    // it offers.
    await computador.gesto({ tipo: 'caixa', caixa: caixa.id, botao: caixa.botoes.indexOf(botao) });
  }
  const [salva] = await anotado(programa, 'salva');
  // A cancelled dialog gives an empty path, and nothing is written.
  assert.deepEqual(await anotado(programa, 'cancelada'), ['']);
  // A bare file name as defaultPath lands in the Downloads folder of this computer.
  assert.equal(salva, join(computador.pasta, 'Downloads', 'cartao.png'));
  assert.ok(existsSync(String(salva)));
});

test('whoever begins to look at a page that is gone sees nothing, and the computer goes on', async () => {
  const pasta = escreverPrograma('olhada', async ({ app, BrowserWindow }) => {
    await app.whenReady();
    await new BrowserWindow().loadURL(`${process.env.SITE}/olhada`);
  });
  computador.abrirPrograma(pasta);
  const pagina = await esperarPagina(computador, /olhada/);
  // The area lists windows from back to front, so the one just opened is expected last.
  const vista = computador.area().janelas.at(-1)?.vistas[0]?.id ?? 0;
  assert.equal(computador.pagina(vista), pagina);
  await pagina.waitForLoadState();
  // Closes the page behind the program's back, while its view's id is still in hand.
  await pagina.close();
  computador.olhar(vista, () => {});
  // What fails unheard ends the whole process a moment later.
  await esperarPagina(computador, /pode/).then((outra) => outra.title());
});

test('a transparent window stays transparent for whoever goes on looking at it', async () => {
  const pasta = escreverPrograma(
    'bolha',
    async ({ app, BrowserWindow }, { anotar, arquivo }) => {
      await app.whenReady();
      const janela = new BrowserWindow({ width: 40, height: 40, frame: false, transparent: true });
      await janela.loadFile(arquivo('bolha.html'));
      anotar('pronta');
    },
    {
      'bolha.html': '<body style="margin: 0"><p style="margin: 0; width: 9px; height: 9px">',
    },
  );
  await anotado(computador.abrirPrograma(pasta), 'pronta');
  const janela = computador.area().janelas.find(({ transparente }) => transparente);
  const vista = janela?.vistas[0]?.id ?? 0;
  const pagina = computador.pagina(vista);
  let visto: PNG | undefined;
  // Reads one pixel of the top row, at four bytes each for red, green, blue and alpha: x = 4 takes
  // bytes 16 to 19.
  const ponto = (x: number) => visto && [...visto.data.subarray(x * 4, x * 4 + 4)];

  // Two look at the same view. The first will stop, which must not take the transparent background
  // from the second.
  const pararDeOlhar = computador.olhar(vista, () => {});
  computador.olhar(vista, (quadro) => {
    visto = PNG.sync.read(quadro);
  });
  // Waits for a first transparent picture, so that looking has truly begun before one of the two
  // stops.
  await esperarIgual(() => ponto(20), [0, 0, 0, 0]);
  pararDeOlhar();
  // The new colour forces a fresh picture after the first has left, so the check can't pass on an
  // old one.
  await pagina.addStyleTag({ content: 'p { background: #f00 }' });
  // The paragraph is 9 pixels wide: x = 4 lies inside and turns opaque red, while x = 20 lies
  // outside and stays fully transparent.
  await esperarIgual(
    () => [ponto(4), ponto(20)],
    [
      [255, 0, 0, 255],
      [0, 0, 0, 0],
    ],
  );
});
