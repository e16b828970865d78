import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import { ouvirGrupo } from './grupo.ts';

const GRUPO = '239.255.255.250';
const PORTA = 1900;
const APARELHO = 'urn:schemas-upnp-org:device:MediaRenderer:1';
const SERVICO = 'urn:schemas-upnp-org:service:AVTransport:1';

type Estado = 'NO_MEDIA_PRESENT' | 'STOPPED' | 'TRANSITIONING' | 'PLAYING';

/**
 * What real televisions do beside playing. "longe": it takes every order, says that it plays, and nothing of it
 * reaches the computer. "teimosa": plays, and refuses the order to play. "lenta": does as it is told, and answers only
 * questions. "distraida": does not even do it.
 */
export type Jeito = 'normal' | 'longe' | 'teimosa' | 'lenta' | 'distraida' | 'recusa' | 'desligada';

const PERGUNTAS = ['GetTransportInfo', 'GetMediaInfo'];

interface Opcoes {
  nome: string;
  /** The address of the one computer on its network. */
  vizinho?: string;
  /** Whether the computer lets it in; a firewall may stand in between. */
  deixaEntrar?: () => boolean;
}

/** A television of the shop that plays by DLNA. It really fetches the video, and ends when the video ends. */
export async function ligarTelevisao(opcoes: Opcoes) {
  const { nome, vizinho = '127.0.0.1', deixaEntrar = () => true } = opcoes;
  const uuid = randomUUID();
  const ordens: string[] = [];
  let jeito: Jeito = 'normal';
  let estado: Estado = 'NO_MEDIA_PRESENT';
  let endereco = '';
  let video: Uint8Array | null = null;
  let vezes = 0;
  let fim: NodeJS.Timeout | undefined;

  function parar(novo: Estado): void {
    clearTimeout(fim);
    estado = novo;
  }

  async function tocar(): Promise<void> {
    const este = endereco;
    parar('TRANSITIONING');
    if (jeito !== 'longe' && deixaEntrar()) {
      const tamanho = (await fetch(este, { method: 'HEAD' })).headers.get('content-length');
      const resposta = await fetch(este, { headers: { range: 'bytes=0-' } });
      const bytes = await resposta.bytes();
      if (estado !== 'TRANSITIONING' || este !== endereco) return;
      if (resposta.status !== 206 || bytes.length !== Number(tamanho)) return parar('STOPPED');
      video = bytes;
      vezes++;
      fim = setTimeout(parar, duracaoDe(bytes), 'STOPPED');
    }
    estado = 'PLAYING';
  }

  /** Null for an order that it refuses. */
  function obedecer(ordem: string, corpo: string): string | null {
    switch (ordem) {
      case 'SetAVTransportURI':
        if (jeito === 'recusa') return null;
        endereco = /<CurrentURI>([^<]*)/.exec(corpo)?.[1]?.replaceAll('&amp;', '&') ?? '';
        parar('STOPPED');
        return '';
      case 'Play':
        if (!endereco) return null;
        tocar().catch(() => parar('STOPPED'));
        return jeito === 'teimosa' ? null : '';
      case 'Stop':
        if (estado === 'NO_MEDIA_PRESENT') return null;
        parar('STOPPED');
        return '';
      case 'GetTransportInfo':
        return `<CurrentTransportState>${estado}</CurrentTransportState>`;
      case 'GetMediaInfo':
        return `<CurrentURI>${endereco.replaceAll('&', '&amp;')}</CurrentURI>`;
      default:
        return null;
    }
  }

  const servidor = createServer(async (pedido, resposta) => {
    if (jeito === 'desligada') return void pedido.socket.destroy();
    if (pedido.url === '/ficha.xml') return responder(resposta, 200, fichaDe(nome, uuid));
    const corpo = await text(pedido);
    const [, ordem = ''] = /#(\w+)/.exec(String(pedido.headers.soapaction)) ?? [];
    ordens.push(ordem);
    const pergunta = PERGUNTAS.includes(ordem);
    if (jeito === 'distraida' && !pergunta) return;
    const dito = obedecer(ordem, corpo);
    if (jeito === 'lenta' && !pergunta) return;
    if (dito === null) return responder(resposta, 500, falha(ordem));
    responder(
      resposta,
      200,
      envelope(`<u:${ordem}Response xmlns:u="${SERVICO}">${dito}</u:${ordem}Response>`),
    );
  });
  let porta = 0;
  async function entrarNaRede(): Promise<void> {
    servidor.listen(0, '127.0.0.1');
    await once(servidor, 'listening');
    porta = (servidor.address() as AddressInfo).port;
  }
  async function sairDaRede(): Promise<void> {
    servidor.closeAllConnections();
    servidor.close();
    await once(servidor, 'close');
  }
  await entrarNaRede();
  const calar = await ouvirGrupo(GRUPO, PORTA, vizinho, (pergunta) => {
    if (jeito === 'desligada' || !pergunta.includes('M-SEARCH') || !pergunta.includes(APARELHO)) return [];
    return [
      [
        'HTTP/1.1 200 OK',
        'CACHE-CONTROL: max-age=1800',
        'EXT:',
        `LOCATION: http://127.0.0.1:${porta}/ficha.xml`,
        `ST: ${APARELHO}`,
        `USN: uuid:${uuid}::${APARELHO}`,
        '\r\n',
      ].join('\r\n'),
    ];
  });

  return {
    nome,
    ordens,
    ficar(novo: Jeito): void {
      jeito = novo;
      if (novo === 'desligada') parar('NO_MEDIA_PRESENT');
    },
    ligada: () => jeito !== 'desligada',
    estado: () => estado,
    /** What it shows, and how often it has begun with it. */
    video: () => (estado === 'PLAYING' ? video : null),
    vezes: () => vezes,
    /** The router has given it another one, after the television was off for a moment. */
    async mudarDeEndereco(): Promise<void> {
      parar('NO_MEDIA_PRESENT');
      await sairDaRede();
      await entrarNaRede();
    },
    async desligar(): Promise<void> {
      clearTimeout(fim);
      calar();
      await sairDaRede();
    },
  };
}

