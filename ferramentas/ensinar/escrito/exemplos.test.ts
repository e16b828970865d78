/*
 * Gives `lerPerguntas` a small shop with four questions, the last of which copies words that the
 * shop never wrote: it must be reported without losing the others.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { lerPerguntas } from './exemplos.ts';

test('copied words lead to the sentences in which they stand', () => {
  const { perguntas, erros } = lerPerguntas(
    [
      '# loja Floricultura',
      'texto Horário: Seg. a sex. das 8h às 18h. Sábado até 13h.',
      'texto Onde: Av. Brasil, 300, em frente à praça.',
      'vende: Rosa = 12; Vaso = 30',
      'sábado? => Sábado até 13h',
      'onde fica e que horas abre? => Av. Brasil, 300 + das 8h',
      'tem rosa? => produto',
      'abre no feriado? => feriado fechado',
    ].join('\n'),
    'x.txt',
  );
  assert.deepEqual(
    perguntas.map(({ certas, semLinha }) => [certas, semLinha]),
    [
      [[1], null],
      [[2, 0], null],
      [[], 'produto'],
    ],
  );
  assert.deepEqual(erros, ['x.txt:8: written nowhere: feriado fechado']);
});
