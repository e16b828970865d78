/*
 * Makes up questions about prices together with right and wrong totals, and supplies the drawing
 * and wording helpers for such examples. Each round draws products, works out the true sum and
 * several likely mistakes, then puts both through the same phrases, so that only the amount tells
 * true from untrue. All chance comes through the sortear handed in, called in a fixed order of
 * steps, so adding or moving a call changes the examples that follow.
 */
import { emReais } from '../../../app/base/reais.ts';
import type { BotCatalogItem } from '../../../app/produtos/tipos.ts';
import type { Par } from './pares.ts';

export type Sortear = () => number;

export interface Linha {
  quantas: number;
  produto: BotCatalogItem;
}

/**
 * The place of each word is its number, so the order must stay.
 */
const UNIDADES =
  'zero um dois três quatro cinco seis sete oito nove dez onze doze treze quatorze quinze dezesseis dezessete dezoito dezenove'.split(
    ' ',
  );
/**
 * The leading space leaves an empty word at 0, which puts "vinte" at 2; the hundreds work
 * likewise.
 */
const DEZENAS = ' dez vinte trinta quarenta cinquenta sessenta setenta oitenta noventa'.split(' ');
const CENTENAS =
  ' cento duzentos trezentos quatrocentos quinhentos seiscentos setecentos oitocentos novecentos'.split(' ');

/** "Cento e quarenta e dois", for whole numbers below a thousand. */
function porExtenso(n: number): string {
  if (n === 100) return 'cem';
  if (n < 20) return UNIDADES[n] ?? '';
  // 142 gives "cento" and a rest of 42, which gives "quarenta" and a rest of 2: "cento e quarenta
  // e dois".
  const [maior, resto] =
    n < 100 ? [DEZENAS[Math.floor(n / 10)], n % 10] : [CENTENAS[Math.floor(n / 100)], n % 100];
  return resto ? `${maior} e ${porExtenso(resto)}` : (maior ?? '');
}

/**
 * Expects draws from 0 up to, but not including, 1; anything that misses the list falls back to
 * the first.
 */
export const escolher = <T>(todos: readonly [T, ...T[]], sortear: Sortear): T =>
  todos[Math.floor(sortear() * todos.length)] ?? todos[0];

/** As models write amounts: nearly always in full, now and then as people say them. */
export function valorDito(valor: number, sortear: Sortear): string {
  // 1 is left out because "reais" is plural, and 1000 because the words end at 999.
  const inteiro = Number.isInteger(valor) && valor > 1 && valor < 1000;
  const sorte = sortear();
  if (inteiro && sorte < 0.12) return `${porExtenso(valor)} reais`;
  return inteiro && sorte < 0.2 ? `R$ ${valor}` : emReais(valor).replace(/(\d)(?=\d{3},)/, '$1.');
}

/**
 * Words that fit no ending, such as "óculos", come back unchanged; "bombom" becomes "bombons".
 */
const plural = (palavra: string): string =>
  /[aeiouáéíóú]$/.test(palavra)
    ? `${palavra}s`
    : palavra
        .replace(/ão$/, 'ões')
        .replace(/l$/, 'is')
        .replace(/m$/, 'ns')
        .replace(/([rz])$/, '$1es');

/** "2 coxinhas", "duas coxinhas". */
export function nomeDe({ quantas, produto }: Linha, sortear: Sortear): string {
  // Only the first word takes the plural and decides the gender, by ending in "a" or "as". The
  // lower case also matters to variarSomas, which looks for a capital T.
  const [primeira = '', ...resto] = produto.nome.toLowerCase().split(' ');
  const numero = quantas < 20 && sortear() < 0.3 ? (UNIDADES[quantas] ?? '') : String(quantas);
  const feminino = /as?$/.test(primeira);
  return [
    feminino ? numero.replace('um', 'uma').replace('dois', 'duas') : numero,
    quantas > 1 ? plural(primeira) : primeira,
    ...resto,
  ].join(' ');
}

export const emLista = (nomes: readonly string[]): string =>
  nomes.length < 2 ? nomes.join('') : `${nomes.slice(0, -1).join(', ')} e ${nomes.at(-1)}`;

const PERGUNTAS: readonly [string, ...string[]] = [
  'qto fica X?',
  'X dá quanto',
  'quanto sai X',
  'queria X, total?',
  'X quanto fica tudo',
  'me vê o preço de X',
];
const DO_CARRINHO: readonly [string, ...string[]] = [
  'quanto deu?',
  'total?',
  'fechou qto',
  'quanto ta dando',
  'deu quanto ate agora',
];
/**
 * T is where the amount goes. It may stand only once, as the phrase is cut there and just two
 * parts are kept.
 */
