import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type ContratoDoInicio, type MeusProgramas, PONTE } from './contrato.ts';

const { avisar } = ligarPonte<ContratoDoInicio>(PONTE, ipcRenderer);

contextBridge.exposeInMainWorld(PONTE, { abrirAba: avisar('abrirAba') } satisfies MeusProgramas);
