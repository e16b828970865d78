/*
 * Runs the key folder against real temporary directories. The tests cover writes that overlap,
 * writes after closing, a read that fails, and a disk that refuses and then recovers.
 */
import assert from 'node:assert/strict';
import { existsSync, mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { PastaDeChaves } from './pastaDeChaves.ts';

test('keys are written in order, each one whole, and none after the shop has left', async () => {
  const caminho = join(mkdtempSync(join(tmpdir(), 'razidi-')), 'whatsapp-sessao');
  const chaves = new PastaDeChaves(caminho);
  // Nothing is awaited here, so the read below finds '19' in memory, whatever the disk holds by
  // then.
  const escritas = Array.from({ length: 20 }, (_, i) => chaves.gravar('session-5511:1', `${i}`));
  assert.equal(await chaves.ler('session-5511:1'), '19');
  await Promise.all(escritas);
  assert.deepEqual(readdirSync(caminho), ['session-5511-1.json']);
  await chaves.gravar('session-5511:1', null);
  assert.equal(await chaves.ler('session-5511:1'), null);

  // Closing sets its flag before this queued write gets its turn, so neither write touches the
  // disk.
  const aCaminho = chaves.gravar('creds', '{}');
  const fechada = chaves.fechar();
  const tarde = chaves.gravar('creds', '{}');
  await Promise.all([aCaminho, fechada, tarde]);
  rmSync(caminho, { recursive: true });
  await chaves.gravar('creds', '{}');
  assert.equal(existsSync(caminho), false);
});

test('a key that cannot be read now is not a missing one', async () => {
  const caminho = mkdtempSync(join(tmpdir(), 'razidi-'));
  // A directory in the file's place makes reading fail with something other than ENOENT, which
  // must not become null.
  mkdirSync(join(caminho, 'creds.json'));
  await assert.rejects(new PastaDeChaves(caminho).ler('creds'));
});

test('a disk that takes nothing costs no key, and has them all when there is room again', async (t) => {
  t.mock.timers.enable({ apis: ['setTimeout'] });
  const caminho = join(mkdtempSync(join(tmpdir(), 'razidi-')), 'whatsapp-sessao');
  writeFileSync(caminho, 'a file where the folder should be');
  const chaves = new PastaDeChaves(caminho);
  for (const conteudo of ['velha', 'nova']) await chaves.gravar('session-5511', conteudo);
  assert.equal(await chaves.ler('session-5511'), 'nova');

  rmSync(caminho);
  // Matches the retry delay. The retry runs unawaited, hence the polling below, on setImmediate
  // because setTimeout is mocked.
  t.mock.timers.tick(10_000);
  await chaves.gravar('creds', '{}');
  while (readdirSync(caminho).toString() !== 'creds.json,session-5511.json') await new Promise(setImmediate);
  // A fresh instance has nothing in memory, so 'nova' must come from disk.
  assert.equal(await new PastaDeChaves(caminho).ler('session-5511'), 'nova');
});
