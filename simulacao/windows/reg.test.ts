/*
 * Runs the app's default printer lookup with real child processes against printers saved in a
 * temporary folder, and expects the name that was marked as default.
 */
import assert from 'node:assert/strict';
import { execFile } from 'node:child_process';
import { delimiter } from 'node:path';
import { test } from 'node:test';
import { promisify } from 'node:util';
import { impressoraPadrao } from '../../app/impressao/padraoDoWindows.ts';
import { pastaPassageira } from '../computador/pastas.ts';
import { gravarImpressoras } from '../impressora/impressoras.ts';

// Child processes inherit this path, so a command called by its bare name is looked for in this
// folder first.
process.env.PATH = `${import.meta.dirname}${delimiter}${process.env.PATH}`;

test('the program finds the default printer in the registry', async () => {
  const pasta = pastaPassageira('windows-');
  process.env.SIMULACAO_PASTA = pasta;
  const nomes = ['Laser', 'Térmica São João'];
  // The last round marks no printer as default, so the lookup must give undefined rather than a
  // name from the list.
  for (const padrao of [...nomes, undefined]) {
    gravarImpressoras(
      pasta,
      nomes.map((nome) => ({ nome, padrao: nome === padrao, situacao: 'pronta' })),
    );
    // The program waits a second for the answer, which a machine that runs every test at once may exceed.
    const achada = await impressoraPadrao(nomes, (comando, argumentos, opcoes) =>
      promisify(execFile)(comando, argumentos, { ...opcoes, timeout: 0 }),
    );
    assert.equal(achada, padrao);
  }
});
