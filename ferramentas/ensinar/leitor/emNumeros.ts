/*
 * Turns the marked messages of all subjects into numbers for `aprender.py`. Words are counted over
 * all subjects together and described once, and each message then refers to them by place. Labels
 * are numbered for each subject by itself, with a table of which may follow which. Everything that
 * has a meaning to be learnt shares one table of rows, handed out as traits turn up.
 */
import { letrasDe } from '../../../app/lingua/marcador/palavras.ts';
import {
  DESCONHECIDA,
  tracoDaClasse,
  tracoDaPalavra,
  tracoDaPergunta,
  tracoNaLoja,
} from '../../../app/lingua/marcador/rede.ts';
import { podeSeguir } from '../../../app/lingua/marcador/rotulos.ts';
import { passagemDe } from '../../../app/lingua/marcador/tracos.ts';
import { type Assunto, naoResponde } from '../assunto.ts';
import type { Exemplo } from '../exemplos.ts';

/** What is met less often says nothing about other messages. */
const VEZES = { palavra: 3, letras: 5 };

function contar(todos: Iterable<string>): ReadonlyMap<string, number> {
  const vezes = new Map<string, number>();
  for (const um of todos) vezes.set(um, (vezes.get(um) ?? 0) + 1);
  return vezes;
}

/** All messages as `aprender.py` takes them, and what stands for each row of its table of meanings. */
export function emNumeros(
  assuntos: ReadonlyMap<string, Pick<Assunto, 'abrirLoja'>>,
  exemplosDe: ReadonlyMap<string, readonly Exemplo[]>,
) {
  const vezes = contar([...exemplosDe.values()].flatMap((uns) => uns.flatMap(({ palavras }) => palavras)));
  // Sorted, so the place of a word does not depend on the order of the examples.
  const palavras = [...vezes.keys()].sort();
  const lugarDa = new Map(palavras.map((palavra, i) => [palavra, i]));
  // Counted over different words: letters in one word that is said a hundred times still count as
  // met once.
  const dasLetras = contar(palavras.flatMap(letrasDe));

  const linhas = new Map([[DESCONHECIDA, 0]]);
  const linhaDe = (traco: string): number => {
    const linha = linhas.get(traco) ?? linhas.size;
    linhas.set(traco, linha);
    return linha;
  };
  // A word met fewer than 3 times shares row 0 with all unknown ones, but keeps its class and
  // those of its letters that 5 words or more have.
  const conhecidas = palavras.map((palavra) => ({
    propria: linhaDe((vezes.get(palavra) ?? 0) < VEZES.palavra ? DESCONHECIDA : tracoDaPalavra(palavra)),
    classe: linhaDe(tracoDaClasse(palavra)),
    letras: letrasDe(palavra)
      .filter((letras) => (dasLetras.get(letras) ?? 0) >= VEZES.letras)
      .map(linhaDe),
  }));
  const licoesDe = (nome: string, { abrirLoja }: Pick<Assunto, 'abrirLoja'>) => {
    const exemplos = exemplosDe.get(nome) ?? [];
    // These places are the numbers of the labels, in the lessons as well as in `podem` and
    // `comecam`.
    const rotulos = [...new Set(exemplos.flatMap((um) => um.rotulos))].sort();
    const numeroDo = new Map(rotulos.map((um, i) => [um, i]));
    return {
      rotulos,
      podem: rotulos.map((antes) => rotulos.map((depois) => Number(podeSeguir(antes, depois)))),
      comecam: rotulos.map((um) => Number(podeSeguir(null, um))),
      licoes: exemplos.map((um) => ({
        palavras: um.palavras.map((palavra) => lugarDa.get(palavra) ?? 0),
        na_loja: abrirLoja(um.loja)
          .olhar(um.palavras)
          .map((uma) => linhaDe(tracoNaLoja(uma))),
        passagens: um.palavras.map(passagemDe),
        rotulos: um.rotulos.map((rotulo) => numeroDo.get(rotulo) ?? 0),
        pergunta: linhaDe(tracoDaPergunta(nome, um.pergunta)),
        solta: naoResponde(nome, um),
      })),
    };
  };
  // Must be done before the rows are read below: the traits of shops and questions get theirs only
  // here.
  const licoes = Object.fromEntries([...assuntos].map(([nome, um]) => [nome, licoesDe(nome, um)] as const));
  return {
    tracos: [...linhas.keys()],
    licoes: { tracos: linhas.size, palavras: conhecidas, assuntos: licoes },
  };
}
