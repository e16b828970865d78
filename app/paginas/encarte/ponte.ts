/*
 * Gives the page, under the name in `PONTE`, one function for each question of the contract, and
 * `aoMudar` to hear of each `mudou`.
 */
import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type ContratoDaTv, PONTE } from './contrato.ts';

const { perguntar, ouvir } = ligarPonte<ContratoDaTv>(PONTE, ipcRenderer);

const tvDaLoja = {
  procurar: perguntar('procurar'),
  transmitir: perguntar('transmitir'),
  parar: perguntar('parar'),
  situacao: perguntar('situacao'),
  liberarNoWindows: perguntar('liberarNoWindows'),
  aoMudar: ouvir('mudou'),
};

contextBridge.exposeInMainWorld(PONTE, tvDaLoja);
