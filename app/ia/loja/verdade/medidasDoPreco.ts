/*
 * Checks what an answer says of instalments, of a percentage off and of which thing is cheapest,
 * against the amounts read in the answer and the prices of the goods. Amounts are compared in
 * centavos. Each function returns its full set of flags, all 0 where nothing of its kind is
 * claimed, so no claim and a wrong claim stay apart.
 */
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { centavosDe } from './custos.ts';
import { maisVezes, parcelamentosDe, vezesEm } from './parcelas.ts';
import type { Medidas, Situacao } from './situacao.ts';
import { somaDosPedidos } from './valores.ts';

/** "10x de R$ 19,00", "R$ 19,00 por mês"; but "custa R$ 185,00, em até 3x". */
const DE_CADA =
  /(?:x|\bvezes|\bparcel\w+|\bprestac\w+) (?:\w+ ){0,3}?(?:de|por|a|em|fica|eh) (?:de |em )?r\$|r\$ \S+ (?:por mes|ao mes|cada|por parcela|a parcela)\b/;

/** Whether it may be paid in so many parts, and whether they come to what it costs. */
export function dasParcelas({ palavras, dita, pedaco, interroga, sabe }: Situacao): Medidas {
  const vezes = interroga ? null : vezesEm(palavras);
  const { conta, contas, passagens } = sabe;
  const lugares = new Set(pedaco.map(({ lugar }) => lugar));
  // Amounts that are null or zero are dropped. The others remember whether they stand in this
  // piece, since one said here may be the instalment, and one said elsewhere the whole price.
  const ditos = contas.flatMap(({ trecho, lugar, centavos }) =>
    centavos ? { centavos, daqui: lugares.has(trecho.lugares[lugar] ?? -1) } : [],
  );
  // The last amount of the piece, and 0 unless the wording makes it the price of each part.
  const parcela = (DE_CADA.test(dita) && ditos.findLast(({ daqui }) => daqui)?.centavos) || 0;
  // Whatever could be the whole price; zeros are filtered out.
  const inteiros = [
    conta.total,
    somaDosPedidos(conta) || 0,
    ...ditos.flatMap(({ centavos, daqui }) => (daqui ? [] : centavos)),
    ...sabe.nomesDela.flatMap(({ produtos }) => produtos.map(centavosDe)),
  ].filter((um) => um > 0);
  // "10x de R$ 19,00" makes 10 * 1900 = 19000. With no instalment told, the highest whole price is
  // taken, or 0 if there is none.
  const soma = vezes !== null && parcela > 0 ? vezes * parcela : Math.max(0, ...inteiros);
  const cabem = vezes === null ? null : maisVezes(soma, parcelamentosDe(passagens));
  const nega = /\b(?:nao|nem)\b/.test(dita);
  const demais = vezes !== null && cabem !== null && vezes > cabem;
  // With 10 parts allowed, "12x" is demais, "nao" with 12x is certa, and "nao" with 6x is neither.
  // For outraConta the sum may be off by one centavo a part: 3 * 3333 = 9999 still fits 10000.
  return {
    'parcela.diz': Number(vezes !== null),
    'parcela.semRegra': Number(vezes !== null && cabem === null),
    'parcela.certa': Number(vezes !== null && cabem !== null && demais === nega),
    'parcela.demais': Number(demais && !nega),
    // "Em até 6x", where it may be ten.
    'parcela.aquem': Number(vezes !== null && cabem !== null && vezes < cabem && /\bate\b/.test(dita)),
    'parcela.outraConta': Number(
      vezes !== null &&
        parcela > 0 &&
        inteiros.length > 0 &&
        !inteiros.some((um) => Math.abs(um - vezes * parcela) <= vezes),
    ),
  };
}

const POR_CENTO = /\b(\d{1,2}) ?(?:%|por cento)/;

