import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import type { Socket } from 'node:net';
import { dirname, join, resolve } from 'node:path';
import type { Readable } from 'node:stream';
import { terminarFilhos } from '../windows/filhos.ts';
import { ambienteDoWindows } from './ambiente.ts';
import { type Atende, type Fio, lerLinhas, ligarFio } from './fio.ts';
import { pastaDasRespostas, pastaDasTravas } from './pastas.ts';
import { matarProcesso, processosDe } from './processos.ts';
import {
  CANO_DO_FIO,
  CANO_URGENTE,
  type NoComputador,
  type NoPrograma,
  type PalavraUrgente,
} from './protocolo.ts';
import type { Programa } from './tipos.ts';

interface ProgramaVivo extends Programa {
  fio: Fio<NoPrograma>;
  processo: ChildProcess;
}

interface LugarDosProgramas {
  /** The computer's folder. */
  pasta: string;
  /** The module that makes `electron` exist in a program's process. */
  registrar: string;
  ambiente: Record<string, string>;
  /** What the program may ask of the computer. */
  atender(programa: number): Atende<NoComputador>;
  /** Resolves when the person has read it. */
  mostrarErro(programa: number, erro: PalavraUrgente & { tipo: 'erro' }): Promise<unknown>;
  aoTerminar(programa: ProgramaVivo): void;
}

export class Programas {
  readonly vivos = new Map<number, ProgramaVivo>();
  readonly #lugar: LugarDosProgramas;
  readonly #travas: string;
  #contador = 0;

  constructor(lugar: LugarDosProgramas) {
    this.#lugar = lugar;
    this.#travas = pastaDasTravas(lugar.pasta);
    // A power cut leaves locks behind that nobody holds, and answers that nobody waits for.
    for (const pasta of [this.#travas, pastaDasRespostas(lugar.pasta)]) {
      rmSync(pasta, { recursive: true, force: true });
      mkdirSync(pasta, { recursive: true });
    }
  }

  abrir(pastaDoPrograma: string, argumentos: string[] = []): ProgramaVivo {
    const { pasta, registrar, ambiente } = this.#lugar;
    const lugar = resolve(pastaDoPrograma);
    const raiz = acharPrograma(lugar);
    const { main = 'index.js' } = JSON.parse(readFileSync(join(raiz, 'package.json'), 'utf8'));
    const id = ++this.#contador;
    const processo = spawn(
      process.execPath,
      ['--require', registrar, '--unhandled-rejections=warn', join(raiz, main), ...argumentos],
      {
        cwd: pasta,
        stdio: ['ignore', 'pipe', 'pipe', 'pipe', 'pipe'],
        env: {
          ...process.env,
          ...ambienteDoWindows(pasta),
          SIMULACAO_PROGRAMA: String(id),
          ...ambiente,
        },
      },
    );

    const saida: Buffer[] = [];
    for (const cano of [processo.stdout, processo.stderr]) cano?.on('data', (bytes) => saida.push(bytes));
    const aReabrir: string[][] = [];
    const leitor = lerLinhas(processo.stdio[CANO_URGENTE] as Readable, (linha) => {
      const palavra: PalavraUrgente = JSON.parse(linha);
      if (palavra.tipo === 'reabrir') aReabrir.push(palavra.argumentos);
      else if (palavra.tipo === 'segundaInstancia') this.#avisarAPrimeira(palavra);
      else void this.#mostrarErro(id, palavra);
    });

    const programa: ProgramaVivo = {
      id,
      pid: processo.pid ?? 0,
      processo,
      fio: ligarFio(processo.stdio[CANO_DO_FIO] as Socket, this.#lugar.atender(id)),
      saida: () => Buffer.concat(saida).toString(),
      fim: new Promise((terminou) => {
        // Its output may stay open in the hands of a child that it left running, so that is not waited for.
        const calado = once(leitor, 'close');
        processo.on('exit', async (codigo) => {
          await calado;
          this.vivos.delete(id);
          this.#soltarTravas(id);
          terminarFilhos(pasta, id);
          this.#lugar.aoTerminar(programa);
          for (const novos of aReabrir) this.abrir(lugar, novos);
          terminou({ codigo });
        });
      }),
    };
    this.vivos.set(id, programa);
    return programa;
  }

  /** With all that they started and left behind. */
  async matarTodos(): Promise<void> {
    const vivos = [...this.vivos.values()];
    for (const { processo } of vivos) processo.kill('SIGKILL');
    await Promise.all(vivos.map(({ fim }) => fim));
    processosDe(this.#lugar.pasta).forEach(matarProcesso);
  }

  /** The program stands still and looks for this file. */
  async #mostrarErro(programa: number, erro: PalavraUrgente & { tipo: 'erro' }): Promise<void> {
    await this.#lugar.mostrarErro(programa, erro);
    writeFileSync(join(pastaDasRespostas(this.#lugar.pasta), String(erro.id)), '');
  }

  #avisarAPrimeira({ trava, argv, pasta, dados }: PalavraUrgente & { tipo: 'segundaInstancia' }): void {
    const arquivo = join(this.#travas, trava);
    const dono = existsSync(arquivo) ? this.vivos.get(Number(readFileSync(arquivo, 'utf8'))) : undefined;
    dono?.fio.avisar('segundaInstancia', argv, pasta, dados);
  }

  #soltarTravas(programa: number): void {
    for (const trava of readdirSync(this.#travas)) {
      const arquivo = join(this.#travas, trava);
      if (readFileSync(arquivo, 'utf8') === String(programa)) rmSync(arquivo);
    }
  }
}

/** Beside its executable, Electron looks for the program's folder and then for this; here it may be a folder too. */
function acharPrograma(lugar: string): string {
  const reserva = join(dirname(lugar), 'default_app.asar');
  return existsSync(join(lugar, 'package.json')) || !existsSync(reserva) ? lugar : reserva;
}
