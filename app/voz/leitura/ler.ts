import { POR_CENTO, REAIS } from '../../lingua/dinheiro.ts';
import { Folha } from '../../lingua/folha.ts';
import { frases } from '../../whatsapp/frases.ts';
import { palavrasDe, produtosDitos } from '../cadastro.ts';
import type { TillProduct } from '../tipos.ts';
import { comAsCorrecoes } from './corrigir.ts';
import { ouvir } from './ouvir.ts';
import { PEDE } from './verbos.ts';

/** One sentence at the counter, read once. */
export interface Fala {
  /** As it was said, in the normal form. */
  dita: string;
  /** All of it in the normal form, with its corrections carried out. */
  normal: string;
  /** What may name goods, with its commas: money, shares, tables and statements are gone. */
  pedido: string;
  /** The prices that describe goods: "o gelo de 12 reais". */
  precos: readonly number[];
  /** What asks for goods in a way that no rule can serve: "5 reais de pão". */
  naoLidos: readonly string[];
  /** It would give money away, or write on somebody's bill. */
  recusa: boolean;
  /** No form of payment is opened: it was denied, or is said of something else. */
  naoCobra: boolean;
  /** Something is told and nothing asked for: "o carvão é bom". */
  conta: boolean;
}

const NAO_E_GENTE =
  '(?:mim|nos|gente|el[ea]s?|carrinho|conta|pedido|venda|viagem|levar|ca|la|cliente|moc[oa]|rapaz|senhora?|hoje|amanha|agora|depois|entrega)\\b';
/** On whose bill it goes: none of them is the sale on the screen. */
const DE_OUTRO = new RegExp(
  [
    '\\b(?:(?:n|d|pr|para )?[ao] )?(?:mesa|comanda)(?: numero)? \\d+\\b',
    '^(?:na|pra|para a) \\d+(?= ?,| (?:sao|quer|pediu|vai)\\b)',
    '\\b(?:na|pra|para a) mesa\\b(?: d[aeo] [a-z]+)?',
    '\\b(?:n|d|pr)?o fiado\\b(?: d[aeo] [a-z]+)?|\\bfiado d[aeo] [a-z]+|\\bfiado\\b',
    `\\b(?:n|pr)?a conta d[aeo] (?!${NAO_E_GENTE})(?:(?:seu|dona) )?[a-z]+`,
    `\\b(?:anota|anote|anotar|pendura|pendure|pendurar|marca|marcar)\\b.* (?:pr[oa]|para [oa]|n[oa]) (?!${NAO_E_GENTE})[a-z]+`,
  ].join('|'),
  'g',
);
const MEXE = new RegExp(
  `\\b(?:${PEDE}|pediu|pede|quer|mais|fecha|fechar|feche|cobrar|pagar|paga|receber|recebe|baixa|anota|anotar|pendura|pendurar|marca|marcar)\\b|(?:^|[ ,])(?:\\d+|uma?) [a-z]`,
);

const PERGUNTA =
  /^(?:(?:e|ai|o|oi|mano) )*(?:que|qual|quais|quant[oa]s?|quando|onde|como|quem|cade|sera|tem|ja)\b|\?\s*$/;
const TIRA_DINHEIRO = new RegExp(
  `\\bfaz(?:er)? (?:[a-z0-9]+ ){0,5}por \\d|\\b(?:tira|tirar|tire|desconta|descontar|abate|abater|arredonda|arredondar|faz|faca|fazer|da|deixa) (?:por |pra |para |em |mais )?(?:${REAIS})`,
);
const DESCREVE = new RegExp(
  `(?<=[a-z0-9] )(?:de|a|por|que custa|que eh|que ta) (${REAIS})(?! d[eo]\\b)(?: (?:cada|a unidade|o quilo|o kg|o pacote|o saco))?`,
  'g',
);
const PARTES = /[^,.;?!]+?(?=$| ?[,.;?!]| e (?:\d|uma? |mais |[a-z]+ [a-z]))/g;
const TEM_REAIS = new RegExp(`\\b(?:${REAIS})|r\\$`);
const POR_TANTO = new RegExp(`(?:^| )((?:${REAIS}) de .+)$`);

/** Verbs that deny a payment, and what is said of a card that does not work. */
const NAO_COBRA =
  /\b(?:fecha|passa|paga|cobra)\b.*\bnao ?[.!]?$|\bnao (?:(?:me|se|ta|esta|vai|pode|precisa|quero|quer) )*(?:fech|pass|pag|cobr|receb|finaliz|cai|funcion|aceit)/;
const DE_QUE_ARTIGO =
  '(?:[oa]s?|ess[ea]s?|est[ea]s?|aquel[ea]s?|noss[oa]s?|minhas?|meus?|seus?|suas?|tod[oa]s? [oa]s?|uma? d[aeo]s?)';
