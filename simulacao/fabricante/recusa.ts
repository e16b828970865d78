/** The server's "no", thrown from wherever it is found; the route table answers it as a status and `{error}`, with further fields when given. */
export class Recusa extends Error {
  readonly status: number;
  readonly dados: object;
  constructor(status: number, texto: string, dados: object = {}) {
    super(texto);
    this.status = status;
    this.dados = dados;
  }
}
