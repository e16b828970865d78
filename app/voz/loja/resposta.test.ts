/*
 * Checks the way from data read in the till to the sentence spoken and the window shown. The
 * samples have the shape that the page reader returns, so no page or network is needed. The first
 * test covers the search by name or number alone, and the others go through `respostaDaPergunta`
 * for each kind of question, including data that could not be read.
 */
import { deepEqual, equal } from 'node:assert/strict';
import { test } from 'node:test';
import { clientesPeloNome, comandasPeloTermo } from './achar.ts';
import type { ShopQuestion } from './perguntas.ts';
import { respostaDaPergunta } from './resposta.ts';

/**
 * Each customer stands for a case: over the limit and overdue, a debt below one cent, a dependent
 * who buys on another's account, a name that is also the start of a longer one, and a record
 * without a name.
 */
const CLIENTES = [
  { nome: 'BAR DO PORTO', divida: 1234.5, limite: 1000, dias_para_vencer: -2, dependentes: 1 },
  { nome: 'BAR DA PRAIA', divida: 0.003, limite: 50 },
  { nome: 'Zé Filho', titular: 'Zé' },
  { nome: 'Zé', divida: 20 },
  { divida: 0 },
];
/**
 * The codes cover a table number with a leading zero, a temporary code with a number inside it,
 * and a bill with no code at all.
 */
const COMANDAS = [
  { codigo_cartao: 'MESA 05', nome: 'Zé', total: 26.5, itens: 1 },
  { codigo_cartao: 'TMP-007-7312', nome: 'Balcão', total: 10, itens: 3 },
  { nome: 'Rita', total: 4, itens: 1 },
];
/**
 * `total_geral` agrees with the bills above: 26.5 + 10 + 4 = 40.5.
 */
const LIDOS = {
  clientes: { success: true, clientes: CLIENTES, comandasAbertas: COMANDAS },
  comandas: { success: true, comandas: COMANDAS, total_geral: 40.5 },
};

const dizer = (pergunta: ShopQuestion, dados: unknown): string =>
  respostaDaPergunta(pergunta, dados).resposta;
/**
 * Flattens the window to title, rows as "left|right", total if there is one, and footer. A missing
 * footer still gives an empty string, so the last place is always the footer's. No window gives an
 * empty list.
 */
const mostrar = (pergunta: ShopQuestion, dados: unknown): string[] => {
  const { modal } = respostaDaPergunta(pergunta, dados);
  return modal
    ? [
        modal.titulo,
        ...modal.linhas.map(({ esquerda, direita }) => `${esquerda}|${direita}`),
        ...(modal.total ? [`${modal.total.rotulo}|${modal.total.valor}`] : []),
        modal.rodape ?? '',
      ]
    : [];
};

// An exact name wins over longer ones that contain it. Otherwise all that fit are returned, in the
// order of the list, so that the answer can name them instead of choosing one.
test('whoever may be meant is found, and never the nearest', () => {
  const clientes = (nome: string) => clientesPeloNome(nome, CLIENTES).map(({ nome }) => nome);
  deepEqual(clientes('bar'), ['BAR DO PORTO', 'BAR DA PRAIA']);
  deepEqual(clientes('bar do porto'), ['BAR DO PORTO']);
  deepEqual(clientes('porto bar'), ['BAR DO PORTO']);
  deepEqual(clientes('pra'), ['BAR DA PRAIA']);
  // A stray short word does not spoil the match, and neither does an extra word at the end, as in
  // the next case.
  deepEqual(clientes('bar da do porto'), ['BAR DO PORTO']);
  deepEqual(clientes('bar do porto acumulou'), ['BAR DO PORTO']);
  // Two letters of a longer word are too few to find anybody, though "pra" above is enough.
  deepEqual(clientes('pr'), []);
  deepEqual(clientes('zé'), ['Zé']);
  deepEqual(clientes('?'), []);
  const comandas = (termo: string) => comandasPeloTermo(termo, COMANDAS).map(({ nome }) => nome);
  // Numbers are compared as numbers: 5 finds "MESA 05" and 7 finds the 007 inside the temporary
  // code. Further down, 12 finds nothing, although 7312 ends in it.
  deepEqual(comandas('5'), ['Zé']);
  deepEqual(comandas('7'), ['Balcão']);
  deepEqual(comandas('balc'), ['Balcão']);
  deepEqual(comandas('12'), []);
  const deJoao = [{ nome: 'João Pedro' }, { nome: 'João Vitor' }];
  // Every word said counts when both bills share the first name.
  deepEqual(comandasPeloTermo('joao pedro', deJoao), [deJoao[0]]);
});

