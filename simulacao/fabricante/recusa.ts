/** The server's "no", thrown from wherever it is found; the route table answers it as a status and `{error}`. */
export class Recusa extends Error {
  readonly status: number;
  constructor(status: number, texto: string) {
    super(texto);
    this.status = status;
  }
}
