/*
 * Checks the answers the flyer's page gets, with the display and the network replaced by small
 * fakes. montar builds both: the display keeps what it is given in noCabo, while every network
 * search or cast rejects with one chosen error. So whatever succeeds here came through the cable,
 * and each refusal shows how that error is put into words.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { criarPedidosDaTv, MAXIMO_DO_VIDEO_DA_TV, type VisorDoCliente } from './pedidosDaTv.ts';
import { FalhaDaTransmissao } from './transmissao.ts';

const VIDEO = Buffer.from('\0\0\0\x20ftypisom e o resto');

/**
 * Without arguments the network is down and the monitor is plugged in; a test overrides just the
 * half it is about.
 */
function montar({ falha = new Error('sem rede'), aberto = true } = {}) {
  const noCabo: unknown[] = [];
  const estado = {
    ligado: true,
    aberto,
    orientacao: 'em_pe',
    encarteDesatualizado: true,
    encarteOrientacao: 'deitado',
  } as const;
  const visor: VisorDoCliente = {
    estado: () => estado,
    async passarEncarte(...encarte) {
      // push returns the new length, so the first video is stored and a second one, with no stop
      // in between, fails like a full disk.
      if (noCabo.push(encarte) > 1) throw Object.assign(new Error('write'), { code: 'ENOSPC' });
    },
    async tirarEncarte() {
      noCabo.length = 0;
    },
  };
  const falhar = () => Promise.reject(falha);
  const pedidos = criarPedidosDaTv({
    visor,
    transmissao: {
      procurar: falhar,
      transmitir: falhar,
      parar: async () => {},
      situacao: () => ({ estado: 'parada' }),
    },
    diagnosticar: async () => 'O Windows não deixa.',
  });
  return { noCabo, pedidos };
}

test('the monitor on the cable is there without a network, takes the video and lets go of it', async () => {
  const { noCabo, pedidos } = montar();
  assert.deepEqual(await pedidos.procurar(), {
    ok: true,
    tvs: [
      {
        id: 'visor-do-cabo',
        tipo: 'cabo',
        nome: 'Monitor ou TV no cabo (o visor do cliente) — em pé — o encarte guardado está deitado: escolha este para regravar',
        orientacao: 'em_pe',
      },
    ],
  });
  const transmitir = () => pedidos.transmitir('visor-do-cabo', VIDEO, 'Ofertas', 'em_pe');
  const resposta = await transmitir();
  assert.equal(resposta.ok && resposta.situacao.estado, 'transmitindo');
  assert.deepEqual(noCabo, [[VIDEO, 'em_pe']]);
  assert.deepEqual(await transmitir(), {
    ok: false,
    motivo: 'Não deu para guardar o vídeo neste computador: o disco deste computador está cheio',
  });
  await pedidos.parar();
  assert.deepEqual(noCabo, []);
});

test('without any screen the shopkeeper reads why', async () => {
  const { pedidos } = montar({ aberto: false });
  assert.deepEqual(await pedidos.procurar(), { ok: false, motivo: 'sem rede' });
  // One size on each side of what is accepted: nothing at all, and one byte over the limit. The
  // network's own error must not show, since the size is checked before anything is sent.
  for (const bytes of [Buffer.alloc(0), Buffer.alloc(MAXIMO_DO_VIDEO_DA_TV + 1)]) {
    const motivo = 'O vídeo não chegou, ou é grande demais.';
    assert.deepEqual(await pedidos.transmitir('dlna:1', bytes, '', 'em_pe'), { ok: false, motivo });
  }
});

test('Windows is asked only when the television never came for the video', async () => {
  // transmitir reads the platform at each call, so setting it here is early enough. It stays set
  // for the rest of the process, which is why a test added below would run as Windows too.
  Object.defineProperty(process, 'platform', { value: 'win32' });
  for (const [naoBuscou, resposta] of [
    [true, { ok: false, motivo: 'O Windows não deixa. A TV não veio.', podeLiberarNoWindows: true }],
    [false, { ok: false, motivo: 'A TV não veio.' }],
  ] as const) {
    const { pedidos } = montar({ falha: new FalhaDaTransmissao('A TV não veio.', naoBuscou) });
    assert.deepEqual(await pedidos.transmitir('dlna:1', VIDEO, '', 'em_pe'), resposta);
  }
});
