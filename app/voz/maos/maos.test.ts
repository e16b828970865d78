/*
 * Tests the conversation's hands from a list of actions to the outcomes told. Most tests use
 * `fazer`, which plays a scripted page and checks which scripts were sent and in what order, so a
 * needless read fails as surely as a wrong sentence. The last test runs the same hands against a
 * working test till, where state carries over from one step to the next. The order of its steps
 * therefore matters.
 */
import { deepEqual } from 'node:assert/strict';
import { test } from 'node:test';
import { PRAZO_ESTOURADO } from '../../base/prazo.ts';
import { abrirCaixaDeTeste } from '../caixa/caixaDeProva.ts';
import { JS_DO_CARRINHO_ATUAL, JS_DOS_CLIENTES } from '../caixa/leituras.ts';
import { jsDeAnotarNoFiado, jsDePagarPelaVoz } from '../caixa/pagamento.ts';
import { jsDeClicar } from '../caixa/tela.ts';
import { jsDeTirar, jsDoCarrinho } from '../caixa/venda.ts';
import { catalogoNumerado } from '../conversa/catalogo.ts';
import type { TillProduct } from '../tipos.ts';
import { criarMaosDaConversa } from './maos.ts';
import { procurarDeLonge } from './procura.ts';
import type { ActionOutcome, VoiceAction } from './tipos.ts';

/**
 * Every product costs 5 here, so an expected amount that differs shows that the figure came from
 * the page.
 */
const produto = (id: string, nome: string): TillProduct => ({
  id,
  nome,
  preco: 5,
  estoque: 10,
  vendido_por_peso: false,
});
const guarana = produto('1', 'Guaraná');
const agua = produto('2', 'Água');
const pao = produto('3', 'Pão');

/**
 * Builds the context of one turn; the numbered catalogue has to come from the same products as the
 * plain one.
 */
const escolher = (...catalogo: TillProduct[]) => ({ catalogo, numerado: catalogoNumerado(catalogo, [], []) });

/** Carries the actions out in a page that gives these answers to these scripts, and to no others. */
async function fazer(
  acoes: readonly VoiceAction[],
  ...pagina: [codigo: string, resposta: unknown][]
): Promise<ActionOutcome[]> {
  // Scripts received so far. Its length also points to the next expected answer, so each answer is
  // used once and in order.
  const chamadas: string[] = [];
  const { fazerAcoes } = criarMaosDaConversa({
    programa: {
      trocar: () => {},
      async noCaixa(codigo) {
        // A call beyond the script gets null and is recorded with its full code, which makes the
        // comparison at the end fail and show what was sent.
        const [esperado, resposta] = pagina[chamadas.length] ?? ['nada', null];
        // Before it the page is made ready for a change of the sale.
        chamadas.push(codigo.endsWith(esperado) ? esperado : codigo);
        return resposta;
      },
      naVitrine: async () => null,
      abrirNaVitrine: () => {},
    },
    perguntar: () => {},
  });
  const feitas = await fazerAcoes(acoes, escolher(guarana, agua, pao));
  // Comparing the whole list also catches expected scripts that were never sent.
  deepEqual(
    chamadas,
    pagina.map(([codigo]) => codigo),
  );
  return feitas;
}

const colocar = (produto: TillProduct, quantidade = 1): VoiceAction => ({
  tipo: 'colocar',
  produto,
  quantidade,
});
const anotar = (produto: TillProduct, cliente: string): VoiceAction => ({
  tipo: 'anotar',
  produto,
  quantidade: 1,
  cliente,
});
const item = ({ id, nome }: TillProduct, quantidade = 1) => ({ id, nome, quantidade });
/**
 * The same product as the till's cart holds it: the identifier is called `codigo` there, and `id`
 * in what `item` sends.
 */
const linha = ({ id, nome }: TillProduct, quantidade = 1) => ({ codigo: id, nome, quantidade });
/**
 * `total` is given apart from the lines, so a test can have a discount that the lines don't show.
 */
