/*
 * Checks what the AI is given to read: the numbered product list, the subjects drawn from the
 * talk, the sentence about the moment, and the request that joins them. The tests call the real
 * builders with a made-up register of a thousand products, and the last one also passes the
 * request through `corpoDaPergunta` to see the turns as they are sent. Expected texts are mostly
 * exact, so a change of wording or of a limit shows up here.
 */
import { deepEqual, equal, match, ok } from 'node:assert/strict';
import { test } from 'node:test';
import { corpoDaPergunta } from '../../ia/gemini/perguntar.ts';
import { catalogoDoCaixa } from '../catalogoDoCaixa.ts';
import { TIPOS } from './acoes.ts';
import { assuntosDaConversa } from './assuntos.ts';
import { catalogoNumerado } from './catalogo.ts';
import { montarPedido } from './pedido.ts';
import { situacaoEmTexto } from './situacao.ts';
import type { RememberedUtterance, TillSituation } from './tipos.ts';

/**
 * Months count from zero, so 4 is May. The local time 9:05 must come out as `09:05`.
 */
const AS_NOVE = new Date(2026, 4, 2, 9, 5);
/**
 * The codes run a hundred ahead of the list numbers: `101` is product 1, and `1100` is product
 * 1000.
 */
const MIL = catalogoDoCaixa(...Array.from({ length: 1000 }, (_, i) => [`PRODUTO ${i + 1}`] as const));
/**
 * Reads the list number that stands before the first space of each line.
 */
const numeros = (linhas: readonly string[]) => linhas.map((linha) => Number(linha.split(' ')[0]));

test('of a large register the AI sees what is in the cart, what is talked about, and then the rest', () => {
  // Index 899 is number 900. The double space and the line break in the name are there to be
  // squeezed out, since a product must stay on one line.
  const catalogo = MIL.with(899, { ...MIL[0], id: 'vinho', nome: 'VINHO  TINTO\nSUAVE' } as never);
  const carrinho = ['1100', '1099', '1098'].map((codigo) => ({ codigo }));
  const { linhas, cortado, total, porNumero, porId } = catalogoNumerado(catalogo, carrinho, ['vinho']);
  // The list stops at 600 lines: three from the cart (998 to 1000), the wine that was talked about
  // (900), and the first 596 of the rest. They are shown in number order, not in order of
  // importance.
  deepEqual(numeros(linhas), [...Array.from({ length: 596 }, (_, i) => i + 1), 900, 998, 999, 1000]);
  // Product 800 has no line of its own but can still be found by number, so cutting the list does
  // not shrink the maps.
  deepEqual([cortado, total, porNumero.get(800)?.nome, porId.get('vinho')], [true, 1000, 'PRODUTO 800', 900]);
  equal(linhas.at(-4), '900 | VINHO TINTO SUAVE | R$ 5,00 | estoque 10');

  // A cart of 650 goes past the 600 lines, and here the cart wins over the limit.
  const cheio = MIL.slice(0, 650).map(({ id }) => ({ codigo: id }));
  equal(catalogoNumerado(MIL, cheio, ['produto']).linhas.length, 650, 'nothing of the cart is left out');
  const [picanha] = catalogoDoCaixa(['PICANHA', 1069.9]);
  ok(picanha);
  // Goods sold by weight get `o quilo` and `kg`, and the long fraction 2.4999999 is told as 2,5.
  const porPeso = { ...picanha, estoque: 2.4999999, vendido_por_peso: true };
  deepEqual(catalogoNumerado([porPeso], [], []).linhas, [
    '1 | PICANHA | R$ 1.069,90 o quilo | estoque 2,5 kg',
  ]);
});

test('what people talk about names the goods that belong to it', () => {
  // Each phrase needs to yield at least these subjects; extra ones are allowed. They cover
  // plurals, capitals and accents, and goods that a theme brings along, such as charcoal for a
  // barbecue.
  for (const [dito, esperados] of [
    ['quero vinhos e cervejas', ['vinho', 'cerveja']],
    ['Monta uma CESTA BÁSICA!', ['arroz', 'feijao', 'cesta', 'basica', 'monta']],
    ['os churrascos', ['carvao', 'pao de alho', 'churrasco']],
    ['quanto custa? me dá mais uma', ['custa']],
  ] as const) {
    const assuntos = assuntosDaConversa([dito]);
    ok(
      esperados.every((assunto) => assuntos.includes(assunto)),
      `${dito}: ${assuntos}`,
    );
    // Filler words must not become subjects, or they would take up places in the list.
    ok(!assuntos.includes('quero') && !assuntos.includes('mais'));
  }
  // The plural gives no `arroz`, although `CESTA BÁSICA` above does.
  ok(!assuntosDaConversa(['cestas basicas']).includes('arroz'));
});

