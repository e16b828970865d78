import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { RedeEscrita } from '../../../app/lingua/marcador/rede.ts';
import { escreverPesos } from '../../../app/lingua/pesos.ts';
import { ASSUNTOS, type Assunto, arquivosDe, DO_CAIXA, MARCADOR, origemDo } from '../assunto.ts';
import { lerExemplosDeDesfechos } from '../desfechos/desfechos.ts';
import { type Exemplo, emPalavras } from '../exemplos.ts';
import { emNumeros } from './emNumeros.ts';

export const LEITOR = 'leitor';

/** Debian's own, whatever other Python comes first: its packages belong to it. */
const PYTHON = '/usr/bin/python3';
export const temTorch = (): boolean => spawnSync(PYTHON, ['-c', 'import torch']).status === 0;

type Assuntos = ReadonlyMap<string, Pick<Assunto, 'exemplos' | 'abrirLoja'>>;

/**
 * A reader is surer of what it has learnt than of anything new. So it learns nothing of the sentences by whose known
 * outcomes the till's readings are judged.
 */
function semDesfechos(assuntos: Assuntos): ReadonlyMap<string, readonly Exemplo[]> {
  const { falados } = lerExemplosDeDesfechos();
  const conhecidas = new Set(falados.flatMap(({ ditas }) => ditas.map((dita) => emPalavras(dita))));
  return new Map(
    [...assuntos].map(([nome, { exemplos }]) => [
      nome,
      exemplos.filter(({ texto }) => nome !== DO_CAIXA || !conhecidas.has(emPalavras(texto))),
    ]),
  );
}

/**
 * Changes with the examples of all subjects: it learns to read from all of them. That a few more sentences are left out
 * since their outcomes are known as well is no reason to learn anew.
 */
export function origemDoLeitor(): string {
  const resumo = createHash('sha256');
  for (const assunto of ASSUNTOS) resumo.update(origemDo(assunto));
  for (const arquivo of [...arquivosDe(import.meta.dirname), join(MARCADOR, 'rede.ts')])
    resumo.update(readFileSync(arquivo, 'utf8').replaceAll('\r\n', '\n'));
  return resumo.digest('hex').slice(0, 16);
}

/** As `aprender.py` writes them: the numbers of a matrix row by row, in base64. */
interface Aprendida {
  linhas: number;
  colunas: number;
  valores: string;
}

/** Learns one network for all subjects. The same examples give the same network. */
export function aprenderLeitor(assuntos: Assuntos, de: string): RedeEscrita {
  if (!temTorch()) throw new Error("The reader learns with Debian's torch: apt install python3-torch");
  const { tracos, licoes } = emNumeros(assuntos, semDesfechos(assuntos));
  const pasta = mkdtempSync(join(tmpdir(), 'ensinar-'));
  try {
    const [entram, saem] = [join(pasta, 'licoes.json'), join(pasta, 'pesos.json')];
    writeFileSync(entram, JSON.stringify(licoes));
    const { status } = spawnSync(PYTHON, [join(import.meta.dirname, 'aprender.py'), entram, saem], {
      stdio: 'inherit',
      // Its matrices are too small to be shared out, and sums in another order come out a little different.
      env: { ...process.env, OMP_NUM_THREADS: '1', OPENBLAS_NUM_THREADS: '1' },
    });
    if (status !== 0) throw new Error('aprender.py has failed');
    const aprendidas: [string, Aprendida][] = Object.entries(JSON.parse(readFileSync(saem, 'utf8')));
    const pesos = aprendidas.map(([nome, { linhas, colunas, valores }]) => {
      const numeros = new Float32Array(Uint8Array.from(Buffer.from(valores, 'base64')).buffer);
      return [nome, escreverPesos({ linhas, colunas, valores: numeros })] as const;
    });
    const rotulos = Object.entries(licoes.assuntos).map(([nome, { rotulos }]) => [nome, rotulos] as const);
    return { de, tracos, rotulos: Object.fromEntries(rotulos), pesos: Object.fromEntries(pesos) };
  } finally {
    rmSync(pasta, { recursive: true });
  }
}
