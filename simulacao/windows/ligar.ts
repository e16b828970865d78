import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { ambienteDoWindows } from '../computador/ambiente.ts';
import { pastaPassageira } from '../computador/pastas.ts';
import { matarProcesso, processosDe } from '../computador/processos.ts';
import { ligarPortasFixas } from '../rede/portasFixas.ts';
import { ligarFilhos } from './filhos.ts';

/** Makes this process, which is a test's, one of a new Windows computer without a screen. Once in each process. */
export function ligarWindows() {
  const pasta = pastaPassageira('windows-');
  mkdirSync(join(pasta, 'Sistema'));
  Object.assign(process.env, ambienteDoWindows(pasta));
  Object.defineProperty(process, 'platform', { value: 'win32' });
  ligarPortasFixas(pasta);
  ligarFilhos(pasta);
  return {
    pasta,
    /** Ends all else that runs on it. */
    desligar: () => processosDe(pasta).forEach(matarProcesso),
  };
}
