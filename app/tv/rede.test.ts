/*
 * Runs a real search over loopback, with one noisy answerer and one quiet television on addresses
 * of their own. The noisy one, once asked, floods the searcher and then lets the television speak,
 * so the limits must hold per address.
 */
import assert from 'node:assert/strict';
import { createSocket } from 'node:dgram';
import { once } from 'node:events';
import { test } from 'node:test';
import { perguntarAoGrupo } from './rede.ts';

test('who answers a search without end, or with too much at once, takes nobody else’s turn', async (t) => {
  const [barulhento, tv] = await Promise.all(
    ['127.0.0.2', '127.0.0.3'].map(async (ip) => {
      const tomada = createSocket('udp4');
      t.after(() => tomada.close());
      tomada.bind(0, ip);
      await once(tomada, 'listening');
      return tomada;
    }),
  );
  assert.ok(barulhento && tv);
  barulhento.once('message', (_, { port }) => {
    // Over the 9000 byte limit, so it is dropped and does not use up one of the 64 places.
    barulhento.send(Buffer.alloc(60_000), port, '127.0.0.1');
    for (let vez = 0; vez < 150; vez++) barulhento.send('eu!', port, '127.0.0.1');
    tv.send('TV', port, '127.0.0.1');
  });
  const ouvidas: string[] = [];
  // The 300 ms end before the repeat due at 400, so the question goes out once.
  await perguntarAoGrupo({
    pacote: Buffer.from('quem toca vídeo?'),
    destino: '127.0.0.2',
    porta: barulhento.address().port,
    enderecos: [],
    ms: 300,
    aoResponder: (resposta, ip) => ouvidas.push(`${resposta.length < 10 ? resposta : 'demais'} ${ip}`),
  });
  assert.deepEqual(ouvidas, [...Array(64).fill('eu! 127.0.0.2'), 'TV 127.0.0.3']);
});
