import type { Execucao } from './execucao.ts';
import { impressaoRaw } from './impressaoRaw.ts';

/** One kind of script, known by the documented calls that it makes. */
export interface Roteiro {
  reconhece(script: string): boolean;
  /** Does what the script does, and fails where and how Windows would. */
  rodar(script: string, execucao: Execucao): Promise<void>;
}

export const ROTEIROS: readonly Roteiro[] = [impressaoRaw];
