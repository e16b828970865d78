import assert from 'node:assert/strict';
import { test } from 'node:test';
import { precisaDoTexto, textoParaFalar } from './textoFalado.ts';

const ESCOLHA = `Qual delas?

*1.* CERVEJA AMSTEL 269ML CX12UN — R$ 39,99
*2.* CERVEJA AMSTEL 350ML UN — R$ 4,50
*3.* CERVEJA AMSTEL LN — R$ 6,00

Responda com o *número*.`;

test('an answer is spoken as somebody at the counter would say it', () => {
  for (const [escrito, falado] of [
    [
      'Oi! 👋 Aqui é o atendimento automático do *Vendral*.\n*1* — Fazer um pedido\n*2* — Horário',
      'Oi! Aqui é o atendimento automático do Vendral. 1, Fazer um pedido. 2, Horário.',
    ],
    [
      'Anotei ✅\n• 2x Coxinha — R$ 11,80\n\n*Total: R$ 11,80*\nPosso fechar?',
      'Anotei. 2 Coxinha, R$ 11,80. O total ficou R$ 11,80. Posso fechar?',
    ],
    [ESCOLHA, 'Qual delas? As opções estão aqui por escrito, é só responder com o número.'],
    [
      'Anotei:\n• A — R$ 1,00\n• B — R$ 2,00\n• C — R$ 3,00\nTotal: R$ 6,00',
      'Anotei. São 3 itens, estão aqui por escrito. O total ficou R$ 6,00.',
    ],
    [
      '• 5x CERVEJA AMSTEL 350ML UN — R$ 22,50\n• ÁGUA-DE-COCO FD6 CX12UN — R$ 39,99',
      '5 cerveja amstel 350ML, R$ 22,50. água-de-coco fardo com 6 caixa com 12, R$ 39,99.',
    ],
    [
      'Pague em https://pagar.exemplo.example/x?y=1 ou escreva para loja@exemplo.example 🇧🇷',
      'Pague em ou escreva para. Te mandei por escrito também.',
    ],
  ] as const) {
    assert.equal(textoParaFalar(escrito), falado);
  }
});

test('what has no words, or too many, is only written', () => {
  assert.equal(textoParaFalar('a'.repeat(449)), `${'a'.repeat(449)}.`);
  for (const texto of ['', ' \n ', '👍🏽 *  *', 'a'.repeat(450)]) assert.equal(textoParaFalar(texto), null);
});

test('what is looked at again goes in writing too', () => {
  for (const texto of [
    ESCOLHA,
    'Total: R$ 17,80',
    'um\n\ndois\ntrês',
    'Código 12345',
    'chave 123.456.789-00',
    'veja www.exemplo.example',
    'escreva para loja@exemplo.example',
  ]) {
    assert.equal(precisaDoTexto(texto), true, texto);
  }
  for (const texto of [
    'Olha, não entendi o seu áudio, pode falar de novo?',
    'Abrimos às 18h.',
    'Tudo certo!\nObrigado.',
    '',
  ]) {
    assert.equal(precisaDoTexto(texto), false, texto);
  }
});

test('a very long message costs no more than its length', () => {
  const inicio = performance.now();
  for (const texto of ['@', 'a@', ' ', ': ', '1', 'A-']) textoParaFalar(texto.repeat(20_000));
  assert.ok(performance.now() - inicio < 500);
});
