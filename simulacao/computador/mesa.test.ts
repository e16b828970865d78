/*
 * Plays the person at the desktop and checks that programs and pages notice what they should. Each
 * test writes a small program, opens it on the one computer they share, makes gestures and then
 * compares the program's notes, the state of the screen or the state of its pages. Gestures and
 * programs run side by side, so a test waits for a note or a state before it compares. Each
 * program is ended by its own test, so that its windows and tray icons do not stay for the next
 * one.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { ligarComputador } from './computador.ts';
import { esperar, esperarIgual, esperarPagina } from './esperar.ts';
import { anotado, diario, encerrar, escreverPrograma } from './programaDeProva.ts';
import type { Computador, Janela, Programa } from './tipos.ts';

let computador: Computador;
before(async () => {
  computador = await ligarComputador();
});
after(() => computador.desligarDaTomada());

/**
 * Waits for a visible window and gives its state at that moment; ask again after a gesture to see
 * what has changed.
 */
const janelaDe = (programa: Programa): Promise<Janela> =>
  esperar(() => computador.area().janelas.find((sua) => sua.programa === programa.id && sua.visivel));

test('the tray menu shows the marks that the program reads, and a click changes them first', async () => {
  const pasta = escreverPrograma('bandeja', async ({ app, Menu, Tray, nativeImage }, { anotar }) => {
    await app.whenReady();
    const bandeja = new Tray(nativeImage.createEmpty());
    bandeja.setToolTip('Loja');
    bandeja.on('click', () => anotar('clique'));
    // Neither radio item says that it is checked, so the first one gets the mark.
    const impressora = (label: string) =>
      ({ label, type: 'radio', click: () => anotar('impressora', label) }) as const;
    const montar = () =>
      bandeja.setContextMenu(
        Menu.buildFromTemplate([
          {
            label: 'Bolha',
            type: 'checkbox',
            checked: true,
            // The item has already been flipped when this runs: from checked, the first click
            // notes false.
            click: ({ checked }) => anotar('bolha', checked),
          },
          { type: 'separator' },
          { label: 'Impressora', submenu: [impressora('Termica'), impressora('Laser')] },
          { label: 'Montar', click: montar },
        ]),
      );
    montar();
  });
  const programa = computador.abrirPrograma(pasta);
  const naTela = () => computador.area().bandejas.find((sua) => sua.programa === programa.id);
  // This copy of the tray is kept on purpose, as the numbers of its menu items are used again
  // after the menu has been rebuilt.
  const bandeja = await esperar(() => naTela());
  assert.equal(bandeja.dica, 'Loja');
  assert.equal(bandeja.icone, null);
  // The gap skips the separator, which has a place in the menu like any other item.
  const [bolha, , impressora] = bandeja.menu;
  assert.deepEqual(
    impressora?.itens.map(({ marcado }) => marcado),
    [true, false],
    'of radio items one is always ticked',
  );
  await computador.gesto({ tipo: 'bandeja', bandeja: bandeja.id, acao: 'clique' });
  await computador.gesto({ tipo: 'menu', bandeja: bandeja.id, item: bolha?.id ?? 0 });
  await computador.gesto({ tipo: 'menu', bandeja: bandeja.id, item: impressora?.itens[1]?.id ?? 0 });
  // The printer was clicked last, so its note means that the two earlier clicks have been noted as
  // well.
  assert.deepEqual(await anotado(programa, 'impressora'), ['Laser']);
  assert.deepEqual(diario(programa).slice(0, 2), [['clique'], ['bolha', false]]);
  // The screen learns of the new marks after the program does, hence the wait.
  await esperar(() => naTela()?.menu[0]?.marcado === false);
  assert.deepEqual(
    naTela()?.menu[2]?.itens.map(({ marcado }) => marcado),
    [false, true],
  );

  // The person still has the old menu open when the program changes it.
  await computador.gesto({ tipo: 'menu', bandeja: bandeja.id, item: bandeja.menu[3]?.id ?? 0 });
  // The note tells which item was hit: the old one stands unticked and turns true, while the
  // rebuilt one starts ticked and would have turned false.
  await computador.gesto({ tipo: 'menu', bandeja: bandeja.id, item: bolha?.id ?? 0 });
  await esperar(() => diario(programa).at(-1)?.[1] === true);
  await encerrar(programa);
  // The icon leaves the screen together with its program.
  assert.equal(naTela(), undefined);
});

