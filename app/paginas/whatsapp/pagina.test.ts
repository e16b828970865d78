/*
 * Runs the WhatsApp page in a real browser and uses it as the shopkeeper would, with clicks, keys
 * and waits. Behind the page stands `bastidores`, which plays the program: it delivers messages
 * and events, holds the inbox in `foto`, lets a test replace its answers, and records the calls
 * that the page makes. The browser is shared by the tests, but each opens its own page, so drafts
 * and recorded calls do not mix. The page draws a moment after an event, so a test waits for
 * something visible before it uses a check that does not wait, such as `count`.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import type { InboxMessage } from '../../whatsapp/conversas.ts';
import { ligarPagina, type PaginaNoNavegador } from './deProva/abrir.ts';

const ANA = '5511980000000';
/**
 * The 9 after area code 11 is the ninth digit: without it this number is written (11) 8000-7919,
 * as a later test does.
 */
const RAIMUNDO = '5511980007919';

let navegador: PaginaNoNavegador;
before(async () => {
  navegador = await ligarPagina();
});
after(() => navegador.fechar());

/**
 * The click waits until such a row exists. The text may stand anywhere in the row, in the preview
 * as well as in the name.
 */
const abrirConversa = (pagina: Page, nome: string) => pagina.click(`.linha:has-text("${nome}")`);
/**
 * `evaluate` hands over a single argument, hence the pair.
 */
const chega = (pagina: Page, telefone: string, mensagem: Partial<InboxMessage>) =>
  pagina.evaluate(([quem, oQue]) => bastidores.chega(quem, oQue), [telefone, mensagem] as const);
/**
 * Each recorded call is an array, the method's name first and its arguments after it.
 */
const chamadas = (pagina: Page, nome: string) =>
  pagina.evaluate((qual) => bastidores.chamadas.filter(([feita]) => feita === qual), nome);
const escrito = (pagina: Page) => pagina.inputValue('textarea');

/** The whole inbox was asked for and drawn again. */
async function conferir(pagina: Page): Promise<void> {
  // Counted before the event goes out: counted afterwards, the question might already be included,
  // and the loop below would wait for one that never comes.
  const antes = (await chamadas(pagina, 'situacao')).length;
  // This event carries no conversation and is not among those that change nothing, so `receber`
  // can only ask for everything again.
  await pagina.evaluate(() => bastidores.emitir({ tipo: 'contatos', quantos: 1 }));
  while ((await chamadas(pagina, 'situacao')).length === antes) await pagina.waitForTimeout(10);
  // The count rises when the question is asked, not when its answer is on the screen; one more
  // frame lets the page draw it.
  await pagina.evaluate(() => new Promise(requestAnimationFrame));
}

test('a half-written answer stays with its customer, whatever arrives meanwhile', async () => {
  const pagina = await navegador.abrir();
  await abrirConversa(pagina, 'Ana Beatriz');
  // No click on the field first: the keys go to whatever has the focus, so opening a conversation
  // must have put it there.
  await pagina.keyboard.type('Temos sim, custa');
  await chega(pagina, ANA, { texto: 'oi?' });
  await chega(pagina, RAIMUNDO, { texto: 'bom dia' });
  await conferir(pagina);
  // Typed without touching the field again, so this fails if a redraw took the focus, the caret or
  // the text away.
  await pagina.keyboard.type(' R$ 12');
  assert.equal(await escrito(pagina), 'Temos sim, custa R$ 12');

  await abrirConversa(pagina, 'Seu Raimundo');
  assert.equal(await escrito(pagina), '');
  await abrirConversa(pagina, 'Ana Beatriz');
  await pagina.keyboard.press('Enter');
  await pagina.waitForSelector('.balao.minha:has-text("Temos sim, custa R$ 12")');
  assert.equal(await escrito(pagina), '');
  // Exactly one call, to the customer for whom it was typed. The last argument is null because no
  // message is being answered; the photo test further down has an id there.
  assert.deepEqual(await chamadas(pagina, 'enviar'), [
    ['enviar', ANA, 'Temos sim, custa R$ 12', false, null],
  ]);
});

