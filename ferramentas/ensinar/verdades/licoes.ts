import { execFile, execFileSync } from 'node:child_process';
import { once } from 'node:events';
import { createWriteStream, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { CALCULOS } from '../../../app/ia/loja/verdade/calculos.ts';
import { type JuizEscrito, type Medida, normalizar } from '../../../app/ia/loja/verdade/juiz.ts';
import { COMO } from '../../../app/ia/loja/verdade/rede/entrada.ts';
import { type Palavra, tracosDaPalavra } from '../../../app/ia/loja/verdade/rede/palavras.ts';
import {
  type Dita,
  LUGARES,
  type Passagem,
  passagensDaLoja,
} from '../../../app/ia/loja/verdade/rede/passagens.ts';
import type { Julgada } from './verdades.ts';

/** Of so many networks the mean is taken. They learn beside each other. */
const REDES = 3;

interface Aprendida {
  pesos: JuizEscrito['redes'][number];
  /** What it says of the first lessons. */
  prova: readonly number[];
}

/** What stands in fewer places teaches nothing about others. */
const VEZES = 10;

/** Has the networks learnt by the script beside this file, which needs Python's torch: nobody else does. */
export async function aprenderRedes(
  julgadas: readonly Julgada[],
  medidas: readonly Medida[],
): Promise<{ tracos: string[]; redes: Aprendida[] }> {
  const python = acharPython();
  const pasta = mkdtempSync(join(tmpdir(), 'verdades-'));
  try {
    const licoes = join(pasta, 'licoes.jsonl');
    const tracos = await escreverLicoes(licoes, julgadas, medidas);
    const redes = await Promise.all(
      Array.from({ length: REDES }, async (_, i): Promise<Aprendida> => {
        const saida = join(pasta, `${i}.json`);
        const script = join(import.meta.dirname, 'aprender.py');
        await promisify(execFile)(python, [script, licoes, String(i + 1), saida], {
          env: { ...process.env, OMP_NUM_THREADS: '1' },
        });
        return JSON.parse(readFileSync(saida, 'utf8'));
      }),
    );
    return { tracos, redes };
  } finally {
    rmSync(pasta, { recursive: true });
  }
}

/** The system's own Python comes first: where several are installed, that one has its packages. */
function acharPython(): string {
  for (const python of ['/usr/bin/python3', 'python3'])
    try {
      execFileSync(python, ['-c', 'import torch'], { stdio: 'ignore' });
      return python;
    } catch {}
  throw new Error('Para ensinar verdades falta o torch do Python: apt install python3-torch');
}

/** Numbers for names, from 1 on; 0 is none. */
function numerar(): (nome: string) => number {
  const numeros = new Map<string, number>();
  return (nome) => {
    if (!nome) return 0;
    const numero = numeros.get(nome) ?? numeros.size + 1;
    numeros.set(nome, numero);
    return numero;
  };
}

/** From 1 on as well. */
const tres = (grupos: readonly number[]): number[] => [0, 1, 2].map((i) => (grupos[i] ?? -1) + 1);

async function escreverLicoes(
  arquivo: string,
  julgadas: readonly Julgada[],
  medidas: readonly Medida[],
): Promise<string[]> {
  const palavras = new Map<string, { palavra: Palavra; vezes: number; numero: number }>();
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
  const licoes = julgadas.map(({ dados, entrada, falsas }) => {
    const passagens = passagensDaLoja(dados);
    const { numero, inicios } = lojaDe(passagens);
    return JSON.stringify({
      loja: numero,
      palavras: entrada.ditas.map(numeroDa),
      onde: ondes(entrada.ditas),
      como: entrada.como,
      calculo: entrada.calculos,
      forca: entrada.forcas,
      pedacos: entrada.pedacos,
      falsas,
      medidas: entrada.medidas.map((suas) =>
        normalizar(suas, medidas).map((um) => Math.round(um * 1000) / 1000),
      ),
      olhadas: entrada.passagens.flatMap((qual) =>
        (passagens[qual] ?? []).map((_, i) => (inicios[qual] ?? 0) + i),
      ),
      parcelas: entrada.parcelas,
    });
  });
  const vezes = new Map<string, number>();
  for (const { palavra, vezes: suas } of palavras.values())
    for (const [traco] of tracosDaPalavra(palavra)) vezes.set(traco, (vezes.get(traco) ?? 0) + suas);
  const tracos = [...vezes].flatMap(([traco, quantas]) => (quantas >= VEZES ? traco : []));
  const linhas = new Map(tracos.map((traco, i) => [traco, i]));
  const [raiz, numero, unidade, classe] = [numerar(), numerar(), numerar(), numerar()];
  const cabeca = {
    tamanhos: {
      tracos: tracos.length,
      onde: LUGARES.length,
      como: COMO.length,
      calculo: CALCULOS.length + 1,
      medidas: medidas.length,
    },
    palavras: [...palavras.values()].map(({ palavra }) => ({
      tracos: tracosDaPalavra(palavra).flatMap(([traco, parte]) => {
        const linha = linhas.get(traco);
        return linha === undefined ? [] : [[linha, parte, /^[wr]=/.test(traco)]];
      }),
      raiz: raiz(palavra.raiz),
      cheia: !palavra.vazia && !palavra.numero,
      grupos: tres(palavra.grupos),
      parecidas: tres(palavra.parecidas),
      outras: tres(palavra.outras),
      numero: numero(palavra.numero),
      unidade: palavra.numero ? unidade(`u${palavra.unidade}`) : 0,
      valor: palavra.valor,
      classe: classe(palavra.classe),
    })),
    lojas: [...lojas.values()].map(({ escrita }) => escrita),
  };
  const saida = createWriteStream(arquivo);
  for (const linha of [JSON.stringify(cabeca), ...licoes])
    if (!saida.write(`${linha}\n`)) await once(saida, 'drain');
  saida.end();
  await once(saida, 'finish');
  return tracos;
}
