/**
 * Opus packets in an OGG file: the only form in which a phone plays them as a voice message. The
 * main process and pages run it.
 */

import { juntar } from './bytes.ts';

const TAXA = 48000;
/**
 * 20 ms at 48 kHz: 48000 × 0.02.
 */
const AMOSTRAS_POR_PACOTE = 960;
/**
 * Samples that a player drops at the start while the decoder settles: 312 are 6.5 ms.
 */
const PRE_SKIP = 312;
/**
 * One second of sound. Packets of up to 1274 bytes take at most 5 segments each, so 50 of them
 * stay within the 255 that a page can hold.
 */
const PACOTES_POR_PAGINA = 50;
/**
 * The same number on all pages of a file marks them as one stream.
 */
const SERIAL = 0x4e555652;
const VENDEDOR = 'NuvraVitrine';
/**
 * Bytes before the table of segments, whose length varies.
 */
const CABECALHO_DA_PAGINA = 27;

const PRIMEIRA = 0x02;
const ULTIMA = 0x04;

export const MIME_DA_VOZ = 'audio/ogg; codecs=opus';

type Bytes = Uint8Array<ArrayBuffer>;

/**
 * `taxa`, `canais` and `preSkip` only go into the header; the time on the pages comes from
 * `amostrasPorPacote` alone.
 */
interface OpcoesDoOgg {
  canais?: number;
  taxa?: number;
  preSkip?: number;
  amostrasPorPacote?: number;
  serial?: number;
}

/** The whole file, from packets of 20 ms each. */
export function montarOgg(pacotes: readonly Uint8Array[], opcoes: OpcoesDoOgg = {}): Bytes {
  const { serial = SERIAL, amostrasPorPacote = AMOSTRAS_POR_PACOTE } = opcoes;
  // Dropped before the counting, so an empty packet adds no time to the file.
  const cheios = pacotes.filter((pacote) => pacote.length > 0);
  if (cheios.length === 0) throw new Error('sem pacotes de áudio');

  // The two headers have a page each, at time 0, and the sound starts on a third.
  const paginas = [
    paginaOgg({ pacotes: [cabecalhoOpus(opcoes)], serial, tipo: PRIMEIRA }),
    paginaOgg({ pacotes: [etiquetasOpus()], serial, sequencia: 1 }),
  ];
  for (let inicio = 0; inicio < cheios.length; inicio += PACOTES_POR_PAGINA) {
    const grupo = cheios.slice(inicio, inicio + PACOTES_POR_PAGINA);
    // Packets written up to the end of this page, not within it: with 120 packets it is 50, 100
    // and 120, and the last one equals the total and closes the stream.
    const fim = inicio + grupo.length;
    paginas.push(
      paginaOgg({
        pacotes: grupo,
        granule: fim * amostrasPorPacote,
        serial,
        sequencia: paginas.length,
        tipo: fim === cheios.length ? ULTIMA : 0,
      }),
    );
  }
  return juntar(Uint8Array, paginas);
}

interface Pagina {
  pacotes: readonly Uint8Array[];
  /** Samples up to the end of the page's last packet. */
  granule?: number;
  serial?: number;
  sequencia?: number;
  tipo?: number;
}

function paginaOgg({ pacotes, granule = 0, serial = 1, sequencia = 0, tipo = 0 }: Pagina): Bytes {
  const segmentos = pacotes.flatMap((pacote) => lacing(pacote.length));
  // The count is stored in a single byte, at 26.
  if (segmentos.length > 255) throw new Error('página OGG com mais de 255 segmentos');
  const cabecalho = new Uint8Array(CABECALHO_DA_PAGINA);
  cabecalho.set(letras('OggS'));
  cabecalho[5] = tipo;
  const campos = new DataView(cabecalho.buffer);
  campos.setBigUint64(6, BigInt(granule), true);
  campos.setUint32(14, serial, true);
  campos.setUint32(18, sequencia, true);
  cabecalho[26] = segmentos.length;

  const pagina = juntar(Uint8Array, [cabecalho, Uint8Array.from(segmentos), ...pacotes]);
  // The checksum covers the whole page with its own field still at zero, so it is written last;
  // any later change to the page would make it wrong.
  new DataView(pagina.buffer).setUint32(22, crc32Ogg(pagina), true);
  return pagina;
}

/**
 * Byte 8 is the version. The last three bytes stay zero: no change of volume, and the plain
 * channel layout, which serves one or two channels.
 */
export function cabecalhoOpus({
  canais = 1,
  taxa = TAXA,
  preSkip = PRE_SKIP,
}: Pick<OpcoesDoOgg, 'canais' | 'taxa' | 'preSkip'> = {}): Bytes {
  const cabecalho = new Uint8Array(19);
  cabecalho.set(letras('OpusHead'));
  cabecalho[8] = 1;
  cabecalho[9] = canais;
  const campos = new DataView(cabecalho.buffer);
  campos.setUint16(10, preSkip, true);
  campos.setUint32(12, taxa, true);
  return cabecalho;
}

