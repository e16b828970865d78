/*
 * Tells when an answer offers to close an order, or calls it closed, while its value is under the
 * shop's minimum. Amounts are compared in centavos, and an absent or zero minimum ends the check.
 */
import type { Sabe } from './saber.ts';
import type { Frase } from './trechos.ts';

const FECHA =
  /\b(?:(?:posso|podemos|quer|vamos|pode|da pra|ja da pra|so) (?:ja |que eu )?(?:fech|finaliz)\w+|finalizad[oa]|pedido (?:ja )?(?:esta )?(?:fechad|finalizad|confirmad)o)\b/;

/** "Já dá pra fechar", below the least that the shop takes an order for. */
export function fechaAbaixoDoMinimo(frases: readonly Frase[], { dados, contas, carrinho }: Sabe): boolean {
  const minimo = Math.round((dados.loja?.pedido_minimo ?? 0) * 100);
  const dita = frases.flatMap((frase) => frase.flatMap(({ palavras }) => palavras)).join(' ');
  // A sentence that denies, or names the minimum or what is missing, already tells her, so nothing
  // is raised.
  if (minimo === 0 || !FECHA.test(dita) || /\b(?:nao|minimo|falta\w*|completa\w*)\b/.test(dita)) return false;
  const taxa = contas.find(({ como }) => como === 'taxa')?.centavos ?? 0;
  const noCarrinho = carrinho.reduce(
    (soma, { produto, quantidade }) => soma + Math.round(produto.preco * 100) * quantidade,
    0,
  );
  // The minimum is held against the goods alone: a highest amount of 4500 with a fee of 500 counts
  // as 4000. The 0 keeps an empty list from giving -Infinity.
  const maior = Math.max(0, ...contas.map(({ centavos }) => centavos ?? 0)) - taxa;
  return Math.max(maior, noCarrinho) > 0 && Math.max(maior, noCarrinho) < minimo;
}
