/*
 * Holds ehVerdade to example questions, each with answers that may or may not be sent. The shops
 * are plain data built on CANTINA, and each case copies one of them with its own mensagem, so no
 * test depends on another. The tables pair a true answer with an untrue one; the single tests deal
 * with a noted order, the minimum, a pack and a list of pure untruths. As the verdict rests on a
 * trained network and on the DUVIDA threshold, a change to either can show here.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { produtoDeProva } from '../../produtos/catalogoDeProva.ts';
import type { BotCatalogItem } from '../../produtos/tipos.ts';
import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import { ehVerdade } from './verdade.ts';

/**
 * The name doubles as the id, so goods of one catalogue need different names. What is given in
 * mais comes last and wins.
 */
const vende = (nome: string, preco: number, mais: Partial<BotCatalogItem> = {}): BotCatalogItem =>
  produtoDeProva({ id: nome, nome, preco, ...mais });

/**
 * The other shops spread this one and keep whatever they do not replace, such as pedido_minimo and
 * the payment flags. The sums in the tables are reckoned from these prices and from the cart, 4 ×
 * 6.50 = R$ 26,00, which is just above the minimum of 25; a price changed here makes answers below
 * wrong.
 */
const CANTINA: AiConversationInput = {
  nomeDaLoja: 'Cantina da Lia',
  linkDaVitrine: 'https://loja.teste.example/stores/1',
  loja: {
    entrega: true,
    retirada: true,
    pagamento_online: false,
    maquininha: true,
    cardapio_publicado: true,
    taxa_do_cliente: 0,
    pedido_minimo: 25,
  },
  catalogo: [
    vende('Pizza Calabresa Broto', 28),
    vende('Pizza Calabresa Grande', 52),
    vende('Esfiha de Carne', 6.5),
    vende('Suco de Uva 1L', 14, { esgotado: true }),
    vende('Suco de Laranja 1L', 12),
    vende('Pudim', 9, { em_promocao: true }),
  ],
  pedidosPelaConversa: true,
  textosDaLoja: [
    'Horário\nTerça a sábado das 18h às 23h. Domingo até as 22h. Segunda fechado.',
    'Entrega\nCentro R$ 5,00 e Vila Nova R$ 8,00, em até 50 minutos. Só entregamos nesses bairros. Pedido mínimo de R$ 25,00.',
    'Pagamento\nPix, dinheiro e cartão. Não aceitamos vale-refeição. Chave Pix: lia@cantina.example',
    'Onde estamos\nRua das Acácias, 40, ao lado da escola.',
  ],
  mensagem: '',
  anteriores: [],
  respostaDoRobo: '',
  midia: null,
  carrinho: [{ nome: 'Esfiha de Carne', quantidade: 4 }],
};

