/*
 * Checks that a sentence's wording separates the change that was meant from a plausible rival.
 * Each row runs two action lists against one sale through `mudancas` and `papeisDeMudancas`, then
 * compares the traces that come out. The second test uses the measures of the same call to see
 * when a product has no link to sentence or sale.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva } from '../../lojaDeProva.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import { mudancas } from '../naVenda/mudancas.ts';
import { tirar } from '../ordem.ts';
import { papeisDeMudancas } from './papeis.ts';

const { chamado, ler, vendendo, por } = abrirLojaDeProva(
  ['BENJAMIM'],
  ['EXTENSAO'],
  ['NOVELO LA', 12],
  ['MARMITA M', 18],
  ['MARMITA G', 24],
  ['BRAHMA', 5],
  ['URSO 20', 40],
  ['URSO 50', 90],
  ['BALAO 50', 12],
);

it('tells the outcome that was meant from the other one by the words beside its names and numbers', () => {
  // A null count takes the whole line out: of seven, none stay, which reads as "toda", while a
  // count of 1 leaves six and reads as "uma".
  const troca = (quantas: number | null, entram: number): VoiceAction[] => [
    tirar(chamado('MARMITA M'), quantas),
    por(entram, 'MARMITA G'),
  ];
  // With four in the sale, taking 3 leaves 1, so the spoken "um" is what stays ("n fica"); taking
  // 1 makes the same word the change ("n muda").
  for (const [dita, venda, certo, traco, errado, tracoDoErrado] of [
    [
      'com a extensão não precisa do benjamim',
      vendendo([1, 'BENJAMIM'], [1, 'EXTENSAO']),
      [tirar(chamado('BENJAMIM'))],
      'sai << precisa',
      [tirar(chamado('EXTENSAO'))],
      'intacta << precisa',
    ],
    [
      'um novelo já dá tira o resto',
      vendendo([4, 'NOVELO LA']),
      [tirar(chamado('NOVELO LA'), 3)],
      'n fica > novelo',
      [tirar(chamado('NOVELO LA'), 1)],
      'n muda > novelo',
    ],
    [
      'o encarregado quer a dele grande',
      vendendo([7, 'MARMITA M']),
      troca(1, 1),
      'uma: dele',
      troca(null, 7),
      'toda: dele',
    ],
    [
      'cinco brahma não seis',
      vendendo(),
      [por(6, 'BRAHMA')],
      'n muda < nao',
      [por(5, 'BRAHMA')],
      'n nada < nao',
    ],
  ] as const) {
    const tracos = (acoes: readonly VoiceAction[]) =>
      papeisDeMudancas(mudancas(acoes, venda), ler(dita), venda).tracos;
    assert.ok(tracos(certo).includes(traco), `${dita}: ${tracos(certo).join(', ')}`);
    assert.ok(tracos(errado).includes(tracoDoErrado), `${dita}: ${tracos(errado).join(', ')}`);
    // Without this check, a trace that both outcomes share would pass, though it tells nothing
    // apart.
    assert.ok(!tracos(errado).includes(traco), dita);
  }
});

it('knows what has nothing to do with the sale, and was not called what it is', () => {
  const venda = vendendo([1, 'URSO 20']);
  // The sentence names neither product, so only the sale can vouch for one: `URSO 50` has `URSO
  // 20` there, `BALAO 50` has nothing.
  const semParente = (nome: string) =>
    papeisDeMudancas(mudancas([por(1, nome)], venda), ler('é o de cinquenta'), venda).medidas.semParente;
  assert.deepEqual([semParente('URSO 50'), semParente('BALAO 50')], [0, 1]);
});
