/*
 * Plays the connection's whole life against a made-up library, with real folders in the temporary
 * directory. `montar` builds the connection and collects the handlers handed over at each opening;
 * a test connects first and then speaks as WhatsApp through `ultimo()`. What comes of it is read
 * from the states announced, the number of clients opened and the calls noted in `feito`.
 * Reconnection waits on a mocked clock, so a test moves time with `tick` and then lets the pending
 * promises run with `sossegar`.
 */
import assert from 'node:assert/strict';
import { existsSync, mkdirSync, mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type TestContext, test } from 'node:test';
import type { InboxMessage } from '../conversas.ts';
import type { ClienteWhatsapp, EventosDoCliente } from './cliente.ts';
import { escolherFabricaDoSocket } from './clienteDoWhatsapp.ts';
import { ConexaoWhatsapp, type OpcoesDaConexao } from './conexao.ts';
import { temSessaoGravada } from './sessao.ts';
import type { EventoDeEstado, TextSendResult } from './tipos.ts';

const ANA = '5511988887777';

/** A library whose clients do nothing by themselves: each test says what they report. */
function montar(t: TestContext, opcoes: Partial<OpcoesDaConexao> = {}) {
  // `setImmediate` and `Date.now` stay real: `sossegar` depends on the first, and the ages of
  // messages are counted from the second.
  t.mock.timers.enable({ apis: ['setTimeout'] });
  const clientes: EventosDoCliente[] = [];
  const feito: string[] = [];
  const estados: Omit<EventoDeEstado, 'tipo'>[] = [];
  let defeito: Error | null = null;
  // The session's folder lies inside a fresh directory and does not exist yet: `conectar` makes
  // it, so a test that writes `creds.json` earlier has to make it first.
  const conexao = new ConexaoWhatsapp({
    pastaDaSessao: join(mkdtempSync(join(tmpdir(), 'razidi-')), 'whatsapp-sessao'),
    aoMudar: (evento) => {
      if (evento.tipo === 'estado') estados.push(evento);
    },
    desenharQr: async (texto) => `imagem de ${texto}`,
    carregarBiblioteca: async () => {
      // Looked at on each load, so `falharCom` can break one attempt and mend the next on the same
      // connection.
      if (defeito) throw defeito;
      return {
        codificar: () => new Uint8Array(),
        decodificar: () => null,
        versaoDeAgora: async () => null,
        lerPareamento: async () => ({
          abrir(_, eventos) {
            clientes.push(eventos);
            // Holds just what these tests reach. A call to another method of the client would
            // throw, as the cast hides that it is absent.
            const cliente: Partial<ClienteWhatsapp> = {
              // Carries the device after the colon. `abriu` cuts at the first ":" or "@", which
              // leaves 5511999990000 as `meuNumero`.
              meuId: () => '5511999990000:7@s.whatsapp.net',
              encerrar: () => feito.push('encerrou'),
              enviar: async () => {},
              reenviar: async (_, id) => {
                feito.push(`reenviou ${id}`);
              },
              sair: async () => {
                feito.push('saiu');
              },
            };
            return cliente as ClienteWhatsapp;
          },
        }),
      };
    },
    ...opcoes,
  });
  return {
    conexao,
    feito,
    estados,
    clientes,
    ultimo: () => clientes.at(-1) ?? assert.fail('nobody connected'),
    falharCom: (erro: Error | null) => {
      defeito = erro;
    },
  };
}

/**
 * An immediate runs after the promise callbacks already queued, and those they queue in turn, so a
 * chain of resolved promises is through by then.
 */
const sossegar = () => new Promise(setImmediate);

