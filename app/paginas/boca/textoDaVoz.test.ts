/*
 * Pins down how a written text becomes what the voice is given: numbers put into words,
 * punctuation tidied, long texts cut into stretches. Most of it is tables of written and expected
 * forms, compared exactly, spaces included. The cases sit at the borders where a rule changes,
 * such as four against five words or 999,999,999 against one more. The functions are tested one by
 * one, save for one amount that first passes through paraLerEmVoz.
 */
import { deepEqual, equal } from 'node:assert/strict';
import { test } from 'node:test';
import { paraLerEmVoz } from '../../voz/dinheiroFalado.ts';
import { paraFalar, porExtenso } from './numerosFalados.ts';
import { prepararTexto, trechos } from './textoDaVoz.ts';

// Written forms are the keys and spoken forms the values. One entry often holds several numbers,
// which also checks that every match in a text is replaced and that neighbouring patterns leave
// each other alone.
test('numbers are read as a shopkeeper would say them', () => {
  const leituras: Record<string, string> = {
    // money
    'O total ficou R$ 17,50.': 'O total ficou dezessete reais e cinquenta centavos.',
    'R$17.50 ou R$ 17,5': 'dezessete reais e cinquenta centavos ou dezessete reais e cinquenta centavos',
    'R$ 1.234,56': 'mil duzentos e trinta e quatro reais e cinquenta e seis centavos',
    'R$ 1,00, R$ 2,01, R$ 0,50, R$ 0,00': 'um real, dois reais e um centavo, cinquenta centavos, zero reais',
    'R$ 1.000 e R$ 1.000.000': 'mil reais e um milhão reais',
    'R$ 999.999.999,99':
      'novecentos e noventa e nove milhões novecentos e noventa e nove mil novecentos e noventa e nove reais e noventa e nove centavos',
    'R$ 1000000000': 'um zero zero zero zero zero zero zero zero zero reais',
    'r$ 5': 'r$ cinco',
    'por 9,90; 9,05; 1.234,50':
      'por nove e noventa; nove e cinco; mil duzentos e trinta e quatro e cinquenta',
    '12345 reais e 1 centavo': 'doze mil trezentos e quarenta e cinco reais e um centavo',
    'Vendeu 12.345 reais': 'Vendeu doze mil trezentos e quarenta e cinco reais',
    // hours and dates
    'das 8h às 18h30min, 1h, 0h, 21:02':
      'das oito horas às dezoito e trinta, uma hora, zero horas, vinte e uma e dois',
    'vence 01/05 ou 12/10/2026': 'vence primeiro de maio ou doze de outubro de dois mil e vinte e seis',
    // weights and measures
    '600ml, 2 L, 1 l, 1 Kg, 2 g, 1 ml':
      'seiscentos mililitros, dois litros, um litro, um quilo, duas gramas, um mililitros',
    '1,5kg e 2,50 kg e 1,05 l':
      'um vírgula cinco quilos e dois vírgula cinquenta quilos e um vírgula zero cinco litros',
    '1.500 ml, 1.000 l, 15000 g, 1,25 quilos':
      'mil e quinhentos mililitros, mil litros, quinze mil gramas, um vírgula vinte e cinco quilos',
    '2 gatos, 2 lâmpadas, 2 gás': 'dois gatos, duas lâmpadas, dois gás',
    '10% ou 12,5 %': 'dez por cento ou doze vírgula cinco por cento',
    // how many of what
    '2 coxinhas e 1 coca lata': 'duas coxinhas e uma coca lata',
    '2000 pessoas, 21 unidades, 2 coca-cola': 'duas mil pessoas, vinte e uma unidades, duas coca-cola',
    '2 dias, 5 problemas, 2 pastéis, 1 guaraná': 'dois dias, cinco problemas, dois pastéis, um guaraná',
    '2x coxinha, 2 x coxinha': 'duas coxinha, duas  coxinha',
    'pilha AA4, 12un, saco 30x40': 'pilha AA quatro, doze un, saco trinta x quarenta',
    // codes and phones
    '10000, 12.345, 007, 01, 0':
      'um zero zero zero zero, um dois três quatro cinco, zero zero sete, zero um, zero',
    '(11) 98765-4321 ou 3333-4444':
      '(onze) nove oito sete seis cinco, quatro três dois um ou três três três três, quatro quatro quatro quatro',
    '12.345.678/0001-90': 'um dois, três quatro cinco, seis sete oito, zero zero zero um, nove zero',
    // all others
    '1,5 e 3,141': 'um vírgula cinco e três vírgula um quatro um',
    '100, 101, 1001, 1.500': 'cem, cento e um, mil e um, mil e quinhentos',
    '1º, 2ª, 3°, 10ª, 11º, 0º': 'primeiro, segunda, terceiro, décima, onze, zero',
  };
  // The written text is passed as the message, so a failure names the entry that broke.
  for (const [escrito, falado] of Object.entries(leituras)) equal(paraFalar(escrito), falado, escrito);
  // Here paraLerEmVoz works on the text first, and the amount must still come out in full:
  // 23,456.70 is read as a quantity and not digit by digit like a code of five digits.
  equal(
    paraFalar(paraLerEmVoz('Hoje: R$ 23.456,70.')),
    'Hoje: vinte e três mil quatrocentos e cinquenta e seis reais e setenta centavos.',
  );
});

