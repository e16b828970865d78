/*
 * Checks “lerPedido” against tables that pair a marked message with the order it must come to.
 * “marcados” turns the marks into acts without a trained model, and “ler” hands these to
 * “lerPedido” together with a shop and a situation: a cart, an open question, goods that were
 * shown, or something that went missing. “resumir” then flattens the result into one string that
 * can be compared. The situation is rebuilt for each call by reading the earlier messages first,
 * so no case depends on the one before it.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { lerExemplos } from '../../ferramentas/ensinar/exemplos.ts';
import { lerAtos } from '../lingua/leitura/atos.ts';
import { separarPalavras } from '../lingua/marcador/palavras.ts';
import { abrirPalavrasDaLoja } from '../lingua/marcador/palavrasDaLoja.ts';
import { lerRotulo } from '../lingua/marcador/rotulos.ts';
import { linhaDoCarrinho } from '../whatsapp/atendente/pratos.ts';
import { produtoDeProva } from './catalogoDeProva.ts';
import { lerPedido } from './lerPedido.ts';
import type { PedidoLido } from './pedidoLido.ts';
import type { BotCatalogItem } from './tipos.ts';

/** Messages as the examples mark them, so that nothing here depends on how well a model reads. */
const marcados = (marcado: string) => {
  // In these strings square brackets open an act, angle brackets mark a count or an amount, braces
  // mark what is named, and tildes mark a wish.
  const { exemplos, erros } = lerExemplos(`> ${marcado}`, 'teste');
  // A slip in the marks fails here, with the complaint of the parser, and not later as an order
  // that seems to be read wrongly.
  assert.deepEqual(erros, []);
  const [{ texto, rotulos } = { texto: '', rotulos: [] }] = exemplos;
  // “lerAtos” asks “marcar” for the labels. Here they are looked up instead of guessed, with full
  // certainty, an empty question before the message and no words of the shop.
  return lerAtos(texto, {
    marcar: (dito) =>
      separarPalavras(dito).map((palavra, i) => {
        // Labels and words are matched by their place alone, so both have to split the text alike.
        // A word beyond the last label gets an empty one.
        const rotulo = rotulos[i] ?? '';
        return { ...palavra, rotulo, ...lerRotulo(rotulo), certeza: 1 };
      }),
    pergunta: '',
    loja: abrirPalavrasDaLoja([]),
  });
};

/**
 * Names are parted at semicolons, with the blanks and line breaks around them, so a list may run
 * over several lines. “campos” goes to each product of the list. The id is made of the name, so a
 * name should stand once in a shop.
 */
const loja = (nomes: string, campos: Partial<BotCatalogItem> = {}) =>
  nomes.split(/\s*;\s*/).map((nome) => produtoDeProva({ nome, ...campos }));

/**
 * The names overlap: “Coxinha” is also the beginning of “Coxinha com Catupiry”, and three drinks
 * begin with Coca-Cola. One more product here can turn a sure match into a question, and so change
 * results in many tests below.
 */
const LANCHONETE = [
  ...loja('X-Bacon; X-Tudo; X-Salada; Batata Frita Pequena; Batata Frita Grande', { categoria: 'Lanches' }),
  ...loja('Pizza Grande Calabresa; Pizza Grande Quatro Queijos; Pizza Broto Calabresa', {
    categoria: 'Pizzas',
  }),
  ...loja('Pastel de Carne; Pastel de Queijo; Coxinha; Coxinha com Catupiry', { categoria: 'Salgados' }),
  ...loja('Coca-Cola Lata 350ml; Coca-Cola 2 Litros; Coca-Cola Zero Lata 350ml; Suco de Laranja 300ml'),
  ...loja('Adicional de Bacon; Borda de Catupiry', { categoria: 'Adicionais' }),
  ...loja('Pudim', { esgotado: true }),
  ...loja('Açaí no Copo', { com_escolha: true }),
];
/**
 * Names as a till abbreviates them, in capitals. The unit at the end, such as KG, UN, DUZIA, 200G
 * or MT, decides what a count comes to in the tests that sell from this list.
 */
const MERCADO = loja(
  `TOMATE KG; BATATA INGLESA KG; PAO FRANCES UN; OVOS BRANCOS DUZIA; MUSSARELA FATIADA 200G; LEITE INT ITALAC 1L;
  ARROZ TIO JOAO 5KG; ARROZ CAMIL 1KG; CERV SKOL LT 350ML; CERV HEINEKEN LN 330ML; CANETA BIC AZUL; CANETA BIC PRETA;
  REFRIG COCA COLA 2L; SABAO PO OMO 800G; NUGGETS 10UN; FIO FLEX 2,5MM MT; FIO FLEX 2,5MM RL 100M`,
);
/**
 * Everything here costs the default 10 except PAP HIG FOFO at 4, which is what gives “o mais
 * barato” its one answer.
 */
const OUTRAS = [
  ...loja(
    `NOVALGINA 1G C/10; NOVALGINA GTS 10ML; ROLO LA 23CM; PAPEL CREPOM; CANETA VERMELHA; MINI PASTEL; PASTEL DE CARNE;
    PASTEL DE QUEIJO; PORCAO FRITAS INTEIRA; PORCAO FRITAS MEIA; PAP HIG NEVE C/12; KIT REGULADOR E MANGUEIRA;
    REGULADOR DE GAS`,
  ),
  ...loja('PAP HIG FOFO C/4', { preco: 4 }),
];

/** The cart's lines: "2 X-Bacon, 1 Coxinha". */
const linhas = (escritas: string, aVenda: readonly BotCatalogItem[]) =>
  escritas.split(/, ?/).flatMap((escrita) => {
    // A count, one space and the name. A piece of another form, the empty string included, leaves
    // both undefined and yields no line.
    const [, quantidade, nome] = /^(\d+) (.+)$/.exec(escrita) ?? [];
    // The name must match the shop letter for letter. An unknown one drops out silently, and the
    // case then runs with a smaller cart. The list is split at commas, so a name such as
    // “Mangueira 1,20m” cannot be put in a cart this way.
    const produto = aVenda.find((um) => um.nome === nome);
    return produto
      ? linhaDoCarrinho({
          produto: produto.id,
          nome: produto.nome,
          preco: produto.preco,
          quantidade: Number(quantidade),
        })
      : [];
  });

/**
 * The order of the parts is fixed, whatever the order of the message: what enters, the lines of
 * the cart with their new count, questions, answered questions, and the other lists under their
 * own names. “1 X-Bacon, X-Tudo: 0” means that one X-Bacon comes in and the line of X-Tudo goes
 * down to nothing.
 */
function resumir(lido: PedidoLido): string {
  // The fields named with an underscore are left out of the string. A list that is added to
  // PedidoLido falls into “resto”, and shows up in the results as soon as it holds something.
  const {
    entram,
    mudam,
    duvidas,
    perguntados: _,
    respondidas,
    parecidos: _outros,
    falados: _ditos,
    faltaram: _faltas,
    ...resto
  } = lido;
  // The “é” shows that the question carries a guess: “3 coxnha? é Coxinha” wants a yes, while “2
  // cocas? … ou …” wants a choice. A guess may still have several options behind it.
  return [
    ...entram.map(({ quantidade, nome }) => `${quantidade} ${nome}`),
    ...mudam.map(({ linha, quantidade }) => `${linha.nome}: ${quantidade}`),
    ...duvidas.map(
      ({ quantidade, termo, palpite, opcoes }) =>
        `${quantidade} ${termo}? ${palpite ? 'é ' : ''}${opcoes.map(({ nome }) => nome).join(' ou ')}`,
    ),
    ...respondidas.map(({ termo }) => `(respondeu ${termo})`),
    ...Object.entries(resto).flatMap(([lista, quais]) => quais.map((qual) => `${lista}: ${qual}`)),
  ].join(', ');
}

/**
 * “carrinho” is written as plain lines, but “duvida”, “mostrou” and “faltou” are marked messages.
 * Each of them is read by “lerPedido” first, and what it leaves behind becomes the situation of
 * the message under test.
 */
const ler = (
  marcado: string,
  aVenda: readonly BotCatalogItem[],
  agora: { carrinho?: string; duvida?: string; mostrou?: string; faltou?: string } = {},
) => {
  const tinha = linhas(agora.carrinho ?? '', aVenda);
  // The empty situation. The calls below spread it and replace just the fields that they need.
  const semNada = { aVenda, carrinho: [], entraram: [], faltaram: [], mostrados: [], antes: [], duvidas: [] };
  /** What the message before has taken out, or not found. */
  const antes = lerPedido(agora.faltou ? marcados(agora.faltou) : [], { ...semNada, carrinho: tinha });
  // A line that the earlier message changed leaves the cart altogether, even if only its count was
  // changed. The comparison is by identity, so it needs “mudou.linha” to be the very object that
  // was handed in.
  const carrinho = tinha.filter((linha) => !antes.mudam.some((mudou) => mudou.linha === linha));
  // The last line of the cart counts as what has just come in, so the order of “carrinho” matters:
  // with “2 X-Tudo, 3 Coca-Cola Lata 350ml” a bare “mais uma” adds a Coca-Cola and no X-Tudo.
  return resumir(
    lerPedido(marcados(marcado), {
      ...semNada,
      carrinho,
      entraram: carrinho.slice(-1),
      faltaram: antes.faltaram,
      duvidas: agora.duvida ? lerPedido(marcados(agora.duvida), semNada).duvidas : [],
      mostrados: agora.mostrou
        ? lerPedido(marcados(agora.mostrou), semNada).perguntados.flatMap(({ dita, achados }) =>
            achados.map(({ id, nome, preco }) => ({ produto: id, nome, preco, dita })),
          )
        : [],
    }),
  );
};

// The 6 belongs to the bread and is not passed on, so ham and cheese come in once each. Behind
// “croissant de” the same two words are part of a name, and neither of the 200g goods enters.
it('“presunto e queijo” are two things where both are sold, unless they tell of what the last one is', () => {
  const padaria = loja('Pão Francês; Presunto 200g; Queijo 200g; Croissant de Presunto e Queijo; Croissant');
  for (const [marcado, lido] of [
    ['[quer] <6> {pães}, {presunto e queijo}', '6 Pão Francês, 1 Presunto 200g, 1 Queijo 200g'],
    ['[quer] <um> {croissant de presunto e queijo}', '1 Croissant de Presunto e Queijo'],
  ] as const)
    assert.equal(ler(marcado, padaria), lido, marcado);
  const salgados = loja('Pastel de Queijo e Goiabada; Pastel de Carne; Queijo 200g; Goiabada 300g');
  // Cheese and guava paste are sold by themselves here too. They still make one thing with the
  // “pastel” before them, because the shop has a pastel of just these two.
  assert.equal(ler('[quer] {pastel}, {queijo e goiabada}', salgados), '1 Pastel de Queijo e Goiabada');
});

it('a pizza of two halves is one thing, as the shop sells it and in her size', () => {
  const sabores = 'Pizza Grande Calabresa; Pizza Grande Atum; Pizza Média Calabresa; Pizza Média Atum';
  const pizzaria = loja(`${sabores}; Pizza Grande 2 Sabores; Pizza Média 2 Sabores`);
  // “média” is said in the first half only, and holds for the whole pizza.
  const metades = '[quer] <uma> {média meia calabresa} e {meia atum}';
  // The shop sells a pizza of two flavours, so that product enters and her flavours go along as a
  // note.
  assert.equal(
    ler(metades, pizzaria),
    '1 Pizza Média 2 Sabores, notas: Pizza Média 2 Sabores: média meia calabresa meia atum',
  );
  // Without such a product there is nothing to put into the cart. The words go to “combinar” as
  // she said them, and neither of the two whole pizzas is sold.
  assert.equal(ler(metades, loja(sabores)), 'combinar: uma média meia calabresa meia atum');
  // “Meia” is also a sock. Where the goods themselves begin with that word, two things come out
  // and not two halves of one.
  assert.equal(
    ler('[quer] <uma> {meia preta} e {meia branca}', loja('Meia Preta; Meia Branca')),
    '1 Meia Preta, 1 Meia Branca',
  );
});

