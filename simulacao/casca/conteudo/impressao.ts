/*
 * Prints a page silently, first holding the whole program until the spooler responds and then
 * reporting the outcome through a callback.
 */
import { spoolerResponde } from '../../impressora/impressoras.ts';
import { computador, PASTA_DO_COMPUTADOR, pararAte } from '../canal.ts';
import { conferirOpcoes, falta } from '../emissor.ts';

const OPCOES = [
  'silent',
  'deviceName',
  'copies',
  'printBackground',
  'margins',
  'pageSize',
  'usePrinterDefaultPageSize',
];

export function imprimir(
  pagina: number,
  opcoes: Electron.WebContentsPrintOptions,
  aoTerminar: (deuCerto: boolean, motivo: string) => void,
): void {
  if (!opcoes.silent) falta('print dialog: only silent prints come out');
  conferirOpcoes('print', opcoes, OPCOES);
  if (opcoes.pageSize && opcoes.usePrinterDefaultPageSize)
    throw new Error('usePrinterDefaultPageSize cannot be combined with pageSize');
  // Printer drivers may only be used on the main thread of Windows, and one that is stuck keeps it.
  pararAte(() => spoolerResponde(PASTA_DO_COMPUTADOR));
  // Sent after the wait and the checks, which throw at the caller instead. Past this point
  // failures reach `aoTerminar`: a refused job with its own reason, a broken request with a fixed
  // one.
  computador.pedir('imprimir', pagina, opcoes).then(
    ({ ok, motivo }) => aoTerminar(ok, motivo),
    () => aoTerminar(false, 'Print job failed'),
  );
}
