/*
 * Runs the scripts that read and work the screen by its texts, against the same kind of test page,
 * started afresh before each test. Where that page lacks a case, a piece of HTML is added to it,
 * mostly a window with the class active, which puts it in front. The scripts answer with ok or a
 * motivo, and the tests then check the page itself: a field's value, the cart, or a global that a
 * button sets.
 */
import { deepEqual, equal } from 'node:assert/strict';
import { after, before, beforeEach, test } from 'node:test';
import { JS_DE_FECHAR_O_CAIXA } from './abertura.ts';
import { abrirCaixaDeTeste } from './caixaDeProva.ts';
import { jsDoModal } from './modal.ts';
import { JS_DA_TELA, JS_DE_FECHAR_A_JANELA, jsDeApertar, jsDeClicar, jsDePreencher } from './tela.ts';
import { jsDaAbaDoCaixa, jsDoCarrinho } from './venda.ts';

let caixa: Awaited<ReturnType<typeof abrirCaixaDeTeste>>;
before(async () => {
  caixa = await abrirCaixaDeTeste();
});
beforeEach(() => caixa.comecarDeNovo());
after(() => caixa.fechar());

/**
 * A key that is not accepted gives null in place of a script; evaluated as 'null' it simply
 * answers null.
 */
const rodar = (roteiro: string | null): Promise<Record<string, unknown>> =>
  caixa.pagina.evaluate(roteiro ?? 'null');
/** Something that other versions of the page have. */
const porNaPagina = (html: string) =>
  caixa.pagina.evaluate((html) => document.body.insertAdjacentHTML('beforeend', html), html);

test('the screen is told as a person sees it: the front window alone, by its texts', async () => {
  const venda = Object(await rodar(JS_DA_TELA));
  // With no window open janela is empty, and the buttons and fields are those of the page itself.
  deepEqual([venda.aba, venda.janela, venda.botoes.at(-1)], ['vendas', '', 'Receber outro valor']);
  deepEqual(venda.campos, ['Nome ou código do produto', 'Desconto', 'Acréscimo']);

  await rodar(jsDaAbaDoCaixa('clientes'));
  await rodar(jsDeClicar('novo cliente'));
  const { aba, janela, botoes, campos } = await rodar(JS_DA_TELA);
  deepEqual(
    [aba, janela, botoes, campos],
    ['clientes', 'Novo cliente', ['✕', 'Salvar'], ['Nome', 'Telefone', 'E-mail']],
  );
  await rodar(jsDoModal({ titulo: 'Quanto dá', linhas: [] }));
  const daVoz = await rodar(JS_DA_TELA);
  deepEqual([daVoz.janela, daVoz.botoes, daVoz.campos], ['janela da voz', ['✕'], []]);
  // The field lies under the voice's window and is filled all the same; after that the customer's
  // window is the one in front again.
  await rodar(jsDePreencher('nome', 'Rita'));
  equal((await rodar(JS_DA_TELA)).janela, 'Novo cliente', 'what is written below it is seen');
});

test('a button is found by what stands on it, the nearest first', async () => {
  const clicar = async (pedido: string) => {
    const { clicou, motivo } = await rodar(jsDeClicar(pedido));
    return clicou ?? motivo;
  };
  // One letter is too little to choose a button by.
  equal(await clicar('ã'), 'Qual botão?');
  // Quotes and brackets in a request must arrive as text to be looked for, not end the string in
  // the script and run.
  equal(await clicar('"); alert(1); ("'), 'Não achei um botão "); alert(1); (" na tela.');
  equal(await clicar('COMANDAS'), 'Comandas F4');

  // The buttons are in an order that would mislead a plain search: "Pôr na etiqueta" comes before
  // the exact "Pôr", a disabled "Pesar" before one that works, and the printer has its name in the
  // title alone.
  await porNaPagina(`<div class="payment-modal active"><h2>Peso</h2>
    <button>Pôr na etiqueta</button><button>Pôr tudo</button><button>Pôr</button>
    <button disabled>Pesar</button><button>Pesar de novo</button><button>5%</button>
    <button title="Imprimir">🖨</button></div>`);
  // An exact text beats an earlier longer one, accents do not count, and a button behind the
  // window, such as "Clientes F5", is still found.
  for (const [pedido, clicado] of [
    ['pôr', 'Pôr'],
    ['por t', 'Pôr tudo'],
    ['pesar', 'Pesar de novo'],
    ['imprimir', '🖨'],
    ['o botão pôr tudo por favor', 'Pôr tudo'], // the longest that was said
    ['clientes', 'Clientes F5'],
    ['mesa 5', 'Não achei um botão mesa 5 na tela.'], // and never "5%"
  ] as const)
    equal(await clicar(pedido), clicado);
});

