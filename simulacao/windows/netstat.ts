/*
 * Prints the TCP connections of the simulated computer in the layout of a Portuguese `netstat
 * -ano`. It first maps the socket numbers held by the computer's processes to their pids, then
 * joins the rows of Linux's own table to that map. The whole answer goes out in one write, encoded
 * for the console.
 */
import { readdirSync, readFileSync, readlinkSync } from 'node:fs';
import { processosDe } from '../computador/processos.ts';
import { enderecoLocal } from '../rede/portasFixas.ts';
import { noConsole, PASTA_DO_COMPUTADOR } from './console.ts';

/** By the numbers of Linux. A Brazilian Windows leaves these words in English. */
const ESTADOS: Readonly<Record<string, string>> = {
  '01': 'ESTABLISHED',
  '02': 'SYN_SENT',
  '03': 'SYN_RECEIVED',
  '04': 'FIN_WAIT_1',
  '05': 'FIN_WAIT_2',
  '06': 'TIME_WAIT',
  '08': 'CLOSE_WAIT',
  '09': 'LAST_ACK',
  '0A': 'LISTENING',
  '0B': 'CLOSING',
};

const NOSSO = enderecoLocal(PASTA_DO_COMPUTADOR);

/** "0100007F:1388" is 127.0.0.1:5000. */
function enderecoDe(escrito: string): string {
  const [bytes = '', porta = ''] = escrito.split(':');
  // Linux prints the four address bytes as one little-endian word, so they are turned round; the
  // port is already in reading order.
  const ip = Buffer.from(bytes, 'hex').reverse().join('.');
  return `${ip === NOSSO ? '127.0.0.1' : ip}:${Number.parseInt(porta, 16)}`;
}

/** The process that holds each socket of this computer. */
function donos(): Map<string, number> {
  const achados = new Map<string, number>();
  for (const pid of processosDe(PASTA_DO_COMPUTADOR)) {
    try {
      for (const aberto of readdirSync(`/proc/${pid}/fd`)) {
        // The number in the link is the socket's inode, which the TCP table carries too.
        const soquete = /^socket:\[(\d+)\]$/.exec(readlinkSync(`/proc/${pid}/fd/${aberto}`))?.[1];
        if (soquete) achados.set(soquete, pid);
      }
    } catch {
      // It ended meanwhile, or closed what was being read.
    }
  }
  return achados;
}

if (process.argv.slice(2).join(' ') !== '-ano') {
  throw new Error(`the simulated netstat only answers "-ano", not: ${process.argv.slice(2).join(' ')}`);
}

const donoDe = donos();
const linhas = readFileSync('/proc/net/tcp', 'utf8')
  .trim()
  .split('\n')
  .slice(1)
  .flatMap((linha) => {
    // The inode is the tenth column. Rows begin with padding, and without the trim an empty first
    // item would shift them all.
    const [, local = '', externo = '', estado = '', , , , , , soquete = ''] = linha.trim().split(/\s+/);
    const dono = donoDe.get(soquete);
    // Sockets of processes outside this computer have no owner in the map and drop out.
    if (dono === undefined) return [];
    const colunas = ['TCP'.padEnd(7), enderecoDe(local).padEnd(23), enderecoDe(externo).padEnd(23)];
    // The widths 7, 23, 23 and 16 after two spaces are those of the header below.
    return [`  ${colunas.join('')}${(ESTADOS[estado] ?? '').padEnd(16)}${dono}`];
  });
const CABECALHO = '  Proto  Endereço local         Endereço externo       Estado          PID';
process.stdout.write(noConsole(['', 'Conexões ativas', '', CABECALHO, ...linhas, ''].join('\r\n')));