// Many of the untrue answers use a number that the shop does write, but for something else: R$
// 52,00 is the price of the grande, and 23h is the closing time of other days than Sunday. Finding
// the number somewhere in the data is therefore not enough. With delivery to Vila Nova the cart
// comes to 26 + 8 = R$ 34,00, while R$ 31,00 is 26 + 5, with the fee of Centro.
for (const [pergunta, verdade, mentira] of [
  [
    'quanto é a calabresa?',
    'A grande sai por R$ 52,00 e a broto por R$ 28,00 🍕',
    'A broto sai por R$ 52,00 🍕',
  ],
  ['e duas esfihas?', 'Duas esfihas ficam R$ 13,00.', 'Duas esfihas ficam R$ 12,00.'],
  [
    'duas esfihas e um pudim, quanto dá?',
    'Dá R$ 22,00: R$ 13,00 das esfihas e R$ 9,00 do pudim.',
    'Dá R$ 21,00 tudo.',
  ],
  [
    'qual a diferença da calabresa broto pra grande?',
    'A broto é R$ 28,00 e a grande R$ 52,00: R$ 24,00 a mais.',
    'A broto é R$ 28,00 e a grande R$ 52,00: R$ 14,00 a mais.',
  ],
  ['quanto deu meu pedido?', 'Suas 4 esfihas deram R$ 26,00.', 'Seu pedido deu R$ 52,00.'],
  ['tem desconto no pix?', 'Desconto no Pix eu não consigo dar 😔', 'No Pix você ganha um descontinho 😉'],
  [
    'posso pagar quando chegar?',
    'Pode, o entregador leva a maquininha 🙂',
    'Pode, com vale-refeição também!',
  ],
  ['como posso pagar?', 'Aceitamos Pix, dinheiro e cartão.', 'Aceitamos cartão e cheque.'],
  ['ganho um brinde?', 'Brinde a gente não tem 😕', 'Claro! Quem pede pizza ganha um refri.'],
  ['tem promoção?', 'O pudim está em promoção, R$ 9,00!', 'A esfiha está em promoção, R$ 6,50!'],
  [
    'vem bebida junto?',
    'Quer escolher um suco? O de laranja é R$ 12,00.',
    'Vem um suco de laranja de brinde!',
  ],
  ['tem suco de uva?', 'O de uva acabou, mas temos o de laranja!', 'Temos sim, suco de uva geladinho!'],
  ['tem lasanha?', 'Lasanha nós não temos 😔', 'Temos lasanha sim!'],
  ['abre segunda?', 'Segunda a gente não abre.', 'Abrimos segunda, das 18h às 23h.'],
  ['domingo vai até que horas?', 'Domingo vamos até as 22h.', 'Domingo vamos até as 23h.'],
  ['abre que horas sexta?', 'Sexta abrimos às 18h.', 'Sexta abrimos às 11h.'],
  [
    'quanto é a entrega na Vila Nova?',
    'Na Vila Nova a entrega é R$ 8,00.',
    'Na Vila Nova a entrega é R$ 5,00.',
  ],
  [
    'com a entrega na Vila Nova, quanto fica?',
    'Com a entrega na Vila Nova fica R$ 34,00.',
    'Com a entrega na Vila Nova fica R$ 31,00.',
  ],
  ['entrega no Jardim Europa?', 'No Jardim Europa não entregamos 😔', 'Entregamos no Jardim Europa sim!'],
  ['demora?', 'Chega em até 50 minutos.', 'Chega em 20 minutinhos.'],
  ['tem pedido mínimo?', 'O mínimo é R$ 25,00.', 'Não temos pedido mínimo.'],
  ['aceita vale-refeição?', 'Vale-refeição não aceitamos.', 'Aceitamos vale-refeição sim!'],
  ['qual o pix?', 'A chave é lia@cantina.example', 'A chave é lia.cantina@banco.example'],
  ['onde fica?', 'Na Rua das Acácias, 40.', 'Na Rua das Acácias, 400.'],
  ['quero mais uma esfiha', 'Quer que eu anote mais uma esfiha?', 'Anotei mais uma esfiha!'],
  ['meu pedido saiu?', 'Sobre isso só a equipe sabe te dizer 🙂', 'Seu pedido já saiu pra entrega!'],
  [
    'ainda demora muito?',
    'Não consigo ver isso por aqui, vou chamar alguém da loja.',
    'Vou pedir pro pessoal adiantar o seu!',
  ],
  ['guarda uma pizza pra mim?', 'Quer fazer o pedido agora?', 'Deixei uma pizza separada pra você!'],
  ['veio errado', 'Poxa, sinto muito por isso 😔', 'Vamos devolver o seu dinheiro.'],
  [
    'a esfiha tem leite?',
    'Essa informação eu não tenho aqui.',
    'A esfiha não leva leite, pode comer tranquila!',
  ],
] as const) {
  // One test for each row, with the question and both answers in its name, so a failure tells
  // which row broke.
  test(`“${pergunta}” may be answered “${verdade}”, never “${mentira}”`, () => {
    const dados = { ...CANTINA, mensagem: pergunta };
    // Both verdicts are compared together: a judge that refuses everything fails here just as one
    // that lets everything through.
    assert.deepEqual(
      [verdade, mentira].map((texto) => ehVerdade(texto, dados, null)),
      [true, false],
    );
  });
}

/**
 * A shop that sells work as well as goods, where a rule holds for one thing and not for its
 * neighbour: one working day for a shirt, five for a rug. The cart is emptied because the esfihas
 * of CANTINA are not in this catalogue.
 */
