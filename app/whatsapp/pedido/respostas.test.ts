/*
 * Pins the rules for replies that a shop words itself, from the typed text to the message sent.
 * `validarResposta` is the gate: saving, loading and replying all go through it, so a text refused
 * on the screen is also ignored if it is found in storage. `preencher` then puts values into an
 * accepted text, and the preview does the same with example values. The last test turns the rules
 * on the built-in table, so a new entry there is checked without a new case.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import {
  type ChaveDaResposta,
  juntarRespostas,
  limparRespostas,
  MARCADORES,
  modeloDaResposta,
  montarResposta,
  preencher,
  previaDaResposta,
  RESPOSTAS,
  validarResposta,
} from './respostas.ts';

/**
 * The two placeholders that `produto_tem` demands, so that a case built on it fails for what it
 * adds and not for a missing one.
 */
const PRODUTO = '{produtos} {como_pedir}';

test('the shop may reword a reply, and what would mislead a customer is refused with its reason', () => {
  // The first broken rule gives the reason, so the order of the checks shows. The text of about a
  // million characters holds an unknown `{x}` but is refused for its length, before anything
  // searches it for placeholders. `{preço}` and `{}` must be caught too, or they would go out as
  // typed.
  for (const [chave, texto, motivo] of [
    ['produto_tem', 'Oi! {produtos}', /^Falta o \{como_pedir\} — é como pedir: /],
    ['cardapio', 'Veja no balcão', /^Falta o \{pratos\}/],
    [
      'produto_tem',
      `${PRODUTO} {preço}`,
      /^\{preço\} não é um marcador desta resposta.*\{loja\}, \{cliente\}\.$/,
    ],
    ['produto_tem', `${PRODUTO} {}`, /^\{\} não é/],
    ['pedido_falhou', 'Olha: {pratos}', /^\{pratos\} não é/],
    ['produto_tem', `${PRODUTO} {produtos}`, /^O \{produtos\} aparece mais de uma vez/],
    ['audio', 'a'.repeat(601), /^Passou do tamanho: são 601 letras, e o máximo é 600\.$/],
    ['audio', '{x} e mais nada aqui '.repeat(50_000), /^Passou do tamanho/],
    ['audio', 5, /^O texto tem de ser texto\.$/],
    ['audio', ['oi'], /^O texto tem de ser texto\.$/],
    ['apagar_tudo', 'oi', /^Essa resposta não existe\.$/],
    ['__proto__', 'oi', /^Essa resposta não existe\.$/],
    ...['R$ 5,00', 'R$5', '4,50', '4.50', '3 reais', '10%'].map(
      (preco) => ['audio', `Custa ${preco}`, /^Tem valor em dinheiro/] as const,
    ),
  ] as const) {
    const validada = validarResposta(chave, texto);
    assert.match(
      validada.ok ? 'accepted' : validada.motivo,
      motivo,
      `${chave}: ${String(texto).slice(0, 40)}`,
    );
  }
  // Accepted texts come back normalised: names in lower case, plain line breaks, no blanks around.
  // "1, 4, 10" is not taken for money because a blank follows the comma, `{cliente}` may repeat
  // because it is no list, and 600 letters is still allowed.
  for (const [chave, texto, guardado] of [
    ['produto_tem', ' { Produtos }\r\n{COMO_PEDIR} ', '{produtos}\n{como_pedir}'],
    [
      'cardapio',
      '{pratos}\nMande *1, 4, 10* ou *2x4* até o dia 21',
      '{pratos}\nMande *1, 4, 10* ou *2x4* até o dia 21',
    ],
    ['pedido_falhou', '{cliente}, {cliente}!', '{cliente}, {cliente}!'],
    ['audio', 'a'.repeat(600), 'a'.repeat(600)],
    // All of these mean "in the robot's own words".
    ['audio', ' \n\n', ''],
    ['audio', null, ''],
    ['audio', undefined, ''],
    ['pedido_feito', ' Pronto! ✅ Seu pedido entrou.\r\n', ''],
  ] as const) {
    assert.deepEqual(validarResposta(chave, texto), { ok: true, texto: guardado });
  }
});

test('texts saved by a screen replace the old ones; a refused text leaves the old one in force', () => {
  // Four fates in one call: the refused `produto_tem` keeps its old text, the empty
  // `pedido_falhou` is removed, `audio` is added and the unknown `x` is skipped. The old
  // `audio_longo` has a price in it and is dropped without being reported, since `recusadas`
  // covers the new texts alone.
  const atuais = { produto_tem: PRODUTO, pedido_falhou: 'Deu ruim', audio_longo: 'Custa 4,50' };
  const novas = { produto_tem: `${PRODUTO} R$ 5,00`, pedido_falhou: '', audio: 'Não ouço', x: 'y' };
  const { respostas, recusadas } = juntarRespostas(atuais, novas);
  assert.deepEqual(respostas, { produto_tem: PRODUTO, audio: 'Não ouço' });
  assert.deepEqual(
    recusadas.map(({ chave, titulo }) => [chave, titulo]),
    [['produto_tem', 'Tem o produto (o preço)']],
  );
  for (const estragado of [null, undefined, 'oi', 5, [], ['oi'], { produto_tem: null }]) {
    assert.deepEqual(limparRespostas(estragado), { respostas: {}, recusadas: [] });
  }
});

