import { timingSafeEqual } from 'node:crypto';
import { soDigitos } from '../../base/telefones.ts';
import { type Registro, registroDe, textoDe } from '../../base/valores.ts';

const MAXIMO_DE_LETRAS = 4000;
const MAXIMO_DA_BUSCA = 120;

interface Recusa {
  status: 400 | 403;
  erro: string;
}

const recusar = (erro: string): Recusa => ({ status: 400, erro });

/** A message for the shop's number to send. */
export function avaliarPedido(
  corpo: unknown,
  chave: string,
): Recusa | { status: 200; telefone: string; texto: string } {
  const pedido = lerComChave(corpo, chave);
  if ('erro' in pedido) return pedido;
  const [telefone, texto] = [soDigitos(pedido.campos.telefone), textoDe(pedido.campos.texto)];
  // With the area code, and with or without the country's.
  if (telefone.length < 10 || telefone.length > 13) return recusar('telefone inválido');
  if (!texto.trim()) return recusar('mensagem vazia');
  if (texto.length > MAXIMO_DE_LETRAS) return recusar('mensagem longa demais');
  return { status: 200, telefone, texto };
}

/** A look into the web store's customer book; an empty search is for all of it. */
export function avaliarPedidoDeClientes(
  corpo: unknown,
  chave: string,
): Recusa | { status: 200; busca: string } {
  const pedido = lerComChave(corpo, chave);
  if ('erro' in pedido) return pedido;
  const busca = textoDe(pedido.campos.busca).trim();
  return busca.length > MAXIMO_DA_BUSCA ? recusar('busca longa demais') : { status: 200, busca };
}

function lerComChave(corpo: unknown, chave: string): Recusa | { campos: Registro } {
  if (typeof corpo !== 'object' || corpo === null) return recusar('pedido vazio');
  const campos = registroDe(corpo);
  return chaveConfere(campos.chave, chave) ? { campos } : { status: 403, erro: 'chave inválida' };
}

/** The time it takes tells nobody how much of a guess was right. */
export function chaveConfere(recebida: unknown, esperada: string): boolean {
  const [uma, outra] = [Buffer.from(textoDe(recebida)), Buffer.from(esperada)];
  return outra.length > 0 && uma.length === outra.length && timingSafeEqual(uma, outra);
}

export const ehDeCasa = (ip: string | undefined): boolean =>
  ip === '127.0.0.1' || ip === '::1' || ip === '::ffff:127.0.0.1';
