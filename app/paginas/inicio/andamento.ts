/*
 * Turns a progress report into the width and text of a bar, falling back on the previous state for
 * what the report leaves open.
 */
import type { InstallProgress } from './contrato.ts';

interface Passo {
  /** In percent. */
  largura: number;
  texto: string;
}

export const PROCURANDO: Passo = { largura: 0, texto: 'Procurando a versão mais nova…' };

const emMb = (bytes: number) => Math.round(bytes / 2 ** 20);

/** What an installation says of itself, after what it said before. */
export function andamentoDe({ passo, recebido, total }: InstallProgress, antes: Passo): Passo {
  if (passo === 'instalando') return { largura: 100, texto: 'Preparando…' };
  if (passo !== 'baixando') return antes;
  if (!recebido) return { ...antes, texto: 'Baixando…' };
  if (!total) return { ...antes, texto: `Baixando (${emMb(recebido)} MB)` };
  // 7 of 29 MB gives 24; the cap holds the bar at 100 when more arrives than was announced.
  return {
    largura: Math.min(100, Math.round((100 * recebido) / total)),
    texto: `Baixando (${emMb(recebido)} de ${emMb(total)} MB)`,
  };
}
