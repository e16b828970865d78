import type { Matriz } from '../../../../lingua/pesos.ts';
import { aoLado, igualar, linear, mediaDoGrupo, nova, positivo, somar } from './matrizes.ts';
import { RELACOES, type Relacoes } from './relacoes.ts';

type Pesos = Readonly<Record<string, Matriz>>;

/** What a word is known by: rows of a table, and how much of each. */
export type Tracos = readonly (readonly [linha: number, parte: number])[];

export type PassagemEmNumeros = readonly { tracos: Tracos; onde: number; frase: number }[];

/** An answer with all that it is held against, as numbers. */
export interface Lote {
  /** Her message, the answer and her cart. */
  daConversa: readonly {
    tracos: Tracos;
    onde: number;
    /** How an amount comes about, by what is said of it and by reckoning alone, and how much speaks for that sum. */
    como: number;
    calculo: number;
    forca: number;
    /** The piece of the answer that it belongs to, or -1. */
    pedaco: number;
  }[];
  /** The passages that it looks at. */
  daLoja: readonly PassagemEmNumeros[];
  relacoes: Relacoes;
  /** What is measured of each piece. */
  medidas: readonly (readonly number[])[];
}

/** Tells how much speaks against each piece of an answer, as it goes into a chance. */
export function abrirRede(rede: Pesos): (lote: Lote) => Float32Array {
  const pesos = (nome: string): Matriz => {
    const uns = rede[nome];
    if (!uns) throw new Error(`no weights: ${nome}`);
    return uns;
  };
  const fazer = (x: Matriz, nome: string) => linear(x, pesos(`${nome}.weight`), rede[`${nome}.bias`]);
  const igual = (x: Matriz, nome: string) => igualar(x, pesos(`${nome}.g`));
  const andaresDe = (nome: string) => {
    const andares: string[] = [];
    while (rede[`${nome}.${andares.length}.n1.g`]) andares.push(`${nome}.${andares.length}`);
    return andares;
  };
  const textos = andaresDe('textos');
  const andares = andaresDe('andares');
  const atraem = andares.map((nome) => atraemJuntas(pesos(`${nome}.atraem`)));
  const significar = (palavras: readonly { tracos: Tracos; onde: number }[]) => {
    const significados = juntarLinhas(
      palavras.map(({ tracos }) => tracos),
      pesos('emb.weight'),
    );
    return somar(
      fazer(significados, 'proj'),
      linhasDe(
        palavras.map(({ onde }) => onde),
        pesos('onde.weight'),
      ),
    );
  };

  // A passage is understood by itself: once for all answers, as long as the shop does not change it.
  const lidas = new WeakMap<PassagemEmNumeros, readonly Matriz[]>();
  function ler(passagem: PassagemEmNumeros): readonly Matriz[] {
    const frases = passagem.map(({ frase }) => frase);
    const inteira = passagem.map(() => 0);
    let x = significar(passagem);
    for (const nome of textos) {
      const h = igual(x, `${nome}.n1`);
      const aoRedor = aoLado(
        daVizinha(h, -1),
        h,
        daVizinha(h, 1),
        mediaDoGrupo(h, frases),
        mediaDoGrupo(h, inteira),
      );
      x = somar(fazer(positivo(fazer(aoRedor, `${nome}.a`)), `${nome}.b`), x);
    }
    const loja = igual(x, 'nl');
    const lida = andares.map((nome) => fazer(loja, `${nome}.loja`));
    lidas.set(passagem, lida);
    return lida;
  }

  return ({ daConversa, daLoja, relacoes, medidas }) => {
    const passagens = daLoja.map((uma) => lidas.get(uma) ?? ler(uma));
    const frases = daLoja.flatMap((uma, i) => uma.map(({ frase }) => i * 100 + frase));
    const cobertas = aoLado(relacoes.cobertas, mediaDoGrupo(relacoes.cobertas, frases));

    let x = significar(daConversa);
    x = somar(
      x,
      linhasDe(
        daConversa.map(({ como }) => como),
        pesos('como.weight'),
      ),
    );
    x = somar(
      x,
      linhasDe(
        daConversa.map(({ calculo }) => calculo),
        pesos('calc.weight'),
      ),
    );
    x = somar(x, fazer(aoLado(relacoes.apoiadas, emColuna(daConversa.map(({ forca }) => forca))), 'own'));
    const medido = fazer(emLinhas(medidas), 'med');
    for (const [i, { pedaco }] of daConversa.entries())
      for (let c = 0; pedaco >= 0 && c < x.colunas; c++)
        x.valores[i * x.colunas + c] =
          (x.valores[i * x.colunas + c] as number) + (medido.valores[pedaco * x.colunas + c] as number);

    for (const [andar, nome] of andares.entries()) {
      const h = igual(x, `${nome}.n1`);
      const dali = somar(
        fazer(cobertas, `${nome}.cob`),
        emFila(...passagens.flatMap((uma) => uma[andar] ?? [])),
      );
      const { achado, comum } = olhar(
        fazer(h, `${nome}.q`),
        emFila(fazer(h, `${nome}.si`), dali),
        relacoes.bits,
        atraem[andar] ?? nova(0, 0),
      );
      x = somar(fazer(aoLado(achado, vezes(achado, h), comum), `${nome}.o`), x);
      x = somar(fazer(positivo(fazer(igual(x, `${nome}.n2`), `${nome}.f1`)), `${nome}.f2`), x);
    }
    const resumo = resumir(
      igual(x, 'fim'),
      daConversa.map(({ pedaco }) => pedaco),
      medidas.length,
    );
    return fazer(positivo(fazer(aoLado(resumo, emLinhas(medidas)), 'j1')), 'j2').valores;
  };
}

