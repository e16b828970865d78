import { origemDe } from '../enderecos.ts';

/** Who sent a request, as Electron tells it. */
export interface Quem {
  pagina: number;
  quadroPrincipal: boolean;
  endereco: string;
}

export const podeFalar = (quem: Quem, dono: number | undefined, origens?: readonly string[]): boolean =>
  dono !== undefined && quem.pagina === dono && quem.quadroPrincipal && ehDeConfianca(quem.endereco, origens);

/** Without `origens` the bridge belongs to one of the program's own files, and only a file may use it. */
export function ehDeConfianca(endereco: string, origens?: readonly string[]): boolean {
  if (!origens) return endereco.startsWith('file:');
  const origem = origemDe(endereco);
  return origem !== '' && origens.includes(origem);
}
