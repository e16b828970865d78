import assert from 'node:assert/strict';
import { EventEmitter } from 'node:events';
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import * as baileys from 'baileys';
import { Cifra } from '../../../../simulacao/whatsapp/cifra.ts';
import { no } from '../../../../simulacao/whatsapp/nos.ts';
import { registroDe } from '../../../base/valores.ts';
import type { EventosDoCliente } from '../cliente.ts';
import { PastaDeChaves } from '../pastaDeChaves.ts';
import { lerCredenciais } from './credenciais.ts';
import { prepararEscuta } from './escuta.ts';

const ANA = '5511988887777@s.whatsapp.net';
const LOJA = 'loja';

test('a customer can open whatever the program answers to each of her messages', async () => {
  const pasta = mkdtempSync(join(tmpdir(), 'razidi-'));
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
  await ana.conhecer(LOJA, {
    registro: creds.registrationId,
    identidade: creds.signedIdentityKey.public,
    assinada,
  });

  const respondidas: Promise<unknown>[] = [];
  const responder = async (texto: string) => {
    // The robot answers long after the message has been taken.
    await new Promise((resolve) => setTimeout(resolve, 5));
    const data = baileys.encodeWAMessage({ conversation: `${texto}?` });
    const { type, ciphertext } = await cifra.encryptMessage({ jid: ANA, data });
    return (await ana.abrir(LOJA, no('enc', { type }, ciphertext))).conversation;
  };
  const socket = {
    ev: new EventEmitter(),
    ws: new EventEmitter(),
    user: { id: '5511900000000@s.whatsapp.net' },
  };
  const eventos: Partial<EventosDoCliente> = {
    async mensagens([mensagem]) {
      respondidas.push(responder(String(registroDe(mensagem?.message).conversation)));
    },
  };
  escutar(socket as unknown as baileys.WASocket, eventos as EventosDoCliente, () => {});

  for (const texto of ['oi', 'tem coca', 'duas']) {
    const enc = await ana.fechar(LOJA, { conversation: texto });
    socket.ws.emit('CB:message', no('message', { from: ANA, id: texto, t: 1 }, [enc]));
    const type = enc.attrs.type === 'pkmsg' ? 'pkmsg' : 'msg';
    await cifra.decryptMessage({ jid: ANA, type, ciphertext: enc.content as Uint8Array });
    assert.equal(await respondidas.at(-1), `${texto}?`);
  }
});
