import { semAcentos } from './frases.ts';

const TECNOLOGIA = /\b(?:gemini|google|openai|chatgpt|modelo de linguagem|inteligencia artificial)\b/;

/** Customers and the shopkeeper talk with the shop, never with what it is made of. */
export const nomeiaATecnologia = (texto: string): boolean => TECNOLOGIA.test(semAcentos(texto));
