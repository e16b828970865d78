/*
 * Plays scripted chats against a sample grocery and a sample restaurant and checks what the shop's
 * assistant replies. In a script, a line with ">" is what the customer writes, plain lines are
 * pieces the replies must hold, and "(não diz …)" names what must stay out. Lines in brackets move
 * the clock or bring something in from outside. Cart, open questions and notes carry on from line
 * to line, so the order of a script matters: a line moved or dropped changes the totals below it.
 * Separate calls begin with an empty cart.
 */
import { test } from 'node:test';
import { produtoDeProva } from '../../produtos/catalogoDeProva.ts';
import type { OpcoesDoAtendente } from './atendente.ts';
import { conversar, MERCADINHO, RESTAURANTE } from './conversaDeProva.ts';

// The totals run 2 × 6 + 3 = 15, then 15 + 7 = 22. The bare "1" at the end comes where no menu was
// shown, so the reply may not speak of one.
test('an order by names grows message by message and keeps its total', () =>
  conversar(
    MERCADINHO,
    `
    > Boa noite, me manda 2 coca lata e um pão de queijo
    *Seu pedido até agora:*
    • 2x Coca-Cola Lata 350ml — R$ 12,00
    • Pão de Queijo — R$ 3,00
    *Total: R$ 15,00*
    Quer mais alguma coisa? Se acabou, escreva *fechar*.
    > mais uma coxinha
    • Coxinha — R$ 7,00
    *Total: R$ 22,00*
    > quanto que dá?
    *Total: R$ 22,00*
    > 1
    (não diz cardápio)
    `,
  ));

// The sure item enters at once, so the total is 7 while the coke is still open. "2" then picks the
// second option and keeps the two units asked for: 2 × 12 = 24, and 24 + 7 = 31. Ordering
// something else leaves the coke question standing, while "deixa" drops it and still adds the
// coxinha.
test('what could be two products is asked, one numbered question at a time', () =>
  conversar(
    MERCADINHO,
    `
    > quero 2 coca e 1 coxinha
    • Coxinha — R$ 7,00
    Qual *coca* você quer (2 unidades)?
    *1.* Coca-Cola Lata 350ml — R$ 6,00
    *2.* Coca-Cola 2 Litros — R$ 12,00
    > quanto deu?
    *Total: R$ 7,00*
    Qual *coca* você quer
    > 2
    • 2x Coca-Cola 2 Litros — R$ 24,00
    *Total: R$ 31,00*
    > quero uma coca
    > um pão de queijo
    • Pão de Queijo
    Qual *coca* você quer?
    > deixa, quero 1 coxinha
    • 2x Coxinha
    (não diz Qual *coca*)
    `,
  ));

test('which one is answered in words as well, and how many was said before', () => {
  // The count from the first message holds unless the answer brings its own: "a lata" gives two
  // cans, "uma lata e uma de 2 litros" gives one of each. "350" is part of a name here, not a
  // quantity. The last row answers in two messages, because two products are in doubt and they are
  // asked one after the other.
  for (const [pedido, resposta, carrinho] of [
    ['quero 2 coca', 'a lata', '• 2x Coca-Cola Lata 350ml'],
    ['quero 2 coca', 'pode ser a de 2 litros mesmo', '• 2x Coca-Cola 2 Litros'],
    ['quero 2 coca', '350', '• 2x Coca-Cola Lata 350ml'],
    ['quero 2 coca', 'uma lata e uma de 2 litros', '• Coca-Cola Lata 350ml\n• Coca-Cola 2 Litros'],
    ['quero 2 coca', 'coca lata e um gelo', '• 2x Coca-Cola Lata 350ml\n• Gelo 5kg'],
    ['quero 3 arroz e 2 coca', '5kg\n> lata', '• 3x Arroz Tio João 5kg\n• 2x Coca-Cola Lata 350ml'],
  ]) {
    conversar(MERCADINHO, `> ${pedido}\n> ${resposta}\n${carrinho}\nSe acabou, escreva *fechar*.`);
  }
  // Closing with an empty cart must not lose the open question: `fechar` asks it again before it
  // reaches the lines that clear the doubts. "Tanto faz" then still finds the two units waiting.
  conversar(
    MERCADINHO,
    `
    > oi
    *1* — Ver a minha conta
    > quero 2 coca
    > como assim
    Não entendi 😅
    Qual *coca* você quer (2 unidades)?
    > só isso
    Você ainda não escolheu nada.
    Qual *coca* você quer (2 unidades)?
    > tanto faz
    • 2x Coca-Cola Lata 350ml
    `,
  );
});

