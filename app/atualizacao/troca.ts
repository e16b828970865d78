import { existsSync, readdirSync, readFileSync, renameSync } from 'node:fs';
import { join } from 'node:path';
import { ESPERAS_POR_UM_PROGRAMA_MS, gravarInteiro, insistirJa } from '../base/arquivos.ts';
import { lerRegistro } from '../base/registro.ts';
import { codigoDe, mensagemDe } from '../base/resposta.ts';
import { textoDe } from '../base/valores.ts';
import { cargaValida } from './inteira.ts';
import { apagar, arquivoDoConsentimento, pastaAnterior, pastaPendente, tirarDoCaminho } from './pastas.ts';
import { precisaAtualizar } from './versoes.ts';

export const NADA_PENDENTE = 'nada pendente';

/** `critico`: the program folder is gone, and could not be brought back. */
export type SwapOutcome =
  { aplicou: true; versao: string } | { aplicou: false; motivo: string; versao?: string; critico?: true };

interface Lugares {
  /** The folder of the running program, which the new one takes the place of. */
  pastaDoApp: string;
  dirDados: string;
}

/**
 * Puts the version that waits into the program's place. For the first step of a start, before anything of the folder is
 * in use. Whatever the disk does, it answers; the worst outcome is the old version.
 */
export function aplicarAtualizacaoPendente({
  pastaDoApp,
  dirDados,
  versaoAtual,
}: Lugares & { versaoAtual: string }): SwapOutcome {
  const pendente = pastaPendente(dirDados);
  if (!existsSync(pendente)) return { aplicou: false, motivo: NADA_PENDENTE };
  try {
    const versao = versaoDe(pendente);
    if (versao === null) {
      tirarDoCaminho(pendente);
      return { aplicou: false, motivo: 'pendência ilegível, descartada' };
    }
    // After an exchange the program starts again: one that changes nothing would have it start for ever.
    if (!precisaAtualizar(versaoAtual, versao)) {
      tirarDoCaminho(pendente);
      return { aplicou: false, motivo: `pendência ${versao} não é mais nova que ${versaoAtual}` };
    }
    apagar(arquivoDoConsentimento(dirDados));
    const falha = trocar(pastaDoApp, pendente, pastaAnterior(dirDados));
    // When nothing else is left of the program, this copy is.
    if (falha && !falha.critico) tirarDoCaminho(pendente);
    return falha ? { aplicou: false, versao, ...falha } : { aplicou: true, versao };
  } catch (erro) {
    return { aplicou: false, motivo: `a troca falhou sem chegar a começar: ${mensagemDe(erro)}` };
  }
}

/**
 * For a start that finds no program folder: the power failed between the two renames of an exchange, or it could not be
 * taken back. The version from before returns; the new one is fetched again, so that the two cannot take turns for ever.
 */
export function socorrer({ pastaDoApp, dirDados }: Lugares): boolean {
  // An antivirus may have kept Electron from reading it for a moment.
  if (versaoDe(pastaDoApp) !== null) return true;
  const pendente = pastaPendente(dirDados);
  const copia = [pastaAnterior(dirDados), pendente].find((pasta) => versaoDe(pasta) !== null);
  if (!copia) return false;
  trazerDeVolta(copia, pastaDoApp);
  tirarDoCaminho(pendente);
  return true;
}

/** Two renames, and never a copy: a power cut finds each folder whole. Answers what went wrong. */
function trocar(
  pastaDoApp: string,
  nova: string,
  anterior: string,
): { motivo: string; critico?: true } | null {
  const { falta } = cargaValida(nova);
  if (falta.length > 0) return { motivo: `carga incompleta: ${falta.join(', ')}` };
  if (!tirarDoCaminho(anterior)) {
    return { motivo: 'não consegui tirar a cópia anterior do caminho (arquivo preso)' };
  }
  try {
    mudar(pastaDoApp, anterior);
  } catch (erro) {
    return { motivo: `não consegui guardar a versão atual: ${curto(erro)}` };
  }
  try {
    mudar(nova, pastaDoApp);
    return null;
  } catch (erro) {
    try {
      trazerDeVolta(anterior, pastaDoApp);
      return { motivo: `não consegui aplicar: ${curto(erro)}` };
    } catch (outro) {
      return {
        motivo: `TROCA FALHOU E O DESFAZER TAMBÉM: ${curto(erro)} / ${curto(outro)}`,
        critico: true,
      };
    }
  }
}

/** Where a program that reads one of its files keeps a folder from being moved, the folder can still be copied. */
function trazerDeVolta(copia: string, pastaDoApp: string): void {
  // Half a copy, from an earlier attempt.
  apagar(pastaDoApp);
  try {
    mudar(copia, pastaDoApp);
  } catch {
    copiar(copia, pastaDoApp);
  }
}

/** Electron takes a folder for a program by its package record, so that comes last: half a copy is no program. */
function copiar(de: string, para: string): void {
  const arquivos = readdirSync(de, { recursive: true, withFileTypes: true })
    .filter((um) => um.isFile())
    .map((um) => join(um.parentPath, um.name).slice(de.length + 1));
  for (const nome of [...arquivos.filter((um) => um !== 'package.json'), 'package.json']) {
    gravarInteiro(join(para, nome), readFileSync(join(de, nome)));
  }
}

const mudar = (de: string, para: string): void =>
  insistirJa(() => renameSync(de, para), ESPERAS_POR_UM_PROGRAMA_MS);

/** Null where there is no program. */
function versaoDe(pasta: string): string | null {
  try {
    return textoDe(insistirJa(() => lerRegistro(pasta), ESPERAS_POR_UM_PROGRAMA_MS).version);
  } catch {
    return null;
  }
}

/** The system's own words name whole paths, and this is read in the tab bar. */
const curto = (erro: unknown): string => codigoDe(erro) || mensagemDe(erro);
