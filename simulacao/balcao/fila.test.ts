import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setImmediate as volta } from 'node:timers/promises';
import type { Gesto } from '../computador/tipos.ts';
import { emFila } from './fila.ts';

const mouse = (vista: number, acao: 'mover' | 'apertar' | 'soltar', x: number): Gesto => ({
  tipo: 'mouse',
  vista,
  acao,
  x,
  y: 0,
  botao: 'left',
});

test('a busy view gets every press and key in order and only the last of the movements between', async () => {
  const feitos: Gesto[] = [];
  let soltar = () => {};
  const ocupada = new Promise<void>((pronta) => {
    soltar = pronta;
  });
  const gesticular = emFila(async (gesto) => {
    feitos.push(gesto);
    if ('vista' in gesto && gesto.vista === 1) await ocupada;
  });

  const naOcupada = [
    mouse(1, 'apertar', 0),
    mouse(1, 'mover', 1),
    mouse(1, 'mover', 2),
    mouse(1, 'soltar', 3),
  ];
  // The key names no view, so it joins the queue of the last press, view 1. Sent after the press
  // on view 2, it would go there.
  const tecla: Gesto = { tipo: 'tecla', acao: 'apertar', tecla: 'a' };
  for (const gesto of [...naOcupada, tecla]) gesticular(gesto);
  gesticular(mouse(2, 'apertar', 9));
  await volta();
  assert.deepEqual(feitos, [mouse(1, 'apertar', 0), mouse(2, 'apertar', 9)], 'the other view does not wait');

  soltar();
  await volta();
  // Movement 1 left the queue when movement 2 arrived behind it.
  assert.deepEqual(feitos.slice(2), [mouse(1, 'mover', 2), mouse(1, 'soltar', 3), tecla]);
});
