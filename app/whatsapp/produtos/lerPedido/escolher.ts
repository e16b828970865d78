/*
 * Reads a short reply against a list of offers and returns the chosen ones as order lines. The
 * forms are tried from most to least explicit, and the first that settles it returns, so their
 * order matters: a word such as "todas" wins over a number, and a number over a price. Null hands
 * the reply back to the caller, which then tries another reading.
 */
import type { Coisa } from '../../../lingua/leitura.ts';
import { COMUNS, lerNome } from '../procura/nome.ts';
import { doTamanho } from '../procura/procura.ts';
import type { AddOffer, ProdutoPedido } from '../tipos.ts';

/** An answer that picks by number, place, price or size, or takes them all; null for one that names something. */
export function escolher({ termo, quantia }: Coisa, opcoes: readonly AddOffer[]): ProdutoPedido[] | null {
  const so = (qual: AddOffer | undefined): ProdutoPedido[] | null =>
    qual ? [{ ...qual, quantidade: 1 }] : null;
  if (opcoes.length === 1 && termo === '')
    return so(opcoes[0])?.map((um) => ({ ...um, quantidade: quantia?.valor ?? 1 })) ?? null;
  if (quantia?.todas || quantia?.deCada || /^(?:tod[oa]s|amb[oa]s|tudo)\b/.test(termo))
    return opcoes.map((opcao) => ({ ...opcao, quantidade: quantia?.deCada ? quantia.valor : 1 }));
  if (termo === '') {
    // Places count from one, so 2 reads index 1; a negative one takes the last offer.
    if (quantia?.lugar) return so(opcoes.at(quantia.lugar > 0 ? quantia.lugar - 1 : -1));
    return quantia?.contada && quantia.medida === 'unidades' ? so(opcoes[quantia.valor - 1]) : null;
  }
  const numero = /^(?:numero |opcao )?(\d{1,2})$/.exec(termo)?.[1];
  // Of three offers "opcao 2" takes index 1, while "7" finds none and falls through.
  if (numero && opcoes[Number(numero) - 1]) return so(opcoes[Number(numero) - 1]);
  const lugar = LUGARES.find(([forma]) => forma.test(termo))?.[1];
  if (lugar !== undefined) return so(opcoes.at(lugar));
  // Sorting a copy keeps the shown order, which "tanto faz" below relies on for its first offer.
  const porPreco = opcoes.toSorted((a, b) => a.preco - b.preco);
  if (/\b(?:barat|em conta|menor preco)/.test(termo)) return so(porPreco[0]);
  if (/\b(?:mais car|melhor)/.test(termo)) return so(porPreco.at(-1));
  if (/\b(?:tanto faz|qualquer|tanto fez|que tiver|que sabe|voce escolhe)\b/.test(termo))
    return so(opcoes[0]);
  const pecas = lerNome(termo);
  if (termo.split(' ').every((palavra) => COMUNS.has(palavra) || palavra === 'a' || palavra === 'o')) {
    // The plainest offer is the one whose name has the fewest parts; a tie decides nothing.
    const [curta, outra] = opcoes.toSorted((a, b) => lerNome(a.nome).length - lerNome(b.nome).length);
    return curta && lerNome(curta.nome).length !== lerNome(outra?.nome ?? '').length ? so(curta) : null;
  }
  const [tamanho] = pecas;
  if (/\b(?:maior|menor)\b/.test(termo)) {
    // Two offers of that size leave the choice open, hence null.
    const [uma, outra] = doTamanho(opcoes, /maior/.test(termo) ? 'grande' : 'pequeno');
    return outra ? null : so(uma);
  }
  void tamanho;
  return null;
}

const LUGARES: readonly (readonly [RegExp, number])[] = [
  [/^(?:primeir[oa]|de cima)\b/, 0],
  [/^segund[oa]\b/, 1],
  [/^terceir[oa]\b/, 2],
  [/^(?:ultim[oa]|de baixo)\b/, -1],
];
