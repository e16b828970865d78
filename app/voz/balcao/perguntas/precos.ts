/*
 * Answers questions about price and stock with a sentence to be spoken, or with an Orcamento where
 * quantities were named. Each named thing goes through procurar, which finds its products on the
 * prateleira and the words to open with; the price and stock questions then phrase what it found.
 * In perguntarPreco the order of the returns matters: a difference between two things comes first,
 * then a costing by orcar, then the price of each. No state is kept between calls.
 */
import type { Coisa } from '../../../lingua/leitura.ts';
import { oDeCasa } from '../../../produtos/lerPedido/mesa.ts';
import { chamaSeAssim } from '../../../produtos/procura/nome.ts';
import { abrirProcura } from '../../../produtos/procura/procura.ts';
import type { AddOffer } from '../../../produtos/tipos.ts';
import { emReaisFalado } from '../../dinheiroFalado.ts';
import { comVirgula, ou } from '../../falas.ts';
import type { Orcamento, TillProduct } from '../../tipos.ts';
import { emUnidades, unidadeDe } from '../../unidades.ts';
import type { Prateleira } from '../coisas/prateleira.ts';
import { chamarPeloNome } from '../coisas/termo.ts';
import type { AtoDito } from '../decidir.ts';
import { diferencaDePreco } from './diferenca.ts';
import { deCadaJeito, orcar } from './orcamento.ts';

/** Questions about the shop's goods, answered from the register. */

const LISTADOS = 4;
/**
 * The first group tells the direction: 'car' asks for the dearest, anything else for the cheapest.
 * "Baratinho" leaves the group unset and so counts as cheapest.
 */
const DA_PONTA = /\b(?:[oa]s? )?mais (barat|em conta|car)[a-z]*|\bbaratinh[oa]s?\b/;

interface Achados {
  termo: string;
  comeco: string;
  /**
   * With "mais barato" or "mais caro" these are one product, or two where the first has run out.
   * Otherwise they are all that was found, which may be none.
   */
  produtos: readonly TillProduct[];
  /** "Mais barato", where that was asked. */
  qual: string;
}

function procurar(coisa: Coisa, prateleira: Prateleira): Achados {
  const { aVenda, porId, produtos } = prateleira;
  const { termo, dita } = chamarPeloNome(coisa, prateleira).coisa;
  // The words for cheapest or dearest are cut out before the search, as they would be looked for
  // in the names: "cerveja mais barata" is searched as "cerveja".
  const [ponta, caro] = DA_PONTA.exec(termo) ?? [];
  const nome = termo.replace(DA_PONTA, ' ').replace(/ +/g, ' ').trim();
  const { como, achados, parecidos } = abrirProcura(aVenda)(nome);
  const escolhidos = como === 'nada' ? parecidos : achados;
  // With no name left, as in "o mais barato", all products compete. Ids that porId does not hold
  // drop out.
  const lista = nome === '' && ponta ? produtos : escolhidos.flatMap(({ id }) => porId.get(id) ?? []);
  // Without this a product with a price of 0 would win as the cheapest. Only the ordering leaves
  // it out; a plain question still gets it from lista.
  const comPreco = lista.filter(({ preco }) => preco > 0);
  const emOrdem = comPreco.toSorted((a, b) => (caro === 'car' ? b.preco - a.preco : a.preco - b.preco));
  return {
    termo: dita,
    comeco:
      como === 'nada' && nome !== '' && lista.length > 0 ? `Não achei ${dita} certinho. Parecidos: ` : '',
    produtos: ponta ? ateOQueTem(emOrdem) : lista,
    qual: ponta ? (caro === 'car' ? 'Mais caro' : 'Mais barato') : '',
  };
}

/** Nobody can have the cheapest one if it has run out: the next one is told as well. */
function ateOQueTem(emOrdem: readonly TillProduct[]): readonly TillProduct[] {
  // It is -1 where none is in stock and 0 where the first one is; both tell the first alone. With
  // stocks of 0, 0 and 5 the third is told, then the first, which naPonta calls "zerado" for its
  // second place.
  const tem = emOrdem.findIndex(({ estoque }) => estoque > 0);
  const [primeiro] = emOrdem;
  return tem > 0 && primeiro ? [emOrdem[tem] ?? primeiro, primeiro] : emOrdem.slice(0, 1);
}

const naPonta = (produto: TillProduct, lugar: number): string =>
  `${produto.nome}, ${precoDe(produto)}${lugar > 0 ? ', está zerado no estoque' : ''}`;

const precoDe = (produto: TillProduct): string =>
  [emReaisFalado(produto.preco), unidadeDe(produto)?.cada].filter(Boolean).join(' ');

const estoqueDe = (produto: TillProduct): string => {
  if (produto.estoque <= 0) return 'zerado';
  const unidade = unidadeDe(produto);
  return `${comVirgula(produto.estoque)}${unidade ? ` ${emUnidades(produto.estoque, unidade)}` : ''}`;
};

