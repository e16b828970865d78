/*
 * Feeds answers written as plain objects through the reader and the checks behind it, and asserts
 * which actions are left and what is asked when one is not. Most tests are tables whose rows pair
 * what was heard with what the AI made of it. The rows go through ler, which finds products by
 * their number in one shared list, so that list and the numbers in the rows have to agree. Tests
 * about what was said pass the result on to semOQueNaoFoiDito, with earlier sentences where the
 * outcome hangs on them, and the last two run conferirInteira.
 */
import { deepEqual, equal, ok, partialDeepStrictEqual } from 'node:assert/strict';
import { test } from 'node:test';
import { catalogoDoCaixa } from '../../catalogoDoCaixa.ts';
import type { RememberedUtterance, VoiceTurnReply } from '../tipos.ts';
import { semOQueNaoFoiDito } from './ditos.ts';
import { conferirInteira } from './inteira.ts';
import { comAlgarismos, numerosDitos } from './numeros.ts';
import { lerResposta } from './resposta.ts';

/**
 * Rows below count on these prices: at 48 a kilo, twelve reais of cheese is 0.25 kg, and one more
 * coxinha adds 6 to a total.
 */
const [COXINHA, COCA, QUEIJO] = catalogoDoCaixa(['COXINHA', 6], ['COCA COLA 2L', 12], ['QUEIJO MINAS', 48]);
// An assertion function, so TypeScript too takes the three as present from here on.
ok(COXINHA && COCA && QUEIJO);
// Only product 3 is weighed. That is why 0.5 or 2.5 of it is accepted where the same fraction of
// product 1 is set aside.
QUEIJO.vendido_por_peso = true;
/**
 * The numbers the rows use for products. 0, 9 and 99 are left out on purpose of the rows that need
 * a product nobody can find.
 */
const LISTA = {
  porNumero: new Map([
    [1, COXINHA],
    [2, COCA],
    [3, QUEIJO],
  ]),
};

/**
 * Fills in the parts a row leaves out; the spread comes last, so what the row gives wins. Going
 * through JSON also drops keys that are undefined, so an optional quantity left out is truly
 * absent from the answer.
 */
function ler(resposta: object): VoiceTurnReply {
  const lida = lerResposta(JSON.stringify({ ouvi: '', fala: '', acoes: [], ...resposta }), LISTA);
  // An answer that can't be read gives null, which stops the test here and not in some later
  // comparison.
  ok(lida);
  return lida;
}

// Twenty-one equal actions go in and twenty come out, so the list is cut at the limit and the
// answer itself is kept.
test('an answer is read with a fence around it, without its stars, and only as far as anybody would follow it', () => {
  const acao = { tipo: 'colocar', produto: 1 };
  const lida = lerResposta(
    `\`\`\`json\n${JSON.stringify({
      ouvi: ' põe  uma coxinha ',
      fala: '**Pus** a\ncoxinha.',
      acoes: [...Array(20).fill(acao), acao],
      conta: [{ produto: 3, quantidade: 0.5 }, { produto: 9, quantidade: 1 }, 'nada'],
    })}\n\`\`\``,
    LISTA,
  );
  // Double spaces and the line break each become one space, and the ends are trimmed.
  partialDeepStrictEqual(lida, { ouvi: 'põe uma coxinha', fala: 'Pus a coxinha.' });
  equal(lida?.acoes.length, 20);
  // Product 9 is not in the list and 'nada' is no object; each is skipped without taking the good
  // line along.
  deepEqual(lida?.conta, [{ produto: QUEIJO, quantidade: 0.5 }]);
  // Four characters 101 times is over 400. Speech that long comes back empty and is not cut short.
  equal(ler({ fala: 'blá '.repeat(101) }).fala, '');
  // '12' is valid JSON but no object, and the others don't parse. All of them give null, with no
  // exception.
  for (const nada of ['12', 'Oi!', '{"ouvi":', '']) equal(lerResposta(nada, LISTA), null, nada);
});

