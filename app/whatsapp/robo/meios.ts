import type { ContaDaLoja } from '../../base/contaDaLoja.ts';
import type { Atendente } from '../atendente/atendente.ts';
import type { DesenharOCartaz } from '../cardapio/imagemDoCartaz.ts';
import type { MensagemQueChegou } from '../conexao.ts';
import type { CarrinhosAbertos } from './carrinhosAbertos.ts';
import type { ConexaoDoRobo } from './conexaoDoRobo.ts';
import type { Folego } from './folego.ts';
import type { IaDoRobo } from './ia/tipos.ts';
import type { Boca, Ouvido } from './ia/voz.ts';
import type { Promessas } from './promessas.ts';
import type { Sinais } from './sinais.ts';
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
  conexao(): ConexaoDoRobo;
  conta: ContaDaLoja;
  pdv: ContasDoPdv;
  ultimosPedidos: UltimosPedidos;
  promessas: Promessas;
  carrinhos: CarrinhosAbertos;
  folego: Folego;
  ia: IaDoRobo;
  /** Without one nobody hears voice messages. */
  ouvido: Ouvido | null;
  /** Without one every answer is written. */
  boca: Boca | null;
  /** Today's menu as a picture. */
  desenharOCartaz: DesenharOCartaz;
  /** Shows the customer that the shop writes. */
  enquanto: Sinais;
  /** The address of a point on the map; empty when nobody knows it. */
  enderecoDoPonto(lat: number, lng: number): Promise<string>;
  esperar(ms: number): Promise<unknown>;
  agora(): number;
}

/**
 * Nobody answers at machine speed, and WhatsApp bans numbers that do. What the customer has waited already, since the
 * moment given, counts.
 */
export function respirar(
  { esperar, agora }: Pick<Meios, 'esperar' | 'agora'>,
  de: number,
  ate: number,
  desde = agora(),
): Promise<unknown> {
  const pausa = de + Math.floor(Math.random() * (ate - de));
  return esperar(Math.max(0, pausa - (agora() - desde)));
}

/**
 * Counts an answer that the attendant did not decide, and that also goes out while it is switched off. False when this
 * hour has none left: WhatsApp closes numbers that answer without end.
 */
export function cabeMaisUma({ atendente }: Pick<Meios, 'atendente'>, telefone: string): boolean {
  if (!atendente.podeFalarAgora(telefone)) return false;
  atendente.contarResposta(telefone);
  return true;
}
