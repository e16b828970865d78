import assert from 'node:assert/strict';
import { createHash } from 'node:crypto';
import { existsSync, mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { SHA256 } from '../base/valores.ts';
import { buscarArquivos } from './descarga.ts';
import { lerListas } from './listas.ts';

const linha = (nome: string, conteudo: string) => ({
  nome,
  tamanho: conteudo.length,
  url: `https://arquivos.exemplo.example/${nome}`,
  sha256: createHash('sha256').update(conteudo).digest('hex'),
});

function abrir(publicado: Record<string, string>) {
  const pasta = mkdtempSync(join(tmpdir(), 'descarga-'));
  const pedidos: string[] = [];
  return {
    pasta,
    pedidos,
    async descer(url: string) {
      const nome = new URL(url).pathname.slice(1);
      pedidos.push(nome);
      return publicado[nome] === undefined
        ? new Response('sumiu', { status: 404 })
        : new Response(publicado[nome]);
    },
  };
}

test('each file is fetched once, and again when the disk holds other bytes', async () => {
  const { pasta, pedidos, descer } = abrir({ 'leitor.js': 'codigo', 'modelo/a.onnx': 'pesos' });
  const lista = [linha('leitor.js', 'codigo'), linha('modelo/a.onnx', 'pesos')];
  await buscarArquivos(lista, pasta, descer);
  await buscarArquivos(lista, pasta, descer);
  assert.deepEqual(pedidos, ['leitor.js', 'modelo/a.onnx']);
  writeFileSync(join(pasta, 'leitor.js'), 'CODIGO');
  await buscarArquivos(lista, pasta, descer);
  assert.equal(readFileSync(join(pasta, 'leitor.js'), 'utf8'), 'codigo');
  assert.deepEqual(readdirSync(pasta).sort(), ['leitor.js', 'modelo']);
});

test('nothing that came otherwise than published gets its name, and the rest waits', async () => {
  for (const [veio, motivo] of [
    ['CODIGO', 'o arquivo leitor.js veio diferente do esperado'],
    ['codigo e mais', 'o arquivo leitor.js veio diferente do esperado'],
    [undefined, 'HTTP 404 em https://arquivos.exemplo.example/leitor.js'],
  ] as const) {
    const { pasta, pedidos, descer } = abrir({ ...(veio && { 'leitor.js': veio }), b: 'b' });
    const busca = buscarArquivos([linha('leitor.js', 'codigo'), linha('b', 'b')], pasta, descer);
    await assert.rejects(busca, new Error(motivo));
    assert.deepEqual([pedidos, readdirSync(pasta)], [['leitor.js'], []]);
  }
});

test('a list with a file that nobody can vouch for is not fetched at all', async () => {
  const { pasta, pedidos, descer } = abrir({ a: 'a', b: 'b' });
  await assert.rejects(buscarArquivos([linha('a', 'a'), { ...linha('b', 'b'), sha256: '' }], pasta, descer));
  assert.deepEqual(pedidos, []);
  assert.ok(!existsSync(join(pasta, 'a')));
});

test("every file of the ear's list is of a fixed version", () => {
  const { ouvido } = lerListas(import.meta.dirname);
  assert.equal(ouvido.length, 10);
  for (const { nome, tamanho, url, sha256 } of ouvido) {
    assert.match(url, /^https:\/\/[^/]+\/.*(@\d+\.\d+\.\d+|\/[0-9a-f]{40}\/)/, nome);
    assert.match(sha256, SHA256);
    assert.ok(tamanho > 0 && !nome.includes('..') && !nome.startsWith('/'));
  }
});
