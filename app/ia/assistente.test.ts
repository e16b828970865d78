/*
 * Drives the shop's assistant from the storing of a key to the test chat, the registering of goods
 * and the selling mode, with the network replaced by fakes. A call to abrir builds a fresh world:
 * a Gemini whose mood the test sets with ficar, one fake server for account, till and store, and
 * two maps that keep what was written. The tests then put questions through perguntas or
 * doWhatsapp, and check the answers as well as the requests and the state left behind.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { criarGemini } from '../../simulacao/gemini/gemini.ts';
import type { ProgramConfig } from '../base/configuracao.ts';
import { ligarServidor } from '../conta/servidor.ts';
import { API, type Rotas, servidorFalso } from '../conta/servidorDeProva.ts';
import type { FalaComAIA, ProdutoParaCadastrar } from '../paginas/whatsapp/contrato/atendimento.ts';
import { CATALOGO_DE_PROVA } from '../produtos/catalogoDeProva.ts';
import { abrirAssistente } from './assistente.ts';

const site = 'https://fabricante.teste.example';
const COBRADOR = 'https://cobrador.teste.example';
/**
 * Method and path together are the key of a route, and the same text is what the list of requests
 * records, so these constants serve both for replacing a route and for counting calls to it.
 */
const PRODUTOS = 'GET /api/stores/loja1/produtos';
const GRAVAR = 'POST /api/atendimento/produto/gravar';
const IMPORTAR = 'POST /api/importar-do-pdv';

/** A shop with a till and a web store that both remember what is written into them. */
function abrir({ chave = true, tipo = 'store_owner', rotas = {} as Rotas } = {}) {
  const gemini = criarGemini();
  // The config sits inside an object because gravarConfig replaces it whole; reading it through
  // estado shows the newest one.
  const estado: { config: ProgramConfig } = { config: chave ? { atendimentoGemini: gemini.chave } : {} };
  const caixa = new Map<string, ProdutoParaCadastrar>();
  // The store keeps its prices in cents: 700 is R$ 7,00, and the assistant is expected to show it
  // as 7.
  const vitrine = new Map([['7894900010015', { nome: 'Coca-Cola lata', preco: 700 }]]);
  const servidor = servidorFalso({
    [PRODUTOS]: () => Response.json([...vitrine].map(([codigo, produto]) => ({ codigo, ...produto }))),
    async [GRAVAR](pedido) {
      const { produto } = await pedido.json();
      // Whether the code is new has to be asked before the set, or each product would count as
      // already there.
      const criado = !caixa.has(produto.codigo);
      caixa.set(produto.codigo, produto);
      return Response.json({ success: true, criado });
    },
    async [IMPORTAR](pedido) {
      const { arquivo } = await pedido.json();
      let criados = 0;
      for (const { codigo, nome, preco } of arquivo.produtos) {
        if (!vitrine.has(codigo)) criados++;
        // The import brings prices in reais while the map holds cents, so 7.5 becomes 750.
        vitrine.set(codigo, { nome, preco: preco * 100 });
      }
      return Response.json({ criados, sem_foto: 0, ignorados: [] });
    },
    'GET /api/auth/eu': () => Response.json({ user_type: tipo }),
    'GET /tabela-de-precos': () =>
      Response.json({ precos: [{ nome: 'NuvraPDV', preco: 79.9, descricao: 'por mês' }] }),
    ...rotas,
  });
  // Gemini and the shop's own services share one fetch; the host in the address decides which fake
  // answers.
  const buscar: typeof fetch = (endereco, opcoes) =>
    String(endereco).includes('googleapis')
      ? gemini.buscar(String(endereco), opcoes)
      : servidor.buscar(endereco, opcoes);
  const assistente = abrirAssistente({
    config: {
      lerConfig: () => estado.config,
      gravarConfig: (novos) => Object.assign(estado, { config: { ...estado.config, ...novos } }).config,
    },
    cofre: {
      // Hex can be undone but does not show the text itself, which lets a test look for the plain
      // key in the stored config.
      cifrar: (texto) => Buffer.from(texto).toString('hex'),
      decifrar: (cifrado) => Buffer.from(cifrado, 'hex').toString(),
    },
    conta: {
      sessao: () => ({ email: 'marina@loja.example', pdv_db_id: 'db1' }),
      tokenValido: async () => 'token',
      // This id has to match the one in the path of PRODUTOS, or the store's list would not be
      // found.
      atualizarLoja: async () => 'loja1',
      chamar: ligarServidor(API, servidor.buscar),
    },
    enderecos: {
      ...{ site, painel: 'https://painel.teste.example', painelReserva: 'https://reserva.teste.example' },
      ...{ loja: 'https://lojas.teste.example', api: API, armazem: site, cobrador: COBRADOR },
    },
    lerLigacao: () => ({ chave: 'k', porta: 5000 }),
    buscar,
  });
  const { doWhatsapp } = assistente;
  const perguntas = doWhatsapp.perguntas({
    atendimento: () => ({ ...doWhatsapp.ajustes.mostrar(), previa: 'Oi!' }) as never,
    dadosFrescos: async () => ({
      ...{ nomeDaLoja: 'Mercadinho', linkDaVitrine: '', loja: null, catalogo: CATALOGO_DE_PROVA },
      pedidosPelaConversa: false,
      textosDaLoja: [],
    }),
  });
  // The server's routes and its record of requests are handed out too, so a test can swap or
  // delete a route after opening.
  return { ...assistente, ...servidor, perguntas, gemini, estado, caixa, vitrine };
}

