import { lerQuantia } from '../../../lingua/quantia.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import type { Achar, Produtos } from './coisas.ts';
import type { Pedaco, Trecho } from './trechos.ts';

/** Goods that somebody spoke of, with how many. */
export interface Mencao {
  produtos: Produtos;
  quantas: number | null;
  /** Place in its part. */
  lugar: number;
}

/** A piece of an answer with what it means. */
export type Lido = Pedaco & { trecho: Trecho; mencao?: Mencao };

export interface Conta {
  achar: Achar;
  /** What was spoken of before this sentence. */
  falados: readonly Mencao[];
  /** What she asks about. */
  perguntados: readonly Mencao[];
  /** In cents; 0 for an empty cart. */
  total: number;
  /** Amounts that were proven in this answer. */
  provados: number[];
  /** Mentions that have their amount. */
  tomadas: Set<Mencao>;
}

/** More of one thing than that is for a person to reckon. */
const QUANTAS_NO_MAXIMO = 10;

export const centavosDe = ({ preco }: BotCatalogItem): number => Math.round(preco * 100);

/** A pair is one of what is sold by the pair. */
export const quantasEm = (palavras: readonly string[]): number | null =>
  lerQuantia(palavras.filter((uma) => !/^pares?$/.test(uma)))?.valor ?? null;

const POR_UM =
  /\b(?:cada|unidade|unid|[oa] (?:quilo|kg|metro|m|litro|saco|par|duzia|pe|maco|folha|pagina|pacote|lata))\b/;
export const DE_TODOS =
  /\b(?:tod[oa]s|ambos|ambas|[oa]s (?:dois|duas|tres|2|3)(?= (?:por|sai|saem|fica|ficam|dao|custam|estao|sao|juntos|juntas|em)\b| [,:;]|$)|mesmo preco|tanto)\b/;

/** Whether an amount in a sentence is what the thing beside it costs, or what all of it comes to. */
export function valorConfere(lidos: readonly Lido[], lugar: number, centavos: number, conta: Conta): boolean {
  const valor = lidos[lugar];
  if (!valor) return false;
  const antes = lidos.slice(0, lugar).toReversed();
  const entre = ateOValor(antes);
  const depois = ateOValor(lidos.slice(lugar + 1)).filter(({ trecho }) => trecho === valor.trecho);
  const quantia = [...entre, ...(entre.length > 0 ? [] : depois)].find(({ papel }) => papel === 'quantia');
  const quantas = quantia ? quantasEm(quantia.palavras) : null;
  // "Três reais a colorida; a preto e branco é um real": what an amount has taken is no other's.
  const livres = (umas: readonly Lido[]) => umas.filter(({ mencao }) => mencao && !conta.tomadas.has(mencao));
  const perto = [
    livres(entre),
    livres(depois),
    antes.filter(({ mencao }) => mencao?.produtos.length).slice(0, 1),
  ].find(({ length }) => length > 0);
  const doTrecho = perto?.filter(({ trecho }) => trecho === valor.trecho) ?? [];
  const dali = doTrecho.length > 0 ? doTrecho : (perto ?? []).slice(0, 1);
  // "O de 60x80cm, sem LED": what was marked says what is meant.
  const estes = dali.some(({ solta }) => !solta) ? dali.filter(({ solta }) => !solta) : dali;
  // Of what follows, only the first thing may be meant.
  const soUma = livres(entre).length === 0;
  const mencoes = numaSo(
    juntar(estes.flatMap(({ mencao }) => (mencao?.produtos.length ? mencao : []))),
    estes,
    conta,
  ).slice(0, soUma ? 1 : undefined);
  const dito = aoRedor(valor);
  const certo =
    ehPreco(centavos, { dito, mencoes, quantas }, conta) ||
    // "Quantas fatias ela rende eu não sei; ela custa…": of no slice.
    (estes.every(({ solta }) => solta) && ehPreco(centavos, { dito, mencoes: [], quantas }, conta));
  if (certo) for (const { mencao } of perto ?? []) if (mencao) conta.tomadas.add(mencao);
  return certo || ehSoma(centavos, conta);
}

/** The words between the amounts on both sides of one. */
export function aoRedor({ trecho: { palavras, pedacos }, lugar }: Lido): Dito['dito'] {
  const valores = pedacos.filter(({ papel }) => papel === 'valor');
  const anterior = valores.findLast((um) => um.lugar < lugar);
  const deste = valores.find((um) => um.lugar === lugar);
  const seguinte = valores.find((um) => um.lugar > lugar);
  return {
    antes: palavras.slice(anterior ? anterior.lugar + anterior.palavras.length : 0, lugar).join(' '),
    depois: palavras.slice(lugar + (deste?.palavras.length ?? 0), seguinte?.lugar).join(' '),
  };
}

