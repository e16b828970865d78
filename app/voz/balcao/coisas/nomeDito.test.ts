/*
 * Checks that neighbouring words and numbers pick the right one among products with nearly the
 * same name.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva, emCurto } from '../../lojaDeProva.ts';
import { desfechosDe } from '../desfechos.ts';

it('calls each thing by the words that stand beside it, and by none of another one', () => {
  // CORTE is also the first word of CORTE INFANTIL, and the two threads differ only in 0,30 and
  // 0,40.
  const { vendendo } = abrirLojaDeProva(
    ['CORTE'],
    ['CORTE INFANTIL'],
    ['LINHA 0,30 100M'],
    ['LINHA 0,40 100M'],
  );
  for (const [dita, faz] of [
    ['um corte infantil e um corte', '+1 CORTE INFANTIL | +1 CORTE'],
    ['uma linha quarenta', '+1 LINHA 0,40 100M'],
  ] as const)
    assert.equal(desfechosDe(dita, vendendo(), null)[0]?.ordem.acoes.map(emCurto).join(' | '), faz, dita);
});