/**
 * Turns each text into something the shopkeeper said, oldest first; the last one is the question
 * to be answered.
 */
const disse = (...textos: string[]): FalaComAIA[] => textos.map((texto) => ({ papel: 'eu', texto }));

test('the shopkeeper stores, tries and removes his key, and reads what is wrong with it', async () => {
  const { perguntas, gemini, estado, lerChave } = abrir({ chave: false });
  assert.deepEqual(await perguntas.conversarComAIA(disse('oi')), { ok: false, motivo: 'sem-chave' });
  // A key of the wrong shape is turned down with a message that names both beginnings a key may
  // have.
  const estranha = await perguntas.gemini({ chave: 'minha-senha' });
  assert.ok(!estranha.ok && /AIza.*AQ\./.test(estranha.motivo));

  const salva = await perguntas.gemini({ chave: gemini.chave });
  assert.ok(salva.ok && salva.gemini?.configurada);
  assert.equal(salva.gemini.final, 'AIza…a-ok');
  // Neither the answer to the page nor the config may contain the whole key; the page gets just
  // the masked form checked above.
  assert.ok(![salva, estado.config].some((um) => JSON.stringify(um).includes(gemini.chave)));
  assert.equal(lerChave(), gemini.chave);
  assert.ok((await perguntas.gemini({ testar: true })).ok);
  for (const [humor, motivo] of [
    ['recusa a chave', /^A Google recusou essa chave/],
    ['sem cota', /cota grátis dela acabou/],
    ['sobrecarregada', /Confira a internet/],
  ] as const) {
    gemini.ficar(humor);
    // With testar, a blank key means the stored one is tried, so each mood is met by the same key.
    const teste = await perguntas.gemini({ testar: true, chave: '' });
    assert.match(teste.ok ? '' : teste.motivo, motivo);
  }
  // Without testar, the same blank key means removal.
  const tirada = await perguntas.gemini({ chave: '' });
  assert.ok(tirada.ok && tirada.gemini?.configurada === false);
  assert.equal(lerChave(), '');
});

