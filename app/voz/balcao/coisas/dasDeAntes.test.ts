/*
 * Runs whole sentences through `desfechosDe` over one shelf and compares the actions of the first
 * outcome, in short form, with what is expected. Each sentence names one thing and calls the next
 * by little more than its kind or size, so the second has to borrow from the first. The shelf is
 * built once and shared, while the lines of the sale are made anew for each sentence.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { catalogoDoCaixa } from '../../catalogoDoCaixa.ts';
import { emCurto } from '../../lojaDeProva.ts';
import { desfechosDe } from '../desfechos.ts';
import { noBalcao } from '../lembrado.ts';
import { criarPrateleira } from './prateleira.ts';

/**
 * BRAHMA LATA UN stands beside BRAHMA LATA CX12, so "uma de brahma" has to take over the "caixa"
 * said of skol. CALABRESA KG and FGO INTEIRO CONGELADO compete in the same way with the portion
 * and the skewer.
 */
const NOMES =
  'ESPETO CARNE, ESPETO FGO, FGO INTEIRO CONGELADO, ZIPER 15CM, ZIPER 50CM, CADEADO PAPAIZ 30MM, CADEADO PAPAIZ 40MM, PARAF PHILIPS 4X40, FELTRO 50X70, SKOL LATA CX12, BRAHMA LATA CX12, BRAHMA LATA UN, ORIGINAL LATA CX12, ORIGINAL LATA UN, PORCAO FRITAS, PORCAO CALABRESA, CALABRESA KG, BOLO CENOURA, BOLO FUBA, LARANJA PERA KG, LARANJA BAHIA KG';
const prateleira = criarPrateleira()(catalogoDoCaixa(...NOMES.split(', ').map((nome) => [nome] as const)));

it('takes what follows in one breath for another of the same kind, in the same container', () => {
  for (const [dita, faz] of [
    ['dez espetos de carne e cinco de frango', '+10 ESPETO CARNE | +5 ESPETO FGO'],
    ['dez espetos de carne e um frango', '+10 ESPETO CARNE | +1 FGO INTEIRO CONGELADO'],
    ['uma caixa de skol e uma de brahma', '+1 SKOL LATA CX12 | +1 BRAHMA LATA CX12'],
    [
      'uma caixa de skol, uma de brahma e uma de original',
      '+1 SKOL LATA CX12 | +1 BRAHMA LATA CX12 | +1 ORIGINAL LATA CX12',
    ],
    ['bolo um de cenoura e um de fubá', '+1 BOLO CENOURA | +1 BOLO FUBA'],
    ['bolo de cenoura e um de fubá', '+1 BOLO CENOURA | +1 BOLO FUBA'],
    ['laranja três quilos da pera e um da bahia', '+3 LARANJA PERA KG | +1 LARANJA BAHIA KG'],
    ['duas porções de fritas e uma de calabresa', '+2 PORCAO FRITAS | +1 PORCAO CALABRESA'],
    ['troca o zíper de quinze pelo de cinquenta', 'ZIPER 15CM > ZIPER 50CM'],
    ['troca o zíper de quinze por um de cinquenta', 'ZIPER 15CM > ZIPER 50CM'],
    ['troca o cadeado pelo de quarenta', 'CADEADO PAPAIZ 30MM > CADEADO PAPAIZ 40MM'],
  ] as const) {
    // A swap needs something on the sale to give up: of the two padlocks only the 30MM is there,
    // so "o cadeado" means that one.
    const linhas = prateleira.produtos
      .filter(({ nome }) => nome === 'ZIPER 15CM' || nome === 'CADEADO PAPAIZ 30MM')
      .map((produto) => ({ ...produto, quantidade: 1 }));
    const [primeiro] = desfechosDe(dita, noBalcao(prateleira, linhas), null);
    assert.equal(primeiro?.ordem.acoes.map(emCurto).join(' | '), faz);
  }
});
