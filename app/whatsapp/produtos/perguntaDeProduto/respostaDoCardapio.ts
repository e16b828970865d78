/*
 * Builds the reply in two parts that are chosen separately: an opening, which depends on how the
 * dishes were matched and whether they are sold out, and a closing on how to order, which depends
 * on stock, the state of the chat and the link. The list of dishes stands between them.
 */
import type { MenuMatch } from './cardapio.ts';
import { linhaDoPrato, listar } from './linhas.ts';
import type { Pergunta } from './responder.ts';

/** The reply about dishes of today's menu. They live in the point of sale, so a link only opens the store's front. */
export function respostaDoCardapio(achados: readonly MenuMatch[], pergunta: Pergunta): string {
  const acabou = achados.every(({ esgotado }) => esgotado);
  // The guess is tested before sold out: dishes that are all approximate and all gone still get
  // the question, followed by the sold-out closing.
  const abertura = achados.every(({ por_aproximacao }) => por_aproximacao)
    ? `Não achei ${pergunta.alvo} escrito assim no cardápio de hoje — você quis dizer algum destes? 🤔`
    : acabou
      ? 'Está no cardápio de hoje, mas já acabou 😕'
      : 'Tem sim, é do cardápio de hoje! 🍽️';
  const comoPedir = acabou
    ? 'Responda *cardápio* para ver o que ainda tem hoje. 🙂'
    : comoPedirOPrato(pergunta);
  return `${abertura}\n${listar(achados, linhaDoPrato, ' no cardápio.')}\n\n${comoPedir}`;
}

function comoPedirOPrato({ link, montandoPedido, ofereceOPedido }: Pergunta): string {
  if (montandoPedido) return 'Me manda o *número* que eu coloco no seu pedido. 🙂';
  if (ofereceOPedido) {
    const pelaVitrine = link && `\nTambém dá para pedir pela vitrine: ${link}`;
    return `Para pedir, é só me mandar o *número* — ou responda *pedido* que eu mando o cardápio inteiro.${pelaVitrine}`;
  }
  return link
    ? `Para pedir é só entrar na vitrine: ${link}`
    : 'Se quiser pedir, é só me dizer aqui que alguém da loja te responde. 🙂';
}
