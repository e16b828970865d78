import assert from 'node:assert/strict';
import { test } from 'node:test';
import { podePermitir } from './permissoes.ts';

for (const [aba, permissao, tipos, pode] of [
  ['vitrine', 'media', ['audio'], true],
  ['vitrine', 'media', ['video'], false],
  ['vitrine', 'media', ['audio', 'video'], false],
  ['pdv', 'media', ['video'], true],
  ['pdv', 'media', ['audio'], false],
  ['whatsapp', 'media', ['video'], true],
  ['whatsapp', 'media', ['audio', ''], true],
  ['whatsapp', 'media', ['audio', 'video'], false],
  ['whatsapp', 'media', [''], false],
  ['whatsapp', 'media', undefined, false],
  ['loja', 'media', ['video'], false],
  [null, 'media', ['audio'], false],
  [null, 'notifications', undefined, true],
  ['vitrine', 'clipboard-sanitized-write', undefined, true],
  ['vitrine', 'clipboard-read', undefined, false],
  ['barra', 'usb', undefined, false],
  ['vitrine', 'display-capture', ['audio', 'video'], true],
  ['loja', 'display-capture', ['video'], false],
] as const) {
  test(`${aba ?? 'a page outside the tabs'} asks ${permissao} ${tipos ?? ''}: ${pode ? 'granted' : 'refused'}`, () => {
    assert.equal(podePermitir({ aba, permissao, tipos }), pode);
  });
}
