import { simplificar } from '../../../lingua/frases.ts';
import type { AiConversationInput } from '../../../whatsapp/robo/ia/tipos.ts';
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
  const ditos = dados.anteriores.flatMap(({ minha, texto }) => (minha ? texto : []));
  const escritos = simplificar([...dados.textosDaLoja, dados.respostaDoRobo, ...ditos].join(' '));
  return RARAS.some((forma) => forma.test(dita) && !forma.test(escritos));
}
