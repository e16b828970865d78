/*
 * Plays whole chats through `conversar` to pin down what becomes of an AI's reading of a
 * customer's message. In a script `>` is the customer, `[a IA lê: …]` is the reading handed to the
 * robot, `(não diz …)` is what the reply must not hold, and other plain lines are text it must
 * hold. Each script keeps one conversation, so cart, open questions and suggestions carry over
 * from message to message and the order of the lines matters.
 */
import { test } from 'node:test';
import { conversar, MERCADINHO, RESTAURANTE } from '../conversaDeProva.ts';

/**
 * Scripts on plain `MERCADINHO` expect the rules' own reply before the reading comes in; those on
 * this shop expect none in between.
 */
const COM_IA = { ...MERCADINHO, comIA: () => true };
const SO_PRECOS = { ...COM_IA, pedidos: () => false };

const LINK = 'https://loja.teste.example/stores/1';

// The last reading repeats the 3 coxinha of the message before, which the customer did not write
// again: the cart has to stay at 2 + 3 = 5.
test('“essa” and “mais duas” are what was shown last, at the catalogue’s price', () =>
  conversar(
    COM_IA,
    `
    > tem coxinha?
    [a IA lê: perguntar coxinha]
    Coxinha — R$ 7,00
    > me vê mais duas dessas
    [a IA lê: adicionar 2 dessas]
    • 2x Coxinha — R$ 14,00
    *Total: R$ 14,00*
    > me ve 3 dessas e um gelo
    [a IA lê: adicionar 3 coxinha, 1 gelo]
    • 5x Coxinha — R$ 35,00
    • Gelo 5kg — R$ 12,00
    > e um pão de queijo tambem
    [a IA lê: adicionar 3 coxinha, 1 pao de queijo]
    • 5x Coxinha
    • Pão de Queijo
    `,
  ));

// The 2 in "2 litros" is a size. The quantity comes from the open question of the first message: 2
// x R$ 12,00 = R$ 24,00.
test('two products that fit are asked about, and the quantity is not forgotten', () =>
  conversar(
    COM_IA,
    `
    > me arruma umas 2 coca bem gelada vai
    [a IA lê: adicionar 2 coca]
    Qual *coca* você quer (2 unidades)?
    *1.* Coca-Cola Lata 350ml — R$ 6,00
    (não diz Total)
    > ah, a de 2 litros mesmo
    [a IA lê: adicionar coca cola 2 litros]
    • 2x Coca-Cola 2 Litros — R$ 24,00
    (não diz Qual *coca*)
    `,
  ));

test('what the shop does not sell by chat never enters the cart', () => {
  conversar(
    { ...COM_IA, linkDaVitrine: LINK },
    `
    > monta um copão de gin pra mim aí
    [a IA lê: adicionar copao de gin]
    *Copão de Gin* tem opções para escolher — monte pela vitrine: ${LINK}
    (não diz Total)
    > tem copão?
    [a IA lê: perguntar copao]
    > quero um desse aí
    [a IA lê: adicionar desse]
    tem opções para escolher
    (não diz Total)
    `,
  );
  // One message, four fates: sold out, added, too many and unknown. Only the coxinha counts, so
  // the total is R$ 7,00.
  conversar(
    COM_IA,
    `
    > me vê um guaraná jesus, uma coxinha das boas, uns 30 pão de queijo e um sabre
    [a IA lê: adicionar 1 guarana jesus, 1 coxinha, 30 pao de queijo, 1 sabre]
    Não achei: *sabre* 🤔
    Acabou: Guaraná Jesus Lata. 😕
    Quantidade grande demais para anotar por aqui: pao de queijo.
    *Total: R$ 7,00*
    `,
  );
});

test('where the rules understand every word, or the AI read something else, the rules answer', () => {
  // Each row is a message, a reading and a line of the expected reply. In the last one no product
  // is found, so the reading is dropped and the menu stands.
  for (const [frase, leitura, resposta] of [
    ['quero 2 coxinha', 'adicionar 5 heineken', '• 2x Coxinha — R$ 14,00'],
    ['e um gelo', 'adicionar coxinha', '• Gelo 5kg'],
    ['me fala uma piada', 'outro piada', '*1* — Ver a minha conta'],
    ['me vê um sabre de luz', 'adicionar sabre de luz', '*1* — Ver a minha conta'],
  ]) {
    conversar(COM_IA, `> ${frase}\n[a IA lê: ${leitura}]\n${resposta}`);
  }
});

test('an order misread as a question, or as taking out, is still an order; a question is not', () => {
  // Numbers come from the message: "umas 2 coxinhas" beats the reading's 1, and 6 coxinha go in
  // even where the reading leaves them out. In the fourth row the gelo is only asked about, so the
  // total is 2 x 7,00 without its 12,00.
  for (const [frase, leitura, resposta] of [
    ['me ve aí umas 2 coxinhas e 1 gelo no capricho', 'perguntar 1 coxinha, 1 gelo', '• 2x Coxinha'],
    ['separa aí 1 gelo e umas 6 coxinha', 'remover 1 gelo, 6 coxinha', '• 6x Coxinha'],
    ['separa aí 1 gelo e umas 6 coxinha', 'adicionar 1 gelo', '• 6x Coxinha'],
    ['poe umas 2 coxinha ai, e tem gelo?', 'adicionar 2 coxinha, 1 gelo', '*Total: R$ 14,00*'],
    ['queria saber se tem coxinha', 'perguntar coxinha', 'Coxinha — R$ 7,00\n(não diz Total)'],
  ]) {
    conversar(COM_IA, `> ${frase}\n[a IA lê: ${leitura}]\n${resposta}`);
  }
});

