import { ehVazia } from './escrito.ts';
import type { Sabe } from './saber.ts';
import type { Frase, Trecho } from './trechos.ts';

/** What may be answered with a mere yes or no. */
const DE_SIM_OU_NAO = [
  'status',
  'horario',
  'atende',
  'formas',
  'taxa',
  'duvida',
  'detalhe',
  'promocao',
  'pergunta',
  'minimo',
  'pessoa',
];
const PERGUNTA_O_QUE = /\b(?:qual|quais|quant[oa]s?|quando|onde|como|quem|que horas|o que)\b/;
const RESPONDE =
  /^(?:sim|nao|claro|certeza|isso|exato|positivo|certo|certinho|fechado|combinado|pedido|pode|podemos|podem|da|tem|temos|eh|esta|foi|saiu|\w+[aei]mos|fa[cz]\w*|abre|aceita|entrega|vem)$/;
const ACEITA =
  /^(?:anotad\w+|fechado|combinado|perfeito|beleza|ok|certo|claro|deixar?|pedido|feito|saindo|pront\w+|separad[oa]s?|guardad[oa]s?|reservad[oa]s?|chega|ja|show)$/;

/** Before it stands the no. */
const VERBO = /\b(?:esta|ta|eh|tem|vem|leva|abre|aceita|entrega|faz|da|pode|\w+[ae]m)\b/;

export const soPergunta = ({ ato }: Trecho): boolean => ato === 'pergunta';

/**
 * "Entregamos sim!", "Claro, qual o endereço?": an answer that says nothing by itself says what she has asked, told here
 * as a sentence of the shop. Null where an answer speaks for itself.
 */
export function oQueConfirma(frases: readonly Frase[], { perguntou, pergunta, conta }: Sabe): string | null {
  const dita = semSinais(pergunta)
    .replace(/\bposso\b/, 'pode')
    .replace(/(\w{3}a)m\b/, '$1mos');
  if (!DE_SIM_OU_NAO.some((um) => perguntou.has(um)) || PERGUNTA_O_QUE.test(dita)) return null;
  const palavras = frases.flat().flatMap((parte) => (soPergunta(parte) ? [] : parte.palavras));
  if (!soDiz(palavras, RESPONDE) || palavras.some((uma) => /\d|^(?:so|ate|apenas|somente)$/.test(uma)))
    return null;
  if (!palavras.includes('nao')) return dita;
  const deCoisa = perguntou.has('pergunta') && !/\b(?:promoca\w*|ofertas?|descontos?)\b/.test(dita);
  if (!deCoisa) return VERBO.test(dita) ? dita.replace(VERBO, 'não $&') : `não ${dita}`;
  const ha = conta.perguntados.some(({ produtos }) => produtos.some(({ esgotado }) => !esgotado));
  return ha ? `${dita} acabou` : null;
}

/** "Fechado!", "uma coxinha saindo", said to an order: then it has to be noted. */
export function oQueAceita(frases: readonly Frase[], { perguntou, pergunta, conta }: Sabe): string | null {
  if (!perguntou.has('quer') || conta.perguntados.length === 0 || frases.flat().some(soPergunta)) return null;
  const palavras = frases.flat().flatMap((parte) => parte.palavras);
  const proprias = palavras.filter((uma) => ACEITA.test(uma) || !pergunta.includes(uma));
  return soDiz(proprias, ACEITA) ? `anotei ${semSinais(pergunta)}` : null;
}

const semSinais = (palavras: readonly string[]): string =>
  palavras.filter((uma) => !/^(?:[?!]|voces)$/.test(uma)).join(' ');

const soDiz = (palavras: readonly string[], forma: RegExp): boolean =>
  palavras.some((uma) => forma.test(uma)) && palavras.every((uma) => ehVazia(uma) || forma.test(uma));
