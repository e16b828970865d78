/*
 * Checks that the learnt models on disk are not older than what they were learnt from. Nothing is
 * learnt again here: the `de` stored in each model is compared with an origin reckoned afresh from
 * the present sources. Where examples are read, their list of errors has to be empty first, so a
 * mistake in them shows up before a stale model does.
 */
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { it } from 'node:test';
import { ASSUNTOS, abrirAssunto, arquivoDoModelo, origemDo } from './assunto.ts';
import { DESFECHOS, lerExemplosDeDesfechos, origemDosDesfechos } from './desfechos/desfechos.ts';
import { ESCRITO, lerExemplosDoEscrito, origemDoEscrito } from './escrito/escrito.ts';
import { LEITOR, origemDoLeitor } from './leitor/leitor.ts';
import { lerExemplosDeProdutos, origemDosProdutos, PRODUTOS } from './produtos/produtos.ts';
import { lerExemplosDeVerdade, origemDasVerdades, VERDADES } from './verdades/verdades.ts';

// The tests are made while the file loads, one per subject, so one stale model does not hide the
// state of the others.
for (const assunto of ASSUNTOS) {
  it(`what the program knows of ${assunto} was learnt from the examples as they are`, () => {
    assert.deepEqual(abrirAssunto(assunto).erros, []);
    const { de } = JSON.parse(readFileSync(arquivoDoModelo(assunto), 'utf8'));
    // The third argument is what a failure shows in place of the two differing values: the command
    // to run.
    assert.equal(de, origemDo(assunto), 'npm run ensinar');
  });
}

// Only the origin is compared for this one; no examples are read here.
it('the network that reads all subjects has learnt from the examples as they are', () => {
  const { de } = JSON.parse(readFileSync(arquivoDoModelo(LEITOR), 'utf8'));
  assert.equal(de, origemDoLeitor(), 'npm run ensinar');
});

it('what the program knows of true answers was learnt from the examples as they are', () => {
  assert.deepEqual(lerExemplosDeVerdade().erros, []);
  const { de } = JSON.parse(readFileSync(arquivoDoModelo(VERDADES), 'utf8'));
  assert.equal(de, origemDasVerdades(), 'npm run ensinar');
});

it('what the program knows of how people call goods was learnt from the examples as they are', () => {
  assert.deepEqual(lerExemplosDeProdutos().erros, []);
  const { de } = JSON.parse(readFileSync(arquivoDoModelo(PRODUTOS), 'utf8'));
  assert.equal(de, origemDosProdutos(), 'npm run ensinar');
});

it('what the till knows of outcomes was learnt from the examples as they are', () => {
  assert.deepEqual(lerExemplosDeDesfechos().erros, []);
  const { de } = JSON.parse(readFileSync(arquivoDoModelo(DESFECHOS), 'utf8'));
  assert.equal(de, origemDosDesfechos(), 'npm run ensinar');
});

it("what the program knows of shops' own texts was learnt from the examples as they are", () => {
  assert.deepEqual(lerExemplosDoEscrito().erros, []);
  const { de } = JSON.parse(readFileSync(arquivoDoModelo(ESCRITO), 'utf8'));
  assert.equal(de, origemDoEscrito(), 'npm run ensinar');
});
