/*
 * Checks that sentences which forbid, ask or merely tell something do not change the sale, while
 * close neighbours of them still do. The first test sends raw sentences through `entender`; the
 * second gives `naoPodeSer` a finished exchange to judge.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { criarPrateleira } from './balcao/coisas/prateleira.ts';
import type { Desfecho } from './balcao/desfechos.ts';
import { entender } from './balcao/entender.ts';
import { noBalcao } from './balcao/lembrado.ts';
import { catalogoDoCaixa } from './catalogoDoCaixa.ts';
import { naoPodeSer } from './naoPodeSer.ts';

const prateleira = criarPrateleira()(catalogoDoCaixa(['X SALADA', 16], ['COCA LATA', 6], ['CAFE COADO', 4]));
/**
 * One of each is in the sale, so that there is something to take out or charge for.
 */
const linhas = prateleira.produtos.map((produto) => ({ ...produto, quantidade: 1 }));

it('does nothing that a sentence forbids, and what stands close to it', () => {
  // An empty string means that no action may come out.
  for (const [dita, faz] of [
    ['sem salada', ''],
    ['sem a coca', 'tirar'],
    ['Não cobra ainda, ele vai pagar no pix.', ''],
    ['não, pode fechar no pix', 'cobrar'],
    ['estorna o pix', ''],
    ['não precisa tirar a coca', ''],
    ['tira a coca', 'tirar'],
    ['Vai pagar no pix?', ''],
    ['ele paga na entrega em dinheiro', ''],
    ['ela só me deu dez reais dá', ''],
    ['deu trinta', ''],
    ['tu vai querer mais um café', ''],
    ['quando ela voltar cobra no débito', ''],
  ] as const) {
    const { acoes, pergunta } = entender(dita, noBalcao(prateleira, linhas), null);
    const perguntadas = pergunta?.tipo === 'certo' ? pergunta.acoes : [];
    // Where an action is expected, one that is first asked about counts too. Where none is, only
    // what would be done at once is looked at, and a question may remain.
    const feitas = acoes.length > 0 || !faz ? acoes : perguntadas;
    assert.equal(feitas.map(({ tipo }) => tipo).join(), faz, dita);
  }
});

it('exchanges a thing for the nearest one that has what was said', () => {
  const refrigerantes = criarPrateleira()(
    catalogoDoCaixa(
      ['COCA COLA LATA 350ML', 6],
      ['COCA COLA 2L', 12],
      ['COCA COLA ZERO 2L', 12],
      ['SPRITE 2L', 11],
    ),
  );
  // The gap skips COCA COLA ZERO 2L.
  const [coca, outra, , sprite] = refrigerantes.produtos;
  assert.ok(coca && outra && sprite);
  const naVenda = noBalcao(refrigerantes, [{ ...coca, quantidade: 1 }]);
  // Only the order matters to this rule; the rest fills the type.
  const troca = (entra: typeof sprite): Desfecho => ({
    ...{ ordem: { acoes: [{ tipo: 'trocar', sai: coca, entra }], falas: [], pergunta: null } },
    ...{ leitura: { atos: [], palavras: [], atras: 0 }, releitura: 'par', origem: 'lida', parte: 1 },
  });
  const dita = 'troca a coca lata pela de dois litros';
  // Sprite has the 2 but shares no word with the can, while COCA COLA 2L has the 2 and shares
  // "coca" and "cola". For that one no other shares more: the Zero only draws level.
  assert.equal(naoPodeSer(troca(sprite), naVenda, dita), true);
  assert.equal(naoPodeSer(troca(outra), naVenda, dita), false);
});
