/*
 * Sends very long messages of different shapes to a robot with a large catalogue and limits the
 * time that each decision takes. The limit is wide on purpose: it is there to catch work that
 * grows faster than the length of the text, not small slowdowns.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { msDeProcessador } from '../../../simulacao/msDeProcessador.ts';
import { mercadoDeProva } from '../produtos/catalogoDeProva.ts';
import { Atendente } from './atendente.ts';
import { MERCADINHO } from './conversaDeProva.ts';

/** Each takes a few dozen; the rest is for a busy machine. What grows faster than its message takes minutes. */
const MAXIMO_EM_MS = 2000;

const MERCADO = mercadoDeProva(5000);
/**
 * The index makes each name different, so none of the 500 repeats another.
 */
const naoTem = Array.from({ length: 500 }, (_, i) => `2 heineiken${i}x sabor${i}z`);

// The clock and the messages both stand at 0, so none is too old to be answered.
test('no message holds the program up, whatever a customer sends', () => {
  const atendente = new Atendente({ ...MERCADINHO, agora: () => 0 });
  atendente.configurar({ catalogo: MERCADO });
  const mensagens = {
    'a thousand repeats of "e isso"': 'e isso '.repeat(1000),
    'a pasted list': MERCADO.slice(0, 2000)
      .map(({ nome }) => `2 ${nome}`)
      .join('\n'),
    'products that the shop does not have': naoTem.join(' e '),
    'one name of a thousand words': `quanto ta ${naoTem.join(' ')}`,
    commas: `${','.repeat(60_000)}a`,
    'one endless word': 'a'.repeat(60_000),
    numbers: '1 '.repeat(30_000),
  };
  // The description serves as the phone too, which gives every message a chat of its own.
  for (const [telefone, texto] of Object.entries(mensagens)) {
    const tempo = msDeProcessador(() =>
      atendente.decidir({ telefone, texto, nome: '', tipo: 'texto', minha: false, quando: 0 }),
    );
    assert.ok(tempo < MAXIMO_EM_MS, `${telefone}: ${tempo.toFixed()} ms`);
  }
});
