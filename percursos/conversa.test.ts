/*
 * A spoken conversation with the till, answered by a simulated Gemini. Phrases and replies follow
 * one another in a single sale, so the total at the end depends on every step before it.
 */
import { test } from 'node:test';
import { esperar } from '../simulacao/computador/esperar.ts';
import { abrirGemini } from '../simulacao/gemini/gemini.ts';
import { abrirCaixaQueOuve, escutar } from './apoioDaVoz.ts';

test('a shopkeeper with a key talks to the till as to an employee, and no made-up price is ever said', async (t) => {
  const gemini = await abrirGemini();
  t.after(gemini.fechar);
  const { caixa, barra, dizer, responder } = await abrirCaixaQueOuve(
    t,
    { atendimentoGemini: gemini.chave },
    gemini.terceiro,
  );

  await dizer('muda o preço da coxinha pra oito e cinquenta', /Mudei o preço de Coxinha de frango\./);
  await caixa.waitForSelector('.grade >> text=R$ 8,50');

  // The model now makes up a price, but the reply must state the till's own: 2 * 8,50 = 17,00. The
  // $ in the pattern allows nothing after it.
  gemini.ficar('inventa preço');
  await dizer('põe duas coxinha', /→ Coloquei 2 Coxinha de frango\. Deu R\$ 17,00\.$/);
  gemini.ficar('normal');

  await dizer('clica em cancelar venda', /Entendendo|Confirma\?/);
  // Refusing has to leave the sale as it was, or the final total would not add up.
  await responder('não confirmo', /deixei como está/);
  // By now the program's own voice has loaded; until then Windows' answered.
  const falado = await escutar(barra);
  await dizer('mais um guaraná e fecha no pix', /Coloquei 1 Guaraná lata\. O QR Code está na tela\./);
  // The written reply has the digit 1, while the voice is given the word 'um'.
  await esperar(async () => (await falado()).includes('Coloquei um Guaraná lata.'), {
    que: "the AI's own voice",
  });
  await caixa.waitForSelector('text=Esperando o cliente pagar');
  // The 17,00 from before plus 6,50 for the guaraná.
  await caixa.waitForSelector('text=R$ 23,50');
});
