/*
 * Asks the shopkeeper for a path and writes the bytes there; success, a cancelled dialog and a
 * failed write come back as a Resposta.
 */
import { writeFile } from 'node:fs/promises';
import { type BaseWindow, dialog } from 'electron';
import { codigoDe, type Resposta } from '../../base/resposta.ts';

/** Saves a customer's file where the shopkeeper chooses. */
export async function salvarArquivo(
  janela: BaseWindow,
  nome: string,
  bytes: Uint8Array,
): Promise<Resposta<{ caminho: string }>> {
  const { filePath: caminho } = await dialog.showSaveDialog(janela, { defaultPath: nome });
  // A dismissed dialog gives an empty path, and nothing is written.
  if (!caminho) return { ok: false, erro: 'cancelado' };
  try {
    await writeFile(caminho, bytes);
    return { ok: true, caminho };
  } catch (erro) {
    return { ok: false, erro: `não consegui salvar o arquivo (${codigoDe(erro)})` };
  }
}
