import QRCode from 'qrcode';
import { emReais } from '../valores.ts';
import type { ItemDaVenda } from './caixa.ts';

/** How many lines of the cart go to the customer's screen. */
const LINHAS = 12;

let contada: Promise<unknown> = Promise.resolve();

/** One after the other: sent at once, the empty cart of a sale that is over can overtake its thanks. */
function mostrar(acao: string, ...pedacos: string[]): void {
  const contar = () => fetch('/api/caixa/visor', { method: 'POST', body: JSON.stringify({ acao, pedacos }) });
  contada = contada.then(contar).catch(() => {});
}

export function mostrarCarrinho(itens: readonly ItemDaVenda[], total: number, nomeDaLoja: string): void {
  if (itens.length === 0) {
    mostrar('descanso', '', nomeDaLoja);
    return;
  }
  const quantos = itens.reduce((soma, { quantidade }) => soma + quantidade, 0);
  const carrinho = {
    itens: itens.slice(-LINHAS).map((item) => ({ n: item.nome, q: item.quantidade, t: emReais(item.total) })),
    acima: Math.max(0, itens.length - LINHAS),
    qtd: `${quantos} ${quantos === 1 ? 'item' : 'itens'}`,
    total: emReais(total),
  };
  mostrar('carrinho', JSON.stringify(carrinho));
}

/** The code to pay by, on the customer's screen too. Answers the picture. */
export async function desenharPix(codigo: string, total: number): Promise<string> {
  const imagem = await QRCode.toDataURL(codigo, { margin: 2, scale: 8 });
  mostrar('pix', imagem.replace(/^.*,/, ''), emReais(total));
  return imagem;
}

export function agradecer(nomeDaLoja: string): void {
  mostrar('mensagem', 'Obrigado, volte sempre!', nomeDaLoja);
}
