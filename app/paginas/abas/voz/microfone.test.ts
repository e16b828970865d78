/*
 * Drives `criarMicrofone` through whole conversations without microphone, loudspeaker or real
 * time. `abrir` builds a world in which time, loudness, answers and speech move at the test's
 * word: clicks and sentences go in through `clicar` and `dizer`, what was sent waits in `pedidos`
 * until the test responds, and `ditos`, `feitos` and `mostrado` tell what came of it. The last
 * three tests build smaller worlds, where `assert.fail` stands for what must not be called.
 */
import assert from 'node:assert/strict';
import { mock, test } from 'node:test';
import type { RespostaDaVoz } from '../contrato.ts';
import type { Gravacao, Som } from './gravacao.ts';
import { criarMicrofone } from './microfone.ts';

/**
 * Both texts must match the invitations in microfone.ts to the letter, since the tests compare the
 * whole of what is shown.
 */
const OUVINDO = '🔴 Ouvindo… (paro sozinho quando você parar de falar)';
const SEMPRE = '👂 Sempre ouvindo — dois cliques no 🎤 para desligar';
const respirar = () => new Promise<void>((pronto) => setImmediate(pronto));

interface Pedido {
  exigeChamado: boolean;
  pedido: number;
  responder(resposta: Partial<RespostaDaVoz>): void;
}

/** Somebody at the counter, with a watch that only runs while `dizer` or `passar` lets it. */
function abrir() {
  mock.timers.reset();
  mock.timers.enable({ apis: ['setTimeout'] });
  let agora = 1000;
  let medir: ((nivel: number) => void) | undefined;
  const visto: string[] = [];
  const ditos: string[] = [];
  const pedidos: Pedido[] = [];
  const feitos = { cancelados: 0, calados: 0 };
  let acabar: ((inteira: boolean) => void) | undefined;
  // Counts each call, also the one `falar` makes before it speaks, so `calados` means something
  // only next to an earlier value.
  const calar = () => {
    feitos.calados++;
    acabar?.(false);
    acabar = undefined;
  };
  const microfone = criarMicrofone({
    async gravar(aoMedir) {
      const { promise: som, resolve } = Promise.withResolvers<Som | null>();
      const parar = (dado: Som | null) => () => {
        medir = undefined;
        resolve(dado);
      };
      medir = aoMedir;
      return { som, mandar: parar({ bytes: new Uint8Array(1), tipo: '' }), descartar: parar(null) };
    },
    comando: (_, opcoes) =>
      new Promise((responder) =>
        pedidos.push({
          ...opcoes,
          // `paraLer` follows `resposta` unless the test gives its own, because the spread comes
          // last.
          responder: (resposta) =>
            responder({
              fase: 'feito',
              silencio: false,
              resposta: '',
              paraLer: resposta.resposta ?? '',
              genero: 'feminina',
              ...resposta,
            }),
        }),
      ),
    cancelar: () => feitos.cancelados++,
    fala: {
      falar(texto) {
        calar();
        ditos.push(texto);
        return new Promise((acabou) => {
          acabar = acabou;
        });
      },
      calar,
      falando: () => acabar !== undefined,
    },
    mostrar: ({ ouvido, texto }) => visto.push(ouvido + texto),
    agora: () => agora,
  });
  // Time moves in steps of 50 ms, the pace of the real measurements. Each step gives a level,
  // fires the timers that are due, then lets promises finish, so a recording opened by a timer is
  // measured from the next step on. One big tick would skip the levels in between.
  const passar = async (ms: number, nivel = 0.002) => {
    for (let i = 0; i < ms; i += 50) {
      agora += 50;
      medir?.(nivel);
      mock.timers.tick(50);
      await respirar();
    }
  };
  const clicar = async (vezes = 1) => {
    for (let i = 0; i < vezes; i++) microfone.clicar();
    // A single click acts after 300 ms, once no second one came; 350 ms gets past that.
    await passar(350);
  };
  const dizer = async () => {
    await passar(400);
    await passar(1000, 0.2);
    // 900 ms are 18 quiet measures, just as many as the quiet shop in silencio.test.ts needs
    // before its sentence is sent.
    await passar(900);
  };
  return {
    microfone,
    passar,
    pedidos,
    ditos,
    feitos,
    mostrado: () => visto.at(-1),
    gravando: () => medir !== undefined,
    dizer,
    clicar,
    /** One click and one sentence, which the program now thinks about. */
    async pedir(): Promise<Pedido> {
      await clicar();
      await dizer();
      return pedidos.at(-1) ?? assert.fail('nothing was sent');
    },
    /** The answer has been spoken to its end. */
    async acabarDeFalar() {
      acabar?.(true);
      acabar = undefined;
      await passar(50);
    },
  };
}

