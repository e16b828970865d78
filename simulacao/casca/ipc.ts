/*
 * Carries messages from pages to the program's own listeners and handlers, and brings the answers
 * back. The functions set on aqui are three ways in: a notice is only emitted, a request waits for
 * the one handler of its channel, and a question waits for a listener to set returnValue. All
 * three find the page by its number, build the event from it and decode the arguments; answers go
 * back encoded.
 */
import { EventEmitter } from 'node:events';
import { aqui } from './canal.ts';
import { codificar, decodificar } from './clone.ts';
import { type Conteudo, conteudos } from './conteudo.ts';

type Atendente = (evento: object, ...args: never[]) => unknown;

class Principal extends EventEmitter {
  readonly #atendentes = new Map<string, Atendente>();

  handle(canal: string, atendente: Atendente): void {
    if (this.#atendentes.has(canal)) {
      throw new Error(`Attempted to register a second handler for '${canal}'`);
    }
    this.#atendentes.set(canal, atendente);
  }

  removeHandler(canal: string): void {
    this.#atendentes.delete(canal);
  }

  /** Of an error only the message reaches the page. */
  async atender(canal: string, evento: object, args: unknown[]): Promise<string> {
    try {
      const atendente = this.#atendentes.get(canal);
      if (!atendente) throw new Error(`No handler registered for '${canal}'`);
      // Encoding happens inside the try as well, so an answer that codificar refuses reaches the
      // page as a failed call with the same wording.
      return codificar(await atendente(evento, ...(args as never[])));
    } catch (erro) {
      throw new Error(`Error invoking remote method '${canal}': ${erro}`);
    }
  }
}

export const ipcMain = new Principal();

function aberto(vista: number): Conteudo {
  const conteudo = conteudos.get(vista);
  if (!conteudo) throw new Error('the page is gone');
  return conteudo;
}

const eventoDe = (conteudo: Conteudo, url: string) => ({
  sender: conteudo,
  senderFrame: conteudo.quadroEm(url),
  processId: conteudo.id,
  frameId: 1,
  ports: [],
  reply: (canal: string, ...args: unknown[]) => conteudo.send(canal, ...args),
});

aqui.aviso = (vista, url, canal, args) => {
  ipcMain.emit(canal, eventoDe(aberto(vista), url), ...(decodificar(args) as unknown[]));
};
aqui.pedido = (vista, url, canal, args) =>
  ipcMain.atender(canal, eventoDe(aberto(vista), url), decodificar(args) as unknown[]);

/** The page goes on with the first value that a listener gives, at once or later. */
aqui.pergunta = (vista, url, canal, args) =>
  new Promise((responder) => {
    // A promise settles once, so a second assignment to returnValue changes nothing.
    const evento = Object.defineProperty(eventoDe(aberto(vista), url), 'returnValue', {
      set: (valor: unknown) => responder(codificar(valor)),
    });
    // emit gives false when the channel has no listener; null then answers at once, or the page
    // would wait for ever.
    if (!ipcMain.emit(canal, evento, ...(decodificar(args) as unknown[]))) responder(null);
  });
