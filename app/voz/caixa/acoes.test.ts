/*
 * Runs the voice's scripts against a simulated till in a real browser, and checks what they answer
 * and what the page and the till's ledger hold afterwards. One till and one page serve all the
 * tests. Before each test the ledger is put back and the page loaded anew, so whatever a test set
 * or deleted in the page is gone for the next. Refusals are compared by their text, so a changed
 * message has to be changed here as well.
 */
import { deepEqual, equal, match } from 'node:assert/strict';
import { after, before, beforeEach, test } from 'node:test';
import { jsDoAcrescimo, jsDoDesconto } from './ajustes.ts';
import { jsDeCadastrarCliente, jsDeCadastrarProduto, jsDeEditarProduto } from './cadastros.ts';
import { abrirCaixaDeTeste } from './caixaDeProva.ts';
import { JS_DE_ABRIR_A_GAVETA, jsDoMovimento } from './gaveta.ts';
import { jsDoPagamentoAvulso } from './valorLivre.ts';
import { jsDoCarrinho } from './venda.ts';

/**
 * Filled in by the before hook, so it can be read inside tests and hooks but not while the module
 * loads.
 */
let caixa: Awaited<ReturnType<typeof abrirCaixaDeTeste>>;
before(async () => {
  caixa = await abrirCaixaDeTeste();
});
beforeEach(() => caixa.comecarDeNovo());
after(() => caixa.fechar());

/**
 * The builders give scripts as strings; evaluate runs one in the page and waits for the promise if
 * it returns one.
 */
const rodar = (roteiro: string): Promise<Record<string, unknown>> => caixa.pagina.evaluate(roteiro);
const motivoDe = async (roteiro: string) => (await rodar(roteiro)).motivo;
const vender = (id: string, quantidade = 1) => rodar(jsDoCarrinho([{ id, nome: id, quantidade }]));
const fecharOCaixa = () => caixa.pagina.evaluate('abrirOuFechar({ aberto: false })');
/**
 * Looks in the simulated till's ledger, not in the copy that the page holds.
 */
const noLivro = (codigo: string) => caixa.livro.produtos.find((produto) => produto.codigo === codigo);

test('an amount without products is paid, and never over a sale', async () => {
  // With no forma given the payment goes by PIX, and the answer says pix instead of aberto.
  deepEqual(await rodar(jsDoPagamentoAvulso({ valor: 12.5, descricao: 'Frete' })), {
    ok: true,
    pix: true,
    valor: 12.5,
  });
  equal(await caixa.pagina.inputValue('#personalizadoDescricao'), 'Frete');
  await caixa.comecarDeNovo();
  deepEqual(await rodar(jsDoPagamentoAvulso({ valor: 7, forma: 'Dinheiro' })), {
    ok: true,
    aberto: true,
    valor: 7,
  });

  await caixa.comecarDeNovo();
  equal(await motivoDe(jsDoPagamentoAvulso({ valor: 0 })), 'O caixa não aceitou esse valor.');
  equal(await caixa.pagina.locator('.active.payment-modal').count(), 0);
  // 0.5 is an amount, but less than a PIX may be, so it has a refusal of its own.
  equal(await motivoDe(jsDoPagamentoAvulso({ valor: 0.5 })), 'O menor PIX é de R$ 1,00.');
  await caixa.comecarDeNovo();
  await vender('109');
  match(String(await motivoDe(jsDoPagamentoAvulso({ valor: 5 }))), /^Tem itens no carrinho — /);
  equal(await caixa.pagina.locator('.active.payment-modal').count(), 0);
  await fecharOCaixa();
  equal(await motivoDe(jsDoPagamentoAvulso({ valor: 5 })), 'O caixa está fechado. Abra o caixa primeiro.');
});

