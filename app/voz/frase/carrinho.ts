/*
 * Recognises sentences about the cart: swaps, removals, corrected counts and the question for the
 * total. Most patterns are tried through `depoisDe`, which peels little words off the start until
 * one fits, and `semSobras` cleans words such as "do carrinho" out of what was captured. The
 * readers return a "tirar" or "trocar" command, or null when the form does not fit. In a "tirar"
 * with `ficam`, `quantidade` is the count that stays in the cart; without it, the count that goes.
 */
import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { conjunto, frases, simplificar } from '../../whatsapp/frases.ts';
import { palavrasDe, palavrasDoCadastro } from '../cadastro.ts';
import type { Fala } from '../leitura/ler.ts';
import type { Tirar, Trocar } from '../tipos.ts';
import { depoisDe, dizQuantidade, NUMERO_DITO, semInicio } from './inicio.ts';

const ANTES = frases(`
  e, ai, pode, entao, agora, so, ne, nao, o, oh, ei, mano, cara, olha, opa, faz favor, por favor, tipo, assim
`);
const NO_CARRINHO =
  /\b(?:do|da|no|na|desse|dessa|desta|deste)(?: (?:meu|minha))? (?:carrinho|conta|venda|pedido|compra|comanda)\b/g;
const SOBRAS = frases(`
  aqui, ai, ae, essa, esse, esta, este, so, somente, apenas, pra mim, por favor, ta, la, fora
`);
const semSobras = (parte: string): string => SOBRAS.tirar(parte.replace(NO_CARRINHO, ' '));

const TROCA =
  /^(?:troca|trocar|troque|troco|muda|mudar|substitui|substituir) (?:(?:a|o|as|os|essa|esse) )?(.+?) (?:pelas?|pelos?|por|pra|para) (?:(?:as?|os?|uma?) )?(.+)$/;
const ANTES_DO_EM_VEZ = frases('e, ai, pode, entao');
const EM_VEZ =
  /^(?:em vez|ao inves|no lugar) (?:da|de|do|das|des|dos) (.+?) (?:coloca|bota|poe|manda|quero|me ve|me da) (?:(?:a|o|uma|um) )?(.+)$/;

const ARTIGOS = '(?:(?:a|o|as|os|de|da|do|uma?) )?';
/**
 * The wrong product comes first here: "nao eh nescau, eh toddy" captures "nescau", then "toddy".
 * `E_ESSE` has the reverse order, as in "pedi toddy, nao nescau".
 */
const NAO_E_ESSE = new RegExp(
  `\\bnao (?:eh|era|foi|e|quero) ${ARTIGOS}([^,.]+?) ?[,.]? (?:(?:e|mas) sim|eh|era|foi|quero) ${ARTIGOS}([^,.]+?)(?: ?[,.].*)?$`,
);
const E_ESSE = new RegExp(
  `^(?:(?:eu )?(?:falei|disse|pedi|quis dizer)|eh|era) ${ARTIGOS}([^,.]+?) ?,? (?:e )?nao ${ARTIGOS}([^,.]+?)(?: ?[,.].*)?$`,
);

/** "Não é Nescau, é Toddy". */
export function aCorrecaoDoCarrinho(normal: string, acha: (termo: string) => boolean): Trocar | null {
  const [, sai = '', entra = ''] = NAO_E_ESSE.exec(normal) ?? [];
  // The first pattern's captures are the defaults of the second, so `E_ESSE` wins when both fit.
  const [, certo = entra, errado = sai] = E_ESSE.exec(normal) ?? [];
  // Both names must be found. Otherwise any "não é isso, é aquilo" in a conversation would become
  // a swap.
  return acha(errado) && acha(certo) ? { tipo: 'trocar', sai: errado, entra: certo } : null;
}

export function oTrocarDaFrase(t: string): Trocar | null {
  const achado = depoisDe(ANTES, TROCA, t) ?? depoisDe(ANTES_DO_EM_VEZ, EM_VEZ, t);
  const [dito, entra] = [semSobras(achado?.[1] ?? ''), semSobras(achado?.[2] ?? '')];
  // "troca duas skol por brahma": `contado` is "duas ", `numero` is "duas", and "skol" is left to
  // go out with a quantity of 2. Without a number the quantity is left out of the command.
  const [contado = '', numero = ''] = QUANTOS_SAEM.exec(dito) ?? [];
  const sai = dito.slice(contado.length);
  const quantidade = POR_EXTENSO.get(numero) ?? Number(numero);
  return sai && entra ? { tipo: 'trocar', sai, entra, ...(quantidade > 0 && { quantidade }) } : null;
}

