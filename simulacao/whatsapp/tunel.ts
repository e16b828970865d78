/** The encrypted tunnel under WhatsApp's web socket, on the server's side: a Noise XX handshake, then sealed frames. */
import {
  aesDecryptGCM,
  aesEncryptGCM,
  Curve,
  decodeBinaryNode,
  encodeBinaryNode,
  hkdf,
  type KeyPair,
  NOISE_MODE,
  NOISE_WA_HEADER,
  proto,
  sha256,
  WA_CERT_DETAILS,
} from 'baileys';
import type { WebSocket } from 'ws';
import type { No } from './nos.ts';

const { CertChain, ClientPayload, HandshakeMessage } = proto;
const VAZIO = Buffer.alloc(0);
/**
 * Each frame is preceded by its length in three bytes, highest first, so one frame holds at most
 * 16,777,215 bytes.
 */
const TAMANHO = 3;

interface Identidade {
  folha: KeyPair;
  cadeia: Uint8Array;
}

/** What the server shows of itself: a chain that ends in the root key, which clients know beforehand. */
export function fazerIdentidade(raiz: KeyPair): Identidade {
  // The root signs the intermediate key and the intermediate signs the leaf; serial 1 links the
  // two. The leaf pair is returned whole because the handshake needs its private half.
  const [intermediaria, folha] = [Curve.generateKeyPair(), Curve.generateKeyPair()];
  const certificar = (serial: number, issuerSerial: number, chave: KeyPair, quem: KeyPair) => {
    const details = CertChain.NoiseCertificate.Details.encode({
      serial,
      issuerSerial,
      key: chave.public,
    }).finish();
    // The signature covers these exact bytes, so they travel as they were encoded and are never
    // encoded again.
    return { details, signature: Curve.sign(quem.private, details) };
  };
  const cadeia = CertChain.encode({
    leaf: certificar(2, 1, folha, intermediaria),
    intermediate: certificar(1, WA_CERT_DETAILS.SERIAL, intermediaria, raiz),
  }).finish();
  return { folha, cadeia };
}

interface Ouvintes {
  /** The client has said who it is; `chave` is the one it keeps for all its connections. */
  aoEntrar(quem: proto.ClientPayload, chave: string): void;
  aoChegar(no: No): Promise<void>;
  aoFalhar(erro: unknown): void;
}

interface Tunel {
  mandar(no: No): void;
}

