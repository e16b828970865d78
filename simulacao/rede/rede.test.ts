import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ligarComputador } from '../computador/computador.ts';
import { esperarPagina } from '../computador/esperar.ts';
import { anotado, escreverPrograma } from '../computador/programaDeProva.ts';
import { ligarTerceiro } from './rede.ts';

test('a program that knows only a real address reaches its stand-in, and nothing else of the internet', async (t) => {
  const mapas = await ligarTerceiro(['mapas.exemplo.example'], (pedido) => {
    const { host, pathname } = new URL(pedido.url);
    return Response.json({ host, pathname });
  });
  t.after(() => mapas.desligar());
  const computador = await ligarComputador({ terceiros: [mapas] });
  t.after(() => computador.desligarDaTomada());

  const programa = computador.abrirPrograma(
    escreverPrograma('viajante', async ({ app, BrowserWindow }, { anotar }) => {
      const perguntar = (endereco: string) =>
        fetch(endereco).then(
          (resposta) => resposta.json(),
          (erro) => erro.cause.code,
        );
      anotar('conhecido', await perguntar('https://mapas.exemplo.example/rua'));
      anotar('alheio', await perguntar('https://outro.exemplo.example/'));
      anotar('ambiente', process.env.NODE_OPTIONS ?? 'limpo');
      await app.whenReady();
      await new BrowserWindow().loadURL('https://mapas.exemplo.example/pagina');
    }),
  );
  assert.deepEqual(await anotado(programa, 'conhecido'), [
    { host: 'mapas.exemplo.example', pathname: '/rua' },
  ]);
  assert.deepEqual(await anotado(programa, 'alheio'), ['ENOTFOUND']);
  assert.deepEqual(await anotado(programa, 'ambiente'), ['limpo']);
  const pagina = await esperarPagina(computador, /mapas/);
  await pagina.waitForSelector('text=/pagina');
});