test('a key that Google refuses takes nobody’s place, and what it was told says nothing of the one that is stored', async () => {
  const { perguntas, gemini, lerChave, doWhatsapp } = abrir({ chave: false });
  const RECUSADA = `AIza${'0'.repeat(35)}`;
  const recusada = await perguntas.gemini({ chave: RECUSADA });
  assert.match(recusada.ok ? '' : recusada.motivo, /^A Google recusou essa chave/);
  // The trial comes before the storing, so a refusal leaves the place as empty as it was.
  assert.equal(lerChave(), '');
  const situacao = () => doWhatsapp.ajustes.mostrar().gemini?.situacao;

  gemini.ficar('sem cota');
  // Running out of quota does not speak against the key: it is stored, and the page learns of the
  // trouble through situacao.
  const semCota = await perguntas.gemini({ chave: gemini.chave });
  assert.partialDeepStrictEqual(semCota, {
    ok: true,
    gemini: { situacao: { estado: 'erro', tipo: 'cota' } },
  });
  gemini.ficar('normal');
  await perguntas.gemini({ testar: true });
  assert.deepEqual(situacao(), { estado: 'pronta' });
  // A refused trial of another key must leave both the stored key and its reported state alone.
  await perguntas.gemini({ testar: true, chave: RECUSADA });
  assert.notEqual(situacao()?.estado, 'erro');
  assert.equal(lerChave(), gemini.chave);
});

test('the test chat answers as a customer would be answered, or says why not', async () => {
  const { perguntas, gemini } = abrir();
  const resposta = await perguntas.conversarComAIA(disse('oi', 'tem coxinha?'));
  assert.equal(resposta.ok && resposta.texto, 'Temos sim! Coxinha por R$ 7,00.');
  // A history that ends with the AI's own words holds nothing to answer.
  assert.deepEqual(await perguntas.conversarComAIA([{ papel: 'ia', texto: 'Oi!' }]), {
    ok: false,
    motivo: 'sem-pergunta',
  });
  // An invented price is a complete answer that gets held back, hence a reason of its own apart
  // from the failures of the service.
  for (const [humor, motivo] of [
    ['inventa preço', 'barrada'],
    ['sem cota', 'cota'],
    ['recusa a chave', 'chave'],
    ['sobrecarregada', 'falhou'],
  ] as const) {
    gemini.ficar(humor);
    const recusa = await perguntas.conversarComAIA(disse('tem coxinha?'));
    assert.equal(recusa.ok ? '' : recusa.motivo, motivo);
  }
});

test('a list is read, compared with the store, and written; written again it makes no twins', async () => {
  let foraDoAr = true;
  const loja = abrir();
  const importar = loja.rotas[IMPORTAR];
  // The wrapper reads foraDoAr at each request, so the store can fail on the first writing and
  // work on the second.
  loja.rotas[IMPORTAR] = (pedido) =>
    foraDoAr ? new Response('', { status: 502 }) : (importar?.(pedido) ?? Response.error());
  // One line for each case: a name the store already has, goods without a barcode, goods with
  // barcode and stock, and a price of zero, which is refused.
  const texto =
    'coca-cola lata 7,50\nBiscoito de polvilho 8,90\n7891991000833 Guaraná 6,50 estoque 24\nBala sortida 0,00';
  const lida = await loja.perguntas.lerOPedidoDeCadastro(disse(texto), null);
  assert.ok(lida.ok);
  const [coca, biscoito, guarana] = lida.produtos;
  assert.deepEqual([coca?.codigo, coca?.existe?.preco], ['7894900010015', 7]);
  // The made-up code is IA, six digits of the date and six random signs.
  assert.match(biscoito?.codigo ?? '', /^IA\d{6}[0-9A-Z]{6}$/);
  assert.deepEqual([guarana?.codigo, guarana?.estoque], ['7891991000833', 24]);
  assert.deepEqual(lida.recusados, [{ nome: 'Bala sortida', motivo: 'sem preço — escreva o preço' }]);
  assert.equal(loja.caixa.size, 0, 'nothing is written by reading');

  const primeira = await loja.perguntas.cadastrarProdutos(lida.produtos);
  // The till took all three while the store answered 502: that is still ok, but marked incomplete
  // so that the list can be sent again.
  assert.ok(primeira.ok && primeira.incompleto);
  assert.match(primeira.recado, /^🧾 Caixa: 3 novos\.\n🛍️ Vitrine: nada entrou\./);
  foraDoAr = false;
  // The codes were settled by the reading, so the same three meet themselves in the till. In the
  // store the Coca-Cola was there before, which leaves two new and one updated.
  const segunda = await loja.perguntas.cadastrarProdutos(lida.produtos);
  assert.ok(segunda.ok && !segunda.incompleto);
  assert.equal(segunda.recado, '🧾 Caixa: 3 atualizados.\n🛍️ Vitrine: 2 novos e 1 atualizado.');
  assert.deepEqual([loja.caixa.size, loja.vitrine.size], [3, 3]);
});

