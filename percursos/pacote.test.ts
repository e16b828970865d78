/*
 * Builds the package as it would be published, checks the pointer that announces it, and then
 * starts the program from that archive on a simulated computer. A second build in another folder
 * has to yield the same list of files. All of it happens in one temporary folder, removed at the
 * end.
 */
import assert from 'node:assert/strict';
import { createHash } from 'node:crypto';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { test } from 'node:test';
import { extrair } from '../app/base/extrair.ts';
import { construir } from '../ferramentas/construir.ts';
import { empacotar } from '../ferramentas/empacotar.ts';
import { ligarComputador } from '../simulacao/computador/computador.ts';
import { esperarPagina } from '../simulacao/computador/esperar.ts';

test('what is published starts: the very archive that the version pointer names', async (t) => {
  const pasta = mkdtempSync(join(tmpdir(), 'pacote-'));
  t.after(() => rmSync(pasta, { recursive: true, force: true }));
  const registro = { version: '7.8.9', urlDaVersao: 'https://armazem.exemplo.example/razidi/versao.json' };
  const { carga, ponteiro } = await empacotar(registro, join(pasta, 'pacotes'));
  // The archive's address is that of `versao.json` with the last part replaced, and the hash is
  // worked out anew from the file on disk. `electron` is taken from the pointer itself because
  // `deepEqual` wants the whole object.
  assert.deepEqual(ponteiro, {
    versao: '7.8.9',
    url: 'https://armazem.exemplo.example/razidi/razidi-7.8.9.zip',
    sha256: createHash('sha256').update(readFileSync(carga)).digest('hex'),
    electron: ponteiro.electron,
  });

  // Wherever it is built, it is the same program.
  const outraPasta = join(pasta, 'de', 'outro', 'lugar');
  await construir(outraPasta, registro);
  const listaDe = (umaPasta: string) => readFileSync(join(umaPasta, 'arquivos.json'), 'utf8');
  assert.equal(listaDe(outraPasta), listaDe(join(dirname(carga), 'programa')));

  const programa = join(pasta, 'programa');
  // Unpacked from the archive and not run from the build folder, so a file missing from the
  // archive would show.
  await extrair(readFileSync(carga), programa);
  const computador = await ligarComputador();
  t.after(() => computador.desligarDaTomada());
  computador.abrirPrograma(programa);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.waitForSelector('text=v7.8.9');
});
