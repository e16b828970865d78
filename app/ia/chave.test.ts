import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { ProgramConfig } from '../base/configuracao.ts';
import { abrirChaveDaGemini, chaveValida } from './chave.ts';

const CLASSICA = `AIza${'x-Y_9'.repeat(7)}`;
const NOVA = 'AQ.Ab8RN6J1x-Y_9.x-Y_9-x-Y_9';

test('only what looks like a key of the provider counts as one', () => {
  for (const chave of [CLASSICA, ` ${CLASSICA}\n`, NOVA]) assert.ok(chaveValida(chave), chave);
  for (const chave of ['', 'AIza', `${CLASSICA}x`, CLASSICA.slice(1), 'AQ.curta', `${NOVA} ${NOVA}`]) {
    assert.ok(!chaveValida(chave), chave);
  }
});

test('the key is read under the protection of its user, and one that is taken away soon counts no more', () => {
  const relogio = { agora: 0 };
  let config: ProgramConfig = { atendimentoGeminiCifrada: 'cofre' };
  const { ler, tem } = abrirChaveDaGemini({
    config: { lerConfig: () => config, gravarConfig: () => config },
    decifrar(cifrada) {
      if (cifrada !== 'cofre') throw new Error('de outro usuário');
      return NOVA;
    },
    agora: () => relogio.agora,
  });
  assert.equal(ler(), NOVA);
  assert.ok(tem());
  config = { atendimentoGeminiCifrada: 'de outro', atendimentoGemini: NOVA };
  assert.equal(ler(), '');
  relogio.agora += 2000;
  assert.ok(!tem());
  config = { atendimentoGeminiCifrada: '', atendimentoGemini: CLASSICA };
  relogio.agora += 2000;
  assert.ok(tem());
});
