import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** The printers of a simulated computer and the paper that came out of them: files in the computer's folder. */
export interface Impressora {
  nome: string;
  padrao: boolean;
  /** "parada": Windows sees no fault, and no paper comes. "travada": the whole spooler no longer answers. */
  situacao: 'pronta' | 'desligada' | 'semPapel' | 'parada' | 'travada';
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

type Trabalho = Omit<Folha, 'id' | 'quando'>;

const DE_FABRICA: Impressora[] = [
  { nome: 'Termica 80mm', padrao: true, situacao: 'pronta' },
  { nome: 'Laser do escritorio', padrao: false, situacao: 'pronta' },
];

const arquivoDas = (pasta: string) => join(pasta, 'impressoras.json');
const papel = (pasta: string) => join(pasta, 'papel');
/** Jobs that Windows took and whose printer cannot print for now. */
const fila = (pasta: string) => join(pasta, 'fila');

export function lerImpressoras(pasta: string): Impressora[] {
  return existsSync(arquivoDas(pasta)) ? JSON.parse(readFileSync(arquivoDas(pasta), 'utf8')) : DE_FABRICA;
}

/** One stuck printer stops the whole spooler: then nothing that Windows is asked about printers comes back. */
export const spoolerResponde = (pasta: string): boolean =>
  lerImpressoras(pasta).every(({ situacao }) => situacao !== 'travada');

export function gravarImpressoras(pasta: string, impressoras: Impressora[]): void {
  writeFileSync(`${arquivoDas(pasta)}.tmp`, JSON.stringify(impressoras, null, 2));
  renameSync(`${arquivoDas(pasta)}.tmp`, arquivoDas(pasta));
  for (const folha of lerFolhas(fila(pasta))) {
    if (!podeImprimir(pasta, folha.impressora)) continue;
    gravarFolha(papel(pasta), folha, readFileSync(join(fila(pasta), `${folha.id}.bin`)));
    for (const fim of ['json', 'bin']) rmSync(join(fila(pasta), `${folha.id}.${fim}`));
  }
}

/**
 * What the spooler does with a whole job. It takes the job of a printer that is switched off or out of paper
 * without a complaint, and the paper comes out when the printer is ready again. Answers the job's id.
 */
export function enfileirar(pasta: string, folha: Trabalho, bytes: Uint8Array): string {
  return gravarFolha(podeImprimir(pasta, folha.impressora) ? papel(pasta) : fila(pasta), folha, bytes);
}

/** The jobs that wait, oldest first. */
export const lerFila = (pasta: string): Folha[] => lerFolhas(fila(pasta));

export const estaNaFila = (pasta: string, id: string): boolean => existsSync(join(fila(pasta), `${id}.json`));

/** Oldest first. */
export const lerPapel = (pasta: string): Folha[] => lerFolhas(papel(pasta));

export function bytesDaFolha(pasta: string, id: string): Buffer {
  return readFileSync(join(papel(pasta), `${id}.bin`));
}

function podeImprimir(pasta: string, impressora: string): boolean {
  return lerImpressoras(pasta).some(({ nome, situacao }) => nome === impressora && situacao === 'pronta');
}

function gravarFolha(lugar: string, { impressora, documento, tipo }: Trabalho, bytes: Uint8Array): string {
  mkdirSync(lugar, { recursive: true });
  const quando = Date.now();
  const id = `${quando}-${process.hrtime.bigint()}`;
  writeFileSync(join(lugar, `${id}.bin`), bytes);
  writeFileSync(
    join(lugar, `${id}.tmp`),
    JSON.stringify({ id, impressora, documento, tipo, quando } satisfies Folha),
  );
  // The description comes last and in one step: whoever lists the paper never meets half a job.
  renameSync(join(lugar, `${id}.tmp`), join(lugar, `${id}.json`));
  return id;
}

function lerFolhas(lugar: string): Folha[] {
  if (!existsSync(lugar)) return [];
  return readdirSync(lugar)
    .filter((nome) => nome.endsWith('.json'))
    .sort()
    .map((nome) => JSON.parse(readFileSync(join(lugar, nome), 'utf8')));
}
