/*
 * Checks `gravarInteiro` in fresh temporary folders, passing a rename of its own as the third
 * argument to imitate Windows' refusals.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { gravarInteiro } from './arquivos.ts';

const falhar = (code: string) => () => {
  throw Object.assign(new Error(code), { code });
};

test('a file held by an antivirus for a moment is written all the same', () => {
  const arquivo = join(mkdtempSync(join(tmpdir(), 'razidi-')), 'nova', 'a.json');
  // Four tries are available, so two refusals end in success on the third. The folder `nova` does
  // not exist yet and is made by the write.
  let recusas = 2;
  gravarInteiro(arquivo, 'novo', (de, para) => (recusas-- > 0 ? falhar('EBUSY')() : renameSync(de, para)));
  assert.equal(readFileSync(arquivo, 'utf8'), 'novo');
});

test('a write that fails leaves the old content and no leftovers', () => {
  const pasta = mkdtempSync(join(tmpdir(), 'razidi-'));
  const arquivo = join(pasta, 'a.json');
  writeFileSync(arquivo, 'velho');
  // `EBUSY` fails after all the tries, `ENOSPC` at the first; both paths must remove the `.tmp`
  // file.
  for (const codigo of ['EBUSY', 'ENOSPC'])
    assert.throws(() => gravarInteiro(arquivo, 'novo', falhar(codigo)));
  assert.equal(readFileSync(arquivo, 'utf8'), 'velho');
  assert.deepEqual(readdirSync(pasta), ['a.json']);
});
