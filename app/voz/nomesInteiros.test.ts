import assert from 'node:assert/strict';
import { it } from 'node:test';
import { nomeInteiro } from './nomesInteiros.ts';

it('writes out what a register shortens as the words beside it tell', () => {
  for (const [escrito, inteiro] of [
    ['BETON 400L SEM', 'BETON 400L SEMANA'],
    ['AGUA MIN SEM', 'AGUA MINERAL SEM'],
    ['SEM GIRASSOL', 'SEMENTE GIRASSOL'],
    ['REFRIG DUPLEX 400L', 'REFRIGERADOR DUPLEX 400L'],
    ['REFRIG COCA 2L', 'REFRIGERANTE COCA 2L'],
    ['VIDRO TEMP 8MM', 'VIDRO TEMPERADO 8MM'],
    ['TEMP BAIANO', 'TEMPERO BAIANO'],
    ['COLAR CERV', 'COLAR CERVICAL'],
    ['CERV LATA', 'CERVEJA LATA'],
  ] as const)
    assert.equal(nomeInteiro(escrito), inteiro);
});
