/*
 * Checks the counter's door over real connections: which Host names get files, which Origin may
 * open a WebSocket, and what happens when a port is taken. The tests share one door, opened before
 * them and closed after; pedir and entrar reduce an attempt to a status or a yes or no.
 */
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { request } from 'node:http';
import { after, before, test } from 'node:test';
import { WebSocket } from 'ws';
import { abrirPorta } from './porta.ts';

/**
 * Port 0 lets the system pick a free one, so the address is known only once the door is open.
 */
const opcoes = {
  porta: 0,
  arquivo: () => ({ tipo: 'text/plain', corpo: 'balcão' }),
  aoConectar: () => {},
};
let porta: Awaited<ReturnType<typeof abrirPorta>>;
before(async () => {
  porta = await abrirPorta(opcoes);
});
after(() => porta.fechar());

async function pedir(host: string): Promise<number | undefined> {
  const pedido = request(porta.endereco, { headers: { host } }).end();
  const [resposta] = await once(pedido, 'response');
  resposta.resume();
  return resposta.statusCode;
}

async function entrar(origin: string | undefined, host = new URL(porta.endereco).host): Promise<boolean> {
  // With undefined the spread adds nothing, and no Origin header is sent.
  const soquete = new WebSocket(porta.endereco, { ...(origin && { origin }), headers: { host } });
  const entrou = await Promise.race([
    once(soquete, 'open').then(() => true),
    once(soquete, 'unexpected-response').then(() => false),
  ]);
  // Ending a socket that was refused emits an error, which would be thrown without this listener.
  soquete.on('error', () => {}).terminate();
  return entrou;
}

test('files are read under the names of this machine only', async () => {
  assert.equal(await pedir('localhost:8473'), 200);
  assert.equal(await pedir('127.0.0.1:8473'), 200);
  assert.equal(await pedir('balcao.example:8473'), 404);
  assert.equal(await pedir('localhost.balcao.example'), 404);
});

test('only a page of the counter itself may drive the computer', async () => {
  const { host } = new URL(porta.endereco);
  assert.equal(await entrar(porta.endereco), true);
  for (const origem of [
    undefined,
    'null',
    'http://balcao.example',
    'http://localhost:3000',
    `https://${host}`,
  ]) {
    assert.equal(await entrar(origem), false, String(origem));
  }
  // Origin and Host agree here, so only the check on the name itself can refuse.
  assert.equal(await entrar('http://balcao.example', 'balcao.example'), false, 'a name that leads here');
});

test('a second counter takes the next free port', async () => {
  const ocupada = Number(new URL(porta.endereco).port);
  const segunda = await abrirPorta({ ...opcoes, porta: ocupada });
  assert.ok(Number(new URL(segunda.endereco).port) > ocupada);
  await segunda.fechar();
});