test('discounts add up by line, surcharges take the place of the last', async () => {
  equal(await motivoDe(jsDoDesconto({ valor: 2 })), 'O carrinho está vazio.');
  await vender('109', 2); // R$ 13,00
  // 0.35 × 49.90 is 17.465, rounded to 17.47, so the cart comes to 30.47.
  await vender('113', 0.35); // R$ 17,47 of cheese
  // Gives the text of a refusal, or else the discount just given, the discount of the whole sale,
  // the total and the name of the line.
  const desconto = async (pedido: Parameters<typeof jsDoDesconto>[0]) => {
    const { motivo, ...dado } = await rodar(jsDoDesconto(pedido));
    return motivo ?? [dado.desconto, dado.descontoTotal, dado.total, dado.item];
  };
  deepEqual(await desconto({ valor: 2 }), [2, 2, 28.47, '']);
  // 10% of the 13.00 line is 1.30; with the 2.00 already given that makes 3.30, and 30.47 − 3.30
  // leaves 27.17.
  deepEqual(await desconto({ percentual: 10, codigo: '109' }), [1.3, 3.3, 27.17, 'Guaraná lata']);
  // The discount field is written with a point, the surcharge field further down with a comma.
  equal(await caixa.pagina.inputValue('#descontoInput'), '3.30');
  // The rows build on each other, and a refused one leaves the discount as it was. 17.47 on top of
  // 3.30 gives 20.77; the 12 then fits its line of 13.00 but would bring the sale to 32.77, more
  // than 30.47. The last row names no line, so its 15.24 replaces the 20.77.
  for (const [pedido, motivo] of [
    [{ valor: 14, codigo: '109' }, 'O desconto passa do valor do item.'],
    [{ valor: 31 }, 'O desconto passa do valor da venda.'],
    [{ percentual: 100, codigo: '113' }, [17.47, 20.77, 9.7, 'Queijo minas kg']],
    [{ valor: 12, codigo: '109' }, 'O desconto passa do valor da venda.'],
    [{ valor: 0 }, 'Esse desconto não dá.'],
    [{ valor: 1, codigo: '110' }, 'Esse produto não está no carrinho.'],
    [{ percentual: 50 }, [15.24, 15.24, 15.23, '']], // half a cent goes up
  ] as const)
    deepEqual(await desconto(pedido), motivo);

  deepEqual(await rodar(jsDoAcrescimo({ valor: 0.5 })), { ok: true, acrescimo: 0.5, total: 15.73 });
  equal(await caixa.pagina.inputValue('#acrescimoInput'), '0,50');
  // 10% is taken of the 30.47 before the discount: 3.047 becomes 3.05, which replaces the 0.50,
  // and 15.23 + 3.05 is 18.28.
  deepEqual(await rodar(jsDoAcrescimo({ percentual: 10 })), { ok: true, acrescimo: 3.05, total: 18.28 });
  equal(await motivoDe(jsDoAcrescimo({ valor: 1e6 })), 'Esse acréscimo é grande demais.');
  // The customer's card is in the terminal, for the amount that stands there.
  await caixa.pagina.evaluate('finalizandoAgora = true');
  equal(await motivoDe(jsDoDesconto({ valor: 1 })), 'Tem uma venda fechando agora. Tente de novo.');
  // Put back, or the surcharge below would be refused for this reason and not for the comanda.
  await caixa.pagina.evaluate('finalizandoAgora = false');
  await caixa.pagina.click('text=Comandas');
  // Mesa 7 has to hold items, since an empty cart is refused before the comanda is looked at.
  await caixa.pagina.click('li:has-text("Mesa 7") >> text=Abrir');
  match(String(await motivoDe(jsDoAcrescimo({ valor: 1 }))), /^Na comanda não tem acréscimo/);
});

test('a new product takes no code that another has', async () => {
  // The name holds both kinds of quotes, which have to survive the way into the script.
  const { codigo, ...cadastrado } = await rodar(
    jsDeCadastrarProduto({ nome: 'Pé d\'água "7"', preco: 9.9, estoque: 2.5, porPeso: true, ncm: '0406.10' }),
  );
  // Without a code of its own the product gets a 2 and eleven digits from the clock.
  match(String(codigo), /^2\d{11}$/);
  deepEqual(cadastrado, { ok: true, nome: 'PÉ D\'ÁGUA "7"', preco: 9.9, estoque: 2.5, ncm: '040610' });
  equal(noLivro(String(codigo))?.estoque, 2.5);
  // Only the digits of a code count, so "10-9" is 109, which is taken.
  equal(
    await motivoDe(jsDeCadastrarProduto({ nome: 'Outro', preco: 1, codigo: '10-9' })),
    'Esse código já é do produto Guaraná lata. Quer que eu mude esse?',
  );
  equal(noLivro('109')?.nome, 'Guaraná lata');
  // The script does not check the price itself; this reason comes back from sending the product.
  equal(await motivoDe(jsDeCadastrarProduto({ nome: 'De graça', preco: 0 })), 'o produto precisa de preço');
});

