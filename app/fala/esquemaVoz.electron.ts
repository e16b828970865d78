import { session } from 'electron';
import { type Acervo, servir } from './rotas.ts';

/** With these the page may run its model on several processors at once. */
const ISOLADA = {
  'cross-origin-opener-policy': 'same-origin',
  'cross-origin-embedder-policy': 'require-corp',
  'cross-origin-resource-policy': 'same-origin',
};

/** The pages of this session reach the files of the collection, and nothing else: code that was fetched runs in them. */
export function servirSomente(particao: string, acervo: Acervo): void {
  const sessao = session.fromPartition(particao);
  sessao.webRequest.onBeforeRequest(({ url }, responder) =>
    responder({ cancel: !/^(voz|blob|data):/.test(url) }),
  );
  sessao.setPermissionRequestHandler((_pagina, _permissao, responder) => responder(false));
  // A notification, for one, is never asked for.
  sessao.setPermissionCheckHandler(() => false);
  sessao.protocol.handle('voz', async ({ url }) => {
    const arquivo = await servir(acervo, url);
    if (!arquivo) return new Response(null, { status: 404 });
    return new Response(arquivo.corpo, { headers: { 'content-type': arquivo.tipo, ...ISOLADA } });
  });
}
