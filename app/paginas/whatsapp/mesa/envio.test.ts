/*
 * Checks the sending queue against a bridge whose answers the test gives by hand. Texts go through
 * the real drafts and queue, so each test can stop between sending and answer and look at the
 * field, the outgoing list and the messages shown. Nothing moves on until the test answers and
 * lets the pending promises run.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Enviada } from '../contrato.ts';
import { criarEnvio } from './envio.ts';
import { criarRascunhos } from './rascunhos.ts';
import { conversaNova } from './regras.ts';

const ANA = conversaNova('5511988887777');
const BIA = conversaNova('5511977776666');

/** A program that answers each message when the test says so. */
function montar() {
  const rascunhos = criarRascunhos();
  // The messages that reached the bridge, in order of arrival, each with the function that settles
  // its promise. A message still waiting in its queue isn't here.
  const chegaram: { telefone: string; texto: string; responder(resposta: Enviada): void }[] = [];
  const ditos: string[] = [];
  const enviar = (telefone: string, texto: string) =>
    new Promise<Enviada & { id: string }>((resolve) => {
      chegaram.push({ telefone, texto, responder: (resposta) => resolve({ id: '1', ...resposta }) });
    });
  const envio = criarEnvio({
    ponte: { enviar, enviarArquivo: () => assert.fail('sent') },
    situacao: { trocar() {} },
    rascunhos,
    recados: { dizer: async (texto) => void ditos.push(texto) },
  });
  // Types into Ana's field and sends it. The promise settles only once the bridge has answered, so
  // tests that answer later must not await it.
  const escrever = (texto: string) => {
    rascunhos.escrever(ANA.telefone, { texto });
    return envio.texto(ANA);
  };
  return { rascunhos, chegaram, ditos, envio, escrever };
}

/**
 * Waits for the next immediate, which comes after the promise callbacks already queued, including
 * the ones they queue in turn.
 */
const passar = () => new Promise(setImmediate);

test('answers to one person leave in order, and nobody else waits for them', async () => {
  const { rascunhos, chegaram, envio, escrever } = montar();
  escrever('bom dia');
  escrever('temos sim');
  rascunhos.escrever(BIA.telefone, { texto: 'já saiu' });
  envio.texto(BIA);
  await passar();
  // Ana's second text is held until her first is answered, while Bia's queue is her own. All three
  // already count as outgoing, since that list grows before the queue is awaited.
  assert.deepEqual(
    chegaram.map(({ texto }) => texto),
    ['bom dia', 'já saiu'],
  );
  assert.equal(envio.saindo.ler().length, 3);
  chegaram[0]?.responder({ ok: true, conversa: null });
  await passar();
  assert.equal(chegaram[2]?.texto, 'temos sim');
  assert.equal(envio.saindo.ler().length, 2);
});

test('a refused answer comes back into the field, before what was typed meanwhile', async () => {
  const { rascunhos, chegaram, ditos, envio, escrever } = montar();
  rascunhos.escrever(ANA.telefone, { citar: 'pergunta' });
  escrever('custa R$ 20');
  // Already empty without any wait: the draft is taken out synchronously, before the bridge is
  // called.
  assert.equal(rascunhos.de(ANA.telefone).ler().texto, '');
  rascunhos.escrever(ANA.telefone, { texto: 'e entregamos' });
  await passar();
  chegaram[0]?.responder({ ok: false, erro: 'o WhatsApp não está conectado' });
  await passar();
  // The quote was taken along with the refused text and has to return with it.
  assert.deepEqual(rascunhos.de(ANA.telefone).ler(), {
    texto: 'custa R$ 20\ne entregamos',
    citar: 'pergunta',
  });
  assert.deepEqual(ditos, ['o WhatsApp não está conectado']);
  assert.equal(envio.saindo.ler().length, 0);
});

test('a film too large for WhatsApp is refused before it is read', async () => {
  const { ditos, envio } = montar();
  const filme = new File([], 'festa.mp4');
  // One byte over the limit of 16,777,216, without building such a file.
  Object.defineProperty(filme, 'size', { value: 16 * 1024 * 1024 + 1 });
  Object.defineProperty(filme, 'arrayBuffer', { value: () => assert.fail('read') });
  await envio.arquivo(ANA, filme);
  assert.match(ditos.join(), /arquivo grande demais/);
});
