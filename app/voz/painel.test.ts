/*
 * Drives the voice's way into the panel from end to end: a simulated maker of the store serves the
 * API and the panel, a real Chromium shows it, and the scripts of criarRazidiPelaVoz run in that
 * page. Server and browser are started once and shared, while account, store and page are made
 * anew before each test, so a price changed in one test is not seen by the next. Within a test the
 * steps build on each other, and their order matters. Answers are checked word for word, and then
 * the store's own record, to see that what was said is what happened.
 */
import { deepEqual, equal } from 'node:assert/strict';
import { after, before, beforeEach, test } from 'node:test';
import { type Browser, chromium, type Page } from 'playwright-core';
import { acharChromium } from '../../ferramentas/chromium.ts';
import { type Fabricante, ligarFabricante } from '../../simulacao/fabricante/fabricante.ts';
import { PRAZO_ESTOURADO } from '../base/prazo.ts';
import type { AcaoNaVitrine } from './maos/tipos.ts';
import { criarRazidiPelaVoz } from './painel.ts';

let fabricante: Fabricante;
let navegador: Browser;
let pagina: Page;
/**
 * The server's own record of the store, read directly to see what was really saved.
 */
let loja: Fabricante['lojas'][number];

before(async () => {
  fabricante = await ligarFabricante();
  navegador = await chromium.launch({ executablePath: acharChromium() });
});
after(async () => {
  await navegador.close();
  await fabricante.desligar();
});

/** A store of its own for each test, open in the panel. */
beforeEach(async () => {
  // The number of accounts so far makes the address new for each test.
  const email = `${fabricante.contas.length}@loja.example`;
  loja = fabricante.criarConta({ email, senha: 'segredo1', nomeDaLoja: 'Cantina' }).loja;
  // Signing in through the API spares each test the login form; what it answers is put where the
  // panel looks for its session.
  const entrada = await fetch(`${fabricante.enderecos.api}/api/auth/login`, {
    method: 'POST',
    body: JSON.stringify({ email, password: 'segredo1' }),
  });
  const contexto = await navegador.newContext();
  // Has to be registered before the page is opened: it runs ahead of the panel's own scripts,
  // which then find the session already in localStorage.
  await contexto.addInitScript(
    (chaves) => {
      for (const [chave, valor] of Object.entries(chaves)) localStorage.setItem(chave, String(valor));
    },
    Object(await entrada.json()),
  );
  pagina = await contexto.newPage();
  await pagina.goto(fabricante.enderecos.painel);
  // The empty list of orders shows that the panel is signed in and drawn; a script sent earlier
  // could find nothing to call.
  await pagina.getByText('Nenhum pedido ainda').waitFor();
});

/**
 * Counts across tests, since beforeEach leaves it alone: a test that looks at it sets it to zero
 * first.
 */
let vezesNaFrente = 0;
/**
 * A second argument takes the place of the page, for answers that a healthy panel would not give.
 */
const fazer = (
  acao: AcaoNaVitrine,
  naVitrine: (codigo: string) => Promise<unknown> = (codigo) => pagina.evaluate(codigo),
) => criarRazidiPelaVoz({ naVitrine, mostrarAVitrine: () => vezesNaFrente++ }).fazer(acao);

const vitrine = (campo: 'tirar' | 'voltar' | 'editar', termo: string) =>
  fazer({ tipo: 'vitrine', campo, termo });
const mudar = (campo: 'preco' | 'estoque', termo: string, valor: number) =>
  fazer({ tipo: 'vitrine', campo, termo, valor });
const produto = (nome: string) => loja.produtos.find((um) => um.nome === nome);

test('the store changes as it was told, and the answer is what it has become', async () => {
  deepEqual(await fazer({ tipo: 'loja', campo: 'nome', texto: 'Cantina da Rita' }), {
    ok: true,
    texto: 'Pronto, o nome da loja agora é Cantina da Rita. Quer ver?',
  });
  // The name has to appear in the open page too, without loading it again.
  await pagina.locator('header', { hasText: 'Cantina da Rita' }).waitFor();
  deepEqual(await fazer({ tipo: 'loja', campo: 'categoria', texto: 'adega e bebidas' }), {
    ok: true,
    texto: 'Pronto, a loja agora está em Adega e bebidas. Quer ver?',
  });
  // The reason comes from the panel and is passed on as it stands.
  deepEqual(await fazer({ tipo: 'loja', campo: 'categoria', texto: 'circo' }), {
    ok: false,
    texto: 'Não deu: não existe a categoria circo.',
  });
  deepEqual(await fazer({ tipo: 'loja', campo: 'fechar' }), {
    ok: true,
    texto: 'Pronto, o delivery está fechado na vitrine. Quer ver?',
  });
  deepEqual([loja.nome, loja.categoria, loja.atende.aberta], ['Cantina da Rita', 'bebidas', false]);
  // Asked to open, the panel answers that it is closed, and the sentence follows the answer, not
  // the wish.
  equal(
    (await fazer({ tipo: 'loja', campo: 'abrir' }, async () => ({ ok: true, aberta: false }))).texto,
    'Pronto, o delivery está fechado na vitrine. Quer ver?',
  );
});

