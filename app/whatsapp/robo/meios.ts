import type { Atendente } from '../atendente/atendente.ts';
import type { MensagemQueChegou } from '../conexao.ts';
import type { ContaDaLoja } from '../contaDaLoja.ts';
import type { Linha } from './linha.ts';
import type { UltimosPedidos } from './ultimosPedidos.ts';

/** A message that this computer answers. */
export interface MensagemDaVez extends MensagemQueChegou {
  /** `quando` is by this computer's clock, this by WhatsApp's. */
  escritaEm: number;
}

/** The point of sale's own words about a customer's bill; null when it could not be asked. */
export interface ContasDoPdv {
  pedirAConta(telefone: string): Promise<string | null>;
  identificarAComanda(telefone: string, codigo: string): Promise<string | null>;
}

/** What it takes to do what the attendant decides. */
export interface Meios {
  atendente: Atendente;
  linha(): Linha;
  conta: ContaDaLoja;
  pdv: ContasDoPdv;
  ultimosPedidos: UltimosPedidos;
  esperar(ms: number): Promise<unknown>;
  agora(): number;
}

/** Nobody answers at machine speed, and WhatsApp bans numbers that do. */
export const respirar = ({ esperar }: Pick<Meios, 'esperar'>, de: number, ate: number): Promise<unknown> =>
  esperar(de + Math.floor(Math.random() * (ate - de)));