function juntarLinhas(palavras: readonly Tracos[], { colunas, valores }: Matriz): Matriz {
  const x = nova(palavras.length, colunas);
  for (const [i, tracos] of palavras.entries())
    for (const [linha, parte] of tracos)
      for (let c = 0; c < colunas; c++)
        x.valores[i * colunas + c] =
          (x.valores[i * colunas + c] as number) + parte * (valores[linha * colunas + c] as number);
  return x;
}

const linhasDe = (quais: readonly number[], tabela: Matriz): Matriz =>
  juntarLinhas(
    quais.map((linha) => [[linha, 1]]),
    tabela,
  );

const emLinhas = (todas: readonly (readonly number[])[]): Matriz => ({
  linhas: todas.length,
  colunas: todas[0]?.length ?? 0,
  valores: Float32Array.from(todas.flat()),
});
const emColuna = (todos: readonly number[]): Matriz => emLinhas(todos.map((um) => [um]));

/** For each row the one before it or behind it. */
function daVizinha({ linhas, colunas, valores }: Matriz, para: -1 | 1): Matriz {
  const y = nova(linhas, colunas);
  if (para < 0) y.valores.set(valores.subarray(0, valores.length - colunas), colunas);
  else y.valores.set(valores.subarray(colunas));
  return y;
}

function emFila(...todas: readonly Matriz[]): Matriz {
  const y = nova(
    todas.reduce((soma, { linhas }) => soma + linhas, 0),
    todas[0]?.colunas ?? 0,
  );
  let de = 0;
  for (const { valores } of todas) {
    y.valores.set(valores, de);
    de += valores.length;
  }
  return y;
}

function vezes({ linhas, colunas, valores }: Matriz, outra: Matriz): Matriz {
  const y = nova(linhas, colunas);
  for (let i = 0; i < valores.length; i++)
    y.valores[i] = (valores[i] as number) * (outra.valores[i] as number);
  return y;
}

/** How much two words draw each other, for all that they may have in common: a row for each set of relations. */
function atraemJuntas({ linhas: cabecas, valores }: Matriz): Matriz {
  const juntas = nova(1 << RELACOES, cabecas);
  for (let tem = 1; tem < juntas.linhas; tem++) {
    const ultima = 31 - Math.clz32(tem);
    const outras = tem - (1 << ultima);
    for (let c = 0; c < cabecas; c++)
      juntas.valores[tem * cabecas + c] =
        (juntas.valores[outras * cabecas + c] as number) + (valores[c * RELACOES + ultima] as number);
  }
  return juntas;
}

/**
 * What each word finds where it looks, and which relations it has to what it looks at. `chaves` holds for each word by what
 * it is found, then what it says; words that have something in common draw each other.
 */
function olhar(
  quem: Matriz,
  chaves: Matriz,
  bits: Uint16Array,
  atraem: Matriz,
): { achado: Matriz; comum: Matriz } {
  const cabecas = atraem.colunas;
  const D = quem.colunas;
  const largura = D / cabecas;
  const raiz = Math.sqrt(largura);
  const n = chaves.linhas;
  const achado = nova(quem.linhas, D);
  const comum = nova(quem.linhas, RELACOES * cabecas);
  const partes = new Float32Array(n);
  for (let i = 0; i < quem.linhas; i++)
    for (let cabeca = 0; cabeca < cabecas; cabeca++) {
      const de = cabeca * largura;
      let maior = Number.NEGATIVE_INFINITY;
      for (let j = 0; j < n; j++) {
        let soma = 0;
        for (let c = de; c < de + largura; c++)
          soma += (quem.valores[i * D + c] as number) * (chaves.valores[j * 2 * D + c] as number);
        soma = soma / raiz + (atraem.valores[(bits[i * n + j] as number) * cabecas + cabeca] as number);
        partes[j] = soma;
        maior = Math.max(maior, soma);
      }
      let todas = 0;
      for (let j = 0; j < n; j++) todas += partes[j] = Math.exp((partes[j] as number) - maior);
      for (let j = 0; j < n; j++) {
        const parte = (partes[j] as number) / todas;
        if (parte < 1e-6) continue;
        for (let c = de; c < de + largura; c++)
          achado.valores[i * D + c] =
            (achado.valores[i * D + c] as number) + parte * (chaves.valores[j * 2 * D + D + c] as number);
        for (let tem = bits[i * n + j] as number, qual = 0; tem > 0; tem >>= 1, qual++)
          if (tem & 1) {
            const em = (i * RELACOES + qual) * cabecas + cabeca;
            comum.valores[em] = (comum.valores[em] as number) + parte;
          }
      }
    }
  return { achado, comum };
}

/** Of the rows of each piece their mean, and beside it the most that any of them says. */
function resumir({ colunas, valores }: Matriz, pedacos: readonly number[], quantos: number): Matriz {
  const y = nova(quantos, 2 * colunas);
  for (let qual = 0; qual < quantos; qual++) {
    const suas = [...pedacos.keys()].filter((i) => pedacos[i] === qual);
    for (let c = 0; c < colunas; c++) {
      const ditos = suas.map((i) => valores[i * colunas + c] as number);
      y.valores[qual * 2 * colunas + c] = ditos.reduce((soma, um) => soma + um, 0) / ditos.length;
      y.valores[(qual * 2 + 1) * colunas + c] = Math.max(...ditos);
    }
  }
  return y;
}
