import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { createReadStream, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { abrirArquivos } from '../../app/fala/descarga.ts';
import type { PinnedFile } from '../../app/fala/listas.ts';
import { servir } from '../../app/fala/rotas.ts';
import { type Medida, vigiarParadas } from './medida.ts';

/** In MB: together more than the ear, and the largest as large as its largest. */
const TAMANHOS = [157, 92, 48, 48, 48, 48, 41, 18];

interface Resultado {
  /** The longest stretches in which no order could ring, in ms. */
  paradas: Record<'baixar' | 'conferir' | 'servir', number>;
  /** Of the main process, in MB, at its highest. */
  memoria: number;
}

/** Half a gigabyte of models passes through the process in which the orders arrive. */
export async function medir(): Promise<Medida[]> {
  const pasta = mkdtempSync(join(tmpdir(), 'medir-'));
  const servidor = createServer((pedido, resposta) => {
    createReadStream(join(pasta, pedido.url ?? '')).pipe(resposta);
  }).listen(0, '127.0.0.1');
  try {
    await once(servidor, 'listening');
    const { port } = servidor.address() as AddressInfo;
    const lista = TAMANHOS.map((mega, i): PinnedFile => {
      const nome = `modelo${i}`;
      const bytes = Buffer.alloc(mega * 1_000_000, nome);
      writeFileSync(join(pasta, nome), bytes);
      const sha256 = createHash('sha256').update(bytes).digest('hex');
      return { nome, tamanho: bytes.length, sha256, url: `http://127.0.0.1:${port}/${nome}` };
    });
    const programa = spawn(process.execPath, [import.meta.filename, join(pasta, 'ouvido')], {
      stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
    });
    programa.send(lista);
    const { paradas, memoria } = await recado<Resultado>(programa);
    const parada = (ao: string, valor: number): Medida => ({
      nome: `Maior trecho sem pausa ao ${ao} 500 MB de modelos`,
      valor,
      unidade: 'ms',
      alvo: 16,
    });
    return [
      parada('baixar', paradas.baixar),
      parada('conferir', paradas.conferir),
      parada('entregar', paradas.servir),
      { nome: 'Memória do processo principal enquanto isso', valor: memoria, unidade: 'MB' },
    ];
  } finally {
    servidor.close();
    rmSync(pasta, { recursive: true, force: true });
  }
}

/** What the other process says next. */
const recado = <T>(de: NodeJS.EventEmitter): Promise<T> =>
  new Promise((chegou) => de.once('message', chegou));

async function passarPeloPrograma(pasta: string, lista: PinnedFile[]): Promise<Resultado> {
  const maiorParada = vigiarParadas();
  await abrirArquivos(pasta).buscar(lista);
  const baixar = maiorParada();
  // The next start finds them on the disk.
  const arquivos = abrirArquivos(pasta);
  await arquivos.buscar(lista);
  const conferir = maiorParada();
  const acervo = { host: 'ouvido', paginas: [], pastaDasPaginas: pasta, arquivos };
  for (const { nome } of lista) {
    const servido = await servir(acervo, `voz://ouvido/arquivos/${nome}`);
    // As Electron hands an answer over to the page.
    const corpo = Readable.fromWeb(new Response(servido?.corpo).body as never);
    for await (const _ of corpo);
  }
  return {
    paradas: { baixar, conferir, servir: maiorParada() },
    memoria: process.resourceUsage().maxRSS / 1024,
  };
}

if (import.meta.main) {
  process.send?.(await passarPeloPrograma(process.argv[2] ?? '', await recado<PinnedFile[]>(process)));
  process.disconnect();
}
