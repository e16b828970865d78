/*
 * Fixes the exact bytes that go to the printer and the layout of the test receipt. Expected bytes
 * are written as hex, or as latin1 text in which one character stands for one byte.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { SITE_DO_SUPORTE } from '../base/fabricante.ts';
import { bytesDoCupom, bytesDoTeste, paraCp850, textoDoTeste } from './escpos.ts';

test('a receipt is reset, code page, text, one line feed, feed and cut', () => {
  assert.equal(bytesDoCupom('oi').toString('hex'), '1b401b74026f690a0a0a0a1d564200');
  // This text brings its own line feed, so none is added: both jobs have four 0a after 6f69, one
  // to end the line and three to feed.
  assert.equal(bytesDoCupom('oi\n', { cortar: false }).toString('hex'), '1b401b74026f690a0a0a0a');
});

// A character without a byte of its own may give several or none: “℃” falls apart into “°C”, f8
// and 43, while the pizza and “€” vanish and leave their spaces behind.
for (const [texto, bytes] of [
  ['ação, PREÇO, João, 30°', 'a\x87\xc6o, PRE\x80O, Jo\xc6o, 30\xf8'],
  ['¾ kg, ½ kg, ⅓ kg', '\xf3 kg, \xab kg, 1/3 kg'],
  ['2–3 pedaços — sem sal, −5,00', '2-3 peda\x87os - sem sal, -5,00'],
  ['ŵ Ǎ', 'w A'],
  ['🍕 Pizza “fina” €', ' Pizza fina '],
  ['R$\u00a010… 5℃ ™', 'R$ 10... 5\xf8C TM'],
  ['│mesa│', 'mesa'],
  ['um\r\n\tdois', 'um\r\n\tdois'],
  [null, ''],
  [12.5, '12.5'],
] as const) {
  test(`the bytes of ${JSON.stringify(texto)}`, () => {
    assert.equal(paraCp850(texto).toString('latin1'), bytes);
  });
}

test('the test receipt names shop, printer and version and fits the roll', () => {
  const dados = { loja: 'Padaria do João', impressora: 'POS-80', versao: '1.2.0' };
  const linhas = textoDoTeste(dados, new Date(2026, 0, 31, 9, 5)).split('\n');
  assert.equal(linhas.length, 23);
  assert.deepEqual(linhas.slice(4, 8), [
    'Loja: Padaria do João',
    'Impressora: POS-80',
    'Programa: 1.2.0',
    'Data: 31/01/2026, 09:05:00',
  ]);
  assert.ok(linhas.includes(`Suporte: ${SITE_DO_SUPORTE}`));
  assert.ok(linhas.every((linha) => linha.length <= 48));
  assert.match(
    bytesDoTeste().toString('latin1'),
    /Loja: \(sem nome\)\nImpressora: a padrao do Windows\nPrograma: \?/,
  );
});
