/*
 * Exercises the settings file through real writes in temporary folders, comparing what the object
 * answers with what stands on the disk. The concern throughout is that a write never costs stored
 * preferences, whether the file is missing, broken or briefly unreadable.
 */
import assert from 'node:assert/strict';
import { existsSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { abrirConfiguracao } from './configuracao.ts';

const pastaNova = () => mkdtempSync(join(tmpdir(), 'razidi-config-'));
const noDisco = (pasta: string) => JSON.parse(readFileSync(join(pasta, 'config.json'), 'utf8'));

test('writing one key keeps every other one, and null is stored as null', () => {
  const pasta = join(pastaNova(), 'ainda-nao-existe');
  const config = abrirConfiguracao(pasta);
  assert.deepEqual(config.lerConfig(), {});
  config.gravarConfig({ impressora: 'POS-80', visorNaTela: { ligado: true, tela: 2 } });
  // Keys are merged only at the top level: `visorNaTela` is replaced whole, so its `tela` is gone
  // afterwards.
  config.gravarConfig({ impressora: null, visorNaTela: { ligado: false } });
  assert.deepEqual(noDisco(pasta), { impressora: null, visorNaTela: { ligado: false } });
  assert.deepEqual(abrirConfiguracao(pasta).lerConfig(), noDisco(pasta));
});

test('broken content opens with defaults and is kept aside, never lost to the next write', () => {
  // A cut-off text, two valid JSON values that are no record, and an empty file all count as
  // broken.
  for (const estragado of ['{"impressora": "POS-8', '[1]', '"texto"', '']) {
    const pasta = pastaNova();
    writeFileSync(join(pasta, 'config.json'), estragado);
    const config = abrirConfiguracao(pasta);
    assert.deepEqual(config.lerConfig(), {});
    config.gravarConfig({ largura: 900 });
    assert.deepEqual(noDisco(pasta), { largura: 900 });
    assert.equal(readFileSync(join(pasta, 'config.json.estragado'), 'utf8'), estragado);
  }
});

test('a file that Windows refuses to read for a moment does not cost the preferences', () => {
  const pasta = pastaNova();
  let ocupado = false;
  // Only the reads of `abrirConfiguracao` can be refused; `noDisco` still sees the real file.
  const ler = ((...args: Parameters<typeof readFileSync>) => {
    if (ocupado) throw Object.assign(new Error('busy'), { code: 'EBUSY' });
    return readFileSync(...args);
  }) as typeof readFileSync;
  const config = abrirConfiguracao(pasta, ler);
  config.gravarConfig({ impressora: 'POS-80' });
  ocupado = true;
  assert.equal(config.lerConfig().impressora, 'POS-80');
  // The last good content stands in for the refused read, so `impressora` survives this write.
  config.gravarConfig({ largura: 900 });
  assert.deepEqual(noDisco(pasta), { impressora: 'POS-80', largura: 900 });
  // A new instance has no good content to fall back on, so it skips the write: `ultimaAba` is
  // dropped rather than the stored keys.
  abrirConfiguracao(pasta, ler).gravarConfig({ ultimaAba: 'pdv' });
  assert.deepEqual(noDisco(pasta), { impressora: 'POS-80', largura: 900 }, 'also at the very start');
  // A busy file is not a broken one and must not be moved aside.
  assert.equal(existsSync(join(pasta, 'config.json.estragado')), false);
});
