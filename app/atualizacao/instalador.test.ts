import assert from 'node:assert/strict';
import { createHash } from 'node:crypto';
import { chmodSync, existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { esperar } from '../../simulacao/computador/esperar.ts';
import { baixarOInstalador, rodarInstalador } from './instalador.ts';
import { decidir, guardar, ler } from './instaladorPendente.ts';
import { arquivoDoInstalador } from './pastas.ts';
import { foiRecusada } from './recusadas.ts';
import { falhaParaMostrar, lerTentativa } from './tentativa.ts';

const EXE = 'o instalador inteiro';
const SHA = createHash('sha256').update(EXE).digest('hex');
const publicado = {
  versao: '2.0.0',
  url: '',
  sha256: '',
  electron: '46.0.0',
  instalador: 'https://armazem.example/razidi/instalador.exe',
  sha256_instalador: SHA,
};

const pastaNova = () => mkdtempSync(join(tmpdir(), 'instalador-'));

function comInstaladorAnotado(versao = '2.0.0') {
  const dirDados = pastaNova();
  const caminho = arquivoDoInstalador(dirDados, versao);
  guardar(dirDados, { versao, caminho, sha256: SHA, tentou: false });
  writeFileSync(caminho, EXE);
  return { dirDados, caminho };
}

test('an installer is fetched once, and only what was published is kept', async () => {
  const dirDados = pastaNova();
  const respostas = ['outro programa', EXE].map((texto) => new Response(texto));
  const baixar = () =>
    baixarOInstalador({
      publicado,
      dirDados,
      buscar: async () => respostas.shift() ?? new Response('', { status: 503 }),
    });
  assert.deepEqual(await baixar(), {
    ok: false,
    motivo: 'o instalador baixado não bate com o publicado',
  });
  const caminho = arquivoDoInstalador(dirDados, '2.0.0');
  assert.ok(!existsSync(caminho) && !existsSync(`${caminho}.tmp`));
  assert.deepEqual(await baixar(), { ok: true, caminho });
  assert.deepEqual(await baixar(), { ok: true, caminho });
  writeFileSync(caminho, 'mudado no disco');
  assert.deepEqual(await baixar(), { ok: false, motivo: 'instalador: HTTP 503' });
});

test('a waiting installer runs at one start; one that changes nothing is given up and told', () => {
  const { dirDados, caminho } = comInstaladorAnotado();
  assert.deepEqual(decidir(dirDados, '1.0.0'), { instalar: true, caminho, versao: '2.0.0', sha256: SHA });
  const segunda = decidir(dirDados, '1.0.0');
  assert.match(segunda.instalar ? '' : segunda.motivo, /já rodou uma vez/);
  assert.deepEqual(decidir(dirDados, '1.0.0'), { instalar: false, motivo: 'nada anotado' });
  assert.ok(!existsSync(caminho));
  assert.ok(foiRecusada(dirDados, SHA));
  assert.match(falhaParaMostrar(lerTentativa(dirDados), '1.0.0'), /^⚠️ A versão 2\.0\.0 não entrou/);
});

test('an installer that an antivirus took while it ran is not fetched and run for ever', () => {
  const { dirDados, caminho } = comInstaladorAnotado();
  assert.ok(decidir(dirDados, '1.0.0').instalar);
  rmSync(caminho);
  assert.equal(decidir(dirDados, '1.0.0').instalar, false);
  assert.ok(foiRecusada(dirDados, SHA));
  assert.match(falhaParaMostrar(lerTentativa(dirDados), '1.0.0'), /^⚠️ A versão 2\.0\.0 não entrou/);
});

test('an installer that did its work goes', () => {
  const { dirDados, caminho } = comInstaladorAnotado();
  decidir(dirDados, '1.0.0');
  assert.deepEqual(decidir(dirDados, '2.0.0'), { instalar: false, motivo: 'já está na 2.0.0' });
  assert.ok(!existsSync(caminho));
});

test('a record that nobody vouches for runs nothing', () => {
  const { dirDados, caminho } = comInstaladorAnotado();
  const registro = join(dirDados, 'atualizacao', 'instalador-pendente.json');
  const bom = { versao: '2.0.0', caminho, sha256: SHA, tentou: false };
  assert.deepEqual(ler(dirDados), bom);
  for (const texto of [
    '{torto',
    JSON.stringify({ ...bom, sha256: undefined }),
    JSON.stringify({ ...bom, caminho: join(dirDados, 'outro.exe') }),
    JSON.stringify({ ...bom, caminho: join(dirDados, 'atualizacao', '..', 'outro.exe') }),
  ]) {
    writeFileSync(registro, texto);
    assert.deepEqual(decidir(dirDados, '1.0.0'), { instalar: false, motivo: 'nada anotado' }, texto);
  }
});

test('the installer gets its folder last and as it is, whatever the name of the user', async () => {
  const pasta = join(pastaNova(), 'João da Silva');
  const instalador = join(pasta, 'instalador.exe');
  mkdirSync(pasta);
  writeFileSync(instalador, '#!/bin/sh\nprintf "%s\\n" "$@" > "$(dirname "$0")/pediram"\n');
  chmodSync(instalador, 0o755);
  await rodarInstalador(instalador, pasta);
  const pediram = join(pasta, 'pediram');
  await esperar(() => existsSync(pediram) && readFileSync(pediram, 'utf8') === `/S\n/D=${pasta}\n`);
  await assert.rejects(rodarInstalador(join(pasta, 'não há.exe'), pasta), /ENOENT/);
});
