/*
 * Checks what a spoken sentence may do to a sale at once and what has to wait for a yes. Each test
 * sets up a counter with `noBalcao`, from a shelf and the lines already sold, and gives sentences
 * to `entender`. Its answer holds `acoes`, done right away, and `pergunta`, still to be answered;
 * the third argument is the question left open before, or null. The tables pair each sentence with
 * its expected result, and the sentence serves as message when one fails.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { criarPrateleira } from './balcao/coisas/prateleira.ts';
import { entender } from './balcao/entender.ts';
import { NADA_DITO, noBalcao } from './balcao/lembrado.ts';
import { catalogoDoCaixa } from './catalogoDoCaixa.ts';

/**
 * The two sold by weight are written out, because catalogoDoCaixa makes only goods sold by the
 * piece. Its ids begin at 101, so PRATO FEITO is 102.
 */
const prateleira = criarPrateleira()([
  ...catalogoDoCaixa(
    ['COCA LATA', 6],
    ['PRATO FEITO', 20],
    ['MESA PLASTICA', 90],
    ['SKOL LATA', 4],
    ['AGUA COPO', 2],
    ['VINHO JARRA', 30],
    ['VINHO TACA', 9],
  ),
  { id: 'picanha', nome: 'PICANHA KG', preco: 79, estoque: 30, vendido_por_peso: true },
  { id: 'limao', nome: 'LIMAO TAITI KG', preco: 6, estoque: 30, vendido_por_peso: true },
]);
const prato = prateleira.produtos.find(({ nome }) => nome === 'PRATO FEITO');
// Also narrows the type: without it `prato` could be undefined in every test below.
assert.ok(prato);

it('puts nothing into the sale by itself that was a price, a sum or for each of several', () => {
  for (const [dita, pratos] of [
    ['cinquenta reais de picanha', 0],
    ['doze reais de limão', 0],
    ['um e cinquenta o limão', 0],
    ['coca seis, prato feito vinte', 0],
    ['meia picanha', 0],
    ['uma coca e dois copos', 0],
    ['duas caixinhas de skol', 0],
    ['e a coca', 0],
    ['uma jarra de vinho e quatro taças', 0],
    ['uma coca pra cada', 2],
  ] as const) {
    // The number plays two parts: how many plates are already in the sale, and the only quantity
    // that may be put in. Two plates and "uma coca pra cada" allow two cokes; with 0, no quantity
    // fits.
    const linhas = pratos > 0 ? [{ ...prato, quantidade: pratos }] : [];
    const { acoes } = entender(dita, noBalcao(prateleira, linhas), null);
    // The empty list drops acts of other kinds, so only quantities put in are compared.
    const entram = acoes.flatMap((acao) => (acao.tipo === 'colocar' ? acao.quantidade : []));
    assert.ok(
      entram.every((quantos) => quantos === pratos),
      `${dita}: ${entram}`,
    );
  }
});

it('takes nothing out for whoever asks for a moment, and asks whoever says no', () => {
  // As if two plates had just gone in where there were none, which gives a bare "não" or "só um"
  // something to refer to.
  const lembrado = { ...NADA_DITO, mudou: [{ ...prato, tinha: 0, muda: 2 }], ficaram: [prato.id] };
  const balcao = noBalcao(prateleira, [{ ...prato, quantidade: 2 }], lembrado);
  for (const [dita, faz] of [
    ['só um segundo', 0],
    ['não', 1],
    ['opa', 0],
    ['só um', 1],
  ] as const) {
    const { acoes, pergunta } = entender(dita, balcao, null);
    // An act and a question weigh the same: 0 means that the sentence is let pass, 1 that it led
    // to one act or to a question.
    assert.equal(acoes.length + Number(pergunta !== null), faz, dita);
  }
});

it('lets nobody pay for what the next customer wants', () => {
  const balcao = noBalcao(prateleira, [{ ...prato, quantidade: 1 }]);
  for (const [dita, entram] of [
    ['fecha no pix e o próximo quer uma coca', 0],
    ['mais uma coca, fecha no pix e chama o próximo', 1],
  ] as const) {
    const { acoes, pergunta } = entender(dita, balcao, null);
    // Acts that wait behind a "certo" question count too, or a coke meant for the next customer
    // could slip in with the yes.
    const todas = [...acoes, ...(pergunta?.tipo === 'certo' ? pergunta.acoes : [])];
    assert.equal(todas.filter(({ tipo }) => tipo === 'colocar').length, entram, dita);
  }
});

