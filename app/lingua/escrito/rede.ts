import { abrirComparacao, type ComparacaoEscrita, type Vista } from '../comparacao.ts';
import type { NaLoja, PalavrasDaLoja } from '../marcador/palavrasDaLoja.ts';
import { positivos, repartir } from '../vetores.ts';
import type { Linha } from './linhas.ts';
import { encontro, type Palavra, palavrasDe } from './palavras.ts';

/** A small network that tells which line of what a shop has written answers a question. */

/** What was learnt, as it is kept in a file. */
export interface RedeEscrita extends ComparacaoEscrita {
  /** Tells which examples it was learnt from. */
  de: string;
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

const GUARDADAS = 500;

export function abrirRede(escrita: RedeEscrita) {
  const { camada, significar, verJuntas, resumir, comparar } = abrirComparacao(escrita);
  const daPergunta = camada('daPergunta');
  const juntar = camada('juntar');
  const julgar = camada('julgar');
  const semLinha = camada('semLinha');
  const porque = camada('porque');

  const conhecidos = new Set(escrita.tracos);
  /** `onde`: in the title, or how many goods of the shop bear its name. */
  const ler = ({ tracos, letras }: Palavra, onde: string): Float32Array =>
    significar([...tracos, conhecidos.has(onde) ? onde : DESCONHECIDA], letras);

  /** A shop's lines stay, and many ask. */
  const lidas = new Map<string, { todas: readonly Palavra[]; vistas: readonly Vista[] }>();
  function lerLinha({ titulo, texto }: Linha) {
    const chave = `${titulo}\n${texto}`;
    const ja = lidas.get(chave);
    if (ja) return ja;
    const acima = palavrasDe(titulo);
    const todas = [...acima, ...palavrasDe(texto)];
    const vistas = verJuntas(todas.map((uma, i) => ler(uma, i < acima.length ? NO_TITULO : DESCONHECIDA)));
    if (lidas.size >= GUARDADAS) lidas.clear();
    lidas.set(chave, { todas, vistas });
    return { todas, vistas };
  }

  return (pergunta: string, linhas: readonly Linha[], loja: PalavrasDaLoja): Respondem => {
    const ditas = palavrasDe(pergunta);
    const naLoja = loja.olhar(ditas.map(({ normal }) => normal));
    const dela = verJuntas(
      ditas.map((uma, i) => ler(uma, naLoja[i] ? tracoNaLoja(naLoja[i]) : DESCONHECIDA)),
    );
    const resumo = resumir(
      dela.map(({ sentido }) => sentido),
      daPergunta,
    );
    const pontos = linhas.map((linha) => {
      const { todas, vistas } = lerLinha(linha);
      const encontros = ditas.map((uma) => todas.map((outra) => encontro(uma, outra)));
      const comparadas = comparar(dela, vistas, (dita, escrita) => encontros[dita]?.[escrita] ?? 0);
      return julgar(positivos(juntar(...comparadas, resumo)))[0] as number;
    });
    const todas = repartir([...pontos, ...porque(positivos(semLinha(resumo)))]);
    const [produto = 0, ninguem = 0, nada = 0] = todas.slice(linhas.length);
    return { linhas: todas.slice(0, linhas.length), produto, ninguem, nada };
  };
}
