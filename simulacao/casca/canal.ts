import { writeSync } from 'node:fs';
import { Socket } from 'node:net';
import { type Atende, type Fio, ligarFio } from '../computador/fio.ts';
import {
  CANO_DO_FIO,
  CANO_URGENTE,
  type NoComputador,
  type NoPrograma,
  type PalavraUrgente,
} from '../computador/protocolo.ts';

/** What the computer may ask of this program; each topic adds its own answers. */
export const aqui: Partial<Atende<NoPrograma>> = {};

const fio: Fio<NoComputador> = ligarFio(
  new Socket({ fd: CANO_DO_FIO, readable: true, writable: true }),
  aqui,
);
const aDizer = new Map<object, () => void>();

function dizerOAdiado(): void {
  const tudo = [...aDizer.values()];
  aDizer.clear();
  for (const dizer of tudo) dizer();
}

/** State that changes many times in one moment is told once: at its end, or before anything else is said. */
export function adiar(dono: object, dizer: () => void): void {
  if (aDizer.size === 0) queueMicrotask(dizerOAdiado);
  aDizer.set(dono, dizer);
}

export const computador: Fio<NoComputador> = {
  pedir(operacao, ...args) {
    dizerOAdiado();
    return fio.pedir(operacao, ...args);
  },
  avisar(operacao, ...args) {
    dizerOAdiado();
    fio.avisar(operacao, ...args);
  },
  desligar() {
    dizerOAdiado();
    return fio.desligar();
  },
};

export function dizerJa(palavra: PalavraUrgente): void {
  writeSync(CANO_URGENTE, `${JSON.stringify(palavra)}\n`);
}

const nada = new Int32Array(new SharedArrayBuffer(4));

/** Some calls of Electron hold up the whole program: no timer runs and no page is answered meanwhile. */
export function pararAte(pronto: () => boolean): void {
  dizerOAdiado();
  while (!pronto()) Atomics.wait(nada, 0, 0, 30);
}

/** Numbers of this run's windows, pages and icons, from a range that no other run uses. */
let ultimo = Number(process.env.SIMULACAO_PROGRAMA) * 1_000_000;
export const novoId = (): number => ++ultimo;

export const PASTA_DO_COMPUTADOR = process.env.SIMULACAO_PASTA ?? '';
