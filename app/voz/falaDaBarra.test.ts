/*
 * Drives the bar's speech with a fake voice that writes down what it is asked, first with the
 * program's voice chosen and then with the computer's.
 */
import { deepEqual } from 'node:assert/strict';
import { test } from 'node:test';
import type { SpeechChunk } from '../paginas/abas/contrato.ts';
import { criarFalaDaBarra, type EscolhaDaVoz } from './falaDaBarra.ts';

test('the AI speaks with the voice of its name, unless the shop wants the computer to: then none is loaded', async () => {
  let escolha: EscolhaDaVoz = { falaDaConversa: 'robo', vozDaIA: 'eve' };
  const feito: string[] = [];
  const sons: SpeechChunk[] = [];
  const pedaco = { indice: 0, taxa: 24_000, amostras: new Float32Array(4) };
  const fala = criarFalaDaBarra({
    boca: {
      // `push` returns the new length, so this warms up with true.
      aquecer: async (voz) => feito.push(`aquecer ${voz}`) > 0,
      async falarAoVivo(texto, voz, aoPedaco) {
        feito.push(`${voz}: ${texto}`);
        aoPedaco(pedaco);
        return true;
      },
      calar() {},
    },
    // Read anew at each use, so the reassignment below reaches the same object.
    lerEscolha: () => escolha,
    aoSom: (som) => sons.push(som),
  });
  fala.aquecer();
  deepEqual(await fala.falar('Pronto.', 7), { comBoca: true });
  deepEqual([feito, sons], [['aquecer eve', 'eve: Pronto.'], [{ fala: 7, ...pedaco }]]);

  escolha = { ...escolha, falaDaConversa: 'sistema' };
  fala.aquecer();
  deepEqual(await fala.falar('Pronto.', 8), { comBoca: false });
  // Still the two entries from before: the fake was not called again.
  deepEqual(feito.length, 2);
});
