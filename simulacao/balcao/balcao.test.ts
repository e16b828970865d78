import assert from 'node:assert/strict';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import { type Browser, chromium, type Page } from 'playwright-core';
import { acharChromium } from '../../ferramentas/chromium.ts';
import { esperarIgual } from '../computador/esperar.ts';
import { pastaPassageira } from '../computador/pastas.ts';
import type { AreaDeTrabalho, Gesto, Janela } from '../computador/tipos.ts';
import type { Loja } from '../fabricante/lojas.ts';
import type { Pedido } from '../fabricante/pedidos.ts';
import { enfileirar, lerImpressoras } from '../impressora/impressoras.ts';
import { ligarTelevisao, type Televisao } from '../tv/televisao.ts';
import { abrirBalcao } from './balcao.ts';

const VISTA = 7;
/**
 * The view begins 40 below the window's top, so the view's point 0, 0 lies at 200, 140 on the
 * screen. The tests of clicking and dragging calculate with these numbers.
 */
const JANELA: Janela = {
  id: 3,
  programa: 1,
  titulo: 'Loja',
  icone: null,
  x: 200,
  y: 100,
  largura: 600,
  altura: 432,
  visivel: true,
  minimizada: false,
  maximizada: false,
  telaCheia: false,
  focada: true,
  moldura: true,
  redimensionavel: true,
  transparente: false,
  sempreNoTopo: false,
  naBarraDeTarefas: true,
  fundo: '#000',
  vistas: [{ id: VISTA, x: 0, y: 40, largura: 600, altura: 360, visivel: true, fundo: '#000', toca: false }],
};

/** A computer on which one window stands and that writes down what a hand does to it. */
function criarComputador(pasta: string) {
  // Grows with each gesture; a test that expects an exact list of clicks has to empty it first.
  const gestos: Gesto[] = [];
  const olhadas = new Set<number>();
  // The counter registers the same function again when the power returns, and a set keeps it once.
  const ouvintes = new Set<() => void>();
  // The window is a clone, because tests alter it in place and still compare with the untouched
  // JANELA afterwards.
  const area: AreaDeTrabalho = {
    telas: [{ id: 1, x: 0, y: 0, largura: 1366, altura: 768, barraDeTarefas: 40, escala: 1 }],
    janelas: [structuredClone(JANELA)],
    bandejas: [],
    notificacoes: [],
    caixas: [],
    navegador: [],
    copiado: null,
  };
  return {
    gestos,
    olhadas,
    area,
    // Alters the window and tells the listeners. With an empty object it merely tells them, which
    // is how changes made directly to the area become known.
    mudar(mudanca: Partial<Janela>) {
      Object.assign(area.janelas[0] ?? {}, mudanca);
      for (const ouvinte of ouvintes) ouvinte();
    },
    maquina: {
      pasta,
      area: () => area,
      aoMudar(ouvinte: () => void) {
        ouvintes.add(ouvinte);
        return () => ouvintes.delete(ouvinte);
      },
      async gesto(gesto: Gesto) {
        gestos.push(gesto);
      },
      dormeSozinho: () => false,
      definirTelas() {},
      // One red picture is delivered at once, and the view counts as watched until the returned
      // function is called.
      olhar(vista: number, aoQuadro: (quadro: Buffer) => void) {
        olhadas.add(vista);
        aoQuadro(vermelho);
        return () => olhadas.delete(vista);
      },
      // The program never ends by itself: its fim is a promise that nobody settles.
      abrirPrograma: () => ({ id: 1, pid: 1, fim: new Promise<never>(() => {}), saida: () => '' }),
      programas: () => [],
      async desligarDaTomada() {},
    },
  };
}

const LOJA = { id: 'loja' } as Loja;
/**
 * Read anew at each question, so that a test can make the panel deaf and let it hear again.
 */
let ouvida = true;
let pedidos = 0;
const concluidos: string[] = [];
const fabricante = {
  lojas: [LOJA],
  ficar() {},
  encerrarSessoes() {},
  novoPedido: () => ({ numero: ++pedidos }) as Pedido,
  alguemOuve: () => ouvida,
  pagarPix: () => true,
  // The new length that push returns is at least 1, so the address is noted and the answer is
  // true.
  concluirNoNavegador: (endereco: string) => concluidos.push(endereco) > 0,
};

const telefones = {
  estado: () => ({ loja: { nome: 'Loja', ligado: true, aparelhos: [] }, clientes: [] }),
  async atender() {},
  arquivo: () => undefined,
  internet() {},
};

