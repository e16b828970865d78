import type { Coisa } from '../../../lingua/leitura.ts';
import { numeroEm } from '../../../lingua/numeros.ts';
import { lerQuantia } from '../../../lingua/quantia.ts';
import { contagem } from '../../../produtos/lerPedido/mesa.ts';
import type { Procura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { unidadeDe } from '../../unidades.ts';
import { comAlgarismos } from './algarismos.ts';

/** A number told in a name, and the words around it. */
interface Conta {
  valor: number;
  antes: string[];
  depois: string[];
}

/** Behind these a number tells which one: "lâmpada de nove", "vaso número quatro". */
const DIZ_QUAL = /^(?:d[eoa]s?|numero|tamanho|aro|por|p[ra]+|para|e|com|modelo|nota|mesa)$/;

function* contasEm(palavras: readonly string[]): Iterable<Conta> {
  for (let i = 1; i < palavras.length; i++) {
    if (DIZ_QUAL.test(palavras[i - 1] ?? '')) continue;
    const numero = /^uma?$/.test(palavras[i] ?? '') ? { valor: 1, palavras: 1 } : numeroEm(palavras, i);
    if (!numero) continue;
    const depois = palavras.slice(i + numero.palavras);
    if (/^e mei[oa]\b/.test(depois.join(' '))) continue;
    yield { valor: numero.valor, antes: palavras.slice(0, i), depois };
    i += numero.palavras - 1;
  }
}

export const dizONumero = ({ nome }: Pick<BotCatalogItem, 'nome'>, valor: number): boolean =>
  nome.match(/\d+(?:[.,]\d+)?/g)?.some((um) => Number(um.replace(',', '.')) === valor) === true;

/** "Uma fita de dois metros e vinte", of what is sold by the metre. */
function cortadaNoNome(coisa: Coisa, procurar: Procura<BotCatalogItem>): Coisa | null {
  const [, termo = '', medida = ''] = /^(.+?) de ((?:\S+ ){1,3}metros?\b.*)$/.exec(coisa.termo) ?? [];
  if (!medida || coisa.quantia?.contada) return null;
  const { como, achados } = procurar(comAlgarismos(termo));
  return como === 'certo' &&
    achados.every(({ nome }) => unidadeDe({ nome, vendido_por_peso: true })?.medida === 'metros')
    ? { ...coisa, dita: termo, termo, quantia: lerQuantia(medida.split(' ')) }
    : null;
}

/**
 * "Pote de minhoca dois" and "esfiha dez de carne", read as one name each: a number that no product of that name has
 * counts. "Cadeado trinta e cinco" stays whole where one is called so.
 */
export function contasNoNome(coisa: Coisa, procurar: Procura<BotCatalogItem>): Coisa[] {
  const cortada = cortadaNoNome(coisa, procurar);
  if (cortada) return [cortada];
  const achar = (palavras: readonly string[]) => procurar(comAlgarismos(palavras.join(' ')));
  for (const { valor, antes, depois } of contasEm(coisa.termo.split(' '))) {
    const sem = achar(antes);
    const todo = procurar(comAlgarismos(coisa.termo));
    const ehNome = [...todo.achados, ...sem.achados].some((um) => dizONumero(um, valor));
    // "Bermuda quarenta", where there are a 42 and a 44, is a size that is missing.
    const outroNumero = sem.achados.length > 1 && sem.achados.every(({ nome }) => /\d/.test(nome));
    // "Duas camisas, uma três e uma quatro".
    const umaDelas = valor === 1 && achar([...antes, ...depois]).como === 'certo' && depois.length === 1;
    if (sem.como !== 'certo' || (!umaDelas && (ehNome || outroNumero))) continue;
    const dita = antes.join(' ');
    const desta = { ...coisa, dita, termo: dita, quantia: contagem(valor) };
    const [liga = ''] = depois;
    if (depois.length === 0) return coisa.quantia ? [coisa] : [desta];
    const resto = (termo: string) => ({ ...coisa, dita: termo, termo, outra: false });
    // "Massa pra tilápia três e pra carpa", of which the last count is still to come.
    if (liga === 'e') return [desta, ...contasNoNome(resto(depois.slice(1).join(' ')), procurar)];
    // "Esfiha dez de carne", of 25 of them.
    if (umaDelas || (/^d[eoa]$/.test(liga) && achar([...antes, ...depois]).como === 'certo'))
      return [
        { ...coisa, dita, termo: dita },
        { ...resto(depois.join(' ')), quantia: contagem(valor) },
      ];
  }
  return [coisa];
}
