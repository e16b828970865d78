import { SITE_DO_SUPORTE } from '../base/fabricante.ts';
import { textoDe } from '../base/valores.ts';

/**
 * Characters and their bytes in code page 850, the one that the shop's point of sale selects on the same
 * printers. Everything else is printed by its nearest plain letter or left out.
 */
export const CP850: ReadonlyMap<string, number> = new Map(
  Object.entries({
    128: 'ÇüéâäàåçêëèïîìÄÅ',
    144: 'ÉæÆôöòûùÿÖÜø£Ø×',
    160: 'áíóúñÑªº¿®¬½¼¡«»',
    181: 'ÁÂÀ©',
    198: 'ãÃ',
    210: 'ÊËÈ',
    214: 'ÍÎÏ',
    222: 'Ì',
    224: 'ÓßÔÒõÕµ',
    233: 'ÚÛÙýÝ',
    243: '¾',
    248: '°',
    250: '·',
    253: '²',
  }).flatMap(([inicio, letras]) => Array.from(letras, (letra, i) => [letra, Number(inicio) + i] as const)),
);

export interface DadosDoTeste {
  loja?: string | undefined;
  impressora?: string | undefined;
  versao?: string | undefined;
}

const COLUNAS = 48;

/** ESC @ clears what the last job left behind, such as bold; ESC t 2 selects code page 850. */
const INICIO = Buffer.from('\x1b@\x1bt\x02');
/** The cutter sits some centimetres above the print head. */
const AVANCO = Buffer.from('\n\n\n');
/** GS V 66 0 cuts and leaves a thin strip; a printer without a cutter ignores it. */
const CORTE = Buffer.from('\x1dVB\0');
const FIM_DE_LINHA = Buffer.from('\n');

/** A whole receipt job around a text that its author already laid out in 48 columns. */
export function bytesDoCupom(texto: unknown, { cortar = true } = {}): Buffer {
  const corpo = paraCp850(texto);
  const partes = [INICIO, corpo];
  // The last line would wait in the printer's buffer without it.
  if (corpo.at(-1) !== 0x0a) partes.push(FIM_DE_LINHA);
  partes.push(AVANCO);
  if (cortar) partes.push(CORTE);
  return Buffer.concat(partes);
}

/** One byte for each character as a rule; control characters pass and reach the printer as commands. */
export function paraCp850(texto: unknown): Buffer {
  return Buffer.from(Array.from(textoDe(texto), bytesDaLetra).flat());
}

export const bytesDoTeste = (dados?: DadosDoTeste): Buffer => bytesDoCupom(textoDoTeste(dados));

export function textoDoTeste(
  { loja, impressora, versao }: DadosDoTeste = {},
  agora: Date = new Date(),
): string {
  const dupla = '='.repeat(COLUNAS);
  const simples = '-'.repeat(COLUNAS);
  return [
    dupla,
    `${' '.repeat(15)}TESTE DE IMPRESSAO`,
    `${' '.repeat(18)}NuvraVitrine`,
    dupla,
    `Loja: ${loja || '(sem nome)'}`,
    `Impressora: ${impressora || 'a padrao do Windows'}`,
    `Programa: ${versao || '?'}`,
    `Data: ${agora.toLocaleString('pt-BR')}`,
    simples,
    'Se voce esta lendo isto, a impressao direta',
    'esta funcionando: o cupom do pedido sai por',
    'este mesmo caminho, sem janela nenhuma.',
    simples,
    'REGUA DE ALINHAMENTO (as duas pontas devem',
    'encostar na borda do papel):',
    `|${'-'.repeat(COLUNAS - 2)}|`,
    '1234567890'.repeat(5).slice(0, COLUNAS),
    simples,
    'ACENTOS: ação, pão, coração, JOÃO, PREÇO',
    'R$ 1.234,56',
    simples,
    `Suporte: ${SITE_DO_SUPORTE}`,
    dupla,
  ].join('\n');
}

/** The accents that a letter loses when the printer has no byte for it. */
const ACENTOS = /[\u0300-\u036f]/g;
/** Every dash and the minus sign: dropped, "2–3" would read 23 and "−5,00" would read 5,00. */
const TRACO = /[\u2010-\u2015\u2212]/;
/** Between the digits of a fraction such as "⅓". */
const BARRA_DE_FRACAO = '\u2044';

function bytesDaLetra(letra: string): number[] {
  const byte = byteDe(letra);
  if (byte !== undefined) return [byte];
  return Array.from(letra.normalize('NFKD').replace(ACENTOS, ''), byteDe).filter((b) => b !== undefined);
}

function byteDe(letra: string): number | undefined {
  const codigo = letra.charCodeAt(0);
  if (codigo < 0x80) return codigo;
  if (letra === BARRA_DE_FRACAO) return 0x2f;
  if (TRACO.test(letra)) return 0x2d;
  return CP850.get(letra);
}
