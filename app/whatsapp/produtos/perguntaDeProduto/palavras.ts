import { POR_EXTENSO as NUMEROS } from '../../../lingua/numeros.ts';
import { conjunto, simplificar } from '../../frases.ts';

const UNIDADES = new Map([
  ...['l', 'lt', 'lts', 'litro', 'litros'].map((escrita) => [escrita, 'l'] as const),
  ...['ml', 'mililitro', 'mililitros'].map((escrita) => [escrita, 'ml'] as const),
  ...['g', 'gr', 'grama', 'gramas'].map((escrita) => [escrita, 'g'] as const),
  ...['kg', 'kilo', 'kilos', 'quilo', 'quilos'].map((escrita) => [escrita, 'kg'] as const),
  ...['mg', 'miligrama', 'miligramas'].map((escrita) => [escrita, 'mg'] as const),
  ...['metro', 'metros', 'mts'].map((escrita) => [escrita, 'm'] as const),
  ...['w', 'watt', 'watts'].map((escrita) => [escrita, 'w'] as const),
  ...['amp', 'ampere', 'amperes'].map((escrita) => [escrita, 'a'] as const),
  ...['volt', 'volts'].map((escrita) => [escrita, 'v'] as const),
  ...['gb', 'giga', 'gigas', 'gigabyte', 'gigabytes'].map((escrita) => [escrita, 'gb'] as const),
  ...['mm', 'milimetro', 'milimetros'].map((escrita) => [escrita, 'mm'] as const),
  ...['cm', 'centimetro', 'centimetros'].map((escrita) => [escrita, 'cm'] as const),
  ...['pol', 'polegada', 'polegadas'].map((escrita) => [escrita, 'pol'] as const),
]);

/** Those that count things, and no "zero" or "cem". */
export const POR_EXTENSO: ReadonlyMap<string, number> = new Map(
  [...NUMEROS].filter(([, valor]) => valor > 0 && valor <= 20),
);

/** The words that a search compares. "2 litros", "2LT" and "dois litros" are one size; "y" and "i" one letter. */
export function palavras(texto: string | null | undefined): string[] {
  const saida: string[] = [];
  /** A number that may still get its unit from the next word. */
  let numero = '';
  for (const escrita of simplificar(texto).replaceAll('y', 'i').split(' ')) {
    const unidade = numero && UNIDADES.get(escrita);
    if (unidade) {
      saida[saida.length - 1] = numero + unidade;
      numero = '';
    } else if (escrita > ':') {
      // Begins with a letter, as most do.
      // "Quatro queijos" is written "4 queijos" as well.
      const valor = POR_EXTENSO.get(escrita) ?? 0;
      saida.push(valor > 1 ? String(valor) : escrita);
      numero = valor > 0 ? String(valor) : '';
    } else if (escrita) {
      const letras = escrita.replace(/^\d+/, '');
      saida.push(escrita.slice(0, escrita.length - letras.length) + (UNIDADES.get(letras) ?? letras));
      numero = letras ? '' : escrita;
    }
  }
  return saida;
}

/** How people ask, not what they ask for: the little words, the price, the kinds there are, how cold it should be. */
const PALAVRAS_SOLTAS = conjunto(`
  o a os as um uma uns umas de do da dos das ai aqui hoje agora ainda ja tb tbm tambem e ne pra para pro por favor
  pfv pf mim me pode ver sim nao hj que qual voces vcs vc voce gelada gelado geladas gelados gelo geladinha geladinho
  trincando vender venda la dai ta esta tem tens moco moca quanto custa preco valor fica sai vale cobra cobram saindo
  saem saiu saia saindoo custando cobrando valendo ficando custam custo sao eram era seria serao estao tava tavam
  quanta quantas quantos quantia quais tipo tipos marca marcas opcao opcoes sabor sabores modelo modelos no na nos nas
  num numa em solto solta soltos soltas bem
`);

/** Packages that ice and charcoal come in; they name nothing. */
export const PACOTE = conjunto('pacote pacotes pct saco sacos saquinho saquinhos');

/**
 * What a search looks for. "Amstel gelo" wants a cold one; "gelo grande", "quanto ta o gelo" and "saco de gelo" want
 * the ice.
 */
export function palavrasDoTermo(termo: string | null | undefined): string[] {
  const todas = palavras(termo);
  const naoNomeia = (palavra: string) =>
    PALAVRAS_SOLTAS.has(palavra) || PACOTE.has(palavra) || /\d/.test(palavra);
  const ehGelo = todas[0] === 'gelo' || todas.every(naoNomeia);
  return todas.filter((palavra) => !PALAVRAS_SOLTAS.has(palavra) || (ehGelo && palavra === 'gelo'));
}

/** No product answers to more words than this: who sends a page of them names none. */
const PALAVRAS_NO_MAXIMO = 20;

/** The same, each word once. */
export function palavrasParaProcurar(termo: string): readonly string[] {
  const palavras = [...new Set(palavrasDoTermo(termo))];
  return palavras.length > PALAVRAS_NO_MAXIMO ? [] : palavras;
}
