/*
 * One long sitting on the settings page, from a till without a token to signing out. Each step
 * acts on the page, waits for its text, and where it matters looks behind it: at the token the web
 * store holds, the till's own file or its running processes. The order counts, since later steps
 * build on the token and connections made earlier.
 */
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import { instalarOCaixa, janelaDoPrograma, montarLoja, processosDoCaixa } from './apoio.ts';

test('paid online in one sitting: a token for all programs, both providers, the fiscal note, a fresh till', async (t) => {
  const { computador, fabricante, loja, abrir } = await montarLoja(t);
  abrir();
  await instalarOCaixa(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.click('#config');
  const pagina = await esperarPagina(computador, /paginas\/configuracoes/);
  const le = (texto: string) => pagina.waitForSelector(`text=${texto}`);
  // Reads the token from the till's file on disk, under the account in use, and gives undefined
  // when that account has none.
  const noCaixa = () => {
    const arquivo = join(computador.pasta, 'AppData', 'Roaming', 'NUVRA_PDV', 'livro.json');
    const { conta, credenciais } = JSON.parse(readFileSync(arquivo, 'utf8'));
    return credenciais[conta.db_id]?.token;
  };

  await le('NuvraPDV: sem token');
  await pagina.fill('#token', 'APP_USR-loja-4821');
  await pagina.click('#btnSalvar');
  await le('Salvo. O seu NuvraPDV também passou a usar este token.');
  // The page shows only the end of the token, here 4821.
  await le('Vitrine: configurado (…4821)');
  assert.deepEqual([loja.mercadopago.token, noCaixa()], ['APP_USR-loja-4821', 'APP_USR-loja-4821']);

  // The shopkeeper does in the browser what is asked there, and comes back.
  const noNavegador = async () => {
    // Takes the address opened last in the browser, finishes there what was asked, and brings the
    // program's window back to the front. The address doubles as the failure message.
    const endereco = await esperar(() => computador.area().navegador.at(-1));
    assert.ok(fabricante.concluirNoNavegador(endereco), endereco);
    await computador.gesto({
      tipo: 'janela',
      janela: janelaDoPrograma(computador)?.id ?? 0,
      acao: 'focar',
    });
  };
  await pagina.click('text=Conectar Mercado Pago');
  await le('Abri o Mercado Pago no seu navegador');
  await noNavegador();
  await le('Desfazer a conexão');

  await pagina.fill('#tagDaInfinitePay', '$LanchesDaMarina');
  await pagina.click('text=Salvar e gerar o link de R$ 1,00');
  await pagina.click('text=Abrir o link de R$ 1,00');
  await le('Abri o link no seu navegador');
  await noNavegador();
  await pagina.click('text=Já paguei — conferir');
  await pagina.click('text=Sim, caiu na minha conta');
  await pagina.click('text=Confirma? O real caiu na MINHA conta');
  await le('Ativa — recebendo os pedidos online');

  await le('Certificado até 20/05/2027');
  // Noted before both restarts, to be compared with the process running after them.
  const [antes] = processosDoCaixa(computador);
  await pagina.click('#btnReiniciarCaixa');
  await le('O caixa reiniciou na mesma versão');
  // Published between two presses of the same button, so the first restart keeps the version and
  // the second brings a new one.
  fabricante.publicarPacote();
  await pagina.click('#btnReiniciarCaixa');
  await le('o caixa voltou na versão nova');
  assert.notEqual(processosDoCaixa(computador)[0], antes);

  // What the server did not take is not shown as if it had.
  fabricante.ficar('fora', 'api');
  // With the server out, the choice must show the error and fall back to '#modoUm'.
  await pagina.click('#modoCada');
  await pagina.waitForSelector('.modos .ruim:has-text("a conexão caiu")');
  assert.equal(await pagina.isChecked('#modoUm'), true);
  fabricante.ficar('normal', 'api');

  await pagina.click('#btnDesconectar');
  await pagina.click('dialog >> button:text-is("Desconectar")');
  await le('Desconectado. O seu NuvraPDV também parou de usar este token.');
  // Disconnecting has to clear both places: the store is left with an empty token and the till's
  // file with none.
  assert.deepEqual([loja.mercadopago.token, noCaixa()], ['', undefined]);

  await barra.click('#conta');
  await (await esperarPagina(computador, /paginas\/entrar/)).click('text=Sair da conta');
  // The settings page was open all along and has to notice the sign-out made on another page.
  await le('As configurações são da sua conta');
});