/**
 * Of six products four are listed, and this adds "; e mais 2 parecidos".
 */
const parecidos = (todos: number): string =>
  todos > LISTADOS ? `; e mais ${todos - LISTADOS} parecidos` : '';

const emLista = (produtos: readonly TillProduct[], dizer: (um: TillProduct) => string): string =>
  `${produtos
    .slice(0, LISTADOS)
    .map((um) => `${um.nome}: ${dizer(um)}`)
    .join('; ')}${parecidos(produtos.length)}.`;

/**
 * The list must not be empty, or the answer would be a lone full stop.
 */
export const precosDe = (produtos: readonly TillProduct[]): string => {
  const [produto, outro] = produtos;
  return produto && !outro ? `${produto.nome} custa ${precoDe(produto)}.` : emLista(produtos, precoDe);
};

export const DE_QUE = 'De qual produto? Diga de novo, com o nome.';

/** "Quanto fica o par", of what was named before. */
const TODAS_ELAS = /^(?:(?:[oa]s? )?(?:par|dupla|trio|conjunto|dois|duas|total|tudo|junt[oa]s?))$/;

/** "Jaqueta jeans com o óculos", "dominó mais dama", where no one thing is called so. */
function repartir(coisa: Coisa, prateleira: Prateleira): Coisa[] {
  const inteira = abrirProcura(prateleira.aVenda)(coisa.termo);
  // "Jaqueta jeans com o oculos" gives "jaqueta jeans" and "oculos": the article goes with the
  // joining word.
  const partes = coisa.termo.split(/ (?:com|mais|e) (?:[oa]s? |uma? )?/);
  // "Gás com regulador" is no "REGULADOR GAS".
  const daOutra =
    !chamaSeAssim(coisa.termo, inteira) && partes.slice(1).some((parte) => chamaSeAssim(parte, inteira));
  // A sure match that leaves no word over stays whole, unless a part after the first is by itself
  // what the product is called.
  if (partes.length < 2 || (inteira.como === 'certo' && !inteira.sobrou && !daOutra)) return [coisa];
  // A quantity said in front belongs to the first part alone; the others go without one.
  const ditas = partes.map((termo, i) => ({
    ...coisa,
    dita: termo,
    termo,
    quantia: i === 0 ? coisa.quantia : null,
  }));
  // The split holds only if each part finds exactly one product. One part that finds none or
  // several brings back the whole name.
  const achadas = ditas.every(
    (uma) => procurar(comODeCasa(uma, prateleira), prateleira).produtos.length === 1,
  );
  return achadas ? ditas : [coisa];
}

/** "O gás com a entrega" is that of every kitchen: asked about by itself, all sizes are told. */
function comODeCasa(coisa: Coisa, { aVenda }: Prateleira): Coisa {
  // The full name takes the place of the term only where a single product remains, so that the
  // next search finds that one.
  const [um, outro] = oDeCasa(coisa.termo, abrirProcura(aVenda)(coisa.termo).achados);
  return um && !outro ? { ...coisa, termo: um.nome } : coisa;
}

/**
 * Either group, when set, means the dearest. The lookahead keeps "sai mais barato" from being read
 * as "sai mais": it matches further on, at "mais barat", with no group set.
 */
const QUAL_CUSTA_MENOS =
  /\b(?:mais (?:barat|em conta|(car))|(?:custa|sai|vale) (?:menos|(mais)(?! (?:barat|em conta|car))))/;

/** "O que custa menos, a prata ou a nanica?": that one first. */
function porPreco(produtos: readonly TillProduct[], normal: string): string | null {
  const [dita, ...caras] = QUAL_CUSTA_MENOS.exec(normal) ?? [];
  if (!dita) return null;
  const caro = caras.some(Boolean);
  const emOrdem = produtos.toSorted((a, b) => (caro ? b.preco - a.preco : a.preco - b.preco));
  const precos = emOrdem.map((um) => `${um.nome}, ${precoDe(um)}`);
  return `Mais ${caro ? 'caro' : 'barato'}: ${precos.join('; ')}.`;
}

/** "Quanto fica banho e tosa", and no "quanto custa a coca e a pepsi". */
const TUDO_JUNTO = /(?<!\p{L})(?:dá|dão|fica|ficam|sai|saem|tudo|total|junt[oa]s?)(?!\p{L})/iu;

