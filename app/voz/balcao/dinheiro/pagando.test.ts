/*
 * Splits spoken sentences into goods and payment with both readers at once, the one for a payment
 * behind the goods and the one for a payment in front. Each row holds a sentence and the splits
 * that must be among those found.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { pagandoAtras, pagandoNaFrente } from './pagando.ts';

it('tells how goods may be paid for from the goods', () => {
  for (const [dita, ...esperadas] of [
    ['uma água sanitária deu dez', 'uma água sanitária | 10'],
    ['um suco um, deu dez', 'um suco um, | 10'],
    ['seis pães com uma nota de vinte', 'seis pães | 20'],
    ['duas camisas ele deu duas notas de cinquenta', 'duas camisas | 100'],
    ['dois cafés no pix', 'dois cafés | pix'],
    ['recarga de vinte no pix', 'recarga de vinte | pix', 'recarga | pix 20'],
    ['com uma nota de cem dois cafés e uma torta', 'dois cafés e uma torta | 100'],
    ['o moço deu dez, um espresso', 'um espresso | 10'],
    ['água e suco, quinze', 'água e suco, | 15'],
    ['um colar quarenta e cinco, me deu cinquenta', 'um colar | 50'],
    ['suporte e cabo, cem reais na mão', 'suporte e cabo, | 100'],
    ['bota dois cafés'],
    ['no pix'],
  ] as const) {
    // "Recarga de vinte no pix" gives two splits, as "vinte" may name the goods or be the sum: one
    // ends before "no", the other before "de".
    const achadas = [...pagandoAtras(dita), ...pagandoNaFrente(dita)].map(
      ({ resto, paga: { coisas, valores } }) =>
        [`${resto} |`, ...coisas.map(({ termo }) => termo), ...valores.map((um) => um?.reais)].join(' '),
    );
    for (const esperada of esperadas) assert.ok(achadas.includes(esperada), `${dita}: ${achadas.join('; ')}`);
    // A row without splits demands that both readers find nothing.
    assert.ok(esperadas.length > 0 || achadas.length === 0, `${dita}: ${achadas.join('; ')}`);
  }
});