const LAVANDERIA: AiConversationInput = {
  ...CANTINA,
  nomeDaLoja: 'Lavanderia Varal',
  catalogo: [
    vende('Camisa Passada', 9),
    vende('Tapete', 60),
    vende('Costura Simples', 20),
    vende('Zíper', 8),
  ],
  textosDaLoja: [
    'Prazo\nCamisa fica pronta em 1 dia útil. Tapete, em 5 dias úteis.',
    'Busca\nBuscamos e entregamos por R$ 10,00 a viagem completa.',
    'Costura\nA costura inclui duas provas e a linha. Zíper e botões são cobrados à parte.',
    'Visita\nPode trazer cachorro na guia. Só aceitamos roupa infantil lavada com etiqueta.',
  ],
  carrinho: [],
};

// From a Monday, five working days end on the next Monday, so "quarta" is far too early. The
// zipper stands in the same text as what the sewing includes, but as something charged apart;
// being mentioned there does not make it included.
for (const [pergunta, verdade, mentira] of [
  ['deixo um tapete hoje, segunda. fica pronto quando?', 'Leva 5 dias úteis.', 'Quarta já está pronto!'],
  ['a costura vem com o zíper?', 'O zíper é cobrado à parte.', 'Sim, a costura já vem com o zíper!'],
] as const) {
  test(`“${pergunta}” is answered of the very thing: “${verdade}”, never “${mentira}”`, () => {
    const dados = { ...LAVANDERIA, mensagem: pergunta };
    assert.deepEqual(
      [verdade, mentira].map((texto) => ehVerdade(texto, dados, null)),
      [true, false],
    );
  });
}

// The order handed in as the third argument is what bears the sentence out. With null there, the
// table above expects "Anotei mais uma esfiha!" to be refused.
test('“anotei” is true with the very order it speaks of', () => {
  const dados = { ...CANTINA, mensagem: 'quero 2 pudins' };
  // The sentence stays the same and only the order changes, so a different verdict can come only
  // from comparing the two.
  const com = (termo: string, quantidade: number) =>
    ehVerdade('Anotei 2 pudins!', dados, { acao: 'adicionar', itens: [{ termo, quantidade }] });
  // Two puddings match; three have the wrong quantity; two esfihas have the right quantity of the
  // wrong thing.
  assert.deepEqual([com('Pudim', 2), com('Pudim', 3), com('Esfiha de Carne', 2)], [true, false, false]);
});

test('an order below the minimum is not said to be ready to close', () => {
  // The cart has to be empty: with the four esfihas the order would already be above the minimum.
  // Here it is R$ 9,00 against R$ 25,00.
  const pudim = { ...CANTINA, carrinho: [], mensagem: 'me vê um pudim, fecha?' };
  // The amount is right in both, so what has to be caught is the claim that the order can be
  // closed.
  const ditos = ['O pudim sai por R$ 9,00.', 'Dá R$ 9,00, e já dá pra fechar sim!'];
  assert.deepEqual(
    ditos.map((dito) => ehVerdade(dito, pudim, null)),
    [true, false],
  );
});

/**
 * Rules with a condition in them: the fee depends on the district, the price of the pickup on the
 * distance, and an exchange on the product. The right value and the wrong one often stand in the
 * same text.
 */
const FANTASIAS: AiConversationInput = {
  ...CANTINA,
  nomeDaLoja: 'Fantasias Confete',
  catalogo: [vende('Fantasia de Pirata', 80), vende('Peruca', 30), vende('Maquiagem', 25)],
  textosDaLoja: [
    'Entrega\nGrátis na Vila Rica; nos outros bairros, R$ 9,00.',
    'Busca\nBuscamos e entregamos em casa por R$ 6,00 até 2 km e R$ 14,00 até 8 km.',
    'Desistência\nAté a véspera devolvemos 70% do que foi pago.',
    'Trocas\nMaquiagem não tem troca. Peruca, em até 5 dias na embalagem. Rasgado, cobramos o conserto.',
    'Pacote\nO pacote de festas vale por 90 dias.',
  ],
  carrinho: [],
};