test('each action is carried out just as it was asked for, or set aside', () => {
  // A row with this expects no action at all, and the raw one back untouched in caidas.
  const CAI = null;
  // Each row is a raw action and the fields that matter in the result. Digits in a string count
  // ('2' gives 2), a word does not. A missing quantity is 1 for colocar but null for tirar. A bad
  // extra may be dropped alone, as the cost of -1 in the first cadastro, while a bad code or NCM
  // takes the whole action down. Stock of 2.5 for goods sold by the piece becomes 2 when set, yet
  // is refused as an entrada_estoque.
  for (const [cru, esperada] of [
    [
      { tipo: 'colocar', produto: 1 },
      { produto: COXINHA, quantidade: 1 },
    ],
    [{ tipo: 'colocar', produto: '1', quantidade: '2' }, { quantidade: 2 }],
    [{ tipo: 'colocar', produto: 1, quantidade: 2.5 }, CAI],
    [{ tipo: 'colocar', produto: 1, quantidade: 'duas' }, CAI],
    [{ tipo: 'colocar', produto: 1, quantidade: 1000 }, CAI],
    [{ tipo: 'colocar', produto: 3, quantidade: 0.5 }, { quantidade: 0.5 }],
    [{ tipo: 'colocar', produto: 0 }, CAI],
    [{ tipo: 'colocar', produto: 1.5 }, CAI],
    [{ tipo: 'colocar', produto: 'COXINHA' }, CAI],
    [{ tipo: 'tirar', produto: 1 }, { quantidade: null }],
    [{ tipo: 'tirar', produto: 1, quantidade: 0 }, CAI],
    [
      { tipo: 'trocar', produto: 1, produto2: 2 },
      { sai: COXINHA, entra: COCA },
    ],
    [{ tipo: 'trocar', produto: 1, produto2: 1 }, CAI],

    [{ tipo: 'fechar_venda', forma: 'pix' }, CAI],
    [{ tipo: 'fechar_venda', forma: 'Cartao' }, CAI],
    [{ tipo: 'fechar_venda', forma: 'Fiado' }, CAI],
    [
      { tipo: 'fechar_venda', forma: 'Fiado', nome: 'Zé' },
      { tipo: 'pagar', cliente: 'Zé', finalizar: true },
    ],
    [
      { tipo: 'abrir_pagamento', forma: 'Fiado' },
      { cliente: '', finalizar: false },
    ],
    [{ tipo: 'fechar_venda', forma: 'PIX', recebido: 50 }, { recebido: null }],
    [{ tipo: 'anotar', produto: 1 }, CAI],

    [
      { tipo: 'consultar', assunto: 'vendas', periodo: 'ano' },
      { periodo: 'hoje', nome: '' },
    ],
    [{ tipo: 'consultar', assunto: 'fiado' }, CAI],
    [{ tipo: 'consultar', assunto: 'comanda', cliente: 'mesa 5' }, { nome: 'mesa 5' }],
    [{ tipo: 'procurar', termo: '  ' }, CAI],

    [
      { tipo: 'desconto', percentual: 10, valor: 5 },
      { tipo: 'desconto', percentual: 10 },
    ],
    [
      { tipo: 'desconto', percentual: 150, valor: 5 },
      { tipo: 'desconto', valor: 5 },
    ],
    [{ tipo: 'desconto', produto: 9, valor: 5 }, CAI],
    [{ tipo: 'pix_avulso', valor: 20, forma: 'Fiado' }, { forma: 'PIX' }],
    [{ tipo: 'pix_avulso', valor: 50_001 }, CAI],
    [{ tipo: 'sangria', valor: -50 }, CAI],

    [
      { tipo: 'cadastrar_produto', texto: 'Pastel', valor: 8, ncm: '1905.90.90', custo: -1, quantidade: 2.5 },
      { tipo: 'cadastrar_produto', nome: 'Pastel', preco: 8, ncm: '19059090', estoque: 2, porPeso: false },
    ],
    // Half a kilo is not lost.
    [
      { tipo: 'cadastrar_produto', texto: 'Linguiça', valor: 30, quantidade: 2.5, por_peso: true },
      { estoque: 2.5 },
    ],
    [{ tipo: 'cadastrar_produto', texto: 'Pastel', valor: 8, ncm: '1905909' }, CAI],
    [{ tipo: 'cadastrar_produto', texto: 'Pastel', valor: 8, codigo: '789' }, CAI],
    [{ tipo: 'editar_produto', produto: 3, quantidade: 12.5 }, { mudar: { estoque: 12.5 } }],
    [{ tipo: 'editar_produto', produto: 1, quantidade: 12.5 }, { mudar: { estoque: 12 } }],
    [{ tipo: 'editar_produto', produto: 1, valor: 7, custo: -1 }, CAI],
    [{ tipo: 'editar_produto', produto: 1 }, CAI],
    [{ tipo: 'entrada_estoque', produto: 3, quantidade: 2.5 }, { quantidade: 2.5 }],
    [{ tipo: 'entrada_estoque', produto: 1, quantidade: 2.5 }, CAI],

    [
      { tipo: 'vitrine_preco', termo: 'coxinha', quantidade: 7 },
      { tipo: 'vitrine', campo: 'preco', valor: 7 },
    ],
    [{ tipo: 'vitrine_estoque', termo: 'coxinha', valor: 2.5 }, CAI],
    [{ tipo: 'loja_nome', texto: 'X' }, CAI],
    [
      { tipo: 'clicar', texto: ' Fechar   venda ' },
      { texto: 'Fechar venda', confirmado: false },
    ],
    [{ tipo: 'preencher', campo: 'Valor', valor: 12.5 }, { texto: '12,5' }],
    [{ tipo: 'apertar', texto: 'F 1' }, { tecla: 'f1' }],
    [{ tipo: 'apertar', texto: 'F12' }, CAI],
    [
      { tipo: 'cadastrar_cliente', nome: 'Maria', texto: '(11) 98765-4321' },
      { nome: 'Maria', telefone: '11987654321' },
    ],
    [{ tipo: 'apagar_produto', produto: 1 }, CAI],
    [null, CAI],
  ] as const) {
    // One action per answer, so what lands in acoes or caidas can only come from this row.
    const { acoes, caidas } = ler({ acoes: [cru] });
    const dito = `${JSON.stringify(cru)} gives ${JSON.stringify(acoes)}`;
    // Kept actions are compared only in the fields the row names; a dropped one is compared in
    // full, so it can't vanish without showing up in caidas.
    if (esperada) partialDeepStrictEqual(acoes, [esperada], dito);
    else deepEqual([acoes, caidas], [[], [cru]], dito);
  }
});

