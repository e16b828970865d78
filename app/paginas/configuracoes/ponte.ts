/*
 * Gives the page its `configDesktop`, the object through which it reaches the program. Two bridges
 * are joined in it, one for the settings and one for the customer's screen, so the page calls both
 * alike.
 */
import { contextBridge, ipcRenderer } from 'electron';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import { type ConfigDesktop, type ContratoDasConfiguracoes, PONTE } from './contrato.ts';
import { type ContratoDoCartaoDoVisor, PONTE as PONTE_DO_VISOR } from './contratoDoVisor.ts';

const { perguntar, mandar, ouvir } = ligarPonte<ContratoDasConfiguracoes>(PONTE, ipcRenderer);
/**
 * Bound to its own name and contract: a question about the customer's screen must be taken from
 * this bridge, not from the one above.
 */
const visor = ligarPonte<ContratoDoCartaoDoVisor>(PONTE_DO_VISOR, ipcRenderer);

// `satisfies` has the compiler compare the object with `ConfigDesktop`, so a member left out here
// does not compile.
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
  visorEstado: visor.perguntar('visorEstado'),
  visorEscolher: visor.perguntar('visorEscolher'),
  visorTestar: visor.perguntar('visorTestar'),
  visorRedeEstado: visor.perguntar('visorRedeEstado'),
  visorRedeLigar: visor.perguntar('visorRedeLigar'),
  visorRedeNovoLink: visor.perguntar('visorRedeNovoLink'),
  aoVoltar: ouvir('voltou'),
  aoMudaremAsTelas: visor.ouvir('mudaramAsTelas'),
} satisfies ConfigDesktop);
