/*
 * Checks the inbox through its public operations: messages go in by `registrar`, and the
 * conversations, marks and addresses it gives back are compared with what was filed. Each test
 * builds its own `CaixaDeEntrada`, so the only state the tests share is a counter that hands out
 * message ids and times. Conversations come back live, so several tests take a message once and
 * watch it change through later calls. Times are small invented numbers, and where the clock
 * matters it is injected as `agora`.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { CaixaDeEntrada } from './caixaDeEntrada.ts';
import type { Conversation, InboxMessage } from './tipos.ts';

const ANA = '5511988887777';
const BIA = '5511977776666';
const LID = 'lid:123456789012345';
const JID_DO_LID = '123456789012345@lid';

/**
 * Shared by the whole file and not reset between tests: each default message gets a fresh id and a
 * later time than the one built before it, so messages filed in creation order are also in time
 * order.
 */
let proxima = 0;

/**
 * The overrides are spread last, so they win over each default, including an explicit null such as
 * `id: null`.
 */
function dela(mensagem: Partial<InboxMessage> = {}): InboxMessage {
  proxima += 1;
  return {
    id: `M${proxima}`,
    telefone: ANA,
    nome: null,
    minha: false,
    quando: proxima,
    texto: 'oi',
    tipo: 'texto',
    ...mensagem,
  };
}

/**
 * Goes through `dela`, so it advances the same counter. The shop's name is filled in on purpose:
 * it lets a test notice if that name ended up on the customer's conversation.
 */
function daLoja(mensagem: Partial<InboxMessage> = {}): InboxMessage {
  return dela({ minha: true, nome: 'Loja da Rua', ...mensagem });
}

/**
 * A missing conversation gives an empty list, so a failed lookup shows up as a difference in ids
 * and not as a TypeError.
 */
function ids(conversa: Conversation | null): (string | null)[] {
  return conversa?.mensagens.map((m) => m.id) ?? [];
}

test("a conversation fills in time order, under the customer's name, counting what the shop has not read", () => {
  const caixaDeEntrada = new CaixaDeEntrada();
  // The shop's own message opens the conversation, but its name is not copied and it gives no
  // right to answer: both need a message from the customer.
  caixaDeEntrada.registrar(daLoja({ id: 'loja', quando: 1000 }));
  assert.equal(caixaDeEntrada.conversa(ANA)?.nome, null);
  assert.equal(caixaDeEntrada.podeResponder(ANA), false);

  caixaDeEntrada.registrar(dela({ id: 'nova', quando: 3000, nome: 'Ana' }));
  // Arrives after `nova` but is older. The last kept message with a time up to 2000 is `loja` at
  // index 0, so this one goes in at index 1. Its null name must not wipe out 'Ana'.
  caixaDeEntrada.registrar(dela({ id: 'velha', quando: 2000, nome: null }));
  caixaDeEntrada.registrar(daLoja({ id: 'resposta', quando: 4000 }));

  // The phone as people type it leads to the same key. Of the four messages only the two from the
  // customer count as unread.
  const conversa = caixaDeEntrada.conversa('(11) 98888-7777');
  assert.deepEqual(ids(conversa), ['loja', 'velha', 'nova', 'resposta']);
  assert.partialDeepStrictEqual(conversa, { telefone: ANA, nome: 'Ana', naoLidas: 2 });
  assert.equal(caixaDeEntrada.podeResponder(ANA), true);
  assert.equal(caixaDeEntrada.marcarLida(ANA)?.naoLidas, 0);
});

test('only news enters: a repeat, a message without a person and one older than those kept do not', () => {
  const caixaDeEntrada = new CaixaDeEntrada({ quantasGuardar: 2 });
  const primeira = dela({ quando: 10 });
  caixaDeEntrada.registrar(primeira);
  caixaDeEntrada.registrar(dela({ quando: 20 }));

  // Four refusals in a row: an id already kept, a phone that yields no key, no message at all, and
  // time 9 when the conversation is full and its oldest message is from 10.
  assert.equal(caixaDeEntrada.registrar(primeira), null);
  assert.equal(caixaDeEntrada.registrar(dela({ telefone: '123' })), null);
  assert.equal(caixaDeEntrada.registrar(null), null);
  assert.equal(caixaDeEntrada.registrar(dela({ quando: 9, nome: 'Antiga' })), null);
  // A refused message leaves no trace: the count stays at 2 and the name 'Antiga' was not taken
  // over.
  assert.partialDeepStrictEqual(caixaDeEntrada.conversa(ANA), { naoLidas: 2, nome: null });

  caixaDeEntrada.registrar(dela({ id: 'nova', quando: 30 }));
  assert.deepEqual(
    caixaDeEntrada.conversa(ANA)?.mensagens.map((m) => m.quando),
    [20, 30],
  );
});

