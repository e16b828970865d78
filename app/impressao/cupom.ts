import { NOME_DO_FABRICANTE } from '../base/fabricante.ts';
import { comLimite, PRAZO_ESTOURADO } from '../base/prazo.ts';
import { mensagemDe } from '../base/resposta.ts';
import { bytesDoCupom, bytesDoTeste } from './escpos.ts';
import type { Espera } from './espera.ts';
import { imprimirRaw, type PrintResult } from './raw-windows.ts';
import { testeDesenhado } from './testeDesenhado.ts';

/** The answer to a print request; `caminho` tells whether the bytes went straight or a page was drawn. */
export interface PrintOutcome {
  sucesso: boolean;
  motivo: string;
  caminho: 'escpos' | 'html';
}

export interface OpcoesDaImpressao {
  /** Read afresh at every request: a printer chosen in the tray holds from the next receipt on. */
  config: { lerConfig(): { impressora?: string | null; nomeDaLoja?: string } };
  versao: string;
  /** The shop's name in the account, for a computer whose settings hold none. */
  nomeDaLoja: () => string;
  /** Told of each receipt that Windows took and that waits, since the printer does not print. */
  aoEsperar: (impressora: string, espera: Espera) => void;
  direto?: typeof imprimirRaw;
  plataforma?: string;
  log?: (texto: string) => void;
}

interface FimDaPagina {
  sucesso: boolean;
  motivo: string;
}

/** Prints a page silently on the named printer, or on the Windows default printer when the name is empty. */
export type ImprimirPagina = (impressora: string) => Promise<FimDaPagina>;

/** Lends a hidden page that shows the document, and closes it when the borrower is done. */
export type ComPagina = (
  documento: string,
  usar: (imprimir: ImprimirPagina) => Promise<FimDaPagina>,
) => Promise<FimDaPagina>;

/** What the shopkeeper reads after the test print. */
interface Aviso {
  type: 'info' | 'warning' | 'error';
  message: string;
  detail: string;
}

const LIMITE_DA_PAGINA_MS = 30_000;
const RECUSOU = 'a impressora recusou o trabalho';
export const NAO_RESPONDEU = 'a impressora não respondeu';
const MANDEI = 'Mandei o teste para a impressora.';
const A_PADRAO = 'a padrão do Windows';

/** A receipt that comes out crooked is better than none, so the page itself is printed when the text cannot be. */
export async function imprimirCupom(
  opcoes: OpcoesDaImpressao,
  texto: string,
  imprimirPagina: ImprimirPagina,
): Promise<PrintOutcome> {
  const impressora = opcoes.config.lerConfig().impressora || '';
  const cupom = semComandos(texto);
  const queixa = 'ESC/POS falhou, caindo no modo antigo:';
  const direto = cupom ? await mandarDireto(opcoes, bytesDoCupom(cupom), impressora, queixa) : null;
  if (direto?.ok) {
    // Not a failure, however long it waits: the receipt would be printed a second time.
    void direto.espera.then((espera) => espera && opcoes.aoEsperar(direto.impressora, espera));
    return { sucesso: true, motivo: '', caminho: 'escpos' };
  }
  if (direto) return { sucesso: false, motivo: NAO_RESPONDEU, caminho: 'escpos' };
  return { ...(await concluir(imprimirPagina(impressora))), caminho: 'html' };
}

/** Takes the road of a real receipt: by another, it would not tell whether the printer or the road is at fault. */
export async function imprimirTeste(opcoes: OpcoesDaImpressao, comPagina: ComPagina): Promise<Aviso> {
  const { nomeDaLoja, ...config } = opcoes.config.lerConfig();
  const loja = semComandos(nomeDaLoja || opcoes.nomeDaLoja() || NOME_DO_FABRICANTE);
  const impressora = config.impressora || '';
  const dados = { loja, impressora, versao: opcoes.versao };

  const queixa = 'teste por ESC/POS falhou, tentando o modo antigo:';
  const direto = await mandarDireto(opcoes, bytesDoTeste(dados), impressora, queixa);
  if (direto?.ok) {
    const qual = `Impressora: ${direto.impressora || impressora || A_PADRAO}`;
    const espera = await direto.espera;
    if (espera) {
      espera.largar();
      return {
        type: 'warning',
        message: MANDEI,
        detail: `${qual}\n\nEla está ${espera.motivo}. O teste espera na fila do Windows e sai sozinho quando ela voltar: não precisa mandar de novo.`,
      };
    }
    return {
      type: 'info',
      message: MANDEI,
      detail: `${qual}\n\nO cupom saiu torto ou apagado? Me avise: agora o texto vai direto para a impressora, do mesmo jeito que o NuvraPDV faz.`,
    };
  }

  const { sucesso, motivo } = direto
    ? { sucesso: false, motivo: NAO_RESPONDEU }
    : await comPagina(testeDesenhado(dados), (imprimir) => concluir(imprimir(impressora))).catch(falhou);
  if (sucesso) return { type: 'info', message: MANDEI, detail: `Impressora: ${impressora || A_PADRAO}` };
  return {
    type: 'error',
    message: `Não consegui imprimir: ${motivo}`,
    detail: 'Confira se a impressora está ligada, com papel, e escolhida no menu deste ícone.',
  };
}

/** Null when the page may still be printed in place of the bytes; the log then has the reason after `queixa`. */
async function mandarDireto(
  { direto = imprimirRaw, plataforma = process.platform, log = console.error }: OpcoesDaImpressao,
  bytes: Uint8Array,
  impressora: string,
  queixa: string,
): Promise<PrintResult | null> {
  if (plataforma !== 'win32') return null;
  const resultado = await direto(bytes, impressora);
  if (resultado.ok || resultado.presa) return resultado;
  log(`[painel] ${queixa} ${resultado.erro}`);
  return null;
}

/** Control characters are commands to the printer: a customer's note must not open the cash drawer. */
const semComandos = (texto: string): string => texto.replace(/(?![\n\r\t])\p{Cc}/gu, '');

/** A stuck spooler never answers; the panel's next receipt waits for this one. */
async function concluir(impressao: Promise<FimDaPagina>): Promise<FimDaPagina> {
  try {
    const fim = await comLimite(impressao, LIMITE_DA_PAGINA_MS);
    if (fim === PRAZO_ESTOURADO) return { sucesso: false, motivo: NAO_RESPONDEU };
    return fim.sucesso ? { sucesso: true, motivo: '' } : { sucesso: false, motivo: fim.motivo || RECUSOU };
  } catch (erro) {
    return falhou(erro);
  }
}

const falhou = (erro: unknown): FimDaPagina => ({ sucesso: false, motivo: mensagemDe(erro) || RECUSOU });
