import { type IpcMainEvent, type IpcMainInvokeEvent, ipcMain, type WebContents } from 'electron';
import { mensagemDe } from '../resposta.ts';
import type { Atendentes, Contrato, Eventos, Nome, Ordens, Perguntas } from './contrato.ts';
import { canal } from './contrato.ts';
import { ehDeConfianca, podeFalar, type Quem } from './porta.ts';

/** Who holds the bridge now, and, for a page of the web, the origins at which it is trusted. */
interface Dono {
  pagina: () => WebContents | null | undefined;
  origens?: () => readonly string[];
}

interface PonteNoPrograma<C extends Contrato> {
  /** Tells the page that holds the bridge, where it is trusted; false when there is none to tell. */
  emitir<K extends Nome<Eventos<C>>>(evento: K, dados: Eventos<C>[K]): boolean;
}

/**
 * The one door for requests from pages. It answers only the page that owns the bridge, only its main frame and,
 * for a page of the web, only at a trusted origin. Nothing throws across it: a failure is `{ok: false, erro}`.
 */
export function atenderPonte<C extends Contrato>(
  ponte: string,
  dono: Dono,
  perguntas: Atendentes<Perguntas<C>, 'pergunta'>,
  ordens: Atendentes<Ordens<C>, 'ordem'>,
): PonteNoPrograma<C> {
  for (const [operacao, atender] of funcoesDe(perguntas)) {
    ipcMain.handle(canal(ponte, operacao), async (evento, ...args) => {
      if (!podeFalar(quem(evento), dono.pagina()?.id, dono.origens?.())) return RECUSA;
      try {
        return await atender(...args);
      } catch (erro) {
        return { ok: false, erro: mensagemDe(erro) || 'não deu certo' };
      }
    });
  }
  for (const [operacao, atender] of funcoesDe(ordens)) {
    ipcMain.on(canal(ponte, operacao), (evento, ...args) => {
      if (!podeFalar(quem(evento), dono.pagina()?.id, dono.origens?.())) return;
      try {
        atender(...args);
      } catch (erro) {
        console.error(`${canal(ponte, operacao)}: ${mensagemDe(erro)}`);
      }
    });
  }
  return {
    emitir(evento, dados) {
      const pagina = dono.pagina();
      if (!pagina || pagina.isDestroyed()) return false;
      // What the panel may hear is not for a page that took its place.
      if (!ehDeConfianca(pagina.getURL(), dono.origens?.())) return false;
      pagina.send(canal(ponte, evento), dados);
      return true;
    },
  };
}

/**
 * A question that the page's start waits for. The answer must come from memory; it may depend on the page's origin.
 * Anyone else gets null.
 */
export function atenderNaHora(
  ponte: string,
  operacao: string,
  dono: Dono,
  responder: (origem: string, dados: unknown) => unknown,
): void {
  ipcMain.on(canal(ponte, operacao), (evento, dados) => {
    const pergunta = quem(evento);
    const pode = podeFalar(pergunta, dono.pagina()?.id, dono.origens?.());
    evento.returnValue = pode ? responder(pergunta.origem, dados) : null;
  });
}

const RECUSA = { ok: false, erro: 'esta página não pode pedir isso' };

function funcoesDe(atendentes: object): [string, (...args: unknown[]) => unknown][] {
  return Object.entries(atendentes);
}

function quem(evento: IpcMainEvent | IpcMainInvokeEvent): Quem {
  const quadro = evento.senderFrame;
  return {
    pagina: evento.sender.id,
    quadroPrincipal: quadro !== null && quadro === evento.sender.mainFrame,
    // An error page runs the preload too, under the address of the page that did not come.
    origem: quadro?.origin ?? '',
  };
}
