import { EventEmitter } from 'node:events';
import {
  desktopCapturer,
  dialog,
  type Notification,
  powerSaveBlocker,
  session,
  shell,
  type WebContents,
} from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { origemDe } from '../base/enderecos.ts';
import type { Enderecos } from '../base/fabricante.ts';
import { notificar } from '../base/janelas.electron.ts';
import { paraAPagina } from '../base/naPagina.ts';
import { rodarQuandoPronta, type TipoDeRecado } from '../base/paginaAlheia.ts';
import { atenderNaHora, atenderPonte } from '../base/ponte/programa.electron.ts';
import { mensagemDe } from '../base/resposta.ts';
import { semDdi } from '../base/telefones.ts';
import { textoDe } from '../base/valores.ts';
import type { PanelAccount } from '../conta/conta.ts';
import type { TelasDeConta } from '../conta/telas.electron.ts';
import type { Impressao } from '../impressao/impressao.electron.ts';
import type { Abas } from '../janela/abas/abas.electron.ts';
import type { Bolha } from '../janela/bolha/bolha.electron.ts';
import {
  type ContratoDaVitrine,
  type ContratoDoWhatsappNoPainel,
  PONTE,
  PONTE_DO_WHATSAPP,
  type PrintOutcome,
} from '../paginas/vitrine/contrato.ts';
import type { Pdv } from '../pdv/pdv.electron.ts';
import { perguntarAAjuda } from './ajuda.ts';
import { criarChegada } from './chegada.electron.ts';
import { criarAvisoDeCupomPerdido } from './cupomPerdido.ts';
import { ligarGanchos } from './ganchos.ts';
import { criarVerLoja } from './loja.electron.ts';
import { enderecoDoEncarte, enderecoDoPainel, origensDaVitrine, podeCapturarATela } from './origens.ts';
import { criarQuemToca } from './quemToca.ts';
import * as roteiros from './roteiros.ts';
import type { Whatsapp } from './servicos.ts';
import { criarVigiaDoPainel, MINUTOS_ENTRE_CONFERIDAS } from './vigiaDoPainel.ts';

const SEGUNDOS_ATE_O_PAINEL = 2;

interface Opcoes {
  conta: PanelAccount;
  abas: Abas;
  pdv: Pick<Pdv, 'doPainel' | 'produtos'>;
  telas: TelasDeConta;
  impressao: Impressao;
  bolha: Pick<Bolha, 'avisarPedidoNovo' | 'trazerAFrente'>;
  whatsappWeb: { abrirConversa(telefone: string, mensagem: string): { ok: boolean; conversa: boolean } };
  lerChaveDaGemini: () => string;
  whatsapp: Whatsapp;
}

