/*
 * Pins down small rules of the voice code by example: amounts, misheard names, places, measures,
 * labels of options, turns of speech and the choice of a product. Most cases are tables of input
 * and expected result, with the input passed as the message so that a failure names its row. A
 * common thread is that doubtful input gives null, undefined or an empty result, not a guess.
 */
import { deepEqual, equal } from 'node:assert/strict';
import { test } from 'node:test';
import { medidasDoNome } from '../lingua/medidas.ts';
import { valorFalado } from '../lingua/valor.ts';
import { rotulosDasOpcoes } from './balcao/coisas/rotulos.ts';
import { catalogoDoCaixa } from './catalogoDoCaixa.ts';
import { destinoPeloNome, destinosDoMapa } from './destinos.ts';
import { oProdutoDito, palavrasDoNome } from './painel.ts';
import { comOsNomesDoCaixa, corrigirPeloSom } from './sons.ts';
import type { ScreenEntry } from './tipos.ts';
import { criarAVezDaFala } from './vezDaFala.ts';

// Dots group thousands and a comma starts the cents, so "R$ 1.500,05." is 1500.05. Words left
// over, as in "uns cem", spoil the whole reading. Zero is a real amount and must stay distinct
// from null.
test('an amount is read whole or not at all', () => {
  const valores: [string, number | null][] = [
    ['50,50', 50.5],
    ['50,5', 50.5],
    ['R$ 50', 50],
    ['R$ 1.500,05.', 1500.05],
    ['1 500', 1500],
    ['cento e cinquenta reais', 150],
    ['mil e duzentos', 1200],
    ['dois mil', 2000],
    ['zero', 0],
    ['cem reais e cinquenta', null],
    ['50 reais 50', null],
    ['uns cem', null],
    ['1234567', null],
    ['-50', null],
    ['', null],
  ];
  for (const [dito, valor] of valores) equal(valorFalado(dito), valor, dito);
});

test('misheard words become the one word of the catalogue that sounds so', () => {
  const skol = catalogoDoCaixa(['SKOL LATA']);
  equal(comOsNomesDoCaixa('escol lata', skol), 'skol lata');
  equal(comOsNomesDoCaixa('scall', skol), 'skol');
  // With nothing alike in the catalogue, the text comes back unchanged; corrigirPeloSom, used
  // below, answers null instead.
  equal(comOsNomesDoCaixa('aparelho', catalogoDoCaixa(['ABACAXI PEROLA'])), 'aparelho');
  equal(corrigirPeloSom('amistel', catalogoDoCaixa(['AMSTEL'])), 'amstel');
  // The same word as above, but now MISTEL is known too and the correction is withheld.
  equal(corrigirPeloSom('amistel', catalogoDoCaixa(['AMSTEL'], ['MISTEL'])), null);
  equal(corrigirPeloSom('pao dialho', catalogoDoCaixa(['PAO DE ALHO'])), 'pao alho');
});

// One word more can change the place: "configuracoes" alone is the till's, and "do programa" leads
// to the other. Slips such as "dashbord" are forgiven, while an unknown name gives undefined.
test('places by the names people use', () => {
  const lugares: Record<string, string | undefined> = {
    'configuracoes do programa': 'programa/config',
    configuracoes: 'caixa/config',
    'nuvra pdv': 'caixa/vendas',
    caixa: 'caixa/caixa',
    'ver a loja': 'programa/loja',
    dashbord: 'caixa/dashboard',
    whatsap: 'programa/whatsapp',
    assinatura: undefined,
  };
  for (const [dito, lugar] of Object.entries(lugares)) {
    const achado = destinoPeloNome(dito);
    equal(achado ? `${achado.onde}/${achado.aba}` : undefined, lugar, dito);
  }
  const tela = (nome: string, resumo = ''): ScreenEntry => ({ onde: 'caixa', aba: 'config', nome, resumo });
  const mapa = [
    tela('Recebimento (Mercado Pago)'),
    tela('Recebimento'),
    tela('Impressora', 'cupom e etiqueta'),
    tela('Zona de perigo'),
  ];
  const nomes = (dito: string) => destinosDoMapa(dito, mapa).map(({ nome }) => nome);
  // The exact name comes first, though it stands second in the map.
  deepEqual(nomes('recebimento'), ['Recebimento', 'Recebimento (Mercado Pago)']);
  // "Cupom" occurs only in the summary, so summaries are searched as well as names.
  deepEqual(nomes('a impressora do cupom'), ['Impressora']);
  deepEqual(nomes('zona perigosa'), ['Zona de perigo']);
  deepEqual(nomes('a tela'), []);
  deepEqual(nomes('clientes'), []);
});