test('messages without an id or without a time are still messages', () => {
  const caixaDeEntrada = new CaixaDeEntrada();
  // Repeats are recognised by id alone, so two messages with a null id both enter although they
  // look the same.
  for (let i = 0; i < 2; i++) assert.ok(caixaDeEntrada.registrar(dela({ id: null, quando: 0 })));
  assert.equal(caixaDeEntrada.conversa(ANA)?.mensagens.length, 2);
  // A null id must find nothing. If it were compared like any other, it would match the first
  // message without an id and delete that one.
  assert.equal(caixaDeEntrada.marcarApagada(ANA, null), null);
});

test('the answer goes to the address the customer used', () => {
  const caixaDeEntrada = new CaixaDeEntrada();
  // With no conversation yet, the address is built from the key; a text without a number gives an
  // empty string.
  assert.equal(caixaDeEntrada.jidPara('11 98888-7777'), `${ANA}@s.whatsapp.net`);
  assert.equal(caixaDeEntrada.jidPara(LID), JID_DO_LID);
  assert.equal(caixaDeEntrada.jidPara('sem número'), '');

  // The customer's address lacks the country code and is kept exactly so. The shop's message
  // carries the full form, but only messages from the customer may replace the address.
  caixaDeEntrada.registrar(dela({ jid: '11988887777@s.whatsapp.net' }));
  caixaDeEntrada.registrar(daLoja({ jid: `${ANA}@s.whatsapp.net` }));
  assert.equal(caixaDeEntrada.jidPara(ANA), '11988887777@s.whatsapp.net');
});

test('the hidden address and the phone of one person are one conversation', () => {
  const caixaDeEntrada = new CaixaDeEntrada();
  const escondida = { telefone: LID, lid: LID, jid: JID_DO_LID, nome: 'Ana' };
  caixaDeEntrada.registrar(dela({ ...escondida, id: 'a', quando: 1 }));
  caixaDeEntrada.marcar(LID, { fixada: true, favorita: true });
  // Nothing ties the phone to the hidden address yet, so the shop's answer opens a second
  // conversation.
  caixaDeEntrada.registrar(daLoja({ id: 'b', quando: 2 }));
  assert.equal(caixaDeEntrada.lista().length, 2);

  // The first message that names both phone and hidden address. `registrar` merges the two
  // conversations before filing it, and from then on `d`, which gives only the hidden key, lands
  // under the phone as well.
  caixaDeEntrada.registrar(dela({ ...escondida, telefone: ANA, id: 'c', quando: 3 }));
  caixaDeEntrada.registrar(dela({ ...escondida, id: 'd', quando: 4 }));

  const [conversa, ...outras] = caixaDeEntrada.lista();
  assert.equal(outras.length, 0);
  // Unread are `a`, `c` and `d`. The pin, the favourite mark and the address come from the hidden
  // conversation, since the phone's had none of them.
  assert.partialDeepStrictEqual(conversa, {
    telefone: ANA,
    nome: 'Ana',
    jid: JID_DO_LID,
    naoLidas: 3,
    fixada: 1,
    favorita: true,
  });
  assert.deepEqual(ids(caixaDeEntrada.conversa(LID)), ['a', 'b', 'c', 'd']);
  assert.ok(conversa?.mensagens.every((m) => m.telefone === ANA));

  // Merging again finds no hidden conversation left, so the same object comes back and the unread
  // count is not added twice.
  assert.equal(caixaDeEntrada.fundir(LID, ANA), conversa);
  assert.equal(conversa?.naoLidas, 3);
  assert.equal(caixaDeEntrada.marcarRecibo(LID, 'b', 4), conversa);
  assert.deepEqual(caixaDeEntrada.apagarConversa(LID)?.telefone, ANA);
});

