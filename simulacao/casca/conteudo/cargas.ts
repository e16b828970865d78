interface Carga {
  url: string;
  comecou: boolean;
  erro?: Error;
  cumprir: () => void;
  falhar: (erro: Error) => void;
}

/** The loads that the program waits for, settled as Electron documents for `loadURL`. */
export class Cargas {
  #pedidas: Carga[] = [];

  pedir(url: string): Promise<void> {
    const carga = new Promise<void>((cumprir, falhar) => {
      this.#pedidas.push({ url, comecou: false, cumprir, falhar });
    });
    // The failure is told by events too; a program that only listens to those is not at fault.
    carga.catch(() => {});
    return carga;
  }

  /** A load that another one overtakes has failed. */
  comecou(url: string): void {
    this.#soltar(
      ({ comecou }) => comecou,
      (carga) => carga.falhar(carga.erro ?? erroDeCarga(-3, 'ERR_ABORTED', carga.url)),
    );
    const carga = this.#pedidas.find((pedida) => pedida.url === url) ?? this.#pedidas[0];
    if (carga) carga.comecou = true;
  }

  /** Told when the page has stopped, together with what did arrive. */
  falhou(codigo: number, descricao: string, url: string): void {
    const carga = this.#pedidas.find(({ comecou }) => comecou) ?? this.#pedidas[0];
    if (carga) carga.erro ??= erroDeCarga(codigo, descricao, url);
  }

  parou(): void {
    this.#soltar(
      ({ comecou, erro }) => comecou || erro !== undefined,
      ({ erro, falhar, cumprir }) => (erro ? falhar(erro) : cumprir()),
    );
  }

  /** The program asked for another place of the document that is already there. */
  chegouDentro(url: string): void {
    this.#soltar(
      (carga) => !carga.comecou && carga.url === url,
      ({ cumprir }) => cumprir(),
    );
  }

  fechou(url: string): void {
    this.#soltar(
      () => true,
      ({ falhar }) => falhar(erroDeCarga(-2, 'ERR_FAILED', url)),
    );
  }

  #soltar(quais: (carga: Carga) => boolean, como: (carga: Carga) => void): void {
    const soltas = this.#pedidas.filter(quais);
    this.#pedidas = this.#pedidas.filter((carga) => !soltas.includes(carga));
    soltas.forEach(como);
  }
}

function erroDeCarga(errno: number, code: string, url: string): Error {
  return Object.assign(new Error(`${code} (${errno}) loading '${url.slice(0, 2048)}'`), { errno, code, url });
}
