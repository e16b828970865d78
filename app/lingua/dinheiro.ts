/** Money and shares in the normal form, as patterns. They are read before anything is counted: none of it is a count. */

const NUMERO = '\\d+(?:[.,]\\d+)*';
/** "R$ 12,90", "12 reais e 50 centavos", "3 e 50". */
export const REAIS = `(?:r\\$ ?${NUMERO}|${NUMERO} (?:reais|real|contos?|pilas?|pratas?|mangos?)(?: e \\d{1,2}(?: centavos)?)?|\\d{1,2} centavos|${NUMERO}(?= (?:o (?:metro|quilo|kg|saco|pacote|litro|milheiro|par)|a (?:unidade|duzia|caixa|lata|garrafa|peca)|cada)\\b)|(?<!\\bde )\\d{1,3} e [1-9]\\d(?= (?:d[eoa]|[oan]s?|no|na|cada)\\b| ?[,.?!]| ?$))`;
export const POR_CENTO = `(${NUMERO}) por (?:cento|100)\\b`;
