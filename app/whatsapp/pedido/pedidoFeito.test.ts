/*
 * Checks the messages that a customer gets once an order is in: the summary built by
 * `textoDoPedidoFeito` and, for PIX, the separate texts of `textosDoPix`. Both read the same
 * `qr_code`, so the tests look at them together: the summary may announce a code just when the
 * other function has one to send. Orders are written as partial server answers, because missing
 * fields must shorten the text instead of filling it with zeros.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { fechamentoNovo } from './fechamentoDoPedido.ts';
import { textoDoPedidoFeito, textosDoPix } from './pedidoFeito.ts';
import type { ClosingRecord } from './tipos.ts';

const ENTREGA: ClosingRecord = {
  ...fechamentoNovo(),
  entrega: 'delivery',
  endereco: 'Rua das Flores, 10',
  pagamento: 'cash',
};
const BALCAO: ClosingRecord = { ...fechamentoNovo(), entrega: 'pickup', pagamento: 'cash' };

test('the customer reads the order as the server made it, every fee by its name', () => {
  const pedido = { numero_exibicao: '0042', total_price: 35.5, delivery_fee: 5, taxa_servico: 0.5 };
  assert.equal(
    textoDoPedidoFeito(pedido, ENTREGA),
    'Pronto! ✅ Seu pedido entrou.\nPedido *0042*\nTotal: *R$ 35,50* (já com entrega R$ 5,00 e taxa de serviço da plataforma R$ 0,50)\nEntrega em: Rua das Flores, 10\nPagamento: dinheiro na entrega\n\nA loja já foi avisada. Te aviso aqui quando ela aceitar 🙂',
  );
  // Without `numero_exibicao` the plain number 7 serves, a fee of 0 leaves no brackets after the
  // total, and the shop's opening is trimmed and replaces the built-in one.
  const noBalcao = textoDoPedidoFeito({ numero: 7, total_price: 10, taxa_servico: 0 }, BALCAO, ' Oba! ');
  assert.match(
    noBalcao,
    /^Oba!\nPedido \*7\*\nTotal: \*R\$ 10,00\*\nVocê retira no balcão 🏪\nPagamento: dinheiro no balcão/,
  );
  // A discount without a coupon code is named as the first-purchase one. In the second case
  // `frete_gratis` takes the place of the delivery fee.
  for (const [desconto, detalhe] of [
    [{ desconto: 3.55 }, 'desconto de primeira compra −R$ 3,55'],
    [
      { desconto: 3, cupom_codigo: 'OI', frete_gratis: true },
      'desconto do cupom OI −R$ 3,00 e entrega grátis',
    ],
  ] as const) {
    assert.ok(textoDoPedidoFeito({ total_price: 9, ...desconto }, ENTREGA).includes(`(já com ${detalhe})`));
  }
});

test('a success without a readable answer promises neither a total nor a PIX code', () => {
  assert.equal(
    textoDoPedidoFeito({}, { ...BALCAO, pagamento: 'pix' }),
    'Pronto! ✅ Seu pedido entrou.\nVocê retira no balcão 🏪\nPagamento: pix\n\nFalta só o pagamento: alguém da loja já te manda o PIX 🙂',
  );
  // A missing, null or blank code all count as no code.
  for (const pedido of [{}, { qr_code: null }, { qr_code: ' ' }]) assert.equal(textosDoPix(pedido), null);
});

test('the PIX code goes alone in its message, and the shop is not said to know of an order that waits for it', () => {
  const pedido = { total_price: 20, qr_code: ' 00020126BR.GOV.BCB.PIX6304ABCD\n' };
  const texto = textoDoPedidoFeito(pedido, { ...ENTREGA, pagamento: 'pix' });
  assert.match(texto, /código do PIX aqui embaixo/);
  assert.doesNotMatch(texto, /já foi avisada/);
  // The explanation and the code; the third message is added just for a PIX that goes to the
  // shop's own key.
  assert.equal(textosDoPix(pedido)?.length, 2);
  const [, codigo, nota] = textosDoPix({ ...pedido, pix_pela_chave_da_loja: true }) ?? [];
  // The blank before the code and the line break after it are gone.
  assert.equal(codigo, '00020126BR.GOV.BCB.PIX6304ABCD');
  assert.match(nota ?? '', /ela que confere/);
});
