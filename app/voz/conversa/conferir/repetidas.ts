import { isDeepStrictEqual } from 'node:util';
import { simplificar } from '../../../lingua/frases.ts';
import { palavrasDe } from '../../cadastro.ts';
import { linhaDa } from '../../maos/acoes.ts';
import type { Acao, VoiceAction } from '../../maos/tipos.ts';
import { comAlgarismos, numerosDitos } from './numeros.ts';

/**
 * The AI stutters: one withdrawal, written twice, takes the money twice. What was said decides whether the same was
 * meant again.
 */
export const semRepetir = (acoes: readonly VoiceAction[], ditas: readonly string[]): VoiceAction[] =>
  acoes.filter((acao) => {
    const iguais = acoes.filter((outra) => isDeepStrictEqual(outra, acao));
    return iguais[0] === acao || podeRepetir(acao, iguais.length, ditas);
  });

function podeRepetir(acao: VoiceAction, vezes: number, ditas: readonly string[]): boolean {
  const { repete } = linhaDa(acao);
  return repete === 'sempre' || (repete === 'contada' && foiContada(acao as Contada, vezes, ditas));
}

type Contada = Acao<'colocar' | 'tirar' | 'anotar'>;

/** "Duas cocas" may come as one and one, and so may "uma coca, um pão, uma coca" or "uma coca e mais uma". */
function foiContada(
  { produto, quantidade }: Contada,
  vezes: number,
  [agora = '', ...antes]: readonly string[],
): boolean {
  const falaDele = vezesQueFoiDito(produto.nome, agora);
  // "Pode colocar" is about what was said before.
  const ditas = falaDele > 0 ? [agora] : [agora, ...antes];
  const quantas = quantidade ?? 1;
  const palavras = comAlgarismos(ditas.join(' ')).split(' ');
  return (
    falaDele >= vezes ||
    numerosDitos(ditas).has(quantas * vezes) ||
    palavras.filter((palavra) => palavra === String(quantas)).length >= vezes
  );
}

/** By any word of its name. */
function vezesQueFoiDito(nome: string, dita: string): number {
  const palavras = (texto: string) =>
    palavrasDe(simplificar(texto)).map((palavra) => palavra.replace(/s$/, ''));
  const vezesDe = (uma: string) => palavras(dita).filter((falada) => falada === uma).length;
  return Math.max(
    0,
    ...palavras(nome)
      .filter((palavra) => palavra.length >= 3)
      .map(vezesDe),
  );
}
