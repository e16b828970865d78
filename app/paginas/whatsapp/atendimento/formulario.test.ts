import assert from 'node:assert/strict';
import { test } from 'node:test';
import { escondeQueEAutomatico } from './formulario.ts';

test('a menu that hides the robot is noticed', () => {
  for (const [texto, esconde] of [
    ['Oi! Aqui é a Marina, em que posso ajudar?', true],
    ['Bota fé no lanche', true],
    ['Sou o ATENDIMENTO AUTOMÁTICO', false],
    ['Aqui é o robô da loja', false],
    ['Sou o bot da Marina', false],
    ['Assistente da loja', false],
    ['', false],
  ] as const) {
    assert.equal(escondeQueEAutomatico({ boasVindas: '', linhaDoRobo: texto, opcoes: [] }), esconde, texto);
  }
});
