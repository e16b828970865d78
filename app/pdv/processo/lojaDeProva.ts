import { join } from 'node:path';
import { after, afterEach } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { esperar } from '../../../simulacao/computador/esperar.ts';
import { ambienteDe, processosDe } from '../../../simulacao/computador/processos.ts';
import { ligarFabricante } from '../../../simulacao/fabricante/fabricante.ts';
import { mudarSituacao } from '../../../simulacao/pdv/situacao.ts';
import { ligarWindows } from '../../../simulacao/windows/ligar.ts';
import { portaResponde } from '../../base/portaLocal.ts';
import { PORTA_PDV } from '../ligacao.ts';
import type { CanalDePacotes } from './canal.ts';
import { criar, type PdvKeeperServices } from './cuidador.ts';

/** A shop's Windows and the maker's servers for the tests of one file; each test begins without a running till. */
export async function abrirLoja() {
  const windows = ligarWindows();
  const fabricante = await ligarFabricante();
  const dirDados = join(windows.pasta, 'AppData', 'Roaming', 'razidi');

  /** The keeper of one run of the program; its waits are shorter than a shop's. */
  const abrirPrograma = (canal: CanalDePacotes = {}, servicos: Partial<PdvKeeperServices> = {}) =>
    criar(
      { dirDados, dirPrograma: windows.pasta, armazem: fabricante.enderecos.armazem, log: () => {}, canal },
      { pausa: (ms) => pausa(Math.min(ms, 500)), ...servicos },
    );

  /** Of the point of sale: the one that was started, then its server. */
  const processos = () =>
    processosDe(windows.pasta).filter((pid) => ambienteDe(pid).includes('SIMULACAO_IMAGEM=NUVRA_PDV.exe'));

  after(() => fabricante.desligar());
  afterEach(async () => {
    windows.desligar();
    mudarSituacao(windows.pasta, { bloqueado: false, demora: 0 });
    fabricante.ficar('normal');
    fabricante.publicarPacote();
    await esperar(async () => !(await portaResponde(PORTA_PDV)));
  });

  return {
    ...windows,
    fabricante,
    processos,
    /** Windows ends a process some time after it was told to. */
    acabaram: (pids = processos()) => esperar(() => !processos().some((pid) => pids.includes(pid))),
    bilhete: join(dirDados, 'pdv', 'caixa.pid'),
    abrirPrograma,

    /** A program that has installed the till and has it running. */
    async comOCaixaAberto(canal?: CanalDePacotes) {
      const programa = abrirPrograma(canal);
      await programa.instalar();
      const subida = await programa.arrancar();
      if (!subida.ok) throw new Error(subida.erro);
      return programa;
    },
  };
}
