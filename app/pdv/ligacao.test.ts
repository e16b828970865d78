/*
 * Runs the link file reader against files written to a temporary folder, and the path builder
 * against made-up platforms and environments. Both take their inputs as arguments, so the tests
 * touch no real settings of the computer.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { caminhoDoAtendimento, lerLigacao } from './ligacao.ts';

test('the link file gives key and port, or nothing that could mislead a call', () => {
  const arquivo = join(mkdtempSync(join(tmpdir(), 'razidi-pdv-')), 'atendimento.json');
  // Nothing has been written in the new folder yet: a missing file gives null and does not throw.
  assert.equal(lerLigacao(arquivo), null);
  for (const [conteudo, ligacao] of [
    ['{"chave":"abc","porta":5001,"versao":3}', { chave: 'abc', porta: 5001 }],
    ['{"chave":77,"porta":"5001"}', { chave: '77', porta: 5001 }],
    ['{"chave":"abc"}', { chave: 'abc', porta: 5000 }],
    ['{"chave":"","porta":5000}', null],
    ['{"chave":"abc","porta":"caixa"}', null],
    ['{"chave":"abc","porta":-1}', null],
    ['{"chave":"abc","por', null],
    ['null', null],
  ] as const) {
    // An absent port falls back to 5000, but one that is present and unusable, such as "caixa" or
    // -1, voids the whole link.
    writeFileSync(arquivo, conteudo);
    assert.deepEqual(lerLigacao(arquivo), ligacao, conteudo);
  }
});

test('the link file is looked for where the point of sale writes it', () => {
  const casa = join('/', 'casa');
  for (const [plataforma, ambiente, pasta] of [
    ['win32', { APPDATA: join(casa, 'Roaming') }, join(casa, 'Roaming', 'NUVRA_PDV')],
    ['win32', {}, join(casa, 'NUVRA_PDV')],
    ['linux', { APPDATA: 'x' }, join(casa, '.pdv')],
  ] as const)
    assert.equal(caminhoDoAtendimento({ plataforma, ambiente, casa }), join(pasta, 'atendimento.json'));
});
