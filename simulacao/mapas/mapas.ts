/** OpenStreetMap's Nominatim on this machine: tells the address of a point, as far as anybody lives there. */
import { ligarTerceiro, type TerceiroLigado } from '../rede/rede.ts';

const RUAS = ['Rua das Flores', 'Avenida Central', 'Travessa do Comércio', 'Rua 10'];

export const abrirMapas = (): Promise<TerceiroLigado> =>
  ligarTerceiro(['nominatim.openstreetmap.org'], enderecoDe);

function enderecoDe(pedido: Request): Response {
  const { pathname, searchParams } = new URL(pedido.url);
  if (pathname !== '/reverse') return new Response(null, { status: 404 });
  // Who asks without saying who it is gets nothing: the service's own rule.
  if (!pedido.headers.get('User-Agent')?.includes('/')) return new Response('Access denied', { status: 403 });
  const [lat, lon] = [Number(searchParams.get('lat')), Number(searchParams.get('lon'))];
  if (Math.abs(lat) < 1 && Math.abs(lon) < 1) return Response.json({ error: 'Unable to geocode' });
  const numero = Math.round(Math.abs(lat * lon * 1000)) % 900;
  const address = {
    road: RUAS[numero % RUAS.length],
    house_number: String(numero + 1),
    suburb: 'Centro',
    city: 'São Paulo',
    country: 'Brasil',
  };
  return Response.json({ lat, lon, address, display_name: Object.values(address).join(', ') });
}
