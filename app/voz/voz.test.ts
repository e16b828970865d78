/*
 * Holds whole conversations with the voice assistant against a test till running in a real page,
 * and checks both the spoken answers and what ends up in the cart, the books and the list of
 * screens opened. The till is opened once and reset before each test, while each assistant is
 * built afresh with its own clock and navigation log. Two assistants within one test therefore
 * share a cart but not their memory of questions. The page, the rewriting AI and the leading AI
 * can each be replaced to bring about slowness, absence or a chosen reply.
 */
import { deepEqual, equal, match, partialDeepStrictEqual } from 'node:assert/strict';
import { after, before, beforeEach, test } from 'node:test';
import { setTimeout as esperar } from 'node:timers/promises';
import { mandarNoCaixa } from '../../simulacao/pdv/servidor.ts';
import { PRAZO_ESTOURADO } from '../base/prazo.ts';
import { semOChamado } from '../ia/chamado.ts';
import { abrirCaixaDeTeste } from './caixa/caixaDeProva.ts';
import type { IaDaVoz } from './conversa/pensar.ts';
import { criarVozNoPrograma } from './voz.ts';

let caixa: Awaited<ReturnType<typeof abrirCaixaDeTeste>>;
before(async () => {
  caixa = await abrirCaixaDeTeste();
});
// Cart and books are shared by all tests, so without this the totals of one would leak into the
// next.
beforeEach(() => caixa.comecarDeNovo());
after(() => caixa.fechar());

/**
 * The till has a "Recebimento" too, which makes the name ambiguous and forces the question tested
 * below.
 */
const MAPA_DA_VITRINE = {
  abas: [{ aba: 'pedidos', nome: 'Pedidos' }],
  cartoes: [{ aba: 'loja', cartao: 'Recebimento', resumo: 'como a loja recebe' }],
};

/**
 * By default code runs in the real till page; a test passes its own function to delay, drop or
 * replace calls. The AI options are left out entirely unless given, so the plain case runs on the
 * rules alone.
 */
function falarCom(
  noCaixa = (codigo: string): Promise<unknown> => caixa.pagina.evaluate(codigo),
  daIA?: () => string,
  ia?: IaDaVoz,
) {
  const idas: string[] = [];
  // Time moves only through passar, so expiry can be tested to the millisecond without waiting.
  let hora = 0;
  const voz = criarVozNoPrograma({
    programa: {
      trocar: (aba) => idas.push(aba),
      // A call that fails in the page arrives as null, the same as having no page at all.
      noCaixa: (codigo) => noCaixa(codigo).catch(() => null),
      naVitrine: async () => MAPA_DA_VITRINE,
      abrirNaVitrine: (...lugar) => idas.push(`vitrine ${lugar.join(' ')}`),
    },
    semOChamado: (frase) => semOChamado(frase, 'Vuzevi'),
    agora: () => hora,
    ...(ia && { ia }),
    ...(daIA && { cabeca: { estado: () => 'pronto', comandar: async () => daIA() } }),
  });
  const dizer = async (frase: string, opcoes = {}) => (await voz.entenderEFazer(frase, opcoes)).resposta;
  return {
    voz,
    idas,
    dizer,
    passar: (ms: number) => {
      hora += ms;
    },
    /** Each sentence with the answer to it. */
    async conversar(falas: Record<string, string>): Promise<void> {
      // Sentences are spoken one after another in the order written, since each may depend on the
      // question before it. The same sentence cannot appear twice in one record: the later entry
      // would replace the earlier.
      for (const [frase, resposta] of Object.entries(falas)) equal(await dizer(frase), resposta, frase);
    },
  };
}

test('a sale by voice, from the first product to the payment', async () => {
  await falarCom().conversar({
    'Vuzevi, coloca dois guaraná e três água.': 'Coloquei 2 Guaraná lata, 3 Água mineral.',
    'quanto tá a conta?': 'Está dando 23 reais e 50 centavos: 2 Guaraná lata, 3 Água mineral.',
    'bota um pão': 'Qual pão? Tem na chapa ou de queijo.',
    'o de queijo': 'Coloquei 1 Pão de queijo.',
    '...': 'Não entendi. Tente de novo, falando o nome da aba ou do produto.',
    'tira uma água': 'Tirei 1 Água mineral. Ficou 2.',
    'troca a água por suco': 'Troquei 2 Água mineral por Suco de laranja.',
    'quanto dá dois açaí?': 'Dá 39 reais e 80 centavos: 2 Açaí 500 ml.',
    'em dinheiro, ele me deu cinquenta':
      'Abri o pagamento em dinheiro: recebendo 50 reais, o troco é 14 reais. Confirme na tela.',
  });
  // The swap kept the quantity: two waters became two juices. 13 + 5 + 18 makes 36, hence the
  // change of 14 from 50.
  deepEqual(await caixa.naVenda(), [
    'Guaraná lata 2 R$ 13,00',
    'Pão de queijo 1 R$ 5,00',
    'Suco de laranja 2 R$ 18,00',
  ]);
  // Speaking of cash only opens the payment; nothing is booked until it is confirmed on the
  // screen.
  deepEqual(caixa.livro.vendas, []);
  equal(await caixa.pagina.locator('#modalDaIA').count(), 0, 'the estimate would cover the payment');
});

