import { classeDe } from '../../../../lingua/marcador/classes.ts';
import { POR_EXTENSO } from '../../../../lingua/numeros.ts';
import type { Ponto } from '../apoio.ts';
import { parecidasDe } from './parecidas.ts';

export interface Palavra extends Ponto {
  classe: string;
  /** "reais", "h", "km": what a number counts. */
  unidade: string;
  valor: number;
  /** What is said in one breath with it, and what of several things it is. */
  parecidas: readonly number[];
  outras: readonly number[];
}

const SEM_CLASSE = /^(?:nova|\W.*|)$/;
/** More things at once no word stands for. */
const GRUPOS = 3;
const poucos = (grupos: readonly number[] = []): number[] => [...new Set(grupos)].slice(0, GRUPOS);

/** Words as the network knows them; "três diárias", "mil cartões", "até meio-dia" and "das 8 às 18" are numbers as well. */
export function lerPalavras(pontos: readonly Ponto[]): Palavra[] {
  const { parecidas, outras } = parecidasDe(pontos.map(({ normal }) => normal));
  return pontos.map((ponto, i) => {
    const numero = numeroDe(pontos, i);
    const [, escrito = '', unidade = ''] = /^([\d.,:]*)(.*)$/.exec(numero) ?? [];
    const classe = numero || ponto.vazia ? '' : classeDe(ponto.normal);
    return {
      ...ponto,
      numero,
      grupos: poucos(ponto.grupos),
      parecidas: poucos(parecidas[i]),
      outras: poucos(outras[i]),
      classe: SEM_CLASSE.test(classe) ? '' : classe,
      unidade,
      valor: Number.parseFloat(escrito.replace(/[,:]/, '.')) || 0,
    };
  });
}

function numeroDe(pontos: readonly Ponto[], i: number): string {
  const [palavra = '', depois = ''] = pontos.slice(i, i + 2).map(({ normal }) => normal);
  const { numero = '' } = pontos[i] ?? {};
  if (numero)
    return /^\d\d?$/.test(numero) && /^d?as$/.test(pontos[i - 1]?.normal ?? '') ? `${numero}h` : numero;
  if (palavra === 'meio' && depois === 'dia') return '12h';
  if (palavra === 'meia' && depois === 'noite') return '24h';
  const escrito = palavra === 'mil' ? 1000 : (POR_EXTENSO.get(palavra) ?? 0);
  return escrito > 1 ? String(escrito) : '';
}

type Traco = readonly [nome: string, parte: number];

/** What a word is known by, and how much each of it counts. Which number it is tells only whether it is the shop's. */
export function tracosDaPalavra(palavra: Palavra): Traco[] {
  const { normal, raiz, numero, vazia, grupos, parecidas, classe, unidade } = palavra;
  const nomes = [...grupos.map((um) => `s=${um}`), ...parecidas.map((um) => `q=${um}`)];
  if (vazia) nomes.push('v');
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
