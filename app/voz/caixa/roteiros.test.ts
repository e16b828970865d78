/*
 * Runs the scripts for the till in a test page and compares three things: what a script answers,
 * what the page then shows, and what the test server's book holds. One page serves the whole run
 * and is started afresh before each test, so tests do not depend on each other. Inside a test the
 * steps do build on one another: carts, windows and open sales carry over from line to line, and
 * moving a step changes the numbers after it.
 */
import { deepEqual, equal, match } from 'node:assert/strict';
import { after, before, beforeEach, test } from 'node:test';
import { JS_DE_FECHAR_O_CAIXA, jsDeAbrirOCaixa } from './abertura.ts';
import { abrirCaixaDeTeste } from './caixaDeProva.ts';
import {
  JS_DA_SITUACAO,
  JS_DO_CATALOGO,
  JS_DO_MAPA_DO_CAIXA,
  JS_DOS_CLIENTES,
  jsDoRelatorio,
} from './leituras.ts';
import { jsDoModal } from './modal.ts';
import { jsDeAnotarNoFiado, jsDePagarPelaVoz, jsDoPagamento } from './pagamento.ts';
import { jsDaAbaDoCaixa, jsDeIrNoCaixa, jsDeTirar, jsDeTrocar, jsDoCarrinho } from './venda.ts';

let caixa: Awaited<ReturnType<typeof abrirCaixaDeTeste>>;
before(async () => {
  caixa = await abrirCaixaDeTeste();
});
beforeEach(() => caixa.comecarDeNovo());
after(() => caixa.fechar());

/**
 * The script is evaluated as an expression, and a promise that it gives is waited for, so
 * asynchronous scripts need nothing more.
 */
const rodar = (roteiro: string): Promise<Record<string, unknown>> => caixa.pagina.evaluate(roteiro);
/**
 * The name is what was said, not what is registered; without one the id stands in for it.
 */
const item = (id: string, quantidade = 1, nome = id) => ({ id, nome, quantidade });
const fecharOCaixa = () => caixa.pagina.evaluate('abrirOuFechar({ aberto: false })');

test('products go in, out and in place of each other as if the screen were touched', async () => {
  // What was put in is reported by its registered name, and what was not found by the words that
  // were said: hence "Guaraná lata" in one list and "guaraná" in the other.
  deepEqual(await rodar(jsDoCarrinho([item('109', 3), item('999', 1, 'guaraná'), item('113', 2.6)])), {
    ok: true,
    postos: [
      { nome: 'Guaraná lata', quantidade: 3 },
      { nome: 'Queijo minas kg', quantidade: 2.6 },
    ],
    naoAchei: ['guaraná'],
  });
  deepEqual(await rodar(jsDeTirar('109', 1)), { ok: true, nome: 'Guaraná lata', tirou: 1, sobrou: 2 });
  // 2 × 6.50 = 13.00 and 2.6 × 49.90 = 129.74.
  deepEqual(await caixa.naVenda(), ['Guaraná lata 2 R$ 13,00', 'Queijo minas kg 2,6 kg R$ 129,74']);
  // From a weighed product to a counted one: the answer gives the 2.6 that was there, while the
  // cart below shows 3 waters, 3 × 3.50 = 10.50.
  deepEqual(await rodar(jsDeTrocar('113', '110')), {
    ok: true,
    saiu: 'Queijo minas kg',
    entrou: 'Água mineral',
    quantidade: 2.6,
  });
  deepEqual(await caixa.naVenda(), ['Guaraná lata 2 R$ 13,00', 'Água mineral 3 R$ 10,50']);
  // Asking for 5 when 2 are left takes the 2, and tirou tells how many really went.
  deepEqual(await rodar(jsDeTirar('109', 5)), { ok: true, nome: 'Guaraná lata', tirou: 2, sobrou: 0 });
  // sumiu is true when the thing to be taken out is no longer in the cart. In the exchange after
  // it the water is there and the new code is unknown, so sumiu is false and the cart stays whole.
  deepEqual(await rodar(jsDeTirar('109')), { ok: false, sumiu: true });
  deepEqual(await rodar(jsDeTrocar('110', '999')), { ok: false, sumiu: false });
  deepEqual(await caixa.naVenda(), ['Água mineral 3 R$ 10,50']);
});

test('with the till closed things go onto an open bill alone', async () => {
  await fecharOCaixa();
  deepEqual(await rodar(jsDoCarrinho([item('109')])), { ok: false, motivo: 'fechado' });
  await rodar(jsDaAbaDoCaixa('comandas'));
  await caixa.pagina.click('li:has-text("Mesa 7") >> text=Abrir');
  equal((await rodar(jsDoCarrinho([item('109')]))).ok, true);
  // The bill of the table came with one line, and the guaraná is the second.
  equal((await caixa.naVenda()).length, 2);
});

