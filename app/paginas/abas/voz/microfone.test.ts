import assert from 'node:assert/strict';
import { mock, test } from 'node:test';
import type { RespostaDaVoz } from '../contrato.ts';
import { criarMicrofone } from './microfone.ts';

const OUVINDO = '🔴 Ouvindo… (paro sozinho quando você parar de falar)';
const SEMPRE = '👂 Sempre ouvindo — dois cliques no 🎤 para desligar';
const respirar = () => new Promise<void>((pronto) => setImmediate(pronto));

/** Somebody at the counter, with a watch that only runs while `falar` or `passar` lets it. */
function abrir() {
  mock.timers.reset();
  mock.timers.enable({ apis: ['setTimeout'] });
  let agora = 1000;
  let medir: ((nivel: number) => void) | undefined;
  const visto: string[] = [];
  const ditos: string[] = [];
  const pedidos: { exigeChamado: boolean; responder(resposta: Partial<RespostaDaVoz>): void }[] = [];
  const feitos = { cancelados: 0, calados: 0 };
  let falaAcabou = () => {};
  const microfone = criarMicrofone({
    async gravar(aoMedir) {
      const { promise: som, resolve } = Promise.withResolvers<Uint8Array | null>();
      const parar = (dado: Uint8Array | null) => () => {
        medir = undefined;
        resolve(dado);
      };
      medir = aoMedir;
      return { som, mandar: parar(new Uint8Array(1)), descartar: parar(null) };
    },
    comando: (_, exigeChamado) =>
      new Promise((responder) =>
        pedidos.push({
          exigeChamado,
          responder: (resposta) =>
            responder({ silencio: false, resposta: '', paraLer: '', genero: 'feminina', ...resposta }),
        }),
      ),
    cancelar: () => feitos.cancelados++,
    falar: (texto) => {
      ditos.push(texto);
      return new Promise((acabou) => {
        falaAcabou = acabou;
      });
    },
    calar: () => {
      feitos.calados++;
      falaAcabou();
    },
    mostrar: ({ texto }) => visto.push(texto),
    agora: () => agora,
  });
  const passar = async (ms: number, nivel = 0.002) => {
    for (let i = 0; i < ms; i += 50) {
      agora += 50;
      medir?.(nivel);
      mock.timers.tick(50);
      await respirar();
    }
  };
  return {
    microfone,
    passar,
    pedidos,
    ditos,
    feitos,
    mostrado: () => visto.at(-1),
    gravando: () => medir !== undefined,
    async dizer() {
      await passar(400);
      await passar(1000, 0.2);
      await passar(900);
    },
    async clicar(vezes = 1) {
      for (let i = 0; i < vezes; i++) microfone.clicar();
      await passar(350);
    },
  };
}

test('one click, one sentence: it is sent when the person stops, and its answer is shown and spoken', async () => {
  const { clicar, dizer, passar, mostrado, gravando, pedidos, ditos } = abrir();
  await clicar();
  assert.equal(mostrado(), OUVINDO);
  await dizer();
  assert.deepEqual([gravando(), pedidos.length, pedidos[0]?.exigeChamado], [false, 1, false]);
  pedidos[0]?.responder({ ouvido: 'quanto é', resposta: 'R$ 12,00', paraLer: '12 reais' });
  await passar(50);
  assert.deepEqual([mostrado(), ditos], ['“quanto é” → R$ 12,00', ['12 reais']]);
  await passar(12_000);
  assert.equal(mostrado(), '');
  await clicar();
  await passar(7000);
  assert.deepEqual([gravando(), pedidos.length, mostrado()], [false, 1, ''], 'nobody spoke');
  await clicar();
  await passar(400);
  await passar(15_000, 0.2);
  assert.equal(pedidos.length, 2, 'somebody never stops');
});

test('who clicks again does not wait: the first answer is neither shown nor spoken', async () => {
  const { clicar, dizer, passar, mostrado, pedidos, ditos, feitos } = abrir();
  await clicar();
  await dizer();
  await clicar();
  assert.equal(feitos.cancelados, 1);
  pedidos[0]?.responder({ resposta: 'Abrindo WhatsApp.' });
  await passar(50);
  assert.deepEqual([mostrado(), ditos], [OUVINDO, []]);
});

test('two clicks: everything is heard, the next sentence before the answer to the last, until two clicks more', async () => {
  const { clicar, dizer, passar, mostrado, gravando, pedidos, ditos, feitos } = abrir();
  await clicar(2);
  assert.equal(mostrado(), SEMPRE);
  await dizer();
  await passar(200);
  assert.deepEqual([gravando(), pedidos.map(({ exigeChamado }) => exigeChamado)], [true, [true]]);
  await dizer();
  pedidos[0]?.responder({ silencio: true });
  pedidos[1]?.responder({ resposta: 'Pronto.', paraLer: 'Pronto.' });
  await passar(400);
  assert.deepEqual(ditos, ['Pronto.']);
  const antes = feitos.calados;
  await passar(300, 0.3);
  assert.equal(feitos.calados, antes + 1, 'somebody talks over the answer');
  await clicar(2);
  assert.deepEqual([mostrado(), gravando()], ['Escuta contínua desligada.', false]);
  await passar(1000);
  assert.equal(gravando(), false);
});

test('figures that fill a window are not read aloud, and a missing microphone is said', async () => {
  const { clicar, dizer, passar, pedidos, ditos } = abrir();
  await clicar();
  await dizer();
  pedidos[0]?.responder({
    resposta: 'Hoje: R$ 900,00',
    paraLer: '900 reais',
    comando: { tipo: 'relatorio' },
  });
  await passar(50);
  assert.deepEqual(ditos, []);

  const visto: string[] = [];
  const surdo = criarMicrofone({
    gravar: () => Promise.reject(new Error('NotFoundError')),
    comando: assert.fail,
    cancelar: assert.fail,
    falar: assert.fail,
    calar: () => {},
    mostrar: ({ texto }) => visto.push(texto),
  });
  surdo.alternar();
  await respirar();
  assert.deepEqual(visto, ['Não consegui usar o microfone. Confira se ele está ligado.']);
});
