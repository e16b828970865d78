/*
 * Finds Chromecasts by multicast DNS: it sends one question for the cast service, gathers the
 * records that come back by sender address, and turns them into devices when the search is over.
 * Packets are read by hand from untrusted bytes, so the readers throw on broken input, and
 * `procurarChromecasts` catches that for each datagram. A device is put together from four record
 * types: PTR names the instance, TXT describes it, SRV gives port and host, and A gives the host's
 * address.
 */
import { type Busca, perguntarAoGrupo } from './rede.ts';

const GRUPO = '224.0.0.251';
const PORTA = 5353;
const SERVICO = '_googlecast._tcp.local';
const TIPO = { A: 1, PTR: 12, TXT: 16, SRV: 33 };
const CLASSE_INTERNET = 1;
const TAMANHO_DO_CABECALHO = 12;
/** More pointers in one name lead in a circle. */
const SALTOS = 20;
/** The protocol's own limit. Pointers would make a name as long as the packet, thousands of times in the same one. */
const MAIOR_NOME = 255;
/** A Chromecast needs four. */
const REGISTROS_DE_CADA_ENDERECO = 256;
/**
 * Used when the device sent no SRV record or one with port 0.
 */
const PORTA_DO_CAST = 8009;

/** A Chromecast, or a television with one built in. */
export interface CastDevice {
  tipo: 'cast';
  id: string;
  nome: string;
  modelo: string;
  ip: string;
  porta: number;
}

interface Valores {
  PTR: string;
  SRV: { porta: number; alvo: string };
  TXT: ReadonlyMap<string, string>;
  A: string;
}

interface Lido<T extends keyof Valores> {
  nome: string;
  tipo: T;
  valor: Valores[T];
}

/**
 * A union with one member for each record type, so that checking `tipo` also settles the type of
 * `valor`.
 */
type MdnsRecord = { [T in keyof Valores]: Lido<T> }[keyof Valores];

/** Never fails: an answer that cannot be read names nobody. */
export async function procurarChromecasts(busca: Busca = {}): Promise<CastDevice[]> {
  const ouvidos = new Map<string, MdnsRecord[]>();
  await perguntarAoGrupo({
    ...busca,
    pacote: pergunta(),
    destino: GRUPO,
    porta: PORTA,
    aoResponder(resposta, ip) {
      try {
        // A device may name itself in one datagram and tell the rest in another.
        const registros = [...(ouvidos.get(ip) ?? []), ...lerPacote(resposta)];
        // The oldest records are the ones kept. When `lerPacote` throws, this line is not reached
        // and what the sender said before stays.
        ouvidos.set(ip, registros.slice(0, REGISTROS_DE_CADA_ENDERECO));
      } catch {
        // Anybody on the network may send anything.
      }
    },
  });
  const aparelhos = new Map<string, CastDevice>();
  for (const [ip, registros] of ouvidos) {
    // One device may be heard from several addresses; the first sender with a given id wins.
    for (const um of aparelhosDosRegistros(registros, ip))
      if (!aparelhos.has(um.id)) aparelhos.set(um.id, um);
  }
  return [...aparelhos.values()];
}

export function pergunta(servico = SERVICO): Buffer {
  const cabecalho = Buffer.alloc(TAMANHO_DO_CABECALHO);
  // Bytes 4 and 5 count the questions. The id, the flags and the other counts stay 0.
  cabecalho.writeUInt16BE(1, 4);
  return Buffer.concat([cabecalho, nomeEmBytes(servico), Buffer.from([0, TIPO.PTR, 0, CLASSE_INTERNET])]);
}

/**
 * Each label follows its length in bytes, not characters, and a zero ends the name: `_tcp.local`
 * becomes 4 `_tcp` 5 `local` 0.
 */
export const nomeEmBytes = (nome: string): Buffer =>
  Buffer.concat([
    ...nome
      .split('.')
      .filter((parte) => parte !== '')
      .map((parte) => Buffer.concat([Buffer.from([Buffer.byteLength(parte)]), Buffer.from(parte)])),
    Buffer.from([0]),
  ]);

/** A name may go on elsewhere in the packet; `depois` is where the record goes on. */
export function lerNome(pacote: Buffer, inicio: number): { nome: string; depois: number } {
  const partes: string[] = [];
  let depois: number | undefined;
  let saltos = 0;
  let comprimento = 0;
  let em = inicio;
  while (em < pacote.length) {
    const tamanho = pacote.readUInt8(em);
    if (tamanho === 0) {
      depois ??= em + 1;
      break;
    }
    if (tamanho >= 0xc0) {
      // Only the first pointer settles where the record goes on, two bytes after its start; later
      // jumps must not move it.
      depois ??= em + 2;
      if (em + 1 >= pacote.length || ++saltos > SALTOS) throw new Error('nome em laço');
      // The two high bits mark a pointer and the other 14 are an offset from the packet's start:
      // 0xC00C leads to byte 12, just after the header.
      em = pacote.readUInt16BE(em) & 0x3fff;
    } else {
      comprimento += 1 + tamanho;
      if (comprimento > MAIOR_NOME) throw new Error('nome longo demais');
      partes.push(pacote.toString('utf8', em + 1, em + 1 + tamanho));
      em += 1 + tamanho;
    }
  }
  return { nome: partes.join('.'), depois: depois ?? em };
}