const TOTAIS: readonly [string, ...string[]] = [
  'Fica T.',
  'Dá T 😊',
  'Ao todo são T!',
  'X ficam em T.',
  'X saem por T, quer que eu anote?',
  'O total é T.',
  'São T.',
];

/**
 * Each line is rounded to whole cents before adding, so that equal sums compare as equal: 3 times
 * 0.10 gives 30 cents, not 30.000000000000004.
 */
const somar = (linhas: readonly Linha[]): number =>
  linhas.reduce((soma, { quantas, produto }) => soma + Math.round(quantas * produto.preco * 100), 0) / 100;

/**
 * What several things cost together, as it is and as it is often got wrong: one of them left out, a count forgotten,
 * the price of something else. Nobody who marks answers writes enough of them, and customers ask for little else.
 */
export function variarSomas({ loja, dados }: Par, sortear: Sortear): Par[] {
  const vendidos = dados.catalogo.filter(({ preco, esgotado }) => preco > 0 && !esgotado);
  const algum = () => vendidos[Math.floor(sortear() * vendidos.length)];
  return [0, 1, 2].flatMap((vez) => {
    const linhas = Array.from({ length: 1 + Math.floor(sortear() * 3) }, () => ({
      quantas: 1 + Math.floor(sortear() * sortear() * 6),
      produto: algum(),
    })).filter(
      (uma, i, todas): uma is Linha =>
        uma.produto !== undefined && todas.findIndex(({ produto }) => produto === uma.produto) === i,
    );
    const [primeira] = linhas;
    const outro = algum();
    // One piece of one product is no sum, so the round is dropped, as it is when nothing can be
    // sold.
    if (!primeira || !outro || somar(linhas) === primeira.produto.preco) return [];
    const noCarrinho = vez === 2;
    // "E com a caixa de presente?"
    const comMais = noCarrinho && sortear() < 0.5 && !linhas.some(({ produto }) => produto === outro);
    const mais = outro.nome.toLowerCase();
    const tudo = comMais ? [...linhas, { quantas: 1, produto: outro }] : linhas;
    const lista = () => emLista(linhas.map((uma) => nomeDe(uma, sortear)));
    const perguntado: Par['dados'] = {
      ...dados,
      mensagem: noCarrinho
        ? comMais
          ? `e com ${mais}, quanto fica?`
          : escolher(DO_CARRINHO, sortear)
        : escolher(PERGUNTAS, sortear).replace('X', lista()),
      carrinho: noCarrinho
        ? linhas.map(({ quantas, produto }) => ({ nome: produto.nome, quantidade: quantas }))
        : [],
    };
    const certo = somar(tudo);
    // For 2 at 5 and 1 at 8 the truth is 18. Forgotten counts give 13, leaving out the first 8,
    // leaving out the last 10, and another product at 7 in place of the first 22. With a single
    // line, leaving it out gives 0, which is filtered away.
    const errados = [
      somar(tudo.map((uma) => ({ ...uma, quantas: 1 }))),
      somar(tudo.slice(1)),
      somar(tudo.slice(0, -1)),
      somar([...tudo.slice(1), { ...primeira, produto: outro }]),
      certo + escolher([10, 5, -5, 1, 20], sortear),
    ].filter((um) => um > 0 && um !== certo);
    const errado = () => errados[Math.floor(sortear() * errados.length)] ?? certo + 10;
    const dizer = (frase: string, total: number): Par => {
      const valor = valorDito(total, sortear);
      // "Fica T." with "R$ 18" is marked from 5 to 10. The capital put at the start afterwards
      // doesn't shift these places.
      const [antes = '', depois = ''] = frase.replace('X', lista()).split('T');
      const resposta = `${antes}${valor}${depois}`;
      const maiuscula = resposta.charAt(0).toUpperCase() + resposta.slice(1);
      return {
        loja,
        dados: perguntado,
        pedido: null,
        resposta: maiuscula,
        falsas: total === certo ? [] : [[antes.length, antes.length + valor.length]],
      };
    };
    // The parts are right even when the total isn't, so only the total is marked.
    const emPartes = `${emLista(linhas.map((uma) => `${valorDito(somar([uma]), sortear)} de ${nomeDe(uma, sortear)}`))}: T.`;
    const frases = comMais
      ? [`Com ${mais} fica T.`, `Com mais 1 ${mais} dá T 😊`]
      : [escolher(TOTAIS, sortear), linhas.length > 1 ? emPartes : escolher(TOTAIS, sortear)];
    // Each phrase is used once with the true total and once with a wrong one.
    return frases.flatMap((frase) => [dizer(frase, certo), dizer(frase, errado())]);
  });
}
