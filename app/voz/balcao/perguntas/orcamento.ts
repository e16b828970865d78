import { emReaisFalado } from '../../dinheiroFalado.ts';
import { itensEmTexto, ou } from '../../falas.ts';
import type { ItemDito, LinhaDoOrcamento, Orcamento, TillProduct } from '../../tipos.ts';
import { unidadeDe } from '../../unidades.ts';
import { dizONumero } from '../coisas/contas.ts';
import type { Prateleira } from '../coisas/prateleira.ts';
import { rotulosDasOpcoes } from '../coisas/rotulos.ts';
import { tantosDitos } from '../coisas/tantoDito.ts';
import type { AtoDito, NoBalcao } from '../decidir.ts';
import { type Duvida, lerVenda } from '../naVenda/venda.ts';

/** What an order would come to that nobody places. */

/** More are told by the price of each alone. */
const JEITOS = 4;
/** From so many on a number may be the name of a package. */
const EM_PACOTE = 100;
const SEM_VENDA = { linhas: [], mudaram: [], fez: [], perguntados: [], duvidas: [] };

/** In each of the ways in which it may be meant: "três cervejas" are of one kind or of the other. */
export function orcar(ato: AtoDito, prateleira: Prateleira): Orcamento[] {
  const { entram, duvidas, naoAchei, inteiros } = lerVenda([{ ...ato, ato: 'quer' }], {
    ...SEM_VENDA,
    prateleira,
  });
  const cobrar = (id: string, quantidade: number): Cobrado[] => {
    const produto = prateleira.porId.get(id);
    return produto ? [{ ...produto, quantidade }] : [];
  };
  // "Três horas de hidrojato", of which the register does not tell that it is lent by the hour.
  const [tanto] = tantosDitos(ato.normal.split(' '));
  const jeitosDe = ({ opcoes, quantidade, aGranel }: Duvida): Cobrado[][] => {
    // "Os dois pneus", of which there are two.
    if (ato.coisas.some(({ quantia }) => quantia?.todas && quantia.valor === opcoes.length))
      return [opcoes.flatMap(({ produto }) => cobrar(produto, 1))];
    // "Cinco mil panfletos" are sold as one.
    const pacotes = quantidade < EM_PACOTE ? [] : opcoes.filter((um) => dizONumero(um, quantidade));
    return pacotes.length > 0
      ? pacotes.map(({ produto }) => cobrar(produto, 1))
      : opcoes.map(({ produto }) => cobrar(produto, (aGranel && tanto) || quantidade));
  };
  const jeitos = duvidas.reduce(
    (ate, duvida) => ate.flatMap((itens) => jeitosDe(duvida).map((deles) => [...itens, ...deles])),
    [entram.flatMap(({ id, quantidade }) => cobrar(id, quantidade))],
  );
  return jeitos.length > JEITOS
    ? []
    : jeitos
        .filter((itens) => itens.length > 0)
        .map((itens) => orcamentoDe(itens, [...naoAchei, ...inteiros]));
}

/** "Com 3 SKOL dá 15 reais; com 3 BRAHMA dá 18 reais": nobody is told the amount of what he did not mean. */
export function deCadaJeito(orcados: readonly Orcamento[]): string {
  const proprios = orcados.map(({ itens }) =>
    itens.filter(({ id }) => !orcados.every((um) => um.itens.some((item) => item.id === id))),
  );
  const [primeiro] = orcados;
  if (primeiro && orcados.every(({ total }) => total === primeiro.total)) {
    const nomes = proprios.map((itens) => itens.map(({ nome }) => nome).join(' e '));
    return `Dá ${emReaisFalado(primeiro.total)}, seja ${ou(rotulosDasOpcoes(nomes))}.`;
  }
  return `${orcados
    .map(
      ({ total }, i) =>
        `${i > 0 ? 'com' : 'Com'} ${itensEmTexto(proprios[i] ?? [])} dá ${emReaisFalado(total)}`,
    )
    .join('; ')}.`;
}

type Cobrado = TillProduct & Pick<ItemDito, 'quantidade'>;

const emCentavos = (reais: number): number => Math.round(reais * 100) / 100;

/** What goods come to together. */
export function orcamentoDe(cobrados: readonly Cobrado[], naoAchei: string[] = []): Orcamento {
  const itens = cobrados.map((um): LinhaDoOrcamento => {
    const { id, nome, quantidade, preco } = um;
    return {
      ...{ id, nome, quantidade, preco },
      unidade: unidadeDe(um),
      total: emCentavos(preco * quantidade),
    };
  });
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
