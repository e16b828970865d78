import { readFileSync, statSync } from 'node:fs';
import { gravarInteiro, shaDoArquivo } from '../../base/arquivos.ts';
import { registroDe, SHA256, textoDe } from '../../base/valores.ts';

/**
 * The SHA-256 of a program, empty when it cannot be read. It is remembered in `arquivo` for as long as the program's
 * size and time stay the same: an old disk takes seconds to read tens of megabytes, at every start.
 */
export async function shaDoExe(exe: string, arquivo: string): Promise<string> {
  try {
    const { size: tamanho, mtimeMs: quando } = statSync(exe);
    const marca = { caminho: exe, tamanho, quando };
    const lembrado = lembrar(arquivo, marca);
    if (lembrado) return lembrado;
    const sha = await shaDoArquivo(exe);
    if (sha) anotar(arquivo, { caminho: exe, sha, tamanho, quando });
    return sha;
  } catch {
    return '';
  }
}

interface Marca {
  caminho: string;
  tamanho: number;
  quando: number;
}

function lembrar(arquivo: string, { caminho, tamanho, quando }: Marca): string {
  try {
    const lido = registroDe(JSON.parse(readFileSync(arquivo, 'utf8')));
    const sha = textoDe(lido.sha);
    const vale = lido.caminho === caminho && lido.tamanho === tamanho && lido.quando === quando;
    return vale && SHA256.test(sha) ? sha : '';
  } catch {
    return '';
  }
}

function anotar(arquivo: string, marca: Marca & { sha: string }): void {
  try {
    gravarInteiro(arquivo, JSON.stringify(marca));
  } catch {
    // The next start reads the program again.
  }
}
