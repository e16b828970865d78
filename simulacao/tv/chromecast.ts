import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { createServer, type TLSSocket } from 'node:tls';
import { nomeEmBytes } from '../../app/tv/mdns.ts';
import { criarLeitor, embrulhar } from '../../app/tv/mensagemDoCast.ts';
import { fazerCertificado } from '../rede/certificado.ts';
import { ouvirGrupo } from './grupo.ts';

const GRUPO = '224.0.0.251';
const PORTA = 5353;
const SERVICO = '_googlecast._tcp.local';
const ASSUNTO = 'urn:x-cast:com.google.cast.';
const TOCADOR = 'transporte-1';

/** "recusa": it cannot play the video and says so only after a while. "calada": it reads all and says nothing. */
type Jeito = 'normal' | 'recusa' | 'calada';

interface Ordem {
  type: string;
  requestId?: number;
  appId?: string;
  items?: { media: { contentId: string } }[];
}

/** A Chromecast of the shop: its player fetches the video and repeats it. */
export async function ligarChromecast({ nome, vizinho = '127.0.0.1' }: { nome: string; vizinho?: string }) {
  const ordens: string[] = [];
  const linhas = new Set<TLSSocket>();
  let jeito: Jeito = 'normal';
  let video: Uint8Array | null = null;
  const { chave, certificado } = fazerCertificado([nome]);

  const servidor = createServer({ key: chave, cert: certificado }, (linha) => {
    linhas.add(linha);
    linha.on('close', () => linhas.delete(linha)).on('error', () => {});
    const dizer = (assunto: string, dados: object, de = 'receiver-0') =>
      linha.write(embrulhar({ de, para: '*', assunto: `${ASSUNTO}${assunto}`, dados }));
    const midia = (estado: object) =>
      dizer('media', { type: 'MEDIA_STATUS', status: [{ mediaSessionId: 1, ...estado }] }, TOCADOR);

    async function tocar({ requestId, items }: Ordem): Promise<void> {
      const media = items?.[0]?.media;
      // While it loads, and also before it gives up, it counts as idle.
      midia({ playerState: 'IDLE', extendedStatus: { playerState: 'LOADING', media }, media });
      const resposta = jeito === 'normal' && media ? await fetch(media.contentId) : null;
      if (!resposta)
        return void dizer('media', { type: 'LOAD_FAILED', requestId, detailedErrorCode: 104 }, TOCADOR);
      video = await resposta.bytes();
      midia({ playerState: 'PLAYING', media });
    }

    const ler = criarLeitor(({ para, assunto, dados }) => {
      const ordem = dados as Ordem;
      ordens.push(`${ordem.type} ${para}`);
      if (jeito === 'calada') return;
      if (ordem.type === 'PING') dizer('tp.heartbeat', { type: 'PONG' });
      if (ordem.type === 'LAUNCH') {
        dizer('tp.heartbeat', { type: 'PING' });
        dizer('receiver', { type: 'RECEIVER_STATUS', requestId: 0, status: { volume: { level: 1 } } });
        const applications = [{ appId: ordem.appId, sessionId: 'sessao-1', transportId: TOCADOR }];
        dizer('receiver', { type: 'RECEIVER_STATUS', requestId: ordem.requestId, status: { applications } });
      }
      if (ordem.type === 'STOP') video = null;
      if (assunto.endsWith('media') && ordem.type === 'QUEUE_LOAD') tocar(ordem).catch(() => {});
    });
    linha.on('data', ler);
  });
  servidor.listen(0, '127.0.0.1');
  await once(servidor, 'listening');
  const { port } = servidor.address() as AddressInfo;
  const calar = await ouvirGrupo(GRUPO, PORTA, vizinho, (pergunta) =>
    pergunta.includes('_googlecast') ? anuncios(nome, port) : [],
  );

  return {
    ordens,
    ficar(novo: Jeito): void {
      jeito = novo;
    },
    video: () => video,
    ligacoes: () => linhas.size,
    /** Another phone takes it over: the player leaves, the line stays open. */
    tomar(): void {
      const dados = { type: 'CLOSE' };
      const fim = embrulhar({ de: TOCADOR, para: 'sender-0', assunto: `${ASSUNTO}tp.connection`, dados });
      for (const linha of linhas) linha.write(fim);
    },
    async desligar(): Promise<void> {
      calar();
      for (const linha of linhas) linha.destroy();
      servidor.close();
      await once(servidor, 'close');
    },
  };
}

/** First only its name, as some send it, then all that belongs to it. */
function anuncios(nome: string, porta: number): Buffer[] {
  const instancia = `Chromecast-${porta}.${SERVICO}`;
  const host = `${porta}.local`;
  const textos = [`id=${porta}`, 'md=Chromecast', `fn=${nome}`, 'sem valor'].map((um) =>
    Buffer.concat([Buffer.from([Buffer.byteLength(um)]), Buffer.from(um)]),
  );
  const ptr = registro(SERVICO, 12, nomeEmBytes(instancia));
  const srv = registro(instancia, 33, Buffer.from([0, 0, 0, 0, porta >> 8, porta & 255]), nomeEmBytes(host));
  const outros = [srv, registro(instancia, 16, ...textos), registro(host, 1, Buffer.from([127, 0, 0, 1]))];
  return [pacote([ptr]), pacote([ptr], outros)];
}

function pacote(respostas: Buffer[], outros: Buffer[] = []): Buffer {
  const cabecalho = Buffer.from([0, 0, 0x84, 0, 0, 0, 0, respostas.length, 0, 0, 0, outros.length]);
  return Buffer.concat([cabecalho, ...respostas, ...outros]);
}

function registro(nome: string, tipo: number, ...dados: Buffer[]): Buffer {
  const valor = Buffer.concat(dados);
  const meio = Buffer.from([0, tipo, 0x80, 1, 0, 0, 0, 120, valor.length >> 8, valor.length & 255]);
  return Buffer.concat([nomeEmBytes(nome), meio, valor]);
}
