import { numeroDe, registroDe, textoDe } from '../base/valores.ts';

/** With this model silence and noise score above it, and speech below it, also in a noisy shop. */
export const LIMITE_SEM_FALA = 0.5;

const REPETIDAS_NO_MAXIMO = 5;

/**
 * What was heard, when it may be acted on; null when nobody spoke or the model made it up: it then reads its hint
 * back, or says one word over and over. `dica` is the hint that it was given.
 */
export function textoOuvido(ouvido: unknown, { dica = '' } = {}): string | null {
  const resultado = registroDe(ouvido);
  const semFala = numeroDe(resultado.semFala);
  if (!(semFala < LIMITE_SEM_FALA)) return null;
  const texto = textoDe(resultado.texto).replace(/\s+/g, ' ').trim();
  const ditas = palavras(texto);
  if (!ditas.some((palavra) => /[a-z]/.test(palavra))) return null;
  if (ditas.length >= 3 && emFila(palavras(dica)).includes(emFila(ditas))) return null;
  return repete(ditas) ? null : texto;
}

const emFila = (lista: string[]) => ` ${lista.join(' ')} `;

function repete(ditas: string[]): boolean {
  let seguidas = 0;
  return ditas.some((palavra, i) => {
    seguidas = palavra === ditas[i - 1] ? seguidas + 1 : 1;
    return seguidas > REPETIDAS_NO_MAXIMO;
  });
}

const palavras = (texto: string): string[] =>
  texto
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .split(/[^a-z0-9]+/)
    .filter(Boolean);