// A product sold by the kilo has no half unit, so half a kilo counts as 1 and the weight goes into
// a note that the price must be settled. “de primeira” stands outside the braces and still picks
// 1A. Without it the question keeps the note under her own words, as no product is known yet.
it('what stands behind a name tells which one, and half a kilo of several is asked about', () => {
  const acougue = loja('CARNE MOIDA 1A KG; CARNE MOIDA 2A KG');
  const nota = '(acertar o valor)';
  for (const [marcado, lido] of [
    [
      '[quer] <meio quilo> de {carne moída} de primeira pro bebê',
      `1 CARNE MOIDA 1A KG, notas: CARNE MOIDA 1A KG: meio quilo ${nota}`,
    ],
    [
      '[quer] <meio quilo> de {carne moída}',
      `1 carne moída? CARNE MOIDA 1A KG ou CARNE MOIDA 2A KG, notas: carne moída: meio quilo ${nota}`,
    ],
  ] as const)
    assert.equal(ler(marcado, acougue), lido, marcado);
});

it('what comes on top of the dish before is sold where the shop sells it', () => {
  const marmitaria = loja('Marmita Grande; Ovo Frito; Pudim');
  const carrinho = '2 Marmita Grande';
  // “em cada” multiplies: two meals in the cart take two eggs.
  assert.equal(ler('[nota] com um ovo frito em cada', marmitaria, { carrinho }), '2 Ovo Frito');
  // Sauce is not for sale here. What comes on top is no order of its own, so it is not reported as
  // not found either.
  assert.equal(ler('[nota] com molho por cima', marmitaria, { carrinho }), '');
  // With an empty cart there is no dish for the egg to go on, and nothing is sold although the
  // shop has it.
  assert.equal(ler('[nota] com ovo frito em cima', marmitaria), '');
});

// Vases come in 30 and 50, but the plant is what she names and what came in last. It has no size,
// so the 50 remains a count, and fifty plants are asked about before they enter.
it('a number that is no size of what the cart holds is asked about', () => {
  const viveiro = loja('Vaso 30cm; Vaso 50cm; Costela de Adão');
  assert.equal(
    ler('[tira] a {planta} não cabe [entra] leva o {de 50}', viveiro, {
      carrinho: '1 Vaso 30cm, 1 Costela de Adão',
    }),
    '50 Costela de Adão? é Costela de Adão',
  );
});

// The shop has “sem Gás” and “Fundo”, the contraries of what is asked for, and near names must not
// be sold in their place. Cheese is neither in the name of the burger nor against it, so the
// burger enters with a note.
it('what may come with a thing is a note, and its contrary is another thing', () => {
  const casa = loja('Água sem Gás; Prato Fundo; Hambúrguer de Frango');
  for (const [marcado, lido] of [
    ['[quer] <uma> {água com gás}', 'naoAchei: água com gás'],
    ['[quer] <um> {prato raso}', 'naoAchei: prato raso'],
    [
      '[quer] <um> {hambúrguer com queijo}',
      '1 Hambúrguer de Frango, notas: Hambúrguer de Frango: com queijo',
    ],
  ] as const)
    assert.equal(ler(marcado, casa), lido, marcado);
});

// “de queijo” fits ESFIHA QUEIJO alone, since cheese comes second in CARNE COM QUEIJO. “de carne”
// fits two, so the 8 stay a question. The settled 4 are written first, though she said them last.
it('a filling behind another one is no part of what has the first in it', () => {
  const esfiharia = loja('ESFIHA CARNE; ESFIHA CARNE COM QUEIJO; ESFIHA QUEIJO');
  assert.equal(
    ler('[quer] <8> {de carne}, <4> {de queijo}', esfiharia),
    '4 ESFIHA QUEIJO, 8 de carne? ESFIHA CARNE ou ESFIHA CARNE COM QUEIJO',
  );
});

// The name before the first count is carried on to the second size: “2 M e 1 G” becomes two lines
// of the same shirt. In the other case the name comes first, and the 4 behind it counts gloves of
// size M.
it('letters behind a count are sizes, and no metres or grams', () => {
  const roupas = loja('CAMISETA BASICA M; CAMISETA BASICA G; LUVA LATEX M; LUVA LATEX G');
  for (const [marcado, lido] of [
    ['[quer] {camiseta} <2> {M} e <1> {G}', '2 CAMISETA BASICA M, 1 CAMISETA BASICA G'],
    ['[quer] {luva} <4> {M}', '4 LUVA LATEX M'],
  ] as const)
    assert.equal(ler(marcado, roupas), lido, marcado);
});

// “dela” points back to the cake that was asked about. The 3 slices are of that one, and not of
// the Bolo de Fubá that is sold by the slice as well.
it('a slice is another thing than the whole cake', () => {
  const doceria = loja('Torta de Limão Inteira; Torta de Limão Fatia; Bolo de Fubá Fatia');
  const mostrou = '[pergunta] quanto é a {torta de limão inteira}?';
  assert.equal(ler('[quer] me vê <3> {fatias} dela', doceria, { mostrou }), '3 Torta de Limão Fatia');
});

// The 4 counts, and “cem gramas” chooses 100g over 500g. “potinhos” is the name of nothing here,
// so its 3 goes to the yoghurt before it.
it('packets behind a thing count it, and their weight tells which one', () => {
  const mercearia = loja('Amendoim 100g; Amendoim 500g; Iogurte');
  assert.equal(ler('[quer] {amendoim}, <4> {pacotinhos de cem gramas}', mercearia), '4 Amendoim 100g');
  assert.equal(ler('[quer] {iogurte}, <3> {potinhos}', mercearia), '3 Iogurte');
});

// A dozen eggs is one OVOS DZ, neither twelve of them nor the pasta that has eggs in its name. “de
// 700” finds the açaí without its name. A box of clips is only guessed to be the pack of 100, as
// its name speaks of no box.
it('a size, a dozen and a box mean what the shop sells so', () => {
  for (const [nomes, marcado, lido] of [
    [
      'Açaí 500ml; Açaí 700ml; Paçoca; Banana; Suco 400ml; Água; Picolé; Granola; Tigela; Barca; Mel',
      '[quer] <um> {de 700} com {paçoca}',
      '1 Açaí 700ml, 1 Paçoca',
    ],
    ['MASSA C/OVOS 500G; OVOS DZ', '[quer] <uma dúzia> de {ovo}', '1 OVOS DZ'],
    [
      'Clipes 100 Unidades; Caneta',
      '[quer] <1> {caixa de clipes}',
      '1 caixa de clipes? é Clipes 100 Unidades',
    ],
    // Among nappies alone, "esparadrapo" would come near to one of them.
    [
      'FRALDA INF M C/40; FRALDA GERI G C/8; ESPARADR 2,5CM',
      '[quer] <3> {fralda geriátrica g} e <um> {esparadrapo}',
      '3 FRALDA GERI G C/8, 1 ESPARADR 2,5CM',
    ],
  ] as const)
    assert.equal(ler(marcado, loja(nomes)), lido, marcado);
});

// In the first case the list is said again after the bread is taken back, so 4 stays 4, and the
// bread, which is not sold here, goes unreported. In the last case nothing is taken back and
// “mais” adds: 2 and 2 make 4.
it('who takes one thing back and says the rest over again orders it once', () => {
  const padaria = loja('Leite 1L; Farinha 1kg; Sonho');
  for (const [marcado, lido] of [
    [
      '[quer] <quatro> {leites} e <um> {pão}. [conversa] pão eu faço. [quer] <quatro> {leites} e <uma> {farinha}',
      '4 Leite 1L, 1 Farinha 1kg',
    ],
    // It may have been said of how she wants it, so she is asked.
    [
      '[quer] <dois> {leites} e <um> {sonho}. [conversa] sonho engorda. [quer] <dois> {leites} e <uma> {farinha}',
      '2 Leite 1L, 1 Farinha 1kg, 1 sonho? é Sonho',
    ],
    [
      '[quer] <dois> {leites} e <um> {sonho}. [conversa] sonho é bom. [quer] mais <dois> {leites}',
      '4 Leite 1L, 1 Sonho',
    ],
  ] as const)
    assert.equal(ler(marcado, padaria), lido, marcado);
});

it('“muda pra 500” is the size of what comes in sizes, whatever else is in the cart', () => {
  const acai = loja('Açaí 500ml; Açaí 700ml; Paçoca');
  const carrinho = '1 Açaí 700ml, 1 Paçoca';
  // Paçoca is the last line and would be the one meant by a bare number. It has no sizes, so the
  // 500 goes to the açaí and replaces 700ml by 500ml, with the count of 1 kept.
  assert.equal(ler('[corrige] muda pra <500>', acai, { carrinho }), '1 Açaí 500ml, Açaí 700ml: 0');
});

it('an answer may name one that the question had no room for', () => {
  const esfihas = loja(
    'Esfiha de Carne; Esfiha de Queijo; Esfiha de Frango; Esfiha de Atum; Esfiha de Milho; Esfiha de Alho; Esfiha de Banana',
  );
  // Banana is the last of seven esfihas. One of meat and one of banana use up the 2 that were
  // open, so the question is answered and nothing is left to ask.
  assert.equal(
    ler('[quer] <uma> {de carne} e <uma> {de banana}', esfihas, { duvida: '[quer] <2> {esfihas}' }),
    '1 Esfiha de Carne, 1 Esfiha de Banana, (respondeu esfihas)',
  );
});

