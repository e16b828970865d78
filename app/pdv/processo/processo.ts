import { type Enderecos, enderecosDoCobrador } from '../../base/fabricante.ts';
import type { CanalDePacotes } from './canal.ts';
import { criar } from './cuidador.ts';
import { criarReinicios } from './reinicios.ts';

interface Opcoes {
  /** The program's user data. */
  dirDados: string;
  /** The folder of the program's own executable. */
  dirPrograma: string;
  enderecos: Pick<Enderecos, 'api' | 'armazem' | 'cobrador'>;
  log(linha: string): void;
  canal: CanalDePacotes;
  /** Signs the till's tab in again; a tab that was never opened needs nothing. */
  recarregarOPdv(): Promise<unknown>;
}

/** The point of sale as a program of its own on this computer: brought, started, kept up to date and stopped. */
export function criarProcesso({ dirDados, dirPrograma, enderecos, log, canal, recarregarOPdv }: Opcoes) {
  const cuidador = criar({ dirDados, dirPrograma, armazem: enderecos.armazem, log, canal });
  const reinicios = criarReinicios({
    cuidador,
    cobradores: enderecosDoCobrador(enderecos),
    publicadoParaAConta: async () => canal.quandoFoiPublicado?.() ?? 0,
    pacoteDaqui: () => canal.pacoteDaqui?.() ?? null,
    recarregarOPdv,
    log,
    buscar: fetch,
    agora: Date.now,
  });
  return {
    ...reinicios,
    cuidador,

    /** For the end of the program: within 4 seconds the till that it started is gone, and no other one starts. */
    async encerrar(): Promise<void> {
      if (await cuidador.encerrar(true)) return;
      log('⚠️ o NuvraPDV pode ter ficado de pé — a próxima abertura vai encontrá-lo');
    },
  };
}
