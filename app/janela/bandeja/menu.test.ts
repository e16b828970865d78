/*
 * Checks the tray menu as plain data, with no real tray: `abrir` builds it from a default state
 * with some fields replaced, and returns a lookup by label, a way to click and the list of actions
 * asked for. The tests either read labels and ticks through the lookup, or click and compare that
 * list. Each call of `abrir` has its own menu and list, so no test sees the clicks of another.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { type AcoesDaBandeja, type EstadoDaBandeja, menuDaBandeja } from './menu.ts';

const impressoras = [
  { nome: 'POS-80', padrao: false },
  { nome: 'Laser', padrao: true },
];

function abrir(estado: Partial<EstadoDaBandeja> = {}) {
  // Whatever action the menu reads from the proxy becomes a function that notes its name and first
  // argument here, in the order of the clicks.
  const feito: unknown[] = [];
  const fazer = new Proxy({} as AcoesDaBandeja, {
    get: (_, acao) => (valor: unknown) => feito.push([acao, valor]),
  });
  const menu = menuDaBandeja(
    { config: {}, impressoras, toca: true, abreComWindows: false, temAtendente: true, ...estado },
    fazer,
  );
  // Looks through the top level and one level of submenus, and the first label that starts with
  // the text wins. So 'Laser' would find 'Laser  (padrão)' too.
  const item = (rotulo: string) => {
    const achado = menu
      .flatMap((um) => [um, ...((um.submenu ?? []) as typeof menu)])
      .find((um) => um.label?.startsWith(rotulo));
    assert.ok(achado, rotulo);
    return achado;
  };
  // Electron flips a checkbox before it calls `click`; nothing does so here, so the caller passes
  // the new state itself.
  const clicar = (rotulo: string, checked?: boolean) =>
    item(rotulo).click?.({ checked } as Electron.MenuItem, undefined, {} as Electron.KeyboardEvent);
  return { item, clicar, feito };
}

test('without any setting the Windows printer, the bubble and the ringing are on, the attendant off', () => {
  const { item } = abrir();
  for (const [rotulo, marcado] of [
    ['Padrão do Windows', true],
    ['Laser  (padrão)', false],
    ['Bolha flutuante', true],
    ['Não tocar', false],
    ['Responder cliente', false],
  ] as const)
    assert.equal(item(rotulo).checked, marcado, rotulo);
});

test('a chosen printer that is gone, or that nobody could ask for, stays the chosen one', () => {
  const config = { impressora: 'Antiga' };
  for (const [estado, rotulo] of [
    [{ config }, 'Antiga  (não está neste computador)'],
    [{ config, impressoras: null }, 'Antiga'],
  ] as const) {
    const { item } = abrir(estado);
    assert.deepEqual([item('Antiga').label, item('Antiga').checked], [rotulo, true]);
    assert.equal(item('Padrão do Windows').checked, false);
  }
});

test('nobody is told that customers are answered while there is no attendant', () => {
  // The setting is on, so only the missing attendant can take the tick away.
  const { item } = abrir({ config: { atendimentoLigado: true }, temAtendente: false });
  const { enabled, checked } = item('Responder cliente');
  assert.deepEqual({ enabled, checked }, { enabled: false, checked: false });
});

test('a tick on "do not ring" silences, its removal rings', () => {
  const { clicar, feito } = abrir();
  clicar('Não tocar', true);
  clicar('Não tocar', false);
  clicar('POS-80');
  clicar('Padrão do Windows');
  assert.deepEqual(feito, [
    ['tocar', false],
    ['tocar', true],
    ['escolherImpressora', 'POS-80'],
    ['escolherImpressora', null],
  ]);
});
