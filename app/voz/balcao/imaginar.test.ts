/*
 * Feeds sentences to the step that lists what may be wanted of a sale, and checks the orders it
 * comes up with. A small shop is opened with its goods, a sale is laid on the counter, the
 * sentence is read by that same shop, and each order is put into a short text to compare. Most
 * tests ask only whether the expected order is among the others, since choosing between them is
 * not done here. Where a wrong guess would do harm, the whole list or a filtered part of it is
 * compared.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva, emResumo } from '../lojaDeProva.ts';
import { imaginar } from './imaginar.ts';
import type { Pergunta } from './pergunta.ts';

/**
 * Several goods differ by one word, so that a vague name has more than one candidate: two filters,
 * two batteries, three coffees. The names are matched by the words in them, so a new one here may
 * change what other tests find.
 */
const { chamado, ler, vendendo } = abrirLojaDeProva(
  ['OLEO 5W30 1L'],
  ['FILTRO OLEO'],
  ['FILTRO AR', 9],
  ['PILHA AA'],
  ['PILHA AAA'],
  ['PRESUNTO KG', 40],
  ['QUEIJO KG', 50],
  ['CAFE'],
  ['CAFE COM LEITE'],
  ['CAFE COM 12'],
);
/**
 * Four and one are uneven on purpose for the sums below: half of the oil is 2, and "dois de cada"
 * can take two cans but no more than the one filter.
 */
const oleoEFiltro = vendendo([4, 'OLEO 5W30 1L'], [1, 'FILTRO OLEO']);

const imaginados = (dita: string, balcao = oleoEFiltro, pergunta: Pergunta | null = null): string[] =>
  imaginar(ler(dita), balcao, pergunta).map(emResumo);

it('thinks of what the sale makes likely, though no word asks for it', () => {
  // In the texts, "-*" takes a whole line out, ">" puts one thing in place of another and "|"
  // joins the steps of one order. A number may be a total or a difference: "foram dois filtros"
  // against one filter is +1, while "mais dois de cada" adds 2 to both. Notes are multiplied
  // first: 2 × 50 + 10 makes 110.
  for (const [dita, esperado] of [
    ['o filtro ainda tá bom', '-* FILTRO OLEO'],
    ['esse motor pega três litros de óleo', '-1 OLEO 5W30 1L'],
    ['foram dois filtros', '+1 FILTRO OLEO'],
    ['o filtro que ele trocou foi o de ar', 'FILTRO OLEO > FILTRO AR'],
    ['ele veio com duas de cinquenta e uma de dez', 'cobrar Dinheiro 110'],
    ['ela vai parcelar', 'cobrar Cartão'],
    ['mais vinte pela limpeza', 'acrescimo'],
    ['mais quinze reais de óleo', '+3 OLEO 5W30 1L'],
    ['mais dois de cada', '+2 OLEO 5W30 1L | +2 FILTRO OLEO'],
    ['tira dois de cada', '-2 OLEO 5W30 1L | -1 FILTRO OLEO'],
    ['tira metade do óleo', '-2 OLEO 5W30 1L'],
    ['repete o pedido', '+4 OLEO 5W30 1L | +1 FILTRO OLEO'],
    ['o primeiro sai', '-* OLEO 5W30 1L'],
    ['tira os dois', '-* OLEO 5W30 1L | -* FILTRO OLEO'],
    ['só fica o filtro', '-* OLEO 5W30 1L'],
    ['o óleo de novo', '+4 OLEO 5W30 1L'],
    ['é o outro tipo de filtro', 'FILTRO OLEO > FILTRO AR'],
    ['o filtro ela quer o mais caro', 'FILTRO OLEO > FILTRO AR'],
    ['zera que ele foi embora', '-* OLEO 5W30 1L | -* FILTRO OLEO'],
    ['sobraram três óleos, devolve', '-3 OLEO 5W30 1L'],
    ['sobraram dois óleos e um filtro, tira', '-2 OLEO 5W30 1L | -1 FILTRO OLEO'],
    ['foram três óleos e dois filtros', '-1 OLEO 5W30 1L | +1 FILTRO OLEO'],
    ['foram 3 óleos e 2 filtros', '-1 OLEO 5W30 1L | +1 FILTRO OLEO'],
    ['três óleos e nenhum filtro', '-1 OLEO 5W30 1L | -1 FILTRO OLEO'],
    ['um óleo a menos e um filtro a mais', '-1 OLEO 5W30 1L | +1 FILTRO OLEO'],
    ['acrescenta um filtro, abate dois óleos', '+1 FILTRO OLEO | -2 OLEO 5W30 1L'],
    ['metade é pilha palito', '-2 OLEO 5W30 1L | +2 PILHA AAA'],
    ['duas pilhas de cada tipo', '+2 PILHA AA | +2 PILHA AAA'],
    ['um filtro de cada, óleo e ar', '+1 FILTRO OLEO | +1 FILTRO AR'],
  ] as const)
    assert.ok(imaginados(dita).includes(esperado), `${dita}: ${imaginados(dita).join('; ')}`);
});

