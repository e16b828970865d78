/*
 * Lets a program register itself to start at login, cuts the power, and starts a second computer
 * on the same folder to see it come up unasked.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ligarComputador } from './computador.ts';
import { anotado, escreverPrograma } from './programaDeProva.ts';

test('what starts with Windows is opened when the computer is switched on again', async (t) => {
  const pasta = escreverPrograma('matinal', async ({ app }, { anotar }) => {
    await app.whenReady();
    app.setLoginItemSettings({ openAtLogin: true, args: ['--bandeja'] });
    anotar('aberto', ...process.argv.slice(1));
  });
  const ontem = await ligarComputador();
  t.after(() => ontem.desligarDaTomada());
  // The program writes this note after registering, so the power is not cut before that call.
  assert.deepEqual(await anotado(ontem.abrirPrograma(pasta), 'aberto'), []);
  await ontem.desligarDaTomada();

  const hoje = await ligarComputador({ pasta: ontem.pasta });
  t.after(() => hoje.desligarDaTomada());
  // Nobody opens it here: `ligarComputador` starts the registered programs before it returns.
  const [programa] = hoje.programas();
  assert.ok(programa);
  assert.deepEqual(await anotado(programa, 'aberto'), ['--bandeja']);
});
