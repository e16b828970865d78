/*
 * Decides whether a text is nothing but a count with small words around it, and describes that
 * count. The text is split at its number, and what stands on either side must be made up of the
 * phrases listed for that side; any other word may name a product, so the answer is then null. The
 * flags are read from the words afterwards.
 */
import { frases } from '../frases.ts';
import type { SoConta } from './atos.ts';

const ANTES = frases(
  'desce, solta, passa, arranja, providencia, então, ok, na verdade, melhor, não, ah, opa, eu, quero, queria, vou querer, vou levar, me vê, me dá, me traz, me manda, manda, traz, pode ser, pode mandar, pode colocar, pode pôr, pode separar, separar, pode reservar, reservar, pode anotar, pode deixar, pode fazer, pode trazer, guarda, me guarda, quero levar, levar, vou ficar com, fico com, põe, bota, coloca, deixa, faz, só, somente, apenas, muda pra, muda para, troca pra, troca para, aumenta pra, diminui pra, e, aí, agora, são, eram, era, digo, corrigindo, quis dizer, beleza, sim, isso, me reserva, reserva, separa, me separa, vê, anota, pra, para, mais, outro, outra, adiciona, acrescenta, inclui, também, eu disse, eu pedi, fica, seriam, tira, ai, desculpa, errei, ops, o, a, os, as, põe só, bota só',
);
const DEPOIS = frases(
  'mesmo assim, assim mesmo, mesmo, só, por favor, pra mim, para mim, aí, desse, dessa, desses, dessas, dele, dela, deles, delas, unidade, unidades, cada, de cada, de cada um, de cada uma, então, também, mais, no total, tá, ok, disso, daquele, daquela, deste, desta, viu, obrigado, obrigada, a mais, ai, sim, pelo menos, pessoas, igual, iguais, e só, só isso, apenas, saco, sacos, pacote, pacotes, garrafa, garrafas, lata, latas, fatia, fatias, caixa, caixas, caixinha, caixinhas, cartela, cartelas, tubo, tubos, porção, porções, pote, potes, copo, copos, galão, galões, quilo, quilos, kg, peça, peças',
);
/**
 * Written without accents, so the text must come in its normal form.
 */
const CORRIGE =
  /\b(?:na verdade|melhor|nao|so|somente|apenas|muda|troca|aumenta|diminui|deixa|digo|corrigindo|eram|era|quis dizer|errei|desculpa|ops|opa|no total|fica|faz|eu disse|eu pedi)\b|^(?:pra|para) \d/;
const AUMENTA = /\b(?:mais|outr[oa]|adiciona|acrescenta|tambem|a mais)\b/;

/** A message that counts and names nothing; null for any other. */
export function lerConta(resto: string): SoConta | null {
  const dito = resto.replace(/[,.!]/g, ' ').replace(/ {2,}/g, ' ').trim();
  // The first group is greedy, so the last number is the one taken and an earlier one lands in
  // `antes`. Three digits in a row are no count.
  const achado = /^(?:(.*) )?(\d{1,2}|uma?)(?: (.*))?$/.exec(dito);
  // "Os dois" are both, and no number.
  if (!achado || /\btira\b|\b[oa]s \d/.test(dito)) return null;
  const [, antes = '', numero = '', depois = ''] = achado;
  if ((antes && !ANTES.formam(antes)) || (depois && !DEPOIS.formam(depois))) return null;
  const mais = AUMENTA.test(dito);
  // "na verdade quero 3" gives 3 with `corrige`, through "na verdade". A word of adding wins over
  // one of correcting, so the two flags are never both true. "3", "o 3" and "numero 3" are not
  // `vestida`, since they may pick from a list.
  return {
    quantidade: /^uma?$/.test(numero) ? 1 : Number(numero),
    mais,
    corrige: !mais && CORRIGE.test(dito),
    emCaixas: /\b(?:caix|fard)/.test(depois),
    deCada: /\b(?:de )?cada\b/.test(depois),
    vestida: !/^(?:o |a |numero )?\d+$/.test(dito),
  };
}
