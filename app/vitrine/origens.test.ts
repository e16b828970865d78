/*
 * Checks, with tables of made-up addresses, which origins may receive the panel's session and
 * which pages may record the screen.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { origensDaVitrine, podeCapturarATela } from './origens.ts';

const enderecos = {
  painel: 'https://painel.exemplo.example',
  painelReserva: 'https://reserva.exemplo.example',
  site: 'https://exemplo.example',
  loja: 'https://loja.exemplo.example',
  api: 'https://api.exemplo.example',
  armazem: 'https://armazem.exemplo.example',
  cobrador: 'https://cobrador.exemplo.example',
};
const { painel, painelReserva } = enderecos;

// Paths are cut off and duplicates dropped, so the panel's own `/dashboard` adds no third origin.
// Text that is no address, or a `file:` address, adds nothing either.
for (const [configurado, origens] of [
  [undefined, [painel, painelReserva]],
  ['http://127.0.0.1:8080/dashboard', [painel, painelReserva, 'http://127.0.0.1:8080']],
  [`${painel}/dashboard`, [painel, painelReserva]],
  ['painel da loja', [painel, painelReserva]],
  ['file:///C:/painel.html', [painel, painelReserva]],
] as const)
  test(`with "${configurado}" configured the session goes to ${origens.length} origins`, () => {
    assert.deepEqual(origensDaVitrine({ enderecos, configurado }), origens);
  });

test('only the panel and the site may record the screen', () => {
  // `${painel}.mau.example` begins like the panel's address but is another host, so comparing
  // beginnings would wrongly let it in.
  for (const [origem, pode] of [
    [`${painel}/`, true],
    [enderecos.site, true],
    [enderecos.loja, false],
    [`${painel}.mau.example`, false],
    ['file://', false],
    ['', false],
  ] as const)
    assert.equal(podeCapturarATela(origem, enderecos), pode, origem);
});
