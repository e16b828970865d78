/*
 * Checks, from sentence to first outcome, when a pack is chosen over the single piece.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva, emCurto } from '../../lojaDeProva.ts';
import { desfechosDe } from '../desfechos.ts';

it('sells what comes singly and in packs by the piece, unless a pack was asked for', () => {
  const nomes =
    'HEINEKEN LONG NECK 330ML, HEINEKEN LONG NECK COM 6, COCA 2L, COCA 2L FARDO COM 6, PILHA AA COM 2, PILHA AA COM 4, CAIXA DE PIZZA 35CM, CAIXA DE PIZZA 35CM COM 25';
  const { vendendo } = abrirLojaDeProva(...nomes.split(', ').map((nome) => [nome] as const));
  // An empty string means an outcome without actions, since no outcome at all would give undefined
  // and fail. Batteries come only in packs, and "caixa" begins the very name of the pizza box, so
  // neither is narrowed to one.
  for (const [dita, faz] of [
    ['duas heineken', '+2 HEINEKEN LONG NECK 330ML'],
    ['um pack de heineken', '+1 HEINEKEN LONG NECK COM 6'],
    ['dois fardos de coca e uma coca', '+2 COCA 2L FARDO COM 6 | +1 COCA 2L'],
    ['uma pilha', ''],
    ['duas caixas de pizza', ''],
  ] as const)
    assert.equal(desfechosDe(dita, vendendo(), null)[0]?.ordem.acoes.map(emCurto).join(' | '), faz, dita);
});
