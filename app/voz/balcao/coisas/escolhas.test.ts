/*
 * Hands orders built by hand, together with sentences that are really read, straight to the
 * functions that propose other goods, and compares the orders they return. All tests share one
 * small shop, whose prices matter where money is turned into a quantity.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva, emResumo } from '../../lojaDeProva.ts';
import type { Ordem } from '../ordem.ts';
import { comEscolhas, comRivais, meioAMeio, peloMesmoDinheiro } from './escolhas.ts';
import { acharRivais } from './rivais.ts';

const { chamado, ler, vendendo, por } = abrirLojaDeProva(
  ['MACARRAO OVOS'],
  ['OVO BRANCO'],
  ['IBUPROFENO 400MG'],
  ['PRESUNTO KG', 40],
  ['BALA GOMA UN', 0.25],
  ['BALA FINI KG', 50],
  ['ESPETO CARNE'],
  ['ESPETO FRANGO'],
);

it('thinks of what is called so where the search found what only has it in its name', () => {
  const ordem: Ordem = { acoes: [por(2, 'MACARRAO OVOS')], falas: [], pergunta: null };
  const outras = comRivais(ordem, acharRivais(ler('dois ovos'), vendendo()));
  assert.deepEqual(outras.map(emResumo), ['+2 OVO BRANCO']);
});

/**
 * Asks about a single product and returns what a yes would sell. The quantity of 1 in the doubt
 * counts only when `aGranel` is false; otherwise it is worked out from the sentence.
 */
function aceitas(dita: string, termo: string, vendido: string, aGranel = false): string[] {
  const { id, nome, preco } = chamado(vendido);
  const opcoes = [{ produto: id, nome, preco }];
  const duvida = { ...{ termo, aGranel, opcoes }, quantidade: 1, unidade: null, palpite: true };
  return comEscolhas(
    {
      ...{ acoes: [], falas: [`Você quis dizer 1 ${vendido}?`] },
      pergunta: { tipo: 'qual', duvidas: [duvida], depois: [] },
    },
    ler(dita),
    vendendo(),
  ).map(emResumo);
}

// One option refused as another medicine leaves no choices at all. "Ibuprofeno" passes because the
// product's name begins with it.
it('never takes one medicine for another that was asked for', () => {
  assert.deepEqual(aceitas('um advil', 'advil', 'IBUPROFENO 400MG'), []);
  assert.deepEqual(aceitas('um ibuprofeno', 'ibuprofeno', 'IBUPROFENO 400MG'), ['+1 IBUPROFENO 400MG']);
});

// Twenty reais at 40 a kilo make 0.5, and the ten of the bread are left out of it.
it('weighs for so many reais, whatever else is counted', () =>
  assert.deepEqual(aceitas('dez pães e vinte reais de presunto', 'presunto', 'PRESUNTO KG', true), [
    '+0.5 PRESUNTO KG',
  ]));

it('counts what is sold by the piece for the money that would weigh something else', () => {
  // 0.04 kg at 50 a kilo is the two reais that were said, which ties this action to the money; at
  // 0.25 each they buy 8.
  const fini = { ...por(0.04, 'BALA FINI KG') };
  const frase = ler('dois reais de bala');
  const outras = peloMesmoDinheiro(
    { acoes: [fini], falas: [], pergunta: null },
    frase,
    acharRivais(frase, vendendo()),
  );
  assert.deepEqual(outras.map(emResumo), ['+8 BALA GOMA UN']);
});

it('takes half of each where two are asked about', () => {
  const metades = (quantidade: number) => {
    const opcoes = ['ESPETO CARNE', 'ESPETO FRANGO'].map((nome) => ({
      ...{ produto: chamado(nome).id, nome, preco: 5 },
    }));
    const duvida = { termo: 'espeto', quantidade, unidade: null, palpite: false, opcoes };
    const ordem: Ordem = {
      ...{ acoes: [], falas: ['Qual espeto?'] },
      pergunta: { tipo: 'qual', duvidas: [duvida], depois: [] },
    };
    return meioAMeio(ordem, ler('espetos meio a meio'), vendendo()).map(emResumo);
  };
  // Ten gives one order with five of each; five would need 2.5 skewers of each, so nothing is
  // proposed.
  assert.deepEqual([metades(10), metades(5)], [['+5 ESPETO CARNE | +5 ESPETO FRANGO'], []]);
});
