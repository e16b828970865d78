/*
 * Opens and closes the till and handles the cash drawer. Opening and closing go through
 * `fazerNoCaixa` and read the flags of the reply here, because the page may already be in the
 * wanted state or still need a person. Drawer movements go through `mudarNoCaixa`, and `contar`
 * turns their reply into the sentence to be said.
 */
import { JS_DE_FECHAR_O_CAIXA, jsDeAbrirOCaixa } from '../caixa/abertura.ts';
import { JS_DE_ABRIR_A_GAVETA, jsDoMovimento } from '../caixa/gaveta.ts';
import { emReaisFalado, reaisDaVoz } from '../dinheiroFalado.ts';
import type { Maos } from './maos.ts';
import { type ComPrograma, fazerNoCaixa, mudarNoCaixa, SEM_CAIXA } from './programa.ts';
import { contar, FALTA_CONFIRMAR, naoDeu } from './resultado.ts';
import type { Acao, ActionOutcome } from './tipos.ts';

/**
 * What the page replies to an attempt to open. The flags are tested in the order `ja`, `pergunta`,
 * `aberto`, and the first that holds decides the answer.
 */
interface Abertura {
  /** It was open already. */
  ja?: boolean;
  /** The page waits for the change money. */
  pergunta?: boolean;
  aberto?: boolean;
}

export async function abrirCaixa({ valor }: Acao<'abrir_caixa'>, maos: Maos): Promise<ActionOutcome> {
  const feito = await fazerNoCaixa<Abertura & { ok: boolean }>(maos, jsDeAbrirOCaixa(valor));
  if (!feito?.ok) return naoDeu(SEM_CAIXA);
  if (feito.ja) return naoDeu('O caixa já está aberto.');
  // The till stays closed until somebody answers.
  if (feito.pergunta) {
    // Registers the pending question, so that the next utterance can be taken as the amount in the
    // drawer. The outcome is still ok, since asking is the expected course when no amount is
    // known.
    maos.perguntar({ tipo: 'gaveta' });
    return {
      ok: true,
      texto:
        'Quanto tem de troco na gaveta? Diga: abre o caixa com, e o valor. Ou digite e toque em Abrir Caixa.',
      dizer: 'Quanto tem de troco na gaveta?',
    };
  }
  // Success needs both the page's `aberto` and an amount, because the sentence quotes it. Anything
  // else sends the user to the screen for the reason.
  return feito.aberto && valor !== null
    ? { ok: true, texto: `Caixa aberto com ${emReaisFalado(valor)} de troco.`, valores: [valor] }
    : naoDeu('Não consegui abrir o caixa. O motivo está na tela.');
}

export async function fecharCaixa(maos: Maos): Promise<ActionOutcome> {
  // An ok reply does not mean closed: the page has put up its confirmation, and a person has to
  // finish there.
  const feito = await fazerNoCaixa<{ ok: boolean; jaFechado?: true }>(maos, JS_DE_FECHAR_O_CAIXA);
  if (!feito?.ok) return naoDeu(SEM_CAIXA);
  return feito.jaFechado
    ? naoDeu('O caixa já está fechado.')
    : { ok: true, texto: 'Confirme na tela para fechar o caixa.', dizer: FALTA_CONFIRMAR };
}

/** Money taken out of the drawer or put into it. */
export const movimentar = (
  { tipo, valor, texto }: Acao<'sangria' | 'suprimento'>,
  { programa }: ComPrograma,
): Promise<ActionOutcome> =>
  contar<{ valor: number }>(
    mudarNoCaixa(programa, jsDoMovimento(tipo, valor, texto)),
    'Não consegui registrar.',
    ({ valor }) => ({
      texto: `Registrei ${tipo === 'sangria' ? 'a sangria' : 'o suprimento'} de ${reaisDaVoz(valor)}.`,
      valores: [valor],
    }),
  );

export const abrirAGaveta = ({ programa }: ComPrograma): Promise<ActionOutcome> =>
  contar(mudarNoCaixa(programa, JS_DE_ABRIR_A_GAVETA), 'Não consegui abrir a gaveta.', () => ({
    texto: 'Abri a gaveta.',
  }));
