/*
 * Runs the whole counter once in a real browser. A small program shows a linking code in its
 * window, the page has the shop's phone read it off the screen, and then a customer writes and
 * gets the program's echo back in her chat. The parts are started first and handed to the counter,
 * which the browser then visits.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { chromium } from 'playwright-core';
import { instalarBibliotecas } from '../../ferramentas/bibliotecas.ts';
import { acharChromium } from '../../ferramentas/chromium.ts';
import { ligarComputador } from '../computador/computador.ts';
import { PACIENCIA_MS } from '../computador/esperar.ts';
import { escreverPrograma } from '../computador/programaDeProva.ts';
import { ligarFabricante } from '../fabricante/fabricante.ts';
import { ligarTelevisao } from '../tv/televisao.ts';
import { abrirWhatsapp } from '../whatsapp/whatsapp.ts';
import { abrirBalcao } from './balcao.ts';
import { porNoBalcao } from './telefones.ts';

/** Shows the code that links it, and repeats to customers what they write. */
const papagaio = () =>
  escreverPrograma(
    'papagaio',
    async ({ app, BrowserWindow }, { pasta }) => {
      const { default: makeWASocket, useMultiFileAuthState: lerCredenciais } = await import('baileys');
      const { default: qrcode } = await import('qrcode');
      await app.whenReady();
      const janela = new BrowserWindow({ width: 500, height: 460 });
      // Read once and shared by the sockets, so that a reconnection goes on with the credentials
      // of the link just made.
      const { state: auth, saveCreds } = await lerCredenciais(`${pasta}/sessao`);
      const conectar = () => {
        const socket = makeWASocket({ auth });
        socket.ev.on('creds.update', saveCreds);
        socket.ev.on('connection.update', async ({ qr, connection }) => {
          if (qr) {
            const imagem = await qrcode.toDataURL(qr, { margin: 1, width: 320 });
            await janela.loadURL(`data:text/html,<title>codigo</title><img src="${imagem}">`);
          }
          // WhatsApp ends the connection once a code is accepted, and the library leaves it to its
          // caller to open a new socket. Without this the link would never be completed.
          if (connection === 'close') conectar();
        });
        socket.ev.on('messages.upsert', async ({ messages: [mensagem] }) => {
          const texto = mensagem?.message?.extendedTextMessage?.text;
          const { remoteJid, fromMe } = mensagem?.key ?? {};
          // Skipping its own messages keeps the echo from answering itself: Bom dia! would become
          // Bom dia!! and so on.
          if (texto && remoteJid && !fromMe) await socket.sendMessage(remoteJid, { text: `${texto}!` });
        });
      };
      conectar();
    },
    { 'icone.png': '' },
  );

test('the phones on the counter: one reads the code on the screen, another talks with the shop', async (t) => {
  const whatsapp = await abrirWhatsapp();
  t.after(() => whatsapp.fechar());
  const fabricante = await ligarFabricante();
  t.after(() => fabricante.desligar());
  const computador = await ligarComputador({ terceiros: [whatsapp.terceiro] });
  // The program must be written first, because the libraries are installed into its folder.
  const pastaDoPrograma = papagaio();
  instalarBibliotecas(pastaDoPrograma);
  const televisao = await ligarTelevisao({ nome: 'TV do Balcão' });
  t.after(() => televisao.desligar());
  const balcao = await abrirBalcao({
    ligar: async () => computador,
    fabricante,
    telefones: porNoBalcao(whatsapp),
    televisao,
    conta: { email: '', senha: '' },
    pastaDoPrograma,
    porta: 0,
  });
  t.after(() => balcao.fechar());
  const navegador = await chromium.launch({ executablePath: acharChromium() });
  t.after(() => navegador.close());

  const pagina = await navegador.newPage({ viewport: { width: 1840, height: 950 } });
  pagina.setDefaultTimeout(PACIENCIA_MS);
  await pagina.goto(balcao.endereco);
  await pagina.click('text=Ler o código da tela');
  // Nobody would echo the message before the link stands, so the test waits for it here.
  await pagina.waitForSelector('text=Computador conectado');

  await pagina.click('nav >> text=Maria');
  await pagina.fill('[aria-label=Mensagem]', 'Bom dia');
  await pagina.keyboard.press('Enter');
  // The customer's own bubble is left out; the exclamation mark shows that the text went through
  // the program.
  await pagina.waitForSelector('.balao:not(.meu) >> text=Bom dia!');
  assert.equal(whatsapp.clientes[0]?.recebidas[0]?.texto, 'Bom dia!');
});
