/*
 * Prepares the Node process before the program loads: it takes on the identity of Electron on
 * Windows, switches on the simulated ports, adapters and child processes, then redirects imports
 * of Electron to a local module.
 */
import { registerHooks } from 'node:module';
import { dirname, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { contarDecisoes } from '../balcao/robo/contar.ts';
import { ligarAdaptadores } from '../rede/adaptadores.ts';
import { ligarPortasFixas } from '../rede/portasFixas.ts';
import { ligarFilhos } from '../windows/filhos.ts';

declare const VERSAO_DO_ELECTRON: string;

// The program runs as on the shop's computer: in Electron's main process, on Windows.
Object.defineProperty(process, 'platform', { value: 'win32' });
// For /x/resources/app/main.js, two steps up give /x/resources.
Object.assign(process, { type: 'browser', resourcesPath: dirname(dirname(process.argv[1] ?? '')) });
for (const [nome, value] of [
  ['electron', VERSAO_DO_ELECTRON],
  ['chrome', '154.0.0.0'],
] as const) {
  Object.defineProperty(process.versions, nome, { value, enumerable: true });
}

const { SIMULACAO_PASTA = '', SIMULACAO_PROGRAMA = '', SIMULACAO_ROBO } = process.env;
ligarPortasFixas(SIMULACAO_PASTA);
ligarAdaptadores(SIMULACAO_PASTA);
ligarFilhos(SIMULACAO_PASTA, SIMULACAO_PROGRAMA);
if (SIMULACAO_ROBO) contarDecisoes(Number(SIMULACAO_ROBO));

registerHooks({
  resolve(pedido, contexto, seguinte) {
    // Other imports go on down the chain; for these two `shortCircuit` tells Node that the chain
    // ends here on purpose.
    if (pedido !== 'electron' && pedido !== 'electron/main') return seguinte(pedido, contexto);
    return {
      url: pathToFileURL(join(__dirname, 'electron.cjs')).href,
      format: 'commonjs',
      shortCircuit: true,
    };
  },
});
