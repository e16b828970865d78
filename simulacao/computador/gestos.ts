/*
 * Turns one gesture of the person at a time into what the computer does about it. Mouse, wheel,
 * key and paste gestures reach a page through Playwright, while window, tray and menu gestures go
 * as messages to the program that owns the thing touched. The calls share the modifiers held down
 * and the last press, so presses and releases must arrive in the order in which they are made. A
 * press or a paste first waits for the keyboard to settle on its page, as focus moves in the
 * background.
 */
import type { Page } from 'playwright-core';
import { fioDe, type Maquina, tocar } from './maquina.ts';
import type { GestoNaJanela } from './protocolo.ts';
import { mesmaTecla } from './teclas.ts';
import type { Gesto } from './tipos.ts';

/**
 * The comparison is strict: a press exactly 500 ms after the last one starts a new count.
 */
const MS_DO_CLIQUE_DUPLO = 500;
const MODIFICADORAS = ['Control', 'Shift', 'Alt', 'Meta'];

/** How long Windows waits for a program that has been told that the session ends. */
const SEGUNDOS_PARA_DESPEDIR = 5;

/** The hands of the person in front of the computer. */
export function criarMaos(maquina: Maquina): (gesto: Gesto) => Promise<void> {
  const { mesa, vistas, teclado, programas } = maquina;
  // Keeps the order of pressing, so Control, then Shift, then "m" reads "Control+Shift+m".
  const seguras = new Set<string>();
  let ultimoClique = { quando: 0, x: 0, y: 0, vezes: 0 };

  // An unknown view throws, whereas gestures on an unknown window or tray icon are dropped
  // quietly.
  const pagina = (vista: number): Page => {
    const achada = vistas.get(vista)?.viva.pagina;
    if (!achada) throw new Error(`there is no view ${vista} on the screen`);
    return achada;
  };

  /** Presses near each other in place and time count as a double click. */
  const contarCliques = (x: number, y: number): number => {
    // Each press is measured against the one before it, not the first: presses at 0, 300 and 700
    // ms on one spot count 1, 2 and 3.
    const quando = Date.now();
    const perto = Math.abs(x - ultimoClique.x) <= 4 && Math.abs(y - ultimoClique.y) <= 4;
    const seguido = perto && quando - ultimoClique.quando < MS_DO_CLIQUE_DUPLO;
    ultimoClique = { quando, x, y, vezes: seguido ? ultimoClique.vezes + 1 : 1 };
    return ultimoClique.vezes;
  };

  async function usarMouse(gesto: Extract<Gesto, { tipo: 'mouse' }>): Promise<void> {
    const { vista, acao, x, y, botao } = gesto;
    const { mouse } = pagina(vista);
    contarCursor(vista, x, y);
    if (acao === 'apertar') {
      tocar(maquina, vista);
      // Touching a view only queues the change of focus. Without this wait the press could land
      // before the old page has lost the keyboard.
      await teclado.pronto();
    }
    await mouse.move(x, y);
    if (acao === 'apertar') await mouse.down({ button: botao, clickCount: contarCliques(x, y) });
    // The release repeats the count of its press; counting again here would make one click look
    // like two.
    if (acao === 'soltar') await mouse.up({ button: botao, clickCount: ultimoClique.vezes });
  }

  function contarCursor(vista: number, x: number, y: number): void {
    const lugar = vistas.get(vista)?.viva.lugar;
    if (!lugar) return;
    // Every living program hears the position on the screen: a view at (100, 50) touched at (10,
    // 20) gives (110, 70).
    for (const { fio } of programas.vivos.values()) fio.avisar('cursor', lugar.x + x, lugar.y + y);
  }

  async function usarTecla({ vista, acao, tecla }: Extract<Gesto, { tipo: 'tecla' }>): Promise<void> {
    if (MODIFICADORAS.includes(tecla)) {
      if (acao === 'apertar') seguras.add(tecla);
      else seguras.delete(tecla);
    } else if (acao === 'apertar') {
      const teclas = [...seguras, tecla].join('+');
      // Keys held everywhere come first, then Alt+F4, then the window's accelerators. Returning
      // here keeps the press from the page, though its release still goes there.
      if (apertarAtalho(teclas)) return;
      const janela = mesa.janela(mesa.focada ?? 0);
      if (janela && mesmaTecla('Alt+F4', teclas)) return mexer(janela, { acao: 'fechar' });
      if (janela && !teclado.dono)
        fioDe(maquina, janela.programa)?.avisar('acelerador', janela.id, null, teclas);
    }
    if (vista !== undefined) tocar(maquina, vista);
    await teclado.pronto();
    // Read after the wait. A key without a view goes to the page that has the keyboard, and is
    // lost when none has it.
    const keyboard = (vista === undefined ? teclado.dono?.pagina : pagina(vista))?.keyboard;
    if (!keyboard) return;
    try {
      await (acao === 'apertar' ? keyboard.down(tecla) : keyboard.up(tecla));
    } catch {
      // A letter that the American keyboard does not have, such as "ç".
      if (acao === 'apertar') await keyboard.insertText(tecla);
    }
  }

  /** The page may have a use of its own for what is pasted; otherwise it is written where the cursor stands. */
  async function colar(texto: string): Promise<void> {
    await teclado.pronto();
    const pagina = teclado.dono?.pagina;
    const escrever = await pagina?.evaluate((colado) => {
      const clipboardData = new DataTransfer();
      clipboardData.setData('text/plain', colado);
      const evento = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
      return (document.activeElement ?? document).dispatchEvent(evento);
    }, texto);
    // dispatchEvent gives false when the page cancelled the event, and then nothing is typed.
    if (escrever) await pagina?.keyboard.insertText(texto);
  }

  /** The program may end by what is done to its window. */
  async function mexer(
    { id, programa }: { id: number; programa: number },
    gesto: GestoNaJanela,
  ): Promise<void> {
    await fioDe(maquina, programa)
      ?.pedir('gestoNaJanela', id, gesto)
      .catch(() => {});
  }

  /** True when a program holds this key everywhere; then no page hears it. */
  function apertarAtalho(tecla: string): boolean {
    for (const [programa, atalhos] of maquina.atalhos) {
      // The first program found to hold the key takes it alone, and hears it in its own spelling.
      const atalho = atalhos.find((seu) => mesmaTecla(seu, tecla));
      if (atalho === undefined) continue;
      fioDe(maquina, programa)?.avisar('atalho', atalho);
      return true;
    }
    return false;
  }

  async function desligar(): Promise<void> {
    const vivos = [...programas.vivos.values()];
    // One deadline for all programs together, not five seconds for each; unref keeps the timer
    // from holding the process open.
    const prazo = new Promise((passou) => setTimeout(passou, SEGUNDOS_PARA_DESPEDIR * 1000).unref());
    await Promise.all(
      vivos.map(({ fio }) => Promise.race([fio.pedir('fimDaSessao').catch(() => {}), prazo])),
    );
    await programas.matarTodos();
  }

  return async (gesto) => {
    switch (gesto.tipo) {
      case 'mouse':
        return usarMouse(gesto);
      case 'roda': {
        const { mouse } = pagina(gesto.vista);
        await mouse.move(gesto.x, gesto.y);
        return mouse.wheel(gesto.dx, gesto.dy);
      }
      case 'tecla':
        return usarTecla(gesto);
      case 'colar':
        return colar(gesto.texto);
      case 'janela': {
        const janela = mesa.janela(gesto.janela);
        if (!janela) return;
        // A minimized window cannot simply be focused: its program must restore it, and the focus
        // follows once it has answered.
        if (gesto.acao === 'focar' && !janela.minimizada) return mesa.focar(janela.id);
        const acao = gesto.acao === 'focar' ? 'restaurar' : gesto.acao;
        await mexer(janela, { acao });
        if (acao === 'restaurar' || acao === 'maximizar') mesa.focar(janela.id);
        return;
      }
      case 'retangulo': {
        const { tipo: _, janela: id, ...retangulo } = gesto;
        const janela = mesa.janela(id);
        if (!janela) return;
        mesa.focar(id);
        await mexer(janela, { acao: 'retangulo', ...retangulo });
        return;
      }
      case 'bandeja': {
        const bandeja = mesa.bandejas.get(gesto.bandeja);
        if (bandeja) fioDe(maquina, bandeja.programa)?.avisar('bandeja', bandeja.id, gesto.acao);
        return;
      }
      case 'menu': {
        const bandeja = mesa.bandejas.get(gesto.bandeja);
        if (bandeja) fioDe(maquina, bandeja.programa)?.avisar('menu', bandeja.id, gesto.item);
        return;
      }
      case 'notificacao':
        return mesa.avisos.responder(gesto.notificacao, gesto.acao === 'clicar' ? 'click' : 'close');
      case 'caixa':
        return mesa.avisos.apertar(gesto.caixa, gesto.botao);
      case 'atalho':
        apertarAtalho(gesto.tecla);
        return;
      case 'desligar':
        return desligar();
    }
  };
}