test('goods from the scales are sold by a weight that was said', () => {
  // The product is always the weighed cheese; only the sentence and the quantity the AI gave
  // change.
  const vende = (ouvi: string, quantidade?: number) =>
    semOQueNaoFoiDito(ler({ ouvi, acoes: [{ tipo: 'colocar', produto: 3, quantidade }] }));
  // Grams become kilos, so 150 is 0.15, and money is divided by the price: 12 / 48 = 0.25.
  for (const [ouvi, quilos] of [
    ['dois quilos de queijo', 2],
    ['cem gramas de queijo', 0.1],
    ['150 de queijo', 0.15],
    ['doze reais de queijo', 0.25],
  ] as const)
    equal(vende(ouvi, quilos).acoes.length, 1, ouvi);
  // A bare count is no weight, even when the AI's number matches it. In the second row the weight
  // was heard but the AI left it out, and the sale is still not made: the question is asked
  // instead.
  for (const [ouvi, quilos] of [
    ['dez queijo minas', 10],
    ['cem gramas de queijo', undefined],
    ['um queijo', 1],
  ] as const)
    partialDeepStrictEqual(
      vende(ouvi, quilos),
      { acoes: [], naoDito: 'Quantos gramas de QUEIJO MINAS?' },
      ouvi,
    );
});