test('which line leaves the cart is asked, and the answer never sells', async () => {
  const { conversar } = falarCom();
  // "O de queijo" answers a question about removal here, so it takes one out, where after "bota um
  // pão" the same words put one in.
  await conversar({
    'um pão na chapa e dois pães de queijo': 'Coloquei 1 Pão na chapa, 2 Pão de queijo.',
    'tira um pão': 'Qual pão? No carrinho tem na chapa ou de queijo.',
    'o de queijo': 'Tirei 1 Pão de queijo. Ficou 1.',
    'troca o pão por uma coxinha': 'Qual pão? No carrinho tem na chapa ou de queijo.',
    'o primeiro': 'Troquei 1 Pão na chapa por Coxinha de frango.',
  });
  deepEqual(await caixa.naVenda(), ['Pão de queijo 1 R$ 5,00', 'Coxinha de frango 1 R$ 7,50']);
});

test('what is said of several things is settled one by one, and paid for once all of it is', async () => {
  // The payment waits for the open question. Only when the bread is settled does it open, with
  // 7.50 + 2 × 5 = 17.50.
  await falarCom().conversar({
    'uma coxinha e dois pão e fecha no pix':
      'Coloquei 1 Coxinha de frango. Qual pão? Tem na chapa ou de queijo.',
    'de queijo':
      'Coloquei 2 Pão de queijo. Abri o pagamento no PIX: 17 reais e 50 centavos. Confirme na tela.',
  });
  // Closes the payment but keeps the cart, so the next assistant goes on with the same sale.
  await caixa.pagina.evaluate('fecharPagamento()');
  await falarCom().conversar({
    'dois queijo minas': 'Quantos gramas de Queijo minas kg?',
    'meio quilo': 'Coloquei 0,5 quilo de Queijo minas kg.',
    'dá dois reais de desconto': 'Dou R$ 2,00 de desconto?',
    não: 'Tudo bem, deixei como está.',
  });
  // The discount was declined and left no trace. Half a kilo at 24.95 also shows that the weight
  // was entered as 0.5 and not as a count.
  deepEqual(await caixa.naVenda(), [
    'Coxinha de frango 1 R$ 7,50',
    'Pão de queijo 2 R$ 10,00',
    'Queijo minas kg 0,5 kg R$ 24,95',
  ]);
});

test('the till, its reports and every screen', async () => {
  const { conversar, idas } = falarCom();
  await conversar({
    'fecha o caixa': 'Confirme na tela para fechar o caixa.',
    'quanto vendi hoje': 'Hoje: 0 reais em 0 vendas.',
    'abre o dashboard': 'Abrindo Dashboard.',
    'abre as skins': 'O caixa não deixou abrir Skins. O motivo está na tela.',
    'abre as etiquetas': 'Abrindo Etiquetas no caixa.',
    'onde fica o recebimento?': 'Qual? Recebimento no caixa ou Recebimento na Vitrine.',
    'a da vitrine': 'Abrindo Recebimento na Vitrine.',
    'abre a borracharia': 'Não achei nenhuma tela chamada borracharia.',
    'abre o whatsapp': 'Abrindo WhatsApp.',
  });
  // The unknown screen asked for between these two added no entry of its own.
  deepEqual(idas.slice(-2), ['vitrine loja Recebimento', 'whatsapp']);
  // "Fecha o caixa" merely brings up the confirmation, so the till must still be open.
  equal(caixa.livro.aberto, true);
});

