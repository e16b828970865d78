import { Recusa } from './recusa.ts';
import type { Atendente } from './servidor.ts';

export type Corpo = Record<string, unknown>;

export interface Chegada {
  corpo: Corpo;
  url: URL;
  cabecalhos: Headers;
  /** The bearer token; empty when none was sent. */
  token: string;
  /** What stands in the path at each `:name` of the route. */
  partes: Record<string, string | undefined>;
  /** Fires when the client has gone. */
  fim: AbortSignal;
}

/** By method and path, such as "GET /api/stores/:loja". What a route returns is answered as JSON with 200. */
export type Rotas = Record<string, (chegada: Chegada) => unknown>;

/** The same routes below a path of another server. */
export const sobCaminho = (caminho: string, rotas: Rotas): Rotas =>
  Object.fromEntries(
    Object.entries(rotas).map(([nome, atender]) => [nome.replace(' ', ` ${caminho}`), atender]),
  );

/** A JSON server that pages of the given origins may also call from a browser. */
export function servirJson(rotas: Rotas, paginas: string[]): Atendente {
  const tabela = Object.entries(rotas).map(([nome, atender]) => {
    const [metodo = '', caminho = ''] = nome.split(' ');
    return { metodo, forma: new URLPattern({ pathname: caminho }), atender };
  });

  async function responder(pedido: Request): Promise<Response> {
    const url = new URL(pedido.url);
    const doCaminho = tabela.filter(({ forma }) => forma.test({ pathname: url.pathname }));
    if (doCaminho.length === 0) throw new Recusa(404, 'não há nada neste endereço');
    const rota = doCaminho.find(({ metodo }) => metodo === pedido.method);
    if (!rota) throw new Recusa(405, 'este endereço não aceita esse método');
    const resposta = await rota.atender({
      corpo: await lerCorpo(pedido),
      url,
      cabecalhos: pedido.headers,
      token: /^Bearer (\S+)$/.exec(pedido.headers.get('Authorization') ?? '')?.[1] ?? '',
      partes: { ...rota.forma.exec({ pathname: url.pathname })?.pathname.groups },
      fim: pedido.signal,
    });
    return resposta instanceof Response ? resposta : Response.json(resposta);
  }

  return async (pedido) => {
    const preparo = pedido.method === 'OPTIONS';
    const resposta = preparo
      ? new Response(null, { status: 204 })
      : await responder(pedido).catch((erro) => {
          if (!(erro instanceof Recusa)) throw erro;
          return Response.json({ error: erro.message, ...erro.dados }, { status: erro.status });
        });
    const origem = pedido.headers.get('Origin');
    if (origem && paginas.includes(origem)) {
      resposta.headers.set('Access-Control-Allow-Origin', origem);
      resposta.headers.set('Vary', 'Origin');
      if (preparo) {
        resposta.headers.set('Access-Control-Allow-Methods', 'GET, POST, PUT');
        resposta.headers.set('Access-Control-Allow-Headers', 'Authorization, Content-Type');
        resposta.headers.set('Access-Control-Max-Age', '600');
      }
    }
    return resposta;
  };
}

async function lerCorpo(pedido: Request): Promise<Corpo> {
  const escrito = await pedido.text();
  if (!escrito) return {};
  try {
    const corpo: unknown = JSON.parse(escrito);
    if (typeof corpo === 'object' && corpo !== null && !Array.isArray(corpo)) return { ...corpo };
  } catch {}
  throw new Recusa(400, 'o corpo do pedido não é um objeto JSON');
}

/** A text that must be there; a blank one counts as missing. */
export function texto(corpo: Corpo, campo: string, seFaltar: string): string {
  const valor = textoSeVier(corpo, campo);
  if (!valor?.trim()) throw new Recusa(400, seFaltar);
  return valor;
}

export function textoSeVier(corpo: Corpo, campo: string): string | undefined {
  const valor = corpo[campo];
  if (valor === undefined || typeof valor === 'string') return valor;
  throw new Recusa(422, `"${campo}" tem de ser um texto`);
}

export function simOuNaoSeVier(corpo: Corpo, campo: string): boolean | undefined {
  const valor = corpo[campo];
  if (valor === undefined || typeof valor === 'boolean') return valor;
  throw new Recusa(422, `"${campo}" tem de ser verdadeiro ou falso`);
}