test('politeness picks no flavour', () => {
  const catalogo = ['de Carne', 'de Queijo', 'de Legumes'].map((qual) =>
    produtoDeProva({ nome: `Rolinho Primavera ${qual}` }),
  );
  // The expected question is cut off after "rolinho", so that it fits both ways of writing the
  // term.
  for (const pedido of ['um rolinho primavera por favor', '2 rolinhos pra mim por favor'])
    conversar({ ...MERCADINHO, catalogo }, `> ${pedido}\nQual *rolinho\n(não diz Seu pedido)`);
});

test('a number picks from a list that she has read, and counts before that', () => {
  // The list was answered before she wrote, so "2" is its second line: one bottle, 12,00.
  conversar(MERCADINHO, '> coca\n> 2\n• Coca-Cola 2 Litros\n*Total: R$ 12,00*');
  // Here "2" comes right behind "coca", before she can have read the list, so it is how many, and
  // "lata" is which.
  conversar(MERCADINHO, '> coca\n[logo atrás: 2]\n[logo atrás: lata]\n• 2x Coca-Cola Lata 350ml');
});

// `fechar` empties both lists of doubts before it builds its answer, so the warning comes once and
// a second "fechar" no longer has it.
test('what she did not choose stays out of the order, and she is told', () =>
  conversar(
    MERCADINHO,
    `
    > quero uma coxinha e uma coca
    > fecha aí
    ⚠️ Ficou de fora: *coca* — você não escolheu qual.
    • Coxinha — R$ 7,00
    Você prefere *entrega* ou *retirada*?
    > fechar
    (não diz Ficou de fora)
    `,
  ));

// Three cases: 500 is refused outright, 60 waits for a "sim", and 60 + 50 = 110 is cut to 100 and
// said so. The notice belongs to that one message and must not return with the next product.
test('more of one thing than the chat takes is never cut down in silence', () =>
  conversar(
    MERCADINHO,
    `
    > quero 500 coxinha
    Quantidade grande demais para anotar por aqui: coxinha.
    > 60 coxinha
    é a *Coxinha* — R$ 7,00 cada — e são *60* mesmo? Responda *sim* para colocar.
    > sim
    • 60x Coxinha
    > mais 50 coxinha
    e são *50* mesmo?
    > sim
    Por aqui eu anoto até 100 de cada: deixei 100 de *Coxinha*.
    • 100x Coxinha
    > mais 1 pão de queijo
    (não diz deixei 100)
    `,
  ));

// The total of 3,00 proves that only the pão de queijo entered; the sold-out, the oversized and
// the one with choices are told, one by one.
test('what does not enter is told, and nothing else is put in its place', () =>
  conversar(
    MERCADINHO,
    `
    > quero 3 pizza
    Não achei: pizza. Pode escrever de outro jeito?
    (não diz Seu pedido)
    > 1 guaraná, 300 coxinha, um copão e 1 pão de queijo
    Acabou: Guaraná Jesus Lata.
    Quantidade grande demais para anotar por aqui: coxinha.
    Copão de Gin tem escolhas a fazer
    *Total: R$ 3,00*
    > não quero pão de queijo
    Tirei *Pão de Queijo*.
    `,
  ));

