/*
 * Checks the first question put for loosely named goods in a small shop whose names share words
 * and sizes.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva } from '../../lojaDeProva.ts';
import { peloQueSeDisse } from './peloQueSeDisse.ts';

const { ler, vendendo } = abrirLojaDeProva(
  ['SACO LIXO 50L'],
  ['SACO LIXO 100L'],
  ['BARRA CEREAL'],
  ['CANO PVC 20MM'],
  ['JOELHO PVC 20MM'],
);

it('asks which one, of what holds most of the words', () => {
  // "Dez sacos de cinquenta" asks for 10: the 50 is already a number in SACO LIXO 50L, so it
  // cannot be the amount.
  for (const [dita, pergunta] of [
    ['duas barras', 'Você quis dizer 2 BARRA CEREAL?'],
    ['dez sacos de cinquenta', 'Você quis dizer 10 SACO LIXO 50L?'],
    ['sacos', 'Qual sacos? Tem 50l ou 100l.'],
    // Where only its size is told.
    ['o de vinte', 'Qual de vinte? Tem cano ou joelho.'],
    ['bom dia', undefined],
  ] as const)
    assert.equal(peloQueSeDisse(ler(dita), vendendo())?.falas[0], pergunta, dita);
});
