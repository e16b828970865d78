import type { ComoImprimir } from '../protocolo.ts';

const PONTOS_POR_MM = 96 / 25.4;
const MM_DA_MARGEM = 10;

const MM_DAS_FOLHAS = {
  A0: 841,
  A1: 594,
  A2: 420,
  A3: 297,
  A4: 210,
  A5: 148,
  A6: 105,
  Legal: 216,
  Letter: 216,
  Tabloid: 279,
} as const;

export interface Folha {
  /** On which the page is laid out, in CSS pixels. */
  largura: number;
  /** Of the paper in the printer: what lies beyond it is lost. */
  papel: number;
  margens: { cima: number; direita: number; baixo: number; esquerda: number };
}

/** What a program's wishes make of the sheet. Without a word about its size it is an A4, whatever the printer holds. */
export function folhaDe(
  impressora: string,
  { pageSize = 'A4', usePrinterDefaultPageSize = false, margins = {} }: ComoImprimir,
): Folha {
  const noPapel = Number(/(\d+) ?mm/i.exec(impressora)?.[1] ?? MM_DAS_FOLHAS.A4);
  const pedida = typeof pageSize === 'string' ? MM_DAS_FOLHAS[pageSize] : pageSize.width / 1000;
  const emPontos = (mm: number) => Math.round(mm * PONTOS_POR_MM);
  return {
    largura: emPontos(usePrinterDefaultPageSize ? noPapel : pedida),
    papel: emPontos(noPapel),
    margens: margensDe(margins, emPontos(MM_DA_MARGEM)),
  };
}

function margensDe(
  { marginType = 'default', top = 0, right = 0, bottom = 0, left = 0 }: Electron.Margins,
  comum: number,
): Folha['margens'] {
  if (marginType === 'custom') return { cima: top, direita: right, baixo: bottom, esquerda: left };
  const toda = marginType === 'none' ? 0 : comum;
  return { cima: toda, direita: toda, baixo: toda, esquerda: toda };
}
