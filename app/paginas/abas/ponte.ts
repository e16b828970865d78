/*
 * Joins the tab bar's page to the main process over two channels, one for the tabs and one for the
 * voice, and hands the page both as a single object under the name in PONTE.
 */
import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import {
  type BarraDeAbas,
  type ContratoDaBarra,
  type ContratoDaVoz,
  PONTE,
  PONTE_DA_VOZ,
} from './contrato.ts';

const { mandar, ouvir } = ligarPonte<ContratoDaBarra>(PONTE, ipcRenderer);

/**
 * Kept whole, since the voice also needs `perguntar`, whose answer comes back.
 */
const voz = ligarPonte<ContratoDaVoz>(PONTE_DA_VOZ, ipcRenderer);

contextBridge.exposeInMainWorld(PONTE, {
  versao: () => VERSAO_DO_PROGRAMA,
  trocar: mandar('trocar'),
  abrirConta: mandar('abrirConta'),
  pronto: mandar('pronto'),
  atualizarAgora: mandar('atualizarAgora'),
  aoMudar: ouvir('mudou'),
  voz: {
    comando: voz.perguntar('comando'),
    falar: voz.perguntar('falar'),
    cancelar: voz.mandar('cancelar'),
    calar: voz.mandar('calar'),
    aoAtalho: voz.ouvir('atalho'),
    aoJaVaiFalar: voz.ouvir('jaVaiFalar'),
    aoSom: voz.ouvir('som'),
  },
} satisfies BarraDeAbas);
