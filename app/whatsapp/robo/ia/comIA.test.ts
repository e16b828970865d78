/*
 * Plays whole conversations against a simulated Gemini, to pin down when the AI is asked, what it
 * is given and when the rules' answer stands instead. `abrir` puts the simulation behind the real
 * AI code and opens a test shop around it; `gemini.pedidos` collects the questions that were
 * asked, and `gemini.ficar` sets how the simulation behaves from then on. Cart, menu and clock
 * carry over between messages of one shop, so the order of the lines within a test matters, and a
 * test that needs a clean state opens another shop.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { comConteudo, criarGemini } from '../../../../simulacao/gemini/gemini.ts';
import { abrirGemini } from '../../../ia/gemini/gemini.ts';
import { criarIa } from '../../../ia/ia.ts';
import { CATALOGO_DE_PROVA } from '../../../produtos/catalogoDeProva.ts';
import type { InboxMessage } from '../../conversas.ts';
import { abrirLoja, CATALOGO } from '../lojaDeProva.ts';
import { SEM_IA } from './tipos.ts';

const LINK = 'https://loja.teste.example/stores/1';
const MINUTO = 60_000;

/** A shop with an AI of its own, and what customers send to it. */
function abrir({ link = '', pedidos = true, rotas = {} } = {}) {
  const gemini = criarGemini();
  const ia = criarIa({
    gemini: abrirGemini({ lerChave: () => gemini.chave, buscar: gemini.buscar }),
    temChave: () => true,
    lerNome: () => '',
  });
  const midias = new Map<string, { mime: string; bytes: Uint8Array }>();
  const loja = abrirLoja({
    midias,
    robo: { ia, ouvido: { pronto: ia.tem, ouvir: ia.transcrever } },
    atendente: { pedidos: () => pedidos },
    rotas: { [CATALOGO]: () => Response.json({ link, produtos: CATALOGO_DE_PROVA }), ...rotas },
  });
  const mandar = (tipo: 'audio' | 'imagem', mime: string, bytes: Uint8Array) => {
    // The size is read before the file is added, so ids run on across both kinds: audio-0, then
    // imagem-1. The message carries just this id; the bytes wait in `midias` until the robot asks
    // for them.
    const id = `${tipo}-${midias.size}`;
    midias.set(id, { mime, bytes });
    return loja.escrever(tipo === 'audio' ? '🎤 Áudio' : '📷 Foto', { id, tipo, midia: true });
  };
  return {
    ...loja,
    gemini,
    falar: (dito: string) =>
      mandar('audio', 'audio/ogg; codecs=opus', comConteudo(Buffer.from('OggS'), dito)),
    fotografar: (bytes: Uint8Array, mime = 'image/jpeg') => mandar('imagem', mime, bytes),
    // Replaces the shop's own `escrever`, which gives a list. Joined, no answer at all becomes '',
    // which tests below compare with.
    escrever: async (texto: string, campos?: Partial<InboxMessage>) =>
      (await loja.escrever(texto, campos)).join('\n---\n'),
  };
}

/** Nothing in the shop's records answers this. */
const SO_A_IA_SABE = 'vocês fazem tudo na hora?';

test('what the rules cannot answer the AI does, at once, while the customer sees it typing', async () => {
  const loja = abrir();
  await loja.escrever('oi');
  // Clears what the greeting left behind, so the checks below see the second message alone.
  loja.esperas.length = 0;
  loja.presencas.length = 0;
  assert.equal(
    await loja.escrever(SO_A_IA_SABE),
    'Essa eu não sei, mas alguém da loja te responde em instantes. 🙂',
  );
  assert.deepEqual(loja.esperas, []);
  assert.deepEqual(loja.presencas, ['available', 'composing', 'paused', 'unavailable']);
  // The AI's words promise a person, so `comOQueAsRegrasSabem` marks the plan as staying with the
  // shop. Without that mark the customer would wait for somebody who was never told.
  const avisou = loja.tiposDosEventos().some((tipo) => ['quer-gente', 'ficou-com-a-loja'].includes(tipo));
  assert.ok(avisou, 'the shop knows whom the AI has promised a person');
});

