import { semAcentos } from '../lingua/frases.ts';
import { nomeLimpo } from './nome.ts';

const ENTRE = String.raw`[\s,.!?;:-]`;
const SAUDACAO = `(?:(?:oh?|ei|ey|oi|ola|e ai|eai|alo|hey)${ENTRE}+)?`;

/** What is left of a phrase without the call at its beginning: "ô Vuzevi, coloca duas cocas". */
export function semOChamado(frase: string, nome: string): string {
  const inteira = frase.normalize();
  const chamada = semAcentos(nomeLimpo(nome)).replaceAll('-', String.raw`\-`);
  const chamado = new RegExp(`^${ENTRE}*${SAUDACAO}(?:${chamada}|gemini)(?![a-z0-9])${ENTRE}*`);
  return inteira.slice(chamado.exec(letraPorLetra(inteira))?.[0].length ?? 0).trim();
}

/** Lower case without accents, and every letter still in its place. */
const letraPorLetra = (texto: string): string =>
  Array.from({ length: texto.length }, (_, i) => semAcentos(texto.charAt(i)).charAt(0) || ' ').join('');
