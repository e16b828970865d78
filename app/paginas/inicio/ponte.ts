import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type ContratoDoInicio, type MeusProgramas, PONTE } from './contrato.ts';

const { mandar } = ligarPonte<ContratoDoInicio>(PONTE, ipcRenderer);

contextBridge.exposeInMainWorld(PONTE, { abrirAba: mandar('abrirAba') } satisfies MeusProgramas);
