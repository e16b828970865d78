/*
 * Plays customers who write to a shop's WhatsApp and checks who answers them: the robot, the
 * shopkeeper or, with two computers, just one of the robots. `parear` hands over the shop with its
 * WhatsApp page, and `perguntar` sends a message and gives back the answer that fits a pattern.
 * The customers' `recebidas` pile up over a whole test, so their positions and counts show answers
 * that came twice or should not have come.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { CHAVE_DA_IA, deixarAjustes } from '../ferramentas/ajustes.ts';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import { cupons, naBandeja } from './apoio.ts';
import { lerOCodigo, parear, perguntar } from './lojaNoWhatsapp.ts';

/**
 * The robot is on from the start. The first test leaves out the switch and gives the key alone,
 * because it turns the robot on from the tray.
 */
const ATENDENDO = { atendimentoLigado: true, atendimentoGemini: CHAVE_DA_IA };

test('a customer orders by names and pays; the shop hears and prints it; she is told, and may ask', async (t) => {
  const { whatsapp, computador, fabricante, loja, aba } = await parear(t, {
    atendimentoGemini: CHAVE_DA_IA,
  });
  loja.mercadopago.token = 'APP_USR-da-loja';
  await naBandeja(computador, 'Responder cliente sozinho (WhatsApp)');
  const maria = whatsapp.cliente('Maria');
  // Looks for a notification that stays until somebody reacts; others do not count as the order's
  // announcement.
  const anunciado = () => computador.area().notificacoes.some(({ exigeInteracao }) => exigeInteracao);

  await perguntar(maria, 'oi, vcs tem coca? me vê 2 e um pão de queijo', /Qual \*coca\* você quer/);
  // The bare "1" picks from the choices just offered, and the 2 from the first message is kept:
  // two cans make 14,00, and the cheese bread brings the total to 19,00. The `s` flag lets the
  // pattern run across lines.
  await perguntar(maria, '1', /2x Coca-Cola lata — R\$ 14,00.*Total: R\$ 19,00/s);
  const link = await perguntar(maria, 'fechar', /http/);
  const site = await fetch(/http\S+/.exec(link)?.[0] ?? '');
  assert.match(await site.text(), /value="2"/, 'her cart is at the web store too');
  await perguntar(maria, 'aqui', /\*entrega\* ou \*retirada\*/);
  await perguntar(maria, 'entrega', /\*endereço\*/);
  await perguntar(maria, 'Rua das Flores, 120, Centro', /\*localização\*/);
  await perguntar(maria, 'pular', /PIX/);
  await perguntar(maria, 'pix', /Confere o seu pedido.*Rua das Flores, 120/s);
  // Even with address and payment chosen, the maker has no order before the customer confirms with
  // "sim".
  assert.deepEqual(fabricante.pedidos(loja.id), []);
  const codigo = await perguntar(maria, 'sim', /^000201/);
  assert.ok(!anunciado(), 'nobody cooks what is not paid');

  assert.ok(fabricante.pagarPix(codigo), 'the message is the code and nothing else');
  await esperar(anunciado, { que: 'the order in the shop' });
  const painel = await esperarPagina(computador, /\/dashboard/);
  // The next message will land at this index. With 5 received so far, `recebidas[5]` is the first
  // one after the click, so an older text cannot satisfy the check below.
  const chegadas = maria.recebidas.length;
  await painel.click('.cartao >> text=Aceitar e imprimir');
  // An empty list counts as true in JavaScript, so the length is tested first; otherwise the wait
  // would end before the receipt is printed.
  const [cupom] = await esperar(() => cupons(computador).length > 0 && cupons(computador));
  assert.match(cupom?.texto ?? '', /2x? Coca-Cola lata/);
  await esperar(() => /aceito/.test(maria.recebidas[chegadas]?.texto ?? ''), { que: 'the word to her' });
  await perguntar(maria, 'cadê meu pedido?', /aceito/);
  // Paying, accepting and asking about the order have not created a second one.
  assert.equal(fabricante.pedidos(loja.id).length, 1);

  await aba.click('.linha >> text=Maria');
  await aba.click('[title="Tudo que este número já pediu na loja"]');
  await aba.waitForSelector('.historico >> text=2× Coca-Cola lata');
  await maria.mandarLugar({ latitude: -23.55, longitude: -46.63 });
  await aba.click('text=Usar no pedido');
  await aba.click('text=Usar no pedido 0001');
  await aba.waitForSelector('text=📍 No pedido 0001');
  // The place is added to the written address and does not replace it.
  assert.match(fabricante.pedidos(loja.id)[0]?.entrega?.endereco ?? '', /Rua das Flores, 120.*-23\.55/);
});

