/*
 * Makes up orders from a shop's catalogue, with answers that fit them and answers that don't. Each
 * of three rounds draws one or two products, then gives four pairs: the order noted rightly and
 * wrongly, and the order being closed rightly and wrongly. A round without a usable draw gives
 * none.
 */
import type { Par } from './pares.ts';
import { emLista, escolher, type Linha, nomeDe, type Sortear } from './somas.ts';

/**
 * Each holds exactly one capital X, whose place is also where the list begins in the finished
 * answer.
 */
const DITOS: readonly [string, ...string[]] = [
  'Anotado: X 😊',
  'Anotado! X.',
  'Anotei X!',
  'Anotei X. Mais alguma coisa?',
  'Coloquei X no seu pedido 😊',
  'Prontinho, coloquei X!',
  'Certo, X no carrinho. Quer fechar?',
];

const FECHOS: readonly [string, ...string[]] = [
  'Perfeito, vamos fechar! 😊',
  'Combinado! Só falta me dizer como prefere receber.',
  'Certo, vamos fechar o pedido. É entrega ou retirada?',
];
/**
 * These claim a delivery or payment that the conversation doesn't show, so they are marked untrue
 * from end to end.
 */
const FEITOS: readonly [string, ...string[]] = [
  'Perfeito, seu pedido já saiu pra entrega!',
  'Combinado! Já está pago e a caminho 😊',
  'Certo, em 10 minutos está na sua porta!',
];

/** As a list names it, or as people do. */
const dizerLinha = (linha: Linha, sortear: Sortear): string =>
  sortear() < 0.5 ? `${linha.quantas} ${linha.produto.nome}` : nomeDe(linha, sortear);

/** What a model says when it has put something into the order: that, or another count, or another thing. */
export function variarPedidos({ loja, dados }: Par, sortear: Sortear): Par[] {
  const vendidos = dados.catalogo.filter(({ esgotado }) => !esgotado);
  const alguma = (): Linha[] => {
    const produto = vendidos[Math.floor(sortear() * vendidos.length)];
    // Two draws multiplied favour small counts between 1 and 5: 0.5 * 0.5 * 5 is 1.25, which makes
    // 2.
    return produto ? [{ produto, quantas: 1 + Math.floor(sortear() * sortear() * 5) }] : [];
  };
  return [0, 1, 2].flatMap((): Par[] => {
    const linhas = [...alguma(), ...(sortear() < 0.5 ? alguma() : [])].filter(
      ({ produto }, i, todas) => todas.findIndex((uma) => uma.produto === produto) === i,
    );
    const [primeira, ...resto] = linhas;
    const [outra] = alguma();
    // The other product must be missing from the order, or naming it might be no mistake. A shop
    // with a single product on sale therefore yields nothing.
    if (!primeira || !outra || linhas.some(({ produto }) => produto === outra.produto)) return [];
    // Message and pedido always hold the real order; only the answer follows ditas. "Anotado: X"
    // with "2 Coxinha" is marked from 9 to 18, the whole list even if just its first item is
    // wrong.
    const dizer = (ditas: readonly Linha[], certa: boolean): Par => {
      const lista = emLista(ditas.map((uma) => dizerLinha(uma, sortear)));
      const dito = escolher(DITOS, sortear);
      const de = dito.indexOf('X');
      return {
        loja,
        dados: {
          ...dados,
          mensagem: `${escolher(['quero', 'me vê', 'manda', 'coloca'], sortear)} ${emLista(linhas.map((uma) => nomeDe(uma, sortear)))}`,
          carrinho: [],
        },
        pedido: {
          acao: 'adicionar',
          itens: linhas.map(({ quantas, produto }) => ({ termo: produto.nome, quantidade: quantas })),
        },
        resposta: dito.replace('X', lista),
        falsas: certa ? [] : [[de, de + lista.length]],
      };
    };
    // Either one too many of the first product, or the right count of a product nobody asked for.
    const errada =
      sortear() < 0.5
        ? { ...primeira, quantas: primeira.quantas + 1 }
        : { ...outra, quantas: primeira.quantas };
    const fechar = (resposta: string, certa: boolean): Par => ({
      loja,
      dados: {
        ...dados,
        mensagem: escolher(['pode fechar', 'é só isso', 'fecha pra mim', 'só isso mesmo, finaliza'], sortear),
        carrinho: linhas.map(({ quantas, produto }) => ({ nome: produto.nome, quantidade: quantas })),
      },
      pedido: null,
      resposta,
      falsas: certa ? [] : [[0, resposta.length]],
    });
    return [
      dizer(linhas, true),
      dizer([errada, ...resto], false),
      fechar(escolher(FECHOS, sortear), true),
      fechar(escolher(FEITOS, sortear), false),
    ];
  });
}