test('one click, one sentence: it is sent when the person stops, and its answer is shown and spoken', async () => {
  const { clicar, dizer, passar, mostrado, gravando, pedidos, ditos } = abrir();
  await clicar();
  assert.equal(mostrado(), OUVINDO);
  await dizer();
  assert.deepEqual([gravando(), pedidos.length, pedidos[0]?.exigeChamado], [false, 1, false]);
  pedidos[0]?.responder({
    ouvido: 'quanto eh',
    entendi: 'quanto é',
    resposta: 'R$ 12,00',
    paraLer: '12 reais',
  });
  await passar(50);
  assert.deepEqual([mostrado(), ditos], ['“quanto eh” (entendi: quanto é) → R$ 12,00', ['12 reais']]);
  await passar(12_000);
  assert.equal(mostrado(), '');
  await clicar();
  await passar(7000);
  assert.deepEqual([gravando(), pedidos.length, mostrado()], [false, 1, ''], 'nobody spoke');
  await clicar();
  await passar(400);
  // The timer set when the microphone opened ends this after 15 000 ms at the latest, and it sends
  // instead of discarding because a voice was heard.
  await passar(15_000, 0.2);
  assert.equal(pedidos.length, 2, 'somebody never stops');
});

test('who clicks again does not wait: the first answer is neither shown nor spoken', async () => {
  const { pedir, clicar, passar, mostrado, microfone, ditos, feitos } = abrir();
  const { pedido, responder } = await pedir();
  await clicar();
  assert.equal(feitos.cancelados, 1);
  // Its number is still the newest, so what turns it away is that the click emptied `esperados`.
  microfone.adiantar({ pedido, texto: 'Abrindo.', paraLer: 'Abrindo.', genero: 'feminina' });
  responder({ resposta: 'Abrindo WhatsApp.' });
  await passar(50);
  assert.deepEqual([mostrado(), ditos], [OUVINDO, []]);
});

test('two clicks: everything is heard, the next sentence before the answer to the last, until two clicks more', async () => {
  const { clicar, dizer, passar, mostrado, gravando, pedidos, ditos, feitos } = abrir();
  await clicar(2);
  assert.equal(mostrado(), SEMPRE);
  await dizer();
  // Listening begins again 150 ms after a recording ends, without waiting for the answer.
  await passar(200);
  assert.deepEqual([gravando(), pedidos.map(({ exigeChamado }) => exigeChamado)], [true, [true]]);
  await dizer();
  pedidos[0]?.responder({ silencio: true });
  pedidos[1]?.responder({ resposta: 'Pronto.' });
  await passar(400);
  assert.deepEqual(ditos, ['Pronto.']);
  const antes = feitos.calados;
  // Loud for six measures: the answer is silenced once, after which nothing is being spoken and
  // the levels count as an ordinary sentence.
  await passar(300, 0.3);
  assert.equal(feitos.calados, antes + 1, 'somebody talks over the answer');
  await passar(900);
  pedidos[2]?.responder({ resposta: 'Pronto.' });
  await passar(12_000);
  assert.equal(mostrado(), SEMPRE, 'nobody may forget it');
  await clicar(2);
  assert.deepEqual([mostrado(), gravando()], ['Escuta contínua desligada.', false]);
  await passar(1000);
  assert.equal(gravando(), false);
});

test('the program that always listens does not answer itself', async () => {
  const { clicar, dizer, passar, acabarDeFalar, pedidos } = abrir();
  await clicar(2);
  await dizer();
  await passar(400);
  pedidos[0]?.responder({ conversa: true, resposta: 'Lata ou garrafa?' });
  await passar(50);
  // Its own voice, too soft to count as somebody talking over it. While it lasts the start of
  // listening moves along, so the wait for a voice begins after the speech.
  await passar(2000, 0.04);
  await acabarDeFalar();
  // Beyond the 25 000 ms that constant listening waits, so a recording is given up and a new one
  // opened on the way.
  await passar(28_000);
  assert.equal(pedidos.length, 1);
  await dizer();
  assert.equal(pedidos.length, 2, 'the shopkeeper answers');
});

