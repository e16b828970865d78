import assert from 'node:assert/strict';
import { createServer } from 'node:http';
import { type TestContext, test } from 'node:test';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import type { Computador } from '../simulacao/computador/tipos.ts';
import { enderecoLocal } from '../simulacao/rede/portasFixas.ts';
import { derrubar, entrar, montarLoja } from './apoio.ts';

const PAGINA_DO_CAIXA = `<!doctype html><title>Caixa</title><h1>Vendas</h1>
  <a id="fora" href="https://fora.example/manual">manual</a>
  <a id="conta" href="acao-abrir-conta">conta</a>
  <a id="cardapio" href="acao-publicar-cardapio">publicar</a>`;

/** An older point of sale, which the shopkeeper opens by hand and which leaves no link file. */
async function abrirCaixaAntigo(t: TestContext, computador: Computador): Promise<void> {
  const caixa = createServer((_pedido, resposta) =>
    resposta.setHeader('content-type', 'text/html').end(PAGINA_DO_CAIXA),
  );
  t.after(() => {
    caixa.closeAllConnections();
    caixa.close();
  });
  await new Promise<void>((pronto) => caixa.listen(5000, enderecoLocal(computador.pasta), pronto));
}

test('the till opened later takes the place of its notice, and its page never leaves the tab', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  abrir();
  await entrar(computador);

  await (await esperarPagina(computador, /paginas\/inicio/)).click('li:has-text("NuvraPDV") >> text=Abrir');
  const aba = await esperarPagina(computador, /paginas\/sem-pdv/);
  await aba.waitForSelector('text=O seu caixa, aqui dentro');
  await abrirCaixaAntigo(t, computador);
  await aba.click('text=tente de novo');
  await aba.waitForSelector('text=Feche e abra o NuvraPDV uma vez');
  await aba.click('text=Entrar direto no caixa');
  await aba.waitForSelector('text=Vendas');

  // A piece of the page that does not load is no reason to take the page away.
  await aba.evaluate(`
    const quadro = document.createElement('iframe');
    quadro.src = 'http://127.0.0.1:9/';
    document.body.append(quadro);
    new Promise((carregou) => quadro.addEventListener('load', carregou))`);
  await aba.click('#fora');
  await esperar(() => computador.area().navegador.length);
  assert.deepEqual(computador.area().navegador, ['https://fora.example/manual']);
  await aba.evaluate('close()');
  await aba.click('#cardapio');
  await aba.click('#conta');
  await esperarPagina(computador, /paginas\/entrar/);
  assert.equal(aba.url(), 'http://127.0.0.1:5000/');
  assert.equal(
    await aba.evaluate(
      'navigator.mediaDevices.getUserMedia({ audio: true }).then(() => "ouve", ({ name }) => name)',
    ),
    'NotAllowedError',
  );
});

test('the panel comes back by itself: after a morning without its server, and after its page died', async (t) => {
  const { computador, fabricante, abrir } = await montarLoja(t);
  // The server is down, and what stands before it answers with a page of its own.
  fabricante.ficar('manutencao', 'painel');
  abrir();
  await esperarPagina(computador, /paginas\/sem-conexao/);
  fabricante.ficar('normal', 'painel');
  // Nobody touches anything, and another tab is in front.
  const cargas = () =>
    fabricante.visitas.filter(({ caminho, status }) => caminho === '/dashboard' && status === 200).length;
  await esperar(cargas, { que: 'the panel loading again' });
  const painel = await esperarPagina(computador, /\/dashboard/);

  const antes = cargas();
  await derrubar(painel);
  await esperar(() => cargas() > antes, { que: 'the panel after its page died' });
});
