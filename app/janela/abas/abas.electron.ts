import { EventEmitter } from 'node:events';
import type { BaseWindow, Session, WebContents, WebContentsView } from 'electron';
import type { Casa } from '../../base/casa.electron.ts';
import { gravarDepois } from '../../base/gravacoes.ts';
import {
  abrirNoNavegador,
  aoMudarDeTamanho,
  paginaLocal,
  preferencias,
} from '../../base/janelas.electron.ts';
import type { PaginaAlheia } from '../../base/paginaAlheia.ts';
import { atenderPonte } from '../../base/ponte/programa.electron.ts';
import { renascer } from '../../base/renascer.ts';
import { type BarState, type ContratoDaBarra, PONTE } from '../../paginas/abas/contrato.ts';
import type { Aba } from './aba.ts';
import { ATALHO_DA_AJUDA, abaInicial, ehAba, type IdDaAba, medidas } from './abas.ts';
import { largarAlteracoes } from './alteracoes.ts';
import { ehLocal, emCasa, julgar, julgarDesvio, type Lar } from './guarda.ts';
import { podePermitir } from './permissoes.ts';
import { criarVista } from './vista.electron.ts';

interface Opcoes {
  /** The frame window, which has no page of its own. */
  janela: BaseWindow;
  conta: {
    estado(): BarState['conta'];
    /** The server has ended its session, or it stands again. */
    eventos: { on(evento: 'terminou' | 'voltou', fazer: () => void): unknown };
  };
}

interface Eventos {
  /** At the end of every switch, the first one included. */
  trocou: [id: IdDaAba];
  /** Somebody wants the account's screens: at the named one, or at their own first one. */
  abrirConta: [tela: string];
  /** Nobody is signed in any more. */
  saiuDaConta: [];
  /** The shopkeeper does not want to wait for the next start. */
  atualizarAgora: [];
  /** The place "Ajuda" of the bar, which lies inside another subject's page. */
  ajuda: [];
  /** The bar is drawn, and the window may be shown. */
  pronto: [];
}

export type Abas = ReturnType<typeof criarAbas>;

/** Most pages are there sooner, and a notice would only flicker. */
const MS_ATE_DIZER_QUE_ABRE = 400;

interface Posta extends Aba {
  vista?: WebContentsView;
  /** Its view has something to show. */
  temPagina?: boolean;
  avisos: number;
  aoNascer?: (pagina: WebContents) => void;
}

/**
 * Fills the frame window: the tab bar above, one view for each tab below it. A subject brings its tab; a view is made
 * when its tab is first shown and from then on only hidden.
 */
