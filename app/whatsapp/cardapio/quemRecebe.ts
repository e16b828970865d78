import { comDdi, soDigitos } from '../../base/telefones.ts';
import { registroDe, textoDe } from '../../base/valores.ts';
import { semAcentos } from '../../lingua/frases.ts';
import type { Conversation } from '../conversas.ts';

/** Whom the shop may write to by itself: its own contacts, each once a day, and nobody who asked it to stop. */

const MAXIMO_POR_DISPARO = 300;

/** Said of messages like these and of nothing else: they hold for good. */
const PARA_SEMPRE = ['parar', 'pare', 'sair', 'descadastrar', 'stop'];
/** These also answer other questions, and hold as long as the conversation keeps them. */
const POR_ENQUANTO = ['cancelar', 'nao quero'];
/** "Sair" may have been said to the robot, and only she can take it back: "voltar", "quero receber o cardápio". */
const DE_VOLTA = /^(?:quero )?(?:voltar|(?:voltar a )?receber(?: o cardapio)?)$/;

interface Recipient {
  /** The person's key. */
  telefone: string;
  nome: string;
}

interface Quem {
  /** Both by `pessoaDe`. */
  jaRecebeu: ReadonlySet<string>;
  pararam: ReadonlySet<string>;
  conversa(telefone: string): Conversation | null;
}

export function quemRecebe(
  agenda: readonly unknown[],
  { jaRecebeu, pararam, conversa }: Quem,
  maximo = MAXIMO_POR_DISPARO,
): Recipient[] {
  const escolhidos = new Map<string, Recipient>();
  for (const contato of agenda) {
    if (escolhidos.size === maximo) break;
    const { telefone: escrito, nome } = registroDe(contato);
    // Fewer digits lack the area code, and nobody guesses it.
    const telefone = comDdi(soDigitos(escrito));
    if (!telefone) continue;
    const pessoa = pessoaDe(telefone);
    if (escolhidos.has(pessoa) || jaRecebeu.has(pessoa) || pararam.has(pessoa)) continue;
    if (pediuParaParar(conversa(telefone))) continue;
    escolhidos.set(pessoa, { telefone, nome: textoDe(nome) });
  }
  return [...escolhidos.values()];
}

/** Old mobile numbers are known to WhatsApp without the ninth digit with which people write them. */
export const pessoaDe = (telefone: string): string =>
  (comDdi(telefone) ?? telefone).replace(/^(55\d\d)9([6-9]\d{7})$/, '$1$2');

/**
 * Whether somebody who writes this gets the menu no more (true) or again (false); null for all other messages. It must
 * be the whole message: who writes "não quero cebola" is ordering.
 */
export function querParar(texto: string): boolean | null {
  const palavra = palavraDe(texto);
  if (PARA_SEMPRE.includes(palavra)) return true;
  return DE_VOLTA.test(palavra) ? false : null;
}

/** What a customer last said of it. */
export const ultimaVontade = (
  conversa: Pick<Conversation, 'mensagens'> | null,
  vontadeDe: (texto: string) => boolean | null = querParar,
): boolean | null =>
  conversa?.mensagens.reduce<boolean | null>(
    (antes, { minha, texto }) => (minha ? antes : (vontadeDe(texto) ?? antes)),
    null,
  ) ?? null;

const pediuParaParar = (conversa: Conversation | null): boolean =>
  ultimaVontade(conversa, (texto) => POR_ENQUANTO.includes(palavraDe(texto)) || querParar(texto)) ?? false;

const palavraDe = (texto: string): string => semAcentos(texto).trim().replace(/\.$/, '');
