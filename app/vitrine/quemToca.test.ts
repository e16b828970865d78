/*
 * Checks how the program reads and changes the panel's switch for ringing on this computer, and
 * what it falls back on when the panel cannot be asked. The scripts really run, in a separate
 * context with a fake storage and location, so the tests see what is stored and which events are
 * sent. The titles shown to the shopkeeper are collected in one list, whether explained or
 * notified.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { runInNewContext } from 'node:vm';
import { criarQuemToca } from './quemToca.ts';

const PAINEL = 'https://painel.exemplo.example';
const CHAVE = 'avisar_pedido_novo_neste_pc';

/** A page that holds one storage; `null` in place of `origem` is a view without a page. */
function abrir(origem: string | null = PAINEL) {
  const pagina = { origem, guardado: new Map<string, string>(), eventos: [] as unknown[] };
  const ditos: string[] = [];
  const quemToca = criarQuemToca({
    origens: [PAINEL],
    // The script sees just the globals given here, so a page function that used a variable of its
    // module would fail in these tests as it would in the page.
    rodar: (script) =>
      pagina.origem === null
        ? null
        : Promise.resolve(
            runInNewContext(script, {
              location: { origin: pagina.origem },
              localStorage: {
                getItem: (chave: string) => pagina.guardado.get(chave) ?? null,
                setItem: (chave: string, valor: string) => pagina.guardado.set(chave, valor),
              },
              window: { dispatchEvent: (evento: CustomEvent) => pagina.eventos.push(evento.detail.toca) },
              CustomEvent,
            }),
          ),
    explicar: (_tipo, titulo) => ditos.push(titulo),
    notificar: (titulo) => ditos.push(titulo),
  });
  return { pagina, ditos, quemToca };
}

for (const [guardado, toca] of [
  [undefined, true],
  ['', true],
  ['sim', true],
  ['nao', false],
] as const)
  test(`"${guardado}" in the panel means that this computer ${toca ? 'rings' : 'is silent'}`, async () => {
    const { pagina, quemToca } = abrir();
    // The opposite is remembered first, so the right answer can come only from the page. A missing
    // entry is read as empty text, and whatever is not `nao` rings.
    quemToca.lembrar(!toca);
    if (guardado !== undefined) pagina.guardado.set(CHAVE, guardado);
    assert.equal(await quemToca.lerSeEsteComputadorToca(), toca);
  });

test('switched in the tray, the panel is told and remembers', async () => {
  const { pagina, ditos, quemToca } = abrir();
  assert.equal(await quemToca.definirSeEsteComputadorToca(false), true);
  assert.equal(pagina.guardado.get(CHAVE), 'nao');
  assert.equal(await quemToca.definirSeEsteComputadorToca(true), true);
  assert.deepEqual(pagina.eventos, [false, true]);
  assert.deepEqual(ditos, ['🔕 Este computador não toca mais', '🔔 Este computador volta a tocar']);
});

for (const [caso, origem] of [
  ['no page yet', null],
  ['the offline page', 'null'],
] as const)
  test(`with ${caso} in the tab nothing changes, and the shopkeeper is told`, async () => {
    const { pagina, ditos, quemToca } = abrir(origem);
    // Rings is the starting value, so silence is remembered here to show that the failed change to
    // ringing left it alone.
    quemToca.lembrar(false);
    assert.equal(await quemToca.definirSeEsteComputadorToca(true), false);
    assert.equal(await quemToca.lerSeEsteComputadorToca(), false);
    assert.deepEqual([...pagina.guardado], []);
    assert.deepEqual(ditos, ['Abra o painel primeiro']);
  });

test('a page that is reloading leaves everything as it was', async (t) => {
  const ditos: string[] = [];
  let resposta: () => Promise<unknown> = () => Promise.reject(new Error('a página mudou'));
  const quemToca = criarQuemToca({
    origens: [PAINEL],
    rodar: () => resposta(),
    explicar: (_tipo, titulo) => ditos.push(titulo),
    notificar: (titulo) => ditos.push(titulo),
  });
  quemToca.lembrar(false);
  // A failed change explains itself to the shopkeeper, but a failed read stays quiet and gives the
  // remembered value, hence one title for two calls.
  assert.equal(await quemToca.definirSeEsteComputadorToca(true), false);
  assert.equal(await quemToca.lerSeEsteComputadorToca(), false);
  assert.deepEqual(ditos, ['Não deu para mudar agora']);

  t.mock.timers.enable({ apis: ['setTimeout'] });
  resposta = () => new Promise(() => {});
  // The read must begin before the clock moves: its time limit of 1500 ms is set during this call,
  // and the promise from the page never settles.
  const lido = quemToca.lerSeEsteComputadorToca();
  t.mock.timers.tick(1500);
  assert.equal(await lido, false);
});
