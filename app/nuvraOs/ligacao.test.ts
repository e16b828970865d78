/*
 * Checks how the link file of the service-order program is read and where its data folder lies.
 * Files in a fresh temporary folder and made-up environments are passed in, so neither the
 * machine's platform nor its real settings matter.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { lerLigacaoDoNuvraOs, pastaDeDadosDoNuvraOs } from './ligacao.ts';

test('only a link to its one port is taken for the service-order program', () => {
  const arquivo = join(mkdtempSync(join(tmpdir(), 'nuvraos-')), 'atendimento.json');
  // A file without a port gets 5002. Naming 5000 voids it, and so does an empty key beside the
  // right port.
  for (const [conteudo, ligacao] of [
    ['{"chave":"abc"}', { chave: 'abc', porta: 5002 }],
    ['{"chave":"abc","porta":5000}', null],
    ['{"chave":"","porta":5002}', null],
  ] as const) {
    writeFileSync(arquivo, conteudo);
    assert.deepEqual(lerLigacaoDoNuvraOs(arquivo), ligacao, conteudo);
  }
});

test('its data are where it puts them itself', () => {
  const casa = join('/', 'casa');
  // The program's own variable beats APPDATA, and without either the home folder serves.
  for (const [plataforma, ambiente, pasta] of [
    ['win32', { NUVRA_OS_DADOS: join(casa, 'outra'), APPDATA: 'x' }, join(casa, 'outra')],
    ['win32', { APPDATA: join(casa, 'Roaming') }, join(casa, 'Roaming', 'NUVRA_OS')],
    ['win32', {}, join(casa, 'NUVRA_OS')],
    ['linux', { APPDATA: 'x' }, join(casa, '.nuvraos')],
  ] as const)
    assert.equal(pastaDeDadosDoNuvraOs({ plataforma, ambiente, casa }), pasta);
});
