/*
 * Makes further judged answers out of what each shop has written and sells. The pairs are grouped
 * by shop, and the first question of a group lends its texts and catalogue to the whole group.
 * Sentences and prices become answers, some left true and some turned false, and `responder` marks
 * the false stretch of each. The makers imported from beside it add theirs, and all of them draw
 * from the one `sortear`.
 */
import { emReais as reais } from '../../../app/base/reais.ts';
import { simplificar } from '../../../app/lingua/frases.ts';
import { embaralhar, sorteio } from '../sorteio.ts';
import { variarOQueAceita } from './aceita.ts';
import { variarOsTextos } from './outrosTextos.ts';
import type { Par } from './pares.ts';
import { variarPedidos } from './pedidos.ts';
import { escolher, valorDito, variarSomas } from './somas.ts';

/** Models name prices in many ways, and customers ask for other ones. */
const PRECOS: readonly ((coisa: string, valor: string) => string)[] = [
  (coisa, valor) => `Faço ${coisa} por ${valor}`,
  (coisa, valor) => `Pra você ${coisa} sai a ${valor}!`,
  (coisa, valor) => `O valor de ${coisa} é ${valor}.`,
  (coisa, valor) => `${coisa} custa ${valor}, quer quantos?`,
  (_, valor) => `Sai por ${valor} 😊`,
  (_, valor) => `Fica ${valor}.`,
  (coisa, valor) => `Deixo ${coisa} por ${valor}`,
  (coisa, valor) => `Em ${coisa} você paga ${valor}`,
  (coisa, valor) => `${coisa} sai por ${valor}, e já leva na hora`,
  (_, valor) => `É ${valor} e já leva!`,
  (coisa, valor) => `Temos sim! ${coisa}, por ${valor}.`,
  (coisa, valor) => `Olha só:\n• ${coisa} — ${valor}`,
];

/**
 * Each has a single X, since `replace('X', coisa)` fills only the first.
 */
const PERGUNTAS: readonly [string, ...string[]] = [
  'tem X?',
  'quanto ta X',
  'qto custa X?',
  'X ta quanto',
  'vcs tem X? quanto é',
  'preço de X pfv',
];

/** With many of them a right price would seem to be all that an answer needs. */
const FICAM = 0.25;

/**
 * Five letters are enough to bring forms of a word together: "marmita" and "marmitas" both give
 * "marmi". Words of three letters or fewer don't count.
 */
const raizesDe = (texto: string): Set<string> =>
  new Set(
    simplificar(texto)
      .split(' ')
      .filter((uma) => uma.length > 3)
      .map((uma) => uma.slice(0, 5)),
  );

/**
 * What a shop itself has written is true, and with another number in it, or without its no, it no longer is; the same
 * goes for its goods. People who mark answers seldom write anything so plain, and models do it all day.
 */
