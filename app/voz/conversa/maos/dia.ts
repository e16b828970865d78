/*
 * Opens and closes the till, records money taken out or put in, and opens the drawer. Opening and
 * closing end in a ready sentence, and `peloTexto` judges by its beginning whether anything was
 * done. The movements and the drawer go through `contar` instead, which trusts the `ok` of the
 * script's answer and takes the page's own reason when it refuses.
 */
import { jsDeAbrirOCaixa } from '../../caixa/abertura.ts';
import { JS_DE_ABRIR_A_GAVETA, jsDoMovimento } from '../../caixa/gaveta.ts';
import { reaisDaVoz } from '../../dinheiroFalado.ts';
import { type CommandResult, respostaDoComando } from '../../falas.ts';
import { type ComPrograma, fazerNoCaixa, mudarNoCaixa } from '../../fazer/programa.ts';
import type { Acao, ActionOutcome } from '../tipos.ts';
import type { Maos } from './maos.ts';
import { contar, FALTA_CONFIRMAR, pelasRegras, peloTexto } from './resultado.ts';

export async function abrirCaixa({ valor }: Acao<'abrir_caixa'>, maos: Maos): Promise<ActionOutcome> {
  // No answer is treated as a failed command, so `respostaDoComando` still has something to word.
  const feito = (await fazerNoCaixa<CommandResult>(maos, jsDeAbrirOCaixa(valor))) ?? { ok: false };
  const texto = respostaDoComando({ tipo: 'abrirCaixa', valor }, feito);
  // The till stays closed until somebody answers.
  if (feito.pergunta) return { ok: true, texto, dizer: 'Quanto tem de troco na gaveta?' };
  // The test against null lets an opening with 0 report its amount too. Spreading false or
  // undefined adds no field.
  return { ...peloTexto(texto), ...(feito.aberto && valor !== null && { valores: [valor] }) };
}

export async function fecharCaixa(maos: Maos): Promise<ActionOutcome> {
  const fechado = await pelasRegras({ tipo: 'fecharCaixa' }, 'Não consegui fechar o caixa.', maos);
  // The open confirmation is recognised by the word `Confirme` in the sentence. If that wording
  // changes, the outcome loses its `dizer`.
  return fechado.texto.includes('Confirme') ? { ...fechado, dizer: FALTA_CONFIRMAR } : fechado;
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