test('a hidden conversation moves whole to a phone that has none', () => {
  const caixaDeEntrada = new CaixaDeEntrada();
  caixaDeEntrada.registrar(dela({ telefone: LID, id: 'a' }));
  // The hidden key has to be the first argument and a usable phone the second. Both refusals leave
  // the conversation where it was, or the next call would have nothing to move.
  assert.equal(caixaDeEntrada.fundir(ANA, LID), null);
  assert.equal(caixaDeEntrada.fundir(LID, '123'), null);
  assert.equal(caixaDeEntrada.fundir(LID, '11 98888-7777')?.telefone, ANA);
  assert.deepEqual(caixaDeEntrada.lista(), [caixaDeEntrada.conversa(ANA)]);
});

test('pinned conversations come first, then whoever spoke last', () => {
  const caixaDeEntrada = new CaixaDeEntrada();
  const telefones = ['1', '2', '3', '4', '5'].map((n) => `551190000000${n}`);
  const [t1, t2, t3, t4, t5] = telefones;
  for (const telefone of telefones) caixaDeEntrada.registrar(dela({ telefone }));
  const ordem = () => caixaDeEntrada.lista().map((c) => c.telefone);
  assert.deepEqual(ordem(), [t5, t4, t3, t2, t1]);

  // `t2` gets pin number 1 and `t1` number 2; the higher number comes first. Pinning `t2` again
  // keeps its 1, so it does not jump ahead of `t1`.
  caixaDeEntrada.marcar(t2, { fixada: true });
  caixaDeEntrada.marcar(t1, { fixada: true });
  caixaDeEntrada.marcar(t2, { fixada: true });
  assert.deepEqual(ordem(), [t1, t2, t5, t4, t3]);

  caixaDeEntrada.marcar(t3, { fixada: true });
  // The fourth pin is refused before the other marks are looked at, so favourite and archive in
  // the same call must not be applied either.
  assert.deepEqual(caixaDeEntrada.marcar(t4, { fixada: true, favorita: true, arquivada: true }), {
    erro: 'só dá para fixar 3 conversas — solte uma antes',
  });
  assert.partialDeepStrictEqual(caixaDeEntrada.conversa(t4), {
    fixada: 0,
    favorita: false,
    arquivada: false,
  });
  // Freeing one place lets `t4` in with number 4, ahead of `t3` with 3 and `t2` with 1. `t1` falls
  // to the end because its message is the oldest.
  caixaDeEntrada.marcar(t1, { fixada: false });
  caixaDeEntrada.marcar(t4, { fixada: true });
  assert.deepEqual(ordem(), [t4, t3, t2, t5, t1]);
});

test('an archived conversation is not pinned, and comes back when the customer writes', () => {
  let agora = 1000;
  const caixaDeEntrada = new CaixaDeEntrada({ agora: () => agora });
  caixaDeEntrada.registrar(dela({ quando: 900 }));
  caixaDeEntrada.marcar(ANA, { fixada: true });
  caixaDeEntrada.marcar(ANA, { arquivada: true });
  assert.partialDeepStrictEqual(caixaDeEntrada.conversa(ANA), {
    arquivada: true,
    arquivadaEm: 1000,
    fixada: 0,
  });
  assert.deepEqual(caixaDeEntrada.marcar(ANA, { fixada: true }), {
    erro: 'tire a conversa do arquivo antes de fixar',
  });

  // Neither of these brings the conversation back: the first is the shop's own, and the second, at
  // 950, is history from before the archiving at 1000. The customer's message at 1001 does.
  caixaDeEntrada.registrar(daLoja({ quando: 2000 }));
  caixaDeEntrada.registrar(dela({ quando: 950 }));
  assert.equal(caixaDeEntrada.conversa(ANA)?.arquivada, true);
  caixaDeEntrada.registrar(dela({ quando: 1001 }));
  assert.equal(caixaDeEntrada.conversa(ANA)?.arquivada, false);

  agora = 9000;
  caixaDeEntrada.marcar(ANA, { arquivada: true });
  caixaDeEntrada.registrar(dela({ quando: 5000 }), { aoVivo: true }); // this computer's clock runs ahead
  assert.equal(caixaDeEntrada.conversa(ANA)?.arquivada, false);
  // Pinning is allowed when the same call also takes the conversation out of the archive. The pin
  // is number 2 because the counter goes on after the first pin is gone.
  caixaDeEntrada.marcar(ANA, { arquivada: true });
  caixaDeEntrada.marcar(ANA, { arquivada: false, fixada: true });
  assert.partialDeepStrictEqual(caixaDeEntrada.conversa(ANA), { arquivada: false, fixada: 2 });
});

