import assert from 'node:assert/strict';
import { test } from 'node:test';
import { comDdi, semDdi } from './telefones.ts';

test('a phone gives one key and one contact-book form, however it was written', () => {
  for (const [escrito, chave, naAgenda] of [
    ['(11) 98888-7777', '5511988887777', '11988887777'],
    ['+55 11 98888-7777', '5511988887777', '11988887777'],
    [11988887777, '5511988887777', '11988887777'],
    ['551188887777', '551188887777', '1188887777'], // an old account keeps its eight digits
    ['55988887777', '5555988887777', '55988887777'], // area code 55, country code missing
    ['5555988887777', '5555988887777', '55988887777'],
    ['988887777', null, '988887777'],
    ['lid:123456789012345', 'lid:123456789012345', null],
    ['sem número', null, null],
    [null, null, null],
  ] as const) {
    assert.equal(comDdi(escrito), chave, `key of ${escrito}`);
    assert.equal(semDdi(escrito), naAgenda, `contact-book form of ${escrito}`);
  }
});
