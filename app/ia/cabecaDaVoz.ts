import { chaveValida } from './chave.ts';
import type { GeminiClient, MensagemDoChat } from './ia.ts';

/** What rewrites a phrase heard at the counter into a command that the rules know. */
export const cabecaDaVozPelaGemini = (ia: Pick<GeminiClient, 'completar'>, lerChave: () => string) => ({
  estado: (): 'pronto' | 'sem-chave' => (chaveValida(lerChave()) ? 'pronto' : 'sem-chave'),
  comandar: (mensagens: readonly MensagemDoChat[]): Promise<string | null> => ia.completar(mensagens),
});