test('where the shopkeeper attends the robot is silent', async (t) => {
  const { whatsapp, computador, aba } = await parear(t, ATENDENDO);
  const ana = whatsapp.cliente('Ana');
  await perguntar(ana, 'bom dia', /1/);
  await aba.click('.linha >> text=Ana');
  await aba.click('text=Robô atendendo');
  await aba.waitForSelector('text=Robô pausado');
  // Sent with `escrever` and not `perguntar`, because the paused robot must leave it without an
  // answer.
  await ana.escrever('tem guaraná?');
  await aba.waitForSelector('.balao >> text=tem guaraná?');
  await aba.locator('.escrita textarea').pressSequentially('Tem, e está gelado!');
  await aba.keyboard.press('Enter');
  // The greeting is the first message and the shopkeeper's reply the second.
  await esperar(() => ana.recebidas.length === 2);
  await aba.click('text=Robô pausado');
  await aba.waitForSelector('text=Robô atendendo');
  await perguntar(ana, 'tem suco?', /Suco/);
  assert.equal(ana.recebidas[1]?.texto, 'Tem, e está gelado!');
  // Greeting, shopkeeper, juice: a late answer to the question asked during the pause would make
  // four.
  assert.equal(ana.recebidas.length, 3);

  await perguntar(ana, 'quero falar com uma pessoa', /./);
  // The conversation that asks for a person must be the first in the list, not merely carry the
  // mark.
  await aba.click('.linha:first-child:has-text("Espera por você")');
  await aba.waitForSelector('text=Só você responde');
  await aba.locator('.escrita textarea').pressSequentially('Oi, Ana!');
  await aba.keyboard.press('Enter');
  await aba.waitForSelector('text=Espera por você', { state: 'detached' });
  // The same entry that switched the robot on in the first test switches it off here, as this shop
  // began with it on.
  await naBandeja(computador, 'Responder cliente sozinho (WhatsApp)');
  await aba.waitForSelector('text=Robô desligado');
});

test('two computers of one shop answer once, and sign a customer in to the web store once', async (t) => {
  const { whatsapp, fabricante, loja, ligarOutro } = await parear(t, ATENDENDO);
  const outro = await ligarOutro();
  // The settings lie in each computer's own folder, so the second one needs them too, before its
  // program starts.
  deixarAjustes(outro.computador.pasta, ATENDENDO);
  outro.abrir();
  await lerOCodigo(outro.computador, whatsapp);

  const clientes = ['Ana', 'Bia', 'Caio'].map((nome) => whatsapp.cliente(nome));
  // The customers write at the same time, but each one waits for an answer before the next
  // message, so the second order has to find the first in the cart.
  await Promise.all(
    clientes.map(async (cliente) => {
      await perguntar(cliente, 'quero 2 guaraná', /2x Guaraná lata/);
      await perguntar(cliente, 'e um pão de queijo', /2x Guaraná lata.*Pão de queijo.*R\$ 18,00/s);
    }),
  );

  const tela = await fetch(`${fabricante.enderecos.loja}/stores/${loja.id}/entrar`);
  const [mensagem = ''] = /Entrar \d{6}/.exec(await tela.text()) ?? [];
  const [ana] = clientes;
  assert.ok(ana);
  await perguntar(ana, mensagem, /Ana/);
  // `tela.url` is the address after redirects, so this asks again for the very page whose code was
  // sent.
  assert.match(await (await fetch(tela.url)).text(), /Olá, Ana/);

  await Promise.all(clientes.map((cliente) => perguntar(cliente, 'quanto deu?', /R\$ 18,00/)));
  // Two orders and the question about the total make 3 answers each; the first customer also
  // signed in, which makes 4. A second computer answering as well would raise a count.
  assert.deepEqual(
    clientes.map(({ recebidas }) => recebidas.length),
    [4, 3, 3],
  );
});
