/*
 * Runs a real Baileys client as a program of its own on the simulated computer and checks that it
 * reaches the simulated WhatsApp over the simulated network. The program notes its pairing code
 * and the texts it hears, and the test reads these notes from outside. It links the program with
 * the code, waits until the shop has a device, and then lets a customer write.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { instalarBibliotecas } from '../../ferramentas/bibliotecas.ts';
import { ligarComputador } from '../computador/computador.ts';
import { esperar } from '../computador/esperar.ts';
import { anotado, escreverPrograma } from '../computador/programaDeProva.ts';
import { ambienteDaRede } from '../rede/rede.ts';
import { abrirWhatsapp } from './whatsapp.ts';

test('a program on the simulated computer, with its own copy of the library, finds this WhatsApp', async (t) => {
  const whatsapp = await abrirWhatsapp();
  t.after(() => whatsapp.fechar());
  const computador = await ligarComputador({ ambiente: ambienteDaRede(whatsapp.terceiro) });
  t.after(() => computador.desligarDaTomada());

  const pasta = escreverPrograma('conversador', async (_, { anotar, pasta }) => {
    const { default: makeWASocket, useMultiFileAuthState: lerCredenciais } = await import('baileys');
    const { state: auth, saveCreds } = await lerCredenciais(`${pasta}/sessao`);
    // Baileys sockets are not reused: pairing itself ends the first connection, so the program
    // must open another one with the saved credentials before it can hear messages.
    const conectar = () => {
      const { ev } = makeWASocket({ auth });
      ev.on('creds.update', saveCreds);
      ev.on('connection.update', ({ qr, connection }) => {
        if (qr) anotar('qr', qr);
        if (connection === 'close') conectar();
      });
      ev.on('messages.upsert', ({ messages }) => {
        const texto = messages[0]?.message?.extendedTextMessage?.text;
        if (texto) anotar('texto', texto);
      });
    };
    conectar();
  });
  instalarBibliotecas(pasta);
  const programa = computador.abrirPrograma(pasta);

  const [qr] = await anotado(programa, 'qr');
  whatsapp.loja.lerCodigo(String(qr));
  const maria = whatsapp.cliente('Maria');
  // A message is encrypted for the devices linked at that moment, so Maria must not write before
  // the program is among them.
  await esperar(() => whatsapp.loja.aparelhos.length);
  await maria.escrever('Tem pão de queijo?');
  assert.deepEqual(await anotado(programa, 'texto'), ['Tem pão de queijo?']);
});
