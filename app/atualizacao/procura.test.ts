import assert from 'node:assert/strict';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { test } from 'node:test';
import { montarComputador, publicar } from './computadorDeProva.ts';
import { decidir, ler } from './instaladorPendente.ts';
import type { VersionManifest } from './ponteiro.ts';
import { criarProcura } from './procura.ts';

const PONTEIRO = 'https://armazem.example/razidi/versao.json';

/** A program that runs, and what the maker has published for it; the diary without times. */
function abrirPrograma(ponteiro = PONTEIRO) {
  const computador = montarComputador();
  const relogio = { agora: 1e9 };
  const novidade: { publicado: VersionManifest | null; buscar: typeof fetch } = {
    publicado: null,
    buscar: () => Promise.reject(new Error('sem internet')),
  };
  const procura = criarProcura({
    canal: {
      ponteiro,
      ehContaDeTeste: () => false,
      lerPublicado: async () => ({ de: ponteiro, publicado: novidade.publicado }),
    },
    dirDados: computador.dirDados,
    versao: '1.0.0',
    motor: '45.0.0',
    log: () => {},
    buscar: (...pedido) => novidade.buscar(...pedido),
    agora: () => relogio.agora,
  });
  const arquivo = computador.daAtualizacao('diario.txt');
  const diario = () =>
    readFileSync(arquivo, 'utf8')
      .trim()
      .split('\n')
      .map((linha) => linha.replace(/^\S+Z v1\.0\.0 /, ''));
  return { ...computador, procura, novidade, relogio, arquivo, diario };
}

test('a search brings a new version once, and the next one when there is one', async () => {
  const { procura, novidade, diario, daAtualizacao } = abrirPrograma();
  for (const versao of ['1.1.0', '1.1.0', '1.2.0']) {
    Object.assign(novidade, await publicar(versao));
    await procura.procurar();
    assert.equal(procura.versaoBaixada(), versao);
  }
  assert.deepEqual(readdirSync(daAtualizacao()).toSorted(), ['diario.txt', 'pendente']);
  assert.deepEqual(diario().slice(0, 8), [
    'procurando (conta de teste: false)',
    `ponteiro: ${PONTEIRO}`,
    'versão 1.1.0: carga (motor aqui 45.0.0, publicado )',
    'carga 1.1.0 baixada; entra na próxima abertura',
    'procurando (conta de teste: false)',
    `ponteiro: ${PONTEIRO}`,
    'versão 1.1.0: carga (motor aqui 45.0.0, publicado )',
    'carga NÃO baixada: já está na versão mais nova',
  ]);
  assert.equal(diario().at(-1), 'carga 1.2.0 baixada; entra na próxima abertura');
});

test('a search that finds nobody, or nothing, says so and leaves the way free for the next', async () => {
  const { procura, novidade, diario } = abrirPrograma();
  await Promise.all([procura.procurar(), procura.procurar()]);
  assert.ok(diario().includes('procura anterior ainda em andamento'));
  assert.equal(diario().at(-1), 'não consegui ler a versão publicada');
  Object.assign(novidade, await publicar('1.0.0'));
  await procura.procurar();
  assert.equal(diario().at(-1), 'em dia (publicada 1.0.0)');

  const desligada = abrirPrograma('');
  await desligada.procura.procurar();
  assert.deepEqual(desligada.diario(), ['sem endereço de versão']);
});

test('the window that comes back from the tray asks again after ten minutes', async () => {
  const { procura, relogio, diario } = abrirPrograma();
  await procura.procurar();
  const linhas = () => diario().length;
  const antes = linhas();
  relogio.agora += 9 * 60_000;
  procura.procurarAoReabrir();
  assert.equal(linhas(), antes);
  relogio.agora += 60_000;
  procura.procurarAoReabrir();
  assert.equal(linhas(), antes + 1);
});

test('an installer comes once, waits for the next start, and is not insisted on when it changed nothing', async () => {
  const { procura, novidade, dirDados, diario } = abrirPrograma();
  const pedidos: string[] = [];
  novidade.buscar = async (endereco) => {
    pedidos.push(String(endereco));
    return new Response('instalador');
  };
  novidade.publicado = {
    ...(await publicar('2.0.0')).publicado,
    electron: '46.0.0',
    instalador: 'https://armazem.example/razidi/i.exe',
    sha256_instalador: createHash('sha256').update('instalador').digest('hex'),
  };
  for (const linha of ['instalador baixado; roda na próxima abertura', 'instalador já baixado']) {
    await procura.procurar();
    assert.equal(diario().at(-1), linha);
  }
  assert.deepEqual(pedidos, [novidade.publicado.instalador]);

  assert.equal(decidir(dirDados, '1.0.0').instalar, true);
  assert.equal(decidir(dirDados, '1.0.0').instalar, false);
  await procura.procurar();
  assert.equal(ler(dirDados), null);
  assert.equal(pedidos.length, 1);
});

test('of the installers that a program open for weeks has fetched, the newest stays', async () => {
  const { procura, novidade, daAtualizacao } = abrirPrograma();
  for (const versao of ['2.0.0', '2.1.0']) {
    novidade.buscar = async () => new Response(versao);
    novidade.publicado = {
      ...(await publicar(versao)).publicado,
      electron: '46.0.0',
      instalador: 'https://armazem.example/razidi/i.exe',
      sha256_instalador: createHash('sha256').update(versao).digest('hex'),
    };
    await procura.procurar();
  }
  const instaladores = readdirSync(daAtualizacao()).filter((nome) => nome.endsWith('.exe'));
  assert.deepEqual(instaladores, ['instalador-2.1.0.exe']);
});

test('the diary begins anew when it has grown long, and keeps the one before', async () => {
  const { procura, arquivo, diario } = abrirPrograma('');
  await procura.procurar();
  writeFileSync(arquivo, 'x'.repeat(40 * 1024));
  await procura.procurar();
  assert.ok(!existsSync(`${arquivo}.velho`));
  await procura.procurar();
  assert.ok(existsSync(`${arquivo}.velho`));
  assert.deepEqual(diario(), ['sem endereço de versão']);
});
