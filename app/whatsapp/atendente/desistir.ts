import type { Ato } from '../../lingua/leitura.ts';
import { pagamentosDitos } from '../pedido/fechamentoDoPedido.ts';
import type { PedidoAberto } from './tipos.ts';

/** A whole order is lost with it: it has to be read surely, and to hold a word of giving up. */

const CERTEZA = 0.5;
const TUDO = /\b(?:tudo|pedidos?|compra|limpar?|cancel\w*)\b/;
const DESISTE =
  /^(?:(?:pode|entao|nao) )*tir[ae]r? tudo$|\b(?:cancel\w*|esque\w+|deix\w*|desist\w*|desmarc\w*|limp\w*|apag\w*|desfa\w*|suspend\w*|n(?:ao)?|fica|larga|chega|zera\w*|outr[ao] (?:dia|hora)|proxima|depois|amanha|melhor|tchau)\b/;

/** Whatever else it was read as: "meu marido viu o preço... cancela kkkk". */
const CANCELA = /\bcancel(?:a|ar|e|o|amos)\b/;
const SO_ISSO =
  /\b(?:entrega|frete|cartao|pix)\b[^.]*\bcancel|\bcancel\w* (?:a|o|essa?|esse) (?!pedido|compra)/;
const NAO_CANCELA = /\bn(?:ao)? cancel/;

const mandaCancelar = ({ normal, dito }: Ato): boolean =>
  CANCELA.test(normal) && !SO_ISSO.test(normal) && !dito.includes('?');

const largaTudo = (um: Ato): boolean =>
  um.ato === 'limpa' ||
  (um.coisas.length === 0 && ((um.ato === 'tira' && /\btudo\b/.test(um.normal)) || mandaCancelar(um)));

const MUDAM: readonly string[] = ['tira', 'entra', 'corrige'];

/** "Deixa" at "qual coca?" only gives up the coke. */
export function desisteDeTudo(pedido: PedidoAberto | null, atos: readonly Ato[]): boolean {
  const limpa = atos.find(largaTudo);
  if (!pedido || !limpa || !DESISTE.test(limpa.normal) || NAO_CANCELA.test(limpa.normal)) return false;
  if (limpa.certeza < CERTEZA && !mandaCancelar(limpa)) return false;
  // "Ah, então deixa. Troca 1 skol por itaipava", of a cooler that she asked about.
  const mudaOQueTem = atos.some(({ ato, coisas }) => MUDAM.includes(ato) && coisas.length > 0);
  if (mudaOQueTem && !TUDO.test(limpa.normal)) return false;
  // "Deixa, eu passo aí" gives up the delivery, and "ah não, dinheiro" the way to pay.
  const soIsso =
    pedido.duvidas.length > 0 ||
    atos.some(({ ato }) => ato === 'retirada') ||
    pagamentosDitos(limpa.normal).length > 0;
  return !soIsso || pedido.carrinho.length === 0 || TUDO.test(limpa.normal);
}