it('takes no word for a delivery, an end or a payment that only sounds like one', () => {
  const mercado = abrirLojaDeProva(['COCA 2L', 10], ['GELO', 8], ['TAXA ENTREGA', 6]);
  const venda = mercado.vendendo([1, 'TAXA ENTREGA'], [2, 'COCA 2L'], [1, 'GELO']);
  // Closed at both ends, so that an order which takes out more than the delivery does not count.
  const semEntrega = /^-\* TAXA ENTREGA$/;
  const entrega = /TAXA ENTREGA/;
  const tudo = /^-\* TAXA ENTREGA \| -\* COCA 2L \| -\* GELO/;
  // The last column says whether some order must match or none may. A sentence can stand twice,
  // once for what it should suggest and once for what it must not: "não é pix, é dinheiro" has to
  // offer cash and never PIX.
  for (const [dita, qual, pensa] of [
    ['ele vem buscar', semEntrega, true],
    ['vai retirar aqui', semEntrega, true],
    ['ele vem buscar', /\+1 TAXA ENTREGA/, false],
    ['busca mais uma coca', entrega, false],
    ['retira a coca', entrega, false],
    ['não quer nada', tudo, true],
    ['mais nada', tudo, false],
    ['só isso, nada mais', tudo, false],
    ['de nada', tudo, false],
    ['em três vezes', /^cobrar Cartão/, true],
    ['às vezes ele vem', /^cobrar Cartão/, false],
    ['anota na conta dela', /^cobrar Fiado/, true],
    ['anota mais uma coca', /^cobrar Fiado/, false],
    ['não é pix, é dinheiro', /^cobrar Dinheiro/, true],
    ['não é pix, é dinheiro', /^cobrar PIX/, false],
  ] as const) {
    const imaginadas = imaginar(mercado.ler(dita), venda, null).map(emResumo);
    assert.equal(
      imaginadas.some((um) => qual.test(um)),
      pensa,
      `${dita}: ${imaginadas.join('; ')}`,
    );
  }
});

it('moves what is said of all lines, or of one beside another', () => {
  const lanchonete = abrirLojaDeProva(
    ['COXINHA'],
    ['KIBE'],
    ['SUCO P', 6],
    ['SUCO G', 9],
    ['CAFE P', 3],
    ['CAFE G', 5],
    ['X BACON', 20],
    ['ADIC BACON', 4],
  );
  // Each row brings its own sale, because the sums depend on it. "Bota tudo coxinha" turns the 3
  // kibes into 3 coxinhas and leaves the 2 already there alone; "são quatro pessoas" lifts both
  // lines from 3 to 4. With "do outro tamanho" the sizes cross over, and each line keeps its
  // count.
  for (const [venda, dita, esperado] of [
    [
      [
        [2, 'COXINHA'],
        [3, 'KIBE'],
      ],
      'bota tudo coxinha',
      '-* KIBE | +3 COXINHA',
    ],
    [
      [
        [5, 'COXINHA'],
        [5, 'KIBE'],
      ],
      'passa um kibe pra coxinha',
      '-1 KIBE | +1 COXINHA',
    ],
    [
      [
        [3, 'COXINHA'],
        [3, 'KIBE'],
      ],
      'são quatro pessoas',
      '+1 COXINHA | +1 KIBE',
    ],
    [
      [
        [1, 'SUCO P'],
        [2, 'CAFE P'],
      ],
      'os dois grandes',
      '-* SUCO P | -* CAFE P | +1 SUCO G | +2 CAFE G',
    ],
    [
      [
        [1, 'SUCO P'],
        [3, 'SUCO G'],
      ],
      'os dois do outro tamanho',
      '-* SUCO P | -* SUCO G | +1 SUCO G | +3 SUCO P',
    ],
    [[[7, 'SUCO P']], 'o encarregado quer o dele grande', '-1 SUCO P | +1 SUCO G'],
    [[[6, 'SUCO P']], 'metade é do grande', '-3 SUCO P | +3 SUCO G'],
    [[[3, 'X BACON']], 'um deles leva bacon a mais', '+1 ADICIONAL BACON'],
  ] as const) {
    const imaginadas = imaginar(lanchonete.ler(dita), lanchonete.vendendo(...venda), null).map(emResumo);
    assert.ok(imaginadas.includes(esperado), `${dita}: ${imaginadas.join('; ')}`);
  }
});

