/*
 * Checks the browser name that pages get to see, and which permissions WhatsApp's own address is
 * granted.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { comoNavegadorComum, podeNoWhatsappWeb } from './whatsappWeb.ts';

test('WhatsApp Web sees an ordinary browser', () => {
  const navegador = (marcas: string) =>
    `Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) ${marcas} Safari/537.36`;
  // The program's own token and Electron's both go, while Chrome keeps its full version.
  assert.equal(
    comoNavegadorComum(navegador('razidi-vendral/1.0.0 Chrome/142.0.7444.52 Electron/45.8.3')),
    navegador('Chrome/142.0.7444.52'),
  );
});

test('only WhatsApp itself may call, ring and paste in its window', () => {
  // A longer host that merely begins alike and plain http are other origins; geolocation fails
  // even at the right address, being no permitted kind.
  for (const [permissao, endereco, pode] of [
    ['media', 'https://web.whatsapp.com/', true],
    ['clipboard-read', 'https://web.whatsapp.com/send?phone=55', true],
    ['notifications', 'https://web.whatsapp.com.mau.example/', false],
    ['media', 'http://web.whatsapp.com/', false],
    ['geolocation', 'https://web.whatsapp.com/', false],
  ] as const) {
    assert.equal(podeNoWhatsappWeb(permissao, endereco), pode, `${permissao} at ${endereco}`);
  }
});