// Each group has a title, then messages as keys and readings as values, so a message can stand
// only once in its group. Counts must add up: of “4 pastéis, 3 de carne” three enter and the one
// left over is asked about, while “10 pastéis, 4 de carne e o resto de queijo” gives 4 and 6.
for (const [assunto, pedidos] of Object.entries({
  'what is sure enters, and only what she alone can tell is asked': {
    '[quer] <2> {x bacon} e <uma> {coca lata} ~bem gelada~':
      '2 X-Bacon, 1 Coca-Cola Lata 350ml, notas: Coca-Cola Lata 350ml: bem gelada',
    '[quer] <2> {cocas}': '2 cocas? Coca-Cola Lata 350ml ou Coca-Cola 2 Litros',
    '[quer] {coca zero}': '1 Coca-Cola Zero Lata 350ml',
    '[quer] <uma> {coxinha}': '1 Coxinha',
    '[quer] <3> {coxnha}': '3 coxnha? é Coxinha',
    '[quer] {batata}, a {grande}': '1 Batata Frita Grande',
  },
  'only people can tell': {
    '[quer] <uma> {pizza grande meia calabresa meia 4 queijos}':
      'combinar: uma pizza grande meia calabresa meia 4 queijos',
    '[quer] <20> {pastéis sortidos}': 'combinar: 20 pastéis sortidos',
    '[quer] o de sempre': 'combinar: o de sempre',
  },
  'nothing becomes something like it': {
    '[quer] <um> {suco de uva}': 'naoAchei: suco de uva',
    '[quer] {pudim} e {açaí no copo}': 'esgotados: Pudim, comEscolha: Açaí no Copo',
    '[quer] <2> {guaraná}, <1> {x tudo}': '1 X-Tudo, naoAchei: guaraná',
  },
  'what was named before says of what': {
    '[quer] <2> {pizzas}, <uma> {de calabresa grande} e <uma> {de 4 queijos}':
      '1 Pizza Grande Calabresa, 1 Pizza Grande Quatro Queijos',
    '[quer] <2> {cocas}, <uma> {lata} e <uma> {2 litros}': '1 Coca-Cola Lata 350ml, 1 Coca-Cola 2 Litros',
    '[quer] <uma> {coca lata} e <uma> {2 litros}': '1 Coca-Cola Lata 350ml, 1 Coca-Cola 2 Litros',
    '[quer] <10> {pastéis}, <metade> {carne} <metade> {queijo}': '5 Pastel de Carne, 5 Pastel de Queijo',
    '[quer] <10> {pastéis metade carne metade queijo}': '5 Pastel de Carne, 5 Pastel de Queijo',
    '[quer] <3> {coxinha com catupiry} e <2> {sem}': '3 Coxinha com Catupiry, 2 Coxinha',
    '[quer] <4> {pastéis}, <3> {de carne}':
      '3 Pastel de Carne, 1 pastéis? Pastel de Carne ou Pastel de Queijo',
    '[quer] {x tudo} e {x salada}, <2 de cada>': '2 X-Tudo, 2 X-Salada',
    '[quer] <um> {x tudo} e <4> {pastéis}, <2 de cada>': '1 X-Tudo, 2 Pastel de Carne, 2 Pastel de Queijo',
    '[quer] <8> {pastéis}, <4 de cada>: {carne} e {queijo}': '4 Pastel de Carne, 4 Pastel de Queijo',
    '[quer] <3> {x tudo} com {coca lata} <cada um>': '3 X-Tudo, 3 Coca-Cola Lata 350ml',
  },
  'what was counted is told in parts': {
    '[quer] <3> {x salada}, <um> puro, <um> ~com ovo~, <um> você escolhe':
      '3 X-Salada, notas: X-Salada: um puro, um com ovo, um você escolhe',
    '[quer] <10> {pastéis}, <4> {de carne} e o resto {de queijo}': '4 Pastel de Carne, 6 Pastel de Queijo',
    '[quer] <3> {coxinhas}, <uma> {com catupiry} e <2> {sem}': '1 Coxinha com Catupiry, 2 Coxinha',
    '[quer] <2> {coca 350}, <uma> ~normal~ e <uma> {zero}':
      '1 Coca-Cola Lata 350ml, 1 Coca-Cola Zero Lata 350ml, notas: Coca-Cola Lata 350ml: uma normal',
    '[quer] <3> {x salada}, <2> {x tudo}, <1> {x bacon}': '3 X-Salada, 2 X-Tudo, 1 X-Bacon',
    '[quer] <2> {lanches}: <um> {x tudo} <um> {x bacon}': '1 X-Tudo, 1 X-Bacon',
    '[quer] {café da manhã} pro escritório: <3> {coxinhas}, <2> {x tudo}': '3 Coxinha, 2 X-Tudo',
    '[quer] <um> {x tudo} e outro igual': '2 X-Tudo',
    '[quer] <2> {pastéis de queijo} e outro {de carne}': '2 Pastel de Queijo, 1 Pastel de Carne',
    '[quer] <5> {pastéis}, <3> {de carne} e os outros {de queijo}': '3 Pastel de Carne, 2 Pastel de Queijo',
    '[quer] <dois de cada um>: {x tudo} e {x bacon}': '2 X-Tudo, 2 X-Bacon',
  },
  'extras and wishes': {
    '[quer] <um> {x tudo} ~sem ovo~ e <um> {x tudo} ~completo~':
      '2 X-Tudo, notas: X-Tudo: 1 sem ovo, notas: X-Tudo: 1 completo',
    '[quer] <2> {coxinhas} ~com catupiry~': '2 Coxinha com Catupiry',
    '[quer] <uma> {pizza grande calabresa} com {borda}':
      '1 Pizza Grande Calabresa, notas: Pizza Grande Calabresa: com borda',
    '[quer] {x salada} ~com bacon~': '1 X-Salada, 1 Adicional de Bacon',
    '[quer] <2> {x salada}, <um> ~s/ tomate~ e outro ~com bacon~':
      '2 X-Salada, 1 Adicional de Bacon, notas: X-Salada: um sem tomate, outro com bacon',
    '[quer] {x salada} ~com bacon extra e sem tomate~':
      '1 X-Salada, 1 Adicional de Bacon, notas: X-Salada: sem tomate',
  },
  'what is inside a thing is changed there': {
    '[quer] <2> {coxinha com catupiry} [tira] mas tira o {catupiry}':
      '2 Coxinha com Catupiry, notas: Coxinha com Catupiry: sem catupiry',
    '[quer] <um> {x bacon} [corrige] a {coca} pode ser {zero}': '1 X-Bacon, notas: X-Bacon: coca zero',
  },
  'a name that was read as two, or two as one': {
    '[quer] {coca}{zero}': '1 Coca-Cola Zero Lata 350ml',
    '[quer] <2> {pastel de carne e de queijo}': '1 Pastel de Carne, 1 Pastel de Queijo',
    '[quer] <2> {x salada com coca zero}': '2 X-Salada, 1 Coca-Cola Zero Lata 350ml',
    '[quer] {coxinha com batata pequena}': '1 Coxinha, 1 Batata Frita Pequena',
    '[quer] <um> {x tudo} ~com coca zero~': '1 X-Tudo, 1 Coca-Cola Zero Lata 350ml',
    '[quer] <um> {x salada sem tomate} e <um> {x tudo}': '1 X-Salada, 1 X-Tudo, notas: X-Salada: sem tomate',
  },
  'a count for what she asks about, or speaks of': {
    '[pergunta] tem {coxinha}? [quer] se tiver quero <6>': '6 Coxinha',
    '[pergunta] tem {coxinha} e {x tudo}? [quer] manda <2 de cada>': '2 Coxinha, 2 X-Tudo',
    '[fala] o {x tudo} de ontem tava ótimo [quer] me vê <um>': '1 X-Tudo',
    '[fala] a {coxinha} de ontem tava ótima': '',
    '[fala] a {coxinha} de ontem tava crua [quer] <4>': '4 coxinha? é Coxinha',
  },
  'what tells how it is made is noted, whatever it was read as': {
    '[quer] {x tudo} bem passadinho e cortado': '1 X-Tudo, notas: X-Tudo: bem passadinho e cortado',
    '[quer] <um> {x tudo} ~só com carne~ e {farofa}': '1 X-Tudo, notas: X-Tudo: só com carne e farofa',
  },
  'changes of mind in one message': {
    '[quer] <3> {x tudo} [corrige] não, <4>': '4 X-Tudo',
    '[quer] <2> {x tudo} [corrige] digo, {x bacon}': '2 X-Bacon',
    '[quer] <1> {x tudo}, <1> {coxinha} [tira] não, sem a {coxinha}': '1 X-Tudo',
    '[quer] <2> {x tudo} [entra] melhor trocar por {x salada}': '2 X-Salada',
  },
})) {
  // One test for each group, so a failure in one does not keep the others from running. Inside a
  // group the first wrong reading ends the loop.
  it(`reads an order: ${assunto}`, () => {
    for (const [marcado, lido] of Object.entries(pedidos))
      assert.equal(ler(marcado, LANCHONETE), lido, marcado);
  });
}

// Amounts are turned into units of sale: 24 eggs are 2 dozens, 400g of a 200g pack are 2 packs,
// and 10 nuggets are the one pack of 10. An amount that does not come out even is asked about, as
// 300g, which is rounded up to 2.
it('counts as the shop sells: by the kilo, in packages, in boxes', () => {
  // The amount can also choose the product: 30 metres of wire are sold by the metre, but 100
  // metres are one roll. 5 kg of rice is the 5KG bag and not five bags of 1KG. What is far too
  // much, such as 300 cans or 150 metres, goes to “demais” with a note and does not enter.
  for (const [marcado, lido] of Object.entries({
    '[quer] <2 kg> de {tomate}, <1> de {batata}': '2 TOMATE KG, 1 BATATA INGLESA KG',
    '[quer] <4> {tomates}': '4 tomates? é TOMATE KG',
    '[quer] <meio quilo> de {tomate}': '1 TOMATE KG, notas: TOMATE KG: meio quilo (acertar o valor)',
    '[quer] <5 reais> de {pão}': 'combinar: 5 reais de pão',
    '[quer] <10> {pães}': '10 PAO FRANCES UN',
    '[quer] <400g> de {mussarela}': '2 MUSSARELA FATIADA 200G',
    '[quer] <300g> de {mussarela}': '2 mussarela? é MUSSARELA FATIADA 200G',
    '[quer] <6 litros> de {leite}': '6 LEITE INT ITALAC 1L',
    '[quer] <5 kg> de {arroz}': '1 ARROZ TIO JOAO 5KG',
    '[quer] <uma dúzia> de {ovos}': '1 OVOS BRANCOS DUZIA',
    '[quer] <3 kg> de {tomate} e <uma dúzia> de {ovos}': '3 TOMATE KG, 1 OVOS BRANCOS DUZIA',
    '[quer] <24> {ovos}': '2 OVOS BRANCOS DUZIA',
    '[quer] <10> {nuggets}': '1 NUGGETS 10UN',
    '[quer] <24> {skol}': '24 skol? é CERV SKOL LT 350ML',
    '[quer] <300> {skol}': 'demais: skol, notas: a combinar: 300 skol',
    '[quer] <30 metros> de {fio 2,5}': '30 FIO FLEX 2,5MM MT',
    '[quer] <100 metros> de {fio 2,5}': '1 FIO FLEX 2,5MM RL 100M',
    '[quer] <150 metros> de {fio 2,5}': 'demais: fio 2,5, notas: a combinar: 150 metros de fio 2,5',
    '[quer] {caixa de skol}': 'combinar: caixa de skol',
    '[quer] <5> {caneta azul} <5> {preta}': '5 CANETA BIC AZUL, 5 CANETA BIC PRETA',
  })) {
    assert.equal(ler(marcado, MERCADO), lido, marcado);
  }
});

// “gotas” must find GTS, and “comprimido” the pack written C/10. “vermelho” notes the colour of
// the paper and does not sell the CANETA VERMELHA. The kit already holds a regulator, so REGULADOR
// DE GAS stays out. “4 pastel” fits three products, and all three are offered.
it('tells apart what one word alone tells apart', () => {
  for (const [marcado, lido] of Object.entries({
    '[quer] {novalgina em gotas}': '1 NOVALGINA GTS 10ML',
    '[quer] <uma> {novalgina de comprimido}': '1 NOVALGINA 1G C/10',
    '[quer] <1> {rolo}': '1 ROLO LA 23CM',
    '[quer] <4> {papel crepom} (<2> {verde} <2> {vermelho})':
      '4 PAPEL CREPOM, notas: PAPEL CREPOM: 2 verde, 2 vermelho',
    '[quer] <4> {pastel}': '4 pastel? MINI PASTEL ou PASTEL DE CARNE ou PASTEL DE QUEIJO',
    '[quer] <uma> {fritas}': '1 fritas? PORCAO FRITAS INTEIRA ou PORCAO FRITAS MEIA',
    '[quer] {papel higiênico}, ~o mais barato~': '1 PAP HIG FOFO C/4',
    '[quer] {kit de mangueira} com {regulador}': '1 KIT REGULADOR E MANGUEIRA',
  })) {
    assert.equal(ler(marcado, OUTRAS), lido, marcado);
  }
});

// No product here is blue or black, so the last two are wishes. One and one make up the 2 of the
// “fio 2,5”, which stands just before them, and so they are noted there and not at the other three
// lines.
it('finds each wish among its notes, however long the order is', () => {
  const eletrica = loja(
    'Fio Flexível 2,5mm Rolo 100m; Fio Flexível 4mm Rolo 100m; Tomada Dupla 10A Branca; Interruptor Simples 10A Branco',
  );
  // The expected text is broken over two lines, and the replacement turns the break and its
  // indentation into one blank.
  assert.equal(
    ler(
      '[quer] <uma> {tomada dupla}, <um> {interruptor simples}, <um> {fio 4mm}, <2> {fio 2,5}, <um> {azul} e <um> {preto}',
      eletrica,
    ),
    `1 Tomada Dupla 10A Branca, 1 Interruptor Simples 10A Branco, 1 Fio Flexível 4mm Rolo 100m,
    2 Fio Flexível 2,5mm Rolo 100m, notas: Fio Flexível 2,5mm Rolo 100m: um azul, um preto`.replace(
      /\n */g,
      ' ',
    ),
  );
});