test('a question is forgotten after a while, and noise at the counter does nothing', async () => {
  const { dizer, passar } = falarCom();
  await dizer('bota um pão');
  // When the name is required, a sentence without it gets an empty answer and leaves the pending
  // question untouched.
  equal(await dizer('coloca duas água', { exigeChamado: true }), '');
  equal(await dizer('Vuzevi!'), 'Pode falar.');
  // Exactly 90 seconds still counts as in time; one millisecond more, further down, does not.
  passar(90_000);
  equal(await dizer('ô Vuzevi, o de queijo', { exigeChamado: true }), 'Coloquei 1 Pão de queijo.');
  await dizer('tira o pão de queijo');
  await dizer('bota um pão');
  passar(90_001);
  equal(await dizer('a primeira'), 'Não entendi. Tente de novo, falando o nome da aba ou do produto.');
  // The one roll added was taken out again, and neither the overheard water nor the late answer
  // put anything in.
  equal((await caixa.naVenda()).length, 0);
});

test('what was changed last is forgotten after a while, whatever is asked in between', async () => {
  const { dizer, passar } = falarCom();
  for (const dita of ['uma água', 'uma coxinha', 'mais uma água']) await dizer(dita);
  // The first round waits one minute, and "mais uma" raises the water from 2 to 3. The second
  // waits two, and the same words change nothing. The question asked each minute must not renew
  // the memory, or the second round would add a fourth.
  for (const esperas of [1, 2]) {
    for (let i = 0; i < esperas; i++) {
      passar(60_000);
      await dizer('quanto deu?');
    }
    await dizer('mais uma');
    deepEqual(await caixa.naVenda(), ['Água mineral 3 R$ 10,50', 'Coxinha de frango 1 R$ 7,50']);
  }
});

test('what the page is still busy with is not called a failure, and without a page nothing is said to be done', async () => {
  // Only adding to the cart runs out of time; reading the catalogue still works, so the order gets
  // as far as the page.
  const lenta = falarCom(async (codigo) =>
    codigo.includes('adicionarAoCarrinho') ? PRAZO_ESTOURADO : caixa.pagina.evaluate(codigo),
  );
  equal(await lenta.dizer('coloca duas água'), 'Mandei fazer — está terminando na tela.');
  // With every call giving null, each kind of request must say that it failed. The product is "not
  // found" because there is no list to look in.
  await falarCom(async () => null).conversar({
    'abre o caixa com cem': 'O caixa não está aberto neste computador.',
    'quanto tá a conta': 'O caixa não está aberto neste computador.',
    'paga no pix': 'O caixa não está aberto neste computador.',
    'quanto vendi hoje': 'Não consegui ler as vendas de hoje.',
    'quem está devendo?': 'O caixa não está aberto neste aparelho.',
    'coloca duas água': 'Não achei água.',
  });
});

test("the shop's books are asked in between, and the till stays where it is", async () => {
  const { conversar, idas } = falarCom();
  const modal = caixa.pagina.locator('#modalDaIA');
  // The bread question stays open through all that follows and is answered only near the end of
  // the test.
  await conversar({
    'bota um pão': 'Qual pão? Tem na chapa ou de queijo.',
    'quanto o José deve?': 'José Antônio da Conceição deve R$ 48,50. O limite é R$ 200,00.',
  });
  // Line breaks are folded into single spaces, so layout does not matter. What may still be bought
  // is the limit less the debt: 200 - 48.50 = 151.50.
  equal(
    (await modal.innerText()).replace(/\s+/g, ' '),
    '📒 José Antônio da Conceição ✕ Deve R$ 48,50 Limite R$ 200,00 Ainda pode pegar R$ 151,50 Dependentes 1 Da ficha do cliente no caixa.',
  );
  await conversar({
    'quanto a Patrícia deve?':
      'Patrícia Gonçalves compra na conta de José Antônio da Conceição. Pergunte quanto José Antônio da Conceição deve.',
    'quantas comandas abertas?': 'Tem 2 comandas abertas, somando R$ 83,30.',
    'quanto deu a mesa sete?': 'A COMANDA 007 · Mesa 7 está em R$ 26,50, com 1 lançamento.',
    'o que está acabando?': 'Nada está acabando: todo produto tem mais de 5 no estoque.',
    'quanto tem na gaveta?': 'O caixa está aberto. Na gaveta deve ter R$ 100,00 em dinheiro.',
    'qual o endereço da loja?':
      'O endereço da loja é Rua das Palmeiras, 120 — Centro — São Paulo/SP — CEP 01000-000.',
  });
  deepEqual(idas, []);

  // From here on the customer list and the till summary cannot be read. The replies must admit it
  // or tell only what is still known: that the till is open, without an amount.
  await mandarNoCaixa(new URL(caixa.pagina.url()).origin, {
    livro: { reservado: ['/api/clientes', '/api/caixa/resumo'] },
  });
  await conversar({
    'quem está devendo?': 'Não consegui ler os clientes do caixa agora.',
    'quanto tem na gaveta?': 'O caixa está aberto.',
  });
  // A failed question also has to clear the card of the previous one, which would otherwise look
  // like its answer.
  equal(await modal.count(), 0, 'it answered the question before');
  await conversar({ 'o de queijo': 'Coloquei 1 Pão de queijo.' });

  // Holds back the first question by 300 ms, so that its data arrives after that of the second.
  const comAPrimeiraLenta = falarCom(async (codigo) => {
    if (codigo.includes('"devedores"')) await esperar(300);
    return caixa.pagina.evaluate(codigo);
  });
  await Promise.all(
    ['quem deve?', 'quantas comandas abertas?'].map((frase) => comAPrimeiraLenta.dizer(frase)),
  );
  // The card belongs to the question asked last, not to the one whose data came last.
  match(await modal.innerText(), /Comandas abertas/);
});

