/*
 * Searches with only the useful words of a sentence and marks on each match how it was found: by
 * name, by nickname, by category or as a guess. The index is built once per list, and the returned
 * function reuses it for every sentence.
 */
import { palavras, palavrasParaProcurar } from '../perguntaDeProduto/palavras.ts';
import type { CatalogMatch, Procuravel } from '../tipos.ts';
import { lerNome } from './nome.ts';
import { abrirProcura } from './procura.ts';

/** The same search for whoever has a name with the words of a question around it: "quanto tá o gelo". */
export function procurarNaFrase<T extends Procuravel>(
  lista: readonly T[],
): (frase: string) => CatalogMatch<T>[] {
  const procurar = abrirProcura(lista);
  return (frase) => {
    const procuradas = new Set(palavrasParaProcurar(frase));
    if (procuradas.size === 0) return [];
    // "De", "do", "com" and "sem" stay in place because the search reads a word by what stands
    // before it.
    const termo = palavras(frase)
      .filter((palavra) => procuradas.has(palavra) || /^(?:d[eo]|com|sem)$/.test(palavra))
      .join(' ');
    const { como, achados } = procurar(termo);
    const ditas = new Set(lerNome(termo).flatMap(({ tipo, palavra }) => (tipo === 'nome' ? palavra : [])));
    const diz = (texto = '') => lerNome(texto).some(({ palavra }) => ditas.has(palavra));
    // The sort is stable, so the best matches stay first within each group.
    const vendidosNoFim = achados.toSorted(
      (a, b) => Number(a.esgotado ?? false) - Number(b.esgotado ?? false),
    );
    return vendidosNoFim.map((um) => ({
      ...um,
      pelo_apelido: !diz(um.nome) && diz(um.apelidos),
      pela_categoria: !diz(um.nome) && !diz(um.apelidos),
      por_aproximacao: como === 'palpite',
    }));
  };
}
