import assert from 'node:assert/strict';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { pastaPassageira } from '../../simulacao/computador/pastas.ts';
import type { VisorDoCliente } from './encarteNoCabo.ts';
import { criarPedidosDaTv, MAXIMO_DO_VIDEO_DA_TV } from './pedidosDaTv.ts';
import { FalhaDaTransmissao } from './transmissao.ts';

const VIDEO = Buffer.from('\0\0\0\x20ftypisom e o resto');

function montar({ falha = new Error('sem rede'), aberto = true } = {}) {
  const dirDados = pastaPassageira('tv-');
  const mostrados: unknown[] = [];
  const estado = {
    ligado: true,
    aberto,
    orientacao: 'em_pe',
    encarteDesatualizado: true,
    encarteOrientacao: 'deitado',
  } as const;
  const visor: VisorDoCliente = {
    estado: () => estado,
    usarEncarte: (...encarte) => mostrados.push(encarte),
  };
  const falhar = () => Promise.reject(falha);
  const pedidos = criarPedidosDaTv({
    dirDados,
    visor,
    transmissao: {
      procurar: falhar,
      transmitir: falhar,
      parar: async () => {},
      situacao: () => ({ estado: 'parada' }),
    },
    diagnosticar: async () => 'O Windows não deixa.',
  });
  return { dirDados, mostrados, pedidos };
}

test('the monitor on the cable is there without a network, keeps its video and lets go of it', async () => {
  const { dirDados, mostrados, pedidos } = montar();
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
  const resposta = await pedidos.transmitir('visor-do-cabo', VIDEO, 'Ofertas', 'em_pe');
  assert.equal(resposta.ok && resposta.situacao.estado, 'transmitindo');
  const arquivo = join(dirDados, 'encarte-no-visor.mp4');
  assert.deepEqual(readFileSync(arquivo), VIDEO);
  assert.equal(readFileSync(join(dirDados, 'encarte-no-visor.json'), 'utf8'), '{"orientacao":"em_pe"}');

  // One press after the other: the last one holds.
  await Promise.all([
    pedidos.parar(),
    pedidos.transmitir('visor-do-cabo', VIDEO, 'Ofertas', 'deitado'),
    pedidos.parar(),
  ]);
  assert.equal(existsSync(arquivo), false);
  assert.deepEqual(readdirSync(dirDados), []);
  assert.deepEqual(mostrados, [[arquivo, 'em_pe'], [null], [arquivo, 'deitado'], [null]]);
});

test('without any screen the shopkeeper reads why', async () => {
  const { pedidos } = montar({ aberto: false });
  assert.deepEqual(await pedidos.procurar(), { ok: false, motivo: 'sem rede' });
  for (const bytes of [Buffer.alloc(0), Buffer.alloc(MAXIMO_DO_VIDEO_DA_TV + 1)]) {
    const motivo = 'O vídeo não chegou, ou é grande demais.';
    assert.deepEqual(await pedidos.transmitir('dlna:1', bytes, '', 'em_pe'), { ok: false, motivo });
  }
});

test('Windows is asked only when the television never came for the video', async () => {
  Object.defineProperty(process, 'platform', { value: 'win32' });
  for (const [naoBuscou, resposta] of [
    [true, { ok: false, motivo: 'O Windows não deixa. A TV não veio.', podeLiberarNoWindows: true }],
    [false, { ok: false, motivo: 'A TV não veio.' }],
  ] as const) {
    const { pedidos } = montar({ falha: new FalhaDaTransmissao('A TV não veio.', naoBuscou) });
    assert.deepEqual(await pedidos.transmitir('dlna:1', VIDEO, '', 'em_pe'), resposta);
  }
});
