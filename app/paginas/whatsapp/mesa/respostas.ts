import { mensagemDe } from '../../../base/resposta.ts';
import { registroDe, textoDe } from '../../../base/valores.ts';

export type Recusa = { ok: false; erro: string };

/**
 * What the program answered, or a refusal with a sentence to show. `senao` is that sentence when the program gave
 * none; `falhou` begins it, before the reason, when the question itself did not get through.
 */
export async function respostaDe<T extends object>(
  pergunta: Promise<T>,
  senao: string,
  falhou = senao,
): Promise<Exclude<T, { ok: false }> | Recusa> {
  try {
    const resposta: T = await pergunta;
    if (!recusou(resposta)) return resposta as Exclude<T, { ok: false }>;
    return { ok: false, erro: textoDe(registroDe(resposta).erro) || senao };
  } catch (erro) {
    const motivo = mensagemDe(erro);
    return { ok: false, erro: falhou && motivo ? `${falhou}: ${motivo}` : senao };
  }
}

export const recusou = (resposta: object): resposta is Recusa => registroDe(resposta).ok === false;
