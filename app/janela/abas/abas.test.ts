/*
 * Checks which tab opens first, given what was remembered, and how a window's area is split
 * between the bar and the page.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abaInicial, medidas } from './abas.ts';

test('the start page comes first once per version, then the tab that was left open', () => {
  // The version is compared before the tab, so 'pdv' loses to a new version. 'toString' is
  // inherited by plain objects and would pass an `in` check. The last row has no current version,
  // so nothing counts as new.
  for (const [lembrada, aba] of [
    [{ versaoAtual: '1.2.0' }, 'inicio'],
    [{ versaoAtual: '1.2.0', versaoVista: '1.1.0', ultimaAba: 'pdv' }, 'inicio'],
    [{ versaoAtual: '1.2.0', versaoVista: '1.2.0', ultimaAba: 'pdv' }, 'pdv'],
    [{ versaoAtual: '1.2.0', versaoVista: '1.2.0', ultimaAba: 'xyz' }, 'vitrine'],
    [{ versaoAtual: '1.2.0', versaoVista: '1.2.0', ultimaAba: 'toString' }, 'vitrine'],
    [{ versaoAtual: '1.2.0', versaoVista: '1.2.0' }, 'vitrine'],
    [{ ultimaAba: 'encarte' }, 'encarte'],
  ] as const)
    assert.equal(abaInicial(lembrada), aba, JSON.stringify(lembrada));
});

test('the bar lies above the tab, and a window lower than the bar leaves no negative height', () => {
  assert.deepEqual(medidas(1280, 860), {
    barra: { x: 0, y: 0, width: 1280, height: 44 },
    conteudo: { x: 0, y: 44, width: 1280, height: 816 },
  });
  // 30 - 44 would give -14, which is raised to 0.
  assert.equal(medidas(800, 30).conteudo.height, 0);
});
