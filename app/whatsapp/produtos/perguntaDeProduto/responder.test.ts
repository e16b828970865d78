/*
 * Sends terms through the product search and the reply builder together, then compares the
 * WhatsApp text and the fields returned with it. `texto` calls `responder`, which calls
 * `perguntar` with the sample catalogue and a store link, and the search is opened anew on each
 * call, so the tests need no order. Most expectations are whole replies, line by line, so a
 * changed word, blank line or link shows up here.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { CATALOGO_DE_PROVA, produtoDeProva } from '../../../produtos/catalogoDeProva.ts';
import { abrirProcura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { comOsPratos } from '../../atendente/pratos.ts';
import { type OpcoesDaResposta, responderPergunta, respostaDasPromocoes } from './responder.ts';

const LOJA = 'https://loja.example/adega';
/**
 * `Executivo do chef` has `frango` only in its description and `Feijoada` is sold out; the menu
 * test needs both cases.
 */
const CARDAPIO = [
  {
    codigo: 1,
    nome: 'Filé à parmegiana',
    preco: 32,
    descricao: 'filé empanado, molho, queijo, arroz e fritas',
  },
  { codigo: 2, nome: 'Frango grelhado', preco: 26, descricao: 'peito de frango e salada' },
  { codigo: 3, nome: 'Executivo do chef', preco: 29, descricao: 'arroz, farofa e frango à passarinho' },
  { codigo: 4, nome: 'Feijoada', preco: 30, esgotado: true },
  { codigo: 5, nome: 'Coxinha', preco: 7 },
];

/** Asks for each term, looked for among all that the shop has. */
function perguntar(
  termos: string | readonly string[],
  catalogo: readonly BotCatalogItem[],
  opcoes: OpcoesDaResposta,
) {
  // The dishes are searched along with the products, while `responderPergunta` gets the plain
  // catalogue and finds the menu in `opcoes`.
  const procurar = abrirProcura(comOsPratos(catalogo, opcoes.cardapio ?? []));
  // `flat` lets one term and a list take the same path: `gelo` and `['gelo']` both become
  // `['gelo']`.
  const perguntados = [termos].flat().map((dita) => {
    // Only a search that ends in `palpite` counts as a guess, and the reply then asks the customer
    // what was meant.
    const { como, achados, parecidos } = procurar(dita);
    return { dita, quantidade: 1, achados, palpite: como === 'palpite', parecidos };
  });
  return responderPergunta(perguntados, catalogo, opcoes);
}

/**
 * `opcoes` is spread last, so a test can replace the link, even with an empty one.
 */
const responder = (termo: string | string[], opcoes: OpcoesDaResposta = {}) =>
  perguntar(termo, CATALOGO_DE_PROVA, { linkDaVitrine: LOJA, ...opcoes });
/**
 * One entry for each line of the reply; an empty string is a blank line between paragraphs.
 */
const texto = (...pergunta: Parameters<typeof responder>) => responder(...pergunta).texto.split('\n');

test('the reply says what there is, what it costs and how to order it', () => {
  assert.deepEqual(texto('heineken'), [
    'Tem sim! 🙂',
    '• Heineken Long Neck — R$ 7,50 🔥 em promoção',
    '• Heineken 600ml — R$ 12,00 (acabou por enquanto)',
    '',
    `Para pedir é só entrar na vitrine: ${LOJA}?p=00000005,00000006`,
  ]);
  // The alias stands in brackets because the product's name has no word of the question. Since the
  // heading already says that it is sold out, the line does not repeat it, and the link opens the
  // store without picking a product.
  assert.deepEqual(texto('verdinha'), [
    'Temos, mas acabou por enquanto 😕',
    '• Heineken 600ml (verdinha) — R$ 12,00',
    '',
    `Se quiser ver o que tem hoje: ${LOJA}`,
  ]);
  assert.equal(texto('voucher')[1], '• Voucher Presente (consulte o preço)');
  assert.match(texto('amsrel')[0] ?? '', /^Não achei \*amsrel\* escrito assim — você quis dizer/);
});

