/*
 * Checks when the watch over the panel calls the shopkeeper and when it ends the page's process.
 * Each call of `conferir` is one look, and the watch counts looks in a row, so the order of the
 * steps matters and later numbers build on earlier ones. In two tests the script runs against a
 * fake page; in the other the page's answer is given directly, or never comes.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { runInNewContext } from 'node:vm';
import { criarVigiaDoPainel } from './vigiaDoPainel.ts';

const PAINEL = 'https://painel.exemplo.example';
const guarda = (token: string) => ({ getItem: () => token || null });
/**
 * The kinds of request that the page has made: a `fetch` or `xmlhttprequest` is what tells the
 * real panel from a page in its place.
 */
const pedidosDa = (...pedidos: string[]) => ({
  getEntriesByType: () => pedidos.map((initiatorType) => ({ initiatorType })),
});

test('a panel that the server has signed out calls for the shopkeeper, once an hour', async () => {
  const pagina = { origem: PAINEL, local: '', daSessao: '', conta: true };
  let avisos = 0;
  const conferir = criarVigiaDoPainel({
    origens: [PAINEL],
    rodar: async (script) =>
      runInNewContext(script, {
        location: { origin: pagina.origem },
        localStorage: guarda(pagina.local),
        sessionStorage: guarda(pagina.daSessao),
        performance: pedidosDa('script', 'fetch'),
      }),
    temConta: () => pagina.conta,
    derrubar: () => assert.fail('it answers'),
    devolverASessao() {},
    avisarQueSaiu: () => avisos++,
  });
  /** How often it has called by the end of so many looks. */
  const depois = async (vezes: number, mudanca: Partial<typeof pagina> = {}) => {
    Object.assign(pagina, mudanca);
    avisos = 0;
    for (let vez = 0; vez < vezes; vez++) await conferir();
    return avisos;
  };

  assert.equal(await depois(3, { local: 'token' }), 0);
  assert.equal(await depois(1, { local: '' }), 0, 'somebody may be signing in');
  // Looks come every five minutes, twelve an hour, and the call is made at counts 2, 14, 26 and so
  // on. These eleven looks are counts 2 to 12, the next twelve 13 to 24, so each run calls once.
  assert.equal(await depois(11), 1);
  assert.equal(await depois(12), 1);
  assert.equal(await depois(30, { origem: 'null' }), 0, 'the offline page');
  assert.equal(await depois(30, { origem: PAINEL, daSessao: 'token' }), 0, 'signed in by hand');
  // The sign-in before this set the count back to 0, so the second look calls again. The offline
  // page would have left it at 24.
  assert.equal(await depois(2, { daSessao: '' }), 1);
  assert.equal(await depois(30, { conta: false }), 0, 'a shop that has signed out of the program');
});

test('a panel that twice gives no answer is started anew, once', async (t) => {
  t.mock.timers.enable({ apis: ['setTimeout'] });
  let derrubadas = 0;
  let responde = false;
  const conferir = criarVigiaDoPainel({
    origens: [PAINEL],
    rodar: () => (responde ? Promise.resolve(true) : new Promise(() => {})),
    temConta: () => true,
    derrubar: () => derrubadas++,
    devolverASessao() {},
    avisarQueSaiu: () => assert.fail('nobody knows'),
  });
  const olhar = async (responder: boolean) => {
    responde = responder;
    const olhada = conferir();
    // The look has to be under way before the clock moves, as its limit of 5000 ms counts from
    // then.
    t.mock.timers.tick(5000);
    await olhada;
    return derrubadas;
  };
  // An answer sets the count back, so the first two silences do not add up. Two in a row end the
  // process, and the third does not, since only even counts do.
  for (const [responder, quantas] of [
    [false, 0],
    [true, 0],
    [false, 0],
    [false, 1],
    [false, 1],
    [true, 1],
  ] as const) {
    assert.equal(await olhar(responder), quantas);
  }
});

test('a page that only stands in the place of the panel makes way for it', async () => {
  let derrubadas = 0;
  const pagina = {
    location: { origin: PAINEL },
    localStorage: guarda('token'),
    performance: pedidosDa('img', 'script'),
  };
  const conferir = criarVigiaDoPainel({
    origens: [PAINEL],
    // The page is copied anew at each look, so the requests exchanged further down are seen by the
    // same watch.
    rodar: async (script) => runInNewContext(script, { ...pagina, sessionStorage: guarda('') }),
    temConta: () => true,
    derrubar: () => derrubadas++,
    devolverASessao() {},
    avisarQueSaiu: () => assert.fail('it keeps the session'),
  });
  // The network's own page may be there for longer.
  for (let vez = 0; vez < 4; vez++) await conferir();
  // Ended at the second and the fourth look: a page that stays is tried again every two looks.
  assert.equal(derrubadas, 2);
  pagina.performance = pedidosDa('script', 'xmlhttprequest');
  for (let vez = 0; vez < 4; vez++) await conferir();
  assert.equal(derrubadas, 2);
});
