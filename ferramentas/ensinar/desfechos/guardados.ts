import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { deserialize, serialize } from 'node:v8';
import { zstdCompressSync, zstdDecompressSync } from 'node:zlib';
import { arquivoDoModelo, arquivosDe, RAIZ } from '../assunto.ts';
import { LEITOR } from '../leitor/leitor.ts';
import { PRODUTOS } from '../produtos/produtos.ts';
import { codigoDe } from './codigo.ts';

/** What was reckoned out at the last run, by the names of all that it came from. */
const PASTA = join(RAIZ, 'node_modules', '.cache', 'desfechos');

const arquivoDe = (chave: string): string => join(PASTA, chave);

export function guardar(chave: string, valor: unknown): void {
  mkdirSync(PASTA, { recursive: true });
  const meio = `${arquivoDe(chave)}.${process.pid}`;
  writeFileSync(meio, zstdCompressSync(serialize(valor)));
  renameSync(meio, arquivoDe(chave));
}

/** Opens what is there; null where nothing is. */
export function guardado<T>(chave: string): (() => T) | null {
  const arquivo = arquivoDe(chave);
  return existsSync(arquivo) ? () => deserialize(zstdDecompressSync(readFileSync(arquivo))) : null;
}

/** Nothing is kept that this run had no need of. */
export function limpar(usadas: ReadonlySet<string>): void {
  for (const nome of existsSync(PASTA) ? readdirSync(PASTA) : [])
    if (!usadas.has(nome)) rmSync(join(PASTA, nome), { force: true });
}

/** They only choose between outcomes, or learn to. */
const ESCOLHEM =
  /(?:balcao.(?:entender|juizo.juizo|deNovo)|desfechos.(?:aprender|juizo|juntar|licoes|rede)|voz.(?:naoPodeSer|pesoDoErrado|voz))\.(?:ts|py)$/;

/** Changes with all that makes an outcome of a sentence, and judges it. */
export function origemDoJuizo(): string {
  const resumo = createHash('sha256');
  const codigo = [...['lingua', 'produtos', 'voz'].flatMap(codigoDe), ...arquivosDe(import.meta.dirname)];
  const fontes = codigo.filter((arquivo) => !ESCOLHEM.test(arquivo));
  for (const arquivo of [...fontes, ...[LEITOR, PRODUTOS].map(arquivoDoModelo)])
    resumo.update(readFileSync(arquivo));
  return resumo.digest('hex');
}
