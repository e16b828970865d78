/*
 * Checks that session dumps never reach the wrapped console and that a caught fault is logged by
 * place alone.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { calarSessoes, protegido } from './silencio.ts';

test('private keys and customers stay out of the log', (t) => {
  const escrito: unknown[] = [];
  const saida = { info: (...partes: unknown[]) => escrito.push(...partes), warn: () => {} };
  calarSessoes(saida);
  // The `currentRatchet` key alone gets the whole call dropped, label included.
  saida.info('Closing session:', { currentRatchet: { ephemeralKeyPair: { privKey: 'segredo' } } });
  saida.info('impressora pronta', { nome: 'POS-80' });
  assert.deepEqual(escrito, ['impressora pronta', { nome: 'POS-80' }]);

  const erros = t.mock.method(console, 'error', () => {});
  protegido('uma mensagem', () => {
    throw new Error('"oi, sou a Ana" is not valid JSON');
  });
  // The stack begins with the error's message, so only its "at" lines may be printed.
  const [linha] = erros.mock.calls[0]?.arguments ?? [];
  assert.match(linha, /^whatsapp: uma mensagem falhou\n +at .*silencio\.test\.ts/);
  assert.doesNotMatch(linha, /Ana/);
});
