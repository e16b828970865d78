/*
 * Runs the alerts together with the real bell and the real alarm for a fall, so what is checked is
 * the whole path from an event to a sound or a dot. Only the edges are replaced: sounds go into a
 * list, dots into a counter, and time is a number that each test sets by hand. Each table row
 * gives the events and what they must cause, and a fresh set of objects is built for it so that no
 * earlier ring or fall leaks in.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { ProgramConfig } from '../../base/configuracao.ts';
import type { ConnectionEvent, EventoDeEstado } from '../conexao.ts';
import type { InboxMessage } from '../conversas.ts';
import { criarAlarmeDaQueda } from './alarmeDaQueda.ts';
import { criarAlertas } from './alertas.ts';
import { criarCampainha } from './campainha.ts';

const MINUTO = 60_000;

/**
 * The bell and the alarm share one clock, so setting `relogio.agora` moves both at once.
 */
function montar(config: ProgramConfig = {}) {
  const tocados: string[] = [];
  const relogio = { agora: 0 };
  const agora = () => relogio.agora;
  let pontos = 0;
  const alertas = criarAlertas({
    config: { lerConfig: () => config, gravarConfig: () => config },
    campainha: criarCampainha({ soar: (toque) => tocados.push(toque), agora }),
    acenderAba: () => pontos++,
    alarme: criarAlarmeDaQueda({ agora }),
  });
  // `pontos` goes out as a function because the number itself would be copied while still zero.
  return { alertas, tocados, relogio, pontos: () => pontos };
}

const DELA = { telefone: '5511988887777', nome: 'Ana' };

function mensagem(parte: Partial<InboxMessage> = {}): ConnectionEvent {
  const inteira = {
    ...DELA,
    id: 'A1',
    minha: false,
    quando: 0,
    texto: 'oi',
    tipo: 'texto',
    ...parte,
  } as const;
  const marcas = { oculto: false, fixada: false, arquivada: false, favorita: false, esperaGenteDesde: 0 };
  return {
    tipo: 'mensagem',
    mensagem: inteira,
    conversa: { ...DELA, ...marcas, naoLidas: 1, ultima: null, mensagens: [inteira] },
  };
}

/**
 * Without a reason the key is left out altogether, and the alarm takes a `desligado` with no
 * reason for the shopkeeper's own doing.
 */
const estado = (estado: EventoDeEstado['estado'], motivo?: EventoDeEstado['motivo']): ConnectionEvent => ({
  tipo: 'estado',
  estado,
  qr: null,
  meuNumero: null,
  ...(motivo && { motivo }),
});

test('each thing that a customer does has its sound, and what the shop does has none', () => {
  for (const [caso, evento, toques, pontos] of [
    ['a message', mensagem(), ['sino'], 1],
    ['a voice message', mensagem({ tipo: 'audio' }), [], 1],
    ['the same, told apart', { tipo: 'tem-audio', ...DELA }, ['chegou_audio'], 0],
    ['somebody wants a person', { tipo: 'quer-gente', ...DELA }, ['chamando_gente'], 0],
    [
      'an order that did not get through',
      { tipo: 'pedido-do-whatsapp-falhou', ...DELA, erro: 'sem resposta' },
      ['chamando_gente'],
      1,
    ],
    ['written on the shop’s phone', mensagem({ minha: true }), [], 0],
    ['somebody is typing', { tipo: 'digitando', ...DELA }, [], 0],
  ] as const satisfies [string, ConnectionEvent, string[], number][]) {
    const { alertas, tocados, pontos: acesos } = montar({ toqueDoWhatsapp: 'sino' });
    alertas.receber(evento);
    assert.deepEqual([tocados, acesos()], [toques, pontos], caso);

    // The setting silences the bell only: for these events the dots on the tab must stay the same.
    const calado = montar({ somDoWhatsapp: false });
    calado.alertas.receber(evento);
    assert.deepEqual([calado.tocados, calado.pontos()], [[], pontos], `${caso}, with the sound off`);
  }
});

// Rings less than 1500 ms after the last one are dropped. The message at 1000 is, and the one at
// 1600 rings. The voice alert at 1800 is urgent and rings after only 200 ms, but it also restarts
// the interval: the message at 3200 comes 1400 ms after it and stays silent.
test('a burst of messages rings once, and an alert cuts through it', () => {
  const { alertas, tocados, relogio } = montar();
  for (const [quando, evento] of [
    [0, mensagem()],
    [1000, mensagem()],
    [1600, mensagem()],
    [1800, { tipo: 'tem-audio', ...DELA }],
    [3200, mensagem()],
  ] as const satisfies [number, ConnectionEvent][]) {
    relogio.agora = quando;
    alertas.receber(evento);
  }
  assert.deepEqual(tocados, ['whatsapp', 'whatsapp', 'chegou_audio']);
});

const REMOVIDO = estado('desligado', 'desconectado-no-celular');

test('a WhatsApp that stays down is told once: after five minutes, or at once when it cannot come back', () => {
  // Each row holds the steps as minute and event, then the minutes at which the alarm must be
  // heard. In the last one the return at minute 6 clears the fall, so the new fall at 8 is counted
  // afresh and told at 13.
  for (const [caso, passos, quando] of [
    ['the network is gone', [[0, estado('caiu')]], [5]],
    [
      'it keeps trying',
      [
        [0, estado('caiu')],
        [2, estado('abrindo')],
        [4, estado('esperando-qr')],
      ],
      [5],
    ],
    ['the phone removed it', [[1, REMOVIDO]], [1]],
    [
      'removed after a long fall',
      [
        [0, estado('caiu')],
        [7, REMOVIDO],
      ],
      [5],
    ],
    [
      'the shopkeeper switched it off',
      [
        [0, estado('caiu')],
        [3, estado('desligado')],
      ],
      [],
    ],
    [
      'it comes back and falls again',
      [
        [0, estado('caiu')],
        [6, estado('ligado')],
        [8, estado('caiu')],
      ],
      [5, 13],
    ],
  ] as const satisfies [string, [number, ConnectionEvent][], number[]][]) {
    const { alertas, tocados, relogio, pontos } = montar();
    const ouvidos: number[] = [];
    // Twenty minutes reach well past the last alarm expected, at 13, so one that repeated itself
    // would show up.
    for (let minuto = 0; minuto < 20; minuto++) {
      relogio.agora = minuto * MINUTO;
      const antes = tocados.length;
      // Events go in before the check of the same minute. A removal is already told by `receber`,
      // and `conferir` must then not tell it again.
      for (const [em, evento] of passos) if (em === minuto) alertas.receber(evento);
      alertas.conferir();
      if (tocados.length > antes) ouvidos.push(minuto);
    }
    assert.deepEqual(ouvidos, quando, caso);
    assert.ok(tocados.every((toque) => toque === 'robo_caiu'));
    // State events light no dot by themselves, so there is one for each alarm and no more.
    assert.equal(pontos(), quando.length);
  }
});
