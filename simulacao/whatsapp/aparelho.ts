/** A device that is linked to the shop's account, as WhatsApp's servers know it. */
import { encodeBigEndian, KEY_BUNDLE_TYPE } from 'baileys';
import type { Chaves } from './cifra.ts';
import { type No, no } from './nos.ts';

/** One connection of a client; it dies with its socket. */
export interface Linha {
  mandar(no: No): void;
  cortar(): void;
}

/** To a phone and back. */
const VIAGEM_MS = 50;

interface Espera {
  no: No;
  /** For a message that the device could not open. */
  deNovo?: (() => Promise<void>) | undefined;
}

export class Aparelho {
  readonly id: number;
  /** The key by which it signs in. */
  readonly chave: string;
  chaves: Chaves;
  /** Each one serves one new conversation. */
  readonly deUmaVez: No[] = [];
  /** Undefined while it is away. */
  linha: Linha | undefined;
  /** Messages come only once it has said that it is ready for them. */
  #ativo = false;
  /** Whether it shows itself as online; what it types is visible to nobody otherwise. */
  disponivel = false;
  /** It has signed in for the first time and knows nothing of the account yet. */
  novo = true;
  #cortarQuandoConfirmar = false;
  readonly #esperando = new Map<string, Espera>();

  constructor(id: number, chave: string, chaves: Chaves) {
    this.id = id;
    this.chave = chave;
    this.chaves = chaves;
  }

  /** What the server hands to whoever wants to write to this device for the first time. */
  apresentar(jid: string): No {
    const { registro, identidade, assinada } = this.chaves;
    const deUmaVez = this.deUmaVez.shift();
    return no('user', { jid }, [
      no('registration', {}, encodeBigEndian(registro)),
      no('type', {}, KEY_BUNDLE_TYPE),
      no('identity', {}, identidade),
      assinada,
      ...(deUmaVez ? [deUmaVez] : []),
    ]);
  }

  chegou(linha: Linha): void {
    this.linha = linha;
    this.#ativo = false;
    this.disponivel = false;
  }

  /** Kept until the device confirms it: sent now if it is there, and again when it comes back. */
  entregar(node: No, deNovo?: () => Promise<void>): void {
    this.#esperando.set(nomeDe(node.tag, node.attrs), { no: node, deNovo });
    if (this.#ativo) this.linha?.mandar(node);
  }

  /** Of interest only now. */
  avisar(node: No): void {
    this.linha?.mandar(node);
  }

  confirmar(classe: string, atributos: No['attrs']): void {
    this.#esperando.delete(nomeDe(classe, atributos));
    this.#talvezCortar();
  }

  /** The phone that wrote it needs a moment to send it again. */
  pedirDeNovo(atributos: No['attrs']): void {
    const nome = nomeDe('message', atributos);
    const espera = this.#esperando.get(nome);
    this.#esperando.delete(nome);
    setTimeout(() => espera?.deNovo?.(), VIAGEM_MS);
  }

  /** All that came while the device was away, then the word that this was all. */
  porEmDia({ cortarNoMeio }: { cortarNoMeio: boolean }): void {
    this.#ativo = true;
    const atrasadas = [...this.#esperando.values()];
    for (const { no: node } of atrasadas) {
      this.linha?.mandar({ ...node, attrs: { ...node.attrs, offline: '0' } });
    }
    if (cortarNoMeio) {
      this.#cortarQuandoConfirmar = true;
      this.#talvezCortar();
    } else {
      this.linha?.mandar(no('ib', {}, [no('offline', { count: atrasadas.length })]));
    }
  }

  #talvezCortar(): void {
    if (!this.#cortarQuandoConfirmar || this.#esperando.size) return;
    this.#cortarQuandoConfirmar = false;
    this.linha?.cortar();
  }
}

/** A message can be delivered, read and played: its receipts share one id. */
const nomeDe = (classe: string, { id, type = '' }: No['attrs']) =>
  classe === 'message' ? `${classe} ${id}` : `${classe} ${id} ${type}`;
