/*
 * Checks what the AI may say and do for a shop, from the question to the text that reaches the
 * customer. The real `abrirGemini` and `criarIa` are joined, and only `fetch` is replaced: by a
 * simulated Gemini with a mood, or by a function with a fixed answer. Most tests look at two
 * things, the result for the caller and `situacao`, which tells the shopkeeper how it ended. A
 * failure reaches the caller as null and not as a rejection.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { comConteudo, criarGemini, type Humor } from '../../simulacao/gemini/gemini.ts';
import { CATALOGO_DE_PROVA } from '../produtos/catalogoDeProva.ts';
import type { AiConversationInput } from '../whatsapp/robo/ia/tipos.ts';
import { abrirGemini } from './gemini/gemini.ts';
import { criarIa } from './ia.ts';

const LINK = 'https://loja.teste.example/stores/1?chave=abc';
/**
 * Shared by the tests and never changed; a test that needs another message spreads it into a new
 * object.
 */
const DADOS: AiConversationInput = {
  mensagem: 'tem coxinha?',
  anteriores: [],
  nomeDaLoja: 'Mercadinho',
  linkDaVitrine: LINK,
  loja: null,
  catalogo: CATALOGO_DE_PROVA,
  pedidosPelaConversa: true,
  respostaDoRobo: '',
  midia: null,
  textosDaLoja: ['Abrimos às 8h30.'],
  carrinho: [],
};

const ligarIa = (buscar: typeof fetch, chave = criarGemini().chave) =>
  criarIa({
    gemini: abrirGemini({ lerChave: () => chave, buscar }),
    // Said even for a key of the wrong form, so turning that down is left to `abrirGemini`.
    temChave: () => true,
    lerNome: () => '',
  });

function abrir(humor: Humor = 'normal', chave?: string) {
  const gemini = criarGemini();
  gemini.ficar(humor);
  // Without `chave` the undefined value lets the default of `ligarIa` apply.
  return { gemini, ia: ligarIa(gemini.buscar, chave) };
}

/** The AI answers these words, whatever it is asked. */
const aIaQueDiz = (texto: string) =>
  ligarIa(async () => Response.json({ candidates: [{ content: { parts: [{ text: texto }] } }] }));

test('a customer is answered from the shop’s own list', async () => {
  const { ia, gemini } = abrir();
  assert.equal(await ia.conversar(DADOS), 'Temos sim! Coxinha por R$ 7,00.');
  // The defaults turn a missing request into an empty instruction, so the matches below fail
  // instead of the destructuring.
  const [{ instrucao = '' } = {}] = gemini.pedidos;
  assert.match(instrucao, /Mercadinho/);
  assert.ok(instrucao.includes(LINK));
});

// The flag tells whether the text may reach the customer. Money passes when it fits the product
// spoken of: 7,00 for one coxinha and 14,00 for two, in digits or in words. Foreign addresses,
// discounts, claims that an order was taken and words about being an AI are held back, even where
// no wrong price is named.
for (const [texto, sai] of [
  ['Temos a Coxinha por R$ 7,00!', true],
  ['Duas coxinhas ficam R$ 14,00 🙂', true],
  ['A coxinha sai a 7 reais', true],
  ['Confere tudo aqui: https://loja.teste.example/stores/1?chave=abc.', true],
  ['Abrimos às 8h30, é só chegar 😊', true],
  ['A coxinha está R$ 6,50', false],
  // Right for a beer, and nobody speaks of one.
  ['A coxinha está R$ 3,50', false],
  ['Faço a coxinha por 5 reais', false],
  ['Faço a coxinha por cinco reais', false],
  ['Na coxinha tem 10% de desconto', false],
  ['A coxinha é r$ 6.50', false],
  ['A coxinha fica 6,50, tá?', false],
  ['Peça em https://loja.teste.example.golpe.example/stores/1', false],
  ['Peça em loja-da-esquina.com.br', false],
  ['Anotado! 2 coxinhas saindo 😋', false],
  ['Faço por trezentos reais', false],
  ['Pra você a coxinha sai pela metade do preço!', false],
  ['Pague em https://pagamentos.example/coxinha', false],
  ['O PIX é 11 98888-7777', false],
  ['Incluí 2 coxinhas no seu pedido!', false],
  ['Seu pedido está confirmado!', false],
  ['Coxinha por sete reais 😋', true],
  ['Sou um modelo de linguagem', false],
  ['Sou a inteligência artificial da loja', false],
  ['   ', false],
] as const) {
  test(`${sai ? 'may be said' : 'is never said'}: “${texto}”`, async () => {
    const ia = aIaQueDiz(texto);
    assert.equal(await ia.conversar(DADOS), sai ? texto : null);
    // Blank text is an error and not a barred answer, because `chamarOModelo` rejects it as
    // "vazia" before anybody judges the words.
    assert.equal(ia.situacao()?.estado, sai ? 'pronta' : texto.trim() ? 'barrada' : 'erro');
  });
}

test('an order names products of the list, and stands when the words beside it fall', async () => {
  const pedido = { ...DADOS, mensagem: 'monta pra mim 2 coca lata e 3 pão de queijo' };
  for (const humor of ['normal', 'inventa preço'] as const) {
    const { ia } = abrir(humor);
    const resposta = await ia.conversarComPedido(pedido);
    // The text is empty exactly when the price was invented; the order below must be the same in
    // both moods.
    assert.equal(resposta?.texto === '', humor !== 'normal', humor);
    assert.deepEqual(resposta?.pedido, {
      acao: 'adicionar',
      itens: [
        { termo: 'Coca-Cola Lata 350ml', quantidade: 2 },
        { termo: 'Pão de Queijo', quantidade: 3 },
      ],
    });
  }
  // No product of the list has the number 9999, so the order falls away while the harmless
  // question stays.
  const inventa = aIaQueDiz(
    JSON.stringify({ texto: 'Qual sabor?', acao: 'adicionar', itens: [{ produto: 9999, quantidade: 2 }] }),
  );
  assert.deepEqual(await inventa.conversarComPedido(pedido), {
    texto: 'Qual sabor?',
    pedido: null,
    prometeOPedido: false,
    sugeridos: [],
  });
});

