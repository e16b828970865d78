/*
 * Plays the closing of an order as a conversation: the next question is computed from what is
 * known, the answer is merged into the record, and the finished record becomes a summary for the
 * customer and a body for the server. The record is the sole state, replaced at each step, so the
 * order of the questions follows from its gaps and from what the shop offers. The remaining cases
 * cover how payment words, pins and payment numbers are read.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { CartLine } from '../../produtos/tipos.ts';
import {
  type CampoDoFechamento,
  fechamentoNovo,
  pagamentosDitos,
  pedidoParaOServidor,
  pontoDe,
  proximaPergunta,
  textoDaConfirmacao,
} from './fechamentoDoPedido.ts';
import type { ClosingRecord, ShopCapabilities } from './tipos.ts';

const TUDO: ShopCapabilities = {
  entrega: true,
  retirada: true,
  pagamento_online: true,
  maquininha: true,
  cardapio_publicado: true,
  taxa_do_cliente: 0,
  pedido_minimo: 0,
};
const CARRINHO: CartLine[] = [
  { numero: 1, codigo: '11', nome: 'Feijoada', preco: 18, quantidade: 2 },
  { produto: 'p7', nome: 'Coca 2L', preco: 9, quantidade: 1 },
];

/** What is asked, one after the other, when the answers to it are these. */
function perguntas(loja: ShopCapabilities | null, respostas: Partial<ClosingRecord>[]) {
  // Questions without a text are answered from their own `resposta` and are not counted in
  // `feitas`. The others take the next entry of `respostas`, and the loop ends when no question is
  // left or the answers run out.
  let fechamento = fechamentoNovo();
  const feitas: CampoDoFechamento[] = [];
  for (;;) {
    const pergunta = proximaPergunta(fechamento, loja);
    if (!pergunta) return { fechamento, feitas };
    if (pergunta.texto !== null) feitas.push(pergunta.campo);
    const resposta = pergunta.texto === null ? { [pergunta.campo]: pergunta.resposta } : respostas.shift();
    if (!resposta) return { fechamento, feitas };
    fechamento = { ...fechamento, ...resposta };
  }
}

test('a closing asks only what is not known, and ends with an order that carries no price', () => {
  const { fechamento, feitas } = perguntas(TUDO, [
    { entrega: 'delivery' },
    { endereco: 'Rua das Flores, 10' },
    { semLocalizacao: true },
    { pagamento: 'pix' },
  ]);
  assert.deepEqual(feitas, ['entrega', 'endereco', 'localizacao', 'pagamento']);
  const quem = { telefone: '5511988887777', nome: 'Ana', carrinho: CARRINHO };
  // The strict comparison also proves what is absent: no prices, names or totals in the items, and
  // no latitude or longitude keys, since the location was skipped.
  assert.deepEqual(pedidoParaOServidor(fechamento, quem), {
    telefone: '5511988887777',
    nome: 'Ana',
    itens: [
      { codigo: '11', quantidade: 2 },
      { produto: 'p7', quantidade: 1 },
    ],
    delivery_type: 'delivery',
    payment_method: 'pix',
    delivery_address: 'Rua das Flores, 10',
  });
  // The dots do not cross line breaks, so the pattern also fixes the order of the lines. The total
  // is 2 × 18 + 9 = 45.
  assert.match(
    textoDaConfirmacao(CARRINHO, fechamento),
    /^\*Confere o seu pedido:\* 📝\n\n• 2x Feijoada — R\$ 36,00\n.*\n\n\*Total: R\$ 45,00\*\n\n🛵 \*Entrega em:\* Rua das Flores, 10\n💳 \*Pagamento:\* PIX.*\n\n_A taxa de entrega.*_\n\nEstá tudo certo\?/,
  );

  // The pin first: the written address is still needed, and the pin is not asked for again.
  const comPonto = perguntas(TUDO, [
    { entrega: 'delivery' },
    { latitude: -23.5, longitude: -46.6 },
    { endereco: 'Rua A, 5' },
    { pagamento: 'cash' },
  ]);
  // The address is asked twice because the first reply was a pin, which leaves `endereco` empty.
  // The latitude is then known, so the location question is passed over.
  assert.deepEqual(comPonto.feitas, ['entrega', 'endereco', 'endereco', 'pagamento']);
  assert.equal(pedidoParaOServidor(comPonto.fechamento, quem)?.latitude, -23.5);
  assert.match(textoDaConfirmacao(CARRINHO, comPonto.fechamento), /Rua A, 5 \(📍 localização recebida\)/);

  // With pickup and cash as the single choices, both questions answer themselves and the customer
  // is asked nothing.
  const soBalcao = { ...TUDO, entrega: false, pagamento_online: false, maquininha: false };
  const retirado = perguntas(soBalcao, []);
  assert.deepEqual(retirado.feitas, []);
  assert.equal(pedidoParaOServidor(retirado.fechamento, quem)?.delivery_address, '');
  assert.match(
    textoDaConfirmacao(CARRINHO, retirado.fechamento),
    /🏪.*\n💳 \*Pagamento:\* Dinheiro no balcão/,
  );
});

