/*
 * Compares the time from a click on the `#pdv` tab to a till ready to sell with the time the same
 * address takes in a bare browser. The manufacturer's simulation comes first, because the build
 * needs its addresses, and the computer comes before the browser, whose network rules are made
 * from the computer's folder. Each round times both, so a slow spell of the machine weighs on the
 * two alike.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { CONTA, instalarOCaixa } from '../../percursos/apoio.ts';
import { ligarComputador } from '../../simulacao/computador/computador.ts';
import { esperarPagina } from '../../simulacao/computador/esperar.ts';
import { ligarNavegador } from '../../simulacao/computador/navegador/navegador.ts';
import { ligarFabricante } from '../../simulacao/fabricante/fabricante.ts';
import { regrasDoNavegador } from '../../simulacao/rede/portasFixas.ts';
import { construir } from '../construir.ts';
import { type Medida, mediana } from './medida.ts';

/**
 * An odd number, so the median is the one true middle: index 4 of nine sorted timings.
 */
const VEZES = 9;
const CAIXA = 'http://127.0.0.1:5000/';

const daParaVender = (pagina: Page) => pagina.waitForSelector('text=Toque num produto para começar');

/** A till that is already running: from a touch on its tab, sign-on included, against its page in a bare browser. */
export async function medir(): Promise<Medida[]> {
  const pasta = mkdtempSync(join(tmpdir(), 'medir-'));
  const programa = join(pasta, 'programa');
  const fabricante = await ligarFabricante();
  fabricante.criarConta(CONTA);
  await construir(programa, { enderecos: fabricante.enderecos });
  const computador = await ligarComputador({ pasta: join(pasta, 'computador') });
  const navegador = ligarNavegador(join(pasta, 'nu'), {
    regrasDeRede: regrasDoNavegador(computador.pasta),
  });
  try {
    computador.abrirPrograma(programa);
    const aba = await instalarOCaixa(computador);
    const barra = await esperarPagina(computador, /paginas\/abas/);
    const { contexto, abrir } = await navegador.particao('');
    // The bare browser gets the installed till's cookies, so both sides ask for the page with the
    // same session.
    await contexto.addCookies(await aba.context().cookies(CAIXA));
    const { pagina } = await abrir();

    const naAba: number[] = [];
    const nu: number[] = [];
    for (let vez = 0; vez < VEZES; vez++) {
      // Leaves the till's tab first, so that the timed click really has to bring it back.
      await barra.click('#vitrine');
      // A page that fails brings the notice back, as when the till was closed the last time somebody looked.
      await aba.evaluate(`location.assign('/simulacao')`);
      // The clock may start only when the notice has replaced the till. Otherwise the old page's
      // text could end the wait at once.
      await aba.waitForURL(/sem-pdv/);
      naAba.push(
        await cronometrar(async () => {
          await barra.click('#pdv');
          await daParaVender(aba);
        }),
      );
      // Both replace a local page, which costs the browser a new process.
      await pagina.goto(`file://${programa}/paginas/sem-pdv/index.html`);
      // Ends on the same text as the tab's timing, so the two differ only in how the page is
      // reached.
      nu.push(
        await cronometrar(async () => {
          await pagina.goto(CAIXA);
          await daParaVender(pagina);
        }),
      );
    }
    // The divisor of the ratio below: with 500 ms here, the aim of 1.3 allows the tab 650 ms.
    const doNavegador = mediana(nu);
    return [
      { nome: 'A página do caixa num navegador comum', valor: doNavegador, unidade: 'ms' },
      { nome: 'Do toque na aba ao caixa pronto para vender', valor: mediana(naAba), unidade: 'ms' },
      {
        nome: 'O toque, em páginas abertas',
        valor: mediana(naAba) / doNavegador,
        unidade: 'vezes',
        alvo: 1.3,
      },
    ];
  } finally {
    // The folder goes last, since the browser and the computer have theirs inside it.
    await navegador.matar();
    await computador.desligarDaTomada();
    await fabricante.desligar();
    rmSync(pasta, { recursive: true, force: true });
  }
}

async function cronometrar(trabalho: () => Promise<unknown>): Promise<number> {
  // Work that fails rejects here too, and no timing is recorded for it.
  const inicio = performance.now();
  await trabalho();
  return performance.now() - inicio;
}