const ESTA =
  '(?:eh|ta|tao|esta|estao|tava|estava|custa|custam|sai|saiu|fica|ficou|subiu|baixou|aumentou|chegou|chegaram|acabou|veio|vieram|foi|era|vale|vem|serve|demora|faz|tem)';
const AFIRMA = new RegExp(
  `^(?:(?:e|ai|mas|olha|entao|ne) )*(?:${DE_QUE_ARTIGO} (?:[a-z0-9]+ ){1,7}?${ESTA}\\b|(?!${PEDE} |\\d|uma? )[a-z]+ (?:[a-z0-9]+ ){0,6}?eh\\b|(?:${PEDE} )?\\d+(?:,\\d+)? [oa]s? (?!mais|menos)[a-z]{3,}|so [oa]s? |(?:\\d+|uma?) (?:[a-z0-9]+ ){1,4}(?:era|eram|veio|vieram|voltou|voltaram)\\b)`,
);
const HESITA = /(^|[,.;] ?)eh(?= ?[,.;]|$)|^((?:(?:e|ai|entao|ne|bom|olha) ,? ?)*)eh (?=\d|uma? )/g;
const ENTRE_CONTADOS = new RegExp(`((?:^|[ ,])(?:\\d+|uma?|${PEDE}) [^,.;]*?) eh (?=\\d+ |uma? )`, 'g');

/** One number, whatever "e" stands in it. */
const REAIS_E_CENTAVOS =
  /\b(\d+) (?:reais|real) e (\d{2})(?: centavos)?\b|(?<!\bde )\b(\d{1,3}) e ([1-9]\d)(?= (?:d[eoa]|[oa]s?|n[oa]|cada)\b)/g;

const QUANTO = (dito: string): number => {
  const [, reais = '0', centavos] =
    /(\d+(?:[.,]\d+)*)(?: (?:reais|real|contos?|pilas?|pratas?|mangos?))?(?: e (\d+))?/.exec(dito) ?? [];
  return Number(reais.replace(',', '.')) + Number(centavos ?? 0) / 100;
};

/** Reads what was heard. Each reader takes its words away, so that no price is counted and no table number sold. */
export function lerFala(frase: string, catalogo: readonly TillProduct[]): Fala {
  const acha = (termo: string) =>
    termo !== '' && (catalogo.length === 0 || produtosDitos(termo, catalogo).length > 0);
  const dito = ouvir(frase, catalogo)
    .texto.replace(HESITA, '$1$2')
    .replace(ENTRE_CONTADOS, '$1 e ')
    .replace(/ ?,? (?:por favor|por gentileza|faz favor|faca o favor)(?: ?,(?= e ))?/g, '')
    .replace(/ que eh (?=d[aeo] |com |sem )/g, ' ')
    .replace(/^[ ,.;]+/, '');
  const normal = comAsCorrecoes(dito, acha);
  const comValores = normal.replace(REAIS_E_CENTAVOS, '$1$3,$2$4 reais');
  const folha = new Folha({ texto: comValores, original: (de, ate) => comValores.slice(de, ate) });
  const pergunta = PERGUNTA.test(normal);

  // "Suco 100% uva".
  const [, parte] = new RegExp(POR_CENTO).exec(normal) ?? [];
  const porcento = parte !== undefined && !catalogo.some(({ nome }) => nome.includes(`${parte}%`));
  const deOutro =
    folha.tirar(DE_OUTRO, ({ 0: de }) => produtosDitos(de, catalogo).length === 0).length > 0 &&
    MEXE.test(folha.resto || normal);
  const recusa = !pergunta && (porcento || deOutro || TIRA_DINHEIRO.test(normal));

  const precos = folha.tirar(DESCREVE).map(QUANTO);
  const naoLidos: string[] = [];
  let contou = false;
  folha.tirar(PARTES, ({ 0: parte }) => {
    const simples = parte.trim();
    const diz = TEM_REAIS.test(simples);
    if (!diz && !(AFIRMA.test(simples) && !AO_CLIENTE.test(simples))) return false;
    const [, tanto] = POR_TANTO.exec(simples) ?? [];
    if (tanto) naoLidos.push(tanto);
    contou = true;
    return true;
  });
  return {
    dita: dito,
    normal,
    pedido: folha.resto,
    precos,
    naoLidos,
    recusa,
    naoCobra: NAO_COBRA.test(normal),
    conta: contou && palavrasDe(SEM_MAIS.tirar(folha.resto.replace(/[,.;?!]/g, ' '))).length === 0,
  };
}

/** "A moça vai querer": tells what somebody orders. */
const AO_CLIENTE = /\b(?:quer|queria|vai querer|vai levar|pediu|pede|vai de)\b/;
const SEM_MAIS = frases(
  'e, ai, tá, viu, né, hein, por favor, obrigado, obrigada, só, só isso, isso, então, é',
);
