import { readFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import { registroDe, textoDe } from '../base/valores.ts';

/** How to reach the point of sale on this computer, as it says itself in its link file. */
interface PdvLink {
  chave: string;
  porta: number;
}

const PORTA_PADRAO = 5000;
export const ENDERECO_DO_PDV = `http://127.0.0.1:${PORTA_PADRAO}`;

/** Null when there is no point of sale here, or its file says nothing usable. Never throws. */
export function lerLigacao(arquivo = caminhoDoAtendimento()): PdvLink | null {
  try {
    const lido = registroDe(JSON.parse(readFileSync(arquivo, 'utf8')));
    const chave = textoDe(lido.chave);
    const porta = Number(lido.porta || PORTA_PADRAO);
    return chave && Number.isFinite(porta) && porta > 0 ? { chave, porta } : null;
  } catch {
    return null;
  }
}

/** The very folder that the point of sale chooses for itself. */
function caminhoDoAtendimento(): string {
  const { platform, env } = process;
  const pasta = platform === 'win32' ? join(env.APPDATA || homedir(), 'NUVRA_PDV') : join(homedir(), '.pdv');
  return join(pasta, 'atendimento.json');
}
