import { comDdi, semDdi } from '../../../whatsapp/conversas.ts';
import type { ConversationSummary } from '../contrato.ts';

/** A conversation that the inbox does not have: the shop is about to write first. */
export const conversaNova = (telefone: string): ConversationSummary => ({
  telefone,
  oculto: telefone.startsWith('lid:'),
  nome: null,
  naoLidas: 0,
  fixada: false,
  arquivada: false,
  favorita: false,
  ultima: null,
  mensagens: [],
});

export const rotuloDoNumero = ({ telefone, oculto }: ConversationSummary): string =>
  oculto ? 'número oculto pelo WhatsApp' : telefone;

/** The person never wrote to the shop, and unasked messages are what gets a number blocked. */
export const ehFria = ({ mensagens }: ConversationSummary): boolean => mensagens.every(({ minha }) => minha);

/**
 * The list with one conversation as it is now, in the place that the program will give it: pinned ones first, then
 * the newest last message. The order among the pinned is the program's alone.
 */
export function comConversa(
  conversas: readonly ConversationSummary[],
  nova: ConversationSummary,
): ConversationSummary[] {
  const antes = conversas.findIndex(({ telefone }) => telefone === nova.telefone);
  if (nova.fixada && conversas[antes]?.fixada) return conversas.with(antes, nova);
  const outras = conversas.filter((_, i) => i !== antes);
  const depoisDela = (outra: ConversationSummary) =>
    !outra.fixada && (nova.fixada || (outra.ultima?.quando ?? 0) <= (nova.ultima?.quando ?? 0));
  const lugar = nova.fixada ? 0 : outras.findIndex(depoisDela);
  return outras.toSpliced(lugar === -1 ? outras.length : lugar, 0, nova);
}

/** What was typed as a phone, as the key of a conversation; null when it cannot be one. */
export function chaveDoDigitado(digitado: string): string | null {
  const digitos = digitado.replace(/\D/g, '');
  if (digitos.length < 10 || digitos.length > 13) return null;
  return digitos.length <= 11 ? `55${digitos}` : digitos;
}

/**
 * The conversation that the shop already has with a phone, however a contact book writes it: with or without the
 * country code, with or without the ninth digit. Eight equal digits in another area are another person.
 */
export function conversaDoTelefone(
  conversas: readonly ConversationSummary[],
  telefone: string,
): ConversationSummary | undefined {
  const chave = comDdi(telefone);
  const aDe = (procurada: string | null) => conversas.find((conversa) => conversa.telefone === procurada);
  return (
    aDe(telefone) ??
    aDe(chave) ??
    conversas.find((conversa) => !conversa.oculto && mesmoAparelho(conversa.telefone, chave))
  );
}

function mesmoAparelho(um: string, outro: string | null): boolean {
  const [a, b] = [semDdi(um), semDdi(outro)];
  return !!a && !!b && a.slice(0, 2) === b.slice(0, 2) && a.slice(-8) === b.slice(-8);
}
