import assert from 'node:assert/strict';
import { test } from 'node:test';
import { codigoDeLogin } from './loginPeloWhatsapp.ts';
import { ANA, abrirLoja } from './lojaDeProva.ts';

test('a sign-in code is read as people send it, and no other number is taken for one', () => {
  for (const texto of [
    'Entrar 730541',
    'ENTRAR: 730541',
    'entrar\n730541',
    'Entrar 730 541',
    'entrar 7-3-0-5-4-1',
    'oi! quero entrar 👉 730.541 obrigada',
  ]) {
    assert.equal(codigoDeLogin(texto), '730541', texto);
  }
  for (const texto of [
    '730541',
    'comanda 730541',
    'entrar 73054',
    'entrar 7305412',
    'entrar 730  541',
    'reentrar 730541',
    'entrar em contato 11 98888-7777',
    'entrar . . . . . . . 730541',
    '',
  ]) {
    assert.equal(codigoDeLogin(texto), null, texto);
  }
});

test('whoever sends the code on her screen is told that she is in, and only the server calls a code void', async () => {
  const CONFIRMAR = 'POST /api/stores/loja1/login-pelo-whatsapp/confirmar';
  for (const [resposta, dito] of [
    [
      [200, { nome: 'Ana Maria Prado', repetido: false }],
      /^Pronto, Ana Maria! Você já está dentro do site de Mercadinho ✅/,
    ],
    [[200, { repetido: true }], null],
    [[404, { error: 'não há' }], /não vale mais/],
    [[409, { error: 'de outro' }], /não vale mais/],
    [[500, {}], null],
    [null, null],
  ] as const) {
    const corpos: unknown[] = [];
    const loja = abrirLoja({
      rotas: {
        async [CONFIRMAR](pedido) {
          corpos.push(await pedido.json());
          if (!resposta) throw new TypeError('cortou');
          return Response.json(resposta[1], { status: resposta[0] });
        },
      },
    });
    const mensagem = { texto: 'Entrar 730541', telefone: ANA, nome: 'Ana', minha: false, quando: 0, id: 'm' };
    assert.equal(loja.robo.atendimento.confirmarLogin({ ...mensagem, tipo: 'texto', chegouEm: 0 }), true);
    await new Promise((pronto) => setTimeout(pronto, 20));
    assert.deepEqual(corpos, [{ codigo: '730541', telefone: ANA, nome: 'Ana' }]);
    assert.equal(loja.ditas.length, dito ? 1 : 0);
    if (dito) assert.match(loja.ditas[0] ?? '', dito);
  }
});
