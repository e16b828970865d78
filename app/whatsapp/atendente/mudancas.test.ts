/*
 * Plays short chats with a shop's bot in which a customer changes an order she has already begun,
 * and checks what she is told and what the cart then shows. A script goes to `conversar` with the
 * shop: lines after `>` are her messages, the lines below them are pieces expected in the answer,
 * and `(não diz …)` names words that must be absent. Messages of one script build on the same
 * cart, so their order matters. The table holds changes that take two messages; the longer scripts
 * cover what depends on earlier turns.
 */
import { test } from 'node:test';
import { conversar, MERCADINHO, RESTAURANTE } from './conversaDeProva.ts';

// First order, change, expected answer. A swap keeps the old count unless she gives one: 6 coca
// become 6 coxinha, 6 × 7,00 = 42,00, while "por 2 gelo" gives 2. A bare "esquece" drops what came
// in last, but "mais" after it keeps that too.
for (const [pedido, mudanca, resposta] of [
  ['1 gelo', 'esquece o gelo, quero 2 coxinha', 'Tirei *Gelo 5kg*.\n• 2x Coxinha\n*Total: R$ 14,00*'],
  ['3 coxinha', 'tira a coxinha e coloca 2 gelo', 'Tirei *Coxinha*.\n• 2x Gelo 5kg\n*Total: R$ 24,00*'],
  ['3 coxinha', 'esquece o gelo, quero 2 coca lata', '• 3x Coxinha\n• 2x Coca-Cola Lata\n(não diz Tirei)'],
  ['4 coxinha e 1 gelo', 'opa tira o gelo, põe mais 2 coxinha', 'Tirei *Gelo 5kg*.\n• 6x Coxinha'],
  [
    '6 coca lata',
    'troca a coca por coxinha',
    'Troquei *Coca-Cola Lata 350ml* por *6x Coxinha*.\n*Total: R$ 42,00*',
  ],
  ['4 coxinha', 'melhor troca por 2 gelo', 'Troquei *Coxinha* por *2x Gelo 5kg*.'],
  ['2 coxinha e 1 gelo', 'pode cancelar o gelo', 'Tirei *Gelo 5kg*.\n• 2x Coxinha'],
  ['coxinha e gelo', '2 de cada', '• 2x Coxinha\n• 2x Gelo 5kg'],
  ['1 coxinha', 'se tiver gelo manda um também', '• Coxinha\n• Gelo 5kg'],
  ['2 coxinha', 'esquece, quero 2 gelo', 'Tirei *Coxinha*.\n*Total: R$ 24,00*'],
  ['2 coxinha', 'esquece, quero mais 2 gelo', '• 2x Coxinha\n• 2x Gelo 5kg'],
  ['2 coxinha', 'tira a coxinha', 'Tirei *Coxinha*.\nSeu carrinho ficou vazio. Me escreve o que você quer'],
  ['2 coca lata e 1 gelo', 'não, tira a Coca-Cola', 'Tirei *Coca-Cola Lata 350ml*.\n*Total: R$ 12,00*'],
  ['3 coxinha', 'tira uma coxinha', 'Tirei 1. Agora são *2x Coxinha*.\n*Total: R$ 14,00*'],
  ['2 coca lata', 'troca a Coca-Cola por coxinha', 'Troquei *Coca-Cola Lata 350ml* por *2x Coxinha*.'],
  ['1 coxinha e 1 gelo', 'o gelo não, são duas coxinhas', '• 2x Coxinha\n*Total: R$ 14,00*'],
  // Not certain enough to touch the cart.
  ['1 coca lata e 1 coca 2l', 'tira a coca', '*Total: R$ 18,00*\n(não diz Tirei)'],
  ['1 gelo', 'troca o gelo por coca', '(não diz Troquei)'],
  ['2 coxinha', 'esquece, quero 2 abacaxi', '(não diz Tirei)'],
]) {
  // "quero" is put before the first column here, so rows hold only the goods.
  test(`with ${pedido} in the cart, “${mudanca}”`, () =>
    conversar(MERCADINHO, `> quero ${pedido}\n> ${mudanca}\n${resposta}`));
}

// 500 is refused outright and leaves the 2 standing; 30 waits for her "sim". Going down from 30 to
// 25 needs no question, going up to 50 does, and "não, são 3" both declines and sets the new
// count.
test('a count that jumps is asked about, and what she is told is what the cart holds', () =>
  conversar(
    MERCADINHO,
    `
    > quero 2 coxinha
    > na verdade são 500
    Quantidade grande demais para anotar por aqui: Coxinha.
    • 2x Coxinha
    > na verdade são 30
    • 2x Coxinha
    é a *Coxinha* — R$ 7,00 cada — e são *30* mesmo?
    > sim
    Agora são *30x Coxinha*.
    • 30x Coxinha
    > na verdade são 25
    • 25x Coxinha
    > mais 1 gelo
    > na verdade são 50 coxinha
    e são *50* mesmo?
    > não, são 3
    • 3x Coxinha
    • Gelo 5kg
    `,
  ));

// Units are taken back, not the whole line: 2 + 2 makes 4, and "deixa" removes the later 2.
test('"deixa" takes back what was said last, not what was ordered before it', () =>
  conversar(
    MERCADINHO,
    `
    > quero 3 skol lata 350 e 1 gelo
    > tem heineken?
    > deixa, quero 2 coxinha
    • Gelo 5kg
    • 2x Coxinha
    (não diz Tirei)
    > mais 2 coxinha
    • 4x Coxinha
    > deixa, quero 1 coca lata
    Tirei 2. Agora são *2x Coxinha*.
    • 2x Coxinha
    • Coca-Cola Lata 350ml
    `,
  ));

// "Só uma" repeats the count of the dish just chosen; added to it, it would make 2.
test("what is counted anew is no second one, of today's dishes either", () =>
  conversar(
    RESTAURANTE,
    `
    > o que tem hoje?
    > quero o 1
    > só uma mesmo
    (não diz 2x)
    `,
  ));

test('a picanha of half a kilo is settled with the shop, and never sold as a whole one', () =>
  conversar(MERCADINHO, '> 2 coxinha e meio quilo de picanha\n• 2x Coxinha\n(não diz • Picanha kg)'));

// The comma decides: "não esquece o gelo" is a reminder and is kept as a note, "não, esquece o
// gelo" removes it. "Só confirma a coxinha" must not be taken for keeping the coxinha alone.
test('what she takes back in the same breath stays in the cart', () =>
  conversar(
    MERCADINHO,
    `
    > quero 2 coxinha e 1 gelo
    > tira o gelo. não, deixa ele
    Sem pressa
    (não diz Tirei)
    > ah e tira, não, deixa o gelo e põe uma coca lata também
    • 2x Coxinha
    • Gelo 5kg
    • Coca-Cola Lata
    > não esquece o gelo
    📝 não esquece o gelo
    (não diz Tirei)
    > só confirma a coxinha por favor
    • Gelo 5kg
    (não diz Tirei)
    > não, esquece o gelo
    Tirei *Gelo 5kg*.
    `,
  ));