/** What it costs, or what so many cost together. */
export function perguntarPreco(ato: AtoDito, prateleira: Prateleira): Orcamento | string {
  const { coisas, normal } = ato;
  // This comes first because such a sentence also names two things, which would otherwise be
  // priced one by one.
  const diferenca = diferencaDePreco(normal, prateleira.aVenda);
  if (diferenca) return diferenca;
  const todas = coisas
    .filter(({ termo }) => termo !== '' && !TODAS_ELAS.test(termo))
    .flatMap((coisa) => repartir(coisa, prateleira));
  const ditas = todas.length > 1 ? todas.map((coisa) => comODeCasa(coisa, prateleira)) : todas;
  if (ditas.length === 0) return DE_QUE;
  const contadas = ditas.some(({ quantia }) => quantia);
  // The pattern has accented forms such as "dá", so it is tried on dito and not on normal.
  const orcados = contadas || TUDO_JUNTO.test(ato.dito) ? orcar({ ...ato, coisas: ditas }, prateleira) : [];
  const [orcado, outro] = orcados;
  // A single way without any quantity is not returned here: it falls through, so that each price
  // is told before the sum.
  if (contadas && orcado && !outro) return orcado;
  if (outro && (contadas || ditas.length > 1)) return deCadaJeito(orcados);
  const achadas = ditas.map((coisa) => procurar(coisa, prateleira));
  const sos = achadas.flatMap(({ produtos: [produto, outro] }) => (produto && !outro ? produto : []));
  // They are ranked only if every thing named came down to one product; a ranking with one of them
  // left out would mislead.
  const emOrdem = sos.length > 1 && sos.length === ditas.length ? porPreco(sos, normal) : null;
  if (emOrdem) return emOrdem;
  const cada = achadas.map(({ termo, comeco, produtos, qual }) => {
    const [produto] = produtos;
    if (!produto) return `Não achei ${termo} no cadastro.`;
    if (qual) return `${comeco}${qual}: ${produtos.map(naPonta).join('; ')}.`;
    return `${comeco}${precosDe(produtos)}`;
  });
  const soma = achadas.reduce((ate, { produtos: [produto] }) => ate + (produto?.preco ?? 0), 0);
  // The sum is told only where each thing is one product without a unit, since a price per unit is
  // no amount to add up. Two things at 30 and 20 end with "Tudo dá" and 50 reais.
  const sabidas = achadas.every(
    ({ produtos }) => produtos.length === 1 && !(produtos[0] && unidadeDe(produtos[0])),
  );
  return [...cada, ...(cada.length > 1 && sabidas ? [`Tudo dá ${emReaisFalado(soma)}.`] : [])].join(' ');
}

/** What a question names, where that is one product each. */
export const perguntadosEm = (coisas: readonly Coisa[], prateleira: Prateleira): AddOffer[] =>
  coisas.flatMap((coisa) => {
    if (coisa.termo === '') return [];
    const {
      produtos: [produto, outro],
      qual,
    } = procurar(coisa, prateleira);
    // Two products are no doubt where qual is set: the first is then the one in stock, and it is
    // the one offered.
    return produto && (!outro || qual)
      ? [{ produto: produto.id, nome: produto.nome, preco: produto.preco }]
      : [];
  });

export const quantoTemDe = (produto: TillProduct): string =>
  produto.estoque > 0
    ? `Tem ${estoqueDe(produto)} de ${produto.nome} no estoque.`
    : `${produto.nome} está zerado no estoque.`;

/** "Quanto é a trena, e quantas tem?" */
export const precoEEstoqueDe = (produto: TillProduct): string =>
  `${produto.nome} custa ${precoDe(produto)}. ${quantoTemDe(produto)}`;

const NO_LUGAR = 3;

/** "Tem feijão Camil? Se não tem, qual que tem?": others of its kind. */
function noLugarDele({ nome, estoque }: TillProduct, { aVenda, porId }: Prateleira): string {
  const especie = estoque > 0 ? [] : abrirProcura(aVenda).daEspecie(nome);
  // Asking for stock also keeps out the product itself, which gets this far only when it has run
  // out.
  const outros = especie.flatMap(({ id }) => porId.get(id) ?? []).filter((um) => um.estoque > 0);
  return outros.length > 0 ? ` Tem ${ou(outros.slice(0, NO_LUGAR).map((um) => um.nome))}.` : '';
}

/** Whether there is any, and how many. */
export function perguntarEstoque(coisas: readonly Coisa[], prateleira: Prateleira): string {
  const ditas = coisas.filter(({ termo }) => termo !== '');
  if (ditas.length === 0) return DE_QUE;
  return ditas
    .map((coisa) => {
      // None found, several found and one found each have their own answer; only the single one
      // may get others of its kind suggested.
      const { termo, comeco, produtos } = procurar(coisa, prateleira);
      const [produto, outro] = produtos;
      if (!produto) return `Não achei ${termo} no cadastro.`;
      if (outro) return `${comeco}${emLista(produtos, estoqueDe)}`;
      return `${comeco}${quantoTemDe(produto)}${noLugarDele(produto, prateleira)}`;
    })
    .join(' ');
}

/** "O detergente tá acabando?" is about one product, "que cerveja tá acabando" about all that run low. */
export function estoqueDoUnico(coisas: readonly Coisa[], prateleira: Prateleira): string | null {
  const ditas = coisas.filter(({ termo }) => termo !== '');
  // The length is checked because every is true of an empty list, and a question that names
  // nothing has to give null.
  return ditas.length > 0 && ditas.every((coisa) => procurar(coisa, prateleira).produtos.length === 1)
    ? perguntarEstoque(ditas, prateleira)
    : null;
}
