/*
 * Checks how a free-text order is read against a test catalogue: what becomes an item, what
 * becomes a question, and what is reported back. Each message goes through the local helper, which
 * flattens the whole reading into one string, so a case also fails when something lands in a list
 * that was not expected. The helper reads bare numbers as quantities unless told otherwise, the
 * opposite of the default in lerPedidoPorNome. The table covers the shared catalogue, and the
 * tests after it change that setting or bring their own products.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { CATALOGO_DE_PROVA, produtoDeProva } from '../catalogoDeProva.ts';
import { lerPedidoPorNome } from './ler.ts';

/** What the cart gets, and after it each list that holds something. */
function ler(mensagem: string, catalogo = CATALOGO_DE_PROVA, numerosSaoQuantidade = true): string {
  // This list is left out because its terms are also in naoAchei, and each would show twice.
  const {
    itens,
    duvidas,
    naoAcheiContado: _,
    ...resto
  } = lerPedidoPorNome(mensagem, catalogo, { numerosSaoQuantidade });
  // Items come first, then doubts as "quantity term? number of options", then the other lists in
  // the order in which the reading declares them. An empty string means that nothing was
  // understood or reported.
  return [
    ...itens.map(({ quantidade, nome }) => `${quantidade} ${nome}`),
    ...duvidas.map(
      ({ quantidade, termo, opcoes, palpite }) =>
        `${quantidade} ${termo}? ${opcoes.length}${palpite ? ' palpite' : ''}`,
    ),
    ...Object.entries(resto).flatMap(([lista, quais]) => quais.map((qual) => `${lista}: ${qual}`)),
  ].join(', ');
}