export type Televisao = Awaited<ReturnType<typeof ligarTelevisao>>;

/** How long an MP4 file says that it runs, in ms. One that says nothing is over at once. */
function duracaoDe(video: Uint8Array): number {
  const bytes = Buffer.from(video);
  const caixa = bytes.indexOf('mvhd');
  if (caixa < 0) return 150;
  // In the newer version of the box the times before it take twice the room.
  const nova = bytes[caixa + 4] === 1;
  const escala = bytes.readUInt32BE(caixa + (nova ? 24 : 16));
  const duracao = nova ? Number(bytes.readBigUInt64BE(caixa + 28)) : bytes.readUInt32BE(caixa + 20);
  return (duracao / escala) * 1000;
}

function responder(resposta: ServerResponse, status: number, xml: string): void {
  resposta.writeHead(status, { 'content-type': 'text/xml; charset="utf-8"' });
  resposta.end(`<?xml version="1.0" encoding="utf-8"?>${xml}`);
}

const envelope = (corpo: string) =>
  `<s:Envelope xmlns:s="http://schemas.xmlsoap.org/soap/envelope/"><s:Body>${corpo}</s:Body></s:Envelope>`;

/** The error of the UPnP standard for each order that a television may refuse. */
function falha(ordem: string): string {
  const [codigo, motivo] =
    ordem === 'SetAVTransportURI' ? [714, 'Illegal MIME-type'] : [701, 'Transition not available'];
  return envelope(
    `<s:Fault><faultcode>s:Client</faultcode><faultstring>UPnPError</faultstring><detail><UPnPError xmlns="urn:schemas-upnp-org:control-1-0"><errorCode>${codigo}</errorCode><errorDescription>${motivo}</errorDescription></UPnPError></detail></s:Fault>`,
  );
}

const fichaDe = (nome: string, uuid: string) => `
<root xmlns="urn:schemas-upnp-org:device-1-0">
  <specVersion><major>1</major><minor>0</minor></specVersion>
  <device>
    <deviceType>${APARELHO}</deviceType>
    <friendlyName>${nome.replaceAll('&', '&amp;')}</friendlyName>
    <manufacturer>Simulada</manufacturer>
    <modelName>Tela 43</modelName>
    <UDN>uuid:${uuid}</UDN>
    <serviceList>
      ${['RenderingControl', 'ConnectionManager', 'AVTransport']
        .map(
          (um) => `<service>
        <serviceType>urn:schemas-upnp-org:service:${um}:1</serviceType>
        <serviceId>urn:upnp-org:serviceId:${um}</serviceId>
        <SCPDURL>/${um}.xml</SCPDURL>
        <controlURL>${um}/controle</controlURL>
        <eventSubURL>${um}/eventos</eventSubURL>
      </service>`,
        )
        .join('')}
    </serviceList>
  </device>
</root>`;
