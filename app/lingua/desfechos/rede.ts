import { letrasDe } from '../marcador/palavras.ts';
import type { PesosEscritos } from '../pesos.ts';
import { abrirCamadas, positivos, produto, repartir, somar } from '../vetores.ts';
import type { Medidas } from './medidas.ts';
import { tracoDaPergunta, tracoDoPapel, tracosDaPalavra } from './tracos.ts';

/**
 * A small network that compares what was said with what would be done: each word of either looks for what it means in the
 * other, and all that is measured of the outcome stands beside it.
 */

/** What was learnt, as it is kept in a file. */
export interface RedeEscrita {
  /** What a word may be known by, in the order of the rows that tell what it means. */
  tracos: readonly string[];
  /** On which scale each measure was learnt. */
  medidas: readonly (readonly [nome: string, media: number, desvio: number])[];
  pesos: Readonly<Record<string, PesosEscritos>>;
}

/** What was said, word by word, and how each one stands in the shop. */
export interface Ditas {
  palavras: readonly string[];
  naLoja: readonly string[];
  /** What was asked last. */
  pergunta: string;
}

/** What would be done, word by word. */
export interface Feitas {
  palavras: readonly { papel: string; palavra: string }[];
  /** Where they meet with what was said: the places of both and how, one after the other. */
  encontros: readonly number[];
  medidas: Medidas;
}

/** What speaks for an outcome being the one that was wanted, and, if it is not, for its doing harm. */
export interface Pontos {
  certo: number;
  errado: number;
}

/** Large measures say hardly more than middling ones. */
const encolher = (medida: number): number => Math.sign(medida) * Math.log1p(Math.abs(medida));
/** Nothing that is measured counts more than so many times its usual way from the mean. */
const MAIS_LONGE = 6;

interface Vista {
  sentido: Float32Array;
  propria: Float32Array;
  achada: Float32Array;
}

const GUARDADAS = 4000;