export function criarAbas(casa: Casa, { janela, conta }: Opcoes) {
  const postas = new Map<IdDaAba, Posta>();
  const eventos = new EventEmitter<Eventos>();
  const atualizacao = { versaoNova: '', falhaDaAtualizacao: '', andamentoDaAtualizacao: '' };
  const comRegra = new WeakSet<Session>();
  let ativa: IdDaAba | null = null;
  /** While the tab in front has nothing to show, the bar's page fills the window and says that it is opening. */
  let abrindo = false;
  let ateDizer: NodeJS.Timeout | undefined;
  // Not within the switch: a busy old disk takes its time.
  const lembrarDaAba = gravarDepois(400, () => {
    if (ativa) casa.config.gravarConfig({ ultimaAba: ativa, versaoVista: casa.registro.version });
  });

  const barra = criarVista({
    // The microphone listens from behind other windows too.
    preferencias: preferencias({ ponte: 'abas', semprePronta: true }),
    carregar: carregarBarra,
    podeNavegar: () => false,
    podeDesviar: () => false,
    fazFalta: () => true,
  });
  const ponte = atenderPonte<ContratoDaBarra>(
    PONTE,
    { pagina: () => barra.webContents },
    {},
    {
      trocar,
      abrirConta: () => eventos.emit('abrirConta', ''),
      pronto() {
        atualizarBarra();
        eventos.emit('pronto');
      },
      atualizarAgora: () => eventos.emit('atualizarAgora'),
    },
  );

  function carregarBarra(): void {
    barra.webContents.loadFile(paginaLocal('abas')).catch(() => {});
  }

  function anunciar(novidade: Partial<typeof atualizacao>): void {
    Object.assign(atualizacao, novidade);
    atualizarBarra();
  }

  function atualizarBarra(): void {
    const quem = conta.estado();
    ponte.emitir('mudou', {
      ativa,
      avisos: Object.fromEntries([...postas].map(([id, { avisos }]) => [id, avisos])),
      conta: quem.logado ? { logado: true, email: quem.email } : { logado: false, terminou: quem.terminou },
      abrindo,
      nuvraOs: disponivel('os'),
      ...atualizacao,
    });
  }

  function disponivel(id: IdDaAba): boolean {
    const aba = postas.get(id);
    return aba !== undefined && (aba.disponivel?.() ?? true);
  }

  function pagina(id: string | null): WebContents | null {
    const contents = id && ehAba(id) && postas.get(id)?.vista?.webContents;
    return contents && !contents.isDestroyed() ? contents : null;
  }

  const larDe = ({ endereco, origens, solta }: Aba): Lar => ({
    endereco: endereco?.() ?? null,
    origens,
    solta,
  });

  function carregar(id: IdDaAba): void {
    const aba = postas.get(id);
    if (aba?.carregar) return void aba.carregar();
    const carga = aba?.endereco
      ? pagina(id)?.loadURL(aba.endereco())
      : pagina(id)?.loadFile(paginaLocal(aba?.arquivo ?? id), { query: { aba: id } });
    // A page that did not load is replaced by the tab's error page.
    carga?.catch(() => {});
  }

  /** Whether the navigation may happen; what it meant is carried out. */
  function podeNavegar(id: IdDaAba, aba: Aba, agora: string, alvo: string): boolean {
    const lar = larDe(aba);
    const veredito = julgar(lar, agora, alvo);
    if (veredito.tipo !== 'ordem') return seguirOuSair(veredito.tipo, alvo);
    const tentar = veredito.ordem === 'acao-tentar-de-novo' && ehLocal(agora) ? () => carregar(id) : null;
    const fazer = aba.obedecer?.(veredito.ordem) ?? tentar;
    if (!fazer) return seguirOuSair(julgarDesvio(lar, alvo).tipo, alvo);
    // Not before Electron is done with the navigation that asked for it.
    setImmediate(fazer);
    return false;
  }

  function garantirVista(id: IdDaAba): void {
    const aba = postas.get(id);
    // A clock may still ask for a tab while the program ends.
    if (!aba || aba.vista || janela.isDestroyed()) return;
    const vista = criarVista({
      preferencias: preferencias({
        ponte: aba.ponte,
        particao: aba.particao,
        semprePronta: !aba.descansa,
      }),
      carregar: () => carregar(id),
      podeNavegar: (agora, alvo) => podeNavegar(id, aba, agora, alvo),
      podeDesviar: (alvo) => julgarDesvio(larDe(aba), alvo).tipo === 'seguir',
      paginaDeErro: aba.paginaDeErro ?? 'sem-conexao',
      indispensavel: aba.trabalhaSempre === true,
      fazFalta: () => aba.trabalhaSempre === true || id === ativa,
    });
    aba.vista = vista;
    const marcar = (temPagina: boolean) => {
      aba.temPagina = temPagina;
      conferirSeAbriu();
    };
    vista.webContents.on('dom-ready', () => marcar(true));
    vista.webContents.on('render-process-gone', () => marcar(false));
    vista.setVisible(id === ativa);
    vista.webContents.once('destroyed', () => {
      if (aba.vista !== vista || casa.saindo() || janela.isDestroyed()) return;
      janela.contentView.removeChildView(vista);
      delete aba.vista;
      marcar(false);
      if (aba.trabalhaSempre || id === ativa) refazer(id);
    });
    atenderPermissoes(vista.webContents.session);
    // Below all others, so that a tab opened behind the account's screen stays behind it.
    janela.contentView.addChildView(vista, 0);
    ajustar();
    aba.aoNascer?.(vista.webContents);
    carregar(id);
  }

  const refazerCom = new Map<IdDaAba, () => void>();
  /** A page that closed itself took its view along. */
  function refazer(id: IdDaAba): void {
    const voltar = refazerCom.get(id) ?? renascer(() => garantirVista(id));
    refazerCom.set(id, voltar);
    voltar();
  }

  function ajustar(): void {
    if (janela.isDestroyed()) return;
    const [largura = 0, altura = 0] = janela.getContentSize();
    const lugares = medidas(largura, altura);
    barra.setBounds(abrindo ? { x: 0, y: 0, width: largura, height: altura } : lugares.barra);
    for (const { vista } of postas.values()) vista?.setBounds(lugares.conteudo);
  }

  function conferirSeAbriu(): void {
    clearTimeout(ateDizer);
    if (ativa && postas.get(ativa)?.temPagina) dizerSeAbre(false);
    else ateDizer = setTimeout(dizerSeAbre, MS_ATE_DIZER_QUE_ABRE, true);
  }

  function dizerSeAbre(abre: boolean): void {
    if (abre === abrindo) return;
    abrindo = abre;
    ajustar();
    atualizarBarra();
  }

  function trocar(destino: string): void {
    if (destino === ATALHO_DA_AJUDA) eventos.emit('ajuda');
    if (!ehAba(destino)) return;
    const aba = postas.get(destino);
    if (!aba) return;
    ativa = destino;
    garantirVista(destino);
    for (const [id, { vista }] of postas) vista?.setVisible(id === destino);
    ajustar();
    aba.avisos = 0;
    atualizarBarra();
    conferirSeAbriu();
    if (pagina(destino)?.isCrashed()) carregar(destino);
    pagina(destino)?.focus();
    aba.aoMostrar?.();
    lembrarDaAba();
    eventos.emit('trocou', destino);
  }

  function recarregar(id: IdDaAba): void {
    const contents = pagina(id);
    if (contents) largarAlteracoes(contents, () => contents.reload());
  }

  function rodar(id: IdDaAba, codigo: string): void {
    // The work was done elsewhere already: a page that changed meanwhile has nobody to tell.
    pagina(id)
      ?.executeJavaScript(codigo, true)
      .catch(() => {});
  }

  /** Only requests are decided: a rule for checks would also switch off copying and opening links. */
  function atenderPermissoes(sessao: Session): void {
    if (comRegra.has(sessao)) return;
    comRegra.add(sessao);
    sessao.setPermissionRequestHandler((quem, permissao, responder, detalhes) => {
      const tipos = 'mediaTypes' in detalhes ? detalhes.mediaTypes : undefined;
      responder(podePermitir({ ...quemPede(quem, detalhes.requestingUrl), permissao, tipos }));
    });
  }

  function quemPede(
    quem: WebContents,
    onde: string,
  ): Pick<Parameters<typeof podePermitir>[0], 'grava' | 'emCasa'> {
    // Spoken commands.
    if (quem.id === barra.webContents.id) return { grava: ['audio'], emCasa: true };
    const aba = [...postas.values()].find(({ vista }) => vista?.webContents?.id === quem.id);
    return { grava: aba?.grava ?? [], emCasa: aba !== undefined && emCasa(larDe(aba), onde) };
  }

  conta.eventos.on('terminou', atualizarBarra);
  conta.eventos.on('voltou', atualizarBarra);
  janela.contentView.addChildView(barra);
  atenderPermissoes(barra.webContents.session);
  carregarBarra();
  aoMudarDeTamanho(janela, ajustar);
  // Windows gives the focus to the window and to no page in it, and a barcode would be read by nobody.
  janela.on('focus', () => pagina(ativa)?.focus());

  return {
    eventos,
    barra: () => barra.webContents,

    /** Puts a subject's tab in its place. Nothing is loaded until it is shown or asked for. */
    acrescentar(id: IdDaAba, aba: Aba) {
      const posta: Posta = { ...aba, avisos: 0 };
      postas.set(id, posta);
      const alheia: PaginaAlheia = {
        endereco: () => pagina(id)?.getURL() ?? null,
        executar: async (codigo) => pagina(id)?.executeJavaScript(codigo, true),
      };
      return {
        /** For each page that the tab gets, before its first load: a page that closed itself comes back as another. */
        aoNascer(preparar: (pagina: WebContents) => void): void {
          posta.aoNascer = preparar;
        },
        /** Null while there is none, and after it is gone. */
        pagina: () => pagina(id),
        /** Makes the view, when there is none, and loads it behind whatever is in front. */
        garantir: () => garantirVista(id),
        /** Loads what the tab was made for. */
        carregar: () => carregar(id),
        /** Loads its page anew, whatever was being typed there. */
        recarregar: () => recarregar(id),
        /** Runs a script of which nobody needs the result. */
        rodar: (codigo: string) => rodar(id, codigo),
        alheia,
      };
    },

    /** Shows a tab; an id that is none changes nothing. */
    trocar,
    /** Shows the first tab of this run. By now everybody listens. */
    abrir(): void {
      const { ultimaAba, versaoVista } = casa.config.lerConfig();
      const primeira = abaInicial({ ultimaAba, versaoVista, versaoAtual: casa.registro.version });
      // The program of the tab that was left open may have been removed meanwhile, or belong to another account.
      trocar(disponivel(primeira) ? primeira : 'inicio');
      // A subject that did not open brought no tab.
      if (!ativa) trocar('vitrine');
    },
    /** One more dot on a tab that is not in front. */
    avisar(id: string): void {
      const aba = ehAba(id) && id !== ativa && postas.get(id);
      if (!aba) return;
      aba.avisos++;
      atualizarBarra();
    },
    /** So many dots, also on the tab in front: something may lie over it. */
    contarAvisos(id: IdDaAba, quantos: number): void {
      const aba = postas.get(id);
      if (!aba || aba.avisos === quantos) return;
      aba.avisos = quantos;
      atualizarBarra();
    },
    /** Every page drew the data of the account that was there before. */
    mudouAConta(): void {
      if (!conta.estado().logado) eventos.emit('saiuDaConta');
      atualizarBarra();
      for (const [id, { aoMudarConta }] of postas) {
        if (aoMudarConta) aoMudarConta();
        else recarregar(id);
      }
    },
    atualizarBarra,

    avisarVersaoNova(versao: string): void {
      if (versao) anunciar({ versaoNova: versao });
    },
    avisarFalhaDaAtualizacao: (texto: string) => anunciar({ falhaDaAtualizacao: texto }),
    avisarAndamentoDaAtualizacao: (texto: string) => anunciar({ andamentoDaAtualizacao: texto }),

    ativa: () => ativa,
    daFrente: () => pagina(ativa),
    /** The tab in front, anew: also when what it shows is the page that took its place. */
    recarregar(): void {
      const contents = pagina(ativa);
      if (!contents || !ativa) return;
      if (postas.get(ativa)?.endereco && ehLocal(contents.getURL())) carregar(ativa);
      else largarAlteracoes(contents, () => contents.reloadIgnoringCache());
    },
  };
}

function seguirOuSair(tipo: 'seguir' | 'fora' | 'ordem', alvo: string): boolean {
  if (tipo === 'fora') abrirNoNavegador(alvo);
  return tipo === 'seguir';
}
