import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type BolhaDoRazidi, type ContratoDaBolha, PONTE } from './contrato.ts';

const { avisar, ouvir } = ligarPonte<ContratoDaBolha>(PONTE, ipcRenderer);

contextBridge.exposeInMainWorld(PONTE, {
  abrir: avisar('abrir'),
  mover: avisar('mover'),
  aoMudar: ouvir('mudou'),
} satisfies BolhaDoRazidi);
