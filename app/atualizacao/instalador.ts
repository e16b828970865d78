import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync } from 'node:fs';
import { rename, rm } from 'node:fs/promises';
import { dirname } from 'node:path';
import { ESPERAS_POR_UM_PROGRAMA_MS, falhaDoDisco, insistir, shaDoArquivo } from '../base/arquivos.ts';
import { gravarCorpo, QUEDA } from '../base/baixar.ts';
import { type Descida, desistir, pedirArquivo } from './descida.ts';
import { arquivoDoInstalador } from './pastas.ts';

export type InstallerDownloadResult = { ok: true; caminho: string } | { ok: false; motivo: string };

/**
 * Brings the full installer, which a version on another Electron needs. A hundred megabytes are fetched once: a file that
 * is here already and is what was published will do.
 */
export async function baixarOInstalador({
  publicado,
  dirDados,
  buscar,
}: Descida): Promise<InstallerDownloadResult> {
  const { versao, instalador, sha256_instalador: sha256 } = publicado;
  const caminho = arquivoDoInstalador(dirDados, versao);
  const provisorio = `${caminho}.tmp`;
  try {
    if (!instalador || !sha256) desistir('publicação sem instalador');
    if ((await shaDoArquivo(caminho)) === sha256) return { ok: true, caminho };
    const { body } = await pedirArquivo('instalador', instalador, buscar);
    mkdirSync(dirname(caminho), { recursive: true });
    if ((await gravarCorpo(body ?? desistir(QUEDA), provisorio)) !== sha256) {
      desistir('o instalador baixado não bate com o publicado');
    }
    await insistir(() => rename(provisorio, caminho), ESPERAS_POR_UM_PROGRAMA_MS);
    return { ok: true, caminho };
  } catch (erro) {
    await rm(provisorio, { force: true }).catch(() => {});
    return { ok: false, motivo: falhaDoDisco(erro) };
  }
}

/** Silent, and over the program that is here. The folder comes last and without quotes, whatever it holds. */
const argumentosDoInstalador = (pastaDoPrograma: string): string[] => ['/S', `/D=${pastaDoPrograma}`];

/** Done when it runs; it goes on without this program, which has to end now, and opens it again. */
export async function rodarInstalador(caminho: string, pastaDoPrograma: string): Promise<void> {
  const processo = spawn(caminho, argumentosDoInstalador(pastaDoPrograma), {
    // Verbatim, nothing puts quotes around the installer's own path either, and user names have blanks.
    windowsVerbatimArguments: true,
    argv0: `"${caminho}"`,
    detached: true,
    stdio: 'ignore',
  });
  await once(processo, 'spawn');
  processo.unref();
}
