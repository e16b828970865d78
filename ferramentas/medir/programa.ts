/*
 * Starts the built program and a minimal Electron program in turn, seven times each, and reports
 * how long they take, their ratio, and what the main process weighs at rest. Both are built once,
 * but each start gets a simulated computer with a folder of its own. The openers switch their
 * computer on and off themselves, so `medir` has only the manufacturer's simulation and the shared
 * folder to clear away.
 */
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pausa } from 'node:timers/promises';
import { ligarComputador } from '../../simulacao/computador/computador.ts';
import { esperar, esperarPagina } from '../../simulacao/computador/esperar.ts';
import { ligarFabricante } from '../../simulacao/fabricante/fabricante.ts';
import { construir } from '../construir.ts';
import { type Medida, mediana, residente } from './medida.ts';

const VEZES = 7;

/** The whole program on a computer that was just switched on, side by side with an empty one. */
export async function medir(): Promise<Medida[]> {
  const pasta = mkdtempSync(join(tmpdir(), 'medir-'));
  const programa = join(pasta, 'programa');
  const fabricante = await ligarFabricante();
  await construir(programa, { enderecos: fabricante.enderecos });
  const vazio = escreverVazio(join(pasta, 'vazio'));
  try {
    const dosVazios: number[] = [];
    const partidas: Partida[] = [];
    for (let vez = 0; vez < VEZES; vez++) {
      // A new folder in each round keeps every start cold: nothing an earlier run stored is found
      // again.
      dosVazios.push(await abrirVazio(join(pasta, `vazio-${vez}`), vazio));
      partidas.push(await abrirPrograma(join(pasta, `loja-${vez}`), programa));
    }
    const doVazio = mediana(dosVazios);
    // If the empty program takes 400 ms and the bar 600, the ratio is 1.5, exactly the aim.
    const barra = mediana(partidas.map((uma) => uma.barra));
    // The source map of the bundle lists the files that went into it, so the length of `sources`
    // counts them.
    const { sources } = JSON.parse(readFileSync(join(programa, 'main.js.map'), 'utf8'));
    return [
      { nome: 'Partida fria de um programa vazio até a sua página em branco', valor: doVazio, unidade: 'ms' },
      { nome: 'Partida fria até a barra de abas desenhada', valor: barra, unidade: 'ms' },
      { nome: 'A partida, em programas vazios', valor: barra / doVazio, unidade: 'vezes', alvo: 1.5 },
      {
        nome: 'Do início do processo à primeira janela',
        valor: mediana(partidas.map((uma) => uma.janela)),
        unidade: 'ms',
      },
      {
        nome: 'Arquivos de fonte no main.js, carregados antes dela',
        valor: sources.length,
        unidade: 'arquivos',
      },
      {
        nome: 'Memória do processo principal em repouso',
        valor: mediana(partidas.map((uma) => uma.memoria)),
        unidade: 'MB',
        alvo: 90,
      },
    ];
  } finally {
    await fabricante.desligar();
    rmSync(pasta, { recursive: true, force: true });
  }
}

/** The least that an Electron program can be: one window with one blank page. */
function escreverVazio(pasta: string): string {
  // Not recursive, so it needs the parent folder to exist and throws if this one already does.
  mkdirSync(pasta);
  writeFileSync(join(pasta, 'package.json'), JSON.stringify({ name: 'vazio', main: 'main.js' }));
  writeFileSync(join(pasta, 'vazia.html'), '<!doctype html><title>vazia</title>');
  writeFileSync(
    join(pasta, 'main.js'),
    `const { app, BrowserWindow, Menu } = require('electron');
    Menu.setApplicationMenu(null);
    app.whenReady().then(() => new BrowserWindow().loadFile(__dirname + '/vazia.html'));`,
  );
  return pasta;
}

async function abrirVazio(pasta: string, programa: string): Promise<number> {
  // The clock starts before the computer is switched on, as it does in `abrirPrograma`. The two
  // must agree or their ratio means nothing.
  const inicio = performance.now();
  const computador = await ligarComputador({ pasta });
  computador.abrirPrograma(programa);
  const pagina = await esperarPagina(computador, /vazia/);
  // Loading is not enough: the page must also have reached its first animation frame.
  await pagina.evaluate(() => new Promise(requestAnimationFrame));
  const tempo = performance.now() - inicio;
  await computador.desligarDaTomada();
  return tempo;
}

/**
 * `barra` counts from before the computer is switched on and `janela` from after it, both in ms,
 * so they can't be subtracted from each other. `memoria` is in MB.
 */
interface Partida {
  barra: number;
  janela: number;
  memoria: number;
}

async function abrirPrograma(pasta: string, programa: string): Promise<Partida> {
  const inicio = performance.now();
  const computador = await ligarComputador({ pasta });
  const partida = performance.now();
  let janela = 0;
  // Listens from before the program is opened, so the first window can't slip by. `||=` keeps the
  // first time and ignores later changes.
  const parar = computador.aoMudar(() => {
    if (computador.area().janelas.length > 0) janela ||= performance.now() - partida;
  });
  const { pid } = computador.abrirPrograma(programa);
  const pagina = await esperarPagina(computador, /paginas\/abas/);
  await pagina.waitForSelector('[aria-current]');
  const barra = performance.now() - inicio;
  parar();
  // The tray menu needs at least one entry, and three more seconds pass, before the memory counts
  // as that of a program at rest.
  await esperar(() => computador.area().bandejas[0]?.menu.length);
  await pausa(3000);
  // Must come before the plug is pulled: the process's entry in `/proc` goes away with it.
  const memoria = residente(pid);
  await computador.desligarDaTomada();
  return { barra, janela, memoria };
}
