import { fazer } from '../../fazer/fazer.ts';
import { TerminandoNaTela } from '../../fazer/programa.ts';
import type { VoiceCommand } from '../../tipos.ts';
import type { ActionOutcome } from '../tipos.ts';
import type { Maos } from './maos.ts';

export const SEM_CAIXA = 'O caixa não está aberto neste aparelho.';
export const FALTA_CONFIRMAR = 'Falta confirmar na tela.';

/** What a script answers: what it did, or why the page refuses. Null without a page. */
export type Resposta<R> = ({ ok: true } & R) | { ok: false; motivo?: string; perigo?: true } | null;

export const naoDeu = (texto: string): ActionOutcome => ({ ok: false, texto });
export const NAO_CONSEGUI = naoDeu('Não consegui fazer agora.');

/** `senao` is said when the page refuses and gives no reason. */
export async function contar<R>(
  resposta: Promise<Resposta<R>>,
  senao: string,
  feito: (oQue: R) => Omit<ActionOutcome, 'ok'>,
): Promise<ActionOutcome> {
  const lida = await resposta;
  return lida?.ok ? { ok: true, ...feito(lida) } : naoDeu(lida?.motivo || senao);
}

/** By these beginnings the sentences of the rules say that nothing was done. */
const RECUSA = /^(?:Não |O caixa (?:não|já|está fechado)|Esta é a conta|Tem uma venda fechando)/;

export const peloTexto = (texto: string): ActionOutcome => ({ ok: !RECUSA.test(texto), texto });

/** As if it had been said to the rules. `senao` is said when they fail. */
export async function pelasRegras(comando: VoiceCommand, senao: string, maos: Maos): Promise<ActionOutcome> {
  try {
    return peloTexto((await fazer(comando, maos)).resposta);
  } catch (erro) {
    if (erro instanceof TerminandoNaTela) throw erro;
    return naoDeu(senao);
  }
}
