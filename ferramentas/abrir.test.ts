import assert from 'node:assert/strict';
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';

const comElectron = existsSync('node_modules/electron/path.txt') && 'the real window would open here';

test('npm start opens the counter, and stopping it leaves nothing behind', {
  skip: comElectron,
}, async (t) => {
  const temporaria = mkdtempSync(join(tmpdir(), 'abrir-'));
  const inicio = spawn('npm', ['start'], {
    // npm keeps its own compiled code in the temporary folder, and leaves it there.
    env: { ...process.env, TMPDIR: temporaria, PORTA: '0', NODE_DISABLE_COMPILE_CACHE: '1' },
    stdio: ['ignore', 'pipe', 'inherit'],
    detached: true,
  });
  t.after(() => rmSync(temporaria, { recursive: true, force: true }));

  let dito = '';
  for await (const parte of inicio.stdout.iterator({ destroyOnReturn: false })) {
    dito += parte;
    if (dito.includes('http://')) break;
  }
  const [endereco = ''] = /http:\S+/.exec(dito) ?? [];
  const pagina = await fetch(endereco).then((resposta) => resposta.text(), String);

  // Every process of the group hears it, and those above pass it on once more.
  process.kill(-(inicio.pid ?? 0), 'SIGTERM');
  await once(inicio.stdout.resume(), 'end');

  assert.match(pagina, /Balcão simulado/);
  assert.deepEqual(readdirSync(temporaria), []);
  await assert.rejects(fetch(endereco));
});