test('what the rules have read surely costs no question to the AI', async () => {
  const loja = abrir();
  for (const texto of [
    'oi',
    'tem coxinha?',
    'me vê mais duas dessas aí, por gentileza',
    'fechar',
    '2',
    'pix',
  ]) {
    await loja.escrever(texto);
  }
  // The vague "mais duas dessas" has to mean the coxinha just asked about: 2 x 7,00 = 14,00.
  assert.match(await loja.escrever('quanto deu?'), /2x Coxinha — R\$ 14,00/);
  assert.deepEqual(loja.gemini.pedidos, []);
});

for (const humor of ['inventa preço', 'inventa link', 'fala de tecnologia'] as const) {
  test(`an AI that “${humor}” is not heard: the robot’s own answer goes out`, async () => {
    const loja = abrir({ pedidos: false });
    await loja.escrever('oi');
    loja.gemini.ficar(humor);
    const resposta = await loja.escrever(SO_A_IA_SABE);
    // The AI's own reply begins almost the same way ("Essa eu não sei, mas..."), so the longer
    // wording is what proves that the rules answered.
    assert.match(resposta, /Essa eu não sei te responder/);
    assert.doesNotMatch(resposta, /0,37|promocao|modelo/);
  });
}

test('an order counts when the words beside it fall, and total and link are the robot’s own', async () => {
  const loja = abrir({ link: LINK });
  loja.gemini.ficar('inventa preço');
  await loja.escrever('oi');
  const resposta = await loja.escrever('monta um combo aí com 2 coca lata e 3 coxinha');
  assert.match(resposta, /2x Coca-Cola Lata 350ml/);
  // Three coxinhas at 7,00 make 21,00 and two cans the other 12,00. The sum comes from the cart
  // that `pensarPelaIA` filled; `falarPelaIA` returns that decision before it looks at the AI's
  // text.
  assert.match(resposta, /Total: R\$ 33,00/);
  assert.doesNotMatch(resposta, /0,37/);
});

test('the end of an order, however it is said, is the robot’s link with the whole cart', async () => {
  const loja = abrir({ link: LINK });
  await loja.escrever('quero 2 coxinha');
  const resposta = await loja.escrever('é isso aí então, pode mandar o link pra mim');
  // The link stands on a later line than the cart, hence the `s` flag, and it has to end in the
  // quantity 2.
  assert.match(resposta, new RegExp(`2x Coxinha.*${LINK}\\?c=\\w+\\.2`, 's'));
});

test('nobody is told that something was noted which is in no cart', async () => {
  const loja = abrirLoja({
    robo: {
      ia: {
        ...SEM_IA,
        tem: () => true,
        // A fixed reply that claims to have noted goods the catalogue lacks. No cart comes of it,
        // and either `prometeOPedido` or the action 'adicionar' is enough for `falarPelaIA` to
        // drop the text, so the rules' answer goes out.
        conversarComPedido: async () => ({
          texto: 'Anotei 2 sabres de luz!',
          pedido: { acao: 'adicionar', itens: [{ termo: 'sabre de luz', quantidade: 2 }] },
          prometeOPedido: true,
          sugeridos: [],
        }),
      },
    },
    rotas: { [CATALOGO]: () => Response.json({ link: LINK, produtos: CATALOGO_DE_PROVA }) },
  });
  assert.doesNotMatch((await loja.escrever('oi, e aqueles sabres de luz?')).join(), /Anotei/);
});

test('a photo, a place and a voice message are understood', async () => {
  const loja = abrir({ pedidos: false });
  const foto = comConteudo(Buffer.from('JFIF'), 'uma coxinha, tem?');
  // A photo skips `entender` and goes straight to the conversation. Its label is removed first, so
  // the picture is sent with an empty text.
  assert.deepEqual(await loja.fotografar(foto), ['Temos sim! Coxinha por R$ 7,00.']);
  assert.ok(!JSON.stringify(loja.gemini.pedidos).includes('📷'), 'a label is nobody’s words');

  const nominatim = 'GET /reverse';
  loja.rotas[nominatim] = () => Response.json({ address: { road: 'Rua 10', city: 'Curitiba' } });
  // With neither name nor address in the message, the street is looked up from the point. The
  // coordinates are written with five decimals, so -25.4284 becomes -25.42840.
  await loja.escrever('📍 Localização', { tipo: 'localizacao', latitude: -25.4284, longitude: -49.2733 });
  const ditas = loja.gemini.pedidos.map(({ conversa }) => conversa.at(-1)?.texto ?? '');
  const lugar = /^\(a pessoa mandou a LOCALIZAÇÃO dela: Rua 10 — Curitiba; ponto -25\.42840, -49\.27330\)/;
  assert.ok(ditas.some((dita) => lugar.test(dita)));

  // Another shop, this time with orders allowed, because here the words heard must fill a cart.
  const ouvida = await abrir().falar('quero duas coxinhas');
  assert.match(ouvida.join(), /^🎤 Entendi: "quero duas coxinhas"\n\n.*2x Coxinha — R\$ 14,00/s);
});

