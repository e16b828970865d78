/*
 * Pins down where the bubble opens for a remembered place, good or bad, and that a drag step
 * restores its size.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { LADO, passo, posicaoInicial } from './lugar.ts';

const balcao = { x: 0, y: 0, width: 1920, height: 1040 };
const segunda = { x: 1920, y: -200, width: 1280, height: 984 };
/**
 * The main screen's corner less side and gap: 1920 - 76 - 24 = 1820 and 1040 - 76 - 24 = 940.
 */
const canto = { x: 1820, y: 940 };

for (const [caso, guardada, esperada] of [
  ['on the first start', undefined, canto],
  ['left on the second screen', { x: 2500.4, y: -100.6 }, { x: 2500, y: -101 }],
  ['showing one pixel', { x: 1 - LADO, y: 500 }, { x: 1 - LADO, y: 500 }],
  ['just outside', { x: -LADO, y: 500 }, canto],
  ['on a screen that is gone', { x: -900, y: 300 }, canto],
  ['under the taskbar', { x: 300, y: 1040 }, canto],
  ['saved by half', { x: 300 }, canto],
] as const)
  test(`a bubble ${caso} opens where it can be seen`, () => {
    assert.deepEqual(posicaoInicial(guardada, { areas: [balcao, segunda], principal: balcao }), esperada);
  });

test('a window that a scaled screen made bigger has its size again after the next step', () => {
  // 101.8 and 98.2 round to 102 and 98, while the width of 77 is dropped for `LADO`.
  const inchada = { x: 100.8, y: 99.2, width: LADO + 1, height: LADO + 1 };
  assert.deepEqual(passo(inchada, 1, -1), { x: 102, y: 98, width: LADO, height: LADO });
});