test('the way back takes longer each time, and starts anew after a connection', async (t) => {
  const { conexao, estados, clientes, ultimo } = montar(t);
  await conexao.conectar();
  // The socket is there by now, so this second call resolves without opening another client.
  await conexao.conectar();
  assert.equal(clientes.length, 1);

  const esperas: unknown[] = [];
  for (let i = 0; i < 7; i++) {
    ultimo().fechou('caiu');
    const { tentandoEm = 0 } = estados.at(-1) ?? {};
    esperas.push(tentandoEm);
    // Stops one millisecond short, at 1999 for a wait of 2 seconds, to show that nothing has
    // reconnected. The last millisecond then fires the timer.
    t.mock.timers.tick(tentandoEm * 1000 - 1);
    await sossegar();
    assert.equal(conexao.socket, null);
    t.mock.timers.tick(1);
    await sossegar();
  }
  // Seven falls meet a table of six waits: the index stops at the last entry, so the seventh waits
  // 120 again.
  assert.deepEqual(esperas, [2, 5, 10, 30, 60, 120, 120]);

  ultimo().abriu();
  assert.partialDeepStrictEqual(estados.at(-1), { estado: 'ligado', meuNumero: '5511999990000' });
  ultimo().fechou('caiu');
  assert.equal(estados.at(-1)?.tentandoEm, 2);
  // The fall just above has set a timer of 2 seconds, which this must cancel. 300 seconds outlast
  // the longest wait, and the count stays at 8: the first client and seven returns.
  conexao.guardarSessao();
  t.mock.timers.tick(300_000);
  await sossegar();
  assert.equal(clientes.length, 8);
});

test('a folder that is held for a moment does not end the reconnection, and the button hears of it', async (t) => {
  const { conexao, estados, clientes, falharCom } = montar(t);
  falharCom(new Error('EBUSY'));
  // `conectar` hands the failure to its caller and sets no timer. `reconectar` meets the same
  // failure, swallows it and plans the next attempt, the first wait being 2 seconds.
  await assert.rejects(conexao.conectar(), /EBUSY/);
  await conexao.reconectar();
  assert.partialDeepStrictEqual(estados.at(-1), { estado: 'caiu', tentandoEm: 2 });
  falharCom(null);
  t.mock.timers.tick(2000);
  await sossegar();
  assert.equal(clientes.length, 1);
});

test('a pairing code shows only while somebody may still read it', async (t) => {
  // Holds back each drawing under its text, so that the test chooses the order in which they
  // finish.
  const desenhos = new Map<string, (imagem: string) => void>();
  const { conexao, estados, ultimo } = montar(t, {
    desenharQr: (texto) => new Promise((pronto) => desenhos.set(texto, pronto)),
  });
  await conexao.conectar();
  ultimo().qr('1');
  ultimo().qr('2');
  // The newer code is drawn first and shown. The older drawing comes in afterwards and is dropped,
  // because `textoDoQr` is already "2".
  desenhos.get('2')?.('segundo');
  await sossegar();
  desenhos.get('1')?.('primeiro');
  await sossegar();
  assert.partialDeepStrictEqual(conexao.situacao(), { estado: 'esperando-qr', qr: 'segundo' });

  // This drawing is still the latest when it ends, so the text does not rule it out: the state
  // does, being "ligado" by then.
  ultimo().qr('3');
  ultimo().abriu();
  desenhos.get('3')?.('terceiro');
  await sossegar();
  assert.partialDeepStrictEqual(conexao.situacao(), { estado: 'ligado', qr: null });
  assert.equal(estados.at(-1)?.estado, 'ligado');
});

test('leaving unpairs and stays quiet, whatever the old connection still says', async (t) => {
  const { conexao, estados, feito, clientes, ultimo } = montar(t);
  await conexao.conectar();
  ultimo().abriu();
  const antigo = ultimo();
  writeFileSync(join(conexao.pastaDaSessao, 'creds.json'), '{"registered":true}');

  // Not awaited, so that `conectar` starts during the farewell. It has to wait for `despedida`, or
  // the deletion would take away the folder of the new pairing.
  const saindo = conexao.desconectar();
  const voltando = conexao.conectar(); // the shopkeeper changes her mind
  await saindo;
  // Looked at before `voltando` is awaited, since the new opening makes the folder again.
  assert.equal(existsSync(conexao.pastaDaSessao), false);
  await voltando;
  assert.deepEqual(feito, ['saiu']);
  assert.equal(clientes.length, 2);
  // A newer opening has taken over, so this close must neither clear its socket nor plan a
  // reconnection.
  antigo.fechou('caiu');
  assert.equal(conexao.estado, 'abrindo');

  ultimo().fechou('removido-no-celular');
  assert.partialDeepStrictEqual(estados.at(-1), { motivo: 'desconectado-no-celular' });
  // No socket is left to log out, but the state is announced once more, this time without the
  // reason.
  await conexao.desconectar();
  assert.equal(estados.at(-1)?.motivo, undefined);
  t.mock.timers.tick(300_000);
  await sossegar();
  assert.equal(clientes.length, 2);
});

