import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pausa } from 'node:timers/promises';
import { CONTA, derrubar, instalarOCaixa } from '../../percursos/apoio.ts';
import { ligarComputador } from '../../simulacao/computador/computador.ts';
import { esperarPagina } from '../../simulacao/computador/esperar.ts';
import { ligarFabricante } from '../../simulacao/fabricante/fabricante.ts';
import { abrirFala, dizerAoMicrofone } from '../../simulacao/fala/fala.ts';
import { construir } from '../construir.ts';
import { type Medida, mediana } from './medida.ts';

const VEZES = 9;

/** The whole program, from the shopkeeper's mouth to the till. The model is a small one: what it costs itself is left out. */
export async function medir(): Promise<Medida[]> {
  const pasta = mkdtempSync(join(tmpdir(), 'medir-'));
  const programa = join(pasta, 'programa');
  const fala = await abrirFala();
  const fabricante = await ligarFabricante();
  fabricante.criarConta(CONTA);
  await construir(programa, { enderecos: fabricante.enderecos });
  fala.publicar(programa);
  const computador = await ligarComputador({
    pasta: join(pasta, 'computador'),
    terceiros: [fala.terceiro],
  });
  try {
    computador.abrirPrograma(programa);
    const caixa = await instalarOCaixa(computador);
    const barra = await esperarPagina(computador, /paginas\/abas/);
    const dizer = async (frase: string) => {
      dizerAoMicrofone(computador, frase);
      await barra.click('#microfone');
      await barra.waitForSelector('#microfone.pensando');
      await barra.waitForSelector('#microfone:not(.pensando)');
    };
    await pausa(5000);
    const fechado = memoria();
    // The first ones find an ear that is still on its way.
    while ((await caixa.evaluate('state.total')) === 0) await dizer('coloca uma coxinha');
    await pausa(5000);
    const aberto = memoria();

    const ouvido = await esperarPagina(computador, /ouvido\.voz\./);
    await ouvido.evaluate(anotarAsHoras);
    await barra.evaluate(anotarOQueSeOuve);
    const tempos: number[] = [];
    for (let vez = 0; vez < VEZES; vez++) {
      await ouvido.evaluate('horas.length = 0');
      const mudou = caixa.evaluate<number>(QUANDO_O_CARRINHO_MUDA);
      await dizer('coloca uma coxinha');
      const fim = await mudou;
      const [comeco = 0, ...depois] = await ouvido.evaluate(() => horas);
      const doModelo = (depois.at(-1) ?? comeco) - comeco;
      tempos.push(fim - (await barra.evaluate(() => ultimoSom)) - doModelo);
    }

    await derrubar(ouvido);
    await pausa(5000);
    return [
      {
        nome: 'Do fim da frase ao carrinho mudado, com os 900 ms de silêncio, sem o modelo',
        valor: mediana(tempos),
        unidade: 'ms',
      },
      { nome: 'Memória do ouvido aberto, com um modelo pequeno', valor: aberto - fechado, unidade: 'MB' },
      {
        nome: 'O que fica dela depois que ele fecha',
        valor: memoria() - fechado,
        unidade: 'MB',
      },
    ];
  } finally {
    await computador.desligarDaTomada();
    await fabricante.desligar();
    await fala.desligar();
    rmSync(pasta, { recursive: true, force: true });
  }
}

/** Of the program and all its pages, in MB; what several processes share counts once. */
function memoria(): number {
  const lidos = readdirSync('/proc')
    .filter(Number)
    .map((pid) => ({
      pid,
      pai: ler(pid, 'stat')
        .replace(/.*\) \S /, '')
        .split(' ')[0],
      kB: Number(/^Pss:\s+(\d+)/m.exec(ler(pid, 'smaps_rollup'))?.[1] ?? 0),
    }));
  const filhosDe = (pai: string): number =>
    lidos.filter((um) => um.pai === pai).reduce((soma, { pid, kB }) => soma + kB + filhosDe(pid), 0);
  return filhosDe(String(process.pid)) / 1024;
}

/** Empty for a process that has just ended. */
function ler(pid: string, arquivo: string): string {
  try {
    return readFileSync(`/proc/${pid}/${arquivo}`, 'utf8');
  } catch {
    return '';
  }
}

declare global {
  /** In the ear's page: it looks at its clock when it begins to hear and when it is done. */
  var horas: number[];
  /** In the tab bar: when the microphone last heard something. */
  var ultimoSom: number;
}

function anotarAsHoras(): void {
  globalThis.horas = [];
  const agora = performance.now.bind(performance);
  performance.now = () => {
    horas.push(Date.now());
    return agora();
  };
}

function anotarOQueSeOuve(): void {
  const { getFloatTimeDomainData: medir } = AnalyserNode.prototype;
  AnalyserNode.prototype.getFloatTimeDomainData = function (amostras) {
    medir.call(this, amostras);
    if (amostras.some((amostra) => Math.abs(amostra) > 0.02)) globalThis.ultimoSom = Date.now();
  };
}

/** The till's page keeps its state where only scripts find it. */
const QUANDO_O_CARRINHO_MUDA = `(async () => {
  const antes = state.total;
  while (state.total === antes) await new Promise((depois) => setTimeout(depois, 5));
  return Date.now();
})()`;
