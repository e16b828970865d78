import { setTimeout as pausa } from 'node:timers/promises';
import { enfileirar, estaNaFila } from '../../impressora/impressoras.ts';
import { PASTA_DO_COMPUTADOR } from '../console.ts';
import { fimDoBloco } from './script.ts';
import { abrir, jobInfo1, type Memoria, printerInfo2, TAMANHO_DO_PONTEIRO } from './spooler.ts';

type Situacao = 'fechada' | 'aberta' | 'documento' | 'pagina';

/** The spooler's functions, each with the state that it needs and the one that it leaves. */
const FUNCOES: Readonly<Record<string, readonly [precisa: Situacao, deixa: Situacao]>> = {
  OpenPrinter: ['fechada', 'aberta'],
  StartDocPrinter: ['aberta', 'documento'],
  StartPagePrinter: ['documento', 'pagina'],
  WritePrinter: ['pagina', 'pagina'],
  EndPagePrinter: ['pagina', 'documento'],
  EndDocPrinter: ['documento', 'aberta'],
  ClosePrinter: ['aberta', 'fechada'],
  GetJob: ['aberta', 'aberta'],
  GetPrinter: ['aberta', 'aberta'],
};

const ERROR_INVALID_HANDLE = 6;
const ERROR_INVALID_PRINTER_NAME = 1801;
const ERROR_INVALID_DATATYPE = 1804;
const ERROR_SPL_NO_STARTDOC = 3003;

const IMPORTACAO = /\[DllImport\("winspool\.drv"([^\]]*)\]\s*(?:\w+ )*extern \w+ (\w+)\([^)]*\);/g;
/** A number that a method takes out of what the last call filled in. */
const LEITURA = /int (\w+) = Marshal\.ReadInt32\(\w+, (\d+) \* IntPtr\.Size(?: \+ (\d+))?\)/g;
const CHAMADA = new RegExp(`\\b(${Object.keys(FUNCOES).join('|')})\\(`, 'g');

/** A C# type that reaches the printers, as far as its source tells what it does. */
export interface TipoDoSpooler {
  /** What the compiler finds wrong with it. */
  erro: string | undefined;
  /** Runs the method that prints. Answers the job's id, or the message of the exception that comes out of it. */
  enviar(
    metodo: string,
    impressora: string,
    bytes: Uint8Array,
  ): Promise<{ trabalho: string } | { erro: string }>;
  /** Runs the method that looks after a job, and answers its text. */
  acompanhar(metodo: string, impressora: string, trabalho: string): Promise<string>;
}

