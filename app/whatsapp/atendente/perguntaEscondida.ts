import type { Ato } from '../../lingua/leitura.ts';
import { oQueEstaEscrito } from './oEscrito.ts';
import type { Vez } from './tipos.ts';

/** What the shop has surely answered in writing was a question, whatever it was read as. */

const CERTEZA = 0.95;
const PALAVRAS = 4;

const CONVERSAS: readonly string[] = ['conversa', 'fala'];
/** "Que horas sai pão de tarde" complains of nothing, and whoever complains is owed more than a text. */
const INTERROGA = /^(?:que|q) (?:horas?|dias?)\b|\b(?:ate quando|ate que|qual|onde|quant[oa]s?)\b/;

/** "O doutor Ademir tá aí que dia?" wants nobody at once. */
const DIZ_QUANDO = /\b(?:(?:que|q|quais|qual) (?:horas?|horario|dias?)|quando)\b/;

/** "Montei o aquário ontem, já posso pôr os peixes?" asks about no order. */
const DO_PEDIDO = /\b(?:pedid|encomend|entreg|cheg|sai|demor|cade|motoboy|pront)/;
const CERTEZA_DO_PEDIDO = 0.9;
/** "O mel ficou todo açucarado, estragou?" */
const TALVEZ_RECLAME = 0.6;

/** "Achei um pacote aqui no armário" asks nothing, whatever the shop has written of packages. */
const PERGUNTA =
  /\b(?:que horas?|que dias?|q dia|quando|como|sera|posso|pode|podem|podia|da pra|consigo|tem que|precisa|vcs|voces)\b/;

export const comAsPerguntas = (vez: Vez, atos: readonly Ato[]): readonly Ato[] =>
  atos.map((ato) => {
    const { normal, dito } = ato;
    const interroga = INTERROGA.test(normal);
    const podeSer = CONVERSAS.includes(ato.ato)
      ? interroga || PERGUNTA.test(normal)
      : (ato.ato === 'reclama' && (interroga || (ato.certeza < TALVEZ_RECLAME && dito.includes('?')))) ||
        (ato.ato === 'pessoa' && DIZ_QUANDO.test(normal)) ||
        (ato.ato === 'status' && ato.certeza < CERTEZA_DO_PEDIDO && !DO_PEDIDO.test(normal));
    const pergunta =
      podeSer && normal.split(' ').length >= PALAVRAS && oQueEstaEscrito(vez, dito).chance >= CERTEZA;
    return pergunta ? { ...ato, ato: 'duvida', coisas: [], certeza: 1 } : ato;
  });

/**
 * "Levei o errado e nem abri, posso trocar? até quando", "o mel açucarou, estragou?": whoever complains and asks is told
 * both.
 */
export function oQuePerguntaAlem(vez: Vez, atos: readonly Ato[]): string {
  if (!atos.some(({ ato, dito }) => ato === 'duvida' || dito.includes('?'))) return '';
  const { chance, texto } = oQueEstaEscrito(vez, atos.map(({ dito }) => dito).join(', '));
  return chance >= CERTEZA ? texto : '';
}
