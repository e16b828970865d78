/*
 * Follows a chat order from the menu text to the cart: dish numbers are read out of free text,
 * sorted into items and refusals, added to a cart and written back to the customer. One small menu
 * serves the reading and the menu text, which ties the numbers that are shown to the numbers that
 * are understood. The functions keep no state between calls, so a cart passes from one call to the
 * next as a value.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { emReais } from '../../base/reais.ts';
import type { CartLine } from '../../produtos/tipos.ts';
import {
  separarPedido,
  somarAoCarrinho,
  textoDoCardapio,
  textoDoCarrinho,
  textoDoQueFaltou,
  totalDoCarrinho,
} from './carrinhoDaConversa.ts';

/**
 * The entries are uneven on purpose: a name with spaces around it, a price as text, a null price
 * and dishes without `esgotado`. A dish's number is its place here, so moving an entry changes the
 * expectations below.
 */
const CARDAPIO = [
  { codigo: 11, nome: ' Feijoada ', preco: 18, esgotado: false },
  { codigo: 12, nome: 'Frango grelhado', preco: '15.5' },
  { codigo: 13, nome: 'Parmegiana', preco: 25, esgotado: true },
  { codigo: 14, nome: 'Suco', preco: 8 },
  { codigo: 15, nome: 'Brinde', preco: null },
];

/** "2x4" for two of dish 4, as the customer would write it. */
const lido = (texto: string) => {
  const { itens, naoAchei, demais } = separarPedido(texto, CARDAPIO);
  return [itens.map((item) => `${item.quantidade}x${item.numero}`).join(' '), naoAchei, demais];
};

test('dish numbers are read however they are written, and none is dropped in silence', () => {
  // In "2x dos 4" the pattern knows "do" but not "dos", so the pair breaks into dish 2 and dish 4,
  // one of each. "25x30" lands in `naoAchei` because the dish is looked up before the quantity is
  // judged. Four hundred digits become Infinity and are cut to the largest safe integer.
  for (const [texto, itens, naoAchei = [], demais = []] of [
    ['1,4,5', '1x1 1x4 1x5'],
    ['1 4 5', '1x1 1x4 1x5'],
    ['1, 4 e 5', '1x1 1x4 1x5'],
    ['1-4-5', '1x1 1x4 1x5'],
    ['1.4.05', '1x1 1x4 1x5'],
    ['2x4', '2x4'],
    ['quero o 1 e 2X o 4', '1x1 2x4'],
    ['2x2, e o 4', '2x2 1x4'],
    ['2x do 4', '2x4'],
    ['2 do 4 e 3 da 1', '2x4 3x1'],
    ['2x dos 4', '1x2 1x4'],
    ['2x', '1x2'],
    ['0x2 e 0', ''],
    ['oi, obrigada!', ''],
    ['1, 15, 15 e 99', '1x1', [15, 99]],
    ['200x4', '', [], [4]],
    ['25x30', '', [30]],
    ['1'.repeat(400), '', [Number.MAX_SAFE_INTEGER]],
  ] as const) {
    assert.deepEqual(lido(texto), [itens, naoAchei, demais], texto);
  }
});

test('the customer reads why a number did not enter', () => {
  // "25x3 e 3" gives one notice: sold out is checked before the quantity, and the set keeps the
  // dish once.
  for (const [texto, porque] of [
    ['1, 2x4', ''],
    ['25x3 e 3', 'Acabou hoje: *3* — Parmegiana 😕'],
    ['15, 99', 'Não achei estes no cardápio de hoje: *15, 99* 🤔'],
    [
      '3, 15, 21x4, 30x5',
      'Acabou hoje: *3* — Parmegiana 😕\nNão achei o *15* no cardápio de hoje 🤔\nVocê pediu muitos do *4, 5* — me diga de novo quantos, até 20.',
    ],
  ] as const) {
    assert.equal(textoDoQueFaltou(separarPedido(texto, CARDAPIO)), porque, texto);
  }
});

