import assert from 'node:assert/strict';
import { test } from 'node:test';
import { CATALOGO_DE_PROVA } from '../../produtos/catalogoDeProva.ts';
import { ACEITA, ANA, ASSUMIR, abrirLoja, CATALOGO } from './lojaDeProva.ts';

const MINUTO = 60_000;

test('the till answers for bills in its own words, and nobody invents one for it', async () => {
  // What these return is sent as it stands, a refusal too: the robot adds no judgement about whose
  // tab it is.
  const pdv = {
    pedirAConta: async (telefone: string) => `Conta de ${telefone}: R$ 56,80`,
    identificarAComanda: async (_: string, codigo: string) => `A comanda ${codigo} é de outra pessoa.`,
    lerLigacao: () => ({ chave: 'k', porta: 1 }),
  };
  const loja = abrirLoja({ pdv });
  assert.deepEqual(await loja.escrever('a conta por favor'), [`Conta de ${ANA}: R$ 56,80`]);
  assert.deepEqual(await loja.escrever('007-8149'), ['A comanda 007-8149 é de outra pessoa.']);
  // Without a till there is no text for the tab, and `textoDaResposta` falls back on the
  // attendant's own sentence.
  const semPdv = abrirLoja();
  assert.match(
    (await semPdv.escrever('007-8149')).join(),
    /^Não consegui ver a sua conta agora\. Chame o garçom/,
  );
});

test('a call for a person rings before the robot has spoken', async () => {
  let tocouAntes = false;
  const loja = abrirLoja({
    enviar: async () => {
      // Looked at from inside the sending: `textoDaOpcao` raises the event before the robot pauses
      // and speaks, so it must already be there.
      tocouAntes = loja.tiposDosEventos().includes('quer-gente');
      return { ok: true, id: null, conversa: null };
    },
  });
  await loja.escrever('quero falar com uma pessoa');
  assert.ok(tocouAntes);
});

test('“tem alguém aí?” calls nobody when her order stands right behind it', async () => {
  for (const [ditos, toca] of [
    [['oi', 'tem alguém aí?', 'quero 2 coxinhas'], false],
    [['oi', 'tem alguém aí?'], true],
  ] as const) {
    const loja = abrirLoja();
    // Not awaited one by one, so the order already stands behind the question when that is
    // decided. `responder` then leaves the question before the step that would ring.
    await Promise.all(ditos.map((dito) => loja.escrever(dito)));
    assert.equal(loja.tiposDosEventos().includes('quer-gente'), toca);
  }
});

test('what only people can answer rings before anything is ordered, whatever goods it names', async () => {
  const loja = abrirLoja();
  // The wish for pizza in the same message must not turn the question into a mere order.
  await loja.escrever('vocês alugam freezer? quero pizza');
  assert.ok(loja.tiposDosEventos().includes('quer-gente'));
});

test('what a thing is like is no reason to ring for whoever goes on ordering', async () => {
  // What follows the question, and whether the shop is called: she falls silent, she orders, or a
  // person of the shop has spoken. The last two take her off the list of those who wait.
  for (const [depois, toca] of [
    [async () => {}, true],
    [(loja: ReturnType<typeof abrirLoja>) => loja.escrever('me vê 2 coxinha'), false],
    [async (loja: ReturnType<typeof abrirLoja>) => loja.robo.lojaFalou(ANA), false],
  ] as const) {
    const loja = abrirLoja();
    await loja.escrever('a coxinha é de hoje?');
    // Nobody is called at once; she is given time to order first.
    assert.ok(!loja.tiposDosEventos().includes('quer-gente'));
    await depois(loja);
    // One round for each letter, so four. The first, at 60 seconds, is past the 45 of
    // `MS_ATE_CHAMAR` and calls. That also removes her from the list, so the other three add
    // nothing.
    for (const _ of 'duas') {
      loja.relogio.agora += MINUTO;
      loja.robo.conferir();
    }
    assert.equal(loja.tiposDosEventos().filter((um) => um === 'quer-gente').length, toca ? 1 : 0);
  }
});

