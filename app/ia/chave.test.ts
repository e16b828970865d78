/*
 * Checks how the Gemini key is recognised, stored, migrated and masked, with settings in memory
 * and a vault that only puts a prefix before the text. The clock of `abrir` stays at 0 unless a
 * test moves it, so what `tem` remembers never runs out by itself.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { ProgramConfig } from '../base/configuracao.ts';
import { abrirChaveDaGemini, chaveMascarada, chaveValida } from './chave.ts';

/**
 * Five characters seven times make the 35 that must follow "AIza"; one more or one less is
 * refused.
 */
const CLASSICA = `AIza${'x-Y_9'.repeat(7)}`;
const NOVA = 'AQ.Ab8RN6J1x-Y_9.x-Y_9-x-Y_9';

test('only what looks like a key of the provider counts as one', () => {
  for (const chave of [CLASSICA, ` ${CLASSICA}\n`, NOVA]) assert.ok(chaveValida(chave), chave);
  for (const chave of ['', 'AIza', `${CLASSICA}x`, CLASSICA.slice(1), 'AQ.curta', `${NOVA} ${NOVA}`]) {
    assert.ok(!chaveValida(chave), chave);
  }
});

function abrir(config: ProgramConfig, semProtecao = false) {
  const estado = { config, agora: 0 };
  const cofre = {
    cifrar(texto: string) {
      // The error quotes the key on purpose: the last check of the log needs something that could
      // leak.
      if (semProtecao) throw new Error(`sem proteção para ${texto}`);
      return `cofre:${texto}`;
    },
    decifrar(cifrada: string) {
      if (!cifrada.startsWith('cofre:')) throw new Error('de outro usuário');
      return cifrada.slice('cofre:'.length);
    },
  };
  const chave = abrirChaveDaGemini({
    config: {
      lerConfig: () => estado.config,
      // The settings are replaced by a merged copy, and the next `lerConfig` sees it.
      gravarConfig: (novos) => Object.assign(estado, { config: { ...estado.config, ...novos } }).config,
    },
    cofre,
    agora: () => estado.agora,
  });
  return { estado, chave };
}

test('the key is kept under the protection of its user, and one that is taken away counts no more', () => {
  const { estado, chave } = abrir({});
  assert.ok(!chave.tem());
  assert.deepEqual(chave.guardar(` ${NOVA}\n`), { ok: true });
  // `tem` said no a moment ago at the same time 0, so the yes depends on `guardar` forgetting that
  // answer.
  assert.deepEqual([chave.ler(), chave.tem()], [NOVA, true]);
  assert.deepEqual(estado.config, { atendimentoGeminiCifrada: `cofre:${NOVA}`, atendimentoGemini: '' });
  assert.ok(!chave.guardar('minha senha').ok);
  assert.equal(chave.ler(), NOVA);
  assert.deepEqual(chave.guardar(''), { ok: true });
  assert.deepEqual([chave.ler(), chave.tem()], ['', false]);

  // When the vault refuses the stored key, the open one beside it is not used instead.
  estado.config = { atendimentoGeminiCifrada: 'de outro', atendimentoGemini: NOVA };
  assert.equal(chave.ler(), '');
});

test('an open key of earlier days is read and protected', () => {
  const { estado, chave } = abrir({ atendimentoGemini: CLASSICA });
  assert.equal(chave.ler(), CLASSICA);
  // The reading itself moved the key, so the next one goes through `decifrar`.
  assert.deepEqual(estado.config, { atendimentoGeminiCifrada: `cofre:${CLASSICA}`, atendimentoGemini: '' });
  assert.equal(chave.ler(), CLASSICA);
});

test('where nothing protects a key none is stored, and nothing says it aloud', (t) => {
  const registrado = t.mock.method(console, 'error', () => {});
  const { estado, chave } = abrir({}, true);
  assert.ok(!chave.guardar(CLASSICA).ok);
  assert.deepEqual(estado.config, {});
  assert.ok(!JSON.stringify(registrado.mock.calls.map((chamada) => chamada.arguments)).includes(CLASSICA));
});

test('a screen tells one key from another and learns no more of it', () => {
  assert.equal(chaveMascarada(NOVA), 'AQ.A…-Y_9');
  assert.equal(chaveMascarada(''), '');
});