it('divides what stands in one line among several of its kind, and knows them by what tells them apart', () => {
  // Near twins that differ in one trait, colour, size, flavour or length: what is moved must
  // change that trait and keep the rest, so grey grout comes from the 1KG bag and not from the 5KG
  // one.
  const loja = abrirLojaDeProva(
    ['REJUNTE BRANCO 1KG'],
    ['REJUNTE CINZA 1KG'],
    ['REJUNTE CINZA 5KG', 30],
    ['PIZZA GD BAIANA', 50],
    ['PIZZA GD CALABRESA', 50],
    ['PIZZA GD 4 QUEIJOS', 55],
    ['PIZZA MD BAIANA', 40],
    ['PIZZA MD CALABRESA', 40],
    ['LINHA NYLON 0,50'],
    ['LINHA NYLON 0,30'],
    ['TOALHA ROSTO BRANCA', 15],
    ['TOALHA BANHO BRANCA', 40],
    ['TOALHA ROSTO CINZA', 15],
    ['TOALHA BANHO CINZA', 40],
    ['CABO P10 3M', 35],
    ['CABO P10 5M', 55],
  );
  // What leaves the line comes back as its siblings, so the total stays. "Só um branco" of 4 moves
  // 3. "Duas de cada sabor" of 6 keeps 2 and gives 2 to each of the other two large flavours. The
  // last row asks a price, and is answered with 55 without touching the sale.
  for (const [dita, venda, esperado] of [
    [
      'só um branco, os outros cinza',
      [[4, 'REJUNTE BRANCO 1KG']],
      '-3 REJUNTE BRANCO 1KG | +3 REJUNTE CINZA 1KG',
    ],
    [
      'quatro brancos, dois cinza',
      [[6, 'REJUNTE BRANCO 1KG']],
      '-2 REJUNTE BRANCO 1KG | +2 REJUNTE CINZA 1KG',
    ],
    ['meio a meio com cinza', [[6, 'REJUNTE BRANCO 1KG']], '-3 REJUNTE BRANCO 1KG | +3 REJUNTE CINZA 1KG'],
    [
      'duas de cada sabor',
      [[6, 'PIZZA GD BAIANA']],
      '-4 PIZZA GD BAIANA | +2 PIZZA GD CALABRESA | +2 PIZZA GD 4 QUEIJOS',
    ],
    [
      'a minha namorada quer quatro queijos',
      [[2, 'PIZZA GD BAIANA']],
      '-1 PIZZA GD BAIANA | +1 PIZZA GD 4 QUEIJOS',
    ],
    ['a do garoto é trinta', [[2, 'LINHA NYLON 0,50']], '-1 LINHA NYLON 0,50 | +1 LINHA NYLON 0,30'],
    [
      'tudo cinza',
      [
        [6, 'TOALHA ROSTO BRANCA'],
        [2, 'TOALHA BANHO BRANCA'],
      ],
      '-* TOALHA ROSTO BRANCA | -* TOALHA BANHO BRANCA | +6 TOALHA ROSTO CINZA | +2 TOALHA BANHO CINZA',
    ],
    ['o de cinco metros é quanto', [[1, 'CABO P10 3M']], 'dá 55'],
  ] as const) {
    const imaginadas = imaginar(loja.ler(dita), loja.vendendo(...venda), null).map(emResumo);
    assert.ok(imaginadas.includes(esperado), `${dita}: ${imaginadas.join('; ')}`);
  }
  // Three flavours are no four.
  const deQuatro = imaginar(loja.ler('uma de cada'), loja.vendendo([4, 'PIZZA GD BAIANA']), null).map(
    emResumo,
  );
  // Taking 3 of the 4 away and adding one of each other flavour would leave three pizzas where
  // four were ordered.
  assert.ok(!deQuatro.some((um) => um.startsWith('-3 PIZZA GD BAIANA | +1')), deQuatro.join('; '));
});

it('never thinks of half a can, nor of another coffee where a pack was asked for', () => {
  // No name in this shop has a point followed by a digit, so one in the text can come only from a
  // broken quantity.
  const partes = imaginados('dois e meio de óleo').filter((um) => /\.\d/.test(um));
  assert.deepEqual(partes, []);
  const trocas = imaginados('leva o pacote', vendendo([2, 'CAFE'])).filter((um) => um.includes('>'));
  // The whole list is compared: CAFE COM LEITE shares the word too, but is no pack.
  assert.deepEqual(trocas, ['CAFE > CAFE COM 12']);
});