test("a message reads as on the customer's phone, and what she typed is never markup", async () => {
  const pagina = await navegador.abrir();
  await abrirConversa(pagina, 'Ana Beatriz');
  // Nested marks become nested elements, the asterisks between digits stay as they are, and the
  // customer's own tags come out escaped.
  await chega(pagina, ANA, { texto: '_Responda *sim*._ 2*3*4 <b>oi</b>' });
  const texto = pagina.locator('.balao .texto').last();
  assert.equal(
    await texto.innerHTML(),
    '<em>Responda <strong>sim</strong>.</em> 2*3*4 &lt;b&gt;oi&lt;/b&gt;',
  );
  // The preview in the list drops the marks instead of drawing them. `text-is` wants the whole
  // text to match, so a leftover underscore would fail here.
  await pagina.waitForSelector('.previa:text-is("Responda sim. 2*3*4 <b>oi</b>")');
});

test('a voice message goes on playing, and a menu stays open and armed, while others write', async () => {
  const pagina = await navegador.abrir();
  await abrirConversa(pagina, 'Ana Beatriz');
  // Asks for a `src`, so that `play` waits until the page has given the player its sound.
  const audio = pagina.locator('.balao audio[src]');
  await pagina.locator('.balao audio').scrollIntoViewIfNeeded();
  await audio.evaluate((som: HTMLAudioElement) => som.play());
  const deletar = pagina.locator('.balao:has-text("Perfeito!") .menu-da-mensagem');
  await pagina.hover('.balao:has-text("Perfeito!")');
  await deletar.locator('> button').click();
  // The first click only arms the deletion. The button then asks for confirmation, and that state
  // has to outlive all the redraws below.
  await pagina.click('text=Apagar para mim');

  // More than the conversation keeps: the oldest bubbles leave from above.
  for (let i = 0; i < 6; i++) await chega(pagina, ANA, { texto: `mais ${i}` });
  await chega(pagina, ANA, { id: 'tudo-9', recibo: 5 });
  await chega(pagina, RAIMUNDO, { texto: 'oi' });
  await conferir(pagina);

  await pagina.waitForSelector('.balao:has-text("mais 5")');
  // A player that had been drawn anew would stand at zero and be paused. A time above zero that
  // still grows after 150 ms shows that the same one goes on.
  const antes = await audio.evaluate((som: HTMLAudioElement) => som.currentTime);
  await pagina.waitForTimeout(150);
  const [tocando, depois] = await audio.evaluate((som: HTMLAudioElement) => [!som.paused, som.currentTime]);
  assert.ok(tocando && Number(depois) > antes && antes > 0);
  // Were the menu closed or disarmed meanwhile, this text would not be there to click.
  await pagina.click('text=Confirmar: apagar para mim?');
  assert.deepEqual(await chamadas(pagina, 'apagarParaMim'), [['apagarParaMim', ANA, 'tudo-11']]);
});

test('names, texts and files of customers are never markup', async () => {
  // Leaves two traces if it is ever taken as markup: a global variable set by the broken image,
  // and an element with the id `golpe`.
  const golpe = '<img src=x onerror="window.invadida=1"><b id="golpe">oi</b>';
  // The script renames the second conversation and makes every media answer an SVG that would set
  // the same variable when loaded.
  const pagina = await navegador.abrir(
    undefined,
    `Object.assign(bastidores.foto.conversas[1], {nome: ${JSON.stringify(golpe)}});
     bastidores.respostas.midia = () => ({ ok: true, nome: '', mime: 'image/svg+xml', base64: btoa('<svg xmlns="http://www.w3.org/2000/svg" onload="window.invadida=1"/>') });`,
  );
  await chega(pagina, ANA, { texto: golpe, citacao: { id: 'x', texto: golpe } });
  await chega(pagina, ANA, { texto: golpe, tipo: 'imagem', midia: true });
  await chega(pagina, ANA, { texto: golpe, tipo: 'documento', midia: true, nomeDoArquivo: golpe });
  // A map link with a scheme that runs code must not become a link in the bubble.
  await chega(pagina, ANA, { texto: 'ali', tipo: 'localizacao', mapa: 'javascript:window.invadida=1' });
  await pagina.click('.linha:has-text("onerror")');
  // Wait until the media has been answered and refused for display: `count` looks only once, and
  // would find nothing on a page that is not drawn yet.
  await pagina.waitForSelector('.sumiu:has-text("só dá para salvar")');
  assert.equal(await pagina.locator('#golpe, .balao img, .balao a[href^=javascript]').count(), 0);
  assert.equal(await pagina.evaluate('window.invadida'), undefined);
  // The name must still be readable, letter by letter, as it was given.
  assert.equal(await pagina.textContent('.cabecalho strong'), golpe);
});

