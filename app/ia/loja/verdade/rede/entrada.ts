import { pontosDe } from '../apoio.ts';
import type { Pedaco } from '../medidas.ts';
import type { Sabe } from '../saber.ts';
import { lerPalavras, type Palavra } from './palavras.ts';
import { type Dita, dizer, type Passagem, passagensDaLoja } from './passagens.ts';
import { type Somas, somarTudo } from './somas.ts';

/** How an amount of an answer comes about. */
export const COMO = [
  '',
  'nada',
  'preco',
  'soma',
  'total',
  'diferenca',
  'parte',
  'porCento',
  'vezes',
  'dela',
  'minimo',
  'taxa',
  'escrito',
] as const;

/** An answer as the network reads it, beside what it can be held against. */
export interface Entrada extends Somas {
  /** Her message, the answer, and her cart. */
  ditas: readonly Dita[];
  /** For each of them the piece of the answer that it belongs to, or -1. */
  pedacos: readonly number[];
  /** How it is an amount, by what is said of it. */
  como: readonly number[];
  medidas: readonly Pedaco['medidas'][];
  /** Which passages of the shop it looks at. */
  passagens: readonly number[];
}

const PALAVRAS_DELA = 30;
const DA_LOJA = 170;

const PESO = { raiz: 1, grupo: 0.8, parecida: 0.5, numero: 0.7, classe: 0.25, unidade: 0.2 } as const;

/** By what a word of the shop may be found, the best first. */
const chavesDe = ({
  numero,
  unidade,
  raiz,
  grupos,
  classe,
  vazia,
  parecidas,
}: Palavra): (readonly [string, keyof typeof PESO])[] =>
  numero
    ? [
        [`n${numero}`, 'numero'],
        [`u${unidade}`, 'unidade'],
      ]
    : vazia
      ? []
      : [
          [`r${raiz}`, 'raiz'],
          ...grupos.map((um) => [`s${um}`, 'grupo'] as const),
          ...parecidas.map((um) => [`q${um}`, 'parecida'] as const),
          ...(classe !== '' ? [[`g${classe}`, 'classe'] as const] : []),
        ];

export function entradaDe(pedacos: readonly Pedaco[], sabe: Sabe): Entrada {
  const ditas = lerPalavras(pontosDe(sabe.pergunta.slice(-PALAVRAS_DELA))).map(
    (palavra): Dita => ({ palavra, onde: 'pergunta', frase: 0 }),
  );
  const dosPedacos = ditas.map(() => -1);
  const como = ditas.map(() => 0);
  const porPalavras = new Map<number, (typeof COMO)[number]>(
    sabe.contas.map((uma) => [uma.trecho.lugares[uma.lugar] ?? -2, uma.como ?? 'nada']),
  );
  for (const [i, { pontos, lugares }] of pedacos.entries())
    for (const [k, palavra] of lerPalavras(pontos).entries()) {
      ditas.push({ palavra, onde: 'resposta', frase: 0 });
      dosPedacos.push(i);
      como.push(COMO.indexOf(porPalavras.get(lugares[k] ?? -1) ?? ''));
    }
  for (const { produto, quantidade } of sabe.carrinho.slice(0, 8))
    for (const dita of dizer(`${quantidade} ${produto.nome}`, 'carrinho', 0)) {
      ditas.push(dita);
      dosPedacos.push(-1);
      como.push(0);
    }
  const todas = passagensDaLoja(sabe.dados);
  const { quais, forcas } = escolher(todas, ditas);
  const contas = somarTudo(
    ditas,
    quais.map((qual) => todas[qual] ?? []),
    forcas,
  );
  return {
    ditas,
    pedacos: dosPedacos,
    como,
    passagens: quais,
    medidas: pedacos.map(({ medidas }) => medidas),
    ...contas,
  };
}

/** The passages that speak of what is spoken of, as many as can be looked at. */
function escolher(
  passagens: readonly Passagem[],
  ditas: readonly Dita[],
): { quais: number[]; forcas: number[] } {
  const faladas = new Map<string, number>();
  for (const { palavra, onde } of ditas)
    for (const [chave, qual] of chavesDe(palavra))
      faladas.set(chave, Math.max(faladas.get(chave) ?? 0, PESO[qual] * (onde === 'resposta' ? 1 : 0.8)));
  const pesadas = passagens.map((passagem, qual) => {
    const achadas = new Map<string, number>();
    for (const { palavra } of passagem) {
      const [chave] = chavesDe(palavra).find(([uma]) => faladas.has(uma)) ?? [];
      if (chave) achadas.set(chave, faladas.get(chave) ?? 0);
    }
    return {
      qual,
      tamanho: passagem.length,
      forca: [...achadas.values()].reduce((soma, um) => soma + um, 0),
    };
  });
  const maior = Math.max(1, ...pesadas.map(({ forca }) => forca));
  let cabem = DA_LOJA;
  const ficam = pesadas
    .toSorted((a, b) => b.forca - a.forca || a.qual - b.qual)
    .filter(({ tamanho }) => {
      if (tamanho === 0 || tamanho > cabem) return false;
      cabem -= tamanho;
      return true;
    })
    .sort((a, b) => a.qual - b.qual);
  return { quais: ficam.map(({ qual }) => qual), forcas: ficam.map(({ forca }) => forca / maior) };
}
