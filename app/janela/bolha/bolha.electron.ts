import { BrowserWindow, screen } from 'electron';
import type { Casa } from '../../base/casa.electron.ts';
import { NOME_DO_PROGRAMA } from '../../base/fabricante.ts';
import { gravarDepois } from '../../base/gravacoes.ts';
import { aoMudarDeTamanho, paginaLocal, preferencias, prenderPagina } from '../../base/janelas.electron.ts';
import { atenderPonte } from '../../base/ponte/programa.electron.ts';
import { renascer } from '../../base/renascer.ts';
import { type ContratoDaBolha, PONTE } from '../../paginas/bolha/contrato.ts';
import type { Abas } from '../abas/abas.electron.ts';
import { type Area, seCruzam } from '../area.ts';
import type { Quadro } from '../quadro.electron.ts';
import { LADO, type Ponto, passo, posicaoInicial } from './lugar.ts';
import { ABA_DO_RAZIDI, razidiSendoOlhado } from './olhar.ts';

interface Opcoes {
  quadro: Quadro;
  abas: Abas;
  /** The account's screens, which lie over the orders while they are open. */
  telas: {
    abertas(): boolean;
    fecharTelaDeConta(): void;
    eventos: { on(evento: 'fechou', fazer: () => void): unknown };
  };
}

export interface Bolha {
  /** On: the bubble floats over everything. Off: its window no longer exists. */
  ligar(ligada: boolean): void;
  avisarPedidoNovo(): void;
  /** Somebody who was called by an order wants to see it. */
  trazerAFrente(): void;
}

/** Counts the orders that wait to be seen and floats over every window but the program's own while that is in use. */
export function criarBolha({ config, saindo, aoSair }: Casa, { quadro, abas, telas }: Opcoes): Bolha {
  let janela: BrowserWindow | undefined;
  let posicao = config.lerConfig().bolhaPosicao;
  let pendentes = 0;

  const ponte = atenderPonte<ContratoDaBolha>(
    PONTE,
    { pagina: () => janela?.webContents },
    {},
    {
      abrir: trazerAFrente,
      mover(dx, dy) {
        if (!janela || !Number.isFinite(dx) || !Number.isFinite(dy)) return;
        const lugar = passo(janela.getBounds(), dx, dy);
        janela.setBounds(lugar);
        posicao = { x: lugar.x, y: lugar.y };
        guardarPosicao();
      },
    },
  );

  // Electron tells the end of a move only when a person drags the window itself; here the program moves it.
  const guardarPosicao = gravarDepois(400, () => {
    if (posicao) config.gravarConfig({ bolhaPosicao: posicao });
  });

  const mostrarNaPagina = () => ponte.emitir('mudou', { pendentes });

  function contar(quantos: number): void {
    if (quantos === pendentes) return;
    pendentes = quantos;
    mostrarNaPagina();
    abas.contarAvisos(ABA_DO_RAZIDI, quantos);
  }

  function trazerAFrente(): void {
    quadro.mostrar();
    // Windows may report the focus a moment later, and the bubble would stay lit until then.
    contar(0);
    telas.fecharTelaDeConta();
    abas.trocar(ABA_DO_RAZIDI);
  }

  function abrirJanela(): BrowserWindow {
    const nova = novaJanela(posicao);
    prenderPagina(nova);
    // Alt+F4 right after a click on it: only the tray takes the bubble away.
    nova.on('close', (evento) => evento.preventDefault());
    const carregar = () => {
      if (!nova.isDestroyed()) nova.loadFile(paginaLocal('bolha')).catch(() => {});
    };
    nova.on('closed', () => {
      if (janela === nova) janela = undefined;
    });
    nova.webContents.on('did-finish-load', mostrarNaPagina);
    // Its window is transparent: without a page there is nothing to see, and orders would wait unseen.
    nova.webContents.on('render-process-gone', renascer(carregar));
    carregar();
    return nova;
  }

  /**
   * Over the window in which somebody works it would lie on a button, and a click meant for that one would open the
   * orders. There the dot on their tab calls.
   */
  function cederOLugar(): void {
    if (!janela || quadro.janela.isDestroyed()) return;
    const noCaminho = quadro.janela.isFocused() && seCruzam(janela.getBounds(), quadro.janela.getBounds());
    if (noCaminho) janela.hide();
    else if (!janela.isVisible()) janela.showInactive();
  }
  quadro.janela.on('focus', cederOLugar);
  quadro.janela.on('blur', cederOLugar);
  quadro.janela.on('move', cederOLugar);
  aoMudarDeTamanho(quadro.janela, cederOLugar);

  // A screen that is unplugged or made smaller takes the bubble with it; back again, it has its old place.
  const monitores: NodeJS.EventEmitter = screen;
  for (const mudanca of ['display-added', 'display-removed', 'display-metrics-changed'])
    monitores.on(mudanca, () => {
      janela?.setBounds(lugarNaTela(posicao));
      cederOLugar();
    });

  const olhando = () =>
    razidiSendoOlhado({
      visivel: quadro.janela.isVisible(),
      minimizada: quadro.janela.isMinimized(),
      focada: quadro.janela.isFocused(),
      aba: telas.abertas() ? null : abas.ativa(),
    });
  // Every moment at which the shopkeeper may have come to the orders.
  const zerarSeOlhando = () => {
    if (olhando()) contar(0);
  };
  quadro.eventos.on('olhada', zerarSeOlhando);
  abas.eventos.on('trocou', zerarSeOlhando);
  telas.eventos.on('fechou', zerarSeOlhando);
  // The next shop must not look for the orders of the one before.
  abas.eventos.on('saiuDaConta', () => contar(0));

  function ligar(ligada: boolean): void {
    if (ligada) {
      // It lets nobody close it: one that opened now would keep the program from ending.
      if (!saindo()) janela ??= abrirJanela();
      cederOLugar();
    } else {
      // Never only hidden: a hidden window can come back when Windows changes desktops.
      janela?.destroy();
      janela = undefined;
    }
  }
  aoSair(() => ligar(false));
  // Each page that opens slows the others down, and the tab bar is waited for.
  abas.eventos.once('pronto', () => ligar(config.lerConfig().bolhaLigada !== false));

  return {
    ligar,
    avisarPedidoNovo() {
      if (!olhando()) contar(pendentes + 1);
    },
    trazerAFrente,
  };
}

function lugarNaTela(guardada: Partial<Ponto> | undefined): Area {
  const lugar = posicaoInicial(guardada, {
    areas: screen.getAllDisplays().map((tela) => tela.workArea),
    principal: screen.getPrimaryDisplay().workArea,
  });
  return { ...lugar, width: LADO, height: LADO };
}

function novaJanela(guardada: Partial<Ponto> | undefined): BrowserWindow {
  const janela = new BrowserWindow({
    ...lugarNaTela(guardada),
    title: NOME_DO_PROGRAMA,
    show: false,
    frame: false,
    transparent: true,
    hasShadow: false,
    resizable: false,
    minimizable: false,
    maximizable: false,
    fullscreenable: false,
    skipTaskbar: true,
    // Out of the window switcher too.
    type: 'toolbar',
    webPreferences: preferencias({ ponte: 'bolha' }),
  });
  janela.setAlwaysOnTop(true, 'screen-saver');
  janela.setVisibleOnAllWorkspaces(true, { visibleOnFullScreen: true });
  return janela;
}
