import { readFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import { registroDe, textoDe } from '../base/valores.ts';

/** How to reach the point of sale on this computer, as it says itself in its link file. */
export interface PdvLink {
  chave: string;
  porta: number;
}

export const PORTA_PDV = 5000;
export const ENDERECO_DO_PDV = `http://127.0.0.1:${PORTA_PDV}`;

/** Null when there is no point of sale here, or its file says nothing usable. Never throws. */
export function lerLigacao(arquivo = caminhoDoAtendimento()): PdvLink | null {
  try {
    const lido = registroDe(JSON.parse(readFileSync(arquivo, 'utf8')));
    const chave = textoDe(lido.chave);
    const porta = Number(lido.porta || PORTA_PDV);
    return chave && Number.isFinite(porta) && porta > 0 ? { chave, porta } : null;
  } catch {
    return null;
  }
}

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
