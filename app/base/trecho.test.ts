import assert from 'node:assert/strict';
import { test } from 'node:test';
import { trechoPedido } from './trecho.ts';

test('one part of a file may be asked for, from either end', () => {
  for (const [pedido, esperado] of [
    [undefined, 'inteiro'],
    ['bytes=0-9', { inicio: 0, fim: 9 }],
    ['bytes=90-', { inicio: 90, fim: 99 }],
    ['bytes=-10', { inicio: 90, fim: 99 }],
    ['bytes=-500', { inicio: 0, fim: 99 }],
    ['bytes=50-500', { inicio: 50, fim: 99 }],
    ...['bytes=100-', 'bytes=9-3', 'bytes=-0'].map((um) => [um, 'fora'] as const),
    ...['bytes=-', 'items=0-9', 'bytes=0-1,5-6', 'bytes=a-b'].map((um) => [um, 'estranho'] as const),
  ] as const)
    assert.deepEqual(trechoPedido(pedido, 100), esperado, pedido);
});
