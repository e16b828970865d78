import { classeDe } from './classes.ts';
import { abrirModelo, type ModeloEscrito } from './modelo.ts';
import { separarPalavras } from './palavras.ts';
import type { NaLoja, PalavrasDaLoja } from './palavrasDaLoja.ts';

/**
 * What a message is on the whole. A story is told with words that were never met, and none of them says by itself that
 * something went wrong: "chegou", "todas" and "murchas" do together.
 */

/** The acts that whole messages are judged by. */
export const NO_TODO: readonly string[] =
  `quer pergunta detalhe duvida conversa fala agradece cumprimenta reclama pessoa status risco fiado limpa nota nome hora
  espera entrega retirada endereco paga troco fecha sim nao aqui junta novo demora taxa atende formas horario onde total
  cardapio promocao tira entra corrige escolhe`.split(/\s+/);

interface Inteira {
  palavras: readonly string[];
  naLoja: readonly NaLoja[];
  /** What was asked last; empty where nothing waits. */
  pergunta: string;
}

/** So few words are an answer as they stand. */
const CURTA = 4;
const LIGA = /^(?:de|d[ao]|n[ao]|com|e|[ao]|que|uma?|\d+|\W)$/;

/** Each stands once, however often it is said. */
export function tracosDaInteira({ palavras, naLoja, pergunta }: Inteira): string[] {
  const classes = palavras.map(classeDe);
  const w = (i: number) => palavras[i] ?? '^';
  const g = (i: number) => classes[i] ?? '^';
  const daLoja = palavras.map((palavra, i) => (naLoja[i]?.quantos ?? 0) > 0 && !LIGA.test(palavra));
  const tracos = new Set([
    '1',
    `q=${pergunta}`,
    `i=${w(0)}`,
    `ig=${g(0)} ${g(1)}`,
    `fim=${palavras.at(-1)}`,
    `n=${Math.min(6, Math.floor(palavras.length / 3))}`,
    `loja=${Math.min(2, daLoja.filter(Boolean).length)}`,
  ]);
  for (const [i, palavra] of palavras.entries()) {
    tracos
      .add(`w=${palavra}`)
      .add(`p=${palavra.slice(0, 5)}`)
      .add(`g=${g(i)}`)
      .add(`qw=${pergunta} ${palavra}`)
      .add(`qg=${pergunta} ${g(i)}`)
      .add(`ww=${w(i - 1)} ${palavra}`)
      .add(`gg=${g(i - 1)} ${g(i)}`)
      .add(`wg=${w(i - 1)} ${g(i)}`)
      .add(`gw=${g(i - 1)} ${palavra}`)
      .add(`ggg=${g(i - 2)} ${g(i - 1)} ${g(i)}`);
    // What is said of the goods stands right behind them.
    if (daLoja[i - 1]) tracos.add(`lg=${g(i)}`);
    if (daLoja[i - 2]) tracos.add(`l_g=${g(i)}`);
  }
  if (palavras.length <= CURTA)
    tracos.add(`todo=${pergunta} ${palavras.join(' ')}`).add(`gtodo=${pergunta} ${classes.join(' ')}`);
  return [...tracos];
}

/** How likely it is, from 0 to 1, that a message holds an act, by what it is on the whole. */
export type Juizo = (ato: string) => number;

export function abrirJuizo(
  escrito: ModeloEscrito,
): (texto: string, contexto: { pergunta: string; loja: PalavrasDaLoja }) => Juizo {
  const { rotulos, somar } = abrirModelo(escrito);
  return (texto, { pergunta, loja }) => {
    const palavras = separarPalavras(texto).map(({ normal }) => normal);
    const pontos = new Float64Array(rotulos.length);
    for (const traco of tracosDaInteira({ palavras, naLoja: loja.olhar(palavras), pergunta }))
      somar(traco, pontos);
    return (ato) => 1 / (1 + Math.exp(-(pontos[rotulos.indexOf(ato)] ?? Number.NEGATIVE_INFINITY)));
  };
}
