import assert from 'node:assert/strict';
import { test } from 'node:test';
import {
  type CampoDoFechamento,
  fechamentoNovo,
  pedidoParaOServidor,
  proximaPergunta,
  responder,
  textoDaConfirmacao,
} from './fechamentoDoPedido.ts';
import type { CartLine, ClosingRecord, ShopCapabilities } from './tipos.ts';

const TUDO: ShopCapabilities = {
  entrega: true,
  retirada: true,
  pagamento_online: true,
  maquininha: true,
  cardapio_publicado: true,
  taxa_do_cliente: 0,
  pedido_minimo: 0,
};
const CARRINHO: CartLine[] = [
  { numero: 1, codigo: '11', nome: 'Feijoada', preco: 18, quantidade: 2 },
  { produto: 'p7', nome: 'Coca 2L', preco: 9, quantidade: 1 },
];
const PONTO = { tipo: 'localizacao', texto: '📍 Localização', latitude: -23.5, longitude: -46.6 } as const;

/** Answers what is asked until nothing is left, as the conversation does. */
function conversar(loja: ShopCapabilities | null, respostas: (string | typeof PONTO)[]) {
  let fechamento = fechamentoNovo();
  const perguntas: CampoDoFechamento[] = [];
  for (let vez = 0; vez < 10; vez++) {
    const pergunta = proximaPergunta(fechamento, loja);
    if (!pergunta) break;
    if (pergunta.texto === null) {
      fechamento = { ...fechamento, [pergunta.campo]: pergunta.resposta };
      continue;
    }
    perguntas.push(pergunta.campo);
    const resposta = respostas.shift() ?? '';
    const mensagem = typeof resposta === 'string' ? ({ tipo: 'texto', texto: resposta } as const) : resposta;
    fechamento = responder(fechamento, pergunta.campo, mensagem, loja).fechamento;
  }
  return { fechamento, perguntas };
}

test('a closing asks only what is not known, and ends with an order that carries no price', () => {
  const entregue = conversar(TUDO, [
    'pode entregar',
    'Rua das Flores, 10',
    'não consigo',
    'quero pagar no pix',
  ]);
  assert.deepEqual(entregue.perguntas, ['entrega', 'endereco', 'localizacao', 'pagamento']);
  const quem = { telefone: '5511988887777', nome: 'Ana', carrinho: CARRINHO };
  assert.deepEqual(pedidoParaOServidor(entregue.fechamento, quem), {
    telefone: '5511988887777',
    nome: 'Ana',
    itens: [
      { codigo: '11', quantidade: 2 },
      { produto: 'p7', quantidade: 1 },
    ],
    delivery_type: 'delivery',
    payment_method: 'pix',
    delivery_address: 'Rua das Flores, 10',
  });
  assert.match(
    textoDaConfirmacao(CARRINHO, entregue.fechamento),
    /^\*Confere o seu pedido:\* 📝\n\n• 2x Feijoada — R\$ 36,00\n.*\n\n\*Total: R\$ 45,00\*\n\n🛵 \*Entrega em:\* Rua das Flores, 10\n💳 \*Pagamento:\* PIX.*\n\n_A taxa de entrega.*_\n\nEstá tudo certo\?/,
  );

  // The pin first: the written address is still needed, and the pin is not asked for again.
  const comPonto = conversar(TUDO, ['1', PONTO, 'Rua A, 5', '1']);
  assert.deepEqual(comPonto.perguntas, ['entrega', 'endereco', 'endereco', 'pagamento']);
  assert.equal(pedidoParaOServidor(comPonto.fechamento, quem)?.latitude, -23.5);
  assert.match(textoDaConfirmacao(CARRINHO, comPonto.fechamento), /Rua A, 5 \(📍 localização recebida\)/);

  const soBalcao = { ...TUDO, entrega: false, pagamento_online: false, maquininha: false };
  const retirado = conversar(soBalcao, []);
  assert.deepEqual(retirado.perguntas, []);
  assert.equal(pedidoParaOServidor(retirado.fechamento, quem)?.delivery_address, '');
  assert.match(
    textoDaConfirmacao(CARRINHO, retirado.fechamento),
    /🏪.*\n💳 \*Pagamento:\* Dinheiro no balcão/,
  );
});

