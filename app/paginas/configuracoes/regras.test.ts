/*
 * Pins the rules for what the shopkeeper types or reads on the settings page: the card fee, the
 * InfinitePay tag and the expiry of the certificate. Each test runs a table of written inputs
 * against the results expected of them.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { previaDaTag } from './infinitePay.ts';
import { efeitoDaTaxa, erroDaTaxa } from './taxa.ts';
import { dataBr, diasAteVencer } from './vencimento-do-certificado.ts';

test('the shopkeeper sees what the customer will pay, and no unusable fee is saved', () => {
  // Written fee, amount paid, whether it can be saved. For '4,98', 10000 cents over 0.9502 is
  // 10524.1, raised to 10525. '0' and a blank can be saved yet give no sentence.
  for (const [escrita, paga, vale] of [
    ['4,98', '105,25', true],
    ['3.99', '104,16', true],
    [' 5 ', '105,27', true],
    ['20', '125,00', true],
    ['90', '1000,00', true],
    ['0', '', true],
    ['', '', true],
    ['100', '', false],
    ['-3', '', false],
    ['4,9,8', '', false],
    ['5%', '', false],
  ] as const) {
    assert.equal(/paga R\$ ([\d,]+) e/.exec(efeitoDaTaxa(escrita))?.[1] ?? '', paga, escrita);
    assert.equal(erroDaTaxa(escrita) === '', vale, escrita);
  }
});

test('a tag is stored without its sign and in small letters, or refused with its own reason', () => {
  // A string is the stored form and goes with no error; a pattern must match the reason of the
  // refusal.
  for (const [escrita, resultado] of [
    [' $SuaLoja ', 'sualoja'],
    ['$ loja.da-ana_2', 'loja.da-ana_2'],
    ['', /Digite/],
    ['$', /Digite/],
    ['sua loja', /espaço/],
    ['$$loja', /um \$ só/],
    ['a', /Use só/],
    ['-loja', /Use só/],
    ['pão', /Use só/],
    ['a'.repeat(41), /Use só/],
  ] as const) {
    const { tag, erro } = previaDaTag(escrita);
    if (typeof resultado === 'string') assert.deepEqual({ tag, erro }, { tag: resultado, erro: '' });
    else assert.match(erro, resultado);
  }
});

test('the days of a certificate are counted by the calendar, and never guessed', () => {
  // 8 February 2027, as months count from 0. One minute before midnight shows that the hour does
  // not count: 10 March is still 30 days off.
  const tarde = new Date(2027, 1, 8, 23, 59);
  for (const [validade, dias] of [
    ['2027-03-10', 30],
    ['10/03/2027', 30],
    ['2027-02-08T00:00:00', 0],
    ['2027-02-07', -1],
    ['2028-02-08', 365],
    ['31/02/2027', null],
    ['2027-3-10', null],
    ['em breve', null],
    ['', null],
  ] as const) {
    assert.equal(diasAteVencer(validade, tarde), dias, validade);
  }
  // The hour is dropped, and a day that does not exist is given back as written.
  assert.deepEqual(['2027-03-10 12:00', '31/02/2027'].map(dataBr), ['10/03/2027', '31/02/2027']);
});
