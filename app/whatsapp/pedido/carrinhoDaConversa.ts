import { emReais, valorDe } from '../../base/reais.ts';
import { registroDe, textoDe } from '../../base/valores.ts';
import { simplificar } from '../../lingua/frases.ts';
import { MAXIMO_CONFIRMADO, MAXIMO_POR_ITEM } from '../../produtos/limites.ts';
import type { CartLine, LinhaDePrato } from '../../produtos/tipos.ts';
import { padraoDaResposta, preencher } from './respostas.ts';
import type { MenuDish } from './tipos.ts';

/** A dish as the customer sees it. Its number is its place in the list: a dish that runs out keeps its own. */
export interface NumberedDish {
  numero: number;
  codigo: string;
  nome: string;
  preco: number;
  esgotado: boolean;
  foto: string;
  descricao: string;
}

/** What a message asks for by dish numbers. A number that cannot be served is always in one of the last three. */
interface LeituraDosNumeros {
  itens: LinhaDePrato[];
  acabaram: NumberedDish[];
  /** Not on today's menu. */
  naoAchei: number[];
  /** Asked for in a quantity that is no order but a slip. */
  demais: number[];
}

/** The one place where dishes get their numbers: menu text, poster and reading must agree. */
export function cardapioNumerado(pratos: readonly MenuDish[]): NumberedDish[] {
  return pratos.map((cru, lugar) => {
    const prato = registroDe(cru);
    return {
      numero: lugar + 1,
      codigo: textoDe(prato.codigo),
      nome: textoDe(prato.nome).trim(),
      preco: valorDe(prato.preco),
      esgotado: Boolean(prato.esgotado),
      foto: textoDe(prato.foto).trim(),
      descricao: textoDe(prato.descricao).trim(),
    };
  });
}

/**
 * The dish numbers of a message, in its order. The quantity comes first: "2x3" and "2 do 3" are two of dish 3. Any
 * other number is a dish.
 */
function numerosPedidos(texto: string): { numero: number; quantidade: number }[] {
  return Array.from(
    simplificar(texto).matchAll(/(\d+) ?(?:x ?(?:(?:os?|as?|d[oae]) ?)?|d[oa] (?:numero )?)(\d+)|\d+/g),
    ([sozinho, quantidade, numero]) => ({
      numero: inteiroDe(numero ?? sozinho),
      quantidade: inteiroDe(quantidade ?? '1'),
    }),
  ).filter(({ numero, quantidade }) => numero > 0 && quantidade > 0);
}

export function separarPedido(texto: string, cardapio: readonly MenuDish[]): LeituraDosNumeros {
  const pratos = cardapioNumerado(cardapio);
  const itens: LinhaDePrato[] = [];
  const acabaram = new Set<NumberedDish>();
  const naoAchei = new Set<number>();
  const demais = new Set<number>();
  for (const { numero, quantidade } of numerosPedidos(texto)) {
    const prato = pratos[numero - 1];
    if (!prato) naoAchei.add(numero);
    else if (prato.esgotado) acabaram.add(prato);
    else if (quantidade > MAXIMO_POR_ITEM) demais.add(numero);
    else itens.push({ numero, codigo: prato.codigo, nome: prato.nome, preco: prato.preco, quantidade });
  }
  return { itens, acabaram: [...acabaram], naoAchei: [...naoAchei], demais: [...demais] };
}

/** A new cart. What is already in it grows in its line, up to the most that one item may have. */
export function somarAoCarrinho(carrinho: readonly CartLine[], novas: readonly CartLine[]): CartLine[] {
  const linhas = new Map<string | number, CartLine>();
  for (const linha of [...carrinho, ...novas]) {
    // Ids are text and dish numbers are numbers, so that the two kinds never meet.
    const chave = linha.produto ?? linha.numero;
    const ja = linhas.get(chave);
    const quantidade = Math.min(MAXIMO_CONFIRMADO, (ja?.quantidade ?? 0) + linha.quantidade);
    linhas.set(chave, { ...(ja ?? linha), quantidade });
  }
  return [...linhas.values()];
}

export const totalDoCarrinho = (carrinho: readonly CartLine[]): number =>
  carrinho.reduce((total, { preco, quantidade }) => total + preco * quantidade, 0);

/** Empty without dishes: there is no menu to send. `modelo` is the shop's own wording around the dishes. */
export function textoDoCardapio(
  cardapio: readonly MenuDish[],
  nomeDaLoja: string,
  modelo: string | null = null,
): string {
  if (cardapio.length === 0) return '';
  const numerados = cardapioNumerado(cardapio);
  const exemplo = exemploDeNumeros(numerados);
  const pratos = numerados
    .map(({ numero, nome, preco, esgotado }) =>
      esgotado ? `*${numero}* — ~${nome}~ (acabou hoje)` : `*${numero}* — ${nome} — ${emReais(preco)}`,
    )
    .join('\n');
  const deSempre = exemplo ? padraoDaResposta('cardapio') : TUDO_ACABOU;
  return preencher(modelo?.trim() || deSempre, { loja: nomeDaLoja.trim(), pratos, exemplo });
}

const TUDO_ACABOU = '*Cardápio de hoje — {loja}*\n\n{pratos}\n\nPor hoje acabou tudo 😕';

/** Up to three numbers that can be ordered, to show how an order is written; empty when everything is sold out. */
export function exemploDeNumeros(pratos: readonly NumberedDish[]): string {
  const tem = pratos.filter(({ esgotado }) => !esgotado).map(({ numero }) => numero);
  return [...new Set([tem[0], tem[Math.ceil(tem.length / 2) - 1], tem.at(-1)])].join(', ');
}

export function textoDoCarrinho(carrinho: readonly CartLine[]): string {
  return carrinho.length === 0 ? '' : `*Seu pedido até agora:*\n\n${linhasETotal(carrinho)}`;
}

/** The cart without its heading. */
export function linhasETotal(carrinho: readonly CartLine[]): string {
  const linhas = carrinho.map(
    ({ nome, preco, quantidade }) =>
      `• ${quantidade > 1 ? `${quantidade}x ` : ''}${nome} — ${emReais(preco * quantidade)}`,
  );
  return [...linhas, '', `*Total: ${emReais(totalDoCarrinho(carrinho))}*`].join('\n');
}

/** Empty when everything could be served. */
export function textoDoQueFaltou({ acabaram, naoAchei, demais }: Omit<LeituraDosNumeros, 'itens'>): string {
  const linhas: string[] = [];
  if (acabaram.length > 0) {
    linhas.push(`Acabou hoje: ${acabaram.map(({ numero, nome }) => `*${numero}* — ${nome}`).join(', ')} 😕`);
  }
  if (naoAchei.length === 1) linhas.push(`Não achei o *${naoAchei[0]}* no cardápio de hoje 🤔`);
  if (naoAchei.length > 1) {
    linhas.push(`Não achei estes no cardápio de hoje: *${naoAchei.join(', ')}* 🤔`);
  }
  if (demais.length > 0) {
    const numeros = demais.join(', ');
    linhas.push(`Você pediu muitos do *${numeros}* — me diga de novo quantos, até ${MAXIMO_POR_ITEM}.`);
  }
  return linhas.join('\n');
}

/** A pasted payment code has more digits than a number holds; it must stay readable in the notice. */
const inteiroDe = (digitos: string): number => Math.min(Number(digitos), Number.MAX_SAFE_INTEGER);
