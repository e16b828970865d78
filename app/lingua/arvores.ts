/** What a tree adds, or a measure with its limit: up to it the first branch goes on, above it the second. */
export type No = number | readonly [medida: number, limite: number, ate: No, acima: No];

/** Follows the measures to what a tree says of them. */
export function descer(arvore: No, medidas: ArrayLike<number>): number {
  let no = arvore;
  while (typeof no !== 'number') no = (medidas[no[0]] ?? 0) <= no[1] ? no[2] : no[3];
  return no;
}

export const emChance = (pontos: number): number => 1 / (1 + Math.exp(-pontos));
