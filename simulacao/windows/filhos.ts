import { ChildProcess } from 'node:child_process';
import { appendFileSync, chmodSync, existsSync, readFileSync, rmSync } from 'node:fs';
import { isAbsolute, join } from 'node:path';
import { matarProcesso, processosDe } from '../computador/processos.ts';
import { lerSituacao } from '../pdv/situacao.ts';

interface Pedido {
  file: string;
  detached?: boolean;
}

const listaDe = (pastaDoComputador: string, programa: string | number) =>
  join(pastaDoComputador, 'Sistema', `filhos-${programa}`);

/** Makes this process start others as Node does on Windows. */
export function ligarFilhos(pastaDoComputador: string, programa = ''): void {
  const original: (pedido: Pedido) => unknown = Reflect.get(ChildProcess.prototype, 'spawn');
  Reflect.set(ChildProcess.prototype, 'spawn', function (this: ChildProcess, pedido: Pedido) {
    if (isAbsolute(pedido.file) && /\.exe$/i.test(pedido.file) && existsSync(pedido.file)) {
      if (lerSituacao(pastaDoComputador).bloqueado) {
        throw Object.assign(new Error('spawn UNKNOWN'), { errno: -4094, code: 'UNKNOWN', syscall: 'spawn' });
      }
      // There its name alone makes a file a program.
      chmodSync(pedido.file, 0o755);
    }
    const erro = original.call(this, pedido);
    if (programa && this.pid && !pedido.detached) {
      appendFileSync(listaDe(pastaDoComputador, programa), `${this.pid}\n`);
    }
    return erro;
  });
}

/** Windows ends the children of a program with it, unless they were started detached; not what they have started. */
export function terminarFilhos(pastaDoComputador: string, programa: number): void {
  const lista = listaDe(pastaDoComputador, programa);
  if (!existsSync(lista)) return;
  const filhos = readFileSync(lista, 'utf8').split('\n').map(Number);
  rmSync(lista);
  // Another process may have got the number of one that ended long ago.
  for (const pid of processosDe(pastaDoComputador)) if (filhos.includes(pid)) matarProcesso(pid);
}
