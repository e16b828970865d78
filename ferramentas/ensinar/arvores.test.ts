/*
 * Trains aprenderArvores on 900 made-up examples of three measures, twice over. First each example
 * is judged by itself, then one is to be picked out of every three neighbours. Both times the
 * score is the base plus what descer finds in each tree, and the share of right answers has to
 * pass a bound.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { descer } from '../../app/lingua/arvores.ts';
import { aprenderArvores } from './arvores.ts';
import { sorteio } from './sorteio.ts';

/**
 * Leaves out vistos, so the default share of 0.7 applies.
 */
const AJUSTES = { arvores: 30, folhas: 6, passo: 0.3, poucos: 5 };

it('learns what two measures tell only together, and which one of several is meant', () => {
  const sortear = sorteio(1);
  const quantos = 900;
  const colunas = [0, 1, 2].map(() => Float64Array.from({ length: quantos }, sortear));
  const [uma = new Float64Array(), outra = new Float64Array()] = colunas;
  // Neither measure settles it alone: 0.9 beside 0.6 is a yes, 0.9 beside 0.2 a no.
  const juntas = (i: number) => (uma[i] ?? 0) > 0.5 && (outra[i] ?? 0) > 0.5;
  const medidasDe = (i: number) => colunas.map((coluna) => coluna[i] ?? 0);
  const peso = new Float64Array(quantos).fill(1);

  const sim = Uint8Array.from({ length: quantos }, (_, i) => Number(juntas(i)));
  const so = aprenderArvores({ colunas, sim, peso, entre: null }, AJUSTES);
  const pontos = ({ base, arvores }: typeof so, i: number) =>
    arvores.reduce<number>((soma, arvore) => soma + descer(arvore, medidasDe(i)), base);
  // Scores are log odds, so zero stands for even chances.
  const certos = [...sim].filter((um, i) => pontos(so, i) > 0 === Boolean(um)).length;
  assert.ok(certos > 0.97 * quantos, `${certos} of ${quantos}`);

  // Of three that stand beside each other the one with most of the first measure.
  const entre = Int32Array.from({ length: quantos }, (_, i) => Math.floor(i / 3));
  // For 7 that is 7 - 1 = 6, hence 6, 7 and 8.
  const deTres = (i: number) => [0, 1, 2].map((qual) => i - (i % 3) + qual);
  const melhorDe = (i: number, valor: (qual: number) => number) =>
    deTres(i).reduce((melhor, qual) => (valor(qual) > valor(melhor) ? qual : melhor));
  const maior = Uint8Array.from(entre, (_, i) => Number(melhorDe(i, (qual) => uma[qual] ?? 0) === i));
  const escolhe = aprenderArvores({ colunas, sim: maior, peso, entre }, AJUSTES);
  // Only the marked one of each three counts, so the most there can be is 300.
  const acertos = [...maior].filter(
    (um, i) => um && melhorDe(i, (qual) => pontos(escolhe, qual)) === i,
  ).length;
  assert.ok(acertos > 0.9 * (quantos / 3), `${acertos} of ${quantos / 3}`);
});