export function lerPacote(pacote: Buffer): MdnsRecord[] {
  if (pacote.length < TAMANHO_DO_CABECALHO) return [];
  // The last three counts are for answers, authority and additional records. They share one layout
  // and are read as one list, since the details of a device often come as additional records.
  const [perguntas = 0, ...respostas] = [4, 6, 8, 10].map((lugar) => pacote.readUInt16BE(lugar));
  let em = TAMANHO_DO_CABECALHO;
  // Past each question's name lie two bytes of type and two of class.
  for (let i = 0; i < perguntas && em < pacote.length; i++) em = lerNome(pacote, em).depois + 4;
  const registros: MdnsRecord[] = [];
  const quantos = respostas.reduce((soma, uma) => soma + uma, 0);
  for (let i = 0; i < quantos && em < pacote.length; i++) {
    const { nome, depois } = lerNome(pacote, em);
    // Ten bytes lie between name and value: type 2, class 2, lifetime 4, length 2. The length is
    // therefore at `depois + 8`.
    const inicio = depois + 10;
    const fim = inicio + pacote.readUInt16BE(depois + 8);
    const lido = lerValor(pacote, pacote.readUInt16BE(depois), inicio, fim);
    if (lido) registros.push({ nome, ...lido });
    // The stated length moves the reading on, whatever `lerValor` used, so records of unknown
    // types are stepped over.
    em = fim;
  }
  return registros;
}

function lerValor(pacote: Buffer, tipo: number, inicio: number, fim: number) {
  switch (tipo) {
    case TIPO.PTR:
      return { tipo: 'PTR', valor: lerNome(pacote, inicio).nome } as const;
    case TIPO.SRV: {
      // Priority and weight take the first four bytes. The target is read from the whole packet
      // because its pointers count from the packet's start.
      const valor = { porta: pacote.readUInt16BE(inicio + 4), alvo: lerNome(pacote, inicio + 6).nome };
      return { tipo: 'SRV', valor } as const;
    }
    case TIPO.TXT:
      return { tipo: 'TXT', valor: lerPares(pacote.subarray(inicio, fim)) } as const;
    case TIPO.A:
      return fim - inicio === 4
        ? ({ tipo: 'A', valor: pacote.subarray(inicio, fim).join('.') } as const)
        : null;
    default:
      return null;
  }
}

function lerPares(dados: Buffer): Map<string, string> {
  const pares = new Map<string, string>();
  // Each pair follows a byte with its length, so the step is that length plus one.
  for (let em = 0; em < dados.length; em += 1 + dados.readUInt8(em)) {
    const par = dados.toString('utf8', em + 1, em + 1 + dados.readUInt8(em));
    const igual = par.indexOf('=');
    // Only the first equals sign divides, so a value may contain more of them. Entries without a
    // key or without the sign are left out.
    if (igual > 0) pares.set(par.slice(0, igual), par.slice(igual + 1));
  }
  return pares;
}

export function aparelhosDosRegistros(
  registros: readonly MdnsRecord[],
  ipDeQuemRespondeu: string,
): CastDevice[] {
  const todos = <T extends keyof Valores>(tipo: T) =>
    registros.filter((um): um is Extract<MdnsRecord, Lido<T>> => um.tipo === tipo) as Lido<T>[];
  /** By whose they are. The first of a name counts, so it is laid down last. */
  const porDono = <T extends keyof Valores>(tipo: T) =>
    new Map(
      todos(tipo)
        .map(({ nome, valor }) => [nome, valor] as const)
        .reverse(),
    );
  const [textosDe, servicoDe, enderecoDe] = [porDono('TXT'), porDono('SRV'), porDono('A')];
  return todos('PTR')
    .filter(({ nome }) => nome.toLowerCase().endsWith(SERVICO))
    .map(({ valor: instancia }) => {
      const textos = textosDe.get(instancia);
      const servico = servicoDe.get(instancia);
      // A PTR record alone is enough for a device: `Sala._googlecast._tcp.local` then gives the
      // name `Sala`, the whole instance name as id, and the sender's address.
      return {
        tipo: 'cast',
        id: `cast:${textos?.get('id') || instancia}`,
        nome: textos?.get('fn') || instancia.replace(/\._googlecast.*$/i, ''),
        modelo: textos?.get('md') ?? '',
        ip: enderecoDe.get(servico?.alvo ?? '') ?? ipDeQuemRespondeu,
        porta: servico?.porta || PORTA_DO_CAST,
      };
    });
}