test('no order is built from half an answer, from an empty cart or for a shop that nobody could ask', () => {
  const { fechamento } = conversar(TUDO, ['2', 'dinheiro']);
  const opcoes = { telefone: '1', nome: '', carrinho: CARRINHO };
  assert.ok(pedidoParaOServidor(fechamento, opcoes));
  for (const falta of [{ pagamento: null }, { entrega: null }, { entrega: 'delivery' }] as const) {
    assert.equal(pedidoParaOServidor({ ...fechamento, ...falta }, opcoes), null);
  }
  assert.equal(pedidoParaOServidor(fechamento, { ...opcoes, carrinho: [] }), null);
  assert.equal(proximaPergunta(fechamentoNovo(), null), null);
});

test('each answer is read for its own question, and what does not serve fills in nothing', () => {
  const soEntrega = { ...TUDO, retirada: false };
  const semMaquininha = { ...TUDO, maquininha: false };
  const semNada = { ...semMaquininha, pagamento_online: false };
  for (const [campo, loja, respostas, esperado] of [
    [
      'entrega',
      TUDO,
      ['1', ' 01 ', 'Entrega', 'pode entregar', 'vou buscar ou vocês podem trazer?'],
      'delivery',
    ],
    ['entrega', TUDO, ['2', 'retirada', 'vou buscar', 'prefiro pegar aí'], 'pickup'],
    ['entrega', TUDO, ['7', '0', '001', 'sim', ''], null],
    ['entrega', soEntrega, ['retirada', '2'], null],
    [
      'pagamento',
      TUDO,
      ['2', 'cartão na entrega', 'na maquininha', 'débito', 'credito'],
      'cartao_na_entrega',
    ],
    ['pagamento', TUDO, ['1', 'dinheiro', 'na entrega'], 'cash'],
    ['pagamento', TUDO, ['3', 'quero pagar no pix'], 'pix'],
    ['pagamento', semMaquininha, ['2', 'pix', 'cartão ou pix'], 'pix'],
    ['pagamento', semMaquininha, ['cartao', 'cartão na entrega', '3'], null],
    ['pagamento', semNada, ['pix', '2'], null],
    ['endereco', TUDO, ['R 7, 12', 'Rua das Flores, 10', 'Ótima rua, 3'], undefined],
    [
      'endereco',
      TUDO,
      ['ok', 'sim', 'isso', 'aham', '   ', '📍 Localização', '🎤 Áudio', 'quanto tempo demora?'],
      '',
    ],
    ['localizacao', TUDO, ['pular', 'não tenho', 'sem localização', 'depois eu mando'], undefined],
    ['localizacao', TUDO, ['semana que vem', 'Rua das Flores, 10', ''], ''],
  ] as const) {
    for (const texto of respostas) {
      const antes = fechamentoNovo();
      const { fechamento, entendi } = responder(antes, campo, { tipo: 'texto', texto }, loja);
      assert.equal(entendi, esperado !== null && esperado !== '', `${campo}: ${texto}`);
      if (campo === 'entrega' || campo === 'pagamento') assert.equal(fechamento[campo], esperado, texto);
      if (!entendi) assert.deepEqual(fechamento, antes);
    }
  }
});

test('an empty pin never becomes a place', () => {
  const vazios: Partial<Record<'latitude' | 'longitude', number | null>>[] = [
    { latitude: null },
    { longitude: null },
    { latitude: 0 },
    { latitude: Number.NaN },
  ];
  for (const falta of vazios) {
    for (const campo of ['endereco', 'localizacao'] as const) {
      const { fechamento, entendi } = responder(fechamentoNovo(), campo, { ...PONTO, ...falta }, TUDO);
      assert.deepEqual([fechamento, entendi], [fechamentoNovo() satisfies ClosingRecord, false]);
    }
  }
});

test('the ways to pay are numbered as this shop offers them', () => {
  const formas = (loja: ShopCapabilities, entrega: 'delivery' | 'pickup') =>
    proximaPergunta({ ...fechamentoNovo(), entrega, endereco: 'Rua A, 5', semLocalizacao: true }, loja)
      ?.texto;
  assert.equal(
    formas(TUDO, 'delivery'),
    'E como você prefere pagar?\n\n1 — Dinheiro na entrega\n2 — Cartão na maquininha\n3 — PIX (mando o código aqui na hora)',
  );
  assert.equal(
    formas({ ...TUDO, maquininha: false }, 'pickup'),
    'E como você prefere pagar?\n\n1 — Dinheiro no balcão\n2 — PIX (mando o código aqui na hora)',
  );
});