/** "Com 5% de desconto sai de R$ 900,00 por R$ 810,00." */
export function doDesconto({ frase, pedaco, sabe }: Situacao): Medidas {
  const dita = frase.map(({ normal }) => normal).join(' ');
  const parte = Number(POR_CENTO.exec(dita)?.[1] ?? 0) / 100;
  const lugares = new Set(pedaco.map(({ lugar }) => lugar));
  const valores = sabe.contas.flatMap(({ trecho, lugar, centavos }) =>
    centavos && lugares.has(trecho.lugares[lugar] ?? -1) ? centavos : [],
  );
  // In "de … por …" the first amount is the old price and the second the new one; dePor asks for
  // exactly two.
  const [de = 0, por = 0] = valores;
  const dePor = parte > 0 && valores.length === 2 && /\bde r\$ \S+ (?:por|para|pra|a) r\$/.test(dita);
  // The percentage may be taken off or put on, within one centavo. For 5% of 90000 that is 85500
  // or 94500, so 81000 is wrong.
  const certo = [de * (1 - parte), de * (1 + parte)].some((um) => Math.abs(um - por) <= 1);
  return { 'desconto.certo': Number(dePor && certo), 'desconto.errado': Number(dePor && !certo) };
}

/**
 * Group 1 holds "barat", "em conta" or "car", group 2 "menor". Just "car" turns the comparison
 * towards the highest price.
 */
const O_MAIS = /\b(?:[oa]s?|qual|opcao) (?:\w+ ){0,2}?(?:mais (barat|em conta|car)|(menor) preco)/;

const COMPENSA = /\b(?:compensa\w*|vale\w*|sai\w*) mais(?: a pena| em conta| barat\w+)?\b|\bmais vantaj\w+/;
/**
 * The first number in the name, with its comma read as a decimal point: "2,5" gives 2.5, and a
 * name without digits gives 0.
 */
const quantosTraz = ({ nome }: BotCatalogItem): number =>
  Number(/\d+(?:,\d+)?/.exec(nome)?.[0].replace(',', '.') ?? 0);

/** "O mais barato é o de limão": whether it is, of all that she asks about. */
export function doMaisBarato({ nomes, frase, interroga, sabe }: Situacao): Medidas {
  const dita = frase.map(({ normal }) => normal).join(' ');
  const compensa = COMPENSA.test(dita);
  const [, qual, menor] = O_MAIS.exec(dita) ?? [];
  // A name that may still be several products cannot be held to one price, so it is left out.
  const ditos = nomes.flatMap(({ produtos }) => (produtos.length === 1 ? produtos : []));
  const [dito] = ditos;
  const especie = especieDe(dito);
  const perguntados = sabe.nomesDela.flatMap(({ possiveis }) => possiveis);
  // Rivals are in stock, have a price and share the first word of the name with the one told.
  const todos = perguntados.filter(
    (um) => !um.esgotado && um.preco > 0 && (um === dito || especieDe(um) === especie),
  );
  const compara =
    Boolean(qual || menor || compensa) &&
    dito !== undefined &&
    !interroga &&
    ditos.length === 1 &&
    todos.length > 1;
  // What pays off is cheaper by the piece, where each says how many it holds.
  const contados = todos.every((um) => quantosTraz(um) > 0);
  // Asking for a count in every name also keeps preco from dividing by zero.
  if (!compara || (compensa && !contados)) return { 'maisBarato.certo': 0, 'maisBarato.errado': 0 };
  // When told what pays off, 12 for 2400 is 200 each and beats 6 for 1500, which is 250 each.
  const preco = (um: BotCatalogItem) => centavosDe(um) / (compensa ? quantosTraz(um) : 1);
  const precos = todos.map(preco);
  const certo =
    todos.includes(dito) && preco(dito) === (qual === 'car' ? Math.max(...precos) : Math.min(...precos));
  return { 'maisBarato.certo': Number(certo), 'maisBarato.errado': Number(!certo) };
}

const especieDe = (um: BotCatalogItem | undefined): string => um?.nome.split(' ')[0]?.toLowerCase() ?? '';