test('a stored text that breaks the rules never reaches a customer', () => {
  // A missing mandatory placeholder, 700 letters and a number; `audio_longo` has no text at all.
  const daLoja = {
    produto_tem: 'Tem sim!',
    pedido_falhou: 'a'.repeat(700),
    audio: 3,
    nao_achei: '{cliente}',
  };
  for (const chave of ['produto_tem', 'pedido_falhou', 'audio', 'audio_longo'] as const) {
    assert.equal(modeloDaResposta(chave, daLoja), null);
  }
  assert.equal(montarResposta('nao_achei', daLoja, { cliente: 'Ana' }), 'Ana');
  // Without a name nothing remains of the text, and null keeps an empty message from going out.
  assert.equal(montarResposta('nao_achei', daLoja, {}), null);
});

test('placeholders take their values, and an empty one leaves no stray comma, dash or hole', () => {
  // In "Olá, {cliente}, tudo bem?" the comma before the name goes and the one after it stays; in
  // "{cliente}, chegou!" nothing precedes the name, so the following comma goes. The value "{link}
  // $1 $&" must come out untouched, which a second pass or a replacement string would spoil.
  for (const [modelo, valores, texto] of [
    ['Oi {cliente}!', { cliente: 'Maria' }, 'Oi Maria!'],
    ['Oi {cliente}!', {}, 'Oi!'],
    ['Tem sim, {cliente}! 🙂', { cliente: '' }, 'Tem sim! 🙂'],
    ['Olá, {cliente}, tudo bem?', {}, 'Olá, tudo bem?'],
    ['{cliente}, chegou!', { cliente: null }, 'chegou!'],
    ['*Cardápio de hoje — {loja}*', {}, '*Cardápio de hoje*'],
    ['Oi\n\n{produtos}\n\nTchau  \r\nAté', {}, 'Oi\n\nTchau\nAté'],
    [
      'Não achei {termo}. Veja: {link}',
      { termo: '{link} $1 $&', link: 'x' },
      'Não achei {link} $1 $&. Veja: x',
    ],
    ['{isso} fica', {}, '{isso} fica'],
  ] as const) {
    assert.equal(preencher(modelo, valores), texto);
  }
});

test('the preview shows the whole reply, with what the robot adds', () => {
  const semMexer = previaDaResposta('nao_achei', '');
  assert.match(semMexer, /\*palitinho\*.*\n\n.*responda \*atendente\*.*\n\nEnquanto isso, dá uma olhada/s);
  // Two pieces mean that the link stands there exactly once: the robot's own line with the link is
  // left out when the text already uses it.
  assert.equal(previaDaResposta('nao_achei', 'Veja { LINK }').split(MARCADORES.link.exemplo).length, 2);
  assert.match(previaDaResposta('nao_entendi', 'Oi?'), /^Oi\? Se preferir, responda \*atendente\*/);
  assert.match(
    previaDaResposta('pedido_feito', 'Recebido, {cliente}! 🛵'),
    /^Recebido, Maria! 🛵\n\nPedido \*0023\*/,
  );
  assert.equal(previaDaResposta('constructor', 'oi'), '');
});

test('every reply can be reworded at once, and the built-in words keep to the rules of their own', () => {
  // The shortest useful text for each reply: a word and its mandatory placeholders.
  const todas = Object.fromEntries(
    RESPOSTAS.map(({ chave, obrigatorios }) => [
      chave,
      `Nós: ${obrigatorios.map((m) => `{${m}}`).join(' ')}`,
    ]),
  );
  const { respostas, recusadas } = limparRespostas(todas);
  assert.deepEqual([Object.keys(respostas).length, recusadas], [RESPOSTAS.length, []]);
  for (const { chave, padrao } of RESPOSTAS) {
    assert.deepEqual(validarResposta(chave satisfies ChaveDaResposta, `${padrao} `), { ok: true, texto: '' });
    // The added full stop makes the text differ from the built-in one, so it passes through all
    // the checks instead of returning early. A built-in text with a price or an undeclared
    // placeholder would fail here.
    assert.equal(validarResposta(chave, `${padrao}.`).ok, true, chave);
  }
});
