/*
 * Runs the robot's order routes and the WhatsApp sign-in over real HTTP against servers started
 * anew for every test. abrirLoja opens an account with one store, signs in and hands back helpers
 * bound to that store. The tests send requests as the robot would, then compare the answers with
 * what the store object and the order list hold in memory. They also change that store object
 * directly, so the order of the steps inside a test matters.
 */
import assert from 'node:assert/strict';
import { type TestContext, test } from 'node:test';
import { TOKEN_VENCIDO } from './conversa.ts';
import { ligarFabricante } from './fabricante.ts';

async function abrirLoja(t: TestContext) {
  const fabricante = await ligarFabricante();
  // Registered before anything else can fail, so the servers are shut down even when the sign-in
  // below breaks.
  t.after(() => fabricante.desligar());
  const dono = { email: 'a@loja.example', senha: 'segredo1' };
  const { loja } = fabricante.criarConta({ ...dono, nomeDaLoja: 'Bar' });
  // Read afresh at each call of pedir: the login goes out without a token, and the requests after
  // it carry the one it returned.
  let token = '';
  async function pedir(metodo: string, caminho: string, corpo?: object) {
    const resposta = await fetch(`${fabricante.enderecos.api}${caminho}`, {
      method: metodo,
      headers: { Authorization: `Bearer ${token}` },
      ...(corpo && { body: JSON.stringify(corpo) }),
    });
    return { status: resposta.status, dados: await resposta.json() };
  }
  const entrada = await pedir('POST', '/api/auth/login', { email: dono.email, password: dono.senha });
  token = entrada.dados.access_token;
  const naLoja = (metodo: string, rota: string, corpo?: object) =>
    pedir(metodo, `/api/stores/${loja.id}/${rota}`, corpo);
  // An unknown name gives undefined, which JSON.stringify leaves out of the item.
  const produto = (nome: string) => loja.produtos.find((um) => um.nome === nome)?.id;
  return { fabricante, loja, naLoja, produto };
}

const CLIENTE = { telefone: '5511988887777', nome: 'Ana', delivery_type: 'pickup', payment_method: 'cash' };

test('an order of the chat is priced and judged by the shop, and reaches it like any other', async (t) => {
  const { fabricante, loja, naLoja, produto } = await abrirLoja(t);
  const mandar = (corpo: object) => naLoja('POST', 'pedido-do-whatsapp', { ...CLIENTE, ...corpo });
  const itens = [{ produto: produto('Pão de queijo'), quantidade: 2 }];

  const { dados } = await mandar({ itens: [...itens, { codigo: '201', quantidade: 1 }] });
  assert.equal(dados.total_price, 44.9);
  assert.equal(fabricante.pedidos(loja.id)[0]?.itens[1]?.nome, 'Feijoada');
  const mais = await naLoja('POST', `pedidos/${dados.id}/somar-do-whatsapp`, { itens });
  assert.equal(mais.dados.total_price, 54.9);

  // Set only now, after the first order. The items below come to R$ 10,00 against a minimum of R$
  // 20,00, so R$ 10,00 is missing.
  loja.atende.minimo = 2000;
  for (const [corpo, status, erro] of [
    [{ itens }, 409, /faltam R\$ 10,00/],
    [{ itens: [{ produto: produto('Suco de laranja'), quantidade: 2 }] }, 409, /^insufficient stock/],
    [{ itens: [{ produto: produto('Açaí'), quantidade: 2 }] }, 409, /tamanho/],
    [{ itens: [{ produto: 'de outra loja', quantidade: 2 }] }, 409, /à venda/],
    [{ itens: [] }, 400, /vazio/],
  ] as const) {
    const recusa = await mandar(corpo);
    assert.equal(recusa.status, status);
    assert.match(recusa.dados.error, erro);
  }
  // None of the five refusals stored an order.
  assert.equal(fabricante.pedidos(loja.id).length, 1);
});

test('a PIX order waits for its money, unless it is paid into the shop’s own key', async (t) => {
  const { fabricante, loja, naLoja, produto } = await abrirLoja(t);
  const itens = [{ produto: produto('X-salada'), quantidade: 1 }];
  const mandar = () => naLoja('POST', 'pedido-do-whatsapp', { ...CLIENTE, payment_method: 'pix', itens });

  assert.equal((await mandar()).dados.pix_pela_chave_da_loja, true);
  assert.equal(fabricante.pedidos(loja.id).length, 1);
  loja.mercadopago.token = TOKEN_VENCIDO;
  assert.equal((await mandar()).status, 502);
  loja.mercadopago.token = 'APP_USR-bom';
  const { qr_code } = (await mandar()).dados;
  // Still one: the order charged through the payment account stays out of the list until its code
  // is paid.
  assert.equal(fabricante.pedidos(loja.id).length, 1);
  assert.equal(fabricante.pagarPix(`${qr_code} `), false, 'a bank takes the code and nothing around it');
  assert.equal(fabricante.pagarPix(qr_code), true);
  assert.equal(fabricante.pedidos(loja.id)[0]?.pagamento, 'PIX (já pago)');
});

test('a customer who sends the code on her screen to the shop is known there', async (t) => {
  const { fabricante, loja, naLoja } = await abrirLoja(t);
  const site = `${fabricante.enderecos.loja}/stores/${loja.id}`;
  // The store's page is expected to offer this way in once a phone is connected.
  await naLoja('PUT', 'whatsapp-conectado', { telefone: '5511999990000' });
  assert.match(await (await fetch(site)).text(), /Entrar pelo WhatsApp/);
  const tela = await fetch(`${site}/entrar`);
  const codigo = /Entrar (\d{6})/.exec(await tela.text())?.[1];
  const confirmar = (telefone: string) =>
    naLoja('POST', 'login-pelo-whatsapp/confirmar', { codigo, telefone, nome: 'Ana' });

  assert.deepEqual((await confirmar('5511988887777')).dados, { nome: 'Ana', novo: true, repetido: false });
  // The same phone may confirm twice; another number is turned away with 409.
  assert.equal((await confirmar('5511988887777')).dados.repetido, true);
  assert.equal((await confirmar('5511900000000')).status, 409);
  // fetch follows redirects, so tela.url is the address where the code was finally shown.
  assert.match(await (await fetch(tela.url)).text(), /Olá, Ana!/);
});
