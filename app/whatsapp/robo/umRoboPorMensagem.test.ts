/*
 * Checks how the shop's computers settle which of them answers a message. The first test hands
 * `estaMensagemEMinha` a made-up `fetch` and looks at both the verdict and the body sent. The
 * second opens two shops over one judge kept in memory, so that claims, head starts and the change
 * of computer run together.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { ANA, ASSUMIR, abrirLoja } from './lojaDeProva.ts';
import { aparelhoDoWhatsapp, estaMensagemEMinha, idParaOJuiz } from './umRoboPorMensagem.ts';

test('only a clear "no" of the judge silences the robot', async () => {
  const pedido = { loja: 'loja1', aparelho: 'a7', mensagem: 'AB.C/ 1' };
  // `ok` true, `meu` false and a successful status must come together; a missing field, a 500, a
  // page instead of JSON or a broken connection leaves the message with this computer.
  for (const [resposta, minha] of [
    [() => Response.json({ ok: true, meu: false }), false],
    [() => Response.json({ ok: true, meu: true }), true],
    [() => Response.json({ ok: true }), true],
    [() => Response.json({ meu: false }), true],
    [() => Response.json({ ok: true, meu: false }, { status: 500 }), true],
    [() => new Response('<h1>Entre na rede</h1>'), true],
    [() => Promise.reject(new TypeError('cortou')), true],
  ] as const) {
    const corpos: unknown[] = [];
    const buscar: typeof fetch = async (_, opcoes) => {
      corpos.push(JSON.parse(String(opcoes?.body)));
      return resposta();
    };
    const opcoes = { juiz: 'https://juiz.teste.example', buscar };
    assert.equal(await estaMensagemEMinha(pedido, opcoes), minha);
    assert.deepEqual(corpos, [{ ...pedido, mensagem: 'ABC1' }]);
    // An empty part ends the claim before `buscar` is called, so the count stays at one.
    assert.equal(await estaMensagemEMinha({ ...pedido, loja: '' }, opcoes), true);
    assert.equal(corpos.length, 1, 'there was nothing to claim with');
  }
  assert.deepEqual(['5511:23@s.whatsapp.net', '5511@s.whatsapp.net', null].map(aparelhoDoWhatsapp), [
    'a23',
    '',
    '',
  ]);
  assert.equal(idParaOJuiz('x'.repeat(200)).length, 128);
});

test('of two computers one answers, keeps the cart of its chat, and is replaced when it is off', async () => {
  const donos = new Map<string, string>();
  const juiz = async (pedido: Request) => {
    const { aparelho, mensagem } = await pedido.json();
    // The first device to ask keeps the message, and would hear yes again if it asked twice.
    if (!donos.has(mensagem)) donos.set(mensagem, aparelho);
    return Response.json({ ok: true, meu: donos.get(mensagem) === aparelho });
  };
  // A wait of 1500 ms lasts 30 here.
  const abrir = (aparelho: number) =>
    abrirLoja({ aparelho, rotas: { [ASSUMIR]: juiz }, demora: (ms) => pausa(ms / 50) });
  const caixa = abrir(1);
  const escritorio = abrir(2);
  let vez = 0;
  /** Each message reaches both, the second of them first. */
  const chega = async (texto: string, ligadas = [escritorio, caixa]) => {
    // Both computers get the same id, or their claims would never meet at the judge.
    const id = `m${++vez}`;
    return (await Promise.all(ligadas.map((loja) => loja.escrever(texto, { id })))).map((ditas) =>
      ditas.join(),
    );
  };
  // The counter's computer had the chat first.
  const [, primeira] = await chega('quero 2 coxinha', [caixa, escritorio]).then((ditas) => ditas.reverse());
  assert.match(primeira ?? '', /2x Coxinha/);
  for (const texto of ['mais uma skol', 'fechar']) {
    // `escritorio` hears it first but waits, having lost this chat's last message, and `caixa`
    // claims meanwhile.
    const [doEscritorio, daCaixa] = await chega(texto);
    assert.equal(doEscritorio, '');
    assert.match(daCaixa ?? '', /Coxinha/);
  }
  assert.equal(escritorio.robo.presenca(ANA).faz, 'noutro-computador');
  // Nobody else claims this one, so `escritorio` wins it after its wait, which also clears its
  // note about the other computer.
  const [sozinho] = await chega('quero 2 coxinha', [escritorio]);
  assert.match(sozinho ?? '', /2x Coxinha/);
  assert.equal(escritorio.robo.presenca(ANA).faz, 'responde');

  caixa.atendente.configurar({ ligado: false });
  for (const texto of ['mais uma skol', 'fechar']) {
    const [daCaixa, doEscritorio] = await chega(texto, [caixa, escritorio]);
    assert.equal(daCaixa, '');
    assert.match(doEscritorio ?? '', /Coxinha/, 'the one whose robot is off takes no message away');
  }
  assert.equal(caixa.robo.presenca(ANA).faz, 'desligado');
});