// Regulator and hose are marked as two things, yet they are one kit, and the hose that is sold
// alone does not come in besides. In “um kit 3 camisetas” the 3 is part of the name. Without the
// word “kit” the same words are goods of their own, with their own counts.
it('takes for one thing what the shop sells as one', () => {
  const lojinha = loja(
    'Kit Regulador e Mangueira; Mangueira 1,20m; Kit 3 Camisetas; Camiseta; BATATA DOCE KG; BATATA INGLESA KG',
  );
  for (const [marcado, lido] of Object.entries({
    '[quer] {kit regulador} e {mangueira}': '1 Kit Regulador e Mangueira',
    '[quer] <um> {kit} <3> {camisetas}': '1 Kit 3 Camisetas',
    '[quer] <3> {camisetas} e <uma> {mangueira}': '3 Camiseta, 1 Mangueira 1,20m',
    '[quer] <2> {batata doce kg}': '2 batata doce kg? é BATATA DOCE KG',
  }))
    assert.equal(ler(marcado, lojinha), lido, marcado);
});

it('takes no colour or size for the name of a thing: it tells which one, or is asked about', () => {
  const deposito = loja(
    'TINTA ACR BCO 18L; TINTA ACR BCO 3,6L; TORNEIRA PLAST BCA; ROLO LA 23CM; FEIJAO PRETO 1KG',
  );
  // With paint shown before, the words can choose among the paints: “branca” and “lata grande”
  // together leave the 18L. “duas brancas” fits both sizes, and the white tap is not offered.
  const mostrou = '[pergunta] tem {tinta}?';
  for (const [marcado, lido] of Object.entries({
    '[escolhe] {branca} mesmo, a {lata grande} [quer] e <um> {rolo}': '1 TINTA ACR BCO 18L, 1 ROLO LA 23CM',
    '[quer] <duas> {brancas}': '2 brancas? TINTA ACR BCO 18L ou TINTA ACR BCO 3,6L',
  }))
    assert.equal(ler(marcado, deposito, { mostrou }), lido, marcado);
  // With nothing shown, a colour alone sells nothing, not even where a single product has it: the
  // black beans come back as a guess. “branca” now offers the tap along with the two paints.
  for (const [marcado, lido] of Object.entries({
    '[quer] <uma> {preta}': '1 preta? é FEIJAO PRETO 1KG',
    '[quer] <uma> {branca}': '1 branca? é TINTA ACR BCO 18L ou TINTA ACR BCO 3,6L ou TORNEIRA PLAST BCA',
  }))
    assert.equal(ler(marcado, deposito), lido, marcado);
  const marmitaria = loja(
    'Marmita Pequena; Marmita Grande; Coca-Cola; Pudim; Suco; Farofa; Salada; Ovo Frito; Arroz; Guaraná; Bolo',
  );
  // Among eleven products only the meals have these two sizes, so the sizes suffice without the
  // name and no question is needed.
  assert.equal(
    ler('[quer] <2> {pequenas}, <2> {grandes}', marmitaria),
    '2 Marmita Pequena, 2 Marmita Grande',
  );
});

// A cone is filled, so its flavours become notes and no pot of Flocos is sold for them. While the
// kind of cone is still open, the note waits under her word “casquinhas”. Ice lollies are sold by
// flavour, so a missing flavour is reported as not found. Tuna fits one product of another kind,
// which is only asked about.
it('fills a dish with flavours, and sells nothing else that has them', () => {
  const sorveteria = loja(
    `Casquinha 1 Bola; Casquinha 2 Bolas; Pacote de Casquinha 10un; Sorvete Pote 1L Flocos; Sorvete Pote 1L Creme;
    Picolé de Coco; Picolé de Uva; Picolé de Limão; Beirute de Atum`,
  );
  for (const [marcado, lido] of Object.entries({
    '[quer] <2> {casquinha de uma bola}, <uma> {de flocos} e outra {de creme}':
      '2 Casquinha 1 Bola, notas: Casquinha 1 Bola: uma de flocos, outra de creme',
    '[quer] <2> {casquinhas}, <uma> {de flocos}':
      '2 casquinhas? Casquinha 1 Bola ou Casquinha 2 Bolas, notas: casquinhas: uma de flocos',
    '[quer] <2> {picolés}, <um> {de coco} e <um> {de flocos}':
      '1 Picolé de Coco, naoAchei: picolés de flocos',
    '[quer] <2> {picolés de uva} e <um> {de atum}': '2 Picolé de Uva, 1 de atum? é Beirute de Atum',
  }))
    assert.equal(ler(marcado, sorveteria), lido, marcado);
});

// An exchange passes the count on: 3 cans become 3 Zero, and the old line goes to 0. If a part is
// changed, the rest remains: one of 3 leaves 2. Half of 3 is no whole number, so that goes to
// “combinar”.
it('changes the cart', () => {
  // The two counts differ, so a result shows whose count was taken over. The Coca-Cola is last,
  // and so it is what “isso”, “dessa” and a bare “são 5” point to.
  const carrinho = '2 X-Tudo, 3 Coca-Cola Lata 350ml';
  // Kind goes before recency where one product replaces another: “troca por x salada” takes out
  // the 2 X-Tudo, though the Coca-Cola came in later. Naming exactly what the cart holds, “3 coca
  // lata”, changes nothing, while “mais” adds to it.
  for (const [marcado, lido] of Object.entries({
    '[tira] tira a {coca}': 'Coca-Cola Lata 350ml: 0',
    '[tira] tira <uma> {coca}': 'Coca-Cola Lata 350ml: 2',
    '[tira] tira isso': 'Coca-Cola Lata 350ml: 0',
    '[tira] não quero mais o {suco}': 'naoEstavam: suco',
    '[tira] troca a {coca} [entra] por {coca zero}': '3 Coca-Cola Zero Lata 350ml, Coca-Cola Lata 350ml: 0',
    '[entra] quero {coca zero} [tira] no lugar do {x tudo}': '2 Coca-Cola Zero Lata 350ml, X-Tudo: 0',
    '[corrige] na verdade são <5>': 'Coca-Cola Lata 350ml: 5',
    '[corrige] o {x tudo} são <4>': 'X-Tudo: 4',
    '[corrige] são <5> {latas}': 'Coca-Cola Lata 350ml: 5',
    '[quer] só <1> {x tudo} [corrige] na verdade': 'X-Tudo: 1',
    '[quer] mais <um> {x tudo} [corrige] na verdade': '1 X-Tudo',
    '[corrige] só o {x tudo}': 'Coca-Cola Lata 350ml: 0',
    '[corrige] a {coca} tá cara, deixa só o {x tudo}': 'Coca-Cola Lata 350ml: 0',
    '[tira] tira tudo menos o {x tudo}': 'Coca-Cola Lata 350ml: 0',
    '[tira] troca o {x tudo} [entra] pelo {x bacon} e a {coca} pela {de 2 litros}':
      '2 X-Bacon, 3 Coca-Cola 2 Litros, X-Tudo: 0, Coca-Cola Lata 350ml: 0',
    '[quer] quero {coca zero} [tira] em vez dessa': '3 Coca-Cola Zero Lata 350ml, Coca-Cola Lata 350ml: 0',
    '[quer] mais <uma>': '1 Coca-Cola Lata 350ml',
    '[quer] outra igual': '1 Coca-Cola Lata 350ml',
    '[quer] mais <duas> {cocas}': '2 Coca-Cola Lata 350ml',
    '[quer] <3> {coca lata}': '',
    '[tira] não, {coca} [quer] bota <5>': 'Coca-Cola Lata 350ml: 5',
    '[tira] troca a {coca} [entra] pela zero': '3 Coca-Cola Zero Lata 350ml, Coca-Cola Lata 350ml: 0',
    '[nao] não, [quer] {coca zero}': '3 Coca-Cola Zero Lata 350ml, Coca-Cola Lata 350ml: 0',
    '[corrige] a {coca} pode ser a {zero}': '3 Coca-Cola Zero Lata 350ml, Coca-Cola Lata 350ml: 0',
    '[corrige] faz <metade>': 'combinar: metade Coca-Cola Lata 350ml',
    '[corrige] <uma> das {cocas} é {zero}': '1 Coca-Cola Zero Lata 350ml, Coca-Cola Lata 350ml: 2',
    '[corrige] <duas> podem ser {zero}': '2 Coca-Cola Zero Lata 350ml, Coca-Cola Lata 350ml: 1',
    '[corrige] na verdade <1> {x bacon}, {x tudo} é muito': '1 X-Bacon, X-Tudo: 0',
    '[tira] muda a {coca} [entra] pra <5>': 'Coca-Cola Lata 350ml: 5',
    '[tira] troca [entra] por {x salada}': '2 X-Salada, X-Tudo: 0',
    '[quer] faz {de 2 litros}': '3 Coca-Cola 2 Litros, Coca-Cola Lata 350ml: 0',
    '[quer] e <uma> {de 2 litros}': '1 Coca-Cola 2 Litros',
    '[quer] <duas> delas {zero}': '2 Coca-Cola Zero Lata 350ml, Coca-Cola Lata 350ml: 1',
    '[corrige] só <1 de cada>': 'Coca-Cola Lata 350ml: 1',
  })) {
    assert.equal(ler(marcado, LANCHONETE, { carrinho }), lido, marcado);
  }
});

// The 2 X-Tudo have just come in. Naming them again beside X-Bacon shares the 2 out, so one
// X-Bacon enters and X-Tudo goes down to 1. With “mais”, or where X-Tudo is not named, the new
// things are added and the line stays at 2.
it('shares out anew what has just come in', () => {
  for (const [marcado, lido] of Object.entries({
    '[quer] <um> {x tudo} e <um> {x bacon}': '1 X-Bacon, X-Tudo: 1',
    '[quer] {x tudo} e {x bacon}': '1 X-Bacon, X-Tudo: 1',
    '[quer] {x salada} e {x bacon}': '1 X-Salada, 1 X-Bacon',
    '[quer] mais <um> {x tudo} e <um> {x bacon}': '1 X-Tudo, 1 X-Bacon',
  }))
    assert.equal(ler(marcado, LANCHONETE, { carrinho: '2 X-Tudo' }), lido, marcado);
});

it('puts things where something is missing, and takes nothing else away', () => {
  // The Coca-Cola is the line that goes missing in three of the cases. Its count of 1 is what the
  // juice takes over.
  const carrinho = '2 X-Tudo, 1 Coca-Cola Lata 350ml';
  // What is missing passes on its count: 3 sold-out puddings become 3 Coxinha. “deixa a coca”
  // brings back the can that was taken out. After a removal “e o x tudo” goes on removing, so here
  // an act of ordering empties a line.
  for (const [faltou, marcado, lido] of [
    ['[tira] tira a {coca}', '[entra] põe {suco de laranja} no lugar', '1 Suco de Laranja 300ml'],
    ['[quer] <3> {pudins}', '[entra] então manda {coxinha}', '3 Coxinha'],
    ['[tira] tira a {coca}', '[corrige] não, deixa a {coca}', '1 Coca-Cola Lata 350ml'],
    ['[tira] tira a {coca}', '[quer] e o {x tudo}', 'X-Tudo: 0'],
  ] as const)
    assert.equal(ler(marcado, LANCHONETE, { carrinho, faltou }), lido, marcado);
});