// "Quero 2" takes its product from the question before it, and then there is nothing left to
// offer. The "não" of "não consigo ver a foto" cancels nothing, and the numbers of an address are
// no quantities.
test('an order beside a question is not lost, and what she no longer wants leaves', () =>
  conversar(
    MERCADINHO,
    `
    > manda 4 coxinha e quanto tá a heineken?
    • 4x Coxinha
    > tem coca lata? se tiver quero 2 e um gelo
    Tem sim! 🙂
    • 2x Coca-Cola Lata 350ml
    (não diz Quer que eu coloque)
    • Gelo 5kg
    > não quero mais coca lata
    Tirei *Coca-Cola Lata 350ml*.
    > não consigo ver a foto
    (não diz *limpar*)
    > e um pão de queijo pode ser entrega na rua um número 50
    • Pão de Queijo
    `,
  ));

// Three pieces become one kilo once she agrees. The half kilo is left to the shop and does not
// enter the sum, so 1 + 2 = 3.
test('pieces of what is sold by the kilo are no kilos', () =>
  conversar(
    MERCADINHO,
    `
    > quero 3 picanha
    Responda *sim* para colocar 1 quilo, ou me diga quantos.
    > sim
    • Picanha kg — R$ 79,90
    > meio quilo de picanha
    Isto a loja combina com você: meio quilo de picanha.
    > mais 2 quilos de picanha
    • 3x Picanha kg
    `,
  ));

test('the words of people who order nothing open no order', () => {
  // A row without a second text expects the opening options.
  for (const [texto, resposta = '*1* — Ver a minha conta'] of [
    ['tem entrega no centro?', 'Fazemos entrega sim 🛵'],
    ['quanto fica pra entregar na rua 5?', 'alguém te responde em instantes'],
    ['quero saber o horário', 'alguém te responde em instantes'],
    ['boa noite'],
    ['me manda o pix', 'Aqui você pode pagar com *dinheiro*, *cartão*, *PIX*'],
    ['pode fechar'],
  ]) {
    conversar(MERCADINHO, `> ${texto}\n${resposta}\n(não diz Seu pedido)`);
  }
  // A misspelt name is only a guess, so it waits for her "sim".
  conversar(MERCADINHO, '> quero coxnha\né a *Coxinha* — R$ 7,00? Responda *sim* para colocar.');
});

// "2 coxinha e o 4" mixes both readings: 2 counts the coxinhas, 4 is a dish. That makes 25 + 14 +
// 5 = 44; the sold-out 3 and the unknown 99 add nothing.
test('in a restaurant the numbers are dishes, and names still work beside them', () =>
  conversar(
    RESTAURANTE,
    `
    > oi
    *1* — Fazer um pedido
    *2* — Ver a minha conta
    > 1
    *Cardápio de hoje — Cantina*
    *2* — Prato do dia completo — R$ 25,00
    *3* — ~Filé à parmegiana~ (acabou hoje)
    > 2
    • Prato do dia completo — R$ 25,00
    > 3, 99
    Acabou hoje: *3* — Filé à parmegiana 😕
    Não achei o *99* no cardápio de hoje 🤔
    *Total: R$ 25,00*
    > 2 coxinha e o 4
    • 2x Coxinha — R$ 14,00
    • Doce de banana — R$ 5,00
    *Total: R$ 44,00*
    > cancelar
    Limpei o seu pedido. 🙂 Me manda os números de novo:
    *1* — Prato do dia simples
    > fechar
    Você ainda não escolheu nada. Me manda os *números*
    `,
  ));

