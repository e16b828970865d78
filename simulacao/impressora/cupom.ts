import { METADE_ALTA } from './paginasDeCodigo.ts';

/** How a piece of text is printed. `largura` and `altura` multiply the character's normal size. */
interface Estilo {
  /** A: 48 columns on the roll; B: the small one, 64 columns. */
  fonte: 'A' | 'B';
  largura: number;
  altura: number;
  negrito: boolean;
  sublinhado: boolean;
  /** White on black. */
  invertido: boolean;
}

export interface Trecho {
  texto: string;
  estilo: Estilo;
}

type Alinhamento = 'esquerda' | 'centro' | 'direita';

/** What happened at the printer, from the top of the paper to its end. A line without pieces is blank. */
export type Item =
  | { tipo: 'linha'; alinhamento: Alinhamento; trechos: Trecho[] }
  | { tipo: 'corte'; parcial: boolean }
  /** The cash drawer sprang open. */
  | { tipo: 'gaveta' }
  /** Bytes, in hexadecimal, of a command that this printer does not know. */
  | { tipo: 'desconhecido'; bytes: string };

/**
 * What an 80-mm ESC/POS printer that was just switched on makes of a raw job. Text after the last line feed
 * stays in the printer's buffer: it is not on the paper.
 */
export function desenharCupom(bytes: Uint8Array): Item[] {
  const impressora = ligada();
  for (let i = 0; i < bytes.length; ) {
    const byte = bytes[i] ?? 0;
    if (byte >= 0x20) {
      escrever(impressora, byte);
      i++;
      continue;
    }
    const cabeca = bytes.subarray(i, i + (PREFIXOS.has(byte) ? 2 : 1));
    const comando = COMANDOS[hex(cabeca)];
    const resto = bytes.subarray(i + cabeca.length);
    const parametros = comando?.parametros?.(resto[0] ?? 0) ?? 0;
    if (comando && parametros <= resto.length) comando.fazer(impressora, resto[0] ?? 0);
    else impressora.papel.push({ tipo: 'desconhecido', bytes: hex(cabeca) });
    i += cabeca.length + parametros;
  }
  return impressora.papel;
}

/** The words on the paper, one line of text for each printed line. */
export function textoDoCupom(bytes: Uint8Array): string {
  return desenharCupom(bytes)
    .filter((item) => item.tipo === 'linha')
    .map((linha) => linha.trechos.map((trecho) => trecho.texto).join(''))
    .join('\n');
}

interface Impressora {
  papel: Item[];
  estilo: Estilo;
  alinhamento: Alinhamento;
  tabela: number;
  /** The line that waits for its line feed, and how many of the head's dots it takes. */
  linha: Trecho[];
  pontos: number;
}

interface Comando {
  /** How many bytes follow the command, told by the first of them. None when absent. */
  parametros?: (primeiro: number) => number;
  fazer: (impressora: Impressora, primeiro: number) => void;
}

const PONTOS_DA_LINHA = 576;
const PONTOS_DA_FONTE = { A: 12, B: 9 };
const COLUNAS_DA_TABULACAO = 8;
const ALINHAMENTOS: readonly Alinhamento[] = ['esquerda', 'centro', 'direita'];

const DLE = 0x10;
const ESC = 0x1b;
const FS = 0x1c;
const GS = 0x1d;
const PREFIXOS = new Set([DLE, ESC, FS, GS]);

const um = () => 1;