it('takes the answer to “qual?” in every form', () => {
  // The question offers the can first and the 2 litres second, with 2 pieces open. The cases below
  // rest on that order and that count.
  const duvida = '[quer] <2> {cocas}';
  // “1” is a place in the list and not a count, so both pieces become cans. “a zero” was not
  // offered and is accepted all the same. “nenhuma dessas” closes the question without ordering.
  // An order for something else enters, and the question stays open, which shows in the missing
  // “(respondeu cocas)”.
  for (const [marcado, lido] of Object.entries({
    '[escolhe] <1>': '2 Coca-Cola Lata 350ml, (respondeu cocas)',
    '[escolhe] a {segunda}': '2 Coca-Cola 2 Litros, (respondeu cocas)',
    '[escolhe] a {de 2 litros}': '2 Coca-Cola 2 Litros, (respondeu cocas)',
    '[escolhe] a {grande}': '2 Coca-Cola 2 Litros, (respondeu cocas)',
    '[escolhe] a {zero}': '2 Coca-Cola Zero Lata 350ml, (respondeu cocas)',
    '[escolhe] a {lata} não': '2 Coca-Cola 2 Litros, (respondeu cocas)',
    '[escolhe] sem ser {lata}': '2 Coca-Cola 2 Litros, (respondeu cocas)',
    '[escolhe] <todas> {de 2 litros}': '2 Coca-Cola 2 Litros, (respondeu cocas)',
    '[escolhe] <uma> {lata} e <uma> {de 2 litros}':
      '1 Coca-Cola Lata 350ml, 1 Coca-Cola 2 Litros, (respondeu cocas)',
    '[escolhe] <uma de cada>': '1 Coca-Cola Lata 350ml, 1 Coca-Cola 2 Litros, (respondeu cocas)',
    '[escolhe] {tanto faz}': '2 Coca-Cola Lata 350ml, (respondeu cocas)',
    '[quer] quero a {lata} e <um> {x tudo}': '2 Coca-Cola Lata 350ml, 1 X-Tudo, (respondeu cocas)',
    '[nao] nenhuma dessas': '(respondeu cocas)',
    '[quer] <um> {x tudo}': '1 X-Tudo',
  })) {
    assert.equal(ler(marcado, LANCHONETE, { duvida }), lido, marcado);
  }
  // The 20 are shared out: halves give 10 and 10, and so do two bare names. 5 of meat leave 15 for
  // “o resto”.
  for (const [marcado, lido] of Object.entries({
    '[escolhe] <metade> {carne} <metade> {queijo}':
      '10 Pastel de Carne, 10 Pastel de Queijo, (respondeu pastéis)',
    '[escolhe] {carne} e {queijo}': '10 Pastel de Carne, 10 Pastel de Queijo, (respondeu pastéis)',
    '[escolhe] <5> {de carne} e o resto {de queijo}':
      '5 Pastel de Carne, 15 Pastel de Queijo, (respondeu pastéis)',
  }))
    assert.equal(ler(marcado, LANCHONETE, { duvida: '[quer] <20> {pastéis}' }), lido, marcado);
  // Naming one pizza of the 2 leaves one open, and it is asked about again with the three options.
  // “só” lowers the order itself to one, so nothing is left to ask. “a menor” finds the Broto,
  // though its name holds no word for small.
  for (const [marcado, lido] of Object.entries({
    '[quer] <uma> {calabresa grande} e <um> {broto}':
      '1 Pizza Grande Calabresa, 1 Pizza Broto Calabresa, (respondeu pizzas)',
    '[escolhe] <uma> {de 4 queijos}':
      '1 Pizza Grande Quatro Queijos, 1 pizzas? Pizza Grande Calabresa ou Pizza Grande Quatro Queijos ou Pizza Broto Calabresa, (respondeu pizzas)',
    '[escolhe] só <uma> {de 4 queijos}': '1 Pizza Grande Quatro Queijos, (respondeu pizzas)',
    '[escolhe] a {menor}': '2 Pizza Broto Calabresa, (respondeu pizzas)',
  }))
    assert.equal(ler(marcado, LANCHONETE, { duvida: '[quer] <2> {pizzas}' }), lido, marcado);
  const pet = loja(
    'Ração Golden 1kg; Ração Golden 15kg; Ração Pedigree Carne; Sachê de Frango; Sachê de Carne',
  );
  // Two questions are open. Pedigree has meat in its name too, but the question was about Golden,
  // so the words answer the one about the sachets alone. The 4 said now replaces the single piece
  // of the question.
  assert.equal(
    ler('[escolhe] <4> {de carne}', pet, { duvida: '[quer] {ração golden} e {sachê}' }),
    '4 Sachê de Carne, (respondeu sachê)',
  );
  // A yes accepts the one guess and keeps the count of 3 from the question.
  assert.equal(
    ler('[sim] sim', LANCHONETE, { duvida: '[quer] <3> {coxnha}' }),
    '3 Coxinha, (respondeu coxnha)',
  );
});

// A yes to one thing orders one of it, but a yes to two kinds of Coca-Cola cannot choose, so it
// becomes a question. The 2 in “o 2” names the bottle of 2 litres and does not count: one enters.
it('takes what was shown', () => {
  for (const [mostrou, marcado, lido] of [
    ['[pergunta] tem {coxinha}?', '[quer] manda <2>', '2 Coxinha'],
    ['[pergunta] tem {coxinha}?', '[sim] sim', '1 Coxinha'],
    ['[pergunta] tem {coxinha}?', '[quer] quero', '1 Coxinha'],
    ['[pergunta] tem {coxinha}?', '[sim] pode [quer] separar <2>', '2 Coxinha'],
    ['[pergunta] tem {coca}?', '[quer] quero a {lata}', '1 Coca-Cola Lata 350ml'],
    ['[pergunta] tem {coca}?', '[quer] o {2}', '1 Coca-Cola 2 Litros'],
    ['[pergunta] tem {coca}?', '[sim] sim', '1 coca? Coca-Cola Lata 350ml ou Coca-Cola 2 Litros'],
  ] as const) {
    assert.equal(ler(marcado, LANCHONETE, { mostrou }), lido, `${mostrou} ${marcado}`);
  }
});

it('counts what she means, and not the name that stands nearest', () => {
  // These products cost the default 10, and the cases below use that: “10 a farofa?” wonders at
  // the price. “Meio Frango Assado” is there to be left alone when “meio” belongs to a weight.
  const grelha = [
    ...loja(
      'Costela Assada kg; Cupim Assado kg; Meio Frango Assado; Farofa; Guioza 6un; Camarão Empanado 10un',
    ),
    ...loja('Café Coado; Café Gelado; Café com Leite; Café em Grãos; Sundae de Morango; Sundae de Uva'),
  ];
  // A kilo and a half counts as 2 units, with a note that the price must be settled. “2 então, e
  // guioza 1” gives the 2 to what was shown and the 1 to what is named. Of “10 a farofa? só uma
  // guioza então” only the guioza enters. “ela” may mean what she has just asked about, but in “é
  // pra ela” it is a person and orders nothing.
  for (const [mostrou, marcado, lido] of [
    [
      '{costela}',
      '[quer] separa <um quilo e> {meio}',
      '2 Costela Assada kg, notas: Costela Assada kg: um quilo e meio (acertar o valor)',
    ],
    ['{farofa}', '[quer] <2> então, e {guioza} <1>', '2 Farofa, 1 Guioza 6un'],
    ['{camarão}', '[quer] a {guioza} então, <duas> {porções}', '2 Guioza 6un'],
    ['{sundae de morango}', '[quer] o {sundae} então', '1 Sundae de Morango'],
    ['{farofa}', '[quer] quero <uma> e a {guioza}', '1 Farofa, 1 Guioza 6un'],
    ['{sundae}', '[escolhe] <duas> {porções}', '2 sundae? Sundae de Morango ou Sundae de Uva'],
    ['{farofa} e {guioza}', '[quer] <3> do {primeiro} e <2> do {segundo}', '3 Farofa, 2 Guioza 6un'],
    [
      '{cupim}',
      '[quer] <1kg> dela e <500 g> de {costela}',
      '1 Cupim Assado kg, 1 Costela Assada kg, notas: Costela Assada kg: 500 g (acertar o valor)',
    ],
    ['{farofa}', '[quer] quero esse e <uma> {guioza}', '1 Farofa, 1 Guioza 6un'],
    ['{farofa}', '[quer] <10> a {farofa}? só <uma> {guioza} então', '1 Guioza 6un'],
    ['{farofa}', '[detalhe] vem com molho assado? [quer] me vê <uma>', '1 Farofa'],
    [
      '{sundae de uva}',
      '[pergunta] tem {farofa}? [quer] se tiver quero ela, o {café coado} e <2> {guiozas}',
      '1 Farofa, 1 Café Coado, 2 Guioza 6un',
    ],
    ['{sundae de uva}', '[pergunta] tem {farofa}? [quer] é pra ela, manda <2> {guiozas}', '2 Guioza 6un'],
  ] as const)
    assert.equal(ler(marcado, grelha, { mostrou: `[pergunta] tem ${mostrou}?` }), lido, marcado);
  // The 10 is the price of the Costela again, so the exchange carries over the count of 1 and not
  // 10. In the coffee cases the name is said once, and “gelado” or “com leite” is enough to find
  // the new one. 500 Farofa are too many: the line stays as it is and the number is left to be
  // settled.
  for (const [carrinho, marcado, lido] of [
    [
      '1 Costela Assada kg',
      '[corrige] eita, <10> a {costela}? [entra] troca por {cupim}',
      '1 Cupim Assado kg, Costela Assada kg: 0',
    ],
    [
      '1 Costela Assada kg',
      '[quer] eita, <10> a {costela}? troca por {cupim}',
      '1 Cupim Assado kg, Costela Assada kg: 0',
    ],
    [
      '1 Café Coado',
      '[entra] o {café} faz {gelado} [tira] em vez do {coado}',
      '1 Café Gelado, Café Coado: 0',
    ],
    [
      '1 Café Coado',
      '[entra] o {café} faz {com leite} [tira] em vez do {coado}',
      '1 Café com Leite, Café Coado: 0',
    ],
    ['1 Farofa', '[corrige] muda pra <500>', 'demais: Farofa, notas: a combinar: 500 Farofa'],
  ] as const)
    assert.equal(ler(marcado, grelha, { carrinho }), lido, marcado);
});

it('leaves as it was what is not said of the new one', () => {
  const sorvetes = loja(
    'Pote 1L Morango; Pote 1L Chocolate; Pote 2L Chocolate; Sundae de Chocolate; Calda de Chocolate',
  );
  // She changes the flavour and says nothing of the size, so the 1L pot is kept. The 2L pot, the
  // sundae and the syrup have chocolate as well and must not be taken.
  assert.equal(
    ler('[tira] troca o {de morango} [entra] por {chocolate}', sorvetes, { carrinho: '1 Pote 1L Morango' }),
    '1 Pote 1L Chocolate, Pote 1L Morango: 0',
  );
});

it('takes the name of a shelf for a title, where what it holds makes up the count', () => {
  // “Pizzas” stands in the name of a shelf and in no name of a product, so only the category can
  // explain the word.
  const pizzaria = [
    ...loja('Grande Calabresa; Grande Portuguesa; Grande Mussarela; Grande Marguerita; Broto Marguerita', {
      categoria: 'Pizzas grandes',
    }),
    ...loja('Coca-Cola 2L', { categoria: 'Bebidas' }),
  ];
  // One and one make up the 2, so “pizzas” was a title and leaves no trace. The counts agree in
  // the second case too, but “guaranás” names neither a shelf nor a product here, and it is
  // reported as not found.
  for (const [marcado, lido] of [
    [
      '[quer] <2> {pizzas}, <uma> {portuguesa} e <uma> {grande calabresa}',
      '1 Grande Portuguesa, 1 Grande Calabresa',
    ],
    [
      '[quer] <2> {guaranás}, <uma> {portuguesa} e <uma> {coca}',
      '1 Grande Portuguesa, 1 Coca-Cola 2L, naoAchei: guaranás',
    ],
  ] as const)
    assert.equal(ler(marcado, pizzaria, { mostrou: '[pergunta] tem {grande de calabresa}?' }), lido, marcado);
});

it('hears the price of what she has ordered in it, whatever she calls the thing', () => {
  const pizzaria = [...loja('Grande Calabresa', { preco: 54.9 }), ...loja('Broto Calabresa; Coca-Cola 2L')];
  // 54 is the price of 54.9 without its cents. It points to the pizza in the cart, orders no 54
  // pieces, and the exchange keeps the count of 1.
  assert.equal(
    ler('[corrige] <54> a {pizza}? [entra] muda pra {broto}', pizzaria, { carrinho: '1 Grande Calabresa' }),
    '1 Broto Calabresa, Grande Calabresa: 0',
  );
  // After “na verdade são” the same number is a count. The check asks only that the 54 is not
  // lost, and leaves open in what form it is told.
  assert.equal(
    ler('[corrige] na verdade são <54>', pizzaria, { carrinho: '1 Grande Calabresa' }).includes('54'),
    true,
  );
  // Here the price is repeated as a question, and the “quero” behind it orders one of what was
  // shown.
  assert.equal(
    ler('[quer] <54>? [quer] quero', pizzaria, { mostrou: '[pergunta] tem {grande calabresa}?' }),
    '1 Grande Calabresa',
  );
  // The Broto costs 10, so 2 cannot be its price. It becomes the new count of the line in the
  // cart, and the Coca-Cola gets a count of its own.
  assert.equal(
    ler('[quer] <2> e a {coca}', pizzaria, { carrinho: '1 Broto Calabresa' }),
    '1 Coca-Cola 2L, Broto Calabresa: 2',
  );
});

