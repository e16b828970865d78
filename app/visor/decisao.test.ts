/*
 * Pins down three steps on the way to the customer's screen: telling what kind of scene the till
 * sent, deciding what is shown in its place, and reading the shopkeeper's choices. The scenes
 * below serve as both input and expected result, so a case passes only when the decision yields
 * equal contents. Time is passed in as plain values, so no case waits for a timer.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { DisplayScene } from '../paginas/visor/contrato.ts';
import { ehContaLancada, tipoDaCena } from './cenas.ts';
import { decidirACena, type Momento } from './decisao.ts';
import { juntarAsOpcoes, opcoesDe, segundosValidos } from './opcoes.ts';

const cena = (acao: string, ...pedacos: string[]): DisplayScene => ({ acao, pedacos });
const carrinho = cena('carrinho', '{"itens":[{"n":"Café"}],"acima":2,"qtd":"3 itens","total":"R$ 9,00"}');
/**
 * The filtered cart is compared as JSON text, so key order and spacing here must match what
 * JSON.stringify writes. Overwritten keys keep their place from the cart above.
 */
const soOTotal = cena('carrinho', '{"itens":[],"acima":0,"qtd":"","total":"R$ 9,00"}');
const pix = cena('pix', 'qr', 'R$ 9,00');
const cobranca = cena('descanso', 'qr', 'R$ 9,00', 'cobranca');
const troco = cena('mensagem', 'Troco R$ 1,00', '');
const obrigado = cena('mensagem', 'OBRIGADO, volte sempre', '');
const lancada = cena('fiado', '{"nome":"Ana","deve":"R$ 9,00"}');
/**
 * The presence of `compra` keeps this tab open, even though its value is empty.
 */
const emAberto = cena('fiado', '{"nome":"Ana","deve":"R$ 9,00","compra":""}');
const capa = cena('descanso', 'capa', 'Loja');
const vazia = cena('descanso', '', '');
const aviso = cena('mensagem', 'Trocou a bobina', '');

test('the moments of a sale are told apart by what the till writes', () => {
  for (const [qual, tipo] of [
    [cobranca, 'pix'],
    [capa, 'descanso'],
    [troco, 'troco'],
    [aviso, 'outro'],
    [obrigado, 'agradecimento'],
    [cena('mensagem', ' Pagamento recebido!', ''), 'pagamento'],
    [cena('mensagem', 'Lançado na conta', ''), 'fiado'],
    [cena('mensagem', '', 'Seja bem-vindo'), 'boasvindas'],
    [cena('dança'), 'outro'],
  ] as const)
    assert.equal(tipoDaCena(qual), tipo);
  // A tab whose JSON cannot be read, like 'x', does not count as posted, so its time never runs
  // out.
  assert.deepEqual([lancada, emAberto, cena('fiado', 'x'), carrinho].map(ehContaLancada), [
    true,
    false,
    false,
    false,
  ]);
});

/**
 * The end is exclusive: at 900 the thanks still show, at 1000 they are over. Cases without `agora`
 * run at 0, well within that time.
 */
const dentro = { cena: obrigado, ate: 1000 };
for (const [caso, escolha, momento, mostrada] of [
  ['a cart', {}, { ultima: carrinho }, carrinho],
  ['a cart without its items', { itens: false, total: true }, { ultima: carrinho }, soOTotal],
  ['a cart that is hidden', { itens: false }, { ultima: carrinho }, capa],
  [
    'a cart that cannot be read, so that nothing hidden shows',
    { total: false },
    { ultima: cena('carrinho', '?') },
    capa,
  ],
  ['a payment code drawn as a cover', {}, { ultima: cobranca }, cobranca],
  ['a payment code that is hidden', { qr: false }, { ultima: cobranca }, capa],
  ['hidden change over the cart', { troco: false }, { ultima: troco, base: carrinho }, carrinho],
  ['hidden change over nothing', { troco: false }, { ultima: troco }, capa],
  [
    'thanks, with the till resting already',
    {},
    { ultima: capa, agradecimento: dentro, agora: 900 },
    obrigado,
  ],
  ['thanks whose time is over', {}, { ultima: capa, agradecimento: dentro, agora: 1000 }, capa],
  ['a new sale during the thanks', {}, { ultima: pix, agradecimento: dentro }, pix],
  ['thanks that the till keeps sending', {}, { ultima: obrigado, obrigadoExpirou: true }, capa],
  ['a posted tab after its time', {}, { ultima: lancada, contaExpirou: true }, capa],
  ['the tab of an open sale', {}, { ultima: emAberto, contaExpirou: true }, emAberto],
  ['no sale, without the cover', { capa: false }, { ultima: capa }, vazia],
  ['a message that nobody knows', { capa: false, troco: false }, { ultima: aviso }, aviso],
  ['a till that said nothing yet', {}, { ultima: null }, null],
] satisfies [string, object, Partial<Momento>, DisplayScene | null][])
  test(`the customer sees: ${caso}`, () => {
    // The case's moment is spread last, so it can replace the empty `base`.
    const completo = { base: null, parada: capa, opcoes: opcoesDe(escolha), ...momento };
    assert.deepEqual(decidirACena(completo), mostrada);
  });

test('what was never chosen shows, and what hid with the items stays hidden', () => {
  // Only `total` was chosen apart from the items, so `fiado` hides with them. The text 'false' is
  // no boolean and leaves `qr` showing.
  const { total, fiado, qr } = opcoesDe({ itens: false, total: true, qr: 'false' });
  assert.deepEqual([total, fiado, qr], [true, false, true]);
  assert.equal(juntarAsOpcoes({ itens: false }, { itens: true }).total, true);
  assert.equal(juntarAsOpcoes({ itens: false, total: false }, { itens: true }).total, false);
  assert.equal(juntarAsOpcoes({ segundosDaConta: 3 }, { segundosDaConta: 'muito' }).segundosDaConta, 3);
  // The 7 is the fallback for what gives no finite number; the rest is rounded to tenths and kept
  // from 0.5 to 60, so 1.25 gives 1.3 and 100 gives 60.
  const lidos = ['1,5', 1.25, 0, 100, '2s', '', null, Number.POSITIVE_INFINITY].map((um) =>
    segundosValidos(um, 7),
  );
  assert.deepEqual(lidos, [1.5, 1.3, 0.5, 60, 2, 7, 7, 7]);
});
