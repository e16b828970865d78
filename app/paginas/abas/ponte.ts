import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type BarraDeAbas, type ContratoDaBarra, PONTE } from './contrato.ts';

const { avisar, ouvir } = ligarPonte<ContratoDaBarra>(PONTE, ipcRenderer);

contextBridge.exposeInMainWorld(PONTE, {
  versao: () => VERSAO_DO_PROGRAMA,
  trocar: avisar('trocar'),
  abrirConta: avisar('abrirConta'),
  pronto: avisar('pronto'),
  atualizarAgora: avisar('atualizarAgora'),
  aoMudar: ouvir('mudou'),
} satisfies BarraDeAbas);
