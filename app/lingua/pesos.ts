/** Rows of numbers, one for each word or piece. */
export interface Matriz {
  linhas: number;
  colunas: number;
  valores: Float32Array;
}

/** Whole numbers from -127 to 127 in base64, and for each row what one of them is worth. */
export interface PesosEscritos {
  linhas: number;
  colunas: number;
  escalas: string;
  valores: string;
}

export function abrirPesos({ linhas, colunas, escalas, valores }: PesosEscritos): Matriz {
  // Uint8Array.from copies the bytes into a buffer of their own. A small Buffer may be a view into
  // a pool that Node shares, and its .buffer would then be the whole pool.
  const inteiros = new Int8Array(Uint8Array.from(Buffer.from(valores, 'base64')).buffer);
  const daLinha = new Float32Array(Uint8Array.from(Buffer.from(escalas, 'base64')).buffer);
  const abertos = new Float32Array(inteiros.length);
  for (const [linha, escala] of daLinha.entries())
    for (let i = linha * colunas; i < (linha + 1) * colunas; i++) abertos[i] = (inteiros[i] ?? 0) * escala;
  return { linhas, colunas, valores: abertos };
}

export function escreverPesos({ linhas, colunas, valores }: Matriz): PesosEscritos {
  const escalas = Float32Array.from({ length: linhas }, (_, i) => {
    const linha = valores.subarray(i * colunas, (i + 1) * colunas);
    // The largest magnitude of a row is written as 127: where that is 2.54 the scale is 0.02, and
    // a 1 is written as 50. The 1e-9 keeps the scale of a row of zeros above zero, since 0 / 0
    // would give NaN.
    return linha.reduce((maior, um) => Math.max(maior, Math.abs(um)), 1e-9) / 127;
  });
  const inteiros = Int8Array.from(valores, (um, i) =>
    Math.round(um / (escalas[Math.floor(i / colunas)] ?? 1)),
  );
  return {
    linhas,
    colunas,
    escalas: Buffer.from(escalas.buffer).toString('base64'),
    valores: Buffer.from(inteiros.buffer).toString('base64'),
  };
}