test('a click on a notification reaches whoever raised it, the program or a page', async () => {
  const pasta = escreverPrograma(
    'avisos',
    async ({ app, BrowserWindow, Notification, dialog }, { anotar, arquivo }) => {
      await app.whenReady();
      const janela = new BrowserWindow();
      await janela.loadFile(arquivo('pagina.html'));
      const aviso = new Notification({ title: 'Do programa', body: 'continua aberto', silent: true });
      aviso.on('click', () => anotar('clicado'));
      aviso.show();
      // The box holds up only this function, so the click on the notification can be noted while
      // it is open.
      const { response } = await dialog.showMessageBox({ message: 'Fechar?', buttons: ['Agora', 'Depois'] });
      anotar('resposta', response);
    },
    {
      'pagina.html': `<title>Painel</title><script>
        class Minha extends Notification {}
        const aviso = new Minha('Pedido novo', { body: 'R$ 12,00', requireInteraction: true });
        aviso.onclick = () => { document.title = 'Pedido'; };
      </script>`,
    },
  );
  // The page raises its notification through a subclass, so the class it finds must bear being
  // extended.
  const programa = computador.abrirPrograma(pasta);
  const [daPagina, doPrograma] = await esperar(() => {
    // Gives false until both are there, which keeps the wait going. The descending sort puts
    // "Pedido novo" before "Do programa", whichever came first.
    const { notificacoes } = computador.area();
    // The page and the program show theirs at the same time.
    return notificacoes.length === 2 && notificacoes.toSorted((a, b) => b.titulo.localeCompare(a.titulo));
  });
  assert.deepEqual(
    [daPagina?.titulo, daPagina?.corpo, daPagina?.exigeInteracao, doPrograma?.titulo, doPrograma?.silenciosa],
    ['Pedido novo', 'R$ 12,00', true, 'Do programa', true],
  );
  // Each click must reach its own owner: the page answers by changing its title, the program by a
  // note.
  await computador.gesto({ tipo: 'notificacao', notificacao: daPagina?.id ?? 0, acao: 'clicar' });
  await computador.gesto({ tipo: 'notificacao', notificacao: doPrograma?.id ?? 0, acao: 'clicar' });
  await anotado(programa, 'clicado');
  // The window shows its page's title, as the program does not say otherwise.
  await esperar(async () => (await janelaDe(programa)).titulo === 'Pedido');
  const caixa = await esperar(() => computador.area().caixas[0]);
  assert.deepEqual(caixa.botoes, ['Agora', 'Depois']);
  // The button is given by its place, so 1 is "Depois", and the program gets the same number as
  // its response.
  await computador.gesto({ tipo: 'caixa', caixa: caixa.id, botao: 1 });
  assert.deepEqual(await anotado(programa, 'resposta'), [1]);
  // Answering takes things off the screen, even the notification that demanded interaction.
  assert.deepEqual([computador.area().caixas, computador.area().notificacoes], [[], []]);
  await encerrar(programa);
});

test('the person moves, sizes and closes a window by the rules that the program set', async () => {
  const pasta = escreverPrograma('janela', async ({ app, BaseWindow }, { anotar }) => {
    await app.whenReady();
    const janela = new BaseWindow({ width: 900, height: 600, minWidth: 400, minHeight: 300 });
    for (const nome of [
      'moved',
      'resized',
      'maximize',
      'unmaximize',
      'minimize',
      'restore',
      'focus',
      'blur',
    ] as const) {
      // The cast picks one overload of on, since the typings have a separate one for each event
      // name.
      janela.on(nome as 'moved', () => anotar(nome, janela.getBounds()));
    }
    // Refusing to close and hiding instead is what programs that live in the tray do. The two
    // values are read right after hide, so the program must know the new state without waiting for
    // the screen.
    janela.on('close', (evento) => {
      evento.preventDefault();
      janela.hide();
      anotar('escondida', janela.isVisible(), janela.isFocused());
    });
    // A move by the program itself raises no "moved" here: "pronto" is the first note, and the
    // comparison below skips only that one.
    janela.setPosition(10, 20);
    anotar('pronto');
  });
  const programa = computador.abrirPrograma(pasta);
  await anotado(programa, 'pronto');
  const { id, focada } = await janelaDe(programa);
  assert.ok(focada);
  // The width asked for is below the minimum of 400 and is raised to it; the height of 350 is
  // above 300 and stays.
  await computador.gesto({ tipo: 'retangulo', janela: id, x: 30, y: 40, largura: 100, altura: 350 });
  await computador.gesto({ tipo: 'janela', janela: id, acao: 'maximizar' });
  // Leaving the maximized state must bring back the size from before, 400 by 350.
  await computador.gesto({ tipo: 'janela', janela: id, acao: 'restaurar' });
  await computador.gesto({ tipo: 'janela', janela: id, acao: 'minimizar' });
  // The window is minimized at this point, so focusing it restores it first.
  await computador.gesto({ tipo: 'janela', janela: id, acao: 'focar' });
  // The program refuses this, so the window ends hidden and not destroyed.
  await computador.gesto({ tipo: 'janela', janela: id, acao: 'fechar' });
  await anotado(programa, 'escondida');
  const menor = { x: 30, y: 40, width: 400, height: 350 };
  // The order matters as much as the sizes: the window is minimized before it loses the focus, and
  // restored before it gets it back. The last blur comes from hide and precedes the note written
  // after it.
  assert.deepEqual(diario(programa).slice(1), [
    ['resized', menor],
    ['moved', menor],
    ['maximize', { x: 0, y: 0, width: 1920, height: 1040 }],
    ['unmaximize', menor],
    ['minimize', menor],
    ['blur', menor],
    ['restore', menor],
    ['focus', menor],
    ['blur', menor],
    ['escondida', false, false],
  ]);
  await encerrar(programa);
});

