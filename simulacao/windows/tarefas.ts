/*
 * Builds the process list of the simulated computer by combining its process ids with what /proc
 * and each process's environment tell about them.
 */
import { readFileSync } from 'node:fs';
import { ambienteDe, processosDe } from '../computador/processos.ts';
import { PASTA_DO_COMPUTADOR } from './console.ts';

export interface Tarefa {
  pid: number;
  pai: number;
  /** The executable's name, which every program of this computer carries in its environment. */
  imagem: string;
  memoriaKb: number;
}

export function listarTarefas(): Tarefa[] {
  // With flatMap a process can give no entry at all, so one that ends between the listing and the
  // reading just drops out.
  return processosDe(PASTA_DO_COMPUTADOR).flatMap((pid) => {
    try {
      const situacao = readFileSync(`/proc/${pid}/status`, 'utf8');
      const campo = (nome: string) => Number(new RegExp(`^${nome}:\\s*(\\d+)`, 'm').exec(situacao)?.[1]);
      const imagem = ambienteDe(pid)
        .find((valor) => valor.startsWith('SIMULACAO_IMAGEM='))
        ?.split('=')[1];
      // Without a VmRSS line the number is NaN, which becomes 0.
      return [{ pid, pai: campo('PPid'), imagem: imagem ?? 'node.exe', memoriaKb: campo('VmRSS') || 0 }];
    } catch {
      // It has just ended.
      return [];
    }
  });
}
