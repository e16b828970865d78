import assert from 'node:assert/strict';
import fs, { existsSync, readFileSync } from 'node:fs';
import { test } from 'node:test';
import { arquivosDoPrograma, escreverPasta, montarComputador, publicar } from './computadorDeProva.ts';

test('a newer payload is fetched once, and waits whole for the next start', async () => {
  const computador = montarComputador();
  escreverPasta(computador.daAtualizacao('pendente'), { 'sobra.js': 'de um download antigo' });
  assert.deepEqual(await computador.baixar(await publicar('1.1.0')), { baixou: true, versao: '1.1.0' });
  assert.ok(!existsSync(computador.daAtualizacao('pendente', 'sobra.js')));
  assert.equal(computador.versaoInteira(), '1.0.0');
  assert.equal(computador.abrir(), '1.1.0');
});

const semMain = arquivosDoPrograma('1.1.0');
delete semMain['main.js'];

for (const [caso, mudar, motivo] of [
  [
    'is not what was published',
    ({ publicado }: Novidade) => ({ publicado: { ...publicado, sha256: publicado.sha256.toUpperCase() } }),
    'o arquivo baixado não bate com o publicado',
  ],
  [
    'breaks off',
    (_: Novidade) => ({
      buscar: async () =>
        new Response(new ReadableStream({ pull: (linha) => linha.error(new Error('ECONNRESET')) })),
    }),
    'a conexão caiu no meio do download',
  ],
  [
    'is not on the storage',
    (_: Novidade) => ({ buscar: async () => new Response('<html>', { status: 503 }) }),
    'carga: HTTP 503',
  ],
  [
    'cannot be asked for',
    (_: Novidade) => ({
      buscar: () => Promise.reject(new TypeError('fetch failed', { cause: { code: 'ENOTFOUND' } })),
    }),
    'este computador está sem internet',
  ],
  ['lacks a file', () => publicar('1.1.0', semMain), 'carga incompleta: main.js'],
  ['is of the running version', () => publicar('1.0.0'), 'já está na versão mais nova'],
] as const) {
  test(`a payload that ${caso} leaves the computer as it was`, async () => {
    const computador = montarComputador();
    await computador.baixar(await publicar('1.0.5'));
    const novidade = await publicar('1.1.0');
    assert.deepEqual(await computador.baixar({ ...novidade, ...(await mudar(novidade)) }), {
      baixou: false,
      motivo,
    });
    assert.equal(existsSync(computador.daAtualizacao('baixando-1.1.0')), false);
    assert.match(readFileSync(computador.daAtualizacao('pendente', 'package.json'), 'utf8'), /1\.0\.5/);
  });
}
type Novidade = Awaited<ReturnType<typeof publicar>>;

test('a payload that holds no newer version than the running one is not fetched again', async () => {
  const computador = montarComputador();
  const enganada = await publicar('1.1.0', arquivosDoPrograma('1.0.0'));
  for (let vez = 0; vez < 2; vez++) assert.equal((await computador.baixar(enganada)).baixou, false);
  assert.equal(enganada.pedidos.length, 1);
});

test('a full disk is named, and nothing of the new version stays on it', async (t) => {
  const computador = montarComputador();
  t.mock.method(fs, 'open', (...args: unknown[]) => {
    (args.at(-1) as (erro: Error) => void)(Object.assign(new Error('no space'), { code: 'ENOSPC' }));
  });
  const resultado = await computador.baixar(await publicar('1.1.0'));
  assert.deepEqual(resultado, { baixou: false, motivo: 'o disco deste computador está cheio' });
  assert.deepEqual(fs.readdirSync(computador.daAtualizacao()), []);
});