it('points at one of those that she was shown one after the other', () => {
  // The prices fall by one, 30, 29 and 28. Lírio is the cheapest of the shop but was not shown, so
  // “mais barato” has to mean Violeta.
  const flores = loja('Samambaia; Violeta; Lírio').map((um, i) => ({ ...um, preco: 30 - i }));
  const [samambaia, violeta] = flores.map(({ id, nome, preco }) => ({ produto: id, nome, preco }));
  // Tells the compiler that both exist, which taking them out of an array does not prove.
  assert.ok(samambaia && violeta);
  for (const [marcado, lido] of [
    ['[quer] quero a primeira', '1 Samambaia'],
    ['[quer] <2> do {mais barato}', '2 Violeta'],
    ['[quer] vai a {mais cara} então', '1 Samambaia'],
  ] as const) {
    // “ler” leaves “antes” empty, so these cases call “lerPedido” themselves.
    const contexto = { aVenda: flores, carrinho: [], entraram: [], faltaram: [], duvidas: [] };
    // Samambaia was shown in an earlier turn and Violeta in the latest. “a primeira” must reach
    // back to the earlier one, and the comparison of prices must look at both.
    const lidos = lerPedido(marcados(marcado), { ...contexto, mostrados: [violeta], antes: [samambaia] });
    assert.equal(resumir(lidos), lido, marcado);
  }
  const garrafas = loja('Garrafa Térmica 1L; Garrafa Térmica 1,8L; Copo 300ml');
  const mostrou = '[pergunta] tem {garrafa de 1,8}?';
  // Only the 1,8L bottle was shown. “menor” leads to the smaller one of the same kind, and not to
  // the 300ml glass, which is smaller still.
  assert.equal(ler('[quer] vou na menor então', garrafas, { mostrou }), '1 Garrafa Térmica 1L');
  // No name and no size is said, so what was shown is what she takes, once.
  assert.equal(ler('[quer] acho melhor levar', garrafas, { mostrou }), '1 Garrafa Térmica 1,8L');
});

it('takes a range for the thing that is made for it', () => {
  const antipulgas = loja('Simparic 5 a 10kg; Simparic 10 a 20kg');
  const mostrou = '[pergunta] tem {simparic}?';
  // Both numbers are ends of one range, so neither is a count: one piece enters, not five.
  assert.equal(ler('[escolhe] <5> a {10}', antipulgas, { mostrou }), '1 Simparic 5 a 10kg');
  // The 10 stands in both names. Only the two ends together tell which one is meant.
  assert.equal(ler('[escolhe] a {de 10} a <20>', antipulgas, { mostrou }), '1 Simparic 10 a 20kg');
});

it('fills a dish with what it is to hold alone', () => {
  const marmitaria = loja('Marmita G; Feijoada; Coca-Cola Lata');
  // The shop sells Feijoada by itself too, but “só com” says what the box is to hold, so it
  // becomes a note and no second line.
  assert.equal(
    ler('[quer] <uma> {marmita g} só com {feijoada}', marmitaria),
    '1 Marmita G, notas: Marmita G: só com feijoada',
  );
  // A can is nothing to fill the box with, so here “com” brings in a second product.
  assert.equal(ler('[quer] <uma> {marmita g} com {coca}', marmitaria), '1 Marmita G, 1 Coca-Cola Lata');
});

// Coxinha is the older line, X-Tudo the latest. “bota 4” sets the line, written “Coxinha: 4”,
// while “mais 4” and “e 4” come on top of the 3, written “4 Coxinha”. One of them without pepper
// is one of the 3, so only a note is made. One X-Tudo “normal” is a new one.
it('counts anew what she has had for a while, and only “mais” adds up', () => {
  for (const [marcado, lido] of Object.entries({
    '[quer] bota <4> {coxinhas} logo': 'Coxinha: 4',
    '[quer] mais <4> {coxinhas}': '4 Coxinha',
    '[quer] e <4> {coxinhas}': '4 Coxinha',
    '[quer] <uma> {coxinha} ~sem pimenta~': 'notas: Coxinha: 1 sem pimenta',
    '[quer] <1> {x tudo} ~normal~': '1 X-Tudo, notas: X-Tudo: normal',
  }))
    assert.equal(ler(marcado, LANCHONETE, { carrinho: '3 Coxinha, 1 X-Tudo' }), lido, marcado);
  // The can is named twice for two people, and “também” makes it two, all in one message with an
  // empty cart.
  assert.equal(
    ler('[quer] quero a {coca lata} pra mim, pro Pedro {coca lata} também', LANCHONETE),
    '2 Coca-Cola Lata 350ml',
  );
});

it('finds by a few words what stands somewhere in her cart, and what comes for it', () => {
  // Skol is sold as a can and as a box, notebooks with 1 and with 10 subjects. The count or the
  // kind of what is in the cart has to tell which of the two is meant.
  const deposito = loja(
    `Skol Lata 350ml; Caixa Skol Lata 12un; Caixa Brahma Lata 12un; Gelo 5kg; Caderno 1 Matéria; Caderno 10 Matérias;
    Coca-Cola 2L; Guaraná 2L; Costela Bovina kg; Cerveja Long Neck`,
  );
  // Kept apart from the shop above, so that the first table runs without the sold-out drink.
  const zero = loja('Coca-Cola Zero 2L', { esgotado: true });
  // The box of Brahma becomes the box of Skol and not the single can. “os 3” finds the notebooks
  // by their count, though the ice came in last, and “de 10” is the size of the new one. Of 4 Skol
  // one is exchanged and 3 stay. “2 gelo” sets the line, but “3 de costela” is an order of its
  // own.
  for (const [carrinho, marcado, lido] of [
    ['3 Caixa Brahma Lata 12un, 2 Gelo 5kg', '[corrige] opa, só <2> {caixas}', 'Caixa Brahma Lata 12un: 2'],
    [
      '1 Caixa Brahma Lata 12un, 2 Gelo 5kg',
      '[tira] troca a {brahma} [entra] por {skol}',
      '1 Caixa Skol Lata 12un, Caixa Brahma Lata 12un: 0',
    ],
    [
      '3 Caderno 1 Matéria, 2 Gelo 5kg',
      '[tira] troca os <3> [entra] por <um> {de 10}',
      '1 Caderno 10 Matérias, Caderno 1 Matéria: 0',
    ],
    ['1 Gelo 5kg', '[quer] <2> {gelo} e <4> {long neck}', '4 Cerveja Long Neck, Gelo 5kg: 2'],
    ['1 Gelo 5kg', '[quer] <3> de {costela}', '3 Costela Bovina kg'],
    [
      '1 Caderno 1 Matéria, 2 Gelo 5kg',
      '[entra] muda pro {de 10}',
      '1 Caderno 10 Matérias, Caderno 1 Matéria: 0',
    ],
    [
      '4 Skol Lata 350ml, 2 Gelo 5kg',
      '[corrige] muda <1> {skol} pra {guaraná}',
      '1 Guaraná 2L, Skol Lata 350ml: 3',
    ],
    ['3 Coca-Cola 2L, 2 Gelo 5kg', '[corrige] é {guaraná}, não coca', '3 Guaraná 2L, Coca-Cola 2L: 0'],
  ] as const)
    assert.equal(ler(marcado, deposito, { carrinho }), lido, marcado);
  // The Zero is sold out, so its 2 pieces are what is missing, and whatever takes its place
  // inherits that count. “normal” is then the Coca-Cola without Zero, whether or not she says its
  // name again.
  const faltou = '[quer] <2> {coca zero}';
  for (const marcado of ['[escolhe] pode ser a {normal}', '[quer] pode ser {coca normal}'])
    assert.equal(ler(marcado, [...deposito, ...zero], { faltou }), '2 Coca-Cola 2L', marcado);
  assert.equal(ler('[quer] manda {guaraná}', [...deposito, ...zero], { faltou }), '2 Guaraná 2L');
});

it('tells things that are of one kind from those that are said twice', () => {
  const marmitaria = loja(
    `Marmita Pequena; Marmita Média; Marmita Grande; Feijoada Completa; Tapioca com Queijo; Tapioca com Coco;
    Smash Duplo; Batata Frita; Coca-Cola 2L; Fardo Coca-Cola 2L 6un; Ovo Frito; Abará Completo; Abará sem Camarão;
    Pastel de Camarão; Tinta Branca 18L; Capa iPhone 13; Capa iPhone 15; Película iPhone 13; Película iPhone 15`,
  );
  // “a grande” is named a second time only to carry the wish, so the count stays 1. 1 and 2 make
  // up the 3, so “3 marmitas” was a title. No abará says that it has shrimps, so both are offered
  // with her wish noted, and the pastel with shrimps stays out. The egg on top is for sale and
  // enters.
  for (const [marcado, lido] of Object.entries({
    '[quer] <duas> {marmitas médias} e <uma> {grande}, a {grande} ~sem feijão~':
      '2 Marmita Média, 1 Marmita Grande, notas: Marmita Grande: sem feijão',
    '[quer] <3> {marmitas}: <1> {pequena} ~sem feijão~, <2> {grandes completas}':
      '1 Marmita Pequena, 2 Marmita Grande, notas: Marmita Pequena: sem feijão, notas: Marmita Grande: completa',
    '[quer] <um> {abará com camarão} e <uma> {coca}':
      '1 Coca-Cola 2L, 1 abará? Abará Completo ou Abará sem Camarão, notas: abará: com camarão',
    '[quer] <2> {latas de tinta branca de 18 litros}': '2 Tinta Branca 18L',
    '[quer] <uma> {marmita média} ~com ovo frito em cima~': '1 Marmita Média, 1 Ovo Frito',
    '[quer] <duas> {tapiocas com queijo}, <uma> {com coco}': '2 Tapioca com Queijo, 1 Tapioca com Coco',
    '[quer] quero a {marmita média}, meu marido quer a {marmita grande}': '1 Marmita Média, 1 Marmita Grande',
    '[quer] <2> {lanches smash duplo}, <1> {batata}, <1> {coca}':
      '2 Smash Duplo, 1 Batata Frita, 1 Coca-Cola 2L',
  }))
    assert.equal(ler(marcado, marmitaria), lido, marcado);
  // The pack is too much, so it goes to 0 and single bottles take its place. The 2 is said for the
  // bottles and is not the count of the pack.
  assert.equal(
    ler('[corrige] {fardo} é muito, deixa só <2> {cocas}', marmitaria, {
      carrinho: '1 Fardo Coca-Cola 2L 6un',
    }),
    '2 Coca-Cola 2L, Fardo Coca-Cola 2L 6un: 0',
  );
});

