/*
 * Pins that a total said ahead of its parts is dropped, and that null comes back otherwise.
 */
import { equal } from 'node:assert/strict';
import { it } from 'node:test';
import { semOTotal } from './aoTodo.ts';

it('leaves out how many there are of all, where each kind is counted behind it', () => {
  // Three coxinhas equal two plus one as well, but "coxinhas" parts the numbers, so null.
  for (const [dita, partes] of [
    ['água são três duas sem gás e uma com', 'água duas sem gás e uma com'],
    [
      'espetinho seis, três de carne dois de frango um de queijo',
      'espetinho três de carne dois de frango um de queijo',
    ],
    ['três coxinhas, duas cocas e um café', null],
    ['duas cocas e duas águas', null],
  ] as const)
    equal(semOTotal(dita), partes, dita);
});
