/*
 * Runs small Electron programs as real child processes on one simulated computer and compares what
 * they do with what Electron and Windows promise. A test hands a function to escreverPrograma,
 * which stores it as text, so that function can use only its own arguments and the globals of its
 * process, not the imports here. What it passes to anotar comes back through the output as the
 * diary, while gestures play the person at the computer. The computer is shared, so a test has to
 * end what it opened before the next one looks at windows, boxes or processes.
 */
import assert from 'node:assert/strict';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { ligarComputador } from './computador.ts';
import { esperar } from './esperar.ts';
import { processosDe } from './processos.ts';
import { anotado, diario, encerrar, escreverPrograma } from './programaDeProva.ts';
import type { Computador } from './tipos.ts';

let computador: Computador;
before(async () => {
  computador = await ligarComputador();
});
after(() => computador.desligarDaTomada());

test('a second start ends, and the first one hears with what it was started', async () => {
  const pasta = escreverPrograma('unico', ({ app }, { anotar }) => {
    if (!app.requestSingleInstanceLock({ recado: 'oi' })) {
      anotar('segunda');
      app.quit();
      return;
    }
    anotar('primeira', app.getPath('userData'), process.platform);
    app.on('window-all-closed', () => {});
    // The first entry of argv is dropped, so only the arguments of the second start remain, here
    // ['--escondido']; dados is what that start passed with its own request for the lock.
    app.on('second-instance', (_evento, argv, _pasta, dados) => anotar('ouvi', argv.slice(1), dados));
  });
  const primeira = computador.abrirPrograma(pasta);
  const [dados, sistema] = await anotado(primeira, 'primeira');
  assert.equal(dados, join(computador.pasta, 'AppData', 'Roaming', 'unico'));
  assert.equal(sistema, 'win32');

  const segunda = computador.abrirPrograma(pasta, ['--escondido']);
  assert.deepEqual(await segunda.fim, { codigo: 0 });
  assert.deepEqual(diario(segunda), [['segunda']]);
  assert.deepEqual(await anotado(primeira, 'ouvi'), [['--escondido'], { recado: 'oi' }]);

  // SIGKILL gives the program no chance to release its lock. The computer removes the lock files
  // that hold its number before fim resolves, so the third start can write 'primeira' again.
  await encerrar(primeira);
  const terceira = computador.abrirPrograma(pasta);
  await anotado(terceira, 'primeira');
  await encerrar(terceira);
});

test('quitting asks the program, then its windows, then the program again', async () => {
  const pasta = escreverPrograma('saida', async ({ app, BaseWindow }, { anotar }) => {
    await app.whenReady();
    const janela = new BaseWindow();
    const impedir = new Set(['before-quit', 'close', 'will-quit']);
    const contar = (nome: string) => (evento: { preventDefault(): void }) => {
      // delete answers true only while the name is still in the set, so each of the three events
      // is prevented exactly once and let through afterwards.
      const impedido = impedir.delete(nome);
      if (impedido) evento.preventDefault();
      anotar(nome, impedido);
      // The next attempt waits until the handling of the prevented event is over, instead of
      // starting a quit inside it.
      if (impedido) setImmediate(() => app.quit());
    };
    app.on('before-quit', contar('before-quit'));
    app.on('will-quit', contar('will-quit'));
    app.on('quit', () => anotar('quit'));
    app.on('window-all-closed', () => anotar('window-all-closed'));
    janela.on('close', contar('close'));
    janela.on('closed', () => anotar('closed'));
    app.quit();
  });
  const programa = computador.abrirPrograma(pasta);
  assert.deepEqual(await programa.fim, { codigo: 0 });
  // Four calls of quit: the first stops at before-quit, the second at close, the third closes the
  // window and stops at will-quit, and the fourth has no window left to ask and runs through. The
  // listener for window-all-closed stays silent, because Electron does not emit that event when
  // app.quit() closes the windows.
  assert.deepEqual(diario(programa), [
    ['before-quit', true],
    ['before-quit', false],
    ['close', true],
    ['before-quit', false],
    ['close', false],
    ['closed'],
    ['will-quit', true],
    ['before-quit', false],
    ['will-quit', false],
    ['quit'],
  ]);
});

test('closing the last window ends a program that does not say otherwise', async () => {
  const pasta = escreverPrograma('simples', async ({ app, BaseWindow }) => {
    await app.whenReady();
    new BaseWindow();
  });
  const programa = computador.abrirPrograma(pasta);
  // The window opens in another process some time after the start, hence the polling; it is
  // matched by the program's number.
  const janela = await esperar(() => computador.area().janelas.find((sua) => sua.programa === programa.id));
  await computador.gesto({ tipo: 'janela', janela: janela.id, acao: 'fechar' });
  assert.deepEqual(await programa.fim, { codigo: 0 });
});

test('a program that asks to be opened again starts when this run has ended', async () => {
  const pasta = escreverPrograma('volta', ({ app }, { anotar }) => {
    // The new run must start after the old one's lock is gone; otherwise it would write 'trava
    // presa' and the wait for 'voltei' would fail.
    if (!app.requestSingleInstanceLock()) return anotar('trava presa');
    if (process.argv.includes('--de-novo')) return anotar('voltei');
    app.relaunch({ args: ['--de-novo'] });
    app.exit(0);
    return anotar('never reached');
  });
  const programa = computador.abrirPrograma(pasta);
  assert.deepEqual(await programa.fim, { codigo: 0 });
  // Numbers only count upwards, so a higher one than the first run's belongs to the run that was
  // opened again.
  const nova = await esperar(() => computador.programas().find(({ id }) => id > programa.id));
  await anotado(nova, 'voltei');
  assert.deepEqual(diario(programa), []);
  await encerrar(nova);
});

