/*
 * Runs spoken sentences through the reckoning of counts and compares the text that comes out, word
 * for word. Many answers hang on what the sale already holds, so small sales are built from one
 * shop of three products. Rows that come back unchanged, or as null, matter as much as the
 * reckoned ones: they hold back a guess where a sentence has two readings.
 */
import { equal } from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva } from '../../lojaDeProva.ts';
import { comAsContasFeitas, comOsDeCada } from './contasDitas.ts';
import { semContarDeNovo, semRepetir } from './repetidas.ts';

/**
 * PAO KG goes by a measure, so "o dobro" of it is left as said.
 */
const { vendendo } = abrirLojaDeProva(['COCO VERDE'], ['CHOPP 300ML'], ['PAO KG']);

it('reckons what a sentence leaves to be reckoned, and leaves alone what only sounds like it', () => {
  const [nada, cocos] = [vendendo(), vendendo([5, 'COCO VERDE'])];
  // Two lines make an unnamed "outra rodada" ambiguous, while one that names chopp still finds its
  // three.
  const cocosEChopp = vendendo([5, 'COCO VERDE'], [3, 'CHOPP 300ML']);
  // "O triplo" of five gives "mais 10", as only what is added is said: 5 × (3 − 1). "Três de
  // queijo" stays three because its parts, 1 + 1 + 1, already come to it, whereas the two plafons
  // have no total in front and are summed.
  for (const [dita, venda, feita] of [
    ['um quilo de tomate e o dobro de batata', nada, 'um quilo de tomate e 2 quilos de batata'],
    ['três pastéis de dois reais e o mesmo tanto de coca', nada, 'três pastéis de dois reais e 3 coca'],
    ['a mesma quantidade de canudo', cocos, '5 canudo'],
    ['o dobro de coco', cocos, 'o dobro de coco'],
    ['dez páginas coloridas vezes três', nada, '30 páginas coloridas'],
    ['um coco e duas cocas vezes três', nada, 'um coco e duas cocas vezes três'],
    ['passa no cartão em três vezes', cocos, 'passa no cartão em três vezes'],
    ['tira todos os cocos menos um', cocosEChopp, 'tira 4 cocos'],
    ['tira todos menos dois', cocos, 'tira 3'],
    ['tira todos menos um', cocosEChopp, 'tira todos menos um'],
    ['tira tudo menos a coca', cocos, 'tira tudo menos a coca'],
    ['desce outra rodada igual', vendendo([3, 'CHOPP 300ML']), 'mais 3'],
    ['outra rodada de chopp', cocosEChopp, 'mais 3 chopp'],
    ['outra rodada', cocosEChopp, 'outra rodada'],
    ['o triplo', cocos, 'mais 10'],
    ['o dobro', vendendo([2, 'PAO KG']), 'o dobro'],
    ['dois cocos a mais', cocos, 'mais dois cocos'],
    ['dois a menos', cocos, 'tira dois'],
    ['veio um a mais', cocos, 'veio um a mais'],
    ['dois reais a mais', cocos, 'dois reais a mais'],
    ['um plafon pra cozinha e um pra sala', nada, '2 plafon'],
    ['três de queijo um pra mim um pro paulo e um pra simone', nada, '3 de queijo'],
    ['um suco pra clara e um pastel pro zé', nada, 'um suco pra clara e um pastel pro zé'],
    ['um canudo pra coco e um pra chopp', nada, 'um canudo pra coco e um pra chopp'],
    ['um canudo pra cada coco', cocosEChopp, '5 canudo'],
    ['um canudo pra cada', cocosEChopp, 'um canudo pra cada'],
    ['são quatro pessoas um pastel de carne pra cada', nada, '4 pastel de carne'],
  ] as const)
    equal(comAsContasFeitas(dita, venda), feita, dita);
});

it('counts for each who shares, where somebody says how many they are', () => {
  // People come from a number, as in 2 × 3 = 6 picolés, or from counting names: Marcos, André and
  // Pri make three. "Ana maria" stands between the count and "pra cada", so it belongs to the
  // bolinho and nobody is counted.
  for (const [dita, aoTodo] of [
    ['são quatro pessoas um pastel de carne pra cada', '4 pastel de carne'],
    ['um duplo pra cada um é o marcos o andré e a pri', '3 duplo'],
    ['dois picolés de coco pra cada criança são três crianças', '6 picolés de coco'],
    ['quinze folhas duas cópias de cada', '30 cópias'],
    ['um bolinho ana maria pra cada', null],
    ['duas cocas e um pastel pra cada', null],
    ['uma coca pra cada', null],
  ] as const)
    equal(comOsDeCada(dita), aoTodo, dita);
});

it('hears a count once that was said twice for want of a word', () => {
  // A doubled number word may be meant: the tyre's "sete sete" and "dois dois" have to survive.
  for (const [dita, uma] of [
    ['uma dúzia uma dúzia de ovo', 'uma dúzia de ovo'],
    ['um shampoo e uma uma máscara', 'um shampoo e uma máscara'],
    ['um par de de palheta', 'um par de palheta'],
    ['pneu um sete cinco sete sete cinco', 'pneu um sete cinco sete sete cinco'],
    ['chave de dois dois', 'chave de dois dois'],
  ] as const)
    equal(semContarDeNovo(dita), uma, dita);
  // The fuller second saying is the one kept; with nothing repeated the answer is null, not the
  // sentence.
  equal(semRepetir('um café um café pilão'), 'um café pilão');
  equal(semRepetir('um café e um pão'), null);
});
