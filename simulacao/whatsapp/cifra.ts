/** One phone's side of the end-to-end encryption: its keys, and a session with each device that it talks to. */
import {
  Curve,
  encodeBigEndian,
  encodeWAMessage,
  generateRegistrationId,
  generateSignalPubKey,
  getBinaryNodeChildUInt,
  type KeyPair,
  proto,
  signedKeyPair,
  unpadRandomMax16,
  xmppPreKey,
  xmppSignedPreKey,
} from 'baileys';
import { ProtocolAddress, SessionBuilder, SessionCipher, SessionRecord, type SignalStorage } from 'libsignal';
import { semAsEstragadas } from '../../app/whatsapp/conexao/clienteDoWhatsapp/sessoes.ts';
import { bytesDe, type No, no } from './nos.ts';

// libsignal tells the console of every session that it opens or closes, with the private keys in it.
for (const nivel of ['info', 'warn'] as const) {
  const dizer = console[nivel];
  console[nivel] = (...coisas: unknown[]) => {
    if (!/session/i.test(String(coisas[0]))) dizer(...coisas);
  };
}

/** The public keys of a device, as it left them with the server for whoever wants to write to it. */
export interface Chaves {
  registro: number;
  identidade: Uint8Array;
  assinada: No;
}

export class Cifra {
  readonly identidade = Curve.generateKeyPair();
  readonly registro = generateRegistrationId();
  readonly #assinada = signedKeyPair(this.identidade, 1);
  readonly #deUmaVez = new Map<number, KeyPair>();
  #ultimaDeUmaVez = 0;
  readonly #sessoes = new Map<string, Uint8Array>();

  readonly #guarda: SignalStorage = {
    loadSession: async (id) => {
      const sessao = this.#sessoes.get(id);
      return sessao && SessionRecord.deserialize(sessao);
    },
    storeSession: async (id, sessao) => {
      // Real phones need no such help.
      this.#sessoes.set(id, semAsEstragadas(this.#sessoes.get(id), sessao.serialize()));
    },
    isTrustedIdentity: () => true,
    loadPreKey: async (id) => {
      const par = this.#deUmaVez.get(Number(id));
      return par && comoLibsignal(par);
    },
    removePreKey: (id) => {
      this.#deUmaVez.delete(id);
    },
    loadSignedPreKey: () => comoLibsignal(this.#assinada.keyPair),
    getOurRegistrationId: () => this.registro,
    getOurIdentity: () => comoLibsignal(this.identidade),
  };

  /** What the server hands to a device that wants to write to this phone for the first time. */
  apresentar(endereco: string): No {
    const id = ++this.#ultimaDeUmaVez;
    const par = Curve.generateKeyPair();
    this.#deUmaVez.set(id, par);
    return no('user', { jid: endereco }, [
      no('registration', {}, encodeBigEndian(this.registro)),
      no('type', {}, Buffer.from([5])),
      no('identity', {}, this.identidade.public),
      xmppSignedPreKey(this.#assinada),
      xmppPreKey(par, id),
    ]);
  }

  conhece(aparelho: string): boolean {
    return this.#sessoes.has(sessaoCom(aparelho).toString());
  }

  /** Begins a new session. What the device said in an older one, and is still on its way, opens all the same. */
  async conhecer(aparelho: string, { registro, identidade, assinada }: Chaves, deUmaVez?: No): Promise<void> {
    const sessao = {
      registrationId: registro,
      identityKey: generateSignalPubKey(identidade),
      signedPreKey: { ...lerChave(assinada), signature: bytesDe(assinada, 'signature') },
      // A device that has run out of one-time keys is written to without one.
      ...(deUmaVez && { preKey: lerChave(deUmaVez) }),
    };
    await new SessionBuilder(this.#guarda, sessaoCom(aparelho)).initOutgoing(
      sessao as Parameters<SessionBuilder['initOutgoing']>[0],
    );
  }

  async fechar(aparelho: string, conteudo: proto.IMessage): Promise<No> {
    const cifrador = new SessionCipher(this.#guarda, sessaoCom(aparelho));
    const { type, body } = await cifrador.encrypt(encodeWAMessage(conteudo));
    return no('enc', { v: 2, type: type === 3 ? 'pkmsg' : 'msg' }, Buffer.from(body, 'binary'));
  }

  async abrir(aparelho: string, { attrs, content }: No): Promise<proto.Message> {
    const cifrador = new SessionCipher(this.#guarda, sessaoCom(aparelho));
    const fechado = Buffer.from(content as Uint8Array);
    const aberto = await (attrs.type === 'pkmsg'
      ? cifrador.decryptPreKeyWhisperMessage(fechado)
      : cifrador.decryptWhisperMessage(fechado));
    return proto.Message.decode(unpadRandomMax16(aberto));
  }
}

const sessaoCom = (aparelho: string) => new ProtocolAddress(aparelho, 0);

const comoLibsignal = (par: KeyPair) => ({
  privKey: Buffer.from(par.private),
  pubKey: Buffer.from(generateSignalPubKey(par.public)),
});

const lerChave = (chave: No) => ({
  keyId: getBinaryNodeChildUInt(chave, 'id', 3) ?? 0,
  publicKey: generateSignalPubKey(bytesDe(chave, 'value')),
});
