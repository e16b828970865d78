/*
 * Hands the page three bound functions, two that send and one that listens, while `ipcRenderer`
 * itself stays on this side.
 */
import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type ContratoDoOuvido, type OuvidoDoRazidi, PONTE } from './contrato.ts';

const { mandar, ouvir } = ligarPonte<ContratoDoOuvido>(PONTE, ipcRenderer);

contextBridge.exposeInMainWorld(PONTE, {
  pronta: mandar('pronta'),
  responder: mandar('responder'),
  aoPedido: ouvir('pedido'),
} satisfies OuvidoDoRazidi);
