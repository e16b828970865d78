/*
 * Runs spoken corrections through the till's memory and checks which orders they suggest. The sale
 * before an order and the order itself become a memory through `lembrar`. `noBalcao` then weighs
 * that memory against the sale as it stands, and `imaginar` or `desfechosDe` reads the next
 * sentence in that light. The sale before and the sale now are given apart, so a case can put
 * changes made by hand between them.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva, emResumo } from '../lojaDeProva.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import { desfechosDe } from './desfechos.ts';
import { imaginar } from './imaginar.ts';
import { lembrar, NADA_DITO, noBalcao } from './lembrado.ts';
import { fazer, tirar } from './ordem.ts';

const { chamado, ler, vendendo, por } = abrirLojaDeProva(
  ['ARROZ 5KG'],
  ['OVOS DUZIA'],
  ['CAFE 500G'],
  ['SABONETE'],
  ['PRESUNTO KG'],
  ['MUSSARELA KG'],
);

type Venda = Parameters<typeof vendendo>;

/** All that a sentence may want, after an order that was done in `antes`, with `agora` on the screen. */
function depois(antes: Venda, acoes: readonly VoiceAction[], agora: Venda, dita: string): string[] {
  // These lines must be the ones from before the order: `tinha` is read from them, and what still
  // stands of a change is measured against it.
  const lembrado = lembrar(NADA_DITO, fazer(...acoes), vendendo(...antes).linhas);
  const { prateleira, linhas } = vendendo(...agora);
  return imaginar(ler(dita), noBalcao(prateleira, linhas, lembrado), null).map(emResumo);
}

it('takes back the last order, whole or in part, and puts it right', () => {
  const cheia: Venda = [
    [2, 'ARROZ 5KG'],
    [1, 'OVOS DUZIA'],
    [3, 'SABONETE'],
  ];
  // With `mais(2)` the rice goes from 2 to 4, so 4 - 2 leaves the whole 2 to be undone.
  const mais = (quantos: number): Venda => [[2 + quantos, 'ARROZ 5KG'], ...cheia.slice(1)];
  const semOvos: Venda = [
    [2, 'ARROZ 5KG'],
    [3, 'SABONETE'],
  ];
  const trocada: Venda = [...semOvos, [1, 'CAFE 500G']];
  const tiraOvos = tirar(chamado('OVOS DUZIA'));
  // "Não, cinco" corrects how many were added, not the total: 2 + 3 stand there, 2 + 5 were
  // wanted, so 2 more come.
  for (const [acoes, agora, dita, esperado] of [
    [[por(2, 'ARROZ 5KG')], mais(2), 'desfaz', '-2 ARROZ 5KG'],
    [[por(3, 'ARROZ 5KG')], mais(3), 'botei um a mais', '-1 ARROZ 5KG'],
    [[por(3, 'ARROZ 5KG')], mais(3), 'não, cinco', '+2 ARROZ 5KG'],
    [[tiraOvos], semOvos, 'deixa os ovos, ela vai levar', '+1 OVOS DUZIA'],
    [[tiraOvos], semOvos, 'não, o sabonete', '-* SABONETE | +1 OVOS DUZIA'],
    [[tiraOvos, por(1, 'CAFE 500G')], trocada, 'não era isso', 'CAFE 500G > OVOS DUZIA'],
    [
      [por(0.3, 'PRESUNTO KG')],
      [...cheia, [0.3, 'PRESUNTO KG']],
      'e o mesmo de mussarela',
      '+0.3 MUSSARELA KG',
    ],
  ] as const) {
    const pensadas = depois(cheia, acoes, [...agora], dita);
    // The expected order need only be among the guesses, at whatever place.
    assert.ok(pensadas.includes(esperado), `${dita}: ${pensadas.join('; ')}`);
  }
});

it('never undoes what was done by hand since then', () => {
  const ovos = /OVOS/;
  // Eggs that are back give 2 - 2 = 0, so nothing is left to undo. In the last two cases the rice
  // that had stayed is gone, which makes it another sale.
  for (const [como, agora, volta] of [
    ['nothing was', [[1, 'ARROZ 5KG']], true],
    [
      'something else came in',
      [
        [1, 'ARROZ 5KG'],
        [1, 'CAFE 500G'],
      ],
      true,
    ],
    [
      'they are back already',
      [
        [1, 'ARROZ 5KG'],
        [2, 'OVOS DUZIA'],
      ],
      false,
    ],
    ['the next customer buys', [[1, 'CAFE 500G']], false],
    ['the sale was closed', [], false],
  ] as const) {
    const antes: Venda = [
      [1, 'ARROZ 5KG'],
      [2, 'OVOS DUZIA'],
    ];
    const pensadas = depois(antes, [tirar(chamado('OVOS DUZIA'))], [...agora], 'não, volta isso');
    assert.equal(
      pensadas.some((uma) => /^\+2/.test(uma) && ovos.test(uma)),
      volta,
      `${como}: ${pensadas.join('; ')}`,
    );
  }
});

it('puts a payment right that the order before has opened', () => {
  const { prateleira, linhas } = vendendo([1, 'CAFE 500G']);
  // An order that charges leaves only its kind in `fez`, with no changed lines, so these
  // corrections rest on that alone.
  const aberto = lembrar(NADA_DITO, fazer({ tipo: 'cobrar', forma: 'PIX', recebido: null }), linhas);
  for (const [dita, lembrado, faz] of [
    ['não, pera, no crédito', aberto, 'cobrar Cartão'],
    ['espera, não cobra ainda', aberto, ''],
    ['espera o pix cair', aberto, ''],
    ['não cobra ainda, ele vai pagar no crédito', NADA_DITO, ''],
  ] as const) {
    const [provavel] = desfechosDe(dita, noBalcao(prateleira, linhas, lembrado), null);
    // An empty text stands for an outcome whose order does nothing; having no outcome at all gives
    // undefined and fails here.
    assert.equal(provavel && emResumo(provavel.ordem), faz, dita);
  }
});
