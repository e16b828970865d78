/*
 * Runs the keeper of the service-order program through installing, starting, signing in, removing
 * and shutting down, against a simulated maker and a simulated Windows. The tests share one data
 * folder, one maker and one fixed port, so they depend on running in order and on the cleanup
 * after each. Most of them check the keeper's decision or answer, and some also look at the port
 * or the disk.
 */
import assert from 'node:assert/strict';
import { existsSync } from 'node:fs';
import { createServer } from 'node:net';
import { join } from 'node:path';
import { after, afterEach, test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { esperar } from '../../simulacao/computador/esperar.ts';
import { ligarFabricante } from '../../simulacao/fabricante/fabricante.ts';
import { mudarSituacao } from '../../simulacao/pdv/situacao.ts';
import { desviar } from '../../simulacao/rede/rede.ts';
import { ligarWindows } from '../../simulacao/windows/ligar.ts';
import { portaResponde } from '../base/portaLocal.ts';
import { criar } from './cuidador.ts';
import { PORTA, pastaDeDadosDoNuvraOs } from './ligacao.ts';

const fabricante = await ligarFabricante();
desviar(fabricante.entrega);
const windows = ligarWindows();
const dirDados = join(windows.pasta, 'AppData', 'Roaming', 'razidi');
after(() => fabricante.desligar());
// The port is the same for every test. Unless it is closed again, the next `decidir` would answer
// "carregar" whatever is installed; a block left on would likewise spoil later starts.
afterEach(async () => {
  windows.desligar();
  mudarSituacao(windows.pasta, { bloqueado: false });
  await esperar(async () => !(await portaResponde(PORTA)));
});

/** The keeper of one run of the program; its waits are shorter than a shop's. */
const abrirPrograma = (linhas: string[] = []) =>
  criar({
    dirDados,
    armazem: fabricante.enderecos.armazem,
    log: (linha) => linhas.push(linha),
    // The keeper asks for 1000 ms between looks at the port and 1500 ms between tries; both are
    // cut to 500 here.
    esperar: (ms) => pausa(Math.min(ms, 500)),
  });

const decidir = async (cuidador: ReturnType<typeof criar>) => cuidador.decidir(await cuidador.estado());

test('installed, started, signed in to and removed; what the shop wrote in it stays', async () => {
  fabricante.publicarMotor();
  const cuidador = abrirPrograma();
  assert.equal(await decidir(cuidador), 'preparar');
  assert.equal(await cuidador.enderecoDeEntrada('prova'), null);

  // Not awaited on purpose. The keeper marks itself busy before its first wait, so the next three
  // checks meet an installation under way: the decision is to wait, and a second installation and
  // a removal are both refused.
  const instalacao = cuidador.instalar(() => {});
  assert.equal(await decidir(cuidador), 'aguardar');
  assert.deepEqual(await cuidador.instalar(() => {}), { ok: false, erro: 'já está instalando' });
  assert.equal((await cuidador.remover()).ok, false);
  assert.deepEqual(await instalacao, { ok: true });
  // Installing only prepares the engine; nothing serves on the port yet.
  assert.equal(await decidir(cuidador), 'arrancar');

  assert.deepEqual(await cuidador.arrancar(() => {}), { ok: true });
  assert.equal(await decidir(cuidador), 'carregar');
  const { conta } = fabricante.criarConta({ email: 'os@loja.example', senha: 'segredo', nomeDaLoja: 'OS' });
  // The token of a real sign-in with the maker serves as the proof, which the running program
  // exchanges for a code.
  const entrada = await fetch(`${fabricante.enderecos.api}/api/auth/login`, {
    method: 'POST',
    body: JSON.stringify({ email: conta.email, password: 'segredo' }),
  });
  const { access_token } = await entrada.json();
  const endereco = await cuidador.enderecoDeEntrada(access_token);
  // The final dot demands at least one character, so an empty code would not pass.
  assert.match(endereco ?? '', /^http:\/\/127\.0\.0\.1:5002\/api\/razidi\/sessao\?codigo=./);
  assert.equal(await cuidador.enderecoDeEntrada('de outra conta'), null);

  assert.deepEqual(await cuidador.remover(), { ok: true });
  assert.equal(await decidir(cuidador), 'preparar');
  // The engine is gone, but the shop's book lies in another folder and must survive the removal.
  assert.ok(existsSync(join(pastaDeDadosDoNuvraOs(), 'livro.json')));
});

test('a program that does not come up says why, after a second try', async () => {
  fabricante.publicarMotor('nao-sobe');
  const linhas: string[] = [];
  const subida = await abrirPrograma(linhas).arrancar(() => {});
  const fim = "ModuleNotFoundError: No module named 'flask'";
  assert.deepEqual(subida, { ok: false, erro: `o Nuvra OS Assistência fechou ao subir (${fim})` });
  // The first line is logged before the tries and left out. The two others show that both tries
  // were made and that the reason came from the engine's own log.
  assert.deepEqual(linhas.slice(1), [
    `Nuvra OS: fechou ao subir na tentativa 1 — ${fim}`,
    `Nuvra OS: fechou ao subir na tentativa 2 — ${fim}`,
  ]);
});

test('a program that Windows refuses to run gives a sentence with a way out', async () => {
  fabricante.publicarMotor();
  mudarSituacao(windows.pasta, { bloqueado: true });
  const subida = await abrirPrograma().arrancar(() => {});
  // A null or successful answer becomes an empty string, which fails the match. The anchor makes
  // sure the sentence isn't wrapped in the general "fechou ao subir" message.
  assert.match(
    subida && !subida.ok ? subida.erro : '',
    /^o Windows bloqueou o Nuvra OS Assistência\. Para liberar/,
  );
});

test('a program that somebody else opened is shown, and neither stopped nor taken away', async () => {
  const cuidador = abrirPrograma();
  // With the engine installed, a closed port would give "arrancar"; the open one has to win. This
  // test publishes no engine and uses what an earlier one published.
  await cuidador.instalar(() => {});
  const alheio = createServer().listen(PORTA, '127.0.0.1');
  await esperar(() => portaResponde(PORTA));
  assert.equal(await decidir(cuidador), 'carregar');
  assert.deepEqual(await cuidador.remover(), {
    ok: false,
    erro: 'o Nuvra OS Assistência ainda está aberto; feche-o e tente de novo',
  });
  // The keeper started nothing here, so even the final shutdown must leave the stranger's port
  // answering.
  await cuidador.encerrar(true);
  assert.ok(cuidador.motorExiste() && (await portaResponde(PORTA)));
  alheio.close();
});

test('the end of the program also ends one that is still on its way', async () => {
  fabricante.publicarMotor();
  const cuidador = abrirPrograma();
  let subindo = false;
  const subida = cuidador.arrancar(({ passo }) => {
    // Stays true once set, whatever steps are reported afterwards.
    subindo ||= passo === 'subindo';
  });
  await esperar(() => subindo);
  await cuidador.encerrar(true);
  // The start is awaited before the port is looked at, because a process that dies is normally
  // tried a second time; that try must not bring the program up either.
  assert.equal((await subida)?.ok, false);
  assert.equal(await portaResponde(PORTA), false);
});
