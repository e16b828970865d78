/*
 * Tests the file store against a temporary folder and a fake `fetch` that serves short texts by
 * their path. `linha` makes the list entry that a text has to match, and `ligar` makes a new store
 * over the same folder, as a restart would. The tests follow files from the request to the disk:
 * what is fetched, what is refused and what is left behind. The last two read the program's real
 * lists and compare them with the voices.
 */
import assert from 'node:assert/strict';
import { createHash } from 'node:crypto';
import { existsSync, mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { QUEDA } from '../base/baixar.ts';
import { SHA256 } from '../base/valores.ts';
import { abrirArquivos } from './descarga.ts';
import { lerListas, type PinnedFile } from './listas.ts';
import { VOZES_DO_ROBO } from './vozes.ts';

/**
 * `length` counts characters, which equals the size in bytes only while the contents are plain
 * ASCII.
 */
const linha = (nome: string, conteudo: string) => ({
  nome,
  tamanho: conteudo.length,
  url: `https://arquivos.exemplo.example/${nome}`,
  sha256: createHash('sha256').update(conteudo).digest('hex'),
});

function abrir(publicado: Record<string, string | ReadableStream>) {
  const pasta = mkdtempSync(join(tmpdir(), 'descarga-'));
  const pedidos: string[] = [];
  const buscar: typeof fetch = async (url) => {
    const nome = new URL(String(url)).pathname.slice(1);
    pedidos.push(nome);
    // Compared with undefined, so that a file published as an empty text would still be served.
    return publicado[nome] === undefined
      ? new Response('sumiu', { status: 404 })
      : new Response(publicado[nome]);
  };
  return {
    pasta,
    pedidos,
    /** The program starts anew. */
    ligar: () => abrirArquivos(pasta, { buscar }),
  };
}

test('each file is fetched once, and again when a new start finds other bytes on the disk', async () => {
  const { pasta, pedidos, ligar } = abrir({ 'leitor.js': 'codigo', 'modelo/a.onnx': 'pesos' });
  const lista = [linha('leitor.js', 'codigo'), linha('modelo/a.onnx', 'pesos')];
  await ligar().buscar(lista);
  // This store has fetched nothing itself and must recognise both files from the disk alone.
  await ligar().buscar(lista);
  assert.deepEqual(pedidos, ['leitor.js', 'modelo/a.onnx']);
  // The same length as 'codigo', so the size cannot give the change away; only the hash can.
  writeFileSync(join(pasta, 'leitor.js'), 'CODIGO');
  await ligar().buscar(lista);
  assert.equal(readFileSync(join(pasta, 'leitor.js'), 'utf8'), 'codigo');
  // The exact listing also shows that no temporary file stays behind.
  assert.deepEqual(readdirSync(pasta).sort(), ['leitor.js', 'modelo']);
});

test('a line that breaks leaves nothing on the disk, which the till needs', async () => {
  const { pasta, ligar } = abrir({
    'leitor.js': new ReadableStream({
      start: (corpo) => corpo.enqueue(Buffer.from('cod')),
      // The pause lets the first three bytes be read before the line breaks; an error raised at
      // once would discard them from the stream's queue.
      async pull(corpo) {
        await pausa(20);
        corpo.error(new Error('ECONNRESET'));
      },
    }),
  });
  await assert.rejects(ligar().buscar([linha('leitor.js', 'codigo')]), { message: QUEDA });
  assert.deepEqual(readdirSync(pasta), []);
});

test('two voices share the download of their model, and a page gets only what was checked', async () => {
  const { pedidos, ligar } = abrir({ modelo: 'pesos', eva: 'eva', rafael: 'rafael' });
  const arquivos = ligar();
  const modelo = linha('modelo', 'pesos');
  // Both searches are under way before either ends, so the second has to join the running download
  // of 'modelo'.
  const buscas = [
    arquivos.buscar([modelo, linha('eva', 'eva')]),
    arquivos.buscar([modelo, linha('rafael', 'rafael')]),
  ];
  // While the download runs, the file has no path to give to a page.
  assert.equal(arquivos.caminhoDe('modelo'), null);
  await Promise.all(buscas);
  assert.deepEqual(pedidos.sort(), ['eva', 'modelo', 'rafael']);
  assert.ok(arquivos.caminhoDe('modelo'));
  // A name that was never fetched gets no path, which keeps a page from climbing out of the
  // folder.
  assert.equal(arquivos.caminhoDe('../config.json'), null);
});

test('nothing that came otherwise than published gets its name, and the rest waits', async () => {
  // The first text has the right length and the wrong hash, the second is too long, and the third
  // row is not published at all.
  for (const [veio, motivo] of [
    ['CODIGO', 'o arquivo leitor.js veio diferente do esperado'],
    ['codigo e mais', 'o arquivo leitor.js veio diferente do esperado'],
    [undefined, 'HTTP 404 em https://arquivos.exemplo.example/leitor.js'],
  ] as const) {
    const { pasta, pedidos, ligar } = abrir({ ...(veio && { 'leitor.js': veio }), b: 'b' });
    const busca = ligar().buscar([linha('leitor.js', 'codigo'), linha('b', 'b')]);
    await assert.rejects(busca, new Error(motivo));
    // 'b' was never requested: files are fetched in the order of the list, and the first failure
    // ends the search.
    assert.deepEqual([pedidos, readdirSync(pasta)], [['leitor.js'], []]);
  }
});

test("the maker's own files lie below his storage, wherever that is", async () => {
  const pedidos: string[] = [];
  const arquivos = abrirArquivos(mkdtempSync(join(tmpdir(), 'descarga-')), {
    armazem: 'https://nuvem.example/vendral',
    async buscar(url) {
      pedidos.push(String(url));
      return new Response('eva');
    },
  });
  // A relative address is appended to `armazem`; the entries with a full address in the other
  // tests need no storage.
  await arquivos.buscar([{ ...linha('eva', 'eva'), url: 'voz/v1/eva' }]);
  assert.deepEqual(pedidos, ['https://nuvem.example/vendral/voz/v1/eva']);
});

test('a list with a file that nobody can vouch for is not fetched at all', async () => {
  const { pasta, pedidos, ligar } = abrir({ a: 'a', b: 'b' });
  // 'a' is in order and comes first, yet it is not requested either: the whole list is judged
  // before the first download.
  await assert.rejects(ligar().buscar([linha('a', 'a'), { ...linha('b', 'b'), sha256: '' }]));
  assert.deepEqual(pedidos, []);
  assert.ok(!existsSync(join(pasta, 'a')));
});

test('every file of the lists is of a fixed version', () => {
  const { ouvido, boca, vozes } = lerListas(import.meta.dirname);
  const fixo = ({ nome, tamanho, url }: PinnedFile) => {
    // An address must carry a three-part version after an @ or a folder of 40 hexadecimal digits,
    // or be a relative one below voz/v1/.
    assert.match(url, /^https:\/\/[^/]+\/.*(@\d+\.\d+\.\d+|\/[0-9a-f]{40}\/)|^voz\/v1\//, nome);
    assert.ok(tamanho > 0 && !nome.includes('..') && !nome.startsWith('/'));
  };
  for (const arquivo of [...ouvido, ...boca, ...vozes]) fixo(arquivo);
  for (const { nome, sha256 } of ouvido) assert.match(sha256, SHA256, nome);
  // Adding or dropping a file in the lists means changing these counts too.
  assert.deepEqual([ouvido.length, boca.length, vozes.length], [10, 14, 26]);
});

test("each voice's file holds as many positions as the model is told", () => {
  const { vozes } = lerListas(import.meta.dirname);
  for (const { id, arquivo, posicoes } of VOZES_DO_ROBO) {
    // Each position takes 98,304 bytes, so a voice with 137 positions needs a file of 13,467,648.
    // A voice whose file is missing from the list fails here as well.
    assert.equal(vozes.find(({ nome }) => nome === arquivo)?.tamanho, posicoes * 98_304, id);
  }
});