const carrinho = (total: number, ...itens: (ReturnType<typeof linha> & { preco?: number })[]) => ({
  comanda: false,
  total,
  itens,
});
/**
 * A null quantity takes out all units of the product: the cart holds 2 in the first test, and 2
 * go.
 */
const tirarGuarana: VoiceAction = { tipo: 'tirar', produto: guarana, quantidade: null };

// Five actions make three steps, because the removal breaks the run of products. The missing Pão
// fails its whole group, yet the removal and the last product are still carried out. The final
// cart read runs out of time, which costs only the total: "Coloquei 1 Água." comes without
// `valores`.
test('products that follow each other go into the cart at once, and are told once', async () => {
  deepEqual(
    await fazer(
      [colocar(guarana, 2), colocar(agua), colocar(pao), tirarGuarana, colocar(agua)],
      [
        jsDoCarrinho([item(guarana, 2), item(agua), item(pao)]),
        {
          ok: true,
          postos: [
            { nome: 'GUARANÁ LATA', quantidade: 2 },
            { nome: 'Água', quantidade: 1 },
          ],
          naoAchei: ['Pão'],
        },
      ],
      [JS_DO_CARRINHO_ATUAL, carrinho(15)],
      [JS_DO_CARRINHO_ATUAL, carrinho(15, linha(guarana, 2))],
      [jsDeTirar('1'), { ok: true, nome: 'Guaraná', tirou: 2, sobrou: 0 }],
      [jsDoCarrinho([item(agua)]), { ok: true, postos: [{ nome: 'Água', quantidade: 1 }], naoAchei: [] }],
      [JS_DO_CARRINHO_ATUAL, PRAZO_ESTOURADO],
    ),
    [
      { ok: false, texto: 'Coloquei 2 GUARANÁ LATA, 1 Água. Não achei Pão.', valores: [15] },
      { ok: false, texto: '' },
      { ok: false, texto: '' },
      { ok: true, texto: 'Tirei Guaraná do carrinho.' },
      { ok: true, texto: 'Coloquei 1 Água.' },
    ],
  );
});

test('no account is charged on a guess', async () => {
  // "bar" fits two of these names and "rita" one, which covers both the ambiguous and the clear
  // case.
  const clientes = [{ nome: 'Bar do Porto' }, { nome: 'Bar da Praia' }, { nome: 'Rita' }];
  const qual = { ok: false, texto: 'Tem mais de um: Bar do Porto ou Bar da Praia. Qual?' };
  const noFiado: VoiceAction = {
    tipo: 'pagar',
    forma: 'Fiado',
    cliente: 'bar',
    finalizar: true,
    recebido: null,
  };
  // The customer list is the only script expected, so an unclear name must stop the payment before
  // anything is charged.
  deepEqual(await fazer([noFiado], [JS_DOS_CLIENTES, { clientes }]), [qual]);
  // The two products for "bar" form one step, with one read and one question; the second outcome
  // has an empty text. Another name starts another step, and the failure before it doesn't stop
  // Rita's sale. The last reply carries no list, so Zé is not found.
  deepEqual(
    await fazer(
      [anotar(agua, 'bar'), anotar(pao, 'bar'), anotar(agua, 'rita'), anotar(agua, 'Zé')],
      [JS_DOS_CLIENTES, { clientes }],
      [JS_DOS_CLIENTES, { clientes }],
      [jsDeAnotarNoFiado('Rita', [linha(agua)]), { ok: true, total: 3.5 }],
      [JS_DOS_CLIENTES, { semPermissao: true }],
    ),
    [
      qual,
      { ok: false, texto: '' },
      { ok: true, texto: 'Anotei 1 Água na conta de Rita: R$ 3,50.', valores: [3.5] },
      { ok: false, texto: 'Não achei Zé no cadastro de clientes.' },
    ],
  );
});

