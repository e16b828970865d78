import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** The printers of a simulated computer and the paper that came out of them: files in the computer's folder. */
export interface Impressora {
  nome: string;
  padrao: boolean;
  situacao: 'pronta' | 'desligada' | 'semPapel' | 'travada';
}

/** One finished job. `bytes` are what reached the printer: ESC/POS of a raw job, a PNG of a page print. */
export interface Folha {
  id: string;
  impressora: string;
  /** The name under which the print queue lists the job. */
  documento: string;
  tipo: 'raw' | 'pagina';
  quando: number;
}

const DE_FABRICA: Impressora[] = [
  { nome: 'Termica 80mm', padrao: true, situacao: 'pronta' },
  { nome: 'Laser do escritorio', padrao: false, situacao: 'pronta' },
];

const arquivoDas = (pasta: string) => join(pasta, 'impressoras.json');
const papel = (pasta: string) => join(pasta, 'papel');

export function lerImpressoras(pasta: string): Impressora[] {
  return existsSync(arquivoDas(pasta)) ? JSON.parse(readFileSync(arquivoDas(pasta), 'utf8')) : DE_FABRICA;
}

export function gravarImpressoras(pasta: string, impressoras: Impressora[]): void {
  writeFileSync(`${arquivoDas(pasta)}.tmp`, JSON.stringify(impressoras, null, 2));
  renameSync(`${arquivoDas(pasta)}.tmp`, arquivoDas(pasta));
}

/** The job comes out; whether the printer can print at all is decided before by whoever speaks for the spooler. */
export function porNoPapel(pasta: string, folha: Omit<Folha, 'id' | 'quando'>, bytes: Uint8Array): void {
  mkdirSync(papel(pasta), { recursive: true });
  const quando = Date.now();
  const id = `${quando}-${process.hrtime.bigint()}`;
  writeFileSync(join(papel(pasta), `${id}.bin`), bytes);
  writeFileSync(join(papel(pasta), `${id}.tmp`), JSON.stringify({ ...folha, id, quando } satisfies Folha));
  // The description comes last and in one step: whoever lists the paper never meets half a job.
  renameSync(join(papel(pasta), `${id}.tmp`), join(papel(pasta), `${id}.json`));
}

/** Oldest first. */
export function lerPapel(pasta: string): Folha[] {
  if (!existsSync(papel(pasta))) return [];
  return readdirSync(papel(pasta))
    .filter((nome) => nome.endsWith('.json'))
    .sort()
    .map((nome) => JSON.parse(readFileSync(join(papel(pasta), nome), 'utf8')));
}

export function bytesDaFolha(pasta: string, id: string): Buffer {
  return readFileSync(join(papel(pasta), `${id}.bin`));
}
