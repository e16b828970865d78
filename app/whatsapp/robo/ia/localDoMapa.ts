import { numeroDe, registroDe, textoDe } from '../../../base/valores.ts';
import { Lembranca } from '../../conversas/lembranca.ts';

const SERVICO = 'https://nominatim.openstreetmap.org/reverse';
/** The service wants to know who asks. */
const QUEM_PERGUNTA = 'NuvraVitrine-atendimento/1.0';
const MS_DE_ESPERA = 4000;
const PONTOS_LEMBRADOS = 500;
const LETRAS_NO_ENDERECO = 200;

const lembrados = new Lembranca<string>(PONTOS_LEMBRADOS);

/** Points some ten metres apart have one address. */
const chaveDoPonto = (lat: number, lng: number): string => `${lat.toFixed(4)},${lng.toFixed(4)}`;

/** Where a bare pin on the map is, in words; empty when nobody could tell. Never rejects. */
export async function enderecoDoPonto(
  lat: unknown,
  lng: unknown,
  { buscar = fetch }: { buscar?: typeof fetch } = {},
): Promise<string> {
  const [latitude, longitude] = [numeroDe(lat), numeroDe(lng)];
  if (!(Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180)) return '';
  const chave = chaveDoPonto(latitude, longitude);
  const lembrado = lembrados.ler(chave);
  if (lembrado !== undefined) return lembrado;

  const pergunta = new URLSearchParams({
    format: 'jsonv2',
    lat: String(latitude),
    lon: String(longitude),
    zoom: '18',
    addressdetails: '1',
    'accept-language': 'pt-BR',
  });
  try {
    const resposta = await buscar(`${SERVICO}?${pergunta}`, {
      headers: { 'User-Agent': QUEM_PERGUNTA },
      signal: AbortSignal.timeout(MS_DE_ESPERA),
    });
    if (!resposta.ok) return '';
    const endereco = enderecoLegivel(await resposta.json());
    lembrados.anotar(chave, endereco);
    return endereco;
  } catch {
    return '';
  }
}

/** As a person would say it: street and number, district, city. */
function enderecoLegivel(resposta: unknown): string {
  const { address, display_name } = registroDe(resposta);
  const partes = registroDe(address);
  const primeiro = (...campos: string[]) =>
    campos.map((campo) => textoDe(partes[campo]).trim()).find(Boolean) ?? '';
  const rua = [primeiro('road', 'pedestrian', 'residential'), primeiro('house_number')];
  const endereco = [
    rua.filter(Boolean).join(', '),
    primeiro('suburb', 'neighbourhood', 'quarter', 'city_district'),
    primeiro('city', 'town', 'village', 'municipality'),
  ];
  return (endereco.filter(Boolean).join(' — ') || textoDe(display_name)).slice(0, LETRAS_NO_ENDERECO);
}
