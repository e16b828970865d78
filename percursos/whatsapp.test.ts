/*
 * The shop's WhatsApp tab is tried against simulated customers whose received messages can be read
 * back. One journey closes the window and restarts the program, one goes through the bridge that
 * the panel uses, and the last cuts the line and kills the program at random moments. They share
 * the pattern of comparing what the tab shows with what the customers wrote or received. In the
 * last journey the texts differ from one another, so that a loss and a repetition can both be told
 * from the texts alone.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { PNG } from 'pngjs';
import { esperar, esperarIgual, esperarPagina } from '../simulacao/computador/esperar.ts';
import type { Computador } from '../simulacao/computador/tipos.ts';
import { janelaDoPrograma, NA_BANDEJA, naBandeja, sair } from './apoio.ts';
import { abrirAba, parear } from './lojaNoWhatsapp.ts';

const FOTO = PNG.sync.write(new PNG({ width: 40, height: 30 }));

/** Whether something can be heard, whatever is on the screen. */
const toca = (computador: Computador) =>
  computador.area().janelas.some(({ vistas }) => vistas.some((vista) => vista.toca));

/**
 * Waiting for the silence as well matters: a ring still sounding would otherwise satisfy the next
 * call, which is meant to hear a new one.
 */
async function ouvirTocar(computador: Computador): Promise<void> {
  await esperar(() => toca(computador), { que: 'a ring' });
  await esperar(() => !toca(computador), { que: 'the end of the ring' });
}

test('a customer is heard with the window in the tray; tomorrow all is there; the phone may take it away', async (t) => {
  const { whatsapp, computador, abrir, programa } = await parear(t);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.click('#inicio');
  const janela = janelaDoPrograma(computador);
  assert.ok(janela);
  // Closing the window must leave the program running, since the next message has to ring without
  // it.
  await computador.gesto({ tipo: 'janela', janela: janela.id, acao: 'fechar' });

  const maria = whatsapp.cliente('Maria');
  await maria.escrever('Tem pão de queijo?');
  await ouvirTocar(computador);
  await naBandeja(computador, 'Abrir painel');
  await barra.waitForSelector('#whatsapp .ponto >> text=1');
  const aba = await abrirAba(computador);
  await aba.click('.linha >> text=Maria');
  await aba.waitForSelector('.balao >> text=Tem pão de queijo?');
  await maria.mandarFoto(FOTO, { legenda: 'desse' });
  await aba.waitForSelector('.balao .foto img');
  await aba.keyboard.type('Tem sim!');
  await aba.keyboard.press('Enter');
  await esperar(() => maria.recebidas.at(-1)?.texto === 'Tem sim!', { que: 'the answer' });
  await sair(computador, programa);

  // Written after the program has ended, so it can only be seen if it is fetched at the next
  // start.
  await maria.escrever('Ainda estão abertos?');
  abrir(NA_BANDEJA);
  await ouvirTocar(computador);
  await naBandeja(computador, 'Abrir painel');
  const amanha = await abrirAba(computador);
  await amanha.click('.linha >> text=Maria');
  await amanha.waitForSelector('.balao >> text=Ainda estão abertos?');
  await amanha.waitForSelector('.balao .foto img');
  // A count does not wait for anything to appear. It can be taken here because the newest message
  // and the photo were already awaited, and it must be 1: zero is a lost message, two a repeated
  // one.
  for (const texto of ['Tem pão de queijo?', 'Tem sim!'])
    assert.equal(await amanha.locator(`.balao >> text=${texto}`).count(), 1, texto);

  whatsapp.loja.desconectarAparelhos();
  await amanha.waitForSelector('text=Conectar o WhatsApp');
  await ouvirTocar(computador);
});

test('the panel leads to a conversation in the tab, which was not there yet, and hears what happens', async (t) => {
  const { whatsapp, computador, abrir, programa } = await parear(t);
  const maria = whatsapp.cliente('Maria');
  await maria.escrever('Cadê meu pedido?');
  await sair(computador, programa);

  abrir(NA_BANDEJA);
  const painel = await esperarPagina(computador, /\/dashboard/);
  // The list lives in the panel's page, where the last wait of this test reads it. Listening has
  // to begin before the customer writes again, or the event could pass unheard.
  await painel.evaluate(`
    globalThis.eventos = [];
    razidiDesktop.whatsapp.aoMudar((evento) => eventos.push(evento));
  `);
  await esperar(() =>
    painel.evaluate(`razidiDesktop.whatsapp.situacao().then(({ estado }) => estado === 'ligado')`),
  );
  // As the panel writes it.
  const [, ddd, numero] = /^55(..)(.*)/.exec(maria.telefone.numero) ?? [];
  // The number loses its leading 55 and gets brackets around the next two digits: 55, 11 and a
  // remainder become "(11) remainder". The conversation must be found in spite of this different
  // spelling.
  await painel.evaluate(`razidiDesktop.whatsapp.abrirNaAba('(${ddd}) ${numero}')`);
  const aba = await esperarPagina(computador, /paginas\/whatsapp/);
  await aba.waitForSelector('.balao >> text=Cadê meu pedido?');

  await maria.escrever('Oi?');
  await painel.waitForFunction(`eventos.some(({ mensagem }) => mensagem?.texto === 'Oi?')`);
});

