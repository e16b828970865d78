import type { NaLoja, PalavrasDaLoja } from '../marcador/palavrasDaLoja.ts';
import type { PesosEscritos } from '../pesos.ts';
import { abrirCamadas, positivos, produto, repartir, somar } from '../vetores.ts';
import type { Linha } from './linhas.ts';
import { ENCONTROS, encontro, type Palavra, palavrasDe } from './palavras.ts';

/**
 * A small network that tells which line of what a shop has written answers a question: each word of hers looks for what
 * it means in the line, and each word of the line in the question.
 */

/** What was learnt, as it is kept in a file. */
export interface RedeEscrita {
  /** Tells which examples it was learnt from. */
  de: string;
  /** What a word may be known by, in the order of the rows that tell what it means. */
  tracos: readonly string[];
  pesos: Readonly<Record<string, PesosEscritos>>;
}

export const DESCONHECIDA = '';
export const NO_TITULO = 'titulo';
export const tracoNaLoja = ({ quantos }: NaLoja): string => `c=${quantos}`;

/** How likely each line answers her, or why none does. All of it adds up to one. */
export interface Respondem {
  linhas: readonly number[];
  produto: number;
  ninguem: number;
  nada: number;
}

type Linhas = readonly Float32Array[];

/** A word beside its neighbours, and what of the comparison with others needs no more than itself. */
interface Vista {
  sentido: Float32Array;
  propria: Float32Array;
  achada: Float32Array;
}

const GUARDADAS = 500;

export function abrirRede({ tracos, pesos }: RedeEscrita) {
  const { abrir, camada } = abrirCamadas(pesos);
  const linhaDo = new Map(tracos.map((traco, i) => [traco, i]));
  const significados = abrir('significados');
  const largura = significados.colunas;
  const valeUmEncontro = abrir('encontros').valores;
  const [nenhuma = 0] = abrir('nenhuma').valores;
  const vizinhas = Object.keys(pesos)
    .filter((nome) => /^vizinhas\.\d+$/.test(nome))
    .map(camada);
  const propria = camada('propria');
  const achada = camada('achada');
  const igual = camada('igual');
  const como = camada('como');
  const pesar = camada('pesar');
  const daPergunta = camada('daPergunta');
  const juntar = camada('juntar');
  const julgar = camada('julgar');
  const semLinha = camada('semLinha');
  const porque = camada('porque');

  function significar({ tracos, letras }: Palavra, mais: string): Float32Array {
    const soma = new Float32Array(largura);
    const somar = (linha: number, parte: number) => {
      for (let c = 0; c < largura; c++)
        soma[c] = (soma[c] as number) + parte * (significados.valores[linha * largura + c] as number);
    };
    for (const traco of tracos) {
      const linha = linhaDo.get(traco);
      if (linha !== undefined) somar(linha, 1);
    }
    const conhecidas = letras.flatMap((uma) => linhaDo.get(uma) ?? []);
    for (const linha of conhecidas) somar(linha, 1 / conhecidas.length);
    somar(linhaDo.get(mais) ?? 0, 1);
    return soma;
  }

  const fora = new Float32Array(largura);
  const comAsVizinhas = (palavras: Linhas): Vista[] =>
    vizinhas
      .reduce(
        (antes, ver) =>
          antes.map((uma, i) => {
            const delas = ver(antes[i - 1] ?? fora, uma, antes[i + 1] ?? fora);
            return uma.map((valor, c) => valor + Math.max(0, delas[c] as number));
          }),
        palavras,
      )
      .map((sentido) => ({ sentido, propria: propria(sentido), achada: achada(sentido) }));

  /** Each word with what it finds on the other side, or with nothing. */
  const olhar = (
    umas: readonly Vista[],
    outras: readonly Vista[],
    encontra: (a: number, b: number) => number,
  ): Linhas =>
    umas.map((uma, a) => {
      const forcas = outras.map(
        (outra, b) =>
          produto(uma.sentido, outra.sentido) / Math.sqrt(largura) +
          (valeUmEncontro[encontra(a, b)] as number),
      );
      const olham = repartir([...forcas, nenhuma]);
      const acha = new Float32Array(largura);
      const encontros = new Float32Array(ENCONTROS);
      const tudo = uma.propria.slice();
      for (const [b, outra] of outras.entries()) {
        const parte = olham[b] as number;
        somar(acha, outra.sentido, parte);
        somar(tudo, outra.achada, parte);
        encontros[encontra(a, b)] = (encontros[encontra(a, b)] as number) + parte;
      }
      somar(tudo, igual(uma.sentido.map((valor, c) => valor * (acha[c] as number))), 1);
      somar(tudo, como(encontros), 1);
      return positivos(tudo);
    });

  const resumir = (palavras: Linhas, pesam: (palavra: Float32Array) => Float32Array): Float32Array => {
    const pesos = repartir(palavras.map((uma) => pesam(uma)[0] as number));
    const soma = new Float32Array(largura);
    for (const [i, uma] of palavras.entries()) somar(soma, uma, pesos[i] as number);
    return soma;
  };

  /** A shop's lines stay, and many ask. */
  const lidas = new Map<string, { todas: readonly Palavra[]; significam: readonly Vista[] }>();
  function ler({ titulo, texto }: Linha) {
    const chave = `${titulo}\n${texto}`;
    const ja = lidas.get(chave);
    if (ja) return ja;
    const acima = palavrasDe(titulo);
    const todas = [...acima, ...palavrasDe(texto)];
    const significam = comAsVizinhas(
      todas.map((uma, i) => significar(uma, i < acima.length ? NO_TITULO : DESCONHECIDA)),
    );
    if (lidas.size >= GUARDADAS) lidas.clear();
    lidas.set(chave, { todas, significam });
    return { todas, significam };
  }

  return (pergunta: string, linhas: readonly Linha[], loja: PalavrasDaLoja): Respondem => {
    const ditas = palavrasDe(pergunta);
    const naLoja = loja.olhar(ditas.map(({ normal }) => normal));
    const dela = comAsVizinhas(
      ditas.map((uma, i) => significar(uma, naLoja[i] ? tracoNaLoja(naLoja[i]) : DESCONHECIDA)),
    );
    const resumo = resumir(
      dela.map(({ sentido }) => sentido),
      daPergunta,
    );
    const pontos = linhas.map((linha) => {
      const { todas, significam: daLinha } = ler(linha);
      const encontros = ditas.map((uma) => todas.map((outra) => encontro(uma, outra)));
      const suas = olhar(dela, daLinha, (a, b) => encontros[a]?.[b] ?? 0);
      const dali = olhar(daLinha, dela, (a, b) => encontros[b]?.[a] ?? 0);
      const tudo = juntar(resumir(suas, pesar), resumir(dali, pesar), resumo);
      return julgar(positivos(tudo))[0] as number;
    });
    const todas = repartir([...pontos, ...porque(positivos(semLinha(resumo)))]);
    const [produto = 0, ninguem = 0, nada = 0] = todas.slice(linhas.length);
    return { linhas: todas.slice(0, linhas.length), produto, ninguem, nada };
  };
}