let vermelho: Buffer;
let navegador: Browser;
let pagina: Page;
let pasta: string;
let computador: ReturnType<typeof criarComputador>;
let balcao: Awaited<ReturnType<typeof abrirBalcao>>;
let televisao: Televisao;

before(async () => {
  navegador = await chromium.launch({ executablePath: acharChromium() });
  pagina = await navegador.newPage({ viewport: { width: 1100, height: 700 } });
  // The page is first used to make the red JPEG that serves as the view's picture. This has to
  // happen before the counter opens, as the fake computer hands that picture out as soon as
  // somebody watches.
  await pagina.setContent('<body style="background: red">');
  vermelho = await pagina.screenshot({ type: 'jpeg' });

  pasta = pastaPassageira('balcao-');
  computador = criarComputador(pasta);
  televisao = await ligarTelevisao({ nome: 'TV do Balcão' });
  balcao = await abrirBalcao({
    // The same fake machine comes back at every switching on, so its window and records outlast
    // the power cut tested below.
    ligar: async () => computador.maquina,
    fabricante,
    telefones,
    televisao,
    conta: { email: 'marina@loja.example', senha: 'balcao' },
    pastaDoPrograma: join(import.meta.dirname, '..', '..', 'app'),
    porta: 0,
  });
  await pagina.goto(balcao.endereco);
});

after(async () => {
  // The counter goes first, since its timer keeps asking the television for its state until then.
  await balcao.fechar();
  await televisao.desligar();
  await navegador.close();
});

const quadro = () => pagina.locator(`[data-vista="${VISTA}"]`);

/**
 * Presses become one flat list of x and y in tens of pixels, which absorbs the rounding of a page
 * that shows the screen scaled. A press at 300, 90 gives 30, 9.
 */
const cliques = () =>
  computador.gestos.flatMap((gesto) =>
    gesto.tipo === 'mouse' && gesto.acao === 'apertar'
      ? [Math.round(gesto.x / 10), Math.round(gesto.y / 10)]
      : [],
  );

test('the picture of a view is drawn, and a click on it reaches the same point of the view', async () => {
  await esperarIgual(
    () =>
      quadro().evaluate((tela: HTMLCanvasElement) => {
        // Shrinking the picture to one pixel gives its overall colour, and dividing by 255 and
        // rounding forgives the losses of JPEG. Opaque red becomes 1, 0, 0, 1, whereas a canvas
        // that is still empty gives zeros.
        const copia = new OffscreenCanvas(1, 1).getContext('2d');
        copia?.drawImage(tela, 0, 0, 1, 1);
        return [...(copia?.getImageData(0, 0, 1, 1).data ?? [])].map((cor) => Math.round(cor / 255));
      }),
    [1, 0, 0, 1],
  );
  const caixa = await quadro().boundingBox();
  assert.ok(caixa);
  // Half of 600 and a quarter of 360 make the point 300, 90 of the view.
  const clicar = () => pagina.mouse.click(caixa.x + caixa.width / 2, caixa.y + caixa.height / 4);
  await clicar();
  await esperarIgual(cliques, [30, 9]);

  // The program moves its window under the pointer, which the page may not have heard of yet.
  computador.gestos.length = 0;
  // Changed without telling the listeners, so the page still draws the window at 200. The same
  // spot of the screen now lies 100 further left in the view: 200, 90, hence 20, 9.
  Object.assign(computador.area.janelas[0] ?? {}, { x: 300 });
  await clicar();
  await esperarIgual(cliques, [20, 9]);
  // Back to 200, this time announced, because the dragging test starts from there.
  computador.mudar({ x: 200 });
});

test('what is typed reaches the computer, accents too', async () => {
  await pagina.keyboard.press('a');
  // insertText produces no key events, only the text, as happens with composed characters. It must
  // still arrive as a press and a release.
  await pagina.keyboard.insertText('ã');
  const teclas = ['a', 'ã'].flatMap((tecla) =>
    ['apertar', 'soltar'].map((acao) => ({ tipo: 'tecla', acao, tecla })),
  );
  await esperarIgual<unknown[]>(() => computador.gestos.filter(({ tipo }) => tipo === 'tecla'), teclas);
});

