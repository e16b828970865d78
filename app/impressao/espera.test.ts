import assert from 'node:assert/strict';
import { test } from 'node:test';
import { criarAvisoDeEspera, type Espera, lerDestino } from './espera.ts';

for (const [caso, ditas, espera] of [
  ['out of paper, which is also an error', ['ESPERA 1 82 18 64'], { motivo: 'sem papel', primeira: true }],
  [
    'switched off, told by the printer alone',
    ['ESPERA 3 0 0 1088'],
    { motivo: 'desligada ou desconectada', primeira: false },
  ],
  ['open', ['ESPERA 1 2 4194306 64'], { motivo: 'com a tampa aberta', primeira: true }],
  ['paused', ['ESPERA 1 0 1 64'], { motivo: 'pausada no Windows', primeira: true }],
  ['asking for somebody', ['ESPERA 1 1024 0 64'], { motivo: 'com problema', primeira: true }],
  ['printing, as far as Windows knows', ['ESPERA 2 16 1024 64', 'ESPERA 2 16 1024 64'], undefined],
  ['done', ['ESPERA 1 16 1024 64', 'SAIU'], null],
] satisfies [string, string[], Espera | null | undefined][]) {
  test(`a printer that is ${caso}`, () =>
    assert.deepEqual(lerDestino(['OK Caixa', ...ditas], false), espera));
}

test('a printer that printed nothing all the while stands still; one that works off its queue does not', () => {
  const destino = (...lugares: number[]) =>
    lerDestino(
      lugares.map((lugar) => `ESPERA ${lugar} 16 1024 64`),
      true,
    );
  assert.deepEqual(destino(2, 2, 2), { motivo: 'parada', primeira: false });
  assert.equal(destino(5, 4, 2), null);
  assert.equal(destino(), null);
});

test('a stopped printer is told once for each stop, and again while it goes on', () => {
  let agora = 0;
  const avisos: string[] = [];
  const saber = criarAvisoDeEspera(
    (titulo, corpo) => avisos.push(`${titulo}: ${/“.*”/.exec(corpo)}`),
    () => agora,
  );
  const semPapel = (primeira: boolean) => ({ motivo: 'sem papel', primeira });
  const contar = (impressora: string, ...destinos: (Espera | null)[]) => {
    for (const destino of destinos) saber(impressora, destino);
    return avisos.splice(0);
  };
  const AVISO = 'Impressora sem papel: “Caixa”';

  assert.deepEqual(contar('Caixa', null), []);
  // The point of sale's own receipt may wait before the first one.
  assert.deepEqual(contar('Caixa', semPapel(false), semPapel(false), semPapel(false)), [AVISO]);
  assert.deepEqual(contar('Cozinha', semPapel(true)), ['Impressora sem papel: “Cozinha”']);
  assert.deepEqual(contar('Caixa', semPapel(false)), []);
  assert.deepEqual(contar('Caixa', null, semPapel(false)), [AVISO], 'a receipt came out in between');
  assert.deepEqual(contar('Caixa', semPapel(true)), [AVISO], 'all that waited came out in between');
  agora += 10 * 3_600_000;
  assert.deepEqual(contar('Caixa', semPapel(false), semPapel(false)), [AVISO], 'the next morning');
});
