/*
 * Shows boxes to the person by two routes. Message and save boxes are requests that are awaited
 * while the program runs on; the error box blocks the thread, so it uses the urgent pipe and waits
 * for a file as its answer. A save dialog is itself a message box with two buttons.
 */
import { existsSync } from 'node:fs';
import { isAbsolute, join } from 'node:path';
import { pastaDasRespostas } from '../computador/pastas.ts';
import { app, exigirPronto } from './app.ts';
import { computador, dizerJa, novoId, PASTA_DO_COMPUTADOR, pararAte } from './canal.ts';
import { conferirOpcoes } from './emissor.ts';

/** The window over which the box stands may come first. */
type ComJanela<Opcoes> = [opcoes: Opcoes] | [janela: unknown, opcoes: Opcoes];

const OPCOES_DA_CAIXA = [
  'message',
  'type',
  'buttons',
  'defaultId',
  'title',
  'detail',
  'cancelId',
  'noLink',
  'icon',
  'normalizeAccessKeys',
];

async function showMessageBox(
  ...args: ComJanela<Electron.MessageBoxOptions>
): Promise<Electron.MessageBoxReturnValue> {
  exigirPronto('dialog');
  // The options are the last argument whether or not a window precedes them; the window is not
  // used.
  const opcoes = args.at(-1) as Electron.MessageBoxOptions;
  conferirOpcoes('a message box', opcoes, OPCOES_DA_CAIXA);
  const { buttons = [], type = 'none', title = '', message, detail = '' } = opcoes;
  // The answer is the index of the chosen button, and an empty list becomes a lone 'OK' with index
  // 0.
  const response = await computador.pedir('perguntar', {
    id: novoId(),
    tipo: type,
    titulo: title,
    mensagem: message,
    detalhe: detail,
    botoes: buttons.length > 0 ? buttons : ['OK'],
  });
  return { response, checkboxChecked: false };
}

/** The person takes the proposed place, or none. */
async function showSaveDialog(
  ...args: ComJanela<Electron.SaveDialogOptions>
): Promise<Electron.SaveDialogReturnValue> {
  exigirPronto('dialog');
  const opcoes = args.at(-1) as Electron.SaveDialogOptions;
  conferirOpcoes('a save dialog', opcoes, ['title', 'defaultPath', 'buttonLabel', 'filters', 'properties']);
  const { title = 'Salvar como', defaultPath = '', buttonLabel = 'Salvar' } = opcoes;
  // A relative proposal such as "a.pdf" is placed in the downloads folder.
  const filePath = isAbsolute(defaultPath) ? defaultPath : join(app.getPath('downloads'), defaultPath);
  const { response } = await showMessageBox({
    title,
    message: defaultPath,
    detail: filePath,
    buttons: [buttonLabel, 'Cancelar'],
  });
  // Index 0 is the save button.
  return response === 0 ? { canceled: false, filePath } : { canceled: true, filePath: '' };
}

/** The whole program stands still until the person has read it. */
function showErrorBox(titulo: string, mensagem: string): void {
  const id = novoId();
  // The number in the message names the answer file, so an earlier box's answer cannot end this
  // wait.
  const resposta = join(pastaDasRespostas(PASTA_DO_COMPUTADOR), String(id));
  dizerJa({ tipo: 'erro', id, titulo, mensagem });
  pararAte(() => existsSync(resposta));
}

export const dialog = { showMessageBox, showSaveDialog, showErrorBox };