test('where a person of the shop has paused the robot it is silent, also about the order it knows', async () => {
  const loja = abrirLoja();
  const pedido = { id: 'p9', numero: 9, cliente_telefone: '(11) 98888-7777', status: 'accepted' };
  await loja.escrever('oi');
  await loja.robo.avisarOStatus(pedido, 'accepted');
  // Paused under one spelling of the number and released under another: both have to lead to the
  // same chat.
  loja.robo.pausar('(11) 98888-7777', true);
  assert.deepEqual(await loja.escrever('cadê meu pedido?'), []);
  assert.deepEqual(await loja.escrever('quero 2 coxinha'), []);
  loja.robo.pausar(ANA, false);
  assert.match((await loja.escrever('cadê meu pedido?')).join(), /\*9\* está \*aceito/);
  // Switched off is less strict than paused: the question about an order still has its answer, and
  // only the ordering stops.
  loja.atendente.configurar({ ligado: false });
  assert.match((await loja.escrever('cadê meu pedido?')).join(), /\*9\*/);
  assert.deepEqual(await loja.escrever('quero 2 coxinha'), []);
});

test('the shopkeeper is told what really becomes of her next message', async () => {
  const doCelular = { minha: true } as const;
  // The state that `presenca` should name, the way into it, and whether her next message is
  // answered.
  for (const [faz, antes, responde] of [
    ['responde', async () => {}, true],
    ['desligado', async ({ atendente }) => atendente.configurar({ ligado: false }), false],
    ['pausado', async ({ robo }) => robo.pausar(ANA, true), false],
    ['chamou-gente', ({ escrever }) => escrever('quero falar com uma pessoa'), false],
    ['ajuda', async ({ robo }) => robo.lojaFalou(ANA), false],
    ['ajuda', ({ escrever }) => escrever('Oi, é a Marina!', doCelular), false],
    // The phone's own greeting comes at once, and nobody has written it.
    [
      'responde',
      async ({ escrever }) => [await escrever('tem coxinha?'), await escrever('Olá!', doCelular)],
      true,
    ],
    [
      'no-limite',
      async ({ escrever }) => {
        // Ten answers in a row use up what the robot may say in one chat.
        for (let i = 0; i < 10; i++) await escrever('tem coxinha?');
      },
      false,
    ],
  ] as [string, (loja: ReturnType<typeof abrirLoja>) => Promise<unknown>, boolean][]) {
    const loja = abrirLoja();
    await loja.escrever('bom dia');
    loja.relogio.agora += 31 * MINUTO;
    await antes(loja);
    const { faz: dito, ate } = loja.robo.presenca(ANA);
    assert.equal(dito, faz);
    // Compares what was announced with what really happens, so the two cannot drift apart.
    assert.equal((await loja.escrever('oi')).length > 0, responde, faz);

    // `ate` may lie before the present moment, and the clock must not go back, hence the larger of
    // the two.
    loja.relogio.agora = Math.max(ate, loja.relogio.agora) + 31 * MINUTO;
    // Being switched off is the one state here that does not run out by itself.
    assert.equal(
      loja.robo.presenca(ANA).faz,
      faz === 'desligado' ? faz : 'responde',
      'it ends when it was said to',
    );
    await antes(loja);
    loja.robo.pausar(ANA, false);
    // Taking the pause off also ends a call for a person and a colleague's turn. It neither
    // switches the robot on nor gives back answers already used up.
    if (faz !== 'desligado' && faz !== 'no-limite') assert.equal(loja.robo.presenca(ANA).faz, 'responde');
  }
});

