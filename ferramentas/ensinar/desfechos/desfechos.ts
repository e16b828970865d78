import { createHash } from 'node:crypto';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import type { JuizoEscrito } from '../../../app/lingua/desfechos/juizo.ts';
import { arquivosDe, EXEMPLOS, origemDo, RAIZ } from '../assunto.ts';
import { origemDosProdutos } from '../produtos/produtos.ts';
import { type Falado, lerFalados } from './exemplos.ts';
import { aprenderArvoresDoJuizo } from './juizo.ts';
import { julgarTodos } from './julgados.ts';
import { aprenderRede } from './rede.ts';

export const DESFECHOS = 'desfechos';
const PASTA = join(EXEMPLOS, DESFECHOS);

/** They only use what was learnt. */
const USAM = new Set(['entender.ts', 'juizo.ts', 'deNovo.ts', 'rede.ts']);

/** Changes with the examples, with what becomes of a reading, with the reader and with the search of goods. */
export function origemDosDesfechos(): string {
  const resumo = createHash('sha256').update(origemDo('balcao')).update(origemDosProdutos());
  const fontes = [
    ...arquivosDe(PASTA),
    ...[join('voz', 'balcao'), join('lingua', 'desfechos')]
      .flatMap((pasta) => arquivosDe(join(RAIZ, 'app', pasta)))
      .filter((arquivo) => !USAM.has(basename(arquivo))),
    ...arquivosDe(import.meta.dirname),
  ];
  for (const arquivo of fontes) resumo.update(readFileSync(arquivo, 'utf8').replaceAll('\r\n', '\n'));
  return resumo.digest('hex').slice(0, 16);
}

/** The sentences of one shop, and where they stand. */
interface DaLoja {
  nome: string;
  arquivo: string;
  /** Which shop of that file. */
  lugar: number;
  falados: readonly Falado[];
}

export function lerLojas(arquivo: string): { lojas: DaLoja[]; erros: string[] } {
  const { falados, erros } = lerFalados(readFileSync(join(PASTA, arquivo), 'utf8'), arquivo);
  const porLoja = [...Map.groupBy(falados, ({ loja }) => loja)];
  const lojas = porLoja.map(([{ nome }, falados], lugar) => ({ nome, arquivo, lugar, falados }));
  return { lojas, erros };
}

export function lerExemplosDeDesfechos() {
  const lidos = arquivosDe(PASTA).map((arquivo) => lerLojas(basename(arquivo)));
  const lojas = lidos.flatMap(({ lojas }) => lojas);
  return {
    ...{ lojas, falados: lojas.flatMap(({ falados }) => falados) },
    erros: lidos.flatMap(({ erros }) => erros),
  };
}

/** What every shop says every day counts as often. */
const DE_TODO_DIA = /^(?:todo-dia|respostas)\.txt /;
const PESO_DO_DIA = 3;

/** What is done to a sale can be told in so many ways that smaller trees leave much unlearnt. */
const AJUSTES = { arvores: 200, folhas: 40, passo: 0.12, poucos: 20, vistos: 0.4 };

/** Learns from the outcomes of known sentences which ones to trust: trees and a network, which err in different ones. */
export async function aprenderDesfechos(de: string): Promise<JuizoEscrito> {
  const pasta = mkdtempSync(join(tmpdir(), 'desfechos-'));
  try {
    const julgados = await julgarTodos(pasta);
    const pesoDa = (loja: string) => (DE_TODO_DIA.test(loja) ? PESO_DO_DIA : 1);
    const [arvores, rede] = await Promise.all([
      aprenderArvoresDoJuizo(julgados, de, pesoDa, AJUSTES),
      aprenderRede(pasta, julgados.provados),
    ]);
    return { de, ...arvores, rede };
  } finally {
    rmSync(pasta, { recursive: true });
  }
}
