import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type BarraDeAbas, type ContratoDaBarra, PONTE } from './contrato.ts';

const { mandar, ouvir } = ligarPonte<ContratoDaBarra>(PONTE, ipcRenderer);

contextBridge.exposeInMainWorld(PONTE, {
  versao: () => VERSAO_DO_PROGRAMA,
  trocar: mandar('trocar'),
  abrirConta: mandar('abrirConta'),
  pronto: mandar('pronto'),
  atualizarAgora: mandar('atualizarAgora'),
  aoMudar: ouvir('mudou'),
} satisfies BarraDeAbas);
