/*
 * Checks which amounts may be spoken: valoresConferidos gathers those the program can vouch for,
 * and falaConfere holds a sentence against them. The other tests cover the sums that actions lead
 * to and the cutting of a total out of a sentence. They share one small catalogue and a cart of
 * 10, and the expected numbers are worked out from these.
 */
import { deepEqual, equal, ok } from 'node:assert/strict';
import { test } from 'node:test';
import { catalogoDoCaixa } from '../../catalogoDoCaixa.ts';
import type { TillSituation } from '../tipos.ts';
import { emReaisDeCentavos, falaConfere, semOTotal, somasDasAcoes, valoresConferidos } from './dinheiro.ts';

const catalogo = catalogoDoCaixa(['COCA COLA 2L', 7.9], ['PICANHA KG', 69.9], ['PÃO', 5]);
const [coca, picanha, pao] = catalogo;
ok(coca && picanha && pao);
// By weight, parts of the price may be said too: half a kilo is 34.95, and fifty grams 3.495, said
// as 3.50.
picanha.vendido_por_peso = true;
const situacao: TillSituation = {
  caixaAberto: true,
  carrinho: { comanda: false, total: 10, itens: [] },
};

test('the AI says no amount that the program cannot vouch for', () => {
  const duas = [{ produto: coca, quantidade: 2 }];
  const semNada = valoresConferidos({ catalogo, situacao });
  // A row without a third entry is held against catalogue and cart alone. 15.80 is 2 × 7.90, so it
  // needs the conta, whether in digits or in words. Plain counts such as "3 pães" pass, while the
  // last two rows are refused though they quote no price.
  for (const [fala, pode, permitidos = semNada] of [
    ['A coca está R$ 7,90.', true],
    ['O carrinho está em R$ 10,00.', true],
    ['Meio quilo de picanha dá R$ 34,95, e cinquenta gramas R$ 3,50.', true],
    ['Dez quilos: R$ 699,00.', true],
    // A multiple of a price is right only when the AI says of what.
    ['Duas cocas dão R$ 15,80.', false],
    ['Duas cocas dão R$ 15,80.', true, valoresConferidos({ catalogo, conta: duas })],
    ['Deu 15,80.', false],
    ['Deu quinze reais e oitenta.', false],
    ['Deu quinze e oitenta.', false],
    ['Deu quinze e oitenta.', true, valoresConferidos({ conta: duas })],
    ['A coca custa 9.', false],
    ['Deu 15 reais e 80 centavos.', true, valoresConferidos({ conta: duas })],
    ['Faltam cinquenta centavos.', false],
    ['O Zé deve R$ 1.234,50.', true, valoresConferidos({ textos: ['Zé: R$ 1.234,50'] })],
    ['Hoje deu R$ 1234,50.', true, valoresConferidos({ textos: ['Hoje: 1234 reais e 50 centavos.'] })],
    ['Troco de R$ 2,10.', true, valoresConferidos({ extras: [2.1] })],
    ['Duas cocas e 3 pães.', true],
    ['Sou o Gemini.', false],
    ['Sou uma inteligencia artificial.', false],
  ] as const) {
    equal(falaConfere(fala, permitidos), pode, fala);
  }
  // An empty conta vouches for nothing, and doesn't fail.
  deepEqual(valoresConferidos({ conta: [] }), new Set());
  equal(emReaisDeCentavos(123450), 'R$ 1.234,50');
});

test('sums that the actions lead to may be said', () => {
  const por = { tipo: 'colocar', produto: pao, quantidade: 1 } as const;
  // All start from the cart of 10. Two breads give the new total and the sum added after each: 15
  // and 5, then 20 and 10. Paying with 50 gives 40 in change. One real and ten per cent both take
  // off 1 and leave 9. Notes add up by customer, so the third gives 10.
  const casos = [
    [
      [por, por],
      [15, 5, 20, 10],
    ],
    [[{ tipo: 'pagar', forma: 'Dinheiro', cliente: '', finalizar: true, recebido: 50 }], [50, 40]],
    [
      [
        { tipo: 'desconto', valor: 1 },
        { tipo: 'desconto', percentual: 10 },
      ],
      [1, 9],
    ],
    [[{ tipo: 'desconto', valor: 1, produto: pao }], []],
    [
      [
        { ...por, tipo: 'anotar', cliente: 'Zé' },
        { ...por, tipo: 'anotar', cliente: 'Ana' },
        { ...por, tipo: 'anotar', cliente: 'Zé' },
      ],
      [5, 5, 10],
    ],
  ] as const;
  // The order of the sums counts as well.
  for (const [acoes, somas] of casos) deepEqual(somasDasAcoes(acoes, situacao), somas);
});

test('a wrong total leaves the sentence and takes no letter along', () => {
  // The clause with the total goes, and the sentence is closed again with its own mark or a full
  // stop. Words before it must stay whole, like "leite" ahead of "o total". In "a gelada R$ 5,00"
  // nothing introduces a total, so the price stays.
  for (const [fala, resto] of [
    ['Pus a picanha e o carvão, deu R$ 99,90', 'Pus a picanha e o carvão.'],
    ['Coloquei o pão e o leite, o total ficou R$ 9,80', 'Coloquei o pão e o leite.'],
    ['Coloquei o leite, deu R$ 9,80. Mais alguma coisa?', 'Coloquei o leite. Mais alguma coisa?'],
    ['o leite deu R$ 9,80', 'o leite.'],
    ['Coloquei a gelada R$ 5,00', 'Coloquei a gelada R$ 5,00.'],
    ['Duas cocas; são R$ 1.234,50!', 'Duas cocas!'],
    ['Coloquei.', 'Coloquei.'],
    ['', ''],
  ] as const) {
    equal(semOTotal(fala), resto);
  }
});
