import { readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { registroDe } from '../base/valores.ts';

/** How a video was recorded; empty when nobody knows. */
export type OrientacaoDoEncarte = 'em_pe' | 'deitado' | '';

/** The shop's video of offers, kept for the customer's screen by whoever sends it there. */
export const arquivoDoEncarteNoVisor = (dirDados: string): string => join(dirDados, 'encarte-no-visor.mp4');

/** An empty file is what is left of a video that Windows did not let go of. */
export function temEncarteGuardado(dirDados: string): boolean {
  return (statSync(arquivoDoEncarteNoVisor(dirDados), { throwIfNoEntry: false })?.size ?? 0) > 0;
}

export function posicaoGuardadaDoEncarte(dirDados: string): OrientacaoDoEncarte {
  try {
    const lido: unknown = JSON.parse(readFileSync(join(dirDados, 'encarte-no-visor.json'), 'utf8'));
    return orientacaoValida(registroDe(lido).orientacao);
  } catch {
    return '';
  }
}

export const orientacaoValida = (valor: unknown): OrientacaoDoEncarte =>
  valor === 'em_pe' || valor === 'deitado' ? valor : '';

/** For the program's own page. The version makes a new video under the old name a new address. */
export function enderecoDoEncarte(caminho: string, versao: number): string {
  const barras = caminho.replaceAll('\\', '/').replace(/[%#?]/g, encodeURIComponent);
  return `file://${barras.startsWith('/') ? '' : '/'}${barras}?v=${versao}`;
}
