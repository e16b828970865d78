import assert from 'node:assert/strict';
import { test } from 'node:test';
import { podeFalar } from './porta.ts';

const painel = ['https://painel.exemplo.example'];

for (const [caso, quem, origens, pode] of [
  ['its own local page', { origem: 'file://' }, undefined, true],
  ['another page', { pagina: 8, origem: 'file://' }, undefined, false],
  ['a frame inside the page', { quadroPrincipal: false, origem: 'file://' }, undefined, false],
  ['a local bridge reached from the web', { origem: 'https://painel.exemplo.example' }, undefined, false],
  ['the panel', { origem: 'https://painel.exemplo.example' }, painel, true],
  ['a host that begins like it', { origem: 'https://painel.exemplo.example.mau.example' }, painel, false],
  ['the panel without encryption', { origem: 'http://painel.exemplo.example' }, painel, false],
  ["the error page in the panel's place", { origem: 'null' }, painel, false],
] as const) {
  test(`a request from ${caso} is ${pode ? 'answered' : 'refused'}`, () => {
    assert.equal(podeFalar({ pagina: 7, quadroPrincipal: true, ...quem }, 7, origens), pode);
  });
}
