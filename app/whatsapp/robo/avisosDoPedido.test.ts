/*
 * Follows order notices from the panel's call to the messages that leave a test shop. Notices are
 * remembered by order and step, and counted by the hour, so the cases repeat steps, undo a
 * delivery, let a send fail and move the clock to see which of them still go out.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ANA, abrirLoja } from './lojaDeProva.ts';

const DO_SITE = { id: 'p1', numero_exibicao: '0042', cliente_telefone: '(11) 98888-7777', total_price: 35.5 };
const DA_CONVERSA = { ...DO_SITE, origem: 'whatsapp' };

/**
 * The customer writes first, because an order from the site is announced only to a number that has
 * written to the shop. The replies to that greeting are then cleared, so `ditas` holds only what
 * comes after.
 */
async function abrir(opcoes: Parameters<typeof abrirLoja>[0] = {}) {
  const loja = abrirLoja(opcoes);
  await loja.escrever('oi');
  loja.ditas.length = 0;
  return loja;
}

test('customers hear of their order once for each step, and strangers nothing', async () => {
  const { robo, ditas } = await abrir();
  const avisar = async (pedido: object, momento: string) =>
    (await robo.avisarOStatus({ ...pedido }, momento)).enviado;
  assert.equal(await avisar({ ...DO_SITE, cliente_telefone: '11900001111' }, 'accepted'), false);
  assert.equal(await avisar({ ...DO_SITE, cliente_telefone: '' }, 'accepted'), false);
  assert.equal(await avisar(DA_CONVERSA, 'recebido'), false, 'the chat has said so already');
  assert.equal(await avisar({ ...DO_SITE, delivery_type: 'pickup' }, 'in_transit'), false);
  assert.deepEqual(ditas, []);

  assert.equal(await avisar(DO_SITE, 'recebido'), true);
  // Both calls start before either message has left. The first marks the step before it waits for
  // the send, so the second already finds it taken.
  assert.deepEqual(await Promise.all([avisar(DO_SITE, 'pronto'), avisar(DO_SITE, 'pronto')]), [true, false]);
  assert.equal(await avisar(DO_SITE, 'delivered'), true);
  assert.match(ditas.join('\n'), /Recebi seu pedido \*0042\*.*pronto.*entregue/s);
  assert.equal(ditas.length, 3);
});

test('a delivery marked by mistake is taken back, and told again when it happens', async () => {
  const { robo, ditas } = await abrir();
  // Taking back needs a delivery that was told, so the first and the fourth are refused. Each
  // correction also forgets the delivery, which lets `delivered` go out again, and a correction is
  // not held back by an earlier one. Four of the six leave.
  const momentos = [
    ['entrega_desfeita', false],
    ['delivered', true],
    ['entrega_desfeita', true],
    ['entrega_desfeita', false],
    ['delivered', true],
    ['entrega_desfeita', true],
  ] as const;
  for (const [momento, sai] of momentos) {
    assert.equal((await robo.avisarOStatus(DO_SITE, momento)).enviado, sai, momento);
  }
  assert.equal(ditas.length, 4);
});

test('a notice that did not leave may go later, and the hour has places for what people wait for', async () => {
  let caiu = true;
  const { robo, relogio } = await abrir({
    enviar: async () =>
      caiu ? { ok: false, erro: 'o WhatsApp não está conectado' } : { ok: true, id: null, conversa: null },
  });
  const avisar = (momento: string, id = 'p1') => robo.avisarOStatus({ ...DO_SITE, id }, momento);
  // A failed send gives back both the mark of the step and its place in the hour, so the same
  // notice passes right after.
  assert.equal((await avisar('accepted')).enviado, false);
  caiu = false;
  assert.equal((await avisar('accepted')).enviado, true);
  assert.equal((await avisar('accepted')).motivo, 'este aviso já saiu');

  const saem = async (momento: string, quantos: number) => {
    const saidas = await Promise.all(Array.from({ length: quantos }, (_, i) => avisar(momento, `p${i + 2}`)));
    return saidas.filter(({ enviado }) => enviado).length;
  };
  // The `accepted` notice holds one place already, so 47 more make 48 for this step. The 12 on
  // their way then fill the hour to 60.
  assert.equal(await saem('recebido', 60), 47);
  assert.equal(await saem('in_transit', 60), 12);
  relogio.agora += 61 * 60_000;
  // After 61 minutes the places are free again, but the marks remain: of the 55 orders p2 to p56,
  // the 47 from p2 to p48 have been told, which leaves 8.
  assert.equal(await saem('recebido', 55), 8, 'the rest went out an hour ago');
});

test('what the panel last told of an order is what its customer hears when she asks', async () => {
  const { robo, escrever } = await abrir();
  // The order is noted for later questions before the notice is sent, with the status that the
  // panel gave.
  await robo.avisarOStatus({ ...DA_CONVERSA, status: 'in_transit' }, 'in_transit');
  assert.deepEqual(await escrever('já saiu?', { telefone: ANA }), [
    'Seu pedido *0042* está *a caminho 🛵*.\nTotal: R$ 35,50',
  ]);
});
