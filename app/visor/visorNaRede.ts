/*
 * Serves the customer's screen to browsers on the local network, under an address that holds a
 * random token. Setting changes are saved first and then applied by a queue that opens or closes
 * the server to match. Each request reads the setting again, so a new token counts at once without
 * a restart. The page polls `/cena` for the current scene and can fetch the flyer's video in
 * ranges.
 */
import { randomBytes, timingSafeEqual } from 'node:crypto';
import { once } from 'node:events';
import { readFile } from 'node:fs/promises';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { networkInterfaces } from 'node:os';
import { type EnderecoDaqui, ehPrivado, enderecosNasRedes } from '../base/adaptadores.ts';
import { codigoDe } from '../base/resposta.ts';
import { registroDe, textoDe } from '../base/valores.ts';
import type { DisplayScene } from '../paginas/visor/contrato.ts';
import { paginaDaTv } from './paginaDaTv.ts';
import { mandarVideo } from './video.ts';

const PORTA_PADRAO = 47580;
/**
 * Ports are tried one after another from the first, by default 47580 to 47589.
 */
const TENTATIVAS = 10;
/** The secret, and what is asked for behind it. */
const REGISTRO = /^\/tv\/([0-9a-f]{32})(\/.*)?$/;

const TEXTO = 'text/plain; charset=utf-8';
const SEM_PORTA = 'Não consegui abrir a porta da rede neste computador.';

interface NetworkDisplaySetting {
  ligado: boolean;
  /** Whoever knows it sees what the shop's customers see. */
  token: string;
}

export interface NetworkDisplayState {
  ligado: boolean;
  /**
   * Can be false while `ligado` is true, when no port could be opened.
   */
  escutando: boolean;
  porta: number;
  /** What to type into the television, the likeliest first. */
  enderecos: string[];
  erro: string;
}

type Interfaces = Record<string, readonly EnderecoDaqui[] | undefined>;

interface Opcoes {
  lerRede(): unknown;
  gravarRede(rede: NetworkDisplaySetting): void;
  cenaParaARede(): DisplayScene | null;
  arquivoDoEncarte(): string | null;
  caminhoDaPagina: string;
  /** Told after every change whether a television may ask now. */
  aoLigarOuDesligar(escutando: boolean): void;
  /**
   * These two have defaults; a test can pass its own addresses and port 0.
   */
  interfaces?: () => Interfaces;
  porta?: number;
}

