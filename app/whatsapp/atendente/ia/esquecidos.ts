import { conjunto, simplificar } from '../../frases.ts';
import { abrirBusca, POR_EXTENSO } from '../../produtos/perguntaDeProduto.ts';
import type { BotCatalogItem } from '../../produtos/tipos.ts';
import { raiz, raizesDe } from './frases.ts';

const TAMANHOS = conjunto('lata litro litros long neck grande pequeno com sem para chop');

const vocabularios = new WeakMap<readonly BotCatalogItem[], ReadonlySet<string>>();

/** The words by which the shop's products are called. */
function vocabularioDe(catalogo: readonly BotCatalogItem[]): ReadonlySet<string> {
  const ja = vocabularios.get(catalogo);
  if (ja) return ja;
  const palavras = catalogo.flatMap(({ nome }) => simplificar(nome).split(' '));
  const nomeiam = palavras.filter(
    (palavra) =>
      palavra.length >= 3 && !/\d/.test(palavra) && !POR_EXTENSO.has(palavra) && !TAMANHOS.has(palavra),
  );
  const novo = new Set(nomeiam);
  vocabularios.set(catalogo, novo);
  return novo;
}

/** The words of a message that name products which the AI has not read in it. */
export function produtosEsquecidos(
  texto: string,
  termos: readonly string[],
  catalogo: readonly BotCatalogItem[],
): string[] {
  const procurar = abrirBusca(catalogo);
  const lidos = termos.flatMap((termo) => {
    const produto = procurar(termo).find(({ por_aproximacao }) => !por_aproximacao);
    // A charcoal "para churrasco" is not a second product.
    return [...raizesDe(termo), ...raizesDe(produto?.nome ?? '')];
  });
  const cobertas = new Set(lidos);
  const vocabulario = vocabularioDe(catalogo);
  return texto.split(' ').filter((palavra) => vocabulario.has(palavra) && !cobertas.has(raiz(palavra)));
}