it('empties a sale only after a yes, unless its only line is named', () => {
  // One line of two plates: taking it out empties the sale just as cancelling does, but its name
  // was said, so no yes is needed.
  const balcao = noBalcao(prateleira, [{ ...prato, quantidade: 2 }]);
  for (const [dita, faz] of [
    ['cancela a venda', 0],
    ['tira o prato feito', 1],
  ] as const)
    assert.equal(entender(dita, balcao, null).acoes.length, faz, dita);
});

it('does what it has asked about after a plain yes, or the same order once more, and asks no second time', () => {
  const balcao = noBalcao(prateleira, [{ ...prato, quantidade: 2 }]);
  // The open question is made by a real sentence and then handed to each row anew, so no answer
  // affects the next.
  const { pergunta } = entender('tira tudo', balcao, null);
  for (const [dita, faz] of [
    ['sim', 1],
    ['isso mesmo', 1],
    ['pode tirar', 1],
    ['tira tudo', 1],
    ['pode colocar', 0],
    ['é o marido dela', 0],
    ['não', 0],
  ] as const)
    assert.equal(entender(dita, balcao, pergunta).acoes.length, faz, dita);
  // With no question open, "pode" has nothing to agree to and must not raise one of its own.
  assert.equal(entender('pode', balcao, null).pergunta, null, 'nothing was asked');
});

it('chooses none of two that differ in their size alone', () => {
  // The two bags of charcoal differ only in weight, while the salt stands alone and needs no size
  // to be found.
  const carvoes = criarPrateleira()(
    catalogoDoCaixa(['CARVAO 3KG', 18], ['CARVAO 5KG', 27], ['SAL GROSSO 1KG', 4]),
  );
  for (const [dita, entram] of [
    ['um carvão', ''],
    ['um carvão de cinco', 'CARVAO 5KG'],
    ['um sal grosso', 'SAL GROSSO 1KG'],
  ] as const) {
    const { acoes } = entender(dita, noBalcao(carvoes, []), null);
    // Any act other than putting in shows up by its type, so an unexpected one fails the
    // comparison as well. An empty text means no act at all.
    assert.equal(
      acoes.map((acao) => (acao.tipo === 'colocar' ? acao.produto.nome : acao.tipo)).join(),
      entram,
      dita,
    );
  }
});

it('sells no single can among boxes, and lets no felt come in the place of a zip', () => {
  // No prices are given, so each product gets the helper's 5: names alone have to tell them apart.
  const loja = criarPrateleira()(
    catalogoDoCaixa(
      ...(['SKOL LATA CX12', 'BRAHMA LATA CX12', 'ORIGINAL LATA CX12', 'ORIGINAL LATA UN'] as const).map(
        (nome) => [nome] as const,
      ),
      ...(['ZIPER 15CM', 'ZIPER 50CM', 'FELTRO 50X70'] as const).map((nome) => [nome] as const),
    ),
  );
  const ziper = loja.produtos.find(({ nome }) => nome === 'ZIPER 15CM');
  assert.ok(ziper);
  for (const [dita, nunca] of [
    ['uma caixa de skol, uma de brahma e uma de original', 'ORIGINAL LATA UN'],
    ['troca o zíper de quinze por um de cinquenta', 'FELTRO 50X70'],
  ] as const) {
    const { acoes } = entender(dita, noBalcao(loja, [{ ...ziper, quantidade: 1 }]), null);
    // Searching the acts as JSON finds the forbidden name wherever it stands, in something put in
    // or in a swap, without knowing the shape of each act.
    assert.ok(!JSON.stringify(acoes).includes(nunca), dita);
  }
});

it('sells no half a chicken to whoever wants one and a half', () => {
  const frangos = criarPrateleira()(
    catalogoDoCaixa(['FRANGO ASSADO INTEIRO', 45], ['FRANGO ASSADO MEIO', 24], ['COCA 2L', 12]),
  );
  const { acoes } = entender('uma coca e um frango e meio', noBalcao(frangos, []), null);
  // Neither chicken may go in by itself, the whole one included; the coke may, but the test does
  // not demand it.
  assert.ok(acoes.every((acao) => acao.tipo !== 'colocar' || acao.produto.nome === 'COCA 2L'));
});
