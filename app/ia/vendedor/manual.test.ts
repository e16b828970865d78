/*
 * Runs the manual against a simulated site, with a clock and a fetch that the test controls, and
 * counts the requests to tell a remembered answer from a new one.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { servirSite } from '../../../simulacao/fabricante/site.ts';
import { criarManual, trechosSobre } from './manual.ts';

const DIA = 24 * 60 * 60_000;

test('the maker’s site is the manual, read once a day; an error page does not take its place', async () => {
  const site = servirSite({ painel: 'https://painel.example', loja: 'https://loja.example' });
  let [hoje, foraDoAr, pedidos] = [DIA, false, 0];
  const manual = criarManual({
    paginas: ['https://site.example/ajuda', 'https://site.example/recursos'],
    agora: () => hoje,
    async buscar(endereco) {
      pedidos++;
      // This page answers with status 200, so only its lack of chapters gives it away.
      return foraDoAr ? new Response('<h1>Voltamos já</h1>') : site(new Request(endereco));
    },
  });
  const capitulos = await manual();
  assert.equal(capitulos?.length, 10);
  assert.deepEqual(
    trechosSobre(capitulos ?? [], 'e o entregador?').map(({ titulo }) => titulo),
    ['Entrega e retirada'],
  );
  assert.equal(await manual().then((um) => um?.length), 10);
  assert.equal(pedidos, 2);
  // Exactly one day later the pages are already due: they hold only while the clock is below their
  // limit.
  hoje += DIA;
  foraDoAr = true;
  assert.deepEqual(await manual(), capitulos);
  assert.equal(pedidos, 4);
});
