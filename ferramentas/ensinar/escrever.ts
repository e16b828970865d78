/*
 * Turns a text and its labelled words back into the marks that `lerExemplos` reads. The words must
 * come in the order of the text, since what lies between them is copied by their places.
 */
import { lerRotulo } from '../../app/lingua/marcador/rotulos.ts';

interface Lida {
  rotulo: string;
  de: number;
  ate: number;
}

const ABRE = { quantia: '<', coisa: '{', jeito: '~', valor: '|', resto: '' } as const;
const FECHA = { quantia: '>', coisa: '}', jeito: '~', valor: '|', resto: '' } as const;

/** A read message in the way that examples are marked. */
export function escreverMarcado(texto: string, palavras: readonly Lida[]): string {
  let escrito = '';
  let antes: ReturnType<typeof lerRotulo> | undefined;
  let ate = 0;
  for (const { rotulo, de, ate: fim } of palavras) {
    const esta = lerRotulo(rotulo);
    const segue = esta.ato === antes?.ato && esta.papel === antes.papel && !esta.comeca;
    // Closed before the gap is copied, so the space behind a thing stays outside its mark: `{coca}
    // {guaraná}`.
    if (!segue && antes) escrito += FECHA[antes.papel];
    escrito += texto.slice(ate, de);
    if (esta.ato !== antes?.ato) escrito += `[${esta.ato}] `;
    if (!segue) escrito += ABRE[esta.papel];
    escrito += texto.slice(de, fim);
    antes = esta;
    ate = fim;
  }
  return `${escrito}${antes ? FECHA[antes.papel] : ''}${texto.slice(ate)}`.replaceAll(/ *\n */g, ' ⏎ ');
}
