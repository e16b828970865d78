import type { BaseWindow, WebContents, WebContentsView } from 'electron';
import { mesmaOrigem } from '../../base/enderecos.ts';
import {
  abrirNoNavegador,
  aoMudarDeTamanho,
  FUNDO,
  paginaLocal,
  preferencias,
} from '../../base/janelas.electron.ts';
import { atenderPonte } from '../../base/ponte/programa.electron.ts';
import { type ContratoDaBarra, PONTE as PONTE_DA_BARRA } from '../../paginas/abas/contrato.ts';
import { type ContratoDoInicio, PONTE as PONTE_DO_INICIO } from '../../paginas/inicio/contrato.ts';
import { ABAS, ATALHO_DA_AJUDA, ehAba, type IdDaAba, medidas } from './abas.ts';
import { julgar, type TelaDaConta, type Veredito } from './guarda.ts';
import { criarAbaDaLoja } from './loja.ts';
import { podePermitir, type QuemPede } from './permissoes.ts';
import * as roteiros from './roteiros.ts';
import { criarVista } from './vista.electron.ts';

interface OpcoesDasAbas {
  /** The frame window, which has no page of its own. */
  janela: BaseWindow;
  enderecos: {
    /** Only in a test run: the site's start page in place of the program's own. */
    inicio?: string | undefined;
    vitrine: string;
    encarte: string;
    pdv: string;
    /** Origin of the public store site. */
    loja: string;
  };
  primeira: IdDaAba;
  conta: {
    estado(): { logado: boolean; email?: string; store_id?: string; loja_chave?: string };
    relerAChaveDaLoja(): Promise<unknown>;
  };
  abrirConta(tela: TelaDaConta): void;
  /** The shopkeeper does not want to wait for the next start. */
  atualizarAgora?(): void;
  /** At the end of every switch, the first one included. */
  aoTrocar(id: IdDaAba): void;
  /** Once, when the bar is drawn and the window may be shown. */
  aoPronto(): void;
}

export type Abas = ReturnType<typeof criar>;

/**
 * Fills the frame window: the tab bar above, one view for each tab below it. A view is made when its tab is first
 * shown and from then on only hidden; the Vitrine's is made now, because a panel that is not loaded does not ring.
 */