test('what the AI says while it acts is not said twice, and is taken back when it turned out wrong', async () => {
  // The first two keep the announcement and add `resto` after it; the third drops it and speaks
  // `paraLer` in its place.
  for (const [caso, resposta, depois] of [
    ['it went as announced', { continuaAdiantada: true, resto: '' }, []],
    ['there is more to say', { continuaAdiantada: true, resto: 'Deu 12 reais.' }, ['Deu 12 reais.']],
    [
      'it did not work',
      { continuaAdiantada: false, resto: '', paraLer: 'Caixa fechado.' },
      ['Caixa fechado.'],
    ],
  ] as const) {
    const { pedir, acabarDeFalar, passar, microfone, ditos } = abrir();
    const { pedido, responder } = await pedir();
    microfone.adiantar({ pedido, texto: 'Coloquei.', paraLer: 'Coloquei.', genero: 'feminina' });
    responder({ conversa: true, resposta: 'Coloquei.', ...resposta });
    await passar(50);
    // A withdrawn announcement is replaced while it is still being spoken; a kept one is heard out
    // before anything more is said.
    const jaCortada = resposta.continuaAdiantada ? [] : depois;
    assert.deepEqual(ditos, ['Coloquei.', ...jaCortada], caso);
    if (resposta.continuaAdiantada) await acabarDeFalar();
    assert.deepEqual(ditos, ['Coloquei.', ...depois], caso);
  }
});

test('after a question of the AI the microphone opens by itself, unless it was cut off', async () => {
  const { pedir, acabarDeFalar, passar, clicar, mostrado, gravando, pedidos } = abrir();
  // The trailing space must not hide the question: the text is trimmed before its end is looked
  // at.
  (await pedir()).responder({ conversa: true, resposta: 'Lata ou garrafa? ' });
  await passar(50);
  assert.equal(gravando(), false, 'it would hear the program');
  await acabarDeFalar();
  assert.deepEqual([gravando(), mostrado()], [true, '🔴 Pode responder… Lata ou garrafa?']);
  await passar(5000);
  assert.deepEqual([gravando(), pedidos.length, mostrado()], [false, 1, ''], 'nobody answered');

  (await pedir()).responder({ resposta: 'Qual delas?' });
  await acabarDeFalar();
  assert.equal(gravando(), false, 'the rules ask, and wait for a click');

  (await pedir()).responder({ conversa: true, resposta: 'Lata ou garrafa?' });
  await passar(50);
  // The click cuts the speech off, so `falar` answers false and the question does not open the
  // microphone as well.
  await clicar();
  assert.equal(mostrado(), OUVINDO, 'who clicks says something new');
});

test('a missing microphone is said', async () => {
  const visto: string[] = [];
  // `calar` runs before the microphone opens and so has to be harmless here.
  const surdo = criarMicrofone({
    gravar: () => Promise.reject(new Error('NotFoundError')),
    comando: assert.fail,
    cancelar: assert.fail,
    fala: { falar: assert.fail, calar: () => {}, falando: () => false },
    mostrar: ({ texto }) => visto.push(texto),
  });
  surdo.alternar();
  await respirar();
  assert.deepEqual(visto, ['Não consegui usar o microfone. Confira se ele está ligado.']);
});

test('a microphone that is unplugged while somebody speaks is said, and half a sentence is not acted on', async () => {
  const visto: string[] = [];
  const microfone = criarMicrofone({
    gravar: async () => ({ som: Promise.resolve('sumiu'), mandar: assert.fail, descartar: assert.fail }),
    comando: assert.fail,
    cancelar: assert.fail,
    fala: { falar: assert.fail, calar: () => {}, falando: () => false },
    mostrar: ({ texto }) => visto.push(texto),
  });
  microfone.clicar();
  microfone.clicar();
  await respirar();
  await respirar();
  assert.deepEqual(visto, [SEMPRE, 'Não consegui usar o microfone. Confira se ele está ligado.']);
  // Had constant listening stayed on, this would switch it off and show 'Escuta contínua
  // desligada.' instead.
  microfone.alternar();
  await respirar();
  assert.equal(visto[2], OUVINDO, 'it no longer listens all the time');
});

test('a microphone that Windows never opens is given up, and the next click tries again', async () => {
  mock.timers.reset();
  mock.timers.enable({ apis: ['setTimeout'] });
  const abertos: ((gravacao: Gravacao) => void)[] = [];
  const visto: string[] = [];
  const microfone = criarMicrofone({
    gravar: () => new Promise((abrir) => abertos.push(abrir)),
    comando: assert.fail,
    cancelar: assert.fail,
    fala: { falar: assert.fail, calar: () => {}, falando: () => false },
    mostrar: ({ texto }) => visto.push(texto),
  });
  microfone.alternar();
  // The limit for opening is 10 000 ms; past it the attempt counts as failed and a new click may
  // start another.
  mock.timers.tick(10_000);
  await respirar();
  assert.deepEqual(visto, ['Não consegui usar o microfone. Confira se ele está ligado.']);
  microfone.alternar();
  assert.equal(abertos.length, 2);
  let soltos = 0;
  // The first attempt succeeds late. Nobody holds this recording, so it has to be thrown away or
  // the microphone would stay open.
  abertos[0]?.({ som: Promise.resolve(null), mandar: assert.fail, descartar: () => soltos++ });
  await respirar();
  assert.equal(soltos, 1, 'it opened after all, and nobody wants it any more');
});
