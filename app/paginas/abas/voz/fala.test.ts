/*
 * Tests how `criarFala` chooses between two voices, with hand-driven fakes for both and for the
 * player. `abrir` builds them: a test answers the program's voice through `pedidas`, sends sound
 * through `pedaco`, ends the computer's voice through `acabar`, and reads in `ouvido` what came
 * out.
 */
import assert from 'node:assert/strict';
import { mock, test } from 'node:test';
import { criarFala } from './fala.ts';

/**
 * `setImmediate` is not among the mocked timers, so this lets waiting promises run while the clock
 * stands still.
 */
const respirar = () => new Promise<void>((pronto) => setImmediate(pronto));

/** The program's voice answers when the test says so. What is heard stands in `ouvido`. */
function abrir() {
  mock.timers.reset();
  mock.timers.enable({ apis: ['setTimeout'] });
  const ouvido: string[] = [];
  const pedidas: { numero: number; terminar(comBoca: boolean): void }[] = [];
  let doSistema: (() => void) | undefined;
  const fala = criarFala({
    boca: {
      falar: (_, numero) => new Promise((terminar) => pedidas.push({ numero, terminar })),
      calar: () => {},
    },
    tocador: {
      tocar: (amostras) => ouvido.push(`${amostras.length} amostras`),
      acabou: async () => {},
      parar: () => {},
    },
    sistema: {
      falar: (texto) => {
        ouvido.push(texto);
        return new Promise((acabou) => {
          doSistema = acabou;
        });
      },
      // Silencing settles the pending promise too, otherwise the `falar` that was cut off would
      // wait for ever.
      calar: () => doSistema?.(),
    },
  });
  const pedaco = (fala_: number, quantas = 3) =>
    fala.receber({ fala: fala_, indice: 0, taxa: 24_000, amostras: new Float32Array(quantas) });
  return { fala, ouvido, pedidas, pedaco, acabar: () => doSistema?.() };
}

test("the program speaks with its own voice, and with the computer's when that one is not ready", async () => {
  const { fala, ouvido, pedidas, pedaco, acabar } = abrir();
  const propria = fala.falar('Coloquei.', 'feminina', true);
  pedaco(pedidas[0]?.numero ?? 0);
  pedidas[0]?.terminar(true);
  assert.equal(await propria, true);

  const fria = fala.falar('Tirei.', 'feminina', true);
  pedidas[1]?.terminar(false);
  // The computer's voice is asked a few promise steps after the refusal; `acabar` called before
  // that would find nothing to end.
  await respirar();
  acabar();
  assert.equal(await fria, true);
  assert.deepEqual(ouvido, ['3 amostras', 'Tirei.']);
});

test('a voice that does not begin within six seconds is not waited for, and not heard any more', async () => {
  const { fala, ouvido, pedidas, pedaco } = abrir();
  void fala.falar('Coloquei.', 'feminina', true);
  mock.timers.tick(6000);
  await respirar();
  // The deadline set the running number to 0, so this piece no longer matches and is dropped.
  pedaco(pedidas[0]?.numero ?? 0);
  assert.deepEqual(ouvido, ['Coloquei.']);
});

test('a new answer silences the old one at once', async () => {
  const { fala, ouvido, pedidas, pedaco, acabar } = abrir();
  const velha = fala.falar('Um.', 'feminina', true);
  const nova = fala.falar('Dois.', 'feminina', false);
  pedaco(pedidas[0]?.numero ?? 0);
  // A refusal, yet 'Um.' does not go to the computer's voice, because another answer is already
  // current.
  pedidas[0]?.terminar(false);
  assert.equal(await velha, false);
  assert.deepEqual([ouvido, fala.falando()], [['Dois.'], true]);
  acabar();
  assert.equal(await nova, true);
  assert.equal(fala.falando(), false);
});
