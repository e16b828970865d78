/*
 * Takes orders from the first message to the server's answer and checks what the customer reads,
 * what rings in the shop, and whether her cart is open again. `pedir` walks through the
 * conversation up to her yes; the tests differ in what the create and join routes answer. Writing
 * "fechar" once more afterwards is the probe for the cart: it goes on with the order when one is
 * open. Counting the calls to a route shows that nothing was posted twice.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { pagina } from '../../conta/servidorDeProva.ts';
import { abrirLoja, CRIAR, SOMAR } from './lojaDeProva.ts';

const PIX = '00020126580014br.gov.bcb.pix';
const PEDIDO = { id: 'p1', numero_exibicao: '0042', total_price: 15, status: 'pending' };

const criado = (campos = {}) => ({ [CRIAR]: () => Response.json({ ...PEDIDO, ...campos }, { status: 201 }) });

/** Up to the customer's yes; `pagar` is the number of the way to pay at the counter. */
async function pedir({ escrever }: ReturnType<typeof abrirLoja>, pagar = '1'): Promise<string[]> {
  // The order of these answers is the order of the robot's questions, so a new question in the
  // conversation has to be answered here too. For `pagar`, the tests use '3' for PIX.
  for (const texto of ['me vê 2 coxinha', 'fechar', '2', pagar]) await escrever(texto);
  return escrever('sim');
}

test('an order is posted once, after the yes, and its PIX code stands alone in its message', async () => {
  // The code carries a space at its end, and the comparison with `PIX` below shows that it is
  // trimmed before it is sent.
  const loja = abrirLoja({ rotas: criado({ payment_method: 'pix', qr_code: `${PIX} ` }) });
  for (const texto of ['me vê 2 coxinha', 'fechar', '2', '3']) await loja.escrever(texto);
  // Everything is chosen by now, but without her yes nothing has left.
  assert.ok(!loja.pedidos.includes(CRIAR));
  const lidas = await loja.escrever('sim');
  // Confirmation, notice and code come as three messages, so that she can copy the last one whole.
  assert.equal(lidas.length, 3);
  assert.match(lidas[0] ?? '', /^Pronto! ✅.*\*0042\*.*R\$ 15,00.*balcão/s);
  assert.match(lidas[1] ?? '', /copia e cola/);
  assert.equal(lidas[2], PIX);
  assert.equal(loja.pedidos.filter((pedido) => pedido === CRIAR).length, 1);
  assert.ok(loja.tiposDosEventos().includes('pedido-do-whatsapp'));
  assert.ok(!loja.tiposDosEventos().includes('pedido-do-whatsapp-falhou'));

  assert.match((await loja.escrever('cadê meu pedido?')).join(), /\*0042\*.*esperando a loja/);
});

test('what became of an order is told as the server told it, and what went wrong rings in the shop', async () => {
  // The last column tells whether the cart is open again: yes where the server surely kept no
  // order, no where one may exist. The two 409 answers differ in that just the first gives a
  // reason fit for her to read.
  for (const [nome, resposta, dito, carrinhoAberto] of [
    [
      'refused by the shop',
      [409, 'A loja atende a partir de R$ 20,00.'],
      /atende a partir de R\$ 20,00\. 😕/,
      true,
    ],
    ['refused in the server’s own words', [409, 'conflict 17'], /não precisa mandar de novo/, false],
    ['without a PIX', [502, 'token vencido'], /NÃO foi feito — pode mandar de novo/, true],
    ['broken', [500, 'store is offline'], /não precisa mandar de novo/, false],
    ['answered by a proxy', null, /não precisa mandar de novo/, false],
  ] as const) {
    const loja = abrirLoja({
      rotas: {
        // A web page with status 200 is no order, and counts like an answer that nobody
        // understood.
        [CRIAR]: () =>
          resposta ? Response.json({ error: resposta[1] }, { status: resposta[0] }) : pagina(200),
      },
    });
    const [lida = '', ...mais] = await pedir(loja);
    assert.match(lida, dito, nome);
    assert.deepEqual(mais, []);
    // Words meant for programs stay out of what she reads, whatever the server wrote.
    assert.doesNotMatch(lida, /Pronto|token|HTTP|conflict|offline/, nome);
    assert.ok(loja.tiposDosEventos().includes('pedido-do-whatsapp-falhou'), nome);
    // An open cart makes "fechar" ask about pickup again; without one the word leads elsewhere.
    assert.equal(/retira/i.test((await loja.escrever('fechar')).join()), carrinhoAberto, nome);
    assert.equal(loja.pedidos.filter((pedido) => pedido === CRIAR).length, 1, nome);
  }
});

