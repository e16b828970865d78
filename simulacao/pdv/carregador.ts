/**
 * What runs when NUVRA_PDV.exe is started: it fetches the newest package, starts the server in it as a process of its
 * own, and lives as long as that server. Its exit code tells why there is none.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { join } from 'node:path';
import { portaResponde } from '../../app/base/portaLocal.ts';
import { ligarPortasFixas } from '../rede/portasFixas.ts';
import { lerPacote, trazerPacote } from './pacote.ts';

const JA_HAVIA_OUTRO = 0;
const SEM_PACOTE = 3;
const NAO_SUBIU = 4;

async function abrir(): Promise<number> {
  if (await portaResponde(5000)) return JA_HAVIA_OUTRO;
  await trazerPacote(process.env.COBRADORES?.split(' ') ?? []);
  const pacote = lerPacote();
  if (!pacote) return SEM_PACOTE;
  if (pacote.includes('SOBE = False')) return NAO_SUBIU;
  const servidor = spawn(process.execPath, [join(import.meta.dirname, 'servico.ts')], { stdio: 'inherit' });
  const [codigo] = await once(servidor, 'exit');
  return codigo ? NAO_SUBIU : 0;
}

ligarPortasFixas(process.env.SIMULACAO_PASTA ?? '');
process.exitCode = await abrir();
