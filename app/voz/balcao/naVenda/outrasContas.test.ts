/*
 * Puts small orders through the functions that offer other readings of a sentence, such as other
 * counts, swaps, credit or a lower price. One helper runs them all on the same order and gathers
 * their answers as short texts. The first test looks for one expected reading among these, and the
 * second mostly for readings that must not come up.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva, emResumo } from '../../lojaDeProva.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import { noFiado, porMenos } from '../dinheiro/doDinheiro.ts';
import type { Ordem } from '../ordem.ts';
import { noLugarDaLinha } from './noLugar.ts';
import {
  contadosDoOutroJeito,
  soOQueFalta,
  tantasQuantasHa,
  tantosDeCada,
  trocaContada,
} from './outrasContas.ts';

const { chamado, ler, vendendo, por } = abrirLojaDeProva(
  ['PNEU 175', 300],
  ['BALANCEAMENTO', 20],
  ['BICO', 5],
  ['CARTAO 1000', 90],
  ['KIT PNEU', 900],
  ['CENTO COXINHA', 80],
  ['COPO COM 100', 9],
  ['SUCO DE UVA', 8],
  ['BOLO DE MILHO', 6],
);
const pneus = vendendo([4, 'PNEU 175']);

function deOutroJeito(dita: string, acoes: readonly VoiceAction[], balcao = pneus): string[] {
  // The question stays null because several of these functions give nothing for an order that
  // still asks something.
  const ordem: Ordem = { acoes, falas: [], pergunta: null };
  const frase = ler(dita);
  return [
    ...tantasQuantasHa(ordem, frase, balcao),
    ...contadosDoOutroJeito(ordem, frase),
    ...tantosDeCada(ordem, frase),
    ...trocaContada(ordem, frase, balcao),
    ...noLugarDaLinha(ordem, frase, balcao),
    ...soOQueFalta(ordem, balcao),
    ...noFiado(ordem, frase),
    ...porMenos(ordem, frase, balcao),
  ].map(emResumo);
}

it('takes what was understood in the other numbers and places that a sale of four tyres makes likely', () => {
  // One kit takes the place of all 4 tyres when no other number is said, and "-*" stands for the
  // whole line going.
  const troca: VoiceAction = { tipo: 'trocar', sai: chamado('PNEU 175'), entra: chamado('KIT PNEU') };
  for (const [dita, acoes, esperado] of [
    ['balanceia os quatro', [por(1, 'BALANCEAMENTO')], '+4 BALANCEAMENTO'],
    ['com balanceamento e bico', [por(1, 'BALANCEAMENTO'), por(1, 'BICO')], '+4 BALANCEAMENTO | +4 BICO'],
    ['bico e suco, três de cada', [por(1, 'BICO'), por(1, 'SUCO DE UVA')], '+3 BICO | +3 SUCO DE UVA'],
    ['mil cartões', [por(1000, 'CARTAO 1000')], '+1 CARTAO 1000'],
    ['meio cento de coxinha', [por(50, 'CENTO COXINHA')], '+0.5 CENTO COXINHA'],
    ['leva o kit', [troca], '-* PNEU 175 | +1 KIT PNEU'],
    ['o kit sai mais em conta, troca', [por(1, 'KIT PNEU')], '-* PNEU 175 | +1 KIT PNEU'],
    ['nos pneus fiz balanceamento', [por(1, 'PNEU 175'), por(1, 'BALANCEAMENTO')], '+1 BALANCEAMENTO'],
    ['dois bicos, anota', [por(2, 'BICO')], '+2 BICO | cobrar Fiado'],
    ['dois bicos, conta do Tião', [por(2, 'BICO')], '+2 BICO | cobrar Fiado'],
    ['e um bico, mil e duzentos', [por(1, 'BICO')], '+1 BICO | fazer_por'],
  ] as const) {
    // Other readings may stand beside the expected one: "leva o kit" also gives one tyre out for
    // one kit.
    const outras = deOutroJeito(dita, acoes);
    assert.ok(outras.includes(esperado), `${dita}: ${outras.join('; ')}`);
  }
});

it('thinks of no debt, half package or likeness that nobody spoke of', () => {
  // The list is empty only if all eight functions stay silent; two were ordered, so the count does
  // not rise to the 4 of the tyres.
  assert.deepEqual(deOutroJeito('dois bicos e fecha a conta', [por(2, 'BICO')]), []);
  // Halves are for names with "cento" or "dúzia", so 50 cups do not become 0.5.
  assert.deepEqual(deOutroJeito('meio cento de copo', [por(50, 'COPO COM 100')]), []);
  const balcao = vendendo([1, 'SUCO DE UVA'], [1, 'BICO']);
  // "DE" also stands in SUCO DE UVA, but linking words make no likeness, so BICO is the line that
  // goes.
  const trocas = deOutroJeito('melhor o bolo de milho', [por(1, 'BOLO DE MILHO')], balcao);
  assert.ok(trocas.includes('-* BICO | +1 BOLO DE MILHO'), trocas.join('; '));
});
