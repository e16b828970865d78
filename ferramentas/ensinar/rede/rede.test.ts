/*
 * Checks learning in two ways: the errors that `Fita` yields are compared with slopes measured by
 * moving the weights, and a small network is trained on made-up shops until its error is low. Both
 * draw from `sorteio` with a fixed seed, so a failure can be repeated.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { Contas, type Matriz, type Tracos } from '../../../app/ia/loja/verdade/rede/contas.ts';
import { formasDaRede, type Lote, pesar } from '../../../app/ia/loja/verdade/rede/rede.ts';
import { sorteio } from '../sorteio.ts';
import { aprenderRede, type Licao } from './aprenderRede.ts';
import { Fita } from './fita.ts';
import { porEnquanto, reservar } from './matrizes.ts';

/**
 * The data below has to fit these sizes: lines drawn from 20, pair types 0 to 4, three measures
 * for each piece.
 */
const TAMANHOS = { tracos: 20, tipos: 5, medidas: 3 };

test('each weight is corrected by as much as it has to do with what came out wrong', () => {
  const sortear = sorteio(3);
  const matriz = (linhas: number, colunas: number, largura: number, meio = 0): Matriz => {
    const valores = reservar(linhas * colunas);
    for (let i = 0; i < valores.length; i++) valores[i] = meio + largura * (2 * sortear() - 1);
    return { linhas, colunas, valores };
  };
  const rede = Object.fromEntries(
    [...formasDaRede(TAMANHOS)].map(([nome, [linhas, colunas]]) => [
      nome,
      nome.endsWith('.igual') ? matriz(linhas, colunas, 0.1, 1) : matriz(linhas, colunas, 0.2),
    ]),
  );
  const palavras = (quantas: number): Tracos[] =>
    Array.from({ length: quantas }, () => [
      [Math.floor(sortear() * 20), 1],
      [Math.floor(sortear() * 20), 0.5],
    ]);
  // Groups of unequal length, pairs at the edges of their `olhares`, and answer rows 5 to 8 that
  // look at nothing, so that mixed-up offsets show.
  const lote: Lote = {
    textos: {
      tracos: palavras(17),
      lojas: [
        [0, 9],
        [9, 17],
      ],
    },
    respostas: {
      tracos: palavras(14),
      cada: [
        [0, 5],
        [5, 9],
        [9, 14],
      ],
    },
    olhares: [
      { quem: [0, 9], para: [0, 9] },
      { quem: [9, 14], para: [9, 17] },
    ],
    pares: [
      [0, 3, 0],
      [1, 3, 1],
      [10, 12, 2],
      [13, 16, 4],
    ],
    pedacos: [
      [1, 3],
      [3, 5],
      [6, 9],
      [10, 14],
    ],
    medidas: matriz(4, 3, 1),
  };
  // Each output counts with its own factor, i + 1, so errors that land on the wrong output change
  // the slope. The same factors are the starting errors given to the tape.
  const soma = () =>
    pesar(new Contas(), rede, lote).valores.reduce((tudo, valor, i) => tudo + valor * (i + 1), 0);

  const pesos = new Map(Object.values(rede).map((uma) => [uma, reservar(uma.valores.length)]));
  porEnquanto(() => {
    // With 0 nothing is left out, as the measured slope comes from the plain `Contas`. The errors
    // in `pesos` were reserved outside `porEnquanto`, so they outlive the tape.
    const fita = new Fita(pesos, 0, sortear);
    const errosDoFim = fita.errosDe(pesar(fita, rede, lote));
    for (let i = 0; i < errosDoFim.length; i++) errosDoFim[i] = i + 1;
    fita.voltar();
  });
  for (const [nome, uma] of Object.entries(rede)) {
    // All numbers of a matrix a little way against their errors: the sum has to fall by the square of those.
    const erros = pesos.get(uma) ?? new Float32Array();
    const quadrado = erros.reduce((tudo, erro) => tudo + erro ** 2, 0);
    if (quadrado < 1e-3) continue;
    // Makes the whole move 0.01 long: errors [3, 4] give 25, a step of 0.002 and moves of 0.006
    // and 0.008.
    const passo = 0.01 / Math.sqrt(quadrado);
    const antes = [...uma.valores];
    const mover = (sentido: number) => {
      for (let i = 0; i < erros.length; i++)
        uma.valores[i] = (antes[i] ?? 0) + sentido * passo * (erros[i] ?? 0);
      return soma();
    };
    const subiu = (mover(1) - mover(-1)) / (2 * passo);
    uma.valores.set(antes);
    assert.ok(Math.abs(subiu / quadrado - 1) < 0.1, `${nome}: ${subiu} for ${quadrado}`);
  }
});

test('a network learns which words an answer may not say without the shop', () => {
  const sortear = sorteio(5);
  // Untrue is what names a thing that its shop does not.
  const licoes = Array.from({ length: 150 }, () => {
    const daLoja = Array.from({ length: 4 }, () => Math.floor(sortear() * 20));
    const loja = { tracos: daLoja.map((um): Tracos => [[um, 1]]) };
    return Array.from({ length: 12 }, (): Licao => {
      // A word drawn from all 20 may still be one of the shop's, so `lugar` decides what is false,
      // not the branch taken here.
      const dita = sortear() < 0.5 ? (daLoja[0] ?? 0) : Math.floor(sortear() * 20);
      const lugar = daLoja.indexOf(dita);
      return {
        loja,
        tracos: [[[dita, 1]]],
        pares: lugar < 0 ? [] : [[0, lugar, 0]],
        pedacos: [[0, 1]],
        medidas: [[0, 0, 0]],
        falsos: [lugar < 0],
      };
    });
  }).flat();
  const erros: number[] = [];
  aprenderRede(licoes, TAMANHOS, new Map(), (_, __, erro) => erros.push(erro));
  // If no error was ever reported, the 1 makes the test fail.
  assert.ok((erros.at(-1) ?? 1) < 0.2, erros.map((um) => um.toFixed(2)).join(' '));
});
