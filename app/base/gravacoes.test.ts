import assert from 'node:assert/strict';
import { test } from 'node:test';
import { gravarDepois, guardarTudoAgora } from './gravacoes.ts';

test('many changes make one write, and a way out writes what was waiting, each thing once', (t) => {
  t.mock.timers.enable({ apis: ['setTimeout'] });
  const escritas: string[] = [];
  const tamanho = gravarDepois(400, () => escritas.push('tamanho'));
  const falha = gravarDepois(400, () => {
    throw new Error('disco cheio');
  });
  const posicao = gravarDepois(400, () => escritas.push('posicao'));

  for (let i = 0; i < 50; i++) {
    tamanho();
    t.mock.timers.tick(20);
  }
  assert.deepEqual(escritas, []);
  t.mock.timers.tick(400);
  assert.deepEqual(escritas, ['tamanho']);

  t.mock.method(console, 'error', () => {});
  falha();
  posicao();
  guardarTudoAgora();
  t.mock.timers.tick(1000);
  guardarTudoAgora();
  assert.deepEqual(escritas, ['tamanho', 'posicao']);
});
