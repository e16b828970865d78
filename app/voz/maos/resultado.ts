import type { ActionOutcome } from './tipos.ts';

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
