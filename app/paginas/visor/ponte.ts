/*
 * Gives the display page two listeners on its window, through which new scenes and position
 * changes reach it.
 */
import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type ContratoDoVisor, PONTE, type Visor } from './contrato.ts';

const { ouvir } = ligarPonte<ContratoDoVisor>(PONTE, ipcRenderer);

contextBridge.exposeInMainWorld(PONTE, {
  aoMudar: ouvir('mudou'),
  aoMudarAPosicao: ouvir('mudouAPosicao'),
} satisfies Visor);