test('who reads further up stays on that line; who is at the end sees what arrives', async () => {
  const pagina = await navegador.abrir();
  await abrirConversa(pagina, 'Padaria');
  const padaria = await pagina.textContent('.cabecalho small');
  // Scroll positions can be fractions, so less than two pixels from the end counts as the end:
  // 1000 high, scrolled to 599.5, with 400 in view, leaves 0.5.
  const noFim = () =>
    pagina.locator('.rolo').evaluate((rolo) => rolo.scrollHeight - rolo.scrollTop - rolo.clientHeight < 2);
  assert.ok(await noFim());
  await chega(pagina, padaria ?? '', { texto: 'a última' });
  await pagina.waitForSelector('.balao:has-text("a última")');
  assert.ok(await noFim());

  const lida = pagina.locator('.balao >> nth=20');
  // Its text serves as its identity from here on, because the position in the list shifts when old
  // bubbles leave from above.
  const id = await lida.textContent();
  await lida.evaluate((balao) => balao.scrollIntoView({ block: 'center' }));
  await pagina.evaluate(() => new Promise(requestAnimationFrame));
  // Measured against the window, not the scrolled content, since what must not move is the line
  // under the reader's eyes.
  const onde = () =>
    pagina
      .locator('.balao', { hasText: id ?? '' })
      .evaluateAll((baloes) => Math.round(baloes[0]?.getBoundingClientRect().top ?? 0));
  const antes = await onde();
  const tempos = { chegada: 0, fila: 0, dados: 0, pensar: 0, pausa: 0, envio: 0 };
  // This one is the shop's own message too, but the robot wrote it, so it must not pull the reader
  // down. What the shopkeeper types below must.
  await chega(pagina, padaria ?? '', {
    texto: 'resposta do robô',
    minha: true,
    robo: { total: 3000, ...tempos, a: { quando: null, texto: '' } },
  });
  await pagina.waitForSelector('.balao:has-text("resposta do robô")');
  // Both positions are rounded, so one pixel of difference is allowed.
  assert.ok(Math.abs((await onde()) - antes) <= 1);
  await pagina.fill('textarea', 'respondo eu');
  await pagina.keyboard.press('Enter');
  await pagina.waitForSelector('.balao:has-text("respondo eu") time');
  assert.ok(await noFim());
});

test('a voice message goes, as phones play it, to the person for whom it was begun', async () => {
  const pagina = await navegador.abrir();
  await abrirConversa(pagina, 'Ana Beatriz');
  await pagina.click('text=🎤');
  await pagina.waitForSelector('text=⏹ mandar');
  // Long enough to be measured: the decoded sound has to last more than 0.8 seconds.
  await pagina.waitForTimeout(1200);
  // Changing conversation in the middle of the recording must change neither where it goes nor
  // whether it can be sent.
  await abrirConversa(pagina, 'Seu Raimundo');
  await pagina.click('text=⏹ mandar');
  await pagina.waitForSelector('text=🎤');
  // The microphone button may be back before the recording has been handed to the program, so the
  // call itself is waited for.
  while ((await chamadas(pagina, 'enviarAudio')).length === 0) await pagina.waitForTimeout(20);
  const [telefone, mime, segundos, duracao] = await pagina.evaluate(async () => {
    const [, quem, audio] = bastidores.chamadas.find(([nome]) => nome === 'enviarAudio') ?? [];
    const { mime, segundos, bytes } = audio as {
      mime: string;
      segundos: number;
      bytes: Uint8Array<ArrayBuffer>;
    };
    // The bytes may be a view into a larger buffer, and decoding takes its buffer away; `slice`
    // gives it a copy with exactly these bytes.
    const som = await new AudioContext().decodeAudioData(bytes.slice().buffer);
    return [quem, mime, segundos, som.duration];
  });
  assert.deepEqual([telefone, mime], [ANA, 'audio/ogg; codecs=opus']);
  // The length told to the program may be rounded: 1.2 seconds of sound told as 1 differs by 0.2
  // and passes.
  assert.ok(Number(duracao) > 0.8 && Math.abs(Number(duracao) - Number(segundos)) < 0.6);
});

