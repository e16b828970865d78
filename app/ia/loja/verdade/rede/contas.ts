/** Rows of numbers, one for each word or piece. */
export interface Matriz {
  linhas: number;
  colunas: number;
  /**
   * Stored row after row: the cell in row i and column c stands at `i * colunas + c`. The methods
   * below compute that place by hand, so the length has to be `linhas * colunas`.
   */
  valores: Float32Array;
}

/** Rows that belong together, the last one left out. */
export type Parte = readonly [de: number, ate: number];

/** Rows that look at other rows. */
export interface Olhar {
  quem: Parte;
  para: Parte;
}

/** Two rows that have something in common, and what. */
export type Par = readonly [quem: number, para: number, tipo: number];

interface Medidas {
  m: number;
  k: number;
  n: number;
}

/** What a word is known by: rows of a table, and how much of each. */
export type Tracos = readonly (readonly [linha: number, parte: number])[];

/** The steps of which a network is made. Whoever learns one follows them back. */
export class Contas {
  /**
   * A new Float32Array is filled with zeros, and `significar`, `comVizinhas` and `olhar` rely on
   * it: they add to cells or leave some unwritten.
   */
  nova(linhas: number, colunas: number): Matriz {
    return { linhas, colunas, valores: new Float32Array(linhas * colunas) };
  }

  /** `soma` (m×n) += `a` (m×k) · `b` (k×n). */
  multiplicar(soma: Float32Array, a: Float32Array, b: Float32Array, { m, k, n }: Medidas): void {
    // Adds to what `soma` already holds and never clears it, so the caller decides what it starts
    // from: zeros, or the base in `linear`. With the column loop innermost, `b` and `soma` are
    // read along their rows.
    for (let i = 0; i < m; i++)
      for (let j = 0; j < k; j++) {
        const parte = a[i * k + j] as number;
        // A zero adds nothing as long as `b` is finite, so a whole row of `b` is skipped. Rows
        // that went through `positivo` may hold many zeros.
        if (parte === 0) continue;
        const deB = j * n;
        const daSoma = i * n;
        for (let c = 0; c < n; c++)
          soma[daSoma + c] = (soma[daSoma + c] as number) + parte * (b[deB + c] as number);
      }
  }

  virar({ linhas, colunas, valores }: Matriz): Matriz {
    // In a 2×3 matrix the cell in row 0, column 2 moves from index 2 to index 2 * 2 + 0 = 4.
    const virada = this.nova(colunas, linhas);
    for (let i = 0; i < linhas; i++)
      for (let j = 0; j < colunas; j++) virada.valores[j * linhas + i] = valores[i * colunas + j] as number;
    return virada;
  }

  significar(palavras: readonly Tracos[], tabela: Matriz): Matriz {
    const { colunas, valores } = tabela;
    // Each word becomes the weighted sum of its table rows: [[4, 0.5], [9, 0.5]] gives the mean of
    // rows 4 and 9. A word without traits stays a row of zeros, and a row named twice counts
    // twice.
    const x = this.nova(palavras.length, colunas);
    for (const [i, tracos] of palavras.entries())
      for (const [linha, parte] of tracos)
        for (let c = 0; c < colunas; c++)
          x.valores[i * colunas + c] =
            (x.valores[i * colunas + c] as number) + parte * (valores[linha * colunas + c] as number);
    return x;
  }

  linear(x: Matriz, pesos: Matriz, base: Matriz): Matriz {
    const y = this.nova(x.linhas, pesos.colunas);
    // The base goes in first because `set` overwrites while `multiplicar` adds; the other way
    // round the product would be lost. `base` is one row as wide as `pesos`, and `x.colunas` must
    // equal `pesos.linhas`.
    for (let i = 0; i < y.linhas; i++) y.valores.set(base.valores, i * y.colunas);
    this.multiplicar(y.valores, x.valores, pesos.valores, { m: x.linhas, k: x.colunas, n: pesos.colunas });
    return y;
  }

  /** Each row at the same length, so that no word speaks louder than others. */
  igualar(x: Matriz, ganho: Matriz): Matriz {
    const { linhas, colunas, valores } = x;
    const y = this.nova(linhas, colunas);
    for (let i = 0; i < linhas; i++) {
      // Only the scale changes, no mean is taken off. A row [3, 4] has a mean square of 12.5, so
      // the factor is about 0.283 and the row becomes about [0.85, 1.13] before `ganho` weighs
      // each column.
      const fator = fatorDa(valores, i * colunas, colunas);
      for (let c = 0; c < colunas; c++)
        y.valores[i * colunas + c] =
          (valores[i * colunas + c] as number) * fator * (ganho.valores[c] as number);
    }
    return y;
  }

