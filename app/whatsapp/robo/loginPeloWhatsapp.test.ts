/*
 * Tries sign-in codes at three depths: reading one out of a text, turning the server's answer into
 * words or silence, and holding back under a flood. The first test calls the reader alone. The
 * other two run a whole robot from `abrirLoja`, with the confirm route replaced, and look at what
 * was posted and what was said.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { codigoDeLogin } from './loginPeloWhatsapp.ts';
import { ANA, abrirLoja } from './lojaDeProva.ts';

test('a sign-in code is read as people send it, and no other number is taken for one', () => {
  // Up to twelve characters that are neither digits nor plain letters may stand before the first
  // digit, and one space, dot or hyphen between two digits.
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
  // Each of these misses by one rule: 7305412 has a seventh digit, "730  541" two spaces in a row,
  // "reentrar" no word boundary, and the dotted one 15 characters before its code where 12 may
  // stand.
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
  // A null answer makes the route throw after it has noted the body, as a line that is cut does.
  // Null as the expected words means silence.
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
    // True comes back at once and says just that the message was a code; the call to the server is
    // still on its way.
    assert.equal(loja.robo.atendimento.confirmarLogin({ ...mensagem, tipo: 'texto', chegouEm: 0 }), true);
    await new Promise((pronto) => setTimeout(pronto, 20));
    assert.deepEqual(corpos, [{ codigo: '730541', telefone: ANA, nome: 'Ana' }]);
    assert.equal(loja.ditas.length, dito ? 1 : 0);
    if (dito) assert.match(loja.ditas[0] ?? '', dito);
  }
});

test('hundreds of messages bring a handful of answers, one after the other, also while the attendant is off', async () => {
  const CONFIRMAR = 'POST /api/stores/loja1/login-pelo-whatsapp/confirmar';
  const loja = abrirLoja({
    atendente: { ligado: false },
    rotas: { [CONFIRMAR]: () => Response.json({ error: 'não há' }, { status: 404 }) },
    // Waits yield to the event loop here, so that answers running side by side would get the
    // chance to overlap.
    demora: () => new Promise(setImmediate),
    async enviar(_, texto) {
      // `falando` counts the sends under way and `juntos` keeps their highest number; 1 at the end
      // means that no two overlapped.
      falando += 1;
      juntos = Math.max(juntos, falando);
      await new Promise(setImmediate);
      falando -= 1;
      respostas.push(texto);
      return { ok: true, id: null, conversa: null };
    },
  });
  let [falando, juntos] = [0, 0];
  const respostas: string[] = [];
  const { atendimento, avisarOStatus } = loja.robo;
  await loja.escrever('oi');
  await avisarOStatus({ id: 'p9', numero: 9, cliente_telefone: ANA, status: 'accepted' }, 'accepted');
  // Whatever the greeting and the status notice brought is dropped, so the count below starts at
  // zero.
  respostas.length = 0;
  const mensagem = { telefone: ANA, nome: 'Ana', minha: false, tipo: 'texto', chegouEm: 0 } as const;
  for (let vez = 0; vez < 300; vez++) {
    const texto = vez % 2 ? 'entrar 123456' : 'cadê meu pedido?';
    const chegou = { ...mensagem, id: `s${vez}`, texto, quando: loja.relogio.agora };
    // Odd turns are codes, even ones go to the attendant's queue: 150 of each, without waiting for
    // any.
    if (!atendimento.confirmarLogin(chegou)) void atendimento.atenderEmOrdem(chegou);
  }
  await atendimento.atenderEmOrdem({ ...mensagem, id: 'fim', texto: 'fim', quando: loja.relogio.agora });
  // Both kinds of message draw on the same ten answers.
  assert.deepEqual([respostas.length, juntos], [10, 1]);
  assert.ok(loja.pedidos.filter((pedido) => pedido === CONFIRMAR).length <= 50);
});
