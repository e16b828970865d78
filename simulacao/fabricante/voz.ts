import { arquivosDaBoca } from '../fala/modeloDaBoca.ts';
import { Recusa } from './recusa.ts';
import type { Rotas } from './rotas.ts';

/** The model with which the program speaks, and its voices. */
export const rotasDaVoz: Rotas = {
  'GET /voz/v1/:nome(.+)': ({ partes }) => {
    const bytes = arquivosDaBoca()[partes.nome ?? ''];
    if (!bytes) throw new Recusa(404, 'este arquivo não foi publicado');
    return new Response(new Uint8Array(bytes));
  },
};
