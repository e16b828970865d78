import { abrirComparacao, type ComparacaoEscrita, type Vista } from '../comparacao.ts';
import { letrasDe } from '../marcador/palavras.ts';
import { positivos, somar } from '../vetores.ts';
import type { Medidas } from './medidas.ts';
import { tracoDaPergunta, tracoDoPapel, tracosDaPalavra } from './tracos.ts';

/**
 * A small network that compares what was said with what would be done; all that is measured of the outcome stands beside
 * it.
 */

/** What was learnt, as it is kept in a file. */
export interface RedeEscrita extends ComparacaoEscrita {
  /** On which scale each measure was learnt. */
  medidas: readonly (readonly [nome: string, media: number, desvio: number])[];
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

const GUARDADAS = 4000;

export function abrirRede({ medidas, ...escrita }: RedeEscrita) {
  const { camada, significar, ver, verJuntas, resumir, comparar } = abrirComparacao(escrita);
  const daDita = camada('daDita');
  const medir = camada('medir');
  const juntar = camada('juntar');
  const pensar = camada('pensar');
  const julgar = camada('julgar');

  /** Most outcomes do the same with the same words. */
  const vistas = new Map<string, Vista>();
  function verFeita({ papel, palavra }: Feitas['palavras'][number]): Vista {
    const chave = `${papel} ${palavra}`;
    const ja = vistas.get(chave);
    if (ja) return ja;
    const vista = ver(significar([...tracosDaPalavra(palavra), tracoDoPapel(papel)], letrasDe(palavra)));
    if (vistas.size >= GUARDADAS) vistas.clear();
    vistas.set(chave, vista);
    return vista;
  }

  const naEscala = (suas: Medidas): Float32Array =>
    Float32Array.from(medidas, ([nome, media, desvio]) =>
      Math.max(-MAIS_LONGE, Math.min(MAIS_LONGE, (encolher(suas[nome] ?? 0) - media) / desvio)),
    );

  /** Judges each of the things that a sentence may come to. */
  return ({ palavras: ditas, naLoja, pergunta }: Ditas, desfechos: readonly Feitas[]): Pontos[] => {
    const delas = verJuntas(
      ditas.map((palavra, i) =>
        significar(
          [...tracosDaPalavra(palavra), naLoja[i] ?? '', tracoDaPergunta(pergunta)],
          letrasDe(palavra),
        ),
      ),
    );
    const resumo = resumir(
      delas.map(({ sentido }) => sentido),
      daDita,
    );
    return desfechos.map(({ palavras, encontros, medidas: suas }) => {
      const como = new Uint8Array(ditas.length * palavras.length);
      for (let i = 0; i < encontros.length; i += 3) {
        const [dita = 0, feita = 0, qual = 0] = encontros.slice(i, i + 3);
        como[dita * palavras.length + feita] = qual;
      }
      const comparadas = comparar(
        delas,
        palavras.map(verFeita),
        (dita, feita) => como[dita * palavras.length + feita] as number,
      );
      const pensado = positivos(juntar(...comparadas, resumo, positivos(medir(naEscala(suas)))));
      const mais = positivos(pensar(pensado));
      somar(mais, pensado, 1);
      const [certo = 0, errado = 0] = julgar(mais);
      return { certo, errado };
    });
  };
}
