/*
 * Finds and reads the link file through the helpers shared with other local programs, with 5000 as
 * the port when the file names none.
 */
import { join } from 'node:path';
import { lerArquivoDeLigacao, type Onde, type PdvLink, pastaDoPrograma } from '../base/programaLocal.ts';

export const PORTA_PDV = 5000;
export const ENDERECO_DO_PDV = `http://127.0.0.1:${PORTA_PDV}`;

export const lerLigacao = (arquivo = caminhoDoAtendimento()): PdvLink | null =>
  lerArquivoDeLigacao(arquivo, PORTA_PDV);

export const caminhoDoAtendimento = (onde?: Onde): string =>
  join(pastaDoPrograma('NUVRA_PDV', '.pdv', onde), 'atendimento.json');