test('today’s dishes are ordered by their names too, and “2 do 1” is two of the first', () => {
  // "Tira o 2" means dish 2, not the 2 litres of the coke named just before. After "fechar" the
  // numbers answer the closing questions and no longer order dishes. The total is 7 + 18 + 10 + 12
  // = 47.
  conversar(
    RESTAURANTE,
    `
    > quero 2 prato do dia completo e uma coxinha
    • 2x Prato do dia completo — R$ 50,00
    • Coxinha — R$ 7,00
    > filé à parmegiana
    Acabou: Filé à parmegiana.
    > quero um prato do dia
    Qual *prato do dia* você quer?
    > simples
    • Prato do dia simples — R$ 18,00
    > 2 do 4
    • 2x Doce de banana — R$ 10,00
    > uma coca 2 litros
    > tira o 2
    Tirei *Prato do dia completo*.
    • Coca-Cola 2 Litros
    > fechar
    > 2
    > 1
    > sim
    (pedido: 1x Coxinha, 1x prato 71, 2x prato 74, 1x Coca-Cola 2 Litros; pickup, cash; total 47)
    `,
  );
  conversar(
    RESTAURANTE,
    `
    > oi
    *2* — Ver a minha conta
    > tem doce de banana?
    é só me mandar o *número*
    > 4
    • Doce de banana — R$ 5,00
    > troca o doce por prato do dia simples
    Troquei *Doce de banana* por *1x Prato do dia simples*.
    `,
  );
  // With an empty catalogue the name can only be found among the dishes of the menu.
  conversar({ ...RESTAURANTE, catalogo: [] }, '> quero 2 doce de banana\n• 2x Doce de banana — R$ 10,00');
});

// 25 + 5 = 30 at the end shows that both dishes outlived the question and the second menu.
test('asking for the menu or about the delivery takes nothing out of the cart', () =>
  conversar(
    RESTAURANTE,
    `
    > cardapio
    > 2
    > tem taxa de entrega?
    Essa eu não sei te responder 😅
    > 4
    • Prato do dia completo
    • Doce de banana
    > me manda o cardápio de novo
    > quanto deu?
    *Total: R$ 30,00*
    `,
  ));

// A leftover coxinha would make the first total 10, not 3. `limpar` puts a new order in the place
// of the old one, so the open coke question goes with the cart.
test('an order is forgotten whole after half an hour, its open questions too', () =>
  conversar(
    MERCADINHO,
    `
    > quero uma coca e uma coxinha
    > beleza
    [passam minutos: 31]
    > quero um pão de queijo
    *Total: R$ 3,00*
    (não diz coca)
    > quero uma coca
    > limpar
    Limpei o seu pedido. 🙂 Me escreve de novo o que você quer.
    > uma coxinha
    *Total: R$ 7,00*
    (não diz coca)
    `,
  ));

test('a call for a person wins in the middle of an order, in whatever words the shop gave it', () => {
  const comGerente: OpcoesDoAtendente = {
    ...MERCADINHO,
    opcoesProprias: [
      { tipo: 'humano', titulo: 'Falar com a gente', texto: 'Já vou!', palavras: ['gerente'] },
    ],
  };
  // `as const` keeps the rows as tuples; without it, shop and texts would share one mixed type.
  for (const [loja, texto, resposta] of [
    [MERCADINHO, 'quero um humano', 'alguém te responde em instantes'],
    [MERCADINHO, 'quero falar com uma pessoa', 'alguém te responde em instantes'],
    [comGerente, 'chama o gerente', 'Já vou!'],
  ] as const) {
    // Once a person is called, the "1" gets no reply, even with a cart open.
    conversar(
      loja,
      `
      > quero 2 coxinha
      > ${texto}
      ${resposta}
      > 1
      (silêncio: conversa com atendente humano)
      `,
    );
  }
});

// The file name and the contact names are chosen to look like an order and a "yes". The total of
// 3,00 shows that neither counted.
test('a photo, a document or a contact is never read as an order', () =>
  conversar(
    MERCADINHO,
    `
    > quero 1 pão de queijo
    > (arquivo 2 coxinha.pdf)
    Não consigo abrir o arquivo 😕 — me escreve, por favor:
    Me escreve o que você quer
    > (contato Coxinha)
    (não diz Seu pedido)
    > tem gelo?
    Quer que eu coloque no seu pedido?
    > (contato Sim)
    (não diz Seu pedido)
    > quanto deu?
    *Total: R$ 3,00*
    `,
  ));

// The price is for one unit, though she asked for two, since nothing is added up here. The menu
// arrives halfway, and a dish is then recognised but still not ordered.
test('while no orders are taken here, an order gets prices and the way to the web store', () =>
  conversar(
    { ...MERCADINHO, pedidos: () => false, linkDaVitrine: 'https://loja.example/m' },
    `
    > quero 2 amstel 350
    • Cerveja Amstel Lata 350ml — R$ 4,00
    Para pedir é só entrar na vitrine: https://loja.example/m
    (não diz Seu pedido)
    > cardapio
    (não diz Cardápio de hoje)
    [o cardápio chega]
    > quero 2 doce de banana
    Tem sim, é do cardápio de hoje!
    `,
  ));

