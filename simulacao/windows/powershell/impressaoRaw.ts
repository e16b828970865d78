/*
 * Plays the script that prints raw bytes: it takes the file and the printer from the environment,
 * queues one job and polls until that job has left the queue. The lines come in a fixed order: NA
 * IMPRESSORA, OK, perhaps some ESPERA, then SAIU.
 */
import { readFileSync } from 'node:fs';
import { setTimeout as pausa } from 'node:timers/promises';
import { enfileirar, estaNaFila, lerImpressoras } from '../../impressora/impressoras.ts';
import { PASTA_DO_COMPUTADOR } from '../console.ts';
import { abrir, situacaoNaFila } from './spooler.ts';

const dizer = (linha: string) => process.stdout.write(`${linha}\r\n`);

/** Hands the bytes of a file to a printer, then looks after the job until it has come out. */
export async function impressaoRaw(): Promise<void> {
  const { NUVRADELIVERY_ARQUIVO: arquivo = '', NUVRADELIVERY_IMPRESSORA: escolhida = '' } = process.env;
  dizer('NA IMPRESSORA');
  const impressora = escolhida.trim() || lerImpressoras(PASTA_DO_COMPUTADOR).find((uma) => uma.padrao)?.nome;
  if (!impressora) throw new Error('nenhuma impressora padrao definida no Windows');
  if (!(await abrir(impressora)))
    throw new Error(`nao consegui abrir a impressora '${impressora}' (erro 1801)`);
  const trabalho = enfileirar(
    PASTA_DO_COMPUTADOR,
    { impressora, documento: 'Cupom NuvraVitrine', tipo: 'raw' },
    readFileSync(arquivo),
  );
  dizer(`OK ${impressora}`);

  for (let vez = 1; ; vez++) {
    // The first 150 rounds take 200 ms each, about 30 seconds, with an ESPERA every 15th, about
    // every 3 seconds. Later rounds take a second and stay silent.
    await pausa(vez <= 150 ? 200 : 1000);
    // While the spooler is stuck, the loop stands here and says nothing.
    await abrir(impressora);
    if (!estaNaFila(PASTA_DO_COMPUTADOR, trabalho)) return void dizer('SAIU');
    if (vez <= 150 && vez % 15 === 0) dizer(`ESPERA ${situacaoNaFila(impressora, trabalho).join(' ')}`);
  }
}