// The sentences are compared whole, so a change of wording in the answers has to be made here too.
// The debt of 0.003 is shown as zero and counted as none: the total is 1234.50 + 20 = 1254.50,
// from 2 customers. Where `comandasAbertas` is null, the answer makes no claim about open bills.
test('credit and open bills are told by the amounts in the till', () => {
  const respostas: [ShopQuestion, unknown, string][] = [
    [
      { tipo: 'devedores' },
      LIDOS.clientes,
      'Você tem R$ 1.254,50 a receber no fiado, de 2 clientes. Quem mais deve: BAR DO PORTO, R$ 1.234,50; Zé, R$ 20,00.',
    ],
    [{ tipo: 'devedores' }, { success: true, clientes: [] }, 'Ninguém está devendo no fiado.'],
    [
      { tipo: 'fiado', nome: 'bar do porto' },
      LIDOS.clientes,
      'BAR DO PORTO deve R$ 1.234,50. O limite é R$ 1.000,00.',
    ],
    [{ tipo: 'fiado', nome: 'bar da praia' }, LIDOS.clientes, 'BAR DA PRAIA não está devendo nada no fiado.'],
    [
      { tipo: 'fiado', nome: 'bar da praia' },
      { ...LIDOS.clientes, comandasAbertas: null },
      'BAR DA PRAIA não está devendo nada.',
    ],
    [
      { tipo: 'fiado', nome: 'bar' },
      LIDOS.clientes,
      'Tem 2 clientes com esse nome: BAR DO PORTO, R$ 1.234,50; BAR DA PRAIA, R$ 0,00.',
    ],
    [{ tipo: 'fiado', nome: 'ze' }, LIDOS.clientes, 'Zé deve R$ 20,00. Na comanda: MESA 05 · Zé, R$ 26,50.'],
    [
      { tipo: 'fiado', nome: 'doutor alcides' },
      { success: true, clientes: [{ nome: 'Dr. Alcides', divida: 65 }], comandasAbertas: [] },
      'Dr. Alcides deve R$ 65,00.',
    ],
    [
      { tipo: 'fiado', nome: 'ze filho' },
      LIDOS.clientes,
      'Zé Filho compra na conta de Zé. Pergunte quanto Zé deve.',
    ],
    [{ tipo: 'fiado', nome: 'rita' }, LIDOS.clientes, 'Rita não tem fiado. Na comanda: Rita, R$ 4,00.'],
    [
      { tipo: 'fiado', nome: 'ana' },
      LIDOS.clientes,
      'Não encontrei ninguém chamado ana — nem no fiado, nem nas comandas abertas.',
    ],
    [
      { tipo: 'fiado', nome: 'ana' },
      { ...LIDOS.clientes, comandasAbertas: null },
      'Não achei nenhum cliente chamado ana.',
    ],
    [{ tipo: 'comandas' }, LIDOS.comandas, 'Tem 3 comandas abertas, somando R$ 40,50.'],
    [{ tipo: 'comandas' }, { success: true, comandas: [] }, 'Não tem nenhuma comanda aberta.'],
    [
      { tipo: 'comanda', termo: '7' },
      LIDOS.comandas,
      'A COMANDA 007 · Balcão está em R$ 10,00, com 3 lançamentos.',
    ],
    [{ tipo: 'comanda', termo: '9' }, LIDOS.comandas, 'Não tem comanda aberta com o número 9.'],
    [{ tipo: 'comanda', termo: 'ana' }, LIDOS.comandas, 'Não tem comanda aberta com o nome ana.'],
  ];
  for (const [pergunta, dados, resposta] of respostas) equal(dizer(pergunta, dados), resposta);

  // The limit of 1000 less a debt of 1234.50 would be negative, but what may still be taken stops
  // at zero. The due date of -2 is told as two days past.
  deepEqual(mostrar({ tipo: 'fiado', nome: 'bar do porto' }, LIDOS.clientes), [
    '📒 BAR DO PORTO',
    'Deve|R$ 1.234,50',
    'Limite|R$ 1.000,00',
    'Ainda pode pegar|R$ 0,00',
    'Vencimento|venceu há 2 dia(s)',
    'Dependentes|1',
    'Da ficha do cliente no caixa.',
  ]);
  // One customer more than the window lists. The debts run from 1 to 31, which add up to 496.
  const muitos = Array.from({ length: 31 }, (_, i) => ({ nome: `C${i}`, divida: i + 1 }));
  const lista = mostrar({ tipo: 'devedores' }, { success: true, clientes: muitos });
  // 33 entries are the title, 30 rows, the total and the footer. The largest debt comes first
  // although it was last in the data, and the total still includes the customer left out of the
  // rows.
  deepEqual(
    [lista.length, lista[1], lista.at(-2), lista.at(-1)],
    [33, 'C30|R$ 31,00', 'Total|R$ 496,00', 'Mais 1 na aba Clientes.'],
  );
});

