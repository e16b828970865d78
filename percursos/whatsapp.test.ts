import assert from 'node:assert/strict';
import { type TestContext, test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { PNG } from 'pngjs';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import type { Computador } from '../simulacao/computador/tipos.ts';
import { abrirWhatsapp } from '../simulacao/whatsapp/whatsapp.ts';
import { entrar, janelaDoPrograma, montarLoja, NA_BANDEJA, naBandeja, sair } from './apoio.ts';

const FOTO = PNG.sync.write(new PNG({ width: 40, height: 30 }));

/** A shop that has just linked this computer with the WhatsApp of its phone. */
async function parear(t: TestContext) {
  const whatsapp = await abrirWhatsapp();
  t.after(() => whatsapp.fechar());
  const { computador, abrir } = await montarLoja(t, whatsapp.terceiro);
  await whatsapp.cliente('Seu Raimundo').escrever('Obrigado!');
  const programa = abrir();
  await entrar(computador);
  const aba = await abrirAba(computador);
  await aba.click('text=Conectar o WhatsApp');
  await aba.waitForSelector('.qr');
  await esperar(async () => whatsapp.loja.lerTela(await aba.screenshot()));
  // What was said before comes last.
  await aba.waitForSelector('.linha >> text=Seu Raimundo');
  return { whatsapp, computador, abrir, programa, aba };
}

async function abrirAba(computador: Computador): Promise<Page> {
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.click('#whatsapp');
  return esperarPagina(computador, /paginas\/whatsapp/);
}

/** Whether something can be heard, whatever is on the screen. */
const toca = (computador: Computador) =>
  computador.area().janelas.some(({ vistas }) => vistas.some((vista) => vista.toca));

async function ouvirTocar(computador: Computador): Promise<void> {
  await esperar(() => toca(computador), { que: 'a ring' });
  await esperar(() => !toca(computador), { que: 'the end of the ring' });
}

test('a customer is heard with the window in the tray; tomorrow all is there; the phone may take it away', async (t) => {
  const { whatsapp, computador, abrir, programa } = await parear(t);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.click('#inicio');
  const janela = janelaDoPrograma(computador);
  assert.ok(janela);
  await computador.gesto({ tipo: 'janela', janela: janela.id, acao: 'fechar' });

  const maria = whatsapp.cliente('Maria');
  await maria.escrever('Tem pão de queijo?');
  await ouvirTocar(computador);
  await naBandeja(computador, 'Abrir painel');
  await barra.waitForSelector('#whatsapp .ponto >> text=1');
  const aba = await abrirAba(computador);
  await aba.click('.linha >> text=Maria');
  await aba.waitForSelector('.balao >> text=Tem pão de queijo?');
  await maria.mandarFoto(FOTO, { legenda: 'desse' });
  await aba.waitForSelector('.balao .foto img');
  await aba.keyboard.type('Tem sim!');
  await aba.keyboard.press('Enter');
  await esperar(() => maria.recebidas.at(-1)?.texto === 'Tem sim!', { que: 'the answer' });
  await sair(computador, programa);

  await maria.escrever('Ainda estão abertos?');
  abrir(NA_BANDEJA);
  await ouvirTocar(computador);
  await naBandeja(computador, 'Abrir painel');
  const amanha = await abrirAba(computador);
  await amanha.click('.linha >> text=Maria');
  await amanha.waitForSelector('.balao >> text=Ainda estão abertos?');
  await amanha.waitForSelector('.balao .foto img');
  for (const texto of ['Tem pão de queijo?', 'Tem sim!'])
    assert.equal(await amanha.locator(`.balao >> text=${texto}`).count(), 1, texto);

  whatsapp.loja.desconectarAparelhos();
  await amanha.waitForSelector('text=Conectar o WhatsApp');
  await ouvirTocar(computador);
});

test('no message is lost and none is shown twice, whenever the line breaks or the program dies', async (t) => {
  const { whatsapp, computador, abrir, programa: primeiro } = await parear(t);
  const clientes = ['Ana', 'Bia', 'Caio'].map((nome) => whatsapp.cliente(nome));
  const escritas: string[] = [];
  async function conversar(): Promise<void> {
    for (const cliente of clientes) {
      const texto = `mensagem ${escritas.length}`;
      escritas.push(texto);
      await cliente.escrever(texto);
    }
  }

  let programa = primeiro;
  for (let vez = 0; vez < 8; vez++) {
    whatsapp.cortarDepoisDe(1 + Math.floor(Math.random() * 30));
    await conversar();
    await pausa(Math.random() * 1500);
    await conversar();
    process.kill(programa.pid, 'SIGKILL');
    await programa.fim;
    await conversar();
    programa = abrir();
  }
  const aba = await abrirAba(computador);
  const mostradas = () => aba.evaluate(lerTudo);
  await esperar(async () => new Set(await mostradas()).size === escritas.length, { que: 'every message' });
  assert.deepEqual((await mostradas()).toSorted(), escritas.toSorted());
});

/** Runs in the tab. */
async function lerTudo(): Promise<string[]> {
  const situacao = await whatsappDesktop?.situacao();
  if (!situacao || 'ok' in situacao) return [];
  return situacao.conversas.flatMap(({ mensagens }) => mensagens.map(({ texto }) => texto));
}
