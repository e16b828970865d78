import assert from 'node:assert/strict';
import { test } from 'node:test';
import { comDdi, jidDaChave, jidSemAparelho, semDdi, telefoneDoJid } from './enderecos.ts';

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

test('an address leads to the person and back to the address they wrote from', () => {
  for (const [jid, chave, resposta] of [
    ['5511988887777@s.whatsapp.net', '5511988887777', '5511988887777@s.whatsapp.net'],
    ['5511988887777:12@s.whatsapp.net', '5511988887777', '5511988887777@s.whatsapp.net'],
    ['11988887777@s.whatsapp.net', '5511988887777', '11988887777@s.whatsapp.net'],
    ['123456789012345:3@lid', 'lid:123456789012345', '123456789012345@lid'],
    ['sem-digitos@lid', null, 'sem-digitos@lid'],
    ['120363041234567890@g.us', null, '120363041234567890@g.us'],
    ['status@broadcast', null, 'status@broadcast'],
    ['120363041234567890@newsletter', null, '120363041234567890@newsletter'],
    ['16500@s.whatsapp.net', null, '16500@s.whatsapp.net'], // a service account
    ['lid:123456789012345', null, null], // a key is no address
    [undefined, null, null],
  ] as const) {
    assert.equal(telefoneDoJid(jid), chave, `key of ${jid}`);
    assert.equal(jidSemAparelho(jid), resposta, `answering address of ${jid}`);
  }
});

test('an address is built from the digits of a key alone', () => {
  assert.equal(jidDaChave('5511988887777'), '5511988887777@s.whatsapp.net');
  assert.equal(jidDaChave('lid:123456789012345'), '123456789012345@lid');
  assert.equal(jidDaChave('lid:'), '');
});
