/*
 * Checks the text receipt against an order made to strain it: a customer and an item whose names
 * are longer than a line, an address without spaces, a large amount and a note on one item.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Pedido } from '../pedidos.ts';
import { textoDoCupom } from './cupom.ts';

test('no line of a receipt is wider than the paper, whatever the customer wrote', () => {
  const pedido: Pedido = {
    id: 'a',
    numero: 12,
    quando: Date.now(),
    situacao: 'aceito',
    visto: true,
    cliente: 'Maria das Dores Aparecida do Perpétuo Socorro de Albuquerque',
    telefone: '(11) 90000-0101',
    entrega: { endereco: 'x'.repeat(120), taxa: 700 },
    pagamento: 'Dinheiro',
    itens: [
      {
        quantidade: 2,
        nome: 'Pizza grande meia calabresa com cebola, meia portuguesa sem ervilha',
        preco: 123456,
      },
      {
        quantidade: 1,
        nome: 'Guaraná',
        preco: 650,
        observacao: 'bem gelado, por favor, e com copo descartável',
      },
    ],
    observacao: '',
  };
  const linhas = textoDoCupom(pedido, 'Pizzaria').split('\n');
  assert.ok(Math.max(...linhas.map((linha) => linha.length)) <= 48, linhas.join('\n'));
  // In cents, 2 × 123456 + 650 for the items and 700 for delivery make 248262, and that amount
  // must end the total line.
  assert.match(linhas.find((linha) => linha.startsWith('TOTAL')) ?? '', / R\$ 2\.482,62$/);
});
