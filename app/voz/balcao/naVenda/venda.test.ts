/*
 * Checks, on a sale of 500 leaflets, that a bare count in the hundreds changes the line, whether
 * it is set anew or added.
 */
import { deepEqual } from 'node:assert/strict';
import { it } from 'node:test';
import { SEM_NOME } from '../../../lingua/leitura.ts';
import { contagem } from '../../../produtos/lerPedido/mesa.ts';
import { abrirLojaDeProva } from '../../lojaDeProva.ts';
import { lerVenda } from './venda.ts';

it('counts hundreds where hundreds stand in the sale, and takes them for no size', () => {
  const { vendendo } = abrirLojaDeProva(['PANFLETO'], ['PAPEL A4 500FL'], ['ENVELOPE 1000UN']);
  const venda = vendendo([500, 'PANFLETO']);
  for (const [ato, normal, quantos, mais, entram] of [
    ['corrige', 'passou pra mil', 1000, false, 500],
    ['quer', 'mais quinhentos', 500, true, 500],
  ] as const) {
    const coisas = [{ ...SEM_NOME, conta: 'so many', quantia: contagem(quantos), mais }];
    const dito = { ato, dito: normal, normal, coisas, valores: [], certeza: 1 };
    const lida = lerVenda([dito], { ...venda, duvidas: [] });
    // Both ways end at 1000: the correction sets it, and the addition makes 500 + 500. Less the
    // 500 that were there, 500 come in.
    deepEqual(
      lida.entram.map(({ nome, quantidade }) => [nome, quantidade]),
      [['PANFLETO', entram]],
      normal,
    );
  }
});
