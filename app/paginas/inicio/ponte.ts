/*
 * Exposes the start page's requests, orders and events on its window under the name in PONTE.
 */
import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type ContratoDoInicio, type MeusProgramas, PONTE } from './contrato.ts';

const { perguntar, mandar, ouvir } = ligarPonte<ContratoDoInicio>(PONTE, ipcRenderer);

// The events are named in the past on the channel: aoAndar hears 'andou', aoMudar hears 'mudou'.
contextBridge.exposeInMainWorld(PONTE, {
  estado: perguntar('estado'),
  abrir: mandar('abrir'),
  instalar: perguntar('instalar'),
  remover: perguntar('remover'),
  cartoes: perguntar('cartoes'),
  abrirLink: mandar('abrirLink'),
  abrirAba: mandar('abrirAba'),
  aoAndar: ouvir('andou'),
  aoMudar: ouvir('mudou'),
} satisfies MeusProgramas);
