import type { Ato, Coisa } from '../../lingua/leitura.ts';
import type { AtoDoBalcao, PerguntaDoBalcao } from '../../lingua/lerBalcao.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import type { ScreenEntry } from '../tipos.ts';
import type { Duvida, LinhaDaVenda } from './naVenda/venda.ts';

/** What the voice asked last, for the next utterance to answer. */
export type Pergunta =
  /** Which product, or how much of it; `depois` is done once all of it is settled. */
  | { tipo: 'qual'; duvidas: readonly Duvida[]; depois: readonly VoiceAction[] }
  /** Which line of the sale: the sentence is then read again. */
  | { tipo: 'linha'; atos: readonly Ato<AtoDoBalcao>[]; coisa: Coisa; linhas: readonly LinhaDaVenda[] }
  /** Done after a plain yes, and by no other answer. */
  | { tipo: 'certo'; acoes: readonly VoiceAction[] }
  /** The change money with which the till opens. */
  | { tipo: 'gaveta' }
  | { tipo: 'tela'; opcoes: readonly ScreenEntry[] };

/** As the examples name it. With one option alone a yes or a no is expected. */
export function comoSeLe(pergunta: Pergunta | null): PerguntaDoBalcao {
  switch (pergunta?.tipo) {
    case undefined:
      return '';
    case 'certo':
    case 'gaveta':
      return pergunta?.tipo ?? '';
    case 'qual': {
      const [duvida] = pergunta?.tipo === 'qual' ? pergunta.duvidas : [];
      return duvida?.opcoes.length === 1 && !duvida.aGranel ? 'certo' : 'qual';
    }
    default:
      return 'qual';
  }
}
