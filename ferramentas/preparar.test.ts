import assert from 'node:assert/strict';
import { spawnSync } from 'node:child_process';
import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';

/** Runs the preparation where the PATH holds nothing but an apt-get that does what `script` says. */
function preparar(script: string, depois: string[]) {
  const pasta = mkdtempSync(join(tmpdir(), 'preparar-'));
  writeFileSync(join(pasta, 'apt-get'), `#!/bin/sh\n${script}\n`, { mode: 0o755 });
  const { status, stdout, stderr } = spawnSync(process.execPath, ['ferramentas/preparar.mjs', ...depois], {
    env: { PATH: pasta },
    encoding: 'utf8',
  });
  rmSync(pasta, { recursive: true });
  return { status, stdout, stderr };
}

const debianComoRoot = existsSync('/etc/debian_version') && process.getuid?.() === 0;

test('a missing Chromium is installed, then the rest of the command line runs', {
  skip: !debianComoRoot && 'only Debian as root installs by itself',
}, () => {
  const instala = `[ "$1" = install ] || exit 0; echo '#!' > "$PATH/chromium"; /bin/chmod +x "$PATH/chromium"`;
  const { status, stdout } = preparar(instala, ['-p', '"node " + process.versions.node.split(".")[0]']);
  assert.match(stdout, /Instalando o Chromium…\nnode 24\n$/);
  assert.equal(status, 0);
});

test('where Chromium cannot be had, one sentence says what to install', () => {
  const { status, stdout, stderr } = preparar('exit 1', ['-p', '"rodou"']);
  assert.equal(
    stderr,
    'Falta o Chromium: instale-o de modo que o terminal ache o comando chromium e tente de novo.\n',
  );
  assert.doesNotMatch(stdout, /rodou/);
  assert.equal(status, 1);
});
