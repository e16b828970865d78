/*
 * Drives the flow of the till's tab against a fake tab, keeper and sign-on, with no real process
 * or network. Each screen or address shown lands in telas, next to marks for signing out, while
 * sign-ons and longer work are pending promises that the test settles by hand. umaVolta lets the
 * waiting promise steps run, so the order of touching, waiting and settling is what most cases are
 * about. The last test needs none of this and checks only how a sign-on's outcome becomes a
 * screen.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setImmediate as umaVolta } from 'node:timers/promises';
import type { Resposta } from '../base/resposta.ts';
import { criarFluxoDaAba } from './aba.ts';
import { destinoDoHandoff } from './destino.ts';
import type { DecisaoDaAba } from './processo/decisoes.ts';
import type { HandoffOutcome } from './troca.ts';

const CAIXA = 'http://127.0.0.1:5000';
/**
 * Has the till's own origin, so once it is loaded the flow counts the till as shown.
 */
const ENTRADA = `${CAIXA}/api/razidi/sessao?codigo=1`;
/**
 * Has another origin, so while it is loaded the flow takes the till as not shown and may replace
 * it.
 */
const AVISO = 'file:///sem-pdv';

/**
 * The fakes read these fields at each call, so a test can change one halfway and the next call
 * sees the new value.
 */
interface Mundo {
  decisao: DecisaoDaAba;
  endereco: string;
  /**
   * Answered by temVenda whatever the address is; the flow asks for it only while the till's page
   * is shown.
   */
  venda: boolean;
  /** Who is signed in to the program. */
  conta: string;
  /** Whom the tab is signed in as. */
  dono: string;
  /** The till takes part in a sign-out. */
  responde: boolean;
}

/** A tab and its till, each in the hands of the test. */
function montar(inicio: Partial<Mundo> = {}) {
  const mundo: Mundo = {
    decisao: 'carregar',
    endereco: '',
    venda: false,
    conta: 'ana',
    dono: '',
    responde: true,
    ...inicio,
  };
  const telas: string[] = [];
  // One entry for each sign-on asked for, in order, so a test can answer an old one after a newer
  // one has begun.
  const entradas: PromiseWithResolvers<HandoffOutcome>[] = [];
  const obras: (PromiseWithResolvers<Resposta> & { nome: string })[] = [];
  let status: object | null = { logged_in: true };
  let contar: (andamento: never) => void = () => {};
  const obra = (nome: string, aoAndar: (andamento: never) => void = () => {}) => {
    // Only the newest piece of work can report progress. The update passes no callback, so andar
    // does nothing after it.
    contar = aoAndar;
    const nova = { nome, ...Promise.withResolvers<Resposta>() };
    obras.push(nova);
    return nova.promise;
  };
  const fluxo = criarFluxoDaAba({
    endereco: CAIXA,
    aba: {
      enderecoAgora: () => mundo.endereco,
      mostrar(endereco) {
        mundo.endereco = endereco;
        telas.push(endereco);
      },
      mostrarSemPdv(tela) {
        // Moves the tab off the till's origin, as a real notice would, so a later look no longer
        // finds the till shown.
        mundo.endereco = AVISO;
        // The screen's values in the order they were written: estado 'subindo', pct '0' and passo
        // 'conferindo' become 'subindo 0 conferindo'.
        telas.push(Object.values(tela).join(' '));
      },
      temVenda: async () => mundo.venda,
      // Leaves dono alone: clearing it is the flow's task, once this has succeeded.
      async esquecerSessao() {
        telas.push('esqueceu');
      },
      lerDono: () => mundo.dono,
      anotarDono(conta) {
        mundo.dono = conta;
      },
    },
    cuidador: {
      // The flow itself reads only intruso from this; the decision comes from mundo, whatever the
      // state says.
      estado: async () => ({ portaAberta: false, intruso: 'Espelho.exe', exeExiste: false, emVoo: false }),
      decidir: () => mundo.decisao,
      arrancar: (aoAndar) => obra('arrancar', aoAndar),
      instalar: (aoBaixar) => obra('instalar', aoBaixar),
    },
    conta: () => mundo.conta,
    entrada: {
      entrarNoPdvComCodigo() {
        const nova = Promise.withResolvers<HandoffOutcome>();
        entradas.push(nova);
        return nova.promise;
      },
      conferirASessaoDoCaixa: async () => status && { ...status },
      // push gives the new length, so a till that takes part answers true and leaves 'saiu'; one
      // that does not answers false and leaves no mark.
      sairDoPdvJunto: async () => mundo.responde && telas.push('saiu') > 0,
    },
    atualizarOCaixa: () => obra('atualizar'),
  });
  return {
    ...fluxo,
    mundo,
    telas,
    entradas,
    obras,
    andar: (andamento: unknown) => contar(andamento as never),
    responder(novo: object | null) {
      status = novo;
    },
  };
}