  positivo(x: Matriz): Matriz {
    const y = this.nova(x.linhas, x.colunas);
    for (let i = 0; i < y.valores.length; i++) y.valores[i] = Math.max(0, x.valores[i] as number);
    return y;
  }

  somar(x: Matriz, outra: Matriz): Matriz {
    // The result takes its shape from `x`. A shorter `outra` would raise no error but fill the
    // rest with NaN, since the casts hide the undefined values.
    const y = this.nova(x.linhas, x.colunas);
    for (let i = 0; i < y.valores.length; i++)
      y.valores[i] = (x.valores[i] as number) + (outra.valores[i] as number);
    return y;
  }

  vezes(x: Matriz, outra: Matriz): Matriz {
    // Cell by cell, unlike `multiplicar`, so both need the same shape.
    const y = this.nova(x.linhas, x.colunas);
    for (let i = 0; i < y.valores.length; i++)
      y.valores[i] = (x.valores[i] as number) * (outra.valores[i] as number);
    return y;
  }

  aoLado(...todas: readonly Matriz[]): Matriz {
    // The first matrix sets the number of rows, and the others must have as many. `de` is the
    // column where the next one starts: with widths 2 and 3, row 1 of the second is written from 1
    // * 5 + 2 = 7.
    const linhas = todas[0]?.linhas ?? 0;
    const colunas = todas.reduce((soma, uma) => soma + uma.colunas, 0);
    const y = this.nova(linhas, colunas);
    let de = 0;
    for (const uma of todas) {
      for (let i = 0; i < linhas; i++)
        y.valores.set(uma.valores.subarray(i * uma.colunas, (i + 1) * uma.colunas), i * colunas + de);
      de += uma.colunas;
    }
    return y;
  }

  /** Each row with the one before it and the one behind it, as far as they belong together. */
  comVizinhas(x: Matriz, partes: readonly Parte[]): Matriz {
    const { colunas, valores } = x;
    const y = this.nova(x.linhas, 3 * colunas);
    // Row i has three slots, 3i to 3i + 2, for the row before, itself and the row behind. For i =
    // 4 and j = 5 the slot is 12 + 1 + 1 = 14, the third. At the edge of a part the slot stays
    // zero, so nothing leaks in from the neighbouring part.
    for (const [de, ate] of partes)
      for (let i = de; i < ate; i++)
        for (let j = Math.max(de, i - 1); j < Math.min(ate, i + 2); j++)
          y.valores.set(valores.subarray(j * colunas, (j + 1) * colunas), (3 * i + 1 + j - i) * colunas);
    return y;
  }

  /** What each row finds where it looks, and how much of what it has looked at has something in common with it. */
  olhar(
    [quem, para, dizem]: readonly [Matriz, Matriz, Matriz],
    olhares: readonly Olhar[],
    pares: readonly Par[] = [],
    atraem: Matriz = this.nova(1, 0),
  ): { achado: Matriz; comum: Matriz; atencoes: readonly Matriz[] } {
    // All three matrices share this width, and `dizem` needs a row for each row of `para`, as the
    // same ranges cut both.
    const D = quem.colunas;
    const achado = this.nova(quem.linhas, D);
    const comum = this.nova(quem.linhas, atraem.colunas);
    const atencoes = olhares.map(({ quem: [de, ate], para: [dePara, atePara] }) => {
      const atencao = this.nova(ate - de, atePara - dePara);
      const chaves = this.virar(linhasDe(para, dePara, atePara));
      const m = atencao.linhas;
      const n = atencao.colunas;
      this.multiplicar(atencao.valores, quem.valores.subarray(de * D, ate * D), chaves.valores, {
        m,
        k: D,
        n,
      });
      // Sums of D products tend to grow with the square root of D. Scaling them back keeps
      // `emPartes` from giving nearly everything to one row; with D = 64 each score is divided by
      // 8.
      const escala = 1 / Math.sqrt(D);
      for (let i = 0; i < atencao.valores.length; i++)
        atencao.valores[i] = (atencao.valores[i] as number) * escala;
      return atencao;
    });
    const lugarDe = acharOlhar(olhares);
    // This must come before `emPartes`: a pull of x added to a score multiplies its weight by e^x
    // before the row is shared out. A pair listed twice pulls twice, and each `tipo` must be a
    // column of `atraem`.
    for (const [i, j, tipo] of pares) {
      const { qual, lugar } = lugarDe(i, j);
      const { valores } = atencoes[qual] as Matriz;
      valores[lugar] = (valores[lugar] as number) + (atraem.valores[tipo] as number);
    }
    for (const [
      qual,
      {
        quem: [de, ate],
        para: [dePara, atePara],
      },
    ] of olhares.entries()) {
      const atencao = atencoes[qual] as Matriz;
      // Turns the scores into shares in place, so the returned `atencoes` hold shares too. The
      // `subarray` below is a view, through which the product lands in `achado` itself.
      emPartes(atencao);
      this.multiplicar(
        achado.valores.subarray(de * D, ate * D),
        atencao.valores,
        dizem.valores.subarray(dePara * D, atePara * D),
        { m: ate - de, k: atePara - dePara, n: D },
      );
    }
    // A second pass, because the shares exist only now. If row i gives 0.2 and 0.3 to two rows
    // paired with it under type 1, column 1 of its row in `comum` holds 0.5.
    for (const [i, j, tipo] of pares) {
      const { qual, lugar } = lugarDe(i, j);
      const em = i * comum.colunas + tipo;
      comum.valores[em] =
        (comum.valores[em] as number) + ((atencoes[qual] as Matriz).valores[lugar] as number);
    }
    return { achado, comum, atencoes };
  }