test('marks on a conversation that does not exist create nothing', () => {
  const caixaDeEntrada = new CaixaDeEntrada();
  // An unknown phone, an empty one and a missing one get the same answer, and the lookup does not
  // open a conversation on the way.
  for (const telefone of [ANA, '', undefined]) {
    assert.deepEqual(caixaDeEntrada.marcar(telefone, { fixada: true }), { erro: 'não achei essa conversa' });
  }
  assert.deepEqual(caixaDeEntrada.lista(), []);
});

test('a message deleted for everyone keeps its line and loses its content', () => {
  const caixaDeEntrada = new CaixaDeEntrada();
  caixaDeEntrada.registrar(
    dela({ id: 'foto', tipo: 'imagem', midia: true, midiaNoCelular: true, mapa: 'x' }),
  );
  caixaDeEntrada.registrar(daLoja({ id: 'loja' }));
  caixaDeEntrada.marcarApagada(ANA, 'foto');
  caixaDeEntrada.marcarApagada(ANA, 'loja');

  const [foto, loja] = caixaDeEntrada.conversa(ANA)?.mensagens ?? [];
  assert.partialDeepStrictEqual(foto, {
    apagada: true,
    texto: '🚫 Mensagem apagada',
    midia: false,
    mapa: '',
  });
  // The field has to be gone, not merely false.
  assert.ok(foto && !('midiaNoCelular' in foto));
  assert.equal(loja?.texto, '🚫 Você apagou esta mensagem');
  // A deleted message accepts no edit or reaction, so its content cannot return. An unknown id and
  // a person without a conversation also answer null.
  assert.equal(caixaDeEntrada.editar(ANA, 'foto', 'voltei'), null);
  assert.equal(caixaDeEntrada.reagir(ANA, 'foto', 'cliente', '👍'), null);
  assert.equal(caixaDeEntrada.marcarApagada(ANA, 'outra'), null);
  assert.equal(caixaDeEntrada.marcarApagada(BIA, 'foto'), null);
});

test('edits, receipts and reactions change the message they name', () => {
  const caixaDeEntrada = new CaixaDeEntrada();
  caixaDeEntrada.registrar(dela({ id: 'dela' }));
  caixaDeEntrada.registrar(daLoja({ id: 'loja' }));
  // These are the live objects, so the calls below are checked on them without fetching the
  // conversation again.
  const [mensagem, resposta] = caixaDeEntrada.conversa(ANA)?.mensagens ?? [];

  caixaDeEntrada.editar(ANA, 'dela', 'dois, por favor');
  assert.partialDeepStrictEqual(mensagem, { texto: 'dois, por favor', editada: true });

  // The rows build on each other: 3 is refused only because 4 came before it. A receipt for the
  // customer's own message changes nothing.
  for (const [id, estado, muda] of [
    ['loja', 0, false],
    ['loja', 4, true],
    ['loja', 3, false], // "delivered" may arrive after "read"
    ['loja', Number.NaN, false],
    ['dela', 4, false],
  ] as const) {
    assert.equal(caixaDeEntrada.marcarRecibo(ANA, id, estado) !== null, muda, `${id} ${estado}`);
  }
  assert.equal(resposta?.recibo, 4);
  assert.equal(caixaDeEntrada.marcarRecusada(ANA, 'dela'), null);
  assert.ok(caixaDeEntrada.marcarRecusada(ANA, 'loja'));
  assert.equal(resposta?.recusada, true);

  // Each side holds one reaction, so the second replaces the first, with its spaces trimmed. An
  // empty or missing emoji takes it away, and the field goes with the last one.
  caixaDeEntrada.reagir(ANA, 'dela', 'cliente', '👍');
  caixaDeEntrada.reagir(ANA, 'dela', 'cliente', ' ❤️ ');
  caixaDeEntrada.reagir(ANA, 'dela', 'loja', '🙏');
  assert.deepEqual(mensagem?.reacoes, { cliente: '❤️', loja: '🙏' });
  caixaDeEntrada.reagir(ANA, 'dela', 'cliente', '');
  caixaDeEntrada.reagir(ANA, 'dela', 'loja');
  assert.ok(mensagem && !('reacoes' in mensagem));
  assert.equal(caixaDeEntrada.conversa(ANA)?.mensagens.length, 2);
});

