import { origemDe } from '../enderecos.ts';

/** Who sent a request, as Electron tells it. */
export interface Quem {
  pagina: number;
  quadroPrincipal: boolean;
  endereco: string;
}

/** Without `origens` the bridge belongs to one of the program's own files, and only a file may use it. */
export function podeFalar(quem: Quem, dono: number | undefined, origens?: readonly string[]): boolean {
  if (dono === undefined || quem.pagina !== dono || !quem.quadroPrincipal) return false;
  if (!origens) return quem.endereco.startsWith('file:');
  const origem = origemDe(quem.endereco);
  return origem !== '' && origens.includes(origem);
}
