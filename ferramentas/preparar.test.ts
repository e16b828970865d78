/*
 * Checks what happens where no browser is found. `preparar` starts the script in a child process
 * whose PATH is one fresh folder with a fake apt-get, and hands back exit status and both outputs.
 * The search for Windows is called directly with a made-up platform and environment, so it runs on
 * other systems too.
 */
import assert from 'node:assert/strict';
import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { procurarChromium } from './chromium.mjs';

/** Runs the preparation where the PATH holds nothing but an apt-get that does what `script` says. */
function preparar(script: string, depois: string[]) {
  const pasta = mkdtempSync(join(tmpdir(), 'preparar-'));
  writeFileSync(join(pasta, 'apt-get'), `#!/bin/sh\n${script}\n`, { mode: 0o755 });
  // Node is started by its full path, since the child's PATH could not find it. The script's own
  // path is relative, so the tests must run from the folder that holds `ferramentas`.
  const { status, stdout, stderr } = spawnSync(process.execPath, ['ferramentas/preparar.mjs', ...depois], {
    env: { PATH: pasta },
    encoding: 'utf8',
  });
  rmSync(pasta, { recursive: true });
  return { status, stdout, stderr };
}

/**
 * Windows has no `getuid`; the optional call then gives undefined, which is not 0, and the first
 * test is skipped.
 */
const debianComoRoot = existsSync('/etc/debian_version') && process.getuid?.() === 0;

test('a missing Chromium is installed, then the rest of the command line runs', {
  skip: !debianComoRoot && 'only Debian as root installs by itself',
}, () => {
  // Calls other than `install` succeed and do nothing. PATH is a single folder here, so
  // `$PATH/chromium` is a file in it, and chmod needs its full path because that folder has none.
  const instala = `[ "$1" = install ] || exit 0; echo '#!' > "$PATH/chromium"; /bin/chmod +x "$PATH/chromium"`;
  const { status, stdout } = preparar(instala, ['-p', '"node " + process.versions.node.split(".")[0]']);
  assert.match(stdout, /Instalando o Chromium…\nnode 24\n$/);
  assert.equal(status, 0);
});

test('Chrome and Edge are found where Windows installs them', () => {
  const pasta = mkdtempSync(join(tmpdir(), 'programas-'));
  const ambiente = { PATH: '', 'ProgramFiles(x86)': pasta };
  assert.equal(procurarChromium({ plataforma: 'win32', ambiente }), undefined);
  // Edge stays in place when Chrome is added, so the second round also shows that Chrome goes
  // before Edge.
  for (const programa of ['Microsoft/Edge/Application/msedge.exe', 'Google/Chrome/Application/chrome.exe']) {
    mkdirSync(join(pasta, programa, '..'), { recursive: true });
    writeFileSync(join(pasta, programa), '', { mode: 0o755 });
    assert.equal(procurarChromium({ plataforma: 'win32', ambiente }), join(pasta, programa));
  }
  rmSync(pasta, { recursive: true });
});

test('where Chromium cannot be had, one sentence says what to install', () => {
  const { status, stdout, stderr } = preparar('exit 1', ['-p', '"rodou"']);
  // The whole of stderr is compared, so a stack trace or noise from the failed apt-get would fail
  // here as well.
  assert.equal(
    stderr,
    'Falta um navegador: instale o Chrome, o Edge ou o Chromium e tente de novo. ' +
      'Para abrir só a janela do programa, basta o Electron: npx install-electron\n',
  );
  assert.doesNotMatch(stdout, /rodou/);
  assert.equal(status, 1);
});
