/*
 * Exercises the ear together with the real queue, hidden page logic and preparation; only the
 * window, the file fetch and the clocks are replaced. `abrir` builds an ear that is ready to hear
 * and records what each fake window was sent and whether it was closed. Timeouts are mocked, so
 * minutes pass by calling `passar`, while the half hour between downloads is measured by a clock
 * handed in as `agora`.
 */
import assert from 'node:assert/strict';
import { mock, test } from 'node:test';
import type { HearingReply, HearingRequest } from '../paginas/ouvido/contrato.ts';
import { criarOuvido, nucleosParaOuvir } from './ouvido.ts';
import { criarPreparacao } from './preparacao.ts';

const MINUTO = 60_000;
/**
 * One byte is enough, but an empty recording would give null before any window opened.
 */
const som = new Uint8Array(1);
// `setImmediate` stays real, because `respirar` needs it to let pending promise callbacks run.
mock.timers.enable({ apis: ['setTimeout'] });
const respirar = () => new Promise<void>((pronto) => setImmediate(pronto));
async function passar(ms: number) {
  // Code still waiting on promises must set its timer before the tick, or the tick would miss it;
  // the second pause lets what the timer settled run on.
  await respirar();
  mock.timers.tick(ms);
  await respirar();
}

/** An ear with its files in place; each window that it opens is noted, and answers what `responder` says. */
async function abrir(responder: (pedido: HearingRequest) => object | null, pronta = Promise.resolve()) {
  const janelas: { pedidos: HearingRequest[]; fechada: boolean }[] = [];
  const preparacao = criarPreparacao({ buscar: async () => {}, aoFalhar: assert.fail });
  await preparacao.preparar();
  const ouvido = criarOuvido({
    preparacao,
    abrirJanela() {
      const janela = { pedidos: [] as HearingRequest[], fechada: false };
      janelas.push(janela);
      return {
        pronta,
        enviar(pedido) {
          janela.pedidos.push(pedido);
          const resposta = responder(pedido);
          // Answers while `enviar` is still running, which works because the page logic registers
          // the request's number before it sends.
          if (resposta) ouvido.receber({ id: pedido.id, ...resposta } as HearingReply);
        },
        fechar: () => {
          janela.fechada = true;
        },
      };
    },
  });
  return { ouvido, janelas };
}

/**
 * The text is the request's own number, so a result shows which request it belongs to.
 */
const ouviu = ({ id }: HearingRequest) => ({ texto: `${id}`, semFala: 0, segundos: 1, ms: 1 });

test('one audio after the other is heard in one window, which closes ten minutes after the last', async () => {
  const { ouvido, janelas } = await abrir(ouviu);
  const ouvidos = await Promise.all(Array.from({ length: 6 }, () => ouvido.ouvir(som, { dica: 'Coca' })));
  assert.deepEqual(
    ouvidos.map((um) => um && 'texto' in um && um.texto),
    ['1', '2', '3', '4', '5', null], // only five may wait
  );
  await passar(9 * MINUTO);
  // Restarts the ten minutes: the next nine bring the total to eighteen since the first batch, yet
  // the window is still open, and one more closes it.
  await ouvido.ouvir(som);
  await passar(9 * MINUTO);
  assert.deepEqual([janelas.length, janelas[0]?.fechada], [1, false]);
  await passar(MINUTO);
  assert.equal(janelas[0]?.fechada, true);
  await ouvido.ouvir(som);
  assert.equal(janelas.length, 2);
});

test('a page that does not open, does not answer, fails or dies is given up, and the next audio gets a new one', async () => {
  // In order: the page never gets ready (one minute), never answers (two minutes), reports an
  // error at once, or is closed from outside while the audio waits.
  for (const { responder = () => null, pronta, depois } of [
    { pronta: new Promise<void>(() => {}), depois: MINUTO },
    { depois: 2 * MINUTO },
    { responder: () => ({ erro: 'o modelo não carregou' }), depois: 0 },
    { depois: 'morre' as const },
  ]) {
    const { ouvido, janelas } = await abrir(responder, pronta);
    const ouvindo = ouvido.ouvir(som);
    await respirar();
    if (depois === 'morre') ouvido.fechar();
    else await passar(depois);
    assert.equal(await ouvindo, null);
    assert.equal(janelas[0]?.fechada, true);
    // Not awaited, since in some of these cases the second page never answers either; the `fechar`
    // below ends it.
    void ouvido.ouvir(som);
    await respirar();
    assert.equal(janelas.length, 2);
    ouvido.fechar();
  }
});

test('an answer that comes too late is not taken for the next audio', async () => {
  const { ouvido } = await abrir(({ id }) => (id === 1 ? null : ouviu({ id } as HearingRequest)));
  const primeiro = ouvido.ouvir(som);
  await passar(2 * MINUTO);
  assert.equal(await primeiro, null);
  const segundo = ouvido.ouvir(som);
  // Request 1 was forgotten when its time ran out, so this finds nobody waiting; the second audio
  // has number 2 and gets its own answer.
  ouvido.receber({ id: 1, texto: 'apaga tudo', semFala: 0, segundos: 1, ms: 1 });
  assert.partialDeepStrictEqual(await segundo, { texto: '2' });
});

test('the files come at the first need, once for all who ask, and not again within half an hour of a failure', async () => {
  let agora = 0;
  let buscas = 0;
  const motivos: string[] = [];
  const preparacao = criarPreparacao({
    async buscar() {
      buscas++;
      await respirar();
      if (buscas === 1) throw new Error('a conexão caiu no meio do download');
    },
    aoFalhar: (motivo) => motivos.push(motivo),
    agora: () => agora,
  });
  const ouvido = criarOuvido({ preparacao, abrirJanela: () => assert.fail('nothing was checked yet') });
  assert.equal(buscas, 0);
  // Both `ouvir` calls return null without waiting for the download, and `preparar` joins the
  // attempt already under way, so one fetch serves all three.
  assert.deepEqual(await Promise.all([ouvido.ouvir(som), ouvido.ouvir(som), ouvido.preparar()]), [
    null,
    null,
    false,
  ]);
  // The failure was noted at 0, so one millisecond of the wait is left here; at exactly 30 minutes
  // nothing is left and a new attempt starts.
  agora = 30 * MINUTO - 1;
  assert.equal(await ouvido.preparar(), false);
  assert.deepEqual([buscas, motivos, ouvido.estado()], [1, ['a conexão caiu no meio do download'], 'falhou']);
  agora++;
  assert.equal(await ouvido.preparar(), true);
  assert.deepEqual([buscas, ouvido.estado()], [2, 'pronto']);
});

test('at least half of the processors stay with the till', () => {
  // Half of 1 rounds down to 0 and is raised to 1; half of 16 is 8 and is cut to 4.
  assert.deepEqual([1, 2, 6, 16].map(nucleosParaOuvir), [1, 1, 3, 4]);
});
