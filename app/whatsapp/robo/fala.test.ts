/*
 * Checks which voice the robot reports and uses, against a config held in memory and a fake ear
 * and mouth. `abrir` hands all of that to `abrirFalaDoRobo` and returns the live `estado` and the
 * log `feito`, so a test can see what was saved and what was prepared or spoken, in order. The
 * fakes write to the log before any await, so calls that nobody awaits show up in it at once.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { ProgramConfig } from '../../base/configuracao.ts';
import { abrirFalaDoRobo } from './fala.ts';

function abrir(guardada: ProgramConfig, comClientes?: boolean) {
  const estado = { config: guardada, escritas: 0 };
  const feito: string[] = [];
  const fala = abrirFalaDoRobo({
    config: {
      lerConfig: () => estado.config,
      gravarConfig(novos) {
        estado.escritas += 1;
        estado.config = { ...estado.config, ...novos };
        return estado.config;
      },
    },
    programa: {
      ouvido: {
        pronto: () => true,
        async preparar() {
          feito.push('ouvido');
          return true;
        },
        ouvir: async () => null,
      },
      boca: {
        vozes: [{ id: 'vera', nome: 'Vera', genero: 'feminina' }],
        amostras: 'https://armazem.exemplo.example/amostras',
        memoriaGB: 7.8,
        situacao: () => ({ estado: 'pronto' }),
        async preparar(voz) {
          feito.push(`voz ${voz}`);
          return true;
        },
        async falar(texto, voz) {
          feito.push(`${voz}: ${texto}`);
          return null;
        },
      },
    },
    ...(comClientes !== undefined && { comClientes }),
  });
  return { fala, estado, feito };
}

test('a voice from before gives way to the default once; silence and later choices stay', () => {
  // Without the marker, 'eve' is replaced by the default, while '' stays as the choice of silence.
  // With the marker set, 'eve' counts as a later choice and is kept.
  for (const [guardada, voz] of [
    [{ atendimentoVoz: 'eve' }, 'rafael'],
    [{ atendimentoVoz: '' }, ''],
    [{}, 'rafael'],
    [{ atendimentoVoz: 'eve', atendimentoVozNoRafael: true }, 'eve'],
  ] as const) {
    const { fala, estado } = abrir(guardada);
    assert.equal(fala.ajustes.mostrar().voz, voz);
    const { escritas } = estado;
    assert.equal(fala.ajustes.mostrar().voz, voz);
    // The first reading may save the marker; the second finds it and must not write again.
    assert.equal(estado.escritas, escritas);
  }
});

test('the robot writes to customers, and the shop sees no voices to choose from', () => {
  const { fala, feito } = abrir({});
  fala.preparar();
  // 'vera' exists in the program, yet the list is empty and `preparar` returns before it touches
  // ear or mouth.
  assert.deepEqual([fala.doRobo, fala.ajustes.mostrar().vozes, feito], [undefined, [], []]);
});

test('once it speaks, it has the voice that the shop chose, of those that exist', async () => {
  const { fala, feito } = abrir({ atendimentoVoz: 'vera', atendimentoVozNoRafael: true }, true);
  assert.equal(fala.ajustes.mostrar().vozes.length, 1);
  fala.preparar();
  await fala.doRobo?.boca.falar('Oi!');
  assert.deepEqual(feito, ['ouvido', 'voz vera', 'vera: Oi!']);
  const { mudancas } = fala.ajustes;
  // An unknown name or a number gives no change at all, so the stored voice survives bad input.
  assert.deepEqual(
    ['vera', '', 'outra', 7].map((voz) => mudancas({ voz })),
    [{ atendimentoVoz: 'vera' }, { atendimentoVoz: '' }, {}, {}],
  );
});