// Lengths count in millimetres and volumes in millilitres: 2 m by 3 m is 2000 × 3000 = 6,000,000,
// and 32 inches are 32 × 25.4 = 812.8. Without a unit, 200X300 is only a "dimensao" of 60,000 and
// cannot be mistaken for an area. In "12 X 350 ML" the 12 does not multiply the volume. Several
// size letters together give no size.
test('measures in names', () => {
  const medidas: Record<string, object> = {
    'TAPETE PERSA 2X3M': { area: 6_000_000 },
    'TAPETE 1,5 X 2 M': { area: 3_000_000 },
    'TAPETE 200CM X 300CM': { area: 6_000_000 },
    'TAPETE 200X300': { dimensao: 60_000 },
    'CAIXA 40X40X60 CM': { volume3d: 400 * 400 * 600 },
    'COCA COLA 2L': { volume: 2000 },
    'CERVEJA 12 X 350 ML': { volume: 350 },
    'CERVEJA 12X350ML': { volume: 350 },
    'TV 32"': { comprimento: 812.8 },
    'CAMISETA G': { tamanho: 4 },
    'CAMISETA P M G': {},
    'FRALDA C/30': { unidades: 30 },
  };
  for (const [nome, esperadas] of Object.entries(medidas))
    deepEqual(Object.fromEntries(medidasDoNome(nome)), esperadas, nome);
});

test('options are told apart in few words', () => {
  deepEqual(rotulosDasOpcoes(['SKOL LATA 350ML', 'SKOL LATAO 473ML']), ['lata 350ml', 'latao 473ml']);
  deepEqual(rotulosDasOpcoes(['AGUA SEM GAS', 'AGUA COM GAS']), ['sem gas', 'com gas']);
  // The first two hold the same words in another order, so dropping shared words would leave
  // nothing to tell them apart; the names stay whole.
  deepEqual(rotulosDasOpcoes(['LATA COCA 350ML', 'COCA LATA 350ML', 'COCA LATA 600ML']), [
    'lata coca 350ml',
    'coca lata 350ml',
    'coca lata 600ml',
  ]);
});

test('only an utterance that is meant for the program stops the earlier ones', () => {
  const vezes = criarAVezDaFala();
  const [uma, outra, terceira] = [vezes.nova(), vezes.nova(), vezes.nova()];
  const canceladas = () => [uma, outra, terceira].map((vez) => vez.cancelada());
  deepEqual(canceladas(), [false, false, false]);
  // Accepting the second turn cancels the first, which is older, and leaves the third alone.
  outra.aceita();
  deepEqual(canceladas(), [true, false, false]);
  terceira.aceita();
  // A late acceptance of the oldest turn neither revives it nor touches the newer ones: what
  // counts is the order in which turns were made, not accepted.
  uma.aceita();
  deepEqual(canceladas(), [true, true, false]);
  // This cancels the turns that exist so far; one made afterwards starts fresh.
  vezes.cancelarTudo();
  const nova = vezes.nova();
  nova.aceita();
  deepEqual([...canceladas(), nova.cancelada()], [true, true, true, false]);
});

test('sizes are read as they are written and as they are said', () => {
  // Number and unit are joined into one word, and small words such as "a" and "de" fall away. The
  // comma separates words here, so "1,5 kgs" becomes "1" and "5kg".
  deepEqual(palavrasDoNome('COCA-COLA 2 Litros, a lata de 350 ml e 1,5 kgs'), [
    'coca',
    'cola',
    '2l',
    'lata',
    '350ml',
    '1',
    '5kg',
  ]);
  const dito = (termo: string, ...nomes: string[]) =>
    oProdutoDito(
      nomes.map((nome) => ({ nome })),
      termo,
    )?.nome;
  equal(dito('coca 2 litros', 'COCA LATA', 'COCA-COLA 2L'), 'COCA-COLA 2L');
  // A name that is exactly the term wins over a longer one that contains it. Below, two names fit
  // "pão" equally well, and neither is chosen.
  equal(dito('pão', 'PÃO', 'PÃO DE QUEIJO'), 'PÃO');
  equal(dito('pão', 'PÃO FRANCÊS', 'PÃO DE QUEIJO'), undefined);
  equal(dito('guaraná', 'REFRIGERANTE'), undefined);
});
