/*
 * Tests the network display over real HTTP, and once in a real Chromium stripped down to an old
 * browser's abilities. Each server test starts its own server on a temporary page and video, with
 * a setting held in memory and a scene that the test swaps while requests go on. The remaining
 * tests check the order of addresses and the syntax of the page as it is sent.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, writeFileSync } from 'node:fs';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type TestContext, test } from 'node:test';
import { parse } from 'acorn';
import { chromium } from 'playwright-core';
import { acharChromium } from '../../ferramentas/chromium.ts';
import { paginaDoVisor } from '../../ferramentas/paginaDoVisor.ts';
import type { DisplayScene } from '../paginas/visor/contrato.ts';
import { paginaDaTv } from './paginaDaTv.ts';
import { criarVisorNaRede, enderecosDaRede } from './visorNaRede.ts';

async function montar(t: TestContext, inicial: object = {}) {
  const pasta = mkdtempSync(join(tmpdir(), 'visor-'));
  const caminhoDaPagina = join(pasta, 'index.html');
  const video = join(pasta, 'encarte.mp4');
  writeFileSync(caminhoDaPagina, await paginaDoVisor());
  // A length of 1000 keeps the expected range headers easy to work out.
  writeFileSync(video, Buffer.alloc(1000, 7));
  // `cena` is read at each request, so assigning to it changes what the television gets next;
  // `escutando` records each report of the server's state.
  const loja = { cena: null as DisplayScene | null, escutando: [] as boolean[] };
  let guardada: unknown = inicial;
  const rede = criarVisorNaRede({
    lerRede: () => guardada,
    gravarRede(nova) {
      guardada = nova;
    },
    cenaParaARede: () => loja.cena,
    arquivoDoEncarte: () => video,
    caminhoDaPagina,
    aoLigarOuDesligar: (sim) => loja.escutando.push(sim),
    // The loopback address is passed off as an outside one, since internal addresses are left out
    // of the list. Port 0 below lets the system pick a free port.
    interfaces: () => ({ rede: [{ address: '127.0.0.1', family: 'IPv4', internal: false }] }),
    porta: 0,
  });
  t.after(rede.fechar);
  return { rede, loja };
}

const dizer = async (endereco: string, opcoes: RequestInit = {}) => {
  // Redirects are not followed, so that the 302 itself can be checked.
  const resposta = await fetch(endereco, { redirect: 'manual', ...opcoes });
  return [resposta.status, await resposta.text()] as const;
};

test('only whoever has the address gets in, and a new one shuts the old one out', async (t) => {
  const { rede } = await montar(t);
  const { enderecos } = await rede.ligar(true);
  const endereco = enderecos[0] ?? '';
  const NADA = [404, 'Não encontrado'];
  // Without the final slash the secret is still whole, and the answer is a redirect to the full
  // address.
  assert.deepEqual(await dizer(endereco.slice(0, -1)), [302, '']);
  assert.equal((await dizer(endereco))[0], 200);
  assert.deepEqual(await dizer(`${endereco}cena?t=1`), [200, '{"cena":null,"posicao":"auto"}']);
  assert.deepEqual(await dizer(endereco, { method: 'POST' }), NADA);
  // Cutting two characters takes the slash and one digit of the secret; 31 digits do not fit the
  // pattern. The next line has the right length but the wrong digits. Both get the same answer as
  // a wrong method.
  assert.deepEqual(await dizer(endereco.slice(0, -2)), NADA);
  assert.deepEqual(await dizer(endereco.replace(/[0-9a-f]{32}/, '0'.repeat(32))), NADA);

  // The server stays open on the same port; the old address fails because the token is read anew
  // at each request.
  const novo = await rede.novoLink();
  assert.deepEqual(await dizer(endereco), NADA);
  assert.equal((await dizer(novo.enderecos[0] ?? ''))[0], 200);
  assert.deepEqual((await rede.ligar(false)).enderecos, []);
  // Switched off, the port itself is closed, so the connection fails instead of bringing a 404.
  await assert.rejects(fetch(novo.enderecos[0] ?? ''));
});

test('switched on and off faster than a port opens, it ends as it was left', async (t) => {
  const { rede, loja } = await montar(t);
  // All three calls are made before the first queued run begins, so every run already reads the
  // last setting, which is off.
  const [, , ultima] = await Promise.all([rede.ligar(true), rede.aplicar(), rede.ligar(false)]);
  assert.deepEqual([ultima.escutando, loja.escutando.at(-1)], [false, false]);
});

test('televisions fetch the video in the parts that they ask for', async (t) => {
  const { rede } = await montar(t, { ligado: true });
  const { enderecos } = await rede.aplicar();
  const video = `${enderecos[0]}encarte.mp4?v=1`;
  // Each row holds the requested range, then the status, the `Content-Range` and the number of
  // bytes received. A start at 1000 lies just past the last byte, 999; a request for two ranges
  // gets the whole file.
  for (const [Range, ...esperado] of [
    ['bytes=990-', 206, 'bytes 990-999/1000', 10],
    ['bytes=1000-', 416, 'bytes */1000', 0],
    ['bytes=0-1,5-6', 200, null, 1000],
  ] as const) {
    const parte = await fetch(video, { headers: { Range } });
    const recebido = [parte.status, parte.headers.get('Content-Range'), (await parte.bytes()).length];
    assert.deepEqual(recebido, esperado);
  }
  // One that hangs up in the middle takes nothing down.
  await new Promise((resolve) => {
    // The response is dropped as soon as its headers arrive. The hang-up may also raise an error
    // on the request, which would end the test if nobody listened.
    const pedido = request(video, (resposta) => resposta.destroy()).on('close', resolve);
    pedido.on('error', () => {}).end();
  });
  // Shows that the server still answers after the hang-up, and that HEAD announces the full length
  // without a body.
  assert.equal((await fetch(video, { method: 'HEAD' })).headers.get('Content-Length'), '1000');
});