test("a product's change keeps its stock, whatever was sold since the page read it", async () => {
  const mudar = async (...pedido: Parameters<typeof jsDeEditarProduto>) => {
    const { motivo, depois } = await rodar(jsDeEditarProduto(...pedido));
    return motivo ?? depois;
  };
  // Another computer of the shop sells three while this page still shows 48.
  await caixa.mudarLivro({
    produtos: caixa.livro.produtos.map((um) => (um.codigo === '109' ? { ...um, estoque: 45 } : um)),
  });
  // Only the price was asked for, yet the stock is 45 and not 48, because the script reads the
  // products again first.
  deepEqual(await mudar('109', { preco: 7 }), { preco: 7, estoque: 45 });
  // What arrived wins over a stock said outright: 45 + 24 is 69, and the 1 is not used.
  deepEqual(await mudar('109', { somarEstoque: 24, estoque: 1 }), { preco: 7, estoque: 69 });
  // The voice has stopped waiting for the first, which the till still carries out.
  await Promise.all([mudar('109', { somarEstoque: 6 }), mudar('109', { preco: 8 })]);
  // Both changes hold: 69 + 6 is 75, and the price change did not write the 69 back.
  deepEqual([noLivro('109')?.estoque, noLivro('109')?.preco], [75, 8]);
  deepEqual(await mudar('113', { somarEstoque: 2.25 }), { preco: 49.9, estoque: 10.75 });
  // 110 ends on a whole number although 2.9 came in, while 113, sold by weight, keeps its
  // fraction.
  deepEqual(await mudar('110', { somarEstoque: 2.9 }), { preco: 3.5, estoque: 62 });
  equal(noLivro('113')?.estoque, 10.75);
  equal(await mudar('999', { preco: 1 }), 'Não achei esse produto no cadastro.');
  equal(await mudar('109', { preco: -1 }), 'o produto precisa de preço');
});

test('money is taken out and put in while the till is open, and the drawer opens for it', async () => {
  deepEqual(await rodar(jsDoMovimento('sangria', 50, 'Pagar o gás')), { ok: true, valor: 50 });
  // The script does not wait for the drawer, so the notice may come after the answer.
  await caixa.pagina.waitForSelector('text=Gaveta aberta');
  deepEqual(
    caixa.livro.movimentos.map(({ tipo, valor, motivo }) => [tipo, valor, motivo]),
    [['sangria', 50, 'Pagar o gás']],
  );
  // NaN is sent as 0, which the till refuses.
  equal(await motivoDe(jsDoMovimento('suprimento', Number.NaN)), 'diga o valor');
  await fecharOCaixa();
  equal(await motivoDe(jsDoMovimento('suprimento', 50)), 'O caixa está fechado.');
  // Neither refusal left a movement; only the sangria stands there.
  equal(caixa.livro.movimentos.length, 1);
  // The drawer opens by itself even with the till closed.
  deepEqual(await rodar(JS_DE_ABRIR_A_GAVETA), { ok: true });
});

test('nobody is registered twice', async () => {
  deepEqual(await rodar(jsDeCadastrarCliente(' Zé do Gás ', '(11) 90000-0199')), {
    ok: true,
    nome: 'Zé do Gás',
  });
  deepEqual(caixa.livro.clientes.at(-1), {
    nome: 'Zé do Gás',
    telefone: '11900000199',
    email: '',
    divida: 0,
  });
  // Accents and capitals do not make another customer.
  equal(await motivoDe(jsDeCadastrarCliente('ze do gas')), 'Já tem um cliente Zé do Gás no cadastro.');
  // Without the space the name has one letter, and two are the least.
  equal(await motivoDe(jsDeCadastrarCliente(' É')), 'Qual o nome do cliente?');
});

test('an older till says what it lacks, and nothing is half done', async () => {
  await vender('109');
  // Each row takes something from the same page and what is gone stays gone, so the order matters.
  // The rows of the two fields need the item in the cart, so state.itens goes after them, and
  // state goes last because other rows read it.
  for (const [falta, roteiro, motivo] of [
    ['#descontoInput', jsDoDesconto({ valor: 1 }), 'Não achei o campo do desconto.'],
    ['#acrescimoInput', jsDoAcrescimo({ valor: 1 }), 'Este caixa não tem o campo de acréscimo.'],
    ['abrirGaveta', JS_DE_ABRIR_A_GAVETA, 'Este caixa não abre a gaveta.'],
    [
      'corpoDoProduto',
      jsDeEditarProduto('109', { preco: 1 }),
      'Este caixa não deixa mudar o produto por aqui. Atualize o caixa.',
    ],
    ['state.itens', jsDoDesconto({ valor: 1 }), 'O carrinho está vazio.'],
    ['gerarPixDaVenda', jsDoPagamentoAvulso({ valor: 5 }), 'Este caixa não gera o PIX.'],
    [
      'abrirPagamentoPersonalizado',
      jsDoPagamentoAvulso({ valor: 5 }),
      'Este caixa ainda não tem o pagamento personalizado. Atualize o caixa.',
    ],
    ['state', jsDoMovimento('sangria', 5), 'O caixa não está aberto neste aparelho.'],
  ] as const) {
    // A name with # is an element to remove; the others are globals or properties to delete.
    await caixa.pagina.evaluate(
      falta.startsWith('#') ? `document.querySelector('${falta}').remove()` : `delete ${falta}`,
    );
    equal(await motivoDe(roteiro), motivo);
  }
  equal(await caixa.pagina.locator('.active.payment-modal').count(), 0);
  // After all the refusals the price is still 6.50 and no money has moved.
  deepEqual([noLivro('109')?.preco, caixa.livro.movimentos], [6.5, []]);
});
