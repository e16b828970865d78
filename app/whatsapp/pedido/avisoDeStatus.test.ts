/*
 * Checks what customers are told about their orders: the text of each notice, the steps a shop may
 * hide, the hourly budget, and the answer to someone who asks. The cases are mostly tables of
 * input and exact expected text, run in a loop, so changing a wording means changing its row.
 * Nothing is sent and no clock is read; the time is a fixed number handed in.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { lerConversa } from '../../lingua/lerConversa.ts';
import {
  chaveDoAviso,
  perguntouDoPedido,
  podeAvisar,
  textoDoAcompanhamento,
  textoDoAviso,
} from './avisoDeStatus.ts';

const ENTREGA = { numero_exibicao: '0042', total_price: 35.5, delivery_type: 'delivery' };
const BALCAO = { ...ENTREGA, delivery_type: 'pickup' };
const CORREIO = { ...ENTREGA, delivery_type: 'envio' };

test('each moment tells the customer what concerns this kind of order, and nothing that is not known', () => {
  // Null stands for a moment with nothing to say. An order without a number shows a dash, and one
  // without a total shows no sum. "constructor" is there because every plain object inherits that
  // name; only the table's own keys may count as moments.
  for (const [pedido, momento, texto] of [
    [
      ENTREGA,
      'recebido',
      'Recebi seu pedido *0042* 🧾 Total: R$ 35,50.\nAssim que a loja confirmar, eu te aviso por aqui.',
    ],
    [
      { numero: 7 },
      'recebido',
      'Recebi seu pedido *7* 🧾\nAssim que a loja confirmar, eu te aviso por aqui.',
    ],
    [{}, 'accepted', 'Seu pedido *—* foi *aceito* pela loja ✅'],
    [
      { ...ENTREGA, previsao: '20 min' },
      'accepted',
      'Seu pedido *0042* foi *aceito* pela loja ✅\nDeve ficar pronto em 20 min.',
    ],
    [ENTREGA, 'pronto', 'Seu pedido *0042* ficou *pronto* \u{1F469}\u200D\u{1F373} Já já sai para entrega.'],
    [BALCAO, 'pronto', 'Seu pedido *0042* está *pronto* e esperando por você no balcão 🏪'],
    [ENTREGA, 'in_transit', 'Seu pedido *0042* *saiu para entrega* 🛵 Chega já!'],
    [
      { ...ENTREGA, minutos_para_chegar: 4 },
      'in_transit',
      'Seu pedido *0042* *saiu para entrega* 🛵 Chega em 4 minuto(s).',
    ],
    [BALCAO, 'in_transit', null],
    [
      CORREIO,
      'in_transit',
      'Seu pedido *0042* foi *postado* 📦\nA loja te passa o código de rastreio em seguida.',
    ],
    [
      { ...CORREIO, codigo_de_rastreio: 'BR1', link_de_rastreio: 'https://x.example' },
      'in_transit',
      'Seu pedido *0042* foi *postado* 📦\nCódigo de rastreio: *BR1*\nAcompanhe em https://x.example',
    ],
    [BALCAO, 'chegou', null],
    [CORREIO, 'chegou', null],
    [ENTREGA, 'cancelado', 'Seu pedido *0042* foi *cancelado*.'],
    [
      { ...ENTREGA, cancellation_reason: 'sem gás', refunded_amount: 47 },
      'cancelado',
      'Seu pedido *0042* foi *cancelado*.\nMotivo: sem gás\nA loja vai devolver R$ 47,00.',
    ],
    [CORREIO, 'delivered', 'Pedido *0042* *entregue* 🧡 Obrigado por comprar com a gente!'],
    [ENTREGA, 'preparing', null],
    [ENTREGA, 'constructor', null],
    [ENTREGA, '', null],
  ] as const) {
    assert.equal(textoDoAviso(pedido, momento), texto);
  }
});

test('a shop hides steps from its customers, but never what they must know', () => {
  // Puts the hidden steps on a copy, so the shared orders above stay unchanged for the other
  // tests.
  const esconder = (pedido: object, ...etapas: string[]) => ({
    ...pedido,
    etapas_ocultas_do_cliente: etapas,
  });
  assert.equal(textoDoAviso(esconder(ENTREGA, 'a_caminho_do_cliente'), 'in_transit'), null);
  assert.ok(textoDoAviso(esconder(ENTREGA, 'a_caminho_do_cliente'), 'accepted'));
  // A posted parcel is looked up under a step of its own, so hiding the courier's way must not
  // silence it.
  assert.ok(textoDoAviso(esconder(CORREIO, 'a_caminho_do_cliente'), 'in_transit'));
  // These moments carry no step name, so no entry in the shop's list can match them.
  for (const momento of ['cancelado', 'ausente', 'delivered', 'recebido', 'entrega_desfeita']) {
    assert.ok(
      textoDoAviso(esconder(ENTREGA, 'cancelado', 'entregue', 'devolver_para_loja'), momento),
      momento,
    );
  }
  // Anything but a list hides nothing. The plain string is the telling case: strings have
  // `includes` too, and without the array check it would hide the step.
  for (const etapas_ocultas_do_cliente of [null, 'a_caminho_do_cliente', 7, {}]) {
    assert.ok(textoDoAviso({ ...ENTREGA, etapas_ocultas_do_cliente }, 'in_transit'));
  }
});

test('a notice goes once, and in a busy hour the last places are kept for those that people wait for', () => {
  const agora = 1_800_000_000_000;
  // Gives the reason for refusal, empty when the notice may go. All the earlier sendings share one
  // age, and "pronto" has already gone out for this order.
  const pode = (momento: string, quantos: number, { idade = 1000, teto = 60 } = {}) =>
    podeAvisar({
      pedidoId: 'p1',
      momento,
      jaAvisados: new Set([chaveDoAviso('p1', 'pronto')]),
      envios: Array(quantos).fill(agora - idade),
      agora,
      teto,
    }).motivo;
  // With a ceiling of 60, a fifth, 12 places, is kept back: "recebido" passes at 47 and stops at
  // 48, while "chegou" goes on to 59. A sending exactly an hour old no longer counts. A ceiling of
  // 3 keeps back nothing, as a fifth of it rounds down to 0.
  for (const [motivo, esperado] of [
    [pode('pronto', 0), 'este aviso já saiu'],
    [pode('in_transit', 0), ''],
    [pode('', 0), 'sem pedido ou sem momento'],
    [pode('recebido', 47), ''],
    [pode('recebido', 48), 'vaga reservada para os avisos que a pessoa espera'],
    [pode('chegou', 59), ''],
    [pode('chegou', 60), 'teto de avisos por hora'],
    [pode('accepted', 60, { idade: 60 * 60 * 1000 }), ''],
    [pode('recebido', 0, { teto: 3 }), ''],
  ]) {
    assert.equal(motivo, esperado);
  }
});

test('who asks for the order reads how it stands now', () => {
  for (const texto of ['cadê meu pedido', 'tá demorando', 'já saiu?', 'tá pronto?', 'quanto tempo']) {
    assert.ok(perguntouDoPedido(texto, lerConversa(texto, '', [])), texto);
  }
  // None of these may count as asking, or the person would get an order's status in place of a
  // fitting answer.
  for (const texto of ['oi', 'obrigada', 'quero falar com uma pessoa', '1,3,4', '']) {
    assert.ok(!perguntouDoPedido(texto, lerConversa(texto, '', [])), texto);
  }
  // Other shops' robots.
  for (const texto of ['Seu pedido *9* está *pronto* 📦', 'Sua encomenda chegou? Dê uma nota de 1 a 5']) {
    // "Seu pedido" is how a shop speaks; a customer says "meu". The wording rules these out
    // whatever acts were read from them.
    assert.ok(!perguntouDoPedido(texto, lerConversa(texto, '', [])), texto);
  }
  // The same status reads differently for each kind of order. An unknown one falls back to "em
  // andamento", and lines for total and tracking appear only when the order has them.
  for (const [pedido, texto] of [
    [{ ...ENTREGA, status: 'in_transit' }, 'Seu pedido *0042* está *a caminho 🛵*.\nTotal: R$ 35,50'],
    [{ numero: 3, delivery_type: 'pickup', status: 'delivered' }, 'Seu pedido *3* está *retirado ✅*.'],
    [
      { numero: 3, delivery_type: 'envio', status: 'in_transit', codigo_de_rastreio: 'BR1' },
      'Seu pedido *3* está *postado 📦 e a caminho*.\nRastreio: *BR1*',
    ],
    [{ numero: 3, status: 'constructor' }, 'Seu pedido *3* está *em andamento*.'],
  ] as const) {
    assert.equal(textoDoAcompanhamento(pedido), texto);
  }
  assert.match(textoDoAcompanhamento(null), /^Não achei nenhum pedido aberto/);
});