/** The commands of the ESC/POS reference that a text receipt is made of, by their first bytes. */
const COMANDOS: Readonly<Record<string, Comando>> = {
  '09': { fazer: tabular },
  '0a': { fazer: avancar },
  // A carriage return alone does nothing: the line feed ends the line.
  '0d': { fazer: () => {} },
  // DLE DC4: opens the drawer without waiting for the text before it
  '1014': {
    parametros: (funcao) => (funcao === 8 ? 7 : 3),
    fazer: (i, funcao) => funcao === 1 && i.papel.push({ tipo: 'gaveta' }),
  },
  // ESC ! font, weight, size and underline at once
  '1b21': {
    parametros: um,
    fazer: (i, n) =>
      estilizar(i, {
        fonte: n & 1 ? 'B' : 'A',
        negrito: (n & 8) !== 0,
        altura: n & 16 ? 2 : 1,
        largura: n & 32 ? 2 : 1,
        sublinhado: (n & 128) !== 0,
      }),
  },
  // ESC - underline
  '1b2d': { parametros: um, fazer: (i, n) => estilizar(i, { sublinhado: opcao(n) !== 0 }) },
  // ESC @ initialise: what was not printed yet is lost
  '1b40': { fazer: (i) => Object.assign(i, { ...ligada(), papel: i.papel }) },
  // ESC E emphasized, ESC G double-strike: both come out bold
  '1b45': { parametros: um, fazer: (i, n) => estilizar(i, { negrito: (n & 1) !== 0 }) },
  '1b47': { parametros: um, fazer: (i, n) => estilizar(i, { negrito: (n & 1) !== 0 }) },
  // ESC M font
  '1b4d': { parametros: um, fazer: (i, n) => estilizar(i, { fonte: opcao(n) === 1 ? 'B' : 'A' }) },
  // ESC a alignment: only at the beginning of a line
  '1b61': {
    parametros: um,
    fazer: (i, n) => {
      if (i.linha.length === 0) i.alinhamento = ALINHAMENTOS[opcao(n)] ?? i.alinhamento;
    },
  },
  // ESC d print and feed n lines
  '1b64': {
    parametros: um,
    fazer: (i, n) => {
      for (let linha = 0; linha < n; linha++) avancar(i);
    },
  },
  // ESC p pulse to the drawer
  '1b70': { parametros: () => 3, fazer: (i) => i.papel.push({ tipo: 'gaveta' }) },
  // ESC t character code table
  '1b74': {
    parametros: um,
    fazer: (i, n) => {
      i.tabela = n;
    },
  },
  // GS ! character size
  '1d21': {
    parametros: um,
    fazer: (i, n) => estilizar(i, { largura: ((n >> 4) & 7) + 1, altura: (n & 7) + 1 }),
  },
  // GS B white on black
  '1d42': { parametros: um, fazer: (i, n) => estilizar(i, { invertido: (n & 1) !== 0 }) },
  // GS V cut: only at the beginning of a line
  '1d56': {
    parametros: (modo) => (modo === 65 || modo === 66 ? 2 : 1),
    fazer: (i, modo) => {
      if (i.linha.length === 0) i.papel.push({ tipo: 'corte', parcial: [1, 49, 66].includes(modo) });
    },
  },
};

function ligada(): Impressora {
  return {
    papel: [],
    estilo: { fonte: 'A', largura: 1, altura: 1, negrito: false, sublinhado: false, invertido: false },
    alinhamento: 'esquerda',
    tabela: 0,
    linha: [],
    pontos: 0,
  };
}

function escrever(impressora: Impressora, byte: number): void {
  const { estilo, tabela } = impressora;
  const largura = PONTOS_DA_FONTE[estilo.fonte] * estilo.largura;
  // A full line is printed by itself and the text goes on below it.
  if (impressora.pontos + largura > PONTOS_DA_LINHA) avancar(impressora);
  impressora.pontos += largura;
  const letra = byte < 0x80 ? String.fromCharCode(byte) : (METADE_ALTA[tabela]?.[byte - 0x80] ?? '\ufffd');
  const trecho = impressora.linha.at(-1);
  if (trecho?.estilo === estilo) trecho.texto += letra;
  else impressora.linha.push({ texto: letra, estilo });
}

function avancar(impressora: Impressora): void {
  impressora.papel.push({ tipo: 'linha', alinhamento: impressora.alinhamento, trechos: impressora.linha });
  impressora.linha = [];
  impressora.pontos = 0;
}

function tabular(impressora: Impressora): void {
  const { fonte, largura } = impressora.estilo;
  const coluna = impressora.pontos / (PONTOS_DA_FONTE[fonte] * largura);
  const brancos = COLUNAS_DA_TABULACAO - (Math.floor(coluna) % COLUNAS_DA_TABULACAO);
  for (let i = 0; i < brancos; i++) escrever(impressora, 0x20);
}

function estilizar(impressora: Impressora, mudanca: Partial<Estilo>): void {
  impressora.estilo = { ...impressora.estilo, ...mudanca };
}

/** Many commands take their options as numbers or as digits: 1 and "1" are the same. */
const opcao = (n: number) => (n >= 48 ? n - 48 : n);

const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex');
