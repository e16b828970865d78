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
  estado: conta.pedir('estado'),
  entrar: conta.pedir('entrar'),
  entrarComPdv: conta.pedir('entrarComPdv'),
  registrar: conta.pedir('registrar'),
  sair: conta.pedir('sair'),
  perguntaDaChave: conta.pedir('perguntaDaChave'),
  recuperarSenha: conta.pedir('recuperarSenha'),
  dadosDaLoja: conta.pedir('dadosDaLoja'),
  abrirLogin: conta.avisar('abrirLogin'),
  fecharLogin: conta.avisar('fecharLogin'),
} satisfies ContaDesktop);

contextBridge.exposeInMainWorld(PONTE_DO_CAIXA, {
  registrar: caixa.pedir('registrar'),
  vincular: caixa.pedir('vincular'),
  desvincular: caixa.pedir('desvincular'),
  ligar: caixa.pedir('ligar'),
  aoMostrar: caixa.ouvir('mostrar'),
  aoAndar: caixa.ouvir('andar'),
} satisfies PdvContaDesktop);
