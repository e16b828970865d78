import { readdir, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { nomeDoArquivoDaMidia } from '../conexao.ts';
import type { SavedConversation } from '../conversas.ts';

const MEGABYTES_DE_MIDIA = 500;

/**
 * Deletes the files that no conversation mentions any longer, and the oldest of the others beyond the shop's share of
 * the disk.
 */
export async function faxinaDasMidias(
  pasta: string,
  lerConversas: () => readonly SavedConversation[],
  megabytes = MEGABYTES_DE_MIDIA,
): Promise<void> {
  const nomes = await readdir(pasta).catch(() => []);
  // Read after the folder: the file of a message that arrives in between is not among the names.
  const conversas = lerConversas();
  // An empty inbox is more often one that could not be read than a shop that deleted everything.
  if (conversas.length === 0) return;
  const vivas = midiasDe(conversas);
  await Promise.all(nomes.filter((nome) => !vivas.has(nome)).map((nome) => apagar(join(pasta, nome))));

  const arquivos = await Promise.all(
    nomes.filter((nome) => vivas.has(nome)).map((nome) => medir(join(pasta, nome))),
  );
  const porIdade = arquivos.flatMap((arquivo) => arquivo ?? []).toSorted((a, b) => a.mtimeMs - b.mtimeMs);
  let sobra = porIdade.reduce((soma, { size }) => soma + size, 0) - megabytes * 1024 * 1024;
  for (const { caminho, size } of porIdade) {
    if (sobra <= 0) return;
    if (await apagar(caminho)) sobra -= size;
  }
}

function midiasDe(conversas: readonly SavedConversation[]): ReadonlySet<string | null> {
  const comMidia = conversas.flatMap(({ mensagens }) =>
    mensagens.filter(({ midiaNoCelular }) => midiaNoCelular),
  );
  return new Set(comMidia.map(({ id }) => nomeDoArquivoDaMidia(id)));
}

async function medir(caminho: string) {
  try {
    const { size, mtimeMs } = await stat(caminho);
    return { caminho, size, mtimeMs };
  } catch {
    return null;
  }
}

async function apagar(caminho: string): Promise<boolean> {
  try {
    await rm(caminho);
    return true;
  } catch {
    return false;
  }
}
