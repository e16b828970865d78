/*
 * Pins down when a count of one comes back marked as reckoned, in a shop whose only product is a
 * box of ten reams.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { contagem } from '../../../produtos/lerPedido/mesa.ts';
import { abrirLojaDeProva } from '../../lojaDeProva.ts';
import { quantos } from './quantos.ts';

it('asks before a whole box is taken for one of what it holds', () => {
  const { prateleira } = abrirLojaDeProva(['PAPEL A4 CX C/10 RESMAS', 280]).vendendo();
  // “Resma” resembles the “RESMAS” behind “C/10”, hence 'certo'; “caixa” and “papel” do not.
  for (const [dita, falta] of [
    ['uma resma', 'certo'],
    ['uma resma de papel', 'certo'],
    ['uma caixa de resmas', undefined],
    ['um papel', undefined],
  ] as const)
    assert.equal(quantos(contagem(1), prateleira.aVenda, prateleira, dita)?.falta, falta, dita);
});
