import { conjunto } from '../../../whatsapp/frases.ts';
import type { BotCatalogItem } from '../../../whatsapp/produtos/tipos.ts';
import type { Frase } from './leitura.ts';
import { conhecida, type Mencao, mencoes } from './produtos.ts';

interface Valor {
  centavos: number;
  /** Place among the words. */
  lugar: number;
}

const DINHEIRO = conjunto('reais real reaizinhos conto contos pila pilas mango mangos pratas dinheiros');
/** A number after one of these is a price, unless it counts something. */
const DIZ_O_PRECO = conjunto(
  'a por eh custa custam sai saem fica ficam ta tao esta estao deu da dao vale faco dou deixo vendo cobro apenas so somente uns umas preco valor menos',
);
/** After one of these a bare number is none of money. */
const ANTES_DE_OUTRO = conjunto('as das numero n opcao pedido com nota');
/** Before any other word a number counts. */
const NAO_SE_CONTA = conjunto(
  'cada a o as os na no pra pro para por hoje so mas ta viu que e eh com redondos redondo fechou pode agora ai aqui',
);
const SE_CONTAM = conjunto(
  'h hs hora horas min minutos minutinhos dia dias ano anos km m m3 m2 cm porcento x vezes unidades unidade folhas pessoas tipos sabores opcoes latas latinhas garrafas sacos sacolas pacotes caixas fatias produtos itens demaos de',
);

/** The amounts of money in a sentence, however they are written, and the other numbers. */
export function numerosDa(
  { palavras }: Frase,
  catalogo: readonly BotCatalogItem[] = [],
): { valores: Valor[]; contagens: number[] } {
  const valores: Valor[] = [];
  const contagens: number[] = [];
  palavras.forEach((palavra, lugar) => {
    const [, inteiro, decimais] = /^(\d+)(?:,(\d\d?))?x?$/.exec(palavra) ?? [];
    if (inteiro === undefined) return;
    const centavos = Number(inteiro) * 100 + Number((decimais ?? '').padEnd(2, '0'));
    if (ehDinheiro(palavras, lugar, catalogo)) valores.push({ centavos, lugar });
    else contagens.push(Number(inteiro));
  });
  return { valores, contagens };
}

function ehDinheiro(
  palavras: readonly string[],
  lugar: number,
  catalogo: readonly BotCatalogItem[],
): boolean {
  const [antes = '', numero = '', depois = ',', outro = ''] = [-1, 0, 1, 2].map(
    (passo) => palavras[lugar + passo],
  );
  if (numero.endsWith('x')) return false;
  if (antes === 'r$' || depois === 'r$' || DINHEIRO.has(depois)) return true;
  if (/,\d\d$/.test(numero)) return !/^(?:km|m|l)$/.test(depois);
  // "De 30 a 50 minutos", "de 5 a 9 reais": the second tells of what.
  if (/^(?:de|entre)$/.test(antes) && /^(?:a|e)$/.test(depois) && /^\d+$/.test(outro)) {
    return ehDinheiro(palavras, lugar + 2, catalogo);
  }
  if (antes === 'os' && Number(numero) <= 3) return false;
  if (ANTES_DE_OUTRO.has(antes) || naoEhPreco(palavras, lugar) || ehTamanho(catalogo, antes, numero))
    return false;
  const solto = depois === ',' || depois === '?' || NAO_SE_CONTA.has(depois);
  // "Um" is an article as often as a number.
  if (solto || numero === '1') return solto && (numero !== '1' || DIZ_O_PRECO.has(antes));
  return DIZ_O_PRECO.has(antes) && !SE_CONTAM.has(depois) && !conhecida(catalogo, depois);
}

/** "Rua das Acácias, 120". */
const naoEhPreco = (palavras: readonly string[], lugar: number): boolean =>
  palavras
    .slice(Math.max(0, lugar - 8), lugar)
    .some((palavra) => /^(?:rua|av|avenida|telefone|cnpj|numero)$/.test(palavra));

