/*
 * Exercises the bridge over real HTTP on the loopback address, with WhatsApp replaced by stubs.
 * Each test builds its own bridge through montar, which opens it, reads key and port from the link
 * file as the till would, and hands back a function that posts requests. The tests then compare
 * answers, messages sent, log lines and the presence of the file.
 */
import assert from 'node:assert/strict';
import { existsSync, mkdtempSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type TestContext, test } from 'node:test';
import { chaveConfere, ehDeCasa } from './avaliar.ts';
import { criarPonte, type WhatsappParaOPdv } from './ponte.ts';

const MENSAGEM = { telefone: '+55 (11) 90000-0101', texto: 'A sua conta: R$ 56,80 — obrigado, João!' };
const SEM_NUMERO = 'esse número não tem WhatsApp (ou está errado) — confira o DDD e o nono dígito';

/**
 * What a test passes in whatsapp replaces the default stubs one by one; a replaced enviar no
 * longer records into enviadas.
 */
async function montar(t: TestContext, whatsapp: Partial<WhatsappParaOPdv> = {}) {
  // The NUVRA_PDV folder does not exist yet, so opening the bridge has to create it.
  const arquivo = join(mkdtempSync(join(tmpdir(), 'ponte-')), 'NUVRA_PDV', 'razidi.json');
  const enviadas: string[][] = [];
  const linhas: string[] = [];
  const ponte = criarPonte({
    arquivo,
    log: (linha) => linhas.push(linha),
    whatsapp: {
      enviar: async (...mensagem) => {
        enviadas.push(mensagem);
        return { ok: true };
      },
      conectado: () => true,
      clientesDaVitrine: async () => ({ ok: true, clientes: [] }),
      ...whatsapp,
    },
  });
  // Registered before opening, so the server is closed even when a test fails; closing twice does
  // no harm.
  t.after(ponte.fechar);
  await ponte.abrir();
  const { chave, porta } = JSON.parse(readFileSync(arquivo, 'utf8'));
  const pedir = async (rota: string, corpo: unknown, method = 'POST') => {
    // fetch refuses a GET that carries a body, hence the null.
    const body = method === 'POST' ? JSON.stringify(corpo) : null;
    const resposta = await fetch(`http://127.0.0.1:${porta}${rota}`, { method, body });
    return { status: resposta.status, ...(await resposta.json()) };
  };
  return { ponte, arquivo, enviadas, linhas, chave, porta, pedir };
}

test('a message of the till goes out by the number of the shop, and no log knows to whom', async (t) => {
  const { pedir, chave, enviadas, linhas, arquivo, ponte } = await montar(t);
  assert.match(chave, /^[0-9a-f]{48}$/);
  // The mask drops the file type bits and leaves the permissions: read and write for the owner
  // alone.
  assert.equal(statSync(arquivo).mode & 0o777, 0o600);
  assert.equal(ponte.enderecoOuvindo(), '127.0.0.1');
  assert.deepEqual(await pedir('/whatsapp/enviar', { chave, ...MENSAGEM }), {
    status: 200,
    ok: true,
    conectado: true,
  });
  // The number arrives as digits only: "+55 (11) 90000-0101" becomes 5511900000101, 13 digits and
  // the longest accepted.
  assert.deepEqual(enviadas, [['5511900000101', MENSAGEM.texto]]);
  assert.ok(linhas.every((linha) => !/90000|João/.test(linha)));
});

test('a refusal reaches the till as it is, with whether WhatsApp is there at all', async (t) => {
  let conectado = true;
  const { pedir, chave } = await montar(t, {
    // Reads the variable at every call, so the change further down shows in the second answer.
    conectado: () => conectado,
    enviar: async () => ({ ok: false, erro: SEM_NUMERO }),
  });
  const enviar = () => pedir('/whatsapp/enviar', { chave, ...MENSAGEM });
  assert.deepEqual(await enviar(), { status: 200, ok: false, erro: SEM_NUMERO, conectado: true });
  conectado = false;
  assert.equal((await enviar()).conectado, false);
});

