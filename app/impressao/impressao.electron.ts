import { BrowserWindow, dialog, type WebContents } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { notificar, preferencias } from '../base/janelas.electron.ts';
import { comLimite, PRAZO_ESTOURADO } from '../base/prazo.ts';
import { apagarSobras } from './arquivoDoCupom.ts';
import {
  type ComPagina,
  type ImprimirPagina,
  imprimirCupom,
  imprimirTeste,
  NAO_RESPONDEU,
  type OpcoesDaImpressao,
  type PrintOutcome,
} from './cupom.ts';
import { criarEmCurso } from './emCurso.ts';
import { criarAvisoDeEspera } from './espera.ts';
import { impressoraPadrao } from './padraoDoWindows.ts';

/** By then the program has started, and whatever the last one left behind is old. */
const LIMPAR_APOS_MS = 6 * 60_000;
const LIMITE_DO_SPOOLER_MS = 5000;

export type Impressao = ReturnType<typeof criarImpressao>;

export function criarImpressao({ config, registro }: Casa, { nomeDaLoja }: { nomeDaLoja: () => string }) {
  const versao = registro.version;
  const opcoes: OpcoesDaImpressao = {
    config,
    versao,
    nomeDaLoja,
    aoEsperar: criarAvisoDeEspera(deixarAviso),
  };
  const { acompanhar, terminar } = criarEmCurso();
  let testando = false;
  setTimeout(apagarSobras, LIMPAR_APOS_MS).unref();
  return {
    /** Without text, the page itself is printed. */
    imprimir: (pagina: WebContents, texto: string) => acompanhar(imprimirPara(pagina, texto, opcoes)),

    /**
     * For whoever ends the program or loads the panel anew: an accepted order whose receipt never came out is a lost
     * order. Answers whether all did.
     */
    terminar,
    perguntarSeSaiSemOCupom,

    /** Unanswered for as long as the spooler is stuck: the caller sets the limit. */
    async listarImpressoras(pagina: WebContents): Promise<{ nome: string; padrao: boolean }[]> {
      const nomes = (await pagina.getPrintersAsync()).map(({ name }) => name);
      const padrao = await impressoraPadrao(nomes);
      return nomes.map((nome) => ({ nome, padrao: nome === padrao }));
    },

    async imprimirTeste(): Promise<void> {
      // Whoever sees no paper clicks again.
      if (testando) return;
      testando = true;
      // A printer that stands still takes half a minute to show it.
      const aCaminho = notificar({ ...IMPRIMINDO_O_TESTE, silent: true });
      const resultado = await imprimirTeste(opcoes, comPagina);
      aCaminho?.close();
      testando = false;
      await dialog.showMessageBox(resultado);
    },
  };
}

async function perguntarSeSaiSemOCupom(): Promise<boolean> {
  const { response } = await dialog.showMessageBox({
    type: 'warning',
    message: 'O cupom de um pedido aceito não saiu.',
    detail:
      'A impressora não respondeu. Se o programa fechar agora, esse pedido fica sem cupom: abra o painel e imprima de novo.',
    buttons: ['Sair mesmo assim', 'Abrir o painel'],
    defaultId: 1,
    cancelId: 1,
  });
  return response === 0;
}

/** A panel that is gone, or another one by now, would come out as a blank sheet. */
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
  pagina.once('render-process-gone', foiEmbora);
  try {
    return await imprimirCupom(
      opcoes,
      texto,
      imprimirPagina(pagina, () => aindaEspera),
    );
  } finally {
    pagina.off('did-navigate', foiEmbora);
    pagina.off('render-process-gone', foiEmbora);
  }
}

/** It stays until somebody has seen it, since the shopkeeper may be away from the counter, or until it is taken back. */
function deixarAviso(title: string, body: string): () => void {
  const aviso = notificar({ title, body, timeoutType: 'never' });
  return () => aviso?.close();
}

const IMPRIMINDO_O_TESTE = {
  title: 'Imprimindo um teste…',
  body: 'Já aviso aqui na tela se ele saiu.',
};

/** Another cable or a new driver gives the same printer another name, and no receipt comes out until it is chosen anew. */
const SUMIU =
  'o Windows não achou a impressora escolhida: escolha a certa no ícone do programa, ao lado do relógio';

/** Electron gives its reasons in English, and it is the shopkeeper who reads them. */
const MOTIVOS: Record<string, string> = {
  'Invalid deviceName provided': SUMIU,
  'Invalid printer settings': SUMIU,
  'No printers available on the network': 'nenhuma impressora instalada no Windows',
  'Print job canceled': 'a impressão foi cancelada no Windows',
  'Print job failed': 'a impressora recusou o trabalho',
};

/**
 * On Windows Electron looks for the printer where the whole program runs, and a spooler that no longer answers would
 * freeze it. The list of printers is asked for aside.
 */
const imprimirPagina =
  (pagina: WebContents, aindaEspera = () => true): ImprimirPagina =>
  async (impressora) => {
    const impressoras = await comLimite(pagina.getPrintersAsync(), LIMITE_DO_SPOOLER_MS);
    if (impressoras === PRAZO_ESTOURADO) return { sucesso: false, motivo: NAO_RESPONDEU };
    if (!aindaEspera()) return { sucesso: false, motivo: 'o painel recarregou' };
    return new Promise((resolver) => {
      pagina.print(
        {
          silent: true,
          printBackground: true,
          // The receipt is drawn at the width of the roll: a margin of Windows on top of it would cut its side.
          margins: { marginType: 'none' },
          usePrinterDefaultPageSize: true,
          ...(impressora && { deviceName: impressora }),
        },
        (sucesso, motivo) => resolver({ sucesso, motivo: MOTIVOS[motivo] ?? motivo }),
      );
    });
  };

const comPagina: ComPagina = async (documento, usar) => {
  const janela = new BrowserWindow({ show: false, webPreferences: preferencias() });
  try {
    await janela.loadURL(`data:text/html;charset=utf-8,${encodeURIComponent(documento)}`);
    return await usar(imprimirPagina(janela.webContents));
  } finally {
    janela.destroy();
  }
};