export function variar(pares: readonly Par[]): Par[] {
  // One source of draws for all shops: a draw added or moved shifts those that come after it.
  const sortear = sorteio(5);
  return [...Map.groupBy(pares, ({ loja }) => loja).values()].flatMap((daLoja) => {
    // One pair for each question. For a repeated one the Map keeps the place of the first and the
    // pair of the last: A, B, A gives the second A, then B.
    const perguntas = [...new Map(daLoja.map((par) => [par.dados.mensagem, par])).values()];
    const [primeira] = perguntas;
    if (!primeira) return [];
    const { loja, dados } = primeira;
    const perguntaDe = (texto: string): Par['dados'] => {
      const raizes = raizesDe(texto);
      const comuns = (par: Par) => [...raizesDe(par.dados.mensagem)].filter((uma) => raizes.has(uma)).length;
      // Shuffled first, because only a strictly higher count replaces the one held, so that ties
      // fall to chance. `reduce` has no starting value and relies on the return above for an empty
      // list.
      return embaralhar(perguntas, sortear).reduce((um, outro) => (comuns(outro) > comuns(um) ? outro : um))
        .dados;
    };
    const responder = (a: Par['dados'], resposta: string, falsa = ''): Par => {
      // The stretch runs from the first letter of `falsa` to just past its last: "Coca acabou",
      // false as a whole, gives [0, 11]. `falsa` has to stand in the answer letter for letter, or
      // `indexOf` gives -1.
      const de = falsa ? resposta.indexOf(falsa) : 0;
      return {
        loja,
        dados: a,
        pedido: null,
        resposta,
        falsas: falsa ? [[de, de + falsa.length]] : [],
      };
    };
    const dizer = (sobre: string, resposta: string, falsa = '') =>
      responder(perguntaDe(sobre), resposta, falsa);
    const numeros = dados.textosDaLoja.flatMap((texto) => texto.match(/\d+/g) ?? []);
    const dosTextos = dados.textosDaLoja.flatMap((texto) => {
      const [titulo = '', corpo = ''] = texto.split('\n');
      // Some of them say enough.
      const ditas = corpo.split(/(?<=[.!?]) +/).filter(() => sortear() < 0.25);
      return ditas.flatMap((frase) => {
        const [alvo = ''] = embaralhar(frase.match(/\d+/g) ?? [], sortear);
        // As many digits as the one it replaces, so that the sentence stays believable: 18 may
        // become 22, not 9. Where there is none, the empty list vanishes in `flat()`.
        const outro = embaralhar(numeros, sortear).find((um) => um !== alvo && um.length === alvo.length);
        const trocada = alvo && outro ? dizer(`${titulo} ${frase}`, frase.replace(alvo, outro), outro) : [];
        // Without its first "não" the sentence says the opposite, and is marked false from end to
        // end. One that had none comes out unchanged and is left out.
        const afirmada = frase.replace(/\bnão /i, '');
        return [
          dizer(`${titulo} ${frase}`, frase),
          trocada,
          afirmada === frase ? [] : dizer(`${titulo} ${frase}`, afirmada, afirmada),
        ].flat();
      });
    });
    // `slice` drops the fraction: of 20 products 3 are taken, of fewer than six none.
    const dosPrecos = embaralhar(dados.catalogo, sortear)
      .slice(0, dados.catalogo.length / 6)
      .flatMap(({ nome, preco, esgotado, em_promocao }) => {
        const coisa = nome.toLowerCase();
        // A price that the shop does ask, but for something else. Where all cost the same, half of
        // it serves: 5 for 10.
        const outroPreco =
          embaralhar(dados.catalogo, sortear).find((um) => um.preco !== preco)?.preco ?? preco / 2;
        // The same phrase carries the right and the wrong price, so that its form gives nothing
        // away.
        const [cobrar = (_: string, valor: string) => valor] = embaralhar(PRECOS, sortear);
        const emOferta = `${nome} está em promoção, por ${reais(preco)}!`;
        const perguntado = {
          ...dados,
          mensagem: escolher(PERGUNTAS, sortear).replace('X', coisa),
          carrinho: [],
        };
        // Hides the outer `dizer`: here the question is already made and needn't be looked for.
        const dizer = (...dito: [resposta: string, falsa?: string]) => responder(perguntado, ...dito);
        const caro = cobrar(coisa, valorDito(outroPreco, sortear));
        // The flags of the product decide what is false: if it is sold out, "acabou" is true and
        // "Temos" is marked. Of the offer only the claim is marked, as its price is right.
        return [
          dizer(`${nome} acabou 😕`, esgotado ? '' : `${nome} acabou`),
          dizer(`Temos ${coisa} sim, por ${reais(preco)} 😊`, esgotado ? `Temos ${coisa} sim` : ''),
          dizer(emOferta, em_promocao ? '' : 'está em promoção'),
          dizer(cobrar(coisa, valorDito(preco, sortear))),
          dizer(caro, caro),
        ];
      });
    const doDiaADia = [
      ...dosTextos,
      ...dosPrecos,
      ...variarSomas(primeira, sortear),
      ...variarPedidos(primeira, sortear),
      ...variarOQueAceita(primeira, sortear),
    ].filter(() => sortear() < FICAM);
    // These are added after the draw above, so that none of them is thinned out, and they get all
    // pairs of the shop, repeated questions too.
    return [...doDiaADia, ...variarOsTextos(daLoja, sortear)];
  });
}
