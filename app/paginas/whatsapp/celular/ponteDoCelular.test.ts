/*
 * Tries the phone's bridge against a real HTTP server on this machine, with the app's own object,
 * the event stream and the clock replaced. `ligarRobo` plays the robot and records what it is
 * asked; `ligarCelular` builds the bridge and decides which port and key it finds at each look.
 * The tests cover a robot that starts late, one that never starts and one that moves to another
 * port.
 */
import assert from 'node:assert/strict';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { json } from 'node:stream/consumers';
import { type TestContext, test } from 'node:test';
import { registroDe } from '../../../base/valores.ts';
import type { ConnectionEvent } from '../contrato.ts';
import { criarPonteDoCelular } from './ponteDoCelular.ts';

interface Chamada {
  nome: string;
  chave: string | undefined;
  dados: unknown;
}

/** The robot inside the phone app, on a port of its own; `responder` gives status and body. */
async function ligarRobo(t: TestContext, responder: (chamada: Chamada) => [number, string]) {
  const chamadas: Chamada[] = [];
  const servidor = createServer(async (pedido, resposta) => {
    const chamada = {
      nome: `${pedido.method} ${pedido.url}`,
      chave: pedido.headers['x-chave']?.toString(),
      dados: await json(pedido),
    };
    // Recorded before the answer goes out, so a test that has awaited its request finds the call
    // here.
    chamadas.push(chamada);
    const [status, texto] = responder(chamada);
    resposta.writeHead(status).end(texto);
  });
  // Port 0 lets the system pick a free one, which can be read only once the server is listening.
  await new Promise<void>((pronto) => servidor.listen(0, '127.0.0.1', pronto));
  t.after(() => servidor.close());
  return { chamadas, porta: (servidor.address() as AddressInfo).port };
}

/** A stream of events in the test's hands. */
class Fluxo extends EventTarget {
  /**
   * Holds the streams not yet closed, so a test can see which ones the bridge left open.
   */
  static abertos: Fluxo[] = [];
  readonly url: string;
  constructor(url: string) {
    super();
    this.url = url;
    Fluxo.abertos.push(this);
  }
  close(): void {
    Fluxo.abertos = Fluxo.abertos.filter((outro) => outro !== this);
  }
}

/** The phone app, whose robot has the links of `elos` one after the other; null while it is starting. */
function ligarCelular(elos: ({ porta: number; chave: string } | null)[]) {
  // The list is static and would otherwise carry streams over from the test before.
  Fluxo.abertos = [];
  let relogio = 0;
  const tocados: string[] = [];
  const ponte = criarPonteDoCelular({
    robo: {
      // Each look takes the next link and the last one stays. With [null, null, link] the bridge
      // finds no robot twice and the link from the third look on.
      config: () => JSON.stringify(elos.length > 1 ? elos.shift() : elos[0]),
      diagnostico: () => 'sem memória',
      tocar: (toque) => void tocados.push(toque),
      salvarMidia: (id, nome) => JSON.stringify({ ok: true, caminho: `${id}/${nome}` }),
    },
    Fluxo: Fluxo as unknown as typeof EventSource,
    // Only moves the clock: the bridge's 45 seconds pass in 90 pauses of 500 ms without any real
    // waiting.
    pausar: async (ms) => {
      relogio += ms;
    },
    agora: () => relogio,
    toqueEscolhido: () => 'sino',
  });
  return { ponte, tocados };
}

/**
 * Gives the bridge real time to open its stream, which `aoMudar` starts without waiting for it.
 */
const passar = () => new Promise((pronto) => setTimeout(pronto, 5));

test('requests wait for the robot and reach it as it knows them', async (t) => {
  const { chamadas, porta } = await ligarRobo(t, () => [200, '{"ok":true}']);
  const { ponte } = ligarCelular([null, null, { porta, chave: 'k&y' }]);
  assert.deepEqual(await ponte.enviar('5511', 'oi'), { ok: true });
  // More than the 32768 bytes that `base64De` takes at a time: three full pieces and one of 1696,
  // whose seams must not show in the result.
  const bytes = new Uint8Array(100_000).fill(7);
  await ponte.enviarArquivo('5511', { nome: 'a.png', mime: 'image/png', bytes }, '', true);
  await ponte.pausarORobo('5511');
  await ponte.usarLocalizacaoNoPedido('7', 1, 2);
  // The arguments left out in the call arrive as explicit values, `primeiroContato` false and
  // `citar` null.
  assert.deepEqual(chamadas[0], {
    nome: 'POST /chamar/enviar',
    chave: 'k&y',
    dados: { telefone: '5511', texto: 'oi', primeiroContato: false, citar: null },
  });
  assert.equal(registroDe(chamadas[1]?.dados).base64, Buffer.from(bytes).toString('base64'));
  // Leaving out the second argument means to pause; only an explicit false resumes.
  assert.deepEqual(chamadas[2]?.dados, { telefone: '5511', pausar: true });
  assert.equal(chamadas[3]?.nome, 'POST /chamar/localizacaoNoPedido');
});

test('a robot that never comes up fails with what the phone knows, and the test sound rings all the same', async () => {
  const { ponte, tocados } = ligarCelular([null]);
  await assert.rejects(ponte.situacao(), (erro: Error & { diagnostico?: string }) => {
    assert.match(erro.message, /^o WhatsApp deste aparelho não ligou/);
    // `assert.rejects` accepts the error only if this function returns true.
    return erro.diagnostico === 'sem memória';
  });
  // Here the bridge waits in vain once more, but falls back on the phone's own sound with the tone
  // chosen on the screen.
  assert.deepEqual(await ponte.testarSom(), { tocou: true, semRobo: true });
  assert.deepEqual(tocados, ['sino']);
});

test('after the robot restarts elsewhere, nothing counts as sent that was not, and events come from the new place', async (t) => {
  // Stands for a program that has taken over the old port. Its body is valid JSON, so only the
  // status can tell that the message did not go.
  const outro = await ligarRobo(t, () => [404, '{}']);
  const novo = await ligarRobo(t, () => [200, '{"ok":true,"conversa":null}']);
  const { ponte } = ligarCelular([
    { porta: outro.porta, chave: 'velha' },
    { porta: novo.porta, chave: 'nova' },
  ]);
  const chegaram: ConnectionEvent[] = [];
  // The failing callback below is reported on the console, which would clutter the test's output.
  t.mock.method(console, 'error', () => {});
  // Subscribed first, so the second callback gets its event only if this failure is contained.
  ponte.aoMudar(() => {
    throw new Error('a callback of its own');
  });
  ponte.aoMudar((evento) => chegaram.push(evento));
  await passar();
  await assert.rejects(ponte.enviar('5511', 'chegou?'));
  // The 404 made the bridge look for the robot again and open a stream there; this lets it finish.
  await passar();
  assert.equal((await ponte.enviar('5511', 'chegou?')).ok, true);
  // A single stream is left, at the new port: the old one was closed when its successor was
  // opened.
  assert.deepEqual(
    Fluxo.abertos.map(({ url }) => url),
    [`http://127.0.0.1:${novo.porta}/eventos?chave=nova`],
  );
  // The broken text must be dropped without a call and without stopping the event after it.
  for (const data of ['{quebrado', '{"tipo":"contatos","quantos":1}']) {
    Fluxo.abertos[0]?.dispatchEvent(new MessageEvent('whatsapp', { data }));
  }
  assert.deepEqual(chegaram, [{ tipo: 'contatos', quantos: 1 }]);
});
