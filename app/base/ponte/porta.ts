import { origemDe } from '../enderecos.ts';

/** Who sent a request, as Electron tells it. */
export interface Quem {
  pagina: number;
  quadroPrincipal: boolean;
  /** Of what really stands in the frame, whatever its address says. */
  origem: string;
}

export const podeFalar = (quem: Quem, dono: number | undefined, origens?: readonly string[]): boolean =>
  dono !== undefined && quem.pagina === dono && quem.quadroPrincipal && ehDeConfianca(quem.origem, origens);

/** Without `origens` the bridge belongs to one of the program's own files, and only a file may use it. */
export function ehDeConfianca(onde: string, origens?: readonly string[]): boolean {
  if (!origens) return onde.startsWith('file:');
  const origem = origemDe(onde);
  return origem !== '' && origens.includes(origem);
}