// Five actions, four steps. A late change to the cart is reported as finishing, because repeating
// it could do it twice. A late read changes nothing, so it is reported as no till. The two
// removals show both sides: the first is late while reading the cart, the second while taking the
// product out.
test('what the page is late with is finishing; what was only to be read did not happen', async () => {
  const terminando = {
    ok: true,
    texto: 'Mandei fazer — está terminando na tela.',
    dizer: 'Está terminando na tela.',
  };
  const semCaixa = { ok: false, texto: 'O caixa não está aberto neste aparelho.' };
  deepEqual(
    await fazer(
      [colocar(guarana), colocar(agua), tirarGuarana, anotar(agua, 'Rita'), tirarGuarana],
      [jsDoCarrinho([item(guarana), item(agua)]), PRAZO_ESTOURADO],
      [JS_DO_CARRINHO_ATUAL, PRAZO_ESTOURADO],
      [JS_DOS_CLIENTES, PRAZO_ESTOURADO],
      [JS_DO_CARRINHO_ATUAL, carrinho(5, linha(guarana))],
      [jsDeTirar('1'), PRAZO_ESTOURADO],
    ),
    [terminando, { ok: true, texto: '' }, semCaixa, semCaixa, terminando],
  );
});

test('what a sale would come to is reckoned from what stands on the screen', async () => {
  // `quantidade` is the amount there would be in the end, and `muda` the difference from the cart:
  // 3 Guaraná where 2 stand is a change of 1.
  const mudaria = (um: TillProduct, quantidade: number, muda: number) => ({ ...um, quantidade, muda });
  // Two reais were taken off, and the guaraná was sold at another price.
  const naTela = carrinho(17, { ...linha(guarana, 2), preco: 7 }, { ...linha(agua), preco: 5 });
  // Both sums start from the 17 on the screen and use the cart's price of 7, not the catalogue's
  // 5. One more Guaraná gives 17 + 7 = 24. Removing both and adding a Pão gives 17 − 14 + 5 = 8,
  // and the reduction already made stays in.
  for (const [mudam, texto] of [
    [[mudaria(guarana, 3, 1)], 'Com 3 Guaraná (21 reais) a venda fica em 24 reais.'],
    [
      [mudaria(guarana, 0, -2), mudaria(pao, 1, 1)],
      'Sem Guaraná e com 1 Pão (5 reais) a venda fica em 8 reais.',
    ],
  ] as const)
    deepEqual(await fazer([{ tipo: 'ficaria', jeitos: [mudam] }], [JS_DO_CARRINHO_ATUAL, naTela]), [
      { ok: true, texto },
    ]);
});

// Each row holds an action, the script it must send, the page's reply and the outcome told. A card
// terminal gives a prompt to pass the card instead of a closed sale, and a closed till's own
// reason is passed on unchanged.
test('what only some tills answer', async () => {
  const noCartao = { forma: 'Cartão', cliente: '', finalizar: true, recebido: null } as const;
  const pagar = jsDePagarPelaVoz(noCartao);
  // Unconfirmed, so the page may refuse a button that deletes. The answer then names the button,
  // where the page's reason only says "Esse botão".
  const excluir = { tipo: 'clicar', texto: 'Excluir', confirmado: false } as const;
  const naMaquininha = {
    ok: true,
    texto: 'Passa o cartão na maquininha: R$ 12,00.',
    valores: [12],
    dizer: 'Passa o cartão na maquininha.',
  };
  for (const [acao, codigo, resposta, resultado] of [
    [{ tipo: 'pagar', ...noCartao }, pagar, { ok: true, tef: true, total: 12 }, naMaquininha],
    [
      { tipo: 'pagar', ...noCartao },
      pagar,
      { ok: false, motivo: 'O caixa está fechado. Abra o caixa primeiro.' },
      { ok: false, texto: 'O caixa está fechado. Abra o caixa primeiro.' },
    ],
    [
      excluir,
      jsDeClicar('Excluir', false),
      { ok: false, perigo: true, motivo: 'Esse botão apaga ou desfaz. Confirma?' },
      { ok: false, texto: 'O botão Excluir apaga ou desfaz. Confirma?' },
    ],
  ] as const) {
    deepEqual(await fazer([acao], [codigo, resposta]), [resultado]);
  }
});

