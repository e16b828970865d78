import { session } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { mesmaOrigem } from '../base/enderecos.ts';
import { paginaLocal } from '../base/janelas.electron.ts';
import { recadoNoPrograma, type TipoDeRecado } from '../base/paginaAlheia.ts';
import type { PdvLink } from '../base/programaLocal.ts';
import type { PanelAccount } from '../conta/conta.ts';
import type { Abas } from '../janela/abas/abas.electron.ts';
import { criarFluxoDaAba } from './aba.ts';
import { criar } from './cuidador.ts';
import { nuvraOsLiberado } from './liberado.ts';
import { ENDERECO_DO_NUVRA_OS, lerLigacaoDoNuvraOs } from './ligacao.ts';

/** Its page and the till's are at the same host, and a cookie does not know one port from another. */
const PARTICAO = 'persist:nuvra-os';
const NOME = 'Nuvra OS Assistência';

interface Opcoes {
  abas: Abas;
  conta: PanelAccount;
  ehContaDeTeste(): boolean;
  /** What becomes of the products that its page keeps. */
  produtos: {
    aviso: string;
    obedecer(
      ordem: string,
      recado: (texto: string, tipo: TipoDeRecado) => void,
      programa: () => { nome: string; ligacao: PdvLink | null; dbId: string },
    ): (() => void) | null;
  };
}

export type NuvraOs = ReturnType<typeof criarNuvraOs>;

/** The maker's program for repair shops: brought to this computer on request, and signed in to in its tab. */
export function criarNuvraOs(casa: Casa, { abas, conta, ehContaDeTeste, produtos }: Opcoes) {
  const { enderecos } = casa.registro;
  const cuidador = criar({ dirDados: casa.dirDados, armazem: enderecos.armazem, log: console.log });
  const disponivel = () => nuvraOsLiberado(ehContaDeTeste());
  const instalado = () => disponivel() && cuidador.motorExiste();

  const fluxo = criarFluxoDaAba({
    aba: {
      enderecoAgora: () => aba.pagina()?.getURL() ?? null,
      mostrar(endereco) {
        // An engine that had gone missing is here again, and so is the tab's button.
        abas.atualizarBarra();
        aba
          .pagina()
          ?.loadURL(endereco)
          .catch(() => {});
      },
      mostrarEsperaDoNuvraOs: (espera) =>
        void aba
          .pagina()
          ?.loadFile(paginaLocal('nuvraos-abrindo'), { query: { ...espera } })
          .catch(() => {}),
    },
    cuidador,
    prova: conta.tokenValido,
    disponivel,
  });

  const recado = (texto: string, tipo: TipoDeRecado) => aba.rodar(recadoNoPrograma(texto, tipo));
  const programa = () => ({ nome: NOME, ligacao: lerLigacaoDoNuvraOs(), dbId: '' });

  const aba = abas.acrescentar('os', {
    endereco: () => `${ENDERECO_DO_NUVRA_OS}/`,
    carregar: fluxo.cuidarDaAbaNuvraOs,
    disponivel: instalado,
    particao: PARTICAO,
    paginaDeErro: 'nuvraos-abrindo',
    // What its page orders of a program that cannot do it is still no page.
    obedecer: (ordem) =>
      ordem === 'acao-tentar-de-novo' ? null : (produtos.obedecer(ordem, recado, programa) ?? (() => {})),
    aoMostrar: fluxo.cuidarDaAbaNuvraOs,
    aoMudarConta,
  });
  aba.aoNascer((pagina) => {
    pagina.on('did-finish-load', () => aba.rodar(produtos.aviso));
  });
  casa.aoSair(() => cuidador.encerrar(true));

  /** The orders on its page are those of the account that was there before. */
  async function aoMudarConta(): Promise<void> {
    if (!cuidador.motorExiste()) return;
    await session.fromPartition(PARTICAO).clearStorageData({ storages: ['cookies'] });
    if (!disponivel() && abas.ativa() === 'os') abas.trocar('inicio');
    if (mesmaOrigem(aba.pagina()?.getURL() ?? '', ENDERECO_DO_NUVRA_OS)) await fluxo.entrarNoNuvraOs();
  }

  return {
    cuidador,
    disponivel,
    instalado,
    /** For who shares the shop's settings with it; null where it is not offered. */
    liberadoAqui: () => (disponivel() ? { lerLigacao: lerLigacaoDoNuvraOs } : null),
  };
}
