/*
 * Turns judged answers into lines of JSON in which words and shops are mere numbers, explained
 * once in the first line. Two maps hand out those numbers while the answers are gone through, and
 * count how often each word is used. The header therefore can be made only after the last answer,
 * though it is written before them, and all lines wait in memory until then.
 */
import { once } from 'node:events';
import { createWriteStream } from 'node:fs';
import { deflateSync } from 'node:zlib';
import { CALCULOS } from '../../../app/ia/loja/verdade/calculos.ts';
import { COMO } from '../../../app/ia/loja/verdade/rede/entrada.ts';
import { type Palavra, tracosDaPalavra } from '../../../app/ia/loja/verdade/rede/palavras.ts';
import {
  type Dita,
  LUGARES,
  type Passagem,
  passagensDaLoja,
} from '../../../app/ia/loja/verdade/rede/passagens.ts';
import { relacoesEntre } from '../../../app/ia/loja/verdade/rede/relacoes.ts';
import type { Julgada } from './julgar.ts';

/** Writes answers as aprender.py reads them: what the words and shops are first, then a line for each answer. */
export async function escreverLicoes(arquivo: string, julgadas: readonly Julgada[]): Promise<void> {
  const palavras = new Map<string, { palavra: Palavra; vezes: number; numero: number }>();
  // Words alike in these five fields share one number, in order of first appearance. It counts a
  // use at each call, so calling it twice for the same word would distort vezes.
  const numeroDa = ({ palavra }: Dita): number => {
    const chave = JSON.stringify([
      palavra.normal,
      palavra.numero,
      palavra.vazia,
      palavra.grupos,
      palavra.parecidas,
    ]);
    const uma = palavras.get(chave) ?? { palavra, vezes: 0, numero: palavras.size };
    palavras.set(chave, uma);
    uma.vezes++;
    return uma.numero;
  };
  const ondes = (ditas: readonly Dita[]) => ditas.map(({ onde }) => LUGARES.indexOf(onde));
  // Found by the array itself, not by its contents: two equal arrays are two shops.
  const lojas = new Map<readonly Passagem[], { numero: number; inicios: number[]; escrita: object }>();
  const lojaDe = (passagens: readonly Passagem[]) => {
    const aberta = lojas.get(passagens);
    if (aberta) return aberta;
    const ditas = passagens.flat();
    let de = 0;
    const nova = {
      numero: lojas.size,
      inicios: passagens.map(({ length }) => {
        de += length;
        return de - length;
      }),
      escrita: {
        palavras: ditas.map(numeroDa),
        onde: ondes(ditas),
        passagens: passagens.flatMap((uma, i) => uma.map(() => i + 1)),
        frases: passagens.flatMap((uma, i) => uma.map(({ frase }) => i * 100 + frase + 1)),
      },
    };
    lojas.set(passagens, nova);
    return nova;
  };
  const [primeira] = julgadas;
  // The first measure of the first answer settles names and order for all lines; a name absent
  // elsewhere is written as 0.
  const medidas = Object.keys(primeira?.entrada.medidas[0] ?? {});
  const licoes = julgadas.map(({ dados, entrada, falsas }) => {
    const passagens = passagensDaLoja(dados);
    const { numero, inicios } = lojaDe(passagens);
    // The same passages in the same order as in the field olhadas below, which points at these
    // words by their place in the shop: passage 1, with starts 0 and 3 and two words, gives 3 and
    // 4.
    const olhadas = entrada.passagens.flatMap((qual) => passagens[qual] ?? []);
    const { bits } = relacoesEntre(entrada.ditas, olhadas, entrada.parcelas);
    return JSON.stringify({
      loja: numero,
      palavras: entrada.ditas.map(numeroDa),
      onde: ondes(entrada.ditas),
      como: entrada.como,
      calculo: entrada.calculos,
      forca: entrada.forcas,
      pedacos: entrada.pedacos,
      falsas: falsas.flat().map(Number),
      medidas: entrada.medidas.map((suas) =>
        medidas.map((nome) => Math.round((suas[nome] ?? 0) * 1000) / 1000),
      ),
      olhadas: entrada.passagens.flatMap((qual) =>
        (passagens[qual] ?? []).map((_, i) => (inicios[qual] ?? 0) + i),
      ),
      relacoes: deflateSync(new Uint8Array(bits.buffer), { level: 1 }).toString('base64'),
    });
  });
  const cabeca = {
    tamanhos: { onde: LUGARES.length, como: COMO.length, calculo: CALCULOS.length + 1 },
    medidas,
    palavras: [...palavras.values()].map(({ palavra, vezes }) => ({
      vezes,
      tracos: tracosDaPalavra(palavra),
    })),
    lojas: [...lojas.values()].map(({ escrita }) => escrita),
  };
  const saida = createWriteStream(arquivo);
  // A false from write means the stream's buffer is full, so the next line waits until it has
  // drained.
  for (const linha of [JSON.stringify(cabeca), ...licoes])
    if (!saida.write(`${linha}\n`)) await once(saida, 'drain');
  saida.end();
  // Returns only when everything has been handed over, so that whoever awaits this can go on to
  // read the file.
  await once(saida, 'finish');
}
