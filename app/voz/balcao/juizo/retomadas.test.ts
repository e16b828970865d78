/*
 * Checks what a sentence withdraws by its own words. Each one is read by `desfechosDe`,
 * `retomadasEm` collects the withdrawn things and numbers from that reading, and `entramRetomadas`
 * counts products that enter in spite of it.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva } from '../../lojaDeProva.ts';
import { desfechosDe } from '../desfechos.ts';
import { mudancas } from '../naVenda/mudancas.ts';
import { entramRetomadas, retomadasEm } from './retomadas.ts';

const { vendendo, por } = abrirLojaDeProva(
  ['ESFIHA CARNE'],
  ['ESFIHA QUEIJO'],
  ['PAO DOCE'],
  ['SONHO CREME'],
  ['SABAO BARRA'],
);
const balcao = vendendo();

it('knows what a sentence itself takes back, and what comes in all the same', () => {
  // A null third column means no product is withdrawn: in "três sabões não cinco" only the 3 goes,
  // and the soap is still wanted, so its entering must count 0.
  for (const [dita, numeros, retomada, querida] of [
    ['uma esfiha de carne aliás de queijo', [1], 'ESFIHA CARNE', 'ESFIHA QUEIJO'],
    ['um pão doce e um sonho, esquece o sonho', [1], 'SONHO CREME', 'PAO DOCE'],
    ['três sabões não cinco', [3], null, 'SABAO BARRA'],
    ['um pão doce e dois sonhos, quer dizer, três sonhos', [2], null, 'SONHO CREME'],
    ['um pão doce e um sonho', [], null, 'PAO DOCE'],
  ] as const) {
    // Only the first outcome's reading is examined.
    const [provavel] = desfechosDe(dita, balcao, null);
    assert.ok(provavel);
    const retomadas = retomadasEm(provavel.leitura);
    const entra = (nome: string) => entramRetomadas(mudancas([por(1, nome)], balcao), retomadas);
    assert.deepEqual(retomadas.numeros, numeros, dita);
    assert.equal(entra(querida), 0, `${dita}: ${querida}`);
    if (retomada) assert.equal(entra(retomada), 1, `${dita}: ${retomada}`);
  }
});