export function abrirRede({ tracos, medidas, pesos }: RedeEscrita) {
  const { abrir, camada } = abrirCamadas(pesos);
  const linhaDo = new Map(tracos.map((traco, i) => [traco, i]));
  const significados = abrir('significados');
  const largura = significados.colunas;
  const valeUmEncontro = abrir('encontros').valores;
  const [nenhuma = 0] = abrir('nenhuma').valores;
  const vizinhas = ['vizinhas.0', 'vizinhas.1'].map(camada);
  const como = abrir('como');
  const linhasDoComo = Array.from({ length: como.linhas }, (_, i) =>
    como.valores.subarray(i * largura, (i + 1) * largura),
  );
  const [propria, achada, igual] = [camada('propria'), camada('achada'), camada('igual')];
  const [pesar, daDita, medir] = [camada('pesar'), camada('daDita'), camada('medir')];
  const [juntar, pensar, julgar] = [camada('juntar'), camada('pensar'), camada('julgar')];

  const linha = (traco: string): Float32Array | undefined => {
    const qual = linhaDo.get(traco);
    return qual === undefined
      ? undefined
      : significados.valores.subarray(qual * largura, (qual + 1) * largura);
  };
  const conhecidas = new Map<string, Float32Array>();
  function significar(palavra: string): Float32Array {
    const ja = conhecidas.get(palavra);
    if (ja) return ja;
    const soma = new Float32Array(largura);
    for (const traco of tracosDaPalavra(palavra)) somar(soma, linha(traco) ?? soma, linha(traco) ? 1 : 0);
    const letras = letrasDe(palavra).flatMap((uma) => linha(uma) ?? []);
    for (const uma of letras) somar(soma, uma, 1 / letras.length);
    if (conhecidas.size >= GUARDADAS) conhecidas.clear();
    conhecidas.set(palavra, soma);
    return soma;
  }
  function com(palavra: string, ...mais: string[]): Float32Array {
    const soma = significar(palavra).slice();
    for (const traco of mais) {
      const dele = linha(traco);
      if (dele) somar(soma, dele, 1);
    }
    return soma;
  }
  const ver = (sentido: Float32Array): Vista => ({
    sentido,
    propria: propria(sentido),
    achada: achada(sentido),
  });

  const vistas = new Map<string, Vista>();
  function verFeita({ papel, palavra }: Feitas['palavras'][number]): Vista {
    const chave = `${papel} ${palavra}`;
    const ja = vistas.get(chave);
    if (ja) return ja;
    const vista = ver(com(palavra, tracoDoPapel(papel)));
    if (vistas.size >= GUARDADAS) vistas.clear();
    vistas.set(chave, vista);
    return vista;
  }

  const fora = new Float32Array(largura);
  const verDitas = ({ palavras, naLoja, pergunta }: Ditas): Vista[] =>
    vizinhas
      .reduce(
        (antes, olharAoLado) =>
          antes.map((uma, i) => {
            const delas = positivos(olharAoLado(antes[i - 1] ?? fora, uma, antes[i + 1] ?? fora));
            somar(delas, uma, 1);
            return delas;
          }),
        palavras.map((palavra, i) => com(palavra, naLoja[i] ?? '', tracoDaPergunta(pergunta))),
      )
      .map(ver);

  /** Each word with what it finds on the other side, or with nothing. */
  const olhar = (
    umas: readonly Vista[],
    outras: readonly Vista[],
    forcas: (a: number, b: number) => number,
    encontra: (a: number, b: number) => number,
  ): Float32Array[] =>
    umas.map((uma, a) => {
      const olham = repartir([...outras.map((_, b) => forcas(a, b)), nenhuma]);
      const acha = new Float32Array(largura);
      const tudo = uma.propria.slice();
      for (const [b, outra] of outras.entries()) {
        const parte = olham[b] as number;
        if (parte < 1e-4) continue;
        somar(acha, outra.sentido, parte);
        somar(tudo, outra.achada, parte);
        somar(tudo, linhasDoComo[encontra(a, b)] ?? fora, parte);
      }
      somar(tudo, igual(uma.sentido.map((valor, c) => valor * (acha[c] as number))), 1);
      return positivos(tudo);
    });

  function resumir(palavras: readonly Float32Array[], pesam: typeof pesar): Float32Array {
    const partes = repartir(palavras.map((uma) => pesam(uma)[0] as number));
    const soma = new Float32Array(largura);
    for (const [i, uma] of palavras.entries()) somar(soma, uma, partes[i] as number);
    return soma;
  }

  const naEscala = (suas: Medidas): Float32Array =>
    Float32Array.from(medidas, ([nome, media, desvio]) =>
      Math.max(-MAIS_LONGE, Math.min(MAIS_LONGE, (encolher(suas[nome] ?? 0) - media) / desvio)),
    );

  /** Judges each of the things that a sentence may come to. */
  return (ditas: Ditas, desfechos: readonly Feitas[]): Pontos[] => {
    const delas = verDitas(ditas);
    const resumo = resumir(
      delas.map(({ sentido }) => sentido),
      daDita,
    );
    return desfechos.map(({ palavras, encontros, medidas }) => {
      const feitas = palavras.map(verFeita);
      const como = new Uint8Array(delas.length * feitas.length);
      for (let i = 0; i < encontros.length; i += 3)
        como[(encontros[i] as number) * feitas.length + (encontros[i + 1] as number)] = encontros[
          i + 2
        ] as number;
      const forcas = Float32Array.from(como, (qual, i) => {
        const [dela, feita] = [delas[Math.floor(i / feitas.length)], feitas[i % feitas.length]];
        const juntas = dela && feita ? produto(dela.sentido, feita.sentido) : 0;
        return juntas / Math.sqrt(largura) + (valeUmEncontro[qual] as number);
      });
      const em =
        (todos: Float32Array | Uint8Array) =>
        (a: number, b: number): number =>
          todos[a * feitas.length + b] as number;
      const [forca, qual] = [em(forcas), em(como)];
      const ali = olhar(delas, feitas, forca, qual);
      const daqui = olhar(
        feitas,
        delas,
        (b, a) => forca(a, b),
        (b, a) => qual(a, b),
      );
      const pensado = positivos(
        juntar(resumir(ali, pesar), resumir(daqui, pesar), resumo, positivos(medir(naEscala(medidas)))),
      );
      const mais = positivos(pensar(pensado));
      somar(mais, pensado, 1);
      const [certo = 0, errado = 0] = julgar(mais);
      return { certo, errado };
    });
  };
}
