import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { lerRegistro } from '../app/base/registro.ts';

/** Of the right form, and known to nobody: a shop that has one takes orders in its chats. */
export const CHAVE_DA_IA = `AIza${'0'.repeat(35)}`;

/** Settings as an earlier day left them on a simulated computer. */
export function deixarAjustes(pastaDoComputador: string, ajustes: Record<string, unknown>): void {
  const { name } = lerRegistro(join(import.meta.dirname, '..', 'app'));
  const dados = join(pastaDoComputador, 'AppData', 'Roaming', name);
  mkdirSync(dados, { recursive: true });
  writeFileSync(join(dados, 'config.json'), JSON.stringify(ajustes));
}
