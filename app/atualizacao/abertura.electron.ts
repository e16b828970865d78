import { dirname } from 'node:path';
import { app } from 'electron';
import { shaDoArquivo } from '../base/arquivos.ts';
import type { Registro } from '../base/registro.ts';
import { mensagemDe } from '../base/resposta.ts';
import { desistir } from './descida.ts';
import { rodarInstalador } from './instalador.ts';
import { decidir, esquecer, NADA_ANOTADO } from './instaladorPendente.ts';
import { anotarTentativa } from './tentativa.ts';
import { aplicarAtualizacaoPendente } from './troca.ts';

/** By then the installer waits for this program to be gone. */
const MS_ATE_SAIR_PARA_O_INSTALADOR = 1500;

/**
 * The first step of every start, while nothing of the program folder is in use: a version that waits takes its place.
 * True when the program ends here, to start again.
 */
export function trocarDeVersao({ version }: Registro): boolean {
  // Electron would take a file that is named like its archives for a folder, and move or delete it wrongly.
  process.noAsar = true;
  const dirDados = app.getPath('userData');
  const resultado = aplicarAtualizacaoPendente({
    pastaDoApp: app.getAppPath(),
    dirDados,
    versaoAtual: version,
  });
  anotarTentativa(dirDados, resultado);
  if (resultado.aplicou) console.log(`Atualizado para ${resultado.versao}. Reiniciando.`);
  else if (resultado.critico) console.error(`ATUALIZACAO: ${resultado.motivo}`);
  else return false;
  // Without a program folder, Electron opens the one that brings it back.
  app.relaunch();
  app.exit(0);
  return true;
}

/** True when a new Electron is being installed: the program ends, and the installer opens it again. */
export async function instalarOMotorNovoSeEstiverEsperando({ version }: Registro): Promise<boolean> {
  const dirDados = app.getPath('userData');
  const veredito = decidir(dirDados, version);
  if (!veredito.instalar) {
    if (veredito.motivo !== NADA_ANOTADO) console.log(`Instalador pendente: ${veredito.motivo}`);
    return false;
  }
  try {
    await sairParaOInstalador(veredito);
    return true;
  } catch (erro) {
    console.error(`Instalador pendente: ${mensagemDe(erro)}`);
    return false;
  }
}

/** Runs an installer that is still what was published, and ends the program right after. */
export async function sairParaOInstalador({
  caminho,
  sha256,
}: {
  caminho: string;
  sha256: string;
}): Promise<void> {
  if ((await shaDoArquivo(caminho)) !== sha256) {
    esquecer(app.getPath('userData'));
    desistir('o instalador não é mais o que foi publicado');
  }
  await rodarInstalador(caminho, dirname(app.getPath('exe')));
  setTimeout(() => app.exit(0), MS_ATE_SAIR_PARA_O_INSTALADOR);
}
