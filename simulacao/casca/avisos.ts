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
    conferirOpcoes('Notification', opcoes, ['title', 'body', 'silent', 'timeoutType', 'icon']);
    this.#opcoes = opcoes;
  }

  show(): void {
    const { title = '', body = '', silent = false, timeoutType } = this.#opcoes;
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
  if (acontecimento !== 'show') notificacoes.delete(id);
};

const OPCOES_DA_CAIXA = [
  'message',
  'type',
  'buttons',
  'defaultId',
  'title',
  'detail',
  'cancelId',
  'noLink',
  'icon',
  'normalizeAccessKeys',
];

async function showMessageBox(...args: unknown[]): Promise<Electron.MessageBoxReturnValue> {
  const opcoes = args.at(-1) as Electron.MessageBoxOptions;
  conferirOpcoes('a message box', opcoes, OPCOES_DA_CAIXA);
  const { buttons = [], type = 'none', title = '', message, detail = '' } = opcoes;
  const response = await computador.pedir('perguntar', {
    id: novoId(),
    tipo: type,
    titulo: title,
    mensagem: message,
    detalhe: detail,
    botoes: buttons.length > 0 ? buttons : ['OK'],
  });
  return { response, checkboxChecked: false };
}

export const dialog = {
  showMessageBox,
  showErrorBox(title: string, message: string): void {
    void showMessageBox({ type: 'error', title, message });
  },
};
