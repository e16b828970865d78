/** The far side for tests: what a route is not told to answer is a server that cannot be reached. */
export type Rotas = Record<string, (pedido: Request) => Response | Promise<Response>>;

export const API = 'https://api.teste.example';

export const pagina = (status: number) =>
  new Response('<!doctype html><h1>Fora do ar</h1>', { status, headers: { 'Content-Type': 'text/html' } });

export function servidorFalso(rotas: Rotas) {
  const pedidos: string[] = [];
  const buscar: typeof fetch = async (entrada, opcoes) => {
    const pedido = new Request(entrada, opcoes);
    const rota = `${pedido.method} ${new URL(pedido.url).pathname}`;
    pedidos.push(rota);
    const atender = rotas[rota];
    if (atender) return atender(pedido);
    throw new TypeError('fetch failed', { cause: Object.assign(new Error('x'), { code: 'ECONNREFUSED' }) });
  };
  return { buscar, pedidos, rotas };
}
