/*
 * Tests sending a video to a Chromecast against a simulated one on this computer: finding it,
 * loading, stopping and losing it, and then the bytes of both protocols alone. `loja` starts the
 * device and the video's server, waits until the search finds the device, and hands out `comecar`,
 * which opens a session. Failures while opening come back as a rejected promise; those after
 * loading end up in `quedas`.
 */
import assert from 'node:assert/strict';
import { type TestContext, test } from 'node:test';
import { esperar, esperarIgual } from '../../simulacao/computador/esperar.ts';
import { ligarChromecast } from '../../simulacao/tv/chromecast.ts';
import { transmitir } from './cast.ts';
import {
  aparelhosDosRegistros,
  lerNome,
  lerPacote,
  nomeEmBytes,
  pergunta,
  procurarChromecasts,
} from './mdns.ts';
import { type CastEnvelope, criarLeitor, desembrulhar, embrulhar } from './mensagemDoCast.ts';
import { abrirServidor } from './servidorDoVideo.ts';

async function loja(t: TestContext, nome: string) {
  const chromecast = await ligarChromecast({ nome });
  const servidor = await abrirServidor({ video: Buffer.from('as ofertas'), endereco: '127.0.0.1' });
  t.after(() => Promise.all([chromecast.desligar(), servidor.fechar()]));
  // One search may come too early, so it is repeated until the name shows up. All matches are
  // kept, which lets a test notice a device listed twice.
  const daqui = await esperar(async () => {
    const achados = await procurarChromecasts({ ms: 500, enderecos: ['127.0.0.1'] });
    const dele = achados.filter((um) => um.nome === nome);
    return dele.length > 0 && dele;
  });
  const [aparelho] = daqui;
  assert.ok(aparelho);
  const quedas: string[] = [];
  const comecar = (opcoes: { ms?: number; msEntreBatimentos?: number; sinal?: AbortSignal } = {}) =>
    transmitir({
      ip: aparelho.ip,
      porta: aparelho.porta,
      url: servidor.url,
      titulo: 'Ofertas',
      aoCair: (erro) => quedas.push(erro.message),
      ...opcoes,
    });
  return { chromecast, daqui, comecar, quedas };
}

test('a Chromecast stands in the list once, loads the video and lets go of it', async (t) => {
  const { chromecast, daqui, comecar, quedas } = await loja(t, 'TV do Balcão');
  assert.deepEqual(
    daqui.map(({ tipo, nome, modelo, ip }) => ({ tipo, nome, modelo, ip })),
    [{ tipo: 'cast', nome: 'TV do Balcão', modelo: 'Chromecast', ip: '127.0.0.1' }],
  );
  const sessao = await comecar();
  assert.equal(Buffer.from(chromecast.video() ?? []).toString(), 'as ofertas');
  await sessao.parar();
  await esperarIgual(() => chromecast.ligacoes(), 0);
  // The player needs its own CONNECT before the video is loaded there, while STOP goes to the
  // platform.
  assert.deepEqual(chromecast.ordens, [
    'CONNECT receiver-0',
    'LAUNCH receiver-0',
    'PONG receiver-0',
    'CONNECT transporte-1',
    'QUEUE_LOAD transporte-1',
    'STOP receiver-0',
  ]);
  assert.deepEqual(quedas, []);
});

test('a Chromecast that refuses, or says nothing, leaves no connection behind', async (t) => {
  const { chromecast, comecar } = await loja(t, 'TV difícil');
  chromecast.ficar('recusa');
  await assert.rejects(comecar(), { message: 'o Chromecast recusou o vídeo (LOAD_FAILED: 104)' });
  chromecast.ficar('calada');
  await assert.rejects(comecar({ ms: 200 }), { message: 'o Chromecast não respondeu a tempo' });
  // No `ms` here, so the deadline is 15 seconds away and the abort is what ends the attempt.
  const desisto = new AbortController();
  const meio = comecar({ sinal: desisto.signal });
  await esperar(() => chromecast.ligacoes(), { que: 'the connection' });
  desisto.abort();
  await assert.rejects(meio, { name: 'AbortError' });
  await esperarIgual(() => chromecast.ligacoes(), 0);
});

test('a Chromecast that another phone takes over, or that loses its power, is reported once', async (t) => {
  const { chromecast, comecar, quedas } = await loja(t, 'TV disputada');
  await comecar();
  chromecast.tomar();
  await esperarIgual(() => quedas, ['o Chromecast desligou a conexão']);
  // Four beats may go unanswered and the fifth ends the session: about 150 ms at this pace,
  // against 25 seconds at the usual one.
  await comecar({ msEntreBatimentos: 30 });
  chromecast.ficar('calada');
  await esperarIgual(() => quedas.slice(1), ['o Chromecast parou de responder']);
  await esperarIgual(() => chromecast.ligacoes(), 0);
});

test('messages are those of the protocol, however the bytes arrive', () => {
  const bytes = embrulhar({
    para: 'receiver-0',
    assunto: 'urn:x-cast:com.google.cast.tp.heartbeat',
    dados: { type: 'PING' },
  });
  // As another program of the same protocol writes it.
  const deOutro =
    '000000540800120873656e6465722d301a0a72656365697665722d30222775726e3a782d636173743a636f6d2e676f6f676c652e636173742e74702e6865617274626561742800320f7b2274797065223a2250494e47227d';
  assert.equal(bytes.toString('hex'), deOutro);

  const lidas: CastEnvelope[] = [];
  const ler = criarLeitor((mensagem) => lidas.push(mensagem));
  // Each `ç` takes two bytes, so a length counted in characters would cut this text in half.
  const longa = embrulhar({ para: 'x', assunto: 'y', dados: 'ç'.repeat(300) });
  // Announces two bytes that make no whole message; the reader must drop them and still deliver
  // the one behind.
  const estragada = Buffer.from([0, 0, 0, 2, 0x0d, 0]);
  const tudo = Buffer.concat([bytes, estragada, longa]);
  for (const [de, ate] of [
    [0, 7],
    [7, 40],
    [40, tudo.length],
  ])
    ler(tudo.subarray(de, ate));
  assert.deepEqual(
    lidas.map(({ dados }) => dados),
    [{ type: 'PING' }, 'ç'.repeat(300)],
  );
  // Announces some four billion bytes. The reader must not wait for them: the next message still
  // arrives, as the third.
  ler(Buffer.from([0xff, 0xff, 0xff, 0xff, 1]));
  ler(bytes);
  assert.equal(lidas.length, 3);
  // The high bit of 0x80 promises another byte of the number, and none follows; nine of them in a
  // row make a number without an end.
  assert.throws(() => desembrulhar(Buffer.from([0x12, 0x80])), /mensagem cortada/);
  assert.throws(() => desembrulhar(Buffer.alloc(9, 0x80)), /número grande demais/);
});

test('rubbish on the network names nobody', () => {
  // The name begins after the 12 bytes of a DNS header.
  assert.equal(lerNome(pergunta(), 12).nome, '_googlecast._tcp.local');
  assert.deepEqual(lerPacote(Buffer.from('abc')), []);
  // A compressed name that points to offset 0, which is itself; following it would go on for ever.
  assert.throws(() => lerNome(Buffer.from([0xc0, 0]), 0), /nome em laço/);
  // A hundred labels of four bytes each, length included, make 400, and DNS allows 255.
  assert.throws(() => lerNome(nomeEmBytes('abc.'.repeat(100)), 0), /nome longo demais/);
  assert.deepEqual(aparelhosDosRegistros([], '10.0.0.1'), []);
});