test('amounts are understood as people say them', () => {
  // Each row is a sentence and the values that must be among its readings. "E cinquenta" is the
  // hard part: after "treze" it is centavos (13.5), after "cento" it belongs to the number (150),
  // and after "cem" it must be readable as 100.5. Dozens and packs multiply, as 3 × 12 = 36, and
  // grams come out in kilos.
  for (const [frase, ...valores] of [
    ['um real e cinquenta.', 1.5],
    ['treze e cinquenta', 13.5],
    ['treze reais e cinco centavos', 13.05],
    ['muda pra doze noventa e nove', 12.99],
    ['um e um e noventa', 1.9],
    ['meio real', 0.5],
    ['trinta e cinco centavos', 0.35],
    ['cento e cinquenta', 150],
    ['duzentos e trinta e cinco e noventa', 235.9],
    ['cem e cinquenta', 100.5],
    ['mil e duzentos', 1200],
    ['dois mil, trezentos e vinte reais', 2320],
    ['R$ 2 mil e 500', 2500],
    ['R$ 1.500,00', 1500],
    ['saca 1.500', 1500],
    ['chegaram duzentas latinhas', 200],
    ['duas dúzias de ovos', 24],
    ['chegou três fardos de doze', 36],
    ['zera o estoque', 0],
    ['dois quilos e meio de queijo', 2.5],
    ['300 gramas', 0.3],
    ['2,345 kg', 2.345],
  ] as const) {
    // The set may hold other readings too, and this doesn't look at them. A reading that must not
    // be there needs a check of its own, like the one below.
    const ditos = numerosDitos([frase]);
    for (const valor of valores) ok(ditos.has(valor), `${frase}: ${[...ditos].join(' · ')}`);
  }
  // In JSON a careless 1.500 is one and a half.
  equal(numerosDitos(['saca 1.500']).has(1.5), false);
  // The comma keeps 25 and 102 from running together. Punctuation around words goes, but the dots
  // inside the NCM stay.
  equal(comAlgarismos('Vinte e cinco, cem e dois; NCM 2202.10.00!'), '25 102 ncm 2202.10.00');
});

/**
 * The person at the till. Times are 0 in both helpers, so rows differ only in who spoke and in
 * what order.
 */
const eu = (texto: string): RememberedUtterance => ({ quem: 'eu', texto, quando: 0 });
const ela = (texto: string): RememberedUtterance => ({ quem: 'ela', texto, quando: 0 });

