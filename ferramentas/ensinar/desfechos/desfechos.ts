import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { JuizoEscrito } from '../../../app/lingua/desfechos/juizo.ts';
import { arquivosDe, EXEMPLOS, origemDo, RAIZ } from '../assunto.ts';
import { aprenderJuizo, type Julgados } from '../juizo.ts';
import { origemDosProdutos } from '../produtos/produtos.ts';
import { type Falado, lerFalados } from './exemplos.ts';

export const DESFECHOS = 'desfechos';
const PASTA = join(EXEMPLOS, DESFECHOS);

/** They only use what was learnt. */
const USAM = new Set(['entender.ts', 'juizo.ts', 'deNovo.ts']);

/** Changes with the examples, with what becomes of a reading, with the reader and with the search of goods. */
export function origemDosDesfechos(): string {
  const resumo = createHash('sha256').update(origemDo('balcao')).update(origemDosProdutos());
  const fontes = [
    ...arquivosDe(PASTA),
    ...arquivosDe(join(RAIZ, 'app', 'voz', 'balcao')).filter((arquivo) => !USAM.has(basename(arquivo))),
    ...arquivosDe(join(RAIZ, 'app', 'lingua', 'desfechos')),
    ...arquivosDe(import.meta.dirname),
    join(import.meta.dirname, '..', 'juizo.ts'),
  ];
  for (const arquivo of fontes) resumo.update(readFileSync(arquivo, 'utf8').replaceAll('\r\n', '\n'));
  return resumo.digest('hex').slice(0, 16);
}

export function lerExemplosDeDesfechos(): { falados: Falado[]; erros: string[] } {
  const lidos = arquivosDe(PASTA).map((arquivo) =>
    lerFalados(readFileSync(arquivo, 'utf8'), basename(arquivo)),
  );
  return { falados: lidos.flatMap(({ falados }) => falados), erros: lidos.flatMap(({ erros }) => erros) };
}

/** What every shop says every day counts as often. */
const DE_TODO_DIA = /^(?:todo-dia|respostas)\.txt /;
const PESO_DO_DIA = 3;

/** What is done to a sale can be told in so many ways that smaller trees leave much unlearnt. */
const AJUSTES = { arvores: 200, folhas: 40, passo: 0.12, poucos: 20 };

/** Learns from the outcomes of known sentences which ones to trust. */
export const aprenderDesfechos = (julgados: Julgados, de: string): JuizoEscrito =>
  aprenderJuizo(julgados, de, ({ loja }) => (DE_TODO_DIA.test(loja) ? PESO_DO_DIA : 1), AJUSTES);