const POR_EDUCACAO = frases('por favor, aqui, ai, ae, pra mim, ta, la, no carrinho, viu');
const ANTES_DO_AJUSTE = frases(`
  e, ai, nao, na verdade, alias, entao, opa, errei, desculpa, minto, quer dizer, olha, ah
`);
/**
 * Digits, "um" or "uma" are all that gets through, which is why the readers below test for a
 * leading "u" and hand the rest to `Number`.
 */
const CONTA = '(\\d+|uma?)';
/** "Deixa só 2 skol", "na verdade são 3", "muda a skol pra 2": how many there are in the end. */
const SO_FICAM = new RegExp(
  `^(?:(?:eh|sao|eram|era|deixa|deixe|fica|ficam) (?:so|somente|apenas) (?:com )?|deixa |deixe |fica com )${CONTA}(?: (?:d[aeo]s? )?([a-z].*))?$`,
);
const SAO = new RegExp(`^(?:eh|sao|eram|era) (?:so )?${CONTA}(?: ([a-z].*))?$`);
/** "São 3 telas, não uma." */
const NAO_TANTOS = new RegExp(
  `^(?:sao|eram|foram|eh|era) ${CONTA}(?: ([a-z].*?))? (?:e )?nao ${CONTA}(?: .*)?$`,
);
/**
 * The name comes before the count: "muda a skol pra 2" captures "skol" and "2". The patterns above
 * capture the count first, so the groups are passed to `ajuste` in another order.
 */
const MUDA_PRA = new RegExp(
  `^(?:muda|mude|troca|troque|passa|deixa|deixe|aumenta|diminui|corrige) (?:a quantidade d[aeo]s? |[oa]s? )?(?:([a-z].*?) )?(?:pra|para|em|com) (?:so )?${CONTA}$`,
);

/**
 * The little word may stand at either end: "1 beirute so" or "so 1 beirute". A name is required in
 * both, unlike in the corrections, which may mean the last line.
 */
const SO_TANTOS = [
  new RegExp(`^(?:(?:eh|sao|era|eram) )?${CONTA} ([a-z].*?) (?:so|apenas|somente)(?: .*)?$`),
  new RegExp(`^(?:so|apenas|somente) ${CONTA} ([a-z].*)$`),
];

/** "É um beirute só." */
export function soTantosDaFrase(normal: string): Tirar | null {
  const t = POR_EDUCACAO.tirar(simplificar(normal));
  const [, conta = '', termo = ''] = SO_TANTOS.map((forma) => forma.exec(t)).find(Boolean) ?? [];
  return termo
    ? { tipo: 'tirar', termo, quantidade: /^u/.test(conta) ? 1 : Number(conta), ficam: true }
    : null;
}

/** Corrects the count of a line; the last one, where none is named. */
export function oAjusteDaFrase({ normal, dita }: Pick<Fala, 'normal' | 'dita'>): Tirar | null {
  const t = POR_EDUCACAO.tirar(simplificar(normal));
  // Without a name the command aims at "ultimo". A count of 0 gives null, so a correction never
  // empties a line.
  const ajuste = (termo: string | undefined, conta = ''): Tirar | null => {
    const ficam = /^u/.test(conta) ? 1 : Number(conta);
    return ficam > 0
      ? { tipo: 'tirar', termo: termo?.trim() || 'ultimo', quantidade: ficam, ficam: true }
      : null;
  };
  // The first form that fits decides, even if its count is then refused. "Deixa a skol em 2"
  // passes this one by, as a count must follow the verb here, and is caught by `MUDA_PRA`.
  const so = depoisDe(ANTES_DO_AJUSTE, SO_FICAM, t);
  if (so) return ajuste(so[2], so[1]);
  const muda = depoisDe(ANTES_DO_AJUSTE, MUDA_PRA, t);
  if (muda) return ajuste(muda[1], muda[2]);
  const [, certos, termo] = NAO_TANTOS.exec(simplificar(dita)) ?? [];
  if (certos) return ajuste(termo, certos);
  // "São quatro kibes" orders; "na verdade são quatro" corrects.
  const [, sao, nome] = /^(?:e |ai )*(?:nao|na verdade|alias|opa|errei|minto) /.test(t)
    ? (depoisDe(ANTES_DO_AJUSTE, SAO, t) ?? [])
    : [];
  return sao ? ajuste(nome, sao) : null;
}

const TIRA =
  /^(?:tira|tirar|tire|tiro|remove|remover|retira|retirar|desconta|cancela|cancelar|apaga|apagar|exclui|excluir) (.+)$/;
