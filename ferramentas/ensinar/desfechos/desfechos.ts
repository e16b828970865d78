import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { arquivosDe, EXEMPLOS, origemDo } from '../assunto.ts';
import { origemDosProdutos } from '../produtos/produtos.ts';
import { codigoDe } from './codigo.ts';
import { type Falado, lerFalados } from './exemplos.ts';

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
      .flatMap(codigoDe)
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
