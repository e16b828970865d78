import { registroDe } from '../base/valores.ts';
import { type Busca, perguntarAoGrupo } from './rede.ts';
import { escaparXml, textoDoXml } from './xml.ts';

const ENDERECO_DE_GRUPO = '239.255.255.250';
const PORTA_DE_GRUPO = 1900;
const QUEM_TOCA_VIDEO = 'urn:schemas-upnp-org:device:MediaRenderer:1';
const SERVICO_DE_REPRODUCAO = 'urn:schemas-upnp-org:service:AVTransport:1';
const MS_DA_FICHA = 4000;
const MS_DO_CONTROLE = 8000;
/** A description has some kilobytes. Whatever hangs on the shop's network may send more, or never stop. */
const MAIOR_TEXTO = 128 * 1024;
const MAIOR_NOME = 100;
/** Whoever answers the search names an address, and this computer goes there to read a description. */
const FICHAS = 64;
const FICHAS_DE_CADA_ENDERECO = 32;

/** A television that plays the video at an address which it is given. */
export interface DlnaDevice {
  tipo: 'dlna';
  id: string;
  nome: string;
  modelo: string;
  ip: string;
  /** Where its playback takes orders, and by which service's name. */
  controle: string;
  servico: string;
}

interface SsdpReply {
  location: string;
  usn: string;
  ip: string;
}

export const pedidoDeBusca = (): string =>
  [
    'M-SEARCH * HTTP/1.1',
    `HOST: ${ENDERECO_DE_GRUPO}:${PORTA_DE_GRUPO}`,
    'MAN: "ssdp:discover"',
    'MX: 2',
    `ST: ${QUEM_TOCA_VIDEO}`,
    '\r\n',
  ].join('\r\n');

/** Never fails: a television that cannot be read is not in the list. */
export async function procurarTvs(busca: Busca = {}): Promise<DlnaDevice[]> {
  const achadas = new Map<string, SsdpReply>();
  await perguntarAoGrupo({
    ...busca,
    pacote: Buffer.from(pedidoDeBusca()),
    destino: ENDERECO_DE_GRUPO,
    porta: PORTA_DE_GRUPO,
    aoResponder(resposta, ip) {
      const lida = lerResposta(resposta.toString());
      if (!lida || achadas.has(lida.location) || achadas.size === FICHAS) return;
      const dele = [...achadas.values()].filter((uma) => uma.ip === ip);
      if (dele.length < FICHAS_DE_CADA_ENDERECO) achadas.set(lida.location, { ...lida, ip });
    },
  });
  const tvs = await Promise.all([...achadas.values()].map((uma) => apresentar(uma).catch(() => null)));
  return tvs.filter((tv) => tv !== null);
}

async function apresentar({ location, usn, ip }: SsdpReply): Promise<DlnaDevice | null> {
  const { ok, texto } = await buscarTexto(location, {}, MS_DA_FICHA);
  const ficha = ok ? lerFicha(texto, location) : null;
  return ficha && { ...ficha, tipo: 'dlna', id: `dlna:${usn || location}`, ip };
}

export function lerResposta(texto: string): Omit<SsdpReply, 'ip'> | null {
  const [primeira = '', ...linhas] = texto.split(/\r?\n/);
  if (!/^HTTP\/1\.[01] 200/i.test(primeira)) return null;
  const cabecalhos = new Map(
    linhas
      .map((linha) => [linha.indexOf(':'), linha] as const)
      .filter(([doisPontos]) => doisPontos > 0)
      .map(([em, linha]) => [linha.slice(0, em).trim().toLowerCase(), linha.slice(em + 1).trim()]),
  );
  const location = cabecalhos.get('location') ?? '';
  return ehDaWeb(location) ? { location, usn: cabecalhos.get('usn') ?? '' } : null;
}

const ehDaWeb = (endereco: string): boolean => /^https?:/i.test(endereco);