export function criar(opcoes: OpcoesDasAbas) {
  const { janela, enderecos, conta } = opcoes;
  const vistas = new Map<IdDaAba, WebContentsView>();
  const avisos = new Map<IdDaAba, number>();
  const atualizacao = { versaoNova: '', falhaDaAtualizacao: '', andamentoDaAtualizacao: '' };
  let ativa: IdDaAba | null = null;

  const barra = criarVista({
    preferencias: preferencias({ ponte: 'abas' }),
    carregar: carregarBarra,
    podeNavegar: () => false,
    fazFalta: () => true,
  });
  barra.setBackgroundColor(FUNDO);
  const ponteDaBarra = atenderPonte<ContratoDaBarra>(
    PONTE_DA_BARRA,
    { pagina: () => barra.webContents },
    {},
    {
      trocar,
      abrirConta: () => opcoes.abrirConta(''),
      pronto: atualizarBarra,
      atualizarAgora: () => opcoes.atualizarAgora?.(),
    },
  );
  atenderPonte<ContratoDoInicio>(
    PONTE_DO_INICIO,
    { pagina: () => pagina('inicio') },
    {},
    { abrirAba: trocar },
  );

  const loja = criarAbaDaLoja({
    site: enderecos.loja,
    conta,
    onde: () => pagina('loja')?.getURL() ?? null,
    ir: () => carregar('loja'),
  });

  function carregarBarra(): void {
    barra.webContents.loadFile(paginaLocal('abas')).catch(() => {});
  }

  function anunciar(novidade: Partial<typeof atualizacao>): void {
    Object.assign(atualizacao, novidade);
    atualizarBarra();
  }

  function atualizarBarra(): void {
    const { logado, email = '' } = conta.estado();
    ponteDaBarra.emitir('mudou', {
      ativa,
      avisos: Object.fromEntries(avisos),
      conta: { logado, email },
      ...atualizacao,
    });
  }

  function pagina(id: IdDaAba | null): WebContents | null {
    const contents = id && vistas.get(id)?.webContents;
    return contents && !contents.isDestroyed() ? contents : null;
  }

  /** Null for a tab that shows one of the program's own pages. */
  function enderecoDaAba(id: IdDaAba): string | null {
    if (id === 'whatsapp' || id === 'config') return null;
    if (id === 'loja') return loja.enderecoDaLojaAgora();
    return enderecos[id] || null;
  }

  function carregar(id: IdDaAba): void {
    const endereco = enderecoDaAba(id);
    const carga =
      endereco === null
        ? pagina(id)?.loadFile(paginaLocal(ABAS[id].arquivo ?? id), { query: { aba: id } })
        : pagina(id)?.loadURL(endereco);
    // A page that did not load is replaced by the tab's error page.
    carga?.catch(() => {});
  }

  function garantirVista(id: IdDaAba): void {
    if (vistas.has(id)) return;
    const endereco = enderecoDaAba(id);
    const { ponte, descansa } = ABAS[id];
    const vista = criarVista({
      preferencias: preferencias({
        // In a test run a page of the web stands in the place of the start page, and gets nothing of it.
        ponte: id === 'inicio' && endereco ? undefined : ponte,
        semprePronta: !descansa,
      }),
      carregar: () => carregar(id),
      podeNavegar: (agora, alvo) => cumprir(id, alvo, julgar({ aba: id, agora, alvo, endereco })),
      paginaDeErro: id === 'pdv' ? 'sem-pdv' : 'sem-conexao',
      fazFalta: () => id === 'vitrine' || id === ativa,
    });
    if (endereco === null) vista.setBackgroundColor(FUNDO);
    vista.setVisible(false);
    // Below all others, so that a tab opened behind the account's screen stays behind it.
    janela.contentView.addChildView(vista, 0);
    vistas.set(id, vista);
    ajustar();
    carregar(id);
  }

  /** Carries out what a page asked for by navigating; true when the navigation itself may happen. */
  function cumprir(id: IdDaAba, alvo: string, veredito: Veredito): boolean {
    if (veredito.tipo === 'fora') abrirNoNavegador(alvo);
    // Not before Electron is done with the navigation that asked for it.
    if (veredito.tipo === 'recarregar') setImmediate(carregar, id);
    if (veredito.tipo === 'irParaVitrine') trocar('vitrine');
    if (veredito.tipo === 'abrirConta') opcoes.abrirConta(veredito.tela);
    return veredito.tipo === 'seguir';
  }

  function ajustar(): void {
    if (janela.isDestroyed()) return;
    const [largura = 0, altura = 0] = janela.getContentSize();
    const lugares = medidas(largura, altura);
    barra.setBounds(lugares.barra);
    for (const vista of vistas.values()) vista.setBounds(lugares.conteudo);
  }

  function trocar(destino: string): void {
    if (destino === ATALHO_DA_AJUDA) {
      trocar('vitrine');
      rodar('vitrine', roteiros.fragmento(ATALHO_DA_AJUDA));
      return;
    }
    if (!ehAba(destino)) return;
    garantirVista(destino);
    ativa = destino;
    for (const [outra, vista] of vistas) vista.setVisible(outra === destino);
    ajustar();
    avisos.delete(destino);
    atualizarBarra();
    if (pagina(destino)?.isCrashed()) carregar(destino);
    pagina(destino)?.focus();
    if (destino === 'loja') loja.acertar();
    if (destino === 'pdv') tentarOPdv();
    opcoes.aoTrocar(destino);
  }

  /** The till may have been opened since the tab last looked. A till that is shown is left alone: it may be selling. */
  function tentarOPdv(): void {
    if (pagina('pdv')?.getURL().startsWith('file:')) carregar('pdv');
  }

  function rodar(id: IdDaAba, codigo: string): void {
    // The work was done elsewhere already: a page that changed meanwhile has nobody to tell.
    pagina(id)
      ?.executeJavaScript(codigo, true)
      .catch(() => {});
  }

  const alheia = (id: IdDaAba): roteiros.PaginaAlheia => ({
    endereco: () => pagina(id)?.getURL() ?? null,
    executar: async (codigo) => pagina(id)?.executeJavaScript(codigo, true),
  });

  function abaDaPagina(quem: WebContents): QuemPede {
    if (quem.id === barra.webContents.id) return 'barra';
    return [...vistas.keys()].find((id) => pagina(id)?.id === quem.id) ?? null;
  }

  janela.contentView.addChildView(barra);
  barra.webContents.once('did-finish-load', opcoes.aoPronto);
  carregarBarra();
  garantirVista('vitrine');
  // Only requests are decided: a rule for checks would also switch off copying and opening links.
  barra.webContents.session.setPermissionRequestHandler((quem, permissao, responder, detalhes) => {
    const tipos = 'mediaTypes' in detalhes ? detalhes.mediaTypes : undefined;
    responder(podePermitir({ aba: abaDaPagina(quem), permissao, tipos }));
  });
  aoMudarDeTamanho(janela, ajustar);
  trocar(opcoes.primeira);

  return {
    /** Shows a tab; "ajuda" opens the panel's help. An id that is none of these changes nothing. */
    trocar,
    /** One more dot on a tab that is not in front. */
    avisar(id: string): void {
      if (!ehAba(id) || id === ativa) return;
      avisos.set(id, (avisos.get(id) ?? 0) + 1);
      atualizarBarra();
    },
    /** Tells a tab's page; false while there is none to tell. */
    avisarAAba(id: string, nome: string, dados: unknown): boolean {
      const contents = ehAba(id) ? pagina(id) : null;
      contents?.send(nome, dados);
      return contents !== null;
    },
    atualizarBarra,
    /** The program's own pages drew the data of the account that was there before. Answers which were open. */
    recarregarAsNossasPaginas(): IdDaAba[] {
      const abertas = [...vistas.keys()].filter((id) => ABAS[id].arquivo && pagina(id));
      for (const id of abertas) pagina(id)?.reload();
      return abertas;
    },

    avisarVersaoNova(versao: string): void {
      if (versao) anunciar({ versaoNova: versao });
    },
    avisarFalhaDaAtualizacao: (texto: string) => anunciar({ falhaDaAtualizacao: texto }),
    avisarAndamentoDaAtualizacao: (texto: string) => anunciar({ andamentoDaAtualizacao: texto }),

    ativa: () => ativa,
    daFrente: () => pagina(ativa),
    /** The page of the tab that holds the wide bridge: the Vitrine. */
    daPonte: () => pagina('vitrine'),

    recadoNoPdv: (texto: string, tipo: roteiros.TipoDeRecado = 'success') =>
      rodar('pdv', roteiros.recadoNoCaixa(texto, tipo)),
    recadoNaVitrine: (texto: string, tipo: roteiros.TipoDeRecado = 'success') =>
      rodar('vitrine', roteiros.recadoNoPainel(texto, tipo)),
    marcarCardapioNoPdv: (ligado: boolean | null) => rodar('pdv', roteiros.marcaDoCardapio(ligado)),
    /** Opens a screen of the panel, and a card of it when one is named. */
    abrirNaVitrine(tela: string, cartao = ''): void {
      trocar('vitrine');
      rodar('vitrine', roteiros.fragmento(`ir:${tela}${cartao && `:${encodeURIComponent(cartao)}`}`));
    },
    noCaixa(codigo: string): Promise<unknown> {
      garantirVista('pdv');
      return roteiros.rodarQuandoPronta(alheia('pdv'), roteiros.CAIXA_PRONTO, codigo);
    },
    naVitrine: (codigo: string) =>
      roteiros.rodarQuandoPronta(alheia('vitrine'), roteiros.VITRINE_PRONTA, codigo),

    lojaEscolhida: loja.lojaEscolhida,
    renovarSessaoDoPdv: tentarOPdv,
    recarregarOPdv: () => carregar('pdv'),
    /** The joint sign-out visits the till from its own tab, where its cookie lives; the tab goes nowhere else. */
    navegarOPdvPara(endereco: string): boolean {
      const contents = mesmaOrigem(endereco, enderecos.pdv) ? pagina('pdv') : null;
      contents?.loadURL(endereco).catch(() => {});
      return contents !== null;
    },
  };
}
