/*
 * Checks the day's menu as a poster, from the page's HTML and the dishes' photos to the picture
 * taken of it in a window, and the caption and text that go with it. The network and the window
 * are replaced by small fakes, which can fail or hang on purpose. What the cases share is that a
 * missing photo or a broken window yields an empty or null result instead of an error.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { textoDoCardapio } from '../pedido/carrinhoDaConversa.ts';
import { comoMandarOCardapio, htmlDoCartaz } from './cartazDoCardapio.ts';
import { fotosDosPratos } from './fotosDosPratos.ts';
import { imagemDoCartaz, type JanelaDoCartaz } from './imagemDoCartaz.ts';

/**
 * The third dish is always sold out, which shows in the examples below: of four dishes the poster
 * suggests 1, 2 and 4.
 */
const pratos = (quantos: number) =>
  Array.from({ length: quantos }, (_, i) => ({
    codigo: i,
    nome: `Prato ${i + 1}`,
    preco: 20,
    esgotado: i === 2,
  }));

test('the poster shows the first twelve dishes under the numbers that the text gives them', () => {
  // Number of dishes, columns, photo height and suggested numbers. With 60 dishes the poster is
  // that of 12, so its examples stay within what it shows.
  for (const [quantos, colunas, foto, exemplo] of [
    [1, 1, 260, '1'],
    [2, 2, 260, '1, 2'],
    [4, 2, 260, '1, 2, 4'],
    [6, 3, 260, '1, 4, 6'],
    [9, 3, 140, '1, 5, 9'],
    [12, 3, 72, '1, 7, 12'],
    [60, 3, 72, '1, 7, 12'],
  ] as const) {
    const html = htmlDoCartaz(pratos(quantos), { nomeDaLoja: '' });
    const texto = textoDoCardapio(pratos(quantos), '');
    const cartoes = [...html.matchAll(/<b class="numero">(\d+)<\/b>\s*<h2>(.*?)<\/h2>/g)];
    assert.equal(cartoes.length, Math.min(quantos, 12));
    // A customer may answer from either, so number and name must agree in both. The optional `~`
    // is the strikethrough of a sold-out dish, and the `\b` keeps "Prato 1" from matching "Prato
    // 10".
    for (const [, numero, nome] of cartoes) assert.match(texto, new RegExp(`\\*${numero}\\* — ~?${nome}\\b`));
    assert.match(html, new RegExp(`--foto: ${foto}px;.*--colunas: ${colunas};`));
    assert.ok(html.includes(`ex.: <b>${exemplo}</b>`), exemplo);
  }
  const acabaram = pratos(2).map((prato) => ({ ...prato, esgotado: true }));
  assert.match(htmlDoCartaz(acabaram, { nomeDaLoja: '' }), /<footer>Por hoje acabou tudo<\/footer>/);
});

test('nothing that the shop typed becomes part of the page', () => {
  // The photo's address tries to close its attribute with a quote and open a tag; the dish's name
  // brings a tag of its own.
  const html = htmlDoCartaz([{ nome: '<img src=x onerror=alert(1)>', preco: 5, foto: '"><script>' }], {
    nomeDaLoja: '<b>Bar & Cia</b>',
  });
  assert.doesNotMatch(html, /<img|<script|<link|@import/);
  assert.ok(html.includes('&lt;b&gt;Bar &amp; Cia&lt;/b&gt;'));
});

test('photos come from where the till says, and one that does not come holds up nothing', async () => {
  const buscar: typeof fetch = async (endereco, opcoes) => {
    if (endereco === 'https://fotos.example/nunca.jpg') {
      // Settles only when the request is aborted, so the test would hang here if the 50 ms limit
      // did not abort it.
      return new Promise((_, falhar) => opcoes?.signal?.addEventListener('abort', falhar));
    }
    const achada = endereco === 'http://127.0.0.1:5000/1.png';
    return new Response('foto', { status: achada ? 200 : 404, headers: { 'Content-Type': 'image/png' } });
  };
  const enderecos = [
    'http://127.0.0.1:5000/1.png',
    'https://fotos.example/sumiu.jpg',
    'https://fotos.example/nunca.jpg',
    'file:///C:/Users/loja/segredo.png',
    ' ',
    'data:image/png;base64,AAAA',
  ];
  const fotos = await fotosDosPratos(
    enderecos.map((foto) => ({ foto })),
    { buscar, prazo: 50 },
  );
  // One entry for each dish, in the same order, empty where there is no photo. The 404 also
  // carried an image type and a body, but its status rules it out. A `data:` address comes back as
  // it was.
  assert.deepEqual(fotos, ['data:image/png;base64,Zm90bw==', '', '', '', '', 'data:image/png;base64,AAAA']);
});

test('a long menu goes apart, and its caption is the title that the shop gave it', () => {
  // The caption is what the shop's text says before `{pratos}`. Where nothing stands before it, as
  // in the third case, the built-in title is used.
  const legenda = (modelo: string) => comoMandarOCardapio(pratos(40), ' Bar do Zé ', modelo).legenda;
  assert.equal(legenda(''), '*Cardápio de hoje — Bar do Zé*');
  assert.equal(legenda('Hoje no {loja} 😋\n{pratos}'), 'Hoje no Bar do Zé 😋');
  assert.equal(legenda('{pratos}\nPeça já'), '*Cardápio de hoje — Bar do Zé*');
  assert.deepEqual(comoMandarOCardapio([], 'Bar', ''), { legenda: '', textoAparte: '' });
});

test('whatever happens while it is drawn, the window is gone afterwards and nothing is thrown', async () => {
  const nunca = () => new Promise<never>(() => {});
  const falha = async () => {
    throw new Error('caiu');
  };
  const imagem = new Uint8Array(3);
  let fotografias = 0;
  const casos: [nome: string, janela: Partial<JanelaDoCartaz>, esperada: Uint8Array | null][] = [
    ['drawn', {}, imagem],
    ['painted late', { fotografar: async () => (++fotografias < 3 ? new Uint8Array() : imagem) }, imagem],
    ['never painted', { fotografar: async () => new Uint8Array() }, null],
    ['not loaded', { carregar: falha }, null],
    ['hung', { executar: nunca }, null],
    ['no picture', { fotografar: falha }, null],
  ];
  for (const [nome, janela, esperada] of casos) {
    let destruidas = 0;
    const criarJanela = (): JanelaDoCartaz => ({
      carregar: async () => {},
      executar: async () => {},
      fotografar: async () => imagem,
      destruir: () => void destruidas++,
      ...janela,
    });
    assert.equal(await imagemDoCartaz(pratos(3), 'Bar', { criarJanela, esperaTotal: 400 }), esperada, nome);
    // Exactly once, after a success, a failure and a hang alike: a window left open would stay in
    // memory.
    assert.equal(destruidas, 1, nome);
  }
  // Here there is no window to destroy, and the result must still be null.
  const semJanela = () => {
    throw new Error('sem memória');
  };
  assert.equal(await imagemDoCartaz(pratos(3), 'Bar', { criarJanela: semJanela }), null);
});
