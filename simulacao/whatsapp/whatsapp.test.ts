import assert from 'node:assert/strict';
import { type TestContext, test } from 'node:test';
import { esperar, esperarIgual } from '../computador/esperar.ts';
import { abrirPrograma } from './programaDeProva.ts';
import { abrirWhatsapp } from './whatsapp.ts';

async function montar(t: TestContext) {
  const whatsapp = await abrirWhatsapp();
  const programa = await abrirPrograma(whatsapp);
  t.after(async () => {
    await programa.parar();
    await whatsapp.fechar();
  });
  return { whatsapp, programa };
}

test('a text, its answer, and the ticks on both sides', async (t) => {
  const { whatsapp, programa } = await montar(t);
  const maria = whatsapp.cliente('Maria');

  const idDaPergunta = await maria.escrever('Tem pão de queijo?');
  const pergunta = await esperar(() => programa.mensagens.at(-1));
  const { key, pushName, message } = pergunta;
  assert.deepEqual(
    { id: key.id, de: key.remoteJid, pushName, texto: message?.extendedTextMessage?.text },
    { id: idDaPergunta, de: maria.telefone.pn, pushName: 'Maria', texto: 'Tem pão de queijo?' },
  );
  assert.equal(maria.mensagens[0]?.situacao, 'entregue');
  await programa.socket.readMessages([key]);
  await esperarIgual(() => maria.mensagens[0]?.situacao, 'lida');

  const enviada = await programa.socket.sendMessage(
    maria.telefone.pn,
    { text: 'Tem sim!' },
    { quoted: pergunta },
  );
  await esperar(() => maria.recebidas[0]);
  const { id, texto, citada } = maria.recebidas[0] ?? assert.fail();
  assert.deepEqual({ id, texto, citada }, { id: enviada?.key.id, texto: 'Tem sim!', citada: idDaPergunta });
  maria.ler();
  const recibos = () =>
    programa
      .eventos('messages.update')
      .flat()
      .filter(({ key }) => key.id === id)
      .map(({ update }) => update.status);
  await esperarIgual(recibos, [3, 4]);
  // The shop's own phone shows the same chat.
  assert.deepEqual(
    whatsapp.loja.com(maria).mensagens.map(({ minha, texto, situacao }) => [minha, texto, situacao]),
    [
      [false, 'Tem pão de queijo?', 'enviada'],
      [true, 'Tem sim!', 'lida'],
    ],
  );
});
