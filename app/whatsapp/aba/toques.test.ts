/*
 * Checks that the ringtone lookup has a fallback and reaches both tables.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { escolherToque, TOQUES } from './toques.ts';

test('a name that the table does not know rings all the same', () => {
  // Indexing a plain object with the last two would find inherited members.
  for (const nome of ['xyz', '', 'constructor', '__proto__'])
    assert.equal(escolherToque(nome), TOQUES.whatsapp, nome);
  assert.equal(escolherToque('sino'), TOQUES.sino);
  assert.match(escolherToque('robo_caiu').nome, /caiu/);
});
