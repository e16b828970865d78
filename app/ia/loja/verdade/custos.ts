import { raizDe } from '../../../lingua/raizes.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { cabemEm } from './muitos.ts';
import type { Nomeado } from './nomes.ts';

/** With how many of them she asks for, or has in her cart. */
export interface Citado extends Nomeado {
  pedidas?: readonly number[];
}

export const centavosDe = ({ preco }: BotCatalogItem): number => Math.round(preco * 100);

const MUITOS = 7;

export function somasDe(todos: readonly number[]): Set<number> {
  let somas: { soma: number; quantos: number }[] = [{ soma: 0, quantos: 0 }];
  for (const um of todos.slice(-MUITOS))
    somas = somas.flatMap((uma) => [uma, { soma: uma.soma + um, quantos: uma.quantos + 1 }]);
  return new Set(somas.flatMap(({ soma, quantos }) => (quantos > 1 ? soma : [])));
}

/** What so many of a thing cost: 300 brigadeiros are three hundreds of them. */
function precosDe(produto: BotCatalogItem, quantas: number | null): number[] {
  const um = centavosDe(produto);
  if (um <= 0) return [];
  const cabem = cabemEm(produto);
  // "São 12 por R$ 22,00", of a pack of twelve; but "quatro" of a sack of 4 kg may be four sacks.
  const [, medida] = (quantas !== null && quantas > 1
    ? new RegExp(`(?<![\\d,])${quantas}(?![\\d,])( ?(?:k?g|m?l|litros?|quilos?|c?m)\\b)?`, 'i').exec(
        produto.nome,
      )
    : null) ?? [null, null];
  const vezes =
    quantas === null
      ? [1]
      : medida !== null
        ? [1, ...(medida ? [quantas] : [])]
        : cabem > 1 && quantas >= cabem
          ? [quantas / cabem].filter(Number.isInteger)
          : [quantas];
  return vezes.map((vez) => Math.round(um * vez));
}

/** "Os sonhos dão R$ 18,00": one of what nobody counts, or as many as she asks for. */
export const precosDoNome = ({ produtos, quantas, pedidas = [] }: Citado): number[] =>
  produtos.flatMap((um) =>
    (quantas === null ? [null, ...pedidas] : [quantas]).flatMap((vez) => precosDe(um, vez)),
  );

/** What these may come to together, for each choice where a name means several things. */
export function totaisDe(nomes: readonly Citado[]): number[] {
  if (nomes.length < 2 || nomes.length > MUITOS) return [];
  return nomes.reduce<number[]>(
    (totais, nome) =>
      nome.produtos.length > 4
        ? []
        : [...new Set(totais.flatMap((um) => precosDoNome(nome).map((preco) => um + preco)))],
    [0],
  );
}

/** "Corte e barba", "kit com 3 camisetas": what its parts cost one by one. */
export function separadosDe(
  { produtos }: Citado,
  { catalogo, perguntados }: { catalogo: readonly BotCatalogItem[]; perguntados: readonly Nomeado[] },
): number[] {
  return produtos.flatMap((kit) => {
    const nome = new Set(
      kit.nome
        .toLowerCase()
        .split(/[^\p{L}\d]+/u)
        .map(raizDe),
    );
    const partes = catalogo.filter(
      (um) =>
        um !== kit && um.preco < kit.preco && nome.has(raizDe(um.nome.toLowerCase().split(' ')[0] ?? '')),
    );
    const contadas = [...kit.nome.matchAll(/\d+/g)].map(([n]) => Number(n));
    const vezes = [...contadas, ...perguntados.flatMap(({ quantas }) => quantas ?? [])];
    // "Alinhamento" once, and "balanceamento por roda" for four of them.
    const juntos = partes
      .slice(0, 4)
      .reduce<number[]>(
        (somas, um) =>
          somas.flatMap((soma) => [1, ...vezes].map((vez) => soma + Math.round(centavosDe(um) * vez))),
        [0],
      );
    return [
      ...somasDe(partes.map(centavosDe)),
      ...(partes.length > 1 ? juntos : []),
      ...partes.flatMap((um) => vezes.map((vez) => Math.round(centavosDe(um) * vez))),
    ];
  });
}
