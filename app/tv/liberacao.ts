import { execFile } from 'node:child_process';
import { caminhoDoPowershell } from '../base/comandos.ts';
import type { RespostaDaTv } from '../paginas/encarte/contrato.ts';
import {
  argumentosDaLiberacao,
  argumentosDoDiagnostico,
  fraseDoDiagnostico,
  lerDiagnostico,
} from './firewallDoWindows.ts';

const MS_DO_DIAGNOSTICO = 10_000;
/** The administrator may have to be fetched. */
const MS_DA_LIBERACAO = 120_000;

const FALHA =
  'Não consegui liberar no Windows. Se o computador tem antivírus com firewall próprio (Avast, Kaspersky, Norton…), libere o NuvraRazidi nele.';
const RECUSADA = 2;

interface PowershellRun {
  /** -1: it did not start, or did not end in time. */
  codigo: number;
  saida: string;
}

/** Whether Windows' firewall is what keeps the television out, in a sentence; empty when it is not, or nobody knows. */
export async function diagnosticoDoWindows(): Promise<string> {
  const { saida } = await rodarPowershell(argumentosDoDiagnostico(process.execPath), MS_DO_DIAGNOSTICO);
  return fraseDoDiagnostico(lerDiagnostico(saida));
}

/** Opens the firewall for this program, after Windows has asked the administrator. */
export async function liberarNoWindows(): Promise<RespostaDaTv<{ recado: string }>> {
  if (process.platform !== 'win32') return { ok: false, motivo: 'Isto só existe no Windows.' };
  const { codigo } = await rodarPowershell(argumentosDaLiberacao(process.execPath), MS_DA_LIBERACAO);
  if (codigo === 0) {
    const recado =
      'Pronto: o Windows liberou o programa para a TV, em qualquer tipo de rede. Toque na TV de novo.';
    return { ok: true, recado };
  }
  const motivo =
    codigo === RECUSADA
      ? 'O Windows pediu a autorização e ela não foi dada. Toque de novo e responda “Sim”.'
      : FALHA;
  return { ok: false, motivo };
}

function rodarPowershell(argumentos: string[], timeout: number): Promise<PowershellRun> {
  return new Promise((resolve) => {
    execFile(caminhoDoPowershell(), argumentos, { timeout, windowsHide: true }, (erro, saida) => {
      const codigo = erro ? erro.code : 0;
      resolve({ codigo: typeof codigo === 'number' ? codigo : -1, saida });
    });
  });
}
