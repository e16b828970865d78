/*
 * Downloads from a small local server to show that `baixar` limits silence, not total time.
 */
import assert from 'node:assert/strict';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { after, test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { baixar } from './baixar.ts';

const servidor = createServer(async (pedido, resposta) => {
  // No headers ever come, so the wait for the response itself must be cut.
  if (pedido.url === '/mudo') return;
  for (const letra of 'devagar') {
    resposta.write(letra);
    await pausa(60);
  }
  // Other paths send the same letters but never end, which leaves the body hanging halfway.
  if (pedido.url === '/devagar') resposta.end();
});
await new Promise<void>((pronto) => servidor.listen(0, '127.0.0.1', pronto));
// Unfinished responses would otherwise hold their connections open.
after(() => servidor.close().closeAllConnections());
const endereco = `http://127.0.0.1:${(servidor.address() as AddressInfo).port}`;

test('a download may take long, but not be silent for long', async () => {
  // Seven letters at 60 ms take about 420 ms, beyond the 300 allowed, so `/devagar` succeeds only
  // because each piece restarts the clock.
  const descer = async (caminho: string) => (await baixar(endereco + caminho, { silencioMs: 300 })).text();
  assert.equal(await descer('/devagar'), 'devagar');
  await assert.rejects(descer('/para-no-meio'), /parou de responder/);
  await assert.rejects(descer('/mudo'), /parou de responder/);
});