/** Shows the customer's screen to any browser of the shop's network that knows its address. */
export function criarVisorNaRede({
  lerRede,
  gravarRede,
  cenaParaARede,
  arquivoDoEncarte,
  caminhoDaPagina,
  aoLigarOuDesligar,
  interfaces = networkInterfaces,
  porta: primeiraPorta = PORTA_PADRAO,
}: Opcoes) {
  let servidor: Server | null = null;
  let erro = '';
  // The tail of the queue of runs; it never rejects, so a failed run does not block those after
  // it.
  let emCurso: Promise<unknown> = Promise.resolve();

  const rede = (): NetworkDisplaySetting => {
    const { ligado, token } = registroDe(lerRede());
    // The stored value may be missing or of another shape: anything but `true` counts as off.
    return { ligado: ligado === true, token: textoDe(token) };
  };

  async function responder(pedido: IncomingMessage, resposta: ServerResponse): Promise<void> {
    const [caminho = ''] = (pedido.url ?? '').split('?');
    // `/tv/<token>` leaves `resto` undefined, `/tv/<token>/cena` makes it `/cena`, and a path that
    // does not match leaves the secret empty, which `igual` refuses.
    const [, segredo = '', resto] = REGISTRO.exec(caminho) ?? [];
    const { ligado, token } = rede();
    const pode = (pedido.method === 'GET' || pedido.method === 'HEAD') && ligado && igual(segredo, token);
    if (pode && resto === undefined) {
      mandar(resposta, 302, TEXTO, '', { Location: `/tv/${token}/` });
    } else if (pode && resto === '/') {
      const html = await readFile(caminhoDaPagina, 'utf8');
      mandar(resposta, 200, 'text/html; charset=utf-8', paginaDaTv(html));
    } else if (pode && resto === '/cena') {
      // The local monitor's position is not passed on; a television is always told `auto`.
      const corpo = { cena: semImagensDaqui(cenaParaARede()), posicao: 'auto' };
      mandar(resposta, 200, 'application/json; charset=utf-8', JSON.stringify(corpo));
    } else if (
      !pode ||
      resto !== '/encarte.mp4' ||
      !(await mandarVideo(arquivoDoEncarte(), pedido, resposta))
    ) {
      mandar(resposta, 404, TEXTO, 'Não encontrado');
    }
  }

  async function escutar(): Promise<Server | null> {
    for (let vez = 0; vez < TENTATIVAS; vez++) {
      const novo = createServer({ headersTimeout: 10_000, requestTimeout: 15_000 }, (pedido, resposta) => {
        responder(pedido, resposta).catch(() => {
          // Once the headers are out the status can no longer change, so the connection is cut
          // instead.
          if (resposta.headersSent) resposta.destroy();
          else mandar(resposta, 500, TEXTO, 'Erro');
        });
      });
      try {
        novo.listen(primeiraPorta + vez, '0.0.0.0');
        // `once` rejects when the server emits `error`, and so a port already in use ends up in
        // the catch below.
        await once(novo, 'listening');
        return novo;
      } catch (falha) {
        // Only a taken port is worth another try; any other failure gives up at once.
        if (codigoDe(falha) !== 'EADDRINUSE') return null;
      }
    }
    return null;
  }

  function fechar(): void {
    servidor?.close();
    // `close` alone stops new connections but lets running ones go on, such as a video halfway
    // through.
    servidor?.closeAllConnections();
    servidor = null;
  }

  async function acertar(): Promise<void> {
    const { ligado, token } = rede();
    // The first time it is switched on there is no token yet. It is stored before the port opens,
    // since requests are checked against the stored one.
    if (ligado && !token) gravarRede({ ligado, token: novoToken() });
    if (!ligado || !servidor) erro = '';
    if (!ligado) fechar();
    else if (!servidor) {
      // A server that is already listening is kept, so applying again does not cut off the
      // televisions.
      servidor = await escutar();
      if (!servidor) erro = SEM_PORTA;
    }
    aoLigarOuDesligar(servidor !== null);
  }

  /** One after the other, each with the setting as it is by then: two at once could leave a server that nobody closes. */
  function aplicar(): Promise<NetworkDisplayState> {
    const vez = emCurso.then(acertar);
    // The queue swallows the failure, while the caller still gets it through `vez`.
    emCurso = vez.catch(() => {});
    return vez.then(estado);
  }

  function estado(): NetworkDisplayState {
    const { ligado, token } = rede();
    const onde = servidor?.address();
    // `address()` gives null when the server is not listening; port 0 then stands for closed, and
    // no address is offered.
    const porta = typeof onde === 'object' && onde ? onde.port : 0;
    const enderecos =
      ligado && porta && token
        ? enderecosDaRede(interfaces()).map((endereco) => `http://${endereco}:${porta}/tv/${token}/`)
        : [];
    return { ligado, escutando: porta > 0, porta, enderecos, erro };
  }

  return {
    aplicar,
    estado,
    fechar,
    ligar(sim: boolean): Promise<NetworkDisplayState> {
      // The token outlives switching off, so a television finds the same address when it is
      // switched on again.
      gravarRede({ ligado: sim, token: rede().token || novoToken() });
      return aplicar();
    },
    /** From now on the old address shows nothing. */
    novoLink(): Promise<NetworkDisplayState> {
      gravarRede({ ...rede(), token: novoToken() });
      return aplicar();
    },
  };
}

const novoToken = () => randomBytes(16).toString('hex');

function igual(recebido: string, token: string): boolean {
  const [um, outro] = [Buffer.from(recebido), Buffer.from(token)];
  // `timingSafeEqual` throws on different lengths, so these are compared first. The check for zero
  // keeps an empty secret from matching a token not yet set.
  return um.length > 0 && um.length === outro.length && timingSafeEqual(um, outro);
}

function mandar(
  resposta: ServerResponse,
  status: number,
  tipo: string,
  corpo: string,
  cabecalhos: Record<string, string> = {},
): void {
  resposta
    .writeHead(status, {
      'Content-Type': tipo,
      'Cache-Control': 'no-store',
      'X-Content-Type-Options': 'nosniff',
      'Referrer-Policy': 'no-referrer',
      ...cabecalhos,
    })
    .end(corpo);
}

/** An image that only this computer can load would stand broken on the television. */
function semImagensDaqui(cena: DisplayScene | null): DisplayScene | null {
  if (!cena || !/^http:\/\/127\.0\.0\.1[:/]/i.test(textoDe(cena.pedacos[0]))) return cena;
  return { ...cena, pedacos: ['', ...cena.pedacos.slice(1)] };
}

/** This computer's addresses; those of a home or shop network come first. */
export const enderecosDaRede = (interfaces: Interfaces): string[] =>
  enderecosNasRedes(interfaces)
    .sort((um, outro) => Number(ehPrivado(outro)) - Number(ehPrivado(um)))
    .map(({ address }) => address);
