import assert from 'node:assert/strict';
import { createHash } from 'node:crypto';
import {
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type TestContext, test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { criarExe } from './exe.ts';
import { validarVersao } from './publicado.ts';
import { shaDoExe } from './shaDoExe.ts';
import { IMAGEM } from './windows.ts';

const sha256 = (bytes: string | Uint8Array) => createHash('sha256').update(bytes).digest('hex');
const NOVO = Buffer.alloc(1_000_001, 'n');
const PUBLICADO = { sha256_exe: sha256(NOVO), tamanho_exe: NOVO.length };

type Responder = (resposta: ServerResponse) => void;

/** A computer with an old executable, and a storage that answers as told; what it gave out is in `pedidos`. */
async function montar(
  t: TestContext,
  versao: Responder | object,
  exe: Responder = (r) => r.end(NOVO),
  segundosParaConferirVersao = 60,
) {
  const raiz = mkdtempSync(join(tmpdir(), 'exe-'));
  const pasta = join(raiz, 'pdv');
  mkdirSync(pasta);
  writeFileSync(join(pasta, IMAGEM), 'velho');
  const pedidos: string[] = [];
  const servidor = createServer((pedido, resposta) => {
    pedidos.push(pedido.url ?? '');
    if (pedido.url === `/${IMAGEM}`) exe(resposta);
    else if (typeof versao === 'function') versao(resposta);
    else resposta.end(JSON.stringify(versao));
  });
  await new Promise<void>((pronto) => servidor.listen(0, '127.0.0.1', pronto));
  t.after(() => servidor.close().closeAllConnections());
  return {
    pedidos,
    conteudo: () => readFileSync(join(pasta, IMAGEM), 'utf8'),
    arquivos: () => readdirSync(pasta).sort(),
    exe: criarExe({
      pasta,
      pastaInstalada: join(raiz, 'programa'),
      armazem: `http://127.0.0.1:${(servidor.address() as AddressInfo).port}`,
      buscar: fetch,
      segundosParaConferirVersao,
      log: () => {},
    }),
  };
}

test('a newer executable takes the place of the old one, once', async (t) => {
  const { exe, conteudo, arquivos, pedidos } = await montar(t, PUBLICADO);
  const andamento: number[] = [];
  assert.deepEqual(await exe.atualizarSeHouverNova((porcento) => andamento.push(porcento)), { ok: true });
  assert.equal(conteudo(), NOVO.toString());
  assert.equal(andamento.at(-1), 99);
  assert.deepEqual(await exe.atualizarSeHouverNova(() => {}), { ok: false, erro: '' });
  assert.deepEqual(arquivos(), [IMAGEM, 'sha-do-exe.json']);
  assert.equal(pedidos.filter((caminho) => caminho === `/${IMAGEM}`).length, 1);
});

const naoAchou: Responder = (resposta) => resposta.writeHead(404).end('{}');
const cortar: Responder = (resposta) => {
  resposta.writeHead(200, { 'Content-Length': NOVO.length });
  resposta.write(NOVO.subarray(0, 5000), () => resposta.destroy());
};

for (const [caso, erro, versao, exe, limite] of [
  ['a version that is not there', /^não consegui ler a versão publicada$/, naoAchou],
  [
    'a version that is no JSON',
    /^não consegui ler a versão publicada$/,
    (r: ServerResponse) => r.end('<html>'),
  ],
  ['a program that is not there', /^o download respondeu 404$/, PUBLICADO, naoAchou],
  ['a line that drops', /^a conexão caiu no meio do download$/, PUBLICADO, cortar],
  ['another program', /^o arquivo baixado não bate/, { ...PUBLICADO, sha256_exe: sha256('outro') }],
  ['a server that is silent', /^a conferência de versão demorou demais$/, () => {}, undefined, 0.1],
] as const) {
  test(`${caso} leaves the old executable as it was`, async (t) => {
    const { exe: deste, conteudo, arquivos } = await montar(t, versao, exe, limite);
    const resposta = await deste.atualizarSeHouverNova(() => {});
    assert.match(resposta.ok ? '' : resposta.erro, erro);
    assert.equal(conteudo(), 'velho');
    assert.ok(!arquivos().some((nome) => nome.endsWith('.part')));
  });
}

test('a slow download that a start no longer waits for is not begun a second time', async (t) => {
  const resto = Promise.withResolvers<void>();
  const responder: Responder = (resposta) => {
    resposta.write(NOVO.subarray(0, 5000));
    resto.promise.then(() => resposta.end(NOVO.subarray(5000)));
  };
  const { exe, conteudo, pedidos } = await montar(t, PUBLICADO, responder, 0.5);
  const tarde = { ok: false, erro: 'a conferência de versão demorou demais' };
  assert.deepEqual(await exe.atualizarSeHouverNova(() => {}), tarde);
  const instalando = exe.instalar(() => {});
  await pausa(50);
  resto.resolve();
  assert.deepEqual(await instalando, { ok: true });
  assert.equal(conteudo(), NOVO.toString());
  assert.equal(pedidos.filter((caminho) => caminho === `/${IMAGEM}`).length, 1);
});

test('an executable that cannot be replaced now is replaced later, without another download', async (t) => {
  const { exe, conteudo, pedidos } = await montar(t, PUBLICADO);
  // Nothing can be renamed over a folder, as nothing can on Windows over a program that runs.
  rmSync(exe.baixado);
  mkdirSync(join(exe.baixado, 'em uso'), { recursive: true });
  const resposta = await exe.instalar(() => {});
  assert.match(resposta.ok ? '' : resposta.erro, /^não deu para gravar o exe \(/);
  rmSync(exe.baixado, { recursive: true });
  assert.deepEqual(await exe.instalar(() => {}), { ok: true });
  assert.equal(conteudo(), NOVO.toString());
  assert.equal(pedidos.filter((caminho) => caminho === `/${IMAGEM}`).length, 1);
});

test('what the storage announces must look like an executable', () => {
  const sha = 'a1'.repeat(32);
  for (const [lido, vale] of [
    [{ sha256_exe: sha, tamanho_exe: 1_000_001, versao: '9' }, true],
    [{ sha256_exe: sha, tamanho_exe: '1000001' }, true],
    [{ sha256_exe: sha, tamanho_exe: 1_000_000 }, false],
    [{ sha256_exe: sha }, false],
    [{ sha256_exe: sha.toUpperCase(), tamanho_exe: 2_000_000 }, false],
    [{ sha256_exe: sha.slice(1), tamanho_exe: 2_000_000 }, false],
    [null, false],
  ] as const) {
    assert.equal(validarVersao(lido) !== null, vale, JSON.stringify(lido));
  }
});

test('the hash is remembered until the file changes', async () => {
  const pasta = mkdtempSync(join(tmpdir(), 'sha-'));
  const [exe, arquivo] = [join(pasta, 'a.exe'), join(pasta, 'sha-do-exe.json')];
  writeFileSync(exe, 'um');
  assert.equal(await shaDoExe(exe, arquivo), sha256('um'));

  // Another content of the same size and time would not be read.
  const { atime, mtime } = statSync(exe);
  writeFileSync(exe, 'do');
  utimesSync(exe, atime, mtime);
  const { mtimeMs: quando } = statSync(exe);
  writeFileSync(arquivo, JSON.stringify({ ...JSON.parse(readFileSync(arquivo, 'utf8')), quando }));
  assert.equal(await shaDoExe(exe, arquivo), sha256('um'));

  utimesSync(exe, atime, new Date(0));
  assert.equal(await shaDoExe(exe, arquivo), sha256('do'));
  assert.equal(await shaDoExe(join(pasta, 'outro.exe'), arquivo), '');
});
