/*
 * Runs in the panel's window before its scripts and joins it to the program. It reads the stored
 * session, sends it in one blocking question, and only if the answer is not null exposes the
 * bridge and brings the stored session up to date. The print listeners are set up first, whatever
 * the answer, since they must precede those of the page.
 */
import { contextBridge, ipcRenderer } from 'electron';
import { canal } from '../../base/ponte/contrato.ts';
import { ligarPonte } from '../../base/ponte/pagina.ts';
import {
  type Chegada,
  type ContratoDaVitrine,
  type ContratoDoWhatsappNoPainel,
  PONTE,
  PONTE_DO_WHATSAPP,
  type SessaoGuardada,
} from './contrato.ts';
import { calarImpressaoDaPagina } from './impressao.ts';
import { voltarSePerderRoteiro } from './roteiroPerdido.ts';
import { acompanharSessao, entregarSessao, esquecerSessao, lerSessao } from './sessao.ts';

const { perguntar, mandar } = ligarPonte<ContratoDaVitrine>(PONTE, ipcRenderer);
const whatsapp = ligarPonte<ContratoDoWhatsappNoPainel>(PONTE_DO_WHATSAPP, ipcRenderer);

const emSilencio = calarImpressaoDaPagina(window);

const razidiDesktop = {
  ehPrograma: true,
  versao: process.versions.electron ?? '',
  perguntarAAjuda: perguntar('perguntarAAjuda'),
  avisarPedidoNovo: mandar('avisarPedidoNovo'),
  trazerAFrente: mandar('trazerAFrente'),
  avisoNestePcMudou: mandar('avisoNestePcMudou'),
  abrirNoNavegador: perguntar('abrirNoNavegador'),
  sair: perguntar('sair'),
  dadosDaConta: perguntar('dadosDaConta'),
  lojaEscolhida: perguntar('lojaEscolhida'),
  // The question is sent first, but the silence begins in the same synchronous step, so no print
  // event can slip in between.
  imprimirNativo: (texto: string) => emSilencio(perguntar('imprimirNativo')(texto)),
  listarImpressoras: perguntar('listarImpressoras'),
  abrirWhatsapp: perguntar('abrirWhatsapp'),
  nfce: {
    emitirDoPedido: perguntar('emitirNota'),
    estado: perguntar('estadoDaNota'),
  },
  pdv: {
    mercadoPago: perguntar('mandarTokenAoCaixa'),
    temMercadoPago: perguntar('caixaTemToken'),
    diagnostico: perguntar('diagnosticoDoCaixa'),
  },
  whatsapp: {
    conectar: whatsapp.perguntar('conectar'),
    situacao: whatsapp.perguntar('situacao'),
    conversa: whatsapp.perguntar('conversa'),
    enviar: whatsapp.perguntar('enviar'),
    marcarLida: whatsapp.perguntar('marcarLida'),
    avisarStatus: whatsapp.perguntar('avisarStatus'),
    desconectar: whatsapp.perguntar('desconectar'),
    telefoneDaAgenda: whatsapp.perguntar('telefoneDaAgenda'),
    abrirNaAba: whatsapp.perguntar('abrirNaAba'),
    som: whatsapp.perguntar('som'),
    definirSom: whatsapp.perguntar('definirSom'),
    ouvirSom: whatsapp.perguntar('ouvirSom'),
    aoMudar: whatsapp.ouvir('mudou'),
  },
};

export type RazidiDesktop = typeof razidiDesktop;

// The panel decides whether it is signed in with its first script, so this one answer cannot come later.
const chegada: Chegada = ipcRenderer.sendSync(canal(PONTE, 'chegar'), guardada());
// A null answer leaves the page without any bridge. Otherwise the order matters: the old session
// is forgotten before the new one is written, or a sign-out would erase what was just delivered.
if (chegada) {
  voltarSePerderRoteiro(window);
  contextBridge.exposeInMainWorld(PONTE, razidiDesktop);
  try {
    if (chegada.saiu) esquecerSessao([localStorage, sessionStorage]);
    entregarSessao(chegada.sessao, location.origin, localStorage);
    acompanharSessao(localStorage, mandar('sessaoMudou'));
  } catch {
    // Storage is full or blocked: the panel opens with its own sign-in.
  }
}

function guardada(): SessaoGuardada | null {
  try {
    return lerSessao(localStorage);
  } catch {
    // Blocked storage counts as no session, so the question above is still sent and the bridge can
    // still be exposed.
    return null;
  }
}
