import { existsSync, readdirSync, renameSync, rmSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { join } from 'node:path';

/** Where everything lies that has to do with new versions. */
export const pastaDaAtualizacao = (dirDados: string): string => join(dirDados, 'atualizacao');
/** A whole and proven program folder, for the next start. */
export const pastaPendente = (dirDados: string): string => join(pastaDaAtualizacao(dirDados), 'pendente');
/** The program folder that the last exchange replaced. */
export const pastaAnterior = (dirDados: string): string => join(pastaDaAtualizacao(dirDados), 'anterior');

/** The version that the shopkeeper agreed to, for one attempt. */
export const arquivoDoConsentimento = (dirDados: string): string =>
  join(pastaDaAtualizacao(dirDados), 'consentida.json');

const BAIXANDO = 'baixando-';
const INSTALADOR = 'instalador-';
const VELHA = '-velha-';

export const pastaDeExtracao = (dirDados: string, versao: string): string =>
  join(pastaDaAtualizacao(dirDados), BAIXANDO + soNumeros(versao));

export const arquivoDoInstalador = (dirDados: string, versao: string): string =>
  join(pastaDaAtualizacao(dirDados), `${INSTALADOR}${soNumeros(versao)}.exe`);

/** A version comes from outside, and must not lead out of the folder. */
const soNumeros = (versao: string): string => versao.replace(/[^0-9.]/g, '');

const SEM_PRESSA = { recursive: true, force: true, maxRetries: 10, retryDelay: 100 };

/**
 * Frees the place of a folder, and answers whether it is free. Deleting over a thousand files would hold up the start,
 * and an antivirus that reads one of them would stop it: so the folder only changes its name, and is deleted some day.
 */
export function tirarDoCaminho(caminho: string): boolean {
  if (!existsSync(caminho)) return true;
  try {
    renameSync(caminho, `${caminho}${VELHA}${Date.now()}`);
    return true;
  } catch {
    return apagar(caminho);
  }
}

/** Answers whether the path is gone. */
export function apagar(caminho: string): boolean {
  try {
    rmSync(caminho, SEM_PRESSA);
  } catch {
    // Whoever holds a file of it does so for longer than we wait.
  }
  return !existsSync(caminho);
}

/** The same while the main loop goes on. */
export const apagarAosPoucos = (caminho: string): Promise<void> => rm(caminho, SEM_PRESSA);

/** Deletes what earlier runs have left behind; answers how much of it is gone. Not while anything is being brought. */
export async function limparSobras(dirDados: string): Promise<number> {
  const pasta = pastaDaAtualizacao(dirDados);
  const ler = () => (existsSync(pasta) ? readdirSync(pasta) : []);
  // Moved at once: a download that begins meanwhile uses the same names.
  for (const nome of ler().filter(ehSobra)) tirarDoCaminho(join(pasta, nome));
  const velhas = ler().filter((nome) => nome.includes(VELHA));
  await Promise.all(velhas.map((nome) => apagarAosPoucos(join(pasta, nome)).catch(() => {})));
  return velhas.filter((nome) => !existsSync(join(pasta, nome))).length;
}

const ehSobra = (nome: string): boolean =>
  !nome.includes(VELHA) &&
  (nome.startsWith(BAIXANDO) || (nome.startsWith(INSTALADOR) && nome.endsWith('.tmp')));
