import type { BaseWindow } from 'electron';
import { abrirNoNavegador } from '../../base/janelas.electron.ts';
import { atenderPonte } from '../../base/ponte/programa.electron.ts';
import type { Abas } from '../../janela/abas/abas.electron.ts';
import {
  type ContratoDasConfiguracoes,
  type FiscalNoteState,
  type NewVersionAnswer,
  PONTE,
} from '../../paginas/configuracoes/contrato.ts';
import type { PanelAccount } from '../conta.ts';
import { criarInfinitePay } from './infinitePayDoPrograma.ts';
import { criarConexaoDoMercadoPago } from './mercadoPago.ts';
import { criarTokenDePagamento, type OpcoesDoToken } from './tokenDePagamento.ts';

interface Opcoes {
  janela: BaseWindow;
  abas: Abas;
  conta: PanelAccount;
  pdv: OpcoesDoToken['pdv'] & {
    estadoDaNota(): Promise<FiscalNoteState>;
    reiniciarOCaixa(porOrdemDoLojista: boolean): Promise<NewVersionAnswer>;
  };
  nuvraOs: OpcoesDoToken['nuvraOs'];
}

/**
 * The tab "Configurações": what counts for all of the maker's programs at once. Another subject answers for a card of
 * its own by a bridge of its own, whose page is the one that this gives.
 */
export function criarConfiguracoes({ janela, abas, conta, pdv, nuvraOs }: Opcoes) {
  const aba = abas.acrescentar('config', {
    arquivo: 'configuracoes',
    ponte: 'configuracoes',
    descansa: true,
    aoMostrar: voltou,
  });
  const token = criarTokenDePagamento({ conta, pdv, nuvraOs });
  const mercadoPago = criarConexaoDoMercadoPago({ conta, abrirNoNavegador });
  const infinitePay = criarInfinitePay({ conta, abrirNoNavegador });

  const ponte = atenderPonte<ContratoDasConfiguracoes>(
    PONTE,
    { pagina: aba.pagina },
    {
      ...token,
      ...mercadoPago,
      ...infinitePay,
      notaFiscal: pdv.estadoDaNota,
      reiniciarOCaixa: (porOrdemDoLojista) => pdv.reiniciarOCaixa(porOrdemDoLojista === true),
    },
    {
      irParaOCaixa: () => abas.trocar('pdv'),
      abrirLogin: () => abas.eventos.emit('abrirConta', ''),
    },
  );

  function voltou(): void {
    ponte.emitir('voltou', null);
  }
  // Whoever comes back from the browser has just authorised something there.
  janela.on('focus', () => {
    if (abas.ativa() === 'config') voltou();
  });

  conta.eventos.on('terminou', voltou);
  conta.eventos.on('voltou', voltou);

  return { pagina: aba.pagina };
}
