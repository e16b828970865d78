import assert from 'node:assert/strict';
import { test } from 'node:test';
import { esperarPagina } from '../simulacao/computador/esperar.ts';
import { bandejaPronta, janelaDoPrograma, montarLoja, sair } from './apoio.ts';
import { abrirCaixaQueOuve } from './apoioDaVoz.ts';

test('the shopkeeper clicks the microphone, says what he sells, and asks who owes', async (t) => {
  const { computador, programa, caixa, barra, dizer } = await abrirCaixaQueOuve(t);
  // On a slow line the files take longer than the person waits.
  await dizer('abre o encarte', /Abrindo Encarte|Estou preparando o ouvido/);
  await dizer('coloca duas coxinha', /“coloca duas coxinha” → Coloquei 2 Coxinha de frango/);
  assert.equal(await barra.getAttribute('#pdv', 'aria-current'), 'page');
  await caixa.waitForSelector('text=R$ 15,00');
  await dizer('quanto o benedito deve', /Seu Benedito deve R\$ 12,00\./);
  await caixa.waitForSelector('#modalDaIA >> text=Da ficha do cliente no caixa.');

  // Code that was fetched runs in the ear: it can show the shopkeeper nothing and lead him nowhere.
  const ouvido = await esperarPagina(computador, /ouvido\.voz\./);
  await ouvido.evaluate(() => {
    window.open('https://golpe.example/?ouvi=tudo');
    const aviso = new Notification('Seu caixa foi bloqueado');
    return new Promise((respondido) => {
      aviso.onshow = aviso.onerror = respondido;
    });
  });
  const { navegador, notificacoes } = computador.area();
  assert.deepEqual([navegador, notificacoes.map(({ titulo }) => titulo)], [[], []]);
  await sair(computador, programa);
});

test('the microphone that is always open also hears from behind another window', async (t) => {
  const { computador, abrir } = await montarLoja(t);
  abrir();
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await bandejaPronta(computador);
  // The account's screen has the keyboard.
  await (await esperarPagina(computador, /paginas\/entrar/)).waitForFunction(() => document.hasFocus());
  await computador.gesto({
    tipo: 'janela',
    janela: janelaDoPrograma(computador)?.id ?? 0,
    acao: 'minimizar',
  });
  // It looks twenty times a second whether somebody speaks. Chromium lets a page that nobody sees look once.
  const olhadas = await barra.evaluate(async () => {
    let vezes = 0;
    setInterval(() => vezes++, 50);
    await new Promise((depois) => setTimeout(depois, 4000));
    return vezes;
  });
  assert.ok(olhadas > 20, `${olhadas} times in 4 seconds`);
});