/**
 * These verbs are also said of tables or sales, so they need a word from the catalogue beside
 * them. "Tira" does not: the cart settles later whether the item is there.
 */
const PODE_SER_OUTRA_COISA = /\b(?:cancela|cancelar|apaga|apagar|exclui|excluir)\b/;
const ANTES_DO_QUE_SAI = frases('e, tipo, assim, ne');
const QUANTOS_SAEM = new RegExp(`^(?:(?:a|o|as|os) )?(${NUMERO_DITO})\\b *`);
const NAO_E_ITEM = frases('tudo, isso, item, esse item, a venda, venda, conta');

/** The line is looked for in the cart when the command is carried out. */
export function oTirarDaFrase(t: string, catalogo: readonly { nome: string }[]): Tirar | null {
  const dito = depoisDe(ANTES, TIRA, t)?.[1];
  if (dito === undefined) return null;
  // The leftovers go before the count is looked for: "duas skol do carrinho" becomes "duas skol",
  // then 2 and "skol". A `quantidade` of null tells that no count was said, which is not the same
  // as 1.
  const resto = semInicio(ANTES_DO_QUE_SAI, semSobras(dito));
  const [contado = '', numero] = QUANTOS_SAEM.exec(resto) ?? [];
  const quantidade = numero === undefined ? null : (POR_EXTENSO.get(numero) ?? Number(numero));
  const termo = resto
    .slice(contado.length)
    .replace(/^(?:a|o|as|os|de|da|do|das|dos) /, '')
    .replace(/(?:^| )(?:a|o|as|os)$/, '')
    .trim();

  // "Tira tudo" names no item, and taking out 0 is no order.
  if (termo === '' || NAO_E_ITEM.eh(termo) || quantidade === 0) return null;
  // "Cancela a mesa" takes no product out.
  const doCadastro = palavrasDoCadastro(catalogo);
  if (PODE_SER_OUTRA_COISA.test(t) && !palavrasDe(termo).some((palavra) => doCadastro.has(palavra)))
    return null;
  return { tipo: 'tirar', termo, quantidade };
}

/** "Quanto é o X-tudo?" */
function chamaUmProduto(t: string, catalogo: readonly { nome: string }[]): boolean {
  const [dito] = /[a-z0-9]+ (?:tudo|isso|conta|compra)\b/.exec(t) ?? [];
  // The spaces around both sides compare whole words: "x tudo" is not found in "max tudo".
  return dito !== undefined && catalogo.some(({ nome }) => ` ${simplificar(nome)} `.includes(` ${dito} `));
}

const PERGUNTA_O_TOTAL =
  /\b(?:quanto|qto)\b.* (?:carrinho|conta|compra|tudo|isso)\b|\btotal d[oa] (?:carrinho|conta|compra|venda)\b/;
/** Those ask for a report, or for somebody's account. */
const DE_OUTRA_CONTA = conjunto(`
  hoje ontem semana mes ano dia vendi vendeu vendemos faturei faturou entrou movimento fiado devendo deve mesa comanda
`);

/** "Quanto deu?", with the customer at the counter. */
const SO_QUANTO =
  /^(?:e |ai |entao )*(?:(?:(?:o |a )?(?:total|conta|tudo|isso|compra) )?(?:ta |vai )?(?:deu|da|ficou|fica|dar|ficar|dando) (?:em )?quanto(?: tudo| isso| ai| ate agora)*|(?:o |qual o |qual e o )?total)$|^(?:e |ai |entao )*(?:quanto|qto)(?: (?:e )?que)? (?:ta|esta|deu|da|e|foi|ficou|fica|vai dar|ta dando)(?: (?:ai|agora|ate agora|entao|mesmo|pra ele|pra ela))*$/;

export function perguntaOTotalDoCarrinho(t: string, catalogo: readonly { nome: string }[]): boolean {
  // This pattern covers the phrase from start to end, so nothing else can be meant and the
  // exclusions below are skipped.
  if (SO_QUANTO.test(t)) return true;
  // "Uma" may be a mere article and must not count as a quantity. "Quanto ficam duas skol na
  // conta" still has its "duas" and is therefore no question about the cart's total.
  const semArtigos = t.replace(/\buma?\b/g, ' ');
  return (
    PERGUNTA_O_TOTAL.test(t) &&
    !chamaUmProduto(t, catalogo) &&
    !palavrasDe(t).some((palavra) => DE_OUTRA_CONTA.has(palavra)) &&
    !dizQuantidade(semArtigos)
  );
}
