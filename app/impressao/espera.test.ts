/*
 * Feeds `lerDestino` with lines as the print command tells them, then leads the notifier through
 * several stops with a clock and a screen of the test's own. Receipts end by hand, and the
 * notifier hears of it in a later microtask, so the test lets one turn of the event loop pass
 * before it looks.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setImmediate } from 'node:timers/promises';
import { criarAvisoDeEspera, lerDestino } from './espera.ts';

// After ESPERA come the place in the queue and the flags of job, printer and attributes. In the
// first case 82 is 64 + 16 + 2: both 64 (paper) and 2 (error) would give a reason, and paper wins
// because it stands first in the list.
for (const [caso, ditas, espera] of [
  ['out of paper, which is also an error', ['ESPERA 1 82 18 64'], 'sem papel'],
  ['switched off, told by the printer alone', ['ESPERA 3 0 0 1088'], 'desligada ou desconectada'],
  ['open', ['ESPERA 1 2 4194306 64'], 'com a tampa aberta'],
  ['paused', ['ESPERA 1 0 1 64'], 'pausada no Windows'],
  ['asking for somebody', ['ESPERA 1 1024 0 64'], 'com problema'],
  ['printing, as far as Windows knows', ['ESPERA 2 16 1024 64', 'ESPERA 2 16 1024 64'], undefined],
  ['done', ['ESPERA 1 16 1024 64', 'SAIU'], null],
] satisfies [string, string[], string | null | undefined][]) {
  test(`a printer that is ${caso}`, () =>
    assert.deepEqual(lerDestino(['OK Caixa', ...ditas], false), espera));
}

test('a printer that printed nothing all the while stands still; one that works off its queue does not', () => {
  const destino = (...lugares: number[]) =>
    lerDestino(
      lugares.map((lugar) => `ESPERA ${lugar} 16 1024 64`),
      true,
    );
  assert.deepEqual(destino(2, 2, 2), 'parada');
  assert.equal(destino(5, 4, 2), null);
  assert.equal(destino(), null);
});

test('a stopped printer is told once for each stop, again while it goes on, and no longer when all came out', async () => {
  let agora = 0;
  const naTela = new Set<string>();
  const saber = criarAvisoDeEspera(
    (titulo, corpo) => {
      // The time tells a notice that stayed from one that was raised anew.
      const aviso = `${titulo}: ${/“.*”/.exec(corpo)} ${agora}`;
      naTela.add(aviso);
      return () => naTela.delete(aviso);
    },
    () => agora,
  );
  const seguidos = new Set<number>();
  let cupons = 0;
  function esperar(impressora: string) {
    const este = ++cupons;
    const { promise: fim, resolve: sair } = Promise.withResolvers<void>();
    seguidos.add(este);
    saber(impressora, {
      motivo: 'sem papel',
      fim,
      largar() {
        seguidos.delete(este);
        sair();
      },
    });
    return sair;
  }

  esperar('Caixa');
  esperar('Cozinha');
  agora = 5;
  // Within the hour the new receipt takes over the notice of the first one, which is let go. That
  // settles the first one's `fim`, yet the notice must stay, since the stop now belongs to receipt
  // 3.
  const sairDoCaixa = esperar('Caixa');
  await setImmediate();
  assert.deepEqual([...naTela], ['Impressora sem papel: “Caixa” 0', 'Impressora sem papel: “Cozinha” 0']);
  assert.deepEqual([...seguidos], [2, 3], 'one for each printer');
  sairDoCaixa();
  await setImmediate();
  assert.deepEqual([...naTela], ['Impressora sem papel: “Cozinha” 0']);

  // Ten hours exceed the limit of one, so the old notice is swapped for a new one within the call
  // itself.
  agora += 10 * 3_600_000;
  const sairDaCozinha = esperar('Cozinha');
  assert.deepEqual([...naTela], [`Impressora sem papel: “Cozinha” ${agora}`], 'the next morning');
  sairDaCozinha();
  await setImmediate();
  assert.equal(naTela.size, 0);
});