// A third entry in a row is the question expected when the action is dropped; without one the
// action must stay.
test('money and stock move only by numbers that were said', () => {
  const SEM_VALOR = 'Não peguei o valor direito. Fala de novo?';
  const SEM_NUMEROS = 'Não peguei os números direito. Fala de novo, devagar?';
  const NCM = { tipo: 'editar_produto', produto: 1, ncm: '22021000' };
  // The fourth entry is what was said before and defaults to nothing. In the "isso" rows, 50
  // counts when her question links it to the answer, but not when no question stands between, nor
  // when she alone said it. Codes may be spoken in pieces, so "vinte e dois, zero dois, dez, zero
  // zero" makes 22021000, but half of one from an earlier sentence is not joined on. A size in a
  // product's name has to be heard as well: "dois litros" vouches for 2L.
  for (const [ouvi, acao, pergunta, historico = []] of [
    ['tira cinquenta da gaveta', { tipo: 'sangria', valor: 50 }],
    ['tira cento e cinquenta da gaveta', { tipo: 'sangria', valor: 150 }],
    ['tira dinheiro da gaveta', { tipo: 'sangria', valor: 50 }, SEM_VALOR],
    ['cobra R$ 1.500,00 no pix', { tipo: 'pix_avulso', valor: 1500 }],
    ['dá um desconto', { tipo: 'desconto', percentual: 10 }, SEM_VALOR],
    ['dá cinquenta centavos de desconto', { tipo: 'desconto', valor: 0.5 }],
    ['muda o preço da coxinha pra seis e cinquenta', { tipo: 'editar_produto', produto: 1, valor: 6.5 }],
    ['muda o preço da coxinha', { tipo: 'editar_produto', produto: 1, valor: 6.5 }, SEM_VALOR],
    ['isso', { tipo: 'sangria', valor: 50 }, undefined, [eu('tira 50'), ela('Da gaveta?'), eu('é')]],
    ['isso', { tipo: 'sangria', valor: 50 }, SEM_VALOR, [eu('tira 50'), eu('da gaveta'), eu('é')]],
    ['isso', { tipo: 'sangria', valor: 50 }, SEM_VALOR, [ela('Tiro R$ 50,00?')]],

    ['o NCM da coxinha é 2202 10 00', NCM],
    ['vinte e dois, zero dois, dez, zero zero', NCM],
    ['muda o NCM da coxinha', NCM, SEM_NUMEROS],
    ['10 00', NCM, SEM_NUMEROS, [eu('2202')]],
    [
      'cadastra o guaraná a cinco, código sete oito nove meia um',
      { tipo: 'cadastrar_produto', texto: 'Guaraná', valor: 5, codigo: '78961' },
    ],

    ['põe 10 no campo do desconto', { tipo: 'preencher', campo: 'Desconto (R$)', texto: '10,00' }],
    ['põe um desconto aí', { tipo: 'preencher', campo: 'descontoInput', texto: '10' }, SEM_VALOR],
    ['o telefone é nove oito sete', { tipo: 'preencher', campo: 'Telefone', texto: '987' }],
    ['põe um desconto aí', { tipo: 'preencher', campo: 'input', texto: '10' }, SEM_VALOR],
    ['código zero um zero', { tipo: 'preencher', campo: 'Código', texto: '010' }],
    ['procura coxinha', { tipo: 'preencher', campo: 'Buscar produto', texto: 'coxinha 12' }],

    [
      'muda a coxinha na vitrine',
      { tipo: 'vitrine_preco', termo: 'coxinha', valor: 7 },
      'Não peguei o preço direito. Fala o valor de novo?',
    ],
    [
      'zera o estoque da coxinha',
      { tipo: 'vitrine_estoque', termo: 'coxinha', valor: 3 },
      'Não peguei o número direito. Fala de novo?',
    ],
    ['tira o guaraná de dois litros da vitrine', { tipo: 'vitrine_tirar', termo: 'guaraná 2L' }],
    ['tira a coca trezentos e cinquenta ml', { tipo: 'vitrine_tirar', termo: 'coca 350 ml' }],
    [
      'tira o guaraná da vitrine',
      { tipo: 'vitrine_tirar', termo: 'guaraná 2 litros' },
      'Qual guaraná? Fala o tamanho ou o nome inteiro.',
    ],
  ] as const) {
    // One action goes in, so the count left is 1 or 0.
    const { acoes, naoDito } = semOQueNaoFoiDito(ler({ ouvi, acoes: [acao] }), historico);
    // Count and question are compared together: an action dropped in silence fails, and so does a
    // question about one that was kept.
    deepEqual([acoes.length, naoDito], [pergunta ? 0 : 1, pergunta], `${ouvi}: ${JSON.stringify(acao)}`);
  }
});

test('who says what is left to pay has said the discount', () => {
  const UMA = { tipo: 'colocar', produto: 1 };
  for (const [acoes, ficam] of [
    [[{ tipo: 'desconto', valor: 1.5 }], 1],
    [[{ tipo: 'desconto', valor: 2 }], 0],
    [[{ tipo: 'desconto', valor: 1.5, produto: 1 }], 0],
    [[UMA, { tipo: 'desconto', valor: 7.5 }], 2],
  ] as const) {
    // The last argument is the total before these actions.
    const lida = semOQueNaoFoiDito(ler({ ouvi: 'mais uma coxinha e faz por vinte', acoes }), [], 21.5);
    equal(lida.acoes.length, ficam, JSON.stringify(acoes));
  }
});

test('where the till asks for the amount itself, an unsaid one is left to it', () => {
  const acoes = [
    { tipo: 'abrir_caixa', valor: 200 },
    { tipo: 'fechar_venda', forma: 'Dinheiro', recebido: 50 },
  ];
  // Gives the amount left in each action. A fechar_venda has become a pagar by now, so its amount
  // is read from recebido.
  const valores = (ouvi: string) =>
    semOQueNaoFoiDito(ler({ ouvi, acoes })).acoes.map((acao) =>
      acao.tipo === 'abrir_caixa' ? acao.valor : acao.tipo === 'pagar' && acao.recebido,
    );
  // Both actions stay and only their amounts become null, unlike a sangria, which is dropped when
  // its value was not said.
  deepEqual(valores('abre o caixa e fecha no dinheiro'), [null, null]);
  deepEqual(valores('abre com duzentos, ele me deu uma nota de cinquenta'), [200, 50]);
});

