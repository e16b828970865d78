import { semAcentos } from '../frases.ts';
import { classeDe } from '../marcador/classes.ts';
import type { PalavrasDaLoja } from '../marcador/palavrasDaLoja.ts';
import { numeroEm, POR_EXTENSO } from '../numeros.ts';

/** What any outcome of a sentence is measured with, whoever has said it. */

export type Medidas = Readonly<Record<string, number>>;

/** What speaks for an outcome, or against it. Whatever is not measured here no judgement can learn from. */
export interface Medido {
  medidas: Medidas;
  /** What is done, with the words that were said. */
  tracos: readonly string[];
}

export const menor = (valores: readonly number[]): number => Math.min(1, ...valores);
export const maior = (valores: readonly number[]): number => Math.max(0, ...valores);
export const conta = <T>(todos: readonly T[], qual: (um: T) => boolean): number => todos.filter(qual).length;
export const simples = (nome: string): string => semAcentos(nome).toLowerCase();
/** What a name is made of, without its numbers and what is shortened to a letter or two. */
export const palavrasDoNome = (nome: string): string[] => simples(nome).match(/[a-z]{3,}/g) ?? [];

/** Words that name nothing. */
export const LIGAM = /^(?:artigo|preposicao|liga|adverbio|riso|porfavor|obrigado|oi|voce|eu|ele|esse)$/;
export const ehNumero = (palavra: string): boolean => /^\d/.test(palavra) || POR_EXTENSO.has(palavra);

/** They count, weigh and wrap what is named. */
const MEDEM =
  /^(?:quilo|kilo|grama|metro|centimetro|litro|duzia|cento|par|pares|mei[ao]|unidade|pacote|caixa|caixinha|saco|lata|garrafa|rolo|pote|cada|quadrado|reais)s?$/;

/** "Refrig" and "refrigerante", "pães" and "pão". */
export function parecem(uma: string, outra: string): boolean {
  const letras = Math.max(3, Math.min(uma.length, outra.length) - 2);
  return uma.slice(0, letras) === outra.slice(0, letras);
}

/** The sentence itself, whatever becomes of it. */
export interface Frase {
  normais: readonly string[];
  classes: readonly string[];
  /** All numbers in it but "um" and "uma", which say hardly more than "o" and "a". */
  numeros: readonly number[];
  /** What may name something. */
  pesadas: readonly string[];
  /** Those of them that stand in names of the register. */
  daLoja: readonly string[];
}

const EM_CONTAS: readonly (readonly [RegExp, number])[] = [
  [/^dezenas?$/, 10],
  [/^duzias?$/, 12],
  [/^centos?$/, 100],
  [/^milheiros?$/, 1000],
];

function umOuMeio(palavra: string): number {
  if (/^uma?$/.test(palavra)) return 1;
  return /^mei[ao]$/.test(palavra) ? 0.5 : Number(palavra.replace(',', '.')) || 0;
}

/** "Passou pra mil", and no "mil folhas". */
const soMil = (normais: readonly string[], lugar: number) =>
  normais[lugar] === 'mil' && !/^folhas?$/.test(normais[lugar + 1] ?? '')
    ? { valor: 1000, palavras: 1 }
    : null;

interface NumeroDito {
  valor: number;
  /** The place behind it. */
  ate: number;
}

/** All numbers that were said, by the place where each begins: "meia dúzia" is a six. */
export function numerosDitos(normais: readonly string[]): ReadonlyMap<number, NumeroDito> {
  const ditos = new Map<number, NumeroDito>();
  for (let de = 0; de < normais.length; ) {
    const lido = numeroEm(normais, de) ?? soMil(normais, de);
    const valor = lido?.valor ?? umOuMeio(normais[de] ?? '');
    const ate = de + (lido?.palavras ?? 1);
    const vezes = EM_CONTAS.find(([conta]) => conta.test(normais[ate] ?? ''))?.[1] ?? 1;
    if (valor > 0) ditos.set(de, { valor: valor * vezes, ate });
    de = ate;
  }
  return ditos;
}

export function lerFrase(palavras: readonly { normal: string }[], loja: PalavrasDaLoja): Frase {
  const normais = palavras.map(({ normal }) => normal).filter((uma) => /[a-z0-9]/.test(uma));
  const classes = normais.map(classeDe);
  const nomeia = (uma: string) => /^[a-z]{3}/.test(uma) && !POR_EXTENSO.has(uma) && !MEDEM.test(uma);
  const naLoja = loja.olhar(normais);
  return {
    normais,
    classes,
    numeros: [...numerosDitos(normais).values()].flatMap(({ valor }) => (valor === 1 ? [] : valor)),
    pesadas: normais.filter((uma, i) => nomeia(uma) && !LIGAM.test(classes[i] ?? '')),
    daLoja: normais.filter((uma, i) => nomeia(uma) && (naLoja[i]?.quantos ?? 0) > 0),
  };
}

export const mesmo = (um: number, outro: number): boolean => Math.abs(um - outro) < 1e-6;

/** A number in the pieces in which it is said: "um quilo e trezentos", "dois e meio", "seiscentas" for 0.6. */
export const pedacosDe = (numero: number): number[] => {
  const resto = numero % 1;
  return [
    numero,
    numero * 1000,
    ...(resto > 0 ? [Math.trunc(numero), resto, resto * 1000, resto * 100] : []),
  ];
};

/** Whether somebody said so many. */
export const dizendo =
  (numeros: readonly number[]) =>
  (quanto: number): boolean => {
    const [inteiro, emMil, antes = 0, ...resto] = pedacosDe(quanto);
    const temUm = (quais: readonly (number | undefined)[]) =>
      numeros.some((um) => quais.some((outro) => outro !== undefined && mesmo(um, outro)));
    return temUm([inteiro, emMil]) || (resto.length > 0 && (antes < 2 || temUm([antes])) && temUm(resto));
  };

/** Beside its own measures each outcome has those by which it lies ahead of all others, or behind them. */
export function comparar(medidos: readonly Medido[], quais: readonly string[]): Medido[] {
  return medidos.map((um) => {
    const outros = medidos.filter((outro) => outro !== um);
    const contraOsOutros = quais.flatMap((qual) => {
      const meu = um.medidas[qual] ?? 0;
      const deles = outros.length > 0 ? outros.map(({ medidas }) => medidas[qual] ?? 0) : [meu];
      return [
        [`${qual} acima`, meu - Math.min(...deles)],
        [`${qual} abaixo`, meu - Math.max(...deles)],
      ];
    });
    return { ...um, medidas: { ...um.medidas, ...Object.fromEntries(contraOsOutros) } };
  });
}