test('a message deleted for me does not come back with the history', () => {
  const caixaDeEntrada = new CaixaDeEntrada();
  const mensagem = dela();
  caixaDeEntrada.registrar(mensagem);
  // The conversation stays, though empty. Its id is remembered, which is why filing the same
  // message again gives null, and with no message of hers left the shop may not answer.
  assert.deepEqual(caixaDeEntrada.apagarParaMim(ANA, mensagem.id)?.mensagens, []);
  assert.equal(caixaDeEntrada.apagarParaMim(ANA, mensagem.id), null);
  assert.equal(caixaDeEntrada.registrar(mensagem), null);
  assert.equal(caixaDeEntrada.podeResponder(ANA), false);
});

test('history does not bring back a deleted conversation, and a later message does', () => {
  const caixaDeEntrada = new CaixaDeEntrada({ agora: () => 1000 });
  const historico = dela({ quando: 900 });
  caixaDeEntrada.registrar(historico);
  assert.deepEqual(caixaDeEntrada.apagarConversa('(11) 98888-7777'), { telefone: ANA, apagadaEm: 1000 });
  assert.equal(caixaDeEntrada.apagarConversa(ANA), null);
  assert.deepEqual(caixaDeEntrada.listaDeApagadas(), { [ANA]: 1000 });

  assert.equal(caixaDeEntrada.registrar(historico), null);
  // The mark at 1000 still holds a message of exactly 1000. The one at 1001 opens a new
  // conversation without the old lines and lifts the mark.
  assert.equal(caixaDeEntrada.registrar(dela({ quando: 1000 })), null);
  assert.deepEqual(ids(caixaDeEntrada.registrar(dela({ id: 'nova', quando: 1001 }))), ['nova']);
  assert.deepEqual(caixaDeEntrada.listaDeApagadas(), {});
});

test('marks of earlier runs hold from the first message on', () => {
  // A saved mark counts whatever form its phone has, and a value that is not a time is ignored, so
  // even a message from time 1 enters for `BIA`.
  const caixaDeEntrada = new CaixaDeEntrada({ apagadas: { '11 98888-7777': 1000, [BIA]: 'ontem' } });
  assert.equal(caixaDeEntrada.registrar(dela({ quando: 999 })), null);
  assert.ok(caixaDeEntrada.registrar(dela({ quando: 1001 })));
  assert.ok(caixaDeEntrada.registrar(dela({ telefone: BIA, quando: 1 })));
});

test('a clock that runs wrong neither silences a customer nor lets history back in', () => {
  const adiantado = new CaixaDeEntrada({ agora: () => 9000, quantasGuardar: 2 });
  adiantado.registrar(dela({ quando: 100 }));
  adiantado.apagarConversa(ANA);
  // The clock put the mark at 9000, so a message from 200 passes for history. The same time marked
  // `aoVivo` gets in and lifts the mark.
  assert.equal(adiantado.registrar(dela({ quando: 200 })), null);
  assert.ok(adiantado.registrar(dela({ quando: 200 }), { aoVivo: true }));
  assert.deepEqual(adiantado.listaDeApagadas(), {});
  assert.ok(adiantado.registrar(dela({ quando: 250 })), 'the deletion holds nothing back any more');

  // The shop's answers carry this computer's time and fill the conversation with messages of the future.
  adiantado.registrar(daLoja({ id: 'r1', quando: 9001 }));
  adiantado.registrar(daLoja({ id: 'r2', quando: 9002 }));
  // By time, 300 would be older than both kept answers and be refused. Being live, it goes to the
  // end and `r1` makes room.
  assert.deepEqual(ids(adiantado.registrar(dela({ id: 'viva', quando: 300 }), { aoVivo: true })), [
    'r2',
    'viva',
  ]);

  const atrasado = new CaixaDeEntrada({ agora: () => 50 });
  const historico = dela({ quando: 100 });
  atrasado.registrar(historico);
  // The clock says 50 but the last message is from 100, so the mark takes the later of the two; at
  // 50 it would let that message back in.
  assert.equal(atrasado.apagarConversa(ANA)?.apagadaEm, 100);
  assert.equal(atrasado.registrar(historico), null);
});

