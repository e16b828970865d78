import { createHash, randomBytes } from 'node:crypto';
import { join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { ZipFile } from 'yazl';
import { ligarTerceiro } from '../rede/rede.ts';
import type { Rotas } from './rotas.ts';

/** What can be wrong with an engine: it does not start, its archive lacks the interpreter, or the line always breaks. */
type Defeito = 'nao-sobe' | 'sem-interprete' | 'cortado';

const RAIZ = join(import.meta.dirname, '..', '..');
const HOST = 'entrega.vendral.example';

export type Motores = Awaited<ReturnType<typeof criarMotores>>;

/**
 * What the maker publishes of the service-order program: an engine, described in the storage. Its archive comes from
 * a host of its own, since nobody fetches a program over an open line.
 */
export async function criarMotores(api: string) {
  let edicao = 0;
  let defeito: Defeito | undefined;
  let zip: Promise<Buffer>;

  function publicar(novoDefeito?: Defeito): void {
    edicao++;
    defeito = novoDefeito;
    zip = fecharMotor(edicao, defeito, api);
  }
  publicar();

  const host = await ligarTerceiro([HOST], async ({ url, method }) => {
    if (!url.endsWith(`/os/motor-${edicao}.zip`)) return new Response(null, { status: 404 });
    const inteiro = new Uint8Array(await zip);
    const corpo = defeito === 'cortado' && method === 'GET' ? inteiro.subarray(0, 700_000) : inteiro;
    return new Response(corpo, {
      headers: {
        'Content-Type': 'application/zip',
        'Content-Length': `${inteiro.length}`,
        Connection: 'close',
      },
    });
  });

  return {
    host,
    publicar,
    rotasDoArmazem: {
      'GET /os/motor.json': async () => ({
        versao: `1.${edicao}`,
        sha256: createHash('sha256')
          .update(await zip)
          .digest('hex'),
        url: `https://${HOST}/os/motor-${edicao}.zip`,
      }),
    } satisfies Rotas,
  };
}

/** An interpreter and the script that it runs. What makes the real one large makes this one large enough to be seen. */
function fecharMotor(edicao: number, defeito: Defeito | undefined, api: string): Promise<Buffer> {
  const interprete = `#!/bin/sh
export SIMULACAO_IMAGEM=pythonw.exe MATRIZ='${api}'
exec '${join(RAIZ, 'node_modules', '.bin', 'node')}' '${join(RAIZ, 'simulacao', 'nuvraOs', 'interprete.ts')}' "$@"
`;
  const zip = new ZipFile();
  zip.addBuffer(
    Buffer.from(`VERSAO = '1.${edicao}'\nSOBE = ${defeito === 'nao-sobe' ? 'False' : 'True'}\n`),
    'iniciar.py',
  );
  if (defeito !== 'sem-interprete') zip.addBuffer(Buffer.from(interprete), 'python/pythonw.exe');
  zip.addBuffer(randomBytes(3 * 2 ** 20), 'python/python313.zip', { compress: false });
  zip.end();
  return buffer(zip.outputStream);
}
