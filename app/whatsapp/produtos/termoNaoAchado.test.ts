/*
 * Runs each case against a fake account that keeps the bodies it is sent and answers with a chosen
 * status. The result comes back with those bodies behind it, so a list of one element means that
 * no request was made.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { contaFalsa } from '../../base/contaDeProva.ts';
import { anotarTermoNaoAchado } from './termoNaoAchado.ts';

const ROTA = 'POST /api/stores/loja%201/termo-nao-encontrado';

/** What the server was told, and whether it took it. */
async function anotar(termo: string, produto?: string, status = 200) {
  const contado: unknown[] = [];
  const { conta } = contaFalsa({
    [ROTA]: async (pedido) => {
      contado.push(await pedido.json());
      return Response.json({}, { status });
    },
  });
  return [await anotarTermoNaoAchado(termo, conta, produto), ...contado];
}

test('only the word goes out, and for a vote the product that was meant', async () => {
  assert.deepEqual(await anotar(' palitinho '), [true, { termo: 'palitinho' }]);
  assert.deepEqual(await anotar('palitinho', '42'), [true, { termo: 'palitinho', produto_id: '42' }]);
  // An empty product id adds no `produto_id`, and the 404 makes the result false although the word
  // did go out.
  assert.deepEqual(await anotar('palitinho', '', 404), [false, { termo: 'palitinho' }]);
});

test('where somebody lives and what somebody writes stay here', async () => {
  // The first three hold a listed word (rua, casa, nome), the fourth has seven words where five
  // may go, and the last is empty once trimmed.
  for (const termo of [
    'rua das flores',
    'casa da esquina',
    'meu nome',
    'eu moro logo depois da padaria nova',
    ' ',
  ]) {
    assert.deepEqual(await anotar(termo), [false], termo);
  }
});
