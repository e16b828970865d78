/**
 * The shop's WhatsApp in a process that dies at a chosen step: each write, renaming and deletion, and each word to
 * WhatsApp, is one. It is loaded beforehand, and begins when their number arrives.
 */
import fs from 'node:fs';
import promessas from 'node:fs/promises';
import { syncBuiltinESMExports } from 'node:module';
import { text } from 'node:stream/consumers';
import 'baileys';
import { WebSocket } from 'ws';
import { abrirLojaQueResponde } from './lojaQueResponde.ts';

const [, , pasta = ''] = process.argv;
let faltam = Number(await text(process.stdin));

function contarPassos<Dono extends object>(dono: Dono, nomes: (keyof Dono)[]): void {
  for (const nome of nomes) {
    const original = dono[nome] as (...partes: unknown[]) => unknown;
    Reflect.set(dono, nome, function (this: unknown, ...partes: unknown[]) {
      faltam -= 1;
      if (faltam <= 0) process.kill(process.pid, 'SIGKILL');
      return Reflect.apply(original, this, partes);
    });
  }
}
contarPassos(fs, ['openSync', 'writeSync', 'renameSync', 'rmSync']);
contarPassos(promessas, ['open', 'rename', 'rm']);
contarPassos(WebSocket.prototype, ['send']);
syncBuiltinESMExports();

await abrirLojaQueResponde(pasta, (id) => console.log(id)).reconectar();
