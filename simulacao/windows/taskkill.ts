/*
 * Kills a process and all its listed descendants, working from one snapshot of the tasks taken at
 * the start.
 */
import { noConsole } from './console.ts';
import { listarTarefas } from './tarefas.ts';

const argumentos = process.argv.slice(2).join(' ');
const alvo = Number(/^\/PID (\d+) \/T \/F$/i.exec(argumentos)?.[1]);
// A failed match gives NaN, so this refuses both malformed arguments and PID 0.
if (!alvo) throw new Error(`the simulated taskkill only takes "/PID id /T /F", not: ${argumentos}`);

const tarefas = listarTarefas();
const arvore = tarefas.filter(({ pid }) => pid === alvo);
// The list grows while it is walked: children of children come too.
for (const { pid } of arvore) arvore.push(...tarefas.filter(({ pai }) => pai === pid));

// Reversing puts descendants before their parents: if 10 started 11 and 11 started 12, the order
// is 12, 11, 10.
for (const { pid, pai } of arvore.reverse()) {
  try {
    process.kill(pid, 'SIGKILL');
    process.stdout.write(
      noConsole(`ÊXITO: o processo com PID ${pid} (processo filho de PID ${pai}) foi finalizado.\r\n`),
    );
  } catch {
    process.stderr.write(noConsole(`ERRO: não foi possível finalizar o processo com PID ${pid}.\r\n`));
    // One failure sets the exit code, but the loop still goes on to the remaining processes.
    process.exitCode = 255;
  }
}
if (arvore.length === 0) {
  process.stderr.write(noConsole(`ERRO: o processo "${alvo}" não foi encontrado.\r\n`));
  process.exitCode = 128;
}