test('no order is built from half an answer, from an empty cart or for a shop that nobody could ask', () => {
  const { fechamento } = perguntas(TUDO, [{ entrega: 'pickup' }, { pagamento: 'cash' }]);
  const opcoes = { telefone: '1', nome: '', carrinho: CARRINHO };
  assert.ok(pedidoParaOServidor(fechamento, opcoes));
  // Each case spoils one field of a closing that was just accepted. Switching to delivery is
  // enough, because the pickup record has neither an address nor a pin.
  for (const falta of [{ pagamento: null }, { entrega: null }, { entrega: 'delivery' }] as const) {
    assert.equal(pedidoParaOServidor({ ...fechamento, ...falta }, opcoes), null);
  }
  assert.equal(pedidoParaOServidor(fechamento, { ...opcoes, carrinho: [] }), null);
  // Null here does not mean that the closing is complete: without a shop there is no way of
  // delivery to offer, and `entrega` stays null.
  assert.equal(proximaPergunta(fechamentoNovo(), null), null);
});

test('the ways to pay are known by how people call them', () => {
  // The phrases are already in normal form, without accents or capitals, as the function expects.
  // Refused ways are cut out first: "nao tem pix" disappears and leaves the card machine. "Pix nao
  // cartao" names two ways, so the word before "nao" is dropped; "pix nao precisa de troco" names
  // one and keeps it. Two accepted ways come in table order, cash before PIX, whatever order they
  // were said in.
  for (const [dito, ...formas] of [
    ['dinheiro', 'cash'],
    ['pago na entrega', 'cash'],
    ['cartao na entrega', 'cartao_na_entrega'],
    ['debito', 'cartao_na_entrega'],
    ['quero pagar no pix', 'pix'],
    ['pix na hora', 'pix'],
    ['metade no pix e metade em dinheiro', 'cash', 'pix'],
    ['ela nao tem pix leva a maquininha', 'cartao_na_entrega'],
    ['pix nao cartao', 'cartao_na_entrega'],
    ['pago em dinheiro e nao no pix', 'cash'],
    ['cartao em vez do pix', 'cartao_na_entrega'],
    ['nao tenho o cartao vai no pix', 'pix'],
    ['pix nao precisa de troco', 'pix'],
    ['traz maquininha que to sem dinheiro', 'cartao_na_entrega'],
    ['sei la'],
  ]) {
    assert.deepEqual(pagamentosDitos(dito ?? ''), formas, dito);
  }
});

test('an empty pin never becomes a place', () => {
  assert.deepEqual(pontoDe({ latitude: -23.5, longitude: -46.6 }), { latitude: -23.5, longitude: -46.6 });
  // Each case overwrites one coordinate and leaves the other valid, so a single bad half is enough
  // to refuse the pin.
  for (const vazio of [{ latitude: null }, { longitude: null }, { latitude: 0 }, { latitude: Number.NaN }]) {
    assert.equal(pontoDe({ latitude: -23.5, longitude: -46.6, ...vazio }), null);
  }
});

test('the ways to pay are numbered as this shop offers them', () => {
  // The address and the skipped location are filled in beforehand, so payment is the one question
  // left.
  const formas = (loja: ShopCapabilities, entrega: 'delivery' | 'pickup') =>
    proximaPergunta({ ...fechamentoNovo(), entrega, endereco: 'Rua A, 5', semLocalizacao: true }, loja)
      ?.texto;
  assert.equal(
    formas(TUDO, 'delivery'),
    'E como você prefere pagar?\n\n1 — Dinheiro na entrega\n2 — Cartão na maquininha\n3 — PIX (mando o código aqui na hora)',
  );
  // Numbers are places in this shop's own list: without the card machine, PIX moves from 3 to 2.
  assert.equal(
    formas({ ...TUDO, maquininha: false }, 'pickup'),
    'E como você prefere pagar?\n\n1 — Dinheiro no balcão\n2 — PIX (mando o código aqui na hora)',
  );
});