test('a button that deletes needs a yes, and a no is never one', () => {
  // It holds the word "confirma", which is what makes a bare "sim" count as an answer to it.
  const PERGUNTOU = [ela('O botão Excluir apaga ou desfaz. Confirma?')];
  // A full phrase such as "pode apagar" is enough without a question; "sim" is enough only when
  // her latest sentence asked. Once she has spoken of a price, the older question no longer
  // counts. A word of refusal is looked for first, so "não pode apagar" fails though it holds a
  // full yes. "Confirmar" is another word than "confirma", so that sentence asks nothing and "faz"
  // answers nothing.
  for (const [ouvi, historico, sim] of [
    ['pode apagar', [], true],
    ['sim, exclui', [], true],
    ['sim', PERGUNTOU, true],
    ['isso mesmo', PERGUNTOU, true],
    ['sim', [], false],
    ['sim', [...PERGUNTOU, eu('e a coxinha?'), ela('Está R$ 6,00.')], false],
    ['exclui a coxinha', [], false],
    ['faz assim, exclui a coxinha', [ela('Abri o pagamento. Falta confirmar na tela.')], false],
    ['não confirmo', PERGUNTOU, false],
    ['não pode apagar', [], false],
    ['isso não', PERGUNTOU, false],
    ['pode deixar', PERGUNTOU, false],
    ['sim... não, esquece', PERGUNTOU, false],
  ] as const) {
    // Both ways of pressing a button are tried, since Enter can set off the same thing as a click.
    const acoes = [
      { tipo: 'clicar', texto: 'Excluir' },
      { tipo: 'apertar', texto: 'Enter' },
    ];
    const lida = semOQueNaoFoiDito(ler({ ouvi, acoes }), historico);
    // Without a yes the actions are not dropped; they stay, with confirmado false.
    deepEqual(
      lida.acoes.map((acao) => 'confirmado' in acao && acao.confirmado),
      [sim, sim],
      ouvi,
    );
  }
});

test('a new product changes no other one, and the AI does not tell of what was left out', () => {
  const cadastro = { tipo: 'cadastrar_produto', texto: 'Pastel', valor: 8 };
  // Two actions hang on other products. Stock is given twice, 24 and then 5, and the first counts.
  // The NCM is taken over, while the price of 9 is not, as the new product has its own.
  const lida = semOQueNaoFoiDito(
    ler({
      ouvi: 'cadastra o pastel a oito, chegaram 24, NCM 1905 90 90',
      acoes: [
        cadastro,
        { tipo: 'entrada_estoque', produto: 1, quantidade: 24 },
        { tipo: 'editar_produto', produto: 2, valor: 9, quantidade: 5, ncm: '19059090' },
      ],
    }),
  );
  // Compared in full, so neither neighbour may keep an action of its own.
  deepEqual(lida.acoes, [
    { tipo: 'cadastrar_produto', nome: 'Pastel', preco: 8, porPeso: false, estoque: 24, ncm: '19059090' },
  ]);
  // Three actions became one, which is what sets the mark.
  equal(lida.falaDoPrograma, true);

  const FRANGO = 'Coxinha de frango';
  // In the first row no word about a name was heard, so the new name goes, the price stays and the
  // mark is set. "Coxinha" is the name it already has, so nothing was lost and there is no mark.
  // In the third "nome" was said, and both changes stay.
  for (const [ouvi, texto, mudar, deixouDeFora] of [
    ['a coxinha agora é sete', FRANGO, { preco: 7 }, true],
    ['a coxinha agora é sete', 'Coxinha', { preco: 7 }, undefined],
    ['muda o nome da coxinha pra coxinha de frango, a sete', FRANGO, { preco: 7, nome: FRANGO }, undefined],
  ] as const) {
    const editar = { tipo: 'editar_produto', produto: 1, valor: 7, texto };
    const { acoes, falaDoPrograma } = semOQueNaoFoiDito(ler({ ouvi, acoes: [editar] }));
    deepEqual([acoes, falaDoPrograma], [[{ tipo: 'editar_produto', produto: COXINHA, mudar }], deixouDeFora]);
  }
  // With the name taken out nothing is left to change, so the whole action goes.
  const soONome = { tipo: 'editar_produto', produto: 1, texto: 'Coxinha de frango' };
  partialDeepStrictEqual(semOQueNaoFoiDito(ler({ ouvi: 'muda a coxinha', acoes: [soONome] })), {
    acoes: [],
    falaDoPrograma: true,
  });
});