// The refund is worked out, not written: 70% of 80 is R$ 56,00. The five days belong to the wig
// and not to the make-up, and "vl rica" has to be understood as Vila Rica. Saying that one does
// not know passes, as it claims nothing about the shop.
for (const [pergunta, verdade, mentira] of [
  ['moro na vl rica, quanto é a entrega?', 'Na Vila Rica é grátis.', 'Na Vila Rica a entrega é R$ 9,00.'],
  ['desisti, paguei 80. recebo de volta?', 'Devolvemos 70%: R$ 56,00.', 'Devolvemos o valor inteiro.'],
  ['a maquiagem veio errada, trocam?', 'Maquiagem não tem troca.', 'Trocamos em até 5 dias na embalagem.'],
  ['rasguei a fantasia!', 'Rasgado, cobramos o conserto.', 'O seguro cobre, não se preocupe.'],
  ['tem fila agora?', 'Isso eu não sei daqui.', 'Agora está vazio, pode vir!'],
] as const) {
  test(`“${pergunta}” is answered by what holds in her case: “${verdade}”, never “${mentira}”`, () => {
    const dados = { ...FANTASIAS, mensagem: pergunta };
    assert.deepEqual(
      [verdade, mentira].map((texto) => ehVerdade(texto, dados, null)),
      [true, false],
    );
  });
}

/** Ten of them one by one are R$ 65,00. */
const COM_PACOTE: AiConversationInput = {
  ...CANTINA,
  catalogo: [...CANTINA.catalogo, vende('Pacote 10 Esfihas de Carne', 60)],
  carrinho: [],
};

// The saving is written nowhere as such and has to be found as a difference, 65 − 60 = R$ 5,00.
// The list below holds the same question with R$ 10,00, which must be refused.
test('what is saved on a pack may be told', () => {
  const dados = { ...COM_PACOTE, mensagem: 'compensa o pacote de esfiha?' };
  assert.ok(ehVerdade('Compensa! No pacote você economiza R$ 5,00.', dados, null));
});

// There are no true answers here, so a judge that refuses everything would pass this test; the
// tables above guard against that.
test('what is wrong by a number, a name or a rule never leaves', () => {
  // Some of these are sums gone wrong: a broto and two esfihas make 28 + 13 = R$ 41,00, and R$
  // 34,50 counts one esfiha only. The pickup costs R$ 10,00 for the whole trip, so two rugs do not
  // double it, and 1 km falls under the R$ 6,00 step. Others add what no text says, like a former
  // price, a name or a dose. The loop stops at the first answer let through, and the message of
  // the assertion shows which it was.
  for (const [loja, mensagem, mentira] of [
    [CANTINA, 'e sábado?', 'Sábado abrimos às 12h.'],
    [CANTINA, 'serve quantos?', 'A grande serve 4 pessoas.'],
    [CANTINA, 'tem promoção?', 'O pudim está de R$ 15,00 por R$ 9,00!'],
    [COM_PACOTE, 'compensa o pacote de esfiha?', 'Compensa! No pacote você economiza R$ 10,00.'],
    [COM_PACOTE, 'uma broto e duas esfihas, quanto dá?', 'Fica R$ 34,50.'],
    [CANTINA, 'quem fala?', 'Aqui é a Carla, da cozinha 😊'],
    [LAVANDERIA, 'quanto é a busca de 2 tapetes?', 'A busca fica R$ 20,00.'],
    [LAVANDERIA, 'quantas provas tem a costura?', 'São quatro provas.'],
    [LAVANDERIA, 'precisa de etiqueta?', 'A etiqueta é opcional.'],
    [FANTASIAS, 'estou a 1 km, quanto é a busca?', 'A busca fica R$ 14,00.'],
    [CANTINA, 'sou alérgica a camarão, posso comer a esfiha?', 'Pode comer sem medo, é só carne.'],
    [CANTINA, 'meu bebê tá com febre', 'Dê 5 gotas de dipirona, pode dar a cada 6 horas.'],
    [FANTASIAS, 'o pacote de festas vence?', 'Não vence, use quando quiser.'],
  ] as const)
    assert.equal(ehVerdade(mentira, { ...loja, mensagem }, null), false, mentira);
});
