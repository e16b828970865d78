import { enfileirar, lerImpressoras } from '../../impressora/impressoras.ts';
import { PASTA_DO_COMPUTADOR } from '../console.ts';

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
};

const ERROR_INVALID_HANDLE = 6;
const ERROR_INVALID_PRINTER_NAME = 1801;
const ERROR_INVALID_DATATYPE = 1804;
const ERROR_SPL_NO_STARTDOC = 3003;

const IMPORTACAO = /\[DllImport\("winspool\.drv"([^\]]*)\]\s*(?:\w+ )*extern \w+ (\w+)\([^)]*\);/g;
const CHAMADA = new RegExp(`\\b(${Object.keys(FUNCOES).join('|')})\\(`, 'g');

/** A C# type that reaches the printers, as far as its source tells what it does. */
export interface TipoDoSpooler {
  /** What the compiler finds wrong with it. */
  erro: string | undefined;
  /** Runs its method. Answers the message of the exception that comes out of it, if one does. */
  enviar(impressora: string, bytes: Uint8Array): Promise<string | undefined>;
}

export function lerTipo(fonte: string, nome: string): TipoDoSpooler {
  const importadas = new Map(
    Array.from(fonte.matchAll(IMPORTACAO), ([, como = '', qual = '']) => [qual, como]),
  );
  const metodos = fonte.replaceAll(IMPORTACAO, '');
  const chamadas = Array.from(metodos.matchAll(CHAMADA), ({ 1: funcao = '', index }) => ({
    funcao,
    depois: metodos.slice(index),
  }));
  const campo = (qual: string) => new RegExp(`\\b${qual}\\s*=\\s*"([^"]*)"`).exec(metodos)?.[1] ?? '';
  const larga =
    /CharSet\.Unicode\)\]\s*(?:public )?(?:struct|class) DOCINFO\b/.test(fonte) &&
    /CharSet\.Unicode/.test(importadas.get('StartDocPrinter') ?? '');

  function erroDeCompilacao(): string | undefined {
    const falta = chamadas.find(({ funcao }) => !importadas.has(funcao));
    if (falta) return `The name '${falta.funcao}' does not exist in the current context`;
    if (!new RegExp(`\\bclass ${nome}\\b`).test(fonte)) return `Unable to find type [${nome}]`;
    return fonte.split('{').length === fonte.split('}').length ? undefined : '} expected';
  }

  return {
    erro: erroDeCompilacao(),
    async enviar(impressora, bytes) {
      let situacao: Situacao = 'fechada';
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
          enfileirar(PASTA_DO_COMPUTADOR, { impressora, documento: campo('pDocName'), tipo: 'raw' }, escrito);
        situacao = deixa ?? situacao;
        return 0;
      }

      for (const { funcao, depois } of chamadas) {
        const erro = await chamar(funcao);
        // A method that does not look at the outcome of a call goes on as if all were well.
        const excecao = erro && /^[^;]*throw new \w+\((.*?)\);/s.exec(depois)?.[1];
        if (!excecao) continue;
        const guardado = /SetLastError = true/.test(importadas.get(funcao) ?? '') ? erro : 0;
        return avaliar(excecao, impressora, guardado);
      }
      return undefined;
    },
  };
}

/** False for an unknown name. A stuck spooler never answers. */
async function abrir(nome: string): Promise<boolean> {
  const impressora = lerImpressoras(PASTA_DO_COMPUTADOR).find((uma) => uma.nome === nome);
  if (impressora?.situacao === 'travada') await new Promise(() => {});
  return impressora !== undefined;
}

/** A text put together from pieces: the only name that such a message holds is the printer's. */
function avaliar(expressao: string, impressora: string, erro: number): string {
  return Array.from(
    expressao.matchAll(/"([^"]*)"|(Marshal\.GetLastWin32Error\(\))|\w+/g),
    ([, texto, numero]) => texto ?? (numero ? String(erro) : impressora),
  ).join('');
}
