import assert from 'node:assert/strict';
import { test } from 'node:test';
import { podeFalar } from './porta.ts';

const painel = ['https://painel.exemplo.example'];

for (const [caso, quem, origens, pode] of [
  ['its own local page', { endereco: 'file:///programa/paginas/abas/index.html' }, undefined, true],
  ['another page', { pagina: 8, endereco: 'file:///programa/paginas/abas/index.html' }, undefined, false],
  ['a frame inside the page', { quadroPrincipal: false, endereco: 'file:///x.html' }, undefined, false],
  ['a local bridge reached from the web', { endereco: 'https://painel.exemplo.example/' }, undefined, false],
  ['the panel', { endereco: 'https://painel.exemplo.example/dashboard?x=1#y' }, painel, true],
  [
    'a host that begins like the panel',
    { endereco: 'https://painel.exemplo.example.mau.example/' },
    painel,
    false,
  ],
  ['the panel without encryption', { endereco: 'http://painel.exemplo.example/' }, painel, false],
  ['a page without an origin', { endereco: 'about:blank' }, [''], false],
] as const) {
  test(`a request from ${caso} is ${pode ? 'answered' : 'refused'}`, () => {
    assert.equal(podeFalar({ pagina: 7, quadroPrincipal: true, ...quem }, 7, origens), pode);
  });
}
