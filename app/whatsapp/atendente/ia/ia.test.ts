/*
 * Plays written chats against sample shops to fix how an AI's reading or words are held against
 * what the customer wrote. In the scripts a line after ">" is hers and a bracket gives the AI's
 * part, with its offers behind a bar. The other lines are what the reply has to hold, or with "não
 * diz" must not hold.
 */
import { test } from 'node:test';
import { conversar, MERCADINHO, RESTAURANTE } from '../conversaDeProva.ts';

/**
 * Without orders interpretar turns "adicionar" into "perguntar" and drops what changes or closes a
 * cart.
 */
const SO_PRECOS = { ...MERCADINHO, pedidos: () => false };

// The AI says 1 coxinha, yet the cart gets 3, the number she wrote before "bolotinhas". The coca
// stays a question although the AI has picked a can.
test('a thing that the rules do not know by its name is what the AI says it is', () =>
  conversar(
    MERCADINHO,
    `
    > tem coxinha?
    > quero 1 coca e 3 bolotinhas
    Não achei: bolotinhas.
    [a IA lê: adicionar 1 coca cola lata 350ml, 1 coxinha]
    • 3x Coxinha
    Qual *coca* você quer
    (não diz Não achei)
    `,
  ));

// Each row is a message, the AI's reading of it and the reply. The first must come to 2 x 7,00 =
// 14,00 with no trace of the 5 heineken.
test('what the rules have read themselves stands, whatever an AI makes of it', () => {
  for (const [frase, leitura, resposta] of [
    ['quero 2 coxinha', 'adicionar 5 heineken', '• 2x Coxinha — R$ 14,00\n(não diz Heineken)'],
    [
      'me vê 2 coxinha e um sabre de luz',
      'adicionar 1 heineken',
      'Não achei: sabre de luz\n(não diz Heineken)',
    ],
    ['tem coxinha?', 'adicionar 2 coxinha', 'Coxinha — R$ 7,00\n(não diz Total)'],
    ['me vê um sabre de luz', 'adicionar sabre de luz', 'Não achei: sabre de luz'],
  ]) {
    conversar(MERCADINHO, `> ${frase}\n[a IA lê: ${leitura}]\n${resposta}`);
  }
});

// This takes both ways through falar: an open cart is put below the AI's words, and once closing
// has begun they go to fechar, which asks again what was waiting.
test('the cart that the rules have filled stands below an AI’s words, with the question that waits', () =>
  conversar(
    MERCADINHO,
    `
    > quero 2 coxinha
    > isso combina com churrasco?
    [a IA diz: Combina com tudo! 😄]
    Combina com tudo! 😄
    • 2x Coxinha — R$ 14,00
    Quer mais alguma coisa?
    > fechar
    > vocês são de que cidade mesmo?
    [a IA diz: Isso eu confirmo com a loja 🙂]
    Isso eu confirmo com a loja 🙂
    Você prefere *entrega* ou *retirada*?
    `,
  ));

// The yes takes both things offered: 2 x 7,00 and one at 3,00 make 17,00. The second offer is 31
// minutes old, past the 30 that sugestaoNaFrase allows.
test('what an AI has offered is taken with a yes, once, while it is fresh', () =>
  conversar(
    MERCADINHO,
    `
    > me ajuda com um lanche
    [a IA diz: Que tal duas coxinhas e um pão de queijo? | 2 Coxinha, 1 Pão de Queijo]
    > pode ser
    • 2x Coxinha
    • Pão de Queijo
    *Total: R$ 17,00*
    > limpar
    [a IA diz: Uma coxinha? | 1 Coxinha]
    [passam minutos: 31]
    > pode ser
    (não diz Coxinha)
    `,
  ));

test('while no orders are taken an AI’s order becomes a price', () =>
  conversar(
    SO_PRECOS,
    `
    > aquela redondinha de frango, sabe?
    [a IA lê: adicionar 2 coxinha]
    (não diz Total)
    `,
  ));

// "Bananas" loses its s in raiz and so meets "banana" in the dish's name, which makes the reading
// hers.
test('dishes of today are no less of the shop than its web store’s products', () =>
  conversar(
    RESTAURANTE,
    `
    > quero a sobremesa de bananas fritadas
    [a IA lê: adicionar doce de banana]
    • Doce de banana — R$ 5,00
    `,
  ));
