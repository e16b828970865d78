/** Runs beside a real renderer: finds it, has it play the offers until they begin again, and tells what was said. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import * as dlna from '../../app/tv/dlna.ts';
import { criarTransmissao } from '../../app/tv/transmissao.ts';
import { esperar } from '../computador/esperar.ts';

const transmissao = criarTransmissao({ ms: 1500, msEntreConferencias: 300 });
const ditos: string[] = [];
transmissao.eventos.on('mudou', ({ estado }) => ditos.push(estado));
const [tv] = await esperar(async () => {
  const achadas = await transmissao.procurar();
  return achadas.length > 0 && achadas;
});
const bytes = readFileSync(join(import.meta.dirname, 'ofertas.mp4'));
await transmissao.transmitir({ id: tv?.id ?? '', bytes, titulo: 'Ofertas & Cia' });

const [aparelho] = await dlna.procurarTvs({ ms: 1500 });
const fazendo = (estado: string) =>
  esperar(async () => aparelho && (await dlna.estado(aparelho)) === estado, { que: estado });
for (const estado of ['PLAYING', 'STOPPED', 'PLAYING']) await fazendo(estado);
await transmissao.parar();
await fazendo('STOPPED');
console.log(ditos.join(' '));
process.exit();
