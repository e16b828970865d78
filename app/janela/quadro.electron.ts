import { EventEmitter } from 'node:events';
import { BaseWindow, screen } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { NOME_DO_PROGRAMA } from '../base/fabricante.ts';
import { gravarDepois } from '../base/gravacoes.ts';
import { FUNDO, notificar } from '../base/janelas.electron.ts';
import { seCruzam } from './area.ts';

export type Quadro = ReturnType<typeof criarQuadro>;

const CONTINUA_ABERTO = {
  title: 'O painel continua aberto',
  body: 'Ele fica na barra de tarefas, ao lado do relógio, recebendo pedidos. Para sair de vez, clique com o botão direito no ícone.',
};

/** The frame: a window without a page of its own, which the tab shell fills. It is created hidden. */
export function criarQuadro({ config, icone, saindo, sairAgora }: Casa) {
  const eventos = new EventEmitter<{
    /** The window came to the person, by focus or from the tray. */
    olhada: [];
  }>();
  const { largura, altura } = config.lerConfig();
  // Many counters have a screen of 1366 by 768, and a window's lower edge would lie under the taskbar.
  const cabe = screen.getPrimaryDisplay().workAreaSize;
  const janela = new BaseWindow({
    width: Math.min(largura || 1280, cabe.width),
    height: Math.min(altura || 860, cabe.height),
    minWidth: 380,
    minHeight: 560,
    title: NOME_DO_PROGRAMA,
    icon: icone,
    backgroundColor: FUNDO,
    show: false,
  });
  // Electron's own menu works though nobody sees it: Ctrl+R would load the till anew in the middle of a sale.
  janela.removeMenu();

  const guardarTamanho = gravarDepois(400, () => {
    if (janela.isDestroyed() || !janela.isNormal()) return;
    const [width, height] = janela.getSize();
    if (width && height) config.gravarConfig({ largura: width, altura: height });
  });
  janela.on('resize', guardarTamanho);
  janela.on('focus', () => eventos.emit('olhada'));

  let jaAvisou = false;
  janela.on('close', (evento) => {
    if (saindo()) return;
    // A closed panel is a panel that does not ring.
    evento.preventDefault();
    janela.hide();
    if (!jaAvisou) notificar(CONTINUA_ABERTO);
    jaAvisou = true;
  });

  // Windows shuts down without asking the program to quit.
  janela.on('session-end', sairAgora);

  return {
    janela,
    eventos,
    /** Brings the window to the person from wherever it is. */
    mostrar() {
      if (janela.isDestroyed()) return;
      if (janela.isMinimized()) janela.restore();
      // Windows moves what it shows off a monitor that was unplugged, and leaves a hidden window there.
      const lugar = janela.getBounds();
      if (!seCruzam(lugar, screen.getDisplayMatching(lugar).workArea)) janela.center();
      if (!janela.isVisible()) janela.show();
      janela.focus();
      eventos.emit('olhada');
    },
  };
}
