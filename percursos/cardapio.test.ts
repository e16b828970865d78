/*
 * Two tests run a paired shop from end to end, with a simulated computer, its till and customers'
 * phones. One follows a request for the menu to the poster that answers it, then a price list
 * written in a group chat to the purchases. The other puts the till's menu on the web store, takes
 * it off, and sends it to customers on both sides of a power cut. Each step waits for a text on
 * screen or a recorded message before the next.
 */
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { test } from 'node:test';
import { PNG } from 'pngjs';
import { CHAVE_DA_IA } from '../ferramentas/ajustes.ts';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import { mandarNoCaixa } from '../simulacao/pdv/servidor.ts';
import { enderecoLocal } from '../simulacao/rede/portasFixas.ts';
import type { Cliente } from '../simulacao/whatsapp/whatsapp.ts';
import { criarOCaixa } from './apoio.ts';
import { abrirAba, parear, perguntar } from './lojaNoWhatsapp.ts';

test('who asks for the menu gets the poster; a supplier’s table reaches the purchases', async (t) => {
  const { whatsapp, computador, fabricante } = await parear(t, {
    atendimentoLigado: true,
    atendimentoGemini: CHAVE_DA_IA,
  });
  await criarOCaixa(computador);
  // A plain square in #c00, which is exactly the 204, 0, 0 looked for in the poster further down.
  // The encoding matters: a bare # would end the data and start a fragment.
  const vermelha = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9" fill="#c00"/></svg>')}`;
  // Accepts the connection and never answers, so the second photo hangs instead of failing at
  // once. Port 0 lets the system pick a free one.
  const queNuncaVem = createServer(() => {}).listen(0, '127.0.0.1');
  await once(queNuncaVem, 'listening');
  // close() alone would wait for the request left hanging, so the open connections are dropped
  // too.
  t.after(() => queNuncaVem.close().closeAllConnections());
  const { port } = queNuncaVem.address() as AddressInfo;
  // Prato 1 gets the red square and Prato 2 the photo that never arrives.
  const pratos = [vermelha, `http://127.0.0.1:${port}/foto.jpg`].map((foto, i) => ({
    codigo: `${i}`,
    nome: `Prato ${i + 1}`,
    preco: 20,
    esgotado: false,
    foto,
    descricao: '',
  }));
  await mandarNoCaixa(`http://${enderecoLocal(computador.pasta)}:5000`, { livro: { pratos } });

  const maria = whatsapp.cliente('Maria');
  await perguntar(maria, 'cardápio', /\*1\* — Prato 1.*Me manda os \*números\*/s);
  // The answer has to be one single message, so anything after the poster fails the test.
  const [cartaz, ...mais] = maria.recebidas;
  assert.deepEqual([cartaz?.tipo, mais.length], ['foto', 0]);
  const { width, height, data } = PNG.sync.read(await maria.abrirArquivo(cartaz ?? assert.fail()));
  assert.deepEqual([width, height], [1080, 1080]);
  // The pixels lie row by row with four bytes each: (290, 540) starts at (540 * 1080 + 290) * 4 =
  // 2333960. The fourth byte, alpha, is left out.
  const cor = (x: number, y: number) => [...data.subarray((y * width + x) * 4).subarray(0, 3)];
  assert.deepEqual(cor(290, 540), [204, 0, 0], 'the photo that came');
  assert.notDeepEqual(cor(790, 540), [255, 255, 255], 'a number where none did');

  const { grupos, precos } = fabricante.compras;
  const joao = whatsapp.cliente('João do Atacado');
  const grupo = whatsapp.grupo('Atacado da Serra', [joao]);
  grupo.temporaria = true;
  whatsapp.cortar();
  const oferecido = await esperar(() => grupos[0], { que: 'the group among those to mark' });
  assert.equal(oferecido.nome, 'Atacado da Serra');
  oferecido.marcado = true;
  // Counts how often the shop has asked which groups are marked. With 3 visits noted before the
  // cut, the wait below ends at 5, and only then does João write.
  const perguntas = () =>
    fabricante.visitas.filter(({ caminho }) => caminho === '/api/compras/grupos').length;
  const antes = perguntas();
  whatsapp.cortar();
  await esperar(() => perguntas() >= antes + 2, { que: 'the marks, asked for anew' });
  // Three lines have to become two prices: the greeting gives none, and an amount counts with or
  // without dots and R$ before it.
  await joao.escreverNoGrupo(grupo, 'Bom dia!\nCOCA COLA 2LT ....... R$ 8,50\nARROZ 5KG 24,90');
  await esperar(() => precos.length === 2, { que: 'the prices' });
  assert.deepEqual(
    precos.map(({ produto, preco }) => [produto, preco]),
    [
      ['COCA COLA 2LT', 8.5],
      ['ARROZ 5KG', 24.9],
    ],
  );
});

test('from the till the menu goes to the web store, off it, and to each customer once, through a power cut', async (t) => {
  const { whatsapp, computador, loja, faltarLuz } = await parear(t);
  const [ana, bia, caio] = ['Ana', 'Bia', 'Caio'].map((nome) => whatsapp.cliente(nome)) as [
    Cliente,
    Cliente,
    Cliente,
  ];
  for (const { nome, telefone } of [ana, bia, caio]) {
    // Drops a leading 55 and everything from the @ on, so 5511999990000@x is stored as
    // 11999990000.
    loja.clientes.push({ id: nome, nome, telefone: telefone.pn.replace(/^55|@.*/g, '') });
  }
  // Starts empty, so whatever is found here later came from the till.
  loja.pratos = [];

  const caixa = await criarOCaixa(computador);
  await caixa.keyboard.press('F3');
  await caixa.click('text=Pôr na Vitrine');
  await caixa.waitForSelector('text=4 prato(s) na Vitrine.');
  await caixa.waitForSelector('text=Está na Vitrine agora.');
  assert.deepEqual(loja.pratos.map(({ nome }) => nome).slice(0, 2), ['Feijoada', 'Frango grelhado']);
  await caixa.click('text=Tirar da Vitrine');
  await caixa.waitForSelector('text=Cardápio fora da Vitrine (4 prato(s) saíram)');
  await caixa.waitForSelector('text=Não está na Vitrine.');
  assert.deepEqual(loja.pratos, []);

  // Caio opts out before anything is sent, which is why his count at the end is 0.
  await caio.escrever('parar');
  await caixa.click('text=Mandar no WhatsApp');
  // Waits for Ana alone, so the power may fail before or after Bia gets her copy.
  await esperar(() => ana.recebidas[0]?.texto.includes('Feijoada'), { que: 'the menu on the first phone' });
  const deNovo = await faltarLuz();
  await (await abrirAba(deNovo)).waitForSelector('.linha >> text=Caio');
  await (await esperarPagina(deNovo, /paginas\/abas/)).click('#pdv');
  const outraVez = await esperarPagina(deNovo, /127\.0\.0\.1:5000/);
  await outraVez.waitForSelector('text=Toque num produto para começar');
  await outraVez.keyboard.press('F3');
  await outraVez.click('text=Mandar no WhatsApp');
  // Where the power failed late, Bia had hers already.
  await outraVez.waitForSelector(
    'text=/Cardápio enviado para 1 cliente|todo mundo da sua agenda já recebeu/',
  );
  // The counts cover both sends: a second copy after the restart would make Ana's 2.
  assert.deepEqual(
    [ana, bia, caio].map(({ recebidas }) => recebidas.length),
    [1, 1, 0],
  );
});
