/**
 * Reads what suppliers post as text: the product first, its price at the end of the line. All else is a brake. A
 * missed price costs a look at the group; a wrong one makes the shop buy from the wrong supplier.
 */

export interface PriceLine {
  produto: string;
  /** As written in the product, such as "2LT"; empty when it names none. */
  embalagem: string;
  /** In reais. */
  preco: number;
  /** "media" is worth a look at `linha`. */
  confianca: 'alta' | 'media';
  /** The whole line as it came. */
  linha: string;
}

const TETO_DO_PRECO = 100_000;
const PALAVRAS_MAXIMAS_DO_PRODUTO = 9;
const PALAVRAS_TOLERADAS_DEPOIS_DO_PRECO = 3;

const UNIDADES_DE_EMBALAGEM =
  '(?:unidades|unidade|litros|litro|latas|lata|kgs|kg|lts|lt|ml|gr|g|und|unid|un|cx|fd|pct|pc|dz|sc|l)(?!\\w)';

const COMECOS_QUE_NAO_SAO_PRODUTO =
  /^(?:bom\s*dia|boa\s*(?:tarde|noite)|segue|tabela|lista(?!\w)|atualiza|promo[çc][ãa]o\s*$|pedidos?(?!\w)|whats|v[áa]lid[ao]|entrega|obrigad[oa]|att(?!\w)|bom\s*proveito)/i;

/** Looked for without commas: two prices side by side are a stretch of digits too, and nobody knows which holds. */
const TELEFONE_OU_CODIGO = /\d[\d\s.-]{8,}\d/;
const DATA = /(?<!\w)\d{1,2}\s*[/.]\s*\d{1,2}(?:\s*[/.]\s*\d{2,4})?(?!\w)/;
/** "8, 50": the price would be fifty. */
const CENTAVOS_SOLTOS = /\d(?:\s+,\s*|,\s+)\d{2}(?![.,]?\d)/;

/** A whole run, so that no part of a number is ever taken for one: ",50" has lost its reais, "1,250.00" is foreign. */
const NUMERO = /(R\$\s*)?(,\d{2}(?![.,]?\d)|\d+(?:[.,]\d+)*)/gi;
const FORMAS_DE_DINHEIRO = /^(?:\d{1,3}(?:\.\d{3})+(?:,\d{1,2})?|\d+,\d{1,2}|\d+\.\d{1,2}|\d+)$/;
/** "2LT", "12 unidades", "10%", "12x350ml": sizes, quantities and discounts. */
const SEGUE_MEDIDA = new RegExp(`^\\s*(?:${UNIDADES_DE_EMBALAGEM}|%|x\\s?\\d)`, 'i');
/** "CX C/12" */
const VEM_DE_QUANTIDADE = /(?<!\w)c\/\s*$/i;
const EMBALAGEM = new RegExp(`(\\d+(?:[.,]\\d+)?)\\s*(${UNIDADES_DE_EMBALAGEM})`, 'i');

interface Numero {
  /** Null for what is no price. */
  valor: number | null;
  /** It says how much is in the package, or how many. */
  medida: boolean;
  /** Written with cents or with "R$". */
  comoDinheiro: boolean;
  inicio: number;
  fim: number;
}

interface Preco extends Numero {
  valor: number;
}

export const lerTabelaDePrecos = (texto: string | null | undefined): PriceLine[] =>
  (texto ?? '').split('\n').flatMap((linha) => lerLinha(linha.trim()) ?? []);

function lerLinha(linha: string): PriceLine | null {
  const limpa = limparNome(linha);
  if (!limpa || COMECOS_QUE_NAO_SAO_PRODUTO.test(limpa)) return null;
  if (TELEFONE_OU_CODIGO.test(linha.replaceAll(',', '')) || DATA.test(linha)) return null;
  if (CENTAVOS_SOLTOS.test(limpa)) return null;

  const numeros = numerosDe(limpa);
  const preco = acharPreco(numeros);
  if (!preco) return null;
  const produto = limparNome(limpa.slice(0, preco.inicio));
  if (!/[a-z\u00c0-\u00ff]{2}/i.test(produto)) return null;
  // In a table the price closes the line; in a chat the sentence goes on.
  if (quantasPalavras(limpa.slice(preco.fim)) > PALAVRAS_TOLERADAS_DEPOIS_DO_PRECO) return null;
  if (quantasPalavras(produto) > PALAVRAS_MAXIMAS_DO_PRODUTO) return null;

  const sozinho = numeros.every((numero) => numero === preco || numero.medida);
  const confianca = preco.comoDinheiro && sozinho ? 'alta' : 'media';
  return { produto, embalagem: embalagemDo(produto), preco: preco.valor, confianca, linha };
}

const numerosDe = (limpa: string): Numero[] =>
  Array.from(limpa.matchAll(NUMERO), ({ 0: tudo, 1: cifrao, 2: escrito = '', index: inicio }) => {
    const fim = inicio + tudo.length;
    const medida = SEGUE_MEDIDA.test(limpa.slice(fim)) || VEM_DE_QUANTIDADE.test(limpa.slice(0, inicio));
    const valor = (FORMAS_DE_DINHEIRO.test(escrito) && emNumero(escrito)) || 0;
    return {
      valor: !medida && valor > 0 && valor <= TETO_DO_PRECO ? valor : null,
      medida,
      comoDinheiro: cifrao !== undefined || /[.,]\d\d$/.test(escrito),
      inicio,
      fim,
    };
  });

/** The last one: tables close the line with the price. */
function acharPreco(numeros: readonly Numero[]): Preco | null {
  const preco = numeros.findLast((numero): numero is Preco => numero.valor !== null);
  if (!preco) return null;
  const depois = numeros.slice(numeros.indexOf(preco) + 1);
  // What stands in the price's place and cannot be read was the price.
  if (depois.some(({ medida }) => !medida)) return null;
  // "CX 12 R$ 54,00 CX", "4,59 cx com 12": beside money written as money, a bare number counts things.
  return preco.comoDinheiro || !numeros.some(({ comoDinheiro }) => comoDinheiro) ? preco : null;
}

/** Without bullets, numbering and the dots that lead to the price. */
function limparNome(texto: string): string {
  const semComeco = texto.replace(/^[\s>*\-–—•·~_]+/, '').replace(/^\d{1,3}\s*[)\-.]\s*/, '');
  let fim = semComeco.length;
  // By hand: a pattern for the end tries again at every dot of the text.
  while (fim > 0 && /[\s.\-–—:=_]/.test(semComeco.charAt(fim - 1))) fim--;
  return semComeco
    .slice(0, fim)
    .replace(/\s{2,}/g, ' ')
    .trim();
}

const quantasPalavras = (texto: string): number => texto.split(/\s+/).filter(Boolean).length;

/** The number that a money text stands for: "1.250" is a thousand, "12.90" twelve. Null when it is none. */
function emNumero(texto: string): number | null {
  const limpo = texto.trim();
  if (!limpo) return null;
  const temMilhares = limpo.includes(',') || /^\d{1,3}(?:\.\d{3})+$/.test(limpo);
  const numero = Number(temMilhares ? limpo.replaceAll('.', '').replace(',', '.') : limpo);
  return Number.isFinite(numero) ? numero : null;
}

/** "COCA COLA 2 lt" is sold in "2LT". */
function embalagemDo(nome: string): string {
  const [, numero = '', unidade = ''] = EMBALAGEM.exec(nome) ?? [];
  return `${numero}${unidade}`.toUpperCase();
}
