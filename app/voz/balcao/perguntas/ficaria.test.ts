/*
 * Runs quantoFicaria over a table of sentences, each against one of three sales, and compares a
 * short text of what comes back. The reading is built by hand in perguntando, while ler turns the
 * same words into the phrase that the wording rules look at. A null result gives an empty text,
 * and a result that is not marked as suposta gets "talvez" in front.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { SEM_NOME } from '../../../lingua/leitura.ts';
import { contagem } from '../../../produtos/lerPedido/mesa.ts';
import { abrirLojaDeProva, emCurto } from '../../lojaDeProva.ts';
import type { Entendida } from '../leituras.ts';
import { quantoFicaria } from './ficaria.ts';

/**
 * Two goods share the word SKOL, so that "skol" alone may mean either and has to give two ways.
 */
const { ler, vendendo } = abrirLojaDeProva(
  ...([
    ['PNEU 175', 300],
    ['BICO', 5],
    ['OLEO 2L', 40],
    ['SKOL LATA', 5],
    ['SKOL 600ML', 12],
  ] as const),
);

/** What was asked about, as the reader tells it. */
function perguntando(dito: string, quantas: number, termo: string): Entendida {
  // A count of 0 stands for no quantity said. That differs from one: "sem o bico" takes out the
  // whole line of two, "tirando um bico" only one of them.
  const coisa = { ...SEM_NOME, dita: termo, termo, quantia: quantas ? contagem(quantas) : null };
  const ato = { dito, normal: dito, valores: [], certeza: 1, coisas: termo ? [coisa] : [] };
  // Any releitura but 'nenhuma' would make quantoFicaria skip this reading. With an empty termo
  // there are no coisas, and the line is then found by what the words point at.
  return { atos: [{ ...ato, ato: 'preco' }], palavras: [], atras: 0, releitura: 'nenhuma', peso: 1 };
}

it('tells what the sale would come to with something more, or without, and of what that is', () => {
  const pneus = vendendo([4, 'PNEU 175']);
  const comBico = vendendo([4, 'PNEU 175'], [2, 'BICO']);
  const aMao = { ...pneus, linhas: [...pneus.linhas, { id: '0', nome: 'Avulso', quantidade: 1 }] };
  for (const [dita, quantas, termo, vendida, esperado] of [
    ['quanto fica com o bico', 0, 'bico', pneus, '+1 BICO'],
    ['quanto fica com dois bicos', 2, 'bicos', pneus, '+2 BICO'],
    ['quanto fica com o bico', 0, 'bico', aMao, '+1 BICO'],
    ['quanto fica com mais dois bicos', 2, 'bicos', comBico, '+2 BICO'],
    // So many in all.
    ['se levar três bicos quanto fica', 3, 'bicos', comBico, '+1 BICO'],
    ['quanto fica sem o bico', 0, 'bico', comBico, '-2 BICO'],
    ['quanto dá tirando um bico', 1, 'bico', comBico, '-1 BICO'],
    // Either may have been meant.
    ['quanto fica com a skol', 0, 'skol', pneus, '+1 SKOL LATA ou +1 SKOL 600ML'],
    ['se levar mais um quanto fica', 0, '', comBico, '+1 PNEU 175 ou +1 BICO'],
    ['com mais um desse dá quanto', 0, '', comBico, '+1 BICO'],
    ['se levar seis dá quanto', 0, '', pneus, '+2 PNEU 175'],
    // These may want something done, or told of what stands there.
    ['mais dois bicos quanto fica', 2, 'bicos', comBico, 'talvez +2 BICO'],
    ['quanto deu só os bicos', 0, 'bicos', comBico, 'talvez 2 BICO: 10 reais.'],
    ['põe mais um bico quanto fica', 1, 'bico', comBico, ''],
    // There is none to leave out, and nobody wants one more.
    ['quanto fica sem o bico', 0, 'bico', pneus, ''],
    // That is what the sale comes to.
    ['com o bico dá quanto', 0, 'bico', comBico, ''],
    ['quanto é o bico', 0, 'bico', pneus, ''],
    ['se trocar só o bico sai por quanto', 0, 'bico', comBico, ''],
    ['se ela der duas de cem quanto volta', 0, '', pneus, ''],
    ['quanto fica pra cada um dividindo em dois', 0, '', pneus, ''],
  ] as const) {
    const feito = quantoFicaria([perguntando(dita, quantas, termo)], ler(dita), vendida);
    const { acoes = [], falas = [] } = feito?.ordem ?? {};
    const texto = [...acoes.map(emCurto), ...falas].join(' | ');
    // "Se levar três bicos" over the two in comBico gives 3 - 2 = 1, hence +1.
    assert.equal(feito && !feito.suposta ? `talvez ${texto}` : texto, esperado, dita);
  }
});
