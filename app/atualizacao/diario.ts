import { appendFileSync, mkdirSync, renameSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { pastaDaAtualizacao } from './pastas.ts';

const TAMANHO_MAXIMO = 40 * 1024;

/** A line for each step of an update: a computer that never changes its version shows where it stops. */
export function abrirDiario(dirDados: string, versao: string): (texto: string) => void {
  const pasta = pastaDaAtualizacao(dirDados);
  const arquivo = join(pasta, 'diario.txt');
  return (texto) => {
    try {
      mkdirSync(pasta, { recursive: true });
      const tamanho = statSync(arquivo, { throwIfNoEntry: false })?.size ?? 0;
      if (tamanho > TAMANHO_MAXIMO) renameSync(arquivo, `${arquivo}.velho`);
      appendFileSync(arquivo, `${new Date().toISOString()} v${versao} ${texto}\n`);
    } catch {
      // It only lets people look on.
    }
  };
}