/** "Brahma 600 por R$ 9,00". */
const ehTamanho = (catalogo: readonly BotCatalogItem[], antes: string, numero: string): boolean =>
  conhecida(catalogo, antes) && ['ml', 'l', 'kg', 'g'].some((medida) => conhecida(catalogo, numero + medida));

interface OQueSeSabe {
  catalogo: readonly BotCatalogItem[];
  /** What was being spoken of before. */
  assunto: readonly Mencao[];
  /** What the customer speaks of. */
  perguntado: readonly Mencao[];
  /** How many of something were spoken of. */
  quantas: ReadonlySet<number>;
  /** In cents; 0 for an empty cart. */
  total: number;
  /** Amounts that the shop itself writes about its deliveries. */
  daLoja: ReadonlySet<number>;
  /** Deliveries are what the customer asks about. */
  deEntrega: boolean;
}

const ENTREGA = /\b(?:entreg\w*|frete|taxa|minimo|bairros?|km|acima|abaixo|partir|passou)\b/;
const CONTA = /\b(?:total|deu|carrinho|pedido|ate agora|ate aqui|por enquanto|ja passa)\b/;
const TODOS = /\b(?:tod[oa]s|tudo|juntos|os 2|as 2|os dois|ambos)\b/;

/** Whether each amount is the price of what stands beside it, or the sum of the cart. `assunto` is what it leaves. */
export function valoresConferem(
  frase: Frase,
  sabe: OQueSeSabe,
): { certo: boolean; assunto: readonly Mencao[] } {
  const { palavras, texto } = frase;
  const { valores } = numerosDa(frase, sabe.catalogo);
  let assunto = sabe.assunto;
  let precoAntes = false;
  let certo = true;
  valores.forEach(({ centavos, lugar }, qual) => {
    const inicio = (valores[qual - 1]?.lugar ?? -1) + 1;
    const esquerda = mencoes(sabe.catalogo, palavras.slice(inicio, lugar));
    const direita = mencoes(sabe.catalogo, palavras.slice(lugar + 1, valores[qual + 1]?.lugar));
    if (qual === 0) precoAntes = esquerda.length === 0 && direita.length > 0;
    const daqui = precoAntes && direita.length > 0 ? direita.slice(0, 1) : esquerda;
    if (daqui.length > 0) assunto = daqui;
    certo &&= vale(
      centavos,
      palavras.slice(inicio, lugar).join(' '),
      daqui.length > 0,
      esquerda.length > 0 ? /\btotal\b/ : CONTA,
      /^(?:no|de) total\b|^ao todo\b/.test(palavras.slice(lugar + 1, lugar + 3).join(' ')),
    );
  });
  if (valores.length === 0) {
    const citadas = mencoes(sabe.catalogo, palavras);
    if (citadas.length > 0) assunto = citadas;
  }
  return { certo, assunto };

  function vale(
    centavos: number,
    antes: string,
    nomeado: boolean,
    deTudo: RegExp,
    noTotal: boolean,
  ): boolean {
    if (sabe.daLoja.has(centavos) && (sabe.deEntrega || ENTREGA.test(texto))) return true;
    if (sabe.total > 0 && (noTotal || (nomeado ? deTudo.test(antes) : CONTA.test(texto))))
      return centavos === sabe.total;
    const produtos = (nomeado ? assunto.slice(-1) : [...assunto, ...sabe.perguntado]).flatMap(
      (uma) => uma.produtos,
    );
    const precos = produtos.map(({ preco }) => Math.round(preco * 100)).filter((preco) => preco > 0);
    if (/\ba partir de(?: r\$)?$/.test(antes)) return centavos === Math.min(...precos);
    const custa = (preco: number) => [...sabe.quantas].some((quantas) => preco * quantas === centavos);
    return precos.length > 0 && (TODOS.test(antes) ? precos.every(custa) : precos.some(custa));
  }
}
