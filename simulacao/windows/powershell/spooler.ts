import { setTimeout as pausa } from 'node:timers/promises';
import { type Impressora, lerFila, lerImpressoras } from '../../impressora/impressoras.ts';
import { PASTA_DO_COMPUTADOR } from '../console.ts';

const JOB_STATUS = { ERROR: 0x2, PRINTING: 0x10, OFFLINE: 0x20, PAPEROUT: 0x40 };
const PRINTER_STATUS = { PAPER_OUT: 0x10, OFFLINE: 0x80, PRINTING: 0x400 };
const PRINTER_ATTRIBUTE = { LOCAL: 0x40, WORK_OFFLINE: 0x400 };

const IMPRIMINDO = { trabalho: JOB_STATUS.PRINTING, impressora: PRINTER_STATUS.PRINTING, atributos: 0 };

/** What Windows tells of the job that a printer is at, and of the printer. */
const SITUACOES: Readonly<
  Record<Impressora['situacao'], { trabalho: number; impressora: number; atributos: number }>
> = {
  pronta: IMPRIMINDO,
  // Many a receipt printer answers nothing: Windows waits for it and sees no fault.
  parada: IMPRIMINDO,
  travada: IMPRIMINDO,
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
};

/** False for an unknown name. A stuck spooler answers when it is no longer stuck. */
export async function abrir(nome: string): Promise<boolean> {
  while (achar(nome)?.situacao === 'travada') await pausa(200);
  return achar(nome) !== undefined;
}

/** A job's place and status, the printer's status and its attributes; the jobs behind the first only wait. */
export function situacaoNaFila(nome: string, trabalho: string): number[] {
  const daqui = lerFila(PASTA_DO_COMPUTADOR).filter(({ impressora }) => impressora === nome);
  const lugar = daqui.findIndex(({ id }) => id === trabalho) + 1;
  const situacao = SITUACOES[achar(nome)?.situacao ?? 'pronta'];
  return [
    lugar,
    lugar === 1 ? situacao.trabalho : 0,
    situacao.impressora,
    PRINTER_ATTRIBUTE.LOCAL | situacao.atributos,
  ];
}

const achar = (nome: string) => lerImpressoras(PASTA_DO_COMPUTADOR).find((uma) => uma.nome === nome);
