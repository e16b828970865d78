import { noConsole } from '../console.ts';
import { apanhador } from './script.ts';

/** The script stopped here: an error that ended it, or its own `exit`. */
export class Parou extends Error {}

/** One run of a script: what it wrote, and with which code it ended. */
export class Execucao {
  codigo = 0;
  readonly script: string;
  readonly #saida: string[] = [];
  readonly #erros: string[] = [];
  /** Errors that no `catch` took and progress bars: XML, since it is another program that reads them. */
  readonly #objetos: string[] = [];

  constructor(script: string) {
    this.script = script;
    if (!/\$ProgressPreference\s*=\s*['"]SilentlyContinue/i.test(script))
      this.#objetos.push('<Obj S="progress" RefId="0"><MS><I64 N="SourceId">1</I64></MS></Obj>');
  }

  escrever(linha: string): void {
    this.#saida.push(`${linha}\r\n`);
  }

  /**
   * An error at a position of the script. It returns only where PowerShell would go on with the next statement.
   * What a method of .NET threw arrives wrapped, with the name of that method.
   */
  falhar(posicao: number, mensagem: string, metodo?: string): void {
    const embrulhada = metodo
      ? `Exception calling "${metodo}" with "2" argument(s): "${mensagem}"`
      : mensagem;
    const apanhado = apanhador(this.script, posicao);
    if (apanhado === undefined) {
      this.#objetos.push(`<S S="Error">${embrulhada}_x000D__x000A_</S>`);
      if (!/\$ErrorActionPreference\s*=\s*['"]Stop/i.test(this.script)) return;
      this.codigo = 1;
      throw new Parou(embrulhada);
    }
    const dita = /GetBaseException\(\)|InnerException/.test(apanhado) ? mensagem : embrulhada;
    if (/\[Console\]::Error\.WriteLine\(/i.test(apanhado)) this.#erros.push(`${dita}\r\n`);
    if (/Write-Error/i.test(apanhado)) this.#objetos.push(`<S S="Error">${dita}_x000D__x000A_</S>`);
    this.codigo = Number(/\bexit\s+(\d+)/.exec(apanhado)?.[1] ?? 0);
    throw new Parou(dita);
  }

  /** The bytes on the standard output and on the error output. */
  canos(): [Buffer, Buffer] {
    const utf8 = /\[Console\]::OutputEncoding\s*=.*UTF8/i.test(this.script);
    const bytes = (linhas: string[]) => (utf8 ? Buffer.from(linhas.join('')) : noConsole(linhas.join('')));
    const xml = this.#objetos.length
      ? [
          '#< CLIXML\r\n<Objs Version="1.1.0.1" xmlns="http://schemas.microsoft.com/powershell/2004/04">',
          ...this.#objetos,
          '</Objs>',
        ]
      : [];
    return [bytes(this.#saida), bytes([...xml, ...this.#erros])];
  }
}
