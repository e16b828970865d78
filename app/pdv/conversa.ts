import { falhaDaRede } from '../base/resposta.ts';
import { ehRegistro, type Registro } from '../base/valores.ts';
import type { PdvLink } from './ligacao.ts';

interface Pergunta {
  /** Path of one of the point of sale's local routes. */
  rota: string;
  campos?: object;
  /** After how long without the whole answer it counts as none. */
  segundos: number;
  buscar?: typeof fetch | undefined;
}

interface RespostaDoPdv {
  /** The status was a success. */
  aceita: boolean;
  /** Undefined when the body was no JSON object; null when it was JSON's own null. */
  corpo: Registro | null | undefined;
}

/**
 * One question to the point of sale on this computer, with the key of its link file. Rejects, with a reason fit to be
 * shown, when no answer came: that is never a no.
 */
export async function perguntarAoPdv(
  { chave, porta }: PdvLink,
  { rota, campos, segundos, buscar = fetch }: Pergunta,
): Promise<RespostaDoPdv> {
  try {
    const resposta = await buscar(`http://127.0.0.1:${porta}${rota}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ ...campos, chave }),
      signal: AbortSignal.timeout(segundos * 1000),
    });
    return { aceita: resposta.ok, corpo: lerCorpo(await resposta.text()) };
  } catch (erro) {
    throw new Error(falhaDaRede(erro, segundos));
  }
}

function lerCorpo(corpo: string): Registro | null | undefined {
  try {
    const lido: unknown = JSON.parse(corpo);
    return lido === null || ehRegistro(lido) ? lido : undefined;
  } catch {
    return undefined;
  }
}
