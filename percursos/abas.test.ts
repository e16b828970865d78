/*
 * Drives the program's tabs with Playwright while local HTTP servers, or the simulated maker,
 * answer badly on purpose. Each test gets its shop from `montarLoja`; whatever the first load must
 * meet, such as settings or a slow panel, is arranged before `abrir`. Pages are then found by
 * their address with `esperarPagina`, while effects outside them, such as the external browser and
 * message boxes, are read from `computador.area()`.
 */
import assert from 'node:assert/strict';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { type TestContext, test } from 'node:test';
import { deixarAjustes } from '../ferramentas/ajustes.ts';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import type { Computador } from '../simulacao/computador/tipos.ts';
import { enderecoLocal } from '../simulacao/rede/portasFixas.ts';
import { derrubar, entrar, janelaDoPrograma, montarLoja, naBandeja } from './apoio.ts';

/**
 * One link leads to another site. The other two are relative, so they resolve below the till's own
 * address and look like ordinary navigation until the program takes them as actions.
 */
const PAGINA_DO_CAIXA = `<!doctype html><title>Caixa</title><h1>Vendas</h1>
  <a id="fora" href="https://fora.example/manual">manual</a>
  <a id="conta" href="acao-abrir-conta">conta</a>
  <a id="cardapio" href="acao-publicar-cardapio">publicar</a>`;

/**
 * An older point of sale, which the shopkeeper opens by hand and which leaves no link file. Its first page closes
 * itself.
 */
async function abrirCaixaAntigo(t: TestContext, computador: Computador): Promise<void> {
  // Used up by the first request for `/`: `pop` then gives undefined, and the same address shows
  // the sales page from the second visit on.
  const paginas = ['<script>close()</script>'];
  const caixa = createServer((pedido, resposta) => {
    // The address is tested before `pop`, so a request for something else, such as an icon, does
    // not use up the page that closes itself.
    const pagina = (pedido.url === '/' && paginas.pop()) || PAGINA_DO_CAIXA;
    resposta.setHeader('content-type', 'text/html').end(pagina);
  });
  t.after(() => {
    // `close` alone waits for open connections to end, and a browser may keep one alive; they are
    // cut first so that the server can go.
    caixa.closeAllConnections();
    caixa.close();
  });
  await new Promise<void>((pronto) => caixa.listen(5000, enderecoLocal(computador.pasta), pronto));
}

test('the till opened later takes the place of its notice, and its page never leaves the tab', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  abrir();
  await entrar(computador);

  await (await esperarPagina(computador, /paginas\/inicio/)).click(
    'li:has-text("NuvraPDV") >> button:text-is("Instalar")',
  );
  const aviso = await esperarPagina(computador, /paginas\/sem-pdv/);
  await aviso.waitForSelector('text=O seu caixa, aqui dentro');
  await abrirCaixaAntigo(t, computador);
  // The first try again finds a till that answers but has left no link file, which is why the
  // notice changes its advice instead of opening the till.
  await aviso.click('text=tente de novo');
  await aviso.waitForSelector('text=Feche e abra o NuvraPDV uma vez');
  await aviso.click('text=Entrar direto no caixa');
  // The page object dies with the page that closed itself. The notice that comes back is a new
  // page and has to be looked up again before the second try.
  await esperar(() => aviso.isClosed(), { que: 'a page that closes itself' });
  const aba = await esperarPagina(computador, /paginas\/sem-pdv/);
  await aba.click('text=Entrar direto no caixa');
  await aba.waitForSelector('text=Vendas');

  // A piece of the page that does not load is no reason to take the page away.
  await aba.evaluate(`
    const quadro = document.createElement('iframe');
    quadro.src = 'http://127.0.0.1:9/';
    document.body.append(quadro);
    new Promise((carregou) => quadro.addEventListener('load', carregou))`);
  // The outside link goes to the computer's browser, exactly once, and the tab stays where it is:
  // the clicks below still find the till's page in it.
  await aba.click('#fora');
  await esperar(() => computador.area().navegador.length);
  assert.deepEqual(computador.area().navegador, ['https://fora.example/manual']);
  // Unlike the first page, this one must outlive its own `close()`; the two clicks that follow use
  // the same page object.
  await aba.evaluate('close()');
  await aba.click('#cardapio');
  await aba.click('#conta');
  await esperarPagina(computador, /paginas\/entrar/);
  assert.equal(aba.url(), 'http://127.0.0.1:5000/');
  // Answers "ouve" if the microphone opens and otherwise the name of the error, so a refusal
  // arrives as a value to compare and not as an exception.
  assert.equal(
    await aba.evaluate(
      'navigator.mediaDevices.getUserMedia({ audio: true }).then(() => "ouve", ({ name }) => name)',
    ),
    'NotAllowedError',
  );
});

