import type { Casa } from '../base/casa.electron.ts';
import { mesmaOrigem } from '../base/enderecos.ts';
import { rodarQuandoPronta, type TipoDeRecado } from '../base/paginaAlheia.ts';
import { textoDe } from '../base/valores.ts';
import { type CaixaDaConta, semCaixa } from '../conta/caixa.ts';
import type { PanelAccount } from '../conta/conta.ts';
import type { Abas } from '../janela/abas/abas.electron.ts';
import { ENDERECO_DO_PDV, lerLigacao } from './ligacao.ts';
import * as roteiros from './roteiros.ts';

/** The shop's point of sale, a program of its own on this computer, in its tab. */
export function criarPdv(casa: Casa, { abas, conta }: { abas: Abas; conta: PanelAccount }) {
  const endereco = textoDe(casa.config.lerConfig().enderecoPdv) || ENDERECO_DO_PDV;

  const abrirConta = (tela: string) => () => abas.eventos.emit('abrirConta', tela);
  const ordens = new Map([
    ['acao-tentar-de-novo', () => aba.carregar()],
    ['acao-entrar-direto-no-caixa', () => aba.carregar()],
    ['acao-criar-conta-pdv', abrirConta('pdv')],
    ['acao-ligar-conta-pdv', abrirConta('pdv-ligar')],
    ['acao-abrir-conta', abrirConta('')],
  ]);

  /** The till may have been opened since the tab last looked. A till that is shown is left alone: it may be selling. */
  function tentar(): void {
    if (aba.pagina()?.getURL().startsWith('file:')) aba.carregar();
  }

  const aba = abas.acrescentar('pdv', {
    endereco: () => endereco,
    // The barcode reader.
    grava: ['video'],
    paginaDeErro: 'sem-pdv',
    // What the till orders of a program that cannot do it is still no page.
    obedecer: (ordem) => ordens.get(ordem) ?? (() => {}),
    aoMostrar: tentar,
    aoMudarConta: tentar,
  });

  return {
    temPdv: () => lerLigacao() !== null,
    /** What the account's screens do with the till. */
    daConta: { ...semCaixa(conta), renovarSessaoDoPdv: tentar } satisfies CaixaDaConta,
    recadoNoPdv: (texto: string, tipo: TipoDeRecado = 'success') =>
      aba.rodar(roteiros.recadoNoCaixa(texto, tipo)),
    marcarCardapioNoPdv: (ligado: boolean | null) => aba.rodar(roteiros.marcaDoCardapio(ligado)),
    noCaixa(codigo: string): Promise<unknown> {
      aba.garantir();
      return rodarQuandoPronta(aba.alheia, roteiros.CAIXA_PRONTO, codigo);
    },
    /** The joint sign-out visits the till from its own tab, where its cookie lives; the tab goes nowhere else. */
    navegarOPdvPara(destino: string): boolean {
      const pagina = mesmaOrigem(destino, endereco) ? aba.pagina() : null;
      pagina?.loadURL(destino).catch(() => {});
      return pagina !== null;
    },
  };
}