test('the moment is told in a few words', () => {
  const carrinho = {
    comanda: false,
    total: 1234.5,
    itens: [
      { codigo: '101', nome: 'PRODUTO 1', quantidade: 1.5 },
      { codigo: 'x', nome: 'Avulso', quantidade: 2 },
    ],
  };
  // Of 33 items the text lists 30 and sums up the others as `e mais 3`.
  const muitos = Array.from({ length: 33 }, () => ({ codigo: 'x', nome: 'a', quantidade: 1 }));
  // The button of 50 letters has to come out cut to 40.
  const tela = { aba: 'venda', janela: 'Pagamento', botoes: ['PIX', 'x'.repeat(50)], campos: [] };
  // The item with code `x` is not in the catalogue, so it is told without a product number, while
  // code `101` is traced back to product 1.
  for (const [situacao, esperado] of [
    [{ semCaixa: true }, /^Agora: 09:05\. O caixa não está aberto neste aparelho\.$/],
    [
      { caixaAberto: true, carrinho, tela },
      /^Agora: 09:05\. Caixa aberto\. Carrinho: 1,5 × PRODUTO 1 \(produto 1\); 2 × Avulso\. Total R\$ 1\.234,50\. Tela: aba venda; JANELA ABERTA: "Pagamento"; botões: PIX \| x{40}\.$/,
    ],
    [
      { caixaAberto: false, carrinho: { comanda: true, total: 33, itens: muitos } },
      /Caixa FECHADO .* comanda aberta\. Carrinho: .*; e mais 3\. Total R\$ 33,00\.$/,
    ],
    [{ caixaAberto: true, carrinho: { ...carrinho, itens: [] } }, /Caixa aberto\. Carrinho vazio\.$/],
  ] as const satisfies (readonly [TillSituation, RegExp])[]) {
    match(situacaoEmTexto(situacao, catalogoNumerado(MIL, [], []), AS_NOVE), esperado);
  }
});

test('a request holds the talk so far, the recording, and what was read for it', () => {
  // The time can be 0, because `montarPedido` takes the history as it is given and does not look
  // at its age.
  const dita = (quem: 'eu' | 'ela', texto: string): RememberedUtterance => ({ quem, texto, quando: 0 });
  const pedido = montarPedido({
    fala: { audio: { base64: 'AAAA', mime: 'audio/webm' }, exigeChamado: true },
    historico: [dita('ela', 'Oi!'), dita('ela', 'Lata ou long neck?')],
    situacao: { semCaixa: true },
    numerado: catalogoNumerado(MIL, [], []),
    ...{ nomeDaIA: 'Vuzevi', nomeDaLoja: ' Mercadinho ', agora: AS_NOVE },
    rodadas: [{ cru: '{"fala":""}', resultados: '- procurar "vinho": nada' }],
  });
  const { contents }: { contents: { role: string; parts: object[] }[] } = JSON.parse(corpoDaPergunta(pedido));
  // The history begins with the AI, so an opening user turn is put before it. Its two utterances
  // in a row become one model turn with two parts. Then come the recording with its text, the AI's
  // raw first answer, and the results read for it.
  deepEqual(
    contents.map(({ role, parts }) => `${role} ${parts.length}`),
    ['user 1', 'model 2', 'user 2', 'model 1', 'user 1'],
  );
  deepEqual(contents[2]?.parts[0], { inlineData: { mimeType: 'audio/webm', data: 'AAAA' } });
  // The notice about the open microphone comes before the moment, and both stand in the text part
  // after the audio.
  match(JSON.stringify(contents[2]?.parts[1]), /SEMPRE ABERTO.*Agora: 09:05/);
  match(JSON.stringify(contents[4]), /RESULTADO DO QUE VOCÊ PEDIU:\\n- procurar \\"vinho\\": nada/);

  match(pedido.sistema, /^Seu nome é Vuzevi.* da loja Mercadinho,/);
  match(pedido.sistema, /— 600 de 1000; para os outros, procurar:\n1 \| PRODUTO 1 \|/);
  // Each action type has to appear as a whole word in the instructions, so a type added to `TIPOS`
  // and not explained there fails this test.
  deepEqual(
    TIPOS.filter((tipo) => !new RegExp(`\\b${tipo}\\b`).test(pedido.sistema)),
    [],
    'it may ask only for what it was told of',
  );
});
