/*
 * Checks the wording of the questions asked about an unclear product and the reading of the short
 * replies. The fixtures at the top feed two paths: a question with several options is answered by
 * number, and a guess with one option by a whole yes. The reader functions give null for anything
 * unclear, so the refused messages matter as much as the accepted ones. No state passes from one
 * test to the next.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { OrderDoubt } from '../tipos.ts';
import { aceiteDaOferta, CONFIRMA, escolhaDaDuvida, textoDaDuvida, textoDoQueNaoEntrou } from './duvidas.ts';

const LATA = { produto: '1', nome: 'Coca-Cola Lata 350ml', preco: 6 };
const GARRAFA = { produto: '2', nome: 'Coca-Cola 2 Litros', preco: 12 };
const QUAL_COCA: OrderDoubt = { termo: 'coca', quantidade: 2, palpite: false, opcoes: [LATA, GARRAFA] };
const PALPITE: OrderDoubt = { termo: 'coka', quantidade: 1, palpite: true, opcoes: [LATA] };

test('a doubt is asked with numbers, a guess with a yes', () => {
  assert.equal(
    textoDaDuvida(QUAL_COCA),
    'Qual *coca* você quer (2 unidades)?\n\n*1.* Coca-Cola Lata 350ml — R$ 6,00\n*2.* Coca-Cola 2 Litros — R$ 12,00\n\nResponda com o *número*.',
  );
  assert.equal(
    textoDaDuvida(PALPITE),
    '*coka* é a *Coca-Cola Lata 350ml* — R$ 6,00? Responda *sim* para colocar.',
  );
});

test('only a clear answer chooses', () => {
  for (const mensagem of ['2', 'o 2', '2, por favor.']) {
    assert.deepEqual(escolhaDaDuvida(mensagem, QUAL_COCA), { ...GARRAFA, quantidade: 2 }, mensagem);
  }
  // "0" and "3" fall outside the two options, and "sim" cannot tell which of two is meant. The
  // minus is looked for in the raw message, because normalising would turn "-1" into "1".
  for (const mensagem of ['0', '3', '-1', 'a lata', '1 e 2', 'sim', '']) {
    assert.equal(escolhaDaDuvida(mensagem, QUAL_COCA), null, mensagem);
  }
  for (const mensagem of ['sim', 'É isso, pode crer']) {
    assert.deepEqual(escolhaDaDuvida(mensagem, PALPITE), { ...LATA, quantidade: 1 }, mensagem);
  }
  // The yes must fill the whole message; the words left after "sim" make it something else.
  assert.equal(escolhaDaDuvida('sim, mas tira a coca', PALPITE), null);
  assert.ok(CONFIRMA.formam('ta certo pode fechar') && !CONFIRMA.formam('ta certo nao'));
});

test('the answer to an offer says which one and how many', () => {
  for (const [mensagem, quantas, indice, quantidade] of [
    ['Adicione no meu carrinho', 1, 0, 1],
    ['pode colocar, por favor', 1, 0, 1],
    ['manda 2', 1, 0, 2],
    ['quero duas', 1, 0, 2],
    ['o 4', 6, 3, 1],
    ['quero a 4', 6, 3, 1],
    ['2 do 4', 6, 3, 2],
    ['sim', 6, null, 1],
    ['quero um', 6, null, 1],
  ] as const) {
    // Just the length of the offer is read, so the same can repeated stands for several products.
    const aceite = aceiteDaOferta(mensagem, Array(quantas).fill(LATA));
    assert.deepEqual(aceite, { indice, quantidade }, `${mensagem} (${quantas})`);
  }
  // "21" is above the maximum for one item, while "350" of six offers points to place 349, out of
  // range. "Ok" may be mere thanks, so it adds nothing.
  for (const [mensagem, quantas] of [
    ['ok', 1],
    ['fechado', 1],
    ['21', 1],
    ['sim, e uma coca', 1],
    ['350', 6],
    ['21 do 2', 6],
    ['sim', 0],
  ] as const) {
    assert.equal(aceiteDaOferta(mensagem, Array(quantas).fill(LATA)), null, `${mensagem} (${quantas})`);
  }
});

test('what did not enter the order is told, each kind in its line', () => {
  const tudo = {
    esgotados: ['Guaraná Lata'],
    naoAchei: ['pizza', 'esfiha', 'pizza'],
    demais: ['coxinha'],
    comEscolha: ['Copão'],
    negados: ['tira a coca'],
  };
  // The repeated "pizza" is told once, and the lines keep a fixed order by kind.
  assert.deepEqual(textoDoQueNaoEntrou(tudo, { link: 'https://loja.example' }).split('\n'), [
    'Acabou: Guaraná Lata. 😕',
    'Não achei: pizza, esfiha. Pode escrever de outro jeito?',
    'Quantidade grande demais para anotar por aqui: coxinha.',
    'Copão tem escolhas a fazer (tamanho, sabor…) — monte aqui: https://loja.example',
    'Para tirar alguma coisa, escreva *limpar* e me mande o pedido de novo.',
  ]);
  assert.match(textoDoQueNaoEntrou({ comEscolha: ['Copão'] }), /— esse eu não consigo anotar por aqui 😕$/);
  assert.equal(textoDoQueNaoEntrou({}), '');
});
