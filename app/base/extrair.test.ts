/*
 * Packs small ZIP archives in memory, unpacks each into a fresh folder and then looks at the disk
 * or at the error. Hostile and damaged archives start as good ones whose bytes are changed
 * afterwards.
 */
import assert from 'node:assert/strict';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { test } from 'node:test';
import { ZipFile } from 'yazl';
import { extrair } from './extrair.ts';

/**
 * `mode` travels in the upper half of an entry's external attributes, where `extrair` looks for
 * links: 0o100644 is a plain file, 0o120777 a symbolic link.
 */
async function compactar(arquivos: Record<string, string>, mode = 0o100644): Promise<Buffer> {
  const zip = new ZipFile();
  zip.addEmptyDirectory('vazia');
  for (const [nome, texto] of Object.entries(arquivos)) zip.addBuffer(Buffer.from(texto), nome, { mode });
  zip.end();
  return buffer(zip.outputStream);
}

/**
 * The folder lies one level inside a temporary one, so a file that climbed out by ".." would land
 * where the test can look for it.
 */
function pastaNova(): string {
  const pasta = join(mkdtempSync(join(tmpdir(), 'extrair-')), 'aqui');
  mkdirSync(pasta);
  return pasta;
}

test('an archive is unpacked with its folders, over what is there', async () => {
  const pasta = pastaNova();
  writeFileSync(join(pasta, 'leia.txt'), 'o texto velho, que era mais comprido');
  await extrair(await compactar({ 'leia.txt': 'novo', 'python/lib/a.py': 'pass' }), pasta);
  assert.equal(readFileSync(join(pasta, 'leia.txt'), 'utf8'), 'novo');
  assert.equal(readFileSync(join(pasta, 'python', 'lib', 'a.py'), 'utf8'), 'pass');
  assert.ok(existsSync(join(pasta, 'vazia')));
});

test('no archive writes outside of its folder', async () => {
  // No honest tool writes such names, so they are put in place of one of the same length.
  for (const nome of ['../fora.txt', 'a/../../x.t', '..\\fora.txt', '/tmp/fora.x', 'C:\\fora.txt']) {
    const pasta = pastaNova();
    // Latin-1 maps each byte to one character and back, so the binary parts survive. The name
    // stands in the archive twice, and equal length keeps its offsets true.
    const zip = (await compactar({ aqui_dentro: 'x' })).toString('latin1').replaceAll('aqui_dentro', nome);
    await assert.rejects(extrair(Buffer.from(zip, 'latin1'), pasta), /path/, nome);
    assert.ok(!existsSync(join(pasta, '..', 'fora.txt')), nome);
  }
  await assert.rejects(extrair(await compactar({ elo: '/etc' }, 0o120777), pastaNova()), /atalho/);
});

test('a damaged archive is refused', async () => {
  const zip = await compactar({ 'a.txt': 'conteúdo'.repeat(50) });
  zip.fill(0, 60, 80);
  // The first archive is spoilt in its middle; the second also loses its end, where a ZIP reader
  // finds the list of entries.
  await assert.rejects(extrair(zip, pastaNova()));
  await assert.rejects(extrair(zip.subarray(0, 90), pastaNova()));
});