// The line goes 5, 6, 8, 7 and then away, whatever verb or product the reading gives. "Tira isso"
// names no number and takes the whole line.
test('a change of mind changes the one line that is meant', () =>
  conversar(
    COM_IA,
    `
    > quero 5 coxinha
    [a IA não responde]
    > melhor 6
    [a IA lê: adicionar 6 coxinha]
    Agora são *6x Coxinha*.
    *Total: R$ 42,00*
    > nao pera, faz 8
    [a IA lê: remover 8 coxinha]
    Agora são *8x Coxinha*.
    > tira uma coxinha
    [a IA lê: remover pão de queijo]
    Tirei 1. Agora são *7x Coxinha*.
    > tira uma heineken
    [a IA lê: remover coxinha]
    Não achei *heineken* no seu carrinho.
    *Total: R$ 49,00*
    > tira isso
    [a IA lê: remover coxinha]
    Tirei *Coxinha*.
    Seu carrinho ficou vazio.
    > tira mais uma
    [a IA lê: remover coxinha]
    Seu carrinho está vazio.
    `,
  ));

// Asking the price does not use the suggestion up. Taking it does: 14,00 + 3,00 + 24,00 = 41,00,
// and a second "pode ser" must not double that to 82,00. After 31 minutes a suggestion is too old
// to take.
test('what the AI offered can be taken once, while it is fresh', () =>
  conversar(
    COM_IA,
    `
    > me ajuda com um lanche
    [a IA sugere: 2 coxinha, 1 pão de queijo]
    > quanto custa isso aí?
    [a IA lê: perguntar]
    (não diz Total)
    > pode ser, coloca isso aí e mais 2 gelo
    [a IA lê: adicionar 2 gelo]
    • 2x Gelo 5kg
    • 2x Coxinha
    • Pão de Queijo
    *Total: R$ 41,00*
    > pode ser
    [a IA lê: adicionar]
    (não diz R$ 82,00)
    [a IA sugere: 1 coxinha]
    [passam minutos: 31]
    > pode ser
    [a IA lê: adicionar]
    (não diz Coxinha)
    `,
  ));

test('the end of an order is the robot’s own, with what was left open', () =>
  conversar(
    COM_IA,
    `
    > fecha pra mim por gentileza
    [a IA lê: fechar]
    Você ainda não escolheu nada.
    > quero uma coxinha e uma coca
    [a IA não responde]
    Qual *coca* você quer
    > é isso então, pode mandar o link
    [a IA lê: fechar]
    ⚠️ Ficou de fora: *coca* — você não escolheu qual.
    • Coxinha — R$ 7,00
    Você prefere *entrega* ou *retirada*?
    `,
  ));

// The rules have already put in 2 coxinha, so the reading must not make them 4. The coca stays a
// question although the reading picks a can; only the amstel is new.
test('one message is one order, also when rules and AI each read a part of it', () =>
  conversar(
    MERCADINHO,
    `
    > quero 2 coxinha, 1 coca e 1 amstel do canudo
    • 2x Coxinha
    [a IA lê: adicionar 2 coxinha, 1 coca cola lata 350ml, 1 cerveja amstel lata 269ml]
    • 2x Coxinha
    • Cerveja Amstel Lata 269ml
    Qual *coca* você quer
    `,
  ));

test('while no orders are taken the AI’s order becomes a price', () =>
  conversar(
    SO_PRECOS,
    `
    > manda mais duas coxinhas
    [a IA lê: adicionar 2 coxinha]
    Coxinha — R$ 7,00
    (não diz Total)
    > tira uma coxinha
    [a IA lê: remover coxinha]
    (não diz carrinho)
    `,
  ));

test('a person of the shop is left to talk, and a menu that never went out has no numbers', () => {
  conversar(
    COM_IA,
    `
    [a loja escreve]
    > me vê duas daquelas
    [a IA lê: adicionar 2 coxinha]
    (não diz Total)
    `,
  );
  // The reading's answer replaces the menu, so a later "2" must not pick that menu's second
  // option.
  conversar(
    MERCADINHO,
    `
    > aquela redondinha com frango
    *2* — Falar com uma pessoa
    [a IA lê: adicionar coxinha]
    *Total: R$ 7,00*
    > 2
    (não diz Já deixei sua mensagem)
    `,
  );
});

// The second reading leaves out the removal, yet both halves of the message must be carried out.
test('dishes of today are no less of the shop than its web store’s products', () =>
  conversar(
    { ...RESTAURANTE, comIA: () => true },
    `
    > me vê aquele doce de banana maravilhoso de vocês
    [a IA lê: adicionar doce de banana]
    • Doce de banana — R$ 5,00
    > tira o doce e põe duas coxinhas
    [a IA lê: adicionar 2 coxinha]
    Tirei *Doce de banana*.
    • 2x Coxinha — R$ 14,00
    `,
  ));