// Both words are misspelt. Antarctica comes first because it resembles both, while Heineken shares
// only the beer.
test('a brand said wrong finds its products, the closest first', () => {
  const nomes = ['Cerveja Heineken 350ml', 'Cerveja Antarctica', 'Heinz ketchup', 'Coco ralado'];
  const longe = (termo: string) =>
    procurarDeLonge(
      termo,
      nomes.map((nome) => ({ nome })),
    ).map(({ nome }) => nome);
  deepEqual(longe('serveja antartika'), ['Cerveja Antarctica', 'Cerveja Heineken 350ml']);
  // One differing letter in a short word is not close enough: "coca" must not offer "Coco ralado".
  deepEqual(longe('coca'), []);
});

// One long session at the test till. The cart, prices, open windows and recorded sales pass from
// each block to the next, so a step moved or removed changes the amounts expected later.
test('a morning at the till', async () => {
  const caixa = await abrirCaixaDeTeste();
  try {
    await caixa.comecarDeNovo();
    const { fazerAcoes, situacaoDoCaixa } = criarMaosDaConversa({
      programa: {
        trocar: () => {},
        noCaixa: (codigo) => caixa.pagina.evaluate(codigo),
        naVitrine: async () => null,
        abrirNaVitrine: () => {},
      },
      perguntar: () => {},
    });
    // The identifiers tie these to products the till knows. The price and stock given here stay in
    // the conversation's catalogue; the till charges its own.
    const cafe = produto('102', 'Café coado');
    const xis = produto('106', 'X-salada');
    // Keeps the texts alone. Products placed together leave empty texts after the first, and those
    // are dropped.
    const dizer = async (...acoes: VoiceAction[]) => {
      const feitas = await fazerAcoes(acoes, escolher(cafe, xis));
      return feitas.map(({ texto }) => texto).filter(Boolean);
    };
    // Common part of the payments below; each adds its `forma` and overrides what differs.
    const pagar = { tipo: 'pagar', cliente: '', finalizar: true, recebido: null } as const;

    // 21,90 is the till's price for the X-salada, and "benedito" is told as the registered name.
    deepEqual(await dizer(colocar(xis), { ...pagar, forma: 'Fiado', cliente: 'benedito' }), [
      'Coloquei 1 X-salada.',
      'Lancei R$ 21,90 no fiado de Seu Benedito.',
    ]);
    // Three coffees at 4,00 and one X-salada at 21,90 make 33,90; ten per cent off is 3,39,
    // leaving 30,51, and 50 returns 19,49. The coffee for Marina is noted in between and leaves
    // the open cart and its total alone.
    deepEqual(
      await dizer(
        colocar(cafe, 3),
        colocar(xis),
        { tipo: 'desconto', percentual: 10 },
        anotar(cafe, 'Marina'),
        { ...pagar, forma: 'Dinheiro', recebido: 50 },
      ),
      [
        'Coloquei 3 Café coado, 1 X-salada.',
        'Dei R$ 3,39 de desconto. A venda ficou em R$ 30,51.',
        'Anotei 1 Café coado na conta de Marina Souza: R$ 4,00.',
        'Venda fechada. O troco é R$ 19,49.',
      ],
    );
    // The new price of 4,50 counts for the coffees sold from here on, and 96 + 24 gives the stock
    // of 120. The search answers from the conversation's catalogue, hence R$ 5,00 for the
    // X-salada. Closing the till stops at its confirmation, so the sales below can go on.
    deepEqual(
      await dizer(
        { tipo: 'editar_produto', produto: cafe, mudar: { preco: 4.5, custo: 1 } },
        { tipo: 'entrada_estoque', produto: cafe, quantidade: 24 },
        { tipo: 'consultar', assunto: 'comanda', nome: 'a mesa 4', periodo: 'hoje' },
        { tipo: 'procurar', termo: 'salada' },
        { tipo: 'ir_para', tela: 'Vendas no caixa' },
        { tipo: 'fechar_caixa' },
      ),
      [
        'Pronto, Café coado: preço de R$ 4,00 para R$ 4,50, custo R$ 1,00.',
        'Pronto, Café coado: estoque de 96 para 120.',
        'A COMANDA 004 · Mesa 4 está em R$ 56,80, com 2 lançamentos.',
        '2 | X-salada | R$ 5,00 | estoque 10',
        'Abrindo Vendas no caixa.',
        'Confirme na tela para fechar o caixa.',
      ],
    );
    // A PIX code on the screen locks the sale: the addition and the removal are both refused until
    // the window is closed. The same removal then succeeds and leaves the cart empty for the next
    // block.
    deepEqual(
      await dizer(
        colocar(cafe),
        { ...pagar, forma: 'PIX' },
        colocar(xis),
        { tipo: 'tirar', produto: cafe, quantidade: null },
        { tipo: 'fechar_janela' },
        { tipo: 'tirar', produto: cafe, quantidade: null },
      ),
      [
        'Coloquei 1 Café coado.',
        'O QR Code do PIX está na tela: R$ 4,50.',
        ...Array(2).fill('Não mexi na venda: tem um pagamento esperando na tela. Feche ele primeiro.'),
        'Fechei Pagamento.',
        'Tirei Café coado do carrinho.',
      ],
    );
    // From here a card payment goes to the terminal; PIX still shows its code on the screen.
    await caixa.pagina.evaluate('tela.maquininha = true');
    // This payment is left open on purpose, as the starting point of the next check. There the
    // product is refused, and so the charge in the same request is not attempted.
    deepEqual(await dizer(colocar(cafe), { ...pagar, forma: 'PIX' }), [
      'Coloquei 1 Café coado.',
      'O QR Code do PIX está na tela: R$ 4,50.',
    ]);
    // While the customer looks for the phone, somebody asks for one more.
    deepEqual(await dizer(colocar(xis), { ...pagar, forma: 'Dinheiro' }), [
      'Não mexi na venda: tem um pagamento esperando na tela. Feche ele primeiro.',
      'Não cobrei: a venda não ficou como você pediu.',
    ]);
    // Closes the waiting payment and takes the coffee out, so the next sale comes to one coffee,
    // 4,50.
    await dizer({ tipo: 'fechar_janela' }, { tipo: 'tirar', produto: cafe, quantidade: null });
    // The payment succeeds before the second product is tried, so the failure after it doesn't
    // undo it. The product is refused because the terminal is still busy with the sale.
    deepEqual(await dizer(colocar(cafe), { ...pagar, forma: 'Cartão' }, colocar(xis)), [
      'Coloquei 1 Café coado.',
      'Passa o cartão na maquininha: R$ 4,50.',
      'Tem uma venda fechando agora. Tente de novo.',
    ]);
    // The card is taken after the outcome was told, so the sales may be read only once this text
    // appears.
    await caixa.pagina.waitForSelector('text=Venda recebida: Cartão');
    // The PIX payments that were closed unpaid left no sale. Marina's 4,00 stands before the cash
    // sale because it was recorded while that cart was still open.
    deepEqual(
      caixa.livro.vendas.map(({ forma, total }) => [forma, total]),
      [
        ['Fiado', 21.9],
        ['Fiado', 4],
        ['Dinheiro', 30.51],
        ['Cartão', 4.5],
      ],
    );
    const situacao = await situacaoDoCaixa();
    // An answering page leaves `semCaixa` undefined, and that check is also what lets TypeScript
    // reach `tela`.
    deepEqual([situacao.semCaixa, !situacao.semCaixa && situacao.tela?.aba], [undefined, 'vendas']);
  } finally {
    // Runs when a check fails too, so the test till doesn't stay open.
    await caixa.fechar();
  }
});