test('a program that ends while it connects leaves no connection behind', async (t) => {
  const { conexao, clientes } = montar(t);
  const abrindo = conexao.conectar();
  // Withdraws the opening while the library is still loading. `abrir` notices after that await and
  // returns quietly, so `abrindo` resolves instead of failing.
  conexao.guardarSessao();
  await abrindo;
  assert.equal(clientes.length, 0);
});

test('only a phone that read the code makes a paired session', () => {
  const pasta = mkdtempSync(join(tmpdir(), 'razidi-'));
  assert.equal(temSessaoGravada(join(pasta, 'nenhuma')), false);
  // An identity under `me` is enough even with `registered` false, and a file cut off in the
  // middle counts as unpaired instead of throwing.
  for (const [creds, pareada] of [
    ['{"registered":false}', false],
    ['{"registered":true}', true],
    ['{"registered":false,"me":{"id":"5511999990000:7@s.whatsapp.net"}}', true],
    ['{"registered":tr', false],
  ] as const) {
    writeFileSync(join(pasta, 'creds.json'), creds);
    assert.equal(temSessaoGravada(pasta), pareada, creds);
  }
});

test('the socket factory is found wherever the library keeps it, and never taken for something else', () => {
  const fabrica = () => {};
  for (const [cliente, achada] of [
    [{ makeWASocket: fabrica }, fabrica],
    [{ default: fabrica }, fabrica],
    [{ default: { makeWASocket: fabrica } }, fabrica],
    [{ default: { outra: fabrica } }, null],
    [{}, null],
    [undefined, null],
  ] as const) {
    assert.equal(escolherFabricaDoSocket(cliente), achada);
  }
});

test('an answer without a word from WhatsApp goes out over the next line, for an hour and not for another shop', async (t) => {
  let minutos = 0;
  const { conexao, feito, ultimo } = montar(t, { agora: () => Date.now() + minutos * 60_000 });
  await conexao.conectar();
  writeFileSync(join(conexao.pastaDaSessao, 'creds.json'), '{"registered":true}');
  const key = { remoteJid: `${ANA}@s.whatsapp.net`, id: 'A' };
  // Stored directly, with no receipt to follow, so the message stays unconfirmed. The store exists
  // after the first `conectar`; before it, the `?.` would skip this without a sound.
  const guardar = () => conexao.enviadas?.guardar({ key, message: {} }, {});
  await guardar();
  // Connecting by hand clears the timer that the fall has set. The resending starts in the
  // background of `abriu`, hence the pause at the end.
  const cairEVoltar = async () => {
    ultimo().fechou('caiu');
    await conexao.conectar();
    ultimo().abriu();
    await sossegar();
  };
  minutos = 59;
  await cairEVoltar();
  assert.deepEqual(feito, ['reenviou A']);
  minutos = 61;
  await cairEVoltar();
  assert.deepEqual(feito, ['reenviou A']);

  // Back within the hour and stored afresh, so age cannot be what holds the message back: the
  // forgotten session must be.
  minutos = 0;
  await guardar();
  conexao.esquecerSessao();
  await cairEVoltar();
  assert.deepEqual(feito, ['reenviou A']);
});

