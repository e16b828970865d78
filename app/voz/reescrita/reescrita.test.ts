/*
 * Checks the way of an AI answer from raw text to a usable phrase: taking the command out,
 * comparing it with what was heard, and falling back to null. The AI is replaced by small
 * functions that answer or reject at once, so no network is needed.
 */
import { equal } from 'node:assert/strict';
import { test } from 'node:test';
import { lerBalcao } from '../../lingua/lerBalcao.ts';
import { abrirPalavrasDaLoja } from '../../lingua/marcador/palavrasDaLoja.ts';
import { type CabecaDaVoz, foiOuvido, reescrever } from './entender.ts';
import { mensagensDaVoz, reescritaDaIA } from './instrucao.ts';

// A beginning counts only as whole words, so "temos guaraná" is not taken for "tem". Hyphens pass,
// because the pattern looks at the simplified text while the answer is returned as written.
test('only a known command is taken from what the AI writes', () => {
  for (const [cru, comando] of [
    ['\n "Coloca 2 skol." \n porque ele pediu', 'Coloca 2 skol'],
    ['bota duas skol -> coloca 2 skol.', 'coloca 2 skol'],
    ['fecha-o-caixa', 'fecha-o-caixa'],
    ['nada', null],
    ['Claro! Vou colocar 2 skol.', null],
    ['temos guaraná', null],
    [`coloca ${'skol '.repeat(30)}`, null],
    ['', null],
    [null, null],
  ] as const) {
    equal(reescritaDaIA(cru), comando, String(cru));
  }
  equal(mensagensDaVoz('a'.repeat(400))[1].content.length, 300);
});

// "Duas" allows a 2 but not a 20. In "uma cerveja" the number is fine and "heineken" fails, as
// nobody named it, whereas "rainequem" sounds near enough to count.
test('what the AI says instead counts only where every name and number of it was heard', () => {
  const loja = abrirPalavrasDaLoja(['HEINEKEN LONG NECK 330ML', 'SKOL LATA 350ML', 'VINHO TINTO SECO']);
  for (const [frase, reescrita, ouvido] of [
    ['os meninos da obra tão com sede, duas skol', 'coloca 2 skol', true],
    ['coloca três rainequem', 'coloca 3 heineken', true],
    ['o moço vai levar duas skol', 'coloca 20 skol', false],
    ['o rapaz quer uma cerveja', 'coloca 1 heineken', false],
    ['abre o caixa com cem reais', 'abre o caixa com 500', false],
  ] as const) {
    const [lida] = lerBalcao(reescrita, '', loja);
    // foiOuvido is true for an empty list, so the rows that expect false also show that the
    // command was read into something.
    equal(foiOuvido(lida?.atos ?? [], frase), ouvido, `${frase} -> ${reescrita}`);
  }
});

test('without a key, or when the AI fails, the phrase stays as it was heard', async () => {
  const cabeca = (comandar: CabecaDaVoz['comandar'], estado = 'pronto' as const): CabecaDaVoz => ({
    estado: () => estado,
    comandar,
  });
  equal(
    await reescrever(
      'arruma um vinho',
      cabeca(async () => 'coloca 1 vinho'),
    ),
    'coloca 1 vinho',
  );
  // A rewriting equal to the phrase once both are simplified brings nothing new, and gives null.
  equal(
    await reescrever(
      'coloca 1 vinho',
      cabeca(async () => 'coloca 1 vinho'),
    ),
    null,
  );
  // The rejection must not reach the caller: reescrever catches it and treats it as no answer.
  equal(
    await reescrever(
      'arruma um vinho',
      cabeca(() => Promise.reject(new Error('rede'))),
    ),
    null,
  );
  equal(await reescrever('arruma um vinho', undefined), null);
});