/**
 * The "duas" in this earlier question must not vouch for a second coxinha when only "mais uma" is
 * said now.
 */
const ANTES = { historico: [eu('quanto dá duas coxinhas?')], situacao: { semCaixa: true } } as const;

test('nothing is done twice because the AI wrote it twice', () => {
  const COXINHAS = { tipo: 'colocar', produto: 1, quantidade: 2 };
  const UMA = { tipo: 'colocar', produto: 1 };
  const SANGRIA = { tipo: 'sangria', valor: 50 };
  const ENTER = { tipo: 'apertar', texto: 'Enter' };
  const NO_PIX = { tipo: 'fechar_venda', forma: 'PIX' };
  // What was heard decides how many stay. "Duas coxinhas" as two actions of 1 makes 2, so both
  // stay; as two actions of 2 it would make 4, so one goes. Products named twice, or "e mais uma",
  // allow a repeat, and so does "duas vezes" for a key. Opening a payment and closing it in the
  // same form counts as one.
  for (const [ouvi, acoes, ficam] of [
    ['tira cinquenta da gaveta', [SANGRIA, SANGRIA], 1],
    ['põe duas coxinhas', [COXINHAS, COXINHAS], 1],
    ['põe duas coxinhas', [UMA, UMA], 2],
    ['uma coxinha, uma coca, uma coxinha', [UMA, { ...UMA, produto: 2 }, UMA], 3],
    ['uma coxinha... e mais uma', [UMA, UMA], 2],
    ['mais uma coxinha', [UMA, UMA], 1],
    ['pode colocar', [UMA, UMA], 2],
    ['aperta enter duas vezes', [ENTER, ENTER], 2],
    ['fecha no pix', [{ ...NO_PIX, tipo: 'abrir_pagamento' }, NO_PIX], 1],
    ['fecha no pix', [NO_PIX, NO_PIX], 1],
  ] as const) {
    // Only the count is compared, so these rows don't tell which of two equal actions is the one
    // kept.
    equal(
      conferirInteira(ler({ ouvi, acoes }), ANTES).acoes.length,
      ficam,
      `${ouvi}: ${JSON.stringify(acoes)}`,
    );
  }
});

test('nobody pays for half of what was asked for', () => {
  const coca = { tipo: 'colocar', produto: 2 };
  const fechar = { tipo: 'fechar_venda', forma: 'Dinheiro' };
  // Three ways for an order to be incomplete: a product not in the list, a discount whose amount
  // was not said, and two payments that disagree. The coca stays each time, but the sale must not
  // be closed.
  for (const acoes of [
    [coca, { tipo: 'colocar', produto: 99 }, fechar],
    [coca, { tipo: 'desconto', valor: 3 }, fechar],
    [coca, fechar, { ...fechar, forma: 'PIX' }],
  ]) {
    // What was not said is taken out first, so the second check meets an answer that already lacks
    // it.
    const lida = conferirInteira(semOQueNaoFoiDito(ler({ ouvi: 'dá um desconto e fecha', acoes })), ANTES);
    deepEqual(
      lida.acoes.map(({ tipo }) => tipo),
      ['colocar'],
    );
    // Either sign will do: a question to ask, or an action in caidas.
    ok(lida.naoDito || lida.caidas.length > 0, 'it is asked for again');
  }
});
