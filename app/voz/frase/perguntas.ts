/*
 * Answers from the catalogue what something costs or how much of it is left. The phrase is classed
 * as price or stock, then stripped of its question words until a search term remains, and what the
 * search finds is narrowed by any wish for the cheapest, dearest, largest or smallest. Price wins
 * when both are asked. A term nobody recognises is searched again by those of its words that the
 * catalogue knows.
 */
import { frases } from '../../whatsapp/frases.ts';
import { MEDIDA } from '../../whatsapp/produtos/pedidoPorNome/falas.ts';
import { outrasEscritas } from '../../whatsapp/produtos/pedidoPorNome.ts';
import { palavrasDe, palavrasDoCadastro, produtosParecidos } from '../cadastro.ts';
import { afinarAsOpcoes, preferenciasDaFrase, temPreferencia } from '../opcoes.ts';
import { comOsNomesDoCaixa } from '../sons.ts';
import type { PerguntaDeProduto, TillProduct } from '../tipos.ts';
import { depoisDe, NUMERO_DITO } from './inicio.ts';

const ANTES = frases(
  've, olha, confere, me diz, me fala, e, ai, mano, oi, ei, ainda, voces, voce, ce, a gente, nos, eu',
);
const TEM =
  /^(?:tem|temos|tenho|ainda tem|sobrou|sobraram|restam?|quant[oa]s?|falta quanto|quanto falta|qual o estoque|estoque)\b/;
/** "Que cerveja tem?", "acabou o leite?": asked of what the shop sells, or else said of anything. */
const TEM_OU_ACABOU =
  /^(?:o )?(?:que|quais|qual) (?:.+ )?(?:tem|temos)\b|^(?:ja )?acab(?:ou|aram)\b|.+ (?:ja )?acab(?:ou|aram)$/;
const PRECO = new RegExp(
  [
    'custa|custando|preco|valor',
    'quanto (?:que )?(?:ta|esta|e|sai|fica|da)',
    '(?:ta|esta|sai|saindo|fica|vendendo) (?:(?:a|por) )?quanto',
    'quanto (?:(?:eu|a gente) )?(?:(?:to|tou|estou|ta|estamos|tamo) )?cobrando',
  ]
    .map((forma) => `\\b(?:${forma})\\b`)
    .join('|'),
);
const ANTES_DE_QUAL = frases('e, ai, mano, oi, ei');
const QUAL_O_MAIS =
  /^qual\b.* (?:mais barat[oa]s?|mais em conta|mais car[oa]s?|maior|maiores|menor|menores)\b/;

export const perguntaDoEstoque = (t: string): boolean => depoisDe(ANTES, TEM, t) !== null;
const perguntaSeAcabou = (t: string): boolean => depoisDe(ANTES, TEM_OU_ACABOU, t) !== null;
export const falaDePreco = (t: string): boolean => PRECO.test(t);

const DA_PERGUNTA = frases(`
  ve, olha, confere, me diz, me fala, ainda, voces, voce, ce, a gente, nos, eu, tem, temos, tenho, sobrou, sobraram, resta, restam, quanto, quantos, quantas, falta, faltam, que, pra, para, acabar,
  no, de, do, da, estoque, qual, quais, o, a, os, as, aqui, ai, loja, unidades, unidade, mais, ja, acabou, acabaram
`);
const DO_PRECO = frases(
  'custa, custando, preco, valor, e, sai, fica, ta, esta, saindo, vendendo, que, mesmo, pera, por',
);
/** "O quilo da picanha" is the picanha. */
const O_QUILO = /\bo (?:kg|quilo|kilo) d[aeo]s? /;
/** Ten loaves have the price of the loaf; "dois litros" is a size. */
const QUANTOS = new RegExp(`^(?:${NUMERO_DITO}) (?!${MEDIDA}\\b)(?=[a-z])`);
/**
 * Words that name nothing in particular: "qual o produto mais barato" is asked of the whole shop.
 */
const QUALQUER_UM = frases('produto, produtos, item, itens, coisa, coisas');
const MOSTRADOS = 4;