// “5kg” belongs to the rice before it, so the beans count 1. “4 queijos” is the name of one pizza.
// The 220 is the voltage of the shower she has just spoken of, and not the sandpaper 220. “todas
// com” gives every one of the 3 bowls its extras, so 3 of each enter.
it('gives each count to what it counts, however closely they stand', () => {
  const variada = loja(
    `ARROZ TIO JOAO 5KG; ARROZ CAMIL 1KG; FEIJAO PRETO 1KG; Pizza Quatro Queijos; Pizza Portuguesa; Feijoada; Farofa;
    Chuveiro 127V; Chuveiro 220V; Lixa 220; Tigela de Açaí; Temaki de Salmão; Temaki de Salmão com Cream Cheese`,
  );
  const extras = loja('Granola Adicional; Leite em Pó Adicional');
  for (const [marcado, lido] of Object.entries({
    '[quer] {arroz} <5kg> {feijao preto}': '1 ARROZ TIO JOAO 5KG, 1 FEIJAO PRETO 1KG',
    '[quer] <4> {queijos} e {portuguesa}': '1 Pizza Quatro Queijos, 1 Pizza Portuguesa',
    '[pergunta] tem {feijoada}? [quer] manda <duas>, com {farofa}': '2 Feijoada, 1 Farofa',
    '[conversa] queimou o chuveiro. [quer] me separa <um> {220}': '1 Chuveiro 220V',
    '[quer] <3> {tigelas}, todas com {granola} e {leite em pó}':
      '3 Tigela de Açaí, 3 Granola Adicional, 3 Leite em Pó Adicional',
  }))
    assert.equal(ler(marcado, [...variada, ...extras]), lido, marcado);
  // The 3 in the cart are divided: 2 stay as they are, and the one that is to be plain becomes a
  // product of its own. The sister only explains, so “deixa só um” sets the line to 1. “sem arroz”
  // fits no other product and is noted.
  const carrinho = '3 Temaki de Salmão com Cream Cheese';
  for (const [marcado, lido] of Object.entries({
    '[corrige] <2> {com cream cheese} e <1> só {de salmão}':
      '1 Temaki de Salmão, Temaki de Salmão com Cream Cheese: 2',
    '[fala] minha irmã não come {temaki}, [quer] deixa só <um>': 'Temaki de Salmão com Cream Cheese: 1',
    '[corrige] é {sem arroz}': 'notas: Temaki de Salmão com Cream Cheese: sem arroz',
  }))
    assert.equal(ler(marcado, variada, { carrinho }), lido, marcado);
});

it('sells what goes on top, and leaves what she says to leave', () => {
  // The dishes cost 30 and the things that go with them 3.
  const acai = [
    ...loja('Açaí 500ml; Pizza Chocolate; Pizza Mussarela; Gás P13; Mangueira de Gás; Jantinha', {
      preco: 30,
    }),
    ...loja('Leite Condensado; Ovo Frito; Espeto de Carne', { preco: 3 }),
  ];
  // Two açaís take two portions of condensed milk, as it is sold here by itself. The skewer is
  // sold by itself as well, but with the Jantinha it stays a note. “deixa o gás” orders no gas,
  // and the hose enters although it has the gas in its name.
  for (const [marcado, lido] of Object.entries({
    '[quer] <2> {açaí} ~com leite condensado~': '2 Açaí 500ml, 2 Leite Condensado',
    '[quer] <1> {jantinha} ~com espeto de carne~': '1 Jantinha, notas: Jantinha: com espeto de carne',
    '[quer] deixa o {gás}, vê <uma> {mangueira}': '1 Mangueira de Gás',
  }))
    assert.equal(ler(marcado, acai), lido, marcado);
  // Here “deixa” means to leave out. Mussarela is the salty one that remains, and as its count
  // does not change, the result does not mention it.
  assert.equal(
    ler('[corrige] a {de chocolate} deixa, só a {salgada}', acai, {
      carrinho: '1 Pizza Chocolate, 1 Pizza Mussarela',
    }),
    'Pizza Chocolate: 0',
  );
});

it('takes out of the cart only what was surely said to go', () => {
  const sorveteria = [
    ...loja(
      'Pote 2L Chocolate; Calda de Chocolate; Casquinha; Barca de Açaí; Picolé de Morango; Milkshake de Morango',
    ),
    ...loja('Adicional Morango; Adicional Paçoca; Adicional Kiwi', { categoria: 'Adicionais' }),
  ];
  // “melhor 8 casquinhas” corrects one line and removes nothing else. “deixa só o morango” speaks
  // of the extras: Paçoca goes, but the Barca stays. Kiwi was never in the cart, and that is told.
  // The 3 people are no count. “só queria … mais crocante” is a wish, while the bare “só a
  // casquinha” takes out the syrup.
  for (const [carrinho, marcado, lido] of [
    [
      '1 Pote 2L Chocolate, 1 Calda de Chocolate, 6 Casquinha',
      '[corrige] não, melhor <8> {casquinhas}',
      'Casquinha: 8',
    ],
    [
      '1 Barca de Açaí, 1 Adicional Morango',
      '[tira] sem {kiwi} então, [corrige] deixa só o {morango}',
      'naoEstavam: kiwi',
    ],
    [
      '1 Barca de Açaí, 1 Adicional Morango, 1 Adicional Paçoca',
      '[corrige] deixa só o {morango}',
      'Adicional Paçoca: 0',
    ],
    ['2 Casquinha', '[corrige] a {casquinha} é pra <3> pessoas', ''],
    [
      '1 Calda de Chocolate, 1 Casquinha',
      '[quer] só queria a {casquinha} ~mais crocante~',
      'notas: Casquinha: mais crocante',
    ],
    ['1 Calda de Chocolate, 1 Casquinha', '[quer] só a {casquinha}', 'Calda de Chocolate: 0'],
    [
      '6 Casquinha, 2 Picolé de Morango',
      '[corrige] faz <10> {casquinhas} e deixa os {picolés} pra lá',
      'Casquinha: 10, Picolé de Morango: 0',
    ],
  ] as const)
    assert.equal(ler(marcado, sorveteria, { carrinho }), lido, marcado);
  // The milkshake is named only to say how it is to be made, so it is asked about and the wish is
  // kept with it. “é um só” belongs to the milkshake, and the 3 ice lollies are not reduced.
  assert.equal(
    ler(
      '[quer] <3> {picolés de morango}, e no {milkshake de morango} bota ~sem chantilly~, [corrige] é <um> só',
      sorveteria,
    ),
    '3 Picolé de Morango, 1 milkshake de morango? é Milkshake de Morango, notas: Milkshake de Morango: sem chantilly',
  );
});

it('counts what stands before a count where a measure or a mixture stands between them', () => {
  const churrascaria = loja(
    'Costela Assada 500g; Polenta Frita; Salada Verde; Espeto de Carne; Espeto de Frango',
  );
  // 500g is the size of the Costela, so the count may follow behind it: “500g, duas” gives 2. In
  // the second case a name follows the 2, so it counts the polenta and the Costela stays at 1.
  for (const [marcado, lido] of Object.entries({
    '[quer] {Costela} <500g>, <duas>. {Polenta frita}, <uma>. {Salada verde}, <uma>.':
      '2 Costela Assada 500g, 1 Polenta Frita, 1 Salada Verde',
    '[quer] {costela} <500g>, <2> {polentas}': '1 Costela Assada 500g, 2 Polenta Frita',
  }))
    assert.equal(ler(marcado, churrascaria), lido, marcado);
  // Two kinds of skewer could make up the mixture, and how many of each is not said. The 10 are
  // left to be settled and are not divided into halves.
  assert.equal(
    ler('[quer] <10> {espetos} ~sortidos~', churrascaria),
    'combinar: 10 espetos, notas: espetos: sortidos',
  );
});

it('counts pieces, and no packages, where what was asked about is sold in both', () => {
  const adega = loja('Heineken Long Neck; Heineken 6 un; Brahma Lata 350ml; Pack Brahma 12 Latas');
  // The number in the question counted pieces. 6 Heineken as the pack of 6 are 1 pack, and 8
  // Brahma are covered by 1 pack of 12. When single bottles are chosen, the 6 stays. 2 Heineken
  // with the pack chosen are read as 2 packs.
  for (const [duvida, marcado, lido] of [
    ['[quer] <6> {heineken}', '[escolhe] {2}', '1 Heineken 6 un, (respondeu heineken)'],
    ['[quer] <8> {brahma}', '[escolhe] o {pack}', '1 Pack Brahma 12 Latas, (respondeu brahma)'],
    ['[quer] <6> {heineken}', '[escolhe] {1}', '6 Heineken Long Neck, (respondeu heineken)'],
    ['[quer] <2> {heineken}', '[escolhe] {2}', '2 Heineken 6 un, (respondeu heineken)'],
  ] as const)
    assert.equal(ler(marcado, adega, { duvida }), lido, `${duvida}, ${marcado}`);
});

it('makes another one of what she has, also where something else is called so', () => {
  const marmitaria = loja(
    'Marmita Grande Frango; Marmita Pequena Frango; Marmita Pequena Carne; Sonho de Creme; Sonho de Doce de Leite; Bolo',
  );
  // Two kinds of the same sweet and a cake behind them: the cake came in last and has to stay
  // untouched in the three cases that use this cart.
  const sonhos = '2 Sonho de Creme, 2 Sonho de Doce de Leite, 1 Bolo';
  // A small meal with meat is there already, but the one with chicken is what changes. Of the
  // sweets 2 and 2 make 4. This is written as a new count of 4 where she speaks of all of them,
  // and as 2 that enter where one kind is exchanged for the other.
  for (const [carrinho, marcado, lido] of [
    [
      '1 Marmita Grande Frango, 1 Marmita Pequena Carne',
      '[corrige] a {de frango} pode ser {pequena} também',
      '1 Marmita Pequena Frango, Marmita Grande Frango: 0',
    ],
    [sonhos, '[quer] todos os {sonhos de doce de leite}', 'Sonho de Creme: 0, Sonho de Doce de Leite: 4'],
    [
      sonhos,
      '[tira] muda os {de creme} [entra] pra {doce de leite}',
      '2 Sonho de Doce de Leite, Sonho de Creme: 0',
    ],
    [
      sonhos,
      '[fala] o {de creme} não, [corrige] são <4> {de doce de leite}',
      'Sonho de Creme: 0, Sonho de Doce de Leite: 4',
    ],
  ] as const)
    assert.equal(ler(marcado, marmitaria, { carrinho }), lido, marcado);
});

it('takes a size for no count, and one that is named again for no second one', () => {
  const ferragem = loja(
    'Bucha 6mm com 50; Bucha 8mm com 50; Broca 6mm; Broca 8mm; Vela de Número; Bolo Simples; Café',
  );
  // The 8 is the size of the bushes and does not order eight. Two digits want two candles, with
  // the digits noted. Coffee to drink with the cake is not ordered, nor is the coffee that she has
  // at home. “dos” carries no mark and still counts as two.
  for (const [marcado, lido] of [
    ['[quer] {bucha} <8> e a {broca 6}', '1 Bucha 8mm com 50, 1 Broca 6mm'],
    ['[quer] {vela de número}, o {4} e o {0}', '2 Vela de Número, notas: Vela de Número: 4, 0'],
    ['[quer] <um> {bolo simples}, de tomar com {café}', '1 Bolo Simples'],
    ['[quer] <1> {café} [tira] não, [conversa] tenho aqui [quer] <um> {bolo simples}', '1 Bolo Simples'],
    ['[cumprimenta] hola, [quer] quiero dos {bolo simples}', '2 Bolo Simples'],
  ] as const)
    assert.equal(ler(marcado, ferragem), lido, marcado);
  // The second coffee is for somebody else, so it is another one.
  assert.equal(ler('[quer] {café}, e pro Pedrinho {café} também', ferragem), '2 Café');
  // The drill bit is in the cart already, and here “também” only confirms it. The empty string
  // means that nothing changes.
  assert.equal(ler('[quer] {broca de 8} também', ferragem, { carrinho: '1 Broca 8mm' }), '');
});

it('sells the empty bottle with the full one to whoever has none', () => {
  const deposito = loja(
    'Gás P13; Botijão Vazio P13; Água 20L Santa Clara; Garrafão Vazio 20L; Mangueira de Gás',
  );
  // “com o casco” asks for the empty bottle too, so both enter. Saying that she has no bottle is
  // no order yet: the empties are offered in the count of the water. Saying that she has them
  // sells none, though the words fit a product.
  for (const [marcado, lido] of [
    ['[quer] <um> {gás p13} ~completo com o casco~', '1 Gás P13, 1 Botijão Vazio P13'],
    [
      '[quer] <2> {águas de 20} [conversa] mas não tenho garrafão',
      '2 Água 20L Santa Clara, 2 garrafão vazio 20l? é Garrafão Vazio 20L',
    ],
    ['[quer] <2> {águas de 20} [fala] tenho os {garrafões vazios}', '2 Água 20L Santa Clara'],
  ] as const)
    assert.equal(ler(marcado, deposito), lido, marcado);
  const carrinho = '2 Água 20L Santa Clara';
  // The empties take their count from the 2 of water in the cart.
  assert.equal(ler('[conversa] isso, com o garrafão', deposito, { carrinho }), '2 Garrafão Vazio 20L');
  const comVazio = `${carrinho}, 2 Garrafão Vazio 20L`;
  // The same sentence adds nothing once the cart holds the empties, so a confirmation does not
  // sell them twice.
  assert.equal(ler('[conversa] isso, com o garrafão', deposito, { carrinho: comVazio }), '');
});