test("the shop's own network comes first among the addresses", () => {
  // The private address is given last and expected first, so the order must come from sorting; the
  // internal one drops out.
  const uma = (address: string, internal = false) => ({ address, internal, family: 'IPv4' as const });
  assert.deepEqual(
    enderecosDaRede({ vpn: [uma('25.1.2.3')], lo: [uma('127.0.0.1', true)], wifi: [uma('192.168.0.10')] }),
    ['192.168.0.10', '25.1.2.3'],
  );
});

test('the page is one document of plain scripts that a television of ten years ago reads', async () => {
  const html = paginaDaTv(await paginaDoVisor());
  // One script is the poller that `paginaDaTv` puts in front, the other is the page's own. The
  // parser throws on any syntax newer than ECMAScript 5.
  const scripts = [...html.matchAll(/<script>([\s\S]*?)<\/script>/g)].map(([, script = '']) => script);
  assert.equal(scripts.length, 2);
  for (const script of scripts) parse(script, { ecmaVersion: 5 });
  assert.doesNotMatch(html, /<(script|link)[^>]* (src|href)=/);
  assert.match(html, /default-src 'none'; connect-src 'self'; media-src 'self';/);
});

test("in a television's browser the cart grows, the code shows, and a lost address leaves nothing behind", async (t) => {
  const { rede, loja } = await montar(t, { ligado: true });
  const { enderecos } = await rede.aplicar();
  const navegador = await chromium.launch({ executablePath: acharChromium(), args: ['--no-sandbox'] });
  t.after(() => navegador.close());
  const tv = await navegador.newPage({ viewport: { width: 1280, height: 720 } });
  // Must be registered before `goto`, so that it runs ahead of the page's own scripts.
  await tv.addInitScript(envelhecer);
  await tv.goto(enderecos[0] ?? '');
  await tv.waitForSelector('text=Bem-vindo!');

  // 12 items and 3 already counted above make 15. With 7 reported above, 8 remain in view. The
  // tags in the names must show up as text and not become markup.
  const itens = Array.from({ length: 12 }, (_, i) => ({ n: `<b>Café ${i + 1}</b>`, q: 1, t: 'R$ 4,00' }));
  loja.cena = {
    acao: 'carrinho',
    pedacos: [JSON.stringify({ itens, acima: 3, total: 'R$ 1.234.567.890,00' })],
  };
  await tv.waitForSelector('text=+ 7 itens acima');
  await tv.waitForSelector('.linha:nth-child(9):last-child:has-text("<b>Café 12</b>1×R$ 4,00")');
  // A very long total must still fit the 1280 pixels of the screen's width.
  const total = await tv.locator('#total').boundingBox();
  assert.ok(total && total.x > 0 && total.x + total.width <= 1280, 'the total is cut');

  const ponto =
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
  loja.cena = { acao: 'pix', pedacos: [`data:image/png;base64,${ponto}`, 'R$ 9,00'] };
  await tv.waitForSelector('img[alt="QR do PIX"]');
  // Only this computer could load that picture.
  loja.cena = { acao: 'pix', pedacos: ['http://127.0.0.1:5000/qr.png', 'R$ 8,00'] };
  // The server blanks the loopback picture, and the amount is then expected in the subtitle. The
  // next scene brings an embedded image again, and its amount belongs in `#valor`.
  await tv.waitForSelector('#subtitulo:text("R$ 8,00")');
  loja.cena = { acao: 'pix', pedacos: [`data:image/png;base64,${ponto}`, 'R$ 7,00'] };
  await tv.waitForSelector('#valor:text("R$ 7,00")');
  loja.cena = { acao: 'nova-do-caixa', pedacos: [] };
  await tv.waitForSelector('#qr', { state: 'hidden' });

  loja.cena = { acao: 'mensagem', pedacos: ['Troco R$ 1,00', ''] };
  await tv.waitForSelector('text=Troco');
  // The open page goes on asking at the old address, gets a 404 and must clear the change from the
  // screen.
  await rede.novoLink();
  await tv.waitForSelector('text=Troco', { state: 'hidden' });
});

/** Takes from a page what browsers of old televisions do not have. */
function envelhecer(): void {
  // Each entry names the functions that stay; the other named functions of that object are
  // deleted. This function runs inside the page, so it can use nothing from the module around it.
  const deEntao: [object, string][] = [
    [Object, 'create defineProperty freeze getOwnPropertyNames getPrototypeOf keys'],
    [Array, 'isArray'],
    [
      Array.prototype,
      'concat every filter forEach indexOf join map pop push reduce reverse shift slice some sort splice',
    ],
    [
      String.prototype,
      'charAt charCodeAt indexOf lastIndexOf match replace search slice split substring toLowerCase trim',
    ],
    [NodeList.prototype, 'item'],
    [Element.prototype, 'getAttribute setAttribute getElementsByTagName querySelector querySelectorAll'],
  ];
  for (const [dono, nomes] of deEntao) {
    const ficam = nomes.split(' ');
    // Getters have no `value` and symbol keys are not listed, so `length` on a NodeList and the
    // iterators survive.
    for (const [nome, { value }] of Object.entries(Object.getOwnPropertyDescriptors(dono))) {
      if (typeof value === 'function' && nome !== 'constructor' && !ficam.includes(nome))
        Reflect.deleteProperty(dono, nome);
    }
  }
  for (const nome of ['fetch', 'Promise', 'Map', 'Set', 'URL']) Reflect.deleteProperty(window, nome);
}
