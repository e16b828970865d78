import assert from 'node:assert/strict';
import { it } from 'node:test';
import { catalogoDoCaixa } from '../../catalogoDoCaixa.ts';
import { emCurto } from '../../lojaDeProva.ts';
import { desfechosDe } from '../desfechos.ts';
import { noBalcao } from '../lembrado.ts';
import { criarPrateleira } from './prateleira.ts';

const NOMES =
  'ESPETO CARNE, ESPETO FGO, FGO INTEIRO CONGELADO, ZIPER 15CM, ZIPER 50CM, FELTRO 50X70, SKOL LATA CX12, BRAHMA LATA CX12, BRAHMA LATA UN';
const prateleira = criarPrateleira()(catalogoDoCaixa(...NOMES.split(', ').map((nome) => [nome] as const)));

it('takes what follows in one breath for another of the same kind, in the same container', () => {
  for (const [dita, faz] of [
    ['dez espetos de carne e cinco de frango', '+10 ESPETO CARNE | +5 ESPETO FGO'],
    ['dez espetos de carne e um frango', '+10 ESPETO CARNE | +1 FGO INTEIRO CONGELADO'],
    ['uma caixa de skol e uma de brahma', '+1 SKOL LATA CX12 | +1 BRAHMA LATA CX12'],
    ['troca o zíper de quinze pelo de cinquenta', 'ZIPER 15CM > ZIPER 50CM'],
  ] as const) {
    const linhas = prateleira.produtos
      .filter(({ nome }) => nome === 'ZIPER 15CM')
      .map((produto) => ({ ...produto, quantidade: 1 }));
    const [primeiro] = desfechosDe(dita, noBalcao(prateleira, linhas), null);
    assert.equal(primeiro?.ordem.acoes.map(emCurto).join(' | '), faz);
  }
});
