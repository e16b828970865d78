/*
 * Splits each sentence at its spaces and compares the whole list from tantosDitos, so an extra
 * amount fails as well.
 */
import { deepEqual } from 'node:assert/strict';
import { it } from 'node:test';
import { tantosDitos } from './tantoDito.ts';

it('hears how much of what is weighed, cut or lent by the hour, and no count of pieces', () => {
  // “Duas horas e quinze” is 2 + 15/60, but behind “quilo” the rest counts in thousandths: 1 +
  // 50/1000 = 1.05. The last row expects an empty list.
  for (const [dita, ...tantos] of [
    ['foram tres e meia', 3.5],
    ['personal hora e meia', 1.5],
    ['duas horas e quinze', 2.25],
    ['quarenta e cinco minutos de hora extra', 0.75],
    ['o peso certo eh um e trezentos', 1.3],
    ['diminui duzentos gramas', 0.2],
    // What belongs to a whole one is no other amount.
    ['um quilo e trezentos gramas de bacon', 1.3],
    ['um quilo e cinquenta', 1.05],
    ['um metro e vinte de renda e meio metro de vies', 1.2, 0.5],
    ['2 horas e 15 minutos', 2.25],
    ['dois teclados e uma hora de servico', 1],
    ['vinte e cinco coxinhas e dois cafes'],
  ] as const)
    deepEqual(tantosDitos(dita.split(' ')), tantos, dita);
});
