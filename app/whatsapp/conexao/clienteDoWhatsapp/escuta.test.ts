/*
 * Checks with the library's real encryption that shop and customer can still open what the other
 * closes. `montar` gives the shop new keys in a temporary folder and introduces it to a simulated
 * customer; `fechar` and `abrir` are the shop's two directions. The first test goes through
 * `escutar` with a bare socket, the second works on the encryption alone. Both sides keep session
 * state that moves with each message, so the order of closing and opening is part of what is
 * tested.
 */
import assert from 'node:assert/strict';
import { EventEmitter } from 'node:events';
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import * as baileys from 'baileys';
import { Cifra } from '../../../../simulacao/whatsapp/cifra.ts';
import { type No, no } from '../../../../simulacao/whatsapp/nos.ts';
import { registroDe } from '../../../base/valores.ts';
import type { EventosDoCliente } from '../cliente.ts';
import { PastaDeChaves } from '../pastaDeChaves.ts';
import { lerCredenciais } from './credenciais.ts';
import { prepararEscuta } from './escuta.ts';

const ANA = '5511988887777@s.whatsapp.net';
const LOJA = 'loja';

/** The shop's side of the encryption, and a customer who knows how to write to it. */
async function montar() {
  const pasta = mkdtempSync(join(tmpdir(), 'razidi-'));
  // The folder is empty, so `lerCredenciais` finds nothing to read and begins with fresh
  // credentials.
  const { creds, keys: guardadas } = await lerCredenciais(baileys, new PastaDeChaves(pasta));
  const calado = { level: 'silent', trace() {}, debug() {}, info() {}, warn() {}, error() {} };
  const logger = { ...calado, child: () => logger };
  const keys = baileys.addTransactionCapability(guardadas, logger, {
    maxCommitRetries: 1,
    delayBetweenTriesMs: 0,
  });
  const { makeSignalRepository, escutar } = prepararEscuta(baileys);
  const cifra = makeSignalRepository({ creds, keys }, logger, async () => []);
  const ana = new Cifra();
  const assinada = baileys.xmppSignedPreKey(creds.signedPreKey);
  // The shop's public keys are enough for her to write first, before the shop knows anything of
  // her.
  await ana.conhecer(LOJA, {
    registro: creds.registrationId,
    identidade: creds.signedIdentityKey.public,
    assinada,
  });
  // Needs a session with her, which comes from opening her first message or from injecting her
  // keys.
  const fechar = async (texto: string) => {
    const data = baileys.encodeWAMessage({ conversation: texto });
    const { type, ciphertext } = await cifra.encryptMessage({ jid: ANA, data });
    return no('enc', { type }, ciphertext);
  };
  const abrir = ({ attrs, content }: No) =>
    cifra.decryptMessage({
      jid: ANA,
      type: attrs.type === 'pkmsg' ? 'pkmsg' : 'msg',
      ciphertext: content as Uint8Array,
    });
  return { escutar, cifra, ana, fechar, abrir };
}

test('a customer can open whatever the program answers to each of her messages', async () => {
  const { escutar, ana, fechar, abrir } = await montar();
  const respondidas: Promise<unknown>[] = [];
  const responder = async (texto: string) => {
    // The robot answers long after the message has been taken.
    await new Promise((resolve) => setTimeout(resolve, 5));
    return (await ana.abrir(LOJA, await fechar(`${texto}?`))).conversation;
  };
  const socket = {
    ev: new EventEmitter(),
    ws: Object.assign(new EventEmitter(), { isOpen: true }),
    user: { id: '5511900000000@s.whatsapp.net' },
  };
  const eventos: Partial<EventosDoCliente> = {
    // Keeps the promise instead of awaiting it, so the message counts as taken before its answer
    // has been closed.
    async mensagens([mensagem]) {
      respondidas.push(responder(String(registroDe(mensagem?.message).conversation)));
    },
  };
  escutar(socket as unknown as baileys.WASocket, eventos as EventosDoCliente, () => {});

  for (const texto of ['oi', 'tem coca', 'duas']) {
    const enc = await ana.fechar(LOJA, { conversation: texto });
    // Nothing is emitted on `ev`: the handler has to be reached through this notice and the
    // decryption after it, in that order.
    socket.ws.emit('CB:message', no('message', { from: ANA, id: texto, t: 1 }, [enc]));
    await abrir(enc);
    // The handler must have run by the time `abrir` is done. Otherwise `at(-1)` would still be the
    // previous answer, "oi?" where "tem coca?" is expected.
    assert.equal(await respondidas.at(-1), `${texto}?`);
  }
});

test('a message that was on its way while the program began anew with a customer costs her none of the next answers', async () => {
  const { cifra, ana, fechar, abrir } = await montar();
  await abrir(await ana.fechar(LOJA, { conversation: 'oi' }));
  await ana.abrir(LOJA, await fechar('olá'));
  // Closed under the session of the exchange above, and left unopened until the shop has begun a
  // new one.
  const aCaminho = await ana.fechar(LOJA, { conversation: 'tem coca?' });
  // Her key bundle starts a new session on the shop's side, and she hears of it when she opens the
  // first answer.
  await baileys.parseAndInjectE2ESessions(no('iq', {}, [no('list', {}, [ana.apresentar(ANA)])]), cifra);
  const respostas = [await fechar('tem')];
  await abrir(aCaminho);
  // Closed after the late message was opened under the old session, which must not leave the shop
  // writing in a way that she cannot open.
  respostas.push(await fechar('duas?'));
  // She opens both at the end, in the order in which they were closed.
  for (const texto of ['tem', 'duas?']) {
    assert.equal((await ana.abrir(LOJA, respostas.shift() ?? assert.fail())).conversation, texto);
  }
});
