/*
 * Checks printing from both sides: what the program is told and what lies on the paper. Each test
 * writes a small program, sets the printers in the computer's folder, opens the program and then
 * waits for its notes or for its page. The tests share one computer and therefore one pile of
 * paper, so the later ones pick out their sheets by the title of the document.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { bytesDaFolha, gravarImpressoras, lerPapel } from '../impressora/impressoras.ts';
import { ligarComputador } from './computador.ts';
import { esperar, esperarPagina } from './esperar.ts';
import { anotado, diario, encerrar, escreverPrograma } from './programaDeProva.ts';
import type { Computador } from './tipos.ts';

let computador: Computador;
before(async () => {
  computador = await ligarComputador();
});
after(() => computador.desligarDaTomada());

test('a silent print comes out on paper or waits for it, or says why not', async () => {
  const pasta = escreverPrograma(
    'impressao',
    async ({ app, BrowserWindow }, { anotar, arquivo }) => {
      await app.whenReady();
      const janela = new BrowserWindow({ show: false });
      await janela.loadFile(arquivo('cupom.html'));
      const { webContents } = janela;
      const listar = async () => (await webContents.getPrintersAsync()).map(({ name }) => name);
      anotar('lista', await listar());
      // One printer that is ready, one out of paper and one that does not exist.
      for (const deviceName of ['Termica 80mm', 'Laser do escritorio', 'Nenhuma']) {
        // Each print waits for the callback of the one before, which fixes the order of the notes
        // compared below.
        await new Promise<void>((acabou) => {
          webContents.print({ silent: true, deviceName }, (deuCerto, motivo) => {
            anotar(deviceName, deuCerto, motivo);
            acabou();
          });
        });
      }
      // Noted last, so whoever has waited for this note can read all the others.
      anotar('contado', await webContents.executeJavaScript('contado'));
    },
    {
      'cupom.html': `<title>Cupom</title><style>i{display:block;height:900px}@media print{i{display:none}}</style><b>R$ 12,00</b><i>tela</i>
        <script>
          const contado = [];
          for (const nome of ['beforeprint', 'afterprint']) addEventListener(nome, () => contado.push(nome));
        </script>`,
    },
  );
  gravarImpressoras(computador.pasta, [
    { nome: 'Termica 80mm', padrao: true, situacao: 'pronta' },
    { nome: 'Laser do escritorio', padrao: false, situacao: 'semPapel' },
  ]);
  const programa = computador.abrirPrograma(pasta);
  assert.deepEqual(await anotado(programa, 'lista'), [['Termica 80mm', 'Laser do escritorio']]);
  // Two pairs of events for three prints: the unknown printer is turned down before the page hears
  // of printing.
  assert.deepEqual(await anotado(programa, 'contado'), [
    ['beforeprint', 'afterprint', 'beforeprint', 'afterprint'],
  ]);
  // Skips the note of the list. Being out of paper still counts as success, as the job is accepted
  // and waits.
  assert.deepEqual(diario(programa).slice(1, 4), [
    ['Termica 80mm', true, ''],
    ['Laser do escritorio', true, ''],
    ['Nenhuma', false, 'Invalid deviceName provided'],
  ]);
  const [folha] = lerPapel(computador.pasta);
  assert.ok(folha);
  assert.deepEqual([folha.impressora, folha.documento, folha.tipo], ['Termica 80mm', 'Cupom', 'pagina']);
  const png = bytesDaFolha(computador.pasta, folha.id);
  // A PNG keeps its width at byte 16 and its height at byte 20, both big-endian. At 96 points to
  // the inch, 80 mm is 80 / 25.4 * 96 = 302.
  assert.equal(png.readUInt32BE(16), 302, 'the paper is 80 mm wide');
  // The 900 px block is hidden by the print styles, so a sheet that high would have been laid out
  // for the screen.
  assert.ok(png.readUInt32BE(20) < 900, 'what is only for the screen stays there');
  await encerrar(programa);
});

test('the sheet is the one that the program asks for, and what lies beyond the paper is lost', async () => {
  const pasta = escreverPrograma(
    'folhas',
    async ({ app, BrowserWindow }, { anotar, arquivo }) => {
      await app.whenReady();
      const janela = new BrowserWindow({ show: false });
      await janela.loadFile(arquivo('faixas.html'));
      const doPapel = { usePrinterDefaultPageSize: true };
      const semMargem = { margins: { marginType: 'none' } } as const;
      // Sizes are in microns: the last sheet is 40 mm wide, which makes 151 points.
      for (const como of [
        {},
        doPapel,
        { ...doPapel, ...semMargem },
        { ...doPapel, ...semMargem, printBackground: true },
        { ...semMargem, pageSize: { width: 40_000, height: 100_000 } },
      ]) {
        await new Promise<void>((acabou) =>
          janela.webContents.print({ silent: true, ...como }, () => acabou()),
        );
      }
      anotar('fim');
    },
    {
      'faixas.html': `<title>Faixas</title><style>
          body { margin: 0 } i { display: block; height: 20px; background: #000 }
        </style><i style="print-color-adjust: exact"></i><i></i>`,
    },
  );
  gravarImpressoras(computador.pasta, [{ nome: 'Termica 80mm', padrao: true, situacao: 'pronta' }]);
  const programa = computador.abrirPrograma(pasta);
  await anotado(programa, 'fim');
  const pagina = await esperarPagina(computador, /faixas/);
  /** Which points are black: the first strip's ends, and the second strip, which asks for no ink. */
  const lidas = lerPapel(computador.pasta)
    .filter(({ documento }) => documento === 'Faixas')
    .map(({ id }) =>
      pagina.evaluate(async (png) => {
        // The program's own page serves as the decoder, since it has the canvas that Node lacks.
        const imagem = await createImageBitmap(await (await fetch(`data:image/png;base64,${png}`)).blob());
        const tela = new OffscreenCanvas(imagem.width, imagem.height).getContext('2d');
        tela?.drawImage(imagem, 0, 0);
        // Two strips of 20 px make a sheet of about 40 px without margins. A higher one has the
        // default margin of 1 cm, about 38 px, above the strips.
        const topo = imagem.height > 50 ? 38 : 0;
        const preto = (x: number, y: number) => tela?.getImageData(x, y, 1, 1).data[0] === 0;
        const fim = imagem.width - 2;
        return [imagem.width, preto(1, topo + 10), preto(fim, topo + 10), preto(imagem.width / 2, topo + 30)];
      }, bytesDaFolha(computador.pasta, id).toString('base64')),
    );
  // In the first row the left margin is white but the right end is black: the default sheet is
  // wider than the paper, so its right margin is cut off. With the printer's own size both margins
  // show, and without margins both ends are black. The second strip is inked only with
  // printBackground.
  assert.deepEqual(await Promise.all(lidas), [
    [302, false, true, false],
    [302, false, false, false],
    [302, true, true, false],
    [302, true, true, true],
    [151, true, true, false],
  ]);
  await encerrar(programa);
});

