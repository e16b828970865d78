import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pausa } from 'node:timers/promises';
import { ligarComputador } from '../../simulacao/computador/computador.ts';
import { esperar, esperarPagina } from '../../simulacao/computador/esperar.ts';
import { ligarNavegador } from '../../simulacao/computador/navegador/navegador.ts';
import { ligarFabricante } from '../../simulacao/fabricante/fabricante.ts';
import { construir } from '../construir.ts';
import { type Medida, mediana } from './medida.ts';

const VEZES = 7;

/** The whole program on a computer that was just switched on, side by side with a bare browser. */
export async function medir(): Promise<Medida[]> {
  const pasta = mkdtempSync(join(tmpdir(), 'medir-'));
  const programa = join(pasta, 'programa');
  const fabricante = await ligarFabricante();
  await construir(programa, { enderecos: fabricante.enderecos });
  try {
    const vazias: number[] = [];
    const partidas: Partida[] = [];
    for (let vez = 0; vez < VEZES; vez++) {
      vazias.push(await abrirVazia(join(pasta, `vazia-${vez}`)));
      partidas.push(await abrirPrograma(join(pasta, `loja-${vez}`), programa));
    }
    const vazia = mediana(vazias);
    const barra = mediana(partidas.map((uma) => uma.barra));
    const { sources } = JSON.parse(readFileSync(join(programa, 'main.js.map'), 'utf8'));
    return [
      { nome: 'Navegador frio até uma página em branco', valor: vazia, unidade: 'ms' },
      { nome: 'Partida fria até a barra de abas desenhada', valor: barra, unidade: 'ms' },
      { nome: 'A partida, em páginas em branco', valor: barra / vazia, unidade: 'vezes', alvo: 1.5 },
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

async function abrirVazia(pasta: string): Promise<number> {
  const inicio = performance.now();
  const navegador = await ligarNavegador(pasta);
  const { pagina } = await (await navegador.particao('')).abrir();
  await pagina.evaluate(() => new Promise(requestAnimationFrame));
  const tempo = performance.now() - inicio;
  await navegador.matar();
  return tempo;
}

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
  const parar = computador.aoMudar(() => {
    if (computador.area().janelas.length > 0) janela ||= performance.now() - partida;
  });
  const { pid } = computador.abrirPrograma(programa);
  const pagina = await esperarPagina(computador, /paginas\/abas/);
  await pagina.waitForSelector('[aria-current]');
  const barra = performance.now() - inicio;
  parar();
  await esperar(() => computador.area().bandejas[0]?.menu.length);
  await pausa(3000);
  const memoria = residente(pid);
  await computador.desligarDaTomada();
  return { barra, janela, memoria };
}

const residente = (pid: number): number =>
  Number(/VmRSS:\s+(\d+)/.exec(readFileSync(`/proc/${pid}/status`, 'utf8'))?.[1]) / 1024;
