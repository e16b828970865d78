import { BrowserWindow, type NativeImage } from 'electron';
import { NOME_DO_FABRICANTE } from '../base/fabricante.ts';
import { preferencias, semJanelasNovas } from '../base/janelas.electron.ts';
import { codigoDe } from '../base/resposta.ts';
import { comDdi } from '../base/telefones.ts';

const WHATSAPP_WEB = 'https://web.whatsapp.com/';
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
      const endereco = new URL('send', WHATSAPP_WEB);
      endereco.searchParams.set('phone', chave);
      if (mensagem) endereco.searchParams.set('text', mensagem);
      carregar(aberta, endereco.href);
      return { ok: true, conversa: true };
    },
  };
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
    webPreferences: { ...preferencias({ semprePronta: true }), partition: 'persist:whatsapp' },
  });
  // WhatsApp Web turns away browsers that it does not know by name.
  const pagina = janela.webContents;
  pagina.setUserAgent(pagina.getUserAgent().replace(/ (razidi-vendral|Electron)\/\S+/g, ''));
  semJanelasNovas(pagina);
  // A message that is still on its way makes this page ask to stay, and that would stop the whole program from ending.
  pagina.on('will-prevent-unload', (evento) => evento.preventDefault());
  return janela;
}
