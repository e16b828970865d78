import { emReaisFalado } from './dinheiroFalado.ts';
import { nomeInteiro } from './nomesInteiros.ts';
import type { ItemDito, ItemQueMudaria, Periodo, Relatorio } from './tipos.ts';
import { emUnidades } from './unidades.ts';

/** The till's figures of a period. */
export interface SalesFigures {
  ok: true;
  total: number;
  vendas: number;
  media: number;
  /** Against the period before, in percent. */
  variacao: number | null;
  /** Amount by form of payment, as the till calls it. */
  metodos: Readonly<Record<string, number>>;
  /** The best first. */
  maisVendidos: readonly { nome: string; qtd: number; total: number }[];
}

const PERIODO: Record<Periodo, string> = {
  hoje: 'Hoje',
  ontem: 'Ontem',
  semana: 'Nesta semana',
  mes: 'Neste mês',
};

export const comVirgula = (numero: number): string => String(numero).replace('.', ',');

/** "A, B ou C". */
export const ou = (nomes: readonly string[]): string =>
  nomes.length < 2 ? nomes.join('') : `${nomes.slice(0, -1).join(', ')} ou ${nomes.at(-1)}`;

export const itensEmTexto = (itens: readonly Omit<ItemDito, 'id'>[]): string =>
  itens
    .map(({ quantidade, nome, unidade }) => {
      const de = unidade ? ` ${emUnidades(quantidade, unidade)} de` : '';
      return `${comVirgula(quantidade)}${de} ${nomeInteiro(nome)}`;
    })
    .join(', ');

const ITENS_FALADOS = 4;

/** Nobody listens to a long list. */
export function emResumo(itens: readonly Omit<ItemDito, 'id'>[]): string {
  const outros = itens.length - ITENS_FALADOS;
  return `${itensEmTexto(itens.slice(0, ITENS_FALADOS))}${outros > 0 ? `, e mais ${outros}` : ''}`;
}

/**
 * "Com 3 VINHO (78 reais) a venda fica em 108 reais": whoever asked for one of the two amounts hears which one it is. `total`
 * is what it comes to now.
 */
export function vendaComo(jeitos: readonly (readonly ItemQueMudaria[])[], total: number): string {
  const frases = jeitos.map((mudam) => {
    const ficaEm = mudam.reduce((soma, { muda, preco }) => soma + muda * preco, total);
    const com = mudam.flatMap((um) => {
      const seu = um.quantidade * um.preco;
      const aParte = Math.abs(seu - ficaEm) < 0.005 ? '' : ` (${emReaisFalado(seu)})`;
      return um.quantidade > 0 ? `com ${itensEmTexto([um])}${aParte}` : [];
    });
    const sem = mudam.flatMap(({ nome, quantidade }) => (quantidade > 0 ? [] : `sem ${nomeInteiro(nome)}`));
    const como = [...sem, ...com].join(' e ');
    return `${como.charAt(0).toUpperCase()}${como.slice(1)} a venda fica em ${emReaisFalado(Math.max(0, ficaEm))}.`;
  });
  return frases.join(' ');
}

export const semAchar = (termos: readonly string[]): string =>
  termos.length > 0 ? ` Não achei ${termos.join(', ')}.` : '';

const emVendas = (quantas: number): string => `${quantas} ${quantas === 1 ? 'venda' : 'vendas'}`;

/** `deles`: what was sold of what was asked about; the till lists only what sells most. */
export function relatorioEmTexto(
  { periodo, foco, de }: Relatorio,
  dados: SalesFigures,
  deles: SalesFigures['maisVendidos'] = [],
): string {
  const quando = PERIODO[periodo];
  if (de && deles.length === 0)
    return `${quando}, ${de} não está entre os mais vendidos. A lista está na tela.`;
  if (de) {
    const total = deles.reduce((soma, { total }) => soma + total, 0);
    return `${quando}: ${itensEmTexto(deles.map(({ nome, qtd }) => ({ nome, quantidade: qtd })))}. Deu ${emReaisFalado(total)}.`;
  }
  if (foco === 'resumo') {
    const naTela = periodo === 'hoje' ? '' : ' O resumo está na tela.';
    return `${quando}: ${emReaisFalado(dados.total)} em ${emVendas(dados.vendas)}.${naTela}`;
  }
  if (foco === 'maisVendidos') {
    const [primeiro] = dados.maisVendidos;
    return primeiro
      ? `${quando}, o que mais vendeu foi ${primeiro.nome}: ${comVirgula(primeiro.qtd)}. A lista está na tela.`
      : `${quando} não teve venda.`;
  }
  const formas = formasUsadas(dados.metodos)
    .slice(0, 3)
    .map(([forma, valor]) => `${forma.toLowerCase()} ${emReaisFalado(valor)}`);
  return formas.length > 0 ? `${quando}: ${formas.join(', ')}.` : `${quando} não teve venda.`;
}

/** The highest first. The till says "Cartão" for a credit card alone. */
export const formasUsadas = (metodos: SalesFigures['metodos']): [forma: string, valor: number][] =>
  Object.entries(metodos)
    .filter(([, valor]) => valor > 0)
    .sort(([, a], [, b]) => b - a)
    .map(([forma, valor]) => [forma === 'Cartão' ? 'Crédito' : forma, valor]);