test('a stuck printer holds up the whole program that prints a page', async () => {
  const pasta = escreverPrograma('presa', async ({ app, BrowserWindow }, { anotar }) => {
    await app.whenReady();
    const janela = new BrowserWindow({ show: false });
    await janela.loadURL('data:text/html,<title>Preso</title>');
    // A pulse: it stops when the program's main process is held up.
    setInterval(() => anotar('vivo'), 20);
    setTimeout(() => janela.webContents.print({ silent: true }, () => anotar('impresso')), 100);
  });
  const impressora = { nome: 'Termica 80mm', padrao: true } as const;
  gravarImpressoras(computador.pasta, [{ ...impressora, situacao: 'travada' }]);
  const programa = computador.abrirPrograma(pasta);
  await anotado(programa, 'vivo');
  // Long enough for the print, due after 100 ms, to have got stuck.
  await pausa(500);
  const ditas = diario(programa).length;
  // A running program would add some fifteen notes in this time.
  await pausa(300);
  assert.equal(diario(programa).length, ditas);
  // Mending the printer lets the stuck print finish, and only then can its callback run.
  gravarImpressoras(computador.pasta, [{ ...impressora, situacao: 'pronta' }]);
  await anotado(programa, 'impresso');
  await encerrar(programa);
});

test('a page that prints lets the person choose the printer, or think better of it', async () => {
  const pasta = escreverPrograma(
    'dialogoDeImpressao',
    async ({ app, BrowserWindow }, { arquivo }) => {
      await app.whenReady();
      await new BrowserWindow().loadFile(arquivo('cartaz.html'));
    },
    { 'cartaz.html': '<title>Cartaz</title><button onclick="print()">Imprimir</button>' },
  );
  gravarImpressoras(computador.pasta, [{ nome: 'Laser', padrao: true, situacao: 'pronta' }]);
  const programa = computador.abrirPrograma(pasta);
  const pagina = await esperarPagina(computador, /cartaz/);
  // Set on globalThis so that the later calls to evaluate see the same counter.
  await pagina.evaluate('globalThis.fins = 0; addEventListener("afterprint", () => fins++)');
  const cartazes = () => lerPapel(computador.pasta).filter(({ documento }) => documento === 'Cartaz').length;
  // The number is the total of sheets after the choice, so cancelling has to come first.
  for (const [botao, folhas] of [
    ['Cancelar', 0],
    ['Laser', 1],
  ] as const) {
    await pagina.click('button');
    const [caixa] = await esperar(() => computador.area().caixas.length && computador.area().caixas);
    assert.ok(caixa);
    await computador.gesto({ tipo: 'caixa', caixa: caixa.id, botao: caixa.botoes.indexOf(botao) });
    // Cancelling ends in afterprint too, so the count runs one ahead of the sheets: 1 after
    // Cancelar, 2 after Laser.
    await esperar(() => pagina.evaluate(`fins === ${folhas + 1}`));
    assert.equal(cartazes(), folhas);
  }
  await encerrar(programa);
});