test('two quick touches start one sign-on, and a change of account another one whose answer alone counts', async () => {
  const { cuidarDaAbaPdv, renovarSessaoDoPdv, entradas, telas } = montar();
  cuidarDaAbaPdv();
  await umaVolta();
  cuidarDaAbaPdv();
  await umaVolta();
  assert.equal(entradas.length, 1);

  // Raises the flow's count and forgets the sign-on under way, so a second one begins. The first
  // answer then finds its number outdated and shows nothing.
  renovarSessaoDoPdv();
  await umaVolta();
  entradas[0]?.resolve(`${ENTRADA}-velha`);
  await umaVolta();
  assert.deepEqual(telas, []);
  entradas[1]?.resolve(ENTRADA);
  await umaVolta();
  assert.deepEqual(telas, [ENTRADA]);
});

test('a sign-on that was going on when the account signed out opens nothing', async () => {
  const { cuidarDaAbaPdv, renovarSessaoDoPdv, entradas, telas, mundo } = montar();
  cuidarDaAbaPdv();
  await umaVolta();
  // The account has to be empty before the renewal, which reads it at once to choose between
  // signing out and signing on.
  mundo.conta = '';
  renovarSessaoDoPdv();
  entradas[0]?.resolve(ENTRADA);
  await umaVolta();
  assert.deepEqual(telas, ['saiu', 'esqueceu']);
});

test('a till is never left signed in as somebody who has gone', async () => {
  const vendendo = montar({ endereco: `${CAIXA}/`, venda: true, conta: '' });
  // The sale stops the sign-out, but a mark for somebody who has gone is written to dono first.
  // That mark makes the next touch try again.
  await vendendo.renovarSessaoDoPdv();
  await vendendo.cuidarDaAbaPdv();
  assert.deepEqual(vendendo.telas, [], 'the sale comes first');
  const { dono } = vendendo.mundo;
  vendendo.mundo.venda = false;
  await vendendo.cuidarDaAbaPdv();
  assert.deepEqual(vendendo.telas, ['saiu', 'esqueceu']);

  // Starts with the dono left by the held-back sign-out. The tab's session is dropped before the
  // till's plain address loads, so nobody inherits it.
  const depoisDaQueda = montar({ conta: '', dono });
  await depoisDaQueda.cuidarDaAbaPdv();
  assert.deepEqual(depoisDaQueda.telas, ['esqueceu', CAIXA], 'the program ended in the middle of it');

  // The till does not answer, yet the tab still drops its session. The till's address is not
  // loaded, because the notice and not the till is on the screen.
  const subindo = montar({ endereco: AVISO, conta: '', dono: 'ana', responde: false });
  await subindo.renovarSessaoDoPdv();
  assert.deepEqual(subindo.telas, ['esqueceu'], 'the till was starting');

  // The old session goes before the new sign-on is answered, and dono becomes 'bento' only once
  // that answer is loaded.
  const deOutra = montar({ conta: 'bento', dono: 'ana' });
  deOutra.cuidarDaAbaPdv();
  await umaVolta();
  assert.deepEqual(deOutra.telas, ['esqueceu']);
  deOutra.entradas[0]?.resolve(ENTRADA);
  await umaVolta();
  assert.equal(deOutra.mundo.dono, 'bento');

  // With dono empty the program signed nobody in here, so there is no session to drop.
  const peloProprioCaixa = montar({ conta: '' });
  await peloProprioCaixa.cuidarDaAbaPdv();
  assert.deepEqual(peloProprioCaixa.telas, [CAIXA], "who uses the till's own sign-in keeps it");
});

