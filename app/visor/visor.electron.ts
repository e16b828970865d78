/*
 * Joins the customer's display to Electron and to the rest of the program. One display object
 * holds the scene and feeds two outlets: a window on a second monitor and a small server for
 * televisions. The settings page steers both through a bridge, and changes to the monitors make
 * the window's side apply its setting again. The display is created first, because the flyer and
 * the server are built from its methods.
 */
import { BrowserWindow, screen } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { FUNDO, paginaLocal, preferencias, prenderPagina } from '../base/janelas.electron.ts';
import { atenderPonte } from '../base/ponte/programa.electron.ts';
import { renascer } from '../base/renascer.ts';
import { mensagemDe } from '../base/resposta.ts';
import {
  type ContratoDoCartaoDoVisor,
  PONTE as PONTE_DO_CARTAO,
} from '../paginas/configuracoes/contratoDoVisor.ts';
import { type ContratoDoVisor, PONTE } from '../paginas/visor/contrato.ts';
import { tipoDaCena } from './cenas.ts';
import { criarEncarteGuardado } from './encarte.ts';
import type { Tela } from './telas.ts';
import { criarVisorNaRede } from './visorNaRede.ts';
import { criarVisor, type JanelaDoVisor } from './visorNaTela.ts';

type OpcoesDoVisor = Parameters<typeof criarVisor>[0];

interface Opcoes {
  caixa: OpcoesDoVisor['caixa'];
  /** The settings page, on which the shopkeeper sets it up. */
  configuracoes: Parameters<typeof atenderPonte>[1];
}

/** What the shop's customer sees: on a second monitor, and in the browser of a television. */
export function ligarOVisorDoCliente(casa: Casa, { caixa, configuracoes }: Opcoes) {
  const { lerConfig, gravarConfig } = casa.config;
  const visor = criarVisor({
    telas,
    abrirJanela,
    caixa,
    // Both outlets keep their setting in the same config under separate keys, and it is read
    // afresh at each call.
    lerEscolha: () => lerConfig().visorNaTela,
    gravarEscolha: (visorNaTela) => gravarConfig({ visorNaTela }),
  });
  const encarte = criarEncarteGuardado(casa.dirDados, visor.usarEncarte);
  encarte.retomar();
  casa.aoSair(visor.parar);
  visor.aplicar();

  const naRede = criarVisorNaRede({
    lerRede: () => lerConfig().visorNaRede,
    gravarRede: (visorNaRede) => gravarConfig({ visorNaRede }),
    cenaParaARede: visor.cenaParaARede,
    arquivoDoEncarte: visor.arquivoDoEncarte,
    caminhoDaPagina: paginaLocal('visor'),
    aoLigarOuDesligar: visor.usarARede,
  });
  // The port opens in the background; a failure is logged and does not hold up the rest of the
  // start.
  naRede.aplicar().catch((erro) => console.error(`visor da rede: ${mensagemDe(erro)}`));

  const cartao = atenderPonte<ContratoDoCartaoDoVisor>(
    PONTE_DO_CARTAO,
    configuracoes,
    {
      visorEstado: visor.estado,
      // `exibir` is spread first, so a key in it named like one of the other three cannot override
      // them.
      visorEscolher: (ligado, tela, posicao, exibir) => visor.escolher({ ...exibir, ligado, tela, posicao }),
      visorTestar: visor.testar,
      visorRedeEstado: naRede.estado,
      // The value comes over the bridge from a page, so just a real `true` switches the server on.
      visorRedeLigar: (ligado) => naRede.ligar(ligado === true),
      visorRedeNovoLink: naRede.novoLink,
    },
    {},
  );
  const monitores: NodeJS.EventEmitter = screen;
  for (const mudanca of ['display-added', 'display-removed', 'display-metrics-changed']) {
    // The window's side is applied again before the settings page hears of the change, so the page
    // asks when that is done.
    monitores.on(mudanca, () => {
      casa.parte('visor do cliente', null, visor.aplicar);
      cartao.emitir('mudaramAsTelas', null);
    });
  }
  return { estado: visor.estado, passarEncarte: encarte.passar, tirarEncarte: encarte.tirar };
}

function telas(): Tela[] {
  const principal = screen.getPrimaryDisplay().id;
  // Electron's ids are numbers while the stored choice is text; the main screen is found by
  // comparing the numbers.
  return screen.getAllDisplays().map(({ id, bounds, size, internal }) => ({
    id: String(id),
    bounds,
    size,
    internal,
    principal: id === principal,
  }));
}

/** The customer's window never has the keyboard: what the barcode reader types belongs to the till. */
function abrirJanela(
  tela: Tela | null,
  { aoCarregar, aoFechar }: Parameters<OpcoesDoVisor['abrirJanela']>[1],
): JanelaDoVisor {
  // Without a second screen the display opens as an ordinary 900×560 window at the corner of the
  // main one.
  const { x, y } = screen.getPrimaryDisplay().bounds;
  const janela = new BrowserWindow({
    ...(tela
      ? { ...tela.bounds, fullscreen: true, frame: false, skipTaskbar: true, focusable: false }
      : { x, y, width: 900, height: 560 }),
    title: 'Visor do cliente',
    show: false,
    autoHideMenuBar: true,
    backgroundColor: FUNDO,
    webPreferences: preferencias({ ponte: 'visor', semprePronta: true }),
  });
  const pagina = janela.webContents;
  const ponte = atenderPonte<ContratoDoVisor>(PONTE, { pagina: () => pagina }, {}, {});
  const carregar = () => {
    // A reload can be asked for after the window is gone, and Electron throws when a destroyed
    // window is used.
    if (!janela.isDestroyed()) janela.loadFile(paginaLocal('visor')).catch(() => {});
  };
  prenderPagina(janela);
  pagina.on('did-finish-load', aoCarregar);
  pagina.on('render-process-gone', renascer(carregar));
  janela.on('closed', aoFechar);
  carregar();
  // Shown without being activated, so the window that has the focus keeps it.
  janela.showInactive();
  return {
    desenhar(cena) {
      // Windows' own taskbar may lie over a window that never had the focus, and would cut the code.
      if (tela) janela.setAlwaysOnTop(tipoDaCena(cena) === 'pix');
      ponte.emitir('mudou', cena);
    },
    posicionar: (posicao) => ponte.emitir('mudouAPosicao', posicao),
    acompanhar: ({ bounds }) => janela.setBounds(bounds),
    // `destroy` skips the page's own unload and close handlers but still emits `closed`, so
    // `aoFechar` runs.
    fechar: () => janela.destroy(),
  };
}