test('a till that does not answer is asked once, and only the till when that is wanted', async () => {
  const loja = abrir();
  // Without its route the till fails on the first product, and the message counts that one and the
  // two after it.
  delete loja.rotas[GRAVAR];
  const produto = (nome: string) => ({ nome, preco: 1, codigo: '', categoria: '' });
  const gravado = await loja.perguntas.cadastrarProdutos([produto('a'), produto('b'), produto('c')], false);
  assert.match(gravado.ok ? gravado.recado : '', /3 não entraram: o caixa não respondeu/);
  assert.equal(loja.pedidos.filter((pedido) => pedido === GRAVAR).length, 1);
  assert.ok(!loja.pedidos.includes(IMPORTAR));
});

test('a file that cannot be read is refused before anybody sees it', async () => {
  const { perguntas, gemini } = abrir();
  // The count of requests is compared at the end, to prove that these refusals happened without
  // asking Gemini.
  const antes = gemini.pedidos.length;
  // The parameter after image/png is dropped, so that case fails for its data and not for its
  // type. In the last one, 21 MiB of base64 decode to 15.75 MiB, just over the limit of 15.
  for (const [anexo, erro] of [
    [{ mime: 'video/mp4', base64: 'AAAA' }, /Esse tipo de arquivo/],
    [{ mime: 'image/png', base64: '' }, /vazio ou estragado/],
    [{ mime: 'image/png; x=1', base64: 'não é base64' }, /vazio ou estragado/],
    [{ mime: 'application/pdf', base64: 'A'.repeat(21 * 1024 * 1024) }, /grande demais/],
  ] as const) {
    const lida = await perguntas.lerOPedidoDeCadastro(disse('lê isto'), anexo);
    assert.match((!lida.ok && lida.motivo === 'anexo' && lida.erro) || '', erro);
  }
  assert.deepEqual(await perguntas.lerOPedidoDeCadastro([], null), { ok: false, motivo: 'sem-pergunta' });
  assert.equal(gemini.pedidos.length, antes);
  gemini.ficar('fora do formato');
  const lida = await perguntas.lerOPedidoDeCadastro(disse('coca 7,50'), null);
  assert.equal(!lida.ok && lida.erro, 'a IA respondeu fora do formato');
});

test('only the maker’s own account sells, at the prices of its table', async () => {
  // Waits for a later turn of the event loop, so that promise work begun by mostrar, which nobody
  // awaits, can finish first.
  const passar = () => new Promise(setImmediate);
  const alheia = abrir();
  alheia.doWhatsapp.ajustes.mostrar();
  await passar();
  // For an ordinary shop the wish to turn the mode on comes back as false instead of an error.
  assert.deepEqual(alheia.doWhatsapp.ajustes.mudancas({ modoVendedor: true }), {
    atendimentoModoVendedor: false,
  });

  const { doWhatsapp, estado, gemini } = abrir({ tipo: 'admin' });
  doWhatsapp.ajustes.mostrar();
  await passar();
  // What mudancas returns is a set of changes, not yet written anywhere; the test puts them into
  // the config itself.
  Object.assign(estado.config, doWhatsapp.ajustes.mudancas({ modoVendedor: true }));
  assert.ok(doWhatsapp.vendedor.ativo());
  const venda = { mensagem: 'quanto custa o nuvrapdv?', anteriores: [], midia: null };
  assert.match((await doWhatsapp.vendedor.conversar(venda)) ?? '', /NuvraPDV por R\$ 79,90/);
  assert.match(gemini.pedidos.at(-1)?.instrucao ?? '', /Quorve Softwares/);
  // Null means that the seller has nothing fit to send, whether the answer was held back or never
  // came.
  for (const humor of ['inventa preço', 'inventa link', 'fala de tecnologia', 'sem cota'] as const) {
    gemini.ficar(humor);
    assert.equal(await doWhatsapp.vendedor.conversar(venda), null, humor);
  }
});