export function lerTipo(fonte: string, nome: string): TipoDoSpooler {
  const importadas = new Map(
    Array.from(fonte.matchAll(IMPORTACAO), ([, como = '', qual = '']) => [qual, como]),
  );
  const metodos = fonte.replaceAll(IMPORTACAO, '');
  const chamadasDe = (corpo: string) =>
    Array.from(corpo.matchAll(CHAMADA), ({ 1: funcao = '', index }) => ({
      funcao,
      depois: corpo.slice(index),
    }));
  function corpoDe(metodo: string): string {
    const inicio = metodos.search(new RegExp(`\\bpublic static \\w+ ${metodo}\\(`));
    if (inicio < 0) throw new Error(`[${nome}] does not contain a method named '${metodo}'`);
    return metodos.slice(inicio, fimDoBloco(metodos, inicio));
  }
  const campo = (qual: string) => new RegExp(`\\b${qual}\\s*=\\s*"([^"]*)"`).exec(metodos)?.[1] ?? '';
  const larga =
    /CharSet\.Unicode\)\]\s*(?:public )?(?:struct|class) DOCINFO\b/.test(fonte) &&
    /CharSet\.Unicode/.test(importadas.get('StartDocPrinter') ?? '');

  function erroDeCompilacao(): string | undefined {
    const falta = chamadasDe(metodos).find(({ funcao }) => !importadas.has(funcao));
    if (falta) return `The name '${falta.funcao}' does not exist in the current context`;
    if (!new RegExp(`\\bclass ${nome}\\b`).test(fonte)) return `Unable to find type [${nome}]`;
    return fonte.split('{').length === fonte.split('}').length ? undefined : '} expected';
  }

  return {
    erro: erroDeCompilacao(),
    async enviar(metodo, impressora, bytes) {
      let situacao: Situacao = 'fechada';
      let trabalho = '';
      let escrito: Uint8Array = new Uint8Array();

      /** The number of the Windows error, 0 when the call did its work. */
      async function chamar(funcao: string): Promise<number> {
        const [precisa, deixa] = FUNCOES[funcao] ?? [];
        if (precisa !== situacao) return situacao === 'aberta' ? ERROR_SPL_NO_STARTDOC : ERROR_INVALID_HANDLE;
        if (funcao === 'OpenPrinter' && !(await abrir(impressora))) return ERROR_INVALID_PRINTER_NAME;
        if (funcao === 'StartDocPrinter' && !(larga && campo('pDataType') === 'RAW'))
          return ERROR_INVALID_DATATYPE;
        if (funcao === 'WritePrinter') escrito = bytes;
        if (funcao === 'EndDocPrinter')
          trabalho = enfileirar(
            PASTA_DO_COMPUTADOR,
            { impressora, documento: campo('pDocName'), tipo: 'raw' },
            escrito,
          );
        situacao = deixa ?? situacao;
        return 0;
      }

      for (const { funcao, depois } of chamadasDe(corpoDe(metodo))) {
        const erro = await chamar(funcao);
        // A method that does not look at the outcome of a call goes on as if all were well.
        const excecao = erro && /^[^;]*(?:;\s*if \(\w+ == 0\)\s*)?throw new \w+\((.*?)\);/s.exec(depois)?.[1];
        if (!excecao) continue;
        const guardado = /SetLastError = true/.test(importadas.get(funcao) ?? '') ? erro : 0;
        return {
          erro: avaliar(excecao, (nome) => (nome === 'GetLastWin32Error' ? String(guardado) : impressora)),
        };
      }
      return { trabalho };
    },

    async acompanhar(metodo, impressora, trabalho) {
      const corpo = corpoDe(metodo);
      const vezes = Number(/\bvez < (\d+)/.exec(corpo)?.[1]);
      const intervalo = Number(/Thread\.Sleep\((\d+)\)/.exec(corpo)?.[1]);
      for (let vez = 0; vez < vezes; vez++) {
        await pausa(intervalo);
        if (!(await abrir(impressora)) || !estaNaFila(PASTA_DO_COMPUTADOR, trabalho)) return '';
      }
      const [doTrabalho = '', daImpressora = ''] = corpo.split(/\bGetPrinter\(/);
      const lidos = new Map([
        ...ler(doTrabalho, jobInfo1(impressora, trabalho)),
        ...ler(daImpressora, printerInfo2(impressora)),
      ]);
      return avaliar(/return ("[^;]+\+[^;]+);/.exec(daImpressora)?.[1] ?? '', (nome) =>
        String(lidos.get(nome)),
      );
    },
  };
}

const ler = (codigo: string, memoria: Memoria) =>
  Array.from(
    codigo.matchAll(LEITURA),
    ([, nome = '', ponteiros, mais = 0]) =>
      [nome, memoria[Number(ponteiros) * TAMANHO_DO_PONTEIRO + Number(mais)]] as const,
  );

/** A text put together from pieces: texts as they stand, and names by their values. */
function avaliar(expressao: string, valorDe: (nome: string) => string): string {
  return Array.from(
    expressao.matchAll(/"([^"]*)"|(?:Marshal\.)?(\w+)/g),
    ([, texto, nome = '']) => texto ?? valorDe(nome),
  ).join('');
}
