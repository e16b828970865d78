import { noConsole } from '../console.ts';
import { apanhador } from './script.ts';

/** The script stopped here: an error that ended it, or its own `exit`. */
export class Parou extends Error {}

/** One run of a script: what it writes, and with which code it ends. */
export class Execucao {
  codigo = 0;
  readonly script: string;
  readonly #utf8: boolean;
  readonly #erros: string[] = [];
  /** Errors that no `catch` took and progress bars: XML, since it is another program that reads them. */
  readonly #objetos: string[] = [];

  constructor(script: string) {
    this.script = script;
    this.#utf8 = /\[Console\]::OutputEncoding\s*=.*UTF8/i.test(script);
    if (!/\$ProgressPreference\s*=\s*['"]SilentlyContinue/i.test(script))
      this.#objetos.push('<Obj S="progress" RefId="0"><MS><I64 N="SourceId">1</I64></MS></Obj>');
  }

  /** Reaches the reader at once, while the script goes on. */
  escrever(linha: string): void {
    process.stdout.write(this.#bytes(`${linha}\r\n`));
  }

  escreverErro(texto: string): void {
    this.#erros.push(texto);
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
    if (/\[Console\]::Error\.WriteLine\(/i.test(apanhado)) this.escreverErro(`${dita}\r\n`);
    if (/Write-Error/i.test(apanhado)) this.#objetos.push(`<S S="Error">${dita}_x000D__x000A_</S>`);
    this.codigo = Number(/\bexit\s+(\d+)/.exec(apanhado)?.[1] ?? 0);
    throw new Parou(dita);
  }

  /** The error output as a whole: the objects come before the lines. */
  erros(): Buffer {
    const xml = this.#objetos.length
      ? [
          '#< CLIXML\r\n<Objs Version="1.1.0.1" xmlns="http://schemas.microsoft.com/powershell/2004/04">',
          ...this.#objetos,
          '</Objs>',
        ]
      : [];
    return this.#bytes([...xml, ...this.#erros].join(''));
  }

  #bytes(texto: string): Buffer {
    return this.#utf8 ? Buffer.from(texto) : noConsole(texto);
  }
}