/** The shop's web panel in its tab, with all that it gets of this program, and the flyer and the store beside it. */
export function criarVitrine(casa: Casa, opcoes: Opcoes) {
  const { conta, abas, telas, impressao, bolha, whatsapp } = opcoes;
  const { doPainel: caixa, produtos } = opcoes.pdv;
  const { enderecos } = casa.registro;
  const configurado = textoDe(casa.config.lerConfig().endereco);
  const endereco = configurado || enderecoDoPainel(enderecos);
  const origens = origensDaVitrine({ enderecos, configurado });
  const eventos = new EventEmitter<{
    /** The panel's own settings changed whether orders ring on this computer. */
    mudouQuemToca: [];
  }>();

  let avisoDeFora: Notification | undefined;
  const aba = abas.acrescentar('vitrine', {
    endereco: () => endereco,
    ponte: 'vitrine',
    origens,
    // The shop's own order ring and voice messages; clips of the flyer.
    grava: ['audio', 'tela'],
    trabalhaSempre: true,
    aoMudarConta() {
      avisoDeFora?.close();
      // Receipts on their way would be thrown away with the page that waits for them.
      void impressao.terminar().then(() => aba.recarregar());
    },
    obedecer: (ordem) => produtos.doPainel.obedecer(ordem, recadoNaVitrine),
  });
  const recadoNaVitrine = (texto: string, tipo: TipoDeRecado = 'success') =>
    aba.rodar(roteiros.recadoNoPainel(texto, tipo));
  const encarte = abas.acrescentar('encarte', {
    endereco: () => enderecoDoEncarte(endereco),
    ponte: 'encarte',
    grava: ['tela'],
  });
  const { lojaEscolhida } = criarVerLoja(casa, { abas, conta });
  const dono = { pagina: aba.pagina, origens: () => origens };
  // Through the frame: the page itself would keep the script, and the shopkeeper, until it has loaded.
  const rodar = (script: string) => aba.pagina()?.mainFrame.executeJavaScript(script) ?? null;
  const { lembrar, ...quemToca } = criarQuemToca({
    rodar,
    origens,
    explicar: (type, title, message) => void dialog.showMessageBox({ type, title, message }),
    notificar: (title, body) => notificar({ title, body, silent: true }),
  });

  const { chegar, mudou, ficouDeFora } = criarChegada(casa, {
    conta,
    origens,
    recarregar: aba.recarregar,
    // The flyer is signed in by what the panel keeps.
    aoTrocarDeSessao: () => aba.pagina()?.once('dom-ready', encarte.recarregar),
    aoTrocarDeConta: abas.mudouAConta,
  });
  atenderNaHora(PONTE, 'chegar', dono, chegar);

  /** After a night there is one, not ten. */
  function avisarDeFora(title: string, body: string, aoTocar: () => void): void {
    avisoDeFora?.close();
    avisoDeFora = notificar({ title, body, timeoutType: 'never' });
    avisoDeFora?.on('click', aoTocar);
  }
  const avisarQueTerminou = () =>
    avisarDeFora(
      'Entre de novo na sua conta',
      'A sua sessão terminou, e os pedidos podem não tocar neste computador. Toque aqui para entrar.',
      () => {
        bolha.trazerAFrente();
        telas.abrirTelaDeConta();
      },
    );
  const terminou = () => {
    const quem = conta.estado();
    return !quem.logado && quem.terminou;
  };
  conta.eventos.on('terminou', avisarQueTerminou);
  conta.eventos.on('voltou', () => {
    avisoDeFora?.close();
    encarte.recarregar();
  });
  if (terminou()) avisarQueTerminou();

  const conferirOPainel = criarVigiaDoPainel({
    rodar,
    origens,
    temConta: () => conta.sessao() !== null,
    derrubar: () => aba.pagina()?.forcefullyCrashRenderer(),
    devolverASessao: ficouDeFora,
    avisarQueSaiu() {
      if (terminou()) return avisarQueTerminou();
      avisarDeFora(
        'Os pedidos não estão tocando',
        'O painel saiu da sua conta. Toque aqui para entrar de novo.',
        bolha.trazerAFrente,
      );
    },
  });
  setInterval(async () => {
    // The server may have refused everybody for an hour, by a mistake of its own.
    if (terminou()) await conta.sessaoVale();
    await conferirOPainel();
  }, MINUTOS_ENTRE_CONFERIDAS * 60_000);

  const avisarCupomPerdido = criarAvisoDeCupomPerdido({ notificar, trazerAFrente: bolha.trazerAFrente });
  async function imprimir(texto: string): Promise<PrintOutcome> {
    let resultado: PrintOutcome;
    try {
      resultado = await impressao.imprimir(aberta(aba.pagina()), textoDe(texto));
    } catch (erro) {
      resultado = { sucesso: false, motivo: mensagemDe(erro), caminho: 'html' };
    }
    // The panel may be gone by now, or behind the till.
    if (!resultado.sucesso) avisarCupomPerdido(resultado.motivo);
    return resultado;
  }

  atenderPonte<ContratoDaVitrine>(
    PONTE,
    dono,
    {
      perguntarAAjuda: (corpo) => perguntarAAjuda(conta, corpo, opcoes.lerChaveDaGemini),
      async abrirNoNavegador() {
        await shell.openExternal(enderecoDoPainel(enderecos));
        return { ok: true };
      },
      sair() {
        telas.sair();
        return { ok: true };
      },
      dadosDaConta: () => conta.dadosDaLoja(),
      lojaEscolhida(loja) {
        try {
          return lojaEscolhida(loja);
        } catch {
          return false;
        }
      },
      imprimirNativo: imprimir,
      listarImpressoras: () => impressao.listarImpressoras(aberta(aba.pagina())),
      abrirWhatsapp: (telefone, mensagem) =>
        opcoes.whatsappWeb.abrirConversa(textoDe(telefone), textoDe(mensagem)),
      emitirNota: (pedido) => caixa.pedirNotaAoPdv(pedido ?? {}),
      estadoDaNota: () => caixa.estadoDaNotaNoPdv(),
      mandarTokenAoCaixa: (token) => caixa.mandarOTokenDoMercadoPago(textoDe(token)),
      caixaTemToken: () => caixa.perguntarSeOCaixaTemToken(),
      diagnosticoDoCaixa: () => caixa.pedirODiagnostico(),
    },
    {
      avisarPedidoNovo: bolha.avisarPedidoNovo,
      trazerAFrente: bolha.trazerAFrente,
      avisoNestePcMudou(toca) {
        lembrar(toca !== false);
        eventos.emit('mudouQuemToca');
      },
      sessaoMudou: mudou,
    },
  );

  const ponteDoWhatsapp = atenderPonte<ContratoDoWhatsappNoPainel>(
    PONTE_DO_WHATSAPP,
    dono,
    {
      conectar: () => whatsapp.conectar(),
      desconectar: () => whatsapp.desconectar(),
      situacao: () => whatsapp.situacao(),
      conversa: (telefone) => whatsapp.conversa(textoDe(telefone)),
      marcarLida: (telefone) => whatsapp.marcarLida(textoDe(telefone)),
      enviar: (telefone, texto) => whatsapp.enviar(textoDe(telefone), textoDe(texto)),
      avisarStatus: (pedido, momento) => whatsapp.avisarStatus(pedido ?? {}, textoDe(momento)),
      telefoneDaAgenda: (telefone) => ({ telefone: semDdi(textoDe(telefone)) }),
      abrirNaAba(telefone) {
        whatsapp.abrirConversa(textoDe(telefone));
        return { ok: true };
      },
      som: () => whatsapp.som(),
      definirSom: (som) =>
        whatsapp.definirSom({
          ...(typeof som?.ligado === 'boolean' && { ligado: som.ligado }),
          ...(typeof som?.toque === 'string' && som.toque && { toque: som.toque }),
        }),
      ouvirSom: () => whatsapp.ouvirSom(),
    },
    {},
  );
  whatsapp.aoMudar((evento) => ponteDoWhatsapp.emitir('mudou', evento));

  const ligar = () => {
    aba
      .pagina()
      ?.mainFrame.executeJavaScript(paraAPagina(ligarGanchos), true)
      .catch((erro) => console.error('[painel] não consegui ligar a impressão nativa:', erro));
  };
  aba.aoNascer((painel) => {
    // An order may arrive while the last pictures of the page are still on their way.
    painel.on('dom-ready', ligar);
    painel.on('did-finish-load', ligar);
    painel.on('did-finish-load', () => aba.rodar(produtos.doPainel.aviso));
  });
  abas.eventos.on('ajuda', () => {
    abas.trocar('vitrine');
    aba.rodar(roteiros.fragmento('ajuda'));
  });
  atenderCapturaDeTela(enderecos);
  // A panel that is not loaded does not ring. It comes right after the tab bar, and also without one.
  abas.eventos.once('pronto', aba.garantir);
  setTimeout(aba.garantir, SEGUNDOS_ATE_O_PAINEL * 1000);
  // Nor does one in a computer that Windows has put to sleep, half an hour after somebody last touched it.
  powerSaveBlocker.start('prevent-app-suspension');

  return {
    ...quemToca,
    eventos,
    encarte: { pagina: encarte.pagina, origens: () => [origemDe(endereco)] },
    /** Any page may ask Windows; the tab bar's is there from the first moment. */
    listarImpressoras: () => impressao.listarImpressoras(abas.barra()),
    recadoNaVitrine,
    /** Opens a screen of the panel, and a card of it when one is named. */
    abrirNaVitrine(tela: string, cartao = ''): void {
      abas.trocar('vitrine');
      aba.rodar(roteiros.fragmento(`ir:${tela}${cartao && `:${encodeURIComponent(cartao)}`}`));
    },
    naVitrine: (codigo: string) => rodarQuandoPronta(aba.alheia, roteiros.VITRINE_PRONTA, codigo),
  };
}

/**
 * The panel records clips of its own drawing with the sound that this program plays; the picture of the screen
 * comes along and is thrown away there. Nobody is asked, so nobody else is granted it.
 */
function atenderCapturaDeTela(enderecos: Enderecos): void {
  session.defaultSession.setDisplayMediaRequestHandler(async ({ securityOrigin }, responder) => {
    const telas = podeCapturarATela(securityOrigin, enderecos)
      ? await desktopCapturer
          .getSources({ types: ['screen'], thumbnailSize: { width: 0, height: 0 } })
          .catch(() => [])
      : [];
    responder(telas[0] ? { video: telas[0], audio: 'loopback' } : null);
  });
}

/** A request can only come from a page that is open. */
function aberta(pagina: WebContents | null): WebContents {
  if (!pagina) throw new Error('o painel fechou');
  return pagina;
}