test('the till opens with the money that was said, and a person closes it', async () => {
  deepEqual(await rodar(jsDeAbrirOCaixa(100)), { ok: true, ja: true });
  // The script gets as far as the question. The book stays open until the button is clicked below,
  // as a person would do it.
  deepEqual(await rodar(JS_DE_FECHAR_O_CAIXA), { ok: true, perguntou: true });
  equal(caixa.livro.aberto, true);
  await caixa.pagina.click('text=Sim, fechar');
  await caixa.pagina.waitForSelector('text=O caixa está fechado');
  deepEqual(await rodar(JS_DE_FECHAR_O_CAIXA), { ok: true, jaFechado: true });

  // With no amount the till is not opened: the field for it gets the focus and the book stays
  // closed.
  deepEqual(await rodar(jsDeAbrirOCaixa(null)), { ok: true, pergunta: true });
  equal(await caixa.pagina.evaluate('document.activeElement.id'), 'valorAbertura');
  equal(caixa.livro.aberto, false);
  // A refused amount still answers ok, so a caller has to read aberto to know whether the till
  // opened.
  deepEqual(await rodar(jsDeAbrirOCaixa(-1)), { ok: true, aberto: false, valor: -1 });
  deepEqual(await rodar(jsDeAbrirOCaixa(80.5)), { ok: true, aberto: true, valor: 80.5 });
  equal(caixa.livro.abertura, 80.5);
});

test('payment opens in the form that was said, and closes only when it was asked to', async () => {
  deepEqual(await rodar(jsDoPagamento()), { ok: false, motivo: 'O carrinho está vazio.' });
  await rodar(jsDoCarrinho([item('106')]));
  // 50.00 − 21.90 = 28.10, the change awaited below.
  deepEqual(await rodar(jsDoPagamento('Dinheiro', 50)), { ok: true, total: 21.9 });
  equal(await caixa.pagina.inputValue('#valorRecebido'), '50,00');
  await caixa.pagina.waitForSelector('text=Troco: R$ 28,10');

  const vendas = () => caixa.livro.vendas.map(({ forma }) => forma);
  const pagar = (op: Parameters<typeof jsDePagarPelaVoz>[0]) => rodar(jsDePagarPelaVoz(op));
  // The page does not close a sale for a customer it does not know. The cart is still full
  // afterwards, and that is how the script notices.
  deepEqual(await pagar({ forma: 'Fiado', cliente: 'Ninguém', finalizar: true }), {
    ok: false,
    motivo: 'A venda não fechou. O motivo está na tela.',
  });
  deepEqual(await pagar({ forma: 'PIX', finalizar: true }), { ok: true, pix: true, total: 21.9 });
  deepEqual(await pagar({ forma: 'Débito' }), { ok: true, aberto: true, total: 21.9 });
  // Neither the refused account, nor the PIX with finalizar set, nor the payment merely opened has
  // put a sale in the book.
  deepEqual(vendas(), []);
  deepEqual(await pagar({ forma: 'Fiado', cliente: 'Seu Benedito', finalizar: true }), {
    ok: true,
    finalizada: true,
    total: 21.9,
  });
  deepEqual(vendas(), ['Fiado']);

  await rodar(jsDoCarrinho([item('110')]));
  // 3.50 less 3.00 leaves 0.50, too little for a PIX. The page's own reason has to come through,
  // without any sign before its first letter.
  await caixa.pagina.fill('#descontoInput', '3');
  deepEqual(await pagar({ forma: 'PIX' }), { ok: false, motivo: 'O menor PIX é de R$ 1,00.' });
  await caixa.pagina.evaluate('tela.maquininha = true');
  // The answer comes while the terminal is still at work, so the mark is still set on the next
  // line and a sale on account has to be refused meanwhile.
  deepEqual(await pagar({ forma: 'Cartão', finalizar: true }), { ok: true, tef: true, total: 0.5 });
  equal(await caixa.pagina.evaluate('finalizandoAgora'), true);
  deepEqual(
    await rodar(jsDeAnotarNoFiado('Seu Benedito', [{ codigo: '110', nome: 'água', quantidade: 1 }])),
    {
      ok: false,
      motivo: 'Tem uma venda fechando agora. Tente de novo.',
    },
  );
  // Waits for the pending card sale to end, so that it does not run on into the next test.
  await caixa.pagina.waitForSelector('text=Venda recebida: Cartão');
});

test("a sale on a customer's account leaves the cart at the counter alone", async () => {
  await rodar(jsDoCarrinho([item('109')]));
  const anotar = (...codigos: string[]) =>
    rodar(
      jsDeAnotarNoFiado(
        'Seu Benedito',
        codigos.map((codigo) => ({ codigo, nome: 'água', quantidade: 3 })),
      ),
    );
  // The first code exists and the second does not: nothing at all may be stored, not even the
  // first.
  deepEqual(await anotar('110', '999'), { ok: false, motivo: 'Não achei água no cadastro.' });
  equal(caixa.livro.vendas.length, 0);
  deepEqual(await anotar('110'), { ok: true, total: 10.5 });
  await caixa.pagina.waitForSelector('text=🧾 Lançado R$ 10,50 na conta de Seu Benedito');
  // The debt includes the new 10.50, so it was 12.00 before.
  equal(caixa.livro.clientes.find(({ nome }) => nome === 'Seu Benedito')?.divida, 22.5);
  deepEqual(await caixa.naVenda(), ['Guaraná lata 1 R$ 6,50']);

  await fecharOCaixa();
  deepEqual(await anotar('110'), { ok: false, motivo: 'abra o caixa para vender' });
  // The mark has to be lifted after a refusal by the server too.
  equal(await caixa.pagina.evaluate('finalizandoAgora'), false);
});

