/*
 * Checks how answers change sides when the shop's texts do, on three marked answers read from a
 * small sample. The draw is a constant, so that the fate of every sentence is known beforehand.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { variarOsTextos } from './outrosTextos.ts';
import { lerPares } from './pares.ts';

const { pares } = lerPares(
  `# loja Ótica Bom Foco
aceita: retirada, cartão
texto Prazo: Lente multifocal leva 12 dias úteis.
vende: Armação Metal = 159; Armação Titânio = 420
? multifocal fica pronta qdo
Ela leva 12 dias úteis. Quer encomendar?
Isso eu não sei, alguém da loja confirma os 12 dias úteis.
? tem armação de titânio?
Tem, por R$ 420,00, e «vem com estojo rígido».`,
  'otica.txt',
);
const variar = (sorte: number) =>
  variarOsTextos(pares, () => sorte).map(({ resposta, falsas, dados }) => ({
    dita: resposta,
    inventado: falsas.map(([de, ate]) => resposta.slice(de, ate)),
    textos: dados.textosDaLoja,
  }));

// A draw of 0 lies below the share that vanishes, so the only sentence goes. The answer that
// admits not knowing yields nothing, and the question after the first answer isn't marked.
it('what no text says any more is invented, and what one says now is true', () => {
  const textos = ['Armação Titânio\nVem com estojo rígido.'];
  assert.deepEqual(variar(0), [
    { dita: 'Ela leva 12 dias úteis. Quer encomendar?', inventado: ['Ela leva 12 dias úteis'], textos },
    { dita: 'Tem, por R$ 420,00, e vem com estojo rígido.', inventado: [], textos },
  ]);
});

it('an answer stays true as long as its text stands', () => {
  assert.deepEqual(
    variar(0.99).map(({ dita }) => dita),
    ['Tem, por R$ 420,00, e vem com estojo rígido.'],
  );
});
