/*
 * Tests the notification about a lost order, with event emitters in place of real ones. `naTela`
 * holds what is on screen by its text: showing adds an entry, closing removes it.
 */
import assert from 'node:assert/strict';
import { EventEmitter } from 'node:events';
import { test } from 'node:test';
import { criarAvisoDePedidoPerdido } from './pedidoPerdido.ts';

test('each customer whose order went wrong has one notification, which leads to her', () => {
  const naTela = new Map<string | undefined, EventEmitter>();
  const abertas: string[] = [];
  const avisar = criarAvisoDePedidoPerdido({
    notificar({ body }) {
      const aviso = Object.assign(new EventEmitter(), { close: () => void naTela.delete(body) });
      naTela.set(body, aviso);
      return aviso;
    },
    nomeDe: (telefone) => (telefone === '1' ? 'Ana' : null),
    abrirConversa: (telefone) => abertas.push(telefone),
  });
  avisar({ telefone: '1', erro: 'sem resposta' });
  avisar({ telefone: '2', erro: 'sem resposta' });
  avisar({ telefone: '1', erro: 'o delivery da loja está fechado agora' });
  // Ana's second notice closed her first and was added last, so she comes after the unnamed
  // customer, and the clicks follow that order.
  assert.deepEqual(
    [...naTela.keys()],
    [
      'Um cliente: sem resposta. Toque para abrir a conversa.',
      'Ana: o delivery da loja está fechado agora. Toque para abrir a conversa.',
    ],
  );
  for (const aviso of naTela.values()) aviso.emit('click');
  assert.deepEqual(abertas, ['2', '1']);
});