test('the product that was meant changes, and no other', async () => {
  deepEqual(await mudar('preco', 'coca 2 litros', 14.5), {
    ok: true,
    texto: 'Pronto, Coca-Cola 2 litros na vitrine passou de R$ 15,00 para R$ 14,50. Quer ver?',
    valores: [15, 14.5],
  });
  // The store keeps centavos, the voice speaks in reais: 14.5 is 1450.
  equal(produto('Coca-Cola 2 litros')?.preco, 1450);
  // Both names hold "coca" and neither is just that, so nothing changes and the question gives the
  // prices, the second one already changed above.
  deepEqual(await mudar('preco', 'coca', 9), {
    ok: false,
    texto: 'Na vitrine tem mais de um: Coca-Cola lata (R$ 7,00); Coca-Cola 2 litros (R$ 14,50). Qual deles?',
    valores: [7, 14.5],
  });
  // Of "coca", "3l", "zero" and "lata" the can holds two and the bottle one, so the can alone is
  // offered. It is still a question, because two of the words are missing from its name.
  equal(
    (await vitrine('tirar', 'coca 3 litros zero lata')).texto,
    'Na vitrine achei Coca-Cola lata (R$ 7,00). É esse?',
  );
  deepEqual(await mudar('estoque', 'pão de queijo', 12), {
    ok: true,
    texto: 'Pronto, Pão de queijo agora tem 12 no estoque da vitrine. Quer ver?',
  });
  equal(produto('Pão de queijo')?.estoque, 12);
  equal((await vitrine('tirar', 'açaí')).texto, 'Pronto, tirei Açaí da vitrine (o cadastro continua lá).');
  equal(produto('Açaí')?.escondido, true);
  equal((await vitrine('voltar', 'açaí')).texto, 'Pronto, Açaí voltou a aparecer na vitrine.');
  equal(produto('Açaí')?.escondido, false);
  equal((await vitrine('tirar', 'pneu')).texto, 'Não achei "pneu" nos produtos da vitrine.');
});

test('a change too large is left to a hand on the screen', async () => {
  vezesNaFrente = 0;
  const preco = async (valor: number) => (await mudar('preco', 'marmita', valor)).ok;
  deepEqual(await mudar('preco', 'marmita', 2.29), {
    ok: false,
    texto:
      'De R$ 22,90 para R$ 2,29 é mudança grande demais para fazer pela voz. Abri Marmita da casa na edição: confere e salva na tela.',
    valores: [22.9, 2.29],
  });
  // The refused price leaves the product open for editing, with the old price still saved.
  equal(await pagina.getByLabel('Nome do produto').inputValue(), 'Marmita da casa');
  equal(produto('Marmita da casa')?.preco, 2290);
  equal(vezesNaFrente, 1);
  // From 22.90, the double, 45.80, is the last price allowed and 45.81 is refused. The calls run
  // in turn: 22.90 is judged against the 45.80 just saved and is exactly half, while 11.44 is
  // judged against 22.90 and falls below half, 11.45.
  deepEqual(
    [await preco(45.81), await preco(45.8), await preco(22.9), await preco(11.44)],
    [false, true, true, false],
  );
  equal(produto('Marmita da casa')?.preco, 2290);
});

test('screens come to the front, and what is not there is said', async () => {
  vezesNaFrente = 0;
  equal((await fazer({ tipo: 'mostrar_razidi', tela: 'configurações' })).texto, 'Pronto, está na tela.');
  await pagina.getByRole('heading', { name: 'Minha loja' }).waitFor();
  deepEqual(await vitrine('editar', 'x-salada'), {
    ok: true,
    texto: 'Abri X-salada na edição.',
    valores: [21.9],
  });
  equal(await pagina.getByLabel('Nome do produto').inputValue(), 'X-salada');
  equal((await fazer({ tipo: 'mostrar_razidi', tela: 'motoboys' })).texto, 'Não achei essa parte do painel.');
  // The settings and the edit came to the front; the screen that was not found did not.
  equal(vezesNaFrente, 2);
});

test('a panel that is missing, old, slow or failing changes nothing that is called done', async () => {
  const fechar: AcaoNaVitrine = { tipo: 'loja', campo: 'fechar' };
  const semPainel = 'Não consegui abrir o painel da Vitrine agora. Confira se está logado na aba Vitrine.';
  // No page and a page that fails sound the same to the shopkeeper.
  equal((await fazer(fechar, async () => null)).texto, semPainel);
  equal((await fazer(fechar, () => Promise.reject(new Error('gone')))).texto, semPainel);
  // A late change may still happen, so it is not called a failure; a late search, next, has
  // changed nothing and is one.
  deepEqual(await fazer(fechar, async () => PRAZO_ESTOURADO), {
    ok: true,
    texto: 'Mandei fazer — está terminando na tela.',
    dizer: 'Está terminando na tela.',
  });
  deepEqual(await fazer({ tipo: 'vitrine', campo: 'tirar', termo: 'açaí' }, async () => PRAZO_ESTOURADO), {
    ok: false,
    texto: 'Não consegui procurar na vitrine.',
  });
  fabricante.ficar('manutencao', 'api');
  equal((await fazer(fechar)).texto, 'Não deu: sem conexão com o servidor.');
  fabricante.ficar('normal', 'api');
  equal(loja.atende.aberta, true);

  await pagina.evaluate(() => {
    // Replaces the panel's function in the page with one that throws 200 letters, of which 160 may
    // come back.
    Reflect.get(window, '__razidiDaVoz').mudarLoja = () => {
      throw new Error('x'.repeat(200));
    };
  });
  equal((await fazer(fechar)).texto, 'x'.repeat(160));
  // Without the whole object the page looks like a panel from before the voice could call it.
  await pagina.evaluate(() => Reflect.deleteProperty(window, '__razidiDaVoz'));
  equal(
    (await fazer(fechar)).texto,
    'Essa parte ainda não chegou no seu painel. Atualize a página da Vitrine e peça de novo.',
  );
});
