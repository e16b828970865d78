import assert from 'node:assert/strict';
import { spawn } from 'node:child_process';
import { chmodSync, existsSync, readFileSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { test } from 'node:test';
import { esperar } from '../../../simulacao/computador/esperar.ts';
import { pastaPassageira } from '../../../simulacao/computador/pastas.ts';
import { enderecoLocal } from '../../../simulacao/rede/portasFixas.ts';
import { portaResponde } from '../../base/portaLocal.ts';
import { PORTA_PDV } from '../ligacao.ts';
import type { StartProgress } from './arranque.ts';
import { abrirLoja } from './lojaDeProva.ts';

const { pasta, processos, acabaram, bilhete, abrirPrograma, comOCaixaAberto } = await abrirLoja();

const caixaDePe = () => esperar(() => portaResponde(PORTA_PDV));

test('what a run that was ended by force has left behind is recognised and stopped', async () => {
  await comOCaixaAberto();
  const { portaAberta, exeExiste } = await abrirPrograma().estado();
  assert.deepEqual([portaAberta, exeExiste, existsSync(bilhete)], [false, true, false]);
  await acabaram();
});

test('Windows ends our child with us: the server that is left alone is recognised too', async () => {
  await comOCaixaAberto();
  const [carregador = 0, servidor] = processos();
  const nota = await esperar(() => {
    const escrita = readFileSync(bilhete, 'utf8');
    return escrita.endsWith(`\n${servidor}`) && escrita;
  });
  process.kill(carregador, 'SIGKILL');
  await esperar(() => readFileSync(bilhete, 'utf8') !== nota);
  // While this program lives, a server without its starter may be selling.
  assert.equal((await abrirPrograma().estado()).portaAberta, true);

  writeFileSync(bilhete, nota);
  assert.equal((await abrirPrograma().estado()).portaAberta, false);
  await acabaram();
});

test('a till that the shopkeeper opened is only ever stopped by the shopkeeper’s order', async () => {
  const programa = abrirPrograma();
  await programa.instalar();
  spawn(programa.caminhoDoExe(), ['--servidor'], { stdio: 'ignore' });
  await caixaDePe();
  const dele = processos();

  const { portaAberta, intruso } = await programa.estado();
  assert.deepEqual([portaAberta, intruso], [true, null]);
  assert.deepEqual(await programa.reiniciarParaPegarAVersaoNova(), {
    ok: false,
    erro: 'o caixa que está de pé não foi aberto por este programa',
    podeForcar: true,
  });
  assert.deepEqual(processos(), dele);

  assert.deepEqual(await programa.reiniciarParaPegarAVersaoNova({ porOrdemDoLojista: true }), { ok: true });
  await acabaram(dele);
  assert.equal(programa.temFilho(), true);
});

test('a restart replaces our own till, and starts none that was not running', async () => {
  const programa = await comOCaixaAberto();
  const antes = processos();
  const passos = new Set<string>();
  const aoAndar = ({ passo }: StartProgress) => passos.add(passo);
  assert.deepEqual(await programa.reiniciarParaPegarAVersaoNova({ aoAndar }), { ok: true });
  await acabaram(antes);
  assert.deepEqual([...passos], ['encerrando', 'conferindo', 'arrancando', 'esperando']);

  await programa.encerrar();
  await acabaram();
  for (const porOrdemDoLojista of [false, true]) {
    assert.equal((await programa.reiniciarParaPegarAVersaoNova({ porOrdemDoLojista })).ok, false);
    assert.deepEqual(processos(), []);
  }
});

test('another program on the port is named, and never stopped', async () => {
  const outro = spawn(process.execPath, [
    '-e',
    `require('net').createServer().listen(${PORTA_PDV}, '${enderecoLocal(pasta)}')`,
  ]);
  await caixaDePe();
  assert.equal((await abrirPrograma().estado()).intruso, 'node.exe');
  const parada = await abrirPrograma().derrubarQuemEstaNaPorta();
  assert.match(parada.ok ? '' : parada.erro, new RegExp(`não é o NuvraPDV \\(processo ${outro.pid}\\)`));
  assert.equal(outro.exitCode, null);
});

test('while Windows does not answer nothing is concluded, and nobody waits for long', async () => {
  const programa = await comOCaixaAberto();
  const mudos = pastaPassageira('mudos-');
  for (const comando of ['tasklist.exe', 'taskkill.exe']) {
    writeFileSync(join(mudos, comando), '#!/bin/sh\nexec sleep 60\n');
    chmodSync(join(mudos, comando), 0o755);
  }
  const { PATH } = process.env;
  process.env.PATH = `${mudos}${delimiter}${PATH}`;
  try {
    assert.equal((await abrirPrograma().estado()).portaAberta, true);
    const inicio = performance.now();
    assert.equal(await programa.encerrar(), false);
    assert.ok(performance.now() - inicio < 7500);
    assert.ok(existsSync(bilhete));
  } finally {
    process.env.PATH = PATH;
  }
});

test('a machine without Windows’ commands still ends its own till', async () => {
  const programa = abrirPrograma({}, { plataforma: 'linux' });
  await programa.instalar();
  await programa.arrancar();
  const [carregador = 0] = processos();
  assert.equal(await programa.encerrar(), true);
  await acabaram([carregador]);
  assert.deepEqual(await programa.derrubarQuemEstaNaPorta(), {
    ok: false,
    erro: 'só sei fazer isso no Windows',
  });
});