// Covers the three kinds of question whose data are not lists of customers or bills.
test("the drawer, the shelves and the shop's own data", () => {
  const resumo = {
    success: true,
    valor_abertura: 100,
    total_vendas: 3,
    total_geral: 250,
    total_sangrias: 50,
    esperado_em_caixa: 180,
  };
  // Five products with a stock of 0, 0.5, 1, 1.5 and 2: one more than the sentence names, and with
  // fractions, which have to be said with a comma.
  const poucos = ['Coca', 'Pão', 'Gelo', 'Sal', 'Mel'].map((nome, estoque) => ({
    nome,
    estoque: estoque / 2,
  }));
  // There is no trade name in `dados`, so that question has to fall back on `nome`. The null
  // e-mail has to be told as not filled in.
  const loja = {
    success: true,
    nome: 'Cantina',
    cnpj: '12345678000190',
    dados: { logradouro: 'Rua A', numero: 12, municipio: 'Natal', uf: 'RN', cep: '59000-000', email: null },
  };
  // A CNPJ of 14 digits gets its punctuation and one with letters keeps it, while a number of 11
  // digits is told as bare digits. A refused summary still lets the answer say that the till is
  // open.
  const respostas: [ShopQuestion, unknown, string][] = [
    [
      { tipo: 'caixaAgora' },
      { status: { aberto: true, usuario_nome: 'Marina' }, resumo },
      'O caixa está aberto, aberto por Marina. Na gaveta deve ter R$ 180,00 em dinheiro.',
    ],
    [
      { tipo: 'caixaAgora' },
      { status: { aberto: true }, resumo: { semPermissao: true } },
      'O caixa está aberto.',
    ],
    [{ tipo: 'caixaAgora' }, { status: { aberto: false }, resumo }, 'O caixa está fechado.'],
    [{ tipo: 'caixaAgora' }, { status: null, resumo: null }, 'Não consegui ler o caixa agora.'],
    [
      { tipo: 'acabando' },
      { success: true, stats: { estoque_baixo: poucos } },
      'Estão acabando: Coca, 0; Pão, 0,5; Gelo, 1; Sal, 1,5, e mais 1.',
    ],
    [
      { tipo: 'acabando' },
      { success: true, stats: { estoque_baixo: [] } },
      'Nada está acabando: todo produto tem mais de 5 no estoque.',
    ],
    [{ tipo: 'dadosDaLoja', campo: 'cnpj' }, loja, 'O CNPJ da loja é 12.345.678/0001-90.'],
    [
      { tipo: 'dadosDaLoja', campo: 'cnpj' },
      { ...loja, cnpj: '12.ABC.345/01DE-35' },
      'O CNPJ da loja é 12.ABC.345/01DE-35.',
    ],
    [
      { tipo: 'dadosDaLoja', campo: 'cnpj' },
      { ...loja, cnpj: '123.456.789-09' },
      'O CNPJ da loja é 12345678909.',
    ],
    [{ tipo: 'dadosDaLoja', campo: 'nome_fantasia' }, loja, 'O nome fantasia é Cantina.'],
    [
      { tipo: 'dadosDaLoja', campo: 'endereco' },
      loja,
      'O endereço da loja é Rua A, 12 — Natal/RN — CEP 59000-000.',
    ],
    [
      { tipo: 'dadosDaLoja', campo: 'email' },
      loja,
      'O e-mail da loja não está no cadastro do caixa. Dá para pôr em Config, Minha loja.',
    ],
  ];
  for (const [pergunta, dados, resposta] of respostas) equal(dizer(pergunta, dados), resposta);
  // The amount in the drawer is the till's own: 100 + 250 − 50 would be 300, yet 180 is shown.
  // There is no row for `total_suprimentos`, because the summary has none.
  deepEqual(mostrar({ tipo: 'caixaAgora' }, { status: { aberto: true }, resumo }), [
    '💵 O caixa agora',
    'Troco inicial|R$ 100,00',
    'Vendas de hoje|3 · R$ 250,00',
    'Sangrias|− R$ 50,00',
    'Deve ter na gaveta|R$ 180,00',
    'Só o dinheiro em espécie: PIX e cartão não ficam na gaveta.',
  ]);
});

// A failed reading must not sound like a zero or an empty list.
test('what could not be read is never an amount', () => {
  const perguntas: [ShopQuestion, string][] = [
    [{ tipo: 'devedores' }, 'Não consegui ler os clientes do caixa agora.'],
    [{ tipo: 'fiado', nome: 'ze' }, 'Não consegui ler os clientes do caixa agora.'],
    [{ tipo: 'comandas' }, 'Não consegui ler as comandas do caixa agora.'],
    [{ tipo: 'comanda', termo: '5' }, 'Não consegui ler as comandas do caixa agora.'],
    [{ tipo: 'acabando' }, 'Não consegui ler o estoque do caixa agora.'],
    [{ tipo: 'caixaAgora' }, 'Não consegui ler o caixa agora.'],
  ];
  // A refusal arrives as a record without `success` and gets the sentence of its own subject. Null
  // is no record, so every kind gets the same sentence. Neither brings a window.
  for (const [pergunta, resposta] of perguntas) {
    deepEqual(respostaDaPergunta(pergunta, { semPermissao: true }), { resposta, modal: null });
    deepEqual(respostaDaPergunta(pergunta, null), {
      resposta: 'O caixa não está aberto neste aparelho.',
      modal: null,
    });
  }
});
