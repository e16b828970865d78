/*
 * Recognises a message that asks for the total of the order and nothing more. Small word lists are
 * joined into one pattern, which is tested on the text after `semPontuacao`.
 */
import { semPontuacao } from './menu.ts';

const inteira = (...partes: string[]) => new RegExp(`^(?:${partes.join('')})$`);
/**
 * Entries go into the pattern unescaped, which lets ready-made groups be nested inside a list.
 */
const uma = (palavras: string) => `(?:${palavras.replaceAll(', ', '|')})`;

const QUANTO = uma('quanto, qto, qnt, qt');
const E = uma(
  'da, deu, fica, ficou, e, sai, saiu, vai dar, vai ficar, ta, esta, vai ser, foi, vai sair, ta dando, esta dando, ta ficando, esta ficando, deu ate agora, ta ate agora',
);
const TUDO = uma(
  'tudo, o total, total, isso, ai, isso tudo, tudo isso, o pedido, meu pedido, a conta, tudo ai',
);

/**
 * "e quanto deu tudo" passes as the optional "e", then `QUANTO`, `E` and `TUDO`; one word left
 * over makes the whole match fail.
 */
const PERGUNTA_O_TOTAL = inteira(
  '(?:e )?',
  uma(
    [
      `${QUANTO}(?: que)? ${E}(?: ${TUDO})?`,
      `${uma('da, deu, fica, ficou, sai, saiu')} quanto(?: ${uma('tudo, ai, isso, isso tudo')})?`,
      `${uma('qual, quanto')}(?: ${uma('e, foi, ficou, deu, fica')})? o total`,
      'total',
      'o total',
      'valor total',
      'quanto tudo',
      'quanto ficou tudo',
      'quanto deu tudo',
    ].join('|'),
  ),
);

/** "Quanto deu?" and nothing else: "quanto é a coca?" asks for a price. */
export const querOTotal = (texto: string): boolean => PERGUNTA_O_TOTAL.test(semPontuacao(texto));