test('who is being answered by a person hears of the robot only what she asks it', async () => {
  const loja = abrirLoja();
  await loja.escrever('oi');
  loja.relogio.agora += 40 * MINUTO;
  loja.robo.lojaFalou('(11) 98888-7777');
  // Small talk belongs to the person who is helping her; the price question below is one that the
  // robot can answer itself.
  assert.deepEqual(await loja.escrever('que bom, já passo aí!'), []);
  assert.deepEqual(await loja.escrever('📷 Foto', { tipo: 'imagem' }), []);
  assert.match((await loja.escrever('tem coxinha?')).join(), /R\$ 7,00/);
  // An hour after the shop's words the chat is the robot's again, greeting included.
  loja.relogio.agora += 61 * MINUTO;
  assert.match((await loja.escrever('oi')).join(), /atendimento automático/);
});

test('an order from before the program started is asked of the store, and yesterday’s is no answer', async () => {
  // Months count from 0, so this is 5 September at 11:30, local time.
  const agora = new Date(2026, 8, 5, 11, 30).getTime();
  const feito = (horas: number, campos = {}) => ({
    id: `p${horas}`,
    numero: horas,
    total: 20,
    created_at: new Date(agora - horas * 60 * MINUTO).toISOString(),
    ...campos,
  });
  // Thirty hours back is 05:30 of the day before, while 2 and 5 hours back are 09:30 and 06:30 of
  // today. The newest of today has to win, though it does not come first.
  const lista = [feito(30), feito(2, { status: 'in_transit' }), feito(5)];
  const loja = abrirLoja({
    rotas: { 'GET /api/stores/loja1/pedidos-do-numero': () => Response.json(lista) },
  });
  assert.deepEqual(await loja.escrever('cadê meu pedido?'), [
    'Seu pedido *2* está *a caminho 🛵*.\nTotal: R$ 20,00',
  ]);
  // Leaves only the order of the day before.
  lista.splice(1);
  // Another number, because the order found for the first one is remembered by now and would be
  // told again without asking the store.
  const outra = await loja.escrever('cadê meu pedido?', { telefone: '5511977776666' });
  assert.doesNotMatch(outra.join(), /Seu pedido/);
});

test('an order that is being put together is not the order that she asks about', async () => {
  const loja = abrirLoja();
  await loja.escrever('oi');
  // Gives her an order that the robot knows, so that "meu pedido" could be taken for a question
  // about it. `pedidoPerguntado` looks first whether she is putting one together.
  await loja.robo.avisarOStatus({ id: 'p9', cliente_telefone: ANA, status: 'delivered' }, 'recebido');
  await loja.escrever('quero 2 coxinha');
  assert.match((await loja.escrever('fecha meu pedido')).join(), /Coxinha/);
});

test('old messages stay with people, whatever the time is on the counter’s computer', async () => {
  const certa = new Date(2026, 8, 5, 11, 30);
  const rotas = {
    // The `Date` header is where `acertar` reads the right time.
    [ASSUMIR]: () => Response.json({ ok: true, meu: true }, { headers: { Date: certa.toUTCString() } }),
  };
  const loja = abrirLoja({ rotas });
  // The counter's clock is now three hours ahead, while `quando` goes on in true time.
  loja.relogio.agora += 180 * MINUTO;
  const quando = certa.getTime();
  // Moved by the same three hours, the message is still 20 minutes old, and too old to answer.
  assert.deepEqual(await loja.escrever('quero 2 coxinha', { quando: quando - 20 * MINUTO }), []);
  // Without the correction this one would look three hours old and be left to people as well.
  assert.match((await loja.escrever('quero 2 coxinha', { quando })).join(), /2x Coxinha/);
});

test('a reply says how long it took', async () => {
  const loja = abrirLoja();
  await loja.escrever('oi', { quando: loja.relogio.agora - 1500 });
  const robo = loja.caixa.conversa(ANA)?.mensagens.at(-1)?.robo;
  // The clock does not move during the robot's pauses, so only the 1500 ms that the message was
  // already old are counted.
  assert.equal(robo?.total, 1500);
  assert.ok(Object.values(robo ?? {}).every((tempo) => tempo !== null));
  // The pauses asked for lie in the range that `responder` gives to `respirar`.
  assert.ok(loja.esperas.every((ms) => ms >= 2000 && ms < 5000));
  // The times are noted once the message has left, so whoever shows the chat has to hear that it
  // changed.
  assert.ok(loja.tiposDosEventos().includes('mensagem-mudou'));
});

