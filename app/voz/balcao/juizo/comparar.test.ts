/*
 * Checks how `comparar` lays the words of a sentence beside those of an outcome, on small shelves
 * made for the purpose. The first test turns the flat list of meetings into readable text and
 * looks for the expected ones; the second makes a sale so long that its description is cut, and
 * looks at the places that remain.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { catalogoDoCaixa } from '../../catalogoDoCaixa.ts';
import { criarPrateleira } from '../coisas/prateleira.ts';
import type { Desfecho } from '../desfechos.ts';
import { desfechosDe } from '../desfechos.ts';
import { noBalcao } from '../lembrado.ts';
import { comparar } from './comparar.ts';

const prateleira = criarPrateleira()(
  catalogoDoCaixa(['PRESUNTO KG', 9], ['REFRIG COCA LT 350ML', 6], ['REFRIG GUARANA LT 350ML', 6]),
);
const balcao = noBalcao(prateleira, []);
const entra = ({ ordem: { acoes } }: Desfecho, nome: RegExp) =>
  acoes.some((acao) => acao.tipo === 'colocar' && nome.test(acao.produto.nome));

/** Which words of a sentence meet which ones of the outcome that sells something. */
function encontros(dita: string, vendido: RegExp): string[] {
  const desfechos = desfechosDe(dita, balcao, null);
  const { ditas, feitas } = comparar(dita, desfechos, balcao, null);
  // Where no outcome sells the product, `findIndex` gives -1, both lists stay empty, and the
  // assertion fails for want of the meeting.
  const { palavras = [], encontros = [] } = feitas[desfechos.findIndex((um) => entra(um, vendido))] ?? {};
  // Meetings lie flat in threes: place in the sentence, place in the outcome, kind. With 0, 1, 6
  // the text is `duas-#:6`, as `#` stands for a count.
  return Array.from({ length: encontros.length / 3 }, (_, i) => {
    const [a = 0, b = 0, como] = encontros.slice(i * 3, i * 3 + 3);
    return `${ditas.palavras[a]}-${palavras[b]?.palavra}:${como}`;
  });
}

it('lays what was said beside what is done, whatever a register calls it', () => {
  for (const [dita, vendido, esperados] of [
    // The same thing, in a shorter word, and the same count.
    ['duas coca lata', /COCA/, ['duas-#:6', 'coca-coca:1', 'lata-lata:1']],
    ['dois refrigerante guaraná', /GUARANA/, ['dois-#:6', 'refrigerante-refrigerante:1']],
  ] as const) {
    const achados = encontros(dita, vendido);
    for (const um of esperados) assert.ok(achados.includes(um), `${dita}: ${um} in ${achados}`);
  }
});

it('keeps every place within a byte, however long the sale is that somebody gives up', () => {
  const longa = criarPrateleira()(
    catalogoDoCaixa(
      ...Array.from({ length: 30 }, (_, i) => [`CANETA ESFEROGRAFICA AZUL PONTA FINA CX COM ${i}`] as const),
    ),
  );
  const linhas = longa.produtos.map(({ id, nome }) => ({ id, nome, quantidade: 1 }));
  const cheio = { ...balcao, prateleira: longa, linhas };
  const dita = 'tira todas as canetas';
  const { feitas } = comparar(dita, desfechosDe(dita, cheio, null), cheio, null);
  const lugares = feitas.flatMap(({ encontros }) => encontros);
  // The sentence's own places and the kinds are small, so a number above 100 must be a place in
  // the outcome. Without that lower bound a short description would pass as well.
  assert.ok(Math.max(...lugares) > 100 && Math.max(...lugares) < 256);
});
