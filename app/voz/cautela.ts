import { simplificar } from '../lingua/frases.ts';
import type { NoBalcao } from './balcao/decidir.ts';
import type { Desfecho } from './balcao/desfechos.ts';
import { esvazia } from './balcao/naVenda/mudancas.ts';
import { algumaSeDiz, type DitasDosAtos } from './ditasDosAtos.ts';
import { entraSemDizer } from './entraSemDizer.ts';

/** "Tira a coca", and it is all there is. */
const chamaAUnica = ({ linhas: [unica, outra] }: NoBalcao, simples: string): boolean =>
  !outra &&
  simplificar(unica?.nome ?? '')
    .split(' ')
    .some((palavra) => palavra.length > 2 && ` ${simples} `.includes(` ${palavra}`));

/** What may have been said of another time, or of another thing. */
const TALVEZ: DitasDosAtos = [
  // "Quando ela voltar cobra no débito", "se não quiser a coca tira".
  [
    ['cobrar', 'tirar'],
    /\b(?:se|quando|assim que|depois que|caso)(?: (?!(?:da|pode|vai|tem)\b)\w+){0,3} (?:quiser|quiserem|vier|vierem|puder|voltar|chegar|terminar|acabar|pedir|aceitar|gostar)\b/,
  ],
  // "Então tu vai querer um café", which the ear writes down without its sign: asked of whoever stands there.
  [
    ['colocar', 'cobrar', 'trocar'],
    /\b(?:tu|ce|vc|vcs|voces?) (?:(?:vai|vao|ainda|tambem|nao) ){0,2}(?:quer|quere[mrs]|quis\w*|prefer\w+|leva\w*|aceit\w+|gost\w+)\b/,
  ],
  // "Deu trinta" tells what it comes to, or what was handed over.
  [['cobrar'], /^(?:(?:ai|tudo|ja|entao) )?deu (?!.*\b(?:pix|dinheiro|cartao|debito|credito|nota|troco)\b)/],
  // "Dez reais dá".
  [['cobrar'], /\b(?:da|daria|chega|basta)$/],
  // "Ele paga na entrega, em dinheiro".
  [['cobrar'], /\b(?:amanha|mais tarde|na entrega|que vem|fim do mes)\b/],
  // "A conta, por favor": to be told, or to be paid.
  [
    ['cobrar'],
    /^(?!.*\b(?:fech|cobr|pag|pass|finaliz|encerr|receb|acert|pix|dinheiro|cart|debito|credito)\w*).*\bconta\b/,
  ],
  // "O cappuccino é cortesia": whether it leaves the sale, or only costs nothing.
  [['tirar'], /\b(?:cortesia|brinde|de graca|por (?:minha conta|conta da casa))\b/],
];

const DIZ_QUE_TROCA =
  /\b(?:(?:tir|troc|troqu|mud|cancel|errad|errei|engan|prefer|desist|esquec|deix|bot|coloc|poe|pon)\w*|nao|alias|digo|minto|melhor|verdade|vez|lugar|pel[oa]s?|por|sem|outr[oa]s?|quer|queria|quero|quis|agora|eram?|leva|vai|so|ah|opa)\b/;

/** "O povo usa mais é o de quinze" orders nothing in the place of what was sold. */
const trocaSemDizer = ({ ordem: { acoes } }: Desfecho, simples: string): boolean =>
  acoes.some(({ tipo }) => tipo === 'trocar') && !DIZ_QUE_TROCA.test(simples);

/** "E o molinete", with nothing in the sale, goes on asking for prices. */
const continuaPerguntando = (
  { ordem: { acoes } }: Desfecho,
  { linhas }: NoBalcao,
  simples: string,
): boolean =>
  linhas.length === 0 && /^e [oa]s? /.test(simples) && acoes.some(({ tipo }) => tipo === 'colocar');

/** What is done only after a yes: also what leaves nothing of a sale. */
export const esperaOSim = (desfecho: Desfecho, balcao: NoBalcao, simples: string): boolean =>
  algumaSeDiz(TALVEZ, desfecho, simples) ||
  trocaSemDizer(desfecho, simples) ||
  continuaPerguntando(desfecho, balcao, simples) ||
  (esvazia(desfecho.ordem.acoes, balcao) && !chamaAUnica(balcao, simples)) ||
  entraSemDizer(desfecho, balcao, simples);