/** What a device says of itself; null when it plays no video. */
export function lerFicha(
  xml: string,
  location: string,
): Pick<DlnaDevice, 'nome' | 'modelo' | 'controle' | 'servico'> | null {
  const servicos = xml.split(/<(?:\w+:)?service>/i).slice(1);
  const reproducao = servicos.find((um) => /AVTransport/i.test(textoDoXml(um, 'serviceType')));
  if (!reproducao) return null;
  const base = textoDoXml(xml, 'URLBase') || location;
  const controle = URL.parse(textoDoXml(reproducao, 'controlURL'), base)?.href ?? '';
  if (!ehDaWeb(controle)) return null;
  const modelo = textoDoXml(xml, 'modelName').slice(0, MAIOR_NOME);
  return {
    nome: (textoDoXml(xml, 'friendlyName') || modelo || 'TV').slice(0, MAIOR_NOME),
    modelo,
    controle,
    servico: textoDoXml(reproducao, 'serviceType'),
  };
}

type Controle = Pick<DlnaDevice, 'controle' | 'servico'>;

/** "PLAYING", "STOPPED", "TRANSITIONING" or whatever else the television says. */
export const estado = async (tv: Controle): Promise<string> =>
  textoDoXml(await pedir(tv, 'GetTransportInfo'), 'CurrentTransportState');

/** The address of the video that the television holds; empty when it does not say. */
export const enderecoQueATvTem = (tv: Controle): Promise<string> =>
  pedir(tv, 'GetMediaInfo').then(
    (xml) => textoDoXml(xml, 'CurrentURI'),
    () => '',
  );

export async function parar(tv: Controle): Promise<void> {
  await pedir(tv, 'Stop');
}

interface Opcoes {
  ms?: number;
  sinal?: AbortSignal | undefined;
}

/** One order or question; fails with the television's own words when it refuses. */
export async function pedir(
  { controle, servico }: Controle,
  acao: string,
  argumentos: Readonly<Record<string, string>> = {},
  { ms = MS_DO_CONTROLE, sinal }: Opcoes = {},
): Promise<string> {
  const tipo = servico || SERVICO_DE_REPRODUCAO;
  const { ok, status, texto } = await buscarTexto(
    controle,
    {
      method: 'POST',
      headers: { 'Content-Type': 'text/xml; charset="utf-8"', SOAPACTION: `"${tipo}#${acao}"` },
      body: envelope(tipo, acao, argumentos),
    },
    ms,
    sinal,
  );
  if (ok) return texto;
  const motivo =
    textoDoXml(texto, 'errorDescription') || textoDoXml(texto, 'faultstring') || `HTTP ${status}`;
  throw new Error(`a TV recusou ${acao}: ${motivo}`);
}

function envelope(tipo: string, acao: string, argumentos: Readonly<Record<string, string>>): string {
  const valores = Object.entries({ InstanceID: '0', ...argumentos })
    .map(([nome, valor]) => `<${nome}>${escaparXml(valor)}</${nome}>`)
    .join('');
  return [
    '<?xml version="1.0" encoding="utf-8"?>',
    '<s:Envelope xmlns:s="http://schemas.xmlsoap.org/soap/envelope/"',
    ' s:encodingStyle="http://schemas.xmlsoap.org/soap/encoding/">',
    `<s:Body><u:${acao} xmlns:u="${escaparXml(tipo)}">${valores}</u:${acao}></s:Body></s:Envelope>`,
  ].join('');
}

/** The time covers the whole answer, and each request has a connection of its own: televisions drop kept ones. */
async function buscarTexto(endereco: string, pedido: RequestInit, ms: number, sinal?: AbortSignal) {
  const prazo = AbortSignal.timeout(ms);
  try {
    const resposta = await fetch(endereco, {
      ...pedido,
      headers: { ...pedido.headers, Connection: 'close' },
      signal: sinal ? AbortSignal.any([sinal, prazo]) : prazo,
    });
    const { ok, status } = resposta;
    return { ok, status, texto: await lerAteOLimite(resposta) };
  } catch (erro) {
    // The system's own error, which says what is wrong, lies inside one that says only "fetch failed".
    const { cause } = registroDe(erro);
    throw cause instanceof Error ? cause : erro;
  }
}

async function lerAteOLimite(resposta: Response): Promise<string> {
  const pedacos: Uint8Array[] = [];
  let tamanho = 0;
  for await (const pedaco of resposta.body ?? []) {
    tamanho += pedaco.length;
    if (tamanho > MAIOR_TEXTO) throw new Error('a TV mandou uma resposta grande demais');
    pedacos.push(pedaco);
  }
  return Buffer.concat(pedacos).toString();
}