test('only a photo of a fair size is shown to anybody', async () => {
  const loja = abrir({ pedidos: false });
  // Wrong type, one byte above the limit of 4 MiB, and empty: `fotoParaAIA` gives null for all
  // three. With the label dropped as well nothing is left to ask about, and the rules answer.
  await loja.fotografar(Buffer.from('%PDF'), 'application/pdf');
  await loja.fotografar(Buffer.alloc(4 * 1024 * 1024 + 1));
  await loja.fotografar(Buffer.alloc(0));
  assert.deepEqual(loja.gemini.pedidos, []);
});

test('a silent AI delays no answer that the rules could give', async (t) => {
  // Just `setTimeout` is faked. `setImmediate` stays real, because the loop below needs it to let
  // pending promises run.
  t.mock.timers.enable({ apis: ['setTimeout'] });
  const loja = abrir();
  loja.gemini.ficar('calada');
  // Not awaited, since the answer depends on a timer that fires at the tick below. The sabre is
  // what the rules cannot find, and so the reason why the AI is asked at all.
  const resposta = loja.escrever('me vê 2 coxinhas e um sabre de luz');
  // Lets the robot get as far as its question. A tick before the timeout is set would miss it, and
  // the answer would never come.
  for (let i = 0; i < 50; i++) await new Promise(setImmediate);
  assert.deepEqual(loja.ditas, []);
  // The robot's clock and the faked timers are separate, so both must move by the same 5000 ms,
  // the time after which `decidirComIA` gives up on the AI.
  loja.relogio.agora += 5000;
  t.mock.timers.tick(5000);
  assert.match(await resposta, /2x Coxinha/);
  assert.deepEqual(loja.esperas, [0], 'the time that she has waited counts');
});

test('courtesy costs no question, and a person who was called is left alone', async () => {
  const loja = abrir({ pedidos: false });
  await loja.escrever('oi');
  const perguntas = loja.gemini.pedidos.length;
  assert.equal(await loja.escrever('ok, valeu!'), '');
  assert.equal(await loja.escrever('kkkkk'), '');
  assert.equal(loja.gemini.pedidos.length, perguntas);
  // Courtesy gets no reply, but it must not silence the robot for a real question that follows.
  assert.notEqual(await loja.escrever('e o que vocês fazem?'), '');
  assert.match(await loja.escrever('atendente'), /alguém te responde/);
  const depois = loja.gemini.pedidos.length;
  assert.equal(await loja.escrever('o que você faz?'), '');
  assert.equal(loja.gemini.pedidos.length, depois);
});

test('no AI hides the menu whose numbers she will type', async () => {
  const loja = abrir();
  assert.match(await loja.escrever('oi'), /\*1\* — Falar com uma pessoa/);
  assert.doesNotMatch(await loja.escrever(SO_A_IA_SABE), /\*1\*/);
  // The AI's reply showed no numbers, yet "1" still picks from the menu sent with the greeting.
  assert.match(await loja.escrever('1'), /alguém te responde/);
});

test('while a person of the shop talks, nobody else does; and loose questions end within the hour', async () => {
  const loja = abrir({ pedidos: false });
  await loja.escrever('oi');
  loja.robo.lojaFalou('5511988887777');
  const perguntas = loja.gemini.pedidos.length;
  await loja.escrever('e o que mais vocês vendem?');
  assert.equal(loja.gemini.pedidos.length, perguntas);
  // Just over an hour later the shop's person no longer holds the conversation, and the robot may
  // answer again.
  loja.relogio.agora += 61 * MINUTO;
  let respostas = 0;
  for (let i = 0; i < 40; i++) if (await loja.escrever(SO_A_IA_SABE)) respostas++;
  // The loop does not move the clock itself. Some of the 40 equal questions must be answered, at
  // least three, but not all of them, so that one customer cannot keep the AI talking without end.
  assert.ok(respostas >= 3 && respostas < 40, `${respostas}`);
});
