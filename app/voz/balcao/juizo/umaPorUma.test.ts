/*
 * Checks how the products entering a sale are measured against the things a sentence named. One
 * reading is kept fixed while the actions vary, so differences in the measures come from the
 * products alone.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { criarPrateleira } from '../coisas/prateleira.ts';
import { desfechosDe } from '../desfechos.ts';
import { noBalcao } from '../lembrado.ts';
import { abrirUmaPorUma } from './umaPorUma.ts';

const prateleira = criarPrateleira()(
  ['CABO USB TIPO C', 'CABO LIGHTNING IPHONE', 'CAPA IPHONE', 'CERV BRAHMA 600ML', 'PORC TORRESMO'].map(
    (nome, i) => ({ id: `p${i}`, nome, preco: 10, estoque: 9, vendido_por_peso: false }),
  ),
);

test('what enters is held against what each thing was called, and against how many were named', () => {
  const balcao = noBalcao(prateleira, []);
  const [lido] = desfechosDe('um cabo tipo c e uma capa de iphone', balcao, null);
  assert.ok(lido);
  const medir = abrirUmaPorUma(balcao);
  // Takes positions on the shelf above: 0 is the USB cable, 1 the Lightning cable, 2 the case and
  // 4 the snack.
  const como = (...quais: number[]) =>
    medir({
      ...lido,
      ordem: {
        acoes: quais.flatMap((qual) => {
          const produto = prateleira.produtos[qual];
          return produto ? { tipo: 'colocar' as const, produto, quantidade: 1 } : [];
        }),
        falas: [],
        pergunta: null,
      },
    });
  const [certo, outro, mais] = [como(0, 2), como(0, 1), como(0, 2, 4)];
  assert.ok((certo.folgaPior ?? 0) > 2, 'both are what they were called');
  // `folgaPior` is the minimum over what enters, so one misplaced product turns it negative even
  // though the other fits.
  assert.ok((outro.folgaPior ?? 0) < 0, 'a cable in the place of the case');
  assert.equal(outro.semDono, 1);
  // Three products against two named things give 3 - 2 = 1.
  assert.deepEqual([certo.aMais, mais.aMais], [0, 1], 'nobody named a third thing');
});
