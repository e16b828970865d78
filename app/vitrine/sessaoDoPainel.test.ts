/*
 * Checks how the program's session and the panel's own are brought together: which one the panel
 * gets at its start, when the program takes over the panel's, and when the panel is loaded again.
 * A fake account and clock stand in one object that the tests change between calls, and the
 * effects are collected in order as text. Much of the work goes on after the tested call has
 * returned, so the tests wait one turn of the event loop before they look at that list.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setImmediate as umaVolta } from 'node:timers/promises';
import { type AccountSession, paraGuardar } from '../conta/sessao.ts';
import { criarSessaoDoPainel } from './sessaoDoPainel.ts';

const daAna = (refresh_token: string, access_token = 'acesso') =>
  paraGuardar({ refresh_token, access_token, user_id: 7, user_type: 'store_owner' });
const noPainel = (refresh_token: string, user_id = '7') => ({
  refresh_token,
  user_id,
  user_type: 'store_owner',
});

/** `vale`: what the server says of the program's own session; null when it cannot be asked. */
function montar(sessao: AccountSession | null, vale: boolean | null) {
  const mundo = { sessao, vale, agora: 0 };
  const feito: string[] = [];
  const painel = criarSessaoDoPainel({
    conta: {
      sessao: () => mundo.sessao,
      sessaoVale: async () => mundo.vale,
      async assumir(aberta) {
        // Taking over a session replaces the program's own, as the code under test compares the
        // user before and after to notice another account.
        mundo.sessao = paraGuardar({ ...aberta, access_token: 'novo' });
        feito.push(`assumiu ${aberta.refresh_token}`);
        return { ok: true, email: '' };
      },
    },
    recarregar: () => feito.push('recarregou'),
    aoTrocarDeConta: () => feito.push('trocou de conta'),
    log() {},
    agora: () => mundo.agora,
  });
  return { ...painel, mundo, feito };
}

test('what the panel gets at its start, when it kept a session of its own', async () => {
  // A token unknown to the program makes it ask the server, and the panel gets null meanwhile. If
  // ours has ended, the panel's is taken over; if ours stands, the panel is reloaded; with no
  // answer neither is touched.
  for (const [caso, sessao, vale, tinha, recebe, depois] of [
    ['the same one', daAna('T1'), true, 'T1', 'T1', []],
    ['none', daAna('T1'), true, '', 'T1', []],
    ['none, and ours has ended', daAna('T1', ''), false, '', null, []],
    ['another, and ours has ended', daAna('T1', ''), false, 'T2', null, ['assumiu T2']],
    ['another, and ours has ended unnoticed', daAna('T1'), false, 'T2', null, ['assumiu T2']],
    ['one that was left there, and ours stands', daAna('T1'), true, 'T0', null, ['recarregou']],
    ['another, on a day without internet', daAna('T1'), null, 'T2', null, []],
    ['one, and nobody is signed in to the program', null, false, 'T2', null, []],
  ] as const) {
    const { conceder, feito } = montar(sessao, vale);
    assert.equal(conceder(tinha ? noPainel(tinha) : null)?.refresh_token ?? null, recebe, caso);
    await umaVolta();
    assert.deepEqual(feito, depois, caso);
  }
});

test('after another sign-in in the program the panel gets that one at once', async () => {
  const { conceder, mundo, feito } = montar(daAna('T1'), true);
  // This first call records T1 as the program's own. The panel's T1 is therefore known later, and
  // T2 is handed over without asking the server.
  conceder(null);
  mundo.sessao = daAna('T2');
  assert.equal(conceder(noPainel('T1'))?.refresh_token, 'T2');
  await umaVolta();
  assert.deepEqual(feito, []);
});

test('whoever signs in on the panel is in the whole program', async () => {
  const { mudou, feito } = montar(daAna('T1', ''), false);
  mudou(noPainel('T2'));
  await umaVolta();
  // T2 belonged to the same user 7, so no change of account was reported. User 8 is somebody else.
  mudou(noPainel('T3', '8'));
  await umaVolta();
  assert.deepEqual(feito, ['assumiu T2', 'assumiu T3', 'trocou de conta']);
});

test('a panel that lost its session gets the one that stands, and not for ever', async () => {
  const { mudou, ficouDeFora, mundo, feito } = montar(daAna('T1'), false);
  const depois = async () => {
    await umaVolta();
    return feito.length;
  };
  mudou(null);
  assert.equal(await depois(), 0, 'the server has ended it');
  mundo.vale = true;
  mudou(null);
  assert.equal(await depois(), 1);
  mudou(null);
  ficouDeFora();
  assert.equal(await depois(), 1, 'it loses what it gets');
  // An hour is well past the ten minutes that must lie between two reloads. The first reload
  // needed no wait, although the clock stood at 0.
  mundo.agora += 3_600_000;
  ficouDeFora();
  assert.equal(await depois(), 2);
  mundo.sessao = null;
  // The clock moves on again so that the missing session, not the ten minutes, is what prevents
  // the reload.
  mundo.agora += 3_600_000;
  mudou(null);
  assert.equal(await depois(), 2, 'the shopkeeper has signed out');
});