test('only pages that may be seen or asked to stay awake count time; the one that is touched hears the keys', async () => {
  const pasta = escreverPrograma(
    'vistas',
    async ({ app, BaseWindow, WebContentsView, globalShortcut }, { anotar, arquivo }) => {
      await app.whenReady();
      // The title bar takes 32 of the height, which leaves exactly the 600 of the views.
      const janela = new BaseWindow({ width: 800, height: 632 });
      // The views a and b stand side by side; c and viva lie in the same place as a and are hidden
      // once loaded.
      const criar = (nome: string, backgroundThrottling: boolean, x: number) => {
        // A page takes the keyboard at every navigation unless it is made not to: here only the last one does.
        const webPreferences = { backgroundThrottling, focusOnNavigation: nome === 'viva' };
        const vista = new WebContentsView({ webPreferences });
        janela.contentView.addChildView(vista);
        vista.setBounds({ x, y: 0, width: 400, height: 600 });
        return { vista, carga: vista.webContents.loadFile(arquivo('pagina.html'), { query: { nome } }) };
      };
      const todas = [
        criar('a', true, 0),
        criar('b', true, 400),
        criar('c', true, 0),
        criar('viva', false, 0),
      ];
      // The pages finish loading first, so that the focus taken by navigation is settled before
      // two of them are hidden.
      await Promise.all(todas.map(({ carga }) => carga));
      // Of the two hidden views only viva has throttling turned off, so it alone should go on
      // counting as visible.
      for (const { vista } of todas.slice(2)) vista.setVisible(false);
      globalShortcut.register('F9', () => anotar('F9'));
      anotar('pronto');
    },
    {
      'pagina.html': `<body><input autofocus style="position:fixed;inset:0"><script>
        let quadros = 0;
        const girar = () => { quadros++; requestAnimationFrame(girar); };
        girar();
        const estado = () => [document.visibilityState, document.hasFocus(), document.querySelector('input').value];
      </script>`,
    },
  );
  const programa = computador.abrirPrograma(pasta);
  await anotado(programa, 'pronto');
  const { vistas, id } = await janelaDe(programa);
  // The states come in the order in which the views were added: a, b, c, viva.
  const estados = () => Promise.all(vistas.map((vista) => computador.pagina(vista.id).evaluate('estado()')));
  // The last page took the keyboard when it loaded, and being hidden does not take it away.
  await esperarIgual<unknown>(estados, [
    ['visible', false, ''],
    ['visible', false, ''],
    ['hidden', false, ''],
    ['visible', true, ''],
  ]);
  // The click gives the view the keyboard, and the key then goes to the field, which fills the
  // whole page.
  const tocar = async (vista: number, tecla: string) => {
    for (const acao of ['apertar', 'soltar'] as const) {
      await computador.gesto({ tipo: 'mouse', vista, acao, x: 50, y: 60, botao: 'left' });
    }
    for (const acao of ['apertar', 'soltar'] as const) {
      await computador.gesto({ tipo: 'tecla', vista, acao, tecla });
    }
  };
  const [a = 0, b = 0] = vistas.map((vista) => vista.id);
  await tocar(a, 'x');
  // Playwright's keyboard has no such key, so this letter takes the path that inserts it as text.
  await tocar(b, 'ç');
  // The program holds F9 everywhere, so it hears the key although the view b is named.
  await computador.gesto({ tipo: 'tecla', vista: b, acao: 'apertar', tecla: 'F9' });
  await anotado(programa, 'F9');
  // Touching b took the focus from a, and what was typed in each stays there.
  await esperarIgual<unknown>(estados, [
    ['visible', false, 'x'],
    ['visible', true, 'ç'],
    ['hidden', false, ''],
    ['visible', false, ''],
  ]);
  const contar = () => computador.pagina(vistas[3]?.id ?? 0).evaluate('quadros');
  const antes = Number(await contar());
  // Counting frames shows that the page really runs, which its visibility state alone would not
  // prove.
  await esperar(async () => Number(await contar()) > antes + 20, {
    que: 'a hidden page that stays awake',
  });

  // Minimizing hides the pages that were in sight and takes the focus away, but the page that
  // asked to stay awake still counts as visible.
  await computador.gesto({ tipo: 'janela', janela: id, acao: 'minimizar' });
  await esperarIgual<unknown>(estados, [
    ['hidden', false, 'x'],
    ['hidden', false, 'ç'],
    ['hidden', false, ''],
    ['visible', false, ''],
  ]);
  // The window is in front again, and no page in it hears the keys before one is touched.
  await computador.gesto({ tipo: 'janela', janela: id, acao: 'restaurar' });
  // No view is named, so the key would go to the page that has the keyboard. There is none, and
  // the "w" turns up in no field.
  await computador.gesto({ tipo: 'tecla', acao: 'apertar', tecla: 'w' });
  await esperarIgual<unknown>(estados, [
    ['visible', false, 'x'],
    ['visible', false, 'ç'],
    ['hidden', false, ''],
    ['visible', false, ''],
  ]);
  await encerrar(programa);
});

