/** Answers a question that was asked lately without thinking again. */
export type Memoria<R> = (pergunta: string, responder: () => R) => R;

/** Holds the latest answers, and never more than so many. */
export function memoria<R>(quantas: number): Memoria<R> {
  let novas = new Map<string, R>();
  let velhas = novas;
  return (pergunta, responder) => {
    const ja = novas.get(pergunta);
    if (ja !== undefined) return ja;
    const resposta = velhas.get(pergunta) ?? responder();
    if (novas.size >= quantas / 2) {
      velhas = novas;
      novas = new Map();
    }
    novas.set(pergunta, resposta);
    return resposta;
  };
}
