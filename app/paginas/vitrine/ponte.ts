import { contextBridge, ipcRenderer } from 'electron';
import { canal } from '../../base/ponte/contrato.ts';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import {
  type Chegada,
  type ContratoDaVitrine,
  type ContratoDoWhatsapp,
  PONTE,
  PONTE_DO_WHATSAPP,
} from './contrato.ts';
import { calarImpressaoDaPagina } from './impressao.ts';
import { entregarSessao, esquecerSessao } from './sessao.ts';

const { pedir, avisar } = ligarPonte<ContratoDaVitrine>(PONTE, ipcRenderer);
const whatsapp = ligarPonte<ContratoDoWhatsapp>(PONTE_DO_WHATSAPP, ipcRenderer);

const emSilencio = calarImpressaoDaPagina(window);

const razidiDesktop = {
  ehPrograma: true,
  versao: process.versions.electron ?? '',
  perguntarAAjuda: pedir('perguntarAAjuda'),
  avisarPedidoNovo: avisar('avisarPedidoNovo'),
  trazerAFrente: avisar('trazerAFrente'),
  avisoNestePcMudou: avisar('avisoNestePcMudou'),
  abrirNoNavegador: pedir('abrirNoNavegador'),
  sair: pedir('sair'),
  dadosDaConta: pedir('dadosDaConta'),
  lojaEscolhida: pedir('lojaEscolhida'),
  imprimirNativo: (texto: string) => emSilencio(pedir('imprimirNativo')(texto)),
  listarImpressoras: pedir('listarImpressoras'),
  abrirWhatsapp: pedir('abrirWhatsapp'),
  nfce: {
    emitirDoPedido: pedir('emitirNota'),
    estado: pedir('estadoDaNota'),
  },
  pdv: {
    mercadoPago: pedir('mandarTokenAoCaixa'),
    temMercadoPago: pedir('caixaTemToken'),
    diagnostico: pedir('diagnosticoDoCaixa'),
  },
  whatsapp: {
    conectar: whatsapp.pedir('conectar'),
    situacao: whatsapp.pedir('situacao'),
    conversa: whatsapp.pedir('conversa'),
    enviar: whatsapp.pedir('enviar'),
    marcarLida: whatsapp.pedir('marcarLida'),
    avisarStatus: whatsapp.pedir('avisarStatus'),
    desconectar: whatsapp.pedir('desconectar'),
    telefoneDaAgenda: whatsapp.pedir('telefoneDaAgenda'),
    abrirNaAba: whatsapp.pedir('abrirNaAba'),
    som: whatsapp.pedir('som'),
    definirSom: whatsapp.pedir('definirSom'),
    ouvirSom: whatsapp.pedir('ouvirSom'),
    aoMudar: whatsapp.ouvir('mudou'),
  },
};

export type RazidiDesktop = typeof razidiDesktop;

// The panel decides whether it is signed in with its first script, so this one answer cannot come later.
const chegada: Chegada = ipcRenderer.sendSync(canal(PONTE, 'chegar'));
if (chegada) {
  contextBridge.exposeInMainWorld(PONTE, razidiDesktop);
  try {
    if (chegada.saiu) esquecerSessao([localStorage, sessionStorage]);
    entregarSessao(chegada.sessao, location.origin, localStorage);
  } catch {
    // Storage is full or blocked: the panel opens with its own sign-in.
  }
}
