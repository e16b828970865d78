/** Linking a device to the shop's account: it shows a code, and the shop's phone reads it and vouches for it. */
import { randomBytes } from 'node:crypto';
import { Curve, hmacSign, proto, WA_ADV_ACCOUNT_SIG_PREFIX, WA_ADV_DEVICE_SIG_PREFIX } from 'baileys';
import { Aparelho, type Linha } from './aparelho.ts';
import { bytesDe, exigirFilho, type No, no, SERVIDOR, segundos } from './nos.ts';
import type { Telefone } from './telefone.ts';

const CODIGOS = 6;

/** A device whose code the phone has read, until it has signed the paper that binds it. */
interface Noivo {
  aparelho: Aparelho;
  detalhes: Uint8Array;
}

export class Pareamento {
  readonly #convites = new Map<
    string,
    { linha: Linha; dados: proto.ClientPayload.IDevicePairingRegistrationData }
  >();
  readonly #noivos = new Map<Linha, Noivo>();
  #ultimo = 0;

  /** Gives a new device the beginnings of the codes that it may show, one after the other. */
  convidar(linha: Linha, dados: proto.ClientPayload.IDevicePairingRegistrationData): void {
    const refs = Array.from({ length: CODIGOS }, () => `2@${randomBytes(24).toString('base64')}`);
    for (const ref of refs) this.#convites.set(ref, { linha, dados });
    const codigos = refs.map((ref) => no('ref', {}, Buffer.from(ref)));
    linha.mandar(
      no('iq', { from: SERVIDOR, type: 'set', id: randomBytes(4).toString('hex'), xmlns: 'md' }, [
        no('pair-device', {}, codigos),
      ]),
    );
  }

  /** The codes of a device that hung up are worth nothing. */
  esquecer(linha: Linha): void {
    this.#noivos.delete(linha);
    for (const [ref, convite] of this.#convites) if (convite.linha === linha) this.#convites.delete(ref);
  }

  /** What happens when the phone's camera has seen the code. */
  lerCodigo(codigo: string, { nome, pn, lid, cifra }: Telefone): void {
    const [ref = '', chave = '', identidade = '', segredo = ''] = codigo.split('#').at(-1)?.split(',') ?? [];
    const convite = this.#convites.get(ref);
    if (!convite) throw new Error('this code is no longer valid');
    const { linha, dados } = convite;
    const id = ++this.#ultimo;
    const detalhes = proto.ADVDeviceIdentity.encode({
      rawId: 1,
      timestamp: segundos(Date.now()),
      keyIndex: id,
    }).finish();
    const assinado = Buffer.concat([WA_ADV_ACCOUNT_SIG_PREFIX, detalhes, Buffer.from(identidade, 'base64')]);
    const conta = proto.ADVSignedDeviceIdentity.encode({
      details: detalhes,
      accountSignatureKey: cifra.identidade.public,
      accountSignature: Curve.sign(cifra.identidade.private, assinado),
    }).finish();
    // Only who saw the code on the screen knows this secret: the servers in between cannot slip in a device.
    const hmac = hmacSign(conta, Buffer.from(segredo, 'base64'));
    const documento = proto.ADVSignedDeviceIdentityHMAC.encode({ details: conta, hmac }).finish();

    this.#noivos.set(linha, { aparelho: new Aparelho(id, chave, lerDados(dados)), detalhes });
    const doAparelho = (endereco: string) => endereco.replace('@', `:${id}@`);
    linha.mandar(
      no('iq', { from: SERVIDOR, type: 'set', id: randomBytes(4).toString('hex'), xmlns: 'md' }, [
        no('pair-success', {}, [
          no('device-identity', {}, documento),
          no('device', { jid: doAparelho(pn), lid: doAparelho(lid) }),
          no('platform', { name: 'android' }),
          no('biz', { name: nome }),
        ]),
      ]),
    );
  }

  /** The device has signed in turn, and from now on belongs to the account. */
  concluir(linha: Linha, resposta: No, { cifra }: Telefone): Aparelho {
    const noivo = this.#noivos.get(linha);
    if (!noivo) throw new Error('a device signed without having been read');
    const { aparelho, detalhes } = noivo;
    const { deviceSignature } = proto.ADVSignedDeviceIdentity.decode(
      bytesDe(exigirFilho(resposta, 'pair-device-sign'), 'device-identity'),
    );
    const { identidade } = aparelho.chaves;
    const assinado = Buffer.concat([WA_ADV_DEVICE_SIG_PREFIX, detalhes, identidade, cifra.identidade.public]);
    if (!deviceSignature || !Curve.verify(identidade, assinado, deviceSignature)) {
      throw new Error('a device signed wrongly');
    }
    this.esquecer(linha);
    return aparelho;
  }
}

function lerDados(dados: proto.ClientPayload.IDevicePairingRegistrationData) {
  const { eRegid, eIdent, eSkeyId, eSkeyVal, eSkeySig } = dados;
  if (!eRegid || !eIdent || !eSkeyId || !eSkeyVal || !eSkeySig)
    throw new Error('a device came without its keys');
  return {
    registro: Buffer.from(eRegid).readUIntBE(0, eRegid.length),
    identidade: eIdent,
    assinada: no('skey', {}, [
      no('id', {}, eSkeyId),
      no('value', {}, eSkeyVal),
      no('signature', {}, eSkeySig),
    ]),
  };
}
