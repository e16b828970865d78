/**
 * A program of its own, which Electron opens where it finds no program folder: the power went in the middle of an
 * exchange. The installer puts it beside that folder, where no update ever touches it.
 */
import { join } from 'node:path';
import { app, dialog } from 'electron';
import { NOME_DO_PROGRAMA, SITE_DO_SUPORTE } from '../base/fabricante.ts';
import { mensagemDe } from '../base/resposta.ts';
import { socorrer } from './troca.ts';

process.noAsar = true;

function abrirDeNovo(): void {
  const dirDados = app.getPath('userData');
  if (socorrer({ pastaDoApp: join(process.resourcesPath, 'app'), dirDados })) {
    app.relaunch();
    app.exit(0);
  } else {
    desistir('não há cópia do programa');
  }
}

function desistir(motivo: string): void {
  dialog.showErrorBox(
    `O ${NOME_DO_PROGRAMA} não conseguiu abrir`,
    `Os pedidos NÃO estão sendo recebidos neste computador. Instale o programa de novo, por cima, pelo site ${SITE_DO_SUPORTE}/baixar: nada do que é da loja se perde.\n\n${motivo}`,
  );
  app.exit(1);
}

// Somebody else who holds the lock is in the middle of the exchange, and opens the program himself.
if (!app.requestSingleInstanceLock()) {
  app.quit();
} else {
  try {
    abrirDeNovo();
  } catch (erro) {
    desistir(mensagemDe(erro));
  }
}
