/*
 * Shows the program's notifications by sending them to the computer, and brings back what happens
 * to them. An id links the two directions: show registers the object under it, and the handler at
 * the end finds it again.
 */
import { exigirPronto } from './app.ts';
import { aqui, computador, novoId } from './canal.ts';
import { conferirOpcoes, Emissor } from './emissor.ts';

const notificacoes = new Map<number, Notification>();

type OpcoesDaNotificacao = Pick<
  Electron.NotificationConstructorOptions,
  'title' | 'body' | 'silent' | 'timeoutType' | 'icon'
>;

export class Notification extends Emissor {
  readonly #id = novoId();
  readonly #opcoes: OpcoesDaNotificacao;

  static isSupported(): boolean {
    return true;
  }

  constructor(opcoes: OpcoesDaNotificacao = {}) {
    super('Notification', ['show', 'click', 'close', 'failed']);
    exigirPronto('Notification');
    conferirOpcoes('Notification', opcoes, ['title', 'body', 'silent', 'timeoutType', 'icon']);
    this.#opcoes = opcoes;
  }

  show(): void {
    const { title = '', body = '', silent = false, timeoutType } = this.#opcoes;
    // Registered before the message leaves, so that no event can miss it.
    notificacoes.set(this.#id, this);
    computador.avisar('notificar', {
      id: this.#id,
      titulo: title,
      corpo: body,
      silenciosa: silent,
      exigeInteracao: timeoutType === 'never',
    });
  }

  close(): void {
    computador.avisar('tirarNotificacao', this.#id);
  }
}

aqui.notificacao = (id, acontecimento) => {
  notificacoes.get(id)?.contar(acontecimento);
  // Anything but show ends the notification; later events for this id are dropped until show
  // registers it again.
  if (acontecimento !== 'show') notificacoes.delete(id);
};
