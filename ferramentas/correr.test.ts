/*
 * Checks when a failed run is given a second chance. Each case writes a throwaway test file, runs
 * it in a fresh Node process through one function of correr.ts, and reads the outcome from the
 * exit code and the printed text.
 */
import assert from 'node:assert/strict';
import { spawnSync } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { pastaPassageira } from '../simulacao/computador/pastas.ts';

/** Runs a test that fails the first time, and passes whenever it runs again. */
function correr(funcao: 'correrTestes' | 'correrPercursos', falha: string) {
  const arquivo = join(pastaPassageira('correr-'), 'um.test.mjs');
  // The wx flag makes writing throw if the marker file exists: the first run creates it and goes
  // on to fail, the next returns early.
  writeFileSync(
    arquivo,
    `import { writeFileSync } from 'node:fs';
    import { test } from 'node:test';
    test('outer', (t) => t.test('inner', async () => {
      try { writeFileSync(import.meta.filename + '.vez', '', { flag: 'wx' }); } catch { return; }
      ${falha}
    }));`,
  );
  const programa = `import { ${funcao} } from ${JSON.stringify(join(import.meta.dirname, 'correr.ts'))};
    process.exitCode = (await ${funcao}([${JSON.stringify(arquivo)}], 1)) ? 0 : 1;`;
  // Had the child inherited this variable, its own node --test would take itself for part of this
  // run and skip the files.
  const { NODE_TEST_CONTEXT: _, ...env } = process.env;
  const { status, stdout } = spawnSync(process.execPath, ['--input-type=module', '-e', programa], {
    env,
    encoding: 'utf8',
  });
  return { passou: status === 0, repetiu: /REPETIDOS.*: ok\n.*um\.test\.mjs\n$/.test(stdout) };
}

/**
 * The faked clock jumps 61 seconds at each reading, so the wait runs out at once.
 */
const ESPERA = `const { esperar } = await import(${JSON.stringify(join(import.meta.dirname, '../simulacao/computador/esperar.ts'))});
  performance.now = () => (performance.agora = (performance.agora ?? 0) + 61_000);
  await esperar(() => false);`;
const DIFERENCA = `throw new Error('one of 100 messages is missing');`;

test('only a journey whose wait ran out of time is repeated, and the last lines say so', () => {
  assert.deepEqual(correr('correrPercursos', ESPERA), { passou: true, repetiu: true });
  assert.deepEqual(correr('correrPercursos', DIFERENCA), { passou: false, repetiu: false });
  assert.deepEqual(correr('correrTestes', ESPERA), { passou: false, repetiu: false });
});
