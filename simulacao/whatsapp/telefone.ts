import { createHash } from 'node:crypto';
import { Cifra } from './cifra.ts';
import { SERVIDOR } from './nos.ts';

/** A phone with WhatsApp on it. Making one costs nothing: its keys come when it first writes or is written to. */
export class Telefone {
  readonly numero: string;
  readonly nome: string;
  /** WhatsApp's two addresses of a person: by phone number, and one that does not tell it. */
  readonly pn: string;
  readonly lid: string;
  /** The profile picture, as JPEG. */
  foto: Buffer | null = null;
  #cifra: Cifra | undefined;
  #ligado = true;
  #guardadas: (() => void | Promise<void>)[] = [];
  #vez: Promise<unknown> = Promise.resolve();

  constructor(numero: string, nome: string) {
    this.numero = numero;
    this.nome = nome;
    this.pn = `${numero}@${SERVIDOR}`;
    const resumo = createHash('sha256').update(numero).digest();
    this.lid = `${10 ** 13 + resumo.readUIntBE(0, 6)}@lid`;
  }

  get cifra(): Cifra {
    this.#cifra ??= new Cifra();
    return this.#cifra;
  }

  /** The same number on a new phone: what was encrypted for the old one stays closed. */
  trocar(): void {
    this.#cifra = undefined;
  }

  get ligado(): boolean {
    return this.#ligado;
  }

  /** Far away, without a signal or switched off: what is meant for it waits at WhatsApp. */
  desligar(): void {
    this.#ligado = false;
  }

  async ligar(): Promise<void> {
    this.#ligado = true;
    for (const entregar of this.#guardadas.splice(0)) await entregar();
  }

  /** Now, or as soon as the phone is on again. */
  async quandoLigado(entregar: () => void | Promise<void>): Promise<void> {
    if (this.#ligado) await entregar();
    else this.#guardadas.push(entregar);
  }

  /** One after the other, in the order in which its owner did them. */
  emOrdem<T>(fazer: () => Promise<T>): Promise<T> {
    const feito = this.#vez.then(fazer);
    this.#vez = feito.catch(() => {});
    return feito;
  }
}

/** Old Brazilian accounts lack the ninth digit that people dial today; WhatsApp finds them either way. */
export const mesmoNumero = (um: string, outro: string) => semNonoDigito(um) === semNonoDigito(outro);

const semNonoDigito = (numero: string) => numero.replace(/^(55\d\d)9(\d{8})$/, '$1$2');