test('a silent server keeps no customer waiting, and what it says late serves her next message', async (t) => {
  // Only `setTimeout` is mocked; `setImmediate` stays real and can be used below to let pending
  // work finish.
  t.mock.timers.enable({ apis: ['setTimeout'] });
  const catalogo = Promise.withResolvers<Response>();
  const loja = abrirLoja({ rotas: { [CATALOGO]: () => catalogo.promise } });
  const lidas = loja.escrever('quero 2 coxinha');
  // Lets the waiting promises run first, so that the timers they start exist before the time
  // moves.
  const passar = async (ms: number) => {
    for (let i = 0; i < 20; i++) await Promise.resolve();
    t.mock.timers.tick(ms);
  };
  // Silent at 3.9 seconds and answered at 4.1: the robot's patience with the server ends between
  // the two.
  await passar(3900);
  assert.deepEqual(loja.ditas, []);
  await passar(200);
  assert.match((await lidas).join(), /atendimento automático/);
  catalogo.resolve(Response.json({ produtos: [{ id: 'coxinha-1', nome: 'Coxinha', preco: 7 }] }));
  // Gives the late list time to be read and kept.
  for (let i = 0; i < 100; i++) await new Promise(setImmediate);
  // Two at 7 reais make 14, so the price comes from the list that arrived late.
  assert.match((await loja.escrever('quero 2 coxinha')).join(), /R\$ 14,00/);
  // The late answer has served, and no second request was needed.
  assert.equal(loja.pedidos.filter((pedido) => pedido === CATALOGO).length, 1);
});

test('nobody is told that there is no such thing while the shop’s list is on its way', async (t) => {
  t.mock.timers.enable({ apis: ['setTimeout'] });
  const catalogo = Promise.withResolvers<Response>();
  const loja = abrirLoja({ rotas: { [CATALOGO]: () => catalogo.promise } });
  // Not awaited, since no final answer can come before the list does.
  void loja.escrever('quero 2 coxinha');
  void loja.escrever('e uma coca lata');
  void loja.escrever('quero falar com uma pessoa', { telefone: '5511977776666' });
  // Fifteen seconds in steps of one, with room after each for what the timers have set off.
  for (let passou = 0; passou < 15; passou++) {
    for (let i = 0; i < 20; i++) await new Promise(setImmediate);
    t.mock.timers.tick(1000);
  }
  // One request for patience for both messages of the first customer, and one answer for the
  // other, whose wish for a person needs no list.
  assert.equal(loja.ditas.length, 2, loja.ditas.join('\n---\n'));
  assert.match(loja.ditas.join(), /Só um instante/);
  assert.match(loja.ditas.join(), /alguém te responde/);
  catalogo.resolve(Response.json({ produtos: CATALOGO_DE_PROVA }));
  while (loja.ditas.length < 3) await new Promise(setImmediate);
  // Both of her messages are taken up in a single answer once the list is there.
  assert.match(loja.ditas.slice(2).join(), /• 2x Coxinha.*• Coca-Cola Lata/s);
});

test('where nobody can say what the shop sells, a person takes the order', async () => {
  const loja = abrirLoja({ rotas: { [CATALOGO]: () => new Response('', { status: 500 }) } });
  await loja.escrever('oi');
  assert.match((await loja.escrever('quero 2 coxinha, rua das flores 10')).join(), /alguém te responde/);
  assert.ok(loja.tiposDosEventos().includes('quer-gente'));
});

