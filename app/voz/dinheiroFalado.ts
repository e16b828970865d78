/** As it stands on a screen: "R$ 1.234,50". */
export const emReais = (valor: number): string =>
  `R$ ${valor.toLocaleString('pt-BR', { minimumFractionDigits: 2, maximumFractionDigits: 2 })}`;

/** As a sentence about something done has it: "R$ 1234,50". */
export { emReais as reaisDaVoz } from '../base/reais.ts';

function emPalavras(reais: number, centavos: number): string {
  const emCentavos = `${centavos} ${centavos === 1 ? 'centavo' : 'centavos'}`;
  if (reais === 0 && centavos > 0) return emCentavos;
  return `${reais} ${reais === 1 ? 'real' : 'reais'}${centavos > 0 ? ` e ${emCentavos}` : ''}`;
}

export function emReaisFalado(valor: number): string {
  const centavos = Math.round((Number.isFinite(valor) ? valor : 0) * 100);
  return emPalavras(Math.floor(centavos / 100), centavos % 100);
}

/** What each of several pays, so that together they pay it all. 78.9 times 100 is a little more than 7890. */
export const paraCada = (total: number, por: number): number =>
  Math.ceil(Math.round(total * 100) / por) / 100;

const EM_REAIS = /R\$\s*(\d{1,3}(?:\.\d{3})+|\d+)(?:,(\d{1,2}))?/g;

/** A reply as a voice reads it aloud: "R$ 12,90" is "12 reais e 90 centavos". */
export const paraLerEmVoz = (texto: string): string =>
  texto
    .replace(EM_REAIS, (_, inteiro: string, decimais = '') =>
      emPalavras(Number(inteiro.replaceAll('.', '')), Number(String(decimais).padEnd(2, '0'))),
    )
    .replace(/\s+/g, ' ')
    .trim();