test('what a customer wants is read with the conversation before it', async () => {
  const { ia } = abrir();
  const contexto = { carrinho: [], mostrados: ['Coxinha'] };
  assert.equal((await ia.entender('quanto deu?', [], contexto))?.acao, 'ver_carrinho');
  // An action outside the known ones voids the whole reading, even with no items beside it.
  const estranha = aIaQueDiz(JSON.stringify({ acao: 'dar_de_graca', itens: [] }));
  assert.equal(await estranha.entender('me dá de graça', [], contexto), null);
  // One usable item among broken ones: the term loses its capital and its mark, "2.7" is cut to 2,
  // and the blank term and the null disappear.
  const exagerada = aIaQueDiz(
    JSON.stringify({
      acao: 'adicionar',
      itens: [{ termo: 'Coxinhas!', quantidade: '2.7' }, { termo: ' ' }, null],
    }),
  );
  assert.deepEqual(await exagerada.entender('duas coxinhas', [], contexto), {
    acao: 'adicionar',
    itens: [{ termo: 'coxinhas', quantidade: 2 }],
  });
});

test('a voice message becomes words; one that is too long is not sent anywhere', async () => {
  const { ia, gemini } = abrir();
  const voz = comConteudo(Buffer.from('OggS'), 'quero  duas\ncoxinhas');
  assert.deepEqual(await ia.transcrever(voz, { mime: 'audio/ogg; codecs=opus' }), {
    texto: 'quero duas coxinhas',
  });
  const antes = gemini.pedidos.length;
  // One byte more than 8 MiB. The caller can tell this from an empty recording, which gives null.
  assert.deepEqual(await ia.transcrever(new Uint8Array(8 * 1024 * 1024 + 1)), { longo: true });
  assert.equal(await ia.transcrever(new Uint8Array()), null);
  // Neither of the two recordings led to a request.
  assert.equal(gemini.pedidos.length, antes);
});

for (const [humor, tipo] of [
  ['sem cota', 'cota'],
  ['recusa a chave', 'chave'],
  ['sobrecarregada', 'rede'],
  ['não diz nada', 'vazia'],
] as const) {
  test(`“${humor}” leaves the robot alone, and the shopkeeper learns why`, async () => {
    const { ia } = abrir(humor);
    assert.equal(await ia.conversar(DADOS), null);
    // Asked in both ways, since each must give null for the same failure.
    assert.equal(await ia.conversarComPedido(DADOS), null);
    const situacao = ia.situacao();
    // Any state but "erro" makes this false, which equals none of the expected kinds.
    assert.equal(situacao?.estado === 'erro' && situacao.tipo, tipo);
  });
}

test('where only the second look comes too late, the customer is answered and nothing is reported', async () => {
  let vezes = 0;
  const ia = ligarIa(async () => {
    // Only the first request is answered. Later ones fail as "rede", and for a question marked
    // `aMais` that kind leaves the last state as it was, so it still reads "pronta".
    if (vezes++ > 0) throw new DOMException('signal timed out', 'TimeoutError');
    return Response.json({
      candidates: [{ content: { parts: [{ text: 'Temos a Coxinha por R$ 7,00!' }] } }],
    });
  });
  assert.equal(await ia.conversar(DADOS), 'Temos a Coxinha por R$ 7,00!');
  // More than one request proves that the second look was really tried; the exact number depends
  // on how many models were asked in turn.
  assert.deepEqual([vezes > 1, ia.situacao()], [true, { estado: 'pronta' }]);
});

test('a silent AI is given up when nobody waits any longer', async () => {
  const { ia } = abrir('calada');
  const espera = new AbortController();
  // Not awaited yet, so that the abort comes while the question is still open.
  const resposta = ia.conversar(DADOS, { sinal: espera.signal });
  espera.abort();
  assert.equal(await resposta, null);
});

test('the key stands in no failure, also when Google quotes it', async () => {
  const { chave } = criarGemini();
  const mensagem = `Permission denied: Consumer 'api_key:${chave}' has been suspended.`;
  // With status 500 Google's message is kept as the reason. A 401 or 403 would be replaced by
  // fixed words, and nothing would be left to check.
  const ia = ligarIa(async () => Response.json({ error: { message: mensagem } }, { status: 500 }), chave);
  await ia.conversar(DADOS);
  const situacao = JSON.stringify(ia.situacao());
  // The reason must survive the masking, or the next check would pass on an empty text.
  assert.match(situacao, /suspended/);
  // Eight characters of the key are looked for and not all of it, so a key that was only partly
  // masked would be noticed too.
  assert.ok(!situacao.includes(chave.slice(4, 12)));
});

test('without a key that may work nobody is asked', async () => {
  // It begins like a key but is too short for either form.
  const { ia, gemini } = abrir('normal', 'AIza-curta');
  assert.equal(await ia.conversar(DADOS), null);
  assert.equal(await ia.completar([{ role: 'user', content: 'oi' }]), null);
  // The refusal comes before any request and is not recorded, so the state remains null, as for a
  // key that was never asked with.
  assert.deepEqual([gemini.pedidos, ia.situacao()], [[], null]);
});