test('what the shop sells is there before the first customer writes', async () => {
  const loja = abrirLoja();
  await loja.robo.atendimento.aoLigar('5511999990000');
  // The list is fetched on connecting, without anybody having written.
  while (loja.atendente.catalogo.length === 0) await new Promise(setImmediate);
  await loja.escrever('tem coxinha?');
  // Her question uses that list and does not fetch another.
  assert.equal(loja.pedidos.filter((pedido) => pedido === CATALOGO).length, 1);
});

test('all who write in the first moment of the day know what the shop sells', async () => {
  const loja = abrirLoja();
  // Both arrive before there is a list; neither may be answered as if the shop had no such thing.
  const [ana, bia] = [ANA, '5511977776666'].map((telefone) => loja.escrever('quero 2 coxinha', { telefone }));
  await Promise.all([ana, bia]);
  assert.equal(loja.ditas.filter((dita) => dita.includes('2x Coxinha')).length, 2);
});

test('one lost answer closes no order, and an old price is never quoted', async () => {
  const loja = abrirLoja();
  await loja.escrever('quero 2 coxinha');
  loja.relogio.agora += 11 * MINUTO;
  const { [ACEITA]: aceita } = loja.rotas;
  // Without its route the question whether the shop takes orders gets no good answer. The order
  // she has begun must go on all the same.
  delete loja.rotas[ACEITA];
  assert.match((await loja.escrever('fechar')).join(), /\*retirada\*/);
  if (aceita) loja.rotas[ACEITA] = aceita;
  loja.relogio.agora += 2 * MINUTO;
  await loja.escrever('2');
  // The first message, the failed try at 11 minutes and the new one at 13: a failure is not kept
  // for as long as an answer.
  assert.equal(loja.pedidos.filter((pedido) => pedido === ACEITA).length, 3, 'asked again soon');

  const { [CATALOGO]: catalogo } = loja.rotas;
  delete loja.rotas[CATALOGO];
  loja.relogio.agora += 40 * MINUTO;
  // The list is too old to quote from and cannot be renewed, so she hears no price.
  assert.doesNotMatch((await loja.escrever('tem coxinha?')).join(), /R\$/);
  if (catalogo) loja.rotas[CATALOGO] = catalogo;
  // What was noted before now lies in the future, and must not keep the robot from asking for the
  // list again.
  loja.relogio.agora -= 180 * MINUTO;
  assert.match((await loja.escrever('tem coxinha?')).join(), /R\$/, 'the clock was wrong, and is right now');
});

test('another account’s shop is another shop', async () => {
  const loja = abrirLoja();
  await loja.robo.atendimento.aoLigar('5511999990000');
  await loja.escrever('tem coxinha?');
  loja.robo.mudouAConta();
  // Empties the list at once, so that no price of the former shop can be quoted.
  assert.equal(loja.atendente.catalogo.length, 0);
  await loja.escrever('tem coxinha?');
  assert.equal(loja.pedidos.filter((pedido) => pedido === CATALOGO).length, 2);
  // Once for each account, although the line was connected only once.
  assert.equal(loja.pedidos.filter((pedido) => pedido.endsWith('/whatsapp-conectado')).length, 2);
});

test('words that found nothing reach the shop, three for a message, and never where somebody lives', async () => {
  const termos: unknown[] = [];
  const rota = 'POST /api/stores/loja1/termo-nao-encontrado';
  const loja = abrirLoja({
    rotas: {
      async [rota](pedido) {
        termos.push((await pedido.json()).termo);
        return Response.json({ ok: true });
      },
    },
  });
  await loja.escrever('tem babalu?');
  await loja.escrever('quero 2 babalu, 3 drops, 1 rapadura, 4 paçoca, rua das flores');
  // `contarOQueNaoAchou` does not wait for its requests, so the test has to.
  await new Promise((pronto) => setTimeout(pronto, 20));
  // One from the first message and three of the four unknown goods in the second, cut by
  // `TERMOS_POR_MENSAGEM`.
  assert.equal(termos.length, 4);
  assert.ok(!termos.some((termo) => String(termo).includes('rua')));
});

