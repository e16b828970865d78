import { type Impressora, lerFila, lerImpressoras } from '../../impressora/impressoras.ts';
import { PASTA_DO_COMPUTADOR } from '../console.ts';

/** The numbers that a call of the spooler fills in, each where a 64-bit Windows puts it. */
export type Memoria = Readonly<Record<number, number>>;

export const TAMANHO_DO_PONTEIRO = 8;

const JOB_STATUS = { ERROR: 0x2, PRINTING: 0x10, OFFLINE: 0x20, PAPEROUT: 0x40 };
const PRINTER_STATUS = { PAPER_OUT: 0x10, OFFLINE: 0x80, PRINTING: 0x400 };
const PRINTER_ATTRIBUTE = { LOCAL: 0x40, WORK_OFFLINE: 0x400 };

/** What Windows tells of the job that a printer is at, and of the printer. */
const SITUACOES: Readonly<
  Record<Impressora['situacao'], { trabalho: number; impressora: number; atributos: number }>
> = {
  pronta: { trabalho: JOB_STATUS.PRINTING, impressora: PRINTER_STATUS.PRINTING, atributos: 0 },
  desligada: {
    trabalho: JOB_STATUS.OFFLINE,
    impressora: PRINTER_STATUS.OFFLINE,
    atributos: PRINTER_ATTRIBUTE.WORK_OFFLINE,
  },
  semPapel: {
    trabalho: JOB_STATUS.PRINTING | JOB_STATUS.PAPEROUT | JOB_STATUS.ERROR,
    impressora: PRINTER_STATUS.PAPER_OUT,
    atributos: 0,
  },
  travada: { trabalho: JOB_STATUS.PRINTING, impressora: 0, atributos: 0 },
};

/** False for an unknown name. A stuck spooler never answers. */
export async function abrir(nome: string): Promise<boolean> {
  const impressora = achar(nome);
  if (impressora?.situacao === 'travada') await new Promise(() => {});
  return impressora !== undefined;
}

/** Status and position of a job; the ones behind the first only wait. */
export function jobInfo1(impressora: string, trabalho: string): Memoria {
  const daqui = lerFila(PASTA_DO_COMPUTADOR).filter((um) => um.impressora === impressora);
  const lugar = daqui.findIndex(({ id }) => id === trabalho) + 1;
  return { 56: lugar === 1 ? situacaoDe(impressora).trabalho : 0, 64: lugar };
}

/** Attributes and status of a printer. */
export function printerInfo2(nome: string): Memoria {
  const { atributos, impressora } = situacaoDe(nome);
  return { 104: PRINTER_ATTRIBUTE.LOCAL | atributos, 124: impressora };
}

const achar = (nome: string) => lerImpressoras(PASTA_DO_COMPUTADOR).find((uma) => uma.nome === nome);

const situacaoDe = (nome: string) => SITUACOES[achar(nome)?.situacao ?? 'pronta'];
