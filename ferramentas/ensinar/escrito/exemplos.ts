/*
 * Reads files in which shops, their texts and goods are followed by questions, each with the words
 * copied from the text that answer it. Going down the file, it keeps the current shop and turns
 * each copy into the places of the lines that it touches. A line that cannot be understood becomes
 * an error with its place in the file, and reading goes on.
 */
import { type Linha, linhasDe } from '../../../app/lingua/escrito/linhas.ts';

/** What answers a question when no line does: the list of prices, only people, or nothing was asked. */
export const SEM_LINHA = ['produto', 'ninguém', 'nada'] as const;

/** A message to a shop, with what answers it. */
export interface Pergunta {
  loja: string;
  vende: readonly string[];
  linhas: readonly Linha[];
  texto: string;
  /** The places of the lines that answer it. */
  certas: readonly number[];
  semLinha: (typeof SEM_LINHA)[number] | null;
}

interface Loja {
  nome: string;
  textos: { inteiro: string; linhas: Linha[] }[];
  vende: string[];
}

/** The sentences in which copied words stand. */
function ondeEsta(copia: string, { textos }: Loja): number[] {
  // Lines of earlier texts are counted in, since the places refer to all lines of the shop in a
  // row. The first text that holds the copy decides.
  let antes = 0;
  for (const { inteiro, linhas } of textos) {
    const de = inteiro.indexOf(copia);
    if (de >= 0) {
      let fim = 0;
      return linhas.flatMap(({ texto }, i) => {
        // Searched from the end of the line before, so a sentence that is written twice is found
        // at its own place.
        const comeco = inteiro.indexOf(texto, fim);
        fim = comeco + texto.length;
        // Touching is enough: a copy from 10 to 18 gives both a line from 0 to 12 and one from 13
        // to 30.
        return comeco < de + copia.length && fim > de ? [antes + i] : [];
      });
    }
    antes += linhas.length;
  }
  throw new Error(`written nowhere: ${copia}`);
}

/** Reads what `exemplos/escrito/LEIA.md` describes. */
export function lerPerguntas(conteudo: string, arquivo: string): { perguntas: Pergunta[]; erros: string[] } {
  const perguntas: Pergunta[] = [];
  const erros: string[] = [];
  let loja: Loja = { nome: '', textos: [], vende: [] };
  for (const [i, linha] of conteudo.split('\n').entries()) {
    try {
      const [, chave = '', resto = ''] = /^(# loja|texto|vende:) ?(.*)$/.exec(linha) ?? [];
      const [, pergunta = '', marca = ''] = /^(.+?) *=> *(.+?) *$/.exec(linha) ?? [];
      if (chave === '# loja') loja = { nome: `${arquivo} ${resto}`, textos: [], vende: [] };
      else if (chave === 'texto') {
        const [, titulo = '', inteiro = ''] = /^(.*?): *(.*)$/.exec(resto) ?? [];
        loja.textos.push({ inteiro, linhas: linhasDe(titulo, inteiro) });
      } else if (chave === 'vende:') loja.vende = resto.split(/ *; */).map((um) => um.replace(/ *=.*/, ''));
      else if (pergunta) {
        const semLinha = SEM_LINHA.find((um) => um === marca) ?? null;
        const copias = semLinha ? [] : marca.split(/ *\|\| *| +\+ +/);
        // Takes the shop as it is at this point, so its texts and goods must stand above the
        // question.
        perguntas.push({
          loja: loja.nome,
          vende: loja.vende,
          linhas: loja.textos.flatMap(({ linhas }) => linhas),
          texto: pergunta,
          certas: [...new Set(copias.flatMap((copia) => ondeEsta(copia, loja)))],
          semLinha,
        });
      } else if (linha.trim() !== '') throw new Error(`what answers it? ${linha}`);
    } catch (erro) {
      erros.push(`${arquivo}:${i + 1}: ${(erro as Error).message}`);
    }
  }
  return { perguntas, erros };
}
