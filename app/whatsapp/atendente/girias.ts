import { recente } from './limites.ts';
import type { SlangVote, Vez } from './tipos.ts';

const MINUTOS_PARA_APRENDER = 5;

interface OQueAMensagemAchou {
  /** Terms that found nothing. */
  naoAchei: readonly string[];
  /** The id of the only product that was meant. */
  certo: string | null;
  /** When the message only picked one of several products: the message that they were asked for in. */
  leituraDaDuvida?: number | undefined;
}

/**
 * Whoever asks for a "palitinho" that nobody knows and then writes "amstel long neck" has taught a word. One word and
 * one product, or nothing is learnt; the shopkeeper confirms it.
 */
export function aprender(
  { estado, agora }: Vez,
  { naoAchei, certo, leituraDaDuvida }: OQueAMensagemAchou,
): SlangVote | null {
  const { naoAchado, leitura } = estado;
  const valendo = naoAchado && recente(naoAchado.em, MINUTOS_PARA_APRENDER, agora) ? naoAchado : null;
  // A doubt that came with the unknown word is no other way of saying it.
  const maisNova = leituraDaDuvida === undefined || (valendo !== null && leituraDaDuvida > valendo.leitura);
  const [termo, outro] = naoAchei;
  if (certo && !termo && valendo && maisNova) {
    estado.naoAchado = null;
    return { termo: valendo.termo, produto: certo };
  }
  // Of two unknown words nobody can tell which one the next message rewrites.
  if (termo) estado.naoAchado = outro ? null : { termo, em: agora, leitura };
  else estado.naoAchado = valendo;
  return null;
}
