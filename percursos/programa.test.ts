/*
 * Follows the program through its life on one computer: opening, hiding in the tray, ending,
 * failing to open and being started again, while printers and screens change around it. Each test
 * takes its own computer from montarLoja and starts the program with abrir, whose fim settles when
 * that process has ended. Several processes may overlap, and the tests tell them apart by what
 * they kept from abrir. What has to outlast a run, such as the tab or the window's size, is
 * checked by starting once more.
 */
import assert from 'node:assert/strict';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import type { Computador } from '../simulacao/computador/tipos.ts';
import { gravarImpressoras, lerImpressoras } from '../simulacao/impressora/impressoras.ts';
import {
  bandejaPronta,
  cupons,
  entrar,
  janelaDoPrograma,
  montarLoja,
  NA_BANDEJA,
  naBandeja,
  sair,
} from './apoio.ts';

/**
 * The last visible view of the list is taken as the one in front, so the order of vistas matters
 * here.
 */
const noAlto = (computador: Computador) =>
  janelaDoPrograma(computador)?.vistas.findLast((vista) => vista.visivel);

test('the program opens, is used without an account, hides in the tray and comes back', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  const programa = abrir();
  // The opening window has no other mark here than its size, 420 by 260.
  await esperar(
    () => computador.area().janelas.some(({ largura, altura }) => largura === 420 && altura === 260),
    {
      que: 'the opening window',
    },
  );
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await esperar(() => janelaDoPrograma(computador)?.visivel);

  // The sign-in covers the whole window and is no wall.
  const entrada = await esperarPagina(computador, /paginas\/entrar/);
  const janela = janelaDoPrograma(computador);
  assert.equal(noAlto(computador)?.altura, janela && janela.altura - 32);
  await entrada.click('[title=Fechar]');
  await esperar(() => computador.area().janelas.length === 2, { que: 'frame window and bubble alone' });

  // The round ends on config on purpose: the start at the end of this test must open with that
  // tab.
  for (const aba of ['vitrine', 'loja', 'pdv', 'config']) {
    await barra.click(`#${aba}`);
    await barra.waitForSelector(`#${aba}[aria-current]`);
  }

  await bandejaPronta(computador);
  // Two ways back from the tray: first by its menu, then by starting the program again. The count
  // of notifications stays at 1 in both rounds, so the second closing must add none.
  for (const vez of [1, 2]) {
    const aberta = janelaDoPrograma(computador);
    assert.ok(aberta);
    await computador.gesto({ tipo: 'janela', janela: aberta.id, acao: 'fechar' });
    await esperar(() => !janelaDoPrograma(computador)?.visivel);
    assert.equal(computador.area().notificacoes.length, 1, 'told once that it goes on running');
    if (vez === 1) await naBandeja(computador, 'Abrir painel');
    else assert.equal((await abrir().fim).codigo, 0, 'a second start hands over and leaves');
    await esperar(() => janelaDoPrograma(computador)?.focada);
  }

  await sair(computador, programa);
  // Ending leaves neither a window nor a tray icon behind; the bubble has to go too.
  assert.deepEqual([computador.area().janelas, computador.area().bandejas], [[], []]);

  abrir();
  const barraDeNovo = await esperarPagina(computador, /paginas\/abas/);
  await barraDeNovo.waitForSelector('#config[aria-current]');
});

test('who closes the program and opens it again at once is not left without it', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  const programa = abrir();
  await entrar(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.click('#conta');
  const tela = await esperarPagina(computador, /paginas\/entrar/);
  await tela.click('text=Sair da conta');
  const painel = await esperarPagina(computador, /\/dashboard/);
  await painel.waitForSelector('text=Entrar');
  // What the panel had to forget is written before the end, and that takes its time.
  await naBandeja(computador, 'Sair');
  // Started before the old process has ended, which is the whole point: a start that merely handed
  // over to a program on its way out would leave the shopkeeper with none.
  abrir();
  await programa.fim;
  await bandejaPronta(computador);
  await esperar(() => janelaDoPrograma(computador)?.visivel);
});

test('who ends the program while it is still opening is rid of it', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  const programa = abrir(NA_BANDEJA);
  // There is deliberately no bandejaPronta before this, so the wish to end can reach a program
  // that is still opening. It must neither be forgotten nor end in an error code.
  await naBandeja(computador, 'Sair');
  await esperar(() => computador.programas().length === 0, { que: 'the end of the program' });
  assert.equal((await programa.fim).codigo, 0);
});

