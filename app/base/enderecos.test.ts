/*
 * Checks that the scheme alone decides which addresses may leave the program, in capitals or small
 * letters, and that an empty address is refused like a local file.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreNoNavegador } from './enderecos.ts';

test('a page can have an address opened outside, but no file or program of this computer', () => {
  for (const endereco of ['https://wa.me/55', 'HTTP://a.example', 'mailto:a@b.example', 'tel:190'])
    assert.ok(abreNoNavegador(endereco), endereco);
  for (const endereco of [
    'file:///C:/Windows/System32/calc.exe',
    'FILE://servidor/x.exe',
    'ms-settings:',
    '',
  ])
    assert.ok(!abreNoNavegador(endereco), endereco);
});
