import assert from 'node:assert/strict';
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { test } from 'node:test';
import { impressoraPadrao } from '../../app/impressao/padraoDoWindows.ts';
import { gravarImpressoras } from '../impressora/impressoras.ts';

process.env.PATH = `${import.meta.dirname}${delimiter}${process.env.PATH}`;

test('the program finds the default printer in the registry', async () => {
  const pasta = mkdtempSync(join(tmpdir(), 'windows-'));
  process.env.SIMULACAO_PASTA = pasta;
  const nomes = ['Laser', 'Térmica São João'];
  for (const padrao of [...nomes, undefined]) {
    gravarImpressoras(
      pasta,
      nomes.map((nome) => ({ nome, padrao: nome === padrao, situacao: 'pronta' })),
    );
    assert.equal(await impressoraPadrao(nomes), padrao);
  }
});
