/*
 * Hands quantoFica an order that does nothing but name one product in perguntados, along with a
 * sentence and a sale, and compares the short texts of the orders returned. An empty list means
 * that no order is expected.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva, emResumo } from '../../lojaDeProva.ts';
import { quantoFica } from './perguntadas.ts';

const { chamado, ler, vendendo } = abrirLojaDeProva(['PNEU 175', 300], ['BICO', 5], ['OLEO 2L', 40]);

it('tells what the sale would come to with one thing more, or without one', () => {
  // Four at 300 make 1200, on which the totals below rest: one BICO at 5 gives 1205, two give
  // 1210, and the oil at 40 gives 1240.
  const pneus = vendendo([4, 'PNEU 175']);
  const comBico = vendendo([4, 'PNEU 175'], [1, 'BICO']);
  const aMao = { ...pneus, linhas: [...pneus.linhas, { id: '0', nome: 'Avulso', quantidade: 1 }] };
  for (const [dita, perguntado, vendida, esperado] of [
    ['quanto fica com o bico', 'BICO', pneus, ['dá 1205']],
    ['quanto fica com dois bicos', 'BICO', pneus, ['dá 1210']],
    ['quanto fica com o óleo de dois litros', 'OLEO 2L', pneus, ['dá 1240']],
    ['quanto fica sem o bico', 'BICO', comBico, ['dá 1200']],
    // There is none to leave out, and nobody wants one more.
    ['quanto fica sem o bico', 'BICO', pneus, []],
    // Only the till knows what was typed in by hand.
    ['quanto fica com o bico', 'BICO', aMao, []],
    ['tem bico', 'BICO', pneus, []],
  ] as const) {
    const { id, nome, preco } = chamado(perguntado);
    const ordem = { acoes: [], falas: [], pergunta: null, perguntados: [{ produto: id, nome, preco }] };
    assert.deepEqual(quantoFica(ordem, ler(dita), vendida).map(emResumo), esperado, dita);
  }
});
