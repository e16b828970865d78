import assert from 'node:assert/strict';
import { test } from 'node:test';
import { criarAvisoDeEspera, type Espera, lerEspera } from './espera.ts';

for (const [caso, dito, espera] of [
  ['out of paper, which is also an error', 'ESPERA 1 82 18 64', { motivo: 'sem papel', primeira: true }],
  [
    'switched off, told by the printer alone',
    'ESPERA 3 0 0 1088\r\n',
    { motivo: 'desligada ou desconectada', primeira: false },
  ],
  ['open', 'ESPERA 1 2 4194306 64', { motivo: 'com a tampa aberta', primeira: true }],
  ['paused', 'ESPERA 1 0 1 64', { motivo: 'pausada no Windows', primeira: true }],
  ['asking for somebody', 'ESPERA 1 1024 0 64', { motivo: 'com problema', primeira: true }],
  ['only slow, or strange', 'ESPERA 2 16 -2147482624 64', { motivo: '', primeira: false }],
  ['done', '', null],
  ['silent after an error', 'Exception has been thrown by the target of an invocation.', null],
] satisfies [string, string, Espera | null][]) {
  test(`a printer that is ${caso}`, () => assert.deepEqual(lerEspera(dito), espera));
}

test('a stopped printer is told once for each stop', () => {
  const avisos: string[] = [];
  const saber = criarAvisoDeEspera((titulo, corpo) => avisos.push(`${titulo}: ${/“.*”/.exec(corpo)}`));
  const semPapel = (primeira: boolean) => ({ motivo: 'sem papel', primeira });
  const contar = (impressora: string, ...destinos: (Espera | null)[]) => {
    for (const destino of destinos) saber(impressora, destino);
    return avisos.splice(0);
  };
  const AVISO = 'Impressora sem papel: “Caixa”';

  assert.deepEqual(contar('Caixa', null, { motivo: '', primeira: true }), []);
  // The point of sale's own receipt may wait before the first one.
  assert.deepEqual(contar('Caixa', semPapel(false), semPapel(false), semPapel(false)), [AVISO]);
  assert.deepEqual(contar('Cozinha', semPapel(true)), ['Impressora sem papel: “Cozinha”']);
  assert.deepEqual(contar('Caixa', { motivo: '', primeira: false }, semPapel(false)), []);
  assert.deepEqual(contar('Caixa', null, semPapel(false)), [AVISO], 'a receipt came out in between');
  assert.deepEqual(contar('Caixa', semPapel(true)), [AVISO], 'all that waited came out in between');
});
