/*
 * Plays whole gestures through criarArrasto and compares the moves and clicks it reports, in
 * order.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { criarArrasto } from './arrasto.ts';

function gesto(...pontos: [number, number][]) {
  const feito: unknown[] = [];
  const arrasto = criarArrasto({
    mover: (dx, dy) => feito.push([dx, dy]),
    clicar: () => feito.push('clique'),
  });
  // Moving before the press must report nothing.
  arrasto.arrastar({ screenX: 0, screenY: 0 });
  arrasto.apertar({ screenX: 100, screenY: 100 });
  for (const [screenX, screenY] of pontos) arrasto.arrastar({ screenX, screenY });
  arrasto.soltar();
  // A second release must not click again.
  arrasto.soltar();
  return feito;
}

test('a trembling click opens, a nudge only moves', () => {
  assert.deepEqual(gesto([100, 100]), ['clique']);
  assert.deepEqual(gesto([102, 100], [102, 98]), [[2, 0], [0, -2], 'clique']);
  // The path counts, not the distance: 3 + 2 reaches the limit of 5, though it ends 1 px from the
  // start.
  assert.deepEqual(gesto([103, 100], [101, 100]), [
    [3, 0],
    [-2, 0],
  ]);
});
