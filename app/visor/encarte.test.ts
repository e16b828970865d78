import assert from 'node:assert/strict';
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { pastaPassageira } from '../../simulacao/computador/pastas.ts';
import { criarEncarteGuardado } from './encarte.ts';

const VIDEO = Buffer.from('\0\0\0\x20ftypisom e o resto');

test('the offers are there after a restart, until they are stopped', async () => {
  const dirDados = pastaPassageira('encarte-');
  const arquivo = join(dirDados, 'encarte-no-visor.mp4');
  const mostrados: unknown[] = [];
  const abrir = () => {
    const encarte = criarEncarteGuardado(dirDados, (...um) => mostrados.push(um));
    encarte.retomar();
    return encarte;
  };
  await abrir().passar(VIDEO, 'em_pe');
  assert.deepEqual(readFileSync(arquivo), VIDEO);
  const { passar, tirar } = abrir();
  // One press after the other: the last one holds.
  await Promise.all([tirar(), passar(VIDEO, 'de lado'), tirar()]);
  assert.deepEqual(readdirSync(dirDados), []);
  // All that is left of a video that Windows did not let go of.
  writeFileSync(arquivo, '');
  abrir();
  assert.deepEqual(mostrados, [[arquivo, 'em_pe'], [arquivo, 'em_pe'], [null], [arquivo, ''], [null]]);
});
