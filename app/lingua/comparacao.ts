import type { Matriz, PesosEscritos } from './pesos.ts';
import { abrirCamadas, positivos, produto, repartir, somar } from './vetores.ts';

/** What a network that compares two texts has learnt, as it is kept in a file. */
export interface ComparacaoEscrita {
  /** What a word may be known by, in the order of the rows that tell what it means. */
  tracos: readonly string[];
  pesos: Readonly<Record<string, PesosEscritos>>;
}

/** A word, and what of the comparison with others needs no more than itself. */
export interface Vista {
  sentido: Float32Array;
  propria: Float32Array;
  achada: Float32Array;
}

/** How the word at one place of a text meets the one at a place of the other. */
type Encontra = (uma: number, outra: number) => number;

/** Opens what such networks have in common: each word of either text looks for what it means in the other. */
export function abrirComparacao({ tracos, pesos }: ComparacaoEscrita) {
  const { abrir, camada } = abrirCamadas(pesos);
  const significados = abrir('significados');
  const largura = significados.colunas;
  const linhaDe = ({ valores }: Matriz, linha: number): Float32Array =>
    valores.subarray(linha * largura, (linha + 1) * largura);
  const linhas = new Map(tracos.map((traco, i) => [traco, i]));
  const vizinhas = Object.keys(pesos)
    .filter((nome) => /^vizinhas\.\d+$/.test(nome))
    .map(camada);
  const valeUmEncontro = abrir('encontros').valores;
  const [nenhuma = 0] = abrir('nenhuma').valores;
  const propria = camada('propria');
  const achada = camada('achada');
  const igual = camada('igual');
  const como = abrir('como');
  const pesar = camada('pesar');

  /** What a word means by its traits, and by all of its letters together as much as by one of these. */
  function significar(proprios: readonly string[], letras: readonly string[]): Float32Array {
    const soma = new Float32Array(largura);
    const conhecidos = (uns: readonly string[]) => uns.flatMap((um) => linhas.get(um) ?? []);
    for (const linha of conhecidos(proprios)) somar(soma, linhaDe(significados, linha), 1);
    const delas = conhecidos(letras);
    for (const linha of delas) somar(soma, linhaDe(significados, linha), 1 / delas.length);
    return soma;
  }

  const ver = (sentido: Float32Array): Vista => ({
    sentido,
    propria: propria(sentido),
    achada: achada(sentido),
  });

  const fora = new Float32Array(largura);
  /** Words of one sentence, each beside its neighbours. */
  const verJuntas = (sentidos: readonly Float32Array[]): Vista[] =>
    vizinhas
      .reduce(
        (antes, olharAoLado) =>
          antes.map((uma, i) => {
            const delas = positivos(olharAoLado(antes[i - 1] ?? fora, uma, antes[i + 1] ?? fora));
            somar(delas, uma, 1);
            return delas;
          }),
        sentidos,
      )
      .map(ver);

  /** A word with what it finds on the other side, or with nothing. */
  function olhar(
    uma: Vista,
    outras: readonly Vista[],
    forcas: readonly number[],
    encontra: (outra: number) => number,
  ): Float32Array {
    const olham = repartir([...forcas, nenhuma]);
    const acha = new Float32Array(largura);
    const tudo = uma.propria.slice();
    for (const [i, outra] of outras.entries()) {
      const parte = olham[i] as number;
      if (parte < MENOR_PARTE) continue;
      somar(acha, outra.sentido, parte);
      somar(tudo, outra.achada, parte);
      somar(tudo, linhaDe(como, encontra(i)), parte);
    }
    somar(tudo, igual(uma.sentido.map((valor, c) => valor * (acha[c] as number))), 1);
    return positivos(tudo);
  }

  /** All words together, those that weigh most before the others. */
  function resumir(palavras: readonly Float32Array[], pesam = pesar): Float32Array {
    const partes = repartir(palavras.map((uma) => pesam(uma)[0] as number));
    const soma = new Float32Array(largura);
    for (const [i, uma] of palavras.entries()) somar(soma, uma, partes[i] as number);
    return soma;
  }

  /** What the words of each side have found on the other one. */
  function comparar(
    umas: readonly Vista[],
    outras: readonly Vista[],
    encontra: Encontra,
  ): [dasUmas: Float32Array, dasOutras: Float32Array] {
    const forcas = umas.map((uma, a) =>
      outras.map(
        (outra, b) =>
          produto(uma.sentido, outra.sentido) / Math.sqrt(largura) +
          (valeUmEncontro[encontra(a, b)] as number),
      ),
    );
    const suas = umas.map((uma, a) => olhar(uma, outras, forcas[a] ?? [], (b) => encontra(a, b)));
    const deLa = outras.map((outra, b) =>
      olhar(
        outra,
        umas,
        forcas.map((dela) => dela[b] as number),
        (a) => encontra(a, b),
      ),
    );
    return [resumir(suas), resumir(deLa)];
  }

  return { camada, significar, ver, verJuntas, resumir, comparar };
}

/** What is looked at less changes nothing. */
const MENOR_PARTE = 1e-4;
