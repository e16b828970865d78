import { isDeepStrictEqual } from 'node:util';
import { simplificar } from '../../../whatsapp/frases.ts';
import { palavrasDe } from '../../cadastro.ts';
import type { Acao, VoiceAction } from '../tipos.ts';
import { numerosDitos } from './numeros.ts';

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
  ditas: readonly string[],
): boolean {
  const semPlural = (texto: string) =>
    palavrasDe(simplificar(texto)).map((palavra) => palavra.replace(/s$/, ''));
  const palavras = semPlural(ditas.join(' '));
  return (
    numerosDitos(ditas).has((quantidade ?? 1) * vezes) ||
    palavras.some((palavra) => /^(?:mai|outr[ao])$/.test(palavra)) ||
    semPlural(produto.nome).some((nome) => palavras.filter((palavra) => palavra === nome).length >= vezes)
  );
}
