import { comDdi, ehChaveDeLid, semDdi } from '../../../whatsapp/conversas.ts';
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
  esperaGenteDesde: 0,
  ultima: null,
  mensagens: [],
});

export const rotuloDoNumero = ({ telefone, oculto }: ConversationSummary): string =>
  oculto ? 'número oculto pelo WhatsApp' : telefone;

/** The person never wrote to the shop, and unasked messages are what gets a number blocked. */
export const ehFria = ({ mensagens, ultima }: ConversationSummary): boolean =>
  // What was said in an old conversation comes a moment after it is opened.
  (mensagens.length > 0 || !ultima) && mensagens.every(({ minha }) => minha);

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

/** Who waits for a person stands above all others, the one who has waited longest first. */
export function quemEsperaPrimeiro(conversas: Conversas): ConversationSummary[] {
  const esperando = conversas.filter(({ esperaGenteDesde }) => esperaGenteDesde > 0);
  if (esperando.length === 0) return [...conversas];
  return [
    ...esperando.sort((a, b) => a.esperaGenteDesde - b.esperaGenteDesde),
    ...conversas.filter(({ esperaGenteDesde }) => !esperaGenteDesde),
  ];
}

/** What was typed as a phone, as the key of a conversation; null when it cannot be one. */
export function chaveDoDigitado(digitado: string): string | null {
  const digitos = digitado.replace(/\D/g, '');
  if (digitos.length < 10 || digitos.length > 13) return null;
  return digitos.length <= 11 ? `55${digitos}` : digitos;
}

type Conversas = readonly ConversationSummary[];
/** Every contact on the screen asks at every message. */
const indices = new WeakMap<Conversas, ReadonlyMap<string, ConversationSummary>>();

/**
 * The conversation that the shop already has with a phone, however a contact book writes it: with or without the
 * country code, with or without the ninth digit.
 */
export function conversaDoTelefone(conversas: Conversas, telefone: string): ConversationSummary | undefined {
  const indice = indices.get(conversas) ?? indexar(conversas);
  return indice.get(telefone) ?? indice.get(comDdi(telefone) ?? '') ?? indice.get(semNonoDigito(telefone));
}

/**
 * Under which key the conversation with this one goes on: WhatsApp may tell whose phone is behind a hidden address, or
 * that an account lacks the ninth digit.
 */
export function chaveDeAgora(conversas: Conversas, chave: string): string | undefined {
  const achada = conversaDoTelefone(conversas, chave);
  if (achada || !ehChaveDeLid(chave)) return achada?.telefone;
  return conversas.find(({ mensagens }) => mensagens.some(({ lid }) => lid === chave))?.telefone;
}

function indexar(conversas: Conversas): ReadonlyMap<string, ConversationSummary> {
  const indice = new Map<string, ConversationSummary>();
  // From the last one on, so that of two equal ones the first stays.
  for (const conversa of conversas.toReversed()) indice.set(semNonoDigito(conversa.telefone), conversa);
  for (const conversa of conversas) indice.set(conversa.telefone, conversa);
  indices.set(conversas, indice);
  return indice;
}

/**
 * Area code and eight digits. Only mobile numbers have got a ninth, and theirs began with 6 to 9: 3888-7777 is a shop's
 * line, and 93888-7777 somebody else.
 */
const semNonoDigito = (telefone: string): string =>
  (semDdi(telefone) ?? telefone).replace(/^(\d\d)9(?=[6-9]\d{7}$)/, '$1');
