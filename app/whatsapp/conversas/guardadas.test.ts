import assert from 'node:assert/strict';
import { test } from 'node:test';
import { CaixaDeEntrada, type OpcoesDaCaixa } from './caixa.ts';
import type { InboxMessage } from './tipos.ts';

const ANA = '5511988887777';
const LID = 'lid:123456789012345';
const DIA = 24 * 60 * 60 * 1000;
const HOJE = 100 * DIA;
const agora = () => HOJE;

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
function reabrir(caixa: CaixaDeEntrada, opcoes: OpcoesDaCaixa = {}): CaixaDeEntrada {
  return new CaixaDeEntrada({ agora, conversas: JSON.parse(JSON.stringify(caixa.paraGuardar())), ...opcoes });
}

test("the shop's working state survives a restart", () => {
  const caixa = new CaixaDeEntrada({ agora });
  caixa.registrar(dela('a', { nome: 'Ana', jid: '11988887777@s.whatsapp.net' }));
  caixa.registrar(dela('b', { minha: true, nome: 'Loja da Rua' }));
  caixa.marcarRecibo(ANA, 'b', 4);
  caixa.reagir(ANA, 'b', 'cliente', '👍');
  caixa.marcar(ANA, { fixada: true, favorita: true });
  caixa.registrar(dela('c', { telefone: LID }));
  caixa.marcar(LID, { arquivada: true });

  const reaberta = reabrir(caixa);
  assert.deepEqual(reaberta.lista(), caixa.lista());
  reaberta.registrar(dela('d', { telefone: '5511977776666' }));
  reaberta.marcar('5511977776666', { fixada: true });
  assert.equal(reaberta.lista()[0]?.telefone, '5511977776666');
});

test('after a restart the hidden address of a customer still leads to her conversation', () => {
  const caixa = new CaixaDeEntrada({ agora });
  caixa.registrar(dela('a', { lid: LID, jid: '123456789012345@lid' }));
  caixa.registrar(dela('r', { minha: true }));
  const reaberta = reabrir(caixa);
  assert.equal(reaberta.marcarRecibo(LID, 'r', 4)?.telefone, ANA);
  assert.equal(reaberta.registrar(dela('b', { telefone: LID, lid: LID }))?.telefone, ANA);
});

test('a photo opens again only while its file is on this computer', () => {
  const caixa = new CaixaDeEntrada({ agora });
  caixa.registrar(dela('foto', { texto: '📷 Foto', tipo: 'imagem', midia: true }));
  const guardada = caixa.paraGuardar()[0]?.mensagens[0];
  assert.deepEqual(guardada, dela('foto', { texto: '📷 Foto', tipo: 'imagem', midiaNoCelular: true }));

  const semArquivo = reabrir(caixa);
  assert.deepEqual(semArquivo.conversa(ANA)?.mensagens, [guardada]);
  // Still flagged after a second restart, so the file is found if it is there after all.
  const comArquivo = reabrir(semArquivo, { temMidia: (id) => id === 'foto' });
  assert.deepEqual(comArquivo.conversa(ANA)?.mensagens, caixa.conversa(ANA)?.mensagens);
});

test('only the two hundred warmest conversations of the last thirty days are kept', () => {
  const caixa = new CaixaDeEntrada({ agora });
  caixa.registrar(dela('velha', { quando: HOJE - 30 * DIA }));
  caixa.marcar(ANA, { fixada: true });
  for (let i = 0; i < 220; i++) {
    caixa.registrar(dela('x', { telefone: `${5511900000000 + i}`, quando: HOJE - 1000 + i }));
  }
  const reaberta = reabrir(caixa);
  assert.equal(reaberta.lista().length, 200);
  assert.equal(reaberta.conversa(ANA), null);
  assert.equal(reaberta.conversa('5511900000019'), null);
  assert.ok(reaberta.conversa('5511900000020'));
});

test('old messages of a warm conversation stay behind, and so do those beyond the cap', () => {
  const caixa = new CaixaDeEntrada({ agora });
  for (const [id, quando] of [
    ['a', HOJE - 31 * DIA],
    ['b', HOJE - 2],
    ['c', HOJE - 1],
    ['d', HOJE],
  ] as const) {
    caixa.registrar(dela(id, { quando }));
  }
  const idsDe = (opcoes?: OpcoesDaCaixa) =>
    reabrir(caixa, opcoes)
      .conversa(ANA)
      ?.mensagens.map((m) => m.id);
  assert.deepEqual(idsDe(), ['b', 'c', 'd']);
  assert.deepEqual(idsDe({ quantasGuardar: 2 }), ['c', 'd']);
});

test('a deleted conversation does not come back through the file, one that was born again does', () => {
  const caixa = new CaixaDeEntrada({ agora });
  caixa.registrar(dela('a', { quando: HOJE - 2 }));
  caixa.registrar(dela('b'));
  assert.equal(reabrir(caixa, { apagadas: { [ANA]: HOJE } }).conversa(ANA), null);
  assert.equal(reabrir(caixa, { apagadas: { [ANA]: HOJE - 1 } }).conversa(ANA)?.mensagens.length, 2);
});

test('deleting the hidden twin of a conversation does not cost the conversation at the next start', () => {
  const caixa = new CaixaDeEntrada({ agora });
  caixa.registrar(dela('a', { quando: HOJE - 2 }));
  caixa.registrar(dela('b', { telefone: LID, quando: HOJE - 1 }));
  caixa.apagarConversa(LID);
  caixa.fundir(LID, ANA);
  assert.equal(caixa.registrar(dela('b', { telefone: LID, quando: HOJE - 1 })), null);
  assert.ok(reabrir(caixa, { apagadas: caixa.listaDeApagadas() }).conversa(ANA));
});

test("a conversation never comes back under the shop's own name", () => {
  const minha = { minha: true, nome: 'Loja da Rua' };
  for (const [nome, mensagens, esperado] of [
    [
      'Loja da Rua',
      [dela('a', { nome: 'Ana' }), dela('b', { nome: 'Ana Souza' }), dela('c', minha)],
      'Ana Souza',
    ],
    ['Loja da Rua', [dela('a', minha)], null],
    ['Dona Ana', [dela('a'), dela('b', minha)], 'Dona Ana'],
  ] as const) {
    const caixa = new CaixaDeEntrada({ agora, conversas: [{ telefone: ANA, nome, mensagens }] });
    assert.equal(caixa.conversa(ANA)?.nome, esperado);
  }
});

test('a broken file costs at most what is broken in it', () => {
  const mensagens = [dela('a')];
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

  const marcas = { naoLidas: '2', fixada: '1', arquivada: 'sim', arquivadaEm: null, favorita: 1 };
  const caixa = new CaixaDeEntrada({ agora, conversas: [null, { telefone: ANA, mensagens, ...marcas }] });
  assert.deepEqual(caixa.lista(), [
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
