import assert from 'node:assert/strict';
import { it } from 'node:test';
import { criarPrateleira } from './balcao/coisas/prateleira.ts';
import { entender } from './balcao/entender.ts';
import { noBalcao } from './balcao/lembrado.ts';
import { catalogoDoCaixa } from './catalogoDoCaixa.ts';

const prateleira = criarPrateleira()(catalogoDoCaixa(['X SALADA', 16], ['COCA LATA', 6], ['CAFE COADO', 4]));
const linhas = prateleira.produtos.map((produto) => ({ ...produto, quantidade: 1 }));

it('does nothing that a sentence forbids, and what stands close to it', () => {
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
    ['quando ela voltar cobra no débito', ''],
  ] as const) {
    const { acoes, pergunta } = entender(dita, noBalcao(prateleira, linhas), null);
    const perguntadas = pergunta?.tipo === 'certo' ? pergunta.acoes : [];
    const feitas = acoes.length > 0 || !faz ? acoes : perguntadas;
    assert.equal(feitas.map(({ tipo }) => tipo).join(), faz, dita);
  }
});
