import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { fromBufferPromise } from 'yauzl';

/** Where the packages of the point of sale are kept: a folder each, and a `.ok` in those that are complete. */
const pastaDosPacotes = () => join(process.env.TEMP ?? '', 'nuvra_pdv_runtime');

const nomeDaPasta = (publicadoEm: string) => `build-${publicadoEm.replace(/[^A-Za-z0-9]/g, '-')}`;

const estaCompleta = (pasta: string) => existsSync(join(pasta, '.ok'));

const quandoSaiu = async (cobrador: string): Promise<string> =>
  (await (await fetch(`${cobrador}/download/nuvrapdv-info`)).json()).publicado_em;

/** Whether one has been published that the next start would fetch. */
export async function saiuPacoteNovo([cobrador = '']: string[]): Promise<boolean> {
  return !estaCompleta(join(pastaDosPacotes(), nomeDaPasta(await quandoSaiu(cobrador))));
}

/** Asks the maker's servers in turn for the package that everybody runs, and fetches it when it is not here. */
export async function trazerPacote(cobradores: string[]): Promise<void> {
  for (const cobrador of cobradores) {
    try {
      const pasta = join(pastaDosPacotes(), nomeDaPasta(await quandoSaiu(cobrador)));
      if (!estaCompleta(pasta)) {
        const zip = await (await fetch(`${cobrador}/download/nuvrapdv.zip`)).arrayBuffer();
        await extrair(Buffer.from(zip), pasta);
        writeFileSync(join(pasta, '.ok'), new Date().toISOString());
      }
      return;
    } catch {
      // Without internet the shop sells with the package that is here.
    }
  }
}

/** The program in the complete folder with the highest name, whoever made it; undefined without one. */
export function lerPacote(): string | undefined {
  const pastas = existsSync(pastaDosPacotes()) ? readdirSync(pastaDosPacotes()) : [];
  const nova = pastas
    .filter((nome) => nome.startsWith('build-') && estaCompleta(join(pastaDosPacotes(), nome)))
    .sort()
    .at(-1);
  return nova && readFileSync(join(pastaDosPacotes(), nova, 'nuvrapdv', 'main.py'), 'utf8');
}

async function extrair(zip: Buffer, pasta: string): Promise<void> {
  const aberto = await fromBufferPromise(zip);
  for await (const entrada of aberto.eachEntry()) {
    const arquivo = join(pasta, entrada.fileName);
    mkdirSync(dirname(arquivo), { recursive: true });
    writeFileSync(arquivo, await buffer(await aberto.openReadStreamPromise(entrada)));
  }
}