/** What the catalogue says of a product's stock or price. */
export function aPerguntaDaFrase(t: string, catalogo: readonly TillProduct[]): PerguntaDeProduto | null {
  // "Qual a maior" has no price word, yet it is answered as a price question.
  const qualOMais = depoisDe(ANTES_DE_QUAL, QUAL_O_MAIS, t) !== null;
  const doPreco = falaDePreco(t) || qualOMais;
  // A sure question may be answered with an empty list; one that only matches the looser shape may
  // not.
  const certa = doPreco || perguntaDoEstoque(t);
  if (!certa && !perguntaSeAcabou(t)) return null;

  const preferencias = preferenciasDaFrase(t, catalogo);
  const pergunta = (temPreferencia(preferencias) ? preferencias.texto : t).replace(O_QUILO, ' ');
  // The count goes last because its pattern is anchored at the start: question words before it
  // must be gone already.
  const termo = DO_PRECO.tirar(
    DA_PERGUNTA.tirar(comOsNomesDoCaixa(pergunta, catalogo)).replace(PRECO, ' '),
  ).replace(QUANTOS, '');
  const { barato, caro, maior, menor } = preferencias;
  const daLojaToda = (barato || caro) && (termo === '' || QUALQUER_UM.eh(termo));
  // A price of zero would otherwise win as the cheapest of the shop.
  const { achados: todos, pela } = daLojaToda
    ? { achados: catalogo.filter(({ preco }) => preco > 0), pela: '' }
    : procurarOuOQueConhece(termo, catalogo);

  // Tested on t, since the kilo wording was already cut from the search text. If nothing found is
  // sold by weight, the full list stands.
  const dosQuilos = O_QUILO.test(t) ? todos.filter(({ vendido_por_peso }) => vendido_por_peso) : [];
  const achados = dosQuilos.length > 0 ? dosQuilos : todos;

  const tipo = doPreco ? 'preco' : 'estoque';
  if (achados.length === 0) {
    // "Which is the most..." with no match gives null, even though it counts as sure.
    return termo && certa && !qualOMais ? { tipo, termo, produtos: [], mais: 0 } : null;
  }
  const afinados =
    achados.length > 1 && temPreferencia(preferencias)
      ? afinarAsOpcoes(achados, termo, preferencias)
      : achados;
  // One wish is named, in this order, when several were heard.
  const dito = barato ? 'Mais barato' : caro ? 'Mais caro' : maior ? 'Maior' : menor ? 'Menor' : null;
  // The wish is mentioned only if it really shortened the list. With six products left, four are
  // listed and "mais" is 2.
  return {
    tipo,
    termo,
    ...(pela && { pela }),
    ...(dito && afinados.length < achados.length && { qual: dito }),
    produtos: afinados.slice(0, MOSTRADOS).map(({ nome, estoque, preco, vendido_por_peso }) => ({
      nome,
      estoque,
      preco,
      porPeso: vendido_por_peso,
    })),
    mais: Math.max(0, afinados.length - MOSTRADOS),
  };
}

const procurar = (termo: string, catalogo: readonly TillProduct[]): TillProduct[] =>
  termo === '' ? [] : produtosParecidos(termo, catalogo);

/** "Tem sanduba de presunto?" is answered with the ham, and says so. */
function procurarOuOQueConhece(
  termo: string,
  catalogo: readonly TillProduct[],
): { achados: TillProduct[]; pela: string } {
  // The term as said comes first, so another spelling counts only when it finds nothing.
  const achados =
    [termo, ...outrasEscritas(termo)]
      .map((escrito) => procurar(escrito, catalogo))
      .find(({ length }) => length > 0) ?? [];
  const palavras = palavrasDe(termo);
  const doCadastro = palavrasDoCadastro(catalogo);
  const conhecidas = palavras.filter((palavra) => palavra.length >= 4 && doCadastro.has(palavra));
  // With all words known, a second search would add nothing. A term without words stops here too,
  // as 0 equals 0.
  if (achados.length > 0 || conhecidas.length === palavras.length) return { achados, pela: '' };
  const pela = conhecidas.join(' ');
  const pelasConhecidas = procurar(pela, catalogo);
  // "pela" stays empty unless the known words found something, so no substitute is announced
  // without products.
  return { achados: pelasConhecidas, pela: pelasConhecidas.length > 0 ? pela : '' };
}
