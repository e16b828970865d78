/*
 * Starts the server on loopback and asks it as a television would: for the whole video, a part,
 * the size alone, and ranges it cannot give. Then it tries wrong paths and methods, and checks
 * that these are not counted and that closing really ends the service.
 */
import assert from 'node:assert/strict';
import { request } from 'node:http';
import { test } from 'node:test';
import { abrirServidor } from './servidorDoVideo.ts';

test('the server gives the video and nothing else, and only under its secret address', async (t) => {
  // The bytes repeat every 251, not at a round number, so a part taken from the wrong offset does
  // not match by chance.
  const video = Buffer.from(Array.from({ length: 1000 }, (_, i) => i % 251));
  const servidor = await abrirServidor({ video, endereco: '127.0.0.1' });
  t.after(() => servidor.fechar());
  const { url } = servidor;
  const { origin, pathname, port } = new URL(url);
  assert.match(pathname, /^\/tv\/[0-9a-f]{32}\/ofertas\.mp4$/);

  const inteiro = await fetch(url);
  assert.equal(inteiro.status, 200);
  assert.equal(inteiro.headers.get('content-type'), 'video/mp4');
  assert.match(inteiro.headers.get('contentfeatures.dlna.org') ?? '', /^DLNA\.ORG_OP=01;.*FLAGS=0170{29}$/);
  assert.deepEqual(Buffer.from(await inteiro.bytes()), video);
  const pedaco = await fetch(url, { headers: { range: 'bytes=100-199' } });
  assert.deepEqual([pedaco.status, pedaco.headers.get('content-range')], [206, 'bytes 100-199/1000']);
  // The range includes its last byte while subarray leaves its end out: 100-199 is subarray(100,
  // 200).
  assert.deepEqual(Buffer.from(await pedaco.bytes()), video.subarray(100, 200));
  const cabeca = await fetch(url, { method: 'HEAD' });
  assert.deepEqual([cabeca.headers.get('content-length'), (await cabeca.bytes()).length], ['1000', 0]);
  // The last byte is 999, so 1000 is the first position outside; several ranges at once are
  // refused as well.
  for (const range of ['bytes=1000-', 'bytes=0-1,5-6']) {
    const { status, headers } = await fetch(url, { headers: { range } });
    assert.deepEqual([status, headers.get('content-range')], [416, 'bytes */1000']);
  }

  // Uses request because fetch would resolve the /../ before sending it.
  const status = (path: string, method = 'GET') =>
    new Promise((pronto) => {
      request({ host: '127.0.0.1', port, path, method }, (resposta) => {
        resposta.resume();
        pronto(resposta.statusCode);
      }).end();
    });
  for (const [caminho, metodo] of [
    ['/', 'GET'],
    ['/tv/', 'GET'],
    [`/tv/${'0'.repeat(32)}/ofertas.mp4`, 'GET'],
    [`${pathname}/../x`, 'GET'],
    [`${pathname}?a`, 'GET'],
    [pathname, 'POST'],
    [pathname, 'DELETE'],
  ] as const) {
    assert.equal(await status(caminho, metodo), 404, `${metodo} ${caminho}`);
  }
  // The television's own requests alone tell whether it came: those of strangers on the way to it do not.
  assert.equal(servidor.buscas(), 5);

  const outro = await abrirServidor({ video, endereco: '127.0.0.1' });
  assert.notEqual(new URL(outro.url).pathname, pathname);
  await Promise.all([servidor.fechar(), outro.fechar()]);
  await assert.rejects(fetch(origin));
});
