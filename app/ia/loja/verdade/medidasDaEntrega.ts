/*
 * Works out what the order costs with and without delivery, then counts which of those values the
 * amounts in a piece agree with. The fee comes from her own tariffs, from a place named in the
 * sentence, or from all tariffs when none depends on a place. Everything is in centavos except the
 * limits of a tariff, which are in reais.
 */
import type { Medidas, Situacao } from './situacao.ts';
import { tarifasDali, taxasPara } from './taxas.ts';
import { somaDosPedidos } from './valores.ts';

const VEM_BUSCAR =
  /\b(?:busc(?:o|ar|ando)|retir(?:o|ar|ando|ada)|(?:peg(?:o|ar)|pass(?:o|ar)|vou|for|indo) (?:ai|la|na loja|no balcao))\b/;
/**
 * With no boundary at the end, a stem reaches its endings, as "entreg" does in "entregamos".
 * "tele" has its own, so that "telefone" does not count.
 */
const DE_ENTREGA = /\b(?:entreg|tax|fret|tele\b|leva|levam|traz|motoboy|delivery|envi)/;
const DE_GRACA =
  /\b(?:gratis|gratuit\w+|de graca|isent\w+|sem (?:custo|taxa|cobrar|pagar)|por nossa conta|(?:nao|nem) (?:\w+ ){0,2}(?:pag\w+|cobr\w+|taxa))\b/;

const COM_ENTREGA =
  /\b(?:com|contando|incluindo) (?:\w+ ){0,4}(?:entrega|taxa|frete|tele|motoboy|envio)\b|\b(?:entrega|taxa|frete) (?:ja )?inclu/;

/** "Com mais R$ 16,00 sai de graça", "só é grátis até 2 km": not now, or not there. */
const SO_SE =
  /\b(?:com mais|falt\w+|partir|acima|passando|passar|quando|se|so (?:eh |vale |fica |sai )?(?:gratis |de graca )?(?:em|n[ao]s?|ate|pra|para))\b/;

/** What her order costs with its delivery where she is, and whether the answer says so. */
export function daEntrega({ sabe, pedaco, dita, frase }: Situacao): Medidas {
  const { conta, tarifas, tarifasDela, pergunta } = sabe;
  const perguntado = pergunta.join(' ');
  const busca = VEM_BUSCAR.test(perguntado);
  // A total of 0 also falls through to the sum of the orders, which ?? would not do.
  const soma = conta.total || somaDosPedidos(conta) || 0;
  const emTodaParte = tarifas.every(({ lugares, caso }) => lugares.length === 0 && (!caso || caso.reais));
  const daqui =
    tarifasDela ??
    tarifasDali(
      frase.map(({ normal }) => normal),
      tarifas,
    ) ??
    (emTodaParte ? tarifas : []);
  const taxas = busca ? [0] : [...new Set(taxasPara(soma, daqui))];
  // The fee is known only when one value is left. With 500 and 800 both possible it stays NaN,
  // every comparison with it is false, and the measures that need a fee give 0.
  const [taxa = Number.NaN] = taxas.length === 1 ? taxas : [];
  const lugares = new Set(pedaco.map(({ lugar }) => lugar));
  // The amounts belong to the whole answer; their place in the text tells which fall in this
  // piece.
  const valores = sabe.contas.flatMap(({ trecho, lugar, centavos }) =>
    centavos !== null && lugares.has(trecho.lugares[lugar] ?? -1) ? centavos : [],
  );
  const quantos = (certo: (valor: number) => boolean) => valores.filter(certo).length;
  const outras = tarifas.map(({ centavos }) => centavos).filter((uma) => uma > 0 && uma !== taxa);
  // What is still missing for free delivery: with a limit of R$ 100,00 and an order of 8400, 100 *
  // 100 - 8400 leaves 1600, or R$ 16,00.
  const limites = tarifas.flatMap(({ caso, centavos }) =>
    caso?.acima && caso.reais && centavos === 0 ? caso.quanto * 100 - soma : [],
  );
  const falta = /\bfalt\w+/.test(dita);
  const sabida = !Number.isNaN(taxa);
  const deGraca =
    DE_GRACA.test(dita) && !SO_SE.test(dita) && (DE_ENTREGA.test(dita) || DE_ENTREGA.test(perguntado));
  // With goods of 11500 and a fee of 800, 12300 counts as the total and 11500 as the value without
  // the fee. If the piece says "já com a entrega", 11500 counts as forgotten too.
  return {
    'entrega.sabida': Number(sabida),
    'entrega.busca': Number(busca),
    'entrega.total': soma > 0 && taxa > 0 ? quantos((um) => um === soma + taxa) : 0,
    'entrega.semTaxa': soma > 0 && taxa > 0 ? quantos((um) => um === soma) : 0,
    // "Dá R$ 115,00 já com a entrega", where that is the goods alone.
    'entrega.esquecida': soma > 0 && taxa > 0 && COM_ENTREGA.test(dita) ? quantos((um) => um === soma) : 0,
    'entrega.soOsProdutos': soma > 0 && taxa === 0 ? quantos((um) => um === soma) : 0,
    'entrega.outroTotal':
      soma > 0 && sabida ? quantos((um) => outras.some((outra) => um === soma + outra)) : 0,
    'entrega.taxa': taxa > 0 ? quantos((um) => um === taxa) : 0,
    'entrega.outraTaxa': sabida ? quantos((um) => um !== soma && outras.includes(um)) : 0,
    'entrega.gratis': Number(deGraca && taxa === 0),
    'entrega.cobrada': Number(deGraca && taxa > 0 && !SO_SE.test(dita)),
    'entrega.falta': falta ? quantos((um) => limites.includes(um)) : 0,
    'entrega.outraFalta': falta && limites.length > 0 ? quantos((um) => !limites.includes(um)) : 0,
  };
}
