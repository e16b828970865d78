/*
 * Puts the robot that answers customers through scripted conversations and single decisions. In
 * the scripts given to conversar, a line with > is the customer's, the lines below it say what the
 * reply holds or leaves out, and brackets let time pass or change the shop. Tests about limits,
 * pauses and plans use abrir instead, whose clock moves only when the test moves it, so hours and
 * days pass without waiting.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { msDeProcessador } from '../../../simulacao/msDeProcessador.ts';
import { mercadoDeProva } from '../../produtos/catalogoDeProva.ts';
import { Atendente, type OpcoesDoAtendente } from './atendente.ts';
import { conversar, MERCADINHO, RESTAURANTE } from './conversaDeProva.ts';

const MINUTO = 60_000;

function abrir(opcoes: OpcoesDoAtendente = MERCADINHO) {
  // Held in an object, so that moving agora changes the robot's clock and the time of the next
  // message together.
  const relogio = { agora: 1_800_000_000_000 };
  const atendente = new Atendente({ ...opcoes, agora: () => relogio.agora });
  // The campos come last and override any field; without them a message is exactly as old as the
  // clock, so it is never too old to answer.
  const escrever = (texto: string, campos = {}) =>
    atendente.decidir({
      telefone: 'ana',
      nome: 'Ana',
      texto,
      tipo: 'texto',
      minha: false,
      quando: relogio.agora,
      ...campos,
    });
  return { relogio, atendente, escrever };
}

// The first 2 comes before any menu and so brings one instead of choosing. 9 is beyond the two
// options and shows them again, though the menu is fresh. After 31 minutes the 2 has gone stale as
// well, while “opção 1” right behind the new menu chooses.
test('the menu goes once in half an hour, and its numbers count only while it is fresh', () =>
  conversar(
    MERCADINHO,
    `
    > 2
    *1* — Ver a minha conta
    *2* — Falar com uma pessoa
    > 9
    *2* — Falar com uma pessoa
    > alô?
    (silêncio: menu já foi há pouco)
    [passam minutos: 31]
    > 2
    *1* — Ver a minha conta
    > opção 1
    (a conta)
    `,
  ));

test('what only people know is left to them at once, and the robot goes on taking orders', () =>
  conversar(
    MERCADINHO,
    `
    > tem vaga de emprego aí?
    alguém te responde em instantes
    (não diz *1*)
    > beleza, fico no aguardo
    (silêncio
    > me vê 2 coxinha
    • 2x Coxinha
    `,
  ));

// No menu has gone out here: the answer about the price counts like one, so the remark after it is
// met with silence.
test('whoever only talks on about an answer gets no menu', () =>
  conversar(
    MERCADINHO,
    `
    > quanto tá o red bull?
    R$ 11,00
    > nossa que caro kkkk
    (silêncio: menu já foi há pouco)
    `,
  ));

// She read her menu while cardapio was empty. The dishes that arrive afterwards can shift the
// numbers, but her 2 keeps the meaning it had on her screen.
test('a number means what the customer reads, also when the menu has changed since', () =>
  conversar(
    { ...RESTAURANTE, cardapio: [] },
    `
    > oi
    *2* — Falar com uma pessoa
    [o cardápio chega]
    > 2
    alguém te responde em instantes
    `,
  ));

test('options are chosen by their words, and tabs by the code on their paper', () => {
  // Each row is a conversation of its own, so a bare 007 has no request for the bill before it and
  // brings the menu. “contato” begins with the letters of “conta” and still does not ask for it.
  for (const [texto, resposta] of [
    ['a conta por favor', '(a conta)'],
    ['quanto deu?', '(a conta)'],
    ['segue o contato dele', '*1* — Ver a minha conta'],
    ['007-8149', '(comanda 007-8149)'],
    ['TMP-7-81af', '(comanda TMP-7-81af)'],
    ['é a comanda 007-8149', '(comanda 007-8149)'],
    ['0078149', '(comanda 0078149)'],
    ['conta 007-8149', '(comanda 007-8149)'],
    ['atendente 007-8149', 'alguém te responde em instantes'],
    ['007', '*1* — Ver a minha conta'],
    ['vou pagar 100 reais e 8149 de gorjeta', '*1* — Ver a minha conta'],
  ]) {
    conversar(MERCADINHO, `> ${texto}\n${resposta}`);
  }
  // Once the bill was asked for, a bare number is read as a tab. Each answer renews the wait:
  // “mesa 8” comes 18 minutes after “conta” but 9 after the last answer, and counts; 009 comes
  // after 11 and does not.
  conversar(
    MERCADINHO,
    `
    > conta
    [passam minutos: 9]
    > 007
    (comanda 007)
    [passam minutos: 9]
    > mesa 8
    (comanda mesa 8)
    [passam minutos: 11]
    > 009
    *1* — Ver a minha conta
    `,
  );
});

test("the shop's own menu holds what the shop wrote and what leads somewhere today", () => {
  // The entry with a blank text gets no number, so four entries make three lines. “wi-fi” as the
  // shop wrote it must also catch a customer's “wifi”.
  const opcoesProprias: OpcoesDoAtendente['opcoesProprias'] = [
    { tipo: 'texto', titulo: 'Horário', texto: 'Das 8 às 18h', palavras: ['horário', 'wi-fi'] },
    { tipo: 'texto', titulo: 'Sem resposta', texto: ' ', palavras: [] },
    { tipo: 'conta', titulo: 'Minha conta', texto: '', palavras: [] },
    { tipo: 'pedido', titulo: 'Pedir', texto: '', palavras: [] },
  ];
  const daLoja = { opcoesProprias, boasVindas: ' Oi, gente! ', linhaDoRobo: '' };
  conversar(
    { ...RESTAURANTE, ...daLoja },
    `
    > oi
    Oi, gente!
    *1* — Horário
    *2* — Minha conta
    *3* — Pedir
    (não diz automático)
    > 1
    Das 8 às 18h
    > tem wifi?
    Das 8 às 18h
    > 3
    *Cardápio de hoje — Cantina*
    `,
  );
  // Without temPdv the bill leads nowhere, and ordering drops out here too, which leaves one
  // numbered line.
  conversar({ ...MERCADINHO, ...daLoja, temPdv: false }, '> oi\n*1* — Horário\n(não diz *2*)');
  // An empty list stands as the shop's choice and does not bring the standard menu back.
  conversar({ ...MERCADINHO, opcoesProprias: [], linhaDoRobo: '' }, '> oi\n(silêncio: menu vazio)');
});

test('the robot answers only what is new, from a customer, and while it is on', () => {
  const { atendente, escrever, relogio } = abrir({ ...MERCADINHO, ligado: false });
  const motivo = (...dito: Parameters<typeof escrever>) => {
    const plano = escrever(...dito);
    // A plan that stays silent tells why in motivo; for the others the action is compared.
    return 'motivo' in plano ? plano.motivo : plano.acao;
  };
  assert.equal(motivo('oi'), 'atendimento desligado');
  atendente.configurar({ ligado: true });
  assert.equal(motivo('oi', { telefone: '' }), 'sem telefone');
  assert.equal(motivo('oi', { minha: true }), 'quem falou foi a loja');
  // Five minutes is the last age that gets an answer, and one millisecond more is too old. NaN
  // makes every comparison false, so it has its own case: a message without a usable time counts
  // as old.
  assert.equal(motivo('oi', { quando: relogio.agora - 5 * MINUTO - 1 }), 'mensagem velha');
  assert.equal(motivo('oi', { quando: Number.NaN }), 'mensagem velha');
  assert.equal(motivo('oi', { quando: relogio.agora - 5 * MINUTO }), 'menu');
});

test('replies have an hourly limit, larger for a chat with an order and one for the whole shop', () => {
  const { escrever, relogio } = abrir(RESTAURANTE);
  const quantas = (vezes: number, dizer: (vez: number) => ReturnType<typeof escrever>) =>
    Array.from({ length: vezes }, (_, vez) => dizer(vez)).filter(({ acao }) => acao !== 'nada').length;
  assert.equal(
    quantas(20, () => {
      relogio.agora += MINUTO;
      return escrever('conta');
    }),
    10,
  );
  // Two hours clear the hourly count that the first run has filled.
  relogio.agora += 120 * MINUTO;
  escrever('cardapio');
  // The answer to “cardapio” has used one already: 1 + 29 = 30 for a chat with an order.
  assert.equal(
    quantas(40, () => escrever('1')),
    29,
  );
  // Every message has another phone, so no chat reaches its own limit. The clock has stood still
  // since “cardapio”, so those 30 answers count as well: 30 + 50 = 80 for the shop.
  assert.equal(
    quantas(200, (vez) => escrever('oi', { telefone: `cliente ${vez}` })),
    50,
  );
});

test('the shop can take the robot out of one chat, until that chat has been quiet for 20 minutes', () => {
  const { atendente, escrever, relogio } = abrir();
  const passar = (minutos: number) => {
    relogio.agora += minutos * MINUTO;
  };
  atendente.pausar('ana');
  assert.equal(escrever('oi', { telefone: 'bia' }).acao, 'menu');
  passar(15);
  assert.equal(atendente.pausadoNaConversa('ana', relogio.agora + 180 * MINUTO), true);
  passar(15);
  atendente.lojaFalou('ana');
  passar(15);
  assert.equal(escrever('oi?').acao, 'nada');
  // In minutes since the pause: the chat speaks at 15, the shop at 30 and the customer at 45, each
  // before 20 quiet minutes are over. The end is now 45 + 20 = 65; the message stamped 180 minutes
  // ahead would have put it at 15 + 180 + 20 = 215.
  assert.equal(
    atendente.pausaDe('ana'),
    relogio.agora + 20 * MINUTO,
    'a clock that runs ahead pushes no further',
  );
  // Minute 66, one past the end.
  passar(21);
  assert.equal(atendente.pausaDe('ana'), 0);
  assert.equal(escrever('oi').acao, 'menu');
  atendente.pausar('ana');
  atendente.retomar('ana');
  assert.equal(escrever('conta').acao, 'opcao');
  assert.equal(atendente.pausaDe('ninguém'), 0);
});

test('a reading is tried for free: nothing counts before the answer has left', () => {
  const { atendente, escrever, relogio } = abrir();
  const mensagem = {
    telefone: 'ana',
    nome: 'Ana',
    tipo: 'texto',
    minha: false,
    quando: relogio.agora,
  } as const;
  // pensar hands back a plan and stores nothing, so ana still has no order and her question gets
  // the bill.
  const pensada = atendente.pensar({ ...mensagem, texto: 'quero 2 coxinha' }, null);
  assert.equal(pensada.plano.acao, 'pedido');
  assert.equal(atendente.montandoPedido('ana'), false);
  assert.equal(escrever('quanto deu?').acao, 'opcao');
  // From here on the order is hers, and the same question gets its total.
  atendente.valer('ana', pensada);
  const plano = escrever('quanto deu?');
  assert.match('texto' in plano ? plano.texto : '', /Total: R\$ 14,00/);
});

test('the menu offers to order from the very message on for which the shop has its AI key', () => {
  let comChave = false;
  // Given as a function, pedidos is asked again at each reading of opcoes, so no call to
  // configurar is needed when the key comes or goes.
  const { atendente } = abrir({ ...RESTAURANTE, pedidos: () => comChave });
  const oferece = () => atendente.opcoes.some(({ tipo }) => tipo === 'pedido');
  assert.equal(oferece(), false);
  comChave = true;
  assert.equal(oferece(), true);
  comChave = false;
  assert.equal(oferece(), false);
});

test('a chat that was quiet for a day is forgotten', () => {
  const { atendente, escrever, relogio } = abrir();
  escrever('oi');
  relogio.agora += 25 * 60 * MINUTO;
  // Somebody else has to write: a message from ana would bring her a new menu and hide whether the
  // old one was dropped.
  escrever('oi', { telefone: 'bia' });
  assert.equal(atendente._estado('ana').conversa.menu, null);
});

test('no message holds the program up, however long or odd it is', () => {
  const { escrever, relogio } = abrir({ ...RESTAURANTE, catalogo: mercadoDeProva(5000) });
  const compras = Array.from({ length: 30 }, (_, i) => `${i + 1} skol lata e amstel ${i}`).join('\n');
  // Long repetitions, blanks and endless words are where a backtracking pattern or a comparison of
  // all pairs grows much faster than the text.
  for (const texto of [
    'e isso '.repeat(200),
    'e ai '.repeat(200),
    compras,
    'quero '.repeat(2000),
    'troca a '.repeat(2000),
    'não, '.repeat(2000),
    ' '.repeat(60_000),
    '1 '.repeat(20_000),
    'a'.repeat(60_000),
  ]) {
    // The best of several: the first ones are not compiled yet.
    const tempos = Array.from({ length: 40 }, () => {
      // The clock moves an hour each round, so every round has a new chat and fresh hourly limits.
      const telefone = String(relogio.agora);
      relogio.agora += 60 * MINUTO;
      // Opens an order first, so the odd text is read with a cart in play; it also proves that no
      // limit has silenced the robot, which would make the time meaningless.
      assert.notEqual(escrever('quero 2 skol', { telefone }).acao, 'nada');
      return msDeProcessador(() => escrever(texto, { telefone }));
    });
    // As long as anything may hold the program up; thirty lines in a shop of 5,000 products take about twenty.
    assert.ok(Math.min(...tempos) < 50, `${Math.min(...tempos)} ms for “${texto.slice(0, 20)}…”`);
  }
});
