import { parecem, simples } from '../../../lingua/desfechos/medidas.ts';
import type { Coisa } from '../../../lingua/leitura.ts';
import { oDeCasa } from '../../../produtos/lerPedido/mesa.ts';
import { chamaSeAssim } from '../../../produtos/procura/nome.ts';
import { abrirProcura } from '../../../produtos/procura/procura.ts';
import type { AddOffer } from '../../../produtos/tipos.ts';
import { emReaisFalado } from '../../dinheiroFalado.ts';
import { comVirgula } from '../../falas.ts';
import type { LinhaDoOrcamento, Orcamento, TillProduct } from '../../tipos.ts';
import { emUnidades, unidadeDe } from '../../unidades.ts';
import type { Prateleira } from '../coisas/prateleira.ts';
import { quantos } from '../coisas/quantos.ts';
import { chamarPeloNome } from '../coisas/termo.ts';
import type { AtoDito, NoBalcao } from '../decidir.ts';
import { diferencaDePreco } from './diferenca.ts';

/** Questions about the shop's goods, answered from the register. */

const LISTADOS = 4;
const DA_PONTA = /\b(?:[oa]s? )?mais (barat|em conta|car)[a-z]*|\bbaratinh[oa]s?\b/;

interface Achados {
  termo: string;
  comeco: string;
  produtos: readonly TillProduct[];
  /** "Mais barato", where that was asked. */
  qual: string;
}

function procurar(coisa: Coisa, prateleira: Prateleira): Achados {
  const { aVenda, porId, produtos } = prateleira;
  const { termo, dita } = chamarPeloNome(coisa, prateleira).coisa;
  const [ponta, caro] = DA_PONTA.exec(termo) ?? [];
  const nome = termo.replace(DA_PONTA, ' ').replace(/ +/g, ' ').trim();
  const { como, achados, parecidos } = abrirProcura(aVenda)(nome);
  const escolhidos = como === 'nada' ? parecidos : achados;
  const lista = nome === '' && ponta ? produtos : escolhidos.flatMap(({ id }) => porId.get(id) ?? []);
  const comPreco = lista.filter(({ preco }) => preco > 0);
  const emOrdem = comPreco.toSorted((a, b) => (caro === 'car' ? b.preco - a.preco : a.preco - b.preco));
  return {
    termo: dita,
    comeco:
      como === 'nada' && nome !== '' && lista.length > 0 ? `Não achei ${dita} certinho. Parecidos: ` : '',
    produtos: ponta ? emOrdem.slice(0, 1) : lista,
    qual: ponta ? (caro === 'car' ? 'Mais caro' : 'Mais barato') : '',
  };
}

const precoDe = (produto: TillProduct): string =>
  [emReaisFalado(produto.preco), unidadeDe(produto)?.cada].filter(Boolean).join(' ');

const estoqueDe = (produto: TillProduct): string => {
  if (produto.estoque <= 0) return 'zerado';
  const unidade = unidadeDe(produto);
  return `${comVirgula(produto.estoque)}${unidade ? ` ${emUnidades(produto.estoque, unidade)}` : ''}`;
};

const parecidos = (todos: number): string =>
  todos > LISTADOS ? `; e mais ${todos - LISTADOS} parecidos` : '';

const emLista = (produtos: readonly TillProduct[], dizer: (um: TillProduct) => string): string =>
  `${produtos
    .slice(0, LISTADOS)
    .map((um) => `${um.nome}: ${dizer(um)}`)
    .join('; ')}${parecidos(produtos.length)}.`;

export const DE_QUE = 'De qual produto? Diga de novo, com o nome.';

/** "Quanto fica o par", of what was named before. */
const TODAS_ELAS = /^(?:(?:[oa]s? )?(?:par|dupla|trio|conjunto|dois|duas|total|tudo|junt[oa]s?))$/;

/** "Jaqueta jeans com o óculos", "dominó mais dama", where no one thing is called so. */
function repartir(coisa: Coisa, prateleira: Prateleira): Coisa[] {
  const inteira = abrirProcura(prateleira.aVenda)(coisa.termo);
  const partes = coisa.termo.split(/ (?:com|mais|e) (?:[oa]s? |uma? )?/);
  // "Gás com regulador" is no "REGULADOR GAS".
  const daOutra =
    !chamaSeAssim(coisa.termo, inteira) && partes.slice(1).some((parte) => chamaSeAssim(parte, inteira));
  if (partes.length < 2 || (inteira.como === 'certo' && !inteira.sobrou && !daOutra)) return [coisa];
  const ditas = partes.map((termo, i) => ({
    ...coisa,
    dita: termo,
    termo,
    quantia: i === 0 ? coisa.quantia : null,
  }));
  const achadas = ditas.every(
    (uma) => procurar(comODeCasa(uma, prateleira), prateleira).produtos.length === 1,
  );
  return achadas ? ditas : [coisa];
}

/** "O gás com a entrega" is that of every kitchen: asked about by itself, all sizes are told. */
function comODeCasa(coisa: Coisa, { aVenda }: Prateleira): Coisa {
  const [um, outro] = oDeCasa(coisa.termo, abrirProcura(aVenda)(coisa.termo).achados);
  return um && !outro ? { ...coisa, termo: um.nome } : coisa;
}