export function abrirTunel(fio: WebSocket, identidade: Identidade, ouvintes: Ouvintes): Tunel {
  const aperto = new Aperto();
  let efemera = Curve.generateKeyPair();
  let chaves: { deles: Buffer; nossa: Buffer } | undefined;
  // One counter for each direction. The number is the nonce and is not sent, so both sides must
  // count the same frames in the same order.
  let [chegados, mandados] = [0, 0];
  let sobra = VAZIO;
  let comecou = false;
  let vez = Promise.resolve();

  const emQuadro = (dados: Uint8Array) => {
    const cabeca = Buffer.alloc(TAMANHO);
    cabeca.writeUIntBE(dados.length, 0, TAMANHO);
    fio.send(Buffer.concat([cabeca, dados]));
  };

  function apertarAsMaos(quadro: Buffer): void {
    const { clientHello, clientFinish } = HandshakeMessage.decode(quadro);
    if (clientHello?.ephemeral) {
      // The client mixes the same things in the same order; one step moved and its next decryption
      // fails.
      aperto.misturar(NOISE_WA_HEADER);
      aperto.misturar(clientHello.ephemeral);
      efemera = Curve.generateKeyPair();
      aperto.misturar(efemera.public);
      aperto.trocarChave(Curve.sharedKey(efemera.private, clientHello.ephemeral));
      const estatica = aperto.selar(identidade.folha.public);
      aperto.trocarChave(Curve.sharedKey(identidade.folha.private, clientHello.ephemeral));
      const payload = aperto.selar(identidade.cadeia);
      const serverHello = { ephemeral: efemera.public, static: estatica, payload };
      emQuadro(HandshakeMessage.encode({ serverHello }).finish());
    } else if (clientFinish?.static && clientFinish.payload) {
      // The key is still the one that sealed the certificate chain with nonce 0, so this opens
      // with nonce 1.
      const chave = aperto.abrir(clientFinish.static);
      aperto.trocarChave(Curve.sharedKey(efemera.private, chave));
      const quem = ClientPayload.decode(aperto.abrir(clientFinish.payload));
      const [deles, nossa] = aperto.derivar(VAZIO);
      // The keys must stand before `aoEntrar`, which answers at once through `mandar`; without
      // keys that answer would be dropped.
      chaves = { deles, nossa };
      ouvintes.aoEntrar(quem, chave.toString('base64'));
    }
  }

  async function tratar(quadro: Buffer): Promise<void> {
    if (!chaves) return apertarAsMaos(quadro);
    await ouvintes.aoChegar(
      await decodeBinaryNode(aesDecryptGCM(quadro, chaves.deles, contador(chegados++), VAZIO)),
    );
  }

  fio.on('message', (pedaco: Buffer) => {
    sobra = Buffer.concat([sobra, pedaco]);
    if (!comecou) {
      // Before the first frame: where the client was last time, perhaps, and the protocol's name.
      if (sobra.subarray(0, 2).toString() === 'ED') sobra = sobra.subarray(7 + sobra.readUIntBE(4, 3));
      sobra = sobra.subarray(NOISE_WA_HEADER.length);
      comecou = true;
    }
    // A socket message may hold part of a frame or several. A frame of 5 bytes needs 8 here; with
    // 7 the loop stops and `sobra` keeps them for the next message.
    while (sobra.length >= TAMANHO && sobra.length >= TAMANHO + sobra.readUIntBE(0, TAMANHO)) {
      const fim = TAMANHO + sobra.readUIntBE(0, TAMANHO);
      const quadro = sobra.subarray(TAMANHO, fim);
      sobra = sobra.subarray(fim);
      // Frames are treated strictly one after the other, since nonces and handshake steps depend
      // on order. The catch reports a failure and lets the next frame run.
      vez = vez.then(() => tratar(quadro)).catch(ouvintes.aoFalhar);
    }
  });

  return {
    mandar(no) {
      // Returning before `mandados++` matters: a node that is not sent must not use up a number. A
      // delayed one can find its line already closed.
      if (!chaves || fio.readyState !== fio.OPEN) return;
      emQuadro(aesEncryptGCM(encodeBinaryNode(no), chaves.nossa, contador(mandados++), VAZIO));
    },
  };
}

/** The state that both sides of the handshake carry along: each thing said changes the next key. */
class Aperto {
  #resumo: Buffer = Buffer.from(NOISE_MODE);
  #sal = this.#resumo;
  #chave = this.#resumo;
  #usos = 0;

  misturar(dados: Uint8Array): void {
    this.#resumo = Buffer.from(sha256(Buffer.concat([this.#resumo, dados])));
  }
  /**
   * The 64 derived bytes are split in half: next salt and next key during the handshake, or one
   * key per direction at its end.
   */
  derivar(segredo: Uint8Array): [Buffer, Buffer] {
    const bytes = Buffer.from(hkdf(segredo, 64, { salt: this.#sal, info: '' }));
    return [bytes.subarray(0, 32), bytes.subarray(32)];
  }
  trocarChave(segredo: Uint8Array): void {
    [this.#sal, this.#chave] = this.derivar(segredo);
    // A fresh key may count from zero again, as no nonce has been used with it.
    this.#usos = 0;
  }
  selar(dados: Uint8Array): Buffer {
    const selado = aesEncryptGCM(dados, this.#chave, contador(this.#usos++), this.#resumo);
    // Both sides mix in the sealed bytes, not the plain ones, and only after the hash so far has
    // served as authenticated data.
    this.misturar(selado);
    return selado;
  }
  abrir(selado: Uint8Array): Buffer {
    const dados = aesDecryptGCM(selado, this.#chave, contador(this.#usos++), this.#resumo);
    this.misturar(selado);
    return dados;
  }
}

/**
 * The nonce has 12 bytes with the number in the last four, highest first: 258 ends in 0, 0, 1, 2.
 */
function contador(numero: number): Buffer {
  const bytes = Buffer.alloc(12);
  bytes.writeUInt32BE(numero, 8);
  return bytes;
}