test('the page is read, and every screen of it is reached', async () => {
  const produtos = await caixa.pagina.evaluate<{ id: string; nome: string }[]>(JS_DO_CATALOGO);
  equal(produtos.length, caixa.livro.produtos.length, 'without the cards of the tables');
  deepEqual(produtos.at(-1), {
    id: '113',
    nome: 'Queijo minas kg',
    preco: 49.9,
    estoque: 8.5,
    vendido_por_peso: true,
  });
  deepEqual(await rodar(JS_DA_SITUACAO), {
    caixaAberto: true,
    carrinho: { comanda: false, total: 0, itens: [] },
  });
  equal(Object(await rodar(JS_DOS_CLIENTES)).clientes.length, 4);

  // Two waters at 3.50 are the one sale of the report, so total, average and the sum under Fiado
  // are each 7.
  await rodar(jsDeAnotarNoFiado('Seu Benedito', [{ codigo: '110', nome: 'água', quantidade: 2 }]));
  deepEqual(await rodar(jsDoRelatorio('ano')), {
    ok: true,
    total: 7,
    vendas: 1,
    media: 7,
    variacao: null,
    metodos: { Fiado: 7 },
    maisVendidos: [{ nome: 'Água mineral', qtd: 2, total: 7 }],
  });

  const mapa =
    await caixa.pagina.evaluate<{ nome: string; aba: string; secao?: number; cartao?: number }[]>(
      JS_DO_MAPA_DO_CAIXA,
    );
  deepEqual(
    mapa.slice(0, 2).map(({ nome }) => nome),
    ['Vendas', 'Caixa'],
  );
  const etiquetas = mapa.find(({ nome }) => nome === 'Etiquetas');
  deepEqual(etiquetas, { onde: 'caixa', aba: 'config', secao: 0, cartao: 1, nome: 'Etiquetas' });
  deepEqual(await rodar(jsDeIrNoCaixa({ aba: 'config', secao: 0, cartao: 1 })), { ok: true });
  await caixa.pagina.waitForSelector('h3:text("Etiquetas")[style*="outline"]');
  // A section that the settings do not have answers ok false.
  deepEqual(await rodar(jsDeIrNoCaixa({ aba: 'config', secao: 9 })), { ok: false });
  deepEqual(await rodar(jsDaAbaDoCaixa('dashboard')), { abriu: true });
  deepEqual(await rodar(jsDaAbaDoCaixa('planos')), { abriu: false });
});

test("the voice's window shows names as text, sells at a press, and gives Escape back", async () => {
  // The name carries markup on purpose: it has to be read back below as plain characters, which
  // shows that it was not taken for an element.
  const conteudo = {
    titulo: '🧮 Quanto dá',
    linhas: [{ esquerda: '2 × <img src=x onerror=alert(1)>', direita: 'R$ 7,00' }],
    carrinho: [item('110', 2)],
  };
  const modal = caixa.pagina.locator('#modalDaIA');
  await rodar(jsDaAbaDoCaixa('clientes'));
  await caixa.pagina.click('text=Novo cliente');
  await rodar(jsDoModal(conteudo));
  // Opened a second time, the window replaces the first, so the count stays at one.
  await rodar(jsDoModal(conteudo));
  equal(await modal.count(), 1);
  match(await modal.innerText(), /2 × <img src=x onerror=alert\(1\)>/);

  // Over a window of the page Escape closes the voice's first, and then the page's own.
  await caixa.pagina.keyboard.press('Escape');
  equal(await modal.count(), 0);
  equal(await caixa.pagina.locator('#modalCliente').count(), 1);
  await caixa.pagina.keyboard.press('Escape');
  equal(await caixa.pagina.locator('#modalCliente').count(), 0);

  await fecharOCaixa();
  await rodar(jsDoModal(conteudo));
  // While the till is closed the press is refused and the window stays, so the same button can be
  // pressed again once the till is open.
  await modal.getByText('Pôr no carrinho').click();
  await caixa.pagina.waitForSelector('text=🔒 Abra o caixa para vender.');
  equal(await modal.count(), 1);
  await caixa.pagina.evaluate('abrirOuFechar({ aberto: true, valor_abertura: 0 })');
  await modal.getByText('Pôr no carrinho').click();
  equal(await modal.count(), 0);
  deepEqual(await caixa.naVenda(), ['Água mineral 2 R$ 7,00']);
  await rodar(jsDoModal(conteudo));
  deepEqual(await rodar(jsDoModal(null)), { ok: true });
  equal(await modal.count(), 0);
});