it('takes the same once more, twice, or with a wish of its own', () => {
  const lanchonete = loja('X-Tudo; Açaí 500ml; Açaí 300ml; Nutella; Ovos Dúzia; Mandioca 1kg');
  // Doubling is told as what comes in besides: 2 X-Tudo and 1 Nutella again, not the totals 4 and
  // 2. “diminui 2” takes 2 from 5 and leaves 3, while “diminui pra 2” sets the line to 2. “uma
  // dúzia igual” is one more Ovos Dúzia, neither twelve of them nor more Mandioca.
  for (const [carrinho, marcado, lido] of [
    ['1 X-Tudo', '[nota] outro igual só que sem ovo', '1 X-Tudo, notas: X-Tudo: 1 sem ovo'],
    ['1 Açaí 500ml', '[quer] {outro} igual mas {300}', '1 Açaí 300ml'],
    ['2 X-Tudo, 1 Nutella', '[quer] tudo em dobro', '2 X-Tudo, 1 Nutella'],
    ['2 X-Tudo, 3 Nutella', '[corrige] dobra o {x tudo}', '2 X-Tudo'],
    ['2 Mandioca 1kg, 1 Ovos Dúzia', '[quer] mais <uma dúzia> igual', '1 Ovos Dúzia'],
    ['5 X-Tudo', '[corrige] diminui <2>', 'X-Tudo: 3'],
    ['5 X-Tudo', '[corrige] diminui pra <2>', 'X-Tudo: 2'],
    ['5 X-Tudo', '[corrige] aumenta <um> {x tudo}', '1 X-Tudo'],
  ] as const)
    assert.equal(ler(marcado, lanchonete, { carrinho }), lido, marcado);
});

it('changes one of several and leaves the others', () => {
  const mercado = loja(
    `Disjuntor 20A; Disjuntor 32A; Coca-Cola Lata; Coca-Cola Zero Lata; Sachê Peixe; Sachê Frango; Pizza Grande;
    Pizza Pequena; Absorvente com Abas; Absorvente sem Abas; Lâmpada 9W; Lâmpada 15W`,
  );
  // The new line gets what the old one loses: one of 3 gives 1 and 2, half of 6 gives 3 and 3.
  // “troca pra 15” means the watts, so the count of 2 stays. “menos a pizza” alone takes the pizza
  // out, but behind “tira tudo” it is the one thing that is kept.
  for (const [carrinho, marcado, lido] of [
    ['3 Disjuntor 20A', '[corrige] um deles tem que ser {de 32}', '1 Disjuntor 32A, Disjuntor 20A: 2'],
    ['3 Coca-Cola Lata', '[corrige] das {cocas} <uma> é {zero}', '1 Coca-Cola Zero Lata, Coca-Cola Lata: 2'],
    ['6 Sachê Peixe', '[corrige] dos {sachês} faz <metade> {frango}', '3 Sachê Frango, Sachê Peixe: 3'],
    [
      '2 Pizza Grande',
      '[corrige] faz só <uma> {grande}, a outra pode ser {pequena}',
      '1 Pizza Pequena, Pizza Grande: 1',
    ],
    [
      '4 Absorvente com Abas',
      '[nota] um deles pode ser sem',
      '1 Absorvente sem Abas, Absorvente com Abas: 3',
    ],
    ['2 Lâmpada 9W', '[corrige] troca pra <15>', '2 Lâmpada 15W, Lâmpada 9W: 0'],
    ['1 Lâmpada 9W, 1 Pizza Grande', '[tira] menos a {pizza}', 'Pizza Grande: 0'],
    ['1 Lâmpada 9W, 1 Pizza Grande', '[tira] tira tudo menos a {pizza}', 'Lâmpada 9W: 0'],
  ] as const)
    assert.equal(ler(marcado, mercado, { carrinho }), lido, marcado);
  // Within one message there is no line to change yet, so the counts come out shared already: 3
  // cans with one Zero are 2 and 1. “tudo sachê peixe” gathers 3 and 2 into 5. The pizza that was
  // already bought is dropped without a trace.
  for (const [marcado, lido] of [
    ['[quer] <3> {cocas lata}, ~uma delas zero~', '2 Coca-Cola Lata, 1 Coca-Cola Zero Lata'],
    ['[quer] <3> {cocas lata} e <2> {sachês peixe} [corrige] ou melhor, tudo {sachê peixe}', '5 Sachê Peixe'],
    [
      '[quer] <uma> {lâmpada 9w} e <uma> {pizza grande} [corrige] não, espera, a {pizza} [conversa] ele já comprou',
      '1 Lâmpada 9W',
    ],
  ] as const)
    assert.equal(ler(marcado, mercado), lido, marcado);
});

it('knows a whole name by itself, whatever is said around it', () => {
  const padaria = loja(
    'Café Expresso; Café com Leite; Cento de Quibe; Meio Cento de Quibe; Cento de Coxinha; Pizza Cartola Média; Gás P13',
  );
  // “com leite” is part of the name, and “grande” fits no coffee, so it is noted. 50 Quibes are
  // one half hundred, while “cento de quibe” must not end at “Meio Cento de Quibe”. Where only two
  // words of a long name fit a product, it is asked about.
  for (const [marcado, lido] of [
    ['[quer] <um> {café com leite grande}', '1 Café com Leite, notas: Café com Leite: grande'],
    ['[quer] {cento de quibe}', '1 Cento de Quibe'],
    ['[quer] <50> {quibes}', '1 Meio Cento de Quibe'],
    [
      '[quer] <uma> {média doce de banana a cartola}',
      '1 média doce de banana a cartola? é Pizza Cartola Média',
    ],
  ] as const)
    assert.equal(ler(marcado, padaria), lido, marcado);
  // The words name nothing that is for sale, so they are kept as a wish for the gas in the cart,
  // and no second one enters.
  assert.equal(
    ler('[escolhe] o {normal de cozinha}', padaria, { carrinho: '1 Gás P13' }),
    'notas: Gás P13: normal de cozinha',
  );
});

it('counts what comes by the roll, by halves and by the dozen', () => {
  const armarinho = loja(
    `Elástico 1cm; Zíper 20cm Preto; Zíper 20cm Branco; Água sem Gás 500ml; Água sem Gás 1,5L; Dúzia de Laranja;
    Suco de Laranja 1L; Pneu Aro 26; Câmara de Ar Aro 26`,
  );
  // The half in “litro e meio” belongs to the size, so 1,5L is found and the bottle counts 1. 4
  // zips in halves are 2 black and 2 white. Two dozens are 2 of a product that is itself a dozen.
  // The 2 sets count both the tyre and its tube.
  for (const [marcado, lido] of [
    ['[quer] só o {elástico}, <2> {rolinhos}', '2 Elástico 1cm'],
    ['[quer] <4> {zíper 20} ~cm metade preto metade branco~', '2 Zíper 20cm Preto, 2 Zíper 20cm Branco'],
    ['[quer] <uma> {água de litro} e <meio>', '1 Água sem Gás 1,5L'],
    ['[quer] <duas dúzias> de {laranja}', '2 Dúzia de Laranja'],
    ['[quer] {pneu aro 26} com {câmara}, <dois> {jogos}', '2 Pneu Aro 26, 2 Câmara de Ar Aro 26'],
  ] as const)
    assert.equal(ler(marcado, armarinho), lido, marcado);
});

it('counts what she has spoken of, and no other thing', () => {
  const mercado = loja('Vela de Cera; Doce em Calda; Charque; Peixe Dourada; Corda 4mm; Corda 8mm');
  // “troca por 2” names no other product, so it is a new count for the candles. The Charque is
  // what she has just spoken of, so it goes down to 1, though the candles came in last. “fininha”
  // is the 4mm rope beside the one of 8mm, and “mais” adds one of it.
  for (const [carrinho, marcado, lido] of [
    [
      '3 Vela de Cera',
      '[entra] troca por <2> e bota <um> {doce em calda}',
      '1 Doce em Calda, Vela de Cera: 2',
    ],
    ['2 Charque, 2 Vela de Cera', '[fala] minha irmã não come {charque}, [quer] deixa só <um>', 'Charque: 1'],
    ['1 Corda 4mm, 1 Corda 8mm', '[quer] mais <uma> da {fininha}', '1 Corda 4mm'],
  ] as const)
    assert.equal(ler(marcado, mercado, { carrinho }), lido, marcado);
});

it('asks about full bottles, unless she has said that she has no empty ones', () => {
  const deposito = loja('Água 20L Serra Azul; Galão Vazio 20L; Gás P13; Botijão Vazio P13');
  // The word stands in the name of the empty bottle alone, yet the water is what is sold.
  assert.equal(ler('[quer] <dois> {galão de 20}', deposito), '2 Água 20L Serra Azul');
  // Once she has said that she has no empty one, the same word means the empty one, and both of
  // the 2 are sold as such.
  assert.equal(
    ler('[fala] não tenho {galão vazio}, [quer] então preciso de <2> {galão} também', deposito),
    '2 Galão Vazio 20L',
  );
});

it('sells hundreds, and the bottles that every kitchen has', () => {
  const festa = loja(
    'Coxinha; Cento de Coxinha; Prego kg; Parafuso 4mm cento; Gás P13; Gás P45; Água 20L; Água 10L; Fralda XG',
  );
  // 200 are 2 hundreds, though single ones are for sale as well. The kilo and the hundred each
  // count as one unit of what is sold so. Gas without a size is the P13 and not the P45, and the
  // big bottles are those of 20L and not of 10L.
  for (const [marcado, lido] of [
    ['[quer] <200> {coxinhas}', '2 Cento de Coxinha'],
    ['[quer] <1kg> de {prego} e <um cento> de {parafuso}', '1 Prego kg, 1 Parafuso 4mm cento'],
    ['[quer] <um> {gás} e <2> {garrafões}', '1 Gás P13, 2 Água 20L'],
  ] as const)
    assert.equal(ler(marcado, festa), lido, marcado);
  // The cart holds single ones, so 2 more are single ones too, and no hundreds.
  assert.equal(ler('[quer] põe mais <dois>', festa, { carrinho: '3 Coxinha' }), '2 Coxinha');
});

it('orders nothing that a thing is for, and as many of each as she says', () => {
  const casa = loja(
    'Resistência Lorenzetti; Chuveiro Lorenzetti; Espetinho Carne; Espetinho Queijo; Leite; Café',
  );
  // The shower says what the part is for. It is sold here under its full name and still does not
  // enter.
  assert.equal(ler('[quer] {resistência} pro {chuveiro lorenzetti}', casa), '1 Resistência Lorenzetti');
  // The 3 holds for each of the two kinds, so 6 skewers enter in all and no question is asked.
  assert.equal(ler('[quer] <3> {espetinhos} <de cada>', casa), '3 Espetinho Carne, 3 Espetinho Queijo');
  const carrinho = '2 Leite, 1 Café';
  // The whole cart goes, so both lines fall to 0. The 3 is said for the new product, and the old
  // counts of 2 and 1 are not carried over.
  assert.equal(
    ler('[tira] troca tudo [entra] por <3> {espetinhos de carne}', casa, { carrinho }),
    '3 Espetinho Carne, Leite: 0, Café: 0',
  );
  // “a mais” adds one to the 3 that are there. Without those words the number could be taken for a
  // new count of the line.
  assert.equal(ler('[quer] <1> a mais', casa, { carrinho: '3 Leite' }), '1 Leite');
});
