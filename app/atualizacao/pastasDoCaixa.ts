import { existsSync, readdirSync, readFileSync, renameSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gravarInteiro, insistirJa } from '../base/arquivos.ts';
import type { PacoteDaqui } from '../pdv/processo/canal.ts';

/** Where the point of sale's own loader unpacks its packages and looks for them. */
export const pastaDoRuntime = (): string => join(tmpdir(), 'nuvra_pdv_runtime');

/** The loader's name for the folder of a package: by name, they lie in the order of their publication. */
export const etiquetaDoBuild = (publicadoEm: string): string =>
  `build-${publicadoEm.replace(/[^a-zA-Z0-9]/g, '-')}`;

/** The loader takes a folder for whole when it finds this in it, and fetches every shop's package over any other. */
export const INTEIRO = '.ok';
/** Say, in a folder that is named after every shop's package, that another one lies there, and when that was published. */
export const MARCAS = { teste: '.canal-teste', anterior: '.canal-anterior' } as const;
/** A point of sale has come up from this folder on this computer. */
const JA_SUBIU = '.ja-subiu';

const HORAS_PARA_UM_PACOTE_NOVO = 24;
const DE_TRABALHO = /\.(canal|anterior)-(novo|velho)$/;

/** Empty for a mark that is not there. */
export function lerMarca(arquivo: string): string {
  try {
    return readFileSync(arquivo, 'utf8').trim();
  } catch {
    return '';
  }
}

/**
 * Whether the package in a folder is known to be good here. A folder from before there were marks is judged by its age:
 * a bad package fails at the first start after it was unpacked.
 */
export function oPacoteJaSubiuAqui(pasta: string): boolean {
  if (existsSync(join(pasta, JA_SUBIU))) return true;
  try {
    const inteiro = statSync(join(pasta, INTEIRO), { throwIfNoEntry: false });
    return inteiro !== undefined && Date.now() - inteiro.mtimeMs > HORAS_PARA_UM_PACOTE_NOVO * 3_600_000;
  } catch {
    // Nothing is replaced that could not be looked at.
    return true;
  }
}

/** Of the whole folders, the loader runs the last. Throws when they cannot be looked at. */
const pastaQueAbre = (runtime: string): string | undefined =>
  readdirSync(runtime)
    .filter((nome) => nome.startsWith('build-') && !DE_TRABALHO.test(nome))
    .filter((nome) => existsSync(join(runtime, nome, INTEIRO)))
    .sort()
    .at(-1);

/** The package that the point of sale runs; null when there is none yet. */
export function pacoteDaqui(runtime: string): PacoteDaqui | null {
  try {
    const pasta = pastaQueAbre(runtime);
    if (!pasta) return null;
    const anterior = lerMarca(join(runtime, pasta, MARCAS.anterior));
    const outro = anterior || lerMarca(join(runtime, pasta, MARCAS.teste));
    return { build: outro ? etiquetaDoBuild(outro) : pasta, anterior: anterior !== '' };
  } catch {
    return null;
  }
}

/** Marks the folder from which the point of sale has just come up. */
export function marcarQueOPacoteSubiu(runtime: string): void {
  try {
    const ultima = pastaQueAbre(runtime);
    const marca = ultima && join(runtime, ultima, JA_SUBIU);
    if (marca && !existsSync(marca)) gravarInteiro(marca, new Date().toISOString());
  } catch {
    // The package is judged by its age then.
  }
}

/** Throws when the new folder did not take the place; the old one is then back in it. */
export function trocarPasta(lugar: string, nova: string, velha: string): void {
  const havia = existsSync(lugar);
  try {
    if (havia) insistirJa(() => renameSync(lugar, velha));
    insistirJa(() => renameSync(nova, lugar));
  } catch (erro) {
    if (havia && !existsSync(lugar)) insistirJa(() => renameSync(velha, lugar));
    throw erro;
  }
}
