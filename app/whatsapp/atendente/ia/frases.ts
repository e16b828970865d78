import { conjunto, frases, simplificar } from '../../frases.ts';
import { POR_EXTENSO } from '../../produtos/perguntaDeProduto.ts';

/** What the customer's own words settle, whatever the AI made of them. All texts given here are simplified ones. */

const NUMERO = [...POR_EXTENSO.keys()].join('|');

/** "Me vê 2 skol": an order, also when it sounds like a question. */
const JEITO_DE_PEDIR =
  /^(?:(?:e|ai|entao|tambem|so) )?(?:me (?:ve ai|ve|manda|traz|da|de|arruma)|manda|quero|qro|queria|vou querer|traz|separa|coloca|poe|bota|anota|mais (?:um|uma|dois|duas|tres|\d\d?)|\d\d?|um|uma|dois|duas|tres|quatro|cinco|seis)(?= |$)/;
const SO_QUER_SABER = frases('saber, se tem, será que tem, tem como');

export const pede = (texto: string): boolean => JEITO_DE_PEDIR.test(texto) && !SO_QUER_SABER.estaEm(texto);

/** "Melhor 6", "não, pera, faz 8". "Faz 2 coca" orders. */
const TROCA_A_QUANTIDADE = new RegExp(
  `^(?:(?:na verdade|agora|entao|ah|nao|perai|pera|espera|opa) )*(?:(?:eu )?quero )?(?:so|somente|apenas|melhor|deixa|(?:muda|troca|altera|corrige) (?:pra|para)|faz(?= (?:\\d\\d?|${NUMERO})$)) `,
);
export const trocaAQuantidade = (texto: string): boolean => TROCA_A_QUANTIDADE.test(texto);

const DEMONSTRATIVO = /\b(?:d?(?:ess|aquel)[ae]|del[ae]|mesm[ao])s?\b/;
const SO_APONTA = /^(?:(?:d?(?:ess|aquel)[ae]|del[ae]|mesm[ao])s?|ess[ae] ai)$/;

/** "Essa", "mais duas daquelas". */
export const aponta = (texto: string): boolean => DEMONSTRATIVO.test(texto);
export const soAponta = (termo: string): boolean => SO_APONTA.test(termo);

const SIM = frases(
  'sim, pode, pode ser, bora, fechado, beleza, quero, manda, coloca, pode colocar, isso, isso aí',
);
const FALOU = ['falou', 'disse', 'sugeriu', 'recomendou'];
const ISSO_QUE_VOCE_DISSE = frases(
  'isso aí, tudo isso, manda tudo, coloca tudo, pode ser, pode colocar, pode mandar isso, esses aí, essas aí',
  'sua sugestão, esse combo, desse jeito, assim mesmo',
  ...FALOU.flatMap((disse) => [`o que você ${disse}`, `o que vc ${disse}`]),
);

export const aceita = (texto: string): boolean => SIM.eh(texto) || ISSO_QUE_VOCE_DISSE.estaEm(texto);

/** "Gelos" is "gelo". */
export const raiz = (palavra: string): string => (palavra.length > 3 ? palavra.replace(/s$/, '') : palavra);

export const raizesDe = (texto: string): string[] => simplificar(texto).split(' ').filter(Boolean).map(raiz);

/** The roots that name something: "de" and "2l" do not. */
export const nomeiam = (texto: string): string[] => raizesDe(texto).filter((palavra) => palavra.length >= 3);

const UNIDADES = conjunto('l lt lts litro litros ml g gr kg kilo kilos quilo quilos');

const lerNumero = (palavra: string): number | null =>
  POR_EXTENSO.get(palavra) ?? (/^\d\d?$/.test(palavra) ? Number(palavra) : null);

/** "2 litros" is a product, and no number of anything. */
export function numeroDito(texto: string): number | null {
  const palavras = texto.split(' ');
  for (const [lugar, palavra] of palavras.entries()) {
    if (UNIDADES.has(palavras[lugar + 1] ?? '')) continue;
    const numero = lerNumero(palavra);
    if (numero !== null) return numero;
  }
  return null;
}

/** The number that stands before a word of the text, with at most one word between. */
export function quantidadeAntes(palavra: string, texto: string): number | null {
  const palavras = texto.split(' ');
  const lugar = palavras.findIndex((outra) => raiz(outra) === raiz(palavra));
  for (const antes of [lugar - 1, lugar - 2]) {
    const numero = lerNumero(palavras[antes] ?? '');
    if (numero !== null) return numero;
  }
  return null;
}

/** Words that follow each other in the text name one thing: "cerveja skol". */
export function agruparVizinhas(palavras: readonly string[], texto: string): string[] {
  const soltas = new Set(palavras);
  const grupos: string[][] = [[]];
  for (const palavra of texto.split(' ')) {
    if (soltas.has(palavra)) grupos.at(-1)?.push(palavra);
    else grupos.push([]);
  }
  return [...new Set(grupos.filter(({ length }) => length > 0).map((grupo) => grupo.join(' ')))];
}

const NAO_E_PRODUTO_NA_FRASE = conjunto(`
  tira tirar tire retira retire remove remova exclui exclua cancela cancele na no verdade quero queria so somente apenas
  a o as os de do da dos das e mais por favor isso esse essa esses essas desse dessa ai agora entao eu muda mude troca
  troque pra para unidade unidades um uma dois duas tres quatro cinco seis sete oito nove dez pode me meu minha carrinho
  pedido ele ela coloca deixa melhor altera corrige pera espera faz opa nao ah mano cara
`);

/** What is left of "tira uma skol do carrinho" is the name of the line. */
export function termoDaFrase(texto: string): string {
  const palavras = texto.split(' ');
  return palavras
    .filter((palavra, lugar) =>
      /^\d\d?$/.test(palavra)
        ? UNIDADES.has(palavras[lugar + 1] ?? '')
        : !NAO_E_PRODUTO_NA_FRASE.has(palavra) && !soAponta(palavra),
    )
    .join(' ');
}
