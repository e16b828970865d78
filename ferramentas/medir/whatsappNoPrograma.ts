/*
 * Runs the built program against a simulated WhatsApp full of conversations and measures the way
 * of a message to the bubble and to the bell, and the memory that connecting adds. Memory is read
 * first, before and after the connection, and only then do the timed messages begin. The functions
 * handed to `evaluate` run in the pages and note the time with `Date.now()`, the clock they share
 * with this process.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pausa } from 'node:timers/promises';
import { ligarComputador } from '../../simulacao/computador/computador.ts';
import { esperar, esperarPagina } from '../../simulacao/computador/esperar.ts';
import { ligarFabricante } from '../../simulacao/fabricante/fabricante.ts';
import { ambienteDaRede } from '../../simulacao/rede/rede.ts';
import { abrirWhatsapp } from '../../simulacao/whatsapp/whatsapp.ts';
import { construir } from '../construir.ts';
import { type Medida, mediana, residente } from './medida.ts';

/**
 * Also tells when the list is complete: the wait below is for the row with index 199.
 */
const CONVERSAS = 200;
const VEZES = 25;
/** Nobody sees a shorter wait. */
const UM_PISCAR = 100;

/** The whole program with a busy shop's WhatsApp: from a customer's thumb to the counter. */
export async function medir(): Promise<Medida[]> {
  const pasta = mkdtempSync(join(tmpdir(), 'medir-'));
  const whatsapp = await abrirWhatsapp();
  await whatsapp.encher({ conversas: CONVERSAS, mensagens: 50 });
  const fabricante = await ligarFabricante();
  await construir(join(pasta, 'programa'), { enderecos: fabricante.enderecos });
  const computador = await ligarComputador({
    pasta: join(pasta, 'computador'),
    ambiente: ambienteDaRede(whatsapp.terceiro),
  });
  try {
    const { pid } = computador.abrirPrograma(join(pasta, 'programa'));
    const barra = await esperarPagina(computador, /paginas\/abas/);
    await barra.click('#whatsapp');
    const aba = await esperarPagina(computador, /paginas\/whatsapp/);
    await aba.waitForSelector('text=Conectar o WhatsApp');
    // Lets the start-up settle, so that its memory isn't counted as WhatsApp's.
    await pausa(5000);
    const antes = residente(pid);
    await aba.click('text=Conectar o WhatsApp');
    await aba.waitForSelector('.qr');
    // The shop's simulated phone reads the code from a picture of the tab.
    await esperar(async () => whatsapp.loja.lerTela(await aba.screenshot()));
    // `attached` asks only that the last row be in the document. By default Playwright would wait
    // for it to be visible.
    await aba.waitForSelector(`.linha >> nth=${CONVERSAS - 1}`, { state: 'attached' });
    // Until the conversations have been written, too.
    await pausa(15_000);
    const depois = residente(pid);

    const campainha = await esperarPagina(computador, /paginas\/campainha/);
    await campainha.evaluate(anotarToques);
    const maria = whatsapp.cliente('Maria');
    // This first message is not timed. It gives Maria a row to click, and her conversation must be
    // open for the bubbles to appear in it.
    await maria.escrever('Oi');
    await aba.click('.linha >> text=Maria');
    const ateOBalao: number[] = [];
    const ateOToque: number[] = [];
    for (let vez = 0; vez < VEZES; vez++) {
      // Long enough for the bell to ring again.
      await pausa(1600);
      // The number makes each text new. With the same words, the bubble of the round before would
      // end the wait at once.
      const texto = `Tem marmita ${vez}?`;
      // Not awaited yet: the page has to be watching before the message leaves.
      const apareceu = aba.evaluate(quandoAparece, texto);
      // An awaited round trip to the same page, so the watch has been set up there before the
      // clock starts.
      await aba.evaluate('1');
      const inicio = Date.now();
      await maria.escrever(texto);
      ateOBalao.push((await apareceu) - inicio);
      ateOToque.push((await campainha.evaluate(() => toques.at(-1) ?? 0)) - inicio);
    }
    return [
      {
        nome: 'Do dedo do cliente ao balão na aba, com 200 conversas',
        valor: mediana(ateOBalao),
        unidade: 'ms',
        alvo: UM_PISCAR,
      },
      {
        nome: 'Do dedo do cliente à campainha',
        valor: mediana(ateOToque),
        unidade: 'ms',
        alvo: UM_PISCAR,
      },
      {
        nome: 'Memória que o WhatsApp acrescenta ao processo principal em repouso',
        valor: depois - antes,
        unidade: 'MB',
      },
    ];
  } finally {
    // The program stops before the services it talks to, and the folder goes when nothing uses it
    // any more.
    await computador.desligarDaTomada();
    await fabricante.desligar();
    await whatsapp.fechar();
    rmSync(pasta, { recursive: true, force: true });
  }
}

declare global {
  /** In the bell's page: when it was rung. */
  var toques: number[];
}

/**
 * Wraps the page's own `tocar`: notes the moment first, then rings as before, so the time taken by
 * the sound is left out.
 */
function anotarToques(): void {
  const { tocar } = globalThis;
  globalThis.toques = [];
  globalThis.tocar = async (toque) => {
    toques.push(Date.now());
    await tocar?.(toque);
  };
}

/** When the bubble with this text has been painted. */
async function quandoAparece(texto: string): Promise<number> {
  const quadro = () => new Promise(requestAnimationFrame);
  // Looks once per frame, and a conversation without bubbles simply counts as not there yet.
  while (!document.querySelector('.mensagens')?.lastElementChild?.textContent?.includes(texto))
    await quadro();
  // Frame callbacks run before the painting, so the bubble found in one has been painted only when
  // the next one comes.
  await quadro();
  return Date.now();
}
