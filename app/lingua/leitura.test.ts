/*
 * Checks how marked words become counted things, with the marks given by hand, one for each word
 * or sign. lerAtos mends them by their neighbours, cuts the words into acts and pairs counts with
 * names. The things are then written out as one line to compare, with “?” where there is no count.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { lerAtos } from './leitura/atos.ts';
import type { Marcada, Marcador } from './marcador/marcador.ts';
import { separarPalavras } from './marcador/palavras.ts';
import { abrirPalavrasDaLoja } from './marcador/palavrasDaLoja.ts';

/** Marks every word as it is told to: "q" counts, "p" names and "n" says how, "t" is talk, "+" begins another thing. */
const marcarComo =
  (marcas: string): Marcador =>
  (texto) =>
    separarPalavras(texto).map((palavra, i): Marcada => {
      const marca = marcas.split(' ')[i] ?? '';
      // Only the first letter gives the role, so “p” and “p+” differ in comeca alone; “.” and “t”
      // fall to resto.
      const papel = ({ q: 'quantia', p: 'coisa', n: 'jeito' } as const)[marca[0] ?? ''] ?? 'resto';
      const ato = marca === 't' ? 'conversa' : 'quer';
      return { ...palavra, rotulo: '', ato, papel, comeca: marca.endsWith('+'), certeza: 1 };
    });

// Some marks are left for lerAtos to mend: “meia” comes as a name, until “dúzia” behind it makes
// both one count of 6. In “8 esfihas, 4 de cada”, 4 for each of two names is 8, so both get 4.
for (const [texto, marcas, lidas] of [
  ['me vê 2 cocas e um kibe', '. . q p+ . q p+', '2 cocas; 1 kibe'],
  ['coca 2, guaraná 3', 'p+ q . p+ q', '2 coca; 3 guarana'],
  ['coca, 2 guaraná', 'p+ . q p+', '? coca; 2 guarana'],
  ['isca 2 porção batata 1 e 3 chopps', 'p+ q . p+ q . q p+', '2 isca; 1 batata; 3 chopps'],
  ['kibe coxinha', 'p+ p+', '? kibe; ? coxinha'],
  ['1 cento de bucha e 2 pregos', 'q p+ . p+ . q p+', '1 cento de bucha; 2 pregos'],
  ['manda 2 bem geladas', '. q n n', '2  (bem geladas)'],
  ['x-tudo sem ovo e meia dúzia de pão', 'p+ p n n . q q . p+', '? x tudo (sem ovo); 6 pao'],
  ['uma cerveja polar por favor', 'q p+ . . .', '1 cerveja polar'],
  ['um pf de peixe pf', 'q p+ p p .', '1 pf de peixe'],
  ['quero coxinha também amigo', '. p+ . .', '? coxinha'],
  ['8 esfihas, 4 de cada: carne e queijo', 'q p+ . q q q . p+ . p+', '8 esfihas; 4 carne; 4 queijo'],
  ['um bolo, meia dúzia de pão', 'q p+ . p+ q+ . p+', '1 bolo; 6 pao'],
  ['1, 2 e 7', 'q . p+ . .', '? 1; ? 2; ? 7'],
  ['feltro, enchimento e cola', 'p+ . . . p+', '? feltro; ? enchimento; ? cola'],
  [
    'ela pediu: detergente, esponja, por favor, sabão',
    't t t t t p+ . . . . p+',
    '? detergente; ? esponja; ? sabao',
  ],
] as const) {
  it(`finds what is counted in “${texto}”`, () => {
    const atos = lerAtos(texto, { marcar: marcarComo(marcas), pergunta: '', loja: abrirPalavrasDaLoja([]) });
    // “ela pediu:” stays an act of talk before the order, so the first act will not do.
    const ato = atos.find(({ ato }) => ato === 'quer');
    const ditas = ato?.coisas.map(
      ({ termo, quantia, jeitos }) =>
        `${quantia?.valor ?? '?'} ${termo}${jeitos.length > 0 ? ` (${jeitos.join(', ')})` : ''}`,
    );
    assert.equal(ditas?.join('; '), lidas);
  });
}

it('a measure belongs to the name that the shop sells in it', () => {
  const loja = abrirPalavrasDaLoja(['Arroz Tio João 5kg', 'Feijão Preto 1kg', 'Tomate kg']);
  const ler = (texto: string, marcas: string) =>
    lerAtos(texto, { marcar: marcarComo(marcas), pergunta: '', loja })[0]?.coisas.map(
      ({ termo, quantia }) => `${quantia?.valor ?? '?'} ${termo}`,
    );
  // “5kg” stands in a product with arroz and in none with feijão, so it joins the name and counts
  // nothing.
  assert.deepEqual(ler('arroz 5kg feijão', 'p+ q p+'), ['? arroz 5kg', '? feijao']);
  // No feijão is sold in 2kg, so it stays a count; with both names as close and no count after
  // them, the later one gets it.
  assert.deepEqual(ler('feijão 2kg tomate', 'p+ q p+'), ['? feijao', '2 tomate']);
});
