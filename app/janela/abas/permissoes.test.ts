/*
 * Runs permission requests through podePermitir, each row joining an asking page, a permission,
 * the media kinds and the expected answer.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { podePermitir } from './permissoes.ts';

/**
 * 'tela' and 'video' are separate rights: the panel may capture the screen, yet its request for
 * the camera is refused.
 */
const vitrine = { grava: ['audio', 'tela'], emCasa: true } as const;
const whatsapp = { grava: ['audio', 'video'], emCasa: true } as const;
const caixa = { grava: ['video'], emCasa: true } as const;
const loja = { grava: [], emCasa: true } as const;
const ninguem = { grava: [], emCasa: false } as const;

// Empty kinds are dropped before counting, so ['audio', ''] passes as audio alone, while [''] and
// undefined leave nothing to grant. Two named kinds are refused even to WhatsApp, which may have
// either by itself. For 'display-capture' the kinds are ignored, and only 'tela' and being at home
// count.
for (const [nome, quem, permissao, tipos, pode] of [
  ['the panel', vitrine, 'media', ['audio'], true],
  ['the panel', vitrine, 'media', ['video'], false],
  ['the panel', vitrine, 'media', ['audio', 'video'], false],
  ['a foreign page in the panel', { ...vitrine, emCasa: false }, 'media', ['audio'], false],
  ['the till', caixa, 'media', ['video'], true],
  ['the till', caixa, 'media', ['audio'], false],
  ['WhatsApp', whatsapp, 'media', ['video'], true],
  ['WhatsApp', whatsapp, 'media', ['audio', ''], true],
  ['WhatsApp', whatsapp, 'media', ['audio', 'video'], false],
  ['WhatsApp', whatsapp, 'media', [''], false],
  ['WhatsApp', whatsapp, 'media', undefined, false],
  ['the store', loja, 'media', ['video'], false],
  ['a page outside the tabs', ninguem, 'media', ['audio'], false],
  ['a page outside the tabs', ninguem, 'notifications', undefined, true],
  ['the panel', vitrine, 'clipboard-sanitized-write', undefined, true],
  ['the panel', vitrine, 'clipboard-read', undefined, false],
  ['the till', caixa, 'usb', undefined, false],
  ['the panel', vitrine, 'display-capture', ['audio', 'video'], true],
  ['the store', loja, 'display-capture', ['video'], false],
] as const) {
  test(`${nome} asks ${permissao} ${tipos ?? ''}: ${pode ? 'granted' : 'refused'}`, () => {
    assert.equal(podePermitir({ ...quem, permissao, tipos }), pode);
  });
}
