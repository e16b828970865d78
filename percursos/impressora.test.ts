/*
 * Checks what becomes of receipts when the printer does not print, first with a stuck spooler and
 * then with no paper. The tests change the printer's state in the computer's folder, accept orders
 * on the panel, and read the outcome from the print queue, the printed receipts, the notifications
 * and the message boxes. In the first test the steps build on each other: orders are numbered from
 * 1 to 4, and the same program has to live until the very last line.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import { gravarImpressoras, type Impressora, lerFila } from '../simulacao/impressora/impressoras.ts';
import { bandejaPronta, cupons, entrar, janelaDoPrograma, montarLoja, naBandeja } from './apoio.ts';

test('the spooler is stuck: a reload waits for the receipts, a lost one is told, and who leaves hears of it or may stay', async (t) => {
  const { computador, fabricante, loja, abrir } = await montarLoja(t);
  const spooler = (situacao: Impressora['situacao']) =>
    gravarImpressoras(computador.pasta, [{ nome: 'Termica 80mm', padrao: true, situacao }]);
  const programa = abrir();
  await entrar(computador);
  await bandejaPronta(computador);
  const painel = await esperarPagina(computador, /\/dashboard/);
  await (await esperarPagina(computador, /paginas\/abas/)).click('#vitrine');
  // `numero` must be the number that the next order will get, since the card is found by it.
  // Waiting for `.aceito` keeps the next step from overtaking the acceptance.
  const aceitarUm = async (numero: number) => {
    fabricante.novoPedido(loja.id);
    await painel.click(`.cartao:has(.numero:text-is("${numero}")) >> text=Aceitar e imprimir`);
    await painel.waitForSelector(`.cartao.aceito:has(.numero:text-is("${numero}"))`);
  };

  spooler('travada');
  // The panel sends the second one after the first.
  await aceitarUm(1);
  await aceitarUm(2);
  // A reload wipes the page's globals, so the mark is gone once the panel is new. While the page
  // is being replaced `evaluate` can reject, and the `catch` turns that into “not yet”.
  await painel.evaluate('globalThis.antes = true');
  await naBandeja(computador, 'Recarregar');
  spooler('pronta');
  await esperar(() => painel.evaluate('!globalThis.antes').catch(() => false), { que: 'the panel anew' });
  assert.equal(cupons(computador).length, 2);

  spooler('travada');
  await aceitarUm(3);
  // This reload is made on the page itself and not through the tray, and receipt 3 is the one that
  // is reported as lost below.
  await painel.reload();

  await naBandeja(computador, 'Sair');
  await esperar(() => !janelaDoPrograma(computador)?.visivel, { que: 'a window that goes at once' });
  // A second start ends by itself and brings the window of the first program back, which is how
  // the shopkeeper changes his mind about leaving.
  await abrir().fim;
  await esperar(() => janelaDoPrograma(computador)?.focada);
  await esperar(() => computador.area().notificacoes.find(({ titulo }) => titulo === 'Um cupom não saiu'), {
    que: 'a word about the receipt',
  });
  assert.deepEqual(lerFila(computador.pasta), []);
  // The program had only waited for this receipt.
  assert.equal(await Promise.race([programa.fim, pausa(1500, 'still there')]), 'still there');

  await aceitarUm(4);
  await naBandeja(computador, 'Sair');
  const caixa = await esperar(() => computador.area().caixas[0]);
  assert.equal(caixa.mensagem, 'O cupom de um pedido aceito não saiu.');
  // The button is given by its position, looked up from its label so that the order of the buttons
  // does not matter.
  await computador.gesto({ tipo: 'caixa', caixa: caixa.id, botao: caixa.botoes.indexOf('Sair mesmo assim') });
  assert.equal((await programa.fim).codigo, 0);
});

test('out of paper: the shopkeeper is told once, and every receipt comes out when there is paper again', async (t) => {
  const { computador, fabricante, loja, abrir } = await montarLoja(t);
  const impressora = (situacao: Impressora['situacao']) =>
    gravarImpressoras(computador.pasta, [{ nome: 'Termica 80mm', padrao: true, situacao }]);
  const avisos = () => computador.area().notificacoes.filter(({ titulo }) => titulo.startsWith('Impressora'));

  impressora('semPapel');
  abrir();
  await entrar(computador);
  const painel = await esperarPagina(computador, /\/dashboard/);
  for (const numero of [1, 2]) {
    fabricante.novoPedido(loja.id);
    await painel.click(`.cartao:has(.numero:text-is("${numero}")) >> text=Aceitar e imprimir`);
  }
  await esperar(() => lerFila(computador.pasta).length === 2, { que: 'two receipts in the queue' });
  // While there is no notice the expression is 0, which keeps `esperar` waiting; after that it is
  // the list itself.
  const [aviso] = await esperar(() => avisos().length && avisos());
  assert.equal(aviso?.titulo, 'Impressora sem papel');
  assert.match(aviso.corpo, /“Termica 80mm”/);
  // Time enough for the second receipt to raise one of its own.
  await pausa(1000);
  assert.equal(avisos().length, 1);

  impressora('pronta');
  // No wait is needed here: the queue is printed by the time the new state is written. The order
  // of the receipts counts too.
  assert.deepEqual(
    cupons(computador).map(({ texto }) => /PEDIDO \d+/.exec(texto)?.[0]),
    ['PEDIDO 1', 'PEDIDO 2'],
  );
  assert.equal(await painel.locator('text=O cupom não saiu').count(), 0);
  // The notice has to go away by itself once its cause is gone.
  await esperar(() => avisos().length === 0, { que: 'no word of a printer that prints' });
});
