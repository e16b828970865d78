import fs, { type PathLike } from 'node:fs';
import promessas from 'node:fs/promises';
import { syncBuiltinESMExports } from 'node:module';
import { join } from 'node:path';

/** What changes the disk, as this process can ask for it: at once, by callback and by promise. */
const DE_UMA_VEZ = [
  'renameSync',
  'rmSync',
  'mkdirSync',
  'openSync',
  'writeSync',
  'fsyncSync',
  'writeFileSync',
  'appendFileSync',
] as const;
const POR_CHAMADA = ['open', 'write', 'writev', 'fsync'] as const;
const POR_PROMESSA = ['mkdir', 'rm', 'rename'] as const;

type Funcao = (...args: unknown[]) => unknown;
type Quais = Record<string, Funcao>;

/**
 * Runs `trabalho` on a disk that loses its power before the step of this number, and answers how many steps there were.
 * From then on nothing below `pasta` changes any more, whatever the program tries. A deletion is cut in its middle, and
 * files that nobody flushed keep their names and lose what was written.
 */
export async function faltarLuzNoPasso(
  passo: number,
  pasta: string,
  trabalho: () => unknown,
): Promise<number> {
  const originais = { fs: { ...fs } as unknown as Quais, promessas: { ...promessas } as unknown as Quais };
  const frescos = new Set<number>();
  let feitos = 0;

  /** Throws once there is no power. */
  function gastar(nome: string, args: unknown[]): void {
    if (feitos++ < passo) return;
    if (feitos === passo + 1 && nome.startsWith('rm')) apagarMetade(String(args[0]));
    throw Object.assign(new Error('faltou luz'), { code: 'SEM_LUZ' });
  }
  function apagarMetade(caminho: string): void {
    if (!fs.existsSync(caminho)) return;
    const arquivos = fs.statSync(caminho).isDirectory() ? arquivosEm(caminho) : [];
    for (const arquivo of arquivos.filter((_, i) => i % 2 === 0)) originais.fs.unlinkSync?.(arquivo);
  }
  function lembrar(nome: string, arquivo: unknown): void {
    const { ino } = typeof arquivo === 'number' ? fs.fstatSync(arquivo) : fs.statSync(String(arquivo));
    if (nome.startsWith('fsync')) frescos.delete(ino);
    else frescos.add(ino);
  }

  const trocar = (onde: object, nomes: readonly string[], nova: (nome: string, antiga: Funcao) => Funcao) => {
    for (const nome of nomes) Reflect.set(onde, nome, nova(nome, Reflect.get(onde, nome)));
  };
  trocar(fs, DE_UMA_VEZ, (nome, antiga) => (...args) => {
    gastar(nome, args);
    const resultado = antiga(...args);
    if (/^(write|append|fsync)/.test(nome)) lembrar(nome, args[0]);
    return resultado;
  });
  trocar(fs, POR_CHAMADA, (nome, antiga) => (...args) => {
    const contar = args.at(-1) as (erro: unknown) => void;
    try {
      gastar(nome, args);
      if (nome !== 'open') lembrar(nome, args[0]);
    } catch (erro) {
      return process.nextTick(contar, erro);
    }
    return antiga(...args);
  });
  trocar(promessas, POR_PROMESSA, (nome, antiga) => async (...args) => {
    gastar(nome, args);
    return antiga(...args);
  });
  syncBuiltinESMExports();
  try {
    await trabalho();
  } finally {
    for (const nome of [...DE_UMA_VEZ, ...POR_CHAMADA]) Reflect.set(fs, nome, originais.fs[nome]);
    for (const nome of POR_PROMESSA) Reflect.set(promessas, nome, originais.promessas[nome]);
    syncBuiltinESMExports();
  }
  // Of what was still in memory, the system had written the older half.
  const perdidos = feitos > passo ? [...frescos].slice(Math.floor(frescos.size / 2)) : [];
  for (const arquivo of arquivosEm(pasta)) {
    if (perdidos.includes(fs.statSync(arquivo).ino)) fs.truncateSync(arquivo);
  }
  return feitos;
}

const arquivosEm = (pasta: PathLike): string[] =>
  fs
    .readdirSync(pasta, { recursive: true, withFileTypes: true })
    .filter((um) => um.isFile())
    .map((um) => join(um.parentPath, um.name));