test('Escape closes what is on top and nothing under it', async () => {
  const pagina = await navegador.abrir();
  await abrirConversa(pagina, 'Seu Raimundo');
  await pagina.click('[title="Ver o perfil"]');
  await pagina.click('[title="Ampliar"]');
  await pagina.waitForSelector('.ampliador');
  await pagina.keyboard.press('Escape');
  await pagina.waitForSelector('.ampliador', { state: 'detached' });
  // The first key press may close only the enlarged photo; the profile beneath it needs a second
  // one, and the conversation outlives both.
  assert.equal(await pagina.locator('.visor').count(), 1);
  await pagina.keyboard.press('Escape');
  await pagina.waitForSelector('.visor', { state: 'detached' });
  assert.equal(await pagina.locator('.cabecalho').count(), 1);
});

test('a photo looked at in full is answered from there, and the keyboard is in the writing field', async () => {
  const pagina = await navegador.abrir();
  await abrirConversa(pagina, 'Ana Beatriz');
  await pagina.locator('.foto >> nth=1').click();
  // Moves on to the neighbouring photo, so that the one answered is not the one that was clicked.
  await pagina.keyboard.press('ArrowLeft');
  await pagina.click('.ampliador >> text=Responder');
  await pagina.waitForSelector('.citando:has-text("📷 Foto")');
  // Keys go to whatever has the focus, so typing before the field has it would lose letters.
  await pagina.waitForFunction(() => document.activeElement?.tagName === 'TEXTAREA');
  await pagina.keyboard.type('essa tem');
  await pagina.keyboard.press('Enter');
  await pagina.waitForSelector('.balao.minha:has-text("essa tem")');
  // The last argument is the id of the message quoted, here the photo in view when the answer was
  // begun.
  assert.deepEqual(await chamadas(pagina, 'enviar'), [['enviar', ANA, 'essa tem', false, 'tudo-0']]);
});

test('an order or a contact opens the conversation that there is, however its number is written', async () => {
  const pagina = await navegador.abrir();
  await pagina.click('.subabas >> text=Contatos');
  await pagina.click('.contato:has-text("(pdv)") >> text=Abrir conversa');
  assert.equal(await pagina.textContent('.cabecalho strong'), 'Ana Beatriz Nogueira');
  await pagina.click('.subabas >> text=Contatos');
  // The old form, without the ninth digit.
  await pagina.evaluate(() => bastidores.pedirConversa('(11) 8000-7919'));
  // Without country code and ninth digit, the stored 5511980007919 and the number asked for both
  // come down to 1180007919, the last key that `conversaDoTelefone` tries.
  await pagina.waitForSelector('.cabecalho strong:has-text("Seu Raimundo")');
  // A conversation made up for an unknown number has no messages and no last one, which `ehFria`
  // counts as cold. No such warning means that the existing one was found.
  assert.equal(await pagina.locator('.fria').count(), 0);
});

test('a conversation stays open, with its half-written answer, when WhatsApp tells whose phone is behind it', async () => {
  const pagina = await navegador.abrir();
  await abrirConversa(pagina, 'número oculto');
  await pagina.fill('textarea', 'bom ');
  // Changes the inbox behind the page's back, with no event. The old key is copied into each
  // message's `lid` before `telefone` is overwritten, since that is the trail `chaveDeAgora`
  // follows from the old key to the new.
  await pagina.evaluate(() => {
    const escondida = bastidores.foto.conversas.find(({ oculto }) => oculto);
    const mensagens = escondida?.mensagens.map((uma) => ({ ...uma, lid: escondida.telefone })) ?? [];
    Object.assign(escondida ?? {}, { telefone: '5511933334444', oculto: false, mensagens });
  });
  await conferir(pagina);
  await pagina.waitForSelector('.cabecalho:has-text("5511933334444")');
  assert.equal(await pagina.locator('.balao').count(), 50);
  // The space at the end counts: `tirar` trims what it takes, so a draft carried over through it
  // would arrive as "bom".
  assert.equal(await escrito(pagina), 'bom ');
});