// The pickup and its hour come before the gelo is in the cart, and must still be there after
// "sim".
test('what is said beside a question is kept for the order', () =>
  conversar(
    MERCADINHO,
    `
    > tem gelo? passo aí na hora do almoço e pego um
    • Gelo 5kg
    > sim
    • Gelo 5kg
    *Retirada*
    passo aí na hora do almoço
    `,
  ));

// The quantity stands behind the name and in letters, and the name matches its shortened form in
// the catalogue.
test('what she tells behind an order does not hide it', () =>
  conversar(
    { ...MERCADINHO, catalogo: [produtoDeProva({ nome: 'CERV S/ALC LT 350' })] },
    '> vou de cerveja sem álcool hj, seis. tô tomando antibiótico rs\n• 6x CERV S/ALC LT 350',
  ));

test('a question beside an order is no small talk, and small talk is no question', () => {
  conversar(MERCADINHO, '> 2 coxinha\n> o dono ainda joga bola no sábado?\nalguém te responde\n• 2x Coxinha');
  // "Né?" ends in a question mark but asks nothing, and "um frio" is no product.
  conversar(
    MERCADINHO,
    '> bom dia! hoje tá um frio, né? me manda 2 coxinhas\n• 2x Coxinha\n(não diz não sei)',
  );
});

test('whoever begins with the way she pays is asked what she wants, and not how she pays', () =>
  conversar(
    MERCADINHO,
    `
    > pago no pix
    Me escreve o que você quer
    > 1 coxinha
    *Pagamento:* PIX
    `,
  ));

// The catalogue names hold no size or flavour, so her own words go along as a note. A size sent
// alone, or a topping known only from the shop's own texts, must not be answered as a product not
// found.
test('what stands in no name, and tells the shop which one, is written beside it', () =>
  conversar(
    {
      ...MERCADINHO,
      catalogo: ['Sapato Social Masculino', 'Pote 1 Litro'].map((nome) => produtoDeProva({ nome })),
      opcoesProprias: [
        { tipo: 'texto', titulo: 'Sabores', texto: 'Mangaba, cajá e coco.', palavras: [] },
        { tipo: 'texto', titulo: 'Caldas', texto: 'Calda de chocolate vai de graça.', palavras: [] },
      ],
    },
    `
    > quero o sapato social masculino número 41
    📝 Sapato Social Masculino: sapato social masculino número 41
    > e um pote de 1 litro de mangaba
    📝 Pote 1 Litro: pote de 1 litro de mangaba
    > tamanho 42, desculpa
    (não diz Não achei)
    > manda calda de chocolate também
    calda de chocolate
    (não diz Não achei)
    `,
  ));

test('what goes on all of them, or on one of them, is sold with them', () => {
  const catalogo = [
    produtoDeProva({ nome: 'Açaí 500ml', preco: 18 }),
    ...['Morango', 'Nutella', 'Granola'].map((nome) => produtoDeProva({ nome, preco: 3 })),
  ];
  // "Os dois" takes its count from the two açaís, while "um … e outro" shares them out. The dash
  // in "• Granola —" limits the check to a line of the cart.
  for (const [depois, carrinho] of [
    ['os dois com morango', '• 2x Açaí 500ml\n• 2x Morango'],
    ['põe morango nos dois', '• 2x Açaí 500ml\n• 2x Morango'],
    ['um com morango e outro com nutella', '• 2x Açaí 500ml\n• Morango\n• Nutella'],
    ['com granola\n> sem granola', '(não diz • Granola —)\n• 2x Açaí 500ml'],
  ])
    conversar({ ...MERCADINHO, catalogo }, `> 2 açaí de 500\n> ${depois}\n${carrinho}`);
});
