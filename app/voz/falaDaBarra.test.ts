import { deepEqual, equal } from 'node:assert/strict';
import { test } from 'node:test';
import type { SpeechChunk } from '../paginas/abas/contrato.ts';
import { type Boca, criarFalaDaBarra } from './falaDaBarra.ts';

const PEDACO = { indice: 0, taxa: 24_000, amostras: new Float32Array(4) };

/** A voice that says one thing after the other, each until it is silenced or told that it is done. */
function montar({ quente = true, atendimentoFalaDaConversa = 'robo' } = {}) {
  const aquecidas: string[] = [];
  const falas: { texto: string; pedaco(): void; terminar(): void }[] = [];
  const sons: number[] = [];
  let calada = 0;
  const boca: Boca = {
    aquecida: () => quente,
    aquecer: async (voz) => aquecidas.push(voz) > 0,
    falarAoVivo(texto, _, aoPedaco) {
      const { promise, resolve } = Promise.withResolvers<boolean>();
      falas.push({ texto, pedaco: () => aoPedaco(PEDACO), terminar: () => resolve(true) });
      return promise;
    },
    calar: () => calada++,
  };
  const fala = criarFalaDaBarra({
    boca,
    lerConfig: () => ({ atendimentoFalaDaConversa }),
    lerVoz: () => 'eve',
    aoSom: (som: SpeechChunk) => sons.push(som.fala),
  });
  return { fala, falas, sons, aquecidas, calada: () => calada };
}

test('only the newest answer is heard, also when the voice still has older ones to say', async () => {
  const { fala, falas, sons, calada } = montar();
  const primeira = fala.falar('Coloquei 2 coxinhas.', 1);
  falas[0]?.pedaco();
  const antes = calada();
  const segunda = fala.falar('Tirei.', 2);
  equal(calada(), antes + 1, 'the first one is cut off');
  fala.falar('Abri o caixa.', 3);
  const naFila = calada();
  falas[1]?.pedaco();
  equal(calada(), naFila + 1, 'the second one, too, once its turn comes');
  falas[2]?.pedaco();
  deepEqual(sons, [1, 3]);
  fala.calar();
  falas[2]?.pedaco();
  deepEqual(sons, [1, 3]);
  for (const { terminar } of falas) terminar();
  deepEqual([await primeira, await segunda], [{ comBoca: true }, { comBoca: true }]);
});

test('a voice that is not ready keeps nobody waiting, and a shop that wants the other one loads none', async () => {
  const fria = montar({ quente: false });
  deepEqual(await fria.fala.falar('Pronto.', 1), { comBoca: false });
  deepEqual([fria.falas, fria.aquecidas], [[], ['eve']], 'it loads for the next answer');

  const doSistema = montar({ quente: false, atendimentoFalaDaConversa: 'sistema' });
  doSistema.fala.aquecer();
  deepEqual(await doSistema.fala.falar('Pronto.', 1), { comBoca: false });
  deepEqual(doSistema.aquecidas, []);
});