test('of thousands of conversations the page draws the first, and finds any', async () => {
  // Makes 3000 copies of one conversation. The inbox answer carries messages for the first 200
  // only, while `foto` keeps them for all, so the rest have to get theirs when opened.
  const muitas = `
    const [uma] = bastidores.foto.conversas.splice(20);
    const varias = Array.from({ length: 3000 }, (_, i) => ({ ...uma, telefone: String(5511960000000 + i), nome: 'Cliente ' + i }));
    const conversas = varias.map((conversa, i) => (i < 200 ? conversa : { ...conversa, mensagens: [] }));
    bastidores.foto.conversas = varias;
    bastidores.respostas.situacao = () => ({ ...bastidores.foto, conversas });`;
  const pagina = await navegador.abrir(undefined, muitas);
  // Rows are drawn 200 at a time: 3000 less 200 leaves 2800, and one click later 400 are drawn and
  // 2600 are left.
  await pagina.click('text=Mostrar mais (2800)');
  await pagina.waitForSelector('text=Mostrar mais (2600)');
  assert.equal(await pagina.locator('.linha').count(), 400);
  // Typed in lower case although the name has a capital, and far beyond the rows drawn so far: the
  // search covers the whole list and ignores case.
  await pagina.fill('[placeholder="Procurar conversa"]', 'cliente 2999');
  await abrirConversa(pagina, 'Cliente 2999');
  // The fiftieth bubble, counted from zero: the messages missing from the inbox answer have
  // arrived.
  await pagina.waitForSelector('.balao >> nth=49');
  assert.equal(await pagina.locator('.fria').count(), 0);
});

test('what is read as it arrives does not count as unread', async () => {
  const pagina = await navegador.abrir();
  await abrirConversa(pagina, 'Seu Raimundo');
  // Both within the second that WhatsApp tells.
  const quando = Date.now();
  for (const texto of ['e agora?', 'oi?']) {
    await chega(pagina, RAIMUNDO, { texto, quando });
    await pagina.waitForSelector(`.balao:has-text("${texto}")`);
    // Checked after each message, because the second has the same time as the first and must not
    // be taken for one already read.
    await pagina.waitForFunction(() => !document.querySelector('.linha[aria-current] .nao-lidas'));
  }
  // One for opening the conversation and one for each of the two messages.
  assert.equal((await chamadas(pagina, 'marcarLida')).length, 3);
});

test('who was told that a person answers stands above all others until somebody has', async () => {
  const pagina = await navegador.abrir();
  const primeira = () => pagina.innerText('.linha >> nth=0');
  // The row's text runs over several lines, and the `s` flag lets the dot cross them.
  assert.match(await primeira(), /Érica.*Espera por você/s);
  await pagina.click('.linha >> nth=0');
  await pagina.click('text=Já atendi');
  // With nobody waiting any more, `quemEsperaPrimeiro` leaves the program's order alone, and there
  // the pinned conversation comes first.
  await pagina.waitForSelector('.linha:first-child:has-text("Espera por você")', { state: 'detached' });
  assert.match(await primeira(), /Seu Raimundo/, 'who is pinned');
});

test('the robot’s button says what the robot does, and leads to where that can be changed', async () => {
  const pagina = await navegador.abrir(
    undefined,
    `bastidores.respostas.pausaDoRobo = () => ({ ok: true, pausadoAte: 0, robo: { faz: 'desligado', ate: 0 } });`,
  );
  await abrirConversa(pagina, 'Ana Beatriz');
  // While the robot is off altogether there is no pause to lift, so the button leads to the
  // settings instead.
  await pagina.click('text=Robô desligado');
  await pagina.getByLabel('Mensagem de boas-vindas').waitFor();
  await pagina.click('.subabas >> text=Conversas');
  // A program of the phone app that knows of nothing but the pause.
  await pagina.evaluate((pausadoAte) => {
    bastidores.respostas.pausaDoRobo = () => ({ ok: true, pausadoAte });
  }, Date.now() + 60_000);
  await chega(pagina, ANA, { texto: 'oi?' });
  // This answer has no `robo`, so the button must make do with `pausadoAte`, a minute ahead, and a
  // click lifts the pause.
  await pagina.click('text=Robô pausado');
  await pagina.waitForSelector('text=Robô atendendo');
  assert.deepEqual((await chamadas(pagina, 'pausarORobo')).at(-1), ['pausarORobo', ANA, false]);
});

