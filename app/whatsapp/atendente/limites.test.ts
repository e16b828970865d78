/*
 * Sets the clock from 18:00 back to 13:00 and then forward again, to see that times which now lie
 * ahead are cut down to the present. Each customer stands for one kind of stored time: a cart, a
 * silence, a pause, the shop's own talk and the count of replies.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { Atendente } from './atendente.ts';
import { MERCADINHO } from './conversaDeProva.ts';

const HORA = 60 * 60_000;

test('a clock that is set back by hours silences the robot no longer than an hour, and loses no cart', () => {
  const relogio = { agora: new Date(2026, 8, 5, 18).getTime() };
  const atendente = new Atendente({ ...MERCADINHO, agora: () => relogio.agora });
  const escrever = (telefone: string, texto: string) =>
    atendente.decidir({
      telefone,
      texto,
      nome: '',
      tipo: 'texto',
      minha: false,
      quando: relogio.agora,
    }).acao;
  assert.equal(escrever('ana', 'quero 2 coxinha'), 'pedido');
  escrever('bia', 'quero falar com uma pessoa');
  atendente.pausar('caio');
  atendente.lojaFalou('duda');
  // More chats than the 80 replies that the whole shop has in an hour.
  for (let cliente = 0; cliente < 100; cliente++) escrever(`cliente ${cliente}`, 'oi');
  assert.equal(escrever('eva', 'oi'), 'nada', 'the hour is spent');

  relogio.agora -= 5 * HORA;
  assert.equal(escrever('eva', 'oi'), 'nada');
  // Her cart would begin five hours ahead; estadoDe moves its start to now.
  assert.ok(atendente.montandoPedido('ana'));
  assert.equal(atendente.pausadoNaConversa('caio'), true);
  relogio.agora += HORA;
  assert.equal(escrever('eva', 'oi'), 'menu');
  assert.equal(atendente.pausadoNaConversa('caio'), false);
  assert.equal(atendente.lojaEstaFalando('duda'), false);
  // Her silence ran until 22:00. This message, at 14:00, cuts it to four hours from now, so at
  // 18:00 she is answered.
  assert.equal(escrever('bia', 'oi'), 'nada');
  relogio.agora += 4 * HORA;
  assert.equal(escrever('bia', 'oi'), 'menu');
});
