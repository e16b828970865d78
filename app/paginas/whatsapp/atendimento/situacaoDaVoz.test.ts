import assert from 'node:assert/strict';
import { test } from 'node:test';
import { quemFalaNoCaixa, situacaoDaVoz } from './situacaoDaVoz.ts';

const as = (hora: number, minuto: number) => new Date(2026, 8, 5, hora, minuto).getTime();

test('the shop reads why a customer who spoke got no voice back, until one did', () => {
  const ultimaFalha = { motivo: 'fila-cheia', quando: as(10, 42) };
  for (const [vozSituacao, frase] of [
    [null, /^$/],
    [{ estado: 'parado' }, /^$/],
    [{ estado: 'nao-publicada' }, /ainda não foi publicada.*por escrito/],
    [{ estado: 'sem-memoria' }, /tem 3,8 GB de memória, e a voz precisa/],
    [{ estado: 'baixando', ultimaFalha }, /^⏳ Baixando/],
    [{ estado: 'pronto' }, /^✅ Voz pronta/],
    [
      { estado: 'pronto', ultimaFalha },
      /\(10:42\) foi por escrito porque havia muitas.*já está pronta agora\.$/,
    ],
    [{ estado: 'pronto', ultimaFalha, ultimaFala: { quando: as(10, 43) } }, /^✅ Voz pronta/],
  ] as const) {
    assert.match(situacaoDaVoz({ voz: 'vera', memoriaGB: 3.8, vozSituacao }), frase);
  }
  assert.equal(situacaoDaVoz({ voz: '', vozSituacao: { estado: 'baixando' } }), '');
});

test('the shop reads why Windows answers at the till in place of the AI', () => {
  for (const [estado, frase] of [
    ['nao-publicada', /ainda não foi publicada.*Windows/],
    ['sem-memoria', /tem 3,8 GB/],
    ['falhou', /não baixou/],
    ['pronto', /^$/],
  ] as const) {
    assert.match(quemFalaNoCaixa({ memoriaGB: 3.8, vozSituacao: { estado } }), frase);
  }
});