it('counts each thing as it is sold', () => {
  const frios = vendendo([0.335, 'PRESUNTO KG'], [0.2, 'QUEIJO KG']);
  // The lines are sold by the kilo, so a bare "cento e vinte e cinco" is taken for grams, 0.125.
  // Half of 0.335 is 0.1675, which is told to the gram as 0.168.
  for (const [dita, esperado] of [
    ['mais trezentos gramas de cada', '+0.3 PRESUNTO KG | +0.3 QUEIJO KG'],
    ['mais cento e vinte e cinco de cada', '+0.125 PRESUNTO KG | +0.125 QUEIJO KG'],
    ['metade do presunto', '-0.168 PRESUNTO KG'],
  ] as const)
    assert.ok(imaginados(dita, frios).includes(esperado), `${dita}: ${imaginados(dita, frios).join('; ')}`);
});

it('divides by weight without crumbs, and never what is sold whole', () => {
  const frios = abrirLojaDeProva(
    ['QUEIJO MINAS KG', 40],
    ['QUEIJO PRATO KG', 45],
    ['QUEIJO RALADO 50G', 6],
    ['COXINHA', 7],
  );
  const minas = [1.2, 'QUEIJO MINAS KG'] as const;
  // 1.2 less 1 is not exactly 0.2 in floating point, and the rest must still come out as 0.2.
  // Grated cheese is sold by the piece and gets no half kilo, though it is a cheese as well; nor
  // can half a kilo become coxinhas.
  for (const [dita, venda, esperado] of [
    ['só um de minas o resto é prato', [minas], ['-0.2 QUEIJO MINAS KG | +0.2 QUEIJO PRATO KG']],
    ['meio quilo de cada queijo', [[1, 'QUEIJO MINAS KG']], ['-0.5 QUEIJO MINAS KG | +0.5 QUEIJO PRATO KG']],
    ['passa meio quilo de minas pra coxinha', [minas, [3, 'COXINHA']], []],
  ] as const) {
    // Keeps the orders that move less than a kilo from one line to another, and those that give a
    // fraction to something sold whole. The other readings are of no concern here.
    const divididas = imaginar(frios.ler(dita), frios.vendendo(...venda), null)
      .map(emResumo)
      .filter((um) => /^-0\.\d+ .* \| \+/.test(um) || /\.\d+ (?:COXINHA|QUEIJO RALADO)/.test(um));
    // Different ways of reading may arrive at the same order, so repeats are dropped before
    // comparing.
    assert.deepEqual([...new Set(divididas)], esperado, dita);
  }
});

it('keeps nobody waiting, however long the sale and the register', () => {
  // A thousand names share their first word and the others share ninety, so one word finds many
  // goods.
  const nomes = Array.from({ length: 5000 }, (_, i) =>
    i < 1000 ? `SC FRUTA${i} ${i % 7}00ML` : `PECA${i % 90} MODELO${i}`,
  );
  const loja = abrirLojaDeProva(...nomes.map((nome) => [nome] as const));
  const balcao = loja.vendendo(...nomes.slice(0, 200).map((nome) => [2, nome] as const));
  // The clock starts once the shop and its 200 lines are there: reading and imagining are what is
  // timed.
  const inicio = performance.now();
  imaginar(loja.ler('um de cada'), balcao, null);
  assert.ok(performance.now() - inicio < 5000, 'takes half a second, most of it to open the register');
});

it('takes any of the goods that were asked about for the answer, and one of each', () => {
  // The ids come from the register, as an option whose id is not found there is dropped from the
  // answers.
  const opcoes = ['PILHA AA', 'PILHA AAA'].map((nome) => ({ produto: chamado(nome).id, nome, preco: 5 }));
  const duvida = { termo: 'pilha', quantidade: 2, unidade: null, palpite: false, opcoes };
  const pergunta: Pergunta = { tipo: 'qual', duvidas: [duvida], depois: [] };
  // "As palito" says no number, so the 2 of the open question holds.
  assert.ok(imaginados('as palito', oleoEFiltro, pergunta).includes('+2 PILHA AAA'));
  // Here the 2 that were asked for are shared between two goods, which makes 1 of each.
  assert.ok(imaginados('uma de cada', oleoEFiltro, pergunta).includes('+1 PILHA AA | +1 PILHA AAA'));
});

it('knows work by what somebody did', () => {
  const oficina = abrirLojaDeProva(['AFIACAO FACA', 8], ['LAVAGEM CARRO', 30], ['FACA PAO', 20]);
  for (const [dita, esperado] of [
    ['afiei oito facas', '+8 AFIACAO FACA'],
    ['lavei o carro, trinta reais', '+1 LAVAGEM CARRO'],
  ] as const) {
    const imaginadas = imaginar(oficina.ler(dita), oficina.vendendo(), null).map(emResumo);
    // Nothing else may be offered: "facas" must not bring the bread knife, and "trinta reais" is
    // the price of one wash, not thirty of them.
    assert.deepEqual(imaginadas, [esperado], dita);
  }
});