test('the AI puts a phrase into words that the rules know, unless it is called off meanwhile', async () => {
  let cancelada = false;
  // Cancelling from inside the AI's reply hits the moment between understanding and acting, when
  // the order is known but the cart is still untouched.
  const { voz } = falarCom(undefined, () => {
    cancelada = true;
    return 'coloca 2 água';
  });
  const frase = 'minha filha bebeu duas água lá fora';
  const { resposta } = await voz.entenderEFazer(frase, { cancelada: () => cancelada });
  deepEqual([resposta, await caixa.naVenda()], ['', []]);
  // The same sentence without the cancellation does sell, so the empty cart above was due to the
  // cancellation alone.
  partialDeepStrictEqual(await voz.entenderEFazer(frase), {
    resposta: 'Coloquei 2 Água mineral.',
    entendi: 'coloca 2 água',
  });
});

test('where the AI leads it sells by itself, and where it gives nothing the rules do', async () => {
  // A queue with one entry for each time the AI is asked. Null, or an empty queue, makes the AI
  // fail, and the rules take the sentence.
  const respostas: (object | null)[] = [];
  const { dizer } = falarCom(undefined, undefined, {
    temChave: () => true,
    lerNome: () => ({ nomeDaIA: 'Vuzevi' }),
    nomeDaLoja: () => '',
    async perguntar({ sistema }) {
      const resposta = respostas.shift();
      // The product's id is read from the catalogue lines in the prompt, as the test cannot know
      // it beforehand. It replaces the placeholder together with its quotes, so the JSON carries a
      // number.
      const [, guarana] = /^(\d+) \| Guaraná lata/m.exec(sistema) ?? [];
      const texto = JSON.stringify(resposta)?.replace('"GUARANÁ"', guarana ?? '');
      return resposta ? { ok: true, texto } : { ok: false };
    },
  });
  respostas.push({
    ouvi: 'dois guaraná no dinheiro, ele me deu vinte',
    fala: 'Fechado! O troco é R$ 7,00.',
    acoes: [
      { tipo: 'colocar', produto: 'GUARANÁ', quantidade: 2 },
      { tipo: 'fechar_venda', forma: 'Dinheiro', recebido: 20 },
    ],
  });
  equal(await dizer('dois guaraná no dinheiro, ele me deu vinte'), 'Fechado! O troco é R$ 7,00.');
  // Unlike the rules, which stop at the payment screen, the leading AI books the sale: one in the
  // books and an empty cart.
  deepEqual([caixa.livro.vendas.length, await caixa.naVenda()], [1, []]);

  // The first sentence falls to the rules. The second gets an AI reply with neither words nor
  // actions, which is passed on as silence.
  respostas.push(null, { ouvi: 'bom dia, tudo bem?', fala: '', acoes: [] });
  equal(await dizer('coloca duas água'), 'Coloquei 2 Água mineral.');
  equal(await dizer('bom dia, tudo bem?', { exigeChamado: true }), '');

  // What the till has asked is settled by what the AI does next.
  respostas.push(
    null,
    {
      ouvi: 'mais um guaraná',
      fala: 'Feito!',
      acoes: [{ tipo: 'colocar', produto: 'GUARANÁ', quantidade: 1 }],
    },
    null,
  );
  // The AI fails here, so the rules ask before emptying the cart.
  equal(await dizer('tira tudo'), 'Tiro Água mineral?');
  await dizer('mais um guaraná');
  // This yes comes too late: the AI's sale has already done away with the question, and the two
  // waters must stay in the cart.
  await dizer('sim');
  deepEqual(await caixa.naVenda(), ['Água mineral 2 R$ 7,00', 'Guaraná lata 1 R$ 6,50']);
});
