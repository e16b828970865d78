import { BrowserWindow, dialog, type WebContents } from 'electron';
import { preferencias } from '../base/casca.ts';
import { impressoraPadrao } from './padraoDoWindows.ts';
import {
  type ComPagina,
  type ImprimirPagina,
  imprimirCupom,
  imprimirTeste,
  type OpcoesDaImpressao,
} from './pedido.ts';

/** Receipts on the shop's printer. */
export function criarImpressao(opcoes: OpcoesDaImpressao) {
  return {
    /** Without text, the page itself is printed. */
    imprimir: (pagina: WebContents, texto: string) => imprimirCupom(opcoes, texto, imprimirPagina(pagina)),

    /** Unanswered for as long as the spooler is stuck: the caller sets the limit. */
    async listarImpressoras(pagina: WebContents): Promise<{ nome: string; padrao: boolean }[]> {
      const nomes = (await pagina.getPrintersAsync()).map(({ name }) => name);
      const padrao = await impressoraPadrao(nomes);
      return nomes.map((nome) => ({ nome, padrao: nome === padrao }));
    },

    async imprimirTeste(): Promise<void> {
      await dialog.showMessageBox(await imprimirTeste(opcoes, comPagina));
    },
  };
}

/** The receipt is drawn at the width of the roll: a margin of Windows on top of it would cut its side. */
const imprimirPagina =
  (pagina: WebContents): ImprimirPagina =>
  (impressora) =>
    new Promise((resolver) => {
      pagina.print(
        {
          silent: true,
          printBackground: true,
          margins: { marginType: 'none' },
          usePrinterDefaultPageSize: true,
          ...(impressora && { deviceName: impressora }),
        },
        (sucesso, motivo) => resolver({ sucesso, motivo }),
      );
    });

const comPagina: ComPagina = async (documento, usar) => {
  const janela = new BrowserWindow({ show: false, webPreferences: preferencias() });
  try {
    await janela.loadURL(`data:text/html;charset=utf-8,${encodeURIComponent(documento)}`);
    return await usar(imprimirPagina(janela.webContents));
  } finally {
    janela.destroy();
  }
};