test('what she wished for an order that the shop refused is still in the next one', async () => {
  const loja = abrirLoja({
    rotas: { [CRIAR]: () => Response.json({ error: 'a loja fechou a retirada' }, { status: 409 }) },
  });
  // The first "sim" is refused, which reopens the cart; the second round then runs up to the way
  // to pay, and the summary after it must still carry the wish.
  for (const texto of ['me vê 2 coxinha sem pimenta', 'fechar', '2', '1', 'sim', 'fechar', '2']) {
    await loja.escrever(texto);
  }
  assert.match((await loja.escrever('1')).join(), /Confere.*sem pimenta/s);
});

test('a PIX order without its code calls a person, and promises nothing', async () => {
  const loja = abrirLoja({ rotas: criado({ payment_method: 'pix' }) });
  const lidas = await pedir(loja, '3');
  // The order stands, so it is one message that holds both the confirmation and the word that a
  // person will send the PIX.
  assert.equal(lidas.length, 1);
  assert.match(lidas[0] ?? '', /alguém da loja já te manda o PIX/);
  assert.ok(loja.tiposDosEventos().includes('pedido-do-whatsapp-falhou'));
});

test('more joins the order while that is possible, and is never added twice', async () => {
  // What "fechar" brings when there is no cart to close.
  const semCarrinho = /atendimento automático/;
  // After a 409 the items become a new order, after a 404 they wait in the cart for another try at
  // joining, and after a cut line they are left alone, since they may have joined.
  for (const [nome, resposta, dito, aoFechar] of [
    [
      'joined',
      () => Response.json({ ...PEDIDO, total_price: 18 }),
      /Juntei ao seu pedido \*0042\*:\n• Pão de Queijo\n\nNovo total: \*R\$ 18,00\*/,
      semCarrinho,
    ],
    [
      'has left',
      () => Response.json({ error: 'esse pedido já saiu' }, { status: 409 }),
      /não dá mais para mexer \(esse pedido já saiu\).*\*pedido novo\*.*Pão de Queijo.*\*retirada\*/s,
      /\*retirada\*/,
    ],
    [
      'surely not joined',
      () => Response.json({ error: 'nada' }, { status: 404 }),
      /escreva \*fechar\* para tentar/,
      /juntar ao seu pedido/,
    ],
    [
      'nobody knows',
      () => Promise.reject(new TypeError('cortou')),
      /não precisa mandar de novo/,
      semCarrinho,
    ],
  ] as const) {
    const loja = abrirLoja({ rotas: { ...criado(), [SOMAR]: resposta } });
    await pedir(loja);
    await loja.escrever('mais um pão de queijo');
    assert.match((await loja.escrever('fechar')).join(), /Quer juntar ao seu pedido \*0042\*/, nome);
    // Joined by line breaks, because the 409 case answers with two messages: the reason, then the
    // first question of the new order.
    assert.match((await loja.escrever('1')).join('\n'), dito, nome);
    assert.match((await loja.escrever('fechar')).join(), aoFechar, nome);
    // The second "fechar" may ask again, but does not post by itself.
    assert.equal(loja.pedidos.filter((pedido) => pedido === SOMAR).length, 1, nome);
  }
});

test('a changed total brings a new PIX code, again alone', async () => {
  const loja = abrirLoja({
    rotas: { ...criado({ qr_code: PIX }), [SOMAR]: () => Response.json({ ...PEDIDO, qr_code: `${PIX}2` }) },
  });
  await pedir(loja, '3');
  await loja.escrever('mais um pão de queijo');
  await loja.escrever('fechar');
  // The skipped first message is the one that says what joined; the warning about the old code has
  // to come before the new one.
  const [, aviso = '', codigo] = await loja.escrever('1');
  assert.match(aviso, /não vale mais/);
  assert.equal(codigo, `${PIX}2`);
});

test('nobody is left with a code that may no longer count', async () => {
  // The first answer is a success without `qr_code`, for an order that had one; the second is no
  // answer at all.
  for (const [nome, resposta, dito] of [
    ['joined, but no new code', () => Response.json(PEDIDO), /de antes \*não vale mais\* — alguém da loja/],
    ['nobody knows', () => Promise.reject(new TypeError('cortou')), /espere um pouquinho: o código do PIX/],
  ] as const) {
    const loja = abrirLoja({ rotas: { ...criado({ qr_code: PIX }), [SOMAR]: resposta } });
    await pedir(loja, '3');
    await loja.escrever('mais um pão de queijo');
    await loja.escrever('fechar');
    // The word about the code comes last, so it is what she sees at the bottom of the chat.
    assert.match((await loja.escrever('1')).at(-1) ?? '', dito, nome);
    assert.ok(loja.tiposDosEventos().includes('pedido-do-whatsapp-falhou'), nome);
  }
});
