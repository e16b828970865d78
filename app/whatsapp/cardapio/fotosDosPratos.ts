import type { MenuDish } from '../pedido/tipos.ts';
import { pratosDoCartaz } from './cartazDoCardapio.ts';

/** What a phone's camera makes, and no more: twelve of them are in memory at once. */
const MAIOR_FOTO = 10 * 1024 * 1024;

const ESPERA_MS = 8000;

/**
 * The photos of the poster's dishes, each as an address that holds the photo itself; empty where there is none or it
 * did not come in time. The program fetches them: Chromium keeps such a page away from this computer's own servers,
 * and the till is one.
 */
export const fotosDosPratos = (
  pratos: readonly MenuDish[],
  { buscar = fetch, prazo = ESPERA_MS } = {},
): Promise<string[]> =>
  Promise.all(pratosDoCartaz(pratos).map(({ foto }) => trazer(foto, buscar, prazo).catch(() => '')));

async function trazer(endereco: string, buscar: typeof fetch, prazo: number): Promise<string> {
  if (/^data:image\//i.test(endereco)) return endereco;
  if (!/^https?:\/\//i.test(endereco)) return '';
  const resposta = await buscar(endereco, { signal: AbortSignal.timeout(prazo) });
  const tamanho = Number(resposta.headers.get('Content-Length'));
  if (!resposta.ok || tamanho > MAIOR_FOTO) {
    await resposta.body?.cancel();
    return '';
  }
  const tipo = resposta.headers.get('Content-Type') ?? '';
  const bytes = Buffer.from(await resposta.arrayBuffer());
  // Chromium looks at the bytes, except for drawings.
  return `data:${tipo.startsWith('image/') ? tipo : 'image/jpeg'};base64,${bytes.toString('base64')}`;
}