test('what is not asked rightly sends nothing and says no more than it must', async (t) => {
  const { pedir, chave, enviadas } = await montar(t);
  // The key is checked before the contents: an empty list is still an object, so it gets past
  // "pedido vazio" and fails on its missing key. The lengths sit just outside the limits: 9 digits
  // of at least 10, 4001 letters of 4000, 121 of 120.
  for (const [rota, corpo, status, erro] of [
    ['/whatsapp/enviar', null, 400, 'pedido vazio'],
    ['/whatsapp/enviar', [], 403, 'chave inválida'],
    ['/whatsapp/enviar', { ...MENSAGEM, chave: 'a'.repeat(48) }, 403, 'chave inválida'],
    ['/whatsapp/enviar', { ...MENSAGEM, chave: chave.slice(1) }, 403, 'chave inválida'],
    ['/whatsapp/enviar', { ...MENSAGEM, chave, telefone: '190000010' }, 400, 'telefone inválido'],
    ['/whatsapp/enviar', { ...MENSAGEM, chave, texto: ' \n' }, 400, 'mensagem vazia'],
    ['/whatsapp/enviar', { ...MENSAGEM, chave, texto: 'a'.repeat(4001) }, 400, 'mensagem longa demais'],
    ['/clientes', { chave: '' }, 403, 'chave inválida'],
    ['/clientes', { chave, busca: 'a'.repeat(121) }, 400, 'busca longa demais'],
    ['/outra', { chave }, 404, 'não encontrado'],
  ] as const)
    assert.deepEqual(await pedir(rota, corpo), { status, ok: false, erro }, `${rota} ${erro}`);
  assert.equal((await pedir('/whatsapp/enviar', null, 'GET')).status, 404);
  // 20,000 letters exceed the 16,384 allowed for a body, so the connection is cut and fetch
  // rejects instead of getting a status.
  await assert.rejects(pedir('/whatsapp/enviar', { chave, ...MENSAGEM, texto: 'a'.repeat(20_000) }));
  assert.deepEqual(enviadas, []);
});

test("the web store's customers are found, and a failed search is no empty book", async (t) => {
  const buscas: string[] = [];
  const { pedir, chave } = await montar(t, {
    async clientesDaVitrine(busca) {
      buscas.push(busca);
      if (busca) return { ok: false, erro: 'a sessão do painel venceu' };
      const ana = { id: 7, nome: 'Ana', telefone: '11900000101', divida: 3 };
      return { ok: true, clientes: [ana, { id: 8, nome: 'Sem telefone' }] };
    },
  });
  // The id 7 comes out as text, divida is left behind, and the customer without a telephone is
  // dropped.
  assert.deepEqual(await pedir('/clientes', { chave }), {
    status: 200,
    ok: true,
    clientes: [{ id: '7', nome: 'Ana', telefone: '11900000101' }],
  });
  assert.deepEqual(await pedir('/clientes', { chave, busca: ' ana ' }), {
    status: 200,
    ok: false,
    erro: 'falhou ao buscar: a sessão do painel venceu',
  });
  // A request without busca asks for the whole book with an empty string, and " ana " is trimmed
  // before it is passed on.
  assert.deepEqual(buscas, ['', 'ana']);
});

test('the link file is there exactly while the bridge takes requests', async (t) => {
  const { ponte, arquivo, porta } = await montar(t);
  ponte.fechar();
  assert.ok(!existsSync(arquivo));
  await assert.rejects(
    new Promise((aberta, falhou) => connect(porta, '127.0.0.1').on('connect', aberta).on('error', falhou)),
  );

  // Closed while it was opening.
  const { ponte: outra, arquivo: outro } = await montar(t);
  outra.fechar();
  // Puts a file back by hand, so that its absence at the end shows that fechar removed it and the
  // late opening wrote no other.
  writeFileSync(outro, 'de outra vez');
  const apressada = criarPonte({ arquivo: outro, log: () => {}, whatsapp: {} as WhatsappParaOPdv });
  // Not awaited: fechar must run while listen is still pending, and abrir then finds the bridge
  // closed and publishes nothing.
  void apressada.abrir();
  apressada.fechar();
  // Gives the pending listen time to finish; checking at once would miss a file written late.
  await new Promise((pronto) => setTimeout(pronto, 50));
  assert.ok(!existsSync(outro));
  assert.equal(apressada.enderecoOuvindo(), null);
});

test('only this computer is answered, whatever key is shown', async (t) => {
  const { ponte, chave, enviadas } = await montar(t);
  const deFora = createServer((pedido, resposta) => {
    // The request really comes from this computer, so an own property hides the socket and shows
    // another address to atender.
    Object.defineProperty(pedido, 'socket', { value: { remoteAddress: '192.168.0.10' } });
    void ponte.atender(pedido, resposta);
  });
  await new Promise<void>((pronto) => deFora.listen(0, '127.0.0.1', pronto));
  t.after(() => deFora.close().closeAllConnections());
  const { port } = deFora.address() as AddressInfo;
  const body = JSON.stringify({ chave, ...MENSAGEM });
  const resposta = await fetch(`http://127.0.0.1:${port}/whatsapp/enviar`, { method: 'POST', body });
  // The key and message are good, yet the answer is the same 404 as for an unknown route.
  assert.equal(resposta.status, 404);
  assert.deepEqual(enviadas, []);

  for (const ip of ['127.0.0.1', '::1', '::ffff:127.0.0.1']) assert.ok(ehDeCasa(ip), ip);
  for (const ip of ['192.168.0.10', '0.0.0.0', '', undefined]) assert.ok(!ehDeCasa(ip), ip);
  // Two empty keys are equal in length and content, so only the demand for a non-empty expected
  // key refuses them.
  assert.ok(!chaveConfere('', ''));
});
