/*
 * Gives the sign-in page two objects on its window, one for the account and one for the till, so
 * that it reaches the other side of IPC by named functions without being handed ipcRenderer.
 * Requests go through perguntar, orders through mandar, and ouvir subscribes to what is sent back.
 */
import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import {
  type ContaDesktop,
  type ContratoDaConta,
  type ContratoDoCaixa,
  type PdvContaDesktop,
  PONTE_DA_CONTA,
  PONTE_DO_CAIXA,
} from './contrato.ts';

const conta = ligarPonte<ContratoDaConta>(PONTE_DA_CONTA, ipcRenderer);
const caixa = ligarPonte<ContratoDoCaixa>(PONTE_DO_CAIXA, ipcRenderer);

contextBridge.exposeInMainWorld(PONTE_DA_CONTA, {
  estado: conta.perguntar('estado'),
  entrar: conta.perguntar('entrar'),
  entrarComPdv: conta.perguntar('entrarComPdv'),
  registrar: conta.perguntar('registrar'),
  sair: conta.perguntar('sair'),
  perguntaDaChave: conta.perguntar('perguntaDaChave'),
  recuperarSenha: conta.perguntar('recuperarSenha'),
  dadosDaLoja: conta.perguntar('dadosDaLoja'),
  abrirLogin: conta.mandar('abrirLogin'),
  fecharLogin: conta.mandar('fecharLogin'),
} satisfies ContaDesktop);

// The listeners drop their prefix on the channel: aoMostrar hears 'mostrar'. A name missing here
// fails the type check.
contextBridge.exposeInMainWorld(PONTE_DO_CAIXA, {
  registrar: caixa.perguntar('registrar'),
  vincular: caixa.perguntar('vincular'),
  desvincular: caixa.perguntar('desvincular'),
  ligar: caixa.perguntar('ligar'),
  aoMostrar: caixa.ouvir('mostrar'),
  aoAndar: caixa.ouvir('andar'),
} satisfies PdvContaDesktop);
