import type { Matriz } from '../../../../lingua/pesos.ts';

export const nova = (linhas: number, colunas: number): Matriz => ({
  linhas,
  colunas,
  valores: new Float32Array(linhas * colunas),
});

/** Each row against each row of the weights: nearly all the time of judging goes by here, so four are counted at once. */
export function linear(x: Matriz, pesos: Matriz, base?: Matriz): Matriz {
  const k = x.colunas;
  const n = pesos.linhas;
  const y = nova(x.linhas, n);
  const [a, b] = [x.valores, pesos.valores];
  for (let j = 0; j < n; j += 4) {
    const b0 = j * k;
    const b1 = Math.min(j + 1, n - 1) * k;
    const b2 = Math.min(j + 2, n - 1) * k;
    const b3 = Math.min(j + 3, n - 1) * k;
    for (let i = 0; i < x.linhas; i++) {
      const de = i * k;
      let [s0, s1, s2, s3] = [0, 0, 0, 0];
      for (let c = 0; c < k; c++) {
        const um = a[de + c] as number;
        s0 += um * (b[b0 + c] as number);
        s1 += um * (b[b1 + c] as number);
        s2 += um * (b[b2 + c] as number);
        s3 += um * (b[b3 + c] as number);
      }
      const para = i * n + j;
      y.valores[para] = s0;
      if (j + 1 < n) y.valores[para + 1] = s1;
      if (j + 2 < n) y.valores[para + 2] = s2;
      if (j + 3 < n) y.valores[para + 3] = s3;
    }
  }
  return base ? somar(y, base) : y;
}

/** Adds to each row the one beside it, or the only one there is. */
export function somar(x: Matriz, outra: Matriz): Matriz {
  const tantos = outra.valores.length;
  for (let i = 0; i < x.valores.length; i++)
    x.valores[i] = (x.valores[i] as number) + (outra.valores[i % tantos] as number);
  return x;
}

export function positivo(x: Matriz): Matriz {
  for (let i = 0; i < x.valores.length; i++) x.valores[i] = Math.max(0, x.valores[i] as number);
  return x;
}

/** What a word means has parts: each is kept at one length by itself, so that none drowns the others. */
const PARTE = 64;

export function igualar({ linhas, colunas, valores }: Matriz, ganho: Matriz): Matriz {
  const y = nova(linhas, colunas);
  for (let de = 0; de < valores.length; de += PARTE) {
    let soma = 0;
    for (let c = de; c < de + PARTE; c++) soma += (valores[c] as number) ** 2;
    const fator = 1 / Math.sqrt(soma / PARTE + 1e-5);
    for (let c = de; c < de + PARTE; c++)
      y.valores[c] = (valores[c] as number) * fator * (ganho.valores[c % colunas] as number);
  }
  return y;
}

export function aoLado(...todas: readonly Matriz[]): Matriz {
  const linhas = todas[0]?.linhas ?? 0;
  const y = nova(
    linhas,
    todas.reduce((soma, { colunas }) => soma + colunas, 0),
  );
  let de = 0;
  for (const { colunas, valores } of todas) {
    for (let i = 0; i < linhas; i++)
      y.valores.set(valores.subarray(i * colunas, (i + 1) * colunas), i * y.colunas + de);
    de += colunas;
  }
  return y;
}

/** For each row the mean of those in its group. */
export function mediaDoGrupo({ linhas, colunas, valores }: Matriz, grupos: readonly number[]): Matriz {
  const somas = new Map<number, { quantas: number; soma: Float32Array }>();
  for (const [i, grupo] of grupos.entries()) {
    const um = somas.get(grupo) ?? { quantas: 0, soma: new Float32Array(colunas) };
    somas.set(grupo, um);
    um.quantas++;
    for (let c = 0; c < colunas; c++)
      um.soma[c] = (um.soma[c] as number) + (valores[i * colunas + c] as number);
  }
  for (const { quantas, soma } of somas.values())
    for (let c = 0; c < colunas; c++) soma[c] = (soma[c] as number) / quantas;
  const y = nova(linhas, colunas);
  for (const [i, grupo] of grupos.entries()) y.valores.set(somas.get(grupo)?.soma ?? [], i * colunas);
  return y;
}
