import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

interface ItemDeArranque {
  path: string;
  args: string[];
  enabled: boolean;
  /** What stands behind the executable's path on this computer. */
  pastaDoPrograma: string;
}

/** What Windows starts by itself when the user signs in, by the name of the entry. */
type Arranque = Record<string, ItemDeArranque>;

const arquivoDe = (pastaDoComputador: string) => join(pastaDoComputador, 'Sistema', 'arranque.json');

export function lerArranque(pastaDoComputador: string): Arranque {
  const arquivo = arquivoDe(pastaDoComputador);
  return existsSync(arquivo) ? JSON.parse(readFileSync(arquivo, 'utf8')) : {};
}

export function gravarArranque(pastaDoComputador: string, arranque: Arranque): void {
  writeFileSync(arquivoDe(pastaDoComputador), JSON.stringify(arranque, null, 2));
}