test('secrets and the start with Windows outlive the program', async () => {
  const pasta = escreverPrograma('memoria', async ({ app, safeStorage }, { anotar, arquivo }) => {
    const { existsSync, readFileSync, writeFileSync } = process.getBuiltinModule('node:fs');
    await app.whenReady();
    const segredo = arquivo('segredo');
    // Both runs share the program's folder, so this file tells them apart: the first run writes
    // it, the second finds it.
    if (existsSync(segredo)) {
      // Expected to be false: the entry was registered with ['--bandeja'], and a question without
      // those arguments does not match it.
      anotar('li', safeStorage.decryptString(readFileSync(segredo)), app.getLoginItemSettings().openAtLogin);
      anotar('com argumentos', app.getLoginItemSettings({ args: ['--bandeja'] }).openAtLogin);
    } else {
      writeFileSync(segredo, safeStorage.encryptString('açaí 123'));
      app.setLoginItemSettings({ openAtLogin: true, args: ['--bandeja'] });
    }
    app.quit();
  });
  await computador.abrirPrograma(pasta).fim;
  const programa = computador.abrirPrograma(pasta);
  await programa.fim;
  assert.deepEqual(diario(programa), [
    ['li', 'açaí 123', false],
    ['com argumentos', true],
  ]);
});

test('what Electron refuses before it is ready is refused', async () => {
  const pasta = escreverPrograma('cedo', ({ app, dialog, globalShortcut, Notification }, { anotar }) => {
    // Awaiting inside the try turns both a direct throw and a rejected promise into a diary line.
    const tentar = async (nome: string, fazer: () => unknown) => {
      try {
        await fazer();
        anotar(nome, 'pode');
      } catch (erro) {
        anotar(nome, String(erro));
      }
    };
    // The three attempts start in the same turn, without waiting for each other, so that the app
    // cannot become ready in between.
    void tentar('aviso', () => new Notification({ title: 'Oi' }));
    void tentar('atalho', () => globalShortcut.register('F9', () => {}));
    void tentar('caixa', () => dialog.showMessageBox({ message: 'Oi' }));
    app.on('window-all-closed', () => {});
  });
  const programa = computador.abrirPrograma(pasta);
  await anotado(programa, 'caixa');
  // A call that got through would have written 'pode', which fails this match.
  for (const [nome, resposta] of diario(programa))
    assert.match(String(resposta), /cannot be used before app is ready/, String(nome));
  await encerrar(programa);
});

test('an error that nobody caught is shown; the program stands still until it is read, and goes on', async () => {
  const pasta = escreverPrograma('descuido', async (electron, { anotar }) => {
    await electron.app.whenReady();
    // Thrown from a callback of its own, this is an uncaught exception; inside the async function
    // it would be a rejected promise, which the program's start options only warn about.
    setImmediate(() => electron.autoUpdater.checkForUpdates());
    setTimeout(() => anotar('continua'), 50);
  });
  const programa = computador.abrirPrograma(pasta);
  const caixa = await esperar(() => computador.area().caixas[0]);
  assert.match(caixa.mensagem, /the stand-in for Electron has no autoUpdater/);
  // Far longer than the 50 ms of the program's timer, so an empty diary shows that its event loop
  // really stands still.
  await pausa(300);
  assert.deepEqual(diario(programa), []);
  await computador.gesto({ tipo: 'caixa', caixa: caixa.id, botao: 0 });
  await anotado(programa, 'continua');
  await encerrar(programa);
});

test('Windows tells every window before it ends the session, and ends the program all the same', async () => {
  const pasta = escreverPrograma('sessao', async ({ app, BaseWindow }, { anotar }) => {
    await app.whenReady();
    const janela = new BaseWindow({ show: false });
    janela.on('query-session-end', () => anotar('query-session-end'));
    janela.on('session-end', () => anotar('session-end'));
    app.on('before-quit', () => anotar('before-quit'));
    // Written once the listeners are in place; shutting down sooner could miss them.
    anotar('pronto');
  });
  const programa = computador.abrirPrograma(pasta);
  await anotado(programa, 'pronto');
  await computador.gesto({ tipo: 'desligar' });
  await programa.fim;
  // No before-quit appears: the end of the session does not pass through app.quit().
  assert.deepEqual(diario(programa), [['pronto'], ['query-session-end'], ['session-end']]);
  assert.deepEqual(computador.area().janelas, []);
  assert.ok(existsSync(computador.pasta));
});

// Needs /proc: without it processosDe answers an empty list, and the wait for exactly one process
// could not succeed.
test('what a program starts detached outlives it, but not the computer', async () => {
  const pasta = escreverPrograma('caixa', async ({ app }) => {
    const { spawn } = process.getBuiltinModule('node:child_process');
    await app.whenReady();
    // The two children differ only in detached; unref keeps either of them from holding the
    // program open for its 600 seconds.
    for (const detached of [true, false]) spawn('sleep', ['600'], { detached, stdio: 'ignore' }).unref();
    app.quit();
  });
  await computador.abrirPrograma(pasta).fim;
  // The one that goes with the program needs a moment to be gone.
  await esperar(() => processosDe(computador.pasta).length === 1);
  await computador.gesto({ tipo: 'desligar' });
  await esperar(() => processosDe(computador.pasta).length === 0);
});