test('no message is lost and none is shown twice, whenever the line breaks or the program dies', async (t) => {
  const { whatsapp, computador, abrir, programa: primeiro } = await parear(t);
  const clientes = ['Ana', 'Bia', 'Caio'].map((nome) => whatsapp.cliente(nome));
  const delas: string[] = [];
  async function conversar(): Promise<void> {
    for (const cliente of clientes) {
      const texto = `pergunta ${delas.length}`;
      // The length of the list serves as a running number, so the questions are "pergunta 0",
      // "pergunta 1" and so on, without a repetition over all rounds.
      delas.push(texto);
      await cliente.escrever(texto);
    }
  }
  /** What the shopkeeper saw leave, until the program was gone. */
  const daLoja: string[] = [];
  async function responder(aba: Page): Promise<void> {
    // A conversation shows its last 50 messages, and all are counted in the end.
    for (let vez = 0; vez < 15; vez++) {
      const telefone = clientes[vez % clientes.length]?.telefone.numero ?? '';
      const texto = `resposta ${Math.random()}`;
      await pausa(Math.random() * 200);
      // Three outcomes: null when the page went away with the program, which ends the loop; false
      // when the sending was not confirmed, so the text is not expected later; true when it must
      // arrive.
      const saiu = await aba.evaluate(enviar, [telefone, texto] as const).catch(() => null);
      if (saiu === null) return;
      if (saiu) daLoja.push(texto);
    }
  }

  let programa = primeiro;
  // Five rounds bring a customer 2 × 5 questions and at most 5 × 5 answers, 35 messages together,
  // which stays below the 50 that a conversation shows. More rounds or answers have to respect
  // that limit.
  for (let vez = 0; vez < 5; vez++) {
    const aba = await abrirAba(computador);
    await aba.waitForSelector('text=Conectado');
    // A number from 20 to 79, drawn anew in each round, so that the line breaks at a different
    // point of the exchange.
    whatsapp.cortarDepoisDe(20 + Math.floor(Math.random() * 60));
    const respondendo = responder(aba);
    await conversar();
    await pausa(Math.random() * 3000);
    // SIGKILL cannot be caught, so the program gets no chance to save anything on its way out. The
    // questions that follow are written without waiting for a new start.
    process.kill(programa.pid, 'SIGKILL');
    await conversar();
    // The old process must have ended before the next one starts, and the answering loop must have
    // noticed, so that it adds nothing to daLoja in the next round.
    await Promise.all([programa.fim, respondendo]);
    programa = abrir();
    // Sometimes it dies again before it has caught up.
    if (vez % 2) continue;
    // Reached in rounds 0, 2 and 4. The fresh program lives for less than three seconds here, and
    // another is started so that the next round finds one running.
    await pausa(Math.random() * 3000);
    process.kill(programa.pid, 'SIGKILL');
    await programa.fim;
    programa = abrir();
  }

  const aba = await abrirAba(computador);
  const mostradas = () => aba.evaluate(lerTudo);
  const ouvidas = () => clientes.flatMap(({ recebidas }) => recebidas.map(({ texto }) => texto));
  // What the program was sending when it died goes out again over the new line.
  const faltam = async () => {
    const todas = await mostradas();
    // Questions have to be in the tab; confirmed answers have to be in the tab and with a customer
    // as well.
    return [
      ...delas.filter((texto) => !todas.includes(texto)),
      ...daLoja.filter((texto) => !todas.includes(texto) || !ouvidas().includes(texto)),
    ];
  };
  await esperarIgual(faltam, []);
  // With no confirmed answer at all, the check above would pass without having proved anything
  // about sending.
  assert.ok(daLoja.length > 0);
  // A set drops repetitions, so the sizes agree only if no text occurs twice, in the tab or among
  // what the customers received.
  for (const todas of [await mostradas(), ouvidas()]) assert.equal(new Set(todas).size, todas.length);
});

/** Runs in the tab, as do the next lines. */
async function enviar([telefone, texto]: readonly [string, string]): Promise<boolean> {
  // Playwright sends the function's source to the page, so it can use its argument and the page's
  // globals but nothing else from this module.
  const resposta = await whatsappDesktop?.enviar(telefone, texto);
  return resposta?.ok === true;
}

async function lerTudo(): Promise<string[]> {
  const situacao = await whatsappDesktop?.situacao();
  // Without the bridge, or with an answer that has an ok field, nothing counts as shown; the
  // questions then stay on the list of missing texts and the wait goes on.
  if (!situacao || 'ok' in situacao) return [];
  return situacao.conversas.flatMap(({ mensagens }) => mensagens.map(({ texto }) => texto));
}