test('what a page plays is seen, and text goes from one page to another by copying', async () => {
  const pasta = escreverPrograma(
    'campainha',
    async ({ app, BrowserWindow }, { arquivo }) => {
      await app.whenReady();
      await new BrowserWindow().loadFile(arquivo('pagina.html'));
    },
    {
      'pagina.html': `<meta charset="utf-8"><title>Campainha</title><input value="açaí" autofocus><script>
        const som = new AudioContext();
        function tocar() {
          const nota = new OscillatorNode(som);
          nota.connect(som.destination);
          nota.start();
          nota.stop(som.currentTime + 1);
        }
      </script>`,
    },
  );
  const programa = computador.abrirPrograma(pasta);
  const pagina = await esperarPagina(computador, /campainha/);
  // Asks the screen anew at each call, as the mark comes and goes with the sound.
  const toca = async () => (await janelaDe(programa)).vistas[0]?.toca;
  // The note lasts one second, which has to be long enough for the wait below to catch it.
  await pagina.evaluate('tocar()');
  await esperar(toca, { que: 'a ring that is seen' });
  await esperar(async () => !(await toca()), { que: 'silence' });

  // The selection does two jobs: it is what gets copied, and later what the paste replaces.
  await pagina.locator('input').selectText();
  await pagina.evaluate(() => document.execCommand('copy'));
  const { texto } = await esperar(() => computador.area().copiado);
  await computador.gesto({ tipo: 'colar', texto: `${texto} com leite` });
  // The pasted text takes the place of the selected one; without that the field would hold "açaí"
  // twice.
  assert.equal(await pagina.locator('input').inputValue(), 'açaí com leite');
  await encerrar(programa);
});

test("the keys of Electron's own menu work though it is hidden, until there is no menu", async () => {
  const pasta = escreverPrograma(
    'menuEscondido',
    async ({ app, BrowserWindow, Menu }, { anotar, arquivo }) => {
      await app.whenReady();
      const janela = new BrowserWindow({ autoHideMenuBar: true });
      await janela.loadFile(arquivo('caixa.html'));
      // Attached after the first load, so that only a reload is noted.
      janela.webContents.on('did-finish-load', () => anotar('recarregou'));
      janela.webContents.on('page-title-updated', (_evento, titulo) => {
        // The title is how the page talks to the program: F9 changes it, and the program answers
        // by removing the menu.
        if (titulo === 'sem menu') Menu.setApplicationMenu(null);
        anotar(titulo);
      });
      janela.on('close', (evento) => {
        // The window has to survive, as more keys are pressed after the first attempt to close it.
        evento.preventDefault();
        anotar('quer fechar');
      });
      anotar('pronto');
    },
    {
      'caixa.html': `<title>Caixa</title><input autofocus><script>
        addEventListener('keydown', (e) => {
          if (e.key === 'F9') document.title = 'sem menu';
          if (e.key === 'm') e.preventDefault();
        });
      </script>`,
    },
    { menu: '' },
  );
  const programa = computador.abrirPrograma(pasta);
  await anotado(programa, 'pronto');
  // The keys go down in the order given, so a modifier must come first to count as held when the
  // next one is pressed.
  const apertar = async (...teclas: string[]) => {
    for (const tecla of teclas) await computador.gesto({ tipo: 'tecla', acao: 'apertar', tecla });
    for (const tecla of teclas) await computador.gesto({ tipo: 'tecla', acao: 'soltar', tecla });
  };
  // Control+M would minimize the window, but the page cancels the key; the last check shows that
  // the window stayed up.
  await apertar('Control', 'm');
  await apertar('Control', 'w');
  await anotado(programa, 'quer fechar');
  await apertar('Control', 'r');
  await anotado(programa, 'recarregou');
  await apertar('F9');
  await anotado(programa, 'sem menu');
  // With the menu gone these two do nothing, whereas Alt+F4 belongs to the system and still
  // closes.
  await apertar('Control', 'r');
  await apertar('Control', 'w');
  await apertar('Alt', 'F4');
  // One attempt from Control+W while there was a menu, and one from Alt+F4.
  await esperar(() => diario(programa).filter(([nome]) => nome === 'quer fechar').length === 2);
  // Each note is a single word, so flat gives a plain list. A second "recarregou" or a third "quer
  // fechar" would mean that the menu's keys had outlived it. "Caixa" comes from the reload, which
  // sets the title again.
  assert.deepEqual(diario(programa).slice(1).flat(), [
    'quer fechar',
    'Caixa',
    'recarregou',
    'sem menu',
    'quer fechar',
  ]);
  assert.equal((await janelaDe(programa)).minimizada, false, 'a key that the page has a use for is its own');
  await encerrar(programa);
});

