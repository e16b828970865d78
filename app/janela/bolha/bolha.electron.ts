import { BrowserWindow, screen } from 'electron';
import type { Configuracao } from '../../base/configuracao.ts';
import { NOME_DO_PROGRAMA } from '../../base/fabricante.ts';
import { gravarDepois } from '../../base/gravacoes.ts';
import { paginaLocal, preferencias } from '../../base/janelas.electron.ts';
import { atenderPonte } from '../../base/ponte/programa.electron.ts';
import { type ContratoDaBolha, PONTE } from '../../paginas/bolha/contrato.ts';
import type { Area } from '../area.ts';
import { renascer } from '../renascer.ts';
import { LADO, type Ponto, passo, posicaoInicial } from './lugar.ts';
import { ABA_DO_RAZIDI, type Olhar, razidiSendoOlhado } from './olhar.ts';

interface Opcoes {
  config: Configuracao;
  /** The frame window and its tab in front, as they are now. */
  olhar(): Olhar;
  mostrarJanela(): void;
  abas: {
    /** Brings a tab before whatever covers it. */
    trocar(id: string): void;
    /** One more dot on a tab that is not in front. */
    avisar(id: string): void;
  };
}

interface Bolha {
  /** On: the bubble floats over everything. Off: its window no longer exists. */
  ligar(ligada: boolean): void;
  chegouPedido(): void;
  /** Somebody who was called by an order wants to see it. */
  abrirPedidos(): void;
  /** For every moment at which the shopkeeper may have come to the orders. */
  zerarSeOlhando(): void;
}

/** Counts the orders that wait to be seen and floats over every window while the program is in the tray. */
export function criarBolha({ config, olhar, mostrarJanela, abas }: Opcoes): Bolha {
  let janela: BrowserWindow | undefined;
  let posicao = config.lerConfig().bolhaPosicao;
  let pendentes = 0;

  const ponte = atenderPonte<ContratoDaBolha>(
    PONTE,
    { pagina: () => janela?.webContents },
    {},
    {
      abrir: abrirPedidos,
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
  }

  function abrirPedidos(): void {
    mostrarJanela();
    // Windows may report the focus a moment later, and the bubble would stay lit until then.
    contar(0);
    abas.trocar(ABA_DO_RAZIDI);
  }

  function abrirJanela(): BrowserWindow {
    const nova = novaJanela(posicao);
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
    nova.showInactive();
    return nova;
  }

  // A screen that is unplugged or made smaller takes the bubble with it; back again, it has its old place.
  const telas: NodeJS.EventEmitter = screen;
  for (const mudanca of ['display-added', 'display-removed', 'display-metrics-changed'])
    telas.on(mudanca, () => janela?.setBounds(lugarNaTela(posicao)));

  return {
    ligar(ligada) {
      if (ligada) {
        janela ??= abrirJanela();
      } else {
        // Never only hidden: a hidden window can come back when Windows changes desktops.
        janela?.destroy();
        janela = undefined;
      }
    },
    chegouPedido() {
      if (razidiSendoOlhado(olhar())) return;
      contar(pendentes + 1);
      // When the program's own window covers the bubble, the dot is what shows the order.
      abas.avisar(ABA_DO_RAZIDI);
    },
    abrirPedidos,
    zerarSeOlhando() {
      if (razidiSendoOlhado(olhar())) contar(0);
    },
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
