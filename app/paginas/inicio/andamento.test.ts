/*
 * Walks one table of progress reports through andamentoDe, each starting from PROCURANDO, and
 * compares width and text together.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { andamentoDe, PROCURANDO } from './andamento.ts';

const MB = 2 ** 20;

test('an installation tells how far it is, as well as anybody knows', () => {
  // 7 of 29 MB is 24.1 percent, hence 24. 'subindo' stands for a step without a text of its own.
  for (const [passo, recebido, total, largura, texto] of [
    ['baixando', 0, 0, 0, 'Baixando…'],
    ['baixando', 7 * MB, 0, 0, 'Baixando (7 MB)'],
    ['baixando', 7 * MB, 29 * MB, 24, 'Baixando (7 de 29 MB)'],
    ['instalando', 0, 0, 100, 'Preparando…'],
    ['subindo', 0, 0, 0, PROCURANDO.texto],
  ] as const)
    assert.deepEqual(andamentoDe({ id: 'os', passo, recebido, total }, PROCURANDO), { largura, texto });
});
