/*
 * Checks which price tarifasDali puts first for a customer's words, and that it gives null where
 * they name no place.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { tarifasDali } from './taxas.ts';

/**
 * Without the fee for “outros bairros”, “bueno” alone would not find “setor bueno”: single names
 * are looked up only beside one.
 */
const TARIFAS = [
  { centavos: 500, lugares: ['centro', 'setor bueno'], caso: null },
  { centavos: 900, lugares: ['outros bairros'], caso: null },
];

for (const [dita, centavos] of [
  ['quanto é a entrega no centro', 500],
  ['entrega no bueno quanto', 500],
  ['entrega no tiradentes quanto', 900],
  ['pro jardim europa fica quanto', 900],
  ['entrega no domingo', null],
  ['posso pagar no pix', null],
] as const) {
  test(`“${dita}” ${centavos ? `costs ${centavos} there` : 'names no place'}`, () => {
    const palavras = dita.normalize('NFD').replace(/\p{M}/gu, '').split(' ');
    assert.equal(tarifasDali(palavras, TARIFAS)?.[0]?.centavos ?? null, centavos);
  });
}
