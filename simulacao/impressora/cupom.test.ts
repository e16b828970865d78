/*
 * Checks how raw ESC/POS bytes become printed items and plain text. Each case builds a job with
 * trabalho and gives it to desenharCupom or textoDoCupom.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { desenharCupom, textoDoCupom } from './cupom.ts';

/**
 * Latin-1 keeps one byte per character, so escape sequences stay intact; numbers stand for single
 * bytes above ASCII.
 */
const trabalho = (...partes: (string | number)[]) =>
  Buffer.concat(
    partes.map((parte) => (typeof parte === 'string' ? Buffer.from(parte, 'latin1') : Buffer.of(parte))),
  );

test('the paper shows text in the selected code table, styles, the drawer and the cut', () => {
  // Table 2 makes 0xc7 "Ã" and 0xf3 "¾". The line feed must precede the cut, which is ignored
  // while a line is still open.
  const bytes = trabalho(
    '\x1b@\x1bt\x02',
    'P',
    0xc7,
    'O ',
    '\x1bE\x01',
    '2',
    0xf3,
    '\n',
    '\x1bp\x00\x19\xfa',
    '\x1dVB\x00',
  );
  const itens = desenharCupom(bytes);
  assert.deepEqual(
    itens.map((item) => item.tipo),
    ['linha', 'gaveta', 'corte'],
  );
  const [linha] = itens;
  assert.ok(linha?.tipo === 'linha');
  assert.deepEqual(
    linha.trechos.map(({ texto, estilo }) => [texto, estilo.negrito]),
    [
      ['PÃO ', false],
      ['2¾', true],
    ],
  );
});

// Normal characters are 12 dots wide, so 48 fill the 576-dot line exactly and the 49th wraps.
for (const [caso, bytes, texto] of [
  ['a printer that was told no table reads 437', trabalho('P', 0xc7, 'O\n'), 'P╟O'],
  ['a line wider than the roll goes on below', trabalho(`${'a'.repeat(48)}b\n`), `${'a'.repeat(48)}\nb`],
  ['text without its line feed stays inside', trabalho('um\ndois'), 'um'],
  ['parameters are no text', trabalho('\x1ba1\x1d!\x11Oi\n'), 'Oi'],
] as const) {
  test(caso, () => assert.equal(textoDoCupom(bytes), texto));
}

test('a command that the printer does not know is shown, not guessed', () => {
  assert.deepEqual(desenharCupom(trabalho('\x1bZ'))[0], { tipo: 'desconhecido', bytes: '1b5a' });
});
