import { semAcentos } from '../../lingua/frases.ts';
import { emReais } from '../dinheiroFalado.ts';
import { comVirgula } from '../falas.ts';
import type { TillProduct } from '../tipos.ts';
import { ehPesado, emUnidades, unidadeDe } from '../unidades.ts';
import type { NumberedCatalogue } from './tipos.ts';

/** The products that a request shows. All others the AI has to search for. */
const TETO_DO_CATALOGO = 600;

/**
 * Numbers all products, and chooses those that the AI is shown: what is in the cart always, then what is being talked
 * about, then the rest from the top.
 */
export function catalogoNumerado(
  catalogo: readonly TillProduct[],
  carrinho: readonly { codigo: string }[],
  assuntos: readonly string[],
): NumberedCatalogue {
  const noCarrinho = new Set(carrinho.map(({ codigo }) => codigo));
  const escolhidos = new Set(catalogo.filter(({ id }) => noCarrinho.has(id)));
  const escolher = (serve: (produto: TillProduct) => boolean) => {
    for (const produto of catalogo) {
      if (escolhidos.size >= TETO_DO_CATALOGO) return;
      if (serve(produto)) escolhidos.add(produto);
    }
  };
  if (assuntos.length > 0) {
    escolher(({ nome }) => {
      const simples = semAcentos(nome);
      return assuntos.some((assunto) => simples.includes(assunto));
    });
  }
  escolher(() => true);

  const numerados = catalogo.map((produto, lugar) => [lugar + 1, produto] as const);
  return {
    porNumero: new Map(numerados),
    porId: new Map(numerados.map(([numero, { id }]) => [id, numero])),
    linhas: numerados.filter(([, produto]) => escolhidos.has(produto)).map(linhaDoProduto),
    cortado: escolhidos.size < catalogo.length,
    total: catalogo.length,
  };
}

/** Goods by weight come in fractions that no scale shows. */
export const quantidadeEmTexto = (quantidade: number): string => comVirgula(Number(quantidade.toFixed(3)));

function linhaDoProduto([numero, produto]: readonly [number, TillProduct]): string {
  const { nome, preco, estoque } = produto;
  const unidade = unidadeDe(produto);
  const varios = unidade && (ehPesado(produto) ? 'kg' : emUnidades(estoque, unidade));
  // A line break in a name would begin a line of its own.
  const emUmaLinha = nome.replace(/\s+/g, ' ').trim();
  return `${numero} | ${emUmaLinha} | ${emReais(preco)}${unidade ? ` ${unidade.cada}` : ''} | estoque ${quantidadeEmTexto(estoque)}${varios ? ` ${varios}` : ''}`;
}
