import { BrowserWindow, dialog, type WebContents } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { notificar, preferencias } from '../base/janelas.electron.ts';
import { apagarSobras } from './arquivoDoCupom.ts';
import {
  type ComPagina,
  type ImprimirPagina,
  imprimirCupom,
  imprimirTeste,
  type OpcoesDaImpressao,
  type PrintOutcome,
} from './cupom.ts';
import { criarEmCurso } from './emCurso.ts';
import { criarAvisoDeEspera } from './espera.ts';
import { impressoraPadrao } from './padraoDoWindows.ts';

/** By then the program has started, and whatever the last one left behind is old. */
const LIMPAR_APOS_MS = 6 * 60_000;

export type Impressao = ReturnType<typeof criarImpressao>;

export function criarImpressao({ config, registro }: Casa, { nomeDaLoja }: { nomeDaLoja: () => string }) {
  const versao = registro.version;
  const opcoes: OpcoesDaImpressao = {
    config,
    versao,
    nomeDaLoja,
    aoSaber: criarAvisoDeEspera(deixarAviso),
  };
  const { acompanhar, terminar } = criarEmCurso();
  setTimeout(apagarSobras, LIMPAR_APOS_MS).unref();
  return {
    /** Without text, the page itself is printed. */
    imprimir: (pagina: WebContents, texto: string) => acompanhar(imprimirPara(pagina, texto, opcoes)),

    /** For whoever ends the program: an accepted order whose receipt never came out is a lost order. */
    terminar,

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

/**
 * A panel that is loaded anew while its printer stands still would come out as a blank sheet, and hears no answer:
 * then the shopkeeper is told.
 */
async function imprimirPara(
  pagina: WebContents,
  texto: string,
  opcoes: OpcoesDaImpressao,
): Promise<PrintOutcome> {
  let aindaEspera = true;
  const foiEmbora = () => {
    aindaEspera = false;
  };
  pagina.once('did-navigate', foiEmbora);
  const resultado = await imprimirCupom(opcoes, texto, async (impressora) =>
    aindaEspera ? imprimirPagina(pagina)(impressora) : { sucesso: false, motivo: 'o painel recarregou' },
  );
  pagina.off('did-navigate', foiEmbora);
  if (!aindaEspera && !resultado.sucesso) {
    deixarAviso(
      'Um cupom não saiu',
      'O painel recarregou antes de a impressora responder. Abra o pedido e imprima de novo.',
    );
  }
  return resultado;
}

/** It stays until somebody has seen it: the shopkeeper may be away from the counter. */
const deixarAviso = (title: string, body: string): void => notificar({ title, body, timeoutType: 'never' });

/** Electron gives its reasons in English, and it is the shopkeeper who reads them. */
const MOTIVOS: Record<string, string> = {
  'Invalid deviceName provided': 'o Windows nao achou a impressora escolhida',
  'Invalid printer settings': 'o Windows nao achou a impressora escolhida',
  'No printers available on the network': 'nenhuma impressora instalada no Windows',
  'Print job canceled': 'a impressao foi cancelada no Windows',
  'Print job failed': 'a impressora recusou o trabalho',
};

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
        (sucesso, motivo) => resolver({ sucesso, motivo: MOTIVOS[motivo] ?? motivo }),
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
