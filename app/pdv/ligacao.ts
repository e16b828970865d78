import { homedir } from 'node:os';
import { join } from 'node:path';
import { lerArquivoDeLigacao, type PdvLink } from '../base/programaLocal.ts';

export const PORTA_PDV = 5000;
export const ENDERECO_DO_PDV = `http://127.0.0.1:${PORTA_PDV}`;

export const lerLigacao = (arquivo = caminhoDoAtendimento()): PdvLink | null =>
  lerArquivoDeLigacao(arquivo, PORTA_PDV);

/** The very place that the point of sale chooses for itself: another one would hide it without a word. */
export function caminhoDoAtendimento({
  plataforma = process.platform,
  ambiente = process.env,
  casa = homedir(),
}: {
  plataforma?: string;
  ambiente?: NodeJS.ProcessEnv;
  casa?: string;
} = {}): string {
  const pasta = plataforma === 'win32' ? join(ambiente.APPDATA || casa, 'NUVRA_PDV') : join(casa, '.pdv');
  return join(pasta, 'atendimento.json');
}
