import assert from 'node:assert/strict';
import { createHash } from 'node:crypto';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { test } from 'node:test';
import { openPromise } from 'yauzl';
import { empacotar } from '../ferramentas/empacotar.ts';
import { ligarComputador } from '../simulacao/computador/computador.ts';
import { esperarPagina } from '../simulacao/computador/esperar.ts';

test('what is published starts: the very archive that the version pointer names', async (t) => {
  const pasta = mkdtempSync(join(tmpdir(), 'pacote-'));
  t.after(() => rmSync(pasta, { recursive: true, force: true }));
  const registro = { version: '7.8.9', urlDaVersao: 'https://armazem.exemplo.example/razidi/versao.json' };
  const { carga, ponteiro } = await empacotar(registro, join(pasta, 'pacotes'));
  assert.deepEqual(ponteiro, {
    versao: '7.8.9',
    url: 'https://armazem.exemplo.example/razidi/razidi-7.8.9.zip',
    sha256: createHash('sha256').update(readFileSync(carga)).digest('hex'),
    electron: ponteiro.electron,
  });

  const programa = join(pasta, 'programa');
  await extrair(carga, programa);
  const computador = await ligarComputador();
  t.after(() => computador.desligarDaTomada());
  computador.abrirPrograma(programa);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.waitForSelector('text=v7.8.9');
});

async function extrair(arquivo: string, destino: string): Promise<void> {
  const zip = await openPromise(arquivo, { lazyEntries: true });
  for await (const entrada of zip.eachEntry()) {
    const caminho = join(destino, entrada.fileName);
    mkdirSync(dirname(caminho), { recursive: true });
    writeFileSync(caminho, await buffer(await zip.openReadStreamPromise(entrada)));
  }
}
