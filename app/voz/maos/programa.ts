import { paraAPagina } from '../../base/naPagina.ts';
import { PRAZO_ESTOURADO } from '../../base/prazo.ts';
import type { Pergunta } from '../balcao/pergunta.ts';
import { JS_SEM_MODAL } from '../caixa/modal.ts';
import type { EstadoDaPagina } from '../caixa/pagina.ts';
import type { TillProduct } from '../tipos.ts';
import type { ActionOutcome } from './tipos.ts';

/** What the voice reaches of the program around it. */
export interface ProgramBridge {
  trocar(aba: string): unknown;
  /** Runs a script in the till's page: null without a page, `PRAZO_ESTOURADO` while the script still works. */
  noCaixa(codigo: string): Promise<unknown>;
  naVitrine(codigo: string): Promise<unknown>;
  abrirNaVitrine(aba: string, cartao?: string): unknown;
}

export interface ComPrograma {
  programa: ProgramBridge;
}

export interface Mundo extends ComPrograma {
  catalogo: readonly TillProduct[];
  /** Leaves a question for the next utterance. */
  perguntar(pergunta: Pergunta): void;
}

export const SEM_CAIXA = 'O caixa não está aberto neste computador.';

/** The page goes on with what it was told to do. Whoever says that it failed has it done twice. */
export class TerminandoNaTela extends Error {
  override message = 'Mandei fazer — está terminando na tela.';
}

/** The same as what became of an action. */
export const TERMINANDO_NA_TELA: ActionOutcome = {
  ok: true,
  texto: new TerminandoNaTela().message,
  dizer: 'Está terminando na tela.',
};

/** A script of ours that only reads; late is as good as never. Each script says itself what it answers. */
export async function lerNoCaixa<R>(programa: ProgramBridge, codigo: string): Promise<R | null> {
  const lido = await programa.noCaixa(codigo);
  return lido === PRAZO_ESTOURADO ? null : (lido as R | null);
}

/** A script of ours that changes something, whatever is in front. */
export async function mudarNoCaixa<R>(programa: ProgramBridge, codigo: string): Promise<R | null> {
  const feito = await programa.noCaixa(codigo);
  if (feito === PRAZO_ESTOURADO) throw new TerminandoNaTela();
  return feito as R | null;
}

/** Brings the till to the front and does something there. What the voice showed before would cover it. */
export function fazerNoCaixa<R>({ programa }: ComPrograma, codigo: string): Promise<R | null> {
  programa.trocar('pdv');
  return mudarNoCaixa(programa, `${JS_SEM_MODAL}, ${codigo}`);
}

const JS_DA_VENDA_FECHANDO = paraAPagina(() =>
  Reflect.get(window, 'finalizandoAgora')
    ? { ok: false, motivo: 'Tem uma venda fechando agora. Tente de novo.' }
    : null,
);

/**
 * Changes the sale on the screen. While the customer's card is waited for that is still the sale before: what came
 * into it now would be lost with its cart, or taken home unpaid.
 */
export const mexerNaVenda = <R>(mundo: ComPrograma, codigo: string): Promise<R | null> =>
  fazerNoCaixa(mundo, `${JS_DA_VENDA_FECHANDO} ?? ${codigo}`);

declare const state: EstadoDaPagina;
declare const pixVenda: { qrTexto?: string } | null;

const JS_DO_CLIENTE_PAGANDO = paraAPagina(() => {
  const aberto = document.getElementById('paymentModal')?.classList.contains('active');
  const temCodigo = typeof pixVenda !== 'undefined' && Boolean(pixVenda?.qrTexto);
  const valorLivre = typeof state !== 'undefined' && Boolean(state.personalizado);
  return aberto && (temCodigo || valorLivre)
    ? { ok: false, motivo: 'Não mexi na venda: tem um pagamento esperando na tela. Feche ele primeiro.' }
    : null;
});

/** Changes what the sale comes to. A code that a customer is about to pay would still ask for the amount before. */
export const mudarOTotal = <R>(mundo: ComPrograma, codigo: string): Promise<R | null> =>
  mexerNaVenda(mundo, `${JS_DO_CLIENTE_PAGANDO} ?? ${codigo}`);