test('the test receipt comes out of a printer that was installed just now and chosen in the tray', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  abrir(NA_BANDEJA);
  await bandejaPronta(computador);
  // The printer appears while the program is running, so a list read only at the start would not
  // have it.
  gravarImpressoras(computador.pasta, [
    ...lerImpressoras(computador.pasta),
    { nome: 'Cozinha', padrao: false, situacao: 'pronta' },
  ]);
  const bandeja = computador.area().bandejas[0]?.id ?? 0;
  // The pointer rests on the icon before the menu is used, as it would with a real hand.
  await computador.gesto({ tipo: 'bandeja', bandeja, acao: 'apontar' });
  await naBandeja(computador, 'Cozinha');
  // The test print has to wait for the mark on the new printer; sent sooner, it could still go to
  // the former one.
  await esperar(() => {
    const submenu = computador.area().bandejas[0]?.menu.find(({ tipo }) => tipo === 'submenu');
    return submenu?.itens.find(({ marcado }) => marcado)?.rotulo === 'Cozinha';
  });
  await naBandeja(computador, 'Imprimir um teste');
  const [caixa] = await esperar(() => computador.area().caixas.length && computador.area().caixas);
  assert.equal(caixa?.mensagem, 'Mandei o teste para a impressora.');
  const [cupom, ...resto] = cupons(computador);
  // Exactly one receipt on all printers together: it must not come out of the former one as well.
  assert.deepEqual(resto, []);
  assert.equal(cupom?.impressora, 'Cozinha');
  assert.match(cupom.texto, /TESTE DE IMPRESSAO[\s\S]*ACENTOS: ação, pão, coração, JOÃO, PREÇO/);
});

test('on the small screen of an old counter the whole window can be seen', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  // The taskbar takes 40 of the 768, which leaves a height of 728; the width of 1280 fits into
  // 1366 as it is.
  const tela = { id: 1, x: 0, y: 0, largura: 1366, altura: 768, barraDeTarefas: 40, escala: 1 };
  computador.definirTelas([tela]);
  abrir();
  const { y, largura, altura } = await esperar(() => janelaDoPrograma(computador));
  assert.deepEqual({ y, largura, altura }, { y: 0, largura: 1280, altura: 728 });
});

test('hidden on a monitor that is unplugged then, the window comes back on the one that is left', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  const telas = computador.area().telas;
  // A second set of screens to the right, starting at 1920; the window is then put at 2000, which
  // is on the second one alone.
  computador.definirTelas([...telas, ...telas.map((tela) => ({ ...tela, id: 2, x: 1920 }))]);
  abrir();
  const { id } = await esperar(() => janelaDoPrograma(computador)?.visivel && janelaDoPrograma(computador));
  await computador.gesto({ tipo: 'retangulo', janela: id, x: 2000, y: 100, largura: 1000, altura: 700 });
  await computador.gesto({ tipo: 'janela', janela: id, acao: 'fechar' });
  await esperar(() => !janelaDoPrograma(computador)?.visivel);
  computador.definirTelas(telas);
  await abrir().fim;
  const { x } = await esperar(() => janelaDoPrograma(computador)?.focada && janelaDoPrograma(computador));
  // The middle of the screen that is left: (1920 - 1000) / 2 = 460. The width of 1000 is kept,
  // only the place changes.
  assert.equal(x, 460);
});

test('started with Windows it shows nothing, and a shutdown loses nothing', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  const programa = abrir(NA_BANDEJA);
  await bandejaPronta(computador);
  // Windows opens it once more when the shopkeeper was faster.
  await abrir(NA_BANDEJA).fim;
  // The bubble may be seen, so being visible is no failure; a window that also shows in the
  // taskbar would be.
  assert.ok(
    computador.area().janelas.every(({ visivel, naBarraDeTarefas }) => !visivel || !naBarraDeTarefas),
  );

  await naBandeja(computador, 'Abrir painel');
  const janela = await esperar(() => janelaDoPrograma(computador)?.visivel && janelaDoPrograma(computador));
  // A size nobody would get by default, so finding it again proves that it was remembered.
  const novo = { x: janela.x, y: janela.y, largura: 1010, altura: 707 };
  await computador.gesto({ tipo: 'retangulo', janela: janela.id, ...novo });
  // The shutdown follows the resizing at once and without Sair, so the size must be written on
  // this way out too.
  await computador.gesto({ tipo: 'desligar' });
  await programa.fim;

  abrir();
  const { largura, altura } = await esperar(() => janelaDoPrograma(computador));
  assert.deepEqual({ largura, altura }, { largura: 1010, altura: 707 });
});

test('a program that cannot open says so, and leaves the way free for the next start', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  const registro = join(computador.pasta, '..', 'programa', 'package.json');
  const inteiro = readFileSync(registro, 'utf8');
  // JSON.stringify leaves out a key whose value is undefined, so enderecos is gone from the file;
  // the full text is kept for putting it back.
  writeFileSync(registro, JSON.stringify({ ...JSON.parse(inteiro), enderecos: undefined }));
  const programa = abrir();
  const [caixa] = await esperar(() => computador.area().caixas.length && computador.area().caixas);
  assert.match(`${caixa?.titulo} ${caixa?.mensagem}`, /não conseguiu abrir.*NÃO estão sendo recebidos/s);
  // The process waits for this answer and only then ends, with code 1 instead of 0.
  await computador.gesto({ tipo: 'caixa', caixa: caixa?.id ?? 0, botao: 0 });
  assert.equal((await programa.fim).codigo, 1);

  writeFileSync(registro, inteiro);
  // A failed start must leave nothing that makes the next one believe the program is already
  // running.
  abrir();
  await bandejaPronta(computador);
});
