/*
 * Checks that a reload gets past a page that holds back its unload, and that this leave ends with
 * the next navigation.
 */
import assert from 'node:assert/strict';
import { EventEmitter } from 'node:events';
import { test } from 'node:test';
import { recarregarSemPerguntar } from './recarga.ts';

test('unsaved changes in a page stop neither this reload nor a later question of its own', () => {
  let cargas = 0;
  const pagina = Object.assign(new EventEmitter(), { reload: () => void cargas++ });
  // True when no listener let the page go, so that its question would stand.
  const perguntou = () => {
    let ignorada = false;
    pagina.emit('will-prevent-unload', { preventDefault: () => (ignorada = true) });
    return !ignorada;
  };
  recarregarSemPerguntar(pagina);
  assert.equal(cargas, 1);
  assert.equal(perguntou(), false);
  pagina.emit('did-navigate');
  assert.equal(perguntou(), true);
});
