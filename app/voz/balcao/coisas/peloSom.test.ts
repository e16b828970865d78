/*
 * Feeds misheard sentences to a small shop, first to peloSom alone, which must put back the names
 * that were meant, and then through desfechosDe, where the reading by sound has to stand beside
 * the one by letters.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abrirLojaDeProva } from '../../lojaDeProva.ts';
import { desfechosDe } from '../desfechos.ts';
import { peloSom } from './peloSom.ts';

const { vendendo } = abrirLojaDeProva(
  ['CERV HEINEKEN LN 330ML'],
  ['REFRIG SCHWEPPES LT'],
  ['ESPONJA ACO BOMBRIL'],
  ['NEOSORO AD 30ML'],
  ['SORO FISIOLOGICO'],
  ['FITA SILVER TAPE'],
  ['PARAF PHILIPS 4X40'],
  ['IMPRESSAO PRETA BRANCA'],
  ['DESENHO INFANTIL'],
  ['PINCEL ATLAS'],
);

it('hears the names that stand behind everyday words', () => {
  // Just the words that sound like a name are replaced, so accents, commas and numbers around them
  // must survive. "Debito" and "pix" are found though no good here is called so, since ways to pay
  // are known in every shop. Where null is expected, no name may be put in.
  for (const [dita, soa] of [
    ['quatro rei neken', 'quatro heineken'],
    ['me vê duas raine quem, por favor', 'me vê duas heineken, por favor'],
    ['um cheveps e um bom brio', 'um schweppes e um bombril'],
    ['uma fita silva teipe', 'uma fita silver tape'],
    ['vinte parafusos felipe', 'vinte parafusos philips'],
    // The register only shortens it.
    ['dez para fuso', 'dez parafuso'],
    // Though a part of it is sold as well.
    ['um neo soro', 'um neosoro'],
    ['dois pincéis a tlas', 'dois pincéis atlas'],
    ['passa no de bito', 'passa no debito'],
    ['vai pagar no piques', 'vai pagar no pix'],
    // What the shop has by its letters was not misheard, and what only comes near to a name is none.
    ['um soro e duas fitas', null],
    ['dez cópias em preto e branco', null],
    ['a lista da escola desse ano tá enorme', null],
  ] as const)
    assert.equal(peloSom(dita, vendendo().prateleira.aVenda), soa, dita);
});

it('thinks of what was written as well as of what it sounds like', () => {
  const desfechos = desfechosDe('vinte parafusos e um neo soro', vendendo(), null);
  // Pairs the goods of each outcome, in order, with whether it came by sound.
  const entram = desfechos.map(({ ordem: { acoes }, peloSom }) => [
    acoes.map((acao) => (acao.tipo === 'colocar' ? acao.produto.nome : acao.tipo)).join('; '),
    peloSom !== undefined,
  ]);
  // "Neo soro" joined is NEOSORO; the order of the outcomes does not matter, only that this one is
  // marked as heard.
  assert.ok(
    entram.some(([nomes, soa]) => soa && nomes === 'PARAF PHILIPS 4X40; NEOSORO AD 30ML'),
    `${entram}`,
  );
  assert.ok(
    entram.some(([nomes, soa]) => !soa && nomes === 'PARAF PHILIPS 4X40; SORO FISIOLOGICO'),
    `${entram}`,
  );
});
