/** What a tree adds, or a measure with its limit: up to it the first branch goes on, above it the second. */
export type No = number | readonly [medida: number, limite: number, ate: No, acima: No];

/** Follows the measures to what a tree says of them. */
export function descer(arvore: No, medidas: ArrayLike<number>): number {
  let no = arvore;
  while (typeof no !== 'number') no = (medidas[no[0]] ?? 0) <= no[1] ? no[2] : no[3];
  return no;
}

export const emChance = (pontos: number): number => 1 / (1 + Math.exp(-pontos));

/** All trees in one row of numbers, for whoever asks them thousands of times: what they say together. */
export function plantar(arvores: readonly No[]): (medidas: ArrayLike<number>) => number {
  /** Four numbers a branch: its measure, the limit, and where it goes on up to it and above. A leaf has no measure. */
  const ramos: number[] = [];
  const plantarUma = (no: No): number => {
    const lugar = ramos.length;
    if (typeof no === 'number') ramos.push(-1, no, 0, 0);
    else {
      const [medida, limite, ate, acima] = no;
      ramos.push(medida, limite, 0, 0);
      ramos[lugar + 2] = plantarUma(ate);
      ramos[lugar + 3] = plantarUma(acima);
    }
    return lugar;
  };
  const raizes = Int32Array.from(arvores, plantarUma);
  const todos = Float64Array.from(ramos);
  return (medidas) => {
    let soma = 0;
    for (let lugar of raizes) {
      for (let medida = todos[lugar] ?? -1; medida >= 0; medida = todos[lugar] ?? -1)
        lugar = todos[lugar + ((medidas[medida] ?? 0) <= (todos[lugar + 1] ?? 0) ? 2 : 3)] ?? 0;
      soma += todos[lugar + 1] ?? 0;
    }
    return soma;
  };
}