test('what deletes or undoes is pressed only after a yes', async () => {
  // Each button writes its name into the global feito, so the test can tell a press from a mere
  // answer.
  await porNaPagina(`<div class="payment-modal active"><h2>Produto</h2><p>Estoque: 2</p>
    <button onclick="feito = 'excluir'">🗑 Excluir</button><button onclick="feito = 'salvar'">Salvar</button></div>`);
  const feito = () => caixa.pagina.evaluate('globalThis.feito');
  const recusa = { ok: false, perigo: true, motivo: 'Esse botão apaga ou desfaz. Confirma?' };
  deepEqual(await rodar(jsDeClicar('excluir')), recusa);
  // Enter is held back as well, since it could press the deleting button without naming it.
  equal((await rodar(jsDeApertar('enter'))).perigo, true);
  equal(await feito(), undefined);
  equal((await rodar(jsDeClicar('salvar'))).ok, true);
  equal((await rodar(jsDeClicar('excluir', true))).ok, true);
  equal(await feito(), 'excluir');

  // The answers to a question of the page name nothing that is lost.
  await caixa.comecarDeNovo();
  await rodar(jsDoCarrinho([{ id: '109', nome: 'guaraná', quantidade: 1 }]));
  deepEqual(await rodar(jsDeClicar('cancelar venda')), recusa);
  await rodar(jsDeClicar('cancelar venda', true));
  equal(Object(await rodar(JS_DA_TELA)).janela, 'Confirmação');
  // "Sim" says nothing of a loss, yet here it would empty the cart, so it needs the yes too.
  // "Voltar" needs none, and the cart keeps its line.
  deepEqual(await rodar(jsDeClicar('sim')), recusa);
  equal((await rodar(jsDeClicar('voltar'))).ok, true);
  equal((await caixa.naVenda()).length, 1);
  await rodar(jsDeClicar('cancelar venda', true));
  await rodar(jsDeClicar('sim', true));
  deepEqual(await caixa.naVenda(), []);
});

test('a field takes what a person could write into it', async () => {
  deepEqual(await rodar(jsDePreencher('desconto', '2,50')), { ok: true, campo: 'desconto', valor: '2,50' });
  equal(await caixa.pagina.inputValue('#descontoInput'), '2,50');
  await porNaPagina(`<div class="payment-modal active">
    <label>Forma<select id="forma"><option value="d">Dinheiro</option><option value="c">Cartão de crédito</option></select></label>
    <label>Peso <input id="peso" type="number" step="any" value="1"></label>
    <label><input type="checkbox" name="imprimir">Imprimir</label></div>`);
  // An undefined motivo means that the field took the text. "cartao" finds "Cartão de crédito" and
  // sets its value c; "1.000,35" is read the Brazilian way, as 1000.35. The checkbox is not
  // offered as a field to write in.
  for (const [campo, texto, motivo] of [
    ['f', 'x', 'Qual campo?'],
    ['forma', 'cartao', undefined],
    ['forma', 'fiado', 'O campo forma não tem a opção fiado.'],
    ['peso', '1.000,35', undefined],
    ['peso', 'meio quilo', 'O campo peso não aceita meio quilo.'],
    ['imprimir', 'sim', 'Não achei o campo imprimir na tela.'],
  ] as const)
    equal((await rodar(jsDePreencher(campo, texto))).motivo, motivo, `${campo}: ${texto}`);
  equal(await caixa.pagina.inputValue('#forma'), 'c');
  equal(await caixa.pagina.inputValue('#peso'), '1000.35');
});

test('keys reach the page, and a window counts as closed when it is gone', async () => {
  deepEqual(await rodar(jsDeApertar('f 5')), { ok: true, tecla: 'F5' });
  equal(Object(await rodar(JS_DA_TELA)).aba, 'clientes');
  // Refused while the script is being built, so there is nothing to run in the page.
  equal(jsDeApertar('F10'), null);

  const fechar = async () => {
    const { titulo, motivo } = await rodar(JS_DE_FECHAR_A_JANELA);
    return titulo ?? motivo;
  };
  equal(await fechar(), 'Não tem janela aberta na tela do caixa.');
  await rodar(jsDeClicar('novo cliente'));
  await rodar(jsDoModal({ titulo: 'Quanto dá', linhas: [] }));
  // The windows go one at a time from the front: first the voice's, then the page's own beneath
  // it.
  equal(await fechar(), 'a janela que eu abri');
  equal(await fechar(), 'Novo cliente');

  // The page's own question whether to close the till is no window, and can be asked again.
  for (const vez of ['first', 'second']) {
    await rodar(JS_DE_FECHAR_O_CAIXA);
    equal(await fechar(), 'o fechamento do caixa', vez);
    equal(await caixa.pagina.locator('text=Sim, fechar').count(), 0);
  }

  // The loading layer is active but must not count as a window. The other one has no heading, so
  // its id serves as title, and the click on its ✕ bubbles up and makes it active again; the last
  // call shows that it was closed even so.
  await porNaPagina(`<div class="pix-modal login-loading active"></div>
    <div class="pix-modal active" id="teimosa" onclick="this.classList.add('active')"><button class="close">✕</button></div>`);
  equal(await fechar(), 'teimosa');
  equal(await fechar(), 'Não tem janela aberta na tela do caixa.');
});
