import { homedir } from 'node:os';
import { join } from 'node:path';
import { lerArquivoDeLigacao, type PdvLink } from '../base/programaLocal.ts';

export const PORTA = 5002;
export const ENDERECO_DO_NUVRA_OS = `http://127.0.0.1:${PORTA}`;

/** Where the service-order program keeps its orders, its link file and its log. This program only reads there. */
export function pastaDeDadosDoNuvraOs({
  plataforma = process.platform,
  ambiente = process.env,
  casa = homedir(),
}: {
  plataforma?: string;
  ambiente?: NodeJS.ProcessEnv;
  casa?: string;
} = {}): string {
  if (ambiente.NUVRA_OS_DADOS) return ambiente.NUVRA_OS_DADOS;
  return plataforma === 'win32' ? join(ambiente.APPDATA || casa, 'NUVRA_OS') : join(casa, '.nuvraos');
}

/** It serves on one port only: a file that names another one was written by something else. */
export function lerLigacaoDoNuvraOs(
  arquivo = join(pastaDeDadosDoNuvraOs(), 'atendimento.json'),
): PdvLink | null {
  const ligacao = lerArquivoDeLigacao(arquivo, PORTA);
  return ligacao?.porta === PORTA ? ligacao : null;
}
