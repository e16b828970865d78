import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type ConfigDesktop, type ContratoDasConfiguracoes, PONTE } from './contrato.ts';

const { perguntar, mandar, ouvir } = ligarPonte<ContratoDasConfiguracoes>(PONTE, ipcRenderer);

contextBridge.exposeInMainWorld(PONTE, {
  estado: perguntar('estado'),
  salvar: perguntar('salvar'),
  tokenDoCaixa: perguntar('tokenDoCaixa'),
  desconectarToken: perguntar('desconectarToken'),
  conectarMercadoPago: perguntar('conectarMercadoPago'),
  desconectarMercadoPago: perguntar('desconectarMercadoPago'),
  infinitePay: perguntar('infinitePay'),
  abrirLinkDaInfinitePay: perguntar('abrirLinkDaInfinitePay'),
  notaFiscal: perguntar('notaFiscal'),
  reiniciarOCaixa: perguntar('reiniciarOCaixa'),
  irParaOCaixa: mandar('irParaOCaixa'),
  abrirLogin: mandar('abrirLogin'),
  aoVoltar: ouvir('voltou'),
} satisfies ConfigDesktop);
