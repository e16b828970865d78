import assert from 'node:assert/strict';
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { servir } from './rotas.ts';

test('a page of speech reaches the listed files, and no other file of the disk', async () => {
  const raiz = mkdtempSync(join(tmpdir(), 'rotas-'));
  mkdirSync(join(raiz, 'ouvido', 'modelo'), { recursive: true });
  for (const arquivo of ['voz.html', 'main.js', 'ouvido/modelo/config.json', 'ouvido/outro.json']) {
    writeFileSync(join(raiz, arquivo), arquivo);
  }
  const acervo = {
    host: 'ouvido',
    paginas: ['voz.html'],
    pastaDasPaginas: raiz,
    arquivos: {
      // `ouvido/outro.json` exists on disk but gets null here, so its refusal below comes from the
      // list and not from a missing file.
      caminhoDe: (nome: string) => (nome === 'modelo/config.json' ? join(raiz, 'ouvido', nome) : null),
    },
  };
  const ler = async (endereco: string) => {
    const servido = await servir(acervo, endereco);
    return servido && [await new Response(servido.corpo).text(), servido.tipo];
  };
  assert.deepEqual(await ler('voz://ouvido/voz.html'), ['voz.html', 'text/html; charset=utf-8']);
  assert.deepEqual(await ler('voz://ouvido/arquivos/modelo/config.json'), [
    'ouvido/modelo/config.json',
    'application/json',
  ]);
  // Plain and `%2e%2e` dot segments are resolved by URL parsing, which leaves the unlisted
  // `main.js`. With `%2f` the slashes appear only after decoding, and `../../main.js` is then
  // looked up as a name that nobody listed. A lone `%` cannot be decoded and gives null as well.
  for (const endereco of [
    'voz://ouvido/main.js',
    'voz://ouvido/arquivos/../main.js',
    'voz://ouvido/arquivos/%2e%2e/main.js',
    'voz://ouvido/arquivos/..%2f..%2fmain.js',
    'voz://ouvido/arquivos/outro.json',
    'voz://ouvido/arquivos/modelo',
    'voz://ouvido/arquivos/modelo/config.json/',
    'voz://ouvido/%',
    'voz://outro/voz.html',
    'http://ouvido/voz.html',
    'file:///etc/passwd',
    'lixo',
    '',
  ]) {
    assert.equal(await ler(endereco), null, endereco);
  }
});
