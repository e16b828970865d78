/*
 * Turns judged outcomes into flat files of numbers, one kind per file, without holding them in
 * memory. Each sentence handed to `escrever` appends its rows at once, with words and places
 * replaced by numbers from two running numberings. `fechar` comes once, after the last sentence,
 * because only then are the counts complete that decide which traits are kept in `licoes.json`.
 */
import { closeSync, openSync, writeFileSync, writeSync } from 'node:fs';
import { join } from 'node:path';
import { tracoDaPergunta, tracoDoPapel, tracosDaPalavra } from '../../../app/lingua/desfechos/tracos.ts';
import { letrasDe } from '../../../app/lingua/marcador/palavras.ts';
import { lerFrases } from '../escrito/frases.ts';
import { numerar } from '../numerar.ts';
import { VEREDITOS } from './juizo.ts';
import type { FaladoJulgado } from './juntar.ts';

/** What is met less often teaches nothing about others. */
const VEZES = 15;

/**
 * Writes what the network learns from, as `aprender.py` reads it: rows of numbers, each kind in a file of its own, and in
 * `licoes.json` what the numbers stand for. There are a hundred million of them, so they leave as they come.
 */
export function abrirLicoes(pasta: string) {
  const arquivos = new Map<string, number>();
  const por = (nome: string, numeros: NodeJS.TypedArray) => {
    let arquivo = arquivos.get(nome);
    if (arquivo === undefined) {
      arquivo = openSync(join(pasta, nome), 'w');
      arquivos.set(nome, arquivo);
    }
    writeSync(arquivo, numeros);
  };
  const palavras = numerar();
  const lugares = numerar();

  return {
    escrever({ ditas, feitas, medidos, vereditos }: FaladoJulgado, loja: number, peso: number): void {
      // A sentence without outcomes leaves no row; `juntar` skips the same ones for `provados`, so
      // those stay the first outcomes written.
      if (medidos.length === 0) return;
      por('ditas', Int32Array.from(ditas.palavras, palavras.numero));
      por('naLoja', Int32Array.from(ditas.naLoja, lugares.numero));
      por(
        'falados',
        Int32Array.of(
          ditas.palavras.length,
          lugares.numero(tracoDaPergunta(ditas.pergunta)),
          loja,
          medidos.length,
          peso,
        ),
      );
      for (const [i, { palavras: suas, encontros }] of feitas.entries()) {
        por(
          'feitas',
          Int32Array.from(
            suas.flatMap(({ papel, palavra }) => [
              palavras.numero(palavra),
              lugares.numero(tracoDoPapel(papel)),
            ]),
          ),
        );
        por('encontros', Uint8Array.from(encontros));
        const veredito = VEREDITOS.indexOf(vereditos[i] ?? 'parado');
        // These lengths tell where an outcome ends in the other files: 2 words and 6 numbers in
        // `encontros` give 2, 2 and the verdict.
        por('desfechos', Int32Array.of(suas.length, encontros.length / 3, veredito));
        por('medidas', Float32Array.from(medidos[i] ?? []));
      }
    },
    fechar(medidas: readonly string[]): void {
      for (const arquivo of arquivos.values()) closeSync(arquivo);
      const vezes = new Map<string, number>();
      // A trait counts through all words that bear it: two words met 9 and 6 times bring it to 15,
      // just enough.
      for (const [palavra, numero] of palavras.numeros)
        for (const traco of [...tracosDaPalavra(palavra), ...letrasDe(palavra)])
          vezes.set(traco, (vezes.get(traco) ?? 0) + (palavras.vezes[numero] ?? 0));
      const tracos = numerar();
      // Places go first, so that the numbers already written for them still hold in the joint
      // list.
      for (const lugar of lugares.numeros.keys()) tracos.numero(lugar);
      const conhecidos = (uns: readonly string[]) =>
        uns.filter((um) => (vezes.get(um) ?? 0) >= VEZES).map(tracos.numero);
      // A word's position here is its number, so one with only rare traits keeps its entry, with
      // empty lists.
      const escritas = Array.from(palavras.numeros.keys(), (palavra) => [
        conhecidos(tracosDaPalavra(palavra)),
        conhecidos(letrasDe(palavra)),
      ]);
      writeFileSync(
        join(pasta, 'licoes.json'),
        JSON.stringify({
          ...{ medidas, palavras: escritas, tracos: [...tracos.numeros.keys()] },
          frases: lerFrases(),
        }),
      );
    },
  };
}
