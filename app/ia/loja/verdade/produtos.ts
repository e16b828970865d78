import { conjunto } from '../../../whatsapp/frases.ts';
import type { BotCatalogItem } from '../../../whatsapp/produtos/tipos.ts';
import { lerFrases } from './leitura.ts';

/** Products that a piece of a sentence may mean by one mention: "a lata" is any of them. */
export interface Mencao {
  produtos: readonly BotCatalogItem[];
  /** Place of its first word. */
  lugar: number;
  /** By its shelf: all of them at once. */
  prateleira: boolean;
}

const NAO_NOMEIAM = conjunto('com sem para por de do da dos das e kg un m3 r ou em no na a o as os');

const raiz = (palavra: string): string =>
  palavra
    .replace(/(?:oes|aes)$/, 'ao')
    .replace(/eis$/, 'el')
    .replace(/(?<=.{2})s$/, '');

const nomeia = (palavra: string): boolean =>
  !NAO_NOMEIAM.has(palavra) && !/^[\d,.]+$/.test(palavra) && palavra.length > 1;

const raizes = (texto: string): Set<string> =>
  new Set(lerFrases(texto).flatMap(({ palavras }) => palavras.filter(nomeia).map(raiz)));

const lidos = new WeakMap<readonly BotCatalogItem[], ReturnType<typeof lerNomes>>();
const lerNomes = (catalogo: readonly BotCatalogItem[]) =>
  catalogo.map((produto) => ({
    produto,
    nome: raizes(`${produto.nome}, ${produto.apelidos}`),
    prateleira: raizes(produto.categoria),
  }));

function nomesDe(catalogo: readonly BotCatalogItem[]) {
  const nomes = lidos.get(catalogo) ?? lerNomes(catalogo);
  lidos.set(catalogo, nomes);
  return nomes;
}

const SEPARA = conjunto('e ou mas');

/** The products named in some words, each mention once: "coxinha, pastel e pão de queijo" are three. */
export function mencoes(catalogo: readonly BotCatalogItem[], palavras: readonly string[]): Mencao[] {
  const cortes = palavras.flatMap((palavra, lugar) =>
    palavra === ',' || SEPARA.has(palavra) ? [lugar] : [],
  );
  return [-1, ...cortes].flatMap((corte, qual) => {
    const inicio = corte + 1;
    return noPedaco(nomesDe(catalogo), palavras.slice(inicio, cortes[qual])).map((uma) => ({
      ...uma,
      lugar: inicio + uma.lugar,
    }));
  });
}

/** What fits most of the words comes first and takes them. */
function noPedaco(nomes: ReturnType<typeof lerNomes>, palavras: readonly string[]): Mencao[] {
  const livres = palavras.map((palavra) => (nomeia(palavra) ? raiz(palavra) : ''));
  const achadas: Mencao[] = [];
  for (const qual of ['nome', 'prateleira'] as const) {
    for (;;) {
      const notas = nomes.map(
        (um) => new Set(livres.filter((palavra) => palavra && um[qual].has(palavra))).size,
      );
      const melhor = Math.max(0, ...notas);
      if (melhor === 0) break;
      const donos = nomes.filter((_, i) => notas[i] === melhor);
      const lugar = livres.findIndex((palavra) => palavra && donos.some((um) => um[qual].has(palavra)));
      const parecidos = donos.filter((um) => um[qual].has(livres[lugar] ?? ''));
      // "Brigadeiro" is the one, not the box of a hundred.
      const inteiros = parecidos.filter((um) => um[qual].size === melhor);
      const mesmos = inteiros.length > 0 ? inteiros : parecidos;
      achadas.push({
        produtos: mesmos.map(({ produto }) => produto),
        lugar,
        prateleira: qual === 'prateleira',
      });
      for (let i = 0; i < livres.length; i++)
        if (mesmos.some((um) => um[qual].has(livres[i] ?? ''))) livres[i] = '';
    }
  }
  return achadas.sort((a, b) => a.lugar - b.lugar);
}

export const conhecida = (catalogo: readonly BotCatalogItem[], palavra: string): boolean =>
  nomesDe(catalogo).some(({ nome, prateleira }) => nome.has(raiz(palavra)) || prateleira.has(raiz(palavra)));