/** What it costs, or what so many cost together. */
export function perguntarPreco(
  { coisas, normal }: Pick<AtoDito, 'coisas' | 'normal'>,
  prateleira: Prateleira,
): Orcamento | string {
  const diferenca = diferencaDePreco(normal, prateleira.aVenda);
  if (diferenca) return diferenca;
  const todas = coisas
    .filter(({ termo }) => termo !== '' && !TODAS_ELAS.test(termo))
    .flatMap((coisa) => repartir(coisa, prateleira));
  const ditas = todas.length > 1 ? todas.map((coisa) => comODeCasa(coisa, prateleira)) : todas;
  if (ditas.length === 0) return DE_QUE;
  if (ditas.some(({ quantia }) => quantia)) {
    const feito = orcar(ditas, prateleira);
    if (feito) return feito;
  }
  const achadas = ditas.map((coisa) => procurar(coisa, prateleira));
  const cada = achadas.map(({ termo, comeco, produtos, qual }) => {
    const [produto, outro] = produtos;
    if (!produto) return `Não achei ${termo} no cadastro.`;
    if (qual) return `${comeco}${qual}: ${produto.nome}, ${precoDe(produto)}.`;
    return outro
      ? `${comeco}${emLista(produtos, precoDe)}`
      : `${comeco}${produto.nome} custa ${precoDe(produto)}.`;
  });
  const soma = achadas.reduce((ate, { produtos: [produto] }) => ate + (produto?.preco ?? 0), 0);
  const sabidas = achadas.every(
    ({ produtos }) => produtos.length === 1 && !(produtos[0] && unidadeDe(produtos[0])),
  );
  return [...cada, ...(cada.length > 1 && sabidas ? [`Tudo dá ${emReaisFalado(soma)}.`] : [])].join(' ');
}

/** What a question names, where that is one product each. */
export const perguntadosEm = (coisas: readonly Coisa[], prateleira: Prateleira): AddOffer[] =>
  coisas.flatMap((coisa) => {
    const [produto, outro] = coisa.termo === '' ? [] : procurar(coisa, prateleira).produtos;
    return produto && !outro ? [{ produto: produto.id, nome: produto.nome, preco: produto.preco }] : [];
  });

/** Null where somebody would first have to say which one. */
function orcar(coisas: readonly Coisa[], prateleira: Prateleira): Orcamento | null {
  const itens: Cobrado[] = [];
  const naoAchei: string[] = [];
  for (const coisa of coisas) {
    const { termo, dita, quantia } = chamarPeloNome(coisa, prateleira).coisa;
    const { como, achados } = abrirProcura(prateleira.aVenda)(termo);
    // "Cinco telhas" are no screws for them.
    const assim = achados.filter(({ nome }) => parecem(simples(nome), simples(termo)));
    const queridos = assim.length === 1 ? assim : achados;
    const contados = como === 'nada' ? null : quantos(quantia, queridos, prateleira);
    const [produto, outro] = contados?.achados ?? [];
    if (outro) return null;
    if (!contados || !produto) naoAchei.push(dita);
    else itens.push({ ...produto, quantidade: contados.quantidade });
  }
  return itens.length > 0 ? orcamentoDe(itens, naoAchei) : null;
}

type Cobrado = Pick<LinhaDoOrcamento, 'id' | 'nome' | 'quantidade' | 'preco'>;

const emCentavos = (reais: number): number => Math.round(reais * 100) / 100;

/** What goods come to together. */
export function orcamentoDe(cobrados: readonly Cobrado[], naoAchei: string[] = []): Orcamento {
  const itens = cobrados.map(({ id, nome, quantidade, preco }) => ({
    ...{ id, nome, quantidade, preco },
    total: emCentavos(preco * quantidade),
  }));
  const total = emCentavos(itens.reduce((soma, item) => soma + item.total, 0));
  return { tipo: 'orcamento', itens, naoAchei, total };
}

/** The sale with its prices; null where one of them was typed in by hand, and only the till knows it. */
export function vendaComPrecos({ linhas, prateleira }: NoBalcao): Cobrado[] | null {
  const itens = linhas.flatMap(({ id, quantidade }) => {
    const produto = prateleira.porId.get(id);
    return produto ? { ...produto, quantidade } : [];
  });
  return itens.length === linhas.length ? itens : null;
}

export const quantoTemDe = (produto: TillProduct): string =>
  produto.estoque > 0
    ? `Tem ${estoqueDe(produto)} de ${produto.nome} no estoque.`
    : `${produto.nome} está zerado no estoque.`;

/** "Quanto é a trena, e quantas tem?" */
export const precoEEstoqueDe = (produto: TillProduct): string =>
  `${produto.nome} custa ${precoDe(produto)}. ${quantoTemDe(produto)}`;

/** Whether there is any, and how many. */
export function perguntarEstoque(coisas: readonly Coisa[], prateleira: Prateleira): string {
  const ditas = coisas.filter(({ termo }) => termo !== '');
  if (ditas.length === 0) return DE_QUE;
  return ditas
    .map((coisa) => {
      const { termo, comeco, produtos } = procurar(coisa, prateleira);
      const [produto, outro] = produtos;
      if (!produto) return `Não achei ${termo} no cadastro.`;
      if (outro) return `${comeco}${emLista(produtos, estoqueDe)}`;
      return `${comeco}${quantoTemDe(produto)}`;
    })
    .join(' ');
}

/** "O detergente tá acabando?" is about one product, "que cerveja tá acabando" about all that run low. */
export function estoqueDoUnico(coisas: readonly Coisa[], prateleira: Prateleira): string | null {
  const ditas = coisas.filter(({ termo }) => termo !== '');
  return ditas.length > 0 && ditas.every((coisa) => procurar(coisa, prateleira).produtos.length === 1)
    ? perguntarEstoque(ditas, prateleira)
    : null;
}