test('a till that is shown is only asked after its session, and loads again when that one ended', async () => {
  // No answer, or one that does not mention the session, leaves the page alone. Only a clear
  // logged_in false or a replaced session starts a new sign-on.
  for (const [status, refaz] of [
    [{ logged_in: true }, false],
    [null, false],
    [{}, false],
    [{ logged_in: false }, true],
    [{ logged_in: true, sessao_substituida: true }, true],
  ] as const) {
    const { cuidarDaAbaPdv, responder, entradas } = montar({ endereco: `${CAIXA}/` });
    responder(status);
    cuidarDaAbaPdv();
    await umaVolta();
    assert.equal(entradas.length, refaz ? 1 : 0, JSON.stringify(status));
  }
});

test('an answer that comes late never takes a sale away', async () => {
  const emEspera = montar({ endereco: AVISO });
  emEspera.cuidarDaAbaPdv();
  await umaVolta();
  // The shopkeeper lost patience and used the till's own sign-in.
  emEspera.mundo.endereco = `${CAIXA}/`;
  emEspera.entradas[0]?.resolve(ENTRADA);
  await umaVolta();
  assert.deepEqual(emEspera.telas, []);

  // The till was already shown when this sign-on began, so the cart holds it back and the flow
  // remembers that a change is owed.
  const vendendo = montar({ endereco: `${CAIXA}/`, venda: true });
  vendendo.renovarSessaoDoPdv();
  vendendo.entradas[0]?.resolve(ENTRADA);
  await umaVolta();
  assert.deepEqual(vendendo.telas, []);
  // The other account's till comes with the next touch after the sale.
  vendendo.mundo.venda = false;
  vendendo.cuidarDaAbaPdv();
  await umaVolta();
  vendendo.entradas[1]?.resolve(ENTRADA);
  await umaVolta();
  assert.deepEqual(vendendo.telas, [ENTRADA]);

  // Its till was closed, and the page waits for it with the cart.
  for (const decisao of ['arrancar', 'instalar', 'aguardar'] as const) {
    // With a cart on the till's page, starting goes on without a screen, and installing and
    // waiting do nothing.
    const { cuidarDaAbaPdv, telas } = montar({ endereco: `${CAIXA}/`, venda: true, decisao });
    cuidarDaAbaPdv();
    await umaVolta();
    assert.deepEqual(telas, [], decisao);
  }
});

test('a start is followed on the screen by steps and tens, and ends in the till or in a reason', async () => {
  const { cuidarDaAbaPdv, andar, obras, telas, mundo, entradas } = montar({ decisao: 'arrancar' });
  cuidarDaAbaPdv();
  // Comes while the first touch is still looking, and returns at once, so only one start is made.
  cuidarDaAbaPdv();
  await umaVolta();
  // A screen is shown when the step or the ten changes: 10 and 12 are both 'baixando' in ten 1, so
  // 12 is skipped, while 28 is shown for its new step.
  for (const [passo, pct] of [
    ['conferindo', 8],
    ['baixando', 10],
    ['baixando', 12],
    ['baixando', 25],
    ['arrancando', 28],
    ['esperando', 30],
  ])
    andar({ passo, pct });
  assert.deepEqual(telas, [
    'subindo 0 conferindo',
    'subindo 8 conferindo',
    'subindo 10 baixando',
    'subindo 25 baixando',
    'subindo 28 arrancando',
    'subindo 30 esperando',
  ]);
  // The start is still going on, so a touch that is told to wait adds no screen. When it ends
  // well, the sign-on follows directly, without another decision.
  mundo.decisao = 'aguardar';
  cuidarDaAbaPdv();
  await umaVolta();
  obras[0]?.resolve({ ok: true });
  await umaVolta();
  assert.deepEqual([obras.length, entradas.length, telas.length], [1, 1, 6]);

  // The reason given by the keeper is shown as it is; an empty one is replaced by the flow's own
  // sentence.
  for (const [erro, texto] of [
    ['sem internet para baixar o pacote do PDV', 'sem internet para baixar o pacote do PDV'],
    ['', 'o PDV não respondeu'],
  ] as const) {
    const falha = montar({ decisao: 'arrancar' });
    falha.cuidarDaAbaPdv();
    await umaVolta();
    falha.obras[0]?.resolve({ ok: false, erro });
    await umaVolta();
    assert.equal(falha.telas.at(-1), `falhou ${texto}`);
  }
});

