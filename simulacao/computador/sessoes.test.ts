import assert from 'node:assert/strict';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { after, before, test } from 'node:test';
import { ligarComputador } from './computador.ts';
import { diario, escreverPrograma } from './programaDeProva.ts';
import type { Computador } from './tipos.ts';

let servidor: Server;
let ambiente: Record<string, string>;
let computador: Computador;
before(async () => {
  servidor = createServer((_pedido, resposta) => {
    resposta.setHeader('content-type', 'text/html');
    resposta.end('<title>loja</title>');
  });
  await new Promise<void>((pronto) => servidor.listen(0, '127.0.0.1', pronto));
  ambiente = { SITE: `http://127.0.0.1:${(servidor.address() as AddressInfo).port}/` };
  computador = await ligarComputador({ ambiente });
});
after(async () => {
  servidor.closeAllConnections();
  servidor.close();
  await computador.desligarDaTomada();
});

test('what pages keep outlives the program and the computer, except where it was never meant to', async () => {
  const pasta = escreverPrograma('dados', async ({ app, BrowserWindow, session }, { anotar }) => {
    await app.whenReady();
    app.on('window-all-closed', () => {});
    const site = process.env.SITE ?? '';
    for (const particao of ['', 'persist:conversas', 'passageira']) {
      const janela = new BrowserWindow({ show: false, webPreferences: { partition: particao } });
      await janela.loadURL(site);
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
    anotar(
      'cookies',
      (await cookies.get({ url: site, name: 'entrou' })).map(({ value, session }) => [value, session]),
    );
    app.quit();
  });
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
  const depois = [
    ['', 'guardada', 'entrou=sim'],
    ['persist:conversas', 'guardada', 'entrou=sim'],
    ['passageira', null, ''],
    guardados,
  ];
  assert.deepEqual(await rodar(), depois, 'after the program');
  const { pasta: disco } = computador;
  await computador.desligarDaTomada();
  computador = await ligarComputador({ pasta: disco, ambiente });
  assert.deepEqual(await rodar(), depois, 'after the computer');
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
      if (!url.endsWith('/pagina.html')) return new Response(null, { status: 404 });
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
    await abrir('boca')
      .loadURL('voz://ouvido/pagina.html')
      .catch(() => anotar('de fora'));
    app.exit();
  });
  const programa = computador.abrirPrograma(pasta);
  await programa.fim;
  assert.deepEqual(diario(programa).sort(), [
    ['aberta', 'voz://ouvido/pagina.html'],
    ['de fora'],
    ['pagina', true, [1, 2, 3]],
    ['pedido', 'voz://ouvido/dados.json', 'voz://ouvido', 'oi'],
    ['pedido', 'voz://ouvido/pagina.html', null, ''],
  ]);
});
