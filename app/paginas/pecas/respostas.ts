import { ehFalha, type Falha } from '../../base/ponte/contrato.ts';
import { mensagemDe } from '../../base/resposta.ts';

/**
 * What the program answered, or a failure with a sentence to show. `senao` is that sentence when the program gave
 * none; `falhou` begins it, before the reason, when the question itself did not get through.
 */
export async function respostaDe<T extends object>(
  pergunta: Promise<T | Falha>,
  senao: string,
  falhou = senao,
): Promise<Exclude<T, { ok: false }> | Falha> {
  try {
    const resposta = await pergunta;
    if (ehFalha(resposta)) return { ok: false, erro: resposta.erro || senao };
    return resposta as Exclude<T, { ok: false }>;
  } catch (erro) {
    const motivo = mensagemDe(erro);
    return { ok: false, erro: falhou && motivo ? `${falhou}: ${motivo}` : senao };
  }
}
