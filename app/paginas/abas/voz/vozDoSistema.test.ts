/*
 * Checks the choice of a system voice on plain name and language pairs, without a browser's speech
 * engine.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { vozDoSistema } from './vozDoSistema.ts';

const voz = (name: string, lang = 'pt-BR') => ({ name, lang });

test('the answer is spoken by a Brazilian voice, of the right gender where there is one', () => {
  // In the third row "Female" also matches `male\b`, so the name is refused as masculine, and the
  // only Brazilian voice is taken with its pitch lowered to 0.8.
  for (const [vozes, genero, nome, tom] of [
    [[voz('Microsoft Maria'), voz('Microsoft Daniel')], 'masculina', 'Microsoft Daniel', 1],
    [[voz('Microsoft Daniel'), voz('Microsoft Maria')], 'feminina', 'Microsoft Maria', 1],
    [[voz('Brazil Female', 'pt_BR')], 'masculina', 'Brazil Female', 0.8],
    [[voz('Microsoft Daniel')], 'feminina', 'Microsoft Daniel', 1.15],
    [[voz('Maria', 'pt-PT'), voz('David', 'en-US')], 'feminina', undefined, 1.15],
  ] as const) {
    const escolhida = vozDoSistema(vozes, genero);
    assert.deepEqual([escolhida.voz?.name, escolhida.tom], [nome, tom]);
  }
});
