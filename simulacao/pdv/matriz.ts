import type { CaixaNoServidor, QuemProvou } from '../fabricante/caixas.ts';

/** The maker's server did answer, and the answer was no. Anything else that fails means that it was not reached. */
export class RecusaDaMatriz extends Error {
  readonly status: number;
  readonly motivo: string;
  constructor(status: number, texto: string, motivo = '') {
    super(texto);
    this.status = status;
    this.motivo = motivo;
  }
}

interface NovoCaixa {
  nome_loja: string;
  cnpj: string;
  senha: string;
  chave_mestre: string;
}

export type Matriz = ReturnType<typeof ligarMatriz>;

const LIMITE_MS = 10_000;

/** The point of sale's own line to its maker's server. `prova` is the account's token, shown by another program. */
export function ligarMatriz(api: string) {
  async function chamar(metodo: string, caminho: string, prova: string, corpo?: object) {
    const resposta = await fetch(`${api}/api/pdv/${caminho}`, {
      method: metodo,
      headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${prova}` },
      signal: AbortSignal.timeout(LIMITE_MS),
      ...(corpo && { body: JSON.stringify(corpo) }),
    });
    const dados = await resposta.json();
    if (!resposta.ok) throw new RecusaDaMatriz(resposta.status, dados.error, dados.motivo);
    return dados;
  }

  return {
    quemProvou: (prova: string): Promise<QuemProvou> => chamar('GET', 'conta', prova),
    criarCaixa: (prova: string, caixa: NovoCaixa): Promise<CaixaNoServidor> =>
      chamar('POST', 'caixas', prova, caixa),
    vincular: (prova: string, db_id: string): Promise<unknown> => chamar('POST', 'vinculo', prova, { db_id }),
    emitirNota: (db_id: string): Promise<{ chave: string }> => chamar('POST', 'nfce', '', { db_id }),
  };
}
