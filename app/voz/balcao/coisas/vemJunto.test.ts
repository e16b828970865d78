/*
 * Orders that name cups, spades or ice beside a good must have the good alone among their
 * outcomes.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva, emCurto } from '../../lojaDeProva.ts';
import { desfechosDe } from '../desfechos.ts';

it('may leave out what is only handed over with the rest', () => {
  // Two of these names hold a cup themselves, so "dois copos" could also be read as goods.
  const nomes = ['CERVEJA SKOL LATA', 'AGUA COPO 200ML', 'SORVETE COPINHO', 'DOSE RED LABEL'];
  const { vendendo } = abrirLojaDeProva(...nomes.map((nome) => [nome] as const));
  for (const [dita, faz] of [
    ['uma skol e dois copos', '+1 CERVEJA SKOL LATA'],
    ['dois copinhos de sorvete e duas pazinhas de madeira', '+2 SORVETE COPINHO'],
    ['um red label e duas pedras de gelo', '+1 DOSE RED LABEL'],
  ] as const) {
    // Only outcomes that neither speak nor ask count, in whatever place they stand.
    const feitos = desfechosDe(dita, vendendo(), null)
      .filter(({ ordem }) => ordem.falas.length === 0 && !ordem.pergunta)
      .map(({ ordem }) => ordem.acoes.map(emCurto).join(' | '));
    assert.ok(feitos.includes(faz), `${dita}: ${feitos.join('; ')}`);
  }
});