test('what was copied elsewhere is pasted on the computer, and the other way round', async () => {
  await pagina.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await pagina.evaluate(() => navigator.clipboard.writeText('marina@loja.example'));
  await pagina.keyboard.press('Control+v');
  await esperarIgual(() => computador.gestos.find(({ tipo }) => tipo === 'colar'), {
    tipo: 'colar',
    texto: 'marina@loja.example',
  });
  computador.area.copiado = { numero: 1, texto: 'do painel' };
  computador.mudar({});
  await esperarIgual(() => pagina.evaluate(() => navigator.clipboard.readText()), 'do painel');
});

test('an order that nobody on the computer hears says what to do, until somebody does', async () => {
  const recado = pagina.getByText('ninguém entrou na conta da loja');
  ouvida = false;
  computador.area.bandejas.push({ id: 1, programa: 1, icone: null, dica: '', menu: [] });
  await pagina.getByText('Chega um pedido').click();
  await recado.waitFor();
  // No click is needed here: the counter's timer asks again and takes the message away.
  ouvida = true;
  await recado.waitFor({ state: 'detached' });
});

test('a window is dragged by its title bar, and stops with the pointer at the edge of the screen', async () => {
  const titulo = await pagina.locator('.titulo').boundingBox();
  const tela = await pagina.locator('.monitor').boundingBox();
  assert.ok(titulo && tela);
  // Page pixels per pixel of the computer's screen, which is 1366 wide.
  const escala = tela.width / 1366;
  await pagina.mouse.move(titulo.x + 90, titulo.y + 9);
  await pagina.mouse.down();
  // A way of 100 and 50 screen pixels takes the window from 200, 100 to 300, 150.
  await pagina.mouse.move(titulo.x + 90 + 100 * escala, titulo.y + 9 + 50 * escala);
  const pedida = { tipo: 'retangulo' as const, janela: JANELA.id, largura: 600, altura: 432 };
  await esperarIgual(() => computador.gestos.at(-1), { ...pedida, x: 300, y: 150 });
  await pagina.mouse.move(1, titulo.y + 9);
  await pagina.mouse.up();
  // The distance from the screen's left edge at which the pointer took hold. If the pointer stops
  // at 0, the window has moved left by exactly this much, while its height is unchanged.
  const pego = Math.round((titulo.x + 90 - tela.x) / escala);
  await esperarIgual(() => computador.gestos.at(-1), { ...pedida, x: JANELA.x - pego, y: JANELA.y });
});

test('only what is on screen is watched', async () => {
  computador.mudar({ minimizada: true });
  // The set empties only if the page's wish to stop gets through to the function that olhar
  // returned.
  await esperarIgual(() => [...computador.olhadas], []);
  computador.mudar({ minimizada: false });
  await esperarIgual(() => [...computador.olhadas], [VISTA]);
});

test("a payment provider's page is no link: the counter does what it asks", async () => {
  const endereco = 'https://auth.mercadopago.com.br/authorization?state=1';
  computador.area.navegador.push(endereco);
  computador.mudar({});
  await pagina.click('text=Autorizar o Mercado Pago');
  await esperarIgual(() => concluidos, [endereco]);
});

test('a printer changes by a click, and its receipts appear as paper', async () => {
  await pagina.getByText('Sem papel').first().click();
  await esperarIgual(() => lerImpressoras(pasta)[0]?.situacao, 'semPapel');

  const cupom = Buffer.from('\x1bE\x01TOTAL\x1bE\x00  R$ 50,30\n', 'latin1');
  // Queued while the printer is out of paper, so the receipt has to wait in the queue until the
  // click on "Pronta" lets it out.
  enfileirar(pasta, { impressora: 'Termica 80mm', documento: 'Pedido 12', tipo: 'raw' }, cupom);
  await pagina.getByText('1 na fila').waitFor();
  await pagina.getByText('Pronta').first().click();
  await esperarIgual(
    () =>
      pagina
        .locator('figure')
        .allInnerTexts()
        .then((textos) => textos.map((texto) => /Pedido 12.*TOTAL.*R\$ 50,30/s.test(texto))),
    [true],
  );
});

test('the computer can be switched on again after a power cut', async () => {
  await pagina.getByText('Puxar da tomada').click();
  // The exact name is needed, as names are otherwise matched by part and regardless of case, and
  // the television's button also contains this word.
  await pagina.getByRole('button', { name: 'Ligar', exact: true }).click();
  await quadro().waitFor();
});

test('the television on the wall is switched off and on', async () => {
  await pagina.click('text=Desligar a TV');
  await pagina.click('text=Ligar a TV');
  // The click travels over the page's connection first, so the state is awaited instead of read at
  // once.
  await esperarIgual(() => televisao.ligada(), true);
});
