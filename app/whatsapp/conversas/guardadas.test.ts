/*
 * Checks what a CaixaDeEntrada brings back once its conversations were saved as JSON and loaded
 * into a new instance. Most tests fill one box, pass it through reabrir and look at the result
 * with lista or conversa; the last two hand made-up saved data straight to the constructor. The
 * clock stands still at HOJE, so an age counted in days falls exactly on one side of the
 * thirty-day limit. Options given to reabrir stand for what the saved conversations do not hold,
 * such as deletion marks and which files are present.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { CaixaDeEntrada, type OpcoesDaCaixa } from './caixaDeEntrada.ts';
import type { InboxMessage } from './tipos.ts';

const ANA = '5511988887777';
/**
 * The key that telefoneDoJid makes of 123456789012345@lid, used for a customer whose phone is
 * hidden.
 */
const LID = 'lid:123456789012345';
const DIA = 24 * 60 * 60 * 1000;
const HOJE = 100 * DIA;
const agora = () => HOJE;

/**
 * The overrides are spread last, so a test names only the fields it is about.
 */
function dela(id: string, mensagem: Partial<InboxMessage> = {}): InboxMessage {
  return {
    id,
    telefone: ANA,
    nome: null,
    minha: false,
    quando: HOJE,
    texto: 'oi',
    tipo: 'texto',
    ...mensagem,
  };
}

/** Closes the program and opens it again: what comes back went through the file. */
function reabrir(caixaDeEntrada: CaixaDeEntrada, opcoes: OpcoesDaCaixa = {}): CaixaDeEntrada {
  return new CaixaDeEntrada({
    agora,
    conversas: JSON.parse(JSON.stringify(caixaDeEntrada.paraGuardar())),
    ...opcoes,
  });
}

test("the shop's working state survives a restart", () => {
  const caixaDeEntrada = new CaixaDeEntrada({ agora });
  // The address lacks the country code that the key has. lerConversa takes jid as it was saved and
  // does not rebuild it from telefone.
  caixaDeEntrada.registrar(dela('a', { nome: 'Ana', jid: '11988887777@s.whatsapp.net' }));
  caixaDeEntrada.registrar(dela('b', { minha: true, nome: 'Loja da Rua' }));
  caixaDeEntrada.marcarRecibo(ANA, 'b', 4);
  caixaDeEntrada.reagir(ANA, 'b', 'cliente', '👍');
  caixaDeEntrada.marcar(ANA, { fixada: true, favorita: true });
  caixaDeEntrada.registrar(dela('c', { telefone: LID }));
  caixaDeEntrada.marcar(LID, { arquivada: true });

  const reaberta = reabrir(caixaDeEntrada);
  assert.deepEqual(reaberta.lista(), caixaDeEntrada.lista());
  // A pin set after the restart must rank above the loaded one, so the pin order has to go on from
  // the saved values instead of starting over.
  reaberta.registrar(dela('d', { telefone: '5511977776666' }));
  reaberta.marcar('5511977776666', { fixada: true });
  assert.equal(reaberta.lista()[0]?.telefone, '5511977776666');
});

test('after a restart the hidden address of a customer still leads to her conversation', () => {
  const caixaDeEntrada = new CaixaDeEntrada({ agora });
  caixaDeEntrada.registrar(dela('a', { lid: LID, jid: '123456789012345@lid' }));
  caixaDeEntrada.registrar(dela('r', { minha: true }));
  const reaberta = reabrir(caixaDeEntrada);
  assert.equal(reaberta.marcarRecibo(LID, 'r', 4)?.telefone, ANA);
  assert.equal(reaberta.registrar(dela('b', { telefone: LID, lid: LID }))?.telefone, ANA);
});

test('a photo opens again only while its file is on this computer', () => {
  const caixaDeEntrada = new CaixaDeEntrada({ agora });
  caixaDeEntrada.registrar(dela('foto', { texto: '📷 Foto', tipo: 'imagem', midia: true }));
  // semArquivo has turned midia into midiaNoCelular: the saved form remembers that there was a
  // file without promising that it can be opened.
  const guardada = caixaDeEntrada.paraGuardar()[0]?.mensagens[0];
  assert.deepEqual(guardada, dela('foto', { texto: '📷 Foto', tipo: 'imagem', midiaNoCelular: true }));

  const semArquivo = reabrir(caixaDeEntrada);
  assert.deepEqual(semArquivo.conversa(ANA)?.mensagens, [guardada]);
  // Still flagged after a second restart, so the file is found if it is there after all.
  const comArquivo = reabrir(semArquivo, { temMidia: (id) => id === 'foto' });
  assert.deepEqual(comArquivo.conversa(ANA)?.mensagens, caixaDeEntrada.conversa(ANA)?.mensagens);
});

test('only the two hundred warmest conversations of the last thirty days are kept', () => {
  const caixaDeEntrada = new CaixaDeEntrada({ agora });
  // Exactly thirty days is already too old, because formaGuardada wants a time strictly above the
  // limit. The pin does not rescue the conversation.
  caixaDeEntrada.registrar(dela('velha', { quando: HOJE - 30 * DIA }));
  caixaDeEntrada.marcar(ANA, { fixada: true });
  // Each conversation is a millisecond newer than the one before, so of numbers 0 to 219 the
  // newest 200 are 20 to 219, and the cut falls between 19 and 20. They share the message id x,
  // which therefore may count only within its own conversation.
  for (let i = 0; i < 220; i++) {
    caixaDeEntrada.registrar(dela('x', { telefone: `${5511900000000 + i}`, quando: HOJE - 1000 + i }));
  }
  const reaberta = reabrir(caixaDeEntrada);
  assert.equal(reaberta.lista().length, 200);
  assert.equal(reaberta.conversa(ANA), null);
  assert.equal(reaberta.conversa('5511900000019'), null);
  assert.ok(reaberta.conversa('5511900000020'));
});

