import { existsSync, readFileSync, rmSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { gravarInteiro } from '../base/arquivos.ts';
import { mensagemDe } from '../base/resposta.ts';
import { registroDe, textoDe } from '../base/valores.ts';
import { pastaDaAtualizacao } from './pastas.ts';
import { recusar } from './recusadas.ts';
import { anotarTentativa } from './tentativa.ts';
import { precisaAtualizar } from './versoes.ts';

/** The installer that runs at the next start. */
interface PendingInstallerRecord {
  versao: string;
  caminho: string;
  /** What was published; it is compared again right before the file runs. */
  sha256: string;
  /** It gets one run: one that changes nothing would close the program at every start. */
  tentou: boolean;
}

type PendingInstallerVerdict =
  { instalar: true; caminho: string; versao: string; sha256: string } | { instalar: false; motivo: string };

export const NADA_ANOTADO = 'nada anotado';

const arquivoDe = (dirDados: string) => join(pastaDaAtualizacao(dirDados), 'instalador-pendente.json');

/** Throws when it could not be written: an installer without a record could run for ever. One that waited before goes. */
export function guardar(dirDados: string, anotado: PendingInstallerRecord): void {
  const antes = ler(dirDados)?.caminho;
  gravarInteiro(arquivoDe(dirDados), JSON.stringify(anotado));
  if (antes && antes !== anotado.caminho) largar(antes);
}

export function ler(dirDados: string): PendingInstallerRecord | null {
  try {
    const lido = registroDe(JSON.parse(readFileSync(arquivoDe(dirDados), 'utf8')));
    const [versao, caminho, sha256] = [textoDe(lido.versao), textoDe(lido.caminho), textoDe(lido.sha256)];
    // What runs without a question comes from the one folder where only proven files lie.
    const daqui = dirname(caminho) === pastaDaAtualizacao(dirDados);
    return versao && sha256 && daqui ? { versao, caminho, sha256, tentou: lido.tentou === true } : null;
  } catch {
    return null;
  }
}

/** The file goes with its record. */
export function esquecer(dirDados: string): void {
  const caminho = ler(dirDados)?.caminho;
  largar(arquivoDe(dirDados));
  if (caminho) largar(caminho);
}

function largar(arquivo: string): void {
  try {
    rmSync(arquivo, { force: true });
  } catch {
    // Whoever holds it now lets go of it some day.
  }
}

/** Asked once at each start. A yes is written down before it is given. */
export function decidir(dirDados: string, versaoAtual: string): PendingInstallerVerdict {
  const anotado = ler(dirDados);
  if (!anotado) return { instalar: false, motivo: NADA_ANOTADO };
  const { versao, caminho, sha256, tentou } = anotado;
  if (!precisaAtualizar(versaoAtual, versao)) {
    esquecer(dirDados);
    return { instalar: false, motivo: `já está na ${versaoAtual}` };
  }
  if (tentou) {
    esquecer(dirDados);
    recusar(dirDados, sha256);
    const motivo = `o instalador da ${versao} já rodou uma vez e a versão não subiu`;
    // The tab bar offers it from now on: only the shopkeeper's touch runs it again.
    anotarTentativa(dirDados, { aplicou: false, versao, motivo });
    return { instalar: false, motivo };
  }
  if (!existsSync(caminho)) {
    esquecer(dirDados);
    return { instalar: false, motivo: 'o instalador sumiu do disco' };
  }
  try {
    guardar(dirDados, { ...anotado, tentou: true });
  } catch (erro) {
    return { instalar: false, motivo: `não consegui anotar a tentativa (${mensagemDe(erro)})` };
  }
  return { instalar: true, caminho, versao, sha256 };
}
