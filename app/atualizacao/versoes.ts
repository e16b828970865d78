import { textoDe } from '../base/valores.ts';

/** Positive when the first is newer, 0 when both are the same. By numbers: 1.10 comes after 1.9. */
export function compararVersoes(uma: unknown, outra: unknown): number {
  const [umas, outras] = [numerosDe(uma), numerosDe(outra)];
  for (let i = 0; i < Math.max(umas.length, outras.length); i++) {
    const diferenca = (umas[i] ?? 0) - (outras[i] ?? 0);
    if (diferenca !== 0) return diferenca;
  }
  return 0;
}

/** Never true for an older publication: the program would go to and fro between two versions. */
export const precisaAtualizar = (versaoAtual: string, versaoPublicada: unknown): boolean =>
  compararVersoes(versaoPublicada, versaoAtual) > 0;

/** What a search compares with: the payload that waits for the next start is not fetched again. */
export const versaoDeReferencia = (rodando: string, baixada: string): string =>
  precisaAtualizar(rodando, baixada) ? baixada : rodando;

const numerosDe = (versao: unknown): number[] =>
  textoDe(versao)
    .split('.')
    .map((parte) => Number.parseInt(parte, 10) || 0);