test('permissions are asked when the page needs them, and a refusal holds', async () => {
  const pasta = escreverPrograma(
    'permissoes',
    async ({ app, BrowserWindow, session }, { anotar, arquivo }) => {
      await app.whenReady();
      session.defaultSession.setPermissionRequestHandler((_conteudo, permissao, responder, detalhes) => {
        // Only some requests carry mediaTypes, so the others are noted with null.
        const tipos = 'mediaTypes' in detalhes ? detalhes.mediaTypes : undefined;
        const quem = detalhes.requestingUrl.split('/').at(-1);
        // The name of the asking page is added only for a frame inside another, which keeps the
        // lines of the main page short.
        anotar('pede', permissao, tipos ?? null, ...(detalhes.isMainFrame ? [] : [quem]));
        // Grants the microphone or the camera alone and refuses the rest, so both answers can be
        // seen.
        responder(permissao === 'media' && tipos?.length === 1);
      });
      await new BrowserWindow().loadFile(arquivo('pagina.html'));
    },
    {
      'pagina.html': '<title>Permissões</title><iframe src="quadro.html"></iframe>',
      'quadro.html': '<title>De outro</title>',
    },
  );
  const programa = computador.abrirPrograma(pasta);
  const pagina = await esperarPagina(computador, /permissoes\/pagina/);
  // Turns success and failure alike into a string, as a rejection would otherwise make evaluate
  // itself throw.
  const tentar = (codigo: string) =>
    pagina.evaluate(`(async () => ${codigo})().then(String, (erro) => erro.name)`);
  // One track gives "audio"; String would join several with commas.
  const abrir = (pedido: string) =>
    tentar(`(await navigator.mediaDevices.getUserMedia(${pedido})).getTracks().map((faixa) => faixa.kind)`);
  assert.equal(await abrir('{ audio: true }'), 'audio');
  // The microphone was granted a moment ago, yet asking for two kinds at once is a new question
  // and is refused.
  assert.equal(await abrir('{ audio: true, video: true }'), 'NotAllowedError');
  assert.equal(await tentar('navigator.clipboard.readText()'), 'NotAllowedError');
  // This refusal is an ordinary answer, not an error: the promise resolves to "denied".
  assert.equal(await tentar('Notification.requestPermission()'), 'denied');
  // Only sound is asked for, but video is on by default, so the program is asked about both.
  assert.equal(await tentar('navigator.mediaDevices.getDisplayMedia({ audio: true })'), 'NotAllowedError');
  // The answer is not looked at here; what counts is that the program is told which frame asked.
  await pagina.frame({ url: /quadro/ })?.evaluate(() => Notification.requestPermission());
  // One line for each attempt, in order: the page really asked each time and did not decide by
  // itself.
  assert.deepEqual(diario(programa), [
    ['pede', 'media', ['audio']],
    ['pede', 'media', ['audio', 'video']],
    ['pede', 'clipboard-read', null],
    ['pede', 'notifications', null],
    ['pede', 'display-capture', ['audio', 'video']],
    ['pede', 'notifications', null, 'quadro.html'],
  ]);
  await encerrar(programa);
});
