/*
 * Teaches a network which written line of a shop answers a question. The questions and the
 * sentences of all examples are turned into numbers, handed to `aprender.py` through files in a
 * temporary folder, and the matrices that it writes are packed together with the names of the
 * table's rows. Those names and the learnt rows belong together by their order alone, so every
 * trait has to get its row before the table is measured. A digest of the examples and sources
 * tells whether something learnt is still up to date.
 */
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import { encontro, type Palavra, palavrasDe } from '../../../app/lingua/escrito/palavras.ts';
import { DESCONHECIDA, NO_TITULO, type RedeEscrita, tracoNaLoja } from '../../../app/lingua/escrito/rede.ts';
import { abrirPalavrasDaLoja, type PalavrasDaLoja } from '../../../app/lingua/marcador/palavrasDaLoja.ts';
import { escreverPesos } from '../../../app/lingua/pesos.ts';
import { arquivosDe, EXEMPLOS, RAIZ } from '../assunto.ts';
import { lerPerguntas, type Pergunta, SEM_LINHA } from './exemplos.ts';
import { lerFrases } from './frases.ts';

export const ESCRITO = 'escrito';
const PASTA = join(EXEMPLOS, ESCRITO);

/** Debian's own, whatever other Python comes first: its packages belong to it. */
const PYTHON = '/usr/bin/python3';

/**
 * Lines that cannot be read do not stop the others: they come back in `erros`, beside the
 * questions that could be read.
 */
export function lerExemplosDoEscrito(): { perguntas: Pergunta[]; erros: string[] } {
  const lidos = arquivosDe(PASTA).map((arquivo) =>
    lerPerguntas(readFileSync(arquivo, 'utf8'), basename(arquivo)),
  );
  return {
    perguntas: lidos.flatMap(({ perguntas }) => perguntas),
    erros: lidos.flatMap(({ erros }) => erros),
  };
}

/** It only uses what was learnt. */
const LE = 'rede.ts';

/** Changes with the examples, and with what is learnt of them. */
export function origemDoEscrito(): string {
  const resumo = createHash('sha256');
  const fontes = [
    ...arquivosDe(PASTA),
    ...arquivosDe(import.meta.dirname),
    ...arquivosDe(join(RAIZ, 'app', 'lingua', 'escrito')).filter((arquivo) => basename(arquivo) !== LE),
  ];
  // Line ends are made alike first, so a checkout with CRLF gives the same digest as one with LF.
  for (const arquivo of fontes) resumo.update(readFileSync(arquivo, 'utf8').replaceAll('\r\n', '\n'));
  return resumo.digest('hex').slice(0, 16);
}

/** What is met less often says nothing about other shops. */
const VEZES = 3;

/** In fewer sentences a word stands beside the others by chance. */
const FRASES = 4;

/** Learns which line of a shop answers a question. */
export function aprenderEscrito(perguntas: readonly Pergunta[], de: string): RedeEscrita {
  const { tracos, entrada } = prepararLicoes(perguntas, lerFrases());
  const pasta = mkdtempSync(join(tmpdir(), 'ensinar-'));
  try {
    const [licoes = '', numeros = '', formas = ''] = ['licoes.json', 'pesos.bin', 'formas.json'].map((nome) =>
      join(pasta, nome),
    );
    writeFileSync(licoes, JSON.stringify(entrada));
    const programa = join(import.meta.dirname, 'aprender.py');
    // `process.env` is spread last, so a number of threads set outside wins over the 2 given here.
    const { status } = spawnSync(PYTHON, [programa, licoes, numeros, formas], {
      stdio: 'inherit',
      env: { OMP_NUM_THREADS: '2', ...process.env },
    });
    // `status` is null when Python could not be started or was killed by a signal, and that counts
    // as a failure too.
    if (status !== 0)
      throw new Error("This is learnt with Debian's python3-torch: apt install python3-torch");
    // A Buffer may be a view into a larger piece of memory. The copy has a buffer of its own that
    // holds just these bytes, so the floats are read from its beginning.
    const valores = new Float32Array(Uint8Array.from(readFileSync(numeros)).buffer);
    let lidos = 0;
    const pesos = (JSON.parse(readFileSync(formas, 'utf8')) as [string, number, number][]).map(
      ([nome, linhas, colunas]) => {
        // The matrices lie one behind the other in the order of `formas`: with shapes 2 × 3 and 1
        // × 4, the first takes the values 0 to 5 and the second 6 to 9.
        const seus = valores.subarray(lidos, lidos + linhas * colunas);
        lidos += seus.length;
        return [nome, escreverPesos({ linhas, colunas, valores: seus })] as const;
      },
    );
    return { de, tracos, pesos: Object.fromEntries(pesos) };
  } finally {
    rmSync(pasta, { recursive: true });
  }
}

