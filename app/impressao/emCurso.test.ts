import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { criarEmCurso } from './emCurso.ts';

test('the program ends after the last receipt of the queue, also after one that failed', async () => {
  const { acompanhar, terminar } = criarEmCurso();
  const diario: string[] = [];
  const cupom = async (nome: string) => {
    await pausa(30);
    diario.push(nome);
    if (nome === 'primeiro') throw new Error('sem papel');
  };
  acompanhar(cupom('primeiro')).catch(() => acompanhar(cupom('segundo')));
  await terminar();
  assert.deepEqual(diario, ['primeiro', 'segundo']);
  await terminar();
});

test('a stuck printer does not keep the program open for ever', async ({ mock }) => {
  mock.timers.enable({ apis: ['setTimeout'] });
  const { acompanhar, terminar } = criarEmCurso();
  acompanhar(new Promise(() => {}));
  const fim = terminar();
  mock.timers.tick(20_000);
  await fim;
});
