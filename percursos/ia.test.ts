/*
 * Follows one linked shop from the moment its Gemini key is saved to the moment goods enter from a
 * text file, with Gemini, the maps and WhatsApp all simulated. The key is typed into the WhatsApp
 * tab, and after that customers write, speak and send a photo, and the shop's replies are matched
 * by pattern. The later questions lean on the earlier ones, so their order matters. The last part
 * reads the result from `loja.produtos`, which holds prices in cents.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { esperar } from '../simulacao/computador/esperar.ts';
import { abrirGemini, comConteudo } from '../simulacao/gemini/gemini.ts';
import { abrirMapas } from '../simulacao/mapas/mapas.ts';
import { parear, perguntar } from './lojaNoWhatsapp.ts';

test('with the shopkeeper’s key the shop understands photos, voices and loose words, and goods enter by a list', async (t) => {
  // Both services must be up before `parear`, which needs them for the network of the computer it
  // starts.
  const gemini = await abrirGemini();
  const mapas = await abrirMapas();
  t.after(() => Promise.all([gemini.fechar(), mapas.desligar()]));
  const { whatsapp, aba, loja, computador } = await parear(
    t,
    { atendimentoLigado: true },
    gemini.terceiro,
    mapas,
  );

  await aba.click('.subabas >> text=Atendimento');
  await aba.fill('[aria-label="Chave da Gemini"]', gemini.chave);
  await aba.click('text=Salvar a chave');
  await aba.waitForSelector('text=Chave salva.');
  await aba.click('text=Testar a chave');
  await aba.waitForSelector('text=✅ A chave funciona.');
  assert.ok(!(await aba.content()).includes(gemini.chave));
  const semVoz = aba.locator('text=A voz da IA ainda não foi publicada');
  await semVoz.waitFor();
  await aba.getByLabel('Voz da conversa no caixa').selectOption('sistema');
  await semVoz.waitFor({ state: 'detached' });

  const maria = whatsapp.cliente('Maria');
  await perguntar(maria, 'oi, tudo bem com vocês?', /com o \*número\* da opção/);
  await perguntar(maria, 'vcs têm coca lata gelada aí?', /Coca-Cola lata.* R\$ 7,00/);
  // “Dessas” has no meaning without the question before it: two of the Coca-Cola at R$ 7,00 make
  // R$ 14,00.
  await perguntar(maria, 'me vê mais duas dessas, por gentileza', /2x Coca-Cola lata — R\$ 14,00/);
  // The words packed with the bytes are what the simulated Gemini hears, and the reply has to
  // quote them.
  await maria.mandarVoz(comConteudo(Buffer.from('OggS'), 'e três guaraná'), { segundos: 2 });
  await esperar(
    () => /Entendi: "e três guaraná"\n\n.*3x Guaraná lata/s.test(maria.recebidas.at(-1)?.texto ?? ''),
    {
      que: 'the answer to the voice message',
    },
  );
  const joao = whatsapp.cliente('João');
  await joao.mandarFoto(comConteudo(Buffer.from([0xff, 0xd8, 0xff]), 'pizza de calabresa'));
  await esperar(() => /Pizza de calabresa por R\$ 54,90/.test(joao.recebidas.at(-1)?.texto ?? ''), {
    que: 'the answer to the photo',
  });

  const coca = loja.produtos.find(({ nome }) => nome === 'Coca-Cola lata');
  assert.ok(coca);
  // The list below gives a name and a price but no code, so the product has to be recognised by
  // name even though it has one.
  coca.codigo = '7894900010015';
  await aba.click('.subabas >> text=IA');
  await aba.setInputFiles('input[type=file]', {
    name: 'lista.txt',
    mimeType: 'text/plain',
    buffer: Buffer.from('Coca-Cola lata 7,50\nBiscoito de polvilho 8,90'),
  });
  await aba.waitForSelector('text=lista.txt');
  // The key press goes to whatever has the focus, so the file's name must be on the page first.
  await aba.keyboard.press('Enter');
  await aba.waitForSelector('text=já existe: hoje R$ 7,00 → passa a R$ 7,50');
  await aba.click('text=Cadastrar 2 produtos');
  await aba.waitForSelector('text=Vitrine: 1 novo e 1 atualizado');
  const precos = new Map(loja.produtos.map(({ nome, preco }) => [nome, preco]));
  // 7,50 becomes 750 on the product that existed, and 8,90 becomes 890 on the one that the list
  // brought.
  assert.deepEqual([precos.get('Coca-Cola lata'), precos.get('Biscoito de polvilho')], [750, 890]);
  assert.ok(!computador.programas().some(({ saida }) => saida().includes(gemini.chave)));
});
