/** What goes over the line to a Chromecast: a length, then a protocol buffer of six fields. */
export interface CastEnvelope {
  de: string;
  para: string;
  assunto: string;
  /** What the text says when it is JSON, the text itself otherwise. */
  dados: unknown;
}

const NOS = 'sender-0';
const CAMPO = { versao: 1, de: 2, para: 3, assunto: 4, tipoDosDados: 5, dados: 6 };
const TIPO = { numero: 0, texto: 2 };
const MAIOR_MENSAGEM = 1024 * 1024;
const BYTES_DO_TAMANHO = 4;

type ParaEnviar = Omit<CastEnvelope, 'de'> & { de?: string };

export function embrulhar({ de = NOS, para, assunto, dados }: ParaEnviar): Buffer {
  const corpo = Buffer.concat([
    campoDeNumero(CAMPO.versao),
    campoDeTexto(CAMPO.de, de),
    campoDeTexto(CAMPO.para, para),
    campoDeTexto(CAMPO.assunto, assunto),
    campoDeNumero(CAMPO.tipoDosDados),
    campoDeTexto(CAMPO.dados, typeof dados === 'string' ? dados : JSON.stringify(dados)),
  ]);
  const tamanho = Buffer.alloc(BYTES_DO_TAMANHO);
  tamanho.writeUInt32BE(corpo.length);
  return Buffer.concat([tamanho, corpo]);
}

/** The two numbers of a message are both 0: the first version of the protocol, and text. */
const campoDeNumero = (campo: number): Buffer => Buffer.from([campo * 8 + TIPO.numero, 0]);

function campoDeTexto(campo: number, texto: string): Buffer {
  const bytes = Buffer.from(texto);
  return Buffer.concat([Buffer.from([campo * 8 + TIPO.texto]), varint(bytes.length), bytes]);
}

/** Seven bits a byte, the lowest first; the high bit says that more follow. */
function varint(numero: number): Buffer {
  const bytes: number[] = [];
  let resto = numero;
  for (; resto > 0x7f; resto = Math.floor(resto / 128)) bytes.push((resto % 128) + 128);
  return Buffer.from([...bytes, resto]);
}

function lerVarint(bytes: Buffer, inicio: number): { valor: number; depois: number } {
  let valor = 0;
  for (let lugar = 0; lugar < 8; lugar++) {
    const byte = bytes[inicio + lugar];
    if (byte === undefined) throw new Error('mensagem cortada');
    // Shifting would lose what lies above 32 bits.
    valor += (byte & 0x7f) * 2 ** (7 * lugar);
    if (byte < 0x80) return { valor, depois: inicio + lugar + 1 };
  }
  throw new Error('número grande demais');
}

export function desembrulhar(corpo: Buffer): CastEnvelope {
  const textos = new Map<number, string>();
  for (let em = 0; em < corpo.length; ) {
    const chave = lerVarint(corpo, em);
    const { valor, depois } = lerVarint(corpo, chave.depois);
    const tipo = chave.valor % 8;
    if (tipo !== TIPO.numero && tipo !== TIPO.texto) throw new Error(`campo de tipo ${tipo} não esperado`);
    em = tipo === TIPO.texto ? depois + valor : depois;
    if (em > corpo.length) throw new Error('mensagem cortada');
    if (tipo === TIPO.texto) textos.set(Math.floor(chave.valor / 8), corpo.toString('utf8', depois, em));
  }
  const texto = (campo: number) => textos.get(campo) ?? '';
  return {
    de: texto(CAMPO.de),
    para: texto(CAMPO.para),
    assunto: texto(CAMPO.assunto),
    dados: comoJson(texto(CAMPO.dados)),
  };
}

function comoJson(texto: string): unknown {
  try {
    return JSON.parse(texto);
  } catch {
    return texto;
  }
}

/** Takes the bytes as they arrive and gives each message when it is whole. One that cannot be read stops no other. */
export function criarLeitor(aoLer: (mensagem: CastEnvelope) => void): (bytes: Buffer) => void {
  let guardados = Buffer.alloc(0);
  return (bytes) => {
    guardados = Buffer.concat([guardados, bytes]);
    while (guardados.length >= BYTES_DO_TAMANHO) {
      const fim = BYTES_DO_TAMANHO + guardados.readUInt32BE(0);
      if (fim - BYTES_DO_TAMANHO > MAIOR_MENSAGEM) guardados = Buffer.alloc(0);
      if (guardados.length < fim) return;
      const corpo = guardados.subarray(BYTES_DO_TAMANHO, fim);
      guardados = guardados.subarray(fim);
      const mensagem = tentarLer(corpo);
      if (mensagem) aoLer(mensagem);
    }
  };
}

function tentarLer(corpo: Buffer): CastEnvelope | null {
  try {
    return desembrulhar(corpo);
  } catch {
    return null;
  }
}