test('everybody who writes is in the contact book once, with the name she uses', async () => {
  const CLIENTES = 'POST /api/stores/loja1/clientes';
  const corpos: unknown[] = [];
  let status = 500;
  const loja = abrirLoja({
    rotas: {
      async [CLIENTES](pedido) {
        corpos.push(await pedido.json());
        return Response.json({}, { status });
      },
    },
  });
  // Writes and then saves the contact, as often as the test asks; whether a request goes out is
  // for the robot to decide.
  const escreveu = async (telefone: string, nome: string | null) => {
    await loja.escrever('oi', { telefone, nome });
    const conversa = loja.caixa.conversa(telefone);
    if (conversa) await loja.robo.atendimento.salvarContato(conversa);
  };
  await escreveu(ANA, 'Ana');
  // After the failure with 500 she is sent again. A 409 settles it, and her third message sends
  // nothing.
  status = 409;
  await escreveu(ANA, 'Ana');
  await escreveu(ANA, 'Ana');
  await escreveu('5511977776666', null);
  await escreveu('lid:123456789012', 'Bia');
  // Without a name, the last four digits stand in for it: 6666. The one who is known by a `lid:`
  // has no phone number to save and is left out.
  assert.deepEqual(corpos, [
    { nome: 'Ana', telefone: ANA },
    { nome: 'Ana', telefone: ANA },
    { nome: 'Cliente 6666', telefone: '5511977776666' },
  ]);
});

test('nobody says yes to a summary that she has not read', async () => {
  const loja = abrirLoja();
  for (const texto of ['quero 1 coxinha', 'fechar', 'vou buscar']) await loja.escrever(texto);
  // Empties the list in place, so that only what is said from here on counts.
  loja.ditas.length = 0;
  // The yes was written in the same breath as the way of paying, before the summary could be read,
  // so it must confirm nothing.
  await Promise.all(['dinheiro', 'pode mandar'].map((texto) => loja.escrever(texto)));
  assert.equal(loja.ditas.length, 1);
  assert.match(loja.ditas.join(), /Confere o seu pedido/);
  // Wide on purpose: whatever becomes of the order, the yes is now taken as one.
  assert.match((await loja.escrever('sim')).join(), /entrou|falhou|não/i);
});

test('what is written in one breath has one answer, and nothing of it goes unanswered', async () => {
  // The messages of one breath, then one pattern for each answer expected. Where a question for
  // people comes along with goods, both stand in the same answer. In the last row only the coke is
  // asked about, and the address and the PIX are merely noted.
  for (const [mensagens, ...respostas] of [
    [['oi', 'quero 2 coxinha', 'e uma coca lata'], /• 2x Coxinha.*• Coca-Cola Lata/s],
    [['rua das flores 10', 'quero 1 coxinha'], /• Coxinha.*rua das flores 10/s],
    [['quero 1 coxinha', 'vocês alugam freezer?'], /alguém te responde.*• Coxinha/s],
    [['quero 1 coxinha', 'kkkk'], /• Coxinha/],
    [['quero coca e gelo', 'um de cada'], /• Gelo 5kg.*Qual \*coca\*/s],
    [['quero 1 coca', 'e 1 coxinha', 'só isso'], /• Coxinha.*Qual \*coca\*/s],
    [['quero 1 coca', 'rua das flores 10', 'pago no pix'], /^Anotei 👍\n\nQual \*coca\*/],
  ] as const) {
    const loja = abrirLoja();
    await Promise.all(mensagens.map((texto) => loja.escrever(texto)));
    // The number of answers counts as much as their words: a second one would mean that the breath
    // was split.
    assert.equal(loja.ditas.length, respostas.length, loja.ditas.join('\n---\n'));
    respostas.forEach((resposta, i) => void assert.match(loja.ditas[i] ?? '', resposta));
  }
});