test('wrong settings keep nobody out; keys reach the page in front, and unsaved changes hold back links alone', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  // `/desviado` sends the visitor to another site. Other paths answer with a page that shows its
  // own path and links to `/outra`, so one server plays both the misleading panel and the start
  // page.
  const site = createServer(({ url = '' }, resposta) => {
    if (url === '/desviado') resposta.writeHead(302, { location: 'https://fora.example/entrar' }).end();
    else resposta.setHeader('content-type', 'text/html').end(`<h1>${url}</h1><a href="/outra">outra</a>`);
  });
  t.after(() => site.close());
  // Port 0 lets the system pick a free one, so the addresses for the settings can be put together
  // only after the server listens.
  await new Promise<void>((pronto) => site.listen(0, '127.0.0.1', pronto));
  const { port } = site.address() as AddressInfo;
  const endereco = (caminho: string) => `http://127.0.0.1:${port}${caminho}`;
  // Written before `abrir`, so that the first start meets them: a bare number for the till, a
  // panel that redirects elsewhere, and a start page that works.
  deixarAjustes(computador.pasta, {
    enderecoPdv: 5001,
    endereco: endereco('/desviado'),
    enderecoInicio: endereco('/inicio'),
  });
  abrir();
  await entrar(computador);

  // The panel's server leads elsewhere, and no browser opens by itself.
  const semConexao = await esperarPagina(computador, /paginas\/sem-conexao/);
  await semConexao.waitForSelector('text=ERR_UNSAFE_REDIRECT');
  assert.deepEqual(computador.area().navegador, []);

  const pagina = await esperarPagina(computador, /\/inicio$/);
  const janela = janelaDoPrograma(computador)?.id ?? 0;
  // The window is put away and brought back first, so the key below has to reach the page without
  // a click into it.
  for (const acao of ['minimizar', 'restaurar'] as const)
    await computador.gesto({ tipo: 'janela', janela, acao });
  // The page has no title of its own, so the title becomes a record of the keys it received.
  await pagina.evaluate(`addEventListener('keydown', ({ key }) => { document.title += key; })`);
  await esperar(
    async () => {
      // The key is pressed again in each attempt, as an early one may be lost. Two that arrive
      // make the title "77", hence `startsWith` and not equality.
      await computador.gesto({ tipo: 'tecla', acao: 'apertar', tecla: '7' });
      return (await pagina.title()).startsWith('7');
    },
    { que: 'a key in the page' },
  );

  // Chromium asks before leaving only if the user has touched the page, so the handler alone is
  // not enough and the heading is clicked. Both belong to the loaded document and must be repeated
  // after a navigation.
  const comAlteracoes = async () => {
    await pagina.evaluate(`addEventListener('beforeunload', (evento) => evento.preventDefault())`);
    await pagina.click('h1');
  };
  await comAlteracoes();
  // The page holds the link back, and Playwright would wait for it.
  await pagina.click('text=outra', { noWaitAfter: true });
  const caixa = await esperar(() => computador.area().caixas[0]);
  assert.equal(caixa.mensagem, 'Sair desta página sem salvar?');
  // Button 0 is the one that leaves: the held link then goes through to `/outra`.
  await computador.gesto({ tipo: 'caixa', caixa: caixa.id, botao: 0 });
  await pagina.waitForURL(/outra$/);
  await comAlteracoes();
  // The wait is set up before the reload is asked for; started afterwards, it could miss the
  // event.
  const carregou = pagina.waitForEvent('load');
  await naBandeja(computador, 'Recarregar');
  await carregou;
  // The new page holds back its unloading too, yet the tray's reload went through without a
  // question.
  assert.deepEqual(computador.area().caixas, []);
});

test('the panel says that it is opening and comes back: after a morning without its server, after its page died, from a page that is gone', async (t) => {
  const { computador, fabricante, abrir } = await montarLoja(t);
  // Slow before the start, so that "Abrindo…" stays long enough to be seen on the bar.
  fabricante.ficar('lento', 'painel');
  abrir();
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.click('#vitrine');
  await barra.waitForSelector('text=Abrindo…');
  // The server is down, and what stands before it answers with a page of its own.
  fabricante.ficar('manutencao', 'painel');
  await esperarPagina(computador, /paginas\/sem-conexao/);
  await barra.waitForSelector('text=Abrindo…', { state: 'detached' });
  await barra.click('#inicio');
  fabricante.ficar('normal', 'painel');
  // Nobody touches anything, and another tab is in front.
  const cargas = () =>
    fabricante.visitas.filter(({ caminho, status }) => caminho === '/dashboard' && status === 200).length;
  await esperar(cargas, { que: 'the panel loading again' });
  const painel = await esperarPagina(computador, /\/dashboard/);

  // Counted before the crash, so an earlier load cannot pass for the recovery.
  const antes = cargas();
  await derrubar(painel);
  await esperar(() => cargas() > antes, { que: 'the panel after its page died' });

  // On a page of its own that is gone, the notice no longer tries by itself.
  const viva = await esperarPagina(computador, /\/dashboard/);
  await viva.evaluate(`location.assign('/pedidos-de-2019')`);
  await viva.waitForURL(/paginas\/sem-conexao/);
  // Clears the timers with numbers 1 to 99, so a clock of the notice cannot bring the panel back
  // and the reload below has to do it.
  await viva.evaluate('for (let relogio = 1; relogio < 100; relogio++) clearInterval(relogio)');
  // Another tab is in front when the tray reloads, and the panel behind it must still return to
  // `/dashboard`, not to the address that is gone.
  await barra.click('#vitrine');
  await naBandeja(computador, 'Recarregar');
  await viva.waitForURL(/\/dashboard/);
});
