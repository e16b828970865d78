/*
 * Runs recognised texts with their no-speech scores through the filter that decides whether they
 * may be acted on. A null stands for silence, an echoed hint, endless repetition or a malformed
 * result.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { textoOuvido } from './textoOuvido.ts';

/**
 * Compared without accents, case or punctuation: "Pão de Queijo, Coxinha." is a run of four words
 * from it, while "Coxinha, pão de queijo." has another order and passes.
 */
const dica = 'Heineken 600ml, Coca-Cola Lata, Pão de Queijo, Coxinha.';

test('only what somebody said is acted on', () => {
  for (const [texto, semFala, esperado] of [
    ['  Quero três   coxinhas. ', 0.02, 'Quero três coxinhas.'],
    ['Duas coxinhas e um pão de queijo', 0.1, 'Duas coxinhas e um pão de queijo'],
    ['Coxinha, pão de queijo.', 0.1, 'Coxinha, pão de queijo.'], // the hint's words in the speaker's own order
    ['Pão de queijo', 0.1, null],
    ['Heineken 600ml', 0.1, 'Heineken 600ml'], // two words are what a customer asks for
    ['Pão de Queijo, Coxinha.', 0.1, null], // the hint read back
    ['Ainda está no chão de queijo.', 0.744, null],
    ['coloca duas coca', 0.5, null],
    ['coloca duas coca', undefined, null],
    ['coloca duas coca', 'abc', null],
    ['123 ...', 0.1, null],
    ['obrigado '.repeat(6), 0.1, null],
    ['coxinha coxinha coxinha', 0.1, 'coxinha coxinha coxinha'],
  ] as const) {
    assert.equal(textoOuvido({ texto, semFala }, { dica }), esperado, texto);
  }
  for (const nada of [null, undefined, 'coloca duas coca', 3, {}]) assert.equal(textoOuvido(nada), null);
});