test('one thing is there and the other is not', () => {
  // What is missing comes first, and the link carries only the ice that was found.
  assert.deepEqual(texto(['gelo', 'picolé']), [
    '*picolé* eu não achei na lista 😕',
    '',
    'Tem sim! 🙂',
    '• Gelo 5kg — R$ 12,00',
    '',
    `Para pedir é só entrar na vitrine: ${LOJA}?p=00000016`,
  ]);
});

test('two terms that find one product list it once, and a long list is cut', () => {
  // `coca` alone already finds two products, so naming the two-litre one again must not add a
  // third line.
  assert.equal(texto(['coca', 'coca 2l']).filter((linha) => linha.startsWith('•')).length, 2);
  // With 13 wines and room for 8, 13 - 8 = 5 are left over. The heading is entry 0 and the wines
  // are 1 to 8, which puts the remainder at entry 9.
  const vinhos = Array.from({ length: 13 }, (_, i) => produtoDeProva({ id: '', nome: `Vinho ${i + 1}` }));
  const linhas = perguntar('vinho', vinhos, {}).texto.split('\n');
  assert.equal(linhas.filter((linha) => linha.startsWith('•')).length, 8);
  assert.equal(linhas[9], '…e mais 5.');
});

test('what was not found is missing from the list, never from the shop', () => {
  const linhas = texto('brahma', { temAtendente: true });
  // The opening differs between terms, as `a` shows below, so a wording picked at random would
  // fail here.
  assert.deepEqual(linhas, texto('brahma', { temAtendente: true }), 'the same question, the same words');
  assert.deepEqual(linhas, [
    'Procurei *brahma* e não achei na minha lista 🤔 Já deixei a sua pergunta na tela da loja — alguém te confirma em instantes. 👍',
    '',
    'Parecido eu tenho: *Cerveja Amstel Lata 269ml*, *Cerveja Amstel Lata 350ml*, *CERVEJA ANTARCTICA LATA 269ML*, *CERVEJA ANTARTICA ORIGINAL 600ML*…',
    '',
    'Se preferir falar com uma pessoa agora, responda *atendente*. 🙂',
    '',
    `Enquanto isso, dá uma olhada no que temos: ${LOJA}`,
  ]);
  assert.match(texto('a')[0] ?? '', /^Opa, \*a\* me pegou/);
  assert.equal(responder('brahma').achou, false);
});

test('products are offered for the order by number, but for those that it could not take', () => {
  // With `anotaPeloNome` the bullets become numbers that the customer can answer with.
  const varias = responder('coca', { anotaPeloNome: true });
  assert.deepEqual(varias.texto.split('\n').slice(1), [
    '*1.* Coca-Cola Lata 350ml — R$ 6,00',
    '*2.* Coca-Cola 2 Litros — R$ 12,00',
    '',
    'Quer que eu coloque no seu pedido? Responda com o *número* (ex.: *2*, ou *3 do 2* para três unidades). 🙂',
  ]);
  // The offer keeps the order of the printed numbers, so *2* is the two-litre Coca-Cola in both.
  assert.deepEqual(
    varias.oferta?.map(({ nome }) => nome),
    ['Coca-Cola Lata 350ml', 'Coca-Cola 2 Litros'],
  );
  // A single product needs no number, so a yes is enough.
  assert.match(responder('coxinha', { anotaPeloNome: true }).texto, /Responda \*sim\*/);
  // A flavour to choose, no price, sold out, a guess.
  for (const termo of ['copao', 'voucher', 'verdinha', 'amsrel']) {
    const { oferta, mostrados } = responder(termo, { anotaPeloNome: true });
    assert.deepEqual([oferta, mostrados?.length !== 0], [undefined, true], termo);
  }
});

