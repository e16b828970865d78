import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gravarInteiro } from '../base/arquivos.ts';
import { SITE_DO_SUPORTE } from '../base/fabricante.ts';
import { ehRegistro, type Registro, textoDe } from '../base/valores.ts';
import { arquivoDoConsentimento, pastaDaAtualizacao } from './pastas.ts';
import { NADA_PENDENTE, type SwapOutcome } from './troca.ts';
import { precisaAtualizar } from './versoes.ts';

const MOTIVO_GUARDADO = 300;
const MOTIVO_MOSTRADO = 160;
const PAGINA_DE_BAIXAR = `${SITE_DO_SUPORTE}/baixar`;

const arquivoDe = (dirDados: string) => join(pastaDaAtualizacao(dirDados), 'ultima-tentativa.json');

/** Keeps how the last version entered, or why not. A start without a new one leaves the record of an earlier failure. */
export function anotarTentativa(dirDados: string, resultado: SwapOutcome, agora = new Date()): void {
  const { aplicou, versao = '' } = resultado;
  const motivo = resultado.aplicou ? '' : resultado.motivo;
  if (motivo === NADA_PENDENTE) return;
  const tentativa = {
    quando: agora.toISOString(),
    versao,
    aplicou,
    motivo: motivo.slice(0, MOTIVO_GUARDADO),
  };
  try {
    gravarInteiro(arquivoDe(dirDados), JSON.stringify(tentativa));
  } catch {
    // Only the notice in the tab bar is lost.
  }
}

export function lerTentativa(dirDados: string): Registro | null {
  try {
    const lida: unknown = JSON.parse(readFileSync(arquivoDe(dirDados), 'utf8'));
    return ehRegistro(lida) ? lida : null;
  } catch {
    return null;
  }
}

/** The shopkeeper agreed to this version. Kept for whoever looks into a computer from outside. */
export function consentir(dirDados: string, versao: string): void {
  try {
    gravarInteiro(arquivoDoConsentimento(dirDados), JSON.stringify({ versao }));
  } catch {
    // The version enters without it.
  }
}

/** For the tab bar; empty when there is nothing to tell, or when that version has come in another way since. */
export function falhaParaMostrar(tentativa: Registro | null, versaoRodando: string): string {
  const versao = textoDe(tentativa?.versao);
  if (tentativa?.aplicou === true || !precisaAtualizar(versaoRodando, versao)) return '';
  const motivo = textoDe(tentativa?.motivo).slice(0, MOTIVO_MOSTRADO) || 'motivo desconhecido';
  return `⚠️ A versão ${versao} não entrou (${motivo}). Toque para tentar de novo — se repetir, instale por cima pelo site: ${PAGINA_DE_BAIXAR}`;
}
