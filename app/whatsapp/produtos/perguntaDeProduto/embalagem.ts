import { conjunto } from '../../frases.ts';
import type { CatalogMatch, Procuravel } from '../tipos.ts';
import { PACOTE, palavras } from './palavras.ts';

type Achado = CatalogMatch<Procuravel>;

interface Passos<A extends Achado> {
  /** The whole search again. */
  procurar(palavras: readonly string[]): A[];
  porNomeOuApelido(palavras: readonly string[]): A[];
}

const PALITO = conjunto('palito palitos palitinho palitinhos palitin palitins');
const PRATELEIRA = conjunto(
  'cerveja cervejas cerva cervas breja brejas refri refris refrigerante refrigerantes',
);
const LATA = conjunto('lata latas latinha latinhas');
const GARRAFA = conjunto('garrafa garrafas garrafinha');
const AVULSO = new Set([
  ...LATA,
  ...conjunto('unidade unidades unid und un avulsa avulso avulsas avulsos maco macos carteira carteiras'),
]);

/** What the words of a product's name tell of how it is packed. */
const DE_LATA = conjunto('lata latinha');
const DE_GARRAFA = conjunto('long neck longneck garrafa vidro ln');
const ehDeLata = (palavra: string): boolean => DE_LATA.has(palavra);
const ehDeGarrafa = (palavra: string): boolean => DE_GARRAFA.has(palavra);
const emMililitros = (palavra: string): boolean => /^\d+ml$/.test(palavra);
const ehDeCaixa = (palavra: string): boolean => /^(?:cx|caixa|fardo|pack|pct|pacote|engradado)/.test(palavra);
const ehDeBebidaAvulsa = (palavra: string): boolean =>
  palavra !== 'vidro' && (ehDeLata(palavra) || ehDeGarrafa(palavra) || emMililitros(palavra));

/** Without a word of three letters there is no name left to search. */
const temNome = (pedidas: readonly string[]): boolean => pedidas.some((palavra) => /[a-z]{3}/.test(palavra));

/**
 * The last try: packages and shelves that no product's name mentions ("pacote de carvão", "cerveja amstel"). They
 * still choose among what the other words find. "Caixa" and "fardo" are never left out: a shop without the box
 * must not sell one can in its place.
 */
export function pelaEmbalagem<A extends Achado>(pedidas: readonly string[], passos: Passos<A>): A[] {
  const palitos = peloPalito(pedidas, passos);
  if (palitos.length > 0) return palitos;

  const resto = pedidas.filter((palavra) => !PACOTE.has(palavra) && !PRATELEIRA.has(palavra));
  if (resto.length < pedidas.length && temNome(resto)) {
    const achados = passos.procurar(resto);
    if (achados.length > 0)
      return pedidas.some((palavra) => PACOTE.has(palavra)) ? emPacote(achados) : achados;
  }
  return peloNomeSozinho(pedidas, passos);
}

/** Customers call the thin can of 269 ml a "palito". */
function peloPalito<A extends Achado>(pedidas: readonly string[], { procurar }: Passos<A>): A[] {
  const outras = pedidas.filter((palavra) => !PALITO.has(palavra));
  if (outras.length === pedidas.length || !temNome(outras) || outras.some(emMililitros)) return [];
  const avulsos = procurar([...outras, '269ml']).filter((achado) => !noNome(achado, ehDeCaixa));
  return seHouver(avulsos, (achado) => noNome(achado, ehDeLata));
}

/** A loose can is only a guess for somebody who wants a package. */
function emPacote<A extends Achado>(achados: readonly A[]): A[] {
  const pacotes = achados.filter((achado) => noNome(achado, ehDeCaixa));
  if (pacotes.length > 0) return pacotes;
  return achados.map((achado) =>
    noNome(achado, ehDeBebidaAvulsa) ? { ...achado, por_aproximacao: true } : achado,
  );
}

function peloNomeSozinho<A extends Achado>(pedidas: readonly string[], { porNomeOuApelido }: Passos<A>): A[] {
  const nome = pedidas.filter((palavra) => !AVULSO.has(palavra) && !GARRAFA.has(palavra));
  if (nome.length === pedidas.length || !temNome(nome)) return [];
  const pede = (embalagem: ReadonlySet<string>) => pedidas.some((palavra) => embalagem.has(palavra));

  const achados = porNomeOuApelido(nome);
  const certos = pede(AVULSO) ? seHouver(achados, (achado) => !noNome(achado, ehDeCaixa)) : achados;
  if (pede(LATA)) return seHouver(certos, (achado) => !noNome(achado, ehDeGarrafa));
  return pede(GARRAFA) ? seHouver(certos, (achado) => noNome(achado, ehDeGarrafa)) : certos;
}

const noNome = ({ nome }: Achado, serve: (palavra: string) => boolean): boolean => palavras(nome).some(serve);

/** Those that pass; all of them when none does. */
function seHouver<A>(achados: readonly A[], passa: (achado: A) => boolean): A[] {
  const passaram = achados.filter(passa);
  return passaram.length > 0 ? passaram : [...achados];
}
