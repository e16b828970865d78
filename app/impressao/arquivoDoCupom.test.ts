/*
 * Checks the sweep of leftover receipt files in a temporary folder of its own.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, readdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { apagarSobras, nomeDoArquivo } from './arquivoDoCupom.ts';

// The old file is ten minutes old, past the limit of five. The one just named is too young, and
// names that match only in part stay. A folder that does not exist must not raise an error.
test('only receipts that a program left behind are swept away', async () => {
  const pasta = mkdtempSync(join(tmpdir(), 'sobras-'));
  const agora = Date.now();
  const velho = `nuvradelivery-cupom-${agora - 600_000}-0a1b2c.bin`;
  const deOutros = [`${velho}.txt`, `copia de ${velho}`, 'nuvradelivery-cupom-1-.bin', 'cupom.bin'];
  const emUso = nomeDoArquivo();
  for (const nome of [velho, emUso, ...deOutros]) writeFileSync(join(pasta, nome), '');
  await apagarSobras(pasta, agora);
  assert.deepEqual(readdirSync(pasta).sort(), [emUso, ...deOutros].sort());
  await apagarSobras(join(pasta, 'nenhuma'));
});