function etiquetasOpus(vendedor = VENDEDOR): Bytes {
  const nome = letras(vendedor);
  const tamanho = new Uint8Array(4);
  new DataView(tamanho.buffer).setUint32(0, nome.length, true);
  // The four zero bytes at the end are the number of comments: none.
  return juntar(Uint8Array, [letras('OpusTags'), tamanho, nome, new Uint8Array(4)]);
}

/** How a page tells a packet's length: a value below 255 ends it, also when that value is 0. */
function lacing(tamanho: number): number[] {
  // 600 gives 255, 255, 90; 255 gives 255, 0. The rest is added even when it is 0, or the packet
  // would seem to go on.
  return [...Array<number>(Math.floor(tamanho / 255)).fill(255), tamanho % 255];
}

/**
 * The checksum of each single byte, highest bit first, so that `crc32Ogg` takes a byte per step
 * instead of a bit. The array turns the signed results into unsigned ones.
 */
const TABELA = Uint32Array.from({ length: 256 }, (_, byte) => {
  let resto = byte << 24;
  for (let bit = 0; bit < 8; bit++) resto = resto & 0x80000000 ? (resto << 1) ^ 0x04c11db7 : resto << 1;
  return resto;
});

/** Not the checksum of ZIP files: the bits run the other way round. */
function crc32Ogg(bytes: Uint8Array): number {
  let crc = 0;
  for (const byte of bytes) crc = (crc << 8) ^ (TABELA[((crc >>> 24) ^ byte) & 0xff] ?? 0);
  // Bit operations give signed numbers; without this, half of the checksums would never equal what
  // `getUint32` reads.
  return crc >>> 0;
}

interface PaginaLida {
  tipo: number;
  granule: number;
  serial: number;
  sequencia: number;
  crcOk: boolean;
  segmentos: number[];
  pacotes: Uint8Array[];
}

/** Reads back what `montarOgg` wrote. */
export function lerPaginas(arquivo: Uint8Array): PaginaLida[] {
  // What is cut out of a Buffer is no copy, and its memory belongs to others too.
  const bytes = new Uint8Array(arquivo.buffer, arquivo.byteOffset, arquivo.length);
  const paginas: PaginaLida[] = [];
  let inicio = 0;
  // A remainder shorter than a page's fixed part ends the reading without an error.
  while (bytes.length - inicio >= CABECALHO_DA_PAGINA) {
    if (String.fromCharCode(...bytes.subarray(inicio, inicio + 4)) !== 'OggS') {
      throw new Error(`sem OggS em ${inicio}`);
    }
    const quantos = bytes[inicio + 26] ?? 0;
    const corpo = inicio + CABECALHO_DA_PAGINA + quantos;
    const segmentos = [...bytes.subarray(inicio + CABECALHO_DA_PAGINA, corpo)];
    // The segments add up to the length of the body: 255, 255, 90 put the end 600 bytes after
    // `corpo`.
    const fim = corpo + segmentos.reduce((soma, valor) => soma + valor, 0);
    // A copy, because the checksum field is zeroed next and the caller's file must stay as it was.
    const pagina = bytes.slice(inicio, fim);
    const campos = new DataView(pagina.buffer);
    const crc = campos.getUint32(22, true);
    campos.setUint32(22, 0, true);
    // A page cut off by the end of the file is still returned, with `crcOk` false.
    paginas.push({
      tipo: pagina[5] ?? 0,
      granule: Number(campos.getBigUint64(6, true)),
      serial: campos.getUint32(14, true),
      sequencia: campos.getUint32(18, true),
      crcOk: fim <= bytes.length && crc32Ogg(pagina) === crc,
      segmentos,
      pacotes: pacotesDe(bytes.subarray(corpo, fim), segmentos),
    });
    inicio = fim;
  }
  return paginas;
}

/**
 * Adds up segments until one below 255 ends the packet. A packet still open at the end of the page
 * is not returned; `montarOgg` ends each within its page. `slice` copies, so the packets do not
 * depend on the file's memory.
 */
function pacotesDe(corpo: Uint8Array, segmentos: readonly number[]): Uint8Array[] {
  const pacotes: Uint8Array[] = [];
  let inicio = 0;
  let fim = 0;
  for (const valor of segmentos) {
    fim += valor;
    if (valor === 255) continue;
    pacotes.push(corpo.slice(inicio, fim));
    inicio = fim;
  }
  return pacotes;
}

const letras = (texto: string) => new TextEncoder().encode(texto);
