/*
 * Runs whole sentences through semSoletrar, with one that must come back unchanged.
 */
import { equal } from 'node:assert/strict';
import { test } from 'node:test';
import { semSoletrar } from './soletradas.ts';

test('what is spelled out is written as registers write it, and words that sound like letters stay', () => {
  // “Tê gê ó” joins because “gê” is no word of its own; “cê vê esse” has no such letter, and “cê”
  // alone needs “tipo” before it.
  for (const [dita, escrita] of [
    ['dois cabos agá dê eme i', 'dois cabos hdmi'],
    ['fralda gê, três pacotes', 'fralda g, três pacotes'],
    ['dois pê éfes e um suco', 'dois pf e um suco'],
    ['uma camiseta eme e duas pê', 'uma camiseta m e duas p'],
    ['um tê gê ó', 'um tgo'],
    ['cabo tipo cê de dois metros', 'cabo tipo c de dois metros'],
    ['cê vê esse aí e dê um desconto', 'cê vê esse aí e dê um desconto'],
  ] as const)
    equal(semSoletrar(dita), escrita);
});