test('a restaurant answers from today’s menu first', () => {
  // Dish 2 matches by its name and dish 3 by its description, which is why only dish 3 shows it
  // underneath.
  assert.deepEqual(texto('frango', { cardapio: CARDAPIO }), [
    'Tem sim, é do cardápio de hoje! 🍽\uFE0F',
    '• *2* — Frango grelhado — R$ 26,00',
    '• *3* — Executivo do chef — R$ 29,00',
    '   _arroz, farofa e frango à passarinho_',
    '',
    'Para pedir, é só me mandar o *número* — ou responda *pedido* que eu mando o cardápio inteiro.',
    `Também dá para pedir pela vitrine: ${LOJA}`,
  ]);
  assert.match(responder('parmejana', { cardapio: CARDAPIO }).texto, /\n• \*1\* — Filé à parm/);
  // The `s` flag lets `.` cross line breaks, so the pattern checks the order: the heading, the
  // sold-out dish, then what is left today.
  assert.match(
    responder('feijoada', { cardapio: CARDAPIO }).texto,
    /já acabou.*\(acabou hoje\).*ainda tem hoje/s,
  );
  assert.match(
    responder('coca', { cardapio: CARDAPIO }).texto,
    /R\$ 6,00.*Esse não está no cardápio de hoje/s,
  );
});

test('a shop without a daily menu never speaks of one, also in the middle of an order', () => {
  // The way to order is worded differently with and without a store link, and neither wording may
  // mention a menu.
  for (const linkDaVitrine of [LOJA, '']) {
    const resposta = responder('copao', { linkDaVitrine, montandoPedido: true, anotaPeloNome: true });
    assert.doesNotMatch(resposta.texto, /cardápio/);
  }
  // Without `anotaPeloNome` the reply points to the store, even while an order is being put
  // together.
  assert.match(responder('copao', { montandoPedido: true }).texto, /Para pedir é só entrar na vitrine: /);
});

test('the shop words the sentence, and the list stays the robot’s', () => {
  // The shop's text sets the layout too: the expected reply has no blank lines because the
  // template has none.
  const respostas = {
    produto_tem: '{cliente}, aqui na {loja} tem:\n{produtos}\n{como_pedir}',
    nao_achei: 'Não achei {termo}. Veja: {link}',
  };
  const daLoja = { respostas, nomeDaLoja: 'Adega', cliente: 'Ana' };
  assert.deepEqual(texto('carvao', daLoja), [
    'Ana, aqui na Adega tem:',
    '• Carvão 3kg — R$ 18,00',
    `Para pedir é só entrar na vitrine: ${LOJA}?p=00000017`,
  ]);
  assert.equal(responder('esmalte', daLoja).texto, `Não achei *esmalte*. Veja: ${LOJA}`);
  // A guess keeps the built-in question, although the shop has a sentence of its own for what was
  // not found.
  assert.match(responder('amsrel', daLoja).texto, /^Não achei \*amsrel\* escrito assim/, 'a guess asks');
});

test('the offers are those that can be had', () => {
  const ofertas = respostaDasPromocoes(CATALOGO_DE_PROVA, { linkDaVitrine: LOJA });
  // The heading already speaks of offers, so the lines go without the mark that `heineken` gets in
  // an ordinary reply.
  assert.deepEqual(ofertas.texto.split('\n'), [
    'Tem sim! Hoje está em promoção: 🔥',
    '• Heineken Long Neck — R$ 7,50',
    '• Monster 2L — R$ 22,00',
    '',
    `${LOJA}?p=00000005,0000000d`,
  ]);
  assert.equal(ofertas.quantos, 2);
  // A sold-out product on offer does not count, so a catalogue with nothing else gives `tem:
  // false` and 0.
  const acabada = produtoDeProva({ nome: 'Skol', em_promocao: true, esgotado: true });
  assert.deepEqual(respostaDasPromocoes([acabada]), {
    texto: 'Hoje não tem nenhuma promoção ativa por aqui. 🙂',
    tem: false,
    quantos: 0,
  });
});
