import { generateKeyPairSync, randomBytes, sign } from 'node:crypto';

interface Certificado {
  /** Private key and certificate, as PEM. */
  chave: string;
  certificado: string;
}

const ANO_MS = 365 * 24 * 60 * 60 * 1000;

/** A certificate that vouches for itself. Node makes keys but no certificates, so its bytes are written here. */
export function fazerCertificado(hosts: readonly string[]): Certificado {
  const { privateKey, publicKey } = generateKeyPairSync('ec', { namedCurve: 'prime256v1' });
  const serial = Buffer.concat([Buffer.from([1]), randomBytes(15)]);
  // Two certificates of the same name would be taken for each other.
  const nome = sequencia(conjunto(sequencia(NOME_COMUM, texto(`Simulacao ${serial.toString('hex')}`))));
  const corpo = sequencia(
    bloco(0xa0, inteiro(Buffer.from([2]))), // version 3
    inteiro(serial),
    sequencia(ECDSA_COM_SHA256),
    nome,
    sequencia(data(Date.now() - ANO_MS), data(Date.now() + ANO_MS)),
    nome,
    publicKey.export({ type: 'spki', format: 'der' }),
    bloco(
      0xa3,
      sequencia(
        sequencia(E_AUTORIDADE, bloco(0x04, sequencia(VERDADEIRO))),
        sequencia(OUTROS_NOMES, bloco(0x04, sequencia(...hosts.map((host) => bloco(0x82, host))))),
      ),
    ),
  );
  const assinatura = sign('sha256', corpo, privateKey);
  const der = sequencia(
    corpo,
    sequencia(ECDSA_COM_SHA256),
    bloco(0x03, Buffer.concat([Buffer.from([0]), assinatura])),
  );
  return {
    chave: privateKey.export({ type: 'pkcs8', format: 'pem' }).toString(),
    certificado: emPem(der),
  };
}

function emPem(der: Buffer): string {
  const linhas = der.toString('base64').match(/.{1,64}/g) ?? [];
  return ['-----BEGIN CERTIFICATE-----', ...linhas, '-----END CERTIFICATE-----', ''].join('\n');
}

const ECDSA_COM_SHA256 = Buffer.from('06082a8648ce3d040302', 'hex');
const NOME_COMUM = Buffer.from('0603550403', 'hex');
const E_AUTORIDADE = Buffer.from('0603551d13', 'hex');
const OUTROS_NOMES = Buffer.from('0603551d11', 'hex');
const VERDADEIRO = Buffer.from('0101ff', 'hex');

function bloco(tipo: number, conteudo: Buffer | string): Buffer {
  const bytes = Buffer.from(conteudo);
  return Buffer.concat([Buffer.from([tipo, ...medida(bytes.length)]), bytes]);
}

/** Written in as few bytes as it takes, or nobody accepts it. */
function medida(tamanho: number): number[] {
  if (tamanho < 0x80) return [tamanho];
  return tamanho < 0x100 ? [0x81, tamanho] : [0x82, tamanho >> 8, tamanho & 0xff];
}

const sequencia = (...partes: Buffer[]) => bloco(0x30, Buffer.concat(partes));
const conjunto = (...partes: Buffer[]) => bloco(0x31, Buffer.concat(partes));
const inteiro = (bytes: Buffer) => bloco(0x02, bytes);
const texto = (valor: string) => bloco(0x0c, valor);
const data = (quando: number) =>
  bloco(0x18, `${new Date(quando).toISOString().replace(/\D/g, '').slice(0, 14)}Z`);