test('the shopkeeper sees his menu as he writes it, and what he writes while it is being saved stays', async () => {
  const pagina = await navegador.abrir();
  await pagina.click('.subabas >> text=Atendimento');
  const boasVindas = pagina.getByLabel('Mensagem de boas-vindas');
  const previa = () => pagina.innerText('.atendente aside .recebida');
  await boasVindas.fill('Oi, gente!');
  await pagina.click('text=+ Adicionar opção');
  const nova = pagina.locator('.opcoes-do-menu li').last();
  await nova.getByLabel('Título').fill('Horário');
  // An option with a title but no answer is not offered to customers yet, so the preview leaves it
  // out until both are filled in.
  assert.doesNotMatch(await previa(), /Horário/);
  await nova.getByLabel('Resposta').fill('Das 8 às 18h');
  const escrita = await previa();
  assert.match(escrita, /^Oi, gente!\nSou o atendimento automático.*4 — Horário$/s);

  // Holds the save back until `soltar` is called. The function is put on the global object because
  // a later `evaluate` cannot see the variables of this one.
  await pagina.evaluate(() => {
    const salvar = whatsappDesktop?.definirAtendimento;
    const devagar = Promise.withResolvers<void>();
    Object.assign(globalThis, { soltar: devagar.resolve });
    Object.assign(whatsappDesktop ?? {}, {
      definirAtendimento: async (ajustes: object) => {
        await devagar.promise;
        return salvar?.(ajustes);
      },
    });
  });
  await pagina.click('footer >> text=Salvar');
  // Written while the save is still pending, so the form now differs from what was sent.
  await boasVindas.fill('Oi, gente boa!');
  await pagina.evaluate('soltar()');
  await pagina.waitForFunction(() => bastidores.chamadas.some(([nome]) => nome === 'definirAtendimento'));
  // The save that got through was of the older text, so the page may not report the newer one as
  // saved, nor put the older one back in the field.
  await pagina.waitForSelector('text=Ainda não salvo');
  assert.equal(await boasVindas.inputValue(), 'Oi, gente boa!');
  await boasVindas.fill('Oi, gente!');
  await pagina.click('footer >> text=Salvar');
  await pagina.waitForSelector('text=Salvo ✓ — respondendo sozinho');
  // The preview drawn after saving must equal, letter for letter, the one drawn while typing.
  assert.equal(await previa(), escrita, 'as the program itself would send it');
  // The comparison is exact, so this last save may carry nothing besides the welcome text.
  assert.deepEqual((await chamadas(pagina, 'definirAtendimento')).at(-1), [
    'definirAtendimento',
    { boasVindas: 'Oi, gente!' },
  ]);
});

test('a reply in the shop’s own words is tried out before it is used, and can be taken back', async () => {
  const pagina = await navegador.abrir();
  await pagina.click('.subabas >> text=Atendimento');
  const resposta = pagina.locator('details:has-text("Pedido recebido")');
  await resposta.locator('summary').click();
  await resposta.locator('textarea').fill('Anotado por R$ 5!');
  // The warning is waited for first, because `isDisabled` looks only once and could come before
  // the text has been judged.
  await resposta.locator('text=Tem valor em dinheiro').waitFor();
  assert.ok(await resposta.locator('text=Usar este texto').isDisabled());
  await resposta.locator('textarea').fill('Anotado, ');
  await resposta.locator('text={cliente}').click();
  // The button puts the placeholder into the text, and the preview shows a sample name in its
  // place.
  assert.match(await resposta.locator('.recebida').innerText(), /^Anotado, Maria\n/);
  await resposta.locator('text=Usar este texto').click();
  await pagina.waitForSelector('text=1 resposta do robô está com um texto escrito por você: Pedido recebido');
  await pagina.click('text=↺ Voltar todas ao texto pronto');
  await pagina.waitForSelector('text=Pronto ✓ — o robô usa o texto pronto em todas.');
});