test('the cart grows line by line, keeps the price it was read at, and never passes a hundred of one item', () => {
  const pedir = (carrinho: CartLine[], texto: string) =>
    somarAoCarrinho(carrinho, separarPedido(texto, CARDAPIO).itens);
  const antes = pedir([], '2x1, 4');
  const depois = pedir(antes, 'mais um 4');
  assert.equal(
    textoDoCarrinho(antes),
    '*Seu pedido até agora:*\n\n• 2x Feijoada — R$ 36,00\n• Suco — R$ 8,00\n\n*Total: R$ 44,00*',
  );
  assert.equal(totalDoCarrinho(depois), 52);
  // The sum builds new line objects, so the earlier cart still holds 2 × 18 + 8 = 44.
  assert.equal(totalDoCarrinho(antes), 44, 'a summary already sent stays true');

  // Six rounds of 20 would make 120; the line stops at 100. The product id '1' is text and the
  // dish number 1 is a number, so the Map keeps them in separate lines.
  let cheio: CartLine[] = [];
  for (let vez = 0; vez < 6; vez++) cheio = pedir(cheio, '20x1');
  const daVitrine: CartLine = { produto: '1', nome: 'Coca', preco: 9, quantidade: 1 };
  assert.deepEqual(
    somarAoCarrinho(cheio, [daVitrine]).map(({ nome, quantidade }) => [nome, quantidade]),
    [
      ['Feijoada', 100],
      ['Coca', 1],
    ],
  );
  assert.equal(textoDoCarrinho([]), '');
});

test('the menu shows the numbers that the reading understands, in the words of the shop when it has some', () => {
  const pratos = [
    '*1* — Feijoada — R$ 18,00',
    '*2* — Frango grelhado — R$ 15,50',
    '*3* — ~Parmegiana~ (acabou hoje)',
    '*4* — Suco — R$ 8,00',
    '*5* — Brinde — R$ 0,00',
  ].join('\n');
  assert.equal(
    textoDoCardapio(CARDAPIO, ' Cantina '),
    `*Cardápio de hoje — Cantina*\n\n${pratos}\n\nMe manda os *números* do que você quer — pode ser tudo junto,\nassim: *1, 2, 5*. Para dois iguais, escreva *2x* antes do número.`,
  );
  // With one dish left, the first, middle and last picks are all 4, and the set folds them into a
  // single example number.
  const soUm = CARDAPIO.map((prato, i) => ({ ...prato, esgotado: i !== 3 }));
  assert.match(textoDoCardapio(soUm, ''), /assim: \*4\*\./);
  const nenhum = CARDAPIO.map((prato) => ({ ...prato, esgotado: true }));
  assert.match(textoDoCardapio(nenhum, ''), /^\*Cardápio de hoje\*\n.*\n\nPor hoje acabou tudo 😕$/s);
  assert.match(textoDoCardapio(CARDAPIO, ''), /^\*Cardápio de hoje\*\n/);
  assert.equal(
    textoDoCardapio(CARDAPIO, 'Cantina', 'Hoje na {loja}:\n{pratos}'),
    `Hoje na Cantina:\n${pratos}`,
  );
  // An empty menu wins even over the shop's own wording.
  assert.equal(textoDoCardapio([], 'Cantina', 'Hoje: {pratos}'), '');
});

test('money is written as people read it', () => {
  // 0.125 is exact in binary and a true tie, so it goes up; 1.005 is stored slightly below its
  // written value and goes down.
  for (const [valor, texto] of [
    [18, 'R$ 18,00'],
    ['7.5', 'R$ 7,50'],
    [1234.5, 'R$ 1234,50'],
    [0.125, 'R$ 0,13'],
    [1.005, 'R$ 1,00'],
    [-3.5, 'R$ -3,50'],
    [null, 'R$ 0,00'],
    ['abc', 'R$ 0,00'],
  ] as const) {
    assert.equal(emReais(valor), texto);
  }
});
