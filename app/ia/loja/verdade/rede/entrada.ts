import { emReais } from '../../../../base/reais.ts';
import { classeDe } from '../../../../lingua/marcador/classes.ts';
import type { AiConversationInput } from '../../../../whatsapp/robo/ia/tipos.ts';
import { type Ponto, pontosDe } from '../apoio.ts';
import { ditosDaLoja } from '../escrito.ts';
import { palavrasDe } from '../oracoes.ts';
import type { Par } from './contas.ts';

/** Where a word stands. */
type Onde = 'pergunta' | 'resposta' | 'titulo' | 'texto' | 'produto';

export interface Palavra extends Ponto {
  classe: string;
  /** "reais", "h", "km": what a number counts. */
  unidade: string;
  onde: Onde;
}

export const palavraDe = (ponto: Ponto, onde: Onde): Palavra => ({
  ...ponto,
  classe: ponto.numero ? '' : classeDe(ponto.normal),
  unidade: ponto.numero.replace(/^[\d.,:]+/, ''),
  onde,
});

/** A name of something that a word is known by, and how much it counts. */
type Traco = readonly [nome: string, parte: number];

export function tracosDaPalavra({
  normal,
  raiz,
  numero,
  vazia,
  grupos,
  classe,
  unidade,
  onde,
}: Palavra): Traco[] {
  const nomes = [`o=${onde}`, ...new Set(grupos.map((um) => `s=${um}`))];
  if (vazia) nomes.push('v');
  // Which number it is tells only whether it is the shop's.
  if (numero) return [...nomes, 'u', `u=${unidade}`].map((nome) => [nome, 1]);
  const letras = letrasDe(normal);
  return [
    ...[...nomes, `w=${normal}`, `r=${raiz}`, `g=${classe}`].map((nome): Traco => [nome, 1]),
    ...letras.map((nome): Traco => [nome, 2 / letras.length]),
  ];
}

/** Its pieces, by which a word never met is like others: "camisetinha", "entreguem". */
function letrasDe(palavra: string): string[] {
  const inteira = `<${palavra}>`;
  return [3, 4].flatMap((tamanho) =>
    Array.from(
      { length: Math.max(0, inteira.length - tamanho + 1) },
      (_, i) => `n=${inteira.slice(i, i + tamanho)}`,
    ),
  );
}

/** What two words may have in common, in the order in which the network counts it. */
const EM_COMUM = ['raiz', 'grupo', 'outroNumero', 'numero', 'classe'] as const;
export const TIPOS_DE_PAR = EM_COMUM.length;

const temClasse = ({ classe }: Palavra): boolean => /^[a-z]/.test(classe) && classe !== 'nova';

/** Finds the words of the shop that a word of an answer may be about. */
export function abrirPares(textos: readonly Palavra[]): (palavra: Palavra, lugar: number) => Par[] {
  const por = (de: (palavra: Palavra) => readonly (string | number)[]) => {
    const lugares = new Map<string | number, number[]>();
    for (const [i, palavra] of textos.entries())
      for (const chave of de(palavra)) lugares.set(chave, [...(lugares.get(chave) ?? []), i]);
    return (chave: string | number) => lugares.get(chave) ?? [];
  };
  const cheia = ({ vazia, numero }: Palavra) => !vazia || numero !== '';
  const daRaiz = por((uma) => (cheia(uma) && !uma.numero ? [uma.raiz] : []));
  const doGrupo = por(({ grupos }) => [...new Set(grupos)]);
  const daClasse = por((uma) => (cheia(uma) && temClasse(uma) ? [uma.classe] : []));
  const daUnidade = por(({ numero, unidade }) => (numero ? [unidade] : []));
  return (palavra, lugar) => {
    if (!cheia(palavra)) return [];
    const { raiz, numero, grupos, classe, unidade } = palavra;
    const achados = {
      raiz: numero ? [] : daRaiz(raiz),
      grupo: [...new Set(grupos.flatMap((um) => doGrupo(um)))],
      outroNumero: numero ? daUnidade(unidade).filter((i) => textos[i]?.numero !== numero) : [],
      numero: numero ? daUnidade(unidade).filter((i) => textos[i]?.numero === numero) : [],
      classe: temClasse(palavra) ? daClasse(classe) : [],
    };
    return EM_COMUM.flatMap((tipo, qual) => achados[tipo].map((i): Par => [lugar, i, qual]));
  };
}

/** Of a shop with a thousand goods only those that are spoken of are looked at. */
const PRODUTOS = 40;

/** All that the shop has written, word by word: its texts, what it said in this chat, and what it sells. */
export function palavrasDaLoja(dados: AiConversationInput, faladas: ReadonlySet<string>): Palavra[] {
  const { catalogo } = dados;
  const dosTextos = ditosDaLoja(dados).flatMap((texto) => {
    const linhas = texto.split('\n');
    return linhas.flatMap((linha, i) =>
      pontosDe(palavrasDe(linha)).map((um) =>
        palavraDe(um, i === 0 && linhas.length > 1 ? 'titulo' : 'texto'),
      ),
    );
  });
  const produtos =
    catalogo.length <= PRODUTOS
      ? catalogo
      : catalogo
          .filter(({ nome }) =>
            pontosDe(palavrasDe(nome)).some(({ raiz, vazia }) => !vazia && faladas.has(raiz)),
          )
          .slice(0, PRODUTOS);
  const dosProdutos = produtos.flatMap(({ nome, preco, em_promocao, esgotado }) =>
    pontosDe(
      palavrasDe(`${nome} ${emReais(preco)}${em_promocao ? ' promoção' : ''}${esgotado ? ' acabou' : ''}`),
    ).map((um) => palavraDe(um, 'produto')),
  );
  return [...dosTextos, ...dosProdutos];
}
