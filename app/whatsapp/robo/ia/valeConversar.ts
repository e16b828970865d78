import { frases, simplificar } from '../../../lingua/frases.ts';

const LETRAS_NO_MAXIMO = 400;
const CORTESIA = frases(
  'ok, okay, okk, blz, beleza, certo, tá, tá bom, tá certo, tudo bem, sim, não, isso, show, top, perfeito, ótimo',
  'valeu, vlw, obrigado, obrigada, obg, brigado, brigada, muito obrigado, muito obrigada, de nada, falou, flw',
  'tchau, até mais, até logo, até, amém, kk, kkk, kkkk, kkkkk, haha, hahaha, rs, rsrs',
);

/** Worth a question to an AI. Who thanks waits for no answer, and each question costs some of the shop's quota. */
export function valeConversar(texto: string): boolean {
  const simples = simplificar(texto);
  return texto.length <= LETRAS_NO_MAXIMO && /[a-z]{2}/.test(simples) && !CORTESIA.formam(simples);
}
