/** WhatsApp's servers at their real addresses: the socket of the linked devices, and the store of files. */
import { Curve, type proto, WA_CERT_DETAILS } from 'baileys';
import { type WebSocket, WebSocketServer } from 'ws';
import { ligarTerceiro, type TerceiroLigado } from '../rede/rede.ts';
import type { Aparelho, Linha } from './aparelho.ts';
import { HOST_DAS_FOTOS, HOST_DOS_ARQUIVOS } from './arquivos.ts';
import { responder } from './consultas.ts';
import type { Correio } from './correio.ts';
import { filho, type No, no, segundos } from './nos.ts';
import type { Pareamento } from './pareamento.ts';
import { abrirTunel, fazerIdentidade } from './tunel.ts';

/**
 * - `fora`: nobody gets in, and who was in is cut off;
 * - `mudo`: the line stands, but nothing that is said on it arrives, in either direction;
 * - `lento`: every word of the server takes a second.
 */
export type Humor = 'normal' | 'fora' | 'mudo' | 'lento';
const DEMORA_MS = 1000;

/** Where browsers read which version of the client is current. */
const VERSAO = '{"client_revision":1043857760}';

/** Clients know WhatsApp's servers by this key; it is theirs no more once `WA_CERT_DETAILS` has been changed. */
const CHAVE_VERDADEIRA = Buffer.from(WA_CERT_DETAILS.PUBLIC_KEY).toString('hex');
const RAIZ = Curve.generateKeyPair();
const IDENTIDADE = fazerIdentidade(RAIZ);

export class Servidor {
  readonly terceiro: TerceiroLigado;
  readonly #correio: Correio;
  readonly #pareamento: Pareamento;
  readonly #fios = new Set<WebSocket>();
  #humor: Humor = 'normal';
  #restantes = Number.POSITIVE_INFINITY;
  /** The next device that comes back loses its line when it has confirmed all that had waited for it. */
  cortarAoPorEmDia = false;

  static async ligar(correio: Correio, pareamento: Pareamento): Promise<Servidor> {
    const terceiro = await ligarTerceiro(['web.whatsapp.com', HOST_DOS_ARQUIVOS, HOST_DAS_FOTOS], (pedido) =>
      new URL(pedido.url).pathname === '/sw.js' ? new Response(VERSAO) : correio.arquivos.atender(pedido),
    );
    return new Servidor(terceiro, correio, pareamento);
  }

  private constructor(terceiro: TerceiroLigado, correio: Correio, pareamento: Pareamento) {
    const nossa = Buffer.from(RAIZ.public).toString('hex');
    this.terceiro = {
      ...terceiro,
      chaves: [{ modulo: '/baileys/lib/Defaults/index.js', deles: CHAVE_VERDADEIRA, nossa }],
    };
    this.#correio = correio;
    this.#pareamento = pareamento;
    terceiro.servidor.on('connection', (fio) => {
      if (this.#humor === 'fora') fio.destroy();
    });
    new WebSocketServer({ server: terceiro.servidor, path: '/ws/chat' }).on('connection', (fio) =>
      this.#atender(fio),
    );
  }

  ficar(humor: Humor): void {
    this.#humor = humor;
    if (humor === 'fora') this.cortar();
  }

  /** Every line breaks, without a word. */
  cortar(): void {
    for (const fio of this.#fios) fio.terminate();
  }

  /** The lines break when the server has said this many things more. */
  cortarDepoisDe(palavras: number): void {
    this.#restantes = palavras;
  }

  async desligar(): Promise<void> {
    this.cortar();
    await this.terceiro.desligar();
  }

  #atender(fio: WebSocket): void {
    this.#fios.add(fio);
    let aparelho: Aparelho | undefined;
    const tunel = abrirTunel(fio, IDENTIDADE, {
      aoEntrar: (quem, chave) => {
        aparelho = this.#entrar(linha, quem, chave);
      },
      aoChegar: async (node) => {
        if (this.#humor === 'mudo') return;
        if (aparelho) await this.#ouvir(aparelho, node);
        else if (filho(node, 'pair-device-sign')) this.#parear(linha, node);
      },
      aoFalhar: (erro) => console.error('[whatsapp]', erro),
    });
    const dizer = (node: No) => {
      tunel.mandar(node);
      this.#restantes--;
      if (this.#restantes > 0) return;
      this.#restantes = Number.POSITIVE_INFINITY;
      this.cortar();
    };
    const linha: Linha = {
      mandar: (node) => {
        if (this.#humor === 'lento') setTimeout(dizer, DEMORA_MS, node);
        else if (this.#humor !== 'mudo') dizer(node);
      },
      cortar: () => fio.terminate(),
    };
    fio.on('close', () => {
      this.#fios.delete(fio);
      this.#pareamento.esquecer(linha);
      if (aparelho?.linha === linha) aparelho.linha = undefined;
    });
  }

  #entrar(linha: Linha, quem: proto.ClientPayload, chave: string): Aparelho | undefined {
    if (quem.devicePairingData) {
      this.#pareamento.convidar(linha, quem.devicePairingData);
      return undefined;
    }
    const { telefone } = this.#correio.loja;
    const aparelho = this.#correio.aparelhos.get(quem.device ?? 0);
    if (String(quem.username) !== telefone.numero || aparelho?.chave !== chave) {
      linha.mandar(no('failure', { reason: 401, location: 'sim' }));
      return undefined;
    }
    aparelho.linha?.mandar(no('stream:error', {}, [no('conflict', { type: 'replaced' })]));
    aparelho.chegou(linha);
    const lid = telefone.lid.replace('@', `:${aparelho.id}@`);
    linha.mandar(no('success', { t: segundos(Date.now()), lid, location: 'sim' }));
    return aparelho;
  }

  #parear(linha: Linha, resposta: No): void {
    const aparelho = this.#pareamento.concluir(linha, resposta, this.#correio.loja.telefone);
    this.#correio.aparelhos.set(aparelho.id, aparelho);
    // Now it has a name and must come in again under it.
    linha.mandar(no('stream:error', { code: 515 }));
  }

  async #ouvir(aparelho: Aparelho, node: No): Promise<void> {
    if (node.tag !== 'iq') return this.#correio.receber(aparelho, node);
    if (node.attrs.type === 'result') return;
    aparelho.avisar(responder(node, aparelho, this.#correio));
    if (!filho(node, 'active')) return;
    aparelho.porEmDia({ cortarNoMeio: this.cortarAoPorEmDia });
    this.cortarAoPorEmDia = false;
    if (!aparelho.novo) return;
    aparelho.novo = false;
    await this.#correio.loja.contarOPassado(aparelho);
  }
}

/** A client in this very process finds the key where the library keeps it, and leaves the process free to end. */
export function receberDeCasa(): void {
  Buffer.from(RAIZ.public).copy(WA_CERT_DETAILS.PUBLIC_KEY);
  globalThis.setTimeout = Object.assign(semSegurarOProcesso, marcar);
}

const marcar = globalThis.setTimeout;

/** Long after the line is gone, the library still waits for questions and uploads to fail. */
function semSegurarOProcesso(...argumentos: Parameters<typeof marcar>): NodeJS.Timeout {
  const marcado = marcar(...argumentos);
  if (Number(argumentos[1]) >= 30_000 && new Error().stack?.includes('/baileys/')) marcado.unref();
  return marcado;
}
