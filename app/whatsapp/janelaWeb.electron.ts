import { BrowserWindow, Menu, type NativeImage, session } from 'electron';
import { NOME_DO_FABRICANTE } from '../base/fabricante.ts';
import { abrirNoNavegador, preferencias, semJanelasNovas } from '../base/janelas.electron.ts';
import { codigoDe } from '../base/resposta.ts';
import { comDdi } from '../base/telefones.ts';
import {
  comoNavegadorComum,
  ehDoWhatsappWeb,
  enderecoDaConversa,
  podeNoWhatsappWeb,
  WHATSAPP_WEB,
} from './whatsappWeb.ts';

const PARTICAO = 'persist:whatsapp';
const ENTRE_TENTATIVAS_MS = 15_000;

/** WhatsApp Web in a window of its own: no bridge, and cookies apart from everything else of the program. */
export function criarJanelaDoWhatsapp(icone: NativeImage) {
  let janela: BrowserWindow | undefined;
  let relogio: NodeJS.Timeout | undefined;

  /** Opened without internet, the window is blank and has nothing on it to try again with. */
  function carregar(janela: BrowserWindow, endereco: string): void {
    clearTimeout(relogio);
    if (janela.isDestroyed()) return;
    janela.loadURL(endereco).catch((erro) => {
      // Another load took its place.
      if (codigoDe(erro) === 'ERR_ABORTED') return;
      relogio = setTimeout(carregar, ENTRE_TENTATIVAS_MS, janela, endereco);
    });
  }

  function abrir(): BrowserWindow {
    if (janela && !janela.isDestroyed()) {
      if (janela.isMinimized()) janela.restore();
      janela.focus();
      return janela;
    }
    prepararSessao();
    janela = nova(icone);
    carregar(janela, WHATSAPP_WEB);
    janela.on('closed', () => {
      janela = undefined;
    });
    return janela;
  }

  return {
    abrir,
    /** Opens it on the conversation of a number, with the message written but not sent. */
    abrirConversa(telefone: string, mensagem: string): { ok: true; conversa: boolean } {
      const aberta = abrir();
      const chave = comDdi(telefone.replace(/\D/g, ''));
      if (!chave) return { ok: true, conversa: false };
      carregar(aberta, enderecoDaConversa(chave, mensagem));
      return { ok: true, conversa: true };
    },
  };
}

/** What belongs to its pages and to the workers that run on behind them. */
function prepararSessao(): void {
  const sessao = session.fromPartition(PARTICAO);
  sessao.setUserAgent(comoNavegadorComum(sessao.getUserAgent()));
  sessao.setPermissionRequestHandler((_pagina, permissao, responder, { requestingUrl }) =>
    responder(podeNoWhatsappWeb(permissao, requestingUrl)),
  );
}

function nova(icone: NativeImage): BrowserWindow {
  const janela = new BrowserWindow({
    width: 1100,
    height: 800,
    minWidth: 420,
    minHeight: 560,
    title: `WhatsApp — ${NOME_DO_FABRICANTE}`,
    icon: icone,
    backgroundColor: '#111b21',
    autoHideMenuBar: true,
    webPreferences: { ...preferencias({ semprePronta: true }), partition: PARTICAO },
  });
  janela.setMenu(Menu.buildFromTemplate(MENU));
  const pagina = janela.webContents;
  semJanelasNovas(pagina);
  pagina.on('will-navigate', (evento) => {
    if (ehDoWhatsappWeb(evento.url)) return;
    evento.preventDefault();
    abrirNoNavegador(evento.url);
  });
  // A message that is still on its way makes this page ask to stay, and that would stop the whole program from ending.
  pagina.on('will-prevent-unload', (evento) => evento.preventDefault());
  return janela;
}

/** Hidden until Alt is pressed; its keys work all the same. */
const MENU: Electron.MenuItemConstructorOptions[] = [
  {
    label: 'Exibir',
    submenu: [
      { role: 'reload', label: 'Recarregar' },
      { type: 'separator' },
      { role: 'zoomIn', label: 'Aumentar' },
      { role: 'zoomOut', label: 'Diminuir' },
      { role: 'resetZoom', label: 'Tamanho normal' },
      { type: 'separator' },
      { role: 'togglefullscreen', label: 'Tela cheia' },
    ],
  },
];
