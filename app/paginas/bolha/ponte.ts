/*
 * Exposes to the bubble's page, under the name in PONTE, its two orders and its one event, bound
 * to ipcRenderer.
 */
import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type BolhaDoRazidi, type ContratoDaBolha, PONTE } from './contrato.ts';

const { mandar, ouvir } = ligarPonte<ContratoDaBolha>(PONTE, ipcRenderer);

contextBridge.exposeInMainWorld(PONTE, {
  abrir: mandar('abrir'),
  mover: mandar('mover'),
  aoMudar: ouvir('mudou'),
} satisfies BolhaDoRazidi);
