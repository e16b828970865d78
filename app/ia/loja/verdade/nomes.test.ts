/*
 * Checks that everyday wordings lead to the right product and count, in a small catalogue whose
 * names are easily confused.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { abrirNomes } from './nomes.ts';

const nomear = abrirNomes(
  [
    'Gelo 5kg',
    'Coco Gelado',
    'Gás P13',
    'Gás P5',
    'Cento de Brigadeiro',
    'Balanceamento por Roda',
    'Cloro 5L',
    'Vinagre Litro',
    'Marmita G',
  ].map(
    (nome): BotCatalogItem => ({
      id: nome,
      nome,
      preco: 10,
      apelidos: '',
      categoria: '',
      em_promocao: false,
      esgotado: false,
      com_escolha: false,
    }),
  ),
);

// Words are split at spaces, so they are written without accents or punctuation. Where a hundred
// is sold as one, 300 makes 3.
for (const [dita, nome, quantas] of [
  ['o gelo acabou', 'Gelo 5kg', null],
  ['temos coco geladinho', 'Coco Gelado', null],
  ['tem o p 13', 'Gás P13', null],
  ['anotei um cento de brigadeiro', 'Cento de Brigadeiro', 1],
  ['300 brigadeiros', 'Cento de Brigadeiro', 3],
  ['o cloro de 5 litros', 'Cloro 5L', null],
  ['a g custa mais', 'Marmita G', null],
  ['balanceamento das quatro rodas', 'Balanceamento por Roda', 4],
] as const) {
  test(`“${dita}” names ${quantas ?? ''} ${nome}`, () => {
    const achados = nomear(dita.split(' ')).map((um) => [um.possiveis.map((qual) => qual.nome), um.quantas]);
    // Comparing the whole list also fails the test when a second, unwanted name is found.
    assert.deepEqual(achados, [[[nome], quantas]]);
  });
}