test('the till is brought only when the shopkeeper says so, and then opens by itself', async () => {
  const { cuidarDaAbaPdv, instalarPdv, andar, obras, telas, mundo } = montar({ decisao: 'instalar' });
  cuidarDaAbaPdv();
  await umaVolta();
  assert.deepEqual([telas, obras], [['ausente'], []]);

  // The first press marks the flow as busy before it waits for anything, so the second starts no
  // other installation.
  instalarPdv();
  instalarPdv();
  for (let porcento = 0; porcento < 100; porcento++) andar(porcento);
  // The first 0 is shown by the press itself and the second by the first progress report; after
  // that each ten shows once, up to 90.
  const dezenas = [0, 0, 10, 20, 30, 40, 50, 60, 70, 80, 90].map((pct) => `baixando ${pct}`);
  assert.deepEqual(telas.slice(1), dezenas);
  // Must change before the installation ends, because the flow then decides afresh, and 'instalar'
  // would only show the till as absent again.
  mundo.decisao = 'arrancar';
  obras[0]?.resolve({ ok: true });
  await umaVolta();
  assert.deepEqual(
    obras.map(({ nome }) => nome),
    ['instalar', 'arrancar'],
  );
  assert.equal(telas.at(-1), 'subindo 0 conferindo');
});

test('the update button ends on the new till or on a reason, never on the old page', async () => {
  const { atualizarOCaixaNaFrente, obras, telas, entradas } = montar({ endereco: `${CAIXA}/`, venda: true });
  atualizarOCaixaNaFrente();
  assert.deepEqual(telas, ['subindo 5 encerrando']);
  // An error with an empty message still has to show a reason, so the flow's own sentence stands
  // in.
  obras[0]?.reject(new Error(''));
  await umaVolta();
  assert.equal(telas.at(-1), 'falhou o caixa não voltou');
  // The failure freed the flow, so a second press works. The notice has replaced the till's page,
  // so venda, though still true, no longer holds the sign-on back.
  atualizarOCaixaNaFrente();
  obras[1]?.resolve({ ok: true });
  await umaVolta();
  entradas[0]?.resolve(ENTRADA);
  await umaVolta();
  assert.equal(telas.at(-1), ENTRADA);
});

test('without an account the till shows its own sign-in', async () => {
  // No sign-on is asked for: without an account the till's plain address is loaded.
  const { cuidarDaAbaPdv, telas } = montar({ conta: '' });
  await cuidarDaAbaPdv();
  assert.deepEqual(telas, [CAIXA]);
});

test('another program in the place of the till is named, and a cart on the screen stays', async () => {
  const ocupado = montar({ decisao: 'desocupar' });
  await ocupado.cuidarDaAbaPdv();
  assert.deepEqual(ocupado.telas, ['ocupado Espelho.exe']);
  const vendendo = montar({ decisao: 'desocupar', endereco: `${CAIXA}/`, venda: true });
  await vendendo.cuidarDaAbaPdv();
  assert.deepEqual(vendendo.telas, []);
});

test('each end of a sign-on has its screen', () => {
  // An empty outcome counts as no answer, and a missing detalhe becomes an empty erro. For a
  // 'vinculo' the dono decides: 'solto' leaves out the shop and the detail, 'outro' keeps both.
  for (const [resultado, destino] of [
    [ENTRADA, { url: ENTRADA }],
    ['', { estado: 'sem-entrada', motivo: 'sem-resposta', erro: '' }],
    [
      { falhou: true, motivo: 'recusado', detalhe: 'chave' },
      { estado: 'sem-entrada', motivo: 'recusado', erro: 'chave' },
    ],
    [
      { falhou: true, motivo: 'sem-ligacao' },
      { estado: 'sem-entrada', motivo: 'sem-ligacao', erro: '' },
    ],
    [
      { semConta: true, motivo: 'vinculo', dono: 'solto', loja: 'Bar do Zé', detalhe: 'x' },
      { estado: 'sem-vinculo', motivo: 'solto', erro: '' },
    ],
    [
      { semConta: true, motivo: 'vinculo', dono: 'outro', loja: 'Bar do Zé', detalhe: 'x' },
      { estado: 'de-outra-loja', loja: 'Bar do Zé', erro: 'x' },
    ],
    [
      { semConta: true, motivo: 'primeiro-login' },
      { estado: 'sem-conta', motivo: 'primeiro-login' },
    ],
    [
      { semConta: true, motivo: 'dois-caixas', loja: '', aqui: '12', conta: '' },
      { estado: 'dois-caixas', motivo: 'dois-caixas', loja: '', aqui: '12', conta: '' },
    ],
  ] as const satisfies [HandoffOutcome, unknown][])
    assert.deepEqual(destinoDoHandoff(resultado), destino);
});
