import { join } from 'node:path';
import { lerArquivoDeLigacao, type Onde, type PdvLink, pastaDoPrograma } from '../base/programaLocal.ts';

export const PORTA = 5002;
export const ENDERECO_DO_NUVRA_OS = `http://127.0.0.1:${PORTA}`;

/** Where the service-order program keeps its orders, its link file and its log. This program only reads there. */
export const pastaDeDadosDoNuvraOs = (onde: Onde = {}): string =>
  (onde.ambiente ?? process.env).NUVRA_OS_DADOS || pastaDoPrograma('NUVRA_OS', '.nuvraos', onde);

/** It serves on one port only: a file that names another one was written by something else. */
export function lerLigacaoDoNuvraOs(
  arquivo = join(pastaDeDadosDoNuvraOs(), 'atendimento.json'),
): PdvLink | null {
  const ligacao = lerArquivoDeLigacao(arquivo, PORTA);
  return ligacao?.porta === PORTA ? ligacao : null;
}
