/*
 * Runs the two field rules over written samples: one test for each phone number, one for all the
 * e-mail forms.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ehEmail, whatsappDe } from './regras.ts';

// '55987654321' keeps its leading 55: eleven digits already hold an area code and a number.
for (const [escrito, digitos] of [
  ['(11) 98765-4321', '11987654321'],
  ['11 3456-7890', '1134567890'],
  ['+55 11 98765-4321', '11987654321'],
  ['55 11 3456-7890', '1134567890'],
  ['55987654321', '55987654321'],
  ['987654321', ''],
  ['441234567890', ''],
] as const) {
  test(`the WhatsApp number ${escrito} is ${digitos || 'refused'}`, () => {
    assert.equal(whatsappDe(escrito), digitos);
  });
}

test('an e-mail has one at sign, no blank and a dot inside its domain', () => {
  const escritos = ['a@b.c', 'a@b', '@b.c', 'a@.c', 'a@b.', 'a b@c.d', 'a@b@c.d'];
  assert.deepEqual(escritos.filter(ehEmail), ['a@b.c']);
});
