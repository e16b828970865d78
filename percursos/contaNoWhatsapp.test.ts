import assert from 'node:assert/strict';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { esperar } from '../simulacao/computador/esperar.ts';
import { criarOCaixa } from './apoio.ts';
import { abrirAba, parear } from './lojaNoWhatsapp.ts';

test('a bill goes from the till to its customer with one press, and a power cut leaves no dead way behind', async (t) => {
  const { computador, whatsapp, loja, faltarLuz } = await parear(t);
  const ponte = join(computador.pasta, 'AppData', 'Roaming', 'NUVRA_PDV', 'razidi.json');
  // Neither has ever written to the shop.
  const marina = whatsapp.cliente('Marina', { numero: '5511900000101' });
  const rita = whatsapp.cliente('Rita', { numero: '5511900000177' });
  loja.clientes.push({ id: 'rita', nome: 'Rita', telefone: '11900000177' });

  const caixa = await criarOCaixa(computador);
  await caixa.keyboard.press('F4');
  await caixa.click('li:has-text("Mesa 4") >> text=Mandar no WhatsApp');
  await caixa.waitForSelector('text=Conta mandada no WhatsApp.');
  await esperar(() => marina.recebidas.at(-1)?.texto.includes('Total: R$ 56,80'));

  // Nobody has said whose table this is: the web store knows her.
  await caixa.click('li:has-text("Mesa 7") >> text=De quem é a conta?');
  await caixa.click('#modalEnviarConta >> text=Rita');
  await esperar(() => rita.recebidas.at(-1)?.texto.includes('Total: R$ 26,50'));

  // After a power cut the internet stays away, and nobody may wait for a program that cannot send.
  assert.ok(existsSync(ponte));
  whatsapp.ficar('fora');
  const deNovo = await faltarLuz();
  await esperar(() => !existsSync(ponte), { que: 'the end of the old link file' });
  whatsapp.ficar('normal');
  await abrirAba(deNovo);
  await esperar(() => existsSync(ponte), { que: 'a bridge to a WhatsApp that is back' });
});
