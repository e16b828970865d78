/*
 * Runs typical customer messages through the recognisers of product questions, bare names and
 * offers. A message is cut into sentences, loses its greeting and keeps only the words that name
 * something, so the expected terms have no accents or filler words. Each assertion carries the
 * customer's text, which tells the failing row of a table.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ehNomeSolto, ehPerguntaDeProduto, ehPerguntaDePromocao } from './reconhecer.ts';

test('questions are recognised however customers ask them', () => {
  // The first term is expected as `termo` too. `2 litros` becomes `2l`, and ` e ` parts `pão de
  // queijo e café` in two because each half names something.
  for (const [mensagem, ...termos] of [
    ['Tem palitinho gelada?', 'palitinho'],
    ['Bom dia! Vcs vendem skol?', 'skol'],
    ['boa noite tudo bem? tem amstel aí?', 'amstel'],
    ['queria saber se vocês tem gelo', 'gelo'],
    ['quanto tá a amstel 350?', 'amstel 350'],
    ['so passei pra saber quanto ta a coca de 2 litros', 'coca 2l'],
    ['por quanto sai o fardo de coca?', 'fardo coca'],
    ['qual o valor do palitinho', 'palitinho'],
    ['a heineken quanto tá?', 'heineken'],
    ['quantas cervejas vc tem?', 'cervejas'],
    ['quais marcas de seda vcs tem', 'seda'],
    ['tem pão de queijo e café?', 'pao queijo', 'cafe'],
    ['oi tem amstel? quanto tá?', 'amstel'],
  ] as const) {
    assert.deepEqual(ehPerguntaDeProduto(mensagem), { termo: termos[0], termos, explicita: true }, mensagem);
  }
});

test('what may be a question is told from what surely is one', () => {
  // `explicita` is false for a bare name with a question mark, and for `quando`, which may be a
  // slip for `quanto` or the real word.
  for (const [mensagem, ...termos] of [
    ['amstel?', 'amstel'],
    ['coca 2l?', 'coca 2l'],
    ['quando ta a bicicleta ergometrica', 'bicicleta ergometrica'],
    ['Te perguntar quando tá a coca 2 litros e um energético de 2 litros também', 'coca 2l', 'energetico 2l'],
  ] as const) {
    assert.deepEqual(ehPerguntaDeProduto(mensagem), { termo: termos[0], termos, explicita: false }, mensagem);
  }
});

test('questions for the shop, orders and talk are no questions about products', () => {
  // `amstel` lacks the question mark, `350?` has no letter, and `entrega` and `troco` concern the
  // shop itself.
  for (const mensagem of [
    'amstel',
    'oi, tudo bem?',
    'quanto tá?',
    '350?',
    'tem entrega?',
    'tem troco pra 50?',
    'que horas abre?',
    'quero falar com alguém',
    'Rua das Flores, 10',
    'vou querer amstel',
    'quando chega meu pedido',
    'qual o valor da entrega',
    '',
  ]) {
    assert.equal(ehPerguntaDeProduto(mensagem), null, mensagem);
  }
});

test('a message that is nothing but a name', () => {
  for (const [mensagem, termo] of [
    ['Seda', 'seda'],
    ['Quais seda', 'seda'],
    ['boa noite, amstel lata', 'amstel lata'],
  ] as const) {
    assert.equal(ehNomeSolto(mensagem)?.termo, termo, mensagem);
  }
  // `seda?` is a case for `ehPerguntaDeProduto`, and a word such as `quero` or `rua` rules out the
  // message whatever else it holds.
  for (const mensagem of [
    'valeu',
    'pix',
    'rua 10',
    'sim',
    'seda?',
    'quero um',
    'vou passar ai mais tarde',
    '',
  ]) {
    assert.equal(ehNomeSolto(mensagem), null, mensagem);
  }
});

test('asking for the offers is not asking for a product on offer', () => {
  for (const mensagem of [
    'tem promoção hoje?',
    'oi bom dia tem alguma oferta?',
    'o que ta em promocao?',
    'me manda as promoções',
    'ofertas de hoje',
  ]) {
    assert.ok(ehPerguntaDePromocao(mensagem), mensagem);
  }
  // After `tem`, an offer word counts only at the start or behind `alguma` and its like, so `coca
  // em promocao` asks for a product.
  for (const mensagem of ['tem coca em promocao?', 'tem amstel?', 'qual o preço do arroz', 'oi']) {
    assert.ok(!ehPerguntaDePromocao(mensagem), mensagem);
  }
});