// Some results come from several steps. "3 arroz, 1 arroz 5kg e 2 arroz 1kg" first leaves a doubt
// for 3, which is dropped because the items chosen, 1 + 2, add up to it. A repeated product keeps
// the larger count, 3 of "2, 3", and adds up to 5 only with "mais". In "3 2kg de picanha" the
// count and the weight compete, so neither is sold.
for (const [assunto, pedidos] of Object.entries({
  'however the quantity is written': {
    '2 coxinha': '2 Coxinha',
    '2x coxinha': '2 Coxinha',
    'coxinha x3': '3 Coxinha',
    'duas coxinhas': '2 Coxinha',
    'meia dúzia de coxinha': '6 Coxinha',
    'pode ser 3, coxinha': '3 Coxinha',
    '1 coca 2 litros': '1 Coca-Cola 2 Litros',
    'dois litros de coca': '1 Coca-Cola 2 Litros',
    'amstel lata, 350': '1 Cerveja Amstel Lata 350ml',
    '4 AMSTEL 350 2 COXINHA': '4 Cerveja Amstel Lata 350ml, 2 Coxinha',
    '21 coxinhas': 'demais: coxinhas',
    '0 coxinha': '',
    'umas quatro coxinhas': '4 Coxinha',
    'são quatro coxinhas': '4 Coxinha',
    'coxinha são quatro': '4 Coxinha',
  },
  'several things in one message': {
    'Oi, boa noite! Me manda 1 romeu e julieta e 2 coxinha, por favor': '1 Romeu e Julieta, 2 Coxinha',
    'coxinha e romeu e julieta e pão de queijo': '1 Coxinha, 1 Romeu e Julieta, 1 Pão de Queijo',
    'quero 2 coxinha\n1 pão de queijo + 1 coca lata, mais uma red bull':
      '2 Coxinha, 1 Pão de Queijo, 1 Coca-Cola Lata 350ml, 1 Red Bull 250ml',
    'opa, blz? me vê 6 coca lata e um saco de gelo': '6 Coca-Cola Lata 350ml, 1 Gelo 5kg',
    'boa noite, 2 coxinha, mano': '2 Coxinha',
    '1 skol lata 350 caixa e um gelo': '1 Skol Lata 350ml Caixa 12un, 1 Gelo 5kg',
    'manda 2 coxinha, entrega no centro, pago no pix, troco pra 50, valeu, obrigado': '2 Coxinha',
    'Não quero não, mano, me ve 2 coxinha': '2 Coxinha',
  },
  'a repeated product': {
    '2 coxinha, 3 coxinha': '3 Coxinha',
    '2 coxinha, mais 3 coxinha': '5 Coxinha',
    '2 coxinha mais 3 coxinha': '5 Coxinha',
    '3 arroz, 1 arroz 5kg e 2 arroz 1kg': '1 Arroz Tio João 5kg, 2 Arroz Tio João 1kg',
  },
  'in doubt it asks': {
    'quero 2 coca': '2 coca? 2',
    'quero um energético': '1 energetico? 2',
    'quero coxnha': '1 coxnha? 1 palpite',
  },
  'nothing is dropped in silence': {
    '1 guaraná jesus e 3 pizza e 1 copão e 1 coxinha':
      '1 Coxinha, esgotados: Guaraná Jesus Lata, naoAchei: pizza, comEscolha: Copão de Gin',
    '1 coxinha, não quero coca lata': '1 Coxinha, negados: nao quero coca lata',
    '2 constructor': 'naoAchei: constructor',
    '2 coxinha e o 5': '2 Coxinha, numeros: o 5',
  },
  'a count for what was just asked': {
    'tem coxinha? se tiver manda 6': '6 Coxinha',
    'tem coxinha e pão de queijo? me manda 2 de cada': '2 Coxinha, 2 Pão de Queijo',
    'tem coxinha e pão de queijo? manda 2': 'numeros: 2',
    'oi, vcs tem coca? me ve 2 e um pao de queijo': '1 Pão de Queijo, 2 coca? 2',
    'tem guaraná jesus? manda 2': 'esgotados: Guaraná Jesus Lata',
  },
  'weights are units only where meat is sold by the kilo': {
    '2 quilos de picanha': '2 Picanha kg',
    '1kg de picanha': '1 Picanha kg',
    '2 kg de picanha': '2 Picanha kg',
    'meio quilo de picanha': 'naoAchei: meio quilo de picanha',
    '1,5kg de picanha': 'naoAchei: 1 5kg de picanha',
    '1/2 kg de picanha': 'naoAchei: 1 2 kg de picanha',
    '5 reais de arroz': 'naoAchei: 5 reais de arroz',
    '3 2kg de picanha': 'naoAchei: 2kg de picanha',
    '1kg de arroz': '1 Arroz Tio João 1kg',
    '2kg de arroz': 'naoAchei: 2kg de arroz',
  },
  'a dozen is one carton where eggs come by the dozen': {
    'dúzia de ovos': '1 Ovos Brancos Dúzia',
    'uma dúzia de ovos': '1 Ovos Brancos Dúzia',
    '2 dúzias de ovos': '2 Ovos Brancos Dúzia',
    'meia dúzia de ovos': 'naoAchei: meia duzia de ovos',
    'uma dúzia de coxinha': '12 Coxinha',
  },
  'no order at all': { '': '', ',,,': '', 'e e e': '' },
})) {
  test(`order: ${assunto}`, () => {
    for (const [mensagem, leitura] of Object.entries(pedidos)) assert.equal(ler(mensagem), leitura, mensagem);
  });
}

test('where numbers are dishes of today’s menu, a bare one is left to them', () => {
  // With the setting on, "pode ser 3, coxinha" gives three; here the 3 goes to numeros and the
  // coxinha stays at one.
  assert.equal(ler('3, coxinha', CATALOGO_DE_PROVA, false), '1 Coxinha, numeros: 3');
});

test('the “x” of a sandwich is part of its name', () => {
  const lanches = ['X-Bacon', 'Porção de Bacon', 'Coxinha'].map((nome) => produtoDeProva({ nome }));
  // "1 x bacon" is searched again with its "x" and finds the sandwich; without it, "bacon" would
  // fit the portion too. No product is called "x coxinha", so there the "x" just multiplies.
  assert.equal(ler('1 x-bacon e 2 x coxinha', lanches), '1 X-Bacon, 2 Coxinha');
});

test('a product without an id is never sold, and one to be configured is never an option', () => {
  // The search leaves this product out, so the counted term is reported as not found.
  assert.equal(ler('2 coxinha', [produtoDeProva({ id: '', nome: 'Coxinha' })]), 'naoAchei: coxinha');
  const pizzas = [
    produtoDeProva({ nome: 'Pizza Grande', com_escolha: true }),
    produtoDeProva({ nome: 'Pizza Broto' }),
  ];
  // Both names fit "pizza", but those with choices to make are set aside before the options are
  // counted. One is left, so it enters the order without a question.
  assert.equal(ler('quero uma pizza', pizzas), '1 Pizza Broto');
});
