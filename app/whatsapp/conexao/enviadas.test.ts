/*
 * Checks the store of sent messages and the counter of repeats: what they write, what a second
 * store reads back from the same file, and what they drop by age or by number. Clock, limit and
 * coding are passed in, so each case is exact.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { criarContadorDeReenvio, criarGuardaDasEnviadas } from './enviadas.ts';

const codificar = (conteudo: unknown) => Buffer.from(JSON.stringify(conteudo));
const decodificar = (bytes: Uint8Array) => JSON.parse(Buffer.from(bytes).toString());
const texto = (id: string) => ({ key: { id }, message: { conversation: id } });

test('a phone that could not open a message gets it again, also after a restart', async (t) => {
  t.mock.timers.enable({ apis: ['setTimeout'] });
  const pasta = mkdtempSync(join(tmpdir(), 'razidi-'));
  const arquivo = join(pasta, 'whatsapp-sessao-enviadas.json');
  const opcoes = { arquivo, codificar, decodificar, agora: () => 1000 };
  const guarda = criarGuardaDasEnviadas(opcoes);
  guarda.guardar(texto('a'));
  // The second message comes 1 ms before the write is due and does not restart the clock: at 2000
  // ms both go out together.
  t.mock.timers.tick(1999);
  guarda.guardar(texto('b'));
  t.mock.timers.tick(1);
  // The timer is mocked but the disk is not, so the test waits for the file to appear.
  while (!readdirSync(pasta).includes('whatsapp-sessao-enviadas.json')) await new Promise(setImmediate);

  assert.equal(
    readFileSync(arquivo, 'utf8'),
    '{"a":{"b":"eyJjb252ZXJzYXRpb24iOiJhIn0=","t":1000},"b":{"b":"eyJjb252ZXJzYXRpb24iOiJiIn0=","t":1000}}',
  );
  const reaberta = criarGuardaDasEnviadas(opcoes);
  assert.deepEqual(reaberta.pegar({ id: 'b' }), { conversation: 'b' });
  assert.equal(reaberta.pegar({ id: 'c' }), undefined);
  assert.equal(reaberta.pegar(undefined), undefined);
});

test('the oldest and those of last week go; what has no place here does no harm', () => {
  const arquivo = join(mkdtempSync(join(tmpdir(), 'razidi-')), 'enviadas.json');
  // A file that cannot be parsed must give an empty store, not an error.
  writeFileSync(arquivo, '{"quebrado":');
  let agora = 0;
  const guarda = criarGuardaDasEnviadas({ arquivo, codificar, decodificar, agora: () => agora, limite: 3 });
  // Keeping "a" again moves it to the end, so the order is b, c, a; "d" makes four, and "b" goes
  // as the oldest.
  for (const id of ['a', 'b', 'c', 'a', 'd']) guarda.guardar(texto(id));
  assert.deepEqual(
    ['a', 'b', 'c', 'd'].map((id) => guarda.pegar({ id }) !== undefined),
    [true, false, true, true],
  );
  for (const nada of [null, 'a', 7, {}, { key: { id: 'x' } }, { key: {}, message: {} }]) guarda.guardar(nada);
  assert.equal(guarda.quantas(), 3);
  // Eight days on, the limit of validity stands at day 1, and all that was kept at 0 falls before
  // it.
  agora = 8 * 24 * 60 * 60 * 1000;
  guarda.guardar(texto('e'));
  assert.equal(guarda.quantas(), 1);
});

test('the counter of repeats forgets its first keys, not the latest', () => {
  const contador = criarContadorDeReenvio();
  // That makes 2001 keys, one above the limit, so only "0" is dropped.
  for (let i = 0; i <= 2000; i++) contador.set(`${i}`, i);
  assert.deepEqual([contador.get('0'), contador.get('1'), contador.get('2000')], [undefined, 1, 2000]);
  contador.del('1');
  assert.equal(contador.get('1'), undefined);
  contador.flushAll();
  assert.equal(contador.get('2000'), undefined);
});
