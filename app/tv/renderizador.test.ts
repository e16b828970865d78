/*
 * Plays the offers on gmediarender, a renderer not written here, inside a network namespace of its
 * own, and compares the states that the script prints.
 */
import assert from 'node:assert/strict';
import { spawnSync } from 'node:child_process';
import { join } from 'node:path';
import { test } from 'node:test';

const SIMULACAO = join(import.meta.dirname, '..', '..', 'simulacao', 'tv');
/**
 * A program that cannot be started sets error; unshare may start and still fail for lack of
 * rights, hence its exit status.
 */
const falta =
  spawnSync('gmediarender', ['--version']).error !== undefined ||
  spawnSync('unshare', ['-n', 'ip', 'link']).status !== 0;

test('a television that others have written plays the offers again and again', {
  skip: falta && 'without gmediarender, or not as root (on Debian: gmediarender, gstreamer1.0-libav)',
}, () => {
  const { stdout, stderr } = spawnSync(
    'unshare',
    ['-n', join(SIMULACAO, 'comRenderizador.sh'), process.execPath, join(SIMULACAO, 'tocarDuasVezes.ts')],
    { encoding: 'utf8' },
  );
  assert.equal(stdout.trim(), 'parada ligando transmitindo parada', stderr);
});
