import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { it } from 'node:test';
import { ASSUNTOS, abrirAssunto, arquivoDoModelo, origemDo } from './assunto.ts';

for (const assunto of ASSUNTOS) {
  it(`what the program knows of ${assunto} was learnt from the examples as they are`, () => {
    assert.deepEqual(abrirAssunto(assunto).erros, []);
    const { de } = JSON.parse(readFileSync(arquivoDoModelo(assunto), 'utf8'));
    assert.equal(de, origemDo(assunto), 'npm run ensinar');
  });
}