test('old messages of a warm conversation stay behind, and so do those beyond the cap', () => {
  const caixaDeEntrada = new CaixaDeEntrada({ agora });
  // Only a lies beyond the limit. The conversation stays because its newest message decides.
  for (const [id, quando] of [
    ['a', HOJE - 31 * DIA],
    ['b', HOJE - 2],
    ['c', HOJE - 1],
    ['d', HOJE],
  ] as const) {
    caixaDeEntrada.registrar(dela(id, { quando }));
  }
  const idsDe = (opcoes?: OpcoesDaCaixa) =>
    reabrir(caixaDeEntrada, opcoes)
      .conversa(ANA)
      ?.mensagens.map((m) => m.id);
  assert.deepEqual(idsDe(), ['b', 'c', 'd']);
  // The cap is cut from the end of the list, so the newest messages remain.
  assert.deepEqual(idsDe({ quantasGuardar: 2 }), ['c', 'd']);
});

test('a deleted conversation does not come back through the file, one that was born again does', () => {
  const caixaDeEntrada = new CaixaDeEntrada({ agora });
  caixaDeEntrada.registrar(dela('a', { quando: HOJE - 2 }));
  caixaDeEntrada.registrar(dela('b'));
  // The mark covers both messages, so lerConversa finds nothing newer and drops the conversation.
  assert.equal(reabrir(caixaDeEntrada, { apagadas: { [ANA]: HOJE } }).conversa(ANA), null);
  // Now b is newer than the mark. One such message is enough, and a comes back with it although
  // the mark covers it.
  assert.equal(reabrir(caixaDeEntrada, { apagadas: { [ANA]: HOJE - 1 } }).conversa(ANA)?.mensagens.length, 2);
});

test('deleting the hidden twin of a conversation does not cost the conversation at the next start', () => {
  const caixaDeEntrada = new CaixaDeEntrada({ agora });
  caixaDeEntrada.registrar(dela('a', { quando: HOJE - 2 }));
  caixaDeEntrada.registrar(dela('b', { telefone: LID, quando: HOJE - 1 }));
  caixaDeEntrada.apagarConversa(LID);
  caixaDeEntrada.fundir(LID, ANA);
  // The deleted message is delivered again under the hidden key and must still be refused after
  // the merge.
  assert.equal(caixaDeEntrada.registrar(dela('b', { telefone: LID, quando: HOJE - 1 })), null);
  // If ANA took over a mark of HOJE - 1 or later, it would cover a, her only message, and the
  // whole conversation would be dropped here.
  assert.ok(reabrir(caixaDeEntrada, { apagadas: caixaDeEntrada.listaDeApagadas() }).conversa(ANA));
});

test("a conversation never comes back under the shop's own name", () => {
  const minha = { minha: true, nome: 'Loja da Rua' };
  // Each row holds the saved name, the messages and the name expected back. The latest name on her
  // own messages wins; without one the saved name stands, unless a message of the shop carries the
  // same.
  for (const [nome, mensagens, esperado] of [
    [
      'Loja da Rua',
      [dela('a', { nome: 'Ana' }), dela('b', { nome: 'Ana Souza' }), dela('c', minha)],
      'Ana Souza',
    ],
    ['Loja da Rua', [dela('a', minha)], null],
    ['Dona Ana', [dela('a'), dela('b', minha)], 'Dona Ana'],
  ] as const) {
    const caixaDeEntrada = new CaixaDeEntrada({ agora, conversas: [{ telefone: ANA, nome, mensagens }] });
    assert.equal(caixaDeEntrada.conversa(ANA)?.nome, esperado);
  }
});

test('a broken file costs at most what is broken in it', () => {
  const mensagens = [dela('a')];
  // In the last row ehMensagem refuses all three messages: null, an empty id and a time written as
  // text. With no messages left, every is true in lerConversa and the conversation is skipped.
  for (const conversas of [
    null,
    'texto',
    42,
    [null, 7, {}],
    [{ telefone: '', mensagens }],
    [{ telefone: '123456', mensagens: 'texto' }],
    [{ telefone: ANA, mensagens: 'texto' }],
    [{ telefone: ANA, mensagens: [null, { ...dela('') }, { id: 'b', quando: `${HOJE}` }] }],
  ]) {
    assert.deepEqual(new CaixaDeEntrada({ agora, conversas }).lista(), [], JSON.stringify(conversas));
  }

  // Each value has the wrong type. Numbers written as text count as 0, and a flag is set only by a
  // real true, so 1 and 'sim' leave it off.
  const marcas = { naoLidas: '2', fixada: '1', arquivada: 'sim', arquivadaEm: null, favorita: 1 };
  const caixaDeEntrada = new CaixaDeEntrada({
    agora,
    conversas: [null, { telefone: ANA, mensagens, ...marcas }],
  });
  assert.deepEqual(caixaDeEntrada.lista(), [
    {
      telefone: ANA,
      jid: null,
      nome: null,
      mensagens,
      naoLidas: 0,
      fixada: 0,
      arquivada: false,
      arquivadaEm: 0,
      favorita: false,
      esperaGenteDesde: 0,
    },
  ]);
});
