import type { Frases } from '../../whatsapp/frases.ts';

/** More than anybody says in one breath: somebody's talk was heard. */
export const LETRAS_DE_UMA_FRASE = 1000;

/** `forma` after any number of little words at the start: "e aí, agora abre o caixa". */
export function depoisDe(inicios: Frases, forma: RegExp, t: string): RegExpExecArray | null {
  for (const resto of inicios.restos(t)) {
    const achado = forma.exec(resto);
    if (achado) return achado;
  }
  return null;
}

/** Without the little words at the start, as long as something is left. */
export const semInicio = (inicios: Frases, t: string): string =>
  inicios.restos(t).find((resto) => resto !== '') ?? t;

export const SEM_ARTIGO = /^(?:a|o|as|os) /;

const QUANTIDADES = 'um|uma|dois|duas|tres|quatro|cinco|seis|sete|oito|nove|dez|onze|doze';
export const NUMERO_DITO = `\\d+|${QUANTIDADES}`;
const QUANTIDADE = new RegExp(`\\b(?:${NUMERO_DITO}|meia duzia|duzia)\\b`);
export const dizQuantidade = (t: string): boolean => QUANTIDADE.test(t);

const TAMANHOS =
  /\b(?:\d+|uma?|dois|duas|tres|quatro|cinco|mei[oa]) ?(?:litros?|lts?|l|ml|kg|quilos?|gramas?|g)\b|\b\d{3,}\b/g;
/** "Água de dois litros" is one bottle. */
export const dizQuantos = (t: string): boolean => dizQuantidade(t.replace(TAMANHOS, ' '));

export const soUmEspaco = (texto: string): string => texto.replace(/ +/g, ' ').trim();