/** All questions in numbers, as `aprender.py` takes them: rows of the table of meanings, words, lines. */
export function prepararLicoes(perguntas: readonly Pergunta[], frases: readonly (readonly string[])[] = []) {
  // Lines are told apart as objects, not by what they say: the questions of one shop share its
  // line objects, so each is numbered once, while equal lines of two shops stay two.
  const linhas = new Map([...new Set(perguntas.flatMap((uma) => uma.linhas))].map((linha, i) => [linha, i]));
  const lidas = [...linhas.keys()].map(({ titulo, texto }) => ({
    titulo: palavrasDe(titulo),
    texto: palavrasDe(texto),
  }));
  const delas = perguntas.map(({ texto }) => palavrasDe(texto));
  const todas = [...lidas.flatMap(({ titulo, texto }) => [...titulo, ...texto]), ...delas.flat()];
  // Each line counts once here, however many questions are asked of its shop; each question counts
  // by itself.
  const vezes = new Map<string, number>();
  for (const { tracos, letras } of todas)
    for (const um of [...tracos, ...letras]) vezes.set(um, (vezes.get(um) ?? 0) + 1);
  const dasLinhas = new Map([[DESCONHECIDA, 0]]);
  // Gives a trait the next free row when it is first asked for, and the same row ever after. The
  // unknown one holds row 0, so the first new trait gets 1.
  const linhaDe = (traco: string): number => {
    const linha = dasLinhas.get(traco) ?? dasLinhas.size;
    dasLinhas.set(traco, linha);
    return linha;
  };
  // Rare traits are dropped before `linhaDe` sees them, so they take up no row. A word that has
  // only rare ones keeps its number, with empty lists.
  const conhecidos = (uns: readonly string[]) =>
    uns.filter((um) => (vezes.get(um) ?? 0) >= VEZES).map(linhaDe);
  const numeros = new Map<string, number>();
  const palavras: [number[], number[]][] = [];
  // Words with the same traits and letters share one number. `push` gives the new length, so the
  // first word stores 0 and returns 1 - 1 = 0.
  const numeroDa = ({ tracos, letras }: Palavra): number => {
    const chave = [...tracos, ...letras].join(' ');
    const ja = numeros.get(chave);
    if (ja !== undefined) return ja;
    numeros.set(chave, palavras.length);
    return palavras.push([conhecidos(tracos), conhecidos(letras)]) - 1;
  };
  const lojas = new Map<readonly string[], PalavrasDaLoja>();
  const entrada = {
    linhas: lidas.map(({ titulo, texto }) => ({
      palavras: [...titulo, ...texto].map(numeroDa),
      titulo: [...titulo.map(() => linhaDe(NO_TITULO)), ...texto.map(() => linhaDe(DESCONHECIDA))],
    })),
    perguntas: perguntas.map((uma, i) => {
      const suas = delas[i] ?? [];
      // Opened once for each list of goods. The list itself is the key, and questions of the same
      // shop share it.
      const loja = lojas.get(uma.vende) ?? abrirPalavrasDaLoja(uma.vende);
      lojas.set(uma.vende, loja);
      const lugares = uma.linhas.map((linha) => linhas.get(linha) ?? 0);
      return {
        palavras: suas.map(numeroDa),
        naLoja: loja.olhar(suas.map(({ normal }) => normal)).map((um) => linhaDe(tracoNaLoja(um))),
        linhas: lugares,
        encontros: lugares.map((lugar) => {
          const { titulo = [], texto = [] } = lidas[lugar] ?? {};
          // Title before text, in the order in which the words of the line are numbered above, so
          // that `b` points at the same word there.
          const daLinha = [...titulo, ...texto];
          return suas.flatMap((sua, a) =>
            daLinha.flatMap((outra, b) => {
              // Only pairs that meet are kept, as place in the question, place in the line and
              // kind of meeting.
              const como = encontro(sua, outra);
              return como === 0 ? [] : [[a, b, como]];
            }),
          );
        }),
        certas: uma.certas,
        semLinha: uma.semLinha ? SEM_LINHA.indexOf(uma.semLinha) : -1,
      };
    }),
    palavras,
  };
  // Counts sentences, not words: the set keeps a family that is said twice in one sentence from
  // counting twice.
  const emQuantas = new Map<string, number>();
  for (const familia of frases.flatMap((uma) => [...new Set(uma)]))
    emQuantas.set(familia, (emQuantas.get(familia) ?? 0) + 1);
  const familias = new Map(
    [...emQuantas].filter(([, quantas]) => quantas >= FRASES).map(([familia], i) => [familia, i]),
  );
  // A family that is too rare becomes -1 instead of being left out, so the others keep their
  // distance in the sentence.
  const comuns = {
    /** Their rows in the table of meanings, also of those that no question holds. */
    familias: [...familias.keys()].map(linhaDe),
    frases: frases.map((uma) => uma.map((familia) => familias.get(familia) ?? -1)),
  };
  // Has to come last: `linhaDe` still adds rows while `entrada` and `comuns` are built, and both
  // the names and the size must hold them all.
  return { tracos: [...dasLinhas.keys()], entrada: { ...entrada, ...comuns, tracos: dasLinhas.size } };
}
