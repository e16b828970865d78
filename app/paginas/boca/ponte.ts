/*
 * Exposes to the page, under the name in PONTE, functions that ligarPonte binds to ipcRenderer, so
 * that ipcRenderer itself is not handed over.
 */
import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type BocaDoRazidi, type ContratoDaBoca, PONTE } from './contrato.ts';

const { mandar, ouvir } = ligarPonte<ContratoDaBoca>(PONTE, ipcRenderer);

contextBridge.exposeInMainWorld(PONTE, {
  pronta: mandar('pronta'),
  responder: mandar('responder'),
  pedaco: mandar('pedaco'),
  aoPedido: ouvir('pedido'),
  aoCalar: ouvir('calar'),
} satisfies BocaDoRazidi);
