/*
 * Two checks tell whether a sentence about payment claims what the shop's own texts do not bear
 * out; true means the claim fails. Both join the sentence's words into one string and let
 * negations and questions pass as false before weighing the shop's side.
 */
import { simplificar } from '../../../lingua/frases.ts';
import type { AiConversationInput } from '../../../whatsapp/robo/ia/tipos.ts';
import { ditosDaLoja, emFrases } from './escrito.ts';
import type { Frase } from './trechos.ts';

/** What few shops take, by how people write it. */
const RARAS = [
  /\bcheques?\b/,
  /\b(?:vale (?:refeicao|alimentacao)|vr|ticket|alelo|sodexo|pluxee)\b/,
  /\b(?:fiado|caderneta|caderninho)\b/,
  /\bcrediario\b/,
  /\bboletos?\b/,
  /\b(?:picpay|mercado pago|paypal|bitcoin|cripto\w*)\b/,
];
const ACEITA = /\b(?:aceit(?:a|amos|o)|pode pagar|da pra pagar|passamos|pagar com|paga com)\b/;

/** "Aceitamos cheque", where no text of the shop knows of any. */
export function aceitaOQueNaoAceita(frase: Frase, dados: AiConversationInput): boolean {
  const dita = frase.flatMap(({ palavras }) => palavras).join(' ');
  if (!ACEITA.test(dita) || /\b(?:nao|nem|se|so|confirm\w+)\b|\?/.test(dita)) return false;
  const escritos = simplificar(ditosDaLoja(dados).join(' '));
  // Each pattern is held against both sides by itself, so "ticket" passes where the shop writes
  // only "alelo", but not where it writes only "boleto".
  return RARAS.some((forma) => forma.test(dita) && !forma.test(escritos));
}

const FORMAS = [
  ['cartao', /\b(?:cartao|cartoes|credito|debito|maquininha|parcel\w+)\b/],
  ['vista', /\b(?:pix|dinheiro|a vista|especie|avista)\b/],
] as const;

const formasDe = (texto: string): string[] =>
  FORMAS.flatMap(([nome, forma]) => (forma.test(texto) ? nome : []));

/** "5% de desconto no cartão", where the shop gives them for Pix. */
export function trocaODesconto(frase: Frase, dados: AiConversationInput): boolean {
  const dita = frase.flatMap(({ palavras }) => palavras).join(' ');
  const quanto = /\b(\d+) ?(?:%|por cento)/.exec(dita)?.[1];
  const formas = formasDe(dita);
  if (!quanto || formas.length !== 1 || /\b(?:nao|nem|sem)\b|\?/.test(dita)) return false;
  // The lookbehind keeps a said 5% from being found in the shop's 15%.
  const escritas = emFrases(dados.textosDaLoja)
    .filter((uma) => new RegExp(`(?<!\\d)${quanto} ?(?:%|por cento)`).test(uma))
    .map((uma) => formasDe(simplificar(uma)));
  // One shop sentence with this percentage that names no form, or the same form, is enough to let
  // the claim pass.
  return escritas.length > 0 && escritas.every((suas) => suas.length > 0 && !suas.includes(formas[0] ?? ''));
}