/** "O alinhamento com o balanceamento": two things, and one product. */
function numaSo(mencoes: Mencao[], lidos: readonly Lido[], { achar }: Conta): Mencao[] {
  const [primeira] = mencoes;
  if (!primeira || mencoes.length < 2) return mencoes;
  const termo = lidos
    .filter(({ papel }) => papel === 'coisa')
    .sort((a, b) => a.lugar - b.lugar)
    .map(({ palavras }) => palavras.join(' '));
  const produtos = termo.length > 1 ? achar(termo.join(' '), []) : [];
  return produtos.length > 0 ? [{ ...primeira, produtos }] : mencoes;
}

/** What stands between an amount and the next one. */
function ateOValor(lidos: readonly Lido[]): readonly Lido[] {
  const fim = lidos.findIndex(({ papel }) => papel === 'valor');
  return fim < 0 ? lidos : lidos.slice(0, fim);
}

interface Dito {
  dito: { antes: string; depois: string };
  mencoes: readonly Mencao[];
  quantas: number | null;
}

function ehPreco(
  centavos: number,
  { dito, mencoes, quantas: contadas }: Dito,
  { falados, perguntados }: Conta,
): boolean {
  const deTodos = DE_TODOS.test(dito.antes);
  if (mencoes.length > 1 && !deTodos) return somasDe(mencoes).includes(centavos);
  const quantas = mencoes[0]?.quantas ?? contadas;
  // "Separadas dariam R$ 119,70": of what she asked for.
  const avulsas = /\b(?:separad\w+|avuls\w+|um por um|uma por uma)\b/.test(dito.antes) ? perguntados : [];
  const quais =
    [mencoes, avulsas, deTodos ? falados : [...falados.slice(-1), ...perguntados]].find(
      (umas) => umas.length > 0,
    ) ?? perguntados;
  // "Dá R$ 36,00", of two things: what both come to.
  if (
    mencoes.length === 0 &&
    quantas === null &&
    perguntados.length > 1 &&
    /\btudo\b|\b(?:da|dao|deu|total|total de)$/.test(dito.antes)
  )
    return false;
  const vezesDe = (produto: BotCatalogItem) => {
    if (quantas !== null) return POR_UM.test(`${dito.antes} ${dito.depois}`) ? [1, quantas] : [quantas];
    const dela = perguntados.filter(({ produtos }) => produtos.includes(produto));
    return [1, ...dela.flatMap((uma) => uma.quantas ?? [])];
  };
  const custa = (um: BotCatalogItem) =>
    vezesDe(um).some(
      (vez) => vez <= QUANTAS_NO_MAXIMO && um.preco > 0 && Math.round(centavosDe(um) * vez) === centavos,
    );
  return (
    quais.length > 0 &&
    (deTodos
      ? quais.flatMap(({ produtos }) => produtos).length > 1 &&
        quais.every(({ produtos }) => produtos.length > 0 && produtos.every(custa))
      : quais.some(({ produtos }) => produtos.some(custa)))
  );
}

/** What two things before one amount may come to. */
const somasDe = (mencoes: readonly Mencao[]): readonly number[] =>
  mencoes.some(({ produtos }) => produtos.length > 2)
    ? []
    : mencoes.reduce<number[]>(
        (somas, { produtos, quantas }) =>
          somas.flatMap((soma) => produtos.map((um) => soma + centavosDe(um) * (quantas ?? 1))),
        [0],
      );

/** "O açaí é de 500ml": one thing, told in two pieces. */
export function juntar(mencoes: readonly Mencao[]): Mencao[] {
  const todas: Mencao[] = [];
  for (const mencao of mencoes) {
    const ultima = todas.at(-1);
    const comuns = ultima?.produtos.filter((um) => mencao.produtos.includes(um)) ?? [];
    if (ultima && comuns.length > 0)
      todas[todas.length - 1] = { ...ultima, produtos: comuns, quantas: ultima.quantas ?? mencao.quantas };
    else todas.push(mencao);
  }
  return todas;
}

/** What all comes to that she asks about; not a number where one of it may be several things. */
export const somaDosPedidos = ({ perguntados }: Conta): number =>
  perguntados.reduce(
    (soma, { produtos: [um, outro], quantas }) =>
      soma + (um && !outro ? centavosDe(um) * (quantas ?? 1) : Number.NaN),
    0,
  );

/** All that is in the cart, all that she asks about, or all that this answer has counted up. */
function ehSoma(centavos: number, conta: Conta): boolean {
  const { total, provados, perguntados } = conta;
  const contados = provados.reduce((soma, um) => soma + um, 0);
  if (total > 0) return centavos === total || centavos === total + contados;
  return (
    (provados.length > 1 && centavos === contados) ||
    (perguntados.length > 1 && centavos === somaDosPedidos(conta))
  );
}
