import { desktopCapturer, dialog, session, shell, type WebContents } from 'electron';
import type { Enderecos } from '../base/fabricante.ts';
import { notificar } from '../base/janelas.electron.ts';
import { paraAPagina } from '../base/naPagina.ts';
import { canal } from '../base/ponte/contrato.ts';
import { atenderNaHora, atenderPonte } from '../base/ponte/programa.electron.ts';
import { mensagemDe } from '../base/resposta.ts';
import { textoDe } from '../base/valores.ts';
import {
  type Chegada,
  type ContratoDaVitrine,
  type ContratoDoWhatsapp,
  PONTE,
  PONTE_DO_WHATSAPP,
  type PrintOutcome,
  type VitrineSessionGrant,
} from '../paginas/vitrine/contrato.ts';
import { type ContaParaAjuda, perguntarAAjuda } from './ajuda.ts';
import { ligarGanchos } from './ganchos.ts';
import { enderecoDoPainel, origensDaVitrine, podeCapturarATela } from './origens.ts';
import { criarQuemToca, type QuemToca } from './quemToca.ts';
import { type Caixa, SEM_CAIXA, SEM_WHATSAPP, type Whatsapp } from './servicos.ts';

interface Opcoes {
  /** The page of the Vitrine tab, which alone holds the bridge. */
  pagina: () => WebContents | null;
  enderecos: Enderecos;
  /** The address that a local test run shows in place of the built-in one. */
  configurado: string | undefined;
  conta: ContaParaAjuda & {
    /** These answer from memory: the start of the panel waits for them. */
    sessao(): { access_token: string } | null;
    concessao(origens: readonly string[]): VitrineSessionGrant | null;
    painelDeveEsquecer(): boolean;
    dadosDaLoja(): Promise<{ nome_loja: string; cnpj: string }>;
    /** Signs the whole program out and carries the change to every tab. */
    sair(): void;
  };
  abas: {
    trocar(id: string): void;
    avisarAAba(id: string, nome: string, dados: unknown): boolean;
    lojaEscolhida(loja: unknown): boolean;
  };
  impressao: {
    imprimir(pagina: WebContents, texto: string): Promise<PrintOutcome>;
    listarImpressoras(pagina: WebContents): Promise<{ nome: string; padrao: boolean }[]>;
  };
  aoChegarPedido(): void;
  /** Somebody answered a notification of the panel. */
  aoTocarNoAviso(): void;
  aoMudarQuemToca(): void;
  abrirWhatsapp(telefone: string, mensagem: string): { ok: boolean; conversa: boolean };
  telefoneDaAgenda(telefone: string): string | null;
  lerChaveDaGemini?: () => string;
  caixa?: Caixa;
  whatsapp?: Whatsapp;
}

interface Vitrine extends Omit<QuemToca, 'lembrar'> {
  /** From now on every document of the page gets the hooks. */
  acompanhar(pagina: WebContents): void;
}

/** All that the shop's web panel gets of this program. Must stand before the panel's first load begins. */
export function criarVitrine(opcoes: Opcoes): Vitrine {
  const { pagina, enderecos, conta, abas, impressao } = opcoes;
  const { lerChaveDaGemini = () => '', caixa = SEM_CAIXA, whatsapp = SEM_WHATSAPP } = opcoes;
  const origens = origensDaVitrine(opcoes);
  const dono = { pagina, origens: () => origens };
  const { lembrar, ...quemToca } = criarQuemToca({
    // Through the frame: the page itself would keep the script, and the shopkeeper, until it has loaded.
    rodar: (script) => pagina()?.mainFrame.executeJavaScript(script) ?? null,
    origens,
    explicar: (type, title, message) => void dialog.showMessageBox({ type, title, message }),
    notificar: (title, body) => notificar({ title, body, silent: true }),
  });

  const prova = () => conta.sessao()?.access_token ?? '';

  atenderNaHora(
    PONTE,
    'chegar',
    dono,
    (): Chegada => ({ saiu: conta.painelDeveEsquecer(), sessao: conta.concessao(origens) }),
  );

  atenderPonte<ContratoDaVitrine>(
    PONTE,
    dono,
    {
      perguntarAAjuda: (corpo) => perguntarAAjuda(conta, corpo, lerChaveDaGemini),
      async abrirNoNavegador() {
        await shell.openExternal(enderecoDoPainel(enderecos));
        return { ok: true };
      },
      sair() {
        conta.sair();
        return { ok: true };
      },
      dadosDaConta: () => conta.dadosDaLoja(),
      lojaEscolhida(loja) {
        try {
          return abas.lojaEscolhida(loja);
        } catch {
          return false;
        }
      },
      async imprimirNativo(texto) {
        try {
          return await impressao.imprimir(aberta(pagina()), textoDe(texto));
        } catch (erro) {
          return { sucesso: false, motivo: mensagemDe(erro), caminho: 'html' };
        }
      },
      listarImpressoras: () => impressao.listarImpressoras(aberta(pagina())),
      abrirWhatsapp: (telefone, mensagem) => opcoes.abrirWhatsapp(textoDe(telefone), textoDe(mensagem)),
      emitirNota: (pedido) => caixa.pedirNotaAoPdv(pedido ?? {}),
      estadoDaNota: () => caixa.estadoDaNotaNoPdv(),
      mandarTokenAoCaixa: (token) => caixa.mandarOTokenDoMercadoPago(textoDe(token), { prova: prova() }),
      caixaTemToken: () => caixa.perguntarSeOCaixaTemToken({ prova: prova() }),
      diagnosticoDoCaixa: () => caixa.pedirODiagnostico(),
    },
    {
      avisarPedidoNovo: opcoes.aoChegarPedido,
      trazerAFrente: opcoes.aoTocarNoAviso,
      avisoNestePcMudou(toca) {
        lembrar(toca !== false);
        opcoes.aoMudarQuemToca();
      },
    },
  );

  const ponteDoWhatsapp = atenderPonte<ContratoDoWhatsapp>(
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
      telefoneDaAgenda: (telefone) => ({ telefone: opcoes.telefoneDaAgenda(textoDe(telefone)) }),
      abrirNaAba(telefone) {
        // The tab's page must exist before it can be told which conversation to open.
        abas.trocar('whatsapp');
        abas.avisarAAba('whatsapp', canal('whatsappDesktop', 'pedirConversa'), {
          telefone: textoDe(telefone),
        });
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

  return {
    ...quemToca,
    acompanhar(painel) {
      const ligar = () => {
        painel.mainFrame.executeJavaScript(paraAPagina(ligarGanchos), true).catch((erro) => {
          console.error('[painel] não consegui ligar a impressão nativa:', erro);
        });
      };
      // An order may arrive while the last pictures of the page are still on their way.
      painel.on('dom-ready', ligar);
      painel.on('did-finish-load', ligar);
    },
  };
}

/**
 * The panel records clips of its own drawing with the sound that this program plays; the picture of the screen
 * comes along and is thrown away there. Nobody is asked, so nobody else is granted it.
 */
export function atenderCapturaDeTela(enderecos: Enderecos): void {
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