test('who was waiting when the program ended rings and reaches the robot, as soon as somebody can answer', async (t) => {
  const MINUTO = 60_000;
  const fala = (id: string, resto: Partial<InboxMessage> = {}): InboxMessage => ({
    ...{ id, telefone: ANA, nome: null, minha: false, quando: Date.now() - MINUTO, tipo: 'texto', texto: id },
    ...resto,
  });
  const daLoja = (resto?: Partial<InboxMessage>) => fala('loja', { minha: true, ...resto });
  const deManha = { quando: Date.now() - 60 * MINUTO };
  // Unread messages count from the end: with 1 unread of "a" and "b", just "b" waits. An hour-old
  // message is dropped from the inbox but still counts when it comes from `mensagensAnotadas`.
  for (const [caso, naoLidas, mensagens, anotadas, esperam] of [
    ['nobody has answered', 2, [fala('a'), fala('b')], [], ['a', 'b']],
    ['some of it was read', 1, [fala('a'), fala('b')], [], ['b']],
    ['all of it was read', 0, [fala('a')], [], []],
    ['the shop has answered', 2, [fala('a'), fala('b'), daLoja()], [], []],
    [
      'the robot had come to her first words',
      2,
      [fala('a'), fala('b'), daLoja({ responde: 'a' })],
      [],
      ['b'],
    ],
    ['WhatsApp refused the answer', 1, [fala('a'), daLoja({ recusada: true })], [], ['a']],
    ['she took it back', 1, [fala('a', { apagada: true })], [], []],
    ['an old matter', 1, [fala('a', deManha)], [], []],
    ['the power went as it came, for an hour', 0, [], [fala('a', deManha)], ['a']],
  ] as const) {
    const tocaram: unknown[] = [];
    const noRobo: unknown[] = [];
    const { conexao, ultimo } = montar(t, {
      conversasGuardadas: [{ telefone: ANA, naoLidas, mensagens }],
      mensagensAnotadas: anotadas,
      aoMudar: (evento) => evento.tipo === 'mensagem' && tocaram.push(evento.mensagem.id),
      atendimento: { atenderEmOrdem: ({ id }) => noRobo.push(id) },
    });
    mkdirSync(conexao.pastaDaSessao);
    writeFileSync(join(conexao.pastaDaSessao, 'creds.json'), '{"registered":true}');
    await conexao.conectar();
    assert.deepEqual(tocaram, [], caso);
    // Opened twice, because a line that falls and returns must not ring again: a repeated id would
    // make the lists longer than `esperam`.
    for (let vez = 0; vez < 2; vez++) ultimo().abriu();
    assert.deepEqual([tocaram, noRobo], [esperam, esperam], caso);
    conexao.guardarSessao();
    // The next case calls `montar` again, and Node refuses to enable mocked timers that are
    // already on.
    t.mock.timers.reset();
  }
});

test('an answer waits for the next line, but not what the shop writes, nor what is tried again anyway', async (t) => {
  const { conexao, ultimo } = montar(t, {
    atendimento: {
      // The send with an `id` fails at once without a line, while the one without waits. Should
      // the assertion between them fail, nothing is pushed and the last check of the test notices.
      async atenderEmOrdem({ telefone }) {
        const semLinha = conexao.enviar(telefone, 'Pedido feito!', { id: 'promessa' });
        assert.equal((await semLinha).ok, false);
        respostas.push(await conexao.enviar(telefone, 'tem sim'));
      },
    },
  });
  const respostas: TextSendResult[] = [];
  await conexao.conectar();
  const key = { remoteJid: `${ANA}@s.whatsapp.net`, id: 'A' };
  // Resolves although the robot's answer is still waiting: taking a message in must not depend on
  // answering it.
  await ultimo().mensagens([{ key, message: { conversation: 'tem?' }, messageTimestamp: 1 }]);
  assert.equal((await conexao.enviar(ANA, 'oi')).ok, false);
  await sossegar();
  assert.deepEqual(respostas, []);
  ultimo().abriu();
  await sossegar();
  assert.partialDeepStrictEqual(respostas, [{ ok: true }]);
});