test('a number in words has its "e" where it belongs, and a gender', () => {
  // Round hundreds and rests below 100 take the "e", others do not: 1100 is "mil e cem", 1101 "mil
  // cento e um". The rows with null lie above the range, below zero, or are no whole numbers, and
  // the gender must not change that.
  for (const [numero, masculino, feminino] of [
    [0, 'zero', 'zero'],
    [120, 'cento e vinte', 'cento e vinte'],
    [221, 'duzentos e vinte e um', 'duzentas e vinte e uma'],
    [1020, 'mil e vinte', 'mil e vinte'],
    [1100, 'mil e cem', 'mil e cem'],
    [1101, 'mil cento e um', 'mil cento e uma'],
    [202_000, 'duzentos e dois mil', 'duzentas e duas mil'],
    [1_500_000, 'um milhão quinhentos mil', 'um milhão quinhentas mil'],
    [2_000_500, 'dois milhões e quinhentos', 'dois milhões e quinhentas'],
    [1e9, null, null],
    [-1, null, null],
    [1.5, null, null],
    [Number.NaN, null, null],
  ] as const) {
    // Called without options, so this also holds the masculine as the default.
    equal(porExtenso(numero), masculino);
    equal(porExtenso(numero, { feminino: true }), feminino);
  }
});

test('a text is tidied for the voice, and nothing is spoken where there are no words', () => {
  // The third value is how many frames the voice goes on after its end. Words are counted before
  // the closing mark is added: four give 5, five give 3. In the last row the comma inside the
  // quotes turns into a full stop, and the closing quote stays behind it.
  for (const [escrito, texto, depoisDoFim] of [
    ['oi', 'Oi.', 5],
    ['um dois três quatro', 'Um dois três quatro.', 5],
    ['um dois três quatro cinco', 'Um dois três quatro cinco.', 3],
    ['  “Oi!”,\n tudo\u00a0 bem (sim)', 'Oi! tudo bem sim.', 5],
    ['Vamos lá --', 'Vamos lá.', 5],
    ['tudo certo…', 'Tudo certo…', 5],
    ['ele disse ’oi’', "Ele disse 'oi'.", 5],
    ["ele disse 'oi,'", "Ele disse 'oi.'", 5],
  ] as const) {
    deepEqual(prepararTexto(escrito), { texto, depoisDoFim });
  }
  // None of these holds a letter or a digit, so the answer is null and not an empty sentence.
  for (const mudo of ['', ' \n', '()', '👍', '— …']) equal(prepararTexto(mudo), null);
});

test('a long text is cut where a speaker breathes', () => {
  // Each word counts as one token, so the ceilings below can be checked by hand.
  const palavras = (texto: string) => texto.split(' ').length;
  const cortar = (texto: string, teto: number) => trechos(texto, palavras, teto);
  // The first two sentences make exactly three words and share a stretch; "Sim." would be the
  // fourth and starts a new one.
  deepEqual(cortar('Oi. Tudo bem? Sim.', 3), ['Oi. Tudo bem?', 'Sim.']);
  // The first sentence has eight words, over the ceiling of four, and is split at its commas.
  // Joining 3 and 3 or 3 and 2 would exceed four, but "sete oito." and "nove" make three and are
  // joined across the sentence end.
  deepEqual(cortar('um dois três, quatro cinco seis, sete oito. nove', 4), [
    'um dois três,',
    'quatro cinco seis,',
    'sete oito. nove',
  ]);
  // With no comma to cut at, the six words stay whole although the ceiling is three: the ceiling
  // yields to the sentence.
  deepEqual(cortar('um dois três quatro cinco seis', 3), ['um dois três quatro cinco seis']);
});
