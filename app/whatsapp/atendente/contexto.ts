import { codigoNaFrase } from './comanda.ts';
import { opcaoPelaPalavra, semPontuacao } from './menu.ts';
import type { MenuOption } from './tipos.ts';

const inteira = (...partes: string[]) => new RegExp(`^(?:${partes.join('')})$`);
const uma = (palavras: string) => `(?:${palavras.replaceAll(', ', '|')})`;

const QUANTO = uma('quanto, qto, qnt, qt');
const E = uma('da, deu, fica, ficou, e, sai, saiu, vai dar, vai ficar, ta, esta, vai ser, foi, vai sair');
const TUDO = uma(
  'tudo, o total, total, isso, ai, isso tudo, tudo isso, o pedido, meu pedido, a conta, tudo ai',
);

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

const QUANTOS = uma('um, uma, dois, duas, tres, quatro, cinco, seis, \\d\\d?');
const DESSES = uma('desse, dessa, desses, dessas, disso, dele, dela, deles, delas');

/** Phrases that say nothing about which product unless somebody has read the conversation. */
const SO_COM_CONTEXTO: readonly RegExp[] = [
  /^(?:tira|tirar|tire|retira|retire|remove|remova|exclui|exclua|cancela|cancele)\b/,
  inteira(
    '(?:e )?',
    uma(
      'quero, queria, manda, me ve, coloca, coloque, poe, bota, adiciona, adicione, adicina, acrescenta, mais',
    ),
    `(?: mais)? ${QUANTOS}(?: ${uma(`${DESSES}, ai, mais, unidade, unidades`)})?`,
  ),
  inteira(`${QUANTOS} ${DESSES}`),
  /\b(?:adiciona|adicione|adicina|adicionar|coloca|coloque|poe|bota|acrescenta|inclui|inclua|anota|anote)\b.*\b(?:carrinho|pedido|isso|ess[ea]s?|ele|ela)\b/,
  /^(?:na verdade|so|somente|apenas|muda|mude|troca|troque) /,
  inteira(
    uma('quero, pode ser, manda, me ve'),
    ' ',
    uma('esse, essa, esses, essas, isso, ele, ela, o primeiro, o segundo, a primeira, a segunda'),
  ),
  /^(?:quanto deu|quanto ficou|qual o total|o que eu pedi|meu carrinho|ver (?:o )?carrinho|mostra o carrinho)\b/,
  /^(?:e )?(?:adiciona|adicione|adicina|coloca|coloque|poe|bota|acrescenta|inclui|inclua|manda|me ve|quero) mais\b/,
  /^(?:e )?mais (?:uma?|dois|duas|tres|\d\d?)\b/,
];

export function soComContexto(texto: string): boolean {
  const simples = semPontuacao(texto);
  return simples.length <= 120 && SO_COM_CONTEXTO.some((frase) => frase.test(simples));
}

/** A free phrase. The words of an option and the code of a tab are exact, and the AI could only delay them. */
export function vaiParaAIA(texto: string, opcoes: readonly MenuOption[]): boolean {
  const simples = semPontuacao(texto);
  return (
    simples.length <= 160 &&
    /[a-z]/.test(simples) &&
    !opcaoPelaPalavra(texto, opcoes) &&
    codigoNaFrase(texto) === null
  );
}
