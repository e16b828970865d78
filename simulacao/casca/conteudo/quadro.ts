type Executar = (codigo: string, comGesto: boolean) => Promise<unknown>;

/** The main frame as it is for now; a request that comes from it meets this very object. */
export class Quadro {
  url = '';
  origin = 'null';
  readonly name = '';
  readonly parent = null;
  readonly #executar: Executar;

  constructor(executar: Executar) {
    this.#executar = executar;
  }

  get top(): Quadro {
    return this;
  }

  irPara(url: string, origem = origemDe(url)): void {
    this.url = url;
    this.origin = origem;
  }

  executeJavaScript(codigo: string, comGesto = false): Promise<unknown> {
    return this.#executar(codigo, comGesto);
  }
}

function origemDe(url: string): string {
  if (url.startsWith('file:')) return 'file://';
  const { origin = 'null', protocol, host } = URL.parse(url) ?? {};
  // A scheme of the program's own has origins in Electron, though not in Node.
  return origin === 'null' && host ? `${protocol}//${host}` : origin;
}
