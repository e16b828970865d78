/*
 * Checks that an order counts as seen only when every condition holds at once.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { razidiSendoOlhado } from './olhar.ts';

/**
 * The one state that counts as seen; each row after the first spoils a single field of it.
 */
const olhando = { visivel: true, minimizada: false, focada: true, aba: 'vitrine' };

for (const [caso, mudanca, visto] of [
  ['with the orders in front', {}, true],
  ['in the tray', { visivel: false }, false],
  ['minimised', { minimizada: true }, false],
  ['behind another window', { focada: false }, false],
  ['at the till', { aba: 'pdv' }, false],
] as const)
  test(`an order that arrives ${caso} is ${visto ? 'seen' : 'counted'}`, () => {
    assert.equal(razidiSendoOlhado({ ...olhando, ...mudanca }), visto);
  });
