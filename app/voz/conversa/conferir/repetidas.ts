import { isDeepStrictEqual } from 'node:util';
import { simplificar } from '../../../whatsapp/frases.ts';
import { palavrasDe } from '../../cadastro.ts';
import type { Acao, VoiceAction } from '../tipos.ts';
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
  switch (acao.tipo) {
    case 'colocar':
    case 'tirar':
    case 'anotar':
      return foiContada(acao, vezes, ditas);
    case 'fechar_janela':
    case 'clicar':
    case 'preencher':
    case 'apertar':
      return true;
    default:
      return false;
  }
}

/** "Duas cocas" may come as one and one, and so may "uma coca, um pão, uma coca" or "uma coca e mais uma". */
function foiContada(
  { produto, quantidade }: Acao<'colocar' | 'tirar' | 'anotar'>,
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
