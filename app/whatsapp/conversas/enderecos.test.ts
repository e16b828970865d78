/*
 * Checks the conversion between WhatsApp addresses and conversation keys in both directions,
 * including addresses that stand for no customer and must give no key.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { jidDaChave, jidSemAparelho, telefoneDoJid } from './enderecos.ts';

test('an address leads to the person and back to the address they wrote from', () => {
  // The device number after the colon is dropped from both results. A phone without country code
  // gains it in the key but not in the answering address, which stays as the person used it. A
  // null key does not imply a null address: groups and broadcasts keep theirs.
  for (const [jid, chave, resposta] of [
    ['5511988887777@s.whatsapp.net', '5511988887777', '5511988887777@s.whatsapp.net'],
    ['5511988887777:12@s.whatsapp.net', '5511988887777', '5511988887777@s.whatsapp.net'],
    ['11988887777@s.whatsapp.net', '5511988887777', '11988887777@s.whatsapp.net'],
    ['123456789012345:3@lid', 'lid:123456789012345', '123456789012345@lid'],
    ['sem-digitos@lid', null, 'sem-digitos@lid'],
    ['120363041234567890@g.us', null, '120363041234567890@g.us'],
    ['status@broadcast', null, 'status@broadcast'],
    ['120363041234567890@newsletter', null, '120363041234567890@newsletter'],
    ['867051314767696@bot', null, '867051314767696@bot'],
    ['13135550002@s.whatsapp.net', null, '13135550002@s.whatsapp.net'], // WhatsApp's own assistant
    ['5511988887777:99@hosted', null, '5511988887777@hosted'],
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
  // A prefix without digits gives an empty string, not an address with nothing before the at sign.
  assert.equal(jidDaChave('lid:'), '');
});