  /** Of several rows their mean, and beside it the most that any of them says. */
  resumir(x: Matriz, partes: readonly Parte[]): Matriz {
    const { colunas, valores } = x;
    // The means fill the first half of a row and the maxima the second: rows [1, 5] and [3, 2]
    // give [2, 3.5, 3, 5]. A part must not be empty, or its mean is NaN and its maximum minus
    // infinity.
    const y = this.nova(partes.length, 2 * colunas);
    for (const [qual, [de, ate]] of partes.entries())
      for (let c = 0; c < colunas; c++) {
        let soma = 0;
        let maior = Number.NEGATIVE_INFINITY;
        for (let i = de; i < ate; i++) {
          const valor = valores[i * colunas + c] as number;
          soma += valor;
          maior = Math.max(maior, valor);
        }
        y.valores[qual * 2 * colunas + c] = soma / (ate - de);
        y.valores[(qual * 2 + 1) * colunas + c] = maior;
      }
    return y;
  }
}

/**
 * `de` is the index of a cell, not of a row as in `linhasDe`. The small 1e-5 keeps a row of zeros
 * from dividing by zero; its factor is then about 316.
 */
export function fatorDa(valores: Float32Array, de: number, colunas: number): number {
  let soma = 0;
  for (let c = de; c < de + colunas; c++) soma += (valores[c] as number) ** 2;
  return 1 / Math.sqrt(soma / colunas + 1e-5);
}

/**
 * A view and not a copy: writing into the result changes the matrix it was cut from.
 */
export const linhasDe = ({ colunas, valores }: Matriz, de: number, ate: number): Matriz => ({
  linhas: ate - de,
  colunas,
  valores: valores.subarray(de * colunas, ate * colunas),
});

/** Where in which look two rows meet. */
export function acharOlhar(olhares: readonly Olhar[]) {
  // Remembered between calls, so that pairs sorted by look seldom need a search. After a failed
  // search it is -1, which is why `cabe` accepts undefined.
  let qual = 0;
  return (i: number, j: number): { qual: number; lugar: number } => {
    const cabe = (um: Olhar | undefined) => um !== undefined && um.quem[0] <= i && i < um.quem[1];
    if (!cabe(olhares[qual])) qual = olhares.findIndex(cabe);
    const { quem, para } = olhares[qual] as Olhar;
    // With `quem` [4, 8] and `para` [10, 15], the pair (6, 12) stands at 2 * 5 + 2 = 12. Only i is
    // checked: a j outside `para` would point into another row's cells or past the end, and an i
    // in no look throws above.
    return { qual, lugar: (i - quem[0]) * (para[1] - para[0]) + j - para[0] };
  };
}

/** Each row in parts of one. */
function emPartes({ linhas, colunas, valores }: Matriz): void {
  for (let i = 0; i < linhas; i++) {
    const de = i * colunas;
    // Taking the largest score off first leaves the shares as they are but keeps exponents at zero
    // or below. Otherwise a score of 800 would overflow to infinity and the division would give
    // NaN. The largest cell becomes 1, so `soma` is at least 1.
    let maior = Number.NEGATIVE_INFINITY;
    for (let j = de; j < de + colunas; j++) maior = Math.max(maior, valores[j] as number);
    let soma = 0;
    for (let j = de; j < de + colunas; j++) {
      const parte = Math.exp((valores[j] as number) - maior);
      valores[j] = parte;
      soma += parte;
    }
    for (let j = de; j < de + colunas; j++) valores[j] = (valores[j] as number) / soma;
  }
}