test('what WhatsApp delivers again is no news, also when newer messages have taken its place', () => {
  const caixaDeEntrada = new CaixaDeEntrada({ quantasGuardar: 2, agora: () => 40 });
  const [primeira, ...outras] = [10, 20, 30].map((quando) => dela({ quando }));
  for (const mensagem of [primeira, ...outras])
    assert.ok(caixaDeEntrada.registrar(mensagem ?? null, { aoVivo: true }));
  assert.equal(caixaDeEntrada.registrar(primeira ?? null, { aoVivo: true }), null);

  // The remembered ids are lost on reopening, so the time decides: 10 lies before 20, the
  // customer's oldest kept message. Unread stays 3 although only two messages are kept.
  const reaberta = new CaixaDeEntrada({
    quantasGuardar: 2,
    agora: () => 40,
    conversas: caixaDeEntrada.paraGuardar(),
  });
  assert.equal(reaberta.registrar(primeira ?? null, { aoVivo: true }), null);
  assert.equal(reaberta.conversa(ANA)?.naoLidas, 3);

  caixaDeEntrada.apagarConversa(ANA);
  // Live messages skip the deletion mark, so it is the id, remembered when the conversation was
  // deleted, that stops this one.
  assert.equal(caixaDeEntrada.registrar(outras[0] ?? null, { aoVivo: true }), null);
});

test('a receipt that overtakes its message counts when the message is filed', () => {
  const caixaDeEntrada = new CaixaDeEntrada();
  // Null because there is no message to change yet. Both receipts wait under the id and run in
  // order once it is filed: 4 applies, then 3 is refused.
  assert.equal(caixaDeEntrada.marcarRecibo(ANA, 'r', 4), null);
  assert.equal(caixaDeEntrada.marcarRecibo(ANA, 'r', 3), null);
  const conversa = caixaDeEntrada.registrar(daLoja({ id: 'r' }), { aoVivo: true });
  assert.equal(conversa?.mensagens[0]?.recibo, 4);
});

test('a deletion holds when the phone behind the hidden address becomes known', () => {
  // The later mark wins whichever key had it. In the first row the phone's own mark of 1000 would
  // have let in the message from 1500.
  for (const [apagadas, marca] of [
    [{ [LID]: 2000, [ANA]: 1000 }, 2000],
    [{ [LID]: 1000, [ANA]: 2000 }, 2000],
    [{ [LID]: 2000 }, 2000],
  ] as const) {
    const caixaDeEntrada = new CaixaDeEntrada({ apagadas });
    assert.equal(caixaDeEntrada.registrar(dela({ lid: LID, quando: 1500 })), null);
    assert.deepEqual(caixaDeEntrada.listaDeApagadas(), { [ANA]: marca });
  }
});

test('only the five hundred newest deletions are remembered', () => {
  // Marks run from 500 down to 1, so the last phone has the oldest. The deletion at 1000 makes
  // 501, and that oldest one drops out, although it was put in last.
  const apagadas = Object.fromEntries(Array.from({ length: 500 }, (_, i) => [5511900000000 + i, 500 - i]));
  const caixaDeEntrada = new CaixaDeEntrada({ apagadas, agora: () => 1000 });
  caixaDeEntrada.registrar(dela());
  caixaDeEntrada.apagarConversa(ANA);
  const marcas = caixaDeEntrada.listaDeApagadas();
  assert.equal(Object.keys(marcas).length, 500);
  assert.equal(marcas[ANA], 1000);
  assert.equal(marcas['5511900000499'], undefined);
});
